namespace Ostrel.Zelkor.Content;

/// <summary>Who shares a volume with whom, and what a pause does to them.</summary>
public static class Mixer
{
    public static readonly SoundGroup Music = new("Music"), Sound = new("Sound"), Effects = new("Effects"), Voices = new("Voices"), Radio = new("Radio");

    /// <summary>Sounds of the city under the volume of all sounds; what menus say stands beside them.</summary>
    public static readonly SoundGroup City = new("City", Sound), Interface = new("Interface", Sound);

    public static readonly AudioMixer Game = new()
    {
        Parameters = new Dictionary<string, SoundGroup>
        {
            ["masterVol"] = SoundGroup.Master, ["musicVol"] = Music, ["soundVol"] = Sound, ["effectVol"] = Effects, ["voicesVol"] = Voices, ["radioVol"] = Radio,
        },
        Snapshots =
        [
            new("Main"),
            new("Pause") { [City] = new(-24, Muffled: 1), [Effects] = new(Decibels.Silence), [Voices] = new(Decibels.Silence) },
        ],
    };
}
