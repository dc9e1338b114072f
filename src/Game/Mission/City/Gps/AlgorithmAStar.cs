namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Finds the shortest route between two points. Each line on the map has a finder of its own. After its first search it needs no more
/// memory.
/// </summary>
public abstract class PathFinderAlgorithm(GpsMap map)
{
    private readonly List<GpsPoint> found = [];
    private GpsPoint? oldStart, oldGoal;

    protected GpsMap Map => map;

    /// <summary>The last route found. Null if there was no route.</summary>
    protected List<GpsPoint>? Path { get; private set; }

    /// <summary>Asking again for the same two points costs nothing. The next search overwrites the list.</summary>
    public List<GpsPoint>? GetPath(GpsPoint start, GpsPoint goal)
    {
        if (start == oldStart && goal == oldGoal) return Path;
        (oldStart, oldGoal, Path) = (start, goal, null);
        found.Clear();
        if (!IsCanConstructPath(start, goal)) return null;
        ReconstructPath(start, goal, found);
        return Path = found;
    }

    /// <summary>Whether the routes lead from the goal back to the start.</summary>
    public abstract bool PathIsInverted();

    protected abstract bool IsCanConstructPath(GpsPoint start, GpsPoint goal);
    protected abstract void ReconstructPath(GpsPoint start, GpsPoint goal, List<GpsPoint> path);
}

public sealed class AlgorithmAStar(GpsMap map) : PathFinderAlgorithm(map)
{
    /// <summary>
    /// The points to look at next. The most promising one comes first. If several are equally good, the one that was found first comes first.
    /// </summary>
    private readonly PriorityQueue<int, (float Sum, int Met)> openList = new();

    private readonly AStarData[] data = new AStarData[map.Count];
    private int search;

    public override bool PathIsInverted() => true;

    protected override bool IsCanConstructPath(GpsPoint start, GpsPoint goal)
    {
        search++;
        openList.Clear();
        var met = 0;
        Reach(start.MapIndex, -1, 0);
        while (openList.TryDequeue(out var index, out _))
        {
            ref var here = ref data[index];
            if (here.IsClosed) continue;
            if (index == goal.MapIndex) return true;
            here.IsClosed = true;
            var point = Map[index];
            foreach (var next in point.LinkedPointIndexes) Reach(next, index, here.Cost + Vector3.Distance(point.Point, Map[next].Point));
        }
        return false;

        void Reach(int index, int from, float cost)
        {
            ref var there = ref data[index];
            if (there.Search != search)
                there = new() { Search = search, Cost = float.MaxValue, Dist = Vector3.Distance(Map[index].Point, goal.Point), Met = met++ };
            if (there.IsClosed || cost >= there.Cost) return;
            (there.Cost, there.CameFromNode) = (cost, from);
            openList.Enqueue(index, (there.Dist + cost, there.Met));
        }
    }

    protected override void ReconstructPath(GpsPoint start, GpsPoint goal, List<GpsPoint> path)
    {
        for (var index = goal.MapIndex; index >= 0; index = data[index].CameFromNode) path.Add(Map[index]);
    }

    private struct AStarData
    {
        /// <summary>In metres.</summary>
        public float
            Dist, // straight on to the goal
            Cost; // along the best known route from the start

        public int CameFromNode, Met, Search;
        public bool IsClosed;
    }
}
