namespace Ostrel.Zelkor.Mission;

/// <summary>A task with a place to reach: it is marked in the city, on the map, on the screen, and a way leads there.</summary>
public abstract class GoalTask : AbstractTask
{
    private static readonly Vector3 DefaultTargetShift = Vector3.UnitY;

    /// <summary>Stands at the place.</summary>
    internal Template reachPointPrefab = null!;

    /// <summary>How near counts as there, in metres.</summary>
    internal float radiusPointDetect = 1;

    private SceneObject? reachPoint;

    public override void QuestFail() => HideGoal();

    protected override void OnCheck() => Require(reachPointPrefab is not null && radiusPointDetect > 0);

    /// <param name="turnsTo">He is shown where it is. If he knows already he looks where he likes.</param>
    protected void ShowGoal(bool withRoute = true, bool turnsTo = true)
    {
        HideGoal();
        reachPoint = QuestReferences.PoolManagerInstance.GetFromPool(reachPointPrefab, Transform.Position, Transform.Rotation);
        if (turnsTo) TurnTo(Transform.Position);
        if (withRoute) QuestReferences.GpsManagerInstance.SetNewDestination(Transform.Position, GpsLineType.QuestMark);
    }

    protected void HideGoal()
    {
        if (reachPoint is null) return;
        if (reachPoint.IsAlive) QuestReferences.PoolManagerInstance.ReturnToPool(reachPoint);
        reachPoint = null;
        QuestReferences.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
    }

    /// <summary>Every frame, or the mark fades.</summary>
    protected void MarkGoal() => Mark(Transform.Position);

    protected void Mark(Vector3 place) => QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(place + DefaultTargetShift);

    protected float GetDistance() => Vector3.Distance(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), Transform.Position);
}
