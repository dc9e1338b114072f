namespace Ostrel.Zelkor.Mission;

/// <summary>Go there.</summary>
public sealed class MoveToTask : GoalTask
{
    private const float MessageIconSize = 65;

    /// <summary>Whoever arrives in a vehicle has to get out.</summary>
    internal bool onlyAsPedestrian;

    /// <summary>What he is told then, and how often in seconds.</summary>
    internal string message = "Step out of the car";
    internal Icon? icon;
    internal MessageType type = MessageType.SitInCar;
    internal float timeBetweenMessages = 3;

    private float timer;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (GetDistance() > radiusPointDetect) return;
        if (onlyAsPedestrian && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive())
        {
            if (timer > 0) timer -= Time.Delta;
            else
            {
                QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(message, type, icon, MessageIconSize);
                timer = timeBetweenMessages;
            }
            return;
        }
        HideGoal();
        FinishTask();
    }

    protected override void SetUpTask() => ShowGoal();
}
