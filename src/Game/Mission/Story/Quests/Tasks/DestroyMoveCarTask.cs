namespace Ostrel.Zelkor.Mission;

/// <summary>Destroy a car before it arrives, without leaving your own.</summary>
public sealed class DestroyMoveCarTask : PursuitTask
{
    internal float reachLastPointDistance = 3;

    /// <summary>Says what follows from the car's arrival.</summary>
    internal string arrivedKey = "";

    /// <summary>The errand in later parts of the route.</summary>
    internal string?
        halfwayErrandKey, // from the middle of the route on
        lateErrandKey; // near the end of the route

    /// <summary>Said because the player may not have seen the car fall into the river.</summary>
    private const string SunkKey = "It's in the river, with everything on it.";

    /// <summary>Shares of the route.</summary>
    private const float
        Halfway = 0.5f, // the errand changes
        Far = 0.67f, // somebody warns the player
        Late = 0.85f; // both happen once more

    /// <summary>The share of its health with which the car begins, because its load makes it weak.</summary>
    internal float soundness = 1;

    private int passed;
    private float whole;

    public override bool WaitsForDriver => !IsPlayerDriving;
    public override string? ErrandKey => (Share >= Late ? lateErrandKey : Share >= Halfway ? halfwayErrandKey : null) ?? errandKey;

    private float Share => (float)passed / wayPoints.Length;

    private VehicleStatus? Status => QuestReferences.SmartCarManagerInstance.GetVehicleStatus(SpawnedEnemyCarID);

    public DestroyMoveCarTask() => carBehaviourType = CarBehaviourType.QuestWayPointsCar;

    public override void UpdateProcess()
    {
        if (FindCar() is not { } car) return;
        if (Status is { } status) QuestReferences.CommonGameUIControllerInstance.SetBossHealthSlider(true, status.CurrentHealth, whole);
        // A car without health is hit once more, so that it counts as destroyed, whatever has damaged it.
        if (Status is { CurrentHealth: <= 0 })
        {
            QuestReferences.UniversalDialerInstance.Dial<IHitReceiverManager>(SpawnedEnemyCarID).Hit(new()
            {
                OwnerId = SpawnedEnemyCarID, OtherId = QuestReferences.PlayerManagerInstance.GetPlayerID(),
                Damage = 1, DamageType = DamageType.Collision, HitPos = car,
            });
            return;
        }
        // A car in the river counts as destroyed.
        if (QuestReferences.WaterManagerInstance.IsInWater(car + Vector3.UnitY))
        {
            Tell(SunkKey);
            Win();
        }
        else if (HasArrived(car, reachLastPointDistance)) Lose(arrivedKey);
        else Watch(car);
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == SpawnedEnemyCarID) Win();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos) => Lose(OnFootKey);

    protected override void SetUpTask()
    {
        passed = 0;
        SpawnCar(withArrow: true);
        if (Status is not { } status) return;
        (status.IsHunted, whole) = (true, status.CurrentHealth *= soundness);
    }

    protected override void ClearTask()
    {
        Status?.IsHunted = false;
        QuestReferences.CommonGameUIControllerInstance.SetBossHealthSlider(false, 0, 0);
        base.ClearTask();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(wayPoints.Length > 0 && arrivedKey != "");
    }

    /// <summary>Finds the point of the route that the car has reached. It never counts back, even if the player pushes the car off the route.</summary>
    private void Watch(Vector3 car)
    {
        var (before, nearest) = (Share, passed);
        for (var i = passed; i < wayPoints.Length; i++)
            if (Vector3.Distance(wayPoints[i].Position, car) < Vector3.Distance(wayPoints[nearest].Position, car)) nearest = i;
        passed = nearest;
        if (before < Far && Share >= Far) Remark(1);
        if (before < Late && Share >= Late) Remark(2);
    }
}
