namespace Ostrel.Zelkor.Mission;

/// <summary>Destroy a car before it arrives, without leaving your own.</summary>
public sealed class DestroyMoveCarTask : PursuitTask
{
    internal float reachLastPointDistance = 3;

    /// <summary>What it means that it has arrived.</summary>
    internal string arrivedKey = "";

    /// <summary>What the player is to do from halfway on, and when it has nearly arrived.</summary>
    internal string? halfwayErrandKey, lateErrandKey;

    /// <summary>He may not have seen it fall.</summary>
    private const string SunkKey = "It's in the river, with everything on it.";
    private const string DrownedKey = "You are in the river. It took the bridge.";

    /// <summary>Metres ahead of the player at which the car drives as it would without him.</summary>
    private const float Lead = 15;

    /// <summary>The share of its speed for each metre away from there: it waits for him, and hurries past him if he has overtaken it.</summary>
    private const float Pull = 0.01f;

    /// <summary>As shares of its speed.</summary>
    private const float Slowest = 0.7f, Fastest = 1.6f;

    /// <summary>It flees at this share of his speed, so that he is beside it for a while when he races up to it, and not past it at once.</summary>
    private const float Flees = 0.85f;

    /// <summary>Metres from the nearest point of its way. Further off the car is behind the houses, where no truck gets at it.</summary>
    private const float Astray = 22;

    /// <summary>Points of its way, from the nearest on: it comes back to the first that the player does not see.</summary>
    private const int FurtherOn = 6;

    /// <summary>Shares of its way after which somebody warns him.</summary>
    private const float Halfway = 0.5f, Far = 0.67f, Late = 0.85f;

    /// <summary>Of its health, when the hunt begins: what is loaded to the roof does not bear much.</summary>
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
        // Whatever it was that used up the last of its health: nobody hunts what has none.
        if (Status is { CurrentHealth: <= 0 })
        {
            QuestReferences.UniversalDialerInstance.Dial<IHitReceiverManager>(SpawnedEnemyCarID).Hit(new()
            {
                OwnerId = SpawnedEnemyCarID, OtherId = QuestReferences.PlayerManagerInstance.GetPlayerID(),
                Damage = 1, DamageType = DamageType.Collision, HitPos = car,
            });
            return;
        }
        // At the bottom of the river it has come to its end as well.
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

    /// <summary>Whoever rams it off its way does not bring it back to the beginning.</summary>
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
