namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Police cars outside the active sectors. They are only records that move along the roads and are shown on the map. When one reaches an active
/// sector, it becomes a real car.
/// </summary>
/// <param name="solid">Things that must not be where one becomes real.</param>
internal sealed class GhostPoliceCars(IRoadManager roadManager, ISectorManager sectorManager, IMapManager mapManager,
    IRuntimeGeneratorID idGenerator, RandomSource random, LayerMask solid)
{
    private const float ReachedDistance = 0.5f, WokenSpeedLimit = 10;

    /// <summary>Metres around the car that must be free when it becomes real.</summary>
    private const float Room = 4;

    private readonly List<GhostPoliceCar> ghostPoliceCars = new(10);
    private readonly List<int> currentActiveSectors = new(sectorManager.GetSectorCount());
    private readonly List<int> candidates = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnGhostPoints = Collect(roadManager, sectorManager);

    public int Count => ghostPoliceCars.Count;
    public void RemoveAllGhost() => ghostPoliceCars.Clear();

    /// <summary>Adds a car outside the active sectors, unless another one is too near.</summary>
    public void CreateNewGhost(IReadOnlyList<CarForSpawn> cars, int crewSize, float minDistance)
    {
        sectorManager.GetActiveSectors(currentActiveSectors);
        candidates.Clear();
        foreach (var sector in sectorsToSpawnGhostPoints.Keys)
            if (!currentActiveSectors.Contains(sector)) candidates.Add(sector);
        if (candidates.Count == 0) return;

        var point = random.Pick(sectorsToSpawnGhostPoints[random.Pick(candidates)]);
        foreach (var other in ghostPoliceCars)
            if (Vector3.Distance(other.Pos, point.Point) < minDistance) return;

        var car = random.Pick(cars);
        var crew = new string[crewSize];
        for (var i = 0; i < crewSize; i++) crew[i] = random.Pick(car.NPCName);
        ghostPoliceCars.Add(new()
        {
            ID = idGenerator.GetUniqueID(),
            CarName = car.VehicleName,
            NpcNames = crew,
            Pos = point.Point,
            Rot = point.Rotation,
            NextRoadPoint = point.LinkedPointIndexes.Count > 0 ? roadManager.GetRoadPoint(point.LinkedPointIndexes[0], RoadMapType.CAR) : null,
        });
    }

    /// <param name="hasRoom">Whether one more police car may become real.</param>
    public void MoveGhost(float step, float circle, Colour colour, ISmartCarManager smartCarManager, Func<bool> hasRoom)
    {
        for (var i = ghostPoliceCars.Count - 1; i >= 0; i--)
        {
            var ghost = ghostPoliceCars[i];
            if (sectorManager.IsInActiveSector(ghost.Pos))
            {
                // If another car is in the way, this one waits until that has driven on.
                if (!Physics.IsFree(Form.Sphere(ghost.Pos + Vector3.UnitY, Room), solid)) continue;
                if (hasRoom()) smartCarManager.SpawnSmartCar(ghost.CarName, ghost.NpcNames, ghost.Pos, ghost.Rot, WokenSpeedLimit);
                ghostPoliceCars.RemoveAt(i);
                continue;
            }
            mapManager.SetMapIcon(ghost.ID, MapIconType.PoliceCar, ghost.Pos, ghost.Rot);
            mapManager.SetMapIconCircle(ghost.ID, ghost.Pos, circle, colour);
            if (ghost.NextRoadPoint is { } next) Drive(ghost, next, step);
        }
    }

    private void Drive(GhostPoliceCar ghost, RoadPoint next, float step)
    {
        var direction = Maths.Normalise(next.Point - ghost.Pos);
        ghost.Rot = Maths.LookRotation(direction, Vector3.UnitY, ghost.Rot);
        ghost.Pos += direction * step;
        if (Vector3.Distance(ghost.Pos, next.Point) >= ReachedDistance) return;
        ghost.NextRoadPoint = next.LinkedPointIndexes.Count > 0 ? roadManager.GetRoadPoint(random.Pick(next.LinkedPointIndexes), RoadMapType.CAR) : null;
    }

    private static Dictionary<int, List<RoadPoint>> Collect(IRoadManager roads, ISectorManager sectors)
    {
        var found = new Dictionary<int, List<RoadPoint>>();
        for (var i = 0; i < roads.GetCountRoadPoints(RoadMapType.CAR); i++)
        {
            if (roads.GetRoadPoint(i, RoadMapType.CAR) is not { Spawner: true, Parking: false } point) continue;
            var sector = sectors.GetSector(point.Point);
            if (!found.TryGetValue(sector, out var points)) found[sector] = points = [];
            points.Add(point);
        }
        return found;
    }

    private sealed class GhostPoliceCar
    {
        public required int ID { get; init; }
        public required string CarName { get; init; }
        public required string[] NpcNames { get; init; }
        public Vector3 Pos;
        public Quaternion Rot;

        /// <summary>Null at a dead end, where the car waits.</summary>
        public RoadPoint? NextRoadPoint;
    }
}
