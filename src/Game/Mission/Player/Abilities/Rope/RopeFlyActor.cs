/*
 * Steers the player from the shot of a rope to the end of the flight. Play takes the body,
 * prepares movementController and calls RopeShoot, which sends the visible rope off; when that
 * arrives, ProcessShoot attaches it, and the movement controller then pulls the player or drags
 * the target. ProcessUpdate turns the controller's Fail state into StopProcess, which picks the
 * next actor. Parameters must be set before Play, which passes them on unchecked. One cached aim
 * serves the ability, LeadsUp and the shots that are not given their own.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player has shot a rope. It pulls him to a wall or a roof, or pulls what it has caught to him.</summary>
[PostResolveDependency(typeof(IUniversalDialer))]
public sealed class RopeFlyActor : SteeredPlayerActor, IRopeFlyActor, IPostResolved, IAvailableToClimbActor
{
    /// <summary>
    /// The dot product compares a contact's normal with the direction of flight: -1 is head-on and
    /// 0 is sliding along. At -0.1 the player flies into the surface at about 6 degrees, and
    /// anything flatter counts as a graze.
    /// </summary>
    private const float MinDotProdToCollide = -0.1f, MinFreeDistanceForGliding = 10, MinYVelocityForGliding = -8;

    private const float
        EdgeLookTime = 0.1f, // seconds between two looks for the edge of a roof
        Storey = 2; // metres above the player from which on a place counts as higher up

    internal AnimatorController animatorController = null!;

    /// <summary>Whether things and people in the way end the flight as well, and not only walls.</summary>
    internal bool stopOnCollision;

    [Inject] private ICommonGameUIController commonGameUiController = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IFreeFallPlayerActor freeFallPlayerActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;

    private readonly RopeFlyActorIKController ikController = new();
    /// <summary>
    /// Null until PostResolved, because it needs the injected services.
    /// </summary>
    private RopeFlyMovementController movementController = null!;
    private RopeAbilityParametrs? abilityParameters;
    private RopeVisualController? ropeVisualController;
    private RopeShootInfo lastShootInfo;
    private Transform? ropeSource;
    /// <summary>
    /// Lets the first look through, whatever the clock shows.
    /// </summary>
    private float shootLastUpdateTime = float.NegativeInfinity;
    private bool jumpInput, leadsUp;
    private float lookedForEdge = float.NegativeInfinity;

    public void PostResolved() => movementController = new(universalDialer, playerManager.GetGroundedLayerMask());

    public void SetParameters(RopeAbilityParametrs? value)
    {
        if (value == abilityParameters) return;
        // A rope that is already out is exchanged only if the prefab differs. With null parameters
        // it is put away and none replaces it.
        if (ropeVisualController is { } old && value?.RopeVisualControllerPrefab != abilityParameters?.RopeVisualControllerPrefab)
        {
            ropeVisualController = value?.RopeVisualControllerPrefab is { } other ? poolManager.GetFromPool<RopeVisualController>(other) : null;
            // The new rope must copy the settings before the old one goes back to the pool.
            ropeVisualController?.CopySettingsFrom(old);
            PutAway(old);
        }
        abilityParameters = value;
    }

    /// <summary>Looks once in each frame, however often it is asked.</summary>
    public RopeShootInfo GetCurrentShootInfo()
    {
        // Without parameters there is no range to aim with, so the last result stands.
        if (Time.Now <= shootLastUpdateTime || abilityParameters is null) return lastShootInfo;
        shootLastUpdateTime = Time.Now;
        return lastShootInfo = RopeAim.Create(abilityParameters, playerManager.GetPlayerPosition(), cameraManager, universalDialer);
    }

    /// <summary>
    /// True if the aim is at ground more than Storey above the player, or leads over a roof edge.
    /// Ground 2.5 m up counts at once; at 1.5 m RoofEdge.Of decides. That search casts many rays,
    /// so an answer is kept for EdgeLookTime.
    /// </summary>
    public bool LeadsUp()
    {
        if (Time.Now < lookedForEdge + EdgeLookTime) return leadsUp;
        lookedForEdge = Time.Now;
        var (shot, from) = (GetCurrentShootInfo(), playerManager.GetPlayerPosition());
        return leadsUp = shot.GotObject && shot.TargetID < 0
            && (shot.IsGround && shot.RopeRayHitPosition.Y > from.Y + Storey
                || RoofEdge.Of(shot, from, playerManager.GetGroundedLayerMask(), out _) is not null);
    }

    public override void Play() => Play(false);
    public void Play(bool isOnGround) => Play(GetCurrentShootInfo(), isOnGround);

    public void Play(RopeShootInfo shoot, bool isOnGround)
    {
        Begin();
        inputManager.SubscribeToInputEvent(InputType.Jump, UpdateJumpInput, false);
        var body = TakeBody(animatorController);
        body.ShowWeapon(false);
        ropeSource = body.GetModelHelper()?.GetPlaceholder(ClothesSlot.RightPalm);
        movementController.Init(body, abilityParameters!, isOnGround);
        ShowControls(RightControllPanelType.RopeFly);
        ikController.Start(body.GetAnimator());
        cameraManager.SetMode(CameraBehaviourNames.RopeFlyCameraName, ThirdPersonConfigType.Default);
        FollowBody();
        // Has to come last: it needs ropeSource and an initialised movementController, and a shot
        // that caught nothing stops the flight from within this call.
        RopeShoot(shoot);
    }

    public bool IsCanStartRopeShoot() => true;
    /// <summary>
    /// The body is not initialised again, so movementController sees a flight under way and keeps
    /// only the speed towards the new target.
    /// </summary>
    public void OnRopeShootStart() => RopeShoot(GetCurrentShootInfo());
    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters)
    {
        // Must precede the handover, because DeInit reads the flags set here to halt the body and
        // choose the jump animation.
        movementController.OnStartClimb();
        HandOver(wallClimbPlayerActor, climber => climber.Play(parameters));
    }

    public override void ProcessUpdate()
    {
        commonGameUiController.RefreshAirEffect(GetPlayerVelocity().Length());
        movementController.UpdateProcess();
        // Arrival, a jump, lack of progress and a finished drag all end in Fail, so this is their
        // common way out.
        if (movementController.CurrentState == ShootRopeState.Fail) StopProcess();
    }

    /// <summary>
    /// Jump has no effect until the pull begins, but a key still held at that moment breaks it off
    /// in the first step.
    /// </summary>
    public override void ProcessFixedUpdate() => movementController.FixedUpdateProcess(jumpInput);

    /// <summary>The player lands on his feet, or goes on falling if the ground is far below.</summary>
    public void StopProcess()
    {
        if (isStopped) return;
        // Falling at 9 m/s with nothing solid within 10 m leads to free fall. At 5 m/s, or with
        // ground 6 m below, the default actor takes over.
        var falls = GetPlayerVelocity().Y < MinYVelocityForGliding
            && !Physics.Ray(BodyTransform.Position, -Vector3.UnitY, MinFreeDistanceForGliding, out _, new(playerManager.GetGroundedLayerMask()));
        if (falls) HandOver(freeFallPlayerActor);
        else HandOver(defaultActor);
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (isStopped || otherID != -1 && !stopOnCollision) return;
        // Of all contacts, the one whose normal points most directly against the flight decides.
        var (headOn, way, met) = (1f, Maths.Normalise(movementController.LastVelocity), default(ContactPoint));
        foreach (var point in collision.Points)
            if (Vector3.Dot(point.Normal, way) is var dot && dot < headOn) (headOn, met) = (dot, point);
        // MeetWall does more than answer: on finding an edge close above, it redirects the flight
        // over it. It is therefore asked only after a real impact, and false ends the flight.
        if (headOn < MinDotProdToCollide && !movementController.MeetWall(met.Point, met.Normal)) HandOver(defaultActor);
    }

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        var moved = base.TeleportPlayer(position, rotation, isForceTeleport);
        // The rope and its goal belong to the place that the player has just left.
        if (!isStopped) HandOver(defaultActor);
        return moved;
    }

    public override void OnQuestRestart() => StopProcess();
    public override void ProcessPlayerAnimatorIK(int layerIndex) => ikController.ProcessIKUpdate(movementController.CurrentState);

    protected override void OnCheck() => Require(animatorController is not null);

    protected override void Stop()
    {
        // Once unsubscribed, the actor would not hear of the key's release, and a leftover true
        // would break off the next flight.
        jumpInput = false;
        movementController.DeInit();
        playerPresenter!.ShowWeapon(true);
        ikController.Stop();
        inputManager.UnsubscribeFromInputEvent(InputType.Jump, UpdateJumpInput);
        ClearRope();
        base.Stop();
    }

    private void RopeShoot(RopeShootInfo shot)
    {
        ikController.SetRopeShootInfo(shot);
        // Leaves before a rope is taken from the pool or stamina is spent.
        if (!shot.GotObject || ropeSource is null || abilityParameters?.RopeVisualControllerPrefab is not { } prefab)
        {
            StopProcess();
            return;
        }
        ropeVisualController ??= poolManager.GetFromPool<RopeVisualController>(prefab);
        // Must run before the rope is shown, because it works out Hold, which can lie at a roof
        // edge above the point that was hit.
        movementController.RopeShoot(shot);
        if (shot.TargetID < 0) ropeVisualController.ShootRopeFly(ropeSource, movementController.Hold, ProcessShoot);
        else ropeVisualController.ShootRopeDrag(ropeSource, shot.RopeRayHitPosition, ProcessShoot);
        if (abilityParameters.RopeShootSound is { } sound) soundManager.Play(sound, ropeSource, 0);
        playerManager.ConfirmStaminaAction(StaminaActionType.Rope);
    }

    /// <summary>
    /// Runs when the visible rope arrives. Attach accepts it only in ReadyShoot; if the flight has
    /// moved on or ended, the rope is cleared away.
    /// </summary>
    private void ProcessShoot()
    {
        if (movementController.Attach()) soundManager.Play(SoundType.RopePull, ropeSource!, 0);
        else ClearRope();
    }

    private void ClearRope()
    {
        if (ropeVisualController is { } rope) PutAway(rope);
        // Makes the next RopeShoot fetch a rope from the pool instead of using the returned one.
        ropeVisualController = null;
    }

    private void PutAway(RopeVisualController rope)
    {
        rope.Disable();
        poolManager.ReturnToPool(rope.Object);
    }

    private void UpdateJumpInput(float value) => jumpInput = value == 1;
}

/// <summary>Turns the body towards the end of the rope while the rope flies there, and along the rope while it pulls.</summary>
internal sealed class RopeFlyActorIKController
{
    private const float SpeedEffect = 90, HeadHeight = 1.8f;

    private Animator? playerAnimator;
    private RopeShootInfo shootInfo;
    private Quaternion lastRotation;

    /// <summary>
    /// Starting from the body's present rotation keeps the first turn from jumping.
    /// </summary>
    public void Start(Animator animator) => (playerAnimator, lastRotation) = (animator, animator.BodyRotation);
    public void Stop() => playerAnimator = null;
    public void SetRopeShootInfo(RopeShootInfo shot) => shootInfo = shot;

    public void ProcessIKUpdate(ShootRopeState state)
    {
        if (playerAnimator is not { } animator) return;
        // For a hit on the ground the body aims HeadHeight above it, where the head will be when
        // he stands there.
        var way = shootInfo.RopeRayHitPosition + (shootInfo.IsGround ? Vector3.UnitY * HeadHeight : default) - animator.PositionOf(HumanBone.Hips);
        Quaternion goal;
        switch (state)
        {
            case ShootRopeState.ReadyShoot or ShootRopeState.ProcessShoot:
                // Only the level part counts, so he stays upright while he turns.
                goal = Maths.LookRotation(way with { Y = 0 }, Vector3.UnitY, lastRotation);
                break;
            case ShootRopeState.Moving:
                var along = Maths.Normalise(way);
                // The body's up axis follows the rope and its front is square to it. On a level
                // rope he thus flies head first, face down.
                goal = Maths.LookRotation(Vector3.Cross(Maths.Normalise(Vector3.Cross(Vector3.UnitY, along)), along), along, lastRotation);
                break;
            case ShootRopeState.AdditionalAnimation:
                // The animation has the body to itself here; its rotation is noted so that the
                // next turn carries on from that pose.
                lastRotation = animator.BodyRotation;
                return;
            default: return;
        }
        animator.BodyRotation = lastRotation = Maths.RotateTowards(lastRotation, goal, SpeedEffect * Time.Delta);
    }
}
