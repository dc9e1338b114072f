namespace Ostrel.Zelkor.Mission;

/// <summary>A place to reach in a vehicle that must hold out until then.</summary>
public abstract class DrivenGoalTask : GoalTask
{
    /// <summary>With so little left of its health, the vehicle is of no use any more.</summary>
    internal int percentHPCarFail = 1;

    public override void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP)
    {
        if (!QuestReferences.PlayerManagerInstance.IsCarIDPlayer(ownerID) || GetPercent(currentHP, maxHP) > percentHPCarFail) return;
        HideGoal();
        FailTask();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(percentHPCarFail is >= 0 and <= 100);
    }
}

/// <summary>Drive there.</summary>
public sealed class DriveToPointTask : DrivenGoalTask
{
    /// <summary>Arriving stops the vehicle dead.</summary>
    internal bool hardStop;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (GetDistance() > radiusPointDetect || !QuestReferences.PlayerManagerInstance.IsPlayerCarDrive()) return;
        HideGoal();
        FinishTask();
        if (hardStop) (QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() as IPlayerActorWithVehicle)?.ResetVelocity();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos)
    {
        HideGoal();
        FailTask();
    }

    protected override void SetUpTask()
    {
        if (QuestReferences.PlayerManagerInstance.IsPlayerCarDrive()) ShowGoal();
        else FailTask();
    }
}

/// <summary>Get out there.</summary>
public sealed class GetOutToPointTask : DrivenGoalTask
{
    public override void UpdateProcess() => MarkGoal();

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos)
    {
        HideGoal();
        if (Vector3.Distance(Transform.Position, pos) <= radiusPointDetect) FinishTask();
        else FailTask();
    }

    protected override void SetUpTask() => ShowGoal();
}
