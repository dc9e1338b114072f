namespace Ostrel.Zelkor.Mission;

/// <summary>Follow a car to where it goes: not so near that the driver notices, and not so far that the car is lost.</summary>
public sealed class SpyingCarTask : PursuitTask
{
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

    /// <summary>Metres that the line on the map leads ahead of the car, so that a sign hangs over the corner before the car turns there.</summary>
    private const float Foresight = 50;

    /// <summary>The greatest speed at which the car turns, as a share of its usual one.</summary>
    private const float Turning = 0.6f;

    /// <summary>Metres from the route of the car within which the player counts as on it.</summary>
    private const float Beside = 40;

    /// <summary>Metres ahead of the player at which the car drives at its usual speed.</summary>
    private const float Lead = 60;

    /// <summary>
    /// How much the speed of the car changes with its distance, as a share of its usual speed for each metre. It drives more slowly if it
    /// is farther ahead than <see cref="Lead"/>, and faster if it is not.
    /// </summary>
    private const float Pull = 0.006f;

    /// <summary>The limits of its speed, as shares of the usual one. Only a player who races after the car catches up with it.</summary>
    private const float Slowest = 0.25f, Fastest = 1.35f;

    /// <summary>The share of the route after which the traffic is kept away, and the car waits earlier for the player, so that he arrives with it.</summary>
    private const float NearlyThere = 0.8f;

    private (int From, int To)? shownWay;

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
        QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.SpyVehicleTarget, SpawnedEnemyCarID, car, Vector3.Zero);
        if (HasArrived(car, reachLastPointDistance))
        {
            var id = SpawnedEnemyCarID;
            if (isToRemoveCarInTheEnd) QuestReferences.VehicleHelper.RemoveCarById(id);
            ClearTask();
            // The car would drive on, past the place to which it has led the player.
            QuestReferences.VehicleHelper.SetBehaviorForSmartVehicle(id, CarBehaviourType.Arrived);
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
        var left = QuestReferences.QuestManagerInstance.GetQuestVehicleWayPoints(SpawnedEnemyCarID).Count;
        KeepTogether(distance, isTurning: ShowWay(car, left));
        if (distance > targetDistance.maxValue * MaxAllertLevel) return;
        // The companion's remarks are spread over the route, and none comes twice.
        var before = followed * (remarkKeys.Length + 1) / whole;
        followed = Math.Max(followed, whole - left);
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

    protected override void ClearTask()
    {
        if (shownWay is not null) QuestReferences.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
        shownWay = null;
        base.ClearTask();
    }

    private void Begin() => SpawnCar(withArrow: false, new() { MinValue = targetDistance.minValue, MaxValue = targetDistance.maxValue });

    private void KeepTogether(float distance, bool isTurning)
    {
        var tether = new Tether(Lead, speedLimit * Pull, speedLimit * Slowest, speedLimit * (isTurning ? Turning : Fastest));
        QuestReferences.SmartCarManagerInstance.SetSpeedLimit(SpawnedEnemyCarID, tether.GetSpeed(distance * (IsNearlyThere ? 2 : 1), speedLimit));
    }

    /// <summary>Shows on the map where the car has turned, and with a sign where it will turn next.</summary>
    /// <returns>Whether the car is about to turn.</returns>
    private bool ShowWay(Vector3 car, int left)
    {
        var to = wayPoints.Length - Math.Max(1, left);
        var length = Vector3.Distance(car, wayPoints[to].Position);
        for (; to < wayPoints.Length - 1 && length < Foresight; to++) length += Vector3.Distance(wayPoints[to].Position, wayPoints[to + 1].Position);
        var isTurning = Vector3.Distance(car, wayPoints[to].Position) < length * Straight;

        // The line begins at the point next to the player. If he is farther off, the streets lead him to the car.
        var (player, from) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), 0);
        for (var i = 1; i <= to; i++)
            if (Vector3.DistanceSquared(wayPoints[i].Position, player) < Vector3.DistanceSquared(wayPoints[from].Position, player)) from = i;
        from = Vector3.Distance(wayPoints[from].Position, player) < Beside ? Math.Clamp(from + 1, 0, Math.Max(0, to - 1)) : to;
        if (shownWay != (from, to))
            QuestReferences.GpsManagerInstance.SetWay(wayPoints[from..(to + 1)].Select(static point => point.Position), GpsLineType.QuestMark, hasSigns: true);
        shownWay = (from, to);
        return isTurning;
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
