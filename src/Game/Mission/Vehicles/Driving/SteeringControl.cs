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
    private float riseInputTimer;

    /// <summary>Over the speed in m/s: a tap of the key is a small step aside, in a narrow street and, the more so, on a fast road. Who holds it wants round a corner.</summary>
    private static readonly Curve tapped = Curve.Linear((17, 0.4f), (30, 0.25f)), held = Curve.Linear((17, 1), (30, 0.5f));

    /// <summary>Quick steering is for corners: a tap is no quicker with it than in other cars. A motorbike has to lean over first.</summary>
    private const float UsualRate = 0.11f;

    /// <summary>Seconds after which a key is no longer tapped, and until it is held.</summary>
    private const float Tap = 0.15f, Hold = 0.25f;

    /// <summary>In m/s. Between these the wheels themselves cease to wait: at speed he is turned by the help that he has.</summary>
    private const float TownSpeed = 12, RoadSpeed = 16;

    /// <summary>How far the steering has followed whoever steers, −1 to 1, at any speed.</summary>
    internal float Turned { get; private set; }

    public void ResetParameters()
    {
        steerAmount = Turned = 0;
        foreach (var suspension in steeredWheels) suspension.steerAngle = 0;
    }

    public void FixedUpdateProcess()
    {
        steerAmount = ShareAt(vp.localVelocity.Z) * vp.steerInput;
        var (rate, calm, speed) = (alignRate, 1f, MathF.Abs(vp.localVelocity.Z));
        if (MathF.Abs(vp.steerInput) < blindArea) riseInputTimer = 0;
        else
        {
            riseInputTimer += Clock.Step;
            rate = steerRate * steerPerTimeCurve[riseInputTimer];
            if (vp.IsInPlayersHand) calm = Maths.Lerp(tapped[speed] * (vp.IsCar ? MathF.Min(1, UsualRate / steerRate) : 1), held[speed], Maths.InverseLerp(Tap, Hold, riseInputTimer));
        }
        Turned = Maths.Lerp(Turned, vp.steerInput, rate * calm);
        rate *= Maths.Lerp(calm, 1, Maths.InverseLerp(TownSpeed, RoadSpeed, speed));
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
