namespace Ostrel.Zelkor.Mission;

/// <summary>One move of a fight by hand: its clips, its reach, and when and where the blow lands.</summary>
public sealed class MeleeFightMoveInfo
{
    internal MinMaxPair moveTimeInterval;
    internal float hitTimePercent = 0.5f, animationTimePercent = 0.9f;
    internal float moveShift, moveAngle;
    internal AnimationClip hitAnimation = null!, idleAnimation = null!;
    internal float animationSpeed = 1;
    internal HumanBone attackBone;
    internal Vector3 attackBoneOffset;

    public AnimationClip HitAnimation => hitAnimation;
    public AnimationClip IdleAnimation => idleAnimation;

    public float GetMinShiftTime() => moveTimeInterval.Min;
    public float GetMaxShiftTime() => moveTimeInterval.Max;

    /// <summary>Seconds from the start of the strike until the blow lands.</summary>
    public float GetHitTime() => hitAnimation.Seconds * hitTimePercent;

    /// <summary>Seconds from the start of the strike until the next move may begin.</summary>
    public float GetAnimationEndTime() => hitAnimation.Seconds * animationTimePercent;

    public float GetHitTimePercent() => hitTimePercent;

    /// <summary>How far the blow reaches, in metres.</summary>
    public float GetShift() => moveShift;

    public float GetAngle() => moveAngle;
    public HumanBone GetAttackBone() => attackBone;
    public Vector3 GetAttackBoneOffset() => attackBoneOffset;
    public float GetAnimationSpeed() => animationSpeed;
}
