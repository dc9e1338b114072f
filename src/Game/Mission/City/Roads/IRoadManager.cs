namespace Ostrel.Zelkor.Mission;

/// <summary>The one network of roads and pavements: traffic, police, deliveries, quests and the routes on the map all read it.</summary>
public interface IRoadManager : IPostResolved, IBean
{
    /// <summary>Null for an unknown type.</summary>
    /// <exception cref="ArgumentOutOfRangeException">No point has this index.</exception>
    RoadPoint? GetRoadPoint(int index, RoadMapType t);

    int GetCountRoadPoints(RoadMapType t);

    /// <summary>Whether the point belongs to the roads or to the pavements. This is slow, because it searches the points of all roads.</summary>
    RoadMapType GetPointType(RoadPoint roadPoint);
}
