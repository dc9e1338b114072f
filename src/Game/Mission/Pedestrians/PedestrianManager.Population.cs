using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>How people come and go: a little in each frame, and at most one look at the surroundings.</summary>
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

    private const float FindCarForSitInterval = 5, ChanceToPutInCar = 0.33f, MaxDistanceToCar = 15, MaxRunSpeed = 9;

    private readonly List<int> removeIdPedestrians = new(100), currentActiveSectors = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnMovedPoints = [], sectorsToSpawnStandardGuardPoints = [], sectorsToSpawnPriorityGuardPoints = [], sectorsToMovePoints = [];
    private readonly Dictionary<RoadPoint, float> validateTimes = [];
    private readonly List<RoadPoint> standardGuardPoints = [], priorityGuardPoints = [];
    private PedestrianManagerState currentState, nextState;
    private int currentTrySpawn, prioritySpawnCounter, standardSpawnCounter;
    private float transitionTime, guardTimer, putInCarTimer;

    private bool MaySpawnMore => LeavesRoomForDrivers && !npcGeneratorManager.MaxNpcInGameReached() && !npcManager.IsMaxActiveNpcReached;

    /// <summary>Or the streets would be empty where the pavements are full.</summary>
    private bool LeavesRoomForDrivers =>
        qualityManager.GetMaxNpcCount() - qualityManager.GetMaxMovingCarCount() is var room && (room <= 0 || managedPedestrians.Count < room);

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
                transitionTime -= Time.Delta;
                if (transitionTime <= 0) currentState = nextState;
                break;
            case PedestrianManagerState.Prepare:
                Prepare();
                currentState = PedestrianManagerState.ReadSectors;
                break;
            case PedestrianManagerState.ReadSectors:
                sectorManager.GetActiveSectors(currentActiveSectors);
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
                foreach (var id in removeIdPedestrians) Discard(id);
                currentState = PedestrianManagerState.PutNpcInCar;
                break;
            case PedestrianManagerState.PutNpcInCar:
                PutNpcInCar();
                (currentState, nextState, transitionTime) = (PedestrianManagerState.TimedTransition, PedestrianManagerState.ReadSectors, roundPause);
                break;
        }
    }

    private void Prepare()
    {
        foreach (var table in (Dictionary<int, List<RoadPoint>>[])[sectorsToSpawnMovedPoints, sectorsToSpawnStandardGuardPoints, sectorsToSpawnPriorityGuardPoints, sectorsToMovePoints])
            table.Clear();
        for (var i = 0; i < roadManager.GetCountRoadPoints(RoadMapType.Pedestrian); i++)
        {
            var point = roadManager.GetRoadPoint(i, RoadMapType.Pedestrian)!;
            var sector = sectorManager.GetSector(point.Point);
            if (point.Spawner)
                Add(!point.IsGuard ? sectorsToSpawnMovedPoints : point.Priority == SpawnPriority.Standard ? sectorsToSpawnStandardGuardPoints : sectorsToSpawnPriorityGuardPoints, point);
            Add(sectorsToMovePoints, point);

            void Add(Dictionary<int, List<RoadPoint>> table, RoadPoint added)
            {
                if (!table.TryGetValue(sector, out var points)) table[sector] = points = [];
                points.Add(added);
            }
        }
    }

    // ---- Guards ----

    /// <summary>Looks again which posts want somebody.</summary>
    private void SpawnGuardUpdate(bool force)
    {
        guardTimer -= Time.Delta;
        if (guardTimer >= 0 && !force) return;
        guardTimer = guardCheckTime;
        standardGuardPoints.Clear();
        priorityGuardPoints.Clear();
        var player = playerManager.GetPlayerPosition();
        foreach (var sector in currentActiveSectors)
        {
            if (sectorsToSpawnStandardGuardPoints.TryGetValue(sector, out var standard)) standardGuardPoints.AddRange(standard);
            if (!sectorsToSpawnPriorityGuardPoints.TryGetValue(sector, out var priority)) continue;
            foreach (var point in priority)
                if (!validateTimes.TryGetValue(point, out var until) || until < Time.Now)
                    (Vector3.Distance(point.Point, player) < point.PriorityDistance ? priorityGuardPoints : standardGuardPoints).Add(point);
        }
        prioritySpawnCounter = priorityGuardPoints.Count > 0 ? Chance.Range(0, priorityGuardPoints.Count) : 0;
        standardSpawnCounter = standardGuardPoints.Count > 0 ? Chance.Range(0, standardGuardPoints.Count) : 0;
    }

    private void ProcessSpawnGuard()
    {
        if (currentActiveSectors.Count == 0 || currentTrySpawn >= maxTrySpawnCount || priorityGuardPoints.Count + standardGuardPoints.Count == 0)
        {
            (currentTrySpawn, currentState) = (0, PedestrianManagerState.SpawnPedestrian);
            return;
        }
        // Those near the player stand there however many others there are.
        if (!TrySpawnGuard(priorityGuardPoints, ref prioritySpawnCounter, out var post, out var looked) && !looked && MaySpawnMore)
            TrySpawnGuard(standardGuardPoints, ref standardSpawnCounter, out post, out _);
        if (post is null)
        {
            currentTrySpawn++;
            return;
        }
        AddNewPedestrian(post, databaseManager.GetInfo<NPCInfo>(Chance.Pick(post.NPCsTypes!))).IsGuard = true;
        currentTrySpawn = 0;
    }

    /// <param name="looked">The surroundings of a post were looked at: enough for this frame.</param>
    private bool TrySpawnGuard(List<RoadPoint> posts, ref int counter, [NotNullWhen(true)] out RoadPoint? post, out bool looked)
    {
        (post, looked) = (null, false);
        for (var i = 0; i < posts.Count && !looked; i++)
        {
            counter %= posts.Count;
            if (!AvailableSpawn(posts[counter], out looked))
            {
                counter++;
                continue;
            }
            post = posts[counter];
            validateTimes[post] = Time.Now + prioritySpawnTimeout;
            posts.RemoveAt(counter);
        }
        return post is not null;
    }

    // ---- Passers-by ----

    private void ProcessSpawnPedestrian()
    {
        if (currentActiveSectors.Count > 0 && currentTrySpawn < maxTrySpawnCount && MaySpawnMore && !TrySpawnPedestrian())
        {
            currentTrySpawn++;
            return;
        }
        (currentTrySpawn, currentState) = (0, PedestrianManagerState.FindOldPedestrian);
    }

    private bool TrySpawnPedestrian()
    {
        if (!sectorsToSpawnMovedPoints.TryGetValue(sectorManager.RandomPrioritySector(), out var points)) return false;
        var point = Chance.Pick(points);
        if (!AvailableSpawn(point, out _) || !TryGetRandomNPCInfo(point.Point, out var type)) return false;
        AddNewPedestrian(point, type);
        return true;
    }

    private bool TryGetRandomNPCInfo(Vector3 place, [NotNullWhen(true)] out NPCInfo? type)
    {
        type = null;
        if (!policeManager.NeedSpawnPolicePedestrian(out var name) && !districtManager.TryGetPedestrianForPosition(place, out name)) return false;
        type = databaseManager.GetInfo<NPCInfo>(name);
        return true;
    }

    private bool AvailableSpawn(RoadPoint point, out bool looked)
    {
        looked = false;
        var distance = Vector3.Distance(playerManager.GetPlayerPosition(), point.Point);
        if (!spawnNPCRange.InRange(distance)) return false;
        if (!point.IsGuard)
            foreach (var other in managedPedestrians)
                if (Vector3.DistanceSquared(other.Presenter.GetTransform().Position, point.Point) < minDistanceBetweenNPCSpawn * minDistanceBetweenNPCSpawn) return false;
        looked = true;
        return !IsSeen(point.Point, distance) && Physics.IsFree(Form.Sphere(point.Point, checkSpawnCollisionRadius), new(checkSpawnLayer));
    }

    private bool IsSeen(Vector3 place, float distance)
    {
        var head = place + Vector3.UnitY * 1.7f;
        return distance < farEnough && cameraManager.IsInCameraFrustrum(head) && !Physics.Line(cameraManager.GetGameCameraPosition(), head, out _, new(sightLayer));
    }

    private PedestrianContainer AddNewPedestrian(RoadPoint point, NPCInfo type)
    {
        // People come the player's way, unless he rushes past.
        var next = GetNextPoint(point, playerManager.GetPlayerVelocity().Length() < MaxRunSpeed ? playerManager.GetPlayerPosition() : default);
        var turn = next is null ? point.IsGuard ? point.Rotation : Quaternion.Identity : Maths.LookRotation((next.Point - point.Point) with { Y = 0 });
        var made = Create(type, point.Point, turn);
        made.Controller.NextRoadPoint = point;
        return made;
    }

    private RoadPoint? GetNextPoint(RoadPoint point, Vector3 towards)
    {
        var (best, nearest) = ((RoadPoint?)null, float.MaxValue);
        foreach (var index in point.LinkedPointIndexes)
        {
            var linked = roadManager.GetRoadPoint(index, RoadMapType.Pedestrian)!;
            if (towards == default) return linked;
            var distance = Vector3.Distance(linked.Point, towards);
            if (distance < nearest) (best, nearest) = (linked, distance);
        }
        return best;
    }

    // ---- Leaving ----

    private void FindOldPedestrian()
    {
        removeIdPedestrians.Clear();
        var crowded = npcManager.IsMaxActiveNpcReached;
        foreach (var pedestrian in managedPedestrians)
        {
            var place = pedestrian.GetInstancePosition();
            if (!sectorManager.IsInActiveSector(place))
            {
                removeIdPedestrians.Add(pedestrian.Status.NPCID);
                return;
            }
            if (crowded && !pedestrian.IsGuard && !cameraManager.IsInCameraFrustrum(place) && Vector3.Distance(place, playerManager.GetPlayerPosition()) > spawnNPCRange.minValue)
                removeIdPedestrians.Add(pedestrian.Status.NPCID);
        }
    }

    private void Discard(int id)
    {
        RemovePedestrianControl(id, out var model);
        if (model is not null) poolManager.ReturnToPool(model);
    }

    /// <summary>Now and then somebody unlocks his car and drives off.</summary>
    private void PutNpcInCar()
    {
        if (Time.Now <= putInCarTimer || managedPedestrians.Count == 0 || npcManager.IsMaxActiveNpcReached) return;
        putInCarTimer = Time.Now + FindCarForSitInterval;
        var driver = Chance.Pick(managedPedestrians);
        if (Chance.Next() > ChanceToPutInCar || driver.IsGuard) return;
        foreach (var car in trafficManager.GetParkedCarsForBoarding(driver.Info.GetName()))
        {
            if (!trafficManager.GetVehiclePositionAndRotation(car, out var place, out _) || Vector3.Distance(place, driver.Presenter.GetSourcePosition()) >= MaxDistanceToCar) continue;
            var id = driver.Status.NPCID;
            if (HandOver(id, keepPose: false)) npcManager.PutNpcInCar(id, car);
            return;
        }
    }
}
