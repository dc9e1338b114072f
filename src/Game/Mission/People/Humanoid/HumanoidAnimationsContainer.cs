namespace Ostrel.Zelkor.Mission;

/// <summary>Names that the animators of all people share.</summary>
public static class HumanoidAnimationsContainer
{
    public const string JumpAnimationParameter = "Jump";
    public const string ForwardAnimationStateName = "Forward";
    public const string WeaponLayerName = "Weapon Layer";
    public const string IdleAnimationName = "IdleFist";
    public const string PunchOneAnimationName = "PunchStep";
    public const string PunchTwoAnimationName = "PunchStraight";
    public const string SideAnimationStateName = "Side";
    public const string AimAnimationStateName = "Aim";
    public const string OnGroundAnimatorParameter = "OnGround";
    public const string JumpLegAnimationStateName = "JumpLeg";
    public const string JumpAsideAnimationStateName = "JumpAside";
    public const string JumpAsideCivilianAnimationStateName = "JumpAsideCivilian";
    public const string FightAnimStateName = "Fight";
    public const string HitIDAnimStateName = "HitID";
    public const string HitAnimStateName = "Hit";
    public const string SideAnimStateName = "Side";
    public const string FightAnimSpeedName = "FightAnimationSpeed";
    public const string EyeLaserAnimationStateNameAndTag = "EyeLaser";

    public static readonly int JumpParamHash = Animator.Hash(JumpAnimationParameter);
    public static readonly int ForwardHash = Animator.Hash(ForwardAnimationStateName);
    public static readonly int SideAnimationParamHash = Animator.Hash(SideAnimationStateName);
    public static readonly int AimAnimationParameterHash = Animator.Hash(AimAnimationStateName);
    public static readonly int OnGroundAnimationParamHash = Animator.Hash(OnGroundAnimatorParameter);
    public static readonly int JumpLegAnimationStateHash = Animator.Hash(JumpLegAnimationStateName);
    public static readonly int JumpAsideHash = Animator.Hash(JumpAsideAnimationStateName);
    public static readonly int JumpAsideCivilianHash = Animator.Hash(JumpAsideCivilianAnimationStateName);
    public static readonly int FightHash = Animator.Hash(FightAnimStateName);
    public static readonly int HitIDHash = Animator.Hash(HitIDAnimStateName);
    public static readonly int HitHash = Animator.Hash(HitAnimStateName);
    public static readonly int SideHash = Animator.Hash(SideAnimStateName);
    public static readonly int FightSpeedHash = Animator.Hash(FightAnimSpeedName);
    public static readonly int EyeLaserAnimationHash = Animator.Hash(EyeLaserAnimationStateNameAndTag);
}
