namespace Ostrel.Zelkor.Mission;

/// <summary>The one who asks for a way.</summary>
public enum RequestAgent { Car = 0 }

[Flags]
public enum PathRequestStatus
{
    None = 0,

    /// <summary>Taken back; those who still work on it let go.</summary>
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
    /// <summary>Metres, in a turn of a right angle about one and a half times as many.</summary>
    private const float Swing = 2;

    private const int CornersInRound = 12;

    public readonly Vector3 from = from, TargetPoint = point;
    private PathRequestStatus status;

    public List<Vector3> Points { get; } = [];

    /// <summary>The one who works on it.</summary>
    public NavPath? Agent { get; set; }

    public bool MayLeaveRoad { get; set; }

    /// <summary>When it may be forgotten, in seconds since the scene is there.</summary>
    public float RemoveTime { get; set; }

    /// <summary>
    /// The corners of the way, each a little further out than the shortest way goes, where there is room: a car swings round.
    /// Ground that nobody has asked about takes its time, so a long way takes several rounds. True after the last.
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
