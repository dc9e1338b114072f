namespace Ostrel.Zelkor.Global;

/// <summary>What a sound key sounds like: one of its clips, from a source of this template.</summary>
public sealed record SoundInfo : IInfo
{
    public required string soundType { get; init; }

    /// <summary>Holds a <see cref="SoundSource"/>, whose style decides group, distance and loop. Records that share it share one channel.</summary>
    public required Template source { get; init; }
    public required SoundClip[] clips { get; init; }

    public string GetName() => soundType;

    public RuntimeSoundInfo GetRuntimeSoundInfo(RandomSource random) => new(random.Pick(clips), source);
}

public sealed class SoundDatabase : Database<SoundInfo>;

public readonly record struct RuntimeSoundInfo(SoundClip Clip, Template Source);
