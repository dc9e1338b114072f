namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives a car along a list of points with the pedals and the wheel that the player has. Five boxes around the car tell it what is in the way; if it
/// does not get on it backs off and tries again.
/// </summary>
public sealed partial class CarAutopilotController
{
    private const float SqrMagnitudeWayPointCheck = 25, LazySqrMagnitudeWayPointCheck = 196, LazyWayPointCheckTime = 3;
    private const float SpeedLimit = 10, PassingSpeed = 3;
    private const float StackTimeToAction = 3, OneWayTime = 1;
    private const float OvertakingDelay = 0.25f;

    /// <summary>How fast it drives.</summary>
    private const float
        CornerSpeed = 7, // m/s round a right angle
        StraightSpeed = 32, // m/s
        Braking = 6; // m/s² on the way to a corner

    /// <summary>How it takes a bend.</summary>
    private const float
        Bending = 6, // in m/s²
        Closely = 3, // metres from a point at which it has met it
        TurningRadius = 6; // in metres

    /// <summary>How somebody takes a bend who is in no hurry.</summary>
    private const float
        CalmBending = 3, // in m/s²
        Brisk = 21, // m/s from which on he takes it harder
        BriskBending = 4.2f; // in m/s², at most: he has to stay on the road

    /// <summary>
    /// In m/s. Faster than this it turns the wheel the more and slows down until it is round, or it would leave the road in every bend.
    /// </summary>
    private const float Leisurely = 12;

    /// <summary>He who is in a hurry feels his way past what is in the way.</summary>
    private const float
        Impatience = 3, // times as soon as for others it is a jam
        Hurried = 1.7f, // times as soon as for others it is over
        FeelingSpeed = 2.5f; // in m/s

    /// <summary>Metres a second backwards, where one sees little.</summary>
    private const float Back = 2.5f, FastestBack = 4;

    /// <summary>On average over a moment, since wheels that push against a wall make a car tremble.</summary>
    private const float StackVelocity = 0.25f, Averaging = 0.06f;

    /// <summary>Seconds for which it waits behind others before it tries another way.</summary>
    private const float Forbearance = 6;

    /// <summary>Metres that it must get away from a place to have got on.</summary>
    private const float GettingOn = 8;

    /// <summary>Corners that it sees coming, and metres.</summary>
    private const int Foresight = 8, Sight = 45;

    /// <summary>Points that it would pass within the root of so many seconds are left out.</summary>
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

    /// <summary>In metres a second; −1 for the usual one.</summary>
    public float OverrideSpeedLimit { get; set; }

    /// <summary>For how long it has stood still with a way before it.</summary>
    public float TotalStackedTime { get; set; }

    /// <summary>For how long it has not got away from where it is, whatever it has tried.</summary>
    public float HeldUpTime => Time.Now - heldSince;

    /// <summary>The way is at its end, or there was none.</summary>
    public bool LastWaypointReached { get; set; }

    private float CruiseSpeed => OverrideSpeedLimit > -1 ? OverrideSpeedLimit : SpeedLimit;

    /// <summary>From here it has been held up by nothing yet.</summary>
    public void BeginAnew() => (heldAt, heldSince) = (sensorTransform.Position, Time.Now);

    /// <summary>Takes a new way. The list stays the caller's.</summary>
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

    /// <summary>Brakes to a stop.</summary>
    public void StopMoveClearPath()
    {
        wayPoints.Clear();
        (currentWayPointIndex, currentWaypoint) = (0, sensorTransform.Position);
        (TotalStackedTime, LastWaypointReached, lazyDistanceTimer) = (0, false, 0);
    }

    /// <summary>Faster, and less afraid of what stands beside the way.</summary>
    public void FastDrive(bool status, float fastCruiseVel) => (fastDrive, cruiseVel) = (status, status ? fastCruiseVel : CruiseSpeed);

    /// <summary>One shove towards the next point.</summary>
    public void Overtaking(float rotateForce, float pushForce) =>
        (this.rotateForce, this.pushForce, isOvertaking, startOvertakingTime) = (rotateForce, pushForce, true, Time.Now);

    /// <summary>Once in each physics step, before the car's own.</summary>
    /// <param name="canDrive">Enough wheels are on the ground.</param>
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
        if (MakesWay != 0)
        {
            GetOutOfTheWay(canDrive, isFrozen);
            return;
        }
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
        // Time spent standing adds up until it has been of use.
        if (velocity < StackVelocity && !isStacked && !(IsInRow && HeldUpTime < Forbearance)) isStacked = (stackTimer += Clock.Step * (fastDrive ? Impatience : 1)) > StackTimeToAction;
        TotalStackedTime = wayPoints.Count > 0 && velocity < StackVelocity ? TotalStackedTime + Clock.Step : 0;
        ExpandSensors();

        var way = sensorTransform.ToLocal(currentWaypoint);
        var distance = way.Length() + 0.00001f;
        var (steer, ahead) = (way.X / distance, way.Z / distance);
        float target;
        if (fastDrive)
        {
            // Round with it, whatever it takes.
            if (ahead < 0) steer = Maths.Sign(steer);
            target = MathF.Min(GetSpeed(), SpeedIntoBend(way));
        }
        else
        {
            if (ahead < 0) steer = MathF.Sign(steer);
            target = Maths.Lerp(PassingSpeed, cruiseVel, (ahead - 0.5f) / 0.05f);
            if (cruiseVel > Leisurely) (steer, target) = (Maths.Clamp(steer * MathF.Min(cruiseVel, Brisk) / Leisurely, -1, 1), MathF.Min(target, SpeedIntoBend(way)));
        }
        target = MathF.Min(MathF.Min(target, Most), SpeedBeforeCorners());
        var wanted = steer;
        var throttle = ProceedSensors(ref steer, target);
        if (isStacked) throttle = ProceedStack(wanted, out steer);
        else if (Passing != 0) steer = Maths.Clamp(steer + Passing * Swerving, -1, 1);
        if (canDrive && !BrakeForPeople(throttle)) Drive(isFrozen ? 0 : throttle);
        ApplySteer(isFrozen ? 0 : steer);
    }

    private void WayPointsProcess()
    {
        if (wayPoints.Count == 0 || Vector3.DistanceSquared(sensorTransform.Position, heldAt) > GettingOn * GettingOn) BeginAnew();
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

    /// <summary>A brisk driver who has come round a bend too wide does not turn back for its point.</summary>
    private bool IsPast() => !fastDrive && cruiseVel > Leisurely && currentWayPointIndex + 1 < wayPoints.Count
        && Vector3.Dot(wayPoints[currentWayPointIndex + 1] - currentWaypoint, sensorTransform.Position - currentWaypoint) > 0;

    /// <summary>Full speed in the middle between two points, less near them.</summary>
    private float GetSpeed()
    {
        var before = wayPoints[Maths.Clamp(currentWayPointIndex - 1, 0, wayPoints.Count - 1)];
        var length = Vector3.Distance(currentWaypoint, before);
        var left = length > 0 ? Maths.Clamp01(Vector3.Distance(currentWaypoint, sensorTransform.Position) / length) : 1;
        return cruiseVel * MathF.Exp(-(left - 0.5f) * (left - 0.5f));
    }

    /// <summary>The fastest at which it gets round to a point, seen from the car.</summary>
    private static float SpeedIntoBend(Vector3 way)
    {
        var (aside, distance) = (MathF.Max(0, MathF.Abs(way.X) - Closely), way.Length());
        var radius = way.Z < 0 ? TurningRadius : MathF.Max(TurningRadius, distance * distance / (2 * aside + 0.01f));
        return MathF.Sqrt(Bending * radius);
    }

    /// <summary>The fastest that still leaves room to slow down for what comes.</summary>
    private float SpeedBeforeCorners()
    {
        var (most, place, way) = (float.PositiveInfinity, sensorTransform.Position, 0f);
        var bending = fastDrive ? Bending : Maths.Clamp(CalmBending + (cruiseVel - Brisk) / 2, CalmBending, BriskBending);
        // At speed he looks further ahead.
        var (straight, sight) = (MathF.Max(StraightSpeed, cruiseVel), MathF.Max(Sight, cruiseVel * cruiseVel / (2 * Braking)));
        for (var i = currentWayPointIndex; i < Math.Min(wayPoints.Count - 1, currentWayPointIndex + Foresight) && way < sight; i++)
        {
            way += Vector3.Distance(place, wayPoints[i]);
            // A road is straight also for whoever races along beside its middle.
            if (i == currentWayPointIndex && i > 0 && !fastDrive && cruiseVel > Brisk) place = wayPoints[i - 1];
            var bend = Maths.Angle(wayPoints[i] - place, wayPoints[i + 1] - wayPoints[i]);
            var corner = Maths.Lerp(straight, CornerSpeed, bend / 80);
            // Where the points lie close together, small angles make a tight bend.
            if (bend > 1) corner = MathF.Min(corner, MathF.Sqrt(bending * Vector3.Distance(place, wayPoints[i + 1]) / (2 * MathF.Sin(MathF.Min(bend, 90) * Maths.ToRadians))));
            most = MathF.Min(most, MathF.Sqrt(corner * corner + 2 * Braking * MathF.Max(0, way - 4)));
            place = wayPoints[i];
        }
        return most;
    }

    /// <summary>Two seconds backwards with the wheels turned away, then one forwards.</summary>
    private float ProceedStack(float wanted, out float steer)
    {
        if (stackTimer > 0) stackTimer -= Clock.Step * (fastDrive ? Hurried : 1);
        else (stackSteerSign, isStacked) = (0, false);
        if (stackSteerSign == 0) stackSteerSign = -(int)Maths.Sign(wanted);
        var isForwards = stackTimer - MathF.Truncate(stackTimer / 2) <= OneWayTime;
        steer = isForwards ? -stackSteerSign : stackSteerSign;
        // Past others with care, and backwards with twice as much.
        return Maths.Clamp((isForwards ? Most : -MathF.Min(Most / 2, fastDrive ? FastestBack : Back)) - speed, -1, 1);
    }

    private void Drive(float throttle)
    {
        carVehicleParent.VehicleEnv = VehicleEnvironment.None;
        // Not while it stands and trembles: braked for that, it would never set off.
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
