namespace Ostrel.Zelkor.Mission;

/// <summary>A point of the streets as the map shows them.</summary>
public sealed class GpsPoint
{
    public Vector3 Point;
    public List<int> LinkedPointIndexes = [];

    /// <summary>The links that lead against the traffic of a one-way street. People may walk there.</summary>
    public List<int> Against = [];

    /// <summary>Its index in the list of the map's points.</summary>
    public int MapIndex;
}

/// <summary>The streets for finding a route. All links lead both ways.</summary>
public sealed class GpsMap
{
    /// <summary>A link against the traffic costs as much as one that is this many times as long.</summary>
    internal const float Detour = 100;

    private readonly List<GpsPoint> gpsPoints = [];

    public GpsPoint this[int index] => gpsPoints[index];

    public int Count => gpsPoints.Count;

    public void Add(GpsPoint point)
    {
        point.MapIndex = gpsPoints.Count;
        gpsPoints.Add(point);
    }

    public void Add(RoadPoint point) => Add(new GpsPoint { Point = point.Point, LinkedPointIndexes = point.LinkedPointIndexes });

    /// <summary>The cost of a link in the search for the shortest route: its length, or much more against the traffic.</summary>
    public static float Cost(GpsPoint from, GpsPoint to) => Vector3.Distance(from.Point, to.Point) * (from.Against.Contains(to.MapIndex) ? Detour : 1);

    /// <summary>Called when all points are there. Makes every link lead both ways.</summary>
    public void FixLinks()
    {
        foreach (var point in gpsPoints)
            foreach (var index in point.LinkedPointIndexes)
                if (!gpsPoints[index].LinkedPointIndexes.Contains(point.MapIndex)) gpsPoints[index].LinkedPointIndexes.Add(point.MapIndex);
    }
}
