/*
 * Checks the search for ways on the town's street map and on a small map made by hand.
 * GpsCalculator joins two places to the streets and AlgorithmAStar searches between street points;
 * both are kept across searches, so anything left over from one would disturb the next. The
 * lengths are compared with those of a plain search, LengthsFrom.
 */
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
            // The way runs backwards, from the target to the start. Its ends lie on streets, so
            // they may be up to 260 m from the places asked for.
            Assert.True(way.Count >= 2 && Vector3.Distance(way[0], to) < 260 && Vector3.Distance(way[^1], from) < 260, $"No way from {from} to {to}.");
        }
        times.Sort();
        // The times are only printed, and no test fails because of them.
        output.WriteLine($"Half of the ways took up to {times[500]:F2} ms, nine of ten up to {times[900]:F2}, the longest {times[^1]:F2}.");

        TestWorld.AssertNoGarbage(() =>
        {
            // The thousand searches before have already grown the buffers, so none should be
            // needed now. The town must have at least 1090 foot points for the last index from the
            // end.
            for (var i = 0; i < 100; i++) calculator.CalculatePath(feet[i * 7].Place, feet[^(i * 11 + 1)].Place, search, advancedLogic: true, way);
        });

        var lengths = LengthsFrom(0);
        for (var i = 0; i < streets.Count; i += 37)
        {
            var path = search.GetPath(streets[0], streets[i])!;
            Assert.Equal(lengths[i], path.Zip(path.Skip(1), static (to, from) => Vector3.Distance(from.Point, to.Point)).Sum(), 1f);
        }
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
        // Both places are moved onto the street at z = 0. They lie on the same stretch, so no
        // street point comes between them, while the way to 90 has to pass the one at 50.
        Assert.Equal([new Vector3(40, 0, 0), new Vector3(10, 0, 0)], way);
        calculator.CalculatePath(new(10, 0, 8), new(90, 0, -5), search, advancedLogic: true, way);
        Assert.Equal([new Vector3(90, 0, 0), new Vector3(50, 0, 0), new Vector3(10, 0, 0)], way);
    }

    /// <summary>Without any cleverness.</summary>
    private static float[] LengthsFrom(int start)
    {
        var lengths = Enumerable.Repeat(float.MaxValue, streets.Count).ToArray();
        var open = new PriorityQueue<int, float>([(start, 0)]);
        lengths[start] = 0;
        // A point may be queued several times. Entries longer than the best length known by now
        // are skipped, and points that cannot be reached keep float.MaxValue.
        while (open.TryDequeue(out var at, out var length))
            foreach (var next in streets[at].LinkedPointIndexes)
                if (length <= lengths[at] && length + Vector3.Distance(streets[at].Point, streets[next].Point) is var longer && longer < lengths[next])
                    open.Enqueue(next, lengths[next] = longer);
        return lengths;
    }
}
