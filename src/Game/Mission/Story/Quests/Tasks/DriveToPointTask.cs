namespace Ostrel.Zelkor.Mission;

/// <summary>A place to reach in a vehicle that must hold out until then.</summary>
public abstract class DrivenGoalTask : GoalTask
{
    /// <summary>Percent of the vehicle's health at which the task fails.</summary>
    internal int percentHPCarFail = 1;

    public override bool WaitsForDriver => !IsPlayerDriving;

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

/// <summary>Drive to a place.</summary>
public sealed class DriveToPointTask : DrivenGoalTask
{
    /// <summary>Whether the vehicle is stopped at once at the goal.</summary>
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

/// <summary>Drive to a place and get out.</summary>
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
