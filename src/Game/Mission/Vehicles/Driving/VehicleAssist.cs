namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Makes driving easier. It catches slides, presses the car down, rights it when it lies on its roof, and lets the player roll it in the
/// air. <see cref="SteadyHands"/> helps only the player.
/// </summary>
public sealed class VehicleAssist : Component
{
    private const float AngularDragInAir = 2, UpDotThresholdRollInputProcess = 0.1f, MaxAngularSppedRollInputProcess = 0.5f, OnItsNose = 0.4f,
        OnItsSide = 0.8f, RestingSpeed = 0.5f, PushingSpeed = 1, FreeSpeed = 2, KeptAfterRollOver = 0.25f, NearlyUp = 0.6f;

    /// <summary>Brakes hold a vehicle in its place.</summary>
    private const float
        HeldBelow = 0.3f, // m/s: up to this speed
        SteepestStand = 0.8f; // on slopes up to this one; 1 is level

    /// <summary>A vehicle that creeps away from its place is pulled back.</summary>
    private const float
        Creeping = 0.03f, // m/s: a faster one has been shoved, and gets a new place
        PullsBack = 3; // how firmly

    private const int StepsAfterJump = 20, StepsUntilStruggle = 30;

    internal CarVehicleParent vp = null!;

    /// <summary>The help on the ground needs all wheels on it.</summary>
    internal bool basedOnWheelsGrounded;

    /// <summary>How firmly a sliding car is held at the rate of turning that the steering asks for; 0 is no help.</summary>
    internal float driftSpinAssist;

    internal float driftSpinSpeed, driftSpinExponent = 1;
    internal Curve driftSpinCurve = Curve.Linear((0, 0), (10, 1));

    /// <summary>Holds the car at an angle, and not at a rate of turning.</summary>
    internal bool autoSteerDrift;

    internal float maxDriftAngle = 70, driftPush;
    internal bool straightenAssist;

    internal float
        hold, // m/s² with which all tyres together can turn the car from its direction
        help, // m/s² that the player gets on top
        hangOut; // radians by which the tail hangs out when he takes a bend

    internal float downforce = 1;
    internal Curve downforceCurve = Curve.Linear((0, 0), (20, 1));
    internal bool invertDownforceInReverse, applyDownforceInAir;
    internal bool autoRollOver;
    internal float rollCheckDistance = 1, rollOverForce = 1, rollSpeedThreshold;

    /// <summary>
    /// The push that frees a vehicle which gives throttle and does not move, because it hangs on its belly. In m/s².
    /// </summary>
    internal float strugglePush;

    internal float initialAngularDrag = 0.05f;
    internal bool angularDragOnJump;
    internal float fallSpeedLimit = float.PositiveInfinity;
    internal bool applyFallLimitUpwards;
    internal float DefaultDrag, WaterDrag = 2;
    internal Curve rightDotForceCurve = Curve.Ease((0, 0), (1, 30));
    internal Curve speedScaleCurve = Curve.Ease((0, 0.1f), (7, 1), (20, 0.1f));

    private float groundedFactor, targetDriftAngle;
    private int angDragTime, struggleTime;
    private bool isGettingUp, strugglesAhead;

    /// <summary>The place where the brakes hold it.</summary>
    private Vector3? stand;

    /// <summary>Whether the vehicle lies on its roof or side and is being righted.</summary>
    public bool RolledOver { get; private set; }

    private Body Body => vp.VehicleBody!;
    private SteadyHands Hands => field ??= new(this);

    public void ResetParameters()
    {
        RolledOver = false;
        stand = null;
        Hands.LetGo();
        vp.VehicleBody?.AngularDrag = initialAngularDrag;
    }

    public void FixedUpdateProcess()
    {
        if (vp.groundedWheels == 0)
        {
            if (angularDragOnJump)
            {
                angDragTime = Math.Max(0, angDragTime - 1);
                Body.AngularDrag = angDragTime > 0 && vp.upDot > 0.5f ? AngularDragInAir : initialAngularDrag;
            }
        }
        else
        {
            groundedFactor = basedOnWheelsGrounded ? vp.groundedWheels / vp.WheelsForUpdate.Length : 1;
            angDragTime = StepsAfterJump;
            Body.AngularDrag = initialAngularDrag;
            if (driftSpinAssist > 0) ApplySpinAssist();
            if (driftPush > 0) ApplyDriftPush();
            Hands.Steer();
        }
        if (vp.groundedWheels > 0 && vp.ebrakeInput >= 1) StandStill();
        else stand = null;
        if (downforce > 0) ApplyDownforce();
        if (autoRollOver) RollOver();
        if (strugglePush > 0) Struggle();
        var falling = vp.localVelocity.Y;
        if (MathF.Abs(falling) > fallSpeedLimit && (falling < 0 || applyFallLimitUpwards)) Push(new(0, -falling, 0), vp.AssistForceMode);
        RollAssisProcess();
        ApplyEnvDrag();
    }

    private void ApplySpinAssist()
    {
        var (speed, slide, yaw) = (vp.localVelocity.Z, vp.localVelocity.X, vp.localAngularVel.Y);
        var wanted = vp.steerInput * driftSpinSpeed * (speed >= 0 ? 1 : Maths.Sign(VehicleParent.MaxAbs(vp.accelInput, -vp.brakeInput)));
        if (autoSteerDrift)
        {
            var side = vp.steerInput == 0 ? 0 : Maths.Sign(vp.steerInput);
            targetDriftAngle = -(Maths.Sign(slide) == side ? side : vp.steerInput) * maxDriftAngle;
            var goes = Maths.Normalise(new Vector3(slide, 0, speed));
            var shall = new Vector3(MathF.Sin(targetDriftAngle * Maths.ToRadians), 0, MathF.Cos(targetDriftAngle * Maths.ToRadians));
            wanted = driftSpinSpeed * (goes - shall).Length() * Maths.Sign((goes - shall).Z) * side - 2 * yaw * Maths.Clamp01(Vector3.Dot(goes, shall));
        }
        Turn(new(0, (wanted - yaw) * driftSpinAssist * driftSpinCurve[MathF.Pow(MathF.Abs(slide), driftSpinExponent)] * groundedFactor, 0), vp.AssistForceMode);
        if (!straightenAssist || !Maths.AreClose(vp.steerInput, 0) || vp.SqrVelocityMagnitude <= 5) return;
        var across = Vector3.Dot(vp.rightDir, Maths.Normalise(Body.Velocity));
        if (MathF.Abs(across) < 0.1f) Turn(new(0, across * 100 * Maths.Sign(speed) * driftSpinAssist, 0), vp.AssistForceMode);
    }

    private void ApplyDriftPush()
    {
        var (speed, slide) = (vp.localVelocity.Z, vp.localVelocity.X);
        var push = MathF.Abs((vp.accelInput - vp.brakeInput) * MathF.Abs(slide) * driftPush * groundedFactor
            * (1 - MathF.Abs(Vector3.Dot(vp.forwardDir, Maths.Normalise(Body.Velocity)))));
        Body.AddForce(Vector3.Transform(new(push * Maths.Sign(slide), push * Maths.Sign(speed), 0), vp.norm), vp.AssistForceMode);
    }

    private void ApplyDownforce()
    {
        if (vp.groundedWheels == 0 && !applyDownforceInAir) return;
        var speed = vp.localVelocity.Z;
        var force = downforceCurve[MathF.Abs(speed)] * downforce * (applyDownforceInAir ? 1 : groundedFactor);
        Push(new(0, invertDownforceInReverse ? -force * Maths.Sign(speed) : -force, 0), vp.AssistForceMode);
        if (invertDownforceInReverse && speed < 0) Turn(new(force, 0, 0), vp.AssistForceMode);
    }

    private void RollOver()
    {
        RolledOver = vp.groundedWheels == 0 && vp.VelocityMagnitude < rollSpeedThreshold && vp.upDot < OnItsSide && rollCheckDistance > 0
            && (IsGroundAt(vp.upDir) || IsGroundAt(vp.rightDir) || IsGroundAt(-vp.rightDir));
        // A vehicle on its side may still have its lower wheels on the ground.
        var leans = vp.groundedWheels > 0 && vp.groundedWheels < vp.WheelsForUpdate.Length && vp.VelocityMagnitude < rollSpeedThreshold && vp.upDot < OnItsSide;
        if (RolledOver || leans) Turn(new(0, 0, -Maths.Sign(vp.rightDot) * rollOverForce), vp.AssistForceMode);
        // A vehicle that stands on its nose has to fall forwards or backwards, not to the side.
        else if (vp.groundedWheels == 0 && vp.VelocityMagnitude < rollSpeedThreshold && MathF.Abs(vp.forwardDot) > OnItsNose)
            Turn(new(Maths.Sign(vp.forwardDot) * Maths.Sign(vp.upDot) * rollOverForce, 0, 0), vp.AssistForceMode);
        isGettingUp |= RolledOver || leans;
        if (!isGettingUp || vp.upDot <= NearlyUp) return;
        // Slowed down, or it would tumble over its wheels on to the other side.
        isGettingUp = false;
        Body.AngularVelocity *= KeptAfterRollOver;
    }

    /// <summary>Holds a braked vehicle in its place. Tyres hold only while they slip, so without this it would slowly creep downhill.</summary>
    private void StandStill()
    {
        var up = vp.wheelNormalAverage;
        var slip = Along(Body.Velocity - vp.wheelContactsVelocity);
        var place = vp.Transform.Position;
        if (up.Y < SteepestStand || slip.LengthSquared() > HeldBelow * HeldBelow)
        {
            stand = null;
            return;
        }
        // The place moves along with the ground under the vehicle. After a shove, the vehicle gets a new place where it stands.
        stand = slip.LengthSquared() < Creeping * Creeping && stand is { } last ? last + vp.wheelContactsVelocity * Clock.Step : place;
        Body.AddForce(-Along(Physics.Gravity), ForceMode.Acceleration);
        Body.AddForce(slip * -0.5f + Along(stand.Value - place) * PullsBack, ForceMode.VelocityChange);

        Vector3 Along(Vector3 way) => way - up * Vector3.Dot(way, up);
    }

    private void Struggle()
    {
        var speed = MathF.Abs(vp.localVelocity.Z);
        // The key counts, and not the pedals: a car that hangs on something trembles, and brakes for a moment each time.
        var pedal = vp.IsInPlayersHand ? vp.carPlayerActor_yAxis : vp.accelInput - vp.brakeInput;
        if (speed > FreeSpeed || pedal == 0 || pedal > 0 != strugglesAhead) (struggleTime, strugglesAhead) = (0, pedal > 0);
        else if (speed < (vp.IsInPlayersHand ? PushingSpeed : RestingSpeed)) struggleTime++;
        if (struggleTime < StepsUntilStruggle) return;
        Body.Wake();
        Push(new(0, 0, strugglesAhead ? strugglePush : -strugglePush), vp.AssistForceMode);
    }

    private bool IsGroundAt(Vector3 way) =>
        Physics.Ray(Transform.Position, way, rollCheckDistance, out _, new QueryFilter(VehicleGlobalControlManager.GroundMaskStatic, except: Body));

    /// <summary>The player rolls the vehicle in the air, or back from its side on to its wheels.</summary>
    private void RollAssisProcess()
    {
        if (vp.WheelsForUpdate.Length < 2 || !vp.UseRollAssist || Maths.AreClose(vp.rollInput, 0) || vp.VehicleEnv == VehicleEnvironment.Water
            || vp.groundedWheels == vp.WheelsForUpdate.Length) return;
        var rollRate = vp.localAngularVel.Z;
        var isSlow = MathF.Abs(rollRate) <= MaxAngularSppedRollInputProcess;
        var rightsItself = isSlow && Maths.Sign(vp.rollInput) == Maths.Sign(vp.rightDot);
        if (vp.upDot <= UpDotThresholdRollInputProcess)
        {
            if (rightsItself) Turn(new(0, 0, -vp.rollInput), ForceMode.VelocityChange);
            return;
        }
        if (vp.groundedWheels == 0 ? Maths.Sign(vp.rollInput) == Maths.Sign(rollRate) || isSlow : rightsItself)
            Turn(new(0, 0, -vp.rollInput * rightDotForceCurve[MathF.Abs(vp.rightDot)] * speedScaleCurve[vp.VelocityMagnitude]), ForceMode.Acceleration);
    }

    private void ApplyEnvDrag() => Body.Drag = vp.VehicleEnv == VehicleEnvironment.Water ? WaterDrag : DefaultDrag;

    internal void Push(Vector3 force, ForceMode mode) => Body.AddForce(vp.Transform.DirectionToWorld(force), mode);
    internal void Turn(Vector3 torque, ForceMode mode) => Body.AddTorque(vp.Transform.DirectionToWorld(torque), mode);

    protected override void OnCheck() => Require(vp is not null);
}
