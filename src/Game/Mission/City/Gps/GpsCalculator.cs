/*
 * Turns two positions into a line that runs from the target to the player. The simple way snaps
 * both to the nearest map point and joins these by the given algorithm. The advanced way snaps
 * them to the nearest place on a street and keeps the shortest route between the ends of the two
 * pieces. The lists in the fields are working space that each call overwrites, so one instance
 * can't serve two calculations at once. The map must have at least one point.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Finds a route through the streets and makes one line of it, from the destination to the player.</summary>
public sealed class GpsCalculator(GpsMap map)
{
    /// <summary>Metres. If every street is farther away than this, the nearest point is used.</summary>
    private const float Reach = 200;

    private readonly List<GpsPoint> nearestPlayerGpsPoints = [], nearestTargetGpsPoints = [], pointsInsideRadius = [];
    private readonly List<Vector3> candidate = [];

    /// <param name="positions">Cleared and filled. Stays empty where no street leads.</param>
    /// <param name="advancedLogic">Whether the route may begin and end anywhere on a street, and not only at the points of the map.</param>
    public void CalculatePath(Vector3 player, Vector3 target, PathFinderAlgorithm algorithm, bool advancedLogic, List<Vector3> positions)
    {
        positions.Clear();
        if (advancedLogic)
        {
            CalculateAdvancedPath(player, target, algorithm, positions);
            return;
        }
        var (start, goal) = (GetNearestGpsPoint(player), GetNearestGpsPoint(target));
        // Without a route the list stays empty, as it was cleared above.
        if (algorithm.GetPath(start, goal) is { } path) Join(goal.Point, path, algorithm.PathIsInverted(), start.Point, positions);
    }

    public GpsPoint GetNearestGpsPoint(Vector3 position)
    {
        var best = map[0];
        // Squared distances give the same order without a root. Of equally near points the first
        // one wins.
        for (var i = 1; i < map.Count; i++)
            if (Vector3.DistanceSquared(map[i].Point, position) < Vector3.DistanceSquared(best.Point, position)) best = map[i];
        return best;
    }

    /// <summary>
    /// Adds to the list without clearing it; that is up to the caller.
    /// </summary>
    public void GetGpsPointsInRadius(Vector3 center, float radius, List<GpsPoint> points)
    {
        for (var i = 0; i < map.Count; i++)
            if (Vector3.Distance(map[i].Point, center) <= radius) points.Add(map[i]);
    }

    public static float CalculateDistance(List<Vector3> positions)
    {
        // Stays 0 for an empty list or a single point.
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
            // A piece of street is reached through a point within the radius, so its other end may
            // lie farther away.
            foreach (var index in point.LinkedPointIndexes)
            {
                var linked = map[index];
                if (Vector3.Distance(linked.Point, position) < best) Take(linked.Point, ref onRoad, linked);
                // Without the first test, the projection could land on the line beyond the end of
                // the street. The pattern with var always matches and only names the result.
                if (IsBeside(point.Point, linked.Point, position) && Project(point.Point, linked.Point, position) is var place
                    && Vector3.Distance(place, position) < best)
                    Take(place, ref onRoad, point, linked);
            }
        }
        // Empty only if no point was in the radius, since any point found there beats the starting
        // value of best.
        if (ends.Count > 0) return;
        var nearest = GetNearestGpsPoint(position);
        Take(nearest.Point, ref onRoad, nearest);

        // Changes best, place and ends together, so the ends always belong to the place: one if it
        // is a map point, two if it lies between points.
        void Take(Vector3 place, ref Vector3 taken, GpsPoint one, GpsPoint? other = null)
        {
            best = Vector3.Distance(place, position);
            taken = place;
            ends.Clear();
            ends.Add(one);
            if (other is not null) ends.Add(other);
        }
    }

    private void CalculateAdvancedPath(Vector3 player, Vector3 target, PathFinderAlgorithm algorithm, List<Vector3> positions)
    {
        CalculateNearestGpsPointGivenRoads(player, out var from, nearestPlayerGpsPoints);
        CalculateNearestGpsPointGivenRoads(target, out var to, nearestTargetGpsPoints);
        // Both are on the same piece of street, whose ends may have been found in either order. A
        // route through an end would be a detour: on a piece from 0 to 100, with the player at 40
        // and the target at 60, it would be 100 long instead of 20.
        if (nearestPlayerGpsPoints is [var a, var b] && nearestTargetGpsPoints is [var c, var d] && (a == c && b == d || a == d && b == c))
        {
            positions.Add(to);
            positions.Add(from);
            return;
        }
        var shortest = float.MaxValue;
        // With two ends on each side, four routes are compared.
        foreach (var start in nearestPlayerGpsPoints)
            foreach (var goal in nearestTargetGpsPoints)
            {
                if (algorithm.GetPath(start, goal) is not { } path) continue;
                // The algorithm reuses its list in the next search, so the points are copied
                // before another pair is tried.
                Join(to, path, algorithm.PathIsInverted(), from, candidate);
                // Measured with the stretches to the player and the target, because the shortest
                // route between map points need not be the shortest in all.
                var length = CalculateDistance(candidate);
                if (length >= shortest) continue;
                shortest = length;
                positions.Clear();
                positions.AddRange(candidate);
            }
    }

    private static void Join(Vector3 first, List<GpsPoint> path, bool isInverted, Vector3 last, List<Vector3> positions)
    {
        positions.Clear();
        positions.Add(first);
        // An inverted path already begins at the goal; any other is read backwards.
        for (var i = 0; i < path.Count; i++) positions.Add(path[isInverted ? i : path.Count - 1 - i].Point);
        positions.Add(last);
    }

    /// <summary>Whether the foot of the perpendicular lies between the ends, seen from above.</summary>
    private static bool IsBeside(Vector3 from, Vector3 to, Vector3 position)
    {
        var way = (to - from) with { Y = 0 };
        // Both comparisons are strict, so the ends themselves don't count, nor does a piece
        // without length seen from above. Project is thus not asked for the direction of a piece
        // without length.
        return Vector3.Dot((position - from) with { Y = 0 }, way) > 0 && Vector3.Dot((position - to) with { Y = 0 }, way) < 0;
    }

    private static Vector3 Project(Vector3 from, Vector3 to, Vector3 position)
    {
        var way = Maths.Normalise(to - from);
        // Heights count here, unlike in IsBeside. From (0, 0, 0) to (10, 0, 0), the position (3,
        // 0, 4) gives (3, 0, 0).
        return from + way * Vector3.Dot(position - from, way);
    }
}
