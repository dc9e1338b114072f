namespace Ostrel.Zelkor.Mission;

/// <summary>Everything lasting about one vehicle. It has exactly one owner at a time and outlives the bodies that show it.</summary>
public abstract class VehicleStatus
{
    public int VehicleID { get; set; }
    public required VehicleInfo Info { get; init; }
    public float CurrentHealth { get; set; }
    public bool IsDead { get; set; }
}

public class CarStatus : VehicleStatus;
public sealed class TankStatus : CarStatus;
public sealed class MechStatus : CarStatus;
public sealed class HelicopterStatus : VehicleStatus;
public sealed class AircraftStatus : VehicleStatus;
public sealed class ShipStatus : VehicleStatus;
