namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives a car along a list of points, with the same pedals and wheel that the player has. Five boxes around the car tell it what is in the way. When it
/// is stuck, it backs off and tries again.
/// </summary>
public sealed partial class CarAutopilotController
{
    private const float SqrMagnitudeWayPointCheck = 25, LazySqrMagnitudeWayPointCheck = 196, LazyWayPointCheckTime = 3;
    private const float SpeedLimit = 10, PassingSpeed = 3;
    private const float StackTimeToAction = 3, OneWayTime = 1;
    private const float OvertakingDelay = 0.25f;

    /// <summary>How fast the car drives.</summary>
    private const float
        CornerSpeed = 7, // m/s round a right angle
        StraightSpeed = 32, // m/s
        Braking = 6; // m/s² on the way to a corner

    /// <summary>How the car takes a bend.</summary>
    private const float
        Bending = 6, // in m/s²
        Closely = 3, // metres from a point within which it counts as reached
        TurningRadius = 6; // in metres

    /// <summary>How a driver who is in no hurry takes a bend.</summary>
    private const float
        CalmBending = 3, // in m/s²
        Brisk = 21, // m/s from which on he takes it harder
        BriskBending = 4.2f; // in m/s², at most: he has to stay on the road

    /// <summary>In m/s. A faster car turns its wheels more, and slows down in a bend, or it would leave the road there.</summary>
    private const float Leisurely = 12;

    /// <summary>How a driver in a hurry gets past obstacles.</summary>
    private const float
        Impatience = 3, // how many times as fast as others he decides that he is stuck
        Hurried = 1.7f, // how many times as fast as others he drives on after that
        FeelingSpeed = 2.5f; // m/s at which he squeezes past

    /// <summary>In m/s backwards, where a driver sees little.</summary>
    private const float
        Back = 2.5f,
        FastestBack = 4; // in a hurry

    /// <summary>Whether a car stands still is told by its average speed, because a car whose wheels push against a wall trembles.</summary>
    private const float
        StackVelocity = 0.25f, // m/s below which it stands
        Averaging = 0.06f; // the weight of the latest step

    /// <summary>Seconds for which the car waits behind others before it tries another way.</summary>
    private const float Forbearance = 6;

    /// <summary>Metres. As long as the car has not got so far away from a place, it counts as held up there.</summary>
    private const float GettingOn = 8;

    /// <summary>How far ahead the driver looks for corners.</summary>
    private const int
        Foresight = 8, // points
        Sight = 45; // metres

    /// <summary>How a driver sees that his way ends at the sea.</summary>
    private const float
        Beyond = 4, // metres before him, or behind the end of his way
        Depth = 20; // metres down to the ground of the sea, at most

    /// <summary>The square of a time in seconds. Points that the car would reach sooner are left out of a new path.</summary>
    private const float sqrSecondsTreshhold = 2;

    private readonly IComplexCarPresenter carPresenterInstance;
    private readonly CarVehicleParent carVehicleParent;
    private readonly Transform sensorTransform;
    private readonly Body carRigidBody;
    private readonly Vector3 carDimensions;
    private readonly List<Vector3> wayPoints = new(10);

    private Vector3 currentWaypoint, drift, heldAt;
    private int currentWayPointIndex, stackSteerSign;
    private float speed, cruiseVel, stackTimer, lazyDistanceTimer, heldSince;
    private bool isStacked, fastDrive, isOvertaking;
    private IWaterManager? sea;
    private float startOvertakingTime = float.NegativeInfinity, rotateForce, pushForce;

    public CarAutopilotController(IComplexCarPresenter presenter, CarInfo info, float overrideSpeedLimit)
    {
        (carPresenterInstance, OverrideSpeedLimit) = (presenter, overrideSpeedLimit);
        (carVehicleParent, sensorTransform, carRigidBody) = (presenter.GetCarVehicle(), presenter.GetWayPointSensorTransform(), presenter.GetRigidBody());
        carDimensions = info.VehicleDimensions;
        carRigidBody.Mass = info.Mass;
        cruiseVel = CruiseSpeed;
        presenter.SetActiveAllSensors(true);
        ConfigureSensors();
        StopMoveClearPath();
    }

    /// <summary>In m/s; −1 for the usual limit.</summary>
    public float OverrideSpeedLimit { get; }

    /// <summary>Seconds for which the car has stood still before the end of its path.</summary>
    public float TotalStackedTime { get; set; }

    /// <summary>Seconds for which the car has not got away from its place, although it has tried.</summary>
    public float HeldUpTime => Time.Now - heldSince;

    /// <summary>Whether the car has reached the end of its path, or never had one.</summary>
    public bool LastWaypointReached { get; set; }

    /// <summary>Whether the car would get into the sea if it did not brake now. Only a driver whose way ends there looks.</summary>
    private bool IsBeforeSea => sea is not null && IsSea(sensorTransform.Position + sensorTransform.Forward * (BrakingDistance + Beyond), sea);

    private float CruiseSpeed => OverrideSpeedLimit > -1 ? OverrideSpeedLimit : SpeedLimit;

    /// <summary>Takes a new path. The points are copied.</summary>
    public void SetWayPoints(List<Vector3>? points)
    {
        StopMoveClearPath();
        if (points is not { Count: > 0 }) return;
        var near = sqrSecondsTreshhold * carRigidBody.Velocity.LengthSquared();
        foreach (var point in points)
            if (Vector3.DistanceSquared(point, sensorTransform.Position) > near) wayPoints.Add(point);
        if (wayPoints.Count == 0) wayPoints.Add(points[^1]);
        currentWaypoint = wayPoints[0];
    }

    /// <summary>Takes a path that was searched on the ground. If it ends at a quay or a beach, the driver takes care not to drive over the edge.</summary>
    public void Follow(List<Vector3> path, IWaterManager water)
    {
        SetWayPoints(path);
        if (wayPoints.Count == 0) return;
        var (end, before) = (wayPoints[^1], wayPoints.Count > 1 ? wayPoints[^2] : sensorTransform.Position);
        var beyond = end + Maths.Normalise((end - before) with { Y = 0 }) * Beyond;
        sea = IsSea(beyond, water) ? water : null;
    }

    /// <summary>Forgets the path, and brakes to a stop.</summary>
    public void StopMoveClearPath()
    {
        wayPoints.Clear();
        sea = null;
        (currentWayPointIndex, currentWaypoint) = (0, sensorTransform.Position);
        (TotalStackedTime, LastWaypointReached, lazyDistanceTimer) = (0, false, 0);
    }

    /// <summary>Switches the hurry on or off: the car drives faster, and swerves less for things beside its way.</summary>
    public void FastDrive(bool status, float fastCruiseVel) => (fastDrive, cruiseVel) = (status, status ? fastCruiseVel : CruiseSpeed);

    /// <summary>One shove towards the next point, but not into the sea.</summary>
    public void Overtaking(float rotateForce, float pushForce)
    {
        if (!IsBeforeSea) (this.rotateForce, this.pushForce, isOvertaking, startOvertakingTime) = (rotateForce, pushForce, true, Time.Now);
    }

    /// <summary>Call it once in each physics step, before the car's own.</summary>
    /// <param name="canDrive">Whether enough wheels are on the ground.</param>
    public void FixedUpdateProcess(bool canDrive, bool isFrozen)
    {
        WayPointsProcess();
        if (isOvertaking)
        {
            carVehicleParent.PushCar(currentWaypoint - sensorTransform.Position, pushForce, rotateForce);
            isOvertaking = false;
            return;
        }
        if (Time.Now < startOvertakingTime + OvertakingDelay) return;
        speed = Vector3.Dot(carRigidBody.Velocity, carRigidBody.Transform.Forward);
        if (LastWaypointReached)
        {
            carVehicleParent.VehicleEnv = VehicleEnvironment.None;
            carVehicleParent.SetAccel(0, true);
            carVehicleParent.SetSteer(0);
            return;
        }
        ReadSensors();
        drift = Maths.Lerp(drift, carRigidBody.Velocity with { Y = 0 }, Averaging);
        var velocity = drift.Length();
        // The time in which the car stands adds up, also over several stops, until it has tried to get free.
        if (velocity < StackVelocity && !isStacked && !(IsInRow && HeldUpTime < Forbearance))
            isStacked = (stackTimer += Clock.Step * (fastDrive ? Impatience : 1)) > StackTimeToAction;
        TotalStackedTime = wayPoints.Count > 0 && velocity < StackVelocity ? TotalStackedTime + Clock.Step : 0;
        ExpandSensors();

        var way = sensorTransform.ToLocal(currentWaypoint);
        var distance = way.Length() + 0.00001f;
        var (steer, ahead) = (way.X / distance, way.Z / distance);
        float target;
        if (fastDrive)
        {
            // For a point behind it, the wheels are turned all the way.
            if (ahead < 0) steer = Maths.Sign(steer);
            target = MathF.Min(GetSpeed(), SpeedIntoBend(way));
        }
        else
        {
            if (ahead < 0) steer = MathF.Sign(steer);
            target = Maths.Lerp(PassingSpeed, cruiseVel, (ahead - 0.5f) / 0.05f);
            if (cruiseVel > Leisurely)
                (steer, target) = (Maths.Clamp(steer * MathF.Min(cruiseVel, Brisk) / Leisurely, -1, 1), MathF.Min(target, SpeedIntoBend(way)));
        }
        target = MathF.Min(MathF.Min(target, Most), SpeedBeforeCorners());
        var wanted = steer;
        var throttle = ProceedSensors(ref steer, target);
        if (isStacked) throttle = ProceedStack(wanted, out steer);
        else if (Passing != 0) steer = Maths.Clamp(steer + Passing * Swerving, -1, 1);
        if (IsBeforeSea) throttle = MathF.Min(throttle, Maths.Clamp(-speed, -1, 1));
        if (canDrive && !BrakeForPeople(throttle)) Drive(isFrozen ? 0 : throttle);
        ApplySteer(isFrozen ? 0 : steer);
    }

    /// <summary>The ray begins high enough to find the ground of a slope, and passes through boats.</summary>
    private static bool IsSea(Vector3 place, IWaterManager water) =>
        !Physics.Ray(place + Vector3.UnitY * Beyond, -Vector3.UnitY, Beyond + Depth, out var ground, VehicleGlobalControlManager.GroundMaskStatic)
        || water.IsInWater(ground.Point);

    private void WayPointsProcess()
    {
        if (wayPoints.Count == 0 || Vector3.DistanceSquared(sensorTransform.Position, heldAt) > GettingOn * GettingOn)
            (heldAt, heldSince) = (sensorTransform.Position, Time.Now);
        if (currentWayPointIndex >= wayPoints.Count)
        {
            lazyDistanceTimer = 0;
            LastWaypointReached = true;
            return;
        }
        var distance = Vector3.DistanceSquared(sensorTransform.Position, currentWaypoint);
        if (distance >= LazySqrMagnitudeWayPointCheck) lazyDistanceTimer = 0;
        else if (distance < SqrMagnitudeWayPointCheck || IsPast() || (lazyDistanceTimer += Clock.Step) > LazyWayPointCheckTime)
        {
            lazyDistanceTimer = 0;
            if (++currentWayPointIndex < wayPoints.Count) currentWaypoint = wayPoints[currentWayPointIndex];
        }
    }

    /// <summary>Whether the car is past a point that it has missed. A fast driver who took a bend too wide does not turn back for it.</summary>
    private bool IsPast() => !fastDrive && cruiseVel > Leisurely && currentWayPointIndex + 1 < wayPoints.Count
        && Vector3.Dot(wayPoints[currentWayPointIndex + 1] - currentWaypoint, sensorTransform.Position - currentWaypoint) > 0;

    /// <summary>The speed between two points: full in the middle, less near them.</summary>
    private float GetSpeed()
    {
        var before = wayPoints[Maths.Clamp(currentWayPointIndex - 1, 0, wayPoints.Count - 1)];
        var length = Vector3.Distance(currentWaypoint, before);
        var left = length > 0 ? Maths.Clamp01(Vector3.Distance(currentWaypoint, sensorTransform.Position) / length) : 1;
        return cruiseVel * MathF.Exp(-(left - 0.5f) * (left - 0.5f));
    }

    /// <summary>The greatest speed at which it can turn to a point.</summary>
    /// <param name="way">The point relative to the car.</param>
    private static float SpeedIntoBend(Vector3 way)
    {
        var (aside, distance) = (MathF.Max(0, MathF.Abs(way.X) - Closely), way.Length());
        var radius = way.Z < 0 ? TurningRadius : MathF.Max(TurningRadius, distance * distance / (2 * aside + 0.01f));
        return MathF.Sqrt(Bending * radius);
    }

    /// <summary>The greatest speed that leaves room to slow down for the next corners.</summary>
    private float SpeedBeforeCorners()
    {
        var (most, place, way) = (float.PositiveInfinity, sensorTransform.Position, 0f);
        var bending = fastDrive ? Bending : Maths.Clamp(CalmBending + (cruiseVel - Brisk) / 2, CalmBending, BriskBending);
        // A fast car looks further ahead.
        var (straight, sight) = (MathF.Max(StraightSpeed, cruiseVel), MathF.Max(Sight, cruiseVel * cruiseVel / (2 * Braking)));
        for (var i = currentWayPointIndex; i < Math.Min(wayPoints.Count - 1, currentWayPointIndex + Foresight) && way < sight; i++)
        {
            way += Vector3.Distance(place, wayPoints[i]);
            // For a fast car the angle is measured between the points, and not from its own place, because it often drives beside the middle of the lane.
            if (i == currentWayPointIndex && i > 0 && !fastDrive && cruiseVel > Brisk) place = wayPoints[i - 1];
            var bend = Maths.Angle(wayPoints[i] - place, wayPoints[i + 1] - wayPoints[i]);
            var corner = Maths.Lerp(straight, CornerSpeed, bend / 80);
            // Where the points lie close together, small angles make a tight bend.
            if (bend > 1) corner = MathF.Min(corner,
                MathF.Sqrt(bending * Vector3.Distance(place, wayPoints[i + 1]) / (2 * MathF.Sin(MathF.Min(bend, 90) * Maths.ToRadians))));
            most = MathF.Min(most, MathF.Sqrt(corner * corner + 2 * Braking * MathF.Max(0, way - 4)));
            place = wayPoints[i];
        }
        return most;
    }

    /// <summary>Frees a stuck car: two seconds backwards with the wheels turned away, then one forwards.</summary>
    private float ProceedStack(float wanted, out float steer)
    {
        if (stackTimer > 0) stackTimer -= Clock.Step * (fastDrive ? Hurried : 1);
        else (stackSteerSign, isStacked) = (0, false);
        if (stackSteerSign == 0) stackSteerSign = -(int)Maths.Sign(wanted);
        var isForwards = stackTimer - MathF.Truncate(stackTimer / 2) <= OneWayTime;
        steer = isForwards ? -stackSteerSign : stackSteerSign;
        // Slowly where there is little room beside it, and backwards at half that speed.
        return Maths.Clamp((isForwards ? Most : -MathF.Min(Most / 2, fastDrive ? FastestBack : Back)) - speed, -1, 1);
    }

    private void Drive(float throttle)
    {
        carVehicleParent.VehicleEnv = VehicleEnvironment.None;
        // Not while it only trembles: a car that stands and is braked for that would never set off.
        var isOpposing = throttle * speed < 0 && MathF.Abs(speed) > StackVelocity;
        carVehicleParent.SetAccel(throttle, isOpposing);
        carPresenterInstance.GetBackLights().SetActivePart(isOpposing);
    }

    private void ApplySteer(float steer)
    {
        carVehicleParent.SetSteer(steer);
        carVehicleParent.SetRoll(steer, false);
    }
}
