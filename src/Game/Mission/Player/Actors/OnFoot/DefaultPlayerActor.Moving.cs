using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>A step on foot: along the ground, off jump pads, and off the ground for good.</summary>
public sealed partial class DefaultPlayerActor
{
    private const float MinYVelocityForGliding = -8, MinFreeDistanceForGliding = 10;
    private const float JumperForceMultiplier = 1.2f, ForceJumpMagnitude = 40;
    private const float StaminaAnimationRate = 0.5f;

    private bool inAirFromJumper;
    private string view = ThirdPersonConfigType.Default;
    private Vector3 startJumperForce;

    /// <summary>Of the last step in the air: the same key that opens it has taken it out of the pack by now.</summary>
    private bool hasParachute;

    public override void PlayerStepOnJumper(Vector3 force)
    {
        if (inAirFromJumper)
        {
            // From pad to pad it goes ever higher.
            playerPresenter!.GetRigidbody()!.Velocity = default;
            startJumperForce *= JumperForceMultiplier;
            startJumperForce *= MathF.Min(1, ForceJumpMagnitude / MathF.Max(startJumperForce.Length(), 0.001f));
            force = Maths.Normalise(force) * startJumperForce.Length();
        }
        else startJumperForce = force;
        movementController.ApplyAdditionalJump(force);
        inAirFromJumper = true;
    }

    private void Move(bool wasGrounded)
    {
        var isAiming = IsAiming && hasRangeWeapon;
        ChooseView();
        movementController.MoveProcess(new HumanoidMovementInput
        {
            ForwardInput = keyInput.Y,
            SideInput = keyInput.X,
            LookDirection = cameraManager.GetGameCameraForward(),
            JumpInput = jumpInput || movementController.OwesJump,
            JumperMovement = inAirFromJumper,
            AimInput = isAiming,
            SprintInput = IsSprinting,
        });
        if (isAiming) fightController.SetCurrentTime(Time.Now);

        var isGrounded = movementController.OnGround();
        if (isGrounded) Land(wasGrounded);
        else if (!wasGrounded) Fall();
    }

    private void ChooseView()
    {
        var wanted = !hasRangeWeapon ? ThirdPersonConfigType.Default
            : playerPresenter!.GetAnimator().Is(Anim.AimAnimationParameterHash) ? ThirdPersonConfigType.Aim : ThirdPersonConfigType.Armed;
        if (wanted != view) cameraManager.SetConfig(view = wanted);
    }

    private void Land(bool wasGrounded)
    {
        hasParachute = false;
        if (!wasGrounded && !inAirFromJumper) OnLanding(movementController.LandingSpeed);
        if (!wasGrounded || !inAirFromJumper) return;
        inAirFromJumper = false;
        defaultUIController.ToggleParachuteButton(false);
    }

    private void Fall()
    {
        hasParachute = parachutes > 0;
        if (Physics.Ray(playerManager.GetPlayerPosition(), -Vector3.UnitY, MinFreeDistanceForGliding, out _, playerManager.GetGroundedLayerMask())) return;
        var verticalSpeed = GetPlayerVelocity().Y;
        if (inAirFromJumper)
        {
            if (verticalSpeed <= 1) defaultUIController.ToggleParachuteButton(hasParachute);
        }
        else if (verticalSpeed < MinYVelocityForGliding) HandOver(fallPlayerActor, keepsVelocity: true);
    }
}
