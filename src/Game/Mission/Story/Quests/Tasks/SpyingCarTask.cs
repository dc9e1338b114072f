namespace Ostrel.Zelkor.Mission;

/// <summary>Follow a car to where it goes: not so near that it notices, not so far that it is lost.</summary>
public sealed class SpyingCarTask : PursuitTask
{
    private const float MaxAllertLevel = 0.85f, MinAllertLevel = 1.5f;
    private const string OutOfSightKey = "It's out of sight.", SeenKey = "You have been seen.", WreckedKey = "A wreck leads nowhere.";

    internal RangedFloat targetDistance = new(1, 50);
    internal float reachLastPointDistance = 3;

    /// <summary>It is gone as soon as it has arrived.</summary>
    internal bool isToRemoveCarInTheEnd;

    /// <summary>So many points of its way, whoever takes up the trail again is behind it, on a straight: he sees it at once.</summary>
    private const int Behind = 4;

    /// <summary>The cosine between the directions from him and from there.</summary>
    private const float Straight = 0.97f;

    /// <summary>Of its way, from which on nobody begins anew.</summary>
    private const float Quarter = 0.25f;

    /// <summary>The road is free there, also of the van from last time; in metres around each of them.</summary>
    private const float Room = 7;

    /// <summary>The line on the map leads so many metres before it: a sign hangs over the corner before it has turned there.</summary>
    private const float Foresight = 50;

    /// <summary>Then it slows down to this share of its speed.</summary>
    private const float Turning = 0.6f;

    /// <summary>So near to its way he is on it, in metres.</summary>
    private const float Beside = 40;

    /// <summary>Metres ahead of the player at which it drives as it would without him.</summary>
    private const float Lead = 60;

    /// <summary>The share of its speed by which it is slower for each metre that he is further behind, and faster for each metre nearer.</summary>
    private const float Pull = 0.006f;

    /// <summary>As shares of its speed. Only a player who races after it catches up.</summary>
    private const float Slowest = 0.25f, Fastest = 1.35f;

    /// <summary>Of its way. From then on no traffic comes between him and where it goes, and it waits for him twice as soon: he is to arrive with it.</summary>
    private const float NearlyThere = 0.8f;

    private (int From, int To)? shownWay;

    /// <summary>Points of the whole way, also of those that he did not have to drive again.</summary>
    private int whole, followed;

    private bool IsNearlyThere => followed >= whole * NearlyThere;

    public SpyingCarTask() => carBehaviourType = CarBehaviourType.QuestWayPointsCar;

    public override bool WaitsForDriver => !IsPlayerDriving;
    public override int Kept => whole > 2 * Behind && followed >= whole * Quarter ? followed : 0;

    public override void UpdateProcess()
    {
        if (HeadStart > 0)
        {
            // He is still closing the door.
            if (QuestReferences.CurrentActorProcessorInstance.IsCurrentActorHasVehicle()) TakeUpTrail();
            return;
        }
        if (FindCar() is not { } car)
        {
            Lose(OutOfSightKey);
            return;
        }
        QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.SpyVehicleTarget, SpawnedEnemyCarID, car, Vector3.Zero);
        if (HasArrived(car, reachLastPointDistance))
        {
            var id = SpawnedEnemyCarID;
            if (isToRemoveCarInTheEnd) QuestReferences.VehicleHelper.RemoveCarById(id);
            ClearTask();
            // Let go of, it would drive on, past the place to which it has led him.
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
        // The remarks that keep him company are spread over the way, and he hears none again.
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

    /// <summary>The player sees on the map where it has turned, and on a sign where it is about to.</summary>
    /// <returns>Whether it is.</returns>
    private bool ShowWay(Vector3 car, int left)
    {
        var to = wayPoints.Length - Math.Max(1, left);
        var length = Vector3.Distance(car, wayPoints[to].Position);
        for (; to < wayPoints.Length - 1 && length < Foresight; to++) length += Vector3.Distance(wayPoints[to].Position, wayPoints[to + 1].Position);
        var isTurning = Vector3.Distance(car, wayPoints[to].Position) < length * Straight;

        // The way that it has driven. From further away the streets lead to it.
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
