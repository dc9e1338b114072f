namespace Ostrel.Zelkor.Mission;

/// <summary>Steers what runs on tracks: one side goes faster than the other, or backwards. Steering alone turns it on the spot.</summary>
public sealed class TrackDrive : Component, IFixedUpdateProcess
{
    /// <summary>The share of each step's change of speed that it leans by.</summary>
    private const float SquatAnswer = 0.1f;

    /// <summary>Metres a second over the circumference, in the unit of the drive.</summary>
    private const float RpmPerTurn = 314.15927f;

    /// <summary>What is left of the way ahead while it turns.</summary>
    private const float
        SlowedStanding = 0.35f, // from standing
        SlowedFast = 0.7f, // once it is fast
        Fast = 8; // in m/s

    internal CarVehicleParent vp = null!;

    /// <summary>Radians a second at full steering, by the speed in m/s.</summary>
    internal Curve turnRate = Curve.Constant(1);

    /// <summary>The share of the way to the wanted turn in each step, and the strength of it.</summary>
    internal float answer = 0.12f, strength = 0.9f;

    /// <summary>How many m/s the tracks go ahead of the ground: what is heavy gets going slowly.</summary>
    internal float lead = 0.12f;

    /// <summary>In m/s.</summary>
    internal float mostBackwards = 5;

    /// <summary>Metres above its middle at which a change of speed seems to take hold of it, and the most that counts, in m/s².</summary>
    internal float squat = 6, mostGathering = 1.4f;

    private float turn, lastSpeed, gathering;

    public void FixedUpdateProcess()
    {
        ShowWeight();
        var (steer, speed) = (vp.steerInput, MathF.Abs(vp.localVelocity.Z));
        turn = Maths.Lerp(turn, steer * turnRate[speed], answer);
        var isTurning = MathF.Abs(steer) > 0.05f;
        // Backwards it is steered as a car is.
        var way = vp.brakeInput > 0 && vp.localVelocity.Z < 0.5f ? -turn : turn;
        var isOnTheSpot = isTurning && vp.carPlayerActor_yAxis == 0;
        var ahead = isOnTheSpot ? 0 : isTurning ? Maths.Lerp(SlowedStanding, SlowedFast, speed / Fast) : 1;
        foreach (var suspension in vp.SuspensionsForUpdate)
        {
            suspension.ebrakeEnabled = !isTurning;
            var (drive, rate) = (suspension.targetDrive, RpmPerTurn / suspension.wheel.circumference);
            var going = vp.localVelocity.Z;
            drive.rpm = drive.rpm >= 0 ? MathF.Min(drive.rpm, (MathF.Max(going, 0) + lead) * rate) : MathF.Max(drive.rpm, -MathF.Min(MathF.Max(-going, 0) + lead, mostBackwards) * rate);
            if (!isTurning) continue;
            var aside = way * -suspension.Transform.LocalPosition.X;
            drive.rpm = drive.rpm * ahead + aside * rate;
            drive.torque = MathF.Max(drive.torque, strength);
        }
    }

    /// <summary>Heavy steel leans back before it goes, and nods when it stands.</summary>
    private void ShowWeight()
    {
        var speed = vp.localVelocity.Z;
        gathering = Maths.Lerp(gathering, Maths.Clamp((speed - lastSpeed) / Clock.Step, -mostGathering, mostGathering), SquatAnswer);
        lastSpeed = speed;
        if (vp.groundedWheels > 0 && vp.VehicleBody is { } body) body.AddTorque(vp.rightDir * (-gathering * squat * body.Mass));
    }

    protected override void OnCheck() => Require(vp is not null);
}
