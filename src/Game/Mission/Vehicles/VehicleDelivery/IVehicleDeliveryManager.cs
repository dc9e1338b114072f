namespace Ostrel.Zelkor.Mission;

/// <summary>Brings the player the vehicles he owns.</summary>
public interface IVehicleDeliveryManager : IBean, IEventController<VehicleBookedEvent, VehicleBookedParameters>
{
    bool IsCanOrderVehicle(string vehicleName);
    DeliveryObstacle GetObstacle(string vehicleName);

    /// <summary>Metres over the ground from the player to a vehicle that was delivered before.</summary>
    float GetDistance(string vehicleName);

    void OrderVehicle(string vehicleName);

    /// <summary>Whether a vehicle is on its way to the player, or still where it came down.</summary>
    bool IsDeliveredVehicle(int vehicleId);
}

/// <summary>A vehicle was ordered.</summary>
public class VehicleBookedEvent : BaseEvent;

public readonly record struct VehicleBookedParameters(int VehicleId);

/// <summary>Why a vehicle cannot be delivered now.</summary>
public enum DeliveryObstacle
{
    None,

    /// <summary>The player is not in the open city, which alone has places for vehicles.</summary>
    NoKerb,

    /// <summary>The vehicle was delivered before and stands so near that a new delivery would not bring it nearer.</summary>
    StandsNear,

    /// <summary>The vehicle waits at its own place: a boat at its mooring, a plane before its runway.</summary>
    StandsFar,
    IsDriven,

    /// <summary>There is only water around the player, and the vehicle cannot swim.</summary>
    NoLand,
}
