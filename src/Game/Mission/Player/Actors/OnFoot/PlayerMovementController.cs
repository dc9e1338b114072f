using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player on foot: jumping and sprinting cost stamina, a gun stays up for a while after aiming.</summary>
public sealed class PlayerMovementController(IPlayerManager playerManager, Surface highFrictionMaterial, Surface zeroFrictionMaterial,
    LayerMask groundLayerMask, ISoundManager soundManager)
    : HumanoidMovementController(highFrictionMaterial, zeroFrictionMaterial, groundLayerMask, soundManager)
{
    private const float StaminaDumpTime = 0.5f, OnAirDamping = 0.1f;

    private float staminaAnimationState, additionalSpeed, weaponDelayTime;
    private float currentAimTime = float.NegativeInfinity;

    /// <summary>1 while exhausted, else 0.</summary>
    public void SetStaminaAnimationState(float value) => staminaAnimationState = value;

    public float GetStaminaAnimationState() => staminaAnimationState;

    /// <summary>0.25 runs a quarter faster.</summary>
    public void SetAdditionalSpeed(float value) => additionalSpeed = value;

    /// <summary>How long the gun stays up after aiming.</summary>
    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    protected override float JumpPause => 0.06f;
    protected override float Grace => 0.12f;
    protected override float VaultHeight => 1.3f;
    protected override (float Min, float Max) TurnSpeed => (600, 900);
    protected override float FastestTurn => 720;

    /// <summary>Told when a jump begins.</summary>
    public Action? Jumped { private get; set; }

    protected override bool AdditionalJumpCondition() => playerManager.IsEnoughStaminaForAction(StaminaActionType.Jump);

    protected override void OnJump()
    {
        base.OnJump();
        playerManager.ConfirmStaminaAction(StaminaActionType.Jump);
        Jumped?.Invoke();
    }

    protected override bool AdditionalSprintCondition() => playerManager.IsEnoughStaminaForAction(StaminaActionType.Sprint);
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
