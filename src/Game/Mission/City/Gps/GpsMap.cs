namespace Ostrel.Zelkor.Mission;

/// <summary>A point of the streets as the map shows them.</summary>
public sealed class GpsPoint
{
    public Vector3 Point;
    public List<int> LinkedPointIndexes = [];

    /// <summary>Its index in the list of the map's points.</summary>
    public int MapIndex;
}

/// <summary>The streets for finding a route. All links lead both ways.</summary>
public sealed class GpsMap
{
    private readonly List<GpsPoint> gpsPoints = [];

    public GpsPoint this[int index] => gpsPoints[index];

    public int Count => gpsPoints.Count;

    public void Add(GpsPoint point)
    {
        point.MapIndex = gpsPoints.Count;
        gpsPoints.Add(point);
    }

    public void Add(RoadPoint point) => Add(new GpsPoint { Point = point.Point, LinkedPointIndexes = point.LinkedPointIndexes });

    public void Clear() => gpsPoints.Clear();

    /// <summary>A new point of a road map with the same position and the same list of links.</summary>
    public RoadPoint GetRoadPoint(int index) => new() { Point = gpsPoints[index].Point, LinkedPointIndexes = gpsPoints[index].LinkedPointIndexes };

    /// <summary>Called when all points are there. Makes every link lead both ways.</summary>
    public void FixLinks()
    {
        foreach (var point in gpsPoints)
            foreach (var index in point.LinkedPointIndexes)
                if (!gpsPoints[index].LinkedPointIndexes.Contains(point.MapIndex)) gpsPoints[index].LinkedPointIndexes.Add(point.MapIndex);
    }
}
