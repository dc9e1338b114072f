namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Help that only the player gets, on top of the grip of his tyres. With throttle and steering held, his car slides round a corner; the slide ends when
/// he lets go of the key, and no light touch spins the car round. He also brakes harder than tyres do, and turns in a smaller circle.
/// </summary>
internal sealed class SteadyHands(VehicleAssist assist)
{
    /// <summary>In m/s. A player who begins to brake below this speed wants to stop and back out, even if he steers.</summary>
    internal const float OnlyStops = 11;

    /// <summary>How the tail swings round on the handbrake.</summary>
    private const float
        TailTurn = 2, // in radians a second
        TailHold = 9; // how firmly it is brought to that rate

    /// <summary>How far the handbrake turns the car, in radians from the direction in which it moves: round a corner, and never all the way round.</summary>
    private const float
        Across = 1.4f, // at most
        NearlyAcross = 0.5f; // radians before that at which the turn begins to slow down

    /// <summary>After the handbrake the car goes again where its nose points.</summary>
    private const float
        CatchTime = 0.8f, // seconds for which it gets help with that
        CatchHold = 4; // how firmly

    /// <summary>A slide that the player holds with throttle and steering.</summary>
    private const float
        SlideAngle = 0.55f, // radians by which the tail hangs out
        SlideGrace = 0.3f, // seconds for which he may let go of either
        SlowestSlide = 5; // m/s below which it is over

    /// <summary>The speed sideways, as a share of that ahead.</summary>
    private const float
        TailOut = 0.3f, // from here on the handbrake has begun a slide; with less the tyres grip again at once
        TailBack = 0.1f; // below this the slide is over

    /// <summary>The help against drifting.</summary>
    private const float
        HelpingGrip = 3, // how firmly it grows with the drift
        BrakingGrip = 12, // the same under the brakes
        CostOfBend = 0.35f; // the share of it by which a bend also slows the car down

    /// <summary>How the nose of the car turns.</summary>
    private const float
        FastestTurn = 1.4f, // in radians a second
        NoseHold = 10, // how firmly it is brought to the wanted rate
        NoseReturn = 2; // how firmly it comes back to the direction in which the car moves

    /// <summary>How many times as hard the car turns in under the brakes, so that a player who is too fast for a corner can still get round.</summary>
    private const float BrakesBite = 1.6f;

    /// <summary>In radians a second squared. A hard blow is stronger, and does spin the car round.</summary>
    private const float StrongestTurn = 14;

    /// <summary>While the player steers, the nose follows at once. At other times it is held less firmly, so that blows can be seen.</summary>
    private const float
        InHand = 18, // how firmly it follows
        StillInHand = 0.3f; // seconds for which it still does after he lets go

    /// <summary>How the nose follows the street while nobody steers.</summary>
    private const float
        StreetHold = 4, // how firmly
        StreetRate = 0.7f; // in radians a second, at most

    /// <summary>In m/s. Slower cars go where their wheels point.</summary>
    private const float
        HelpsFrom = 4, // from here on there is some help
        HelpsInFull = 9; // from here on there is all of it

    /// <summary>The same under the brakes. There the help lasts until the car has nearly stopped, because the tail would come round at the end.</summary>
    private const float HelpsBrakingFrom = 1, HelpsBrakingInFull = 4;

    /// <summary>At walking pace and backwards the car turns in a small circle.</summary>
    private const float
        TightCircle = 2.5f, // its radius in metres
        FastestManoeuvre = 1, // in radians a second
        WalkingPace = 2.3f, // m/s up to which it does so in full
        DrivingPace = 3; // m/s from which on it does not

    /// <summary>Extra braking, as a share of the tyres' grip: corners come every few seconds.</summary>
    private const float BrakeHelp = 1.2f;

    /// <summary>Extra thrust to start backwards.</summary>
    private const float
        BackHelp = 4, // in m/s²
        BacksOffAt = 2.5f; // m/s up to which there is any

    /// <summary>The same as <see cref="BrakeHelp"/> in a bend, depending on the speed in m/s. There the player wants to get round, and not to stop.</summary>
    private static readonly Curve brakeHelpInBend = Curve.Linear((7, -0.6f), (16, 0.2f));

    private float
        catching, // seconds that are left of the help after the handbrake
        sliding, // seconds that are left of the slide
        inHand, // seconds that are left of the firm hold after steering
        slidePace; // m/s at which the slide began

    private float? brakesFrom;

    private CarVehicleParent Car => assist.vp;
    private float Grounded => (float)Car.groundedWheels / Car.WheelsForUpdate.Length;

    public void LetGo() => sliding = inHand = 0;

    /// <summary>Call it in every step in which a wheel is on the ground.</summary>
    public void Steer()
    {
        var loose = 1 - Car.TailGrip;
        if (loose > 0)
        {
            SwingTail(loose);
            return;
        }
        if (sliding > 0) sliding = Car.VelocityMagnitude < SlowestSlide || !IsOut(TailBack) ? 0
            : Car is { accelInput: > 0, steerInput: not 0 } ? SlideGrace : sliding - Clock.Step;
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
        var wanted = steering * MathF.Min(FastestTurn * bite, (hold + help * bite) / Car.VelocityMagnitude)
            + (MathF.Atan2(aside, MathF.Abs(speed)) + steering * (sliding > 0 ? SlideAngle : isBraking ? 0 : assist.hangOut)) * NoseReturn;
        if (sliding <= 0 && speed > 0)
            wanted += Maths.Clamp(Car.StreetTurn * StreetHold, -StreetRate, StreetRate) * MathF.Min(1, (hold + help) / StreetRate / speed);
        inHand = Car.steerInput != 0 ? StillInHand : inHand - Clock.Step;
        Turn(Maths.Clamp((wanted * Maths.Sign(speed) - Car.localAngularVel.Y) * (inHand > 0 ? InHand : NoseHold), -StrongestTurn, StrongestTurn) * share);
        // Braking tyres have hardly any grip left sideways, so the help is stronger.
        var (grip, most) = isBraking ? (BrakingGrip, hold + help * bite) : (HelpingGrip, help);
        var push = Maths.Clamp(aside * grip, -most, most) * share;
        // In a slide the tyres would soon stop the car, so it gets the lost speed back.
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
            : Car.ebrakeInput >= 1 ? -Maths.Clamp01(speed) * assist.hold
            * (brakesFrom < OnlyStops ? BrakeHelp : Maths.Lerp(BrakeHelp, brakeHelpInBend[speed], MathF.Abs(Car.SteeringControlForUpdate.Turned)))
            : -Car.brakeInput * BackHelp * Maths.Clamp01(BacksOffAt + speed);
        Push(new(0, 0, push * Grounded));
    }

    private bool IsOut(float share) => MathF.Abs(Car.localVelocity.X) > MathF.Abs(Car.localVelocity.Z) * share;
    private void Push(Vector3 force) => assist.Push(force, Car.AssistForceMode);
    private void Turn(float torque) => assist.Turn(new(0, torque, 0), Car.AssistForceMode);
}
