namespace Ostrel.Zelkor.Mission;

/// <summary>
/// An owner of vehicles: it answers for their ids, for who sits in them and for what happens to them. Every record has
/// exactly one owner at any moment and goes from one to the next whole.
/// </summary>
public interface IVehicleManager : ICheckDistance, IBean, ICollisionEnterManager, IDialableManager, ICheckID, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IDynamicObjectHolder, IVoidZoneReactable, IForcedRemove, IStatusEffectReceiverManager, INPCHolder
{
    /// <summary>
    /// Gives the vehicle away, with its latest pose, speed, doors and crew in the record, and shows and sounds no more of
    /// it. None when it is not this owner's.
    /// </summary>
    VehicleStatus? RemoveVehicleControl(int id);

    /// <summary>Takes over a record that nobody else holds, and shows the vehicle as the record tells.</summary>
    void AddVehicleControl(VehicleStatus vehStatus);

    /// <summary>False, the zero point and no turn for an id that is not this owner's.</summary>
    bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot);

    /// <summary>The list stays the owner's and is filled anew by the next call.</summary>
    void GetVehiclesPositionByName(string vehicleName, out List<Vector3> positions);

    /// <summary>What kind of vehicle it is. None when it is not this owner's.</summary>
    VehicleInfo? GetVehicleInfo(int id);

    /// <summary>How it is at the moment. None when it is not this owner's.</summary>
    VehicleStatus? GetVehicleStatus(int id);

    /// <summary>The vehicle is here, and the player could get in right now.</summary>
    bool IsPlayerCanGetInVehicle(int id);
}
