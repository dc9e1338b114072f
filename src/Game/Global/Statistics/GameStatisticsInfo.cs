namespace Ostrel.Zelkor.Global;

/// <summary>The statistics that the player can read, in their order.</summary>
public sealed record GameStatisticsInfo(IReadOnlyList<StatisticsData> statistics);

public sealed record StatisticsData
{
    /// <summary>Key of the title.</summary>
    public required string StatisticsName { get; init; }
    public required GameStatisticsType Type { get; init; }

    /// <summary>Key of the description.</summary>
    public string Description { get; init; } = "";
    public Icon? Icon { get; init; }

    /// <summary>Counted per content id; the leading one is shown.</summary>
    public bool MultiValue { get; init; }
    public CollectionInfo? Collection { get; init; }

    /// <summary>The greatest possible count, which is shown after a slash; 0 if there is none.</summary>
    public int MaxCount { get; init; }
    public bool Hide { get; init; }
}
