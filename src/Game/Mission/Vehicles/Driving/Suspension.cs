namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The spring of a wheel and its mounting. Its z axis points outwards along the axle, its y axis up. It passes the drive of the gearbox and the steering
/// on to its wheel.
/// </summary>
public sealed class Suspension : Component
{
    internal CarVehicleParent vp = null!;
    internal Wheel wheel = null!;
    internal float brakeForce, ebrakeForce;
    internal bool steerEnabled = true, steerInverted, driveEnabled = true, driveInverted, ebrakeEnabled = true;

    /// <summary>Brakes against the turning of the vehicle, as vehicles with tracks do.</summary>
    internal bool skidSteerBrake;

    internal float steerRangeMin, steerRangeMax, steerFactor = 1, ackermannFactor;
    internal Curve camberCurve = Curve.Constant(0);
    internal float camberOffset;
    internal bool solidAxleCamber;
    internal Suspension? oppositeWheel;
    internal float sideAngle, casterAngle, toeAngle, pivotOffset;
    internal float suspensionDistance, springForce, springExponent = 1, springDampening;
    internal Curve springForceCurve = Curve.Linear((0, 0), (1, 1));
    internal float extendSpeed = 20;
    internal bool applyHardContactForce = true;
    internal float hardContactForce = 50, hardContactSensitivity = 2;
    internal bool applyForceAtGroundContact = true, leaningForce;
    internal DriveForce targetDrive = new();
    internal bool GenerateHardCollider;
    internal Transform? CompressTr;

    /// <summary>The steering, −1 to 1. The steering control writes it.</summary>
    internal float steerAngle;

    internal float steerDegrees, camberAngle;

    /// <summary>0 is pressed down, 1 hanging free.</summary>
    internal float compression = 1, targetCompression = 1;

    internal float penetration;
    internal Vector3 maxCompressPoint, springDirection, upDir, forwardDir;

    /// <summary>On the vehicle's left, where the axle points the other way.</summary>
    internal bool flippedSide { get; private set; }

    internal float flippedSideFactor { get; private set; } = 1;
    private Quaternion initialRotation = Quaternion.Identity;

    /// <summary>Keeps the pose in which it was built. The template calls it once.</summary>
    public void SetInitialParams()
    {
        initialRotation = Transform.LocalRotation;
        flippedSide = Vector3.Dot(Vector3.Transform(Vector3.UnitZ, initialRotation), Vector3.UnitX) < 0;
        flippedSideFactor = flippedSide ? -1 : 1;
    }

    public void ResetParameters()
    {
        GetCamber();
        steerRangeMax = MathF.Max(steerRangeMin, steerRangeMax);
        targetCompression = 1;
        Transform.LocalRotation = initialRotation;
        if (GenerateHardCollider) CompressTr?.Object.IsActive = vp.VehicleBody is not null;
        GetSpringVectors();
    }

    public void FixedUpdateProcess()
    {
        targetCompression = 1;
        Settle();
        if (targetCompression > 0) ApplySuspensionForce();
        targetDrive.active = driveEnabled;
        targetDrive.feedbackRPM = wheel.targetDrive.feedbackRPM;
        wheel.targetDrive.SetDrive(targetDrive);
    }

    public void UpdateProcessFake(float targetCompess)
    {
        targetCompression = targetCompess;
        Settle();
    }

    private void Settle()
    {
        GetCamber();
        GetSpringVectors();
        compression = MathF.Min(targetCompression, suspensionDistance > 0 ? Maths.Clamp01(wheel.contact.distance / suspensionDistance) : 0);
        penetration = MathF.Min(0, wheel.contact.distance);
        steerDegrees = MathF.Abs(steerAngle) * (steerAngle > 0 ? steerRangeMax : steerRangeMin);
    }

    private void GetSpringVectors()
    {
        var rotation = Transform.Rotation;
        maxCompressPoint = Transform.Position;
        upDir = Vector3.Transform(Vector3.UnitY, rotation);
        forwardDir = Vector3.Transform(Vector3.UnitZ, rotation);
        springDirection = Vector3.Transform(SpringDirection, rotation);
    }

    /// <summary>The direction down the spring, in its own axes.</summary>
    private Vector3 SpringDirection
    {
        get
        {
            float along = Sine(casterAngle) * flippedSideFactor, across = Sine(sideAngle);
            return Maths.Normalise(new Vector3(-along, MathF.Max(MathF.Abs(along), MathF.Abs(across)) - 1, -across));
        }
    }

    /// <summary>The middle of the wheel in the vehicle's axes.</summary>
    /// <param name="travel">How far the spring is out: 0 pressed down, 1 hanging free.</param>
    /// <param name="yaw">Degrees by which the wheel is turned.</param>
    internal Vector3 PlaceOfWheel(float travel, float yaw)
    {
        var lean = MathF.Max(MathF.Abs(Sine(sideAngle)), MathF.Abs(Sine(casterAngle)));
        var place = SpringDirection * suspensionDistance * travel + new Vector3(0, lean * lean * wheel.actualRadius, 0);
        if (pivotOffset != 0) place += new Vector3(Sine(yaw), 0, MathF.Cos(yaw * Maths.ToRadians) - 1) * pivotOffset;
        return Transform.LocalPosition + Vector3.Transform(place, Transform.LocalRotation);
    }

    private void GetCamber()
    {
        if (solidAxleCamber && oppositeWheel is { } other)
        {
            // Both wheels lean with the line between them.
            var across = Vector3.Transform(Maths.Normalise(other.PlaceOfWheel(other.wheel.travelDist, 0) - PlaceOfWheel(wheel.travelDist, 0)),
                Quaternion.Conjugate(Transform.LocalRotation));
            camberAngle = camberOffset + MathF.Atan2(across.Z, across.Y) * Maths.ToDegrees + 90;
        }
        else camberAngle = camberCurve[wheel.travelDist] + camberOffset;
    }

    private void ApplySuspensionForce()
    {
        if (!wheel.contact.grounded) return;
        var body = vp.VehicleBody!;
        var outOfGround = Vector3.Transform(Vector3.UnitZ, vp.norm);
        var speed = Vector3.Dot(body.VelocityAt(maxCompressPoint), outOfGround);
        var point = applyForceAtGroundContact ? wheel.contact.point : wheel.Transform.Position;
        if (suspensionDistance > 0 && targetCompression > 0)
        {
            var direction = leaningForce ? Maths.Lerp(upDir, outOfGround, MathF.Abs(MathF.Pow(Vector3.Dot(outOfGround, vp.upDir), 5))) : outOfGround;
            var force = springForce * (MathF.Pow(springForceCurve[1 - compression], MathF.Max(1, springExponent)) - (1 - targetCompression)
                - springDampening * Maths.Clamp(speed, -1, 1));
            body.AddForceAt(direction * force, point, vp.SuspensionForceMode);
        }
        if (applyHardContactForce && !GenerateHardCollider && Maths.AreClose(compression, 0))
            body.AddForceAt(outOfGround * -(Maths.Clamp(speed, -hardContactSensitivity, 0) + penetration) * hardContactForce, point, vp.SuspensionForceMode);
    }

    private static float Sine(float degrees) => MathF.Sin(degrees * Maths.ToRadians);

    protected override void OnCheck()
    {
        Require(wheel is not null);
        Require(Object.Parent == vp?.Object);
        Require(suspensionDistance >= 0 && springForce >= 0);
    }
}
