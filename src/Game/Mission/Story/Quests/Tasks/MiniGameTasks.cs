namespace Ostrel.Zelkor.Mission;

/// <summary>Go to a place, play the small game there, and win.</summary>
public abstract class MiniGameTask : GoalTask
{
    /// <summary>Metres from the task's place within which the game is looked for.</summary>
    private const float Reach = 4;

    /// <summary>Metres from the area where the game is offered. A player who is farther away is shown the mark again.</summary>
    private const float Outside = 0.5f;

    private const string LostKey = "That doesn't count.";

    private bool hasTargetActor;
    private (ActivityActorFinishData Game, float At)? result;

    /// <summary>The activity that is played.</summary>
    protected abstract IEventController<ActivityActorFinishEvent, ActivityActorFinishData> Actor { get; }

    public override void UpdateProcess()
    {
        // The quest goes on when the player is back on his feet and has seen his prize.
        if (result is var (game, at) && Time.Now > at && IsOnFoot())
        {
            result = null;
            QuestReferences.QuestManagerInstance.GetActionReceiver().FinishMiniGame(game.Success, game.Score);
            return;
        }
        if (hasTargetActor)
        {
            if (GetDistance() <= Outside + radiusPointDetect || !IsOnFoot()) return;
            ShowGoal();
            hasTargetActor = false;
        }
        MarkGoal();
        if (GetDistance() > radiusPointDetect || !IsOnFoot()) return;
        BeginMiniGame();
        HideGoal();
        hasTargetActor = true;
    }

    public override void FinishMiniGame(bool result, int score)
    {
        BreakUpTask();
        if (result)
        {
            FinishTask();
            return;
        }
        Tell(LostKey);
        QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    public override void QuestFail()
    {
        base.QuestFail();
        BreakUpTask();
    }

    protected override void SetUpTask()
    {
        ShowGoal();
        (hasTargetActor, result) = (false, null);
        Actor.AddListener<ActivityActorFinishEvent>(OnFinish, EventContextType.Scene);
    }

    /// <summary>Called when the player has come to the place.</summary>
    protected virtual void BeginMiniGame() { }

    protected virtual void BreakUpTask()
    {
        HideGoal();
        Actor.RemoveListener<ActivityActorFinishEvent>(OnFinish, EventContextType.Scene);
    }

    private bool IsOnFoot() => QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is IAvailableToAdditionalActivity;

    /// <summary>Ignores the same game at another place.</summary>
    private void OnFinish(ActivityActorFinishData data)
    {
        if (Vector3.Distance(data.ActivityObject.Position, Transform.Position) < Reach) result = (data, Time.Now);
    }
}

/// <summary>Hack the cash machine at this place. If it was knocked down or flew away, another one soon stands there.</summary>
public sealed class ATMHackingTask : MiniGameTask
{
    private const float
        Replacement = 4, // seconds until another machine stands there
        Nearby = 30; // metres from the player beyond which machines are not shown anyway

    private AtmObject? machine;
    private float missing;

    protected override IEventController<ActivityActorFinishEvent, ActivityActorFinishData> Actor => QuestReferences.AtmHackingActorInstance;

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (machine is null || !machine.TryGetPdo(out var pdo)) return;
        missing = GetDistance() > Nearby || pdo is { IsAlreadyDynamic: false, Object.IsActive: true } ? 0 : missing + Time.Delta;
        if (missing < Replacement) return;
        pdo.TogglePDO(false);
        pdo.TogglePDO(true);
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        (machine, missing) = (World.Scenes.FindAll<AtmObject>(inactive: true).MinBy(one => Vector3.Distance(one.Position, Transform.Position)), 0);
        machine?.IsAwaited = true;
    }

    protected override void BreakUpTask()
    {
        base.BreakUpTask();
        if (machine is { IsAlive: true }) machine.IsAwaited = false;
    }
}

/// <summary>Finish a run on the treadmill at this place.</summary>
public sealed class TrainerTreadmillTask : MiniGameTask
{
    /// <summary>The middle of the area that is cleared, relative to the task's place.</summary>
    internal Vector3 clearCenter;
    internal float clearAreaRadius = 2;

    protected override IEventController<ActivityActorFinishEvent, ActivityActorFinishData> Actor => QuestReferences.TreadmillActorInstance;

    protected override void BeginMiniGame() => QuestReferences.SpawnCleaner.Clear(Transform.Position + clearCenter, clearAreaRadius);
}
