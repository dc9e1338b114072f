using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>A step on foot: along the ground, off jump pads, and off the ground for good.</summary>
public sealed partial class DefaultPlayerActor
{
    private const float MinYVelocityForGliding = -8, MinFreeDistanceForGliding = 10;
    private const float JumperForceMultiplier = 1.2f, ForceJumpMagnitude = 40;
    private const float StaminaAnimationRate = 0.5f;

    /// <summary>Metres to a wall at his back, and how much of a full step takes him away from it.</summary>
    private const float ScarceBehind = 0.8f, AmpleBehind = 1, StepOffWall = 0.4f;

    private readonly List<int> near = [];
    private bool inAirFromJumper;
    private string view = ThirdPersonConfigType.Default;
    private Vector3 startJumperForce;

    /// <summary>Of the last step in the air: the same key that opens it has taken it out of the pack by now.</summary>
    private bool hasParachute;

    /// <summary>He has asked for it on his way up, and gets it at the top.</summary>
    private bool wantsParachute;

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
            ForwardInput = isAiming && keyInput.Y <= 0 ? KeepOffWall(cameraManager.GetGameCameraForward()) : keyInput.Y,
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

    /// <summary>With his back to a wall there is no room for an eye behind him, so whoever takes aim steps away from it, if there is room before him and ground to stand on.</summary>
    private float KeepOffWall(Vector3 look)
    {
        var (place, ahead, solid) = (playerManager.GetPlayerPosition() + Vector3.UnitY, Maths.Normalise(look with { Y = 0 }), playerManager.GetGroundedLayerMask());
        if (!Physics.Ray(place, -ahead, AmpleBehind, out var wall, solid)) return keyInput.Y;
        meleeTargetManager.GetTargetsInRange(playerManager.GetPlayerPosition(), 2 * ScarceBehind, near);
        var hasRoom = near.Count == 0 && !Physics.Ray(place, ahead, 2 * ScarceBehind, out _, solid) && Physics.Ray(place + ahead * ScarceBehind, -Vector3.UnitY, 1.4f, out _, solid);
        return wall.Distance < ScarceBehind && hasRoom ? StepOffWall : 0;
    }

    private void ChooseView()
    {
        var wanted = !hasRangeWeapon ? ThirdPersonConfigType.Default
            : playerPresenter!.GetAnimator().Is(Anim.AimAnimationParameterHash) ? ThirdPersonConfigType.Aim : ThirdPersonConfigType.Armed;
        if (wanted != view) cameraManager.SetConfig(view = wanted);
    }

    private void Land(bool wasGrounded)
    {
        hasParachute = wantsParachute = false;
        if (!wasGrounded && !inAirFromJumper) OnLanding(movementController.LandingSpeed);
        if (!wasGrounded || !inAirFromJumper) return;
        inAirFromJumper = false;
        defaultUIController.ToggleParachuteButton(false);
    }

    private void Fall()
    {
        hasParachute = HasParachute;
        if (Physics.Ray(playerManager.GetPlayerPosition(), -Vector3.UnitY, MinFreeDistanceForGliding, out _, playerManager.GetGroundedLayerMask())) return;
        var verticalSpeed = GetPlayerVelocity().Y;
        if (inAirFromJumper)
        {
            if (verticalSpeed > 1) return;
            if (wantsParachute) ParachuteInput(1);
            else defaultUIController.ToggleParachuteButton(hasParachute);
        }
        else if (verticalSpeed < MinYVelocityForGliding) HandOver(fallPlayerActor, keepsVelocity: true);
    }
}
