/*
 * Describes the courses for timed laps: how to build the scene, the points to follow, and where
 * and which way to start. Yard uses the fixed course, while OldTown is worked out from the town's
 * lanes on first use by joining four corners with Way.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A way round, and what stands there.</summary>
internal sealed record Track(Action<Scene> Build, Vector3[] Round, Vector3 Start, float Heading)
{
    private const float AsFarAsABlock = 75;

    public static readonly Track Yard = new(Course.Build, Course.Round, new(0, 0.1f, -15), 0);

    /// <summary>Through the alleys round a few blocks, with nobody in them.</summary>
    public static Track OldTown => oldTown.Value;

    private static readonly Lazy<Track> oldTown = new(static () =>
    {
        var lanes = TownGrowth.Town.Networks;
        var middle = Compass.Turn(new Vector3(-660, 0, 400));
        // The corners lie 75 m to either side of the middle on both axes, in order round the
        // square, each moved to its nearest lane.
        int[] corners = [.. new Vector3[] { new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1) }.Select(way => lanes.NearestLane(middle + way * AsFarAsABlock))];
        List<int> way = [];
        // The remainder leads the last corner back to the first and closes the round.
        for (var i = 0; i < corners.Length; i++) way.AddRange(Way(lanes, corners[i], corners[(i + 1) % corners.Length]));
        Vector3[] round = [.. way.Select(lane => lanes.Lanes[lane].Place)];
        return new(static scene => scene.AddCity(TownGrowth.Town), round, round[0] + Vector3.UnitY * 0.3f, Maths.ToEuler(Maths.LookRotation(round[1] - round[0])).Y);
    });

    /// <summary>The middle of it, which each lap goes round once.</summary>
    public Vector3 Middle { get; } = (Round.Aggregate(Vector3.Min) + Round.Aggregate(Vector3.Max)) / 2;

    /// <summary>The shortest one along the lanes, without its end.</summary>
    private static List<int> Way(Networks lanes, int from, int to)
    {
        // The start is its own predecessor, which keeps the search from entering it again.
        Dictionary<int, int> before = new() { [from] = from };
        var next = new PriorityQueue<int, float>([(from, 0)]);
        while (next.TryDequeue(out var lane, out var length) && lane != to)
            foreach (var link in lanes.Lanes[lane].Links)
                if (before.TryAdd(link, lane)) next.Enqueue(link, length + Vector3.Distance(lanes.Lanes[lane].Place, lanes.Lanes[link].Place));
        List<int> way = [];
        // Walks back from the end and puts each predecessor in front. For lanes 1, 2, 3 the result
        // is 1, 2; the next leg begins with 3, so no corner comes twice.
        for (var lane = to; lane != from; lane = before[lane]) way.Insert(0, before[lane]);
        return way;
    }
}
