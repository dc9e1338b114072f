/*
 * Lets the player collect points while he comes down and ends once he is below the finish point.
 * SetUpTask hangs a model on each point, and UpdateProcess catches points within reach, then
 * either marks the next one or cleans up and finishes. Whether a point is still to be had is kept
 * in the active state of its object. No number of points is required to finish.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Catch as many as you can on the way down.</summary>
public sealed class PickingPointsOnParachute : AbstractTask
{
    [SelectiveString("SoundTypes")] internal string pickingSound = "";

    /// <summary>How near counts as caught, in metres.</summary>
    internal float radiusPointDetect = 1;
    internal int scoreForItem;
    internal Transform[] itemsPositions = [];

    /// <summary>What hangs at each point.</summary>
    internal Template pointPrefab = null!;

    /// <summary>Below it, it is over.</summary>
    internal Transform finishPoint = null!;

    private readonly List<SceneObject> points = [];

    public override void UpdateProcess()
    {
        var player = QuestReferences.PlayerManagerInstance.GetPlayerPosition();
        foreach (var point in itemsPositions)
        {
            // A caught point is inactive and is skipped from then on, so it scores once. A
            // distance of exactly the radius still counts.
            if (!point.Object.IsActive || Vector3.Distance(player, point.Position) > radiusPointDetect) continue;
            point.Object.IsActive = false;
            QuestReferences.ScoreHelper.Score += scoreForItem;
            if (pickingSound != "") QuestReferences.SoundManager.Play(pickingSound, point.Position, 0);
        }
        // This comes after the catching, so a point reached in the same update as the finish still
        // scores.
        if (player.Y >= finishPoint.Position.Y)
        {
            MarkNext(player);
            return;
        }
        foreach (var one in points) one.Destroy();
        points.Clear();
        FinishTask();
    }

    /// <summary>The one he comes to next on the way down.</summary>
    private void MarkNext(Vector3 player)
    {
        Transform? next = null;
        // Picks the highest active point that is still below him. At a height of 100, with points
        // at 120, 80 and 60, it is the one at 80; the one at 120 is already missed.
        foreach (var point in itemsPositions)
            if (point.Object.IsActive && point.Position.Y < player.Y && (next is null || point.Position.Y > next.Position.Y)) next = point;
        if (next is not null) QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.QuestItemTarget, 0, next.Position, Vector3.UnitY);
    }

    protected override void SetUpTask()
    {
        // As children of the points, the models vanish when a caught point is switched off. The
        // list is kept so that the models can be destroyed at the end.
        foreach (var point in itemsPositions) points.Add(pointPrefab.Create(parent: point.Object));
    }

    protected override void OnCheck() => Require(pointPrefab is not null && finishPoint is not null && itemsPositions.Length > 0 && radiusPointDetect > 0);
}
