namespace Ostrel.Zelkor.Mission;

/// <summary>Go there, play the game that is played there, and win.</summary>
public abstract class MiniGameTask : GoalTask
{
    /// <summary>From the task's place to the one where the game is played.</summary>
    private const float Reach = 4;

    /// <summary>Metres outside at which he is shown the mark anew: beside or behind it nothing is offered.</summary>
    private const float Outside = 0.5f;

    private bool hasTargetActor;
    private (ActivityActorFinishData Game, float At)? result;

    /// <summary>The activity that is played.</summary>
    protected abstract IEventController<ActivityActorFinishEvent, ActivityActorFinishData> Actor { get; }

    public override void UpdateProcess()
    {
        // The quest goes on when the player has the city back, and has seen what he has won.
        if (result is var (game, at) && Time.Now > at && IsOnFoot())
        {
            result = null;
            QuestReferences.QuestManagerInstance.GetActionReceiver().FinishMiniGame(game.Success, game.Score);
            return;
        }
        if (hasTargetActor)
        {
            if (GetDistance() <= Outside + radiusPointDetect || !IsOnFoot()) return;
            ShowGoal(turnsTo: false);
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
        if (result) FinishTask();
        else QuestReferences.QuestManagerInstance.FailCurrentQuest();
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

    /// <summary>The player has come to the place.</summary>
    protected virtual void BeginMiniGame() { }

    protected virtual void BreakUpTask()
    {
        HideGoal();
        Actor.RemoveListener<ActivityActorFinishEvent>(OnFinish, EventContextType.Scene);
    }

    private bool IsOnFoot() => QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is IAvailableToAdditionalActivity;

    /// <summary>The same game at another place is the player's own business.</summary>
    private void OnFinish(ActivityActorFinishData data)
    {
        if (Vector3.Distance(data.ActivityObject.Position, Transform.Position) < Reach) result = (data, Time.Now);
    }
}

/// <summary>Hack the cash machine at this place. If it has been knocked down or flown away, the bank soon has another one there.</summary>
public sealed class ATMHackingTask : MiniGameTask
{
    /// <summary>In seconds, and metres from the player: farther away nothing of the kind stands anyway.</summary>
    private const float Replacement = 4, Nearby = 30;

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
    /// <summary>From the task's place: what stands about here is put away.</summary>
    internal Vector3 clearCenter;
    internal float clearAreaRadius = 2;

    protected override IEventController<ActivityActorFinishEvent, ActivityActorFinishData> Actor => QuestReferences.TreadmillActorInstance;

    protected override void BeginMiniGame() => QuestReferences.SpawnCleaner.Clear(Transform.Position + clearCenter, clearAreaRadius);
}
