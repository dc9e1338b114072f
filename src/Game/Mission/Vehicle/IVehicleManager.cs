namespace Ostrel.Zelkor.Mission;

/// <summary>An owner of vehicles: it answers for their ids and for what happens to them, and hands them over whole.</summary>
public interface IVehicleManager : ICheckDistance, IBean, ICollisionEnterManager, IDialableManager, ICheckID, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IDynamicObjectHolder, IVoidZoneReactable, IForcedRemove
{
    /// <summary>Gives the vehicle away. None when it is not this owner's.</summary>
    VehicleStatus? RemoveVehicleControl(int id);

    void AddVehicleControl(VehicleStatus vehStatus);
    bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot);
    void GetVehiclesPositionByName(string vehicleName, out List<Vector3> positions);

    /// <summary>The vehicle is here, and the player could get in right now.</summary>
    bool IsPlayerCanGetInVehicle(int id);
}
