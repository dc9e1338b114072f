namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A task around one car that drives by itself. It belongs to the quest for as long as the task lasts, and stays in the
/// city after it.
/// </summary>
public abstract class PursuitTask : AbstractTask
{
    protected const int NoCar = -1;

    /// <summary>Metres from a point of its way at which it has been there.</summary>
    private const float Passing = 14;

    private const float TimeBetweenMassages = 2.5f;
    private const string TooFarStringTag = "Too Far!", TooCloseStringTag = "Too Close!";
    private const string NotYoursKey = "That is not your car.";
    protected const string OnFootKey = "You got out. It drove on.";
    protected const float MessageIconSize = 65;

    [SelectiveString("Vehicle")] internal string vehicleName = "";
    [SelectiveString("NPC")] internal string[] npcNames = ["DefaultNPC"];
    internal CarBehaviourType carBehaviourType;

    /// <summary>If not the task's own place.</summary>
    internal Transform? spawnPosition;
    internal float clearAreaRadius = 2;

    /// <summary>What it drives along, for those who have a way.</summary>
    internal Transform[] wayPoints = [];

    /// <summary>In metres a second; −1 for what is usual.</summary>
    internal float speedLimit = -1;

    private readonly Arrow arrow = new();
    private float warningTimerCounter = TimeBetweenMassages;

    protected int SpawnedEnemyCarID { get; private set; } = NoCar;
    internal int CarId => SpawnedEnemyCarID;
    internal Vector3? Car => FindCar();

    public override void QuestFail() => ClearTask();

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (idCar == SpawnedEnemyCarID) Lose(NotYoursKey);
    }

    protected override void OnCheck() => Require(vehicleName != "");

    protected void SpawnCar(bool withArrow, VehicleDistanceSliderConfig? slider = null)
    {
        ClearTask();
        var place = spawnPosition ?? Transform;
        QuestReferences.SpawnCleaner.Clear(place.Position, clearAreaRadius);
        SpawnedEnemyCarID = QuestReferences.VehicleHelper.SpawnQuestCarAtPosition(vehicleName, npcNames, carBehaviourType, place.Position, place.Rotation,
            VehicleGroup.Enemy, wayPoints.Length > 0 ? [.. wayPoints.Select(static point => point.Position)] : null, speedLimit, slider);
        if (withArrow) arrow.Show(QuestReferences, QuestReferences.RedArrowPrefab, place.Position);
    }

    /// <summary>Where the car is now; none if the quest has lost it.</summary>
    protected Vector3? FindCar()
    {
        if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(SpawnedEnemyCarID) is not { } status) return null;
        if (arrow.IsShown)
        {
            arrow.Follow(status.CurrentPosition);
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.EnemyTarget, SpawnedEnemyCarID, status.CurrentPosition, TargetMarkType.OverGiant);
        }
        QuestReferences.MapManagerInstance.SetMapIcon(SpawnedEnemyCarID, MapIconType.QuestSpawnedEnemyCar, status.CurrentPosition, Quaternion.Identity);
        status.PassWayPoints(Passing);
        return status.CurrentPosition;
    }

    protected bool HasArrived(Vector3 car, float within) => wayPoints.Length > 0 && Vector3.Distance(wayPoints[^1].Position, car) <= within;

    protected void Warn(bool isTooFar, bool isTooClose)
    {
        if (!isTooFar && !isTooClose) return;
        if (warningTimerCounter < TimeBetweenMassages)
        {
            warningTimerCounter += Time.Delta;
            return;
        }
        warningTimerCounter = 0;
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(isTooFar ? TooFarStringTag : TooCloseStringTag, MessageType.Chase, null, MessageIconSize);
    }

    protected virtual void ClearTask()
    {
        if (SpawnedEnemyCarID != NoCar) QuestReferences.VehicleHelper.RemoveVehicleFromQuest(SpawnedEnemyCarID);
        SpawnedEnemyCarID = NoCar;
        arrow.Hide(QuestReferences);
    }

    protected void Win()
    {
        ClearTask();
        FinishTask();
    }

    /// <param name="why">A loss is always told with its reason.</param>
    protected void Lose(string why)
    {
        ClearTask();
        QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(why, MessageType.Chase, null, MessageIconSize);
        QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }
}

/// <summary>Shake a car off.</summary>
public sealed class AvoidingChaseCarTask : PursuitTask
{
    /// <summary>How much faster the player's time comes back than it runs out.</summary>
    private const float timerResetCoef = 5;

    private const string CaughtKey = "You couldn't shake it off.", WreckedKey = "Shake it off, not to pieces.";

    /// <summary>So far away he has escaped, and within the next distance his time runs out; metres and seconds.</summary>
    internal float avoidDistance = 1, minDistance = 15, maxFailTime = 10;

    /// <summary>Metres between two points of the player's trail, and how many of them back his pursuer comes again.</summary>
    private const float Stride = 5;
    private const int PointsBehind = 7;

    /// <summary>How often he does, until he has been as near as this, and from how far off; in metres.</summary>
    private const int Returns = 2;
    private const float Near = 20, Shaken = 60;

    /// <summary>Metres around him that are free then, and from the road up, and how fast he comes at least, in m/s.</summary>
    private const float Room = 3, AboveRoad = 0.2f, Slowest = 8;

    private readonly List<Vector3> trail = [];
    private int returns;
    private float failTimer;

    public AvoidingChaseCarTask() => carBehaviourType = CarBehaviourType.QuestChaseCar;

    public override void UpdateProcess()
    {
        if (FindCar() is not { } car) return;
        var distance = Vector3.Distance(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), car);
        FollowTrail(car, distance);
        if (distance >= avoidDistance) Win();
        else if (distance > minDistance) failTimer = failTimer < maxFailTime ? failTimer + Time.Delta * timerResetCoef : failTimer;
        else
        {
            Warn(isTooFar: false, isTooClose: true);
            if ((failTimer -= Time.Delta) < 0) Lose(CaughtKey);
        }
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == SpawnedEnemyCarID) Lose(WreckedKey);
    }

    protected override void SetUpTask()
    {
        SpawnCar(withArrow: true);
        (failTimer, returns) = (maxFailTime, 0);
        trail.Clear();
    }

    /// <summary>If the traffic stops it before it has been near, it is soon behind the player again, out of his sight.</summary>
    private void FollowTrail(Vector3 car, float distance)
    {
        var player = QuestReferences.PlayerManagerInstance;
        if (!player.IsPlayerCarDrive())
        {
            trail.Clear();
            return;
        }
        var place = player.GetPlayerPosition();
        if (trail.Count == 0 || Vector3.Distance(trail[^1], place) > Stride) trail.Add(place);
        if (distance < Near) returns = Returns;
        if (trail.Count <= PointsBehind) return;
        if (trail.Count > PointsBehind + 1) trail.RemoveAt(0);
        var camera = QuestReferences.CameraManagerInstance;
        if (returns == Returns || distance < Shaken || distance >= avoidDistance || camera.IsInCameraFrustrum(car) || camera.IsInCameraFrustrum(trail[0])) return;
        returns++;
        QuestReferences.SpawnCleaner.Clear(trail[0], Room);
        QuestReferences.SmartCarManagerInstance.SetDown(SpawnedEnemyCarID, trail[0] + Vector3.UnitY * AboveRoad, Maths.Normalise((trail[1] - trail[0]) with { Y = 0 }) * MathF.Max(Slowest, player.GetPlayerVelocity().Length()));
    }
}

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

    /// <summary>
    /// The hunt stays together: the car waits for who is so many metres behind it, and hurries past who has overtaken it. As shares of its speed.
    /// </summary>
    private const float FarBehind = 45, Waits = 0.7f, Overtakes = 1.6f;

    /// <summary>
    /// So many metres before him it sees him come and flees, at this share of his speed: racing up to it he is beside it for a while, and not past it
    /// at once.
    /// </summary>
    private const float Mirror = 30, Flees = 0.85f;

    /// <summary>Shares of its way after which somebody warns him.</summary>
    private const float Halfway = 0.5f, Far = 0.67f, Late = 0.85f;

    /// <summary>Of its health, when the hunt begins: what is loaded to the roof does not bear much.</summary>
    internal float soundness = 1;

    private int passed;
    private float whole;

    public override string? ErrandKey => (Share >= Late ? lateErrandKey : Share >= Halfway ? halfwayErrandKey : null) ?? errandKey;

    private float Share => (float)passed / wayPoints.Length;

    private VehicleStatus? Status => QuestReferences.SmartCarManagerInstance.GetVehicleStatus(SpawnedEnemyCarID);

    public DestroyMoveCarTask() => carBehaviourType = CarBehaviourType.QuestWayPointsCar;

    public override void UpdateProcess()
    {
        if (FindCar() is not { } car) return;
        if (Status is { } status) QuestReferences.CommonGameUIControllerInstance.SetBossHealthSlider(true, status.CurrentHealth, whole);
        // The hunt ends with its health, whatever took the last of it.
        if (Status is { CurrentHealth: <= 0 })
        {
            QuestReferences.UniversalDialerInstance.Dial<IHitReceiverManager>(SpawnedEnemyCarID).Hit(new()
            {
                OwnerId = SpawnedEnemyCarID, OtherId = QuestReferences.PlayerManagerInstance.GetPlayerID(), Damage = 1, DamageType = DamageType.Collision, HitPos = car,
            });
            return;
        }
        // At the bottom of the river it has come to its end as well.
        if (QuestReferences.WaterManagerInstance.IsInWater(car + Vector3.UnitY))
        {
            QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(SunkKey, MessageType.Chase, null, MessageIconSize);
            Win();
        }
        else if (HasArrived(car, reachLastPointDistance)) Lose(arrivedKey);
        else if (QuestReferences.PlayerHelper.HasDrowned) Lose(DrownedKey);
        else
        {
            Watch(car);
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

    private void KeepTogether(Vector3 car)
    {
        var way = Maths.Normalise((wayPoints[Math.Min(passed + 1, wayPoints.Length - 1)].Position - wayPoints[Math.Max(passed - 1, 0)].Position) with { Y = 0 });
        var lead = Vector3.Dot(car - QuestReferences.PlayerManagerInstance.GetPlayerPosition(), way);
        var chase = Vector3.Dot(QuestReferences.PlayerManagerInstance.GetPlayerVelocity(), way) * Flees / speedLimit;
        QuestReferences.SmartCarManagerInstance.SetSpeedLimit(SpawnedEnemyCarID, speedLimit * (lead > FarBehind ? Waits : lead < 0 ? Overtakes : lead < Mirror ? Maths.Clamp(chase, 1, Overtakes) : 1));
    }

    /// <summary>Rammed off its way, it does not go back to the beginning.</summary>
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

/// <summary>Follow a car to where it goes: not so near that it notices, not so far that it is lost.</summary>
public sealed class SpyingCarTask : PursuitTask
{
    private const float MaxAllertLevel = 0.85f, MinAllertLevel = 1.5f;
    private const string OutOfSightKey = "It's out of sight.", SeenKey = "You have been seen.", WreckedKey = "A wreck leads nowhere.";

    internal RangedFloat targetDistance = new(1, 50);
    internal float reachLastPointDistance = 3;

    /// <summary>It is gone as soon as it has arrived.</summary>
    internal bool isToRemoveCarInTheEnd;

    /// <summary>Points of its way behind it, on a straight, where he takes up the trail again: he sees it at once.</summary>
    private const int Behind = 4;

    /// <summary>The cosine between the directions from him and from there.</summary>
    private const float Straight = 0.97f;

    /// <summary>Of its way, from which on nobody begins anew.</summary>
    private const float Quarter = 0.25f;

    /// <summary>The road is free there, also of the van from last time; in metres around each of them.</summary>
    private const float Room = 7;

    /// <summary>
    /// The line on the map leads so many metres before it: a sign hangs over the corner before it has turned there. Then it slows down to this share
    /// of its speed.
    /// </summary>
    private const float Foresight = 50, Turning = 0.6f;

    /// <summary>Metres from its way within which he is on it.</summary>
    private const float Beside = 40;

    /// <summary>From so many metres on it drives the more slowly the further behind he is, down to this share of its speed.</summary>
    private const float Behindhand = 60, Lost = 190, Dawdles = 0.25f;

    /// <summary>With somebody so close behind it, in metres, it drives so much faster: only who races after it catches up.</summary>
    private const float Pressed = 28, Hurries = 1.35f;

    /// <summary>Of its way. From then on no traffic comes between him and where it goes, and it waits for him twice as soon: he is to arrive with it.</summary>
    private const float NearlyThere = 0.8f;

    private (int From, int To)? shownWay;

    /// <summary>Points of the whole way, also of those that he did not have to drive again.</summary>
    private int whole, followed;

    private bool IsNearlyThere => followed >= whole * NearlyThere;

    public SpyingCarTask() => carBehaviourType = CarBehaviourType.QuestWayPointsCar;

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
        ShowWay(car, distance, left);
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

    /// <summary>If he is not quick enough to see where it turns he is shown it, and waited for.</summary>
    private void ShowWay(Vector3 car, float distance, int left)
    {
        var to = wayPoints.Length - Math.Max(1, left);
        var length = Vector3.Distance(car, wayPoints[to].Position);
        for (; to < wayPoints.Length - 1 && length < Foresight; to++) length += Vector3.Distance(wayPoints[to].Position, wayPoints[to + 1].Position);
        var isTurning = Vector3.Distance(car, wayPoints[to].Position) < length * Straight;
        var patience = Maths.Clamp((Lost - distance * (IsNearlyThere ? 2 : 1)) / (Lost - Behindhand), Dawdles, 1);
        QuestReferences.SmartCarManagerInstance.SetSpeedLimit(SpawnedEnemyCarID, speedLimit * (isTurning ? MathF.Min(patience, Turning) : distance < Pressed ? Hurries : patience));

        // The way that it has driven. From further away the streets lead to it.
        var (player, from) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), 0);
        for (var i = 1; i <= to; i++)
            if (Vector3.DistanceSquared(wayPoints[i].Position, player) < Vector3.DistanceSquared(wayPoints[from].Position, player)) from = i;
        from = Vector3.Distance(wayPoints[from].Position, player) < Beside ? Math.Clamp(from + 1, 0, Math.Max(0, to - 1)) : to;
        if (shownWay == (from, to)) return;
        shownWay = (from, to);
        QuestReferences.GpsManagerInstance.SetWay(wayPoints[from..(to + 1)].Select(static point => point.Position), GpsLineType.QuestMark, hasSigns: true);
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
