namespace Ostrel.Zelkor.Mission;

/// <summary>Brings the player the vehicles he owns.</summary>
public interface IVehicleDeliveryManager : IBean, IEventController<VehicleBookedEvent, VehicleBookedParameters>
{
    bool IsCanOrderVehicle(string vehicleName);
    DeliveryObstacle GetObstacle(string vehicleName);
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
    IsDriven,
}
