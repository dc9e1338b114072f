/*
 * Reports when the player enters or leaves one of the registered areas, by testing his position
 * every 0.1 seconds. He is in one area at a time: the oldest that holds him when he is in none,
 * and he keeps it until he leaves it or it is removed.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class PlayerInAreaTracker : Announcer<TrackEvent, TrackData>, IPlayerInAreaTracker, IPostResolved
{
    private const int EmptyId = -1;
    private const float CheckAreasTime = 0.1f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;

    /// <summary>The oldest first.</summary>
    private readonly List<(int Id, ITopology Area)> areas = [];
    private SlowUpdateProc checkAreasProcessor = null!;
    private ITopology? currentArea;
    private int currentId = EmptyId;
    private bool isCurrentGone;

    public void PostResolved() => checkAreasProcessor = new(CheckAreas, CheckAreasTime);

    public int AddInteraction(ITopology area)
    {
        var id = runtimeGeneratorId.GetUniqueID();
        areas.Add((id, area));
        return id;
    }

    /// <summary>If the player stands in the area, he leaves it now, and enters the next one that holds him.</summary>
    public void RemoveInteraction(int id)
    {
        areas.RemoveAll(known => known.Id == id);
        // The exit is raised by the next CheckAreas, not here. The "or" keeps a pending removal:
        // if the current area 4 goes and then area 7, the flag stays true.
        isCurrentGone |= id == currentId;
    }

    protected override void OnFrame() => checkAreasProcessor.ProceedOnFixedUpdate(Time.Delta);

    private void CheckAreas()
    {
        var position = playerManager.GetPlayerPosition();
        if (currentArea is { } left)
        {
            if (!isCurrentGone && left.ContainsWorldPoint(position)) return;
            // The state is cleared before the event, so a listener that removes this id in
            // response leaves no stale flag behind.
            var id = currentId;
            (currentArea, currentId, isCurrentGone) = (null, EmptyId, false);
            Events.RaiseEvent<PlayerExitOutArea>(new(id));
        }
        foreach (var (id, area) in areas)
        {
            if (!area.ContainsWorldPoint(position)) continue;
            (currentArea, currentId) = (area, id);
            Events.RaiseEvent<PlayerEnterInArea>(new(id));
            return;
        }
    }
}
