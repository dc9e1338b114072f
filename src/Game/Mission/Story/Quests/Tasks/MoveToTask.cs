namespace Ostrel.Zelkor.Mission;

/// <summary>Go to a place.</summary>
public sealed class MoveToTask : GoalTask
{
    /// <summary>Metres from the player within which the companion has come along and can talk.</summary>
    private const float BesideHim = 8;

    /// <summary>Seconds at the goal after which the companion counts as lost.</summary>
    private const float LongestWait = 25;

    /// <summary>Seconds between two remarks of the companion on the way.</summary>
    private const float Silence = 9;

    /// <summary>Whether the player has to leave his vehicle first.</summary>
    internal bool onlyAsPedestrian;

    /// <summary>The message that tells him so.</summary>
    internal string message = "Step out of the car";
    internal Icon? icon;
    internal MessageType type = MessageType.SitInCar;

    /// <summary>Seconds until he is told again.</summary>
    internal float timeBetweenMessages = 3;

    /// <summary>
    /// If set, the companion must be beside the player at the goal. The text is shown when he is missing, and when the player takes a
    /// vehicle, because companions walk.
    /// </summary>
    internal string? waitForMate;

    private float timer, waited, walked;
    private bool isDriving;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (waitForMate is not null)
        {
            QuestReferences.NpcHelper.MarkMate();
            var wasDriving = isDriving;
            isDriving = QuestReferences.PlayerManagerInstance.IsPlayerCarDrive();
            if (isDriving && !wasDriving) Remind(waitForMate, MessageType.Remark);
        }
        if (remarkKeys.Length > 0 && IsMateNear()) Chat();
        if (GetDistance() > radiusPointDetect) return;
        if (onlyAsPedestrian && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive())
        {
            Remind(message, type);
            return;
        }
        if (waitForMate is not null && !IsMateNear())
        {
            Remind(waitForMate, MessageType.Remark);
            if ((waited += Time.Delta) > LongestWait) BringMate();
            return;
        }
        HideGoal();
        FinishTask();
    }

    protected override void SetUpTask()
    {
        waited = walked = 0;
        ShowGoal();
    }

    private void Chat()
    {
        var before = (int)(walked / Silence);
        walked += Time.Delta;
        if ((int)(walked / Silence) is var now && now > before) Remark(now);
    }

    /// <summary>Puts the companion behind the player.</summary>
    private void BringMate()
    {
        var player = QuestReferences.PlayerManagerInstance.GetPlayerTransform();
        if (QuestReferences.NpcManagerInstance.GetTeammateTransform() is { } mate) mate.Position = player.Position - player.Forward * 1.5f;
        waited = 0;
    }

    private bool IsMateNear() =>
        QuestReferences.NpcManagerInstance.GetTeammateTransform() is not { } mate
        || Vector3.Distance(mate.Position, QuestReferences.PlayerManagerInstance.GetPlayerPosition()) < BesideHim;

    private void Remind(string text, MessageType kind)
    {
        if ((timer -= Time.Delta) > 0) return;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(text, kind, icon, MessageIconSize);
        timer = timeBetweenMessages;
    }
}
