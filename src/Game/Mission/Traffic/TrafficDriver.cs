namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Leads cars along the road. Each steers towards its next point, looks ahead for what is in its way, and stops for it. What
/// it does not see it does not mind.
/// </summary>
internal sealed class TrafficDriver(TrafficRoads roads, RandomSource random, IReadOnlyList<TrafficCar> cars, LayerMask obstacles, LayerMask barriers)
{
    /// <summary>How often somebody leaves the usual way.</summary>
    private const float RandomLaneChange = 0.2f;

    /// <summary>Metres before the last point in front of a crossing where the middle of a waiting car stands.</summary>
    private const float StopBefore = 2.2f;

    /// <summary>Seconds between two looks of somebody who waits for his right of way.</summary>
    private const float LookAgain = 0.4f;

    /// <summary>After so many seconds a driver squeezes past another who stands askew.</summary>
    private const float LongestWait = 15;

    private readonly RightOfWay rightOfWay = new(roads, cars, barriers);
    private readonly Collider[] found = new Collider[8];

    /// <param name="preferred">Where the player is, if somebody who leaves the usual way should come there.</param>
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
            if (roads.Next(point, i) is { } next && (best is null || Vector3.DistanceSquared(next.Point, preferred) < Vector3.DistanceSquared(best.Point, preferred)))
                best = next;
        return best;
    }

    public void SetWay(TrafficCar car, RoadPoint? next)
    {
        car.NextNode = next;
        car.AfterNext = next is null ? null : GetNextPoint(next);
        car.HasRightOfWay = next is { IsCrossing: true };
    }

    /// <summary>One step of a car that drives.</summary>
    /// <param name="showWheels">Somebody is near enough to see them turn.</param>
    public void Move(TrafficCar car, bool showWheels, float deltaTime)
    {
        var next = car.NextNode!;
        var simple = (ISimpleCarPresenter)car.Presenter;
        var info = car.Info;
        if (IsBlocked(car, simple.GetFullStopForwardSensor(), info.FullStopForwardSensorHalfExtends)
            || IsBlocked(car, simple.GetFullStopRightSensor(), info.FullStopRightSensorHalfExtends)
            || IsBlocked(car, simple.GetFullStopLeftSensor(), info.FullStopLeftSensorHalfExtends))
        {
            Stop(car);
            return;
        }
        var speedLimit = LookAhead(car, next);
        if (speedLimit <= 0)
        {
            Stop(car);
            car.StopWaitingTime = car.MaxStopWaitingTime - LookAgain;
            return;
        }

        var root = car.Transform;
        var (from, turn, ahead) = (root.Position, root.Rotation, root.Forward);
        var steering = root.ToLocal(next.Point);
        var steer = steering.Length() is > 0.001f and var distance ? steering.X / distance : 0;
        var towards = next.Point - (from - ahead * info.RearOffset);
        var turned = Maths.Slerp(turn, Maths.LookRotation(towards, Vector3.Transform(Vector3.UnitY, next.Rotation), turn), car.Velocity / car.VelocityMax * info.RotationSpeed * deltaTime);
        var nose = Vector3.Transform(Vector3.UnitZ, turned);

        // The slower it is, the nearer things have to be: so it rolls up to them gently.
        var reach = info.DecelerationForwardSensorHalfExtends;
        var share = Maths.Clamp(car.Velocity / car.VelocityMax, 0.15f, 1);
        var eye = simple.GetDecelerationForwardSensor();
        car.Accelerate = !IsBlocked(car, eye.Position - ahead * reach.Z * (1 - share), eye.Rotation, reach with { Z = reach.Z * share });
        car.Velocity += (car.Accelerate ? info.AccelerationRate : -info.DecelerationRate) * deltaTime;
        car.Velocity = Maths.Clamp(car.Velocity, MathF.Min(info.VelocityTrafficMin, speedLimit), speedLimit);

        // It turns about its rear axle.
        var place = from + (nose - ahead) * info.RearOffset + nose * car.Velocity * deltaTime;
        root.Place(place, turned);
        if (showWheels) car.VehicleParent.UpdateProcessFake(car.Velocity, steer, info.Compression, deltaTime);
        var isHeldBack = car.AfterNext is { IsCrossing: true } && !car.HasRightOfWay;
        if (!isHeldBack && Vector3.DistanceSquared(place, next.Point) < info.CheckPointDetectionRadius * info.CheckPointDetectionRadius) UpdatePath(car);

        (car.LastPosition, car.LastRotation, car.HeldUp) = (place, turned, 0);
        car.LinearVelocity = (place - from) / deltaTime;
        var change = turned * Quaternion.Conjugate(turn);
        car.AngularVelocity = new Vector3(change.X, change.Y, change.Z) * (2 * Maths.Sign(change.W) / deltaTime);
    }

    public bool IsAtRed(TrafficCar car) => car is { AfterNext.IsCrossing: true, NextNode: { IsCrossing: false } line } && rightOfWay.IsClosed(line);

    public void UpdatePath(TrafficCar car)
    {
        var reached = car.NextNode!;
        car.NextNode = car.AfterNext;
        car.AfterNext = car.NextNode is null ? null : GetNextPoint(car.NextNode);
        if (!reached.IsCrossing && car.NextNode is not { IsCrossing: true }) car.HasRightOfWay = false;
    }

    private static void Stop(TrafficCar car)
    {
        car.StopWaitingTime = 0;
        // Whoever has not set off yet lets the others go.
        if (car.NextNode is { IsCrossing: false } && car.AfterNext is { IsCrossing: true }) car.HasRightOfWay = false;
    }

    /// <summary>How fast it may be here to be slow enough where it is going; 0 where it has to wait.</summary>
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

    private bool IsBlocked(TrafficCar car, Transform sensor, Vector3 half) => IsBlocked(car, sensor.Position, sensor.Rotation, half);

    private bool IsBlocked(TrafficCar car, Vector3 place, Quaternion turn, Vector3 half)
    {
        var count = Physics.Overlap(Form.Box(place, half * 2, turn), found, obstacles);
        for (var i = 0; i < count; i++)
        {
            var root = found[i].Object.Root;
            found[i] = null!;
            if (root != car.Transform.Object && IsInTheWay(car, root)) return true;
        }
        return false;
    }

    /// <summary>Other cars of the traffic only count where it will drive, or they would wait for each other in every bend.</summary>
    private bool IsInTheWay(TrafficCar car, SceneObject root)
    {
        TrafficCar? other = null;
        foreach (var one in cars)
            if (one.Transform.Object == root)
            {
                other = one;
                break;
            }
        if (other is null || car.NextNode is null) return true;
        Vector3 nose = other.Transform.Forward, ahead = car.Transform.Forward;
        if (car.HeldUp > LongestWait && Vector3.Dot(nose, ahead) < 0.6f) return false;
        var (from, half) = (other.Transform.Position, other.Info.VehicleDimensions.Z / 2 - 0.3f);
        var room = (car.Info.VehicleDimensions.X + other.Info.VehicleDimensions.X) / 2 + 0.1f;
        var start = car.Transform.Position;
        return Flat.Distance(start, car.NextNode.Point, from - nose * half, from + nose * half) < room
            || Vector3.DistanceSquared(start, car.NextNode.Point) < 12 * 12 && car.AfterNext is { } after && (car.HasRightOfWay || !after.IsCrossing)
                && Flat.Distance(car.NextNode.Point, after.Point, from - nose * half, from + nose * half) < room;
    }
}
