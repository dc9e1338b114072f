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
    private const string DrownedKey = "You are in the river. It took the bridge.";

    /// <summary>Metres ahead of the player at which the car drives at its usual speed.</summary>
    private const float Lead = 15;

    /// <summary>
    /// How much the speed of the car changes with its distance, as a share of its usual speed for each metre. It drives more slowly if it
    /// is farther ahead than <see cref="Lead"/>, and faster if it is not. So it waits for the player, and overtakes him.
    /// </summary>
    private const float Pull = 0.01f;

    /// <summary>The limits of its speed, as shares of the usual one.</summary>
    private const float Slowest = 0.7f, Fastest = 1.6f;

    /// <summary>The share of the player's speed at which the car flees. So he comes up beside it slowly, and does not race past.</summary>
    private const float Flees = 0.85f;

    /// <summary>Metres from its route beyond which the car counts as lost, because no truck can reach it behind the houses.</summary>
    private const float Astray = 22;

    /// <summary>
    /// The most points of its route, from the nearest on, at which the car may be put back. It is put at the first one that the player does
    /// not see.
    /// </summary>
    private const int FurtherOn = 6;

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
        else if (QuestReferences.PlayerHelper.HasDrowned) Lose(DrownedKey);
        else
        {
            Watch(car);
            KeepToWay(car);
            KeepTogether(car);
        }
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

    private void KeepToWay(Vector3 car)
    {
        if (Vector3.Distance(wayPoints[passed].Position, car) < Astray) return;
        for (var at = passed; at < Math.Min(passed + FurtherOn, wayPoints.Length - 1); at++)
            if (QuestReferences.VehicleHelper.BringBack(SpawnedEnemyCarID, wayPoints, at, speedLimit)) return;
    }

    private void KeepTogether(Vector3 car)
    {
        var (before, after) = (wayPoints[Math.Max(passed - 1, 0)].Position, wayPoints[Math.Min(passed + 1, wayPoints.Length - 1)].Position);
        var way = Maths.Normalise((after - before) with { Y = 0 });
        var lead = Vector3.Dot(car - QuestReferences.PlayerManagerInstance.GetPlayerPosition(), way);
        var pace = MathF.Max(speedLimit, Vector3.Dot(QuestReferences.PlayerManagerInstance.GetPlayerVelocity(), way) * Flees);
        var tether = new Tether(Lead, speedLimit * Pull, speedLimit * Slowest, speedLimit * Fastest);
        QuestReferences.SmartCarManagerInstance.SetSpeedLimit(SpawnedEnemyCarID, tether.GetSpeed(lead, pace));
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
