using static Ostrel.Zelkor.Mission.TrafficCar;

namespace Ostrel.Zelkor.Mission;

/// <summary>How cars appear and disappear.</summary>
public sealed partial class TrafficManager
{
    internal enum TrafficCarManagerState
    {
        Inactive = 0,
        TimedTransition = 1,
        Prepare = 2,
        ReadSectors = 3,
        SpawnMovingCar = 5,
        RemoveOldCar = 6,
    }

    private const float PauseBetweenRuns = 0.5f;

    /// <summary>Metres at which a car is so small that nobody sees it appear.</summary>
    private const float FarEnough = 140;

    /// <summary>In metres.</summary>
    private const float
        WellSeen = 100, // from the player to the farthest car that he notices in the street
        ComingIntoView = 70; // the longest way that a new car may have until the player notices it

    /// <summary>Metres from the player to the nearest car in a jam that may disappear, if nobody sees it.</summary>
    private const float JamAway = 8;

    /// <summary>Limits for the removal of cars that flee.</summary>
    private const float
        RoundTheCorner = 50, // cars within this many metres of the player stay
        FewUpset = 0.25f; // as many as this share of all cars stay, because the player may follow them

    private readonly List<TrafficCar> parkedCarsCache = [];
    private int maxParkingCarCount = 5;
    internal int maxMovingCarCount = 5;
    private TrafficCarManagerState currentState, nextState;
    private float transitionTime, lastExcessCarCheckTime;
    private int currentTrySpawn, currentTrySpawnParkingCar;
    private bool needToSpawnParkingCar;
    private IReadOnlyList<int>? lastActivatedSectors;

    /// <summary>A free place from which a car would not soon meet the player. It is taken when no better one is found.</summary>
    private RoadPoint? aside;

    /// <summary>Whether the last new car could be sent past the player. Where he sees no street, no cars are removed to make room for others.</summary>
    private bool canComeIntoView;

    public bool AreStreetsClosed { get; set; }

    internal List<TrafficCar> Cars => Held;
    internal int CountMoveCar => Count(parking: false);
    internal int CountParkingCar => Count(parking: true);

    protected override void OnFrame()
    {
        switch (currentState)
        {
            case TrafficCarManagerState.TimedTransition:
                transitionTime -= Time.Delta;
                if (transitionTime <= 0) currentState = nextState;
                break;
            case TrafficCarManagerState.Prepare:
                roads.Prepare();
                currentState = TrafficCarManagerState.ReadSectors;
                break;
            case TrafficCarManagerState.ReadSectors:
                roads.ReadSectors();
                currentState = TrafficCarManagerState.SpawnMovingCar;
                break;
            case TrafficCarManagerState.SpawnMovingCar:
                SpawnMovingCar();
                break;
            case TrafficCarManagerState.RemoveOldCar:
                RemoveOldCar();
                if (AreStreetsClosed) ClearStreets();
                RemoveFledCar();
                TowAway();
                DamageExcessParkingCars();
                (currentState, nextState, transitionTime) = (TrafficCarManagerState.TimedTransition, TrafficCarManagerState.ReadSectors, PauseBetweenRuns);
                break;
        }
        if (needToSpawnParkingCar && roads.HasActiveSectors) TrySpawnParkingCar();
    }

    private void BeginPopulation()
    {
        if (loadSceneManager.IsAnyLocationSceneLoaded()) currentState = TrafficCarManagerState.Prepare;
        else loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Global);
        ReadQuality(default);
        qualityManager.AddListener<QualityChangeEvent>(ReadQuality, EventContextType.Scene);
        sectorManager.AddListener<SectorActivateEvent>(OnSectorsActivated, EventContextType.Scene);
    }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location) return;
        currentState = TrafficCarManagerState.Prepare;
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Global);
    }

    private void ReadQuality(QualityChangeEventParametrs _) =>
        (maxParkingCarCount, maxMovingCarCount) = (qualityManager.GetMaxParkingCarCount(), qualityManager.GetMaxMovingCarCount());

    private void OnSectorsActivated(SectorEventParametrs change) => (needToSpawnParkingCar, lastActivatedSectors) = (true, change.ReadOnlySectors);

    private int Count(bool parking)
    {
        var count = 0;
        foreach (var car in Held)
            if (car.Parking == parking) count++;
        return count;
    }

    // ---- Driving cars ----

    private void SpawnMovingCar()
    {
        for (var i = 0; i < triesPerFrame; i++)
        {
            if (roads.HasActiveSectors && currentTrySpawn < maxTrySpawnCount && !npcGeneratorManager.MaxNpcInGameReached() && !TrySpawnMovingCar())
            {
                currentTrySpawn++;
                continue;
            }
            (currentTrySpawn, currentState, aside) = (0, TrafficCarManagerState.RemoveOldCar, null);
            return;
        }
    }

    /// <summary>True when the search is over: a car has appeared, or there are enough.</summary>
    private bool TrySpawnMovingCar()
    {
        var isLastTry = currentTrySpawn == maxTrySpawnCount - 1;
        var point = isLastTry && aside is not null ? aside : roads.Draw(NearerSector(), parking: false, Chance);
        if (point is null || !AvailableSpawn(point)) return false;
        if (policeManager.NeedSpawnPoliceTank(out var tank))
        {
            SpawnAndMakeSmart(point, tank);
            return true;
        }
        if (policeManager.NeedSpawnPoliceTransformer(out var robot))
        {
            transformerManager.SpawnTransformVehicle(robot, point.Point, TowardsPlayer(point), smartCarManager);
            return true;
        }
        var room = AreStreetsClosed ? 0 : maxMovingCarCount - CountMoveCar;
        if (room <= 0) return true;
        if (carsInView > 0)
        {
            canComeIntoView = LeadsIntoView(point);
            if (!canComeIntoView && !isLastTry)
            {
                aside = point;
                return false;
            }
        }
        if (!policeManager.NeedSpawnPoliceCar(out var record))
        {
            if (CountUpset() >= room) return true;
            if (!districtManager.TryGetCarForPosition(point.Point, out record)) return false;
        }
        if (!databaseManager.TryGetInfo<CarInfo>(record.VehicleName, out var info)) return false;
        if (transformerManager.VehicleHasTransformerInfo(info.GetName(), out var transformer))
        {
            transformerManager.SpawnTransformVehicle(transformer, point.Point, AlongTheRoad(point), this);
            return true;
        }
        if (VehicleUtils.RandomNpcNamesFromVehicleSpawn(record, maxNpcInCar) is not { Length: > 0 } names) return false;
        AddNewCar(point, info, names).Status.CarSoundController?.EngineStartup(fast: true);
        return true;
    }

    /// <summary>The nearest of a few random sectors. Cars from the next streets come to the player's street as well.</summary>
    private int NearerSector()
    {
        var (player, best) = (playerManager.GetPlayerPosition(), sectorManager.RandomPrioritySector());
        for (var i = 0; i < preferenceForNear; i++)
            if (sectorManager.RandomPrioritySector() is var other && Distance(other) < Distance(best)) best = other;
        return best;

        float Distance(int sector) => Vector3.DistanceSquared(sectorManager.GetSectorCenter(sector), player);
    }

    /// <param name="names">The people inside; none in a parked car.</param>
    private TrafficCar AddNewCar(RoadPoint point, CarInfo info, string[] names)
    {
        var isOnFoot = playerManager.GetPlayerVelocity().Length() < MaxRunSpeed;
        var next = driver.GetNextPoint(point, isOnFoot ? playerManager.GetPlayerPosition() : default);
        var turn = next is null ? point.Rotation : Maths.LookRotation(next.Point - point.Point);
        var status = VehicleStatus.Create(info, idGenerator.GetUniqueID(), point.Point, turn, DrawPalette(info, Chance));
        status.NpcStatus = Crew!.Hire([.. names.Where(name => databaseManager.TryGetInfo<NPCInfo>(name, out _))]);
        var car = CreateCar((CarStatus)status, State.Simple);
        driver.SetWay(car, next, from: point);
        car.VehicleParent.UpdateProcessFake(0, 0, info.Compression, Time.Delta);
        return car;
    }

    private void SpawnAndMakeSmart(RoadPoint point, CarForSpawn record)
    {
        var info = databaseManager.GetInfo<CarInfo>(record.VehicleName);
        var status = VehicleStatus.Create(info, idGenerator.GetUniqueID(), point.Point, AlongTheRoad(point), DrawPalette(info, Chance));
        status.NpcStatus = Crew!.Hire(VehicleUtils.RandomNpcNamesFromVehicleSpawn(record, maxNpcInCar));
        smartCarManager.AddVehicleControl(status);
    }

    private Quaternion AlongTheRoad(RoadPoint point) =>
        driver.GetNextPoint(point) is { } next ? Maths.LookRotation(next.Point - point.Point) : point.Rotation;

    /// <summary>Along the road, to the side where the player is. Whoever hunts him would spend minutes turning round in a narrow street.</summary>
    private Quaternion TowardsPlayer(RoadPoint point)
    {
        var along = AlongTheRoad(point);
        var leadsAway = Vector3.Dot(Vector3.Transform(Vector3.UnitZ, along), playerManager.GetPlayerPosition() - point.Point) < 0;
        return leadsAway ? along * Maths.Euler(0, 180, 0) : along;
    }

    /// <summary>Whether a car can appear there: near the player, but not too near, with room around it, and unseen.</summary>
    private bool AvailableSpawn(RoadPoint point)
    {
        var distance = Vector3.Distance(playerManager.GetPlayerPosition(), point.Point);
        if (!spawnCarRange.InRange(distance)) return false;
        foreach (var car in Held)
            if (Vector3.DistanceSquared(car.Transform.Position, point.Point) < minDistanceBetweenCarSpawn * minDistanceBetweenCarSpawn) return false;
        return !IsSeen(point.Point, point.Rotation, distance) && Physics.IsFree(Form.Sphere(point.Point, checkSpawnCollisionRadius), checkSpawnLayer);
    }

    /// <summary>Whether a car that starts there soon drives past the player.</summary>
    private bool LeadsIntoView(RoadPoint point)
    {
        var (next, left) = (point, ComingIntoView);
        for (var steps = 0; steps < 16 && left > 0 && next.LinkedPointIndexes.Count > 0 && roads.Next(next, 0) is { } after; steps++)
        {
            left -= Vector3.Distance(next.Point, after.Point);
            next = after;
            if (IsInView(next.Point)) return true;
        }
        return false;
    }

    private bool IsInView(Vector3 place) => Vector3.Distance(playerManager.GetPlayerPosition(), place) is < WellSeen and var distance
        && IsSeen(place, distance);

    public bool IsSeen(Vector3 place, Quaternion turn) => IsSeen(place, turn, Vector3.Distance(playerManager.GetPlayerPosition(), place));

    /// <summary>Whether the player sees a car. Its nose and tail count too, because they show round a corner before its middle does.</summary>
    private bool IsSeen(Vector3 place, Quaternion turn, float distance)
    {
        var half = Vector3.Transform(Vector3.UnitZ, turn) * 2.4f;
        return IsSeen(place, distance) || IsSeen(place + half, distance) || IsSeen(place - half, distance);
    }

    private bool IsSeen(Vector3 place, float distance)
    {
        if (distance > FarEnough || !cameraManager.IsInCameraFrustrum(place) && !cameraManager.IsInCameraFrustrum(place + Vector3.UnitY * 2)) return false;
        return !Physics.Line(cameraManager.GetGameCameraPosition(), place + Vector3.UnitY * 1.6f, out _, sightLayer);
    }

    // ---- Parked cars ----

    private void TrySpawnParkingCar()
    {
        if (CountParkingCar >= maxParkingCarCount || lastActivatedSectors is not { Count: > 0 } || currentTrySpawnParkingCar >= maxTrySpawnCount)
            (needToSpawnParkingCar, currentTrySpawnParkingCar) = (false, 0);
        else if (Park()) currentTrySpawnParkingCar = 0;
        else currentTrySpawnParkingCar++;
    }

    private bool Park()
    {
        if (roads.Draw(NearerSector(), parking: true, Chance) is not { } point || !AvailableSpawn(point) || roads.IsHeld(point)) return false;
        if ((point.CarForSpawn ?? (districtManager.TryGetCarForPosition(point.Point, out var usual) ? usual : null)) is not { } record) return false;
        if (!databaseManager.TryGetInfo<CarInfo>(record.VehicleName, out var info) || !info.IsCanParking) return false;
        if (transformerManager.VehicleHasTransformerInfo(info.GetName(), out var transformer))
            transformerManager.SpawnTransformVehicle(transformer, point.Point, point.Rotation, this);
        else AddNewCar(point, info, []).Parking = true;
        return true;
    }

    // ---- Leaving ----

    /// <summary>Removes one car at a time, and never one that somebody sees or needs.</summary>
    private void RemoveOldCar()
    {
        foreach (var car in Held)
        {
            var place = car.Transform.Position;
            if (sectorManager.IsInActiveSector(place) || cameraManager.IsInCameraFrustrum(place)) continue;
            if (questManager.IsIDQuestVehicle(car.Id) || deliveryManager.IsDeliveredVehicle(car.Id)) continue;
            Discard(car.Id);
            return;
        }
        if (leavingDistance > 0 && CountMoveCar >= maxMovingCarCount) MakeRoom();
    }

    private void ClearStreets()
    {
        var player = playerManager.GetPlayerPosition();
        for (var i = Held.Count - 1; i >= 0; i--)
            if (Held[i] is { Parking: false } car && Vector3.Distance(car.Transform.Position, player) is var away
                && away > spawnCarRange.minValue && IsUnnoticed(car, away)) Discard(car.Id);
    }

    /// <summary>Removes cars that flee. Otherwise all who flee from a long fight would meet in a jam around it.</summary>
    private void RemoveFledCar()
    {
        if (CountUpset() <= (AreStreetsClosed ? 0 : maxMovingCarCount * FewUpset)) return;
        var player = playerManager.GetPlayerPosition();
        foreach (var id in upset)
        {
            if (!smartCarManager.GetVehiclePositionAndRotation(id, out var place, out var turn)
                || Vector3.Distance(place, player) is var away && away < RoundTheCorner) continue;
            if (questManager.IsIDQuestVehicle(id) || deliveryManager.IsDeliveredVehicle(id) || IsSeen(place, turn, away)) continue;
            smartCarManager.ForcedRemoveObjectByID(id);
            return;
        }
    }

    /// <summary>Removes a car that was left in the road, or one that is stuck in a jam, before the jam grows, if nobody sees it.</summary>
    private void TowAway()
    {
        var player = playerManager.GetPlayerPosition();
        if (Find(FindCarInTheWay()) is { } car && IsUnnoticed(car, Vector3.Distance(car.Transform.Position, player))) Discard(car.Id);
        foreach (var waiting in Held)
            if (!waiting.Parking && waiting.HeldUp > Patience.PushesIn * 1.5f && !driver.IsAtRed(waiting)
                && Vector3.Distance(waiting.Transform.Position, player) is var away && away > JamAway && IsUnnoticed(waiting, away))
            {
                Discard(waiting.Id);
                return;
            }
    }

    /// <summary>
    /// When there are as many cars as allowed, the farthest one is removed for one that will meet the player. If he sees few cars, those behind houses may go
    /// too.
    /// </summary>
    private void MakeRoom()
    {
        var (player, farthest, distance) = (playerManager.GetPlayerPosition(), (TrafficCar?)null,
            leavingDistance + playerManager.GetPlayerVelocity().Length() * 2);
        if (canComeIntoView && IsStreetEmpty()) distance = spawnCarRange.minValue;
        foreach (var car in Held)
            if (!car.Parking && Vector3.Distance(car.Transform.Position, player) is var away && away > distance && MayLeave(car, away))
                (farthest, distance) = (car, away);
        if (farthest is not null) Discard(farthest.Id);
    }

    private bool MayLeave(TrafficCar car, float distance) =>
        IsUnnoticed(car, distance) && (distance > leavingDistance || car is { NextNode: { } next } && !LeadsIntoView(next));

    /// <summary>Nobody sees or needs the car.</summary>
    private bool IsUnnoticed(TrafficCar car, float distance) =>
        !questManager.IsIDQuestVehicle(car.Id) && !deliveryManager.IsDeliveredVehicle(car.Id)
        && !IsSeen(car.Transform.Position, car.Transform.Rotation, distance);

    private bool IsStreetEmpty()
    {
        var seen = 0;
        foreach (var car in Held)
            if (!car.Parking && IsInView(car.Transform.Position)) seen++;
        return seen < carsInView;
    }

    /// <summary>When too many cars are parked, the most damaged ones lose health until they are gone.</summary>
    private void DamageExcessParkingCars()
    {
        var elapsed = Time.Now - lastExcessCarCheckTime;
        lastExcessCarCheckTime = Time.Now;
        parkedCarsCache.Clear();
        foreach (var car in Held)
            if (car.Parking) parkedCarsCache.Add(car);
        var excess = parkedCarsCache.Count - maxParkingCarCount;
        if (excess < 1 || excessCarDps <= 0) return;
        parkedCarsCache.Sort(static (one, other) => one.Status.CurrentHealth.CompareTo(other.Status.CurrentHealth));
        for (var i = 0; i < excess; i++)
        {
            var car = parkedCarsCache[i];
            car.Status.CurrentHealth -= elapsed * excessCarDps;
            RefreshDamageEffect(car);
            if (IsOver(car)) DestroyVehicle(car);
        }
    }
}
