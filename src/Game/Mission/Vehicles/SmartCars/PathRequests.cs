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
    /// <summary>Metres by which a corner is moved outwards. At a right angle it is moved about one and a half times as far.</summary>
    private const float Swing = 2;

    private const int CornersInRound = 12;

    public readonly Vector3 from = from, TargetPoint = point;
    private PathRequestStatus status;

    public List<Vector3> Points { get; } = [];

    /// <summary>The search that works on it.</summary>
    public NavPath? Agent { get; set; }

    public bool MayLeaveRoad { get; set; }

    /// <summary>When the request may be forgotten, in seconds since the scene was loaded.</summary>
    public float RemoveTime { get; set; }

    /// <summary>
    /// Copies the corners of the path. Each is moved a little outwards where there is room, because a car swings round. That takes time, so
    /// a long path takes several calls. True when all corners are there.
    /// </summary>
    public bool FillPointsFromAgent(NavKind car)
    {
        var corners = Agent!.Corners;
        var last = Math.Min(corners.Count, Points.Count + CornersInRound);
        for (var i = Points.Count; i < last; i++)
        {
            var corner = corners[i];
            if (i > 0 && i + 1 < corners.Count)
            {
                var outwards = -Maths.Normalise(corners[i - 1] - corner) - Maths.Normalise(corners[i + 1] - corner);
                if (Navigation.Nearest(car, corner + outwards * Swing, Swing, out var wide)) corner = wide;
            }
            Points.Add(corner);
        }
        return last == corners.Count;
    }

    public void SetStatusFlag(PathRequestStatus flag, bool value) => status = value ? status | flag : status & ~flag;
    public bool GetStatusFlag(PathRequestStatus flag) => (status & flag) == flag;
    public bool GetStatusOrFlags(PathRequestStatus flags) => (status & flags) != 0;
}
