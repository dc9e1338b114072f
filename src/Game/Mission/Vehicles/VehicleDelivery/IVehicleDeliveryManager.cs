namespace Ostrel.Zelkor.Mission;

/// <summary>Brings the player the vehicles he owns.</summary>
public interface IVehicleDeliveryManager : IBean, IEventController<VehicleBookedEvent, VehicleBookedParameters>
{
    bool IsCanOrderVehicle(string vehicleName);
    DeliveryObstacle GetObstacle(string vehicleName);

    /// <summary>Where there is no land it comes as soon as the player has some beside him.</summary>
    void OrderVehicle(string vehicleName);

    /// <summary>Whether a vehicle is being delivered or was, and is still where it came down.</summary>
    bool IsDeliveredVehicle(int vehicleId);
}

/// <summary>A vehicle was ordered.</summary>
public class VehicleBookedEvent : BaseEvent;

public readonly record struct VehicleBookedParameters(int VehicleId);

/// <summary>Why a vehicle is not brought now.</summary>
public enum DeliveryObstacle
{
    None,

    /// <summary>Only the open city has kerbs.</summary>
    NoKerb,

    /// <summary>It would come down no nearer than it stands.</summary>
    StandsNear,

    /// <summary>It waits where it can be used: a boat at its mooring, a plane before its runway.</summary>
    StandsFar,
    IsDriven,

    /// <summary>It does not swim, and there is only water around the player.</summary>
    NoLand,
}
