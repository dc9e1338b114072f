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

    /// <summary>Metres up from the ground, and forwards from the middle. The higher it is, the more the vehicle rolls.</summary>
    public required Vector2 CentreOfMass { get; init; }

    /// <summary>The way of a wheel in metres; below it the stiffness of its spring, and its damping.</summary>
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

    /// <summary>Reverse, neutral, and the forward gears. Large numbers are slow and strong.</summary>
    public required float[] Gears { get; init; }

    /// <summary>Steps without power during a change of gear.</summary>
    public float ShiftDelay { get; init; } = 8;

    /// <summary>The greatest force of a wheel, ahead and to the side, in m/s².</summary>
    public required Axles Push { get; init; }
    public required Axles Grip { get; init; }

    /// <summary>Below 2, wheels that spin or lock lose their hold sideways.</summary>
    public Axles SlideAt { get; init; } = 2;

    /// <summary>The player's brake; below it that of all other drivers.</summary>
    public required Axles Brake { get; init; }
    public float FootBrake { get; init; } = 0.25f;

    /// <summary>The greatest angle to each side in degrees; below it the share of the way there in each step.</summary>
    public required float Steering { get; init; }
    public required float SteerRate { get; init; }

    /// <summary>The share of the steering at a speed in m/s.</summary>
    public required (float Speed, float Share)[] SteerAt { get; init; }

    /// <summary>
    /// Help in a slide: how firm it is; below it the turning rate that full steering asks for. Zero means no help. Tracked vehicles
    /// turn at that rate on the spot.
    /// </summary>
    public float SlideHelp { get; init; }
    public float SlideTurn { get; init; }

    /// <summary>The sideways speed from which on the help is complete.</summary>
    public float SlideHelpFrom { get; init; } = 5;

    public float Downforce { get; init; } = 1;

    /// <summary>In km/h, without skills; below it with all skills.</summary>
    public required float TopSpeed { get; init; }
    public float TopSpeedWithSkill => TopSpeed * 1.4f;

    /// <summary>One of <see cref="CarSoundType"/>.</summary>
    public required string Sound { get; init; }

    /// <summary>For two-wheelers: how far the body leans in a bend and on one wheel. Not an angle: 0.37 is 30 degrees.</summary>
    public float Lean { get; init; }
    public float Wheelie { get; init; } = 0.3f;

    /// <summary>How strongly the vehicle can jump; 0 if it cannot.</summary>
    public float Jump { get; init; }
}
