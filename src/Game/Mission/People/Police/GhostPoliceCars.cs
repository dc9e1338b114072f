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

    /// <summary>A fast car is already driving when it becomes real.</summary>
    private const float
        Swift = 20, // m/s at most
        FreeWay = 16; // metres ahead that must be free for that

    /// <summary>Metres around the car that must be free when it becomes real.</summary>
    private const float Room = 4;

    private readonly List<GhostPoliceCar> ghostPoliceCars = new(10);
    private readonly List<int> currentActiveSectors = new(sectorManager.GetSectorCount());
    private readonly List<int> candidates = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnGhostPoints = Collect(roadManager, sectorManager);

    public int Count => ghostPoliceCars.Count;
    public void RemoveAllGhost() => ghostPoliceCars.Clear();

    /// <summary>Removes the cars that are too far from the search, so that nearer ones can be sent.</summary>
    public void CallBack(Vector3 goal, float reach)
    {
        for (var i = ghostPoliceCars.Count - 1; i >= 0; i--)
            if (Vector3.Distance(ghostPoliceCars[i].Pos, goal) > reach) ghostPoliceCars.RemoveAt(i);
    }

    /// <summary>Adds a car outside the active sectors, unless another one is too near.</summary>
    /// <param name="around">Where the police search, and how far from there cars are sent.</param>
    public void CreateNewGhost(IReadOnlyList<CarForSpawn> cars, int crewSize, float minDistance, (Vector3 Centre, float Radius) around)
    {
        sectorManager.GetActiveSectors(currentActiveSectors);
        FindCandidates(around.Centre, around.Radius);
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

    /// <param name="goal">Where the police search.</param>
    /// <param name="eagerness">How many more times a car draws at a crossing to find a street that leads there.</param>
    /// <param name="mayComeToLife">Whether one more police car may become real at a place.</param>
    public void MoveGhost(float step, Vector3 goal, int eagerness, float circle, Colour colour,
        ISmartCarManager smartCarManager, Func<Vector3, bool> mayComeToLife)
    {
        for (var i = ghostPoliceCars.Count - 1; i >= 0; i--)
        {
            var ghost = ghostPoliceCars[i];
            if (sectorManager.IsInActiveSector(ghost.Pos))
            {
                // If another car is in the way, this one waits until that has driven on.
                if (!Physics.IsFree(Form.Sphere(ghost.Pos + Vector3.UnitY, Room), solid)) continue;
                if (mayComeToLife(ghost.Pos)) Wake(ghost, Time.Delta > 0 ? MathF.Min(step / Time.Delta, Swift) : 0, smartCarManager);
                ghostPoliceCars.RemoveAt(i);
                continue;
            }
            mapManager.SetMapIcon(ghost.ID, MapIconType.PoliceCar, ghost.Pos, ghost.Rot);
            mapManager.SetMapIconCircle(ghost.ID, ghost.Pos, circle, colour);
            if (ghost.NextRoadPoint is { } next) Drive(ghost, next, step, goal, eagerness);
        }
    }

    private void Wake(GhostPoliceCar ghost, float speed, ISmartCarManager smartCarManager)
    {
        var id = smartCarManager.SpawnSmartCar(ghost.CarName, ghost.NpcNames, ghost.Pos, ghost.Rot, WokenSpeedLimit);
        var ahead = Vector3.Transform(Vector3.UnitZ, ghost.Rot);
        if (Physics.IsFree(Form.Box(ghost.Pos + Vector3.UnitY * 1.2f + ahead * (Room + FreeWay / 2), new(2, 1, FreeWay), ghost.Rot), solid))
            smartCarManager.SetDown(id, ghost.Pos, ahead * speed);
    }

    private void FindCandidates(Vector3 centre, float radius)
    {
        candidates.Clear();
        foreach (var sector in sectorsToSpawnGhostPoints.Keys)
            if (Vector3.Distance(sectorManager.GetSectorCenter(sector) with { Y = centre.Y }, centre) < radius && !currentActiveSectors.Contains(sector))
                candidates.Add(sector);
    }

    private void Drive(GhostPoliceCar ghost, RoadPoint next, float step, Vector3 goal, int eagerness)
    {
        var direction = Maths.Normalise(next.Point - ghost.Pos);
        ghost.Rot = Maths.LookRotation(direction, Vector3.UnitY, ghost.Rot);
        ghost.Pos += direction * step;
        if (Vector3.Distance(ghost.Pos, next.Point) >= ReachedDistance) return;
        ghost.NextRoadPoint = next.LinkedPointIndexes.Count > 0 ? Draw(next) : null;
        for (var i = 0; i < eagerness && next.LinkedPointIndexes.Count > 1; i++)
            if (Draw(next) is { } other && Vector3.Distance(other.Point, goal) < Vector3.Distance(ghost.NextRoadPoint!.Point, goal))
                ghost.NextRoadPoint = other;
    }

    private RoadPoint? Draw(RoadPoint from) => roadManager.GetRoadPoint(random.Pick(from.LinkedPointIndexes), RoadMapType.CAR);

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
