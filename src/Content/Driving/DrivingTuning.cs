namespace Ostrel.Zelkor.Content;

public enum Driven { Front, Rear, All }

/// <summary>What drives the vehicle and how it turns.</summary>
public enum Propulsion { Engine, Pedals, Tracks }

/// <summary>A value for the front wheels and one for the rear ones.</summary>
public readonly record struct Axles(float Front, float Rear)
{
    public static implicit operator Axles(float both) => new(both, both);
}

/// <summary>
/// How a vehicle on wheels drives. Grip and brakes are accelerations, so the mass matters only in crashes. The positions of the wheels come from the model.
/// </summary>
public sealed record DrivingTuning
{
    /// <summary>In kilograms.</summary>
    public required float Mass { get; init; }

    /// <summary>Metres above the ground, and metres in front of the middle. A vehicle with a high centre of mass leans more in bends.</summary>
    public required Vector2 CentreOfMass { get; init; }

    /// <summary>How far a wheel can move up and down, in metres.</summary>
    public required float Travel { get; init; }
    /// <summary>The stiffness of the springs.</summary>
    public required float Spring { get; init; }
    public float Damping { get; init; } = 0.5f;

    /// <summary>
    /// Metres below the wheels' middle at which the road pulls on the body. A large value makes
    /// the body lean in bends and when the vehicle brakes or pulls away.
    /// </summary>
    public float Sway { get; init; }

    public Propulsion Propulsion { get; init; }
    public Driven Driven { get; init; } = Driven.Rear;
    public required float Power { get; init; }

    /// <summary>The ratios of reverse, neutral and the forward gears. A gear with a large number is slow and strong.</summary>
    public required float[] Gears { get; init; }

    /// <summary>Physics steps for which a change of gear interrupts the power.</summary>
    public float ShiftDelay { get; init; } = 8;

    /// <summary>The greatest forward push of a wheel, in m/s².</summary>
    public required Axles Push { get; init; }
    /// <summary>The greatest sideways grip of a wheel, in m/s².</summary>
    public required Axles Grip { get; init; }

    /// <summary>With values below 2, wheels that spin or lock lose their sideways grip.</summary>
    public Axles SlideAt { get; init; } = 2;

    /// <summary>The player's brake.</summary>
    public required Axles Brake { get; init; }
    /// <summary>The brake of all other drivers.</summary>
    public float FootBrake { get; init; } = 0.25f;
    /// <summary>The greatest angle of the wheels to each side, in degrees.</summary>
    public required float Steering { get; init; }
    /// <summary>In each physics step the wheels turn by this share of the angle that is still missing.</summary>
    public required float SteerRate { get; init; }

    /// <summary>The share of <see cref="Steering"/> that is left at a speed in m/s.</summary>
    public required (float Speed, float Share)[] SteerAt { get; init; }

    /// <summary>How much the game helps the driver in a slide; 0 for no help.</summary>
    public float SlideHelp { get; init; }
    /// <summary>How fast the vehicle turns in a slide with full steering. Tracked vehicles turn at that rate on the spot.</summary>
    public float SlideTurn { get; init; }

    /// <summary>At this sideways speed and above, the help is complete.</summary>
    public float SlideHelpFrom { get; init; } = 5;

    public float Downforce { get; init; } = 1;

    /// <summary>In km/h, without skills.</summary>
    public required float TopSpeed { get; init; }
    /// <summary>In km/h, with a skill of 100 %. No driver gets that far.</summary>
    public float TopSpeedWithSkill => TopSpeed * 2;

    /// <summary>The sound of the engine, one of <see cref="CarSoundType"/>.</summary>
    public required string Sound { get; init; }

    /// <summary>How far the body of a two-wheeler leans in a bend. The value is no angle; 0.37 means 30 degrees.</summary>
    public float Lean { get; init; }
    /// <summary>How far the body of a two-wheeler leans back on one wheel, in the unit of <see cref="Lean"/>.</summary>
    public float Wheelie { get; init; } = 0.3f;

    /// <summary>The strength of the vehicle's jumps; 0 if it cannot jump.</summary>
    public float Jump { get; init; }
}
