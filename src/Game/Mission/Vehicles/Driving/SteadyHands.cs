namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Help that only the player gets, on top of the grip of his tyres: no light touch spins his car round, he brakes harder than tyres do, and turns in a
/// smaller circle.
/// </summary>
internal sealed class SteadyHands(VehicleAssist assist)
{
    /// <summary>In m/s. A player who begins to brake below this speed wants to stop and back out, even if he steers.</summary>
    private const float OnlyStops = 11;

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

    /// <summary>Seconds that are left of the firm hold after steering.</summary>
    private float inHand;

    private float? brakesFrom;

    private CarVehicleParent Car => assist.vp;
    private float Grounded => (float)Car.groundedWheels / Car.WheelsForUpdate.Length;

    public void LetGo() => inHand = 0;

    /// <summary>Call it in every step in which a wheel is on the ground.</summary>
    public void Steer()
    {
        if (!Car.IsInPlayersHand || assist.help <= 0) return;
        KeepLine();
        Manoeuvre();
        Brake();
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
            + (MathF.Atan2(aside, MathF.Abs(speed)) + steering * (isBraking ? 0 : assist.hangOut)) * NoseReturn;
        inHand = Car.steerInput != 0 ? StillInHand : inHand - Clock.Step;
        Turn(Maths.Clamp((wanted * Maths.Sign(speed) - Car.localAngularVel.Y) * (inHand > 0 ? InHand : NoseHold), -StrongestTurn, StrongestTurn) * share);
        // Braking tyres have hardly any grip left sideways, so the help is stronger.
        var (grip, most) = isBraking ? (BrakingGrip, hold + help * bite) : (HelpingGrip, help);
        var push = Maths.Clamp(aside * grip, -most, most) * share;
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

    private void Push(Vector3 force) => assist.Push(force, Car.AssistForceMode);
    private void Turn(float torque) => assist.Turn(new(0, torque, 0), Car.AssistForceMode);
}
