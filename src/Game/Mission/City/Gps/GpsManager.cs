namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the routes to the quest and to the player's own mark, and plans them anew when he takes another turn.</summary>
[PostResolveDependency(typeof(IMapManager))]
public sealed class GpsManager : Behaviour, IGpsManager, IPostResolved
{
    /// <summary>The square of the distance in metres below which points of two routes overlap.</summary>
    private const float SqrMinDistanceBetweenPoints = 400;

    private static readonly Vector3 delta = new(1, 0, 1);

    internal bool useAdvancedLogic;

    internal float
        rerenderThreshold = 5, // metres that the player moves before routes are planned anew
        timeStep = 0.5f; // real seconds between two checks of how far he has moved

    internal GpsMap gpsMap = null!;
    internal GpsLine[] gpsLines = [];

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;

    private float lastRecalculateTime;
    private Vector3 lastRerenderPlayerPos;

    /// <summary>Whether the routes are shown during play. The large map always shows them.</summary>
    public bool IsActive { get; private set; }

    public IReadOnlyList<GpsLine> Lines => gpsLines;

    public void PostResolved()
    {
        var calculator = new GpsCalculator(gpsMap);
        foreach (var line in gpsLines) line.Init(new AlgorithmAStar(gpsMap), calculator);
        lastRecalculateTime = Time.UnscaledNow;
        mapManager.SetGPSManager(this);
    }

    public void SetNewDestination(Vector3 pos, GpsLineType type) => SetWay([pos], type);

    public void SetWay(IEnumerable<Vector3> places, GpsLineType type)
    {
        if ((Find(type) ?? Find(GpsLineType.Free)) is not { } line) return;
        line.Type = type;
        line.Activate(places);
        // A line that is set on the large map is seen at once, though the game is paused.
        line.Recalculate(playerManager.GetPlayerPosition(), useAdvancedLogic);
        FindCrossedGpsLines(line);
    }

    public void DeleteDestination(GpsLineType type)
    {
        if (Find(type) is not { } line) return;
        line.Deactivate();
        foreach (var other in gpsLines)
            if (other.IsGpsActive) FindCrossedGpsLines(other);
    }

    public void SetActiveGps(bool value) => IsActive = value;

    protected override void OnCheck() => Require(gpsMap is { Count: > 0 });

    protected override void OnFrame()
    {
        // On foot the routes are seen only on the large map, while the game is paused.
        if (!IsActive && Time.Scale > 0 || Time.UnscaledNow - lastRecalculateTime < timeStep) return;
        lastRecalculateTime = Time.UnscaledNow;
        var player = playerManager.GetPlayerPosition();
        var hasMoved = Vector3.Distance(player, lastRerenderPlayerPos) >= rerenderThreshold;
        foreach (var line in gpsLines)
        {
            if (!line.IsGpsActive || !line.FirstRender && !hasMoved) continue;
            line.Recalculate(player, useAdvancedLogic);
            lastRerenderPlayerPos = player;
        }
    }

    private GpsLine? Find(GpsLineType type)
    {
        foreach (var line in gpsLines)
            if (line.Type == type) return line;
        return null;
    }

    /// <summary>Pushes two routes apart that share a street, so that both are seen.</summary>
    private void FindCrossedGpsLines(GpsLine line)
    {
        if (line.Path.Count == 0) return;
        var isAlone = true;
        foreach (var other in gpsLines)
        {
            if (other == line || !other.IsGpsActive) continue;
            isAlone = false;
            if (!Overlap(line.Path, other.Path)) continue;
            line.SetGpsDelta(delta);
            other.SetGpsDelta(-delta);
        }
        if (isAlone) line.ResetGpsLine();
    }

    private static bool Overlap(IReadOnlyList<Vector3> one, IReadOnlyList<Vector3> other)
    {
        for (var i = 1; i < one.Count; i++)
            for (var j = 1; j < other.Count; j++)
                if (Vector3.DistanceSquared(one[i - 1], other[j - 1]) <= SqrMinDistanceBetweenPoints
                    || Flat.Distance(one[i - 1], one[i], other[j - 1], other[j]) == 0)
                    return true;
        return false;
    }
}
