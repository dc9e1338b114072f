namespace Ostrel.Zelkor.Mission;

/// <summary>Takes the player from station to station.</summary>
public interface IMetroManager : IBean
{
    /// <summary>The player leaves through this station. An unknown one changes nothing.</summary>
    void OnChangeStation(int stationId);

    IBaseMapInfo GetStationMapInfo();

    /// <summary>True from the moment when the player enters a station until he stands before one again.</summary>
    bool IsInMetro { get; }
}

/// <summary>The map's card for a station.</summary>
public sealed class MetroMapInfo : IBaseMapInfo
{
    public string Name { get; set; } = "";
    public Icon? IconSprite { get; set; }
    public string Description { get; set; } = "";
}
