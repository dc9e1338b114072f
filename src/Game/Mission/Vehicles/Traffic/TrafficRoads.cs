using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>The points of the car graph, sorted by sector, so that no search goes through all of them.</summary>
internal sealed class TrafficRoads(IRoadManager roads, ISectorManager sectors)
{
    /// <summary>Half the side of the square in which a road is looked for when there is none near the player.</summary>
    private const float BoxHalfSizeForAroundSearch = 150;

    private const float
        LaneAhead = 25, // metres ahead in which a car's lane is looked for
        Stride = 7; // metres between two points of a path for cars that steer by themselves

    /// <summary>The least height between the roads of two levels, in metres.</summary>
    private const float HeightOfBridges = 4;

    private readonly Dictionary<int, List<RoadPoint>>
        sectorsToSpawnMovedPoints = [], sectorsToSpawnParkingPoints = [], sectorsToMovedPoints = [], sectorsToAllRoadPoints = [];

    private readonly List<int> currentActiveSectors = [], sectorsForNonAllocSearch = [];
    private readonly List<RoadPoint> holdedPointsForDelivery = [];

    public bool HasActiveSectors => currentActiveSectors.Count > 0;

    public void Prepare()
    {
        foreach (var table in (Dictionary<int, List<RoadPoint>>[])[sectorsToSpawnMovedPoints,
            sectorsToSpawnParkingPoints, sectorsToMovedPoints, sectorsToAllRoadPoints])
            table.Clear();
        currentActiveSectors.Clear();
        for (var i = 0; i < roads.GetCountRoadPoints(RoadMapType.CAR); i++)
        {
            var point = roads.GetRoadPoint(i, RoadMapType.CAR)!;
            var sector = sectors.GetSector(point.Point);
            if (!point.Parking) Add(sectorsToMovedPoints, sector, point);
            if (point.Spawner) Add(point.Parking ? sectorsToSpawnParkingPoints : sectorsToSpawnMovedPoints, sector, point);
            Add(sectorsToAllRoadPoints, sector, point);
        }
    }

    public void ReadSectors() => sectors.GetActiveSectors(currentActiveSectors);

    /// <summary>A random place for a car in a sector. Whether it is free has not been checked.</summary>
    public RoadPoint? Draw(int sector, bool parking, RandomSource random) =>
        (parking ? sectorsToSpawnParkingPoints : sectorsToSpawnMovedPoints).TryGetValue(sector, out var points) ? random.Pick(points) : null;

    public RoadPoint? Next(RoadPoint point, int link) => roads.GetRoadPoint(point.LinkedPointIndexes[link], RoadMapType.CAR);

    public bool TryGetNearest(Vector3 position, [NotNullWhen(true)] out RoadPoint? roadPoint)
    {
        roadPoint = NearestIn(currentActiveSectors, position);
        if (roadPoint is not null) return true;
        sectorsForNonAllocSearch.Clear();
        sectors.NonAllocCalculateSectorsAround(position, BoxHalfSizeForAroundSearch, sectorsForNonAllocSearch);
        roadPoint = NearestIn(sectorsForNonAllocSearch, position);
        return roadPoint is not null;
    }

    public bool TryFollow(Transform car, Vector3 awayFrom, float metres, List<Vector3> way)
    {
        way.Clear();
        if (FindLane(car) is not { } point) return false;
        way.Add(point.Point);
        for (var steps = 0; metres > 0 && steps < 200 && point.LinkedPointIndexes.Count > 0; steps++)
        {
            var next = NextAwayFrom(point, awayFrom);
            metres -= Vector3.Distance(point.Point, next.Point);
            if (Vector3.Distance(way[^1], next.Point) > Stride) way.Add(next.Point);
            point = next;
        }
        return true;
    }

    /// <summary>Any point outside the active sectors.</summary>
    public RoadPoint? DrawFarAway(RandomSource random)
    {
        sectorsForNonAllocSearch.Clear();
        foreach (var sector in sectorsToAllRoadPoints.Keys)
            if (!currentActiveSectors.Contains(sector)) sectorsForNonAllocSearch.Add(sector);
        return sectorsForNonAllocSearch.Count > 0 ? random.Pick(sectorsToAllRoadPoints[random.Pick(sectorsForNonAllocSearch)]) : null;
    }

    public void AddActiveParking(List<RoadPoint> points)
    {
        foreach (var sector in currentActiveSectors)
            if (sectorsToSpawnParkingPoints.TryGetValue(sector, out var found)) points.AddRange(found);
    }

    public void AddActive(List<RoadPoint> points, Vector3 position, float minSqrDistance)
    {
        foreach (var sector in currentActiveSectors)
            if (sectorsToAllRoadPoints.TryGetValue(sector, out var found))
                foreach (var point in found)
                    if (Vector3.DistanceSquared(point.Point, position) >= minSqrDistance) points.Add(point);
    }

    /// <summary>The nearest active place where a car may stand or appear, and which passes the test.</summary>
    public RoadPoint? FindFree(Vector3 position, Func<RoadPoint, bool> isFree)
    {
        RoadPoint? best = null;
        var nearest = float.MaxValue;
        foreach (var sector in currentActiveSectors)
            if (sectorsToAllRoadPoints.TryGetValue(sector, out var found))
                foreach (var point in found)
                    if ((point.Spawner || point.Parking) && Vector3.DistanceSquared(point.Point, position) is var distance
                        && distance < nearest && isFree(point))
                        (best, nearest) = (point, distance);
        return best;
    }

    /// <summary>Finds all points for driving near a place, without those on crossings and on other levels.</summary>
    public void AddLanesAround(Vector3 place, float radius, List<RoadPoint> lanes)
    {
        lanes.Clear();
        sectorsForNonAllocSearch.Clear();
        sectors.NonAllocCalculateSectorsAround(place, radius, sectorsForNonAllocSearch);
        foreach (var sector in sectorsForNonAllocSearch)
            if (sectorsToMovedPoints.TryGetValue(sector, out var points))
                foreach (var point in points)
                    if (!point.IsCrossing && point.LinkedPointIndexes.Count > 0 && MathF.Abs(point.Point.Y - place.Y) < HeightOfBridges
                        && Vector3.DistanceSquared(point.Point, place) < radius * radius) lanes.Add(point);
    }

    public bool IsHeld(RoadPoint point) => holdedPointsForDelivery.Contains(point);

    public void Hold(RoadPoint point)
    {
        if (!IsHeld(point)) holdedPointsForDelivery.Add(point);
    }

    public void Free(RoadPoint point) => holdedPointsForDelivery.Remove(point);

    /// <summary>The nearest point ahead of a car in a lane of its direction.</summary>
    private RoadPoint? FindLane(Transform car)
    {
        var (best, least) = ((RoadPoint?)null, LaneAhead);
        sectorsForNonAllocSearch.Clear();
        sectors.NonAllocCalculateSectorsAround(car.Position, least, sectorsForNonAllocSearch);
        foreach (var sector in sectorsForNonAllocSearch)
            if (sectorsToMovedPoints.TryGetValue(sector, out var points))
                foreach (var point in points)
                {
                    var way = car.ToLocal(point.Point);
                    var effort = way.Z + 2 * MathF.Abs(way.X);
                    if (way.Z < 4 || effort > least || Vector3.Dot(Vector3.Transform(Vector3.UnitZ, point.Rotation), car.Forward) < 0.7f) continue;
                    (best, least) = (point, effort);
                }
        return best;
    }

    /// <summary>
    /// The next point of a route that leads away from the given place. At a fork the next points are close together, so points further on are compared.
    /// </summary>
    private RoadPoint NextAwayFrom(RoadPoint point, Vector3 place)
    {
        var (best, farthest) = (Next(point, 0)!, -1f);
        if (point.LinkedPointIndexes.Count == 1) return best;
        for (var i = 0; i < point.LinkedPointIndexes.Count; i++)
        {
            var ahead = Next(point, i)!;
            for (var steps = 0; steps < 6 && ahead.LinkedPointIndexes.Count > 0; steps++) ahead = Next(ahead, 0)!;
            if (Vector3.Distance(ahead.Point, place) is var distance && distance > farthest + 1) (best, farthest) = (Next(point, i)!, distance);
        }
        return best;
    }

    private RoadPoint? NearestIn(List<int> among, Vector3 position)
    {
        RoadPoint? best = null;
        var nearest = float.MaxValue;
        foreach (var sector in among)
            if (sectorsToMovedPoints.TryGetValue(sector, out var points))
                foreach (var point in points)
                    if (Vector3.DistanceSquared(point.Point, position) is var distance && distance < nearest) (best, nearest) = (point, distance);
        return best;
    }

    private static void Add(Dictionary<int, List<RoadPoint>> table, int sector, RoadPoint point)
    {
        if (!table.TryGetValue(sector, out var list)) table[sector] = list = [];
        list.Add(point);
    }
}
