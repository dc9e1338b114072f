using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>Moves the player on foot. Jumping and sprinting cost stamina, and a gun stays up for a while after aiming.</summary>
public sealed class PlayerMovementController(IPlayerManager playerManager, Surface highFrictionMaterial, Surface zeroFrictionMaterial,
    LayerMask groundLayerMask, ISoundManager soundManager)
    : HumanoidMovementController(highFrictionMaterial, zeroFrictionMaterial, groundLayerMask, soundManager)
{
    private const float StaminaDumpTime = 0.5f, OnAirDamping = 0.1f, JumpMemory = 0.2f;

    private float staminaAnimationState, additionalSpeed, weaponDelayTime;
    private float currentAimTime = float.NegativeInfinity, jumpAsked = float.NegativeInfinity;

    /// <summary>1 while the player is exhausted, otherwise 0.</summary>
    public void SetStaminaAnimationState(float value) => staminaAnimationState = value;

    public float GetStaminaAnimationState() => staminaAnimationState;

    /// <summary>A share that is added to the speed: 0.25 runs a quarter faster.</summary>
    public void SetAdditionalSpeed(float value) => additionalSpeed = value;

    /// <summary>How long the gun stays up after aiming.</summary>
    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>Remembers a jump that was asked for a moment too early.</summary>
    public void AskForJump() => jumpAsked = Time.Now;

    /// <summary>Whether a jump was asked for just now and has not happened yet.</summary>
    public bool OwesJump => Time.Now - jumpAsked < JumpMemory;

    protected override Agility Agility => Agility.OfPlayer;

    protected override bool AdditionalJumpCondition() => playerManager.IsEnoughStaminaForAction(StaminaActionType.Jump);

    protected override void OnJump()
    {
        base.OnJump();
        playerManager.ConfirmStaminaAction(StaminaActionType.Jump);
        jumpAsked = float.NegativeInfinity;
    }

    protected override bool AdditionalSprintCondition() => playerManager.CanSprint(StaminaActionType.Sprint);

    protected override void OnSprint() => playerManager.ConfirmStaminaAction(StaminaActionType.Sprint);

    protected override bool UseAdditiveVelocityFromGround() => true;

    protected override void UpdateAnimator(in HumanoidMovementInput input, Vector3 moveVector, Vector3 velocity)
    {
        if (input.AimInput) currentAimTime = Time.Now;
        var keepsAim = input.AimInput || !input.SprintInput && Time.Now - currentAimTime < weaponDelayTime
            && !ControlledAnimator.State().Is(PlayerAnimationsContainer.KickAnimationStateHash);

        base.UpdateAnimator(input, moveVector, velocity);
        ControlledAnimator.Set(PlayerAnimationsContainer.StaminaAnimationStateHash, staminaAnimationState, StaminaDumpTime);
        ControlledAnimator.Set(Anim.AimAnimationParameterHash, keepsAim);
        ControlledAnimator.Speed = 1 + additionalSpeed;
        ControlledAnimator.Set(PlayerAnimationsContainer.OnAirLegHash, OnGround() || IsInJumping ? 0 : 1f, OnAirDamping);
    }
}
