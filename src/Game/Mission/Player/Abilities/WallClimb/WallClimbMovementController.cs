using Anim = Ostrel.Zelkor.Mission.PlayerAnimationsContainer;
using Human = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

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
    private const float JumpOnRoofTime = 0.5f, WayRoundTime = 0.8f, JumpTime = 1.2f, RopeDurationTime = 1;
    private const float BlockedTime = 0.25f, GiveUpTime = 1, LeastRise = 0.3f, NearestWayRound = 0.6f, FarthestWayRound = 3.4f, MaxLedgeHeight = 2.2f;
    private const float PlayerHeight = 2, MaxRoofHeight = 3, RoofForwardStep = 1.5f, GroundCastRadius = 0.25f, PlayerRadius = 0.2f, MaxDistanceToGround = 0.2f;

    private Body playerRigidbody = null!;
    private Transform playerTransform = null!;
    private Animator playerAnimator = null!;
    private WallClimbAbilityParameters parameters = null!;
    private WallClimbMovementInput input;
    private Vector3 normal, roofStart, roofCorner, exitPoint;
    private float changingSideDirection, distanceToWall, actionTimer, roofTime, yMoveTime, xMoveTime, endJumpTime, blockedTime, lastHeight;
    private bool changingSideProcess, isOnGround;

    public WallClimbPlayerActorState CurrentState { get; private set; }
    public bool CanClimb { get; private set; }

    public void Init(IPlayerPresenter body, WallClimbAbilityParameters wall)
    {
        (playerRigidbody, playerTransform, playerAnimator, parameters) = (body.GetRigidbody()!, body.GetTransform(), body.GetAnimator(), wall);
        (playerRigidbody.AngularVelocity, playerRigidbody.HasGravity) = (default, false);
        (CurrentState, CanClimb, changingSideProcess, actionTimer, yMoveTime, xMoveTime, blockedTime, input) = (WallClimbPlayerActorState.WallClimb,
            true, false, 0, 0, 0, 0, default);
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
        yMoveTime = sprints ? PeakTime(parameters.VerticalSpeedCurve) : MathF.Abs(input.ForwardInput) < 0.01f
            && !input.SprintInput ? 0 : yMoveTime + Time.Delta;
        xMoveTime = sprints ? PeakTime(parameters.HorizontalSpeedCurve) : MathF.Abs(input.SideInput) < 0.01f ? 0 : xMoveTime + Time.Delta;
        Rotate();
        Move(sprints);
        CheckLedge();
    }

    /// <summary>The wall has ended. The player gets on to the roof if there is one; otherwise he leaps off.</summary>
    public void StopClimbing()
    {
        if (isOnGround) CurrentState = WallClimbPlayerActorState.EndWallClimbProcess;
        else if (!CheckExitOnRoof(out exitPoint)) JumpOff();
        else HopOnRoof(playerTransform.Position);
    }

    /// <summary>Moves the player straight up and then on to the roof. If an eave is in the way, he first moves out from below it.</summary>
    public void OnEnterToRoof()
    {
        actionTimer -= Time.Delta;
        var way = Maths.Clamp01(1 - actionTimer / roofTime);
        var (aside, up, ahead) = roofCorner == roofStart ? (0, way * 2, way * 2 - 1) : (way * 4, way * 2 - 0.5f, way * 4 - 3);
        var place = Vector3.Lerp(Vector3.Lerp(roofStart, roofCorner, Maths.Clamp01(aside)), exitPoint, Maths.Clamp01(ahead));
        place.Y = Maths.Lerp(roofStart.Y, exitPoint.Y, Maths.Clamp01(up));
        playerTransform.Position = place;
        if (actionTimer <= 0) CurrentState = WallClimbPlayerActorState.EndWallClimbProcess;
    }

    /// <summary>The rope is shot after the leap that the player is in, or after a new one.</summary>
    public void OnRopeShootStart()
    {
        if (CurrentState == WallClimbPlayerActorState.Jump && Time.Now <= endJumpTime) actionTimer = endJumpTime - Time.Now;
        else
        {
            actionTimer = RopeDurationTime;
            BeginJump();
        }
        CurrentState = WallClimbPlayerActorState.ShootRope;
    }

    public bool HasJumped() => Time.Now > endJumpTime;
    public bool IsRopeDue() => (actionTimer -= Time.Delta) <= 0;

    private void HopOnRoof(Vector3 corner)
    {
        (playerRigidbody.Velocity, playerRigidbody.IsKinematic) = (default, true);
        playerAnimator.Set(Human.OnGroundAnimationParamHash, false);
        playerAnimator.Set(Anim.JumpLegWallClimbAnimationStateHash, -1f);
        (roofStart, roofCorner, CurrentState) = (playerTransform.Position, corner, WallClimbPlayerActorState.EnterToRoof);
        actionTimer = roofTime = corner == roofStart ? JumpOnRoofTime : WayRoundTime;
    }

    /// <summary>If the player climbs but does not rise, an eave or a balcony is above his head. He gets on to it, or leaves the wall.</summary>
    private void CheckLedge()
    {
        var height = playerTransform.Position.Y;
        var isBlocked = (input.SprintInput || input.ForwardInput > 0.5f) && height - lastHeight < LeastRise * Time.Delta;
        (lastHeight, blockedTime) = (height, isBlocked ? blockedTime + Time.Delta : 0);
        // Getting round a corner takes longer.
        if (blockedTime < (changingSideProcess ? GiveUpTime : BlockedTime)) return;
        if (CheckWayRound(out var corner, out exitPoint)) HopOnRoof(corner);
        else if (blockedTime >= GiveUpTime) JumpOff();
    }

    private void JumpOff()
    {
        (CurrentState, endJumpTime) = (WallClimbPlayerActorState.Jump, Time.Now + JumpTime);
        BeginJump();
    }

    private void BeginJump()
    {
        (playerRigidbody.IsKinematic, playerRigidbody.HasGravity, playerAnimator.RootMotion) = (false, true, true);
        playerAnimator.Set(Human.OnGroundAnimationParamHash, false);
        playerAnimator.Set(Anim.JumpLegWallClimbAnimationStateHash, 1f);
    }

    private void Rotate()
    {
        var target = Maths.LookRotation(-normal with { Y = 0 }, Vector3.UnitY, playerTransform.Rotation);
        if (Maths.Angle(playerTransform.Rotation, target) <= AngleMagnitudeThreshold) (changingSideProcess, changingSideDirection) = (false, 0);
        else if (!changingSideProcess) (changingSideProcess, changingSideDirection) = (true, input.SideInput > 0 ? 1 : -1);
        playerTransform.Rotation = Maths.RotateTowards(playerTransform.Rotation, target, parameters.RotateSpeed * Time.Delta);
    }

    private void Move(bool sprints)
    {
        var toWall = playerTransform.Forward * (distanceToWall - (input.SprintInput ? parameters.ClimbDistanceForRunning : parameters.ClimbDistance));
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
        exit = playerTransform.Position;
        if (!Physics.IsFree(Form.Sphere(exit + Vector3.UnitY * PlayerHeight, GroundCastRadius), new(exitLayerMask))) return false;
        // A wall may end in a ledge that is narrower than a roof.
        foreach (var ahead in (ReadOnlySpan<float>)[RoofForwardStep, 1.1f, 0.8f])
            if (CheckRoof(ahead, out exit)) return true;
        return false;
    }

    private bool CheckRoof(float ahead, out Vector3 exit)
    {
        var place = exit = playerTransform.Position;
        var (filter, head) = (new QueryFilter(exitLayerMask), place + Vector3.UnitY * PlayerHeight);
        var above = place + Vector3.UnitY * MaxRoofHeight + playerTransform.Forward * ahead;
        var roof = Physics.Sweep(Form.Sphere(above, PlayerRadius), -Vector3.UnitY, MaxRoofHeight, out var hit, filter)
            ? above with { Y = hit.Point.Y + PlayerRadius } : above;
        if (roof.Y < place.Y || Physics.Line(head, roof, out _, filter) || Physics.Line(head, roof + Vector3.UnitY * PlayerHeight, out _, filter)) return false;
        exit = roof;
        return Physics.IsFree(Form.Capsule(roof + Vector3.UnitY * 0.25f, roof + Vector3.UnitY * PlayerHeight, PlayerRadius), filter);
    }

    /// <summary>
    /// Finds a way out from the wall, up past the thing above the player, and back in to stand on it. If it is too high for
    /// that, he climbs on at its side.
    /// </summary>
    private bool CheckWayRound(out Vector3 corner, out Vector3 exit)
    {
        const float Step = 0.4f, Inwards = 0.7f;
        var (filter, place, up, ahead) = (new QueryFilter(exitLayerMask), playerTransform.Position, Vector3.UnitY, playerTransform.Forward);
        (corner, exit) = (place, place);
        (Vector3 Corner, Vector3 Exit)? face = null;
        for (var aside = NearestWayRound; aside <= FarthestWayRound; aside += Step)
        {
            corner = place - ahead * aside;
            var top = corner + up * (PlayerHeight + MaxLedgeHeight);
            if (!Physics.IsFree(Form.Capsule(corner + up * 0.4f, top + up * PlayerHeight, PlayerRadius), filter)) continue;
            var above = top + ahead * Inwards;
            if (Physics.Sweep(Form.Sphere(above, PlayerRadius), -up, MaxLedgeHeight + PlayerHeight / 2, out var ledge, filter) && ledge.Normal.Y >= 0.6f)
            {
                exit = above with { Y = ledge.Point.Y + PlayerRadius };
                if (Physics.IsFree(Form.Capsule(exit + up * 0.4f, exit + up * PlayerHeight, PlayerRadius), filter)) return true;
            }
            var higher = corner + up * (PlayerHeight + GroundCastRadius);
            if (face is null && Physics.Ray(higher + up * PlayerHeight, ahead, parameters.StartClimbDistance, out var front, filter))
                face = (corner, higher + ahead * (front.Distance - parameters.ClimbDistance));
        }
        if (face is not { } found) return false;
        (corner, exit) = found;
        return true;
    }

    private static float PeakTime(Curve curve)
    {
        var best = curve.First;
        foreach (var key in curve.Keys)
            if (key.Value > best.Value) best = key;
        return best.Time;
    }
}
