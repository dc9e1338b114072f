namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Flies a plane. On the ground, while it is slow and in water it rolls like a car; once fast enough it goes where its
/// nose points, and cannot stall.
/// </summary>
public sealed class AircraftVehicleParent : CarVehicleParent
{
    private const float TurnAngle = 30, LevelTime = 0.5f, PitchLevelTime = 1, TurnFactor = 0.03f, AileronsFactor = 0.25f, MinBladeSpeed = 5;
    private const float GFactor = 2.5f, MsecToKmh = 3.6f, CriticalLowSpeedPart = 0.5f, Stability = 10, MaxHeight = 365, DeadZone = 0.01f;

    /// <summary>The pilot's input, each −1 to 1: X banks, Y is the throttle, and Z lowers the nose.</summary>
    public readonly record struct Inputs(float XInput, float YInput, float ZInput);

    internal Transform[] Blades = [], leftAilerons = [], rightAilerons = [];

    /// <summary>Degrees a second for each metre a second.</summary>
    internal float bladeRotationSpeed = 60;

    /// <summary>Degrees of roll, depending on the game time.</summary>
    internal Curve turbulenceCurve = Curve.Constant(0);

    internal float takeoffSpeed = 7;

    /// <summary>The point at which the ground is looked for, relative to the plane, but in the world's axes.</summary>
    internal Vector3 groundCheckPos;

    internal float groundCheckDistance = 5;

    private Inputs inputForMove;
    private Vector3 eulerAngles, oldPos;
    private float xVel = 1, zVel = 1, bladeRotation, forwardSpeed = 20;
    private bool isOnGround, teleportState;

    /// <summary>The speed along the nose.</summary>
    public float EngineForce { get; set; }

    public override void SetupVehicle(Body? r)
    {
        base.SetupVehicle(r);
        EngineForce = 0;
    }

    public void SetInput(Inputs inputs)
    {
        inputForMove = inputs;
        SetSteer(inputs.XInput);
        SetAccel(inputs.YInput, false);
    }

    /// <param name="maxSpeed">In km/h.</param>
    public void SetMoveValues(float maxSpeed) => forwardSpeed = maxSpeed / MsecToKmh;

    /// <summary>The speed at full throttle.</summary>
    public float GetMaxForce() => forwardSpeed;

    /// <summary>Sets the direction from which it flies on, in degrees.</summary>
    public void SetEulerAngles(Vector3 angles) => eulerAngles = angles;

    public bool IsOnGround() => isOnGround;

    /// <summary>Set this before the plane is put somewhere else. Otherwise the plane would drop there, because it is slow.</summary>
    public void SetTeleportState(bool value) => teleportState = value;

    public override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        if (VehicleBody is not { } body) return;
        var place = body.Transform;
        EngineForce = place.DirectionToLocal(body.Velocity).Z;
        if (VehicleEnv != VehicleEnvironment.Water)
        {
            TurnPropellers();
            MoveAilerons();
        }
        isOnGround = Physics.Ray(place.Position + groundCheckPos, -Vector3.UnitY, groundCheckDistance, out _, VehicleGlobalControlManager.WheelCastMaskStatic);
        var speed = Vector3.Distance(oldPos, place.Position) / Clock.Step;
        if (EngineForce <= 0) speed = -speed;
        oldPos = place.Position;

        if (speed < CriticalLowSpeedPart * takeoffSpeed && !teleportState || speed < takeoffSpeed && isOnGround || VehicleEnv == VehicleEnvironment.Water)
            base.FixedUpdateProcess(false);
        else
        {
            RollOn();
            Fly(body);
            Turn(place);
            if (speed > CriticalLowSpeedPart * takeoffSpeed)
            {
                teleportState = false;
                return;
            }
        }
        var (x, y, z) = (place.Euler.X, place.Euler.Y, place.Euler.Z);
        eulerAngles = new(Signed(x), Signed(y), Signed(z));
    }

    private void Fly(Body body)
    {
        var throttle = isOnGround ? inputForMove.YInput : Maths.Clamp01(inputForMove.YInput);
        var target = forwardSpeed * (throttle + 1) / 2 + eulerAngles.X / TurnAngle * GFactor;
        EngineForce = Maths.Lerp(EngineForce, target, Clock.Step);
        body.Velocity = body.Transform.Forward * EngineForce;
        // Otherwise a touch of the ground would keep turning the plane in the air.
        body.AngularVelocity = default;
    }

    private void Turn(Transform place)
    {
        var (x, y, z) = (eulerAngles.X, eulerAngles.Y, eulerAngles.Z);
        float bank = inputForMove.XInput, pitch = inputForMove.ZInput;
        x = MathF.Abs(pitch) < DeadZone || place.Position.Y > MaxHeight && pitch < 0
            ? Maths.SmoothDamp(x, 0, ref xVel, PitchLevelTime, Clock.Step)
            : Lean(x, pitch);
        z = MathF.Abs(bank) < DeadZone ? Maths.SmoothDamp(z, 0, ref zVel, LevelTime, Clock.Step) : Lean(z, -bank);
        // Per step and not per second: the factor is made for steps.
        y -= z * TurnFactor;
        eulerAngles = new(x, y, z);
        var target = Maths.Euler(x, y, z + turbulenceCurve[Time.Now]);
        place.Rotation = Maths.Slerp(place.Rotation, target, Clock.Step * Stability);
    }

    /// <summary>The next angle. The plane leans more slowly the further it leans already.</summary>
    private static float Lean(float angle, float input)
    {
        var left = input * angle > 0 ? 1 - MathF.Abs(angle) / TurnAngle : 1;
        return Maths.Clamp(angle + input * TurnAngle * Clock.Step * left, -TurnAngle, TurnAngle);
    }

    /// <summary>Lets the springs of the wheels hang out in the air.</summary>
    private void RollOn()
    {
        foreach (var suspension in SuspensionsForUpdate)
            suspension.UpdateProcessFake(Maths.Lerp(suspension.targetCompression, isOnGround ? 1 : 0, Clock.Step));
        foreach (var wheel in WheelsForUpdate) wheel.UpdateProcessFake(0, Clock.Step);
    }

    private void TurnPropellers()
    {
        bladeRotation = (bladeRotation + MathF.Max(bladeRotationSpeed * EngineForce * Clock.Step, MinBladeSpeed)) % 360;
        foreach (var blade in Blades) blade.LocalRotation = Maths.Euler(0, 0, bladeRotation);
    }

    private void MoveAilerons()
    {
        var (x, z) = (eulerAngles.X, eulerAngles.Z);
        foreach (var aileron in leftAilerons) aileron.LocalEuler = aileron.LocalEuler with { X = (-z - x) * AileronsFactor };
        foreach (var aileron in rightAilerons) aileron.LocalEuler = aileron.LocalEuler with { X = (z - x) * AileronsFactor };
    }

    private static float Signed(float degrees) => degrees > 180 ? degrees - 360 : degrees;
}
