namespace Ostrel.Zelkor.Mission;

/// <summary>Steers vehicles on tracks: one track goes faster than the other, or backwards. Without throttle they turn on the spot.</summary>
public sealed class TrackDrive : Component, IFixedUpdateProcess
{
    /// <summary>How quickly the vehicle leans when its speed changes: the share of the missing lean in each step.</summary>
    private const float SquatAnswer = 0.1f;

    /// <summary>The factor from metres a second / circumference to the unit of the drive.</summary>
    private const float RpmPerTurn = 314.15927f;

    /// <summary>The share of the throttle that is left while the vehicle turns.</summary>
    private const float
        SlowedStanding = 0.35f, // when it starts to move
        SlowedFast = 0.7f, // when it is fast
        Fast = 8; // m/s at which it counts as fast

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
        var isOnTheSpot = isTurning && vp.carPlayerActor_yAxis == 0;
        var ahead = isOnTheSpot ? 0 : isTurning ? Maths.Lerp(SlowedStanding, SlowedFast, speed / Fast) : 1;
        foreach (var suspension in vp.SuspensionsForUpdate)
        {
            suspension.ebrakeEnabled = !isTurning;
            var (drive, rate) = (suspension.targetDrive, RpmPerTurn / suspension.wheel.circumference);
            var going = vp.localVelocity.Z;
            drive.rpm = drive.rpm >= 0 ? MathF.Min(drive.rpm, (MathF.Max(going, 0) + lead) * rate)
                : MathF.Max(drive.rpm, -MathF.Min(MathF.Max(-going, 0) + lead, mostBackwards) * rate);
            if (!isTurning) continue;
            var aside = way * -suspension.Transform.LocalPosition.X;
            drive.rpm = drive.rpm * ahead + aside * rate;
            drive.torque = MathF.Max(drive.torque, strength);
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
