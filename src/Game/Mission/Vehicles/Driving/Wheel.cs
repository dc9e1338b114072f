namespace Ostrel.Zelkor.Mission;

/// <summary>Whether the grip ahead and the grip to the side also depend on each other's slip: both, only one of them, or neither.</summary>
public enum SlipDependenceMode { dependent = 0, forward = 1, sideways = 2, independent = 3 }

/// <summary>What a wheel stands on.</summary>
public sealed class WheelContact
{
    public bool grounded;
    public Collider? col;
    public Vector3 point, normal;

    /// <summary>The velocity over the ground, in the wheel's axes.</summary>
    public Vector3 relativeVelocity;

    /// <summary>Metres from the tyre, with its spring pressed down, to the ground. Below 0 the ground is inside the tyre.</summary>
    public float distance;
}

/// <summary>Finds the ground, turns with drive and brakes, and pushes the vehicle by the grip of its tyre.</summary>
public sealed class Wheel : Component
{
    /// <summary>The factor from metres a second / circumference to the unit of the drive.</summary>
    internal const float RpmPerTurn = 314.15927f;

    /// <summary>How steeply two directions point up: 1 is straight up, 0 level.</summary>
    private const float
        SteepestGround = 0.4f, // the normal of ground that carries a wheel
        Upright = 0.85f; // the spring of a wheel that can stand on a kerb

    internal CarVehicleParent vp = null!;
    internal Suspension suspensionParent = null!;

    internal ModelPart
        visual, // the visible wheel
        steeredVisual; // the part above it that turns with the steering, if there is one

    /// <summary>Where the wheel was modelled.</summary>
    internal Vector3 visualRest;

    internal DriveForce targetDrive = new();
    internal float tireRadius, tireWidth;
    internal float feedbackRpmBias;
    internal Curve rpmBiasCurve = Curve.Linear((0, 0), (1, 1));
    internal float rpmBiasCurveLimit = float.PositiveInfinity;
    internal float axleFriction;
    internal float frictionSmoothness = 0.5f;
    internal float forwardFriction = 1, sidewaysFriction = 1, forwardCurveStretch = 1, sidewaysCurveStretch = 1;
    internal Curve forwardFrictionCurve = Curve.Linear((0, 0), (1, 1)), sidewaysFrictionCurve = Curve.Linear((0, 0), (1, 1));
    internal SlipDependenceMode slipDependence = SlipDependenceMode.sideways;
    internal float forwardSlipDependence = 2, sidewaysSlipDependence = 2;

    /// <summary>A factor on the grip, depending on how level the ground is.</summary>
    internal Curve normalFrictionCurve = Curve.Constant(1);

    internal float compressionFrictionFactor = 0.5f;
    internal bool applyForceAtGroundContact;

    internal readonly WheelContact contact = new();
    internal Vector3 localVel, frictionForce, contactVelocity, forceApplicationPoint, upDir;
    internal float actualRadius, circumference, rawRPM, currentRPM, actualTargetRPM, actualTorque, actualEbrake;
    internal float forwardSlip, sidewaysSlip, airTime, travelDist = 1;
    private float spin;

    internal bool grounded => contact.grounded;
    internal Vector3 contactPoint => contact.point;

    public void ResetParameters()
    {
        Measure();
        travelDist = suspensionParent.targetCompression;
        rawRPM = currentRPM = actualTargetRPM = actualTorque = actualEbrake = airTime = forwardSlip = sidewaysSlip = 0;
        targetDrive.rpm = targetDrive.torque = targetDrive.feedbackRPM = 0;
        forceApplicationPoint = Transform.Position;
        frictionForce = default;
        ResetContactPoint();
    }

    /// <summary>The line on which it looks for the ground: from the top of the spring to the lowest point of the tyre.</summary>
    internal (Vector3 From, Vector3 To) Feeler =>
        (suspensionParent.Transform.Position, suspensionParent.Transform.Position + suspensionParent.springDirection * FeelerLength);

    private float FeelerLength => MathF.Max(suspensionParent.suspensionDistance * MathF.Max(0.001f, suspensionParent.targetCompression) + tireRadius, 0.001f);

    /// <param name="ground">Null to keep the contact of the last step.</param>
    public void FixedUpdateProcess(Surroundings? ground)
    {
        var body = vp.VehicleBody!;
        Measure();
        upDir = Transform.Up;
        localVel = body.VelocityAt(forceApplicationPoint);
        actualEbrake = suspensionParent.ebrakeEnabled ? suspensionParent.ebrakeForce : 0;
        actualTargetRPM = suspensionParent.driveInverted ? -targetDrive.rpm : targetDrive.rpm;
        actualTorque = suspensionParent.driveEnabled ? targetDrive.torque : 0;

        if (ground is not null) GetWheelContact(ground);
        else if (contact.grounded) contact.point += localVel * Clock.Step;
        airTime = contact.grounded ? 0 : airTime + Clock.Step;
        forceApplicationPoint = applyForceAtGroundContact && contact.grounded ? contact.point : Transform.Position;

        GetRawRPM();
        ApplyDrive();
        Travel(Clock.Step);
        RotateWheel();
        Show(currentRPM, Clock.Step);
        GetSlip();
        if (contact.grounded) ApplyFriction(body);
    }

    /// <summary>Only turns and moves the visible wheel.</summary>
    public void UpdateProcessFake(float velMag, float delta)
    {
        Measure();
        Travel(delta);
        RotateWheel();
        Show(circumference > 0 ? velMag / circumference * RpmPerTurn : 0, delta);
    }

    private void Measure() => (actualRadius, circumference) = (tireRadius, MathF.Tau * tireRadius);

    private void GetWheelContact(Surroundings ground)
    {
        var suspension = suspensionParent;
        // A car that leans against a house must not drive up its wall. Two-wheelers lean in every bend.
        if (!ground.Ray(suspension.Transform.Position, suspension.springDirection, FeelerLength, out var hit)
            || hit.Normal.Y < SteepestGround && suspension.springDirection.Y > -Upright && vp.WheelsForUpdate.Length > 2)
        {
            ResetContactPoint();
            return;
        }
        var toWheel = Quaternion.Conjugate(Transform.Rotation);
        contact.grounded = true;
        contact.distance = hit.Distance - actualRadius;
        // The point where the contact will be when the spring pushes.
        contact.point = hit.Point + localVel * Clock.Step;
        contact.normal = hit.Normal;
        contact.col = hit.Collider;
        contactVelocity = hit.Body?.VelocityAt(hit.Point) ?? default;
        contact.relativeVelocity = Vector3.Transform(localVel - contactVelocity, toWheel);
    }

    private void ResetContactPoint()
    {
        contact.grounded = false;
        contact.distance = suspensionParent.suspensionDistance;
        contact.point = contact.relativeVelocity = contactVelocity = default;
        contact.normal = upDir;
        contact.col = null;
    }

    /// <summary>The ground turns the wheel. In the air the drive does.</summary>
    private void GetRawRPM()
    {
        if (contact.grounded) rawRPM = contact.relativeVelocity.X / circumference * -RpmPerTurn * suspensionParent.flippedSideFactor;
        else rawRPM = Maths.Lerp(rawRPM, actualTargetRPM,
            World.Clock.Scale * (actualTorque + suspensionParent.brakeForce * vp.brakeInput + actualEbrake * vp.ebrakeInput));
    }

    private void ApplyDrive()
    {
        var way = suspensionParent.skidSteerBrake ? vp.localAngularVel.Y : vp.localVelocity.Z;
        // When the vehicle rolls backwards, the throttle brakes.
        var brake = suspensionParent.brakeForce * (way > 0 ? vp.brakeInput : Maths.Clamp01(vp.accelInput));
        // While the tail slides, the front wheels roll on.
        var ebrake = actualEbrake * vp.ebrakeInput;
        var isFree = Maths.AreClose(actualTorque, 0);
        if (isFree) brake += axleFriction * 0.1f;

        var isIdle = isFree && MathF.Abs(actualTargetRPM) < 0.01f || Maths.AreClose(actualTargetRPM, 0);
        var isShaped = !isIdle || brake + ebrake > 0;
        var turned = Maths.Lerp(rawRPM, actualTargetRPM, isShaped ? EvaluateTorque(actualTorque) : actualTorque);
        turned = Maths.Lerp(turned, 0, MathF.Max(brake, ebrake));
        var firmness = brake + actualTorque + ebrake;
        currentRPM = Maths.Lerp(rawRPM, turned, isShaped ? EvaluateTorque(firmness) : firmness);
        targetDrive.feedbackRPM = Maths.Lerp(currentRPM, rawRPM, feedbackRpmBias);
    }

    private float EvaluateTorque(float t) => Maths.Lerp(rpmBiasCurve[t], t, rawRPM / (rpmBiasCurveLimit * Maths.Sign(actualTargetRPM)));

    /// <summary>A wheel that has lost the ground sinks to the end of its spring.</summary>
    private void Travel(float delta)
    {
        var to = suspensionParent.compression;
        travelDist = contact.grounded || to < travelDist ? to : Maths.Lerp(travelDist, to, suspensionParent.extendSpeed * delta);
    }

    private void RotateWheel()
    {
        var s = suspensionParent;
        var inner = Maths.Sign(s.steerAngle) == s.flippedSideFactor ? 1 + s.ackermannFactor : 1 - s.ackermannFactor;
        Transform.LocalRotation = Maths.Euler(
            s.camberAngle + s.casterAngle * s.steerAngle * s.flippedSideFactor, Yaw = inner * s.steerDegrees - s.toeAngle * s.flippedSideFactor, 0);
    }

    internal float Yaw { get; private set; }

    private void Show(float rate, float delta)
    {
        if (visual.View is null) return;
        spin = (spin + rate * delta) % 360;
        visual.Turn(spin);
        steeredVisual.Turn(Yaw);
        visual.Shift(suspensionParent.PlaceOfWheel(travelDist, Yaw) - visualRest);
    }

    private void GetSlip()
    {
        sidewaysSlip = contact.grounded ? contact.relativeVelocity.Z * 0.1f / sidewaysCurveStretch : 0;
        forwardSlip = contact.grounded ? (rawRPM - currentRPM) * 0.01f / forwardCurveStretch : 0;
    }

    private void ApplyFriction(Body body)
    {
        float f = forwardSlip, s = sidewaysSlip;
        var forward = slipDependence is SlipDependenceMode.dependent or SlipDependenceMode.forward ? MathF.Abs(f - s) : MathF.Abs(f);
        var sideways = slipDependence is SlipDependenceMode.dependent or SlipDependenceMode.sideways ? MathF.Abs(s - f) : MathF.Abs(s);
        var x = Maths.Clamp01(forwardSlipDependence - Maths.Clamp01(MathF.Abs(s)))
            * forwardFriction * forwardFrictionCurve[forward] * Maths.Sign(f) * suspensionParent.flippedSideFactor;
        var z = Maths.Clamp01(sidewaysSlipDependence - Maths.Clamp01(MathF.Abs(f)))
            * sidewaysFriction * sidewaysFrictionCurve[sideways] * -Maths.Sign(s) * normalFrictionCurve[Maths.Clamp01(contact.normal.Y)];
        var pressed = 1 - compressionFrictionFactor;
        if (compressionFrictionFactor > 0)
            pressed += (1 - suspensionParent.compression) * compressionFrictionFactor
                * Maths.Clamp01(MathF.Abs(Vector3.Dot(localVel, suspensionParent.forwardDir)) * 10);
        frictionForce = Maths.Lerp(frictionForce, Vector3.Transform(new Vector3(x, 0, z) * pressed, Transform.Rotation), 1 - frictionSmoothness);
        body.AddForceAt(frictionForce, forceApplicationPoint, vp.WheelForceMode);
        contact.col?.Body?.AddForceAt(-frictionForce, contact.point, vp.WheelForceMode);
    }

    protected override void OnCheck()
    {
        Require(vp is not null && suspensionParent is not null);
        Require(tireRadius > 0);
        Require(frictionSmoothness is >= 0 and < 1);
    }
}
