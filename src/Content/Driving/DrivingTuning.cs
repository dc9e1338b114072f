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
/// Everything that makes a vehicle on wheels drive as it does. Values that are not here are the same for all vehicles, and the places of the wheels
/// are in the model. Grip and brakes are accelerations, so the mass matters only in crashes.
/// </summary>
public sealed record DrivingTuning
{
    /// <summary>In kilograms.</summary>
    public required float Mass { get; init; }

    /// <summary>Metres up from the ground, and forwards from the middle. A vehicle with a high centre rolls more.</summary>
    public required Vector2 CentreOfMass { get; init; }

    /// <summary>How far a wheel can move up and down, in metres.</summary>
    public required float Travel { get; init; }
    /// <summary>The stiffness of the springs.</summary>
    public required float Spring { get; init; }
    public float Damping { get; init; } = 0.5f;

    /// <summary>
    /// How far below the wheels' middle the road pulls on the body, in metres. With a large value it leans out of bends, dives under the brakes and
    /// squats as it pulls away.
    /// </summary>
    public float Sway { get; init; }

    public Propulsion Propulsion { get; init; }
    public Driven Driven { get; init; } = Driven.Rear;
    public required float Power { get; init; }

    /// <summary>Reverse, neutral, and the forward gears. Large numbers are slow and strong.</summary>
    public required float[] Gears { get; init; }

    /// <summary>Steps without power during a change of gear.</summary>
    public float ShiftDelay { get; init; } = 8;

    /// <summary>The greatest force of a wheel ahead, in m/s².</summary>
    public required Axles Push { get; init; }
    /// <summary>The greatest force of a wheel to the side, in m/s².</summary>
    public required Axles Grip { get; init; }

    /// <summary>Below 2, wheels that spin or lock lose their hold sideways.</summary>
    public Axles SlideAt { get; init; } = 2;

    /// <summary>The player's brake.</summary>
    public required Axles Brake { get; init; }
    /// <summary>The brake of all other drivers.</summary>
    public float FootBrake { get; init; } = 0.25f;
    /// <summary>The greatest angle of the wheels to each side, in degrees.</summary>
    public required float Steering { get; init; }
    /// <summary>The share of the way to the wanted angle that the wheels turn in each step.</summary>
    public required float SteerRate { get; init; }

    /// <summary>The share of the steering at a speed in m/s.</summary>
    public required (float Speed, float Share)[] SteerAt { get; init; }

    /// <summary>How firmly the driver is helped in a slide; 0 for no help.</summary>
    public float SlideHelp { get; init; }
    /// <summary>The turning rate that full steering asks for in a slide. Tracked vehicles turn at that rate on the spot.</summary>
    public float SlideTurn { get; init; }

    /// <summary>The sideways speed from which on the help is complete.</summary>
    public float SlideHelpFrom { get; init; } = 5;

    public float Downforce { get; init; } = 1;

    /// <summary>In km/h, without skills.</summary>
    public required float TopSpeed { get; init; }
    /// <summary>In km/h, with all skills.</summary>
    public float TopSpeedWithSkill => TopSpeed * 1.4f;

    /// <summary>One of <see cref="CarSoundType"/>.</summary>
    public required string Sound { get; init; }

    /// <summary>How far the body of a two-wheeler leans in a bend. Not an angle: 0.37 is 30 degrees.</summary>
    public float Lean { get; init; }
    /// <summary>How far the body of a two-wheeler leans back on one wheel, measured in the same way.</summary>
    public float Wheelie { get; init; } = 0.3f;

    /// <summary>How strongly the vehicle can jump; 0 if it cannot.</summary>
    public float Jump { get; init; }
}
