namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The grid over a city and the limits of its world. Column x grows to the east, row z to the north; a sector's number is
/// x + z times the sectors in a line.
/// </summary>
public class SectorManagerConfig
{
    /// <summary>A player who has left the playable zone is put back this many metres inside its border.</summary>
    public const float PlayerAdditionalTeleportDistance = 80;

    internal Bounds gameLocationSize;
    internal int sectorLineCount = 90, sectorCount;
    internal float sectorSize = 30;
    internal Vector3 startPointOfSectorGrid, endPointOfSectorGrid;
    internal float gameZoneRadius, startTeleportRadius = 50;

    public virtual int SectorLineCount { get => sectorLineCount; set => sectorLineCount = value; }
    public virtual int SectorCount { get => sectorCount; set => sectorCount = value; }
    public virtual float SectorSize { get => sectorSize; set => sectorSize = value; }
    public virtual Vector3 StartPointOfSectorGrid { get => startPointOfSectorGrid; set => startPointOfSectorGrid = value; }
    public virtual Vector3 EndPointOfSectorGrid { get => endPointOfSectorGrid; set => endPointOfSectorGrid = value; }

    public Bounds GameLocationSize => gameLocationSize;
    public Vector3 GameZoneCenter => gameLocationSize.Center;
    public float GameZoneRadius => gameZoneRadius;
    public float StartTeleportRadius => startTeleportRadius;

    public static Vector3 CalcStartPoint(Vector3 center, int sectorLineCount, float sectorSize) =>
        new(center.X - sectorLineCount * sectorSize / 2, 0, center.Z - sectorLineCount * sectorSize / 2);

    public static Vector3 CalcEndPoint(Vector3 center, int sectorLineCount, float sectorSize) =>
        new(center.X + sectorLineCount * sectorSize / 2, 0, center.Z + sectorLineCount * sectorSize / 2);

    /// <summary>A grid centred on the world's box, with its corners and number of sectors calculated.</summary>
    public static SectorManagerConfig Over(Bounds gameLocationSize, int sectorLineCount, float sectorSize, float gameZoneRadius, float startTeleportRadius) =>
        new()
    {
        gameLocationSize = gameLocationSize, sectorLineCount = sectorLineCount, sectorCount = sectorLineCount * sectorLineCount, sectorSize = sectorSize,
        startPointOfSectorGrid = CalcStartPoint(gameLocationSize.Center, sectorLineCount, sectorSize),
        endPointOfSectorGrid = CalcEndPoint(gameLocationSize.Center, sectorLineCount, sectorSize),
        gameZoneRadius = gameZoneRadius, startTeleportRadius = startTeleportRadius,
    };

    /// <summary>The sector under a point, or under the nearest point of the grid. The far edges belong to no sector: -1.</summary>
    public int GetSector(Vector3 pos, out int x, out int z, out bool outOfSector)
    {
        var (start, end) = (startPointOfSectorGrid, endPointOfSectorGrid);
        outOfSector = pos.X < start.X || pos.Z < start.Z || pos.X > end.X || pos.Z > end.Z;
        if (outOfSector) (pos.X, pos.Z) = (Maths.Clamp(pos.X, start.X, end.X), Maths.Clamp(pos.Z, start.Z, end.Z));
        (x, z) = ((int)((pos.X - start.X) / sectorSize), (int)((pos.Z - start.Z) / sectorSize));
        return SectorByCoords(x, z);
    }

    public int SectorByCoords(int x, int z) =>
        (uint)x < (uint)sectorLineCount && (uint)z < (uint)sectorLineCount ? x + z * sectorLineCount : -1;

    public bool TryGetSectorCenter(int sector, out Vector3 position)
    {
        var isKnown = sector >= 0 && sector < sectorCount;
        position = isKnown ? GetSectorCenter(sector) : Vector3.Zero;
        return isKnown;
    }

    public bool TryGetSectorCenter(int x, int z, out Vector3 position)
    {
        var isKnown = SectorByCoords(x, z) >= 0;
        position = isKnown ? GetSectorCenter(x, z) : Vector3.Zero;
        return isKnown;
    }

    /// <summary>Does not check that the sector exists.</summary>
    public Vector3 GetSectorCenter(int sector) => GetSectorCenter(sector % SectorLineCount, sector / SectorLineCount);

    public bool IsGameZone(Vector3 pos) => Vector3.Distance(pos, GameZoneCenter) < gameZoneRadius && pos.Y > gameLocationSize.Min.Y;
    public bool IsTeleportZone(Vector3 pos) => Vector3.Distance(pos, GameZoneCenter) > startTeleportRadius || pos.Y < gameLocationSize.Min.Y;
    public bool OutOfWorldLimit(Vector3 pos) => !gameLocationSize.Has(pos);
    public Vector3 ClampPosByWorldLimit(Vector3 pos) => Vector3.Clamp(pos, gameLocationSize.Min, gameLocationSize.Max);

    public void ClampPosByWorldLimit(Vector3 pos, Vector3 safePosition, out Vector3 newPosition, out Quaternion newRotation)
    {
        if (pos.Y < gameLocationSize.Min.Y)
        {
            (newPosition, newRotation) = (safePosition, Quaternion.Identity);
            return;
        }
        var center = GameZoneCenter;
        var inwards = Maths.Normalise(center - pos);
        newPosition = center + Maths.Normalise(ClampPosByWorldLimit(pos) - center) * gameZoneRadius + inwards * PlayerAdditionalTeleportDistance;
        newPosition.Y = pos.Y;
        newRotation = Maths.LookRotation(Maths.Normalise(inwards with { Y = 0 }));
    }

    private Vector3 GetSectorCenter(int x, int z) =>
        StartPointOfSectorGrid + new Vector3((x + 0.5f) * SectorSize, 0, (z + 0.5f) * SectorSize);
}
