/*
 * Keeps one default mark, which follows a transform or a point, and a set of entity marks, one per
 * target id. Callers may set targets at any moment; the screen work waits for OnLateFrame, which
 * places the default mark first and then the entity marks, through one shared ScreenEdge. A mark
 * whose target has not been renewed for MarkTimeOut is taken off the screen. PostResolved must run
 * before a default target reaches the map, since it supplies the id of that icon.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Follows things with marks on the screen and on the map. The mark of a thing outside the picture is shown at the edge of the screen.</summary>
[PostResolveDependency(typeof(IDatabaseManager))]
public sealed class TargetMarkManager : Behaviour, ITargetMarkManager, IPostResolved
{
    private const float MarkTimeOut = 0.5f;

    [Inject] private ICommonGameUIController uiController = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRuntimeGeneratorID idGenerator = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    /// <summary>
    /// Holds the same marks as the list below, which serves the backward walk in OnLateFrame;
    /// SetTarget and RemoveMark change both together.
    /// </summary>
    private readonly Dictionary<int, TargetMarkContainer> markContainersByTargetID = [];
    private readonly List<TargetMarkContainer> markContainers = [];
    private Transform? defaultTarget;
    /// <summary>
    /// Where the default mark stands. It outlives a dead transform, so the mark stays at the last
    /// place until the timeout.
    /// </summary>
    private Vector3? defaultPoint;
    private Vector3 shift;
    private int mapMarkId = -1;
    private float lastTargetUpdateTime = float.NegativeInfinity;

    public void PostResolved() => mapMarkId = idGenerator.GetUniqueID();

    public void SetDefaultTarget(Transform target, Vector3 shift) => (defaultTarget, this.shift) = (target, shift);
    public void SetDefaultTarget(Transform target) => SetDefaultTarget(target, Vector3.UnitY);

    public void UpdateSetDefaultTargetPoint(Vector3 point, bool isOnMap = true)
    {
        (defaultTarget, defaultPoint, lastTargetUpdateTime) = (null, point, Time.UnscaledNow);
        if (isOnMap) mapManager.SetMapIcon(mapMarkId, MapIconType.QuestTarget, point, Quaternion.Identity);
    }

    public void ClearDefaultTarget()
    {
        mapManager.RemoveMapIcon(mapMarkId);
        HideDefaultTarget();
    }

    /// <summary>
    /// Takes away only the mark on the screen; the map icon stays until ClearDefaultTarget.
    /// </summary>
    private void HideDefaultTarget()
    {
        (defaultTarget, defaultPoint) = (null, null);
        uiController.ClearMark();
    }

    public void SetTarget(string targetType, int targetID, Vector3 position) => SetTarget(targetType, targetID, position, Vector3.Zero);

    /// <summary>
    /// A known id with the same type only gets a new position and time, so its offset stays the one
    /// it was created with. Another type under that id replaces the mark.
    /// </summary>
    public void SetTarget(string targetType, int targetID, Vector3 position, Vector3 offset)
    {
        if (!markContainersByTargetID.TryGetValue(targetID, out var mark) || mark.MarkName != targetType)
        {
            RemoveMark(targetID);
            mark = new(targetID, targetType, idGenerator.GetUniqueID(), offset, databaseManager.GetInfo<TargetMarkInfo>(targetType));
            markContainersByTargetID[targetID] = mark;
            markContainers.Add(mark);
            uiController.AddTargetMark(mark);
        }
        (mark.WorldPosition, mark.LastUpdateTime) = (position, Time.Now);
    }

    /// <summary>The camera has its final place for this frame only now.</summary>
    protected override void OnLateFrame()
    {
        var edge = new ScreenEdge(cameraManager);
        ShowDefaultTarget(edge);
        // Backwards, because RemoveMark takes the current item out of the list and shifts only
        // those already visited.
        for (var i = markContainers.Count - 1; i >= 0; i--)
        {
            var mark = markContainers[i];
            // Measured on the game clock, unlike the default mark. Last set at 10.0, a mark goes
            // at 10.5.
            if (Time.Now - mark.LastUpdateTime >= MarkTimeOut)
            {
                RemoveMark(mark.TargetID);
                continue;
            }
            var place = mark.WorldPosition + mark.Offset;
            mark.ScreenPosition = edge.Place(place, out mark.Turn);
            // Rounded down: 34.9 metres counts as 34. The distance is to the place with the
            // offset, while the map icon gets the position without it.
            mark.DistanceToPlayer = (int)MathF.Floor(GetDistance(place));
            if (mark.TargetMarkInfo.MapIconType != MapIconType.None)
                mapManager.SetMapIcon(mark.ID, mark.TargetMarkInfo.MapIconType, mark.WorldPosition, mark.WorldRotation);
        }
    }

    private void ShowDefaultTarget(ScreenEdge edge)
    {
        if (defaultTarget is { IsAlive: true } target)
        {
            (defaultPoint, lastTargetUpdateTime) = (target.Position + shift, Time.UnscaledNow);
            mapManager.SetMapIcon(mapMarkId, MapIconType.QuestTarget, target.Position, target.Rotation);
        }
        if (defaultPoint is not { } place) return;
        if (Time.UnscaledNow - lastTargetUpdateTime > MarkTimeOut) HideDefaultTarget(); // In real time, because the game is paused while the map is open.
        else
        {
            uiController.SetMarkPosition(edge.Place(place, out var turn), (int)MathF.Round(GetDistance(place)));
            uiController.SetMarkTurn(turn);
        }
    }

    private float GetDistance(Vector3 place) => Vector3.Distance(place, playerManager.GetPlayerPosition());

    private void RemoveMark(int targetID)
    {
        if (!markContainersByTargetID.Remove(targetID, out var mark)) return;
        markContainers.Remove(mark);
        uiController.RemoveTargetMark(mark);
    }
}
