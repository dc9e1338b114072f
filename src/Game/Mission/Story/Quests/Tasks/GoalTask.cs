namespace Ostrel.Zelkor.Mission;

/// <summary>A task with a place to reach. The place is marked in the city, on the map and on the screen, and the map shows a way there.</summary>
public abstract class GoalTask : AbstractTask
{
    private static readonly Vector3 DefaultTargetShift = Vector3.UnitY;

    /// <summary>The sign that stands at the place.</summary>
    internal Template reachPointPrefab = null!;

    /// <summary>Metres from the place within which the player is there.</summary>
    internal float radiusPointDetect = 1;

    private SceneObject? reachPoint;

    public override void QuestFail() => HideGoal();

    protected override void OnCheck() => Require(reachPointPrefab is not null && radiusPointDetect > 0);

    protected void ShowGoal(bool withRoute = true)
    {
        HideGoal();
        reachPoint = QuestReferences.PoolManagerInstance.GetFromPool(reachPointPrefab, Transform.Position, Transform.Rotation);
        if (withRoute) QuestReferences.GpsManagerInstance.SetNewDestination(Transform.Position, GpsLineType.QuestMark);
    }

    protected void HideGoal()
    {
        if (reachPoint is null) return;
        if (reachPoint.IsAlive) QuestReferences.PoolManagerInstance.ReturnToPool(reachPoint);
        reachPoint = null;
        QuestReferences.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
    }

    /// <summary>Call it every frame, or the mark disappears.</summary>
    protected void MarkGoal() => Mark(Transform.Position);

    protected void Mark(Vector3 place) => QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(place + DefaultTargetShift);

    protected float GetDistance() => Vector3.Distance(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), Transform.Position);
}
