namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What a player gets on top of his tyres. With throttle and steering held he gets round the corner, in a slide that ends with the key, and no touch
/// turns him round. He brakes harder than tyres do, and turns on the spot where they would need three tries.
/// </summary>
internal sealed class SteadyHands(VehicleAssist assist)
{
    /// <summary>In m/s. Beginning to brake below this speed, he wants to stop and back out wherever he steers.</summary>
    internal const float OnlyStops = 11;

    /// <summary>The tail swings round at this rate, in radians a second, and firmly so.</summary>
    private const float TailTurn = 2, TailHold = 9;

    /// <summary>
    /// Radians across his way that it comes, and that it slows down before: a handbrake gets him round a corner, and never all the way round.
    /// </summary>
    private const float Across = 1.4f, NearlyAcross = 0.5f;

    /// <summary>Seconds in which a car finds its way again after that, and how firmly its way follows its nose.</summary>
    private const float CatchTime = 0.8f, CatchHold = 4;

    /// <summary>A slide that he holds with throttle and steering.</summary>
    private const float
        SlideAngle = 0.55f, // radians by which the tail hangs out
        SlideGrace = 0.3f, // seconds for which he may let go of either
        SlowestSlide = 5; // m/s below which it is over

    /// <summary>
    /// Sideways for each metre ahead. Below the first the tail has only been touched, and grips again; below the second the slide is over.
    /// </summary>
    private const float TailOut = 0.3f, TailBack = 0.1f;

    /// <summary>The help against drifting.</summary>
    private const float
        HelpingGrip = 3, // how firmly it grows with the drift
        BrakingGrip = 12, // and under the brakes
        CostOfBend = 0.35f; // share of it that a bend costs in speed

    /// <summary>How his nose turns.</summary>
    private const float
        FastestTurn = 1.4f, // in radians a second
        NoseHold = 10, // how firmly it is brought there
        NoseReturn = 2; // how firmly it comes back to his way

    /// <summary>Times as hard it turns in with the brake on: too fast for a corner, he has one more way to get round.</summary>
    private const float BrakesBite = 1.6f;

    /// <summary>In radians a second squared. A hard blow does turn it round.</summary>
    private const float StrongestTurn = 14;

    /// <summary>While he steers the nose follows his hands at once, and for so many seconds after it. Only blows meet a softer one.</summary>
    private const float InHand = 18, StillInHand = 0.3f;

    /// <summary>How firmly the nose follows the street while nobody steers, and at most how fast, in radians a second.</summary>
    private const float StreetHold = 4, StreetRate = 0.7f;

    /// <summary>From the one speed on, in m/s, it begins to help, and from the other on it does so in full. Slower ones go where their wheels point.</summary>
    private const float HelpsFrom = 4, HelpsInFull = 9;

    /// <summary>Under the brakes it helps until he has nearly stopped, or the tail would come round at the end.</summary>
    private const float HelpsBrakingFrom = 1, HelpsBrakingInFull = 4;

    /// <summary>At walking pace and backwards he turns on a small circle.</summary>
    private const float
        TightCircle = 2.5f, // in metres
        FastestManoeuvre = 1, // in radians a second
        WalkingPace = 2.3f, // in m/s: up to here he does so in full
        DrivingPace = 3; // in m/s: from here on no more

    /// <summary>How much harder he brakes than tyres do, as a share of their hold: corners come every few seconds.</summary>
    private const float BrakeHelp = 1.2f;

    /// <summary>How much quicker he starts backwards, in m/s², and up to which speed, in m/s.</summary>
    private const float BackHelp = 4, BacksOffAt = 2.5f;

    /// <summary>The same as <see cref="BrakeHelp"/> in a bend, over the speed in m/s: he is to get round, not to stop.</summary>
    private static readonly Curve brakeHelpInBend = Curve.Linear((7, -0.6f), (16, 0.2f));

    /// <summary>Seconds that are left of finding his way again, of the slide, and of the hand on the wheel, and how fast the slide began.</summary>
    private float catching, sliding, inHand, slidePace;

    private float? brakesFrom;

    private CarVehicleParent Car => assist.vp;
    private float Grounded => (float)Car.groundedWheels / Car.WheelsForUpdate.Length;

    public void LetGo() => sliding = inHand = 0;

    /// <summary>Every step with a wheel on the ground.</summary>
    public void Steer()
    {
        var loose = 1 - Car.TailGrip;
        if (loose > 0)
        {
            SwingTail(loose);
            return;
        }
        if (sliding > 0) sliding = Car.VelocityMagnitude < SlowestSlide || !IsOut(TailBack) ? 0 : Car is { accelInput: > 0, steerInput: not 0 } ? SlideGrace : sliding - Clock.Step;
        if (Car.IsInPlayersHand && assist.help > 0)
        {
            KeepLine();
            Manoeuvre();
            Brake();
        }
        if (catching <= 0 || sliding > 0) return;
        catching -= Clock.Step;
        var aside = Car.localVelocity.X;
        Push(new(-aside * CatchHold, 0, MathF.Abs(aside) * CatchHold / 2 * Maths.Sign(Car.localVelocity.Z)));
    }

    private void SwingTail(float loose)
    {
        (catching, slidePace) = (CatchTime, Car.VelocityMagnitude);
        sliding = IsOut(TailOut) ? SlideGrace : 0;
        var isAcross = Maths.Clamp01((Across - MathF.Atan2(-Car.localVelocity.X * Maths.Sign(Car.steerInput), Car.localVelocity.Z)) / NearlyAcross);
        Turn((Car.steerInput * TailTurn * isAcross - Car.localAngularVel.Y) * TailHold * loose);
    }

    private void KeepLine()
    {
        var isBraking = Car.IsBrakedByPlayer;
        var (from, inFull) = isBraking ? (HelpsBrakingFrom, HelpsBrakingInFull) : (HelpsFrom, HelpsInFull);
        var share = Maths.Clamp01((Car.VelocityMagnitude - from) / (inFull - from)) * Grounded;
        if (share <= 0) return;
        var (speed, aside, steering, hold, help) = (Car.localVelocity.Z, Car.localVelocity.X, Car.SteeringControlForUpdate.Turned, assist.hold, assist.help);
        var bite = isBraking ? BrakesBite : 1;
        var wanted = steering * MathF.Min(FastestTurn * bite, (hold + help * bite) / Car.VelocityMagnitude) + (MathF.Atan2(aside, MathF.Abs(speed)) + steering * (sliding > 0 ? SlideAngle : isBraking ? 0 : assist.hangOut)) * NoseReturn;
        if (sliding <= 0 && speed > 0) wanted += Maths.Clamp(Car.StreetTurn * StreetHold, -StreetRate, StreetRate) * MathF.Min(1, (hold + help) / StreetRate / speed);
        inHand = Car.steerInput != 0 ? StillInHand : inHand - Clock.Step;
        Turn(Maths.Clamp((wanted * Maths.Sign(speed) - Car.localAngularVel.Y) * (inHand > 0 ? InHand : NoseHold), -StrongestTurn, StrongestTurn) * share);
        // Tyres that brake hardly hold sideways.
        var (grip, most) = isBraking ? (BrakingGrip, hold + help * bite) : (HelpingGrip, help);
        var push = Maths.Clamp(aside * grip, -most, most) * share;
        // Tyres that stand across the way would soon have stopped it.
        var lost = sliding > 0 ? MathF.Abs(aside) * (hold + MathF.Abs(push)) * share * Maths.Clamp01(slidePace + 1 - Car.VelocityMagnitude) : 0;
        Push(Car.localVelocity with { Y = 0 } * (lost / Car.SqrVelocityMagnitude));
        Push(new(-push, 0, isBraking ? 0 : -MathF.Abs(push * steering) * CostOfBend * Maths.Sign(speed)));
    }

    private void Manoeuvre()
    {
        var speed = Car.localVelocity.Z;
        var share = Maths.Clamp01((DrivingPace - speed) / (DrivingPace - WalkingPace)) * Grounded;
        var wanted = Car.SteeringControlForUpdate.Turned * Maths.Clamp(speed / TightCircle, -FastestManoeuvre, FastestManoeuvre);
        var missing = wanted - Car.localAngularVel.Y;
        if (share > 0 && missing * wanted > 0) Turn(missing * assist.hold * 3 * share);
    }

    private void Brake()
    {
        var speed = Car.localVelocity.Z;
        brakesFrom = Car.carPlayerActor_yAxis >= 0 ? null : brakesFrom ?? speed;
        var push = Car.accelInput > 0 || Car.ebrakeInput >= 1 && speed < 0 ? Maths.Clamp01(-speed) * assist.hold * BrakeHelp
            : Car.carPlayerActor_yAxis >= 0 ? 0
            : Car.ebrakeInput >= 1 ? -Maths.Clamp01(speed) * assist.hold * (brakesFrom < OnlyStops ? BrakeHelp : Maths.Lerp(BrakeHelp, brakeHelpInBend[speed], MathF.Abs(Car.SteeringControlForUpdate.Turned)))
            : -Car.brakeInput * BackHelp * Maths.Clamp01(BacksOffAt + speed);
        Push(new(0, 0, push * Grounded));
    }

    private bool IsOut(float share) => MathF.Abs(Car.localVelocity.X) > MathF.Abs(Car.localVelocity.Z) * share;
    private void Push(Vector3 force) => assist.Push(force, Car.AssistForceMode);
    private void Turn(float torque) => assist.Turn(new(0, torque, 0), Car.AssistForceMode);
}
