using Anim = Ostrel.Zelkor.Mission.PlayerAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

internal enum ShootRopeState
{
    None = 0,
    ReadyShoot = 1,
    ProcessShoot = 2,
    Moving = 3,

    /// <summary>The flight is over, whether it arrived or not.</summary>
    Fail = 4,
    PrepareAdditionalAnimation = 5,
    AdditionalAnimation = 6,
}

/// <summary>Pulls the player's body along the rope, or pulls a thing on the rope towards the body.</summary>
internal sealed class RopeFlyMovementController(IUniversalDialer universalDialer, LayerMask solid)
{
    private const float MaxTimeWithoutProgress = 0.3f, StartDelayTimeProgress = -0.2f,
        AdditionalAnimationsThresholdTime = 0.8f, MovingDelay = 0.3f, ShootingDelay = 0.25f;
    private const int AdditionalRopeFlyAnimationsCount = 3;

    /// <summary>In m/s. A player who stands leaps towards the hold while the rope is still on its way.</summary>
    private const float LeapUp = 4, LeapAhead = 3;

    /// <summary>In metres.</summary>
    private const float
        EdgeRoom = 0.3f, // between an edge and the feet
        EdgeStopDistance = 0.25f; // to the end of the pull, where the flight ends

    /// <summary>In m/s.</summary>
    private const float
        SpeedOverEdge = 4, // ahead, over the edge but not over the whole roof
        LeapOverEdge = 2.5f, // up, over the edge
        SpeedAlongWall = 10; // up a wall that the player has met

    /// <summary>The player slows down before an edge.</summary>
    private const float
        SpeedAtEdge = 3, // in m/s
        SpeedBeforeEdge = 10; // in m/s, added for each metre that is left

    private Transform playerTransform = null!;
    private Animator playerAnimator = null!;
    private Body playerRigidbody = null!;
    private RopeAbilityParametrs abilityParameters = null!;
    private RopeShootInfo ropeShootInfo;
    private Vector3 playerHalfHeight, goal, offWall;

    /// <summary>Directions away from a wall.</summary>
    private Vector3
        offHold, // the wall that holds the rope
        offEnd; // the wall at which the flight has ended
    private bool hasEdge, isUnderEaves;
    private float smallestDist, noProgressTimer, additionalAnimationsTime, startMovingTime, endShootingTime;
    private bool isContinueInertia, isNeedJump, stands;

    public ShootRopeState CurrentState { get; private set; }
    public Vector3 LastVelocity { get; private set; }

    /// <summary>Where the end of the rope is seen: at the edge that it leads over, or else at its target.</summary>
    public Vector3 Hold { get; private set; }

    public void Init(IPlayerPresenter body, RopeAbilityParametrs parameters, bool isOnGround)
    {
        (abilityParameters, CurrentState, stands) = (parameters, ShootRopeState.None, isOnGround);
        (playerAnimator, playerRigidbody, playerTransform) = (body.GetAnimator(), body.GetRigidbody()!, body.GetTransform());
        playerHalfHeight = Vector3.UnitY * body.GetMainCollider().Bounds.Size.Y / 2;
        if (isOnGround) playerRigidbody.Velocity = default;
        LastVelocity = playerRigidbody.Velocity;
        playerAnimator.RootMotion = false;
        playerAnimator.Unfire(Anim.EndRopeFlyAnimationHash);
        playerAnimator.Unfire(Anim.JumpRopeFlyAnimationHash);
        playerAnimator.Fire(Anim.StartRopeFlyAnimationHash);
    }

    /// <summary>A new shot during a flight keeps only the speed towards the new target.</summary>
    public void RopeShoot(RopeShootInfo shot)
    {
        playerRigidbody.HasGravity = true;
        ropeShootInfo = shot;
        var way = Maths.Normalise(shot.RopeRayHitPosition - playerTransform.Position);
        var ahead = Maths.Normalise(way with { Y = 0 });
        (hasEdge, isUnderEaves, goal, offEnd) = (false, false, shot.RopeRayHitPosition, default);
        Hold = goal;
        if (RoofEdge.Of(shot, playerTransform.Position, solid, out offHold) is { } edge)
        {
            LeadOver(edge);
            if (edge.Place.Y > Hold.Y) Hold = edge.Place - edge.Away * RoofEdge.WidestEaves / 3;
        }
        (smallestDist, noProgressTimer) = (GetDistanceForTarget(), StartDelayTimeProgress);
        playerTransform.Rotation = Maths.LookRotation(way with { Y = 0 }, Vector3.UnitY, playerTransform.Rotation);
        if (CurrentState != ShootRopeState.None)
        {
            startMovingTime = Time.Now;
            LastVelocity = playerRigidbody.Velocity = way * MathF.Max(Vector3.Dot(playerRigidbody.Velocity, way), 0);
        }
        else
        {
            startMovingTime = Time.Now + MovingDelay;
            if (stands && shot.TargetID < 0) playerRigidbody.Velocity = ahead * LeapAhead + Vector3.UnitY * LeapUp;
        }
        (CurrentState, endShootingTime) = (ShootRopeState.ReadyShoot, Time.Now + ShootingDelay);
        playerAnimator.Set(Anim.AdditionalRopeFlyStatusAnimationHash, false);
        playerAnimator.Fire(Anim.ShootRopeAnimationHash);
    }

    /// <summary>Called when the end of the rope has reached its target. False if the shot was broken off.</summary>
    public bool Attach()
    {
        if (CurrentState != ShootRopeState.ReadyShoot) return false;
        CurrentState = ShootRopeState.ProcessShoot;
        return true;
    }

    public void UpdateProcess()
    {
        switch (CurrentState)
        {
            case ShootRopeState.ProcessShoot when ropeShootInfo.TargetID < 0:
                StartMoving();
                break;
            case ShootRopeState.ProcessShoot:
                StartDragging();
                break;
            case ShootRopeState.Moving:
                playerRigidbody.HasGravity = false;
                if (Time.Now <= additionalAnimationsTime) break;
                playerAnimator.Set(Anim.AdditionalRopeFlyStatusAnimationHash, true);
                playerAnimator.Set(Anim.AdditionalRopeFlyAnimationHash, (float)World.Current.Random.Range(0, AdditionalRopeFlyAnimationsCount));
                (CurrentState, additionalAnimationsTime) = (ShootRopeState.PrepareAdditionalAnimation, Time.Now + AdditionalAnimationsThresholdTime);
                break;
            case ShootRopeState.PrepareAdditionalAnimation:
                if (!IsInAdditionalPose || Time.Now <= additionalAnimationsTime) break;
                playerAnimator.Set(Anim.AdditionalRopeFlyStatusAnimationHash, false);
                CurrentState = ShootRopeState.AdditionalAnimation;
                break;
            case ShootRopeState.AdditionalAnimation:
                if (!IsInAdditionalPose) (CurrentState, additionalAnimationsTime) = (ShootRopeState.Moving, Time.Now + AdditionalAnimationsThresholdTime);
                break;
        }
    }

    public void FixedUpdateProcess(bool jumps)
    {
        if (CurrentState is not (ShootRopeState.Moving or ShootRopeState.PrepareAdditionalAnimation or ShootRopeState.AdditionalAnimation)) return;
        if (hasEdge || playerRigidbody.Velocity.LengthSquared() < abilityParameters.MaxSpeed)
        {
            var way = goal - playerTransform.Position - playerHalfHeight;
            var speed = LastVelocity.Length() + abilityParameters.FlyAcceleration * Time.Delta;
            if (hasEdge) speed = MathF.Min(speed, MathF.Min(SpeedAtEdge + SpeedBeforeEdge * way.Length(), MathF.Sqrt(abilityParameters.MaxSpeed)));
            // Under eaves the player first moves out from below them, and then up.
            if (isUnderEaves &= (way with { Y = 0 }).Length() > EdgeStopDistance) way.Y = 0;
            playerRigidbody.Velocity = LastVelocity = Maths.Normalise(way) * speed;
        }

        var distance = GetDistanceForTarget();
        if (jumps) Drop();
        else if (distance <= (hasEdge ? EdgeStopDistance : ropeShootInfo.IsGround ? abilityParameters.GroundStopDistance
            : abilityParameters.DefaultStopDistance))
        {
            offEnd = offHold;
            End();
        }
        else if (distance < smallestDist) (smallestDist, noProgressTimer) = (distance, 0);
        else if ((noProgressTimer += Time.Delta) >= MaxTimeWithoutProgress) Drop();
    }

    /// <summary>If the player meets a wall not far below its top, he is pulled on up along it. False if the top is too high.</summary>
    public bool MeetWall(Vector3 point, Vector3 normal)
    {
        if (CurrentState is ShootRopeState.None or ShootRopeState.Fail || ropeShootInfo.TargetID >= 0 || normal.Y > RoofEdge.MaxWallNormalY
            && point.Y < playerTransform.Position.Y + playerHalfHeight.Y) return false;
        var (before, isBelow) = (goal, normal.Y < -RoofEdge.MaxWallNormalY);
        if (MathF.Abs(normal.Y) <= RoofEdge.MaxWallNormalY) offEnd = normal with { Y = 0 };
        if (RoofEdge.Above(point with { Y = playerTransform.Position.Y + EdgeRoom }, isBelow ? -playerTransform.Forward : normal, solid) is not { } edge)
            return hasEdge && ((goal - playerTransform.Position) with { Y = 0 }).Length() < RoofEdge.WidestEaves;
        LeadOver(edge);
        isUnderEaves |= isBelow;
        offEnd = default;
        if (MathF.Abs(goal.Y - before.Y) > EdgeRoom) (smallestDist, noProgressTimer) = (GetDistanceForTarget(), 0);
        LastVelocity = Vector3.UnitY * MathF.Min(LastVelocity.Length(), SpeedAlongWall);
        return true;
    }

    /// <summary>The player stops at once, because he goes on climbing.</summary>
    public void OnStartClimb() => (isContinueInertia, isNeedJump) = (false, true);

    public void DeInit()
    {
        var speed = playerRigidbody.Velocity.Length();
        if (!isContinueInertia) playerRigidbody.Velocity = default;
        else if (hasEdge) playerRigidbody.Velocity = Vector3.UnitY * LeapOverEdge - offWall * SpeedOverEdge;
        else if (speed > abilityParameters.MaxVelocityMagnitude) playerRigidbody.Velocity *= abilityParameters.MaxVelocityMagnitude / speed;
        playerRigidbody.HasGravity = true;
        // The player may have met the wall at a slant, but he must face it to climb on.
        if (!hasEdge && offEnd != default) playerTransform.Rotation = Maths.LookRotation(-offEnd, Vector3.UnitY, playerTransform.Rotation);

        var isStillShooting = playerAnimator.State().Is(Anim.StartFlyAnimationHash) || playerAnimator.State().Is(Anim.ShootRopeAnimationHash);
        playerAnimator.Fire(isNeedJump && !isStillShooting ? Anim.JumpRopeFlyAnimationHash : Anim.EndRopeFlyAnimationHash);
        playerAnimator.Unfire(Anim.ShootRopeAnimationHash);
        playerAnimator.Unfire(Anim.StartRopeFlyAnimationHash);
        playerAnimator.Unfire(Anim.StartFlyAnimationHash);
        (CurrentState, isContinueInertia, isNeedJump) = (ShootRopeState.None, false, false);
    }

    private bool IsInAdditionalPose => playerAnimator.State().Is(Anim.AdditionalRopeFlyAnimationHash);

    /// <summary>Ends the flight with a leap. The speed stays.</summary>
    private void End() => (CurrentState, isContinueInertia, isNeedJump) = (ShootRopeState.Fail, true, true);

    /// <summary>Ends the flight on the way. The speed stays.</summary>
    private void Drop()
    {
        hasEdge = false;
        End();
    }

    private void StartMoving()
    {
        additionalAnimationsTime = Time.Now + AdditionalAnimationsThresholdTime;
        if (Time.Now < startMovingTime) return;
        CurrentState = ShootRopeState.Moving;
        if (stands) LastVelocity = playerRigidbody.Velocity;
        playerAnimator.Unfire(Anim.ShootRopeAnimationHash);
        playerAnimator.Fire(Anim.StartFlyAnimationHash);
    }

    private void StartDragging()
    {
        if (Time.Now < endShootingTime) return;
        universalDialer.Dial<IRopeDraggableManager>(ropeShootInfo.TargetID)
            .Drag(ropeShootInfo.TargetID, ropeShootInfo.RopeRayHitPosition, ropeShootInfo.HitObjectVelocity);
        CurrentState = ShootRopeState.Fail;
    }

    /// <summary>Aims above the edge of a roof and outside its eaves.</summary>
    private void LeadOver(in RoofEdge edge) => (hasEdge, offWall, goal) = (true, edge.Away, edge.Place + Vector3.UnitY * EdgeRoom + playerHalfHeight);

    /// <summary>The distance from the player's head to a target above him, or from his feet to one below.</summary>
    private float GetDistanceForTarget()
    {
        var way = goal - playerTransform.Position;
        if (hasEdge) return (way - playerHalfHeight).Length();
        var height = way.Y - playerHalfHeight.Y;
        return (way with { Y = height - Maths.Sign(height) * playerHalfHeight.Y }).Length();
    }
}
