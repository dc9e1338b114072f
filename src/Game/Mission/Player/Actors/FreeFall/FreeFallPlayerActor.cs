/*
 * Runs the player's fall from the moment he loses his footing until another actor takes the body.
 * Play takes the body, keys, camera and parachute controls, and Stop gives them back, so whatever
 * one of them sets up the other must undo. In each physics step the movement controller moves the
 * body first, and then water, ground or neither decides whether the fall goes on. Hard collisions,
 * the parachute key, teleports, jumpers and other abilities can also end it between steps. Each of
 * these ways out hands over to another actor, and code that runs afterwards checks isStopped
 * before it touches the body again.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player falls from a height. Landing hurts him, unless he is hardened against it, falls into water or opens a parachute.</summary>
[PostResolveDependency(typeof(IPlayerManager))]
public sealed class FreeFallPlayerActor : SteeredPlayerActor, IFreeFallPlayerActor, IPostResolved,
    IAvailableToFlyActor, IAvailableToRopeShootActor, IAvailableToClimbActor
{
    /// <summary>
    /// The speed is in metres a second. The second value is compared with the upward part of a
    /// contact's normal: 0.9 means a surface tilted by about 26 degrees or less.
    /// </summary>
    private const float MinVelocityToRagdoll = 15, DotResultForIgnoreCollision = 0.9f, JumperForceMultiplier = 1.2f;

    internal AnimatorController animatorController = null!;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IParachutePlayerActor parachutePlayerActor = null!;
    [Inject] private IImpactLandingPlayerActor impactLandingPlayerActor = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;

    private FreeFallMovementController movementController = null!;
    private Collider? hipsCollider;
    private Vector3 lastPosition;
    /// <summary>
    /// Tells Stop to leave the parachute visible on the player's back, because the next actor needs
    /// it.
    /// </summary>
    private bool parachuteWillBeOpen;

    public void PostResolved() => movementController = new(playerManager.GetGroundedLayerMask());

    public override void Play()
    {
        parachuteWillBeOpen = false;
        Begin();
        var presenter = TakeBody(animatorController);
        presenter.GetAnimator().Fire(PlayerAnimationsContainer.StartFreeFallAnimationHash);
        // Clears the ground state of the previous fall and takes the body's present velocity as
        // the start of the glide, so it has to come before the first physics step.
        movementController.Init(presenter.GetRigidbody()!, BodyTransform, presenter.GetAnimator());
        TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.Parachute, StartParachute, false);

        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        FollowBody();
        ShowControls(RightControllPanelType.Ragdoll);
        RefreshParachute();
        // Items and equipment can change during the fall, and the button and the parachute on the
        // back have to follow.
        statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(OnStorageChange, EventContextType.Scene);

        // Without this, the first step would count the height between the end of the last fall and
        // the start of this one.
        lastPosition = BodyTransform.Position;
        hipsCollider = presenter.GetModelHelper()?.GetHipsOrientedCollider();
        if (hipsCollider is not null) hipsCollider.IsEnabled = true;
    }

    public override void ProcessUpdate() => commonGameUIController.RefreshAirEffect(GetPlayerVelocity().Length());

    public override void ProcessFixedUpdate()
    {
        cameraManager.SetConfig(ThirdPersonConfigType.Default);
        // Moves first, because IsOnGround answers with what this step has found.
        movementController.MoveProcess(new(keyInput.Y, keyInput.X, cameraManager.GetGameCameraForward()));
        // Water is checked before the ground below it, because a dive into shallow water does not hurt.
        if (IsInDeepWater) HandOver(swimmingPlayerActor, keepsVelocity: true);
        else if (movementController.IsOnGround()) Land();
        if (isStopped) return;
        var position = BodyTransform.Position;
        // Sends the height of this step only, so a drop from 50 to 49.7 adds 0.3. The step that
        // ends the fall is not sent.
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.FreeFall, MathF.Abs(lastPosition.Y - position.Y));
        lastPosition = position;
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        var speed = collision.Velocity.Length();
        // Almost level ground is left to Land, which takes the fall defence into account. A wall
        // hit at 14 does nothing, while one hit at 20 costs 40 and makes the body limp.
        if (isStopped || collision.Point.Normal.Y >= DotResultForIgnoreCollision || speed < MinVelocityToRagdoll) return;
        Hurt(2 * speed);
        FallLimp();
    }

    /// <summary>The fall ends here. Otherwise its speed would hurt him at the new place.</summary>
    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        HandOver(defaultActor);
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        HandOver(defaultActor);
        // The actor on foot must already run, since it receives the push. A force of 10 arrives as
        // 12.
        defaultActor.PlayerStepOnJumper(force * JumperForceMultiplier);
    }

    public void StartImpactLanding() => HandOver(impactLandingPlayerActor, keepsVelocity: true);

    public bool IsCanStartFly() => true;
    public void StartFly() => HandOver(flyPlayerActor);
    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters) => HandOver(wallClimbPlayerActor, climber => climber.Play(parameters));

    public bool IsCanStartRopeShoot() => !movementController.IsOnGround();

    public void OnRopeShootStart()
    {
        var isOnGround = movementController.IsOnGround();
        HandOver(ropeFlyActor, rope => rope.Play(isOnGround));
    }

    protected override void OnCheck() => Require(animatorController is not null);

    protected override void Stop()
    {
        if (!parachuteWillBeOpen) playerPresenter!.ShowParachute(false);
        // Stops a body that has landed and cuts the speed of one still in the air to 10.
        movementController.DeInit();
        LeaveKeys();
        // Handlers left behind would open or show the parachute while another actor has the body.
        inputManager.UnsubscribeFromInputEvent(InputType.Parachute, StartParachute);
        statsManager.RemoveListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        storageManager.RemoveListener<StorageChangeCountEvent>(OnStorageChange, EventContextType.Scene);
        defaultUIController.ToggleParachuteButton(false);
        // RefreshParachute may have locked the button, so it is unlocked again while hidden.
        defaultUIController.InteractParachuteButton(true);
        playerPresenter!.GetAnimator().Unfire(PlayerAnimationsContainer.StartFreeFallAnimationHash);
        if (hipsCollider.IsAlive) hipsCollider.IsEnabled = false;
        hipsCollider = null;
        base.Stop();
    }

    private void Land()
    {
        // FallSpeed is the lower of the last two steps, downwards negative. If the ground has
        // already slowed the body from -18 to -1, the landing still counts as -18.
        var damage = DamageOfLanding(movementController.FallSpeed, statsManager.GetStatValue(StatTypes.FallDefence));
        if (damage == 0)
        {
            HandOver(defaultActor);
            return;
        }
        Hurt(damage);
        // The damage may already have ended this actor, and then no second one may be started.
        if (!isStopped) HandOver(ragdollPlayerActor);
    }

    private void StartParachute(float value)
    {
        // Ignores a key that is not fully pressed.
        if (value < 1 || isStopped || !parachutePlayerActor.IsStopped()) return;
        // Must be set before the handover, because Stop reads it.
        parachuteWillBeOpen = true;
        HandOver(parachutePlayerActor, keepsVelocity: true);
    }

    private void RefreshParachute()
    {
        var canUse = CanUseParachute();
        defaultUIController.ToggleParachuteButton(canUse);
        defaultUIController.InteractParachuteButton(canUse);
        playerPresenter!.ShowParachute(canUse);
    }

    /// <summary>
    /// One kind of parachute is enough, but it must be both owned and equipped: two in the storage
    /// with none equipped give false.
    /// </summary>
    private bool CanUseParachute()
    {
        if (playerManager.IsArchetype) return false;
        foreach (var item in databaseManager.GetAllInfoByType<ParachuteSupportInfo>())
            if (storageManager.GetItemCount(item.GetName()) > 0 && slotsManager.IsItemEquipped(item.GetName())) return true;
        return false;
    }

    private void OnStatsRecalculate(StatsRecalculateEventParametrs parametrs) => RefreshParachute();
    private void OnStorageChange(StorageEventParametrs parametrs) => RefreshParachute();
}
