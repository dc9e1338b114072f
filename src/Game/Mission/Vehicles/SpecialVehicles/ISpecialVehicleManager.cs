namespace Ostrel.Zelkor.Mission;

/// <summary>Tanks, helicopters, aircraft, ships and the walking machine, parked where they wait for the player.</summary>
public interface ISpecialVehicleManager : IVehicleManager
{
    bool IsSpecialVehicle(string vehicleName);

    /// <summary>Parks a vehicle, unless there is no room. The id is −1 then.</summary>
    bool TrySpawnSpecialVehicle(string vehicleName, Transform spawnPoint, out int id);

    /// <param name="npcNames">The people who sit in the vehicle, the driver first.</param>
    bool TrySpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation, out int id, params ReadOnlySpan<string> npcNames);

    /// <summary>Lets the person at the wheel of a boat steer for a place, until the next call.</summary>
    /// <param name="speed">In m/s.</param>
    void Sail(int id, Vector3 place, float speed);

    /// <summary>The record of a vehicle that this manager owns. The caller must not change it.</summary>
    VehicleStatus? GetSpecialVehicleStatus(int id);
}
