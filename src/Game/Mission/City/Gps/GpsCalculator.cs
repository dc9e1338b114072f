namespace Ostrel.Zelkor.Mission;

/// <summary>Finds a route through the streets and makes one line of it, from the destination to the player.</summary>
public sealed class GpsCalculator(GpsMap map)
{
    /// <summary>Metres. If every street is farther away than this, the nearest point is used.</summary>
    private const float Reach = 200;

    private const float
        Kerb = 12, // metres beside a street that still count as on it
        CrossCountry = 1.5f; // how many times longer a metre across country counts

    /// <summary>The first metres of a side street. They count as part of the street from which it branches off.</summary>
    private const float Mouth = 20;

    private readonly List<GpsPoint> nearestPlayerGpsPoints = [], nearestTargetGpsPoints = [], pointsInsideRadius = [];
    private readonly List<Vector3> candidate = [];

    /// <param name="positions">Cleared and filled. Stays empty where no street leads.</param>
    /// <param name="advancedLogic">Whether the route may begin and end anywhere on a street, and not only at the points of the map.</param>
    public void CalculatePath(Vector3 player, Vector3 target, PathFinderAlgorithm algorithm, bool advancedLogic, List<Vector3> positions)
    {
        positions.Clear();
        if (advancedLogic) CalculateAdvancedPath(player, target, algorithm, positions);
        else if (algorithm.GetPath(GetNearestGpsPoint(player), GetNearestGpsPoint(target)) is { Count: > 0 } path)
            Join(path[0].Point, path, path[^1].Point, positions);
    }

    public GpsPoint GetNearestGpsPoint(Vector3 position)
    {
        var best = map[0];
        for (var i = 1; i < map.Count; i++)
            if (Vector3.DistanceSquared(map[i].Point, position) < Vector3.DistanceSquared(best.Point, position)) best = map[i];
        return best;
    }

    public void GetGpsPointsInRadius(Vector3 center, float radius, List<GpsPoint> points)
    {
        for (var i = 0; i < map.Count; i++)
            if (Vector3.Distance(map[i].Point, center) <= radius) points.Add(map[i]);
    }

    public static float CalculateDistance(List<Vector3> positions)
    {
        var length = 0f;
        for (var i = 1; i < positions.Count; i++) length += Vector3.Distance(positions[i - 1], positions[i]);
        return length;
    }

    /// <summary>The nearest place on a street, and the points at the ends of that piece of street.</summary>
    public void CalculateNearestGpsPointGivenRoads(Vector3 position, out Vector3 onRoad, List<GpsPoint> ends)
    {
        onRoad = default;
        ends.Clear();
        pointsInsideRadius.Clear();
        GetGpsPointsInRadius(position, Reach, pointsInsideRadius);
        var best = float.MaxValue;
        foreach (var point in pointsInsideRadius)
        {
            if (Vector3.Distance(point.Point, position) < best) Take(point.Point, ref onRoad, point);
            foreach (var index in point.LinkedPointIndexes)
            {
                var linked = map[index];
                if (Vector3.Distance(linked.Point, position) < best) Take(linked.Point, ref onRoad, linked);
                if (IsBeside(point.Point, linked.Point, position) && Project(point.Point, linked.Point, position) is var place
                    && Vector3.Distance(place, position) < best)
                    Take(place, ref onRoad, point, linked);
            }
        }
        if (ends.Count > 0) return;
        var nearest = GetNearestGpsPoint(position);
        Take(nearest.Point, ref onRoad, nearest);

        void Take(Vector3 place, ref Vector3 taken, GpsPoint one, GpsPoint? other = null)
        {
            best = Vector3.Distance(place, position);
            taken = place;
            ends.Clear();
            ends.Add(one);
            if (other is not null) ends.Add(other);
        }
    }

    /// <summary>
    /// If the player misses a turn, leads him back to the street that he has left, unless the route along the street nearest to him is
    /// shorter.
    /// </summary>
    /// <param name="way">The new route, from the destination to the player.</param>
    public static void KeepTo(List<Vector3> earlier, Vector3 player, List<Vector3> way)
    {
        if (earlier.Count < 2 || way.Count == 0 || Vector3.Distance(way[^1], player) < Kerb) return;
        var (shortest, back, kept) = (CalculateDistance(way) + Vector3.Distance(way[^1], player) * CrossCountry, Vector3.Zero, 0);
        var rest = 0f;
        for (var i = 1; i < earlier.Count; i++)
        {
            var (to, from) = (earlier[i - 1], earlier[i]);
            var place = IsBeside(from, to, player) ? Project(from, to, player) : Vector3.Distance(from, player) < Vector3.Distance(to, player) ? from : to;
            if (rest + Vector3.Distance(place, to) + Vector3.Distance(place, player) * CrossCountry is var length && length < shortest)
                (shortest, back, kept) = (length, place, i);
            rest += Vector3.Distance(from, to);
        }
        if (kept == 0) return;
        way.Clear();
        for (var i = 0; i < kept; i++) way.Add(earlier[i]);
        way.Add(back);
    }

    private void CalculateAdvancedPath(Vector3 player, Vector3 target, PathFinderAlgorithm algorithm, List<Vector3> positions)
    {
        CalculateNearestGpsPointGivenRoads(player, out var from, nearestPlayerGpsPoints);
        CalculateNearestGpsPointGivenRoads(target, out var to, nearestTargetGpsPoints);
        if (nearestPlayerGpsPoints is [var a, var b] && nearestTargetGpsPoints is [var c, var d] && (a == c && b == d || a == d && b == c))
        {
            positions.Add(to);
            positions.Add(from);
            return;
        }
        var shortest = float.MaxValue;
        foreach (var start in nearestPlayerGpsPoints)
            foreach (var goal in nearestTargetGpsPoints)
            {
                if (algorithm.GetPath(start, goal) is not { } path) continue;
                Join(to, path, from, candidate);
                var length = CalculateDistance(candidate) + Wrong(nearestPlayerGpsPoints, start, from, isStart: true)
                    + Wrong(nearestTargetGpsPoints, goal, to, isStart: false);
                for (var i = 1; i < path.Count; i++) length += GpsMap.Cost(path[i], path[i - 1]) - Vector3.Distance(path[i].Point, path[i - 1].Point);
                if (length >= shortest) continue;
                shortest = length;
                positions.Clear();
                positions.AddRange(candidate);
            }
    }

    /// <summary>
    /// The extra cost of driving a one-way street against its direction at the start or the end of a route. The first metres of a side street cost
    /// nothing, because they count as part of the street from which it branches off.
    /// </summary>
    private static float Wrong(List<GpsPoint> ends, GpsPoint by, Vector3 place, bool isStart)
    {
        if (ends.Count < 2) return 0;
        var other = ends[0] == by ? ends[1] : ends[0];
        var (from, to) = isStart ? (other, by) : (by, other);
        return from.Against.Contains(to.MapIndex) ? MathF.Max(0, Vector3.Distance(place, by.Point) - Mouth) * GpsMap.Detour : 0;
    }

    private static void Join(Vector3 first, List<GpsPoint> path, Vector3 last, List<Vector3> positions)
    {
        positions.Clear();
        positions.Add(first);
        foreach (var point in path) positions.Add(point.Point);
        positions.Add(last);
    }

    /// <summary>Whether the foot of the perpendicular lies between the ends, seen from above.</summary>
    private static bool IsBeside(Vector3 from, Vector3 to, Vector3 position)
    {
        var way = (to - from) with { Y = 0 };
        return Vector3.Dot((position - from) with { Y = 0 }, way) > 0 && Vector3.Dot((position - to) with { Y = 0 }, way) < 0;
    }

    private static Vector3 Project(Vector3 from, Vector3 to, Vector3 position)
    {
        var way = Maths.Normalise(to - from);
        return from + way * Vector3.Dot(position - from, way);
    }
}
