namespace Ostrel.Zelkor.Content;

/// <summary>
/// Makes narrow streets one-way. Neighbouring streets lead in opposite directions, and every
/// place can be reached from every other one without turning round.
/// </summary>
internal sealed class OneWays
{
    private readonly Dictionary<Road, int> numbers;

    /// <summary>The roads that a car can take after a road and before it. Each direction of a road has its own entry.</summary>
    private readonly List<int>[] after, before;
    private readonly bool[] isClosed, seen;
    private readonly Stack<int> open = new();

    private OneWays(List<Road> roads)
    {
        numbers = roads.Select(static (road, i) => (road, i)).ToDictionary(static one => one.road, static one => one.i);
        (after, before) = (Lists(), Lists());
        (isClosed, seen) = (new bool[roads.Count * 2], new bool[roads.Count * 2]);
        foreach (var road in roads)
            foreach (var way in (int[])[1, -1])
            {
                var end = way > 0 ? road.End : road.Start;
                foreach (var next in end.Roads.Distinct())
                    foreach (var on in (int[])[1, -1])
                        if ((on > 0 ? next.Start : next.End) == end && (next != road || end.Roads.Count == 1))
                        {
                            after[Number(road, way)].Add(Number(next, on));
                            before[Number(next, on)].Add(Number(road, way));
                        }
            }

        List<int>[] Lists() => [.. Enumerable.Range(0, roads.Count * 2).Select(static _ => new List<int>())];
    }

    public static void Choose(List<Road> roads)
    {
        var ways = new OneWays(roads);
        var narrow = roads.Where(static road => road.Kind.IsNarrow && road.Start != road.End).ToList();
        foreach (var road in narrow) _ = ways.Set(road, Usual(road)) || ways.Set(road, -Usual(road));
        // Some streets can only become one-way if a neighbour changes its direction at the same time.
        foreach (var road in narrow.Where(static road => road.Way == 0))
            foreach (var other in road.Start.Roads.Concat(road.End.Roads).Where(other => other != road && narrow.Contains(other)))
                if (ways.Set(road, 1, other, 1) || ways.Set(road, 1, other, -1) || ways.Set(road, -1, other, 1) || ways.Set(road, -1, other, -1)) break;
    }

    /// <summary>The direction that all parts of a street get first. The next street gets the opposite one.</summary>
    private static int Usual(Road road)
    {
        var way = road.End.Place - road.Start.Place;
        var isOdd = (road.Name[^1] & 1) == 1;
        return (MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X : way.Y) > 0 == isOdd ? 1 : -1;
    }

    private int Number(Road road, int way) => numbers[road] * 2 + (way > 0 ? 0 : 1);

    /// <summary>Makes a road one-way, and another one with it. Returns false and changes nothing if some place could then not be reached.</summary>
    private bool Set(Road road, int way, Road? other = null, int otherWay = 0)
    {
        var (old, oldOther) = (road.Way, other?.Way ?? 0);
        Close(road, way);
        if (other is not null) Close(other, otherWay);
        if (IsWhole(after) && IsWhole(before)) return true;
        Close(road, old);
        if (other is not null) Close(other, oldOther);
        return false;
    }

    private void Close(Road road, int way) => (road.Way, isClosed[Number(road, 1)], isClosed[Number(road, -1)]) = (way, way < 0, way > 0);

    /// <summary>Whether every road can be reached from any other.</summary>
    private bool IsWhole(List<int>[] links)
    {
        Array.Clear(seen);
        var start = Array.IndexOf(isClosed, false);
        seen[start] = true;
        open.Push(start);
        while (open.TryPop(out var at))
            foreach (var next in links[at])
                if (!seen[next] && !isClosed[next])
                {
                    seen[next] = true;
                    open.Push(next);
                }
        for (var i = 0; i < seen.Length; i++)
            if (!seen[i] && !isClosed[i]) return false;
        return true;
    }
}
