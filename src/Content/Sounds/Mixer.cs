namespace Ostrel.Zelkor.Content;

/// <summary>
/// Groups of sounds that share a volume, and what a pause does to them. In a new installation the player's volumes are not at their maximum. The
/// gains make up for that, so that everything is as loud as intended.
/// </summary>
public static class Mixer
{
    /// <summary>The gains are so low that even the loudest moment, a heavy gun in a busy street, is not distorted.</summary>
    public static readonly SoundGroup Music = new("Music") { Gain = 1.28f }, Sound = new("Sound") { Gain = 1.28f },
        Effects = new("Effects") { Gain = 2.56f }, Voices = new("Voices") { Gain = 2.56f };
    public static readonly SoundGroup Radio = new("Radio") { Gain = 2.24f };

    /// <summary>Motors and wind have a group of their own, because they get quieter for a moment after a blast or a crash.</summary>
    public static readonly SoundGroup Engines = new("Engines", Effects);

    /// <summary>The music during the game. A pause makes it quieter, but not the music of the menus.</summary>
    public static readonly SoundGroup Score = new("Score", Music);

    /// <summary>Both have the volume of all sounds. A pause makes the city quieter, but not the sounds of menus.</summary>
    public static readonly SoundGroup City = new("City", Sound), Interface = new("Interface", Sound);

    /// <summary>The background sounds of the city. They are always there, so they are quieter than single sounds.</summary>
    public static readonly SoundGroup Beds = new("Beds", City) { Gain = 0.7f };

    public static readonly SoundSnapshot UnderWater =
        new("Under water") { [City] = new(-2, Muffled: 0.9f), [Effects] = new(-3, Muffled: 0.85f), [Voices] = new(-8, Muffled: 0.9f) };

    /// <summary>At night there are fewer cars and people, so the background is quieter.</summary>
    public static readonly SoundSnapshot Night = new("Night") { [Beds] = new(-6) };

    /// <summary>Other sounds get quieter for a moment, so that the player hears these events well.</summary>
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
            // Muffling takes another 3 dB, so the city gets 12 dB quieter.
            new("Pause")
            {
                [City] = new(-9, Muffled: 1), [Score] = new(-6, Muffled: 0.6f),
                [Radio] = new(Decibels.Silence), [Effects] = new(Decibels.Silence), [Voices] = new(Decibels.Silence),
            },
        ],
    };
}
