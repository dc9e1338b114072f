namespace Ostrel.Zelkor.Mission;

/// <summary>Go there.</summary>
public sealed class MoveToTask : GoalTask
{
    private const float MessageIconSize = 65;

    /// <summary>So near the companion has come along, in metres.</summary>
    private const float BesideHim = 15;

    /// <summary>Whoever arrives in a vehicle has to get out.</summary>
    internal bool onlyAsPedestrian;

    /// <summary>What he is told then, and how often in seconds.</summary>
    internal string message = "Step out of the car";
    internal Icon? icon;
    internal MessageType type = MessageType.SitInCar;
    internal float timeBetweenMessages = 3;

    /// <summary>It counts only with the companion beside him; this is what he is told without.</summary>
    internal string? waitForMate;

    private float timer;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (waitForMate is not null) QuestReferences.NpcHelper.MarkMate();
        if (GetDistance() > radiusPointDetect) return;
        if (onlyAsPedestrian && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive())
        {
            Tell(message, type);
            return;
        }
        if (waitForMate is not null && !IsMateNear())
        {
            Tell(waitForMate, MessageType.Undefined);
            return;
        }
        HideGoal();
        FinishTask();
    }

    protected override void SetUpTask() => ShowGoal();

    private bool IsMateNear() =>
        QuestReferences.NpcManagerInstance.GetTeammateTransform() is not { } mate || Vector3.Distance(mate.Position, QuestReferences.PlayerManagerInstance.GetPlayerPosition()) < BesideHim;

    private void Tell(string text, MessageType kind)
    {
        if ((timer -= Time.Delta) > 0) return;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(text, kind, icon, MessageIconSize);
        timer = timeBetweenMessages;
    }
}
