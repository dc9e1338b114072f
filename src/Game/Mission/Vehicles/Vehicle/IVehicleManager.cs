namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A manager that owns vehicles. It answers for their ids, for the people in them and for all that happens to them. Each vehicle has exactly one owner,
/// and goes to the next one with its whole record.
/// </summary>
public interface IVehicleManager : ICheckDistance, IBean, ICollisionEnterManager, IDialableManager, ICheckID, IHitReceiverManager, IExplodableManager,
    IMeleeHitReceiverManager, IDynamicObjectHolder, IVoidZoneReactable, IForcedRemove, IStatusEffectReceiverManager, INPCHolder
{
    /// <summary>
    /// Gives the vehicle away. Its record then holds the latest pose, speed, doors and crew, and this manager no longer shows it. Null when
    /// the manager does not own it.
    /// </summary>
    VehicleStatus? RemoveVehicleControl(int id);

    /// <summary>Takes over a vehicle that nobody owns, and shows it as its record says.</summary>
    void AddVehicleControl(VehicleStatus vehStatus);

    /// <summary>False and zero values when the manager does not own the vehicle.</summary>
    bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot);

    /// <summary>Do not keep the list: the next call fills it anew.</summary>
    /// <param name="broken">Percent of its health. A vehicle that has no more than this is left out.</param>
    void GetVehiclesPositionByName(string vehicleName, out List<Vector3> positions, int broken = int.MinValue);

    /// <summary>The kind of vehicle; null when the manager does not own it.</summary>
    VehicleInfo? GetVehicleInfo(int id);

    /// <summary>The vehicle's present state; null when the manager does not own it.</summary>
    VehicleStatus? GetVehicleStatus(int id);

    /// <summary>Whether the manager owns the vehicle and the player could get in right now.</summary>
    bool IsPlayerCanGetInVehicle(int id);
}
