namespace Ostrel.Zelkor.Mission;

public enum BoatState
{
    /// <summary>Afloat.</summary>
    Water = 0,

    /// <summary>Under water.</summary>
    Immersed = 1,

    Grounded = 2,
    Air = 3,
}

/// <summary>
/// Drives a boat. In the water it is pushed along its nose and turned at any speed; engine, gearbox and steering only
/// move screw and rudder.
/// </summary>
public sealed class ShipVehicleParent : CarVehicleParent
{
    private const float MsecToKmh = 3.6f, BackwardMultiplier = 0.2f, inputRotationMultiplier = 30000, EngineForceMultiplier = 200000, RollMultiplier = 2000;
    private const float OriginalBoatMass = 3000, MaxAngularVelocity = 5, MaxDePenetrationVelocity = 80, DeadZone = 0.05f;

    /// <summary>Torque for each m/s² of acceleration: the bow rises while the boat gathers speed, and dips when it slows down.</summary>
    private const float BowRise = 18000;

    /// <summary>The share of a new acceleration that the bow follows in each step.</summary>
    private const float BowAnswer = 0.08f;

    /// <summary>In m/s². A stronger push by a wave or a quay would throw the boat over, so it is cut off here.</summary>
    private const float MostGathering = 6;

    /// <summary>The driver's input, each −1 to 1: x steers, z is the throttle.</summary>
    public readonly record struct Inputs(float XInput, float ZInput);

    internal ShipHull shipHull = null!;
    internal MotorScrew? motorScrew;

    private Inputs inputForMove;
    private float forwardSpeed = 2, maxForwardSpeed, massProportion = 1, lastSpeed, gathering;

    /// <summary>Somebody holds the boat from afar: nothing drives it or keeps it afloat.</summary>
    public bool Grabbed { get; set; }

    public float EngineForce { get; set; }

    /// <summary>The pitch of the engine's sound; a half while the boat stands.</summary>
    public float EngineForceRate => forwardSpeed > 0 ? EngineForce / forwardSpeed : 0.5f;

    public BoatState BoatState { get; private set; }

    public bool IsOnGround() => shipHull.IsOnGround;

    public override void SetupVehicle(Body? r)
    {
        base.SetupVehicle(r);
        motorScrew?.ResetParameters();
        BoatState = BoatState.Water;
        EngineForce = lastSpeed = gathering = 0;
        if (r is null) return;
        massProportion = r.Mass / OriginalBoatMass;
        (r.MaxAngularSpeed, r.MaxDepenetrationSpeed, r.AngularDrag) = (MaxAngularVelocity, MaxDePenetrationVelocity, 0);
        Grabbed = false;
    }

    public void SetInput(Inputs inputs)
    {
        inputForMove = inputs;
        SetSteer(inputs.XInput);
        SetAccel(inputs.ZInput, false);
    }

    public void ResetInputs()
    {
        inputForMove = default;
        SetSteer(0);
        SetAccel(0, true);
    }

    public void SetWaterManager(IWaterManager waterManager) => shipHull.SetParameters(waterManager);

    /// <param name="maxSpeed">In km/h.</param>
    public void SetMoveValues(float maxSpeed) => maxForwardSpeed = maxSpeed / MsecToKmh;

    public void SetEulerAngles(Vector3 angles)
    {
        if (VehicleBody is { } body) body.Transform.Euler = angles;
    }

    /// <summary>The place at which one asks whether the boat is in the water.</summary>
    public Vector3 GetMotorPosition() => (motorScrew?.Transform ?? Transform).Position;

    public override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        if (VehicleBody is not { } body) return;
        UpdateParams();
        BoatState = shipHull.GetCheckResults();
        EngineForUpdate.FixedUpdateProcess();
        GearboxTransmissionForUpdate.FixedUpdateProcess();
        SteeringControlForUpdate.FixedUpdateProcess();
        motorScrew?.FixedUpdateProcess();
        if (Grabbed) return;
        if (BoatState is BoatState.Water or BoatState.Immersed)
        {
            Move(body);
            Turn(body);
        }
        shipHull.UpdateShipHull();
    }

    private void Move(Body body)
    {
        var forward = body.Transform.Forward;
        forwardSpeed = MathF.Abs(Vector3.Dot(body.Velocity, forward));
        var throttle = MathF.Abs(inputForMove.ZInput) < DeadZone ? 0 : inputForMove.ZInput;
        if (throttle < 0) throttle *= BackwardMultiplier;
        EngineForce = Maths.Lerp(EngineForce, throttle * forwardSpeed, World.Clock.Delta);
        if (forwardSpeed <= maxForwardSpeed) body.AddForce(forward * (throttle * EngineForceMultiplier * massProportion));
    }

    private void Turn(Body body)
    {
        var drift = Vector3.Dot(body.Velocity, body.Transform.Right);
        var ahead = Vector3.Dot(body.Velocity, body.Transform.Forward);
        gathering = Maths.Lerp(gathering, Maths.Clamp((ahead - lastSpeed) / Clock.Step, -MostGathering, MostGathering), BowAnswer);
        lastSpeed = ahead;
        body.AddTorque((body.Transform.Up * (inputForMove.XInput * inputRotationMultiplier) + body.Transform.Forward * (drift * RollMultiplier)
            - body.Transform.Right * (gathering * BowRise)) * massProportion);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(shipHull is not null);
    }
}

/// <summary>The screw of a boat, driven like a wheel. It pushes nothing: the boat does that.</summary>
public sealed class MotorScrew : Component
{
    private const float DegreesPerMetre = 314.15927f, WaterRate = 100;

    internal ShipVehicleParent vp = null!;

    /// <summary>Turns about its own axis with the screw.</summary>
    internal ModelPart visual;

    internal DriveForce targetDrive = new();
    internal float feedbackRpmBias = 1, axleFriction = 0.5f;
    internal Curve rpmBiasCurve = Curve.Linear((0, 0), (1, 1));
    internal float rpmBiasCurveLimit = float.PositiveInfinity;

    private float rawRPM, currentRPM, angle;

    public void ResetParameters() => rawRPM = currentRPM = 0;

    public void FixedUpdateProcess()
    {
        var torque = targetDrive.torque;
        var target = vp.reversing ? -targetDrive.rpm : targetDrive.rpm;
        rawRPM = vp.BoatState == BoatState.Water
            ? WaterRate * vp.localVelocity.Z
            : Maths.Lerp(rawRPM, target, (torque + vp.brakeInput + vp.ebrakeInput) * World.Clock.Scale);
        var drag = torque == 0 ? axleFriction * 0.1f : 0;
        var share = target == 0 && drag + vp.ebrakeInput <= 0 ? torque : EvaluateTorque(torque, target);
        currentRPM = Maths.Lerp(rawRPM, Maths.Lerp(rawRPM, target, share), drag + torque + vp.ebrakeInput);
        targetDrive.feedbackRPM = Maths.Lerp(currentRPM, rawRPM, feedbackRpmBias);
        Spin(currentRPM * Clock.Step);
    }

    /// <summary>Only turns the visible screw.</summary>
    public void UpdateProcessFake(float speed, float delta) => Spin(speed * DegreesPerMetre * delta);

    private float EvaluateTorque(float t, float target) => Maths.Lerp(rpmBiasCurve[t], t, rawRPM / (rpmBiasCurveLimit * Maths.Sign(target)));

    private void Spin(float degrees) => visual.Turn(angle = (angle + degrees) % 360);

    protected override void OnCheck() => Require(vp is not null);
}
