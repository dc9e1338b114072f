namespace Ostrel.Zelkor.Mission;

/// <summary>Turns the steered wheels: less at speed, and gradually.</summary>
public sealed class SteeringControl : Component
{
    internal CarVehicleParent vp = null!;
    internal Suspension[] steeredWheels = [];
    internal RotationPart? rotationPart;

    /// <summary>The share of the angle still missing by which the wheels turn in each step.</summary>
    internal float
        steerRate = 0.05f, // while the driver steers
        alignRate = 0.1f; // back to the middle, after he lets go

    internal bool limitSteer = true;
    internal Curve steerCurve = Curve.Linear((0, 1), (30, 0.1f));
    internal float steerCurveStretch = 1;

    /// <summary>Steering is also reduced with the speed when the car goes backwards.</summary>
    internal bool applyInReverse = true;

    /// <summary>A factor on the rate, depending on the seconds since the driver began to steer.</summary>
    internal Curve steerPerTimeCurve = Curve.Linear((0, 0.1f), (1, 1));

    internal float blindArea = 0.01f;
    internal float steerAmount;
    private float riseInputTimer, heldFor;

    /// <summary>
    /// The share of the steering that a key gives at once, depending on the speed in m/s. The rest comes while the key is held, so that a
    /// tap makes a small correction and a longer press a larger turn.
    /// </summary>
    private static readonly Curve atOnce = Curve.Linear((17, 0.38f), (30, 0.3f));

    /// <summary>How the steering follows a key.</summary>
    private const float
        Held = 0.5f, // seconds until all of it is there
        HandRate = 0.35f; // the share of the steering still missing that is added in each step

    /// <summary>How many times as fast the rest comes under the brakes: a driver who brakes wants to take a corner, and not just to change lanes.</summary>
    private const float BrakingHurry = 2;

    /// <summary>
    /// The steering rate of most cars. A tap in a car with a quicker one turns no more than in others. Motorbikes are left out: they have to lean over first.
    /// </summary>
    private const float UsualRate = 0.12f;

    /// <summary>How far the steering has followed the driver, −1 to 1, whatever the speed.</summary>
    internal float Turned { get; private set; }

    public void ResetParameters()
    {
        steerAmount = Turned = 0;
        foreach (var suspension in steeredWheels) suspension.steerAngle = 0;
    }

    public void FixedUpdateProcess()
    {
        var (rate, asked) = (alignRate, vp.steerInput);
        if (MathF.Abs(asked) < blindArea) riseInputTimer = heldFor = 0;
        else
        {
            riseInputTimer += Clock.Step;
            rate = steerRate * steerPerTimeCurve[riseInputTimer];
            // A change to the other key counts as a new press.
            heldFor = Turned * asked < 0 ? 0 : heldFor + (vp.IsBrakedByPlayer ? Clock.Step * BrakingHurry : Clock.Step);
            if (vp.IsInPlayersHand)
                asked *= Maths.Lerp(atOnce[MathF.Abs(vp.localVelocity.Z)] * (vp.IsCar ? MathF.Min(1, UsualRate / steerRate) : 1), 1, heldFor / Held);
        }
        steerAmount = ShareAt(vp.localVelocity.Z) * asked;
        Turned = Maths.Lerp(Turned, asked, vp.IsInPlayersHand ? HandRate : rate);
        Steer(rate, rate);
    }

    public void UpdateProcessFake(float velMag, float steering, float delta)
    {
        steerAmount = ShareAt(velMag) * steering;
        Steer(delta / 0.01f * steerRate, MathF.Abs(vp.steerInput) < blindArea ? alignRate : steerRate * steerPerTimeCurve[riseInputTimer]);
    }

    private float ShareAt(float speed) => limitSteer ? steerCurve[(applyInReverse ? MathF.Abs(speed) : speed) / steerCurveStretch] : 1;

    private void Steer(float wheelRate, float partRate)
    {
        foreach (var suspension in steeredWheels)
        {
            var angle = suspension.steerEnabled ? suspension.steerFactor * steerAmount : 0;
            suspension.steerAngle = Maths.Lerp(suspension.steerAngle, suspension.steerInverted ? -angle : angle, wheelRate);
        }
        if (rotationPart is null) return;
        rotationPart.steerAngle = Maths.Lerp(rotationPart.steerAngle, steerAmount * rotationPart.steerFactor, partRate);
        rotationPart.Rotate();
    }

    protected override void OnCheck() => Require(vp is not null);
}

/// <summary>A part that shows the steering: a steering wheel, a handlebar, a rudder.</summary>
public sealed class RotationPart : Component
{
    internal ModelPart part;

    /// <summary>Degrees with the steering all the way to the left and to the right.</summary>
    internal float steerRangeMin, steerRangeMax;

    internal float steerFactor = 1;
    internal float steerAngle, steerDegrees;

    public void Rotate()
    {
        steerDegrees = MathF.Abs(steerAngle) * (steerAngle > 0 ? steerRangeMax : steerRangeMin);
        part.Turn(steerDegrees);
    }
}
