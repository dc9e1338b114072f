namespace Ostrel.Zelkor.Mission;

/// <summary>The kind of thing that asks for a path.</summary>
public enum RequestAgent { Car = 0 }

[Flags]
public enum PathRequestStatus
{
    None = 0,

    /// <summary>The request was taken back. Its search is ended as soon as possible.</summary>
    WasDelete = 1,
    IsRunning = 2,
    IsComplete = 4,

    /// <summary>There is no ground near its start.</summary>
    IsBroken = 8,
}

/// <summary>Finds paths over the ground for cars that leave the roads. Each car can have one request, which is answered when its turn comes.</summary>
public interface IPathfindManager : IBean
{
    /// <summary>When the car already has a request, that one is taken back and the answer is false. The next attempt then succeeds.</summary>
    bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, RequestAgent agent);

    /// <summary>Fills the list once the path is known. Requests for which nobody asks are forgotten.</summary>
    bool GetPointsFromPathRequest(int id, List<Vector3> points);

    /// <summary>False when there was none.</summary>
    bool RemovePathRequest(int id);
}

/// <summary>One request for a path.</summary>
internal sealed class PathRequest(Vector3 from, Vector3 point)
{
    public readonly Vector3 from = from, TargetPoint = point;
    private PathRequestStatus status;

    public List<Vector3> Points { get; } = [];

    /// <summary>The search that works on it.</summary>
    public NavPath? Agent { get; set; }

    public bool MayLeaveRoad { get; set; }

    /// <summary>When the request may be forgotten, in seconds since the scene was loaded.</summary>
    public float RemoveTime { get; set; }

    public void SetStatusFlag(PathRequestStatus flag, bool value) => status = value ? status | flag : status & ~flag;
    public bool GetStatusFlag(PathRequestStatus flag) => (status & flag) == flag;
    public bool GetStatusOrFlags(PathRequestStatus flags) => (status & flags) != 0;
}
