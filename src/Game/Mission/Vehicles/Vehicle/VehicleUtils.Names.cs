/*
 * Holds the texts that name animation states, parameters and a layer, and turns nearly all of them
 * into integer hashes once, when the class is initialised. Each hash is computed from its
 * constant, so a text is written in one place and its number follows it. The texts must match the
 * animator controllers letter for letter, because the compiler cannot check them against those
 * assets. To add a name that is used by number, add a constant and then an entry in the list of
 * hashes.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The names of animation states and parameters for people in and around vehicles. Every animator controller for them has these.</summary>
public static partial class VehicleUtils
{
    /// <summary>
    /// As constants, these texts are copied into each assembly that uses them, so after a change
    /// all of those must be built again.
    /// </summary>
    public const string PlayerDieAnimationStateName = "Die";
    public const string PlayerSitAnimationStateName = "Sit";
    public const string PlayerItemUseAnimationStateName = "ItemUse";
    public const string PlayerGetOutAnimationStateName = "GetOut";
    public const string PlayerGetOutMirrorAnimationStateName = "GetOutMirror";
    public const string PlayerJumpOutAnimationStateName = "JumpOut";
    public const string PlayerJumpOutMirrorAnimationStateName = "JumpOutMirror";
    public const string PlayerForwardAnimationStateName = "Forward";
    public const string PlayerSideAnimationStateName = "Side";
    public const string PlayerSitMirrorAnimationStateName = "SitMirror";
    public const string PlayerMirrorAnimationStateName = "Mirror";
    public const string PlayerEjectAnimationStateName = "Eject";
    public const string PlayerHitAnimStateName = "Hit";
    public const string PlayerFightAnimStateName = "Fight";
    /// <summary>
    /// The lower-case first letter matters: this is a different string from the player's "Mirror".
    /// </summary>
    public const string NpcMirrorAnimationStateName = "mirror";
    public const string NpcDeadAnimationStateName = "dead";
    public const string NpcDeadExitAnimationStateName = "deadExit";
    public const string NpcDeadInCarAnimationStateName = "deadInCarInstant";
    public const string NpcExitAnimationStateName = "exit";
    /// <summary>
    /// Same text as the player's constant, so PlayerJumpOutHash and NpcJumpOutHash are equal. The
    /// number alone does not tell whose animation is meant.
    /// </summary>
    public const string NpcJumpOutAnimationStateName = "JumpOut";
    public const string PrepareToSitAnimationStateName = "prepareToSit";
    public const string EnterAnimationStateName = "enter";
    public const string OpenDoorAnimationStateName = "openDoor";
    /// <summary>
    /// The text is "isDriver", unlike the constant's name. Search the controllers for the text.
    /// </summary>
    public const string NpcSitAnimationStateName = "isDriver";
    /// <summary>
    /// Names a layer and not a state or parameter, and is the one constant here without a hash
    /// below.
    /// </summary>
    public const string PlayerWeaponLayerName = "Weapon Layer";
    /// <summary>
    /// Here too the text differs from the constant's name: controllers must contain "Recharge".
    /// </summary>
    public const string ReloadAnimationStateName = "Recharge";
    public const string HasWeaponAnimationStateName = "HasWeapon";
    /// <summary>
    /// SideHash and ForwardHash come from these two aim inputs. PlayerSideHash and
    /// PlayerForwardHash come from "Side" and "Forward", so the pairs are not interchangeable.
    /// </summary>
    public const string SideAimName = "SideAimInput";
    public const string ForwardAimName = "ForwardAimInput";
    public const string BackOffAimName = "BackOff";
    public const string MechAnimationTurnParamName = "RotateLegsInput";
    public const string MechAnimationForwardParamName = "LocalForwardInput";
    public const string MechEngineStartAnimatorParam = "EngineStart";

    /// <summary>
    /// The order of entries is free, since each depends only on a compile-time constant.
    /// PlayerGetOutMirror and PlayerJumpOutMirror are hashes as well, although their names lack the
    /// ending.
    /// </summary>
    public static readonly int
        PlayerDieHash = Animator.Hash(PlayerDieAnimationStateName),
        PlayerSitHash = Animator.Hash(PlayerSitAnimationStateName),
        PlayerItemUseHash = Animator.Hash(PlayerItemUseAnimationStateName),
        PlayerGetOutHash = Animator.Hash(PlayerGetOutAnimationStateName),
        PlayerGetOutMirror = Animator.Hash(PlayerGetOutMirrorAnimationStateName),
        PlayerJumpOutHash = Animator.Hash(PlayerJumpOutAnimationStateName),
        PlayerJumpOutMirror = Animator.Hash(PlayerJumpOutMirrorAnimationStateName),
        PlayerForwardHash = Animator.Hash(PlayerForwardAnimationStateName),
        PlayerSideHash = Animator.Hash(PlayerSideAnimationStateName),
        PlayerSitMirrorHash = Animator.Hash(PlayerSitMirrorAnimationStateName),
        PlayerMirrorAnimatorHash = Animator.Hash(PlayerMirrorAnimationStateName),
        PlayerEjectHash = Animator.Hash(PlayerEjectAnimationStateName),
        PlayerHitHash = Animator.Hash(PlayerHitAnimStateName),
        PlayerFightHash = Animator.Hash(PlayerFightAnimStateName),
        NpcMirrorAnimatorHash = Animator.Hash(NpcMirrorAnimationStateName),
        NpcDeadHash = Animator.Hash(NpcDeadAnimationStateName),
        NpcDeadExitHash = Animator.Hash(NpcDeadExitAnimationStateName),
        NpcDeadInCarHash = Animator.Hash(NpcDeadInCarAnimationStateName),
        NpcExitHash = Animator.Hash(NpcExitAnimationStateName),
        NpcJumpOutHash = Animator.Hash(NpcJumpOutAnimationStateName),
        NpcPrepareToSitHash = Animator.Hash(PrepareToSitAnimationStateName),
        NpcEnterHash = Animator.Hash(EnterAnimationStateName),
        NpcOpenDoorHash = Animator.Hash(OpenDoorAnimationStateName),
        NpcSitHash = Animator.Hash(NpcSitAnimationStateName),
        ReloadHash = Animator.Hash(ReloadAnimationStateName),
        HasWeaponHash = Animator.Hash(HasWeaponAnimationStateName),
        SideHash = Animator.Hash(SideAimName),
        ForwardHash = Animator.Hash(ForwardAimName),
        BackOffHash = Animator.Hash(BackOffAimName),
        MechTurnHashId = Animator.Hash(MechAnimationTurnParamName),
        MechForwardMoveHashId = Animator.Hash(MechAnimationForwardParamName),
        MechEngineStartHashId = Animator.Hash(MechEngineStartAnimatorParam);
}
