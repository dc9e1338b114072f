namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Keeps the city alive only around the player: a grid of square sectors, of which those near the followed target are
/// active. It also knows where the playable world ends.
/// </summary>
public interface ISectorManager : IBean, IEventController<SectorEvent, SectorEventParametrs>
{
    /// <inheritdoc cref="IsInActiveSector(Vector3)"/>
    /// <param name="outOfSector">The point lies outside the grid.</param>
    bool IsInActiveSector(Vector3 pos, out bool outOfSector);

    /// <summary>Points outside the grid count as part of its border.</summary>
    bool IsInActiveSector(Vector3 pos);

    int GetSector(Vector3 pos, out bool outOfSector);

    /// <summary>The sector under a point, or the border sector nearest to it.</summary>
    int GetSector(Vector3 pos);

    /// <summary>The number of sectors. Their own numbers begin with 0.</summary>
    int GetSectorCount();

    /// <summary> A random active sector. Sectors behind the player and at the edge are drawn more often, so that most new cars appear there. </summary>
    int RandomPrioritySector();

    void GetActiveSectors(List<int> listForFill);

    /// <summary>Adds the sectors under a square to the list; -1 for places outside the grid.</summary>
    void NonAllocCalculateSectorsAround(Vector3 position, float boxHalfSize, List<int> resultIndex);

    Vector3 TargetPosition();
    Vector3 GetSectorCenter(int sectorId);

    /// <summary>Keeps the sectors around one more object active, such as the camera of a cut-scene.</summary>
    void AddAdditionalTrackTransform(Transform trackTransform, float radius);

    void RemoveAdditionalTrackTransform(Transform trackTransform, float radius);

    /// <summary>Call it when the target has been put elsewhere. At other times the sectors follow by themselves.</summary>
    void UpdateActiveSectorsNow();

    bool IsGameZone(Vector3 playerPos);
    bool IsTeleportZone(Vector3 playerPos);
    bool OutOfWorldLimit(Vector3 playerPos);

    /// <summary>
    /// Finds a position well inside the playable zone, and the rotation in which somebody faces the middle of the zone. Somebody who fell out of the world gets
    /// the safe point.
    /// </summary>
    void ClampPosByWorldLimit(Vector3 playerPos, Vector3 safePoint, out Vector3 newPosition, out Quaternion newRotation);

    Vector3 ClampPosByWorldLimit(Vector3 pos);
}
