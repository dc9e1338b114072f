namespace Ostrel.Zelkor.Mission;

/// <summary>The one network of roads and pavements: traffic, police, deliveries, quests and the routes on the map all read it.</summary>
public interface IRoadManager : IPostResolved, IBean
{
    /// <summary>Null for a type that is neither of the two.</summary>
    /// <exception cref="ArgumentOutOfRangeException">There is no such number.</exception>
    RoadPoint? GetRoadPoint(int index, RoadMapType t);

    int GetCountRoadPoints(RoadMapType t);

    /// <summary>Which graph this very point belongs to. Slow: it looks through all of them.</summary>
    RoadMapType GetPointType(RoadPoint roadPoint);
}
