/*
 * Gives each animator name once as a constant and, for nearly all of them, its hash, computed once
 * when the class is first used. Actors pass the hashes to the animator: the parachute actor, for
 * example, fires ResetHash on the player and sets OpenAnimationParamHash on the parachute. The
 * text of a constant has to match the name in the animator controller, so the two must be changed
 * together. Being constants, the texts are compiled into the assemblies that use them, which need
 * a rebuild after a change.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The names that the player's animator controllers and actors agree on, with their hashes.</summary>
public static class PlayerAnimationsContainer
{
    /// <summary>The clip that every hit reaction replaces.</summary>
    public const string SimpleMeleeHitAnimationStateName = "SimpleMeleeHit";

    public const string StaminaAnimationStateName = "Stamina";
    public const string OnAirLegAnimationStateName = "OnAirLeg";
    public const string StartFreeFallAnimation = "StartFreeFall";
    /// <summary>
    /// Belongs to the animator of the parachute, not to that of the player: true opens it, false
    /// folds it.
    /// </summary>
    public const string OpenAnimationParameter = "IsOpen";
    public const string StopAnimationStateName = "Stop";
    /// <summary>
    /// This name and the next begin with a small letter, unlike their neighbours. Keep it so, since
    /// the hash is made from the exact text.
    /// </summary>
    public const string SpeedAnimationStateName = "speed";
    public const string IsDeepAnimationStateName = "isDeep";
    public const string SwimAnimSpeedStateName = "SwimAnimSpeed";
    public const string StartWallClimbAnimation = "StartWallClimb";
    /// <summary>
    /// This constant and the next two hold names, although they end in ParamHash. The numbers for
    /// the animator are EquipHash, FastEquipHash and UnEquipHash.
    /// </summary>
    public const string EquipSkateAnimationParamHash = "Equip";
    public const string FastEquipSkateAnimationParamHash = "FastEquip";
    public const string UnequipSkateAnimationParamHash = "UnEquip";
    public const string FightAnimationParameter = "Fight";
    public const string JumpLegWallClimbAnimationStateName = "JumpLegWallClimb";
    public const string HasWeaponAnimationStateName = "HasWeapon";
    public const string ShootAnimationStateName = "Shoot";
    /// <summary>
    /// The animator knows this as "Recharge"; a search for "Reload" in the controllers does not
    /// lead to it.
    /// </summary>
    public const string ReloadAnimationStateName = "Recharge";
    public const string ResetAnimationStateName = "Reset";
    public const string MeleeHitAnimationStateName = "MeleeHit";
    public const string KickAnimationStateNameAndTag = "ForceKick";
    public const string TelekinesisAnimationStateNameAndTag = "Telekinesis";
    /// <summary>
    /// A name as well, despite the word Hash in it; its hash is TelekinesisExitAnimationHash.
    /// </summary>
    public const string TelekinesisExitAnimationHashNameAndTag = "TelekinesisExit";

    /// <summary>Poses the arms over everything else, a gun in the hand included.</summary>
    public const string PowerLayerName = "Power Layer";

    public const string StartAnimationStateName = "Start";
    public const string PushingAnimationStateName = "IsPushing";
    public const string ShootRopeAnimationStateNameAndTag = "ShootRope";
    public const string StartRopeFlyAnimation = "StartRopeFly";
    /// <summary>
    /// Not the same as StartRopeFly above: the two have separate hashes, and a mix-up compiles
    /// without complaint.
    /// </summary>
    public const string StartFlyAnimation = "StartFly";
    public const string AdditionalRopeFlyAnimation = "AdditionalRopeFly";
    public const string EndRopeFlyAnimation = "EndRopeFly";
    public const string JumpRopeFlyAnimation = "JumpRopeFly";
    /// <summary>
    /// Begins with the whole of the name AdditionalRopeFly but is a separate entry, so replace
    /// either text only as a whole word.
    /// </summary>
    public const string AdditionalRopeFlyStatusAnimation = "AdditionalRopeFlyStatus";

    /// <summary>
    /// The hashes are built from constants, which exist before any static field is set, so the
    /// order of these fields does not matter. A new name needs its own line here if actors are to
    /// use it by hash.
    /// </summary>
    public static readonly int StaminaAnimationStateHash = Animator.Hash(StaminaAnimationStateName);
    public static readonly int OnAirLegHash = Animator.Hash(OnAirLegAnimationStateName);
    /// <summary>
    /// Hashes "Forward", not "Up", and has no constant of its own, so a renaming in the controllers
    /// has to be made in this literal.
    /// </summary>
    public static readonly int UpAnimationParamHash = Animator.Hash("Forward");
    public static readonly int StartFreeFallAnimationHash = Animator.Hash(StartFreeFallAnimation);
    /// <summary>
    /// ProcessRedress of the parachute actor sets it to true after it has assigned the controller;
    /// Fold sets it to false.
    /// </summary>
    public static readonly int OpenAnimationParamHash = Animator.Hash(OpenAnimationParameter);
    public static readonly int StopHash = Animator.Hash(StopAnimationStateName);
    public static readonly int SpeedHash = Animator.Hash(SpeedAnimationStateName);
    public static readonly int IsDeepHash = Animator.Hash(IsDeepAnimationStateName);
    public static readonly int SwimAnimSpeedHash = Animator.Hash(SwimAnimSpeedStateName);
    public static readonly int StartWallClimbHash = Animator.Hash(StartWallClimbAnimation);
    public static readonly int EquipHash = Animator.Hash(EquipSkateAnimationParamHash);
    public static readonly int FastEquipHash = Animator.Hash(FastEquipSkateAnimationParamHash);
    public static readonly int UnEquipHash = Animator.Hash(UnequipSkateAnimationParamHash);
    public static readonly int FightAnimationParameterHash = Animator.Hash(FightAnimationParameter);
    public static readonly int JumpLegWallClimbAnimationStateHash = Animator.Hash(JumpLegWallClimbAnimationStateName);
    public static readonly int HasWeaponHash = Animator.Hash(HasWeaponAnimationStateName);
    public static readonly int ShootHash = Animator.Hash(ShootAnimationStateName);
    public static readonly int ReloadHash = Animator.Hash(ReloadAnimationStateName);
    /// <summary>
    /// The parachute actor fires this right after it has taken the body and before it sets its own
    /// parameters.
    /// </summary>
    public static readonly int ResetHash = Animator.Hash(ResetAnimationStateName);
    public static readonly int MeleeHitHash = Animator.Hash(MeleeHitAnimationStateName);
    /// <summary>
    /// The text behind this is "ForceKick", not "Kick".
    /// </summary>
    public static readonly int KickAnimationStateHash = Animator.Hash(KickAnimationStateNameAndTag);
    public static readonly int TelekinesisAnimationHash = Animator.Hash(TelekinesisAnimationStateNameAndTag);
    public static readonly int TelekinesisExitAnimationHash = Animator.Hash(TelekinesisExitAnimationHashNameAndTag);
    public static readonly int StartHash = Animator.Hash(StartAnimationStateName);
    public static readonly int PushingHash = Animator.Hash(PushingAnimationStateName);
    public static readonly int ShootRopeAnimationHash = Animator.Hash(ShootRopeAnimationStateNameAndTag);
    public static readonly int StartRopeFlyAnimationHash = Animator.Hash(StartRopeFlyAnimation);
    public static readonly int StartFlyAnimationHash = Animator.Hash(StartFlyAnimation);
    public static readonly int AdditionalRopeFlyAnimationHash = Animator.Hash(AdditionalRopeFlyAnimation);
    public static readonly int EndRopeFlyAnimationHash = Animator.Hash(EndRopeFlyAnimation);
    public static readonly int JumpRopeFlyAnimationHash = Animator.Hash(JumpRopeFlyAnimation);
    public static readonly int AdditionalRopeFlyStatusAnimationHash = Animator.Hash(AdditionalRopeFlyStatusAnimation);
}
