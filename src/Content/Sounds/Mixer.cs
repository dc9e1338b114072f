namespace Ostrel.Zelkor.Content;

/// <summary>
/// Which sounds share a volume, and what a pause does to them. The gains make up for the volumes that a fresh installation begins with, so that
/// everything is then as loud as it was balanced.
/// </summary>
public static class Mixer
{
    /// <summary>All together leave room for the loudest moment: a heavy gun in a full street.</summary>
    public static readonly SoundGroup Music = new("Music") { Gain = 1.28f }, Sound = new("Sound") { Gain = 1.28f },
        Effects = new("Effects") { Gain = 2.56f }, Voices = new("Voices") { Gain = 2.56f };
    public static readonly SoundGroup Radio = new("Radio") { Gain = 2.24f };

    /// <summary>Motors and wind go on for long, so they step back for whatever bangs.</summary>
    public static readonly SoundGroup Engines = new("Engines", Effects);

    /// <summary>The music of what happens, beside that of the menus.</summary>
    public static readonly SoundGroup Score = new("Score", Music);

    /// <summary>Sounds of the city under the volume of all sounds; what menus say stands beside them.</summary>
    public static readonly SoundGroup City = new("City", Sound), Interface = new("Interface", Sound);

    /// <summary>What is always there stays below all that happens.</summary>
    public static readonly SoundGroup Beds = new("Beds", City) { Gain = 0.7f };

    public static readonly SoundSnapshot UnderWater =
        new("Under water") { [City] = new(-2, Muffled: 0.9f), [Effects] = new(-3, Muffled: 0.85f), [Voices] = new(-8, Muffled: 0.9f) };

    /// <summary>Fewer cars, fewer people.</summary>
    public static readonly SoundSnapshot Night = new("Night") { [Beds] = new(-6) };

    /// <summary>After a blast one hears nothing else for a moment, and guns and breaking metal make room for themselves.</summary>
    public static readonly SoundSnapshot
        Blast = new("Blast") { [Music] = new(-8), [Radio] = new(-8), [City] = new(-8), [Engines] = new(-8) },
        Crash = new("Crash") { [Music] = new(-4), [Radio] = new(-4), [Engines] = new(-6) },
        Gunfire = new("Gunfire") { [Music] = new(-3), [Radio] = new(-3) };

    public static readonly AudioMixer Game = new()
    {
        Parameters = new Dictionary<string, SoundGroup>
        {
            ["masterVol"] = SoundGroup.Master, ["musicVol"] = Music, ["soundVol"] = Sound, ["effectVol"] = Effects, ["voicesVol"] = Voices,
            ["radioVol"] = Radio,
        },
        Snapshots =
        [
            new("Main"),
            // With what muffling takes, the city loses 12 dB.
            new("Pause")
            {
                [City] = new(-9, Muffled: 1), [Score] = new(-6, Muffled: 0.6f),
                [Radio] = new(Decibels.Silence), [Effects] = new(Decibels.Silence), [Voices] = new(Decibels.Silence),
            },
        ],
    };
}
