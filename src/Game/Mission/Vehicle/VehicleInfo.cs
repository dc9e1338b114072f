namespace Ostrel.Zelkor.Mission;

/// <summary>What kind of vehicle something is. The numbers are part of saves.</summary>
public enum VehiclePrototype
{
    Car = 0,
    Moto = 1,
    Tank = 2,
    Heli = 3,
    Aircraft = 4,
    Bicycle = 5,
    Mech = 6,
    Ship = 7,
    Transformer = 20,
}

/// <summary>One vehicle model of the game. Shared by all vehicles made from it, and never changed.</summary>
public abstract class VehicleInfo : ShopItemInfo
{
    internal VehiclePrototype prototype = VehiclePrototype.Ship;
    [SelectiveString("Vehicle")] internal string vehicleName = "DefaultVehicle";
    [SelectiveString("VehicleColorsName")] internal List<string> vehicleColors = [];

    public VehiclePrototype Prototype => prototype;

    /// <summary>Names of the colours it may have; the first is how it is shown.</summary>
    public List<string> VehicleColors => vehicleColors;

    public override string GetName() => vehicleName;
    public override ShopItemType GetShopItemType() => ShopItemType.Vehicle;
}
