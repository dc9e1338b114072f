namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Flies a helicopter. The rotor needs some seconds to get going; then the helicopter hovers by itself, turns its tail to
/// the camera and leans the way it is steered.
/// </summary>
public sealed class HelicopterVehicleParent : VehicleParent
{
    /// <summary>The pilot's input, each −1 to 1, and the place of the camera, to which the tail turns.</summary>
    public readonly record struct Inputs(float XInput, float YInput, float ZInput, Vector3 CamPos);

    /// <summary>What the player's skill adds, normally 0 to 1.</summary>
    public readonly record struct UpdateMoveValues(float SpeedStat);

    /// <summary>The rotor's power: 0 at rest, <see cref="StandartEngineForce"/> once it carries.</summary>
    public float EngineForce;

    public bool engineOn;

    internal Transform[] BladesBig = [], BladesSmall = [];
    internal List<MeshView> BladesBlur = [];

    /// <summary>How much of the blurred rotor is seen, depending on its speed in degrees a second.</summary>
    internal Curve BlurByRotaionSpeed = Curve.Ease((0, 0), (900, 1));

    /// <summary>Degrees at full input.</summary>
    internal float ForwardTiltConst = 20, TurnTiltConst = 30;

    internal float StartEngineSpeed = 3;

    /// <summary>Metres per second squared at full input, for a player without skill.</summary>
    internal float ForwardMoveCoef = 15;

    internal float TurnCoef = 300;
    internal float MaxHeightOfFly = 65;

    /// <summary>How far the camera is off to the side.</summary>
    internal float
        Delta = 0.1f, // from here on the tail turns at all
        DeltaForStartSmooth = 1; // from here on it turns with full force

    internal float StandartEngineForce = 10, FloatingForce = 5;
    internal float MaxLiftForce = 20, LiftForceChangeSpeed = 20;

    /// <summary>How firmly the helicopter holds its height while the pilot neither rises nor sinks, per second.</summary>
    internal float HoldHeight;

    /// <summary>Degrees a second for each unit of power.</summary>
    internal float bladeRotationSpeed = 90;

    private Inputs inputForMove;
    private float forwardSpeedMultiplier, liftForce;
    private Vector2 tilt;
    private bool isEngineReady;

    public override void SetupVehicle(Body? r)
    {
        base.SetupVehicle(r);
        (engineOn, EngineForce) = (false, 0);
        ShowBlur(0);
    }

    public void SetInput(Inputs inputs) => inputForMove = inputs;
    public void UpdateMoveParameters(UpdateMoveValues values) => forwardSpeedMultiplier = (values.SpeedStat + 1) * ForwardMoveCoef;

    /// <summary>The rotor is fast enough to carry. Until then the helicopter stands on the ground, or falls.</summary>
    public bool IsEngineReady() => isEngineReady;

    public bool CanFly() => isEngineReady && engineOn;

    public void FixedUpdateProcess()
    {
        if (VehicleBody is not { } body) return;
        VelocityMagnitude = body.Velocity.Length();
        RunEngine();
        TurnRotors();
        if (body.HasGravity == isEngineReady) body.HasGravity = !isEngineReady;
        if (!CanFly()) return;
        Lift(body);
        TurnToCamera(body);
        Move(body);
        Tilt(body);
    }

    private void RunEngine()
    {
        if (!engineOn) (isEngineReady, EngineForce) = (false, MathF.Max(0, EngineForce - Clock.Step));
        else if (isEngineReady) EngineForce = StandartEngineForce + liftForce / MaxLiftForce * FloatingForce;
        else if (EngineForce < StandartEngineForce) EngineForce += StartEngineSpeed * Clock.Step;
        else isEngineReady = true;
    }

    private void TurnRotors()
    {
        var rate = bladeRotationSpeed * EngineForce;
        ShowBlur(BlurByRotaionSpeed[rate]);
        if (rate == 0) return;
        var turn = Maths.Euler(0, rate * Clock.Step, 0);
        foreach (var blade in BladesBig) blade.LocalRotation = Quaternion.Normalize(blade.LocalRotation * turn);
        foreach (var blade in BladesSmall) blade.LocalRotation = Quaternion.Normalize(blade.LocalRotation * turn);
    }

    private void ShowBlur(float opacity)
    {
        foreach (var blur in BladesBlur) blur.Opacity = opacity;
    }

    private void Lift(Body body)
    {
        var input = inputForMove.YInput;
        if (input == 0)
        {
            liftForce = Maths.Lerp(liftForce, 0, Clock.Step * LiftForceChangeSpeed);
            if (HoldHeight > 0) body.AddForce(new(0, -body.Velocity.Y * HoldHeight, 0), ForceMode.Acceleration);
        }
        else
        {
            if (Maths.Sign(input) != Maths.Sign(liftForce)) liftForce = 0;
            liftForce = Maths.Clamp(liftForce + input * Clock.Step * LiftForceChangeSpeed, -MaxLiftForce, MaxLiftForce);
        }
        if (liftForce > 0 && body.Transform.Position.Y >= MaxHeightOfFly)
        {
            liftForce = 0;
            if (body.Velocity.Y > 0) body.AddForce(new(0, -body.Velocity.Y / 2, 0), ForceMode.VelocityChange);
        }
        body.AddForce(Vector3.UnitY * liftForce, ForceMode.Acceleration);
    }

    private void TurnToCamera(Body body)
    {
        var aside = body.Transform.ToLocal(inputForMove.CamPos).X;
        if (MathF.Abs(aside) < Delta) return;
        var share = 1f;
        if (MathF.Abs(aside) < DeltaForStartSmooth)
        {
            var ahead = Vector3.Dot(Maths.Normalise((inputForMove.CamPos - body.Transform.Position) with { Y = 0 }), body.Transform.Forward);
            if (ahead < 0) share = 1 + ahead;
        }
        body.AddTorque(body.Transform.Up * (-share * TurnCoef * Maths.Sign(aside) * body.Mass));
    }

    private void Move(Body body)
    {
        var force = forwardSpeedMultiplier * body.Mass;
        body.AddForce(Maths.Normalise(body.Transform.Forward with { Y = 0 }) * (inputForMove.ZInput * force));
        body.AddForce(Maths.Normalise(body.Transform.Right with { Y = 0 }) * (inputForMove.XInput * force));
    }

    private void Tilt(Body body)
    {
        tilt = new(
            Maths.Lerp(tilt.X, inputForMove.XInput * TurnTiltConst, Clock.Step),
            Maths.Lerp(tilt.Y, inputForMove.ZInput * ForwardTiltConst, Clock.Step));
        body.Transform.LocalRotation = Maths.Euler(tilt.Y, body.Transform.LocalEuler.Y, -tilt.X);
    }
}
