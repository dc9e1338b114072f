namespace Ostrel.Zelkor.Mission;

/// <summary>A movement with which people react to a hit.</summary>
public sealed class HitAnimationInfo : IInfo
{
    public AnimationClip HitAnim { get; init; } = null!;
    public string AnimName { get; init; } = "Animation_*";

    public string GetName() => AnimName;
}

public sealed class HitAnimationDataBase : Database<HitAnimationInfo>;
