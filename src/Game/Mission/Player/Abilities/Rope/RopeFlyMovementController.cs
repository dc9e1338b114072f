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

/// <summary>Pulls a body along the rope, or what hangs on it towards the body.</summary>
internal sealed class RopeFlyMovementController(IUniversalDialer universalDialer, LayerMask solid)
{
    private const float MaxTimeWithoutProgress = 0.3f, StartDelayTimeProgress = -0.2f, AdditionalAnimationsThresholdTime = 0.8f, MovingDelay = 0.3f, ShootingDelay = 0.25f;
    private const int AdditionalRopeFlyAnimationsCount = 3;

    /// <summary>Whoever stands leaps towards the hold while the rope is still on its way there, in m/s.</summary>
    private const float LeapUp = 4, LeapAhead = 3;

    /// <summary>Metres up to which a wall above the hold is meant for the roof behind it, how far that roof and its eaves are felt for, and how far the feet clear them.</summary>
    private const float EdgeReach = 4.5f, EdgeDepth = 0.6f, WidestEaves = 1.5f, EdgeStep = 0.15f, EdgeRoom = 0.3f, OffWall = 0.4f, EdgeStopDistance = 0.25f;

    /// <summary>In m/s: over the edge, but not over the whole roof, and along a wall that he has met.</summary>
    private const float SpeedOverEdge = 4, LeapOverEdge = 2.5f, SpeedAlongWall = 10;

    /// <summary>In m/s, and for each metre that is left: whoever comes to an edge slows down.</summary>
    private const float SpeedAtEdge = 3, SpeedBeforeEdge = 10;

    /// <summary>What faces up no more than this is a wall.</summary>
    private const float MaxWallNormalY = 0.5f;

    private Transform playerTransform = null!;
    private Animator playerAnimator = null!;
    private Body playerRigidbody = null!;
    private RopeAbilityParametrs abilityParameters = null!;
    private RopeShootInfo ropeShootInfo;
    private Vector3 playerHalfHeight, goal, offWall;

    /// <summary>Away from the wall that holds the rope, and from the one where the flight has ended.</summary>
    private Vector3 offHold, offEnd;
    private bool hasEdge, isUnderEaves;
    private float smallestDist, noProgressTimer, additionalAnimationsTime, startMovingTime, endShootingTime;
    private bool isContinueInertia, isNeedJump, stands;

    public ShootRopeState CurrentState { get; private set; }
    public Vector3 LastVelocity { get; private set; }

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

    /// <summary>From a flight that is under way, only the speed towards the new target stays.</summary>
    public void RopeShoot(RopeShootInfo shot)
    {
        playerRigidbody.HasGravity = true;
        ropeShootInfo = shot;
        var way = Maths.Normalise(shot.RopeRayHitPosition - playerTransform.Position);
        var ahead = Maths.Normalise(way with { Y = 0 });
        (hasEdge, isUnderEaves, goal, offHold, offEnd) = (false, false, shot.RopeRayHitPosition, default, default);
        if (shot.TargetID < 0 && Physics.Ray(goal - way / 2, way, 1, out var held, solid))
        {
            if (MathF.Abs(held.Normal.Y) <= MaxWallNormalY)
            {
                offHold = held.Normal with { Y = 0 };
                LeadOverEdge(goal, held.Normal);
            }
            else if (held.Normal.Y < 0) LeadOverEdge(goal, -ahead);
            // A roof, which has an edge where it goes down by more than a step.
            else if (way.Y > 0) LeadOverEdge(goal - Vector3.UnitY, -ahead);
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

    /// <summary>The rope has got there. False if nobody waits for it any more.</summary>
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
            // First out from below them, then up.
            if (isUnderEaves &= (way with { Y = 0 }).Length() > EdgeStopDistance) way.Y = 0;
            playerRigidbody.Velocity = LastVelocity = Maths.Normalise(way) * speed;
        }

        var distance = GetDistanceForTarget();
        if (jumps) Drop();
        else if (distance <= (hasEdge ? EdgeStopDistance : ropeShootInfo.IsGround ? abilityParameters.GroundStopDistance : abilityParameters.DefaultStopDistance))
        {
            offEnd = offHold;
            End();
        }
        else if (distance < smallestDist) (smallestDist, noProgressTimer) = (distance, 0);
        else if ((noProgressTimer += Time.Delta) >= MaxTimeWithoutProgress) Drop();
    }

    /// <summary>Whoever meets a wall not far below its top is pulled on, up along it. False if it is higher.</summary>
    public bool MeetWall(Vector3 point, Vector3 normal)
    {
        if (CurrentState is ShootRopeState.None or ShootRopeState.Fail || ropeShootInfo.TargetID >= 0 || normal.Y > MaxWallNormalY && point.Y < playerTransform.Position.Y + playerHalfHeight.Y) return false;
        var (before, isBelow) = (goal, normal.Y < -MaxWallNormalY);
        if (MathF.Abs(normal.Y) <= MaxWallNormalY) offEnd = normal with { Y = 0 };
        if (!LeadOverEdge(point with { Y = playerTransform.Position.Y + EdgeRoom }, isBelow ? -playerTransform.Forward : normal))
            return hasEdge && ((goal - playerTransform.Position) with { Y = 0 }).Length() < WidestEaves;
        isUnderEaves |= isBelow;
        offEnd = default;
        if (MathF.Abs(goal.Y - before.Y) > EdgeRoom) (smallestDist, noProgressTimer) = (GetDistanceForTarget(), 0);
        LastVelocity = Vector3.UnitY * MathF.Min(LastVelocity.Length(), SpeedAlongWall);
        return true;
    }

    /// <summary>Whoever climbs on stops dead.</summary>
    public void OnStartClimb() => (isContinueInertia, isNeedJump) = (false, true);

    public void DeInit()
    {
        var speed = playerRigidbody.Velocity.Length();
        if (!isContinueInertia) playerRigidbody.Velocity = default;
        else if (hasEdge) playerRigidbody.Velocity = Vector3.UnitY * LeapOverEdge - offWall * SpeedOverEdge;
        else if (speed > abilityParameters.MaxVelocityMagnitude) playerRigidbody.Velocity *= abilityParameters.MaxVelocityMagnitude / speed;
        playerRigidbody.HasGravity = true;
        // However aslant he came: only who faces a wall can climb on.
        if (!hasEdge && offEnd != default) playerTransform.Rotation = Maths.LookRotation(-offEnd, Vector3.UnitY, playerTransform.Rotation);

        var isStillShooting = playerAnimator.State().Is(Anim.StartFlyAnimationHash) || playerAnimator.State().Is(Anim.ShootRopeAnimationHash);
        playerAnimator.Fire(isNeedJump && !isStillShooting ? Anim.JumpRopeFlyAnimationHash : Anim.EndRopeFlyAnimationHash);
        playerAnimator.Unfire(Anim.ShootRopeAnimationHash);
        playerAnimator.Unfire(Anim.StartRopeFlyAnimationHash);
        playerAnimator.Unfire(Anim.StartFlyAnimationHash);
        (CurrentState, isContinueInertia, isNeedJump) = (ShootRopeState.None, false, false);
    }

    private bool IsInAdditionalPose => playerAnimator.State().Is(Anim.AdditionalRopeFlyAnimationHash);

    /// <summary>The speed stays, and a leap ends it.</summary>
    private void End() => (CurrentState, isContinueInertia, isNeedJump) = (ShootRopeState.Fail, true, true);

    /// <summary>The same, somewhere on the way.</summary>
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
        universalDialer.Dial<IRopeDraggableManager>(ropeShootInfo.TargetID).Drag(ropeShootInfo.TargetID, ropeShootInfo.RopeRayHitPosition, ropeShootInfo.HitObjectVelocity);
        CurrentState = ShootRopeState.Fail;
    }

    /// <summary>Aims above the edge of a roof, if one is near above the hold and there is room on it, and outside of its eaves.</summary>
    private bool LeadOverEdge(Vector3 hold, Vector3 normal)
    {
        var (above, away) = (hold + Vector3.UnitY * EdgeReach, Maths.Normalise(normal with { Y = 0 }));
        if (Physics.Ray(above + away, -away, 1 + EdgeDepth, out _, solid)) return false;
        var highest = float.MinValue;
        for (var off = -EdgeDepth; off < WidestEaves; off += EdgeStep)
        {
            if (Physics.Ray(above + away * off, -Vector3.UnitY, EdgeReach, out var top, solid)) highest = MathF.Max(highest, top.Point.Y);
            else if (off > 0)
            {
                if (highest < hold.Y) return false;
                (hasEdge, offWall) = (true, away);
                goal = (hold + away * (off + OffWall)) with { Y = highest + EdgeRoom + playerHalfHeight.Y };
                return true;
            }
        }
        return false;
    }

    /// <summary>From the head to what is above, from the feet to what is below.</summary>
    private float GetDistanceForTarget()
    {
        var way = goal - playerTransform.Position;
        if (hasEdge) return (way - playerHalfHeight).Length();
        var height = way.Y - playerHalfHeight.Y;
        return (way with { Y = height - Maths.Sign(height) * playerHalfHeight.Y }).Length();
    }
}
