namespace Ostrel.Zelkor.Content;

/// <summary>
/// Who shares a volume with whom, and what a pause does to them. The gains make up for the volumes that a fresh
/// installation begins with, so that everything is then as loud as it was balanced.
/// </summary>
public static class Mixer
{
    public static readonly SoundGroup Music = new("Music") { Gain = 1.6f }, Sound = new("Sound") { Gain = 1.6f },
        Effects = new("Effects") { Gain = 3.2f }, Voices = new("Voices") { Gain = 3.2f };
    public static readonly SoundGroup Radio = new("Radio") { Gain = 2.8f };

    /// <summary>Sounds of the city under the volume of all sounds; what menus say stands beside them.</summary>
    public static readonly SoundGroup City = new("City", Sound), Interface = new("Interface", Sound);

    public static readonly SoundSnapshot UnderWater =
        new("Under water") { [City] = new(-2, Muffled: 0.9f), [Effects] = new(-3, Muffled: 0.85f), [Voices] = new(-8, Muffled: 0.9f) };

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
            new("Pause") { [City] = new(-24, Muffled: 1), [Effects] = new(Decibels.Silence), [Voices] = new(Decibels.Silence) },
        ],
    };
}
