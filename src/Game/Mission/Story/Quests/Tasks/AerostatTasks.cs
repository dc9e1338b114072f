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
            if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(id) is not { } status) continue;
            if (status.IsAttachToAerostat)
            {
                lifted++;
                continue;
            }
            // Nobody can shoot a balloon onto a vehicle under water.
            QuestReferences.VehicleHelper.PullOutOfWater(id);
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.Aerostat, id, status.CurrentPosition, Vector3.UnitY);
        }
        if (lifted == ids.Count) FinishTask();
    }

    protected override void SetUpTask()
    {
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(vehicleGroup, ids);
    }
}

/// <summary>Tow a vehicle that hangs on a balloon to a place.</summary>
public sealed class BringAerostatCarTo : GoalTask
{
    /// <summary>Whether the balloon bursts there and the vehicle comes down.</summary>
    internal bool isForceBlowAerostatAfterBring = true;

    /// <summary>Whether the vehicle is only towed past this place, and not set down there.</summary>
    internal bool isOnTheWay;
    internal VehicleGroup vehicleGroup = VehicleGroup.Player;

    private readonly List<int> ids = [];

    public override void UpdateProcess()
    {
        CheckReferences();
        MarkGoal();
        foreach (var id in ids)
        {
            if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(id) is not { } status) continue;
            if (!status.IsAttachToAerostat)
            {
                // The balloon has burst, so the task before has to provide another one.
                HideGoal();
                FailTask();
                return;
            }
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.Aerostat, id, status.CurrentPosition, Vector3.UnitY);
            if (!status.IsBindOnAerostat || GetDistance() > radiusPointDetect) continue;
            HideGoal();
            if (!isOnTheWay)
            {
                QuestReferences.VehicleHelper.RemoveVehicleFromQuest(id);
                if (isForceBlowAerostatAfterBring) QuestReferences.AerostatManagerInstance.ForceBlow(id);
            }
            FinishTask();
            return;
        }
    }

    protected override void SetUpTask()
    {
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(vehicleGroup, ids);
        ShowGoal(withRoute: false);
    }

    /// <summary>Names the reference that is missing, so that nobody has to guess it.</summary>
    private void CheckReferences()
    {
        const int task = 763;
        OstrelDebug.TestNull(QuestReferences, task, nameof(QuestReferences));
        OstrelDebug.TestNull(QuestReferences.TargetMarkManagerInstance, task, "QuestReferences.TargetMarkManagerInstance");
        OstrelDebug.TestNull(QuestReferences.VehicleHelper, task, "QuestReferences.VehicleHelper");
        OstrelDebug.TestNull(QuestReferences.PlayerManagerInstance, task, "QuestReferences.PlayerManagerInstance");
        OstrelDebug.TestNull(QuestReferences.AerostatManagerInstance, task, "QuestReferences.AerostatManagerInstance");
    }
}
