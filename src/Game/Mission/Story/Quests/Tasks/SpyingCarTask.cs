namespace Ostrel.Zelkor.Mission;

/// <summary>Follow a car to where it goes: not so near that the driver notices, and not so far that the car is lost.</summary>
public sealed class SpyingCarTask : PursuitTask
{
    /// <summary>Seconds for which the car is marked at the start.</summary>
    private const float TimeForVehiclePreview = 10;

    private const float MaxAllertLevel = 0.85f, MinAllertLevel = 1.5f;
    private const string OutOfSightKey = "It's out of sight.", SeenKey = "You have been seen.", WreckedKey = "A wreck leads nowhere.",
        DriverlessKey = "Without a driver it leads nowhere.";

    internal RangedFloat targetDistance = new(1, 50);
    internal float reachLastPointDistance = 3;

    /// <summary>Whether the car disappears when it has arrived.</summary>
    internal bool isToRemoveCarInTheEnd;

    /// <summary>A player who has lost and goes on from the same part of the route starts this many points behind the car.</summary>
    private const int Behind = 4;

    /// <summary>
    /// The least cosine of the angle between the direction to the car and the direction in which it drives. So the player starts on a straight road,
    /// where he sees the car.
    /// </summary>
    private const float Straight = 0.97f;

    /// <summary>The share of the route after which a player who has lost need not begin anew.</summary>
    private const float Quarter = 0.25f;

    /// <summary>Metres around each of these points that are cleared, also of the car from the last run.</summary>
    private const float Room = 7;

    /// <summary>The share of the route after which the traffic is kept away.</summary>
    private const float NearlyThere = 0.8f;

    private float marked;

    /// <summary>Numbers of points. Those that a player who has lost need not drive again count in both.</summary>
    private int
        whole, // on the whole route
        followed; // that the car has passed

    private bool IsNearlyThere => followed >= whole * NearlyThere;

    public SpyingCarTask() => carBehaviourType = CarBehaviourType.QuestWayPointsCar;

    public override bool WaitsForDriver => !IsPlayerDriving;
    public override int Kept => whole > 2 * Behind && followed >= whole * Quarter ? followed : 0;

    public override void UpdateProcess()
    {
        if (HeadStart > 0)
        {
            // Until the player sits in a vehicle, he is still getting in.
            if (QuestReferences.CurrentActorProcessorInstance.IsCurrentActorHasVehicle()) TakeUpTrail();
            return;
        }
        if (FindCar() is not { } car)
        {
            Lose(OutOfSightKey);
            return;
        }
        if (!HasDriver)
        {
            Lose(DriverlessKey);
            return;
        }
        if (marked < TimeForVehiclePreview)
        {
            marked += Time.Delta;
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.SpyVehicleTarget, SpawnedEnemyCarID, car, Vector3.Zero);
        }
        if (HasArrived(car, reachLastPointDistance))
        {
            if (isToRemoveCarInTheEnd) QuestReferences.VehicleHelper.RemoveCarById(SpawnedEnemyCarID);
            ClearTask();
            FinishTask();
            return;
        }
        var distance = Vector3.Distance(car, QuestReferences.PlayerManagerInstance.GetPlayerPosition());
        Warn(distance > targetDistance.maxValue * MaxAllertLevel, distance < targetDistance.minValue * MinAllertLevel);
        if (!targetDistance.InRange(distance))
        {
            Lose(distance > targetDistance.maxValue ? OutOfSightKey : SeenKey);
            return;
        }
        if (distance > targetDistance.maxValue * MaxAllertLevel) return;
        // The companion's remarks are spread over the route, and none comes twice.
        var before = followed * (remarkKeys.Length + 1) / whole;
        followed = Math.Max(followed, whole - QuestReferences.QuestManagerInstance.GetQuestVehicleWayPoints(SpawnedEnemyCarID).Count);
        if (IsNearlyThere) QuestReferences.TrafficHelper.CloseStreets(true);
        if (followed * (remarkKeys.Length + 1) / whole is var now && now > before) Remark(now);
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == SpawnedEnemyCarID) Lose(WreckedKey);
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos) => Lose(OnFootKey);

    protected override void SetUpTask()
    {
        (whole, followed) = (wayPoints.Length, HeadStart);
        if (HeadStart == 0) Begin();
    }

    private void Begin()
    {
        marked = 0;
        SpawnCar(withArrow: false, new() { MinValue = targetDistance.minValue, MaxValue = targetDistance.maxValue });
    }

    private void TakeUpTrail()
    {
        var car = Math.Clamp(HeadStart, Behind, wayPoints.Length - 2);
        while (car > Behind && Vector3.Dot(Ahead(car - Behind, car), Ahead(car, car + 1)) < Straight) car--;
        for (var i = car - Behind; i <= Math.Min(car + Behind, wayPoints.Length - 1); i++) QuestReferences.SpawnCleaner.Clear(wayPoints[i].Position, Room);
        QuestReferences.PlayerHelper.TeleportPlayer(wayPoints[car - Behind].Position, Maths.LookRotation(Ahead(car - Behind, car)), isForceTeleport: true);
        QuestReferences.SectorManagerInstance.UpdateActiveSectorsNow();
        (spawnPosition ?? Transform).Place(wayPoints[car].Position, Maths.LookRotation(Ahead(car, car + 1)));
        (wayPoints, HeadStart) = (wayPoints[(car + 1)..], 0);
        Begin();

        Vector3 Ahead(int from, int to) => Maths.Normalise((wayPoints[to].Position - wayPoints[from].Position) with { Y = 0 });
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(wayPoints.Length > 0 && targetDistance.minValue < targetDistance.maxValue && speedLimit > 0);
    }
}
