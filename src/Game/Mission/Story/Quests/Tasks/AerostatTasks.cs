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
            if (status.IsAttachToAerostat) lifted++;
            else QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.Aerostat, id, status.CurrentPosition, Vector3.UnitY);
        }
        if (lifted == ids.Count) FinishTask();
    }

    protected override void SetUpTask()
    {
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(vehicleGroup, ids);
        if (ids.Count > 0 && QuestReferences.VehicleHelper.GetQuestVehicleStatusById(ids[0]) is { IsAttachToAerostat: false } status) TurnTo(status.CurrentPosition);
    }
}

/// <summary>Tow a vehicle that hangs on a balloon to a place.</summary>
public sealed class BringAerostatCarTo : GoalTask
{
    /// <summary>It comes down there.</summary>
    internal bool isForceBlowAerostatAfterBring = true;

    /// <summary>It is not delivered there, only brought past.</summary>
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
                // The balloon has burst: another one, please.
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
        // Who has it in tow already only needs the way. Who still has to tie it to himself looks at it.
        ShowGoal(withRoute: false, turnsTo: ids.Exists(id => QuestReferences.VehicleHelper.GetQuestVehicleStatusById(id) is { IsBindOnAerostat: true }));
    }

    /// <summary>A missing one is named, not guessed from where it stopped.</summary>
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
