namespace Ostrel.Zelkor.Mission;

/// <summary>A place to reach in a vehicle that must hold out until then.</summary>
public abstract class DrivenGoalTask : GoalTask
{
    /// <summary>With so little left of its health, the vehicle is of no use any more.</summary>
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

/// <summary>Drive there.</summary>
public sealed class DriveToPointTask : DrivenGoalTask
{
    /// <summary>Arriving stops the vehicle dead.</summary>
    internal bool hardStop;

    /// <summary>Thrown out on the way and running the rest, he has arrived as well.</summary>
    internal bool countsOnFoot;

    public override bool WaitsForDriver => !countsOnFoot && base.WaitsForDriver;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (GetDistance() > radiusPointDetect || !countsOnFoot && !QuestReferences.PlayerManagerInstance.IsPlayerCarDrive()) return;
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
    private bool cameOnFoot;

    public override void UpdateProcess()
    {
        MarkGoal();
        if (!cameOnFoot) return;
        HideGoal();
        FinishTask();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos)
    {
        HideGoal();
        if (Vector3.Distance(Transform.Position, pos) <= radiusPointDetect) FinishTask();
        else FailTask();
    }

    protected override void SetUpTask()
    {
        ShowGoal();
        cameOnFoot = !QuestReferences.PlayerManagerInstance.IsPlayerCarDrive();
    }
}
