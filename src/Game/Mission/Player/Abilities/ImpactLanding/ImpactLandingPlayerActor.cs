/*
 * Moves the player from near the ground to the blast and then back to his default actor. Physics
 * steps measure the distance to the ground and call Strike on landing; frames feed the animation
 * and count the time on the ground before handing over. Deep water hands over to swimming instead.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The last metres of a fall that ends with a blast and does not hurt the player.</summary>
public sealed class ImpactLandingPlayerActor : SteeredPlayerActor, IImpactLandingPlayerActor
{
    private const float ImpactStartDistance = 5, GroundedDistance = 0.5f, MaxStayGroundedTime = 0.625f, MaxHangingTime = 0.5f;

    private static readonly int impactDistanceHash = Animator.Hash("ImpactDistance"), impactHash = Animator.Hash("Impact");

    internal AnimatorController animatorController = null!;

    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;
    [Inject] private IExplosionManager explosionManager = null!;

    private readonly Collider[] ignored = new Collider[1];
    private ExplosionType explosionType = ExplosionType.ImpactLanding;
    private float distance, groundedTime, hangingTime;
    private bool isGrounded;

    public void SetExplosionType(ExplosionType exType) => explosionType = exType;

    /// <summary>
    /// The same actor serves again, so the last landing has to be wiped: a leftover isGrounded
    /// would prevent both the ray and the blast.
    /// </summary>
    public override void Play()
    {
        (distance, groundedTime, hangingTime, isGrounded) = (ImpactStartDistance, 0, 0, false);
        Begin();
        TakeBody(animatorController);
        FollowBody();
    }

    public override void ProcessUpdate()
    {
        var animator = playerPresenter!.GetAnimator();
        // Runs from 0 at 5 metres to 1 at 0.5 metres; 2.75 metres give 0.5. Below half a metre it
        // goes slightly over 1.
        animator.Set(impactDistanceHash, 1 - (distance - GroundedDistance) / (ImpactStartDistance - GroundedDistance));
        animator.Set(impactHash, isGrounded);
        if (isGrounded && (groundedTime += Time.Delta) >= MaxStayGroundedTime) HandOver(defaultActor);
    }

    public override void ProcessFixedUpdate()
    {
        // Skipped once he is grounded, so the blast is not repeated. If the ray finds nothing, the
        // last distance stays.
        if (!isGrounded && Physics.Ray(BodyTransform.Position + Vector3.UnitY * 0.1f, -Vector3.UnitY, ImpactStartDistance,
            out var ground, new(playerManager.GetGroundedLayerMask())))
        {
            distance = ground.Distance;
            if (isGrounded = distance <= GroundedDistance) Strike();
        }
        // A body that hangs on an edge or between walls has no ground below its middle, but does not move either.
        hangingTime = isGrounded || playerPresenter!.GetRigidbody()!.Velocity.Length() > 0.5f ? 0 : hangingTime + Time.Delta;
        // Half a second without moving faster than 0.5 counts as a landing. Setting isGrounded
        // also lets ProcessUpdate finish; otherwise he would hang here for good.
        if (hangingTime > MaxHangingTime)
        {
            (isGrounded, hangingTime) = (true, 0);
            Strike();
        }
        if (!isStopped && IsInDeepWater) HandOver(swimmingPlayerActor);
    }

    protected override void OnCheck() => Require(animatorController is not null);

    /// <summary>The blast hits everything around, except for the player.</summary>
    private void Strike()
    {
        // Read at the moment of the blast, so it is the collider of the current presenter.
        ignored[0] = playerPresenter!.GetMainCollider();
        playerPresenter.GetRigidbody()!.Velocity = default;
        explosionManager.InitExplosion(playerManager.GetPlayerID(), explosionType, BodyTransform.Position, ignored);
    }
}
