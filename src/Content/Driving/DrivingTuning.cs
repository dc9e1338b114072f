namespace Ostrel.Zelkor.Content;

public enum Driven { Front, Rear, All }

/// <summary>What turns the wheels, and what turns the vehicle.</summary>
public enum Propulsion { Engine, Pedals, Tracks }

/// <summary>A value for the front wheels and one for the rear ones.</summary>
public readonly record struct Axles(float Front, float Rear)
{
    public static implicit operator Axles(float both) => new(both, both);
}

/// <summary>
/// Everything that makes a vehicle on wheels drive as it does, in one place. What is not named here is the same for all;
/// where the wheels are, the model says. Grip and brakes are accelerations, so the mass counts only in crashes.
/// </summary>
public sealed record DrivingTuning
{
    /// <summary>In kilograms.</summary>
    public required float Mass { get; init; }

    /// <summary>Up from the ground and forwards from the middle. The higher, the more it rolls.</summary>
    public required Vector2 CentreOfMass { get; init; }

    /// <summary>How far a wheel can move, in metres, how hard its spring is, and how it is damped.</summary>
    public required float Travel { get; init; }
    public required float Spring { get; init; }
    public float Damping { get; init; } = 0.5f;

    /// <summary>
    /// How far below the wheels' middle the road pulls on the body, in metres: the further, the more it leans out of bends,
    /// dives under the brakes and squats as it pulls away.
    /// </summary>
    public float Sway { get; init; }

    public Propulsion Propulsion { get; init; }
    public Driven Driven { get; init; } = Driven.Rear;
    public required float Power { get; init; }

    /// <summary>Reverse, neutral, and the gears forwards. Large ones are slow and strong.</summary>
    public required float[] Gears { get; init; }

    /// <summary>Steps without drive at a change of gear.</summary>
    public float ShiftDelay { get; init; } = 8;

    /// <summary>The most that a wheel can push, and the most that it holds sideways, in m/s².</summary>
    public required Axles Push { get; init; }
    public required Axles Grip { get; init; }

    /// <summary>Below 2, wheels that spin or lock lose their hold sideways.</summary>
    public Axles SlideAt { get; init; } = 2;

    /// <summary>The player's brake, and that of everybody else.</summary>
    public required Axles Brake { get; init; }
    public float FootBrake { get; init; } = 0.25f;

    /// <summary>Degrees to each side, and the share of the way there in each step.</summary>
    public required float Steering { get; init; }
    public required float SteerRate { get; init; }

    /// <summary>The share of the steering at a speed in m/s.</summary>
    public required (float Speed, float Share)[] SteerAt { get; init; }

    /// <summary>Help in a slide: how firm, and the yaw rate that full steering asks for. Zero is none. Tracks turn at that rate on the spot.</summary>
    public float SlideHelp { get; init; }
    public float SlideTurn { get; init; }

    /// <summary>The sideways speed at which the help is there in full.</summary>
    public float SlideHelpFrom { get; init; } = 5;

    public float Downforce { get; init; } = 1;

    /// <summary>In km/h, for a player without skills and with all of them.</summary>
    public required float TopSpeed { get; init; }
    public float TopSpeedWithSkill => TopSpeed * 1.4f;

    /// <summary>One of <see cref="CarSoundType"/>.</summary>
    public required string Sound { get; init; }

    /// <summary>For two-wheelers: how far the body leans in a bend and on one wheel. Not an angle: 0.37 is 30 degrees.</summary>
    public float Lean { get; init; }
    public float Wheelie { get; init; } = 0.3f;

    /// <summary>How strongly it jumps when asked to; 0 for those that cannot.</summary>
    public float Jump { get; init; }
}
