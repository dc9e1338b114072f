namespace Ostrel.Zelkor.Mission;

/// <summary>Which effects get in each other's way. An effect without a row always starts and ends no other.</summary>
public sealed class StatusEffectInteractionTable
{
    internal List<StatusEffectInteraction> interactions = [];

    private readonly Dictionary<string, HashSet<string>> blockingByStatus = [], removableByStatus = [];

    /// <exception cref="ArgumentException">An effect has two rows.</exception>
    public void Initialize()
    {
        blockingByStatus.Clear();
        removableByStatus.Clear();
        foreach (var row in interactions)
        {
            blockingByStatus.Add(row.StatusEffectName, [.. row.BlockingEffectNames]);
            removableByStatus.Add(row.StatusEffectName, [.. row.RemovableEffectNames]);
        }
    }

    public bool IsStatusBlockedByExist(string addStatus, string existStatus) => Holds(blockingByStatus, addStatus, existStatus);
    public bool IsStatusRemoveExisting(string addStatus, string existStatus) => Holds(removableByStatus, addStatus, existStatus);

    private static bool Holds(Dictionary<string, HashSet<string>> table, string addStatus, string existStatus) =>
        table.TryGetValue(addStatus, out var others) && others.Contains(existStatus);
}

/// <summary>The effects that block another one, and those that it ends.</summary>
public sealed class StatusEffectInteraction
{
    public required string StatusEffectName { get; init; }

    /// <summary>The effect does not start while one of these runs.</summary>
    public string[] BlockingEffectNames { get; init; } = [];

    /// <summary>These effects end when this one starts.</summary>
    public string[] RemovableEffectNames { get; init; } = [];
}
