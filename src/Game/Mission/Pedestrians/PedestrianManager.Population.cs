/*
 * Keeps the streets around the player peopled through a state machine that does one step per call
 * of HandleStateMachine. After a location has loaded, Prepare sorts the road points by sector;
 * then each round reads the active sectors, mans guard posts, adds a passer-by, picks and removes
 * those no longer wanted, perhaps puts somebody in a parked car, and pauses. NoticeArrival works
 * beside this cycle: after a jump of the player it fills the new place with many tries at once.
 * Both paths share the sector lists, the post lists and the spawn tests, and both need the tables
 * that Prepare fills.
 */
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

    private const int UsualCrew = 2;

    /// <summary>Metres that people may fall behind before others take their places; and metres to the last who stays behind the player's back.</summary>
    private const float Lag = 3, Behind = 38;

    /// <summary>From the street nobody sees who sits on a roof.</summary>
    private const float OutOfSightAbove = 8;

    /// <summary>Of those who come, so many come into the player's sight. The last places are for them alone.</summary>
    private const float ShareWhoCome = 0.75f, ShareOfAnybody = 0.7f;

    /// <summary>How many corners are looked at to find one round which somebody can come.</summary>
    private const int Corners = 8;

    /// <summary>Where there is a free view, so many metres more count.</summary>
    private const float OpenRing = 40;

    private const float FindCarForSitInterval = 5, ChanceToPutInCar = 0.33f, MaxDistanceToCar = 15, MaxRunSpeed = 9, HeadHeight = 1.7f, Elbowroom = 1.5f;

    /// <summary>Nobody gets so far in a frame.</summary>
    private const float JumpDistance = 60;

    /// <summary>Tries in a frame while the streets of a new place fill.</summary>
    private const int ArrivalTries = 16;

    /// <summary>Seconds that the streets of a new place may take to be there.</summary>
    private const float Patience = 3;

    private readonly List<int> removeIdPedestrians = new(100), currentActiveSectors = [], sectorsInReach = [];
    /// <summary>
    /// Keyed by sector. Prepare makes an entry only when it has a point to put in, so a list found
    /// here is not empty and can be drawn from without a check.
    /// </summary>
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnMovedPoints = [], sectorsToSpawnStandardGuardPoints = [], sectorsToSpawnPriorityGuardPoints = [], sectorsToMovePoints = [];
    /// <summary>
    /// For each post, the time until which it counts as recently manned; SpawnGuardUpdate asks this
    /// of priority posts alone.
    /// </summary>
    private readonly Dictionary<RoadPoint, float> validateTimes = [];
    private readonly List<RoadPoint> standardGuardPoints = [], priorityGuardPoints = [];
    private PedestrianManagerState currentState, nextState;
    /// <summary>
    /// currentTrySpawn counts misses and is shared by the guard and passer-by steps, so each sets
    /// it back to 0 on leaving. The other two remember where in the post lists the search goes on.
    /// </summary>
    private int currentTrySpawn, prioritySpawnCounter, standardSpawnCounter;
    /// <summary>
    /// transitionTime and guardTimer are seconds left and count down; putInCarTimer and
    /// arrivedUntil are points in game time to compare with Time.Now.
    /// </summary>
    private float transitionTime, guardTimer, putInCarTimer, arrivedUntil;
    private bool hasStreets;
    private Vector3 lastPlayerPosition;
    private SkyView? sky;

    private bool HasJustArrived => Time.Now < arrivedUntil;

    /// <summary>Metres from the player to the last of those who matter to him.</summary>
    private float Reach => spawnNPCRange.maxValue + playerManager.GetPlayerVelocity().Length() * foresight;

    private bool MaySpawn(bool guard) => !IsFull(guard) && !npcGeneratorManager.MaxNpcInGameReached() && !npcManager.IsMaxActiveNpcReached;

    /// <summary>Drivers need places, too, or the streets would be empty where the pavements are full; and posts must not take those of walkers.</summary>
    private bool IsFull(bool guard) => IsFull(guard, 1);
    private bool IsAlmostFull => IsFull(guard: false, ShareOfAnybody);

    private bool IsFull(bool guard, float share)
    {
        // With 60 people and 15 moving cars allowed, 60 − 15 × 2 leaves 30 places. At a
        // shareOfGuards of 0.2, guards are full at 6 and walkers at 24; IsAlmostFull takes 0.7 of
        // the 30, so it holds from 17 walkers on.
        var room = (qualityManager.GetMaxNpcCount() - qualityManager.GetMaxMovingCarCount() * UsualCrew) * share;
        // No places left after the drivers means no limit from here, so MaySpawn then rests on its
        // other two tests.
        if (room <= 0) return false;
        // A share of 1 or more ends the split: guards and walkers are counted together against one
        // limit.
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

    /// <summary>
    /// Forgetting the times lets priority posts be offered again without waiting for their timeout.
    /// </summary>
    private void OnPlayerResurrect(PlayerEventParametrs _) => validateTimes.Clear();

    private void HandleStateMachine()
    {
        switch (currentState)
        {
            case PedestrianManagerState.TimedTransition:
                // Divided so that stepsPerFrame calls in a frame take off one frame's time: with 4
                // steps, each takes a quarter of Time.Delta.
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
                // The ids were gathered in the step before, so the walk through managedPedestrians
                // is over by the time anybody is taken out.
                foreach (var id in removeIdPedestrians) Discard(id);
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
        // A jump opens a window of arrivalTime plus Patience, as the streets may not be there yet.
        // Once a sector is in reach, the window is set anew to arrivalTime from that moment: with
        // an arrivalTime of 2 it would end after 5 seconds, but streets found after 1 second make
        // it end after 3.
        if (Vector3.DistanceSquared(here, lastPlayerPosition) > JumpDistance * JumpDistance) (arrivedUntil, hasStreets) = (Time.Now + arrivalTime + Patience, false);
        lastPlayerPosition = here;
        // In these two states the sector tables are not ready to be read.
        if (!HasJustArrived || currentState is PedestrianManagerState.Inactive or PedestrianManagerState.Prepare) return;
        ReadSectors();
        if (!hasStreets && sectorsInReach.Count > 0) (arrivedUntil, hasStreets) = (Time.Now + arrivalTime, true);
        SpawnGuardUpdate(force: true);
        for (var i = 0; i < ArrivalTries && MaySpawn(guard: true); i++) TryManPost();
        for (var i = 0; i < ArrivalTries && sectorsInReach.Count > 0 && MaySpawn(guard: false); i++) TrySpawnPedestrian();
    }

    private void ReadSectors()
    {
        sectorManager.GetActiveSectors(currentActiveSectors);
        sectorsInReach.Clear();
        // The wider of two ranges, measured to the sector's centre, is only a first sieve;
        // AvailableSpawn checks the distance of the point itself.
        var (player, reach) = (playerManager.GetPlayerPosition(), MathF.Max(Reach, farEnough + OpenRing));
        foreach (var sector in currentActiveSectors)
            if (sectorsToSpawnMovedPoints.ContainsKey(sector) && Vector3.DistanceSquared(sectorManager.GetSectorCenter(sector), player) < reach * reach) sectorsInReach.Add(sector);
    }

    private void Prepare()
    {
        sky = World.Scenes.Find<SkyView>();
        arrivedUntil = Time.Now + arrivalTime;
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
        // Without a sky it counts as noon. Repeat brings a running hour into the day, so 25.5
        // becomes 1.5.
        var hour = sky is { IsAlive: true } ? Maths.Repeat(sky.Hour, 24) : 12;
        foreach (var sector in currentActiveSectors)
        {
            if (sectorsToSpawnStandardGuardPoints.TryGetValue(sector, out var standard))
                foreach (var point in standard)
                    if (point.Hours.InRange(hour) && point.Point.Y < player.Y + OutOfSightAbove) standardGuardPoints.Add(point);
            if (!sectorsToSpawnPriorityGuardPoints.TryGetValue(sector, out var priority)) continue;
            // A priority post waits until its time in validateTimes is over. Near the player it
            // goes into the preferred list, beyond its PriorityDistance it queues with the
            // standard ones, and unlike those it is not held back by height.
            foreach (var point in priority)
                if (point.Hours.InRange(hour) && (!validateTimes.TryGetValue(point, out var until) || until < Time.Now))
                    (Vector3.Distance(point.Point, player) < point.PriorityDistance ? priorityGuardPoints : standardGuardPoints).Add(point);
        }
        prioritySpawnCounter = priorityGuardPoints.Count > 0 ? Chance.Range(0, priorityGuardPoints.Count) : 0;
        standardSpawnCounter = standardGuardPoints.Count > 0 ? Chance.Range(0, standardGuardPoints.Count) : 0;
    }

    private void ProcessSpawnGuard()
    {
        // The step ends when nothing is left to man or after maxTrySpawnCount misses in a row; a
        // success sets the count back and has taken its post off the list.
        if (currentActiveSectors.Count == 0 || currentTrySpawn >= maxTrySpawnCount || priorityGuardPoints.Count + standardGuardPoints.Count == 0)
        {
            (currentTrySpawn, currentState) = (0, PedestrianManagerState.SpawnPedestrian);
            return;
        }
        if (TryManPost()) currentTrySpawn = 0;
        else currentTrySpawn++;
    }

    /// <summary>
    /// Priority posts are tried without asking MaySpawn here. Standard posts get their turn only if
    /// none was found there, no surroundings have been looked at yet and there is room.
    /// </summary>
    private bool TryManPost()
    {
        // Those near the player stand there however many others there are.
        if (!TrySpawnGuard(priorityGuardPoints, ref prioritySpawnCounter, out var post, out var looked) && !looked && MaySpawn(guard: true))
            TrySpawnGuard(standardGuardPoints, ref standardSpawnCounter, out post, out _);
        if (post is null || TypeFor(post) is not { } type) return false;
        var guard = AddNewPedestrian(post, type);
        (guard.IsGuard, guard.IsPassingTime) = (true, post.Priority == SpawnPriority.Standard);
        return true;
    }

    private NPCInfo? TypeFor(RoadPoint post) => post.NPCsTypes is { } types ? databaseManager.GetInfo<NPCInfo>(Chance.Pick(types)) : NextInDistrict(post.Point);

    /// <param name="looked">The surroundings of a post were looked at: enough for this frame.</param>
    private bool TrySpawnGuard(List<RoadPoint> posts, ref int counter, [NotNullWhen(true)] out RoadPoint? post, out bool looked)
    {
        (post, looked) = (null, false);
        for (var i = 0; i < posts.Count && !looked; i++)
        {
            // The list may have shrunk since the last call, so the counter is wrapped before use.
            // It moves on after a refusal, so the next search begins with the following post.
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
        // Only a miss stays in this step. One success ends it, as do maxTrySpawnCount misses or a
        // lack of room, so a round adds at most one passer-by here.
        if (currentActiveSectors.Count > 0 && currentTrySpawn < maxTrySpawnCount && MaySpawn(guard: false) && !TrySpawnPedestrian())
        {
            currentTrySpawn++;
            return;
        }
        (currentTrySpawn, currentState) = (0, PedestrianManagerState.FindOldPedestrian);
    }

    private bool TrySpawnPedestrian()
    {
        if (sectorsInReach.Count == 0) return false;
        var points = sectorsToSpawnMovedPoints[NextSector()];
        var (point, next) = (Chance.Pick(points), (RoadPoint?)null);
        // Whoever is made under this condition must be able to walk into view. Once IsAlmostFull
        // holds, that is demanded of everybody; before that, of about three in four.
        if (farEnough > 0 && (IsAlmostFull || Chance.Next() < ShareWhoCome))
        {
            for (var i = 0; i < Corners && next is null; i++) next = WayIntoSight(point = Chance.Pick(points));
            if (next is null || !IsOpenTo(next.Point)) return false;
        }
        if (!AvailableSpawn(point, out _) || NextInDistrict(point.Point) is not { } type) return false;
        var made = AddNewPedestrian(point, type);
        if (next is not null) made.Controller.NextRoadPoint = next;
        return true;
    }

    /// <summary>Whoever comes round the nearest corner fills the player's own street, and not the one behind it.</summary>
    private RoadPoint? WayIntoSight(RoadPoint point)
    {
        foreach (var index in point.LinkedPointIndexes)
            if (roadManager.GetRoadPoint(index, RoadMapType.Pedestrian) is { } next && Matters(next.Point)) return next;
        return null;
    }

    /// <summary>One of the nearer ones, if that is wanted.</summary>
    private int NextSector()
    {
        var sector = sectorManager.RandomPrioritySector();
        // The result comes from sectorsInReach either way, and ReadSectors admits only sectors
        // with spawn points for walkers, so the caller can index that table directly.
        if (!sectorsInReach.Contains(sector)) sector = Chance.Pick(sectorsInReach);
        var player = playerManager.GetPlayerPosition();
        // Each further draw wins only if it is nearer, so more draws pull the choice towards the
        // player. After an arrival the full preferenceForNear draws are made, otherwise a random
        // number from 0 up to it.
        for (var i = HasJustArrived ? preferenceForNear : Chance.Range(0, preferenceForNear + 1); i > 0; i--)
            if (Chance.Pick(sectorsInReach) is var other && Distance(other) < Distance(sector)) sector = other;
        return sector;

        float Distance(int one) => Vector3.DistanceSquared(sectorManager.GetSectorCenter(one), player);
    }

    private NPCInfo? NextInDistrict(Vector3 place) =>
        policeManager.NeedSpawnPolicePedestrian(out var name) || districtManager.TryGetPedestrianForPosition(place, out name) ? databaseManager.GetInfo<NPCInfo>(name) : null;

    private bool AvailableSpawn(RoadPoint point, out bool looked)
    {
        looked = false;
        var distance = Vector3.Distance(playerManager.GetPlayerPosition(), point.Point);
        // Tests without physics come first, and looked stays false when they refuse, so
        // TrySpawnGuard may go on to another post in the same call.
        if (distance < spawnNPCRange.minValue || distance > (farEnough > 0 ? farEnough + OpenRing : Reach)) return false;
        if (!point.IsGuard)
            foreach (var other in managedPedestrians)
                if (Vector3.DistanceSquared(other.Presenter.GetTransform().Position, point.Point) < minDistanceBetweenNPCSpawn * minDistanceBetweenNPCSpawn) return false;
        looked = true;
        // IsDiscreet passes everything if farEnough is 0 or the player has just arrived.
        // Otherwise, with a farEnough of 60 and a Reach of 50, a place at 40 must be hidden, and
        // one at 70 may be open but has to be within the camera's picture.
        return IsDiscreet(point.Point, distance) && (point.IsGuard
            ? Physics.IsFree(Form.Sphere(point.Point + Vector3.UnitY, checkGuardRadius), new(checkGuardLayer))
            : Physics.IsFree(Form.Sphere(point.Point, checkSpawnCollisionRadius), new(checkSpawnLayer)));
    }

    /// <summary>People come from where nobody looks, or from afar.</summary>
    private bool IsDiscreet(Vector3 place, float distance) =>
        farEnough <= 0 || HasJustArrived || (distance >= farEnough || IsHidden(place)) && (distance <= Reach || Matters(place));

    /// <summary>Farther away the player will only meet whoever is where he looks.</summary>
    private bool Matters(Vector3 place) => cameraManager.IsInCameraFrustrum(place + Vector3.UnitY * HeadHeight);

    private bool IsSeen(Vector3 place) => cameraManager.IsInCameraFrustrum(place + Vector3.UnitY * HeadHeight) && IsOpenTo(place);

    /// <summary>Behind the player or behind houses, and for more than a step: neither a post nor the edge of the picture hides anybody.</summary>
    private bool IsHidden(Vector3 place)
    {
        // A level step of Elbowroom across the line of sight. The place and the points 1.5 to
        // either side must all be unseen.
        var aside = Maths.Normalise(Vector3.Cross(place - cameraManager.GetGameCameraPosition(), Vector3.UnitY)) * Elbowroom;
        return !IsSeen(place) && !IsSeen(place + aside) && !IsSeen(place - aside);
    }

    private bool IsOpenTo(Vector3 place) => !Physics.Line(cameraManager.GetGameCameraPosition(), place + Vector3.UnitY * HeadHeight, out _, new(sightLayer));

    private PedestrianContainer AddNewPedestrian(RoadPoint point, NPCInfo type)
    {
        // People come the player's way, unless he rushes past.
        var next = GetNextPoint(point, playerManager.GetPlayerVelocity().Length() < MaxRunSpeed ? playerManager.GetPlayerPosition() : default);
        // The post's own rotation counts only where there is no linked point to face. Height is
        // dropped so that nobody leans on a slope.
        var turn = next is null ? point.IsGuard ? point.Rotation : Quaternion.Identity : Maths.LookRotation((next.Point - point.Point) with { Y = 0 });
        var made = Create(type, point.Point, turn, point.AnimationSet);
        // Whoever has nowhere to go does not mind what stands before him.
        if (point.LinkedPointIndexes.Count > 0) made.Controller.NextRoadPoint = point;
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
        var player = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
        {
            var place = pedestrian.GetInstancePosition();
            if (!sectorManager.IsInActiveSector(place))
            {
                removeIdPedestrians.Add(pedestrian.Status.NPCID);
                // Normally the first one found outside the active sectors ends the search, and
                // MakeRoom is left for a later round; after an arrival all of them are gathered at
                // once.
                if (HasJustArrived) continue;
                return;
            }
            if (crowded && !pedestrian.IsGuard && !cameraManager.IsInCameraFrustrum(place) && Vector3.Distance(place, player) > spawnNPCRange.minValue)
                removeIdPedestrians.Add(pedestrian.Status.NPCID);
        }
        if (crowded) return;
        MakeRoom(guards: false);
        MakeRoom(guards: true);
    }

    /// <summary>Where everybody is that may be, one out of the player's sight makes room for somebody whom he will meet.</summary>
    private void MakeRoom(bool guards)
    {
        if (!IsFull(guards)) return;
        // Lag keeps a gap between coming and going: with a Reach of 50 somebody has to be beyond
        // 53 to be drawn, so newcomers at the edge are not taken away at once.
        var (player, reach, drawn, count) = (playerManager.GetPlayerPosition(), farEnough > 0 ? Behind : Reach + Lag, (PedestrianContainer?)null, 0);
        foreach (var pedestrian in managedPedestrians)
        {
            // Of the guards only those passing time can be drawn, which TryManPost sets for
            // standard posts and not for priority ones.
            if (pedestrian.IsGuard != guards || guards && !pedestrian.IsPassingTime) continue;
            // Draws evenly in one pass: the first candidate is taken, the second replaces him with
            // a chance of 1 in 2, the third with 1 in 3, so of three each ends up with a third.
            if (Vector3.DistanceSquared(pedestrian.GetInstancePosition(), player) > reach * reach && Chance.Range(0, ++count) == 0) drawn = pedestrian;
        }
        // Sight is tested for the one drawn alone, which saves rays; if he can be seen, nobody of
        // this group goes this round.
        if (drawn is not null && IsOutOfSight(drawn)) removeIdPedestrians.Add(drawn.Status.NPCID);
    }

    private bool IsOutOfSight(PedestrianContainer pedestrian)
    {
        var place = pedestrian.GetInstancePosition();
        return farEnough > 0 ? IsHidden(place) && !(pedestrian.Controller.NextRoadPoint is { } next && IsSeen(next.Point)) : !Matters(place);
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
        // Set before the roll, so a failed chance or a drawn guard also uses up the 5 seconds.
        putInCarTimer = Time.Now + FindCarForSitInterval;
        var driver = Chance.Pick(managedPedestrians);
        if (Chance.Next() > ChanceToPutInCar || driver.IsGuard) return;
        foreach (var car in trafficManager.GetParkedCarsForBoarding(driver.Info.GetName()))
        {
            // The first car nearer than 15 is the only one tried, whether or not HandOver
            // succeeds.
            if (!trafficManager.GetVehiclePositionAndRotation(car, out var place, out _) || Vector3.Distance(place, driver.Presenter.GetSourcePosition()) >= MaxDistanceToCar) continue;
            var id = driver.Status.NPCID;
            if (HandOver(id, keepPose: false)) npcManager.PutNpcInCar(id, car);
            return;
        }
    }
}
