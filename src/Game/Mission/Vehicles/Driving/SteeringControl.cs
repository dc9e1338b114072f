namespace Ostrel.Zelkor.Mission;

/// <summary>Turns the steered wheels: less at speed, and not all at once.</summary>
public sealed class SteeringControl : Component
{
    internal CarVehicleParent vp = null!;
    internal Suspension[] steeredWheels = [];
    internal RotationPart? rotationPart;

    /// <summary>Shares of the way in each step, while the player steers and after he lets go.</summary>
    internal float steerRate = 0.05f, alignRate = 0.1f;

    internal bool limitSteer = true;
    internal Curve steerCurve = Curve.Linear((0, 1), (30, 0.1f));
    internal float steerCurveStretch = 1;

    /// <summary>Shortens the steering backwards too.</summary>
    internal bool applyInReverse = true;

    /// <summary>How much of the rate there is after so many seconds of steering.</summary>
    internal Curve steerPerTimeCurve = Curve.Linear((0, 0.1f), (1, 1));

    internal float blindArea = 0.01f;
    internal float steerAmount;
    private float riseInputTimer, heldFor;

    /// <summary>
    /// Keys know no halfway: so much of the steering is there with the key, over the speed in m/s, and the rest comes while it is held.
    /// A tap is a small correction then, and each longer press turns by as much more as it is longer.
    /// </summary>
    private static readonly Curve atOnce = Curve.Linear((17, 0.38f), (30, 0.3f));

    /// <summary>Seconds until all of it is there, and the share of the way in each step.</summary>
    private const float Held = 0.5f, HandRate = 0.35f;

    /// <summary>Times as soon it is there under the brakes: he slows down for a corner, and not for another lane.</summary>
    private const float BrakingHurry = 2;

    /// <summary>Quick steering is for corners: a tap is no quicker with it than in other cars. A motorbike has to lean over first.</summary>
    private const float UsualRate = 0.12f;

    /// <summary>How far the steering has followed whoever steers, −1 to 1, at any speed.</summary>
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
            // The other key is a new press.
            heldFor = Turned * asked < 0 ? 0 : heldFor + (vp.IsBrakedByPlayer ? Clock.Step * BrakingHurry : Clock.Step);
            if (vp.IsInPlayersHand) asked *= Maths.Lerp(atOnce[MathF.Abs(vp.localVelocity.Z)] * (vp.IsCar ? MathF.Min(1, UsualRate / steerRate) : 1), 1, heldFor / Held);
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
