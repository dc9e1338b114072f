namespace Ostrel.Zelkor.Mission;

/// <summary>Steers vehicles on tracks: one track goes faster than the other, or backwards. Without throttle they turn on the spot.</summary>
public sealed class TrackDrive : Component, IFixedUpdateProcess
{
    /// <summary>How quickly the vehicle leans when its speed changes: the share of the missing lean in each step.</summary>
    private const float SquatAnswer = 0.1f;

    /// <summary>The factor from metres a second / circumference to the unit of the drive.</summary>
    private const float RpmPerTurn = 314.15927f;

    /// <summary>How much faster than the ground the tracks are while the vehicle turns, as a share of the usual lead. A fast vehicle slows down.</summary>
    private const float
        SlowedStanding = 0.6f, // when it starts to move
        BendSpeed = 8; // m/s that it keeps in a bend

    /// <summary>The steering of a player who goes ahead and turns.</summary>
    private const float KeySteer = 0.7f;

    /// <summary>By how many m/s the tracks are slower than the ground without throttle: it rolls to a stop while it turns, and goes on turning there.</summary>
    private const float Easing = 0.5f;

    /// <summary>Radians a second. A vehicle that still turns as fast as this after the bend is not driven on, so that its tracks stop the turn.</summary>
    private const float Settling = 0.5f;

    internal CarVehicleParent vp = null!;

    /// <summary>Radians a second at full steering, depending on the speed in m/s.</summary>
    internal Curve turnRate = Curve.Constant(1);

    /// <summary>How the vehicle comes to the wanted turn.</summary>
    internal float
        answer = 0.12f, // the share of the missing turn in each step
        strength = 0.9f; // the least torque of the tracks while it turns

    /// <summary>By how many m/s the tracks are faster than the ground. With a small value a heavy vehicle gets going slowly.</summary>
    internal float lead = 0.12f;

    /// <summary>In m/s.</summary>
    internal float mostBackwards = 5;

    /// <summary>How the vehicle leans when its speed changes.</summary>
    internal float
        squat = 6, // metres above its middle at which the change seems to pull
        mostGathering = 1.4f; // the greatest change that counts, in m/s²

    private float turn, lastSpeed, gathering;

    public void FixedUpdateProcess()
    {
        ShowWeight();
        var (steer, speed) = (vp.steerInput, MathF.Abs(vp.localVelocity.Z));
        turn = Maths.Lerp(turn, steer * turnRate[speed], answer);
        var isTurning = MathF.Abs(steer) > 0.05f;
        // Backwards the vehicle is steered as a car is.
        var way = vp.brakeInput > 0 && vp.localVelocity.Z < 0.5f ? -turn : turn;
        // Somebody who steers only a little is hardly slowed.
        var share = isTurning ? Maths.Clamp01(MathF.Abs(steer) / KeySteer) : 0;
        var straight = isTurning ? 1 : 1 - Maths.Clamp01(MathF.Abs(vp.localAngularVel.Y) / Settling);
        var ahead = Maths.Lerp(straight, Maths.Lerp(SlowedStanding, -SlowedStanding, speed / (2 * BendSpeed)), share);
        foreach (var suspension in vp.SuspensionsForUpdate)
        {
            suspension.ebrakeEnabled = !isTurning;
            var (drive, rate) = (suspension.targetDrive, RpmPerTurn / suspension.wheel.circumference);
            var going = vp.localVelocity.Z;
            drive.rpm = drive.rpm >= 0 ? MathF.Min(drive.rpm, (MathF.Max(going, 0) + lead * ahead) * rate)
                : MathF.Max(drive.rpm, -MathF.Min(MathF.Max(-going, 0) + lead * ahead, mostBackwards) * rate);
            if (!isTurning) continue;
            if (vp.accelInput == 0 && vp.brakeInput == 0) drive.rpm = Maths.Sign(going) * MathF.Max(0, MathF.Abs(going) - Easing) * rate;
            drive.rpm += way * -suspension.Transform.LocalPosition.X * rate;
            drive.torque = MathF.Max(drive.torque, strength * share);
        }
    }

    /// <summary>A heavy vehicle leans back when it starts, and nods when it stops.</summary>
    private void ShowWeight()
    {
        var speed = vp.localVelocity.Z;
        gathering = Maths.Lerp(gathering, Maths.Clamp((speed - lastSpeed) / Clock.Step, -mostGathering, mostGathering), SquatAnswer);
        lastSpeed = speed;
        if (vp.groundedWheels > 0 && vp.VehicleBody is { } body) body.AddTorque(vp.rightDir * (-gathering * squat * body.Mass));
    }

    protected override void OnCheck() => Require(vp is not null);
}
