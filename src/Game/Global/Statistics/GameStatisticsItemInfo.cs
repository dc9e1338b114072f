namespace Ostrel.Zelkor.Global;

/// <summary>One statistic as its screen shows it.</summary>
public sealed class GameStatisticsItemInfo
{
    public required string Name { get; init; }
    public required GameStatisticsType Type { get; init; }
    public string DescriptionKey { get; init; } = "";

    /// <summary>In the player's language.</summary>
    public string Description { get; set; } = "";
    public string Title { get; set; } = "";
    public Icon? Icon { get; init; }

    /// <summary>The count, for a statistic that has only one.</summary>
    public float Rate { get; set; }

    /// <summary>The counts by content id, for a statistic that has several.</summary>
    public IReadOnlyDictionary<string, float> Rates { get; set; } = new Dictionary<string, float>();

    /// <summary>The names of those ids.</summary>
    public Dictionary<string, string> Descriptions { get; } = [];
    public bool MultiValue { get; init; }
    public int Total { get; init; }
}
