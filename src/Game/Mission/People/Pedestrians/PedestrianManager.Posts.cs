using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>People who stand, sit or lie at a post: guards, and others who pass the time there.</summary>
public sealed partial class PedestrianManager
{
    /// <summary>Metres above the player at which a post on a roof cannot be seen from the street.</summary>
    private const float OutOfSightAbove = 8;

    /// <summary>Metres above the ground, to look for a seat.</summary>
    private const float
        SeatedShoulder = 1, // the shoulders of somebody who sits
        LowestSeat = 0.3f;

    /// <summary>Seconds between two checks whether people still have a seat.</summary>
    private const float SeatTime = 0.2f;

    /// <summary>Metres before a walker within which nobody appears at a post.</summary>
    private const float RoomToPass = 3;

    /// <summary>The animation set for officers during their siesta, and the hours of the siesta.</summary>
    [SelectiveString("PedestrianAnimationSet")] internal string? sleepingSet;
    internal RangedFloat siesta;

    private readonly Dictionary<RoadPoint, float> validateTimes = [];
    private readonly List<RoadPoint> standardGuardPoints = [], priorityGuardPoints = [];
    private int prioritySpawnCounter;
    private float guardTimer, seatTimer;

    /// <summary>Finds the posts that need somebody.</summary>
    private void SpawnGuardUpdate(bool force)
    {
        guardTimer -= Time.Delta;
        if (guardTimer >= 0 && !force) return;
        guardTimer = guardCheckTime;
        // Looked up each time, because the city with its sky is loaded after this manager.
        sky = World.Scenes.Find<SkyView>();
        standardGuardPoints.Clear();
        priorityGuardPoints.Clear();
        var player = playerManager.GetPlayerPosition();
        foreach (var sector in currentActiveSectors)
        {
            if (sectorsToSpawnStandardGuardPoints.TryGetValue(sector, out var standard))
                foreach (var point in standard)
                    if (Matters(point.Point) && point.Point.Y < player.Y + OutOfSightAbove)
                        standardGuardPoints.Add(point);
            if (!sectorsToSpawnPriorityGuardPoints.TryGetValue(sector, out var priority)) continue;
            foreach (var point in priority)
            {
                if (validateTimes.TryGetValue(point, out var until) && until >= Time.Now) continue;
                if (Vector3.Distance(point.Point, player) < point.PriorityDistance) priorityGuardPoints.Add(point);
                else if (Matters(point.Point)) standardGuardPoints.Add(point);
            }
        }
        prioritySpawnCounter = priorityGuardPoints.Count > 0 ? Chance.Range(0, priorityGuardPoints.Count) : 0;
    }

    /// <summary>Makes people get up when their bench was knocked away.</summary>
    private void RiseFromLostSeats()
    {
        if ((seatTimer -= Time.Delta) > 0) return;
        seatTimer = SeatTime;
        var player = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
            // Far from the player benches may be hidden, so only near ones are checked.
            if (pedestrian.IsSeated && Vector3.DistanceSquared(pedestrian.GetInstancePosition(), player) < ShadowDistance * ShadowDistance
                && !HasSeat(pedestrian.GetInstancePosition()) && !alarmed.Contains(pedestrian.GetInstanceID())) alarmed.Enqueue(pedestrian.GetInstanceID());
    }

    private float Hour => sky is { IsAlive: true } ? Maths.Repeat(sky.Hour, 24) : 12;

    /// <summary>Whether he is an officer while the police ignore everything.</summary>
    private bool LooksAway(PedestrianContainer pedestrian) => policeManager.LooksAway && pedestrian.Info.Fraction == FractionType.Police;

    private void KeepSiesta()
    {
        if (sleepingSet is null) return;
        var areAsleep = policeManager.LooksAway && siesta.InRange(Hour);
        foreach (var pedestrian in managedPedestrians)
        {
            if (pedestrian.Controller.IsAsleep == areAsleep || pedestrian.Info.Fraction != FractionType.Police) continue;
            if (areAsleep) pedestrian.Controller.FallAsleep(databaseManager.GetInfo<PedestrianAnimationSetInfo>(sleepingSet));
            else pedestrian.Controller.WakeUp();
        }
    }

    private void ProcessSpawnGuard()
    {
        if (currentActiveSectors.Count == 0 || currentTrySpawn >= maxTrySpawnCount || priorityGuardPoints.Count + standardGuardPoints.Count == 0)
        {
            (currentTrySpawn, currentState) = (0, PedestrianManagerState.SpawnPedestrian);
            return;
        }
        if (TryManPost()) currentTrySpawn = 0;
        else currentTrySpawn++;
    }

    private bool TryManPost()
    {
        // Important posts near the player are filled even if there are enough people.
        if (!TrySpawnGuard(out var post, out var looked) && !looked && standardGuardPoints.Count > 0 && MaySpawn(guard: true)) post = DrawPost();
        return post is not null && Man(post);
    }

    private bool Man(RoadPoint post)
    {
        if (TypeFor(post) is not { } type) return false;
        var guard = Create(type, post.Point, post.Rotation, post.AnimationSet);
        (guard.IsGuard, guard.IsPassingTime, guard.Post) = (true, post.Priority == SpawnPriority.Standard, guard.Controller.CanWalk ? post.Point : null);
        guard.IsSeated = post.IsSeat;
        return true;
    }

    private NPCInfo? TypeFor(RoadPoint post) => post.NPCsTypes is { } types ? databaseManager.GetInfo<NPCInfo>(Chance.Pick(types)) : NextInDistrict(post.Point);

    private bool IsFree(RoadPoint post) => RoomAround(post.Point) > StandingRoom && (!post.IsSeat || HasSeat(post.Point))
        && Physics.IsFree(Form.Sphere(post.Point + Vector3.UnitY, checkGuardRadius), new(checkGuardLayer));

    /// <summary>Whether a walker is about to pass there and could not go round somebody in time.</summary>
    private bool IsInSomebodysWay(Vector3 place)
    {
        foreach (var other in managedPedestrians)
            if (!other.IsGuard && place - other.GetInstancePosition() is var way && way.LengthSquared() < RoomToPass * RoomToPass
                && Vector3.Dot(way, other.Controller.Forward) > 0) return true;
        return false;
    }

    private bool HasSeat(Vector3 place) =>
        Physics.Ray(place + Vector3.UnitY * SeatedShoulder, -Vector3.UnitY, SeatedShoulder - LowestSeat, out _, new(groundLayerMask));

    /// <param name="looked">Whether a post has been checked for onlookers. One check is enough for a frame.</param>
    private bool TrySpawnGuard([NotNullWhen(true)] out RoadPoint? post, out bool looked)
    {
        (post, looked) = (null, false);
        for (var i = 0; i < priorityGuardPoints.Count && !looked; i++)
        {
            prioritySpawnCounter %= priorityGuardPoints.Count;
            var next = priorityGuardPoints[prioritySpawnCounter];
            looked = IsDiscreet(next.Point);
            if (!looked || !IsFree(next))
            {
                prioritySpawnCounter++;
                continue;
            }
            post = next;
            validateTimes[post] = Time.Now + prioritySpawnTimeout;
            priorityGuardPoints.RemoveAt(prioritySpawnCounter);
        }
        return post is not null;
    }

    /// <summary>A random post at which somebody can appear now. Posts in the player's own street are preferred.</summary>
    private RoadPoint? DrawPost()
    {
        var drawn = -1;
        for (var i = 0; i < Compared; i++)
        {
            var other = Chance.Range(0, standardGuardPoints.Count);
            if (!IsDiscreet(standardGuardPoints[other].Point)) continue;
            drawn = other;
            if (farEnough <= 0 || IsInStreet(standardGuardPoints[other].Point)) break;
        }
        if (drawn < 0) return null;
        var post = standardGuardPoints[drawn];
        standardGuardPoints.RemoveAt(drawn);
        return IsFree(post) && !IsInSomebodysWay(post.Point) ? post : null;
    }
}
