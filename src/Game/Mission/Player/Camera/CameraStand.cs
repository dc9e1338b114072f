namespace Ostrel.Zelkor.Mission;

/// <summary>Finds a free place for the camera behind a target. Each mode has one. The place is the same at any frame rate.</summary>
/// <param name="growTime">Seconds in which the camera goes most of the way back when a wall has ended.</param>
/// <param name="passes">Whether the camera goes back only when the wall is well past, because another one may follow.</param>
internal sealed class CameraStand(CameraBehaviourReferences references, float growTime = 0.3f, bool passes = false)
{
    /// <summary>When a row of walls is over.</summary>
    private const float
        LongestGap = 7, // metres of free way
        LongestWait = 2.5f; // seconds, for a target that hardly moves

    /// <summary>The greatest difference between the room at two walls that count as one row, as a share of all the room.</summary>
    private const float Alike = 0.1f;

    /// <summary>
    /// If less than this share of the usual distance is free, the camera sees hardly more than the vehicle's roof. When the vehicle then drives off,
    /// the camera stays at the wall until it has more room.
    /// </summary>
    private const float Pressed = 0.65f;

    private const float AsideTime = 0.12f;

    /// <summary>Metres a second at which the camera comes nearer, as long as it can see the target from its old place.</summary>
    private const float ComeSpeed = 15;

    /// <summary>How many times a move is halved to find the exact moment at which the camera has to come nearer.</summary>
    private const int Halvings = 3;

    /// <summary>Seconds for which the camera keeps its distance from a wall that has just ended, because its corner is still close.</summary>
    private const float KeepOffTime = 0.6f;

    /// <summary>Seconds. A longer move is divided: otherwise it would pass corners that short moves meet.</summary>
    private const float LongestMove = 0.022f;

    /// <summary>Seconds between two looks for a way aside. Their results jump, so they must come at the same pace at any frame rate.</summary>
    private const float LookInterval = 1 / 120f;

    /// <summary>
    /// When the camera is close to its target, it keeps only this share of its distance to the side. Otherwise the target's head would be outside the
    /// picture.
    /// </summary>
    private const float AsideCloseUp = 0.6f;

    /// <summary>Metres that the camera rises when it is close, to look over the shoulder and not at the head.</summary>
    private const float LiftCloseUp = 0.22f;

    /// <summary>Metres. If the target has moved farther in one step, it was put elsewhere.</summary>
    private const float Leap = 10;

    private readonly ICameraDummy dummy = references.CameraDummy;
    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private Pivot last;
    private float share, lastRoom;
    private float near;
    private float slant, found, sinceLook, drop, passed;
    private Vector3 push, stood;
    private bool isFresh, comes, isLeft;

    /// <summary>The point that the camera turns about, and the direction of the view there.</summary>
    private readonly record struct Pivot(Vector3 Point, Quaternion Rotation)
    {
        public static Pivot Between(Pivot from, Pivot to, float share) =>
            new(Maths.Lerp(from.Point, to.Point, share), Maths.Slerp(from.Rotation, to.Rotation, share));
    }

    /// <summary>Whether awnings are ignored, because the camera stands higher than they do.</summary>
    public bool LooksPastCloth { get; init; }

    /// <summary>Starts anew, at the full distance.</summary>
    public void Reset()
    {
        dummy.LooksPastCloth = LooksPastCloth;
        near = references.CameraManager.CurrentNearCamera().Near;
        isFresh = true;
    }

    /// <summary>
    /// A place behind the point, which must have room around it. Walls bring the camera nearer at once or lead it aside. When the walls have ended, it
    /// goes back gently.
    /// </summary>
    /// <param name="distance">Metres back.</param>
    /// <param name="aside">Metres to the right.</param>
    public Vector3 Behind(Transform? followTransform, Vector3 point, Quaternion rotation, float distance, float deltaTime, float aside = 0)
    {
        // Only the nearest plane must be free. Things between it and the eye are not drawn.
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

    /// <summary>Moves a camera that is close to the head up and aside, so that it looks past the head. The caller chooses the shoulder.</summary>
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

    /// <summary>How much farther aside than usual the camera should stand, for each metre back.</summary>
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

    // The target moves during the step. The mean of the room at both ends makes the result independent of the step's length.
    /// <param name="left">The share of the room that the target has just left behind it.</param>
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
