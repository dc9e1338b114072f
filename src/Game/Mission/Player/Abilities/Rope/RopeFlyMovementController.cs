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
internal sealed class RopeFlyMovementController(IUniversalDialer universalDialer)
{
    private const float MaxTimeWithoutProgress = 0.3f, StartDelayTimeProgress = -0.2f, AdditionalAnimationsThresholdTime = 0.8f, MovingDelay = 0.3f, ShootingDelay = 0.25f;
    private const int AdditionalRopeFlyAnimationsCount = 3;

    /// <summary>Whoever stands leaps towards the hold while the rope is still on its way there, in m/s.</summary>
    private const float LeapUp = 4, LeapAhead = 3;

    /// <summary>Metres up to which a hold below an edge is meant for what lies above it, and how far the feet clear that edge on the way up along the wall.</summary>
    private const float EdgeReach = 3, EdgeRoom = 0.3f, OffWall = 0.5f;

    /// <summary>In m/s: what can still be run off on a roof.</summary>
    private const float FastestOverEdge = 12;

    private Transform playerTransform = null!;
    private Animator playerAnimator = null!;
    private Body playerRigidbody = null!;
    private RopeAbilityParametrs abilityParameters = null!;
    private RopeShootInfo ropeShootInfo;
    private Vector3 playerHalfHeight, goal;
    private float? edge;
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
        edge = FindEdge(ahead);
        goal = edge is { } height ? shot.RopeRayHitPosition with { Y = height + EdgeRoom + playerHalfHeight.Y } - ahead * OffWall : shot.RopeRayHitPosition;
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
        if (playerRigidbody.Velocity.LengthSquared() < abilityParameters.MaxSpeed)
        {
            var way = Maths.Normalise(goal - playerTransform.Position - playerHalfHeight);
            playerRigidbody.Velocity = LastVelocity = way * (LastVelocity.Length() + abilityParameters.FlyAcceleration * Time.Delta);
        }

        var distance = GetDistanceForTarget();
        if (jumps) Drop();
        else if (distance <= (ropeShootInfo.IsGround ? abilityParameters.GroundStopDistance : abilityParameters.DefaultStopDistance)) End();
        else if (distance < smallestDist) (smallestDist, noProgressTimer) = (distance, 0);
        else if ((noProgressTimer += Time.Delta) >= MaxTimeWithoutProgress) Drop();
    }

    /// <summary>Whoever climbs on stops dead.</summary>
    public void OnStartClimb() => (isContinueInertia, isNeedJump) = (false, true);

    public void DeInit()
    {
        var speed = playerRigidbody.Velocity.Length();
        if (!isContinueInertia) playerRigidbody.Velocity = default;
        else if (edge is { } height) playerRigidbody.Velocity = GetOverEdge(height, speed);
        else if (speed > abilityParameters.MaxVelocityMagnitude) playerRigidbody.Velocity *= abilityParameters.MaxVelocityMagnitude / speed;
        playerRigidbody.HasGravity = true;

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
        edge = null;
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

    /// <summary>The height of an edge above the hold, if it is near and there is room behind it.</summary>
    private float? FindEdge(Vector3 ahead)
    {
        if (ropeShootInfo.TargetID >= 0 || ropeShootInfo.IsGround) return null;
        var above = ropeShootInfo.RopeRayHitPosition + Vector3.UnitY * EdgeReach;
        return !Physics.Ray(above - ahead, ahead, 2, out _) && Physics.Ray(above + ahead / 2, -Vector3.UnitY, EdgeReach, out var top) ? top.Point.Y : null;
    }

    /// <summary>On with the speed he has, and just high enough.</summary>
    private Vector3 GetOverEdge(float height, float speed)
    {
        var rise = MathF.Max(0, height + EdgeRoom - playerTransform.Position.Y);
        return playerTransform.Forward * MathF.Min(speed, FastestOverEdge) + Vector3.UnitY * MathF.Sqrt(-2 * Physics.Gravity.Y * rise);
    }

    /// <summary>From the head to what is above, from the feet to what is below.</summary>
    private float GetDistanceForTarget()
    {
        var way = goal - playerTransform.Position;
        var height = way.Y - playerHalfHeight.Y;
        return (way with { Y = height - Maths.Sign(height) * playerHalfHeight.Y }).Length();
    }
}
