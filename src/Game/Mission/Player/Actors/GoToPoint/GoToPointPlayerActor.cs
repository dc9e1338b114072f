namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Walks the player to a point by himself: the animation moves him, an agent plans the path, and he steps aside for things before him. If
/// he gets no nearer for a while, he gives up.
/// </summary>
public sealed class GoToPointPlayerActor : PlayerActor, IGoToPointPlayerActor, IAvailableToDefaultActor, IPostResolved
{
    private const float AnimSpeed = 0.5f, StepBack = 0.1f;

    internal AnimatorController animatorController = null!;

    /// <summary>The layers of things that can stand in the way.</summary>
    internal LayerMask collisionLayerMask;

    [Inject] private ICameraManager cameraManager = null!;

    private readonly List<Collider> playerColliders = [];
    private Transform targetPoint = null!;
    private WalkToPlace walk = null!;

    private Transform Body => playerPresenter!.GetTransform();

    public void PostResolved() => walk = new() { Obstacles = collisionLayerMask };

    public override void Play() => throw new NotSupportedException("The player can only go to a given point.");

    public void Play(Transform point)
    {
        Begin();
        var presenter = TakeBody(animatorController);
        targetPoint = point;
        playerColliders.Clear();
        presenter.GetPlayerColliders(playerColliders, exceptSpecificColliders: true);
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        if (cameraManager.GetFollowTarget() != Body) cameraManager.SetFollowTarget(Body, true);
        var animator = presenter.GetAnimator();
        animator.Set(HumanoidAnimationsContainer.ForwardHash, 1f);
        animator.Speed = AnimSpeed;
        walk.Begin((ComplexPlayerPresenter)presenter, playerManager.GetGroundedLayerMask());
    }

    public override void ProcessFixedUpdate()
    {
        if (!targetPoint.IsAlive || walk.Go(targetPoint.Position) || walk.HasGivenUp) SetupDefaultActor();
    }

    public override bool IsOnGround() => true;
    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) =>
        ShowHit(damageType, hitPos, hitDir, onlyBullets: true);
    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        // The actor on foot starts first, so that the camera follows the jump and turns with the player.
        HandOver(defaultActor);
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public void SetupDefaultActor()
    {
        if (isStopped) return;
        Stop();
        // Steps back from the thing that he has walked up to.
        Body.Position += Maths.Normalise((Body.Position - (targetPoint.IsAlive ? targetPoint.Position : Body.Position)) with { Y = 0 }) * StepBack;
        defaultActor.Play();
    }

    protected override void OnCheck() => Require(animatorController is not null);

    protected override void Stop()
    {
        walk.End();
        foreach (var collider in playerColliders) collider.IsEnabled = true;
        base.Stop();
    }
}
