using System.Diagnostics;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Tests;

/// <summary>The ways that the map shows.</summary>
public sealed class WayTests(ITestOutputHelper output)
{
    private static readonly GpsMap streets = StreetMap.Of(TownGrowth.Town);

    [Fact]
    public void Every_street_leads_to_every_other_by_the_shortest_way_and_searching_leaves_nothing_behind()
    {
        var (calculator, search) = (new GpsCalculator(streets), new AlgorithmAStar(streets));
        var random = new Random(5);
        var feet = TownGrowth.Town.Networks.Foot;
        List<Vector3> way = [];
        List<double> times = [];
        for (var i = 0; i < 1000; i++)
        {
            Vector3 from = feet[random.Next(feet.Count)].Place, to = feet[random.Next(feet.Count)].Place;
            var start = Stopwatch.GetTimestamp();
            calculator.CalculatePath(from, to, search, advancedLogic: true, way);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Assert.True(way.Count >= 2 && Vector3.Distance(way[0], to) < 260 && Vector3.Distance(way[^1], from) < 260, $"No way from {from} to {to}.");
        }
        times.Sort();
        output.WriteLine($"Half of the ways took up to {times[500]:F2} ms, nine of ten up to {times[900]:F2}, the longest {times[^1]:F2}.");

        TestWorld.AssertNoGarbage(() =>
        {
            for (var i = 0; i < 100; i++) calculator.CalculatePath(feet[i * 7].Place, feet[^(i * 11 + 1)].Place, search, advancedLogic: true, way);
        });

        var lengths = LengthsFrom(0);
        for (var i = 0; i < streets.Count; i += 37)
        {
            var path = search.GetPath(streets[0], streets[i])!;
            Assert.Equal(lengths[i], path.Zip(path.Skip(1), static (to, from) => GpsMap.Cost(from, to)).Sum(), 1f);
        }
    }

    [Fact]
    public void Nobody_is_led_the_wrong_way_up_a_narrow_street()
    {
        var narrow = TownGrowth.Town.Streets.Roads.Where(static road => road.Kind.IsNarrow).ToList();
        output.WriteLine($"{narrow.Count(static road => road.Way != 0)} of {narrow.Count} narrow streets are driven one way.");
        Assert.True(narrow.Count(static road => road.Way == 0) <= narrow.Count / 20, string.Join(", ", narrow.Where(static road => road.Way == 0).Select(static road => road.Name)));
        var (search, crossings) = (new AlgorithmAStar(streets), Enumerable.Range(0, streets.Count).Select(i => streets[i]).Where(static point => point.LinkedPointIndexes.Count > 2).ToList());
        Assert.Contains(crossings, static point => point.Against.Count > 0);
        for (var i = 0; i < 400; i++)
        {
            var path = search.GetPath(crossings[i * 7 % crossings.Count], crossings[i * 31 % crossings.Count])!;
            for (var at = 1; at < path.Count; at++) Assert.DoesNotContain(path[at - 1].MapIndex, path[at].Against);
        }
    }

    /// <summary>He should have turned right at the origin. A street beyond it, 10 m to his left, leads there as well, but a long way round.</summary>
    [Theory]
    [InlineData(0, 30, 0)]
    [InlineData(0, 490, -40)]
    public void Who_misses_a_turn_is_led_back_to_it_unless_he_is_far_off(float x, float z, float start)
    {
        List<Vector3> earlier = [new(300, 0, 0), new(0, 0, 0), new(0, 0, -100)], way = [new(300, 0, 0), new(300, 0, 500), new(-40, 0, 500), new(-40, 0, z)];
        GpsCalculator.KeepTo(earlier, new(x, 0, z), way);
        Assert.Equal((new(300, 0, 0), start), (way[0], way[^1].X));
    }

    /// <summary>The goal is straight ahead on the quay; a narrow street leads away from it at the origin, into town.</summary>
    [Theory]
    [InlineData(-12, 250)]
    [InlineData(-19, 250)]
    [InlineData(-40, 400)]
    public void Who_drives_along_the_kerb_past_a_one_way_street_is_led_straight_on(float x, float most)
    {
        var map = new GpsMap();
        map.Add(new GpsPoint { Point = new(0, 0, 0), LinkedPointIndexes = [1, 2] });
        map.Add(new GpsPoint { Point = new(-100, 0, 0), LinkedPointIndexes = [0, 3], Against = [0] });
        map.Add(new GpsPoint { Point = new(0, 0, 200), LinkedPointIndexes = [0, 3] });
        map.Add(new GpsPoint { Point = new(-100, 0, 200), LinkedPointIndexes = [1, 2] });
        List<Vector3> way = [];
        new GpsCalculator(map).CalculatePath(new(x, 0, 3), new(0, 0, 190), new AlgorithmAStar(map), true, way);
        Assert.InRange(GpsCalculator.CalculateDistance(way), most - 150, most);
    }

    [Fact]
    public void Two_places_beside_the_same_street_are_joined_by_a_line()
    {
        var map = new GpsMap();
        foreach (var x in (float[])[0, 50, 100]) map.Add(new GpsPoint { Point = new(x, 0, 0) });
        map[0].LinkedPointIndexes.Add(1);
        map[1].LinkedPointIndexes.Add(2);
        map.FixLinks();
        List<Vector3> way = [];
        var (calculator, search) = (new GpsCalculator(map), new AlgorithmAStar(map));
        calculator.CalculatePath(new(10, 0, 8), new(40, 0, -5), search, advancedLogic: true, way);
        Assert.Equal([new Vector3(40, 0, 0), new Vector3(10, 0, 0)], way);
        calculator.CalculatePath(new(10, 0, 8), new(90, 0, -5), search, advancedLogic: true, way);
        Assert.Equal([new Vector3(90, 0, 0), new Vector3(50, 0, 0), new Vector3(10, 0, 0)], way);
    }

    /// <summary>The way goes north, bends a little, turns east and leads to its end there.</summary>
    [Theory]
    [InlineData(0, 100f)]
    [InlineData(60, 100f)]
    [InlineData(90, null)]
    public void The_mark_stands_at_the_next_corner_until_the_driver_takes_it(float driven, float? corner)
    {
        Vector3[] way = [new(150, 0, 100), new(5, 0, 100), new(0, 0, 70), new(0, 0, MathF.Min(driven, 69))];
        Assert.Equal(corner, TargetMarkManager.FindBend(way, new(0, 0, driven))?.Z);
    }

    /// <summary>Without any cleverness.</summary>
    private static float[] LengthsFrom(int start)
    {
        var lengths = Enumerable.Repeat(float.MaxValue, streets.Count).ToArray();
        var open = new PriorityQueue<int, float>([(start, 0)]);
        lengths[start] = 0;
        while (open.TryDequeue(out var at, out var length))
            foreach (var next in streets[at].LinkedPointIndexes)
                if (length <= lengths[at] && length + GpsMap.Cost(streets[at], streets[next]) is var longer && longer < lengths[next])
                    open.Enqueue(next, lengths[next] = longer);
        return lengths;
    }
}
