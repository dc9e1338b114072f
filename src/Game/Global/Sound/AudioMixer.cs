namespace Ostrel.Zelkor.Global;

/// <summary>The mixer as the game knows it: volumes and states by name.</summary>
public sealed record AudioMixer
{
    /// <summary>The groups whose volume the player sets, by the name of that volume.</summary>
    public required IReadOnlyDictionary<string, SoundGroup> Parameters { get; init; }
    public required SoundSnapshot[] Snapshots { get; init; }

    public SoundSnapshot FindSnapshot(string name) => Array.Find(Snapshots, snapshot => snapshot.Name == name)
        ?? throw new KeyNotFoundException($"The mixer has no snapshot \"{name}\".");
}
