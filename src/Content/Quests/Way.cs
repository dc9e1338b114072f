namespace Ostrel.Zelkor.Content;

/// <summary>A way along the roads of the city, by the rules for cars.</summary>
internal sealed class Way
{
    /// <summary>Metres between two points of the way.</summary>
    private const float Stride = 14;

    /// <summary>A lane belongs to the same street if it is at most this many metres farther away than the nearest one.</summary>
    private const float StreetWidth = 12;

    /// <summary>The longest detour in metres to reach the other side of a street.</summary>
    private const float Detour = 300;

    private readonly List<RoadPoint> points = [];

    /// <summary>
    /// The shortest way past all these places of the plan. It may pass each on either side of
    /// the street, so that it does not go round a block to change sides.
    /// </summary>
    public static Way Past(params (float X, float Z)[] places)
    {
        var roads = TownGrowth.Roads.Cars;
        var reached = FindNear(roads, places[0]).ToDictionary(static point => point, static _ => 0f);
        List<Dictionary<int, int>> legs = [];
        for (var i = 1; i < places.Length; i++)
        {
            legs.Add([]);
            reached = Search(roads, reached, FindNear(roads, places[i]), new(places[i].X, 0, -places[i].Z), legs[^1]);
            if (reached.Count == 0) throw new AuthoringException($"no road leads from {places[i - 1]} to {places[i]}");
        }
        var at = reached.MinBy(static end => end.Value).Key;
        var way = new Way { points = { roads[at] } };
        for (var i = legs.Count - 1; i >= 0; i--)
            while (legs[i].TryGetValue(at, out var before)) way.points.Add(roads[at = before]);
        way.points.Reverse();
        return way;
    }

    /// <summary>The rest of the way after this many metres.</summary>
    public Way After(float metres)
    {
        var rest = new Way();
        var first = 1;
        for (; first < points.Count - 2 && metres > 0; first++) metres -= Vector3.Distance(points[first - 1].Point, points[first].Point);
        rest.points.AddRange(points.Skip(first - 1));
        return rest;
    }

    /// <summary>Extends the way to a parking place away from the road.</summary>
    public Way UpTo(Spot spot)
    {
        var longer = new Way();
        longer.points.AddRange(points);
        longer.points.Add(new() { Point = spot.Place });
        return longer;
    }

    /// <summary>The beginning of the way, looking in its direction.</summary>
    public Spot Start => At(0);

    public Spot At(float metres)
    {
        for (var i = 1; i < points.Count; i++)
        {
            var length = Vector3.Distance(points[i - 1].Point, points[i].Point);
            if (metres <= length) return Stand(i - 1) with { Place = Vector3.Lerp(points[i - 1].Point, points[i].Point, length > 0 ? metres / length : 0) };
            metres -= length;
        }
        return Stand(points.Count - 2);
    }

    /// <summary>Adds an object at each point of the way.</summary>
    public Transform[] Put(SceneObject o)
    {
        var chosen = new List<Vector3>();
        for (var i = 1; i < points.Count - 1; i++)
            if (chosen.Count == 0 ? Vector3.Distance(points[0].Point, points[i].Point) >= Stride : Vector3.Distance(chosen[^1], points[i].Point) >= Stride)
                chosen.Add(points[i].Point);
        chosen.Add(points[^1].Point);
        return [.. chosen.Select((place, i) => o.Add($"Way {i}").At(place).Transform)];
    }

    private Spot Stand(int index)
    {
        var ahead = points[Math.Min(index + 1, points.Count - 1)].Point - points[index].Point;
        return new(points[index].Point, MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees);
    }

    private static List<int> FindNear(RoadMap roads, (float X, float Z) place)
    {
        var wanted = new Vector3(place.X, 0, -place.Z);
        var distances = Enumerable.Range(0, roads.Count).Where(i => !roads[i].Parking)
            .Select(i => (Point: i, Distance: GetDistance(roads[i], wanted))).ToList();
        var nearest = distances.Min(static one => one.Distance);
        return [.. distances.Where(one => one.Distance < nearest + StreetWidth).Select(static one => one.Point)];
    }

    /// <summary>Searches from all given starts at once, and returns the length of the way to each end.</summary>
    private static Dictionary<int, float> Search(RoadMap roads, Dictionary<int, float> starts, List<int> ends, Vector3 goal, Dictionary<int, int> came)
    {
        var (open, cost, reached) = (new PriorityQueue<int, float>(), new Dictionary<int, float>(starts), new Dictionary<int, float>());
        foreach (var (start, length) in starts) open.Enqueue(start, length + GetDistance(roads[start], goal));
        while (reached.Count < ends.Count && open.TryDequeue(out var at, out var least) && (reached.Count == 0 || least < reached.Values.Min() + Detour))
        {
            if (ends.Contains(at)) reached[at] = cost[at];
            foreach (var next in roads[at].LinkedPointIndexes)
            {
                var length = cost[at] + Vector3.Distance(roads[at].Point, roads[next].Point);
                if (cost.TryGetValue(next, out var known) && known <= length) continue;
                (cost[next], came[next]) = (length, at);
                open.Enqueue(next, length + GetDistance(roads[next], goal));
            }
        }
        return reached;
    }

    private static float GetDistance(RoadPoint point, Vector3 place) => ((point.Point - place) with { Y = 0 }).Length();
}
