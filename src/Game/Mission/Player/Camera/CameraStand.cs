namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the camera a free place behind a target, for one mode, and the same place at any frame rate.</summary>
/// <param name="growTime">Seconds that it takes to go most of the way back after a wall.</param>
/// <param name="passes">Whether it waits with that until the wall lies well behind, since another one may follow.</param>
internal sealed class CameraStand(CameraBehaviourReferences references, float growTime = 0.3f, bool passes = false)
{
    /// <summary>The metres of free way after which a row of walls is over, and the seconds after which it is so for who hardly moves.</summary>
    private const float LongestGap = 7, LongestWait = 2.5f;

    /// <summary>One of them leaves hardly more room than the other, as a share of all there is.</summary>
    private const float Alike = 0.1f;

    /// <summary>
    /// The share of the room below which one sees hardly more than a roof. Then the camera stays at its wall when he drives off, until there is room.
    /// </summary>
    private const float Pressed = 0.65f;

    private const float AsideTime = 0.12f;

    /// <summary>How fast it comes nearer, in metres a second, as long as the way from the target to where it was stays free.</summary>
    private const float ComeSpeed = 15;

    /// <summary>How often the move in which it begins to come is halved, since at this speed moments count.</summary>
    private const int Halvings = 3;

    /// <summary>Seconds for which the camera keeps the distance from a wall that has just ended: its corner is still beside the way back.</summary>
    private const float KeepOffTime = 0.6f;

    /// <summary>In seconds. A longer move would pass by corners that a short one meets.</summary>
    private const float LongestMove = 0.022f;

    /// <summary>
    /// Seconds between looks for a way aside. What they find comes in leaps, so the clock sets their pace and not the frames.
    /// </summary>
    private const float LookInterval = 1 / 120f;

    /// <summary>How much of its place aside the camera keeps close up, where the whole of it would take the head out of view.</summary>
    private const float AsideCloseUp = 0.6f;

    /// <summary>Metres that the camera rises close up, to look over the shoulder instead of at the head.</summary>
    private const float LiftCloseUp = 0.22f;

    /// <summary>Metres at once, after which he is somewhere else.</summary>
    private const float Leap = 10;

    private readonly ICameraDummy dummy = references.CameraDummy;
    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private Pivot last;
    private float share, lastRoom;
    private float near;
    private float slant, found, sinceLook, drop, passed;
    private Vector3 push, stood;
    private bool isFresh, comes, isLeft;

    /// <summary>What the camera turns about, and how it looks there.</summary>
    private readonly record struct Pivot(Vector3 Point, Quaternion Rotation)
    {
        public static Pivot Between(Pivot from, Pivot to, float share) =>
            new(Maths.Lerp(from.Point, to.Point, share), Maths.Slerp(from.Rotation, to.Rotation, share));
    }

    /// <summary>For a camera that stands higher than awnings: none of them pushes it.</summary>
    public bool LooksPastCloth { get; init; }

    /// <summary>Begins with all the room there is.</summary>
    public void Reset()
    {
        dummy.LooksPastCloth = LooksPastCloth;
        near = references.CameraManager.CurrentNearCamera().Near;
        isFresh = true;
    }

    /// <summary>
    /// Behind a point that has room around it, so many metres back against the view and aside to its right. Walls bring it
    /// nearer at once or lead it aside; after them it goes back gently.
    /// </summary>
    public Vector3 Behind(Transform? followTransform, Vector3 point, Quaternion rotation, float distance, float deltaTime, float aside = 0)
    {
        // Only the nearest plane must be free. What the eye behind it stands in is not seen.
        var length = MathF.Max(0.01f, distance - near);
        var next = new Pivot(point, rotation);
        if (isFresh || Vector3.DistanceSquared(last.Point, point) > Leap * Leap)
        {
            (last, share, lastRoom, isFresh, comes, push, stood) = (next, 1, 1, false, false, default, default);
            slant = found = Look(followTransform, next, length, aside);
            sinceLook = 0;
        }

        var (before, moves) = (last, Math.Max(1, (int)MathF.Ceiling(deltaTime / LongestMove)));
        for (var i = 1; i < moves; i++) Go(followTransform, Pivot.Between(before, next, (float)i / moves), length, deltaTime / moves, aside);
        return Go(followTransform, next, length, deltaTime / moves, aside);
    }

    private Vector3 Go(Transform? followTransform, Pivot next, float length, float deltaTime, float aside, int halvings = Halvings)
    {
        var (before, came) = ((last, share, lastRoom, push, slant, found, sinceLook, stood, passed, isLeft), comes);
        var place = Move(followTransform, next, length, deltaTime, aside);
        if (came || halvings == 0 || drop < ComeSpeed * deltaTime / 2) return place;
        (last, share, lastRoom, push, slant, found, sinceLook, stood, passed, isLeft) = before;
        comes = false;
        Go(followTransform, Pivot.Between(last, next, 0.5f), length, deltaTime / 2, aside, halvings - 1);
        return Go(followTransform, next, length, deltaTime / 2, aside, halvings - 1);
    }

    private Vector3 Move(Transform? followTransform, Pivot next, float length, float deltaTime, float aside)
    {
        FollowSlant(followTransform, next, length, deltaTime, aside);
        passed += MathF.Max(Vector3.Distance(last.Point, next.Point) / LongestGap, deltaTime / LongestWait);
        var (right, view) = (Vector3.Transform(Vector3.UnitX, next.Rotation), Vector3.Transform(Vector3.UnitZ, next.Rotation));
        var left = MathF.Max(0, Vector3.Dot(next.Point - last.Point, view)) / length;
        last = next;
        var point = KeepOff(followTransform, next, deltaTime);
        var way = right * (aside + slant * length) - view * length;
        Probe(point + way - view * near, next.Rotation);
        var room = dummy.PostureIsClear(followTransform, point, out var obstacleOffset) ? 1 : 1 - obstacleOffset / way.Length();
        var part = Follow(room, left, deltaTime);
        var place = GoBeside(followTransform, point + way * part, right * (aside * AsideCloseUp * (1 - part)), Vector3.UnitY * (LiftCloseUp * (1 - part)));
        return Come(followTransform, point, place, deltaTime) - view * near;
    }

    private Vector3 Come(Transform? followTransform, Vector3 point, Vector3 place, float deltaTime)
    {
        var (wanted, most) = (place - point, ComeSpeed * deltaTime);
        drop = stood.Length() - wanted.Length();
        comes = drop > most;
        if (comes) place = dummy.GetReachable(followTransform, point, point + Maths.MoveTowards(stood, wanted, most));
        stood = place - point;
        return place;
    }

    /// <summary>What comes close to a head has to look past it. Over which shoulder is up to who asks for a place aside.</summary>
    private Vector3 GoBeside(Transform? followTransform, Vector3 place, Vector3 aside, Vector3 lift)
    {
        if (lift.Y < 0.001f) return place;
        place = dummy.GetReachable(followTransform, place, place + lift);
        return aside.LengthSquared() < 0.0001f ? place : dummy.GetReachable(followTransform, place, place + aside);
    }

    private void Probe(Vector3 place, Quaternion rotation)
    {
        probed.Set(place, rotation);
        dummy.SetPosture(probed);
    }

    private Vector3 GetClear(Transform? followTransform, Pivot pivot)
    {
        Probe(pivot.Point, pivot.Rotation);
        return dummy.GetReachable(followTransform, pivot.Point, pivot.Point);
    }

    private Vector3 KeepOff(Transform? followTransform, Pivot pivot, float deltaTime)
    {
        var clear = GetClear(followTransform, pivot);
        var (needed, height) = ((clear - pivot.Point) with { Y = 0 }, clear.Y - pivot.Point.Y);
        push = needed.LengthSquared() >= push.LengthSquared() ? needed : Maths.Lerp(push, needed, 1 - MathF.Exp(-deltaTime / KeepOffTime));
        return push == needed ? clear : dummy.GetReachable(followTransform, clear, pivot.Point + push with { Y = height });
    }

    /// <summary>How much further aside than it would like to stand, for each metre back.</summary>
    private float Look(Transform? followTransform, Pivot pivot, float length, float aside) =>
        dummy.FindWayAside(GetClear(followTransform, pivot), length, aside / length) - aside / length;

    private void FollowSlant(Transform? followTransform, Pivot next, float length, float deltaTime, float aside)
    {
        for (var time = 0f; ;)
        {
            var wait = MathF.Min(LookInterval - sinceLook, deltaTime - time);
            slant = Maths.Lerp(slant, found, 1 - MathF.Exp(-wait / AsideTime));
            (time, sinceLook) = (time + wait, sinceLook + wait);
            if (sinceLook < LookInterval - 0.00001f) return;
            found = Look(followTransform, Pivot.Between(last, next, time / deltaTime), length, aside);
            sinceLook = 0;
        }
    }

    // What is followed changes during the move, so its middle counts: then the length of moves does not matter.
    /// <param name="left">The share of the room that he has just left behind him.</param>
    private float Follow(float room, float left, float deltaTime)
    {
        var middle = (MathF.Min(lastRoom, room) + room) / 2;
        lastRoom = room;
        if (room <= share + Alike) passed = 0;
        isLeft = passes && (MathF.Min(room, share) < Pressed || isLeft && share < 1 && room > share - Alike);
        var grows = passes && passed < 1 ? 0 : MathF.Max(0, middle - share) * (1 - MathF.Exp(-deltaTime / growTime));
        return share = MathF.Min(room, share + (isLeft ? MathF.Max(left, grows) : grows));
    }
}
