namespace Ostrel.Zelkor.Mission;

/// <summary>The map's card for a building that can be bought.</summary>
public sealed class PropertyMapInfo : IBaseMapInfo
{
    public string Name { get; set; } = "";
    public Icon? IconSprite { get; set; }
    public string Description { get; set; } = "";

    /// <summary>The money that is paid each time.</summary>
    public int Income { get; set; }

    /// <summary>Hours between two payments.</summary>
    public float Period { get; set; }

    public bool IsBought { get; set; }
    public int Price { get; set; }
    public DateTime LastCollectTime { get; set; }

    /// <summary>The time until there is money to collect. For a house that the player does not own, it is the whole period.</summary>
    public TimeSpan TimeLeft { get; set; }
}
