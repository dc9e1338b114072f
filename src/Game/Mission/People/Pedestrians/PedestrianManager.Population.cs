namespace Ostrel.Zelkor.Mission;

/// <summary>How people appear and disappear, a few in each frame.</summary>
public sealed partial class PedestrianManager
{
    internal enum PedestrianManagerState
    {
        Inactive = 0,
        TimedTransition = 1,
        Prepare = 2,
        ReadSectors = 3,
        SpawnPedestrian = 4,
        FindOldPedestrian = 5,
        RemoveOldPedestrian = 6,
        SpawnGuard = 7,
        PutNpcInCar = 8,
    }

    private const int UsualCrew = 2;

    /// <summary>The number of places that are compared for each new person. He appears where fewest people are.</summary>
    private const int Compared = 8;

    /// <summary>A place is better if more metres lie between it and the nearest person.</summary>
    private const float
        Welcome = 16, // metres that are added for a place in the player's own street
        Lonely = 25; // a place with still more metres is no better

    /// <summary>Metres behind the player within which nobody disappears, because he would notice it when he turns round.</summary>
    private const float AtHisBack = 30;

    /// <summary>The number of walkers, and of guards, who disappear at once.</summary>
    private const int LeaveAtOnce = 3;

    private const float FindCarForSitInterval = 5, ChanceToPutInCar = 0.33f, MaxDistanceToCar = 15;

    private static readonly Vector3 Waist = new(0, 0.9f, 0);

    /// <summary>A player who has moved more than this many metres in a frame was put somewhere else.</summary>
    private const float JumpDistance = 60;

    /// <summary>The number of tries in a frame, while the streets of a new place are filled.</summary>
    private const int ArrivalTries = 16;

    /// <summary>The most seconds that the streets of a new place may take to load.</summary>
    private const float Patience = 3;

    private readonly List<int> removeIdPedestrians = new(100), currentActiveSectors = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnMovedPoints = [], sectorsToSpawnStandardGuardPoints = [],
        sectorsToSpawnPriorityGuardPoints = [], sectorsToMovePoints = [];

    /// <summary>All points near the player at which a walker can begin.</summary>
    private readonly List<RoadPoint> startingPoints = new(500);
    private PedestrianManagerState currentState, nextState;
    private int currentTrySpawn;
    private float transitionTime, putInCarTimer, arrivedUntil;
    private bool hasStreets;
    private Vector3 lastPlayerPosition;
    private SkyView? sky;

    private bool HasJustArrived => Time.Now < arrivedUntil;

    private bool MaySpawn(bool guard) => !IsFull(guard) && !npcGeneratorManager.MaxNpcInGameReached() && !npcManager.IsMaxActiveNpcReached;

    /// <summary>
    /// Whether there are enough people. Some places are kept for drivers, or the roads would be empty while the pavements are full. Guards and walkers have
    /// shares of their own.
    /// </summary>
    private bool IsFull(bool guard)
    {
        var room = qualityManager.GetMaxNpcCount() - qualityManager.GetMaxMovingCarCount() * UsualCrew;
        if (room <= 0) return false;
        if (shareOfGuards >= 1) return managedPedestrians.Count >= room;
        GetNpcCount(out var walkers, out var guards);
        return guard ? guards >= room * shareOfGuards : walkers >= room * (1 - shareOfGuards);
    }

    private void OnSceneLoad(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location) return;
        currentState = PedestrianManagerState.Prepare;
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
    }

    private void OnPlayerResurrect(PlayerEventParametrs _) => validateTimes.Clear();

    private void HandleStateMachine()
    {
        switch (currentState)
        {
            case PedestrianManagerState.TimedTransition:
                transitionTime -= Time.Delta / stepsPerFrame;
                if (transitionTime <= 0) currentState = nextState;
                break;
            case PedestrianManagerState.Prepare:
                Prepare();
                currentState = PedestrianManagerState.ReadSectors;
                break;
            case PedestrianManagerState.ReadSectors:
                ReadSectors();
                currentState = PedestrianManagerState.SpawnGuard;
                SpawnGuardUpdate(force: true);
                break;
            case PedestrianManagerState.SpawnGuard:
                ProcessSpawnGuard();
                break;
            case PedestrianManagerState.SpawnPedestrian:
                ProcessSpawnPedestrian();
                break;
            case PedestrianManagerState.FindOldPedestrian:
                FindOldPedestrian();
                currentState = PedestrianManagerState.RemoveOldPedestrian;
                break;
            case PedestrianManagerState.RemoveOldPedestrian:
                LeaveNow();
                currentState = PedestrianManagerState.PutNpcInCar;
                break;
            case PedestrianManagerState.PutNpcInCar:
                PutNpcInCar();
                (currentState, nextState, transitionTime) = (PedestrianManagerState.TimedTransition, PedestrianManagerState.ReadSectors, roundPause);
                break;
        }
    }

    private void NoticeArrival()
    {
        var here = playerManager.GetPlayerPosition();
        if (Vector3.DistanceSquared(here, lastPlayerPosition) > JumpDistance * JumpDistance)
            (arrivedUntil, hasStreets) = (Time.Now + arrivalTime + Patience, false);
        lastPlayerPosition = here;
        if (!HasJustArrived || currentState is PedestrianManagerState.Inactive or PedestrianManagerState.Prepare) return;
        ReadSectors();
        if (!hasStreets && sectorManager.IsInActiveSector(here)) (arrivedUntil, hasStreets) = (Time.Now + arrivalTime, true);
        FindOldPedestrian();
        LeaveNow();
        SpawnGuardUpdate(force: true);
        for (var i = 0; i < ArrivalTries && MaySpawn(guard: true); i++) TryManPost();
        for (var i = 0; i < ArrivalTries && startingPoints.Count > 0 && MaySpawn(guard: false); i++) TrySpawnPedestrian();
    }

    private void ReadSectors()
    {
        sectorManager.GetActiveSectors(currentActiveSectors);
        LookAround();
        startingPoints.Clear();
        foreach (var sector in currentActiveSectors)
            if (sectorsToSpawnMovedPoints.TryGetValue(sector, out var points))
                foreach (var point in points)
                    if (Matters(point.Point)) startingPoints.Add(point);
    }

    private void Prepare()
    {
        arrivedUntil = Time.Now + arrivalTime;
        foreach (var table in (Dictionary<int, List<RoadPoint>>[])[sectorsToSpawnMovedPoints, sectorsToSpawnStandardGuardPoints,
            sectorsToSpawnPriorityGuardPoints, sectorsToMovePoints])
            table.Clear();
        for (var i = 0; i < roadManager.GetCountRoadPoints(RoadMapType.Pedestrian); i++)
        {
            var point = roadManager.GetRoadPoint(i, RoadMapType.Pedestrian)!;
            var sector = sectorManager.GetSector(point.Point);
            if (point.Spawner)
                Add(!point.IsGuard ? sectorsToSpawnMovedPoints : point.Priority == SpawnPriority.Standard ? sectorsToSpawnStandardGuardPoints
                    : sectorsToSpawnPriorityGuardPoints, point);
            // Posts without a way on are left out, because a walker would stand there for good.
            if (point.LinkedPointIndexes.Count > 0) Add(sectorsToMovePoints, point);

            void Add(Dictionary<int, List<RoadPoint>> table, RoadPoint added)
            {
                if (!table.TryGetValue(sector, out var points)) table[sector] = points = [];
                points.Add(added);
            }
        }
    }

    // ---- Passers-by ----

    private void ProcessSpawnPedestrian()
    {
        if (currentActiveSectors.Count > 0 && currentTrySpawn < maxTrySpawnCount && MaySpawn(guard: false) && !TrySpawnPedestrian())
        {
            currentTrySpawn++;
            return;
        }
        (currentTrySpawn, currentState) = (0, PedestrianManagerState.FindOldPedestrian);
    }

    /// <summary>Lets a walker appear where fewest people are. Places in the player's own street are preferred.</summary>
    private bool TrySpawnPedestrian()
    {
        var (place, before, next, best) = (Vector3.Zero, (RoadPoint?)null, (RoadPoint?)null, 0f);
        for (var i = 0; i < Compared && startingPoints.Count > 0; i++)
        {
            var from = Chance.Pick(startingPoints);
            var to = from.LinkedPointIndexes.Count > 0 ? roadManager.GetRoadPoint(Chance.Pick(from.LinkedPointIndexes), RoadMapType.Pedestrian)! : from;
            // Anywhere between two points, but not on a crossing.
            var here = farEnough > 0 && !to.IsCrossing ? Vector3.Lerp(from.Point, to.Point, Chance.Next()) : from.Point;
            var room = RoomAround(here);
            if (room < minDistanceBetweenNPCSpawn || MathF.Min(room, Lonely) + Welcome <= best || !IsDiscreet(here)) continue;
            var worth = MathF.Min(room, Lonely) + (farEnough > 0 && IsInStreet(to.Point) ? Welcome : 0);
            if (worth > best) (place, before, next, best) = (here, from, to, worth);
        }
        if (next is null) return false;
        // The line between two points is straight, but the ground on a hill is not.
        if (Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, PedestrianController.GroundRayLength, out var ground, new(sightLayer))) place = ground.Point;
        if (!Physics.IsFree(Form.Sphere(place + Waist, checkSpawnCollisionRadius), new(checkSpawnLayer | sightLayer)) || NextInDistrict(place) is not { } type)
            return false;
        var way = (next.Point - place) with { Y = 0 };
        ref var controller = ref Create(type, place, way.LengthSquared() < 0.01f ? next.Rotation : Maths.LookRotation(way)).Controller;
        // The first point is set as well, so that he knows the way back.
        controller.NextRoadPoint = before;
        controller.NextRoadPoint = next;
        return true;
    }

    /// <summary>Metres to the nearest person.</summary>
    private float RoomAround(Vector3 place)
    {
        var nearest = float.MaxValue;
        foreach (var other in managedPedestrians) nearest = MathF.Min(nearest, Vector3.DistanceSquared(other.Presenter.GetTransform().Position, place));
        return MathF.Sqrt(nearest);
    }

    private NPCInfo? NextInDistrict(Vector3 place) =>
        policeManager.NeedSpawnPolicePedestrian(out var name) || districtManager.TryGetPedestrianForPosition(place, out name)
        ? databaseManager.GetInfo<NPCInfo>(name) : null;

    // ---- Leaving ----

    private void FindOldPedestrian()
    {
        removeIdPedestrians.Clear();
        var crowded = npcManager.IsMaxActiveNpcReached;
        var player = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
        {
            var place = pedestrian.GetInstancePosition();
            if (!sectorManager.IsInActiveSector(place))
            {
                removeIdPedestrians.Add(pedestrian.Status.NPCID);
                if (HasJustArrived) continue;
                return;
            }
            if (crowded && !pedestrian.IsGuard && !cameraManager.IsInCameraFrustrum(place)
                && Vector3.Distance(place, player) > MathF.Max(spawnNPCRange.minValue, AtHisBack))
                removeIdPedestrians.Add(pedestrian.Status.NPCID);
        }
        if (crowded) return;
        MakeRoom(guards: false);
        MakeRoom(guards: true);
    }

    /// <summary>When there are as many people as allowed, those whom the player has left behind disappear, so that others can appear ahead of him.</summary>
    private void MakeRoom(bool guards)
    {
        if (MaySpawn(guards) && !HasJustArrived) return;
        var left = HasJustArrived ? int.MaxValue : LeaveAtOnce;
        foreach (var pedestrian in managedPedestrians)
        {
            if (pedestrian.IsGuard != guards || guards && !pedestrian.IsPassingTime || !IsLeftBehind(pedestrian.GetInstancePosition())) continue;
            removeIdPedestrians.Add(pedestrian.Status.NPCID);
            if (--left == 0) return;
        }
    }

    private void LeaveNow()
    {
        foreach (var id in removeIdPedestrians) Discard(id);
        removeIdPedestrians.Clear();
    }

    private void Discard(int id)
    {
        if (RemovePedestrianControl(id, out var model) is not { } status) return;
        poolManager.ReturnToPool(model);
        // He is gone for good, so his record can be used again.
        spareStatuses.Push(status);
    }

    /// <summary>From time to time somebody gets into a parked car and drives off.</summary>
    private void PutNpcInCar()
    {
        if (Time.Now <= putInCarTimer || managedPedestrians.Count == 0 || npcManager.IsMaxActiveNpcReached) return;
        putInCarTimer = Time.Now + FindCarForSitInterval;
        if (trafficManager.FindCarInTheWay() is >= 0 and var left && trafficManager.GetVehiclePositionAndRotation(left, out var road, out _)
            && FindHelper(road) is { } helper)
        {
            if (HandOver(helper.Status.NPCID, keepPose: false)) npcManager.PutNpcInCar(helper.Status.NPCID, left);
            return;
        }
        if (Chance.Next() > ChanceToPutInCar) return;
        var driver = Chance.Pick(managedPedestrians);
        for (var i = 0; i < Compared && !MayDrive(driver); i++) driver = Chance.Pick(managedPedestrians);
        if (!MayDrive(driver)) return;
        foreach (var car in trafficManager.GetParkedCarsForBoarding(driver.Info.GetName()))
        {
            if (!trafficManager.GetVehiclePositionAndRotation(car, out var place, out _)
                || Vector3.Distance(place, driver.Presenter.GetSourcePosition()) >= MaxDistanceToCar) continue;
            var id = driver.Status.NPCID;
            if (HandOver(id, keepPose: false)) npcManager.PutNpcInCar(id, car);
            return;
        }
    }

    /// <summary>Whether he can drive. People who push a trolley cannot: it does not fit into a car.</summary>
    private static bool MayDrive(PedestrianContainer pedestrian) => !pedestrian.IsGuard && pedestrian.Controller.HasFreeHands;

    /// <summary>The nearest person who could drive a car out of the way.</summary>
    private PedestrianContainer? FindHelper(Vector3 car)
    {
        var (best, nearest) = ((PedestrianContainer?)null, MaxDistanceToCar * 2);
        foreach (var pedestrian in managedPedestrians)
            if (MayDrive(pedestrian) && Vector3.Distance(pedestrian.GetInstancePosition(), car) is var distance && distance < nearest)
                (best, nearest) = (pedestrian, distance);
        return best;
    }
}
