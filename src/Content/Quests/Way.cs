namespace Ostrel.Zelkor.Content;

/// <summary>A way along the roads of the city, as cars may drive it.</summary>
internal sealed class Way
{
    /// <summary>Metres between two of its points.</summary>
    private const float Stride = 14;

    private readonly List<RoadPoint> points = [];

    /// <summary>The shortest that leads past all these places of the plan.</summary>
    public static Way Past(params (float X, float Z)[] places)
    {
        var way = new Way();
        var roads = TownGrowth.Roads.Cars;
        var stops = Array.ConvertAll(places, place => FindNear(roads, new(place.X, 0, -place.Z)));
        for (var i = 1; i < stops.Length; i++) way.points.AddRange(Search(roads, stops[i - 1], stops[i]) ?? throw new AuthoringException($"no road leads from {places[i - 1]} to {places[i]}"));
        return way;
    }

    /// <summary>Where it begins, looking along it.</summary>
    public Spot Start => At(0);

    public Spot At(int metres)
    {
        var walked = 0f;
        for (var i = 1; i < points.Count; i++)
        {
            walked += Vector3.Distance(points[i - 1].Point, points[i].Point);
            if (walked < metres) continue;
            return Stand(i - 1);
        }
        return Stand(points.Count - 2);
    }

    /// <summary>The places along it, the end last.</summary>
    public Transform[] Put(SceneObject o)
    {
        var chosen = new List<Vector3>();
        for (var i = 1; i < points.Count - 1; i++)
            if (chosen.Count == 0 ? Vector3.Distance(points[0].Point, points[i].Point) >= Stride : Vector3.Distance(chosen[^1], points[i].Point) >= Stride) chosen.Add(points[i].Point);
        chosen.Add(points[^1].Point);
        return [.. chosen.Select((place, i) => o.Add($"Way {i}").At(place).Transform)];
    }

    private Spot Stand(int index)
    {
        var ahead = points[Math.Min(index + 1, points.Count - 1)].Point - points[index].Point;
        return new(points[index].Point, MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees);
    }

    private static int FindNear(RoadMap roads, Vector3 place)
    {
        var (best, nearest) = (0, float.PositiveInfinity);
        for (var i = 0; i < roads.Count; i++)
        {
            if (roads[i].Parking) continue;
            var distance = ((roads[i].Point - place) with { Y = 0 }).LengthSquared();
            if (distance < nearest) (best, nearest) = (i, distance);
        }
        return best;
    }

    private static List<RoadPoint>? Search(RoadMap roads, int from, int to)
    {
        var (open, came, cost) = (new PriorityQueue<int, float>(), new Dictionary<int, int>(), new Dictionary<int, float> { [from] = 0 });
        open.Enqueue(from, 0);
        while (open.TryDequeue(out var at, out _))
        {
            if (at == to)
            {
                var found = new List<RoadPoint> { roads[to] };
                while (came.TryGetValue(at, out at)) found.Add(roads[at]);
                found.Reverse();
                return found;
            }
            foreach (var next in roads[at].LinkedPointIndexes)
            {
                var length = cost[at] + Vector3.Distance(roads[at].Point, roads[next].Point);
                if (cost.TryGetValue(next, out var known) && known <= length) continue;
                (cost[next], came[next]) = (length, at);
                open.Enqueue(next, length + Vector3.Distance(roads[next].Point, roads[to].Point));
            }
        }
        return null;
    }
}
