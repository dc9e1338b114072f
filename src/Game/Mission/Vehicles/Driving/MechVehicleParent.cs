namespace Ostrel.Zelkor.Mission;

/// <summary>Makes a machine walk on two legs. The animation of the legs moves it; no force does.</summary>
public sealed class MechVehicleParent : VehicleParent
{
    private const float AccelerationTolerance = 0.01f, SteerTolerance = 0.05f, ParkingSpeed = 5;

    internal LegsControl LegsControlForUpdate = null!;

    /// <summary>Lent by the presenter that drives it.</summary>
    public Animator? LegsAnimator { get; set; }

    /// <summary>The velocity over the ground, in the machine's own axes.</summary>
    public Vector3 localVelocity { get; private set; }

    public float accelInput { get; private set; }
    public float brakeInput { get; private set; }
    public float steerInput { get; private set; }

    public override void SetupVehicle(Body? r)
    {
        base.SetupVehicle(r);
        accelInput = brakeInput = steerInput = 0;
        localVelocity = default;
        LegsControlForUpdate.ResetParameters();
    }

    public void SetSteer(float f) => steerInput = MathF.Abs(f) > SteerTolerance ? Maths.Clamp(f, -1, 1) : 0;

    public void SetAccel(float f, bool parking)
    {
        var isIdle = MathF.Abs(f) < AccelerationTolerance;
        (accelInput, brakeInput) = isIdle ? (0, 1) : (Maths.Clamp(f, -1, 1), 0);
        if (parking || isIdle && VelocityMagnitude < ParkingSpeed) accelInput = brakeInput = 0;
    }

    public void SetBrake(float f) => brakeInput = Maths.Clamp(f, -1, 1);

    public void FixedUpdateProcess()
    {
        if (VehicleBody is not { } body) return;
        localVelocity = Transform.DirectionToLocal(body.Velocity with { Y = 0 });
        SqrVelocityMagnitude = localVelocity.LengthSquared();
        VelocityMagnitude = MathF.Sqrt(SqrVelocityMagnitude);
        body.AngularVelocity = default;
        LegsControlForUpdate.FixedUpdateProcess();
    }

    protected override void OnCheck() => Require(LegsControlForUpdate is not null);
}

/// <summary>Turns throttle and steering into the movement of the legs.</summary>
public sealed class LegsControl : Component
{
    private const float MaxVelocity = 6;

    internal MechVehicleParent vp = null!;

    /// <summary>The share of the angle still missing by which the steering turns in each step.</summary>
    internal float
        steerRate = 0.05f, // while the driver steers
        alignRate = 0.1f; // back to the middle, after he lets go

    internal Curve steerCurve = Curve.Constant(1);

    /// <summary>Factors that depend on the seconds since the driver began to steer, or to walk.</summary>
    internal Curve steerPerTimeCurve = Curve.Linear((0, 0.3f), (1, 1)), accelerationCurve = Curve.Linear((0, 0.05f), (1, 0.2f));

    internal bool limitSteer = true, applyInReverse = true;
    internal float steerCurveStretch = 1, blindArea = 0.01f;

    private float steerAmount, riseInputTimer, lastVelocity, lastSteer;

    public Animator? LegsAnimator => vp.LegsAnimator;

    /// <summary>The speed that the driver asks of the legs; below 0 it is backwards.</summary>
    public float VelocityTarget => (vp.brakeInput == 0 ? vp.accelInput : -vp.brakeInput) * MaxVelocity;

    public void ResetParameters()
    {
        steerAmount = 0;
        Tell(0, 0);
    }

    public void FixedUpdateProcess()
    {
        var speed = vp.localVelocity.Z / steerCurveStretch;
        steerAmount = (limitSteer ? steerCurve[applyInReverse ? MathF.Abs(speed) : speed] : 1) * vp.steerInput;
        var rate = alignRate;
        if (MathF.Abs(vp.steerInput) < blindArea) riseInputTimer = 0;
        else
        {
            riseInputTimer += Clock.Step;
            rate = steerRate * steerPerTimeCurve[riseInputTimer];
        }
        lastSteer = Maths.Lerp(lastSteer, steerAmount, rate);
        if (lastVelocity * VelocityTarget < 0 || lastSteer * steerAmount < 0) riseInputTimer = 0;
        lastVelocity = Maths.Lerp(lastVelocity, VelocityTarget, accelerationCurve[riseInputTimer]);
        Tell(lastSteer, VelocityTarget);
    }

    private void Tell(float turn, float forward)
    {
        if (LegsAnimator is not { } legs) return;
        legs.Set(VehicleUtils.MechTurnHashId, turn);
        legs.Set(VehicleUtils.MechForwardMoveHashId, forward);
    }

    protected override void OnCheck() => Require(vp is not null);
}
