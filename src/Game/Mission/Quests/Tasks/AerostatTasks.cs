/*
 * Two quest tasks about vehicles that hang on balloons: the first waits until the whole group is
 * lifted, the second until one of the group is brought to the goal. Both collect the vehicle ids
 * of a group in SetUpTask and ask for the state of these vehicles again in UpdateProcess, where
 * they also set the marks.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Hang every vehicle of the quest on a balloon.</summary>
public sealed class WaitAttachAerostatCar : AbstractTask
{
    internal VehicleGroup vehicleGroup = VehicleGroup.Player;

    private readonly List<int> ids = [];

    public override void UpdateProcess()
    {
        var lifted = 0;
        foreach (var id in ids)
        {
            // A vehicle without a status is not counted as lifted, so the task cannot finish while
            // one is missing.
            if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(id) is not { } status) continue;
            if (status.IsAttachToAerostat) lifted++;
            else QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.Aerostat, id, status.CurrentPosition, Vector3.UnitY);
        }
        // With three ids, two lifted vehicles are not enough. An empty group finishes at once, as
        // 0 equals 0.
        if (lifted == ids.Count) FinishTask();
    }

    protected override void SetUpTask()
    {
        // Ids of an earlier set-up must go, or the count would include them.
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(vehicleGroup, ids);
    }
}

/// <summary>Tow a vehicle that hangs on a balloon to a place.</summary>
public sealed class BringAerostatCarTo : GoalTask
{
    /// <summary>It comes down there.</summary>
    internal bool isForceBlowAerostatAfterBring = true;
    internal VehicleGroup vehicleGroup = VehicleGroup.Player;

    private readonly List<int> ids = [];

    public override void UpdateProcess()
    {
        MarkGoal();
        foreach (var id in ids)
        {
            if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(id) is not { } status) continue;
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.Aerostat, id, status.CurrentPosition, Vector3.UnitY);
            // Being near the goal is not enough; the vehicle must also be bound to its balloon.
            if (!status.IsBindOnAerostat || GetDistance() > radiusPointDetect) continue;
            HideGoal();
            QuestReferences.VehicleHelper.RemoveVehicleFromQuest(id);
            if (isForceBlowAerostatAfterBring) QuestReferences.AerostatManagerInstance.ForceBlow(id);
            FinishTask();
            // One vehicle is enough. Going on could finish the task a second time.
            return;
        }
    }

    protected override void SetUpTask()
    {
        ShowGoal(withRoute: false);
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(vehicleGroup, ids);
    }
}
