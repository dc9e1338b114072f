namespace Ostrel.Zelkor.Mission;

/// <summary>Go there.</summary>
public sealed class MoveToTask : GoalTask
{
    /// <summary>So near the companion has come along, in metres. From further away nobody has a word in what is said there.</summary>
    private const float BesideHim = 8;

    /// <summary>After so many seconds at the goal the companion has lost the way.</summary>
    private const float LongestWait = 25;

    /// <summary>Seconds between two things that the companion says on the way.</summary>
    private const float Silence = 9;

    /// <summary>Times the radius that a leap carries. Flying on, he has only passed.</summary>
    private const float Leap = 4;

    /// <summary>Arriving in a vehicle he has to get out.</summary>
    internal bool onlyAsPedestrian;

    /// <summary>What he is told then, and how often in seconds.</summary>
    internal string message = "Step out of the car";
    internal Icon? icon;
    internal MessageType type = MessageType.SitInCar;
    internal float timeBetweenMessages = 3;

    /// <summary>It counts only with the companion beside him; this is what he is told without, and when he takes a vehicle, for companions walk.</summary>
    internal string? waitForMate;

    private float timer, waited, walked;
    private bool isDriving, isLanding;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (waitForMate is not null)
        {
            QuestReferences.NpcHelper.MarkMate();
            var wasDriving = isDriving;
            isDriving = QuestReferences.PlayerManagerInstance.IsPlayerCarDrive();
            if (isDriving && !wasDriving) Remind(waitForMate, MessageType.Undefined);
        }
        if (remarkKeys.Length > 0 && IsMateNear()) Chat();
        if (GetDistance() > radiusPointDetect * (isLanding ? Leap : 1))
        {
            isLanding = false;
            return;
        }
        if (onlyAsPedestrian && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive())
        {
            Remind(message, type);
            return;
        }
        // Jumping through he has been there, but talks begin on the ground.
        isLanding = onlyAsPedestrian && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.IsOnGround() != true;
        if (isLanding) return;
        if (waitForMate is not null && !IsMateNear())
        {
            Remind(waitForMate, MessageType.Undefined);
            if ((waited += Time.Delta) > LongestWait) BringMate();
            return;
        }
        HideGoal();
        FinishTask();
    }

    protected override void SetUpTask()
    {
        waited = walked = 0;
        isLanding = false;
        ShowGoal();
    }

    private void Chat()
    {
        var before = (int)(walked / Silence);
        walked += Time.Delta;
        if ((int)(walked / Silence) is var now && now > before) Remark(now);
    }

    /// <summary>Suddenly stands behind him, as companions do.</summary>
    private void BringMate()
    {
        var player = QuestReferences.PlayerManagerInstance.GetPlayerTransform();
        if (QuestReferences.NpcManagerInstance.GetTeammateTransform() is { } mate) mate.Position = player.Position - player.Forward * 1.5f;
        waited = 0;
    }

    private bool IsMateNear() =>
        QuestReferences.NpcManagerInstance.GetTeammateTransform() is not { } mate || Vector3.Distance(mate.Position, QuestReferences.PlayerManagerInstance.GetPlayerPosition()) < BesideHim;

    private void Remind(string text, MessageType kind)
    {
        if ((timer -= Time.Delta) > 0) return;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(text, kind, icon, MessageIconSize);
        timer = timeBetweenMessages;
    }
}
