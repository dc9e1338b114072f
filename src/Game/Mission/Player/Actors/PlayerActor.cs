namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The base of all actors. Every start begins with <see cref="Begin"/> and <see cref="TakeBody"/>, so that the body is always in the same state; <see
/// cref="HandOver"/> stops the actor and starts the next one. Derived actors override what is different for them.
/// </summary>
public abstract class PlayerActor : Behaviour, IPlayerActor
{
    /// <summary>The vertical speed in m/s with which a player without defence still lands on his feet.</summary>
    private const float SoftLanding = -20;

    private readonly SimpleDirectedVFXParameters hitVFXParams = new(VisualEffectType.HitBlood);

    [Inject] protected ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] protected IPlayerManager playerManager = null!;
    [Inject] protected IVFXManager vfxManager = null!;
    [Inject] protected ISoundManager soundManager = null!;
    [Inject] protected IDefaultPlayerActor defaultActor = null!;
    [Inject] protected IRagdollPlayerActor ragdollPlayerActor = null!;

    protected bool isStopped = true;

    /// <summary>The body that the actor moves; kept after the actor has stopped.</summary>
    protected IPlayerPresenter? playerPresenter;

    public abstract void Play();

    public bool IsStopped() => isStopped;

    public virtual void ProcessUpdate() { }
    public virtual void ProcessFixedUpdate() { }
    public virtual void ProcessLateUpdate() { }
    public virtual void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision) { }
    public virtual void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType) { }
    public virtual void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType) { }
    public virtual void OnRedressFinished() { }
    public virtual void ProcessPlayerAnimatorIK(int layerIndex) { }

    public virtual bool GetPlayerPosition(out Vector3 position)
    {
        position = isStopped ? default : playerPresenter!.GetTransform().Position;
        return !isStopped;
    }

    public virtual Quaternion GetPlayerRotation() => playerPresenter!.GetTransform().Rotation;
    public virtual Vector3 GetPlayerVelocity() => playerPresenter?.GetRigidbody()?.Velocity ?? default;
    public virtual Vector3 GetNPCTargetOffset() => Vector3.UnitY;
    public virtual bool IsCarIDPlayer(int id) => false;
    public virtual bool IsPlayerVehicleDrive() => false;
    public virtual bool IsCanShoot() => false;
    public virtual bool IsCanRegenStamina() => true;
    public virtual bool IsCanRegenBreath() => true;
    public virtual bool IsOnGround() => false;

    public virtual bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport) =>
        PlayerActorUtils.TeleportPlayer(playerPresenter, position, rotation);

    public virtual void PlayerStepOnJumper(Vector3 force) { }

    public virtual void OnQuestRestart()
    {
        if (!isStopped) HandOver(defaultActor);
    }

    public virtual void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) => ShowHit(damageType, hitPos, hitDir);

    public virtual void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        HandOver(ragdollPlayerActor);
        ragdollPlayerActor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    public virtual void PlayerDie() => HandOver(ragdollPlayerActor);
    public virtual void PlayerResurrect() { }

    /// <summary>Undoes what the start did. An override calls the base last.</summary>
    protected virtual void Stop() => isStopped = true;

    /// <summary>Stops this actor and starts the next one. An actor that is stopped already cannot do so; then nothing changes.</summary>
    /// <param name="keepsVelocity">The body goes on as fast as it was.</param>
    protected void HandOver(IPlayerActor next, bool keepsVelocity = false) => HandOver(next, static actor => actor.Play(), keepsVelocity);

    /// <param name="start">For starts with arguments.</param>
    protected void HandOver<T>(T next, Action<T> start, bool keepsVelocity = false) where T : IPlayerActor
    {
        if (!next.IsStopped()) return;
        var velocity = GetPlayerVelocity();
        if (!isStopped) Stop();
        // The speed must be set before the next actor starts.
        if (keepsVelocity && playerPresenter?.GetRigidbody() is { } body) body.Velocity = velocity;
        start(next);
    }

    /// <summary>Becomes the current actor. Fails, and changes nothing, while another one runs.</summary>
    protected void Begin()
    {
        currentActorProcessor.ProcessNewActor(this);
        isStopped = false;
    }

    /// <summary>
    /// Takes the body in a known state, whatever moved it before: free, upright, falling, with its colliders on. It keeps its speed. The actor
    /// changes what it needs and need not restore it.
    /// </summary>
    protected IPlayerPresenter TakeBody(AnimatorController controller)
    {
        playerPresenter = playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>();
        var (body, animator, transform) = (playerPresenter.GetRigidbody()!, playerPresenter.GetAnimator(), playerPresenter.GetTransform());
        // Keeps the pose, so that the body is seen to come upright from wherever it lay.
        var (hips, turn) = (animator.BodyPosition, animator.BodyRotation);
        transform.Rotation = Maths.Euler(0, transform.Euler.Y, 0);
        (animator.BodyPosition, animator.BodyRotation) = (hips, turn);
        playerPresenter.SetAnimatorController(controller);
        (body.IsKinematic, body.HasGravity, body.IsContinuous, body.Frozen) = (false, true, true, Axes.Turn);
        (body.Drag, body.AngularDrag, body.AngularVelocity) = (0, 0.05f, default);
        (animator.RootMotion, animator.Speed) = (false, 1);
        return playerPresenter;
    }

    /// <summary>What a landing with this speed costs: 0 if he lands on his feet.</summary>
    protected static float DamageOfLanding(float verticalSpeed, float defence) => verticalSpeed >= (defence + 1) * SoftLanding ? 0 : -2 * verticalSpeed;

    /// <summary>Shows blood and plays a sound where a blow or a bullet hits the body.</summary>
    /// <param name="onlyBullets">Whether only bullets show blood. Then there is no sound either.</param>
    protected void ShowHit(DamageType damageType, Vector3 hitPos, Vector3 hitDir, bool onlyBullets = false)
    {
        var isBullet = damageType == DamageType.Bullet;
        if (!isBullet && (onlyBullets || damageType is not (DamageType.Blunt or DamageType.Slice))) return;
        hitVFXParams.Set(hitPos, -hitDir);
        vfxManager.PlayEffect(hitVFXParams);
        if (!onlyBullets) soundManager.Play(isBullet ? "Hit/Bullet/Body" : "Hit/Melee/Body", hitPos, 0);
    }
}
