namespace Ostrel.Zelkor.Global;

/// <summary>A station: its name, its sign on the dashboard, and what it plays in turn.</summary>
public sealed record RadioStationInfo : IInfo
{
    public required string stationName { get; init; }
    public Picture? logoSprite { get; init; }
    public required SoundClip[] audioClips { get; init; }
    public required RadioType typeOfRadio { get; init; }

    public string GetName() => stationName;
    public Picture? GetLogoSprite() => logoSprite;
    public RadioType GetRadioType() => typeOfRadio;

    public void FillAudioList(List<SoundClip> list)
    {
        list.Clear();
        list.AddRange(audioClips);
    }
}

public sealed class RadioStationDatabase : Database<RadioStationInfo>;
