using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>People who stand, sit or lie somewhere: guards, and all who have time.</summary>
public sealed partial class PedestrianManager
{
    /// <summary>From the street nobody sees who sits on a roof.</summary>
    private const float OutOfSightAbove = 8;

    /// <summary>Metres above the ground, of who sits and of what he sits on.</summary>
    private const float SeatedShoulder = 1, LowestSeat = 0.3f;

    /// <summary>Seconds between two looks at whether they still have one.</summary>
    private const float SeatTime = 0.2f;

    /// <summary>Metres between two who belong together.</summary>
    private const float TalkingDistance = 1.9f;

    /// <summary>Metres before somebody who walks in which nobody takes his stand.</summary>
    private const float RoomToPass = 3;

    /// <summary>How officers stand and walk in their siesta, and its hours.</summary>
    [SelectiveString("PedestrianAnimationSet")] internal string? sleepingSet;
    internal RangedFloat siesta;

    private readonly Dictionary<RoadPoint, float> validateTimes = [];
    private readonly List<RoadPoint> standardGuardPoints = [], priorityGuardPoints = [];
    private int prioritySpawnCounter;
    private float guardTimer, seatTimer;

    /// <summary>Looks again which posts want somebody.</summary>
    private void SpawnGuardUpdate(bool force)
    {
        guardTimer -= Time.Delta;
        if (guardTimer >= 0 && !force) return;
        guardTimer = guardCheckTime;
        // The city comes later than those who walk in it, and until then the menu's sky is the only one.
        sky = World.Scenes.Find<SkyView>();
        standardGuardPoints.Clear();
        priorityGuardPoints.Clear();
        var player = playerManager.GetPlayerPosition();
        var hour = Hour;
        foreach (var sector in currentActiveSectors)
        {
            if (sectorsToSpawnStandardGuardPoints.TryGetValue(sector, out var standard))
                foreach (var point in standard)
                    if (Matters(point.Point) && !IsShunned(point.Point) && point.Hours.InRange(hour) && point.Point.Y < player.Y + OutOfSightAbove) standardGuardPoints.Add(point);
            if (!sectorsToSpawnPriorityGuardPoints.TryGetValue(sector, out var priority)) continue;
            foreach (var point in priority)
            {
                if (!point.Hours.InRange(hour) || validateTimes.TryGetValue(point, out var until) && until >= Time.Now) continue;
                if (Vector3.Distance(point.Point, player) < point.PriorityDistance) priorityGuardPoints.Add(point);
                else if (Matters(point.Point)) standardGuardPoints.Add(point);
            }
        }
        prioritySpawnCounter = priorityGuardPoints.Count > 0 ? Chance.Range(0, priorityGuardPoints.Count) : 0;
    }

    /// <summary>People get up when their bench has been knocked away.</summary>
    private void RiseFromLostSeats()
    {
        if ((seatTimer -= Time.Delta) > 0) return;
        seatTimer = SeatTime;
        var player = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
            // Far away even benches may be put away.
            if (pedestrian.IsSeated && Vector3.DistanceSquared(pedestrian.GetInstancePosition(), player) < ShadowDistance * ShadowDistance
                && !HasSeat(pedestrian.GetInstancePosition()) && !alarmed.Contains(pedestrian.GetInstanceID())) alarmed.Enqueue(pedestrian.GetInstanceID());
    }

    private float Hour => sky is { IsAlive: true } ? Maths.Repeat(sky.Hour, 24) : 12;

    /// <summary>Whether he is an officer while the police see nothing.</summary>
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
        // Those near the player stand there however many others there are.
        if (!TrySpawnGuard(out var post, out var looked) && !looked && standardGuardPoints.Count > 0 && MaySpawn(guard: true)) post = DrawPost();
        if (post is null || !Man(post)) return false;
        // Pairs come at once, so that none of the two talks to himself.
        for (var i = standardGuardPoints.Count - 1; i >= 0 && post.Priority == SpawnPriority.Standard; i--)
        {
            var other = standardGuardPoints[i];
            if (!BelongTogether(post, other)) continue;
            standardGuardPoints.RemoveAt(i);
            if (IsFree(other)) Man(other);
        }
        return true;
    }

    private static bool BelongTogether(RoadPoint one, RoadPoint other) => Vector3.DistanceSquared(one.Point, other.Point) < TalkingDistance * TalkingDistance;

    private bool Man(RoadPoint post)
    {
        if (TypeFor(post) is not { } type) return false;
        var guard = Create(type, post.Point, post.Rotation, post.AnimationSet);
        (guard.IsGuard, guard.IsPassingTime, guard.Post) = (true, post.Priority == SpawnPriority.Standard, guard.Controller.CanWalk ? post.Point : null);
        guard.IsSeated = post.IsSeat;
        return true;
    }

    private NPCInfo? TypeFor(RoadPoint post) => post.NPCsTypes is { } types ? databaseManager.GetInfo<NPCInfo>(Chance.Pick(types)) : NextInDistrict(post.Point);

    private bool IsFree(RoadPoint post) => RoomAround(post.Point) > StandingRoom && (!post.IsSeat || HasSeat(post.Point)) && Physics.IsFree(Form.Sphere(post.Point + Vector3.UnitY, checkGuardRadius), new(checkGuardLayer));

    /// <summary>People who come along see a way round only from some steps away.</summary>
    private bool IsInSomebodysWay(Vector3 place)
    {
        foreach (var other in managedPedestrians)
            if (!other.IsGuard && place - other.GetInstancePosition() is var way && way.LengthSquared() < RoomToPass * RoomToPass && Vector3.Dot(way, other.Controller.Forward) > 0) return true;
        return false;
    }

    private bool HasSeat(Vector3 place) => Physics.Ray(place + Vector3.UnitY * SeatedShoulder, -Vector3.UnitY, SeatedShoulder - LowestSeat, out _, new(groundLayerMask));

    /// <param name="looked">The surroundings of a post were looked at: enough for this frame.</param>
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

    /// <summary>Any post where somebody can turn up now, but rather one in the player's own street.</summary>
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
        foreach (var other in standardGuardPoints)
            if (BelongTogether(post, other) && !IsDiscreet(other.Point)) return null;
        return IsFree(post) && !IsInSomebodysWay(post.Point) ? post : null;
    }
}
