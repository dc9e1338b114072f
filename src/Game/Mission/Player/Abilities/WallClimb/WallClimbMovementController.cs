/*
 * Drives a climbing body by setting its velocity from input, speed curves and the distance to the
 * wall. Init starts a climb and DeInit ends it; between them SetWallInfo and MoveProcess are
 * needed in each step. CurrentState tells the caller what comes next: OnEnterToRoof until the roof
 * is reached, HasJumped after a leap, IsRopeDue before a rope. The roof and the rope share
 * actionTimer, so they cannot run side by side.
 */
using Anim = Ostrel.Zelkor.Mission.PlayerAnimationsContainer;
using Human = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Only Init enters WallClimb, and only DeInit goes back to Inactive. Jump and EndWallClimbProcess
/// do not end by themselves: the caller has to react to them.
/// </summary>
internal enum WallClimbPlayerActorState
{
    Inactive = 0,
    WallClimb = 1,
    EnterToRoof = 2,
    EndWallClimbProcess = 3,
    Jump = 5,
    ShootRope = 6,
}

internal readonly record struct WallClimbMovementInput(float ForwardInput, float SideInput, bool JumpInput, bool SprintInput);

/// <summary>Moves a body along a wall, and over its edge.</summary>
internal sealed class WallClimbMovementController(LayerMask exitLayerMask, IPlayerManager playerManager)
{
    private const float StaminaDumpTime = 0.5f, MoveDumpTime = 0.2f, AngleMagnitudeThreshold = 10, TurnCoefficient = 0.7f;
    private const float JumpOnRoofTime = 0.5f, JumpTime = 1.2f, RopeDurationTime = 1;
    private const float PlayerHeight = 2, MaxRoofHeight = 3, RoofForwardStep = 1.5f, GroundCastRadius = 0.25f, PlayerRadius = 0.2f, MaxDistanceToGround = 0.2f;

    private Body playerRigidbody = null!;
    private Transform playerTransform = null!;
    private Animator playerAnimator = null!;
    private WallClimbAbilityParameters parameters = null!;
    private WallClimbMovementInput input;
    private Vector3 normal, roofStart, exitPoint;
    private float changingSideDirection, distanceToWall, actionTimer, yMoveTime, xMoveTime, endJumpTime;
    private bool changingSideProcess, isOnGround;

    public WallClimbPlayerActorState CurrentState { get; private set; }
    public bool CanClimb { get; private set; }

    /// <summary>
    /// The body must have a rigidbody. Gravity is off because Move sets the whole velocity itself.
    /// The wall's normal and distance keep their old values until SetWallInfo is called.
    /// </summary>
    public void Init(IPlayerPresenter body, WallClimbAbilityParameters wall)
    {
        (playerRigidbody, playerTransform, playerAnimator, parameters) = (body.GetRigidbody()!, body.GetTransform(), body.GetAnimator(), wall);
        (playerRigidbody.AngularVelocity, playerRigidbody.HasGravity) = (default, false);
        (CurrentState, CanClimb, changingSideProcess, actionTimer, yMoveTime, xMoveTime, input) = (WallClimbPlayerActorState.WallClimb, true, false, 0, 0, 0,
            default);
        playerAnimator.Fire(Anim.StartWallClimbHash);
        playerAnimator.Set(Human.OnGroundAnimationParamHash, true);
        foreach (var parameter in (ReadOnlySpan<int>)[Human.AimAnimationParameterHash, Anim.FightAnimationParameterHash]) playerAnimator.Set(parameter, false);
        foreach (var parameter in (ReadOnlySpan<int>)[Anim.StaminaAnimationStateHash, Human.ForwardHash, Human.SideHash]) playerAnimator.Set(parameter, 0f);
        playerAnimator.RootMotion = false;
    }

    public void DeInit()
    {
        (playerRigidbody.IsKinematic, playerAnimator.RootMotion, CurrentState) = (false, false, WallClimbPlayerActorState.Inactive);
        playerAnimator.Unfire(Anim.StartWallClimbHash);
        playerAnimator.Set(Human.OnGroundAnimationParamHash, false);
        playerAnimator.Set(Human.ForwardHash, 0f);
        playerAnimator.Set(Human.SideHash, 0f);
    }

    /// <summary>
    /// The ray starts 0.1 above the position and is 0.2 long, so ground up to 0.1 below it counts.
    /// StopClimbing reads the stored result, so this has to be called before it.
    /// </summary>
    public bool IsOnGround() =>
        isOnGround = Physics.Ray(playerTransform.Position + Vector3.UnitY * 0.1f, -Vector3.UnitY, MaxDistanceToGround, out _, new(exitLayerMask));

    public void SetWallInfo(bool canClimb, Vector3 normal, float distance) => (CanClimb, this.normal, distanceToWall) = (canClimb, normal, distance);

    public void MoveProcess(WallClimbMovementInput input)
    {
        this.input = input;
        if (CurrentState != WallClimbPlayerActorState.WallClimb) return;
        if (input.JumpInput)
        {
            JumpOff();
            return;
        }
        var sprints = input.SprintInput && playerManager.CanSprint(StaminaActionType.Sprint);
        // A sprint starts at the peak of the curve, so it has full speed at once. A sprint key
        // held without stamina still moves the player up in Move, so the time has to run on even
        // if ForwardInput is 0.
        yMoveTime = sprints ? PeakTime(parameters.VerticalSpeedCurve) : MathF.Abs(input.ForwardInput) < 0.01f
            && !input.SprintInput ? 0 : yMoveTime + Time.Delta;
        xMoveTime = sprints ? PeakTime(parameters.HorizontalSpeedCurve) : MathF.Abs(input.SideInput) < 0.01f ? 0 : xMoveTime + Time.Delta;
        // Has to come before Move, which uses the turn flag and the facing set here.
        Rotate();
        Move(sprints);
    }

    /// <summary>The wall has ended. The player gets on to the roof if there is one; otherwise he leaps off.</summary>
    public void StopClimbing()
    {
        // A quest that begins again asks for it in each frame.
        if (CurrentState != WallClimbPlayerActorState.WallClimb) return;
        if (isOnGround) CurrentState = WallClimbPlayerActorState.EndWallClimbProcess;
        else if (!CheckExitOnRoof(out exitPoint)) JumpOff();
        else HopOnRoof();
    }

    /// <summary>Moves the player straight up and then on to the roof.</summary>
    public void OnEnterToRoof()
    {
        actionTimer -= Time.Delta;
        // The value runs from 0 to 2: the first half lifts, the second goes across. With 0.25 s
        // left it is 1, so the height is reached; with 0.125 s left it is 1.5, half way across.
        // Clamping ends the move exactly at exitPoint even if the timer falls below zero.
        var way = 2 * (1 - actionTimer / JumpOnRoofTime);
        playerTransform.Position = Vector3.Lerp(roofStart, exitPoint, Maths.Clamp01(way - 1)) with
        {
            Y = Maths.Lerp(roofStart.Y, exitPoint.Y, Maths.Clamp01(way)),
        };
        if (actionTimer <= 0) CurrentState = WallClimbPlayerActorState.EndWallClimbProcess;
    }

    /// <summary>The rope is shot after the leap that the player is in, or after a new one.</summary>
    public void OnRopeShootStart()
    {
        // A leap begun 0.4 s ago has 0.8 s left, and the rope waits for just that.
        if (CurrentState == WallClimbPlayerActorState.Jump && Time.Now <= endJumpTime) actionTimer = endJumpTime - Time.Now;
        else
        {
            actionTimer = RopeDurationTime;
            BeginJump();
        }
        CurrentState = WallClimbPlayerActorState.ShootRope;
    }

    public bool HasJumped() => Time.Now > endJumpTime;
    /// <summary>
    /// Each call takes time off the timer, so it must be called once per step.
    /// </summary>
    public bool IsRopeDue() => (actionTimer -= Time.Delta) <= 0;

    /// <summary>
    /// Physics does not push a kinematic body, so OnEnterToRoof can place it; DeInit makes it
    /// dynamic again.
    /// </summary>
    private void HopOnRoof()
    {
        (playerRigidbody.Velocity, playerRigidbody.IsKinematic) = (default, true);
        playerAnimator.Set(Human.OnGroundAnimationParamHash, false);
        playerAnimator.Set(Anim.JumpLegWallClimbAnimationStateHash, -1f);
        (roofStart, actionTimer, CurrentState) = (playerTransform.Position, JumpOnRoofTime, WallClimbPlayerActorState.EnterToRoof);
    }

    private void JumpOff()
    {
        (CurrentState, endJumpTime) = (WallClimbPlayerActorState.Jump, Time.Now + JumpTime);
        BeginJump();
    }

    /// <summary>
    /// Sets no speed itself: root motion leaves the movement to the animation, together with
    /// gravity.
    /// </summary>
    private void BeginJump()
    {
        (playerRigidbody.IsKinematic, playerRigidbody.HasGravity, playerAnimator.RootMotion) = (false, true, true);
        playerAnimator.Set(Human.OnGroundAnimationParamHash, false);
        playerAnimator.Set(Anim.JumpLegWallClimbAnimationStateHash, 1f);
    }

    private void Rotate()
    {
        // The facing is levelled, so the player stays upright on a leaning wall.
        var target = Maths.LookRotation(-normal with { Y = 0 }, Vector3.UnitY, playerTransform.Rotation);
        // The direction is chosen once per turn and kept until the angle is 10 degrees or less, so
        // a change of input midway cannot send him back.
        if (Maths.Angle(playerTransform.Rotation, target) <= AngleMagnitudeThreshold) (changingSideProcess, changingSideDirection) = (false, 0);
        else if (!changingSideProcess) (changingSideProcess, changingSideDirection) = (true, input.SideInput > 0 ? 1 : -1);
        playerTransform.Rotation = Maths.RotateTowards(playerTransform.Rotation, target, parameters.RotateSpeed * Time.Delta);
    }

    private void Move(bool sprints)
    {
        // The difference corrects the gap: at 0.6 from the wall with 0.4 wanted, 0.2 pushes him
        // in; at 0.3, -0.1 pushes him away.
        var toWall = playerTransform.Forward * (distanceToWall - (input.SprintInput ? parameters.ClimbDistanceForRunning : parameters.ClimbDistance));
        // The key alone decides the direction and the gap; sprints, which also needs stamina,
        // decides the speed.
        var (up, aside) = input.SprintInput ? (1, 0) : (input.ForwardInput, changingSideProcess ? changingSideDirection : input.SideInput);
        if (sprints) playerManager.ConfirmStaminaAction(StaminaActionType.Sprint);
        playerRigidbody.Velocity = changingSideProcess
            ? (playerTransform.Right * aside + toWall) * (parameters.HorizontalSpeed * TurnCoefficient)
            : Vector3.UnitY * ((sprints ? parameters.VerticalSprintSpeed : parameters.VerticalSpeed) * up * parameters.VerticalSpeedCurve[yMoveTime])
                + (playerTransform.Right * (aside * parameters.HorizontalSpeedCurve[xMoveTime]) + toWall) * parameters.HorizontalSpeed;
        playerAnimator.Set(Anim.StaminaAnimationStateHash, sprints ? 1 : 0, StaminaDumpTime);
        playerAnimator.Set(Human.ForwardHash, up, MoveDumpTime);
        playerAnimator.Set(Human.SideHash, aside, MoveDumpTime);
    }

    private bool CheckExitOnRoof(out Vector3 exit)
    {
        var place = exit = playerTransform.Position;
        var (filter, head) = (new QueryFilter(exitLayerMask), place + Vector3.UnitY * PlayerHeight);
        if (!Physics.IsFree(Form.Sphere(head, GroundCastRadius), filter)) return false;
        var above = place + Vector3.UnitY * MaxRoofHeight + playerTransform.Forward * RoofForwardStep;
        // With the player at a height of 10, the sphere falls from 13. A ledge hit at 11.5 gives
        // 11.7, since the sphere's radius is added.
        var roof = Physics.Sweep(Form.Sphere(above, PlayerRadius), -Vector3.UnitY, MaxRoofHeight, out var hit, filter)
            ? above with { Y = hit.Point.Y + PlayerRadius } : above;
        if (roof.Y < place.Y || Physics.Line(head, roof, out _, filter) || Physics.Line(head, roof + Vector3.UnitY * PlayerHeight, out _, filter)) return false;
        // Set before the last test, so exit counts only if the method returns true.
        exit = roof;
        return Physics.IsFree(Form.Capsule(roof + Vector3.UnitY * 0.25f, roof + Vector3.UnitY * PlayerHeight, PlayerRadius), filter);
    }

    /// <summary>
    /// Compares the keys only, not the curve between them, and the first of equal peaks wins:
    /// values 0, 1, 1 at times 0, 0.3, 1 give 0.3.
    /// </summary>
    private static float PeakTime(Curve curve)
    {
        var best = curve.First;
        foreach (var key in curve.Keys)
            if (key.Value > best.Value) best = key;
        return best.Time;
    }
}
