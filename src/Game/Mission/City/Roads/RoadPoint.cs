namespace Ostrel.Zelkor.Mission;

/// <summary>Which of the two graphs a point belongs to.</summary>
public enum RoadMapType
{
    Pedestrian = 0,
    CAR = 1,
}

/// <summary>How important it is that somebody stands at a guard post.</summary>
public enum SpawnPriority
{
    Standard = 0,
    High = 5,
}

/// <summary>
/// A place on a road or a pavement. Everybody gets the same instance, so two points are the same point only if they are
/// the same object.
/// </summary>
public sealed class RoadPoint
{
    /// <summary>Something may appear here: a car, a parked car, a walker or a guard.</summary>
    public bool Spawner = true;

    /// <summary>Whether cars only park here and do not drive through.</summary>
    public bool Parking = true;

    public Vector3 Point;

    /// <summary>The rotation of a car that stands here. Cars that drive towards the point are tilted like this too.</summary>
    public Quaternion Rotation = Quaternion.Identity;

    /// <summary>On a road, whether the point is on a crossing. On a pavement, whether it is on a path across a road.</summary>
    public bool IsCrossing;

    /// <summary>The speed limit for cars that drive towards the point, in metres per second.</summary>
    public float SpeedLimit = 10;

    /// <summary>Metres from the point within which a walker has reached it.</summary>
    public float ReachRadius = 1;

    public bool IsGuard;

    /// <summary>Counts only while the player is nearer than <see cref="PriorityDistance"/>.</summary>
    public SpawnPriority Priority;

    public float PriorityDistance;

    /// <summary>The people who may stand guard here. An empty list means those of this district.</summary>
    public List<string>? NPCsTypes;

    /// <summary>The <see cref="PedestrianAnimationSetInfo"/> of the guard who stands here. Without one he moves as usual.</summary>
    public string? AnimationSet;

    /// <summary>The guard sits on something that may have been knocked away.</summary>
    public bool IsSeat;

    /// <summary>The car that parks here; without one the district chooses.</summary>
    public CarForSpawn? CarForSpawn;

    /// <summary>The points that follow, by their number in the same map. For cars the usual way on comes first.</summary>
    public List<int> LinkedPointIndexes = [];
}

/// <summary>All points of one graph. A point's number is its place in the list, and never changes.</summary>
public sealed class RoadMap
{
    internal List<RoadPoint> points = [];

    public RoadPoint this[int index] => points[index];

    public int Count => points.Count;

    public bool ContainsPoint(RoadPoint roadPoint) => points.Contains(roadPoint);

    public void Clear() => points?.Clear();

    public void Add(RoadPoint point) => (points ??= []).Add(point);
}
