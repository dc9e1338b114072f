namespace Ostrel.Zelkor.Mission;

/// <summary>Leads cars along the road. Each car steers towards its next point, looks ahead for obstacles and stops for them. Nothing else stops it.</summary>
internal sealed class TrafficDriver(TrafficRoads roads, RandomSource random, List<TrafficCar> cars, LayerMask obstacles,
    LayerMask barriers, LayerMask people, Func<int, bool> isPlayers)
{
    /// <summary>The share of forks at which a driver does not take the usual way.</summary>
    private const float RandomLaneChange = 0.2f;

    /// <summary>Metres from the middle of a waiting car to the last point before the crossing.</summary>
    private const float StopBefore = 2.2f;

    /// <summary>Seconds between two looks of a driver who waits for his right of way.</summary>
    private const float LookAgain = 0.4f;

    /// <summary>Seconds that a driver needs to squeeze past another car.</summary>
    private const float SqueezingTime = 4;

    /// <summary>Seconds after which a driver stops squeezing when nobody is in his way any more.</summary>
    private const float GettingGoing = 0.5f;

    /// <summary>The size that is assumed for vehicles which are not part of the traffic.</summary>
    private static readonly Vector3 UsualCar = new(1.9f, 1.5f, 4.4f);

    /// <summary>How fast a driver squeezes past others, in m/s.</summary>
    private const float
        Creeping = 1.8f, // past cars
        Inching = 0.8f; // through people who keep crossing before him: they see the car roll, and walk behind it

    /// <summary>How fast a driver follows his way out of a jam, in m/s.</summary>
    private const float
        Past = 4.5f,
        Backwards = 2.4f; // also ahead, when others are close

    /// <summary>Metres to each side with which a driver on such a way need not slow down.</summary>
    private const float Elbowroom = 0.4f;

    /// <summary>The cosine of the angle between the car and its goal. With a lower one it turns round.</summary>
    private const float TurnsRound = 0.7f;

    /// <summary>Metres ahead at which a driver aims for the middle of his lane.</summary>
    private const float LookingAhead = 7;

    /// <summary>Metres that a driver leaves free.</summary>
    private const float
        Margin = 0.35f, // before his car
        Beside = 0.06f; // to each side

    /// <summary>Metres from the middle of a person to the side, with an arm that swings.</summary>
    private const float Shoulder = 0.6f;

    /// <summary>A car counts as in its lane within these limits.</summary>
    private const float
        OutOfLane = 1.2f, // metres from the middle
        WellAligned = 0.9f; // the cosine of the angle to the lane

    /// <summary>The most cars in a row, each waiting for the next, that are looked at.</summary>
    private const int LongestRow = 16;

    private readonly RightOfWay rightOfWay = new(roads, cars, obstacles, barriers, isPlayers);

    /// <summary>Large enough for a crowd on a crossing. With less room, chance would decide who is noticed.</summary>
    private readonly Collider[] found = new Collider[64];

    /// <summary>The obstacles without red lights, for drivers who are on the crossing already.</summary>
    private readonly LayerMask solid = new(obstacles.Bits & ~barriers.Bits);

    /// <summary>The greatest speed for the car that is being moved, because of others that are close beside it.</summary>
    private float most;

    private bool IsAmongPeople => most == Inching;

    /// <param name="preferred">Where the player is, if drivers who do not take the usual way should come past him.</param>
    public RoadPoint? GetNextPoint(RoadPoint point, Vector3 preferred = default)
    {
        var count = point.LinkedPointIndexes.Count;
        if (count == 0) return null;
        if (count == 1) return roads.Next(point, 0);
        if (point.Parking) return roads.Next(point, random.Range(0, count));
        if (random.Next() > RandomLaneChange) return roads.Next(point, 0);
        if (preferred == default) return roads.Next(point, random.Range(0, count));
        RoadPoint? best = null;
        for (var i = 0; i < count; i++)
            if (roads.Next(point, i) is { } next
                && (best is null || Vector3.DistanceSquared(next.Point, preferred) < Vector3.DistanceSquared(best.Point, preferred)))
                best = next;
        return best;
    }

    /// <param name="from">The point before the next one, if the car is already on its way from there.</param>
    public void SetWay(TrafficCar car, RoadPoint? next, RoadPoint? from = null)
    {
        (car.LastNode, car.NextNode) = (from, next);
        car.AfterNext = next is null ? null : GetNextPoint(next);
        car.HasRightOfWay = next is { IsCrossing: true };
    }

    /// <summary>Whether the car is out of its lane. If it drove straight to its next point, it would hit parked cars.</summary>
    public static bool IsBesideLane(TrafficCar car)
    {
        if (car.NextNode is not { IsCrossing: false } next) return false;
        var (root, ahead) = (car.Transform, Vector3.Transform(Vector3.UnitZ, next.Rotation));
        return Vector3.Dot(root.Forward, ahead) < WellAligned
            || MathF.Abs(Vector3.Dot(root.Position - next.Point, Vector3.Cross(Vector3.UnitY, ahead))) > OutOfLane;
    }

    /// <summary>One step of a car that drives.</summary>
    /// <param name="showWheels">Whether the player is near enough to see them turn.</param>
    public void Move(TrafficCar car, bool showWheels, float deltaTime)
    {
        var next = car.NextNode!;
        car.Squeezing = car.HeldUp > Patience.Squeezes ? SqueezingTime : car.Squeezing - deltaTime;
        var simple = (ISimpleCarPresenter)car.Presenter;
        var info = car.Info;
        most = float.PositiveInfinity;
        if (IsBlocked(car, simple.GetFullStopForwardSensor(), info.FullStopForwardSensorHalfExtends)
            || IsBlocked(car, simple.GetFullStopRightSensor(), info.FullStopRightSensorHalfExtends, isBeside: true)
            || IsBlocked(car, simple.GetFullStopLeftSensor(), info.FullStopLeftSensorHalfExtends, isBeside: true))
        {
            Stop(car);
            return;
        }
        var speedLimit = LookAhead(car, next);
        if (speedLimit <= 0)
        {
            Stop(car, isAttentive: true);
            if ((car.IsBarred || car.FindsNoRoom) && car.HeldUp > Patience.Squeezes) TakeAnotherWay(car, next);
            return;
        }
        speedLimit = MathF.Min(speedLimit, most);
        // Nobody is in the way any more. When the car was held up, it still squeezes for a while, because those behind it wait as well.
        if (car.HeldUp == 0 && float.IsPositiveInfinity(most)) car.Squeezing = MathF.Min(car.Squeezing, GettingGoing);

        var root = car.Transform;
        var (from, turn, ahead) = (root.Position, root.Rotation, root.Forward);
        var aim = Aim(car, next);
        var steering = root.ToLocal(aim);
        var steer = steering.Length() is > 0.001f and var distance ? steering.X / distance : 0;
        var towards = aim - (from - ahead * info.RearOffset);
        var turned = Maths.Slerp(turn, Maths.LookRotation(towards, Vector3.Transform(Vector3.UnitY, next.Rotation), turn),
            car.Velocity / car.VelocityMax * info.RotationSpeed * deltaTime);
        var nose = Vector3.Transform(Vector3.UnitZ, turned);

        // A slow car brakes only for near obstacles, so that it rolls up to them gently.
        var reach = info.DecelerationForwardSensorHalfExtends;
        var share = Maths.Clamp(car.Velocity / car.VelocityMax, 0.15f, 1);
        var eye = simple.GetDecelerationForwardSensor();
        car.Accelerate = !IsBlocked(car, eye.Position - ahead * reach.Z * (1 - share), eye.Rotation, reach with { Z = reach.Z * share });
        car.Velocity += (car.Accelerate ? info.AccelerationRate : -info.DecelerationRate) * deltaTime;
        car.Velocity = Maths.Clamp(car.Velocity, MathF.Min(info.VelocityTrafficMin, speedLimit), speedLimit);

        // The car turns about its rear axle.
        var place = from + (nose - ahead) * info.RearOffset + nose * car.Velocity * deltaTime;
        // In a bend its corners swing out of the lane.
        if (FindTouched(car, new(place, turned, false), Margin) is { } touched)
        {
            WaitBehind(car, touched);
            Stop(car, isAttentive: IsAmongPeople);
            return;
        }
        // When it turns round to leave a jam, its side swings close past others.
        var slower = IsAmongPeople ? Inching
            : car.Squeezing > 0 && car.Velocity > Creeping && Vector3.Dot(ahead, Maths.Normalise(towards)) < TurnsRound
            && !IsFree(car, new(place, turned, false), Elbowroom) ? Creeping : car.Velocity;
        if (car.Velocity > slower)
        {
            place -= nose * (car.Velocity - slower) * deltaTime;
            car.Velocity = slower;
        }
        Lead(car, place, turned, deltaTime);
        if (showWheels) car.VehicleParent.UpdateProcessFake(car.Velocity, steer, info.Compression, deltaTime);
        var isHeldBack = car.AfterNext is { IsCrossing: true } && !car.HasRightOfWay;
        if (!isHeldBack && Vector3.DistanceSquared(place, next.Point) < info.CheckPointDetectionRadius * info.CheckPointDetectionRadius) UpdatePath(car);
    }

    /// <summary>Moves the car one step on. Its velocity is stored for bodies that run into it.</summary>
    /// <returns>How far its wheels are turned for this bend, from −1 to 1.</returns>
    private static float Lead(TrafficCar car, Vector3 place, Quaternion turned, float deltaTime)
    {
        var (root, from, change) = (car.Transform, car.Transform.Position, turned * Quaternion.Conjugate(car.Transform.Rotation));
        root.Place(place, turned);
        (car.LastPosition, car.LastRotation) = (place, turned);
        (car.LinearVelocity, car.AngularVelocity) = ((place - from) / deltaTime,
            new Vector3(change.X, change.Y, change.Z) * (2 * Maths.Sign(change.W) / deltaTime));
        car.HeldUp = car.HeldUp > 0 && !car.GotAway ? car.HeldUp + deltaTime : 0;
        return Maths.Clamp(change.Y * 6 / deltaTime / MathF.Max(1, car.Velocity), -1, 1);
    }

    /// <summary>Changes the speed when the driver has to be careful: he gains speed half as fast as on the road.</summary>
    private static void Roll(TrafficCar car, float wanted, float deltaTime) =>
        car.Velocity = Maths.MoveTowards(car.Velocity, wanted,
            (car.Velocity > wanted ? car.Info.DecelerationRate : car.Info.AccelerationRate * 0.5f) * deltaTime);

    /// <summary>One step on the way out of a jam. True at its end.</summary>
    public bool Follow(TrafficCar car, bool showWheels, float deltaTime)
    {
        var way = car.Detour!;
        var (now, soon) = (way.Ahead(0), way.Ahead(0.4f + car.Velocity * 0.35f));
        // The car is nearest to others where it changes between forwards and backwards, so a point right ahead is checked as well.
        if (!IsFree(car, way.Ahead(0.4f), way.SlackAt(way.Ahead(0.4f))) || !IsFree(car, soon, way.SlackAt(soon)))
        {
            Stop(car, isAttentive: true);
            way.Blocked += LookAgain;
            return false;
        }
        // It slows down before it changes direction.
        Roll(car, wanted: soon.IsBackwards != now.IsBackwards ? 0.8f : now.IsBackwards
            || FindTouched(car, soon, beside: Elbowroom) is not null ? Backwards : Past, deltaTime);
        var (place, turned) = way.Go(car.Velocity * deltaTime);
        var steer = Lead(car, place, turned, deltaTime);
        if (showWheels) car.VehicleParent.UpdateProcessFake(now.IsBackwards ? -car.Velocity : car.Velocity, steer, car.Info.Compression, deltaTime);
        if (car.HeldUp == 0) way.WaitedBefore = 0;
        return way.IsOver;
    }

    /// <summary>
    /// Whether the row before the car will not go on by itself: because an obstacle or a driver without room to turn is at its head, or because everybody
    /// waits for the next one.
    /// </summary>
    public static bool IsJammed(TrafficCar car)
    {
        var last = car;
        for (var i = 0; i < LongestRow; i++)
        {
            if (last.Before is not { HeldUp: > Patience.Honks } ahead)
                return last.IsBehindOther || last.IsBarred || last != car && last.HeldUp > Patience.Squeezes && (last.Joins || last.Detour is not null);
            last = ahead;
        }
        return true;
    }

    /// <summary>Whether one car waits for the other, directly or through others in between.</summary>
    public static bool WaitsFor(TrafficCar one, TrafficCar other)
    {
        var last = one;
        for (var i = 0; i < LongestRow && last.Before is { } ahead; i++)
        {
            if (ahead == other) return true;
            last = ahead;
        }
        return false;
    }

    /// <summary>Whether nothing touches the car. Otherwise it would be knocked again as soon as it is led on.</summary>
    public bool IsFree(TrafficCar car) => IsFree(car, new(car.Transform.Position, car.Transform.Rotation, false));

    private bool IsFree(TrafficCar car, Detour.Pose pose, float beside = 0) => FindTouched(car, pose, beside: beside) is null;

    /// <param name="ahead">Metres before the car that count as well. With them, things that touch it from behind do not count.</param>
    private SceneObject? FindTouched(TrafficCar car, Detour.Pose pose, float ahead = 0, float beside = 0)
    {
        var size = car.Info.VehicleDimensions;
        var count = Overlap(pose);
        SceneObject? touched = null, behind = null;
        foreach (var other in found.AsSpan(0, count))
        {
            if (other.Object.Root is not { } root || root == car.Transform.Object) continue;
            if (ahead <= 0 || car.Transform.ToLocal(root.Transform.Position) is { Z: > 0 } at && !IsBeside(other, at)) touched = root;
            else if (root.Get<IVehiclePresenter>() is not null) behind = root;
        }
        Array.Clear(found, 0, count);
        if (touched is not null || behind is null) return touched;
        // A long vehicle, or one beside a car that turns, may be in the way although its middle lies behind this car. It is, if it does not touch this car yet.
        count = Overlap(new(car.Transform.Position, car.Transform.Rotation, false));
        foreach (var other in found.AsSpan(0, count))
            if (other.Object.Root == behind) behind = null;
        Array.Clear(found, 0, count);
        return behind;

        // The box begins at the height of a two-wheeler's axles.
        int Overlap(Detour.Pose at) => Physics.Overlap(Form.Box(at.Place + Vector3.Transform(new(0, 0.85f, ahead / 2), at.Turn),
            new(size.X + 2 * (ahead > 0 ? Beside : beside), 1.3f, size.Z + ahead + 2 * MathF.Min(0, beside)), at.Turn), found, solid);

        // Somebody beside the bumper or the doors, whom the car passes closely while it rolls through a crowd.
        bool IsBeside(Collider other, Vector3 at)
        {
            if (car.Squeezing <= 0 || !people.Has(other.Object.Layer) || MathF.Abs(at.X) <= size.X / 2 && at.Z >= size.Z / 2) return false;
            // Only the bumper can knock people over, not the doors.
            if (at.Z > size.Z / 2 - Shoulder) most = Inching;
            return true;
        }
    }

    public bool IsAtRed(TrafficCar car) => car is { AfterNext.IsCrossing: true, NextNode: { IsCrossing: false } line } && rightOfWay.IsClosed(line);

    public void UpdatePath(TrafficCar car)
    {
        var reached = car.NextNode!;
        car.HeldUpBefore = 0;
        (car.LastNode, car.NextNode) = (reached, car.AfterNext);
        car.AfterNext = car.NextNode is null ? null : GetNextPoint(car.NextNode);
        if (!reached.IsCrossing && car.NextNode is not { IsCrossing: true }) car.HasRightOfWay = false;
    }

    /// <summary>Chooses the next one of the paths over the same crossing.</summary>
    private void TakeAnotherWay(TrafficCar car, RoadPoint line)
    {
        var count = line.LinkedPointIndexes.Count;
        for (var i = 0; i < count; i++)
            if (roads.Next(line, i) == car.AfterNext)
            {
                car.AfterNext = roads.Next(line, (i + 1) % count);
                return;
            }
    }

    /// <summary>
    /// The point to steer for. A car that was pushed out of its lane comes back soon. If it drove straight to the next point, it would meet oncoming
    /// cars.
    /// </summary>
    private static Vector3 Aim(TrafficCar car, RoadPoint next)
    {
        if (car.LastNode is not { } last) return next.Point;
        var lane = next.Point - last.Point;
        var length = lane.Length();
        var ahead = Vector3.Dot(car.Transform.Position - last.Point, lane) / MathF.Max(length, 0.01f) + LookingAhead;
        return ahead < length ? last.Point + lane * (ahead / length) : next.Point;
    }

    /// <summary>Stops the car. On a crossing the driver goes on as soon as he can, because he keeps everybody waiting.</summary>
    private static void Stop(TrafficCar car, bool isAttentive = false)
    {
        // Before a crossing he gives up his right of way.
        if (car.NextNode is { IsCrossing: false } && car.AfterNext is { IsCrossing: true }) car.HasRightOfWay = false;
        car.StopWaitingTime = isAttentive || car.HasRightOfWay ? car.MaxStopWaitingTime - LookAgain : 0;
    }

    /// <summary>The greatest speed here with which the car can still slow down for the next points; 0 where it has to wait.</summary>
    private float LookAhead(TrafficCar car, RoadPoint next)
    {
        var limit = MathF.Min(car.VelocityMax, next.SpeedLimit);
        if (car.AfterNext is not { } after) return limit;
        var left = MathF.Max(0, Vector3.Distance(car.LastPosition, next.Point) - StopBefore);
        var brakes = car.Info.DecelerationRate;
        if (!after.IsCrossing || next.IsCrossing || car.HasRightOfWay) return MathF.Min(limit, BrakingFrom(left, after.SpeedLimit, brakes));

        var farthest = limit * limit / brakes + 3;
        if (left < farthest && rightOfWay.IsGiven(car))
        {
            (car.HasRightOfWay, car.Entry) = (true, next);
            return MathF.Min(limit, BrakingFrom(left, after.SpeedLimit, brakes));
        }
        return left < 0.3f ? 0 : MathF.Min(limit, BrakingFrom(left, 0, brakes * 0.6f));
    }

    private static float BrakingFrom(float distance, float to, float rate) => MathF.Sqrt(to * to + 2 * rate * distance);

    private bool IsBlocked(TrafficCar car, Transform sensor, Vector3 half, bool isBeside = false) =>
        IsBlocked(car, sensor.Position, sensor.Rotation, half, isBeside);

    private bool IsBlocked(TrafficCar car, Vector3 place, Quaternion turn, Vector3 half, bool isBeside = false)
    {
        var count = Physics.Overlap(Form.Box(place, half * 2, turn), found, car.HasRightOfWay ? solid : obstacles);
        for (var i = 0; i < count; i++)
        {
            var obstacle = found[i];
            found[i] = null!;
            if (!IsInTheWay(car, obstacle)) continue;
            if (car.Squeezing > 0 && people.Has(obstacle.Object.Layer))
            {
                most = Inching;
                continue;
            }
            var root = obstacle.Object.Root;
            // A car that squeezes past others stops for those beside it only when it would touch them.
            if (isBeside && car.Squeezing > 0 && root.Get<IVehiclePresenter>() is not null && cars.Showing(root)?.Detour is null)
            {
                most = MathF.Min(most, Creeping);
                continue;
            }
            WaitBehind(car, root);
            return true;
        }
        (car.Before, car.IsBehindOther) = (null, false);
        return false;
    }

    /// <summary>Notes whom the driver waits for. Cars that the traffic leads will go on by themselves.</summary>
    private void WaitBehind(TrafficCar car, SceneObject root)
    {
        car.Before = cars.Showing(root) is { IsLed: true } led ? led : null;
        car.IsBehindOther = car.Before is null && root.Get<IVehiclePresenter>() is not null;
    }

    /// <summary>
    /// Whether an obstacle is where the car will drive. If others counted too, cars would wait for each other in every bend, and for parked ones.
    /// </summary>
    private bool IsInTheWay(TrafficCar car, Collider obstacle)
    {
        var root = obstacle.Object.Root;
        if (root == car.Transform.Object) return false;
        if (car.NextNode is not { } next) return true;
        // All red lights belong to one object for the whole city, so each one's own place counts.
        var place = barriers.Has(obstacle.Object.Layer) ? obstacle.Transform : root.Transform;
        var other = cars.Showing(root);
        var size = other is not null ? other.Info.VehicleDimensions : root.Get<IVehiclePresenter>() is null ? new(0.7f, 0, 0) : UsualCar;
        Vector3 nose = place.Forward, from = place.Position;
        var (front, rear) = (from + nose * MathF.Max(0, size.Z / 2 - 0.3f), from - nose * MathF.Max(0, size.Z / 2 - 0.3f));
        var room = (car.Info.VehicleDimensions.X + size.X) / 2 + 0.25f;
        var start = car.Transform.Position;
        var aim = Aim(car, next);
        var isInTheWay = Flat.Distance(start, aim, rear, front) < room || Flat.Distance(aim, next.Point, rear, front) < room
            || Vector3.DistanceSquared(start, next.Point) < 12 * 12 && car.AfterNext is { } after && (car.HasRightOfWay || !after.IsCrossing)
                && Flat.Distance(next.Point, after.Point, rear, front) < room;
        // A driver who squeezes passes other cars of the traffic, as long as there is a little room between them: those who wait for him let him go. Only for
        // turning round does he need more room.
        if (!isInTheWay || car.Squeezing <= 0 || other is not { IsLed: true, Detour: null }
            || Vector3.Dot(nose, car.Transform.Forward) >= 0.6f && !WaitsFor(other, car)) return isInTheWay;
        most = MathF.Min(most, Creeping);
        return false;
    }
}
