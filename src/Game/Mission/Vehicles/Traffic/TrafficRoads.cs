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

    /// <summary>Metres ahead in which a car's street is looked for. Crossings are that wide.</summary>
    private const float StreetAhead = 40;

    /// <summary>Metres above or below a road within which a car counts as being on it.</summary>
    private const float
        HeightOfKerbs = 1.5f,
        Uneven = 0.04f; // more for each metre ahead

    /// <summary>Metres to the side within which a lane shows the direction of the car's street.</summary>
    private const float BesideLane = 13;

    /// <summary>How a car is led back to its lane, in metres.</summary>
    private const float
        OnLane = 1.2f, // beside the lane, up to which it is on it
        BackOnLane = 12, // ahead, where it is back on it
        MostBack = 6; // to the side, at most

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

    /// <summary>The direction of the street that a car is on. If the car has left its lane, the direction leads a little back towards the lane.</summary>
    public Vector3? FindStreet(Transform car)
    {
        if ((FindLane(car, isStreet: true) ?? FindLane(car, isStreet: true, eitherWay: true)) is not { } point) return null;
        var along = Vector3.Transform(Vector3.UnitZ, point.Rotation) with { Y = 0 };
        along = Maths.Normalise(along * Maths.Sign(Vector3.Dot(along, car.Forward)));
        var right = Vector3.Cross(Vector3.UnitY, along);
        var aside = Vector3.Dot(point.Point - car.Position, right);
        if (MathF.Abs(aside) > BesideLane) return null;
        var back = Maths.Clamp(aside - Maths.Clamp(aside, -OnLane, OnLane), -MostBack, MostBack);
        return along * BackOnLane + right * back;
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
    /// <param name="isStreet">Leaves out points on crossings.</param>
    private RoadPoint? FindLane(Transform car, bool isStreet = false, bool eitherWay = false)
    {
        var (best, least) = ((RoadPoint?)null, isStreet ? StreetAhead : LaneAhead);
        sectorsForNonAllocSearch.Clear();
        sectors.NonAllocCalculateSectorsAround(car.Position, least, sectorsForNonAllocSearch);
        foreach (var sector in sectorsForNonAllocSearch)
            if (sectorsToMovedPoints.TryGetValue(sector, out var points))
                foreach (var point in points)
                {
                    var way = car.ToLocal(point.Point);
                    if (way.Z < 4 || way.Z > least || isStreet && (point.IsCrossing || MathF.Abs(way.Y) > HeightOfKerbs + way.Z * Uneven)) continue;
                    var lane = Vector3.Transform(Vector3.UnitZ, point.Rotation);
                    // For a street, the side is measured from the lane, so that a car which drives askew is still on its own lane.
                    var effort = way.Z + 2 * MathF.Abs(isStreet ? Vector3.Dot(point.Point - car.Position, Vector3.Cross(Vector3.UnitY, lane)) : way.X);
                    var along = Vector3.Dot(lane, car.Forward);
                    if (effort > least || (eitherWay ? MathF.Abs(along) : along) < 0.7f) continue;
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
