namespace Ostrel.Zelkor.Mission;

/// <summary>A driver's path away from his lane, pose by pose: round an obstacle, or back to where he came from.</summary>
/// <param name="slack">Metres to each side that may touch others, so that a driver who already leans on somebody can still get away.</param>
internal sealed class Detour(Detour.Pose[] poses, RoadPoint goesOn, float slack)
{
    /// <summary>Metres between two poses.</summary>
    public const float Stride = 0.25f;

    /// <summary>Metres from the start within which he may touch others.</summary>
    public const float GettingClear = 2.5f;

    public readonly record struct Pose(Vector3 Place, Quaternion Turn, bool IsBackwards);

    private float done;

    /// <summary>The point of the lane at which it ends.</summary>
    public RoadPoint GoesOn => goesOn;

    /// <summary>The slack that is allowed at a pose. A driver who goes to and fro comes back to where he leant on others.</summary>
    public float SlackAt(Pose pose) => Vector3.DistanceSquared(pose.Place, poses[0].Place) < GettingClear * GettingClear ? slack : 0;

    /// <summary>Seconds for which the driver had been held up before he set off.</summary>
    public float WaitedBefore { get; set; }

    /// <summary>The points of his lane between which he was then.</summary>
    public (RoadPoint? From, RoadPoint? To) Left { get; set; }

    /// <summary>Seconds for which somebody has stood in the way.</summary>
    public float Blocked { get; set; }

    public int Length => poses.Length;

    public bool IsOver => done >= poses.Length - 1;

    public Pose Ahead(float metres) => poses[Math.Min(poses.Length - 1, (int)(done + metres / Stride))];

    public (Vector3 Place, Quaternion Turn) Go(float metres)
    {
        done = MathF.Min(poses.Length - 1, done + metres / Stride);
        var (at, then) = (poses[(int)done], poses[Math.Min(poses.Length - 1, (int)done + 1)]);
        var share = done - MathF.Truncate(done);
        return (Maths.Lerp(at.Place, then.Place, share), Maths.Slerp(at.Turn, then.Turn, share));
    }
}

/// <summary>Finds a path for a driver who is stuck: past the obstacle where there is room, into another lane, or round in a few moves.</summary>
internal sealed class WaysOut(TrafficRoads roads, List<TrafficCar> cars, LayerMask solid)
{
    /// <summary>In metres.</summary>
    private const float
        Radius = 4.3f, // how tightly a patient driver turns
        Around = 20, // how far he looks for a lane
        Margin = 0.12f; // the room that he leaves

    /// <summary>The margins that are tried in turn. Negative ones are for a car that touches others already, or is wedged in.</summary>
    private static readonly float[] margins = [Margin, -0.08f, -0.2f];

    /// <summary>The most moves to and fro.</summary>
    private const int Moves = 11;

    /// <summary>How a driver passes an obstacle in his lane, in metres.</summary>
    private const float
        Aside = 3.1f, // to the left of his lane
        Past = 9, // ahead, until he is beside the obstacle
        Stretch = 4, // by which he tries a longer path each time
        LongestPast = 25, // at most
        Oncoming = 40; // of the road that must be free of oncoming cars

    /// <summary>How a driver backs off, in metres.</summary>
    private const float
        Coming = 14, // around him within which nobody may be coming
        ShortestRetreat = 1.5f, // less does not help
        LongestStart = 5, // that he goes back to get room for steering
        Retreat = 10, // that he goes back to let others pass
        LongestRetreat = 55; // that he goes back to leave the jam for good

    private readonly List<Detour.Pose> poses = new(256);
    private readonly List<RoadPoint> lanes = new(64);
    private readonly Collider[] found = new Collider[32];

    /// <summary>Whom the car touches, or nearly, where it stands. He may lean on them until he has got clear, but on nobody else.</summary>
    private readonly List<SceneObject> neighbours = new(8);

    private TrafficCar car = null!;
    private Vector3 place, up;
    private Quaternion turn;
    private float margin;

    /// <param name="mayPass">Whether he may pass the obstacle, because it will not go on and nobody else waits for it.</param>
    /// <param name="mayBackOff">
    /// Whether he may back off, because those before him will not go on either. Otherwise he might back into those behind him just when the
    /// row moves.
    /// </param>
    public Detour? Find(TrafficCar driver, bool mayPass, bool mayBackOff)
    {
        if (!LookAround(driver, Patience.PushesIn)) return null;
        return mayPass && Pass() is { } past ? past : TurnRound() ?? (mayBackOff ? BackOff(isForGood: mayPass) : null);
    }

    /// <summary>A path from the kerb, or from where the car was pushed, into the nearest lane in its direction.</summary>
    public Detour? Join(TrafficCar driver)
    {
        if (!LookAround(driver, Patience.HasEnough)) return null;
        roads.AddLanesAround(car.Transform.Position, Around, lanes);
        var (root, nose) = (car.Transform, car.Transform.Forward);
        lanes.RemoveAll(lane => Vector3.Dot(Ahead(lane), nose) < 0.6f);
        lanes.Sort((one, other) => MathF.Abs(root.ToLocal(one.Point).X).CompareTo(MathF.Abs(root.ToLocal(other.Point).X)));
        Begin();
        // Tries it from here, and then from further and further back, as far as there is room.
        for (var i = 0; i <= LongestStart / Detour.Stride; i++)
        {
            if (i % 4 == 0)
                foreach (var lane in lanes)
                    if (Reach(lane)) return Way(lane);
            var back = place - nose * Detour.Stride;
            if (!IsFree(back, turn)) break;
            place = back;
            poses.Add(new(place, turn, true));
        }
        return Shunt();
    }

    /// <summary>Prepares the search; false if the driver has to let others pass first.</summary>
    private bool LookAround(TrafficCar driver, float courtesy)
    {
        (car, up) = (driver, driver.Transform.Up);
        if (car.HeldUpInAll < courtesy && IsAnybodyComing()) return false;
        neighbours.Clear();
        foreach (var other in Touch(car.Transform.Position, car.Transform.Rotation, Margin))
            if (other.Object.Root is { } root) neighbours.Add(root);
        foreach (var possible in margins)
        {
            margin = possible;
            if (IsFree(car.Transform.Position, car.Transform.Rotation)) break;
        }
        return true;
    }

    /// <summary>Whether somebody is coming who would have to stop for him.</summary>
    private bool IsAnybodyComing()
    {
        foreach (var other in cars)
            if (other != car && other.Velocity > 1 && car.Transform.Position - other.Transform.Position is var way
                && way.LengthSquared() < Coming * Coming && Vector3.Dot(way, other.Transform.Forward) > 0) return true;
        return false;
    }

    /// <summary>A path back along his lane: into another street, or at least out of the way of those who wait for him.</summary>
    private Detour? BackOff(bool isForGood)
    {
        Begin();
        roads.AddLanesAround(place, isForGood ? LongestRetreat : Around, lanes);
        var nose = car.Transform.Forward;
        var own = FindOwn();
        var steps = (int)((isForGood ? LongestRetreat : Retreat) / Detour.Stride);
        for (var i = 1; i <= steps; i++)
        {
            if (i % 8 == 0)
            {
                own = FindOwn() ?? own;
                foreach (var lane in lanes)
                    if (isForGood && Vector3.Dot(Ahead(lane), nose) < 0.7f && Reach(lane)) return Way(lane);
            }
            // Steers back into the middle of the lane, and along it. Without a lane he backs straight.
            var steer = 0f;
            if (own is not null)
            {
                var (ahead, to) = (Ahead(own), place - own.Point);
                var off = Maths.SignedAngle(ahead, Vector3.Transform(Vector3.UnitZ, turn), Vector3.UnitY) * Maths.ToRadians;
                steer = Maths.Clamp(Vector3.Dot(to, Vector3.Cross(Vector3.UnitY, ahead)) * 0.35f - off, -1, 1);
            }
            var turned = Quaternion.CreateFromAxisAngle(up, steer * Detour.Stride / Radius) * turn;
            var next = place - Vector3.Transform(Vector3.UnitZ, turned) * Detour.Stride;
            if (!IsFree(next, turned)) break;
            (place, turn) = (next, turned);
            poses.Add(new(place, turn, true));
        }
        var most = Math.Min(poses.Count, (int)(Retreat / Detour.Stride));
        poses.RemoveRange(most, poses.Count - most);
        place = poses[^1].Place;
        return most * Detour.Stride > ShortestRetreat && (FindOwn() ?? car.NextNode) is { } goesOn ? Way(goesOn) : null;

        RoadPoint? FindOwn()
        {
            var (best, nearest) = ((RoadPoint?)null, Around * Around);
            foreach (var lane in lanes)
                if (Vector3.Dot(Ahead(lane), nose) > 0.7f && Vector3.DistanceSquared(lane.Point, place) is var away && away < nearest)
                    (best, nearest) = (lane, away);
            return best;
        }
    }

    private Detour Way(RoadPoint to) => new([.. poses], to, MathF.Min(0, margin)) { WaitedBefore = car.HeldUp, Left = (car.LastNode, car.NextNode) };

    private void Begin()
    {
        poses.Clear();
        (place, turn) = (car.Transform.Position, car.Transform.Rotation);
        poses.Add(new(place, turn, false));
    }

    private Detour? Pass()
    {
        var (root, nose) = (car.Transform, car.Transform.Forward);
        // While somebody comes towards him on the other lane, he stays. Those who stand there let him go.
        foreach (var other in cars)
            if (!other.Parking && other.Velocity > 1 && root.ToLocal(other.Transform.Position) is { Z: > 3 and < Oncoming, X: > -6 and < 6 }
                && Vector3.Dot(other.Transform.Forward, nose) < 0.3f) return null;
        roads.AddLanesAround(root.Position, Oncoming, lanes);
        Begin();
        // Right behind the obstacle he has to go back a little, to get room for steering.
        for (var i = 0; i <= LongestStart / Detour.Stride; i++)
        {
            var (start, count) = (place, poses.Count);
            if (i % 4 == 0 && PassFromHere() is { } way) return way;
            poses.RemoveRange(count, poses.Count - count);
            (place, turn) = (start - nose * Detour.Stride, root.Rotation);
            if (!IsFree(place, turn)) return null;
            poses.Add(new(place, turn, true));
        }
        return null;

        Detour? PassFromHere()
        {
            if (!Curve(place - root.Right * Aside + nose * Past, nose)) return null;
            // He stays beside the obstacle until he can get back into his lane.
            for (var done = Past + Stretch; done <= LongestPast && Curve(place + nose * Stretch, nose); done += Stretch)
                foreach (var lane in lanes)
                    if (root.ToLocal(lane.Point).X is > -2 and < 2 && Vector3.Dot(lane.Point - place, nose) is > 6 and < 14
                        && Vector3.Dot(Ahead(lane), nose) > 0.9f && Curve(lane.Point, Ahead(lane))) return Way(lane);
            return null;
        }
    }

    private Detour? TurnRound()
    {
        // Lanes that lead straight ahead are blocked.
        var nose = car.Transform.Forward;
        roads.AddLanesAround(car.Transform.Position, Around, lanes);
        lanes.RemoveAll(lane => Vector3.Dot(Ahead(lane), nose) > 0.7f);
        return Shunt();
    }

    /// <summary>Goes to and fro until one of the lanes is reached.</summary>
    private Detour? Shunt()
    {
        if (lanes.Count == 0) return null;
        var (root, nose) = (car.Transform, car.Transform.Forward);
        var back = lanes.MinBy(lane => Vector3.DistanceSquared(lane.Point, root.Position) * (2 + Vector3.Dot(Ahead(lane), nose)))!;
        var side = Maths.Sign(root.ToLocal(back.Point).X);
        var (one, other) = (Shunt(side), Shunt(-side));
        return one is null || other?.Length < one.Length ? other : one;
    }

    private Detour? Shunt(float side)
    {
        Begin();
        for (var move = 0; move < Moves; move++)
        {
            foreach (var lane in lanes)
                if (Reach(lane)) return Way(lane);
            var isBackwards = move % 2 == 1;
            if (!Drive(isBackwards ? -5 : 6, side) && move > 0) return null;
        }
        return null;
    }

    private bool Reach(RoadPoint lane)
    {
        var way = lane.Point - place;
        if (way.Length() is < 5 or > Around) return false;
        var (to, nose) = (Maths.Normalise(way), Vector3.Transform(Vector3.UnitZ, turn));
        return Vector3.Dot(to, nose) > 0.75f && Vector3.Dot(to, Ahead(lane)) > 0.75f && Curve(lane.Point, Ahead(lane));
    }

    /// <summary>Drives with the wheels turned all the way until something is in the way. False if he gets nowhere.</summary>
    private bool Drive(float metres, float side)
    {
        var (steps, isBackwards, from) = ((int)(MathF.Abs(metres) / Detour.Stride), metres < 0, poses.Count);
        for (var i = 0; i < steps; i++)
        {
            var turned = Quaternion.CreateFromAxisAngle(up, side * Detour.Stride / Radius) * turn;
            var next = place + Vector3.Transform(Vector3.UnitZ, turned) * (isBackwards ? -Detour.Stride : Detour.Stride);
            if (!IsFree(next, turned)) break;
            (place, turn) = (next, turned);
            poses.Add(new(place, turn, isBackwards));
        }
        return poses.Count > from + 1;
    }

    private bool Curve(Vector3 to, Vector3 arrive)
    {
        var (from, start, length, nose) = (poses.Count, place, Vector3.Distance(place, to), Vector3.Transform(Vector3.UnitZ, turn));
        var steps = (int)MathF.Ceiling(length * 1.05f / Detour.Stride);
        for (var i = 1; i <= steps; i++)
        {
            float t = (float)i / steps, t2 = t * t, t3 = t2 * t;
            var at = start * (2 * t3 - 3 * t2 + 1) + nose * (length * (t3 - 2 * t2 + t)) + to * (3 * t2 - 2 * t3) + arrive * (length * (t3 - t2));
            var ahead = (start - to) * (6 * t2 - 6 * t) + nose * (length * (3 * t2 - 4 * t + 1)) + arrive * (length * (3 * t2 - 2 * t));
            var turned = Maths.LookRotation(ahead, up, turn);
            if ((i % 2 == 0 || i == steps) && !IsFree(at, turned))
            {
                poses.RemoveRange(from, poses.Count - from);
                return false;
            }
            poses.Add(new(at, turned, false));
        }
        (place, turn) = (to, poses[^1].Turn);
        return true;
    }

    private bool IsFree(Vector3 at, Quaternion turned)
    {
        if (margin == Margin || Vector3.Distance(at, car.Transform.Position) >= Detour.GettingClear) return IsFree(at, turned, Margin);
        return IsFree(at, turned, margin) && IsFree(at, turned, 0, neighbours);
    }

    private bool IsFree(Vector3 at, Quaternion turned, float room, List<SceneObject>? except = null)
    {
        foreach (var other in Touch(at, turned, room))
        {
            if (other.Object.Root is not { } root) return false;
            // Loose things in the road are pushed aside.
            if (root != car.Transform.Object && root.Get<PseudoDynamicObject>() is not { IsAlreadyDynamic: true } && except?.Contains(root) != true) return false;
        }
        return true;
    }

    /// <summary>What the car would touch there. The box begins above the kerbs, which stop nobody.</summary>
    private ReadOnlySpan<Collider> Touch(Vector3 at, Quaternion turned, float room)
    {
        Array.Clear(found);
        var size = car.Info.VehicleDimensions;
        return found.AsSpan(0, Physics.Overlap(Form.Box(at + up * 0.85f, new(size.X + 2 * room, 1.2f, size.Z + 2 * room), turned), found, solid));
    }

    private static Vector3 Ahead(RoadPoint lane) => Vector3.Transform(Vector3.UnitZ, lane.Rotation);
}
