using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>Moves the player on foot: along the ground, off jump pads, and into a fall.</summary>
public sealed partial class DefaultPlayerActor
{
    private const float MinYVelocityForGliding = -8, MinFreeDistanceForGliding = 10;
    private const float JumperForceMultiplier = 1.2f, ForceJumpMagnitude = 40;
    private const float StaminaAnimationRate = 0.5f;

    /// <summary>A player who aims steps away from a wall behind him, so that the camera has room.</summary>
    private const float
        ScarceBehind = 0.8f, // metres to the wall within which he does so
        AmpleBehind = 1, // metres to the wall from which on he may go backwards again
        StepOffWall = 0.4f; // his speed then, as a share of the usual one

    /// <summary>The player hops over a bench that holds him up.</summary>
    private const float
        SeesIt = 0.2f, // seconds for which it must have held him up
        Hip = 1.1f, // metres: the highest thing that he hops over
        Spare = 0.3f; // metres by which he hops higher than the thing

    /// <summary>Where he looks for the thing, in metres.</summary>
    private const float
        Ahead = 0.45f,
        Slim = 0.2f, // to each side
        Tall = 1.4f; // the height that must be free above it

    /// <summary>Metres below the player within which there must be ground behind the thing. Otherwise it is a railing, and he does not hop over it.</summary>
    private const float Depth = 1.5f;

    /// <summary>The player goes round a post.</summary>
    private const float
        Beside = 0.65f, // metres to the side at which the way must be free
        SidestepTime = 0.4f, // seconds for which he walks aside
        SidestepAngle = 1.1f; // radians by which he turns for it

    /// <summary>A player who goes backwards from an opponent first keeps facing him.</summary>
    private const float
        StepsBack = 0.9f, // seconds for which he does so
        BackwardsAngle = 110; // degrees between his direction and the opponent from which on he goes backwards

    private readonly List<int> near = [];
    private float sidestep, sidestepsUntil, goesFor;
    private Vector2 lastKeyInput;
    private bool inAirFromJumper;
    private string view = ThirdPersonConfigType.Default;
    private Vector3 startJumperForce;

    /// <summary>Whether the player had a parachute in the last step of a fall. The key that opens it may already have taken it out of the pack.</summary>
    private bool hasParachute;

    /// <summary>Whether the player has pressed the key for the parachute too early. It then opens as soon as it can.</summary>
    private bool wantsParachute;

    /// <summary>
    /// In m/s. The parachute opens when the player rises no faster than this. It costs him hardly any height, and he sees that the key has worked.
    /// </summary>
    private const float AlmostAtTop = 6;

    public override void PlayerStepOnJumper(Vector3 force)
    {
        if (inAirFromJumper)
        {
            // Each jump pad on the way throws the player higher than the last.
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
        var way = Time.Now < sidestepsUntil && !isAiming ? Vector2.Transform(keyInput, Matrix3x2.CreateRotation(-sidestep)) : keyInput;
        movementController.MoveProcess(new HumanoidMovementInput
        {
            ForwardInput = isAiming && keyInput.Y <= 0 ? KeepOffWall(cameraManager.GetGameCameraForward()) : way.Y,
            SideInput = way.X,
            LookDirection = cameraManager.GetGameCameraForward(),
            FaceDirection = FaceOpponent(),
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

    /// <summary>The direction to the opponent while the player steps back from him. If he goes on, he wants to flee and turns round.</summary>
    private Vector3 FaceOpponent()
    {
        goesFor = IsMoving && Vector2.Dot(keyInput, lastKeyInput) > 0 ? goesFor + Time.Delta : 0;
        lastKeyInput = keyInput;
        if (!IsMoving || IsSprinting || hasRangeWeapon || goesFor > StepsBack) return default;
        var way = fightController.GetWayToOpponent();
        return way != default && Maths.Angle(Way, way) > BackwardsAngle ? way : default;
    }

    /// <summary>
    /// With a wall behind the player there is no room for the camera. If he aims, he steps away from the wall, provided that
    /// there is room and ground before him.
    /// </summary>
    private float KeepOffWall(Vector3 look)
    {
        var (place, ahead, solid) = (playerManager.GetPlayerPosition() + Vector3.UnitY,
            Maths.Normalise(look with { Y = 0 }), playerManager.GetGroundedLayerMask());
        if (!Physics.Ray(place, -ahead, AmpleBehind, out var wall, solid)) return keyInput.Y;
        meleeTargetManager.GetTargetsInRange(playerManager.GetPlayerPosition(), 2 * ScarceBehind, near);
        var hasRoom = near.Count == 0 && !Physics.Ray(place, ahead, 2 * ScarceBehind, out _, solid)
            && Physics.Ray(place + ahead * ScarceBehind, -Vector3.UnitY, 1.4f, out _, solid);
        return wall.Distance < ScarceBehind && hasRoom ? StepOffWall : 0;
    }

    /// <summary>
    /// Gets the player past a thing that holds him up: he hops over it if it reaches no higher than his hip, and walks round it if it is narrow.
    /// </summary>
    private void GetPast()
    {
        var body = playerPresenter!.GetTransform();
        var above = body.Position + body.Forward * Ahead + Vector3.UnitY * (Hip + Slim);
        if (!Physics.Ray(above + body.Forward, -Vector3.UnitY, Hip + Depth, out _, hurdleLayers)) return;
        if (Physics.Sweep(Form.Capsule(above, above + Vector3.UnitY * Tall, Slim), -Vector3.UnitY, Hip, out var top, hurdleLayers)
            && top.Distance > 0 && Hip - top.Distance is > Slim and var height)
            movementController.ApplyAdditionalJump(Vector3.UnitY * MathF.Sqrt(-2 * Physics.Gravity.Y * (height + Spare)));
        else if (!IsFree(0) && (IsFree(1) ? 1 : IsFree(-1) ? -1 : 0) is not 0 and var side)
            (sidestep, sidestepsUntil) = (side * SidestepAngle, Time.Now + SidestepTime);

        bool IsFree(float side)
        {
            var beside = body.Position + body.Right * (side * Beside) + Vector3.UnitY * Hip / 2;
            return !Physics.Sweep(Form.Capsule(beside, beside + Vector3.UnitY, Slim), body.Forward, 2 * Ahead, out _, playerManager.GetGroundedLayerMask());
        }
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
        hasParachute = parachutes > 0;
        if (Physics.Ray(playerManager.GetPlayerPosition(), -Vector3.UnitY, MinFreeDistanceForGliding, out _, playerManager.GetGroundedLayerMask())) return;
        var verticalSpeed = GetPlayerVelocity().Y;
        if (inAirFromJumper)
        {
            if (verticalSpeed > (wantsParachute ? AlmostAtTop : 1)) return;
            if (wantsParachute) OpenParachute();
            else defaultUIController.ToggleParachuteButton(hasParachute);
        }
        else if (wantsParachute && verticalSpeed < 1) OpenParachute();
        else if (verticalSpeed < MinYVelocityForGliding) HandOver(fallPlayerActor, keepsVelocity: true);
    }

    /// <summary>Does what the key would do now. So this parachute is used up like any other.</summary>
    private void OpenParachute()
    {
        inputManager.RaiseInputEvent(InputType.Parachute, 1);
        inputManager.RaiseInputEvent(InputType.Parachute, 0);
    }
}
