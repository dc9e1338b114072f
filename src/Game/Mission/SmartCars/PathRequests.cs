namespace Ostrel.Zelkor.Mission;

/// <summary>Who asks for a way.</summary>
public enum RequestAgent { Car = 0 }

[Flags]
public enum PathRequestStatus
{
    None = 0,

    /// <summary>Taken back; whoever still works on it lets go.</summary>
    WasDelete = 1,
    IsRunning = 2,
    IsComplete = 4,

    /// <summary>There is no ground near its start.</summary>
    IsBroken = 8,
}

/// <summary>Finds ways over the ground for cars that leave the roads: one question at a time for each car, answered when its turn comes.</summary>
public interface IPathfindManager : IBean
{
    /// <summary>A second question of the same car only takes back the first: then the answer is false, and the next attempt succeeds.</summary>
    bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, RequestAgent agent);

    /// <summary>Fills the list once the way is known. Asking keeps a question alive that still waits.</summary>
    bool GetPointsFromPathRequest(int id, List<Vector3> points);

    /// <summary>False when there was none.</summary>
    bool RemovePathRequest(int id);
}

/// <summary>One question for a way.</summary>
internal sealed class PathRequest(Vector3 from, Vector3 point)
{
    public readonly Vector3 from = from, TargetPoint = point;
    private PathRequestStatus status;

    public List<Vector3> Points { get; } = new(20);

    /// <summary>Who works on it.</summary>
    public NavPath? Agent { get; set; }

    /// <summary>When it may be forgotten, in seconds since the scene is there.</summary>
    public float RemoveTime { get; set; }

    public void FillPointsFromAgent()
    {
        Points.Clear();
        foreach (var corner in Agent!.Corners) Points.Add(corner);
    }

    public void SetStatusFlag(PathRequestStatus flag, bool value) => status = value ? status | flag : status & ~flag;
    public bool GetStatusFlag(PathRequestStatus flag) => (status & flag) == flag;
    public bool GetStatusOrFlags(PathRequestStatus flags) => (status & flags) != 0;
}
