namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class PlayerInAreaTracker : Behaviour, IPlayerInAreaTracker, IPostResolved
{
    private const int EmptyId = -1;
    private const float CheckAreasTime = 0.1f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    /// <summary>The oldest first.</summary>
    private readonly List<(int Id, ITopology Area)> areas = [];
    private EventController<TrackEvent, TrackData> eventController = null!;
    private SlowUpdateProc checkAreasProcessor = null!;
    private ITopology? currentArea;
    private int currentId = EmptyId;
    private bool isCurrentGone;

    public void PostResolved()
    {
        eventController = new(loadSceneManager, autoUnloadSceneEvents: true);
        checkAreasProcessor = new(CheckAreas, CheckAreasTime);
    }

    public int AddInteraction(ITopology area)
    {
        var id = runtimeGeneratorId.GetUniqueID();
        areas.Add((id, area));
        return id;
    }

    /// <summary>Whoever stands in it leaves it by that, and enters whatever comes to its place.</summary>
    public void RemoveInteraction(int id)
    {
        areas.RemoveAll(known => known.Id == id);
        isCurrentGone |= id == currentId;
    }

    public void AddListener<TA>(Action<TrackData> action, EventContextType eventContextType) where TA : TrackEvent =>
        eventController.AddListener<TA>(action, eventContextType);

    public void RemoveListener<TR>(Action<TrackData> action, EventContextType eventContextType) where TR : TrackEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);

    protected override void OnFrame() => checkAreasProcessor.ProceedOnFixedUpdate(Time.Delta);

    private void CheckAreas()
    {
        var position = playerManager.GetPlayerPosition();
        if (currentArea is { } left)
        {
            if (!isCurrentGone && left.ContainsWorldPoint(position)) return;
            var id = currentId;
            (currentArea, currentId, isCurrentGone) = (null, EmptyId, false);
            eventController.RaiseEvent<PlayerExitOutArea>(new(id));
        }
        foreach (var (id, area) in areas)
        {
            if (!area.ContainsWorldPoint(position)) continue;
            (currentArea, currentId) = (area, id);
            eventController.RaiseEvent<PlayerEnterInArea>(new(id));
            return;
        }
    }
}
