namespace Ostrel.Zelkor.Mission;

/// <summary>A way to stroll: how a person stands and walks, and what he carries.</summary>
public sealed class PedestrianAnimationSetInfo : IInfo
{
    [SelectiveString("PedestrianAnimationSet")] internal string animSetName = "";
    internal HumanBone placeHolder = HumanBone.RightHand;
    internal Template? stuffModel;
    internal AnimationClip idleClip = null!, walkClip = null!;

    /// <summary>The bone that carries the thing.</summary>
    public HumanBone PlaceHolder => placeHolder;

    /// <summary>The thing that he carries; null for empty hands.</summary>
    public Template? StuffModel => stuffModel;
    public AnimationClip IdleClip => idleClip;
    public AnimationClip WalkClip => walkClip;

    public string GetName() => animSetName;
}

public sealed class PedestrianAnimationSetDatabase : Database<PedestrianAnimationSetInfo>;
