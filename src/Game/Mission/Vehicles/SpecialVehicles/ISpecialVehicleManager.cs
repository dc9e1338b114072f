namespace Ostrel.Zelkor.Mission;

/// <summary>Tanks, helicopters, aircraft, ships and the walking machine, parked where they wait for the player.</summary>
public interface ISpecialVehicleManager : IVehicleManager
{
    bool IsSpecialVehicle(string vehicleName);

    /// <summary>Parks a vehicle, unless there is no room. The id is −1 then.</summary>
    bool TrySpawnSpecialVehicle(string vehicleName, Transform spawnPoint, out int id);

    /// <param name="npcNames">Those who sit in it, the driver first.</param>
    bool TrySpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation, out int id, params ReadOnlySpan<string> npcNames);

    /// <summary>Somebody else makes for a place in this boat, with so many metres a second. It goes on like that until he is told otherwise.</summary>
    void Sail(int id, Vector3 place, float speed);

    /// <summary>The record of a vehicle here. It stays this owner's.</summary>
    VehicleStatus? GetSpecialVehicleStatus(int id);
}
