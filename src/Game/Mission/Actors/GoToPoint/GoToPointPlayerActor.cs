namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Walks the player to a point by himself: the clip moves him, an agent knows the way, and he steps aside for what stands
/// before him. Whoever gets no nearer for a while gives up.
/// </summary>
public sealed class GoToPointPlayerActor : PlayerActor, IGoToPointPlayerActor, IAvailableToDefaultActor
{
    private const float AvoidAnglePerTick = 60, MinDiffForAvoidtick = 3, AdditionalPlayerRotateSpeed = 2, AvoidTime = 1;
    private const float AnimSpeed = 0.5f, stopChasegDistance = 0.2f, PassingDistance = 0.8f, StepBack = 0.1f;

    /// <summary>Seconds without coming nearer after which the walk ends, and how much nearer counts, in metres.</summary>
    private const float Patience = 10, Progress = 0.25f;

    internal AnimatorController animatorController = null!;

    /// <summary>What stands in the way between the player and the point.</summary>
    internal LayerMask collisionLayerMask;

    [Inject] private ICameraManager cameraManager = null!;

    private readonly List<Collider> playerColliders = [];
    private Transform targetPoint = null!;
    private NavAgent playerNavMeshAgent = null!;
    private Walker walker = null!;
    private float currentAvoidAngle, avoidStartTime, nearest, lastProgress;

    private ComplexPlayerPresenter Walking => (ComplexPlayerPresenter)playerPresenter!;
    private Transform Body => playerPresenter!.GetTransform();

    public override void Play() => throw new NotImplementedException("The player can only go to a given point.");

    public void Play(Transform point)
    {
        Begin();
        var presenter = TakeBody(animatorController);
        (targetPoint, playerNavMeshAgent) = (point, presenter.GetNavMeshAgent()!);
        (currentAvoidAngle, avoidStartTime, nearest, lastProgress) = (0, float.NegativeInfinity, float.PositiveInfinity, Time.Now);
        Walking.ToggleCollisionSensors(true);
        playerColliders.Clear();
        presenter.GetPlayerColliders(playerColliders, exceptSpecificColliders: true);
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        if (cameraManager.GetFollowTarget() != Body) cameraManager.SetFollowTarget(Body, true);
        var animator = presenter.GetAnimator();
        animator.Set(HumanoidAnimationsContainer.ForwardHash, 1f);
        (animator.RootMotion, animator.Speed) = (true, AnimSpeed);
        walker = presenter.GetRigidbody()!.StandOn(playerManager.GetGroundedLayerMask(), presenter.GetMainCollider());
    }

    public override void ProcessFixedUpdate()
    {
        if (!targetPoint.IsAlive || Move() || HasGivenUp()) SetupDefaultActor();
    }

    public override bool IsOnGround() => true;
    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) => ShowHit(damageType, hitPos, hitDir, onlyBullets: true);
    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        // First, so that the camera sees the jump and turns along.
        HandOver(defaultActor);
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public void SetupDefaultActor()
    {
        if (isStopped) return;
        Stop();
        // Out of whatever he has walked up to.
        Body.Position += Maths.Normalise((Body.Position - (targetPoint.IsAlive ? targetPoint.Position : Body.Position)) with { Y = 0 }) * StepBack;
        defaultActor.Play();
    }

    protected override void OnCheck() => Require(animatorController is not null);

    protected override void Stop()
    {
        Walking.ToggleCollisionSensors(false);
        playerNavMeshAgent.IsEnabled = walker.IsEnabled = false;
        foreach (var collider in playerColliders) collider.IsEnabled = true;
        base.Stop();
    }

    /// <summary>One physics step; true once he is there.</summary>
    private bool Move()
    {
        if (!playerNavMeshAgent.IsEnabled) FindMesh();
        var target = targetPoint.Position;
        var isOnMesh = playerNavMeshAgent is { IsEnabled: true, IsOnMesh: true };
        if (isOnMesh && playerNavMeshAgent.Destination != target) playerNavMeshAgent.Destination = target;

        var direction = Maths.Normalise((isOnMesh ? playerNavMeshAgent.NextCorner : target) - Body.Position);
        CalculateAvoidAngle(target, direction);
        var wanted = Aside(direction) with { Y = 0 };
        var forward = Body.Forward with { Y = 0 };
        var error = wanted == default ? 0 : Maths.Angle(wanted, forward) * Maths.Sign(Body.DirectionToLocal(wanted).X);
        if (Time.Now - avoidStartTime > AvoidTime) currentAvoidAngle = 0;
        Body.Rotation = Maths.Euler(0, Body.Euler.Y + error * Time.Delta * AdditionalPlayerRotateSpeed, 0);
        if (!isOnMesh || playerNavMeshAgent is not { IsPending: false, Corners.Count: > 0 }) return false;
        // Who has just missed the point would circle around it for ever.
        var hasPassed = Vector3.Distance(Body.Position, target) < PassingDistance && MathF.Abs(error) > 60;
        return hasPassed || playerNavMeshAgent.Remaining < stopChasegDistance;
    }

    /// <summary>The agent only plans: it stands where the player does.</summary>
    private void FindMesh()
    {
        playerNavMeshAgent.Speed = 0;
        playerNavMeshAgent.IsEnabled = true;
        if (!playerNavMeshAgent.Warp(Body.Position)) playerNavMeshAgent.IsEnabled = false;
    }

    private Vector3 Aside(Vector3 direction) => Vector3.Transform(direction, Maths.Euler(0, currentAvoidAngle, 0));

    /// <summary>Turns ever further aside while something stands right before him.</summary>
    private void CalculateAvoidAngle(Vector3 target, Vector3 direction)
    {
        if (Walking.IsSensorBlocked(CollisionSensorType.Front) && Physics.Line(Body.Position + Vector3.UnitY, target + Vector3.UnitY, out _, collisionLayerMask))
        {
            if (currentAvoidAngle == 0 || Maths.Angle(Body.Forward, Aside(direction)) < MinDiffForAvoidtick)
                currentAvoidAngle += Walking.IsSensorBlocked(CollisionSensorType.Right) && !Walking.IsSensorBlocked(CollisionSensorType.Left) ? -AvoidAnglePerTick : AvoidAnglePerTick;
            avoidStartTime = Time.Now;
        }
        Walking.ResetSensors();
    }

    private bool HasGivenUp()
    {
        var distance = Vector3.Distance(Body.Position, targetPoint.Position);
        if (distance < nearest - Progress) (nearest, lastProgress) = (distance, Time.Now);
        return Time.Now - lastProgress > Patience;
    }
}
