namespace Ostrel.Zelkor.Mission;

/// <summary>Tanks, helicopters, aircraft, ships and the walking machine, parked where they wait for the player.</summary>
public interface ISpecialVehicleManager : IVehicleManager
{
    bool IsSpecialVehicle(string vehicleName);

    /// <summary>Parks a vehicle, unless there is no room. The id is −1 then.</summary>
    bool TrySpawnSpecialVehicle(string vehicleName, Transform spawnPoint, out int id);

    bool TrySpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation, out int id);

    /// <summary>The record of a vehicle here. It stays this owner's.</summary>
    VehicleStatus? GetSpecialVehicleStatus(int id);
}
