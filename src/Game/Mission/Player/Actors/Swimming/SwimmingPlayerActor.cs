/*
 * Steers the player's body from the moment it enters water until another actor takes over. Play
 * takes the body, switches its gravity off, measures the water and subscribes to keys and events,
 * and Stop takes all this back. Each frame moves first, with the water state that the frame before
 * measured, and then ProcessWater measures anew and decides whether the player can leave. During a
 * climb out of the water the measuring rests, and SwimingController leads the body alone. HandOver
 * passes the body on, so code that runs after it must not touch what the next actor now controls.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player swims: on the surface, under water while he has breath, and out of the water over low ledges.</summary>
[PostResolveDependency(typeof(IPlayerManager), typeof(IStatsManager))]
public sealed class SwimmingPlayerActor : SteeredPlayerActor, ISwimmingPlayerActor, IPostResolved,
    IAvailableToFlyActor, IAvailableToClimbActor, IAvailableToRopeShootActor
{
    private const float swimDive = -0.1f, AdditionalUpHeightOnStartFly = 0.2f;

    /// <summary>Seconds between two strokes.</summary>
    private const float
        SlowStroke = 1.5f, // when the player treads water
        FastStroke = 0.65f; // at full speed

    /// <summary>Metres a second. A player who falls in faster than this takes air bubbles down with him.</summary>
    private const float DiveSpeed = 5;

    /// <summary>Height above the feet from which the ground in front is looked for.</summary>
    private const float KneeHeight = 1.2f;

    /// <summary>
    /// These are set from outside, and OnCheck demands the ones without which a swim or a climb
    /// cannot run.
    /// </summary>
    internal AnimatorController animatorController = null!;
    internal Surface highFrictionMaterial = null!, zeroFrictionMaterial = null!;
    internal LayerMask exitLayerMask;

    /// <summary>The part of the body that the climb puts on to the ledge.</summary>
    internal HumanBone avatarTarget = HumanBone.RightFoot;

    /// <summary>Shares of the climb between which that part of the body moves to the ledge.</summary>
    internal float startNormalizedTime, targetNormalizedTime = 1;

    /// <summary>Seconds that the climb takes.</summary>
    internal float jumpFromWaterTimeTime;

    /// <summary>Health lost per second under water without breath.</summary>
    internal float zeroStaminaDamage = 5;

    /// <summary>Metres from the feet up to the chest, which is under water.</summary>
    internal float playerChestWaterLevel = 1.6f;

    private readonly SimpleDirectedVFXParameters swimVFXParameters = new(VisualEffectType.SwimWaterEffect);
    private readonly ParentedVFXParameters diveVFXParameters = new();
    private readonly WaterExitPointFinder waterExitPointFinder = new();
    private readonly SwimingController swimingController = new();

    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IVehicleEntrance vehicleEntrance = null!;
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;

    private Collider mainCollider = null!;
    /// <summary>
    /// Null when the model has no such collider; without a swimming collider the main one serves in
    /// the water too.
    /// </summary>
    private Collider? swimmingCollider, afloatCollider;
    /// <summary>
    /// The state at the last measurement. ProcessWater compares it with the new one, and the next
    /// frame's movement uses it.
    /// </summary>
    private WaterInteractionType currentInteractType;
    private Vector3 exitPoint, lastPosition;
    /// <summary>
    /// waterDelta is the rise of the surface between two measurements, kept for the next
    /// MoveProcess. nextStroke is the time at which the next stroke is due.
    /// </summary>
    private float diveInput, waterHeight, waterDelta, nextStroke;
    private bool onWaterSurface, possibleJump, isChestOut;
    private int swimSoundID = -1;

    /// <summary>
    /// Once stamina runs out, this turns false while ForwardInput stays 1, so a player who holds
    /// the sprint key swims on ahead at normal speed.
    /// </summary>
    private bool IsFast => SprintsAhead && playerManager.CanSprint(StaminaActionType.FastSwimming);
    private float ForwardInput => SprintsAhead ? 1 : keyInput.Y;
    /// <summary>
    /// The larger axis counts, not the length of both, so a diagonal stays at 1 and can serve as a
    /// share in ShowStrokes.
    /// </summary>
    private float Speed => MathF.Max(MathF.Abs(ForwardInput), MathF.Abs(keyInput.X));

    /// <summary>
    /// The handler ignores its argument and reads the stat itself, so a default value is enough
    /// here and in Play.
    /// </summary>
    public void PostResolved() => OnStatsRecalculate(default);

    public override void Play()
    {
        (diveInput, possibleJump, isChestOut) = (0, false, false);
        Begin();
        var presenter = TakeBody(animatorController);
        var body = presenter.GetRigidbody()!;
        body.HasGravity = false;
        cameraManager.SetMode(CameraBehaviourNames.SwimmingCameraName, ThirdPersonConfigType.SwimAfloat);
        FollowBody();

        (mainCollider, swimmingCollider, afloatCollider) = (presenter.GetMainCollider(), presenter.GetModelHelper()?.GetSwimmingCollider(),
            presenter.GetModelHelper()?.GetAfloatCollider());
        (swimmingCollider ?? mainCollider).Surface = zeroFrictionMaterial;
        ShowColliders();
        waterManager.GetWaterLevelWithSwimOffset(BodyTransform.Position, out var level);
        currentInteractType = waterManager.GetWaterInteractionType(BodyTransform.Position, out waterHeight);
        (onWaterSurface, waterDelta) = (currentInteractType < WaterInteractionType.Underwater, 0);
        // Init also ends any climb that an earlier swim left unfinished, and marks the body as
        // plunging so that it rises by itself after the dive.
        swimingController.Init(body, BodyTransform, presenter.GetAnimator(), level);
        waterExitPointFinder.Init(BodyTransform, exitLayerMask);

        TakeKeys();
        TakeSprintKey();
        // Unlike the movement keys, these do not ask for the present value, so a jump key still
        // held from the leap into the water starts no climb.
        inputManager.SubscribeToInputEvent(InputType.Dive, UpdateDiveInput, false);
        inputManager.SubscribeToInputEvent(InputType.Interact, InteractInput, false);
        inputManager.SubscribeToInputEvent(InputType.Jump, JumpInput, false);
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        OnStatsRecalculate(default);

        ShowControls(RightControllPanelType.Swimming);
        defaultView.ToggleCrosshair(false);
        defaultView.ToggleJumpInWaterButton(false);
        presenter.ShowWeapon(false);
        // Starting from here keeps the way between the last swim and this one out of the swimming
        // statistics.
        lastPosition = BodyTransform.Position;
        // Zero makes the first stroke due at once.
        nextStroke = 0;
        // Falling at 4 m/s ends here, at 7 m/s the bubbles follow. Steps that every swim needs
        // must stand above this return.
        if (body.Velocity.Y > -DiveSpeed) return;
        diveVFXParameters.Set(VisualEffectType.DiveWaterEffect, BodyTransform);
        vfxManager.PlayEffect(diveVFXParameters);
    }

    public override void ProcessUpdate()
    {
        // With the chest out of the water, the dive input is at most -0.1: an upward 1 becomes
        // -0.1, while a downward -1 stays. So the body settles slowly until the chest is under
        // again.
        swimingController.MoveProcess(new(ForwardInput, keyInput.X, IsFast,
            isChestOut ? MathF.Min(diveInput, swimDive) : diveInput, cameraManager.GetGameCameraForward()),
            currentInteractType, waterDelta);
        defaultView.ToggleJumpInWaterButton(possibleJump);
        // Only ships can be boarded from the water, so other vehicles nearby do not bring up the
        // button.
        var isAtShip = vehicleEntrance.TryFindVehicle(out var id) && vehicleEntrance.IsShip(id);
        if (isAtShip) defaultUIController.ChangeInteractButtonType(InteractButtonType.Car);
        defaultUIController.ToggleInteractButton(isAtShip);

        var position = BodyTransform.Position;
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Swimming, Vector3.Distance(lastPosition, position));
        lastPosition = position;
        ShowColliders();
        // In the frame in which the climb ends, IsJumping is already false, so ProcessWater runs
        // at once and can let the player walk off on the ledge.
        if (swimingController.IsJumping()) return;
        ProcessWater();
        // ProcessWater may have handed the body over, and then the crosshair is the next actor's
        // affair.
        if (isStopped) return;
        defaultView.ToggleCrosshair(onWaterSurface);
    }

    public override void ProcessFixedUpdate()
    {
        if (IsFast) playerManager.ConfirmStaminaAction(StaminaActionType.FastSwimming);
        if (currentInteractType != WaterInteractionType.Underwater) return;
        // Each step costs either breath or health, never both. At 5 health per second, a step of
        // 0.02 s takes 0.1.
        if (playerManager.IsEnoughBreathForAction(BreathActionType.Underwater)) playerManager.ConfirmBreathAction(BreathActionType.Underwater);
        else Hurt(zeroStaminaDamage * Time.Delta, DamageType.Water);
    }

    public override Vector3 GetNPCTargetOffset() => default;
    public override bool IsCanRegenBreath() => currentInteractType != WaterInteractionType.Underwater;

    /// <summary>
    /// The hand-over comes first, so that Stop has restored gravity and colliders before the body
    /// is moved.
    /// </summary>
    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        HandOver(defaultActor);
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    /// <summary>
    /// The push goes straight into the velocity, and Swim then brakes it like any other speed.
    /// </summary>
    public override void PlayerStepOnJumper(Vector3 force) => playerPresenter!.GetRigidbody()!.AddForce(force, ForceMode.VelocityChange);
    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) =>
        ShowHit(damageType, hitPos, hitDir, onlyBullets: true);
    /// <summary>
    /// Empty on purpose of the override: the base would let the body go limp, but an explosion
    /// leaves a swimmer swimming. Death still does it through PlayerDie.
    /// </summary>
    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    public bool IsCanStartFly() => onWaterSurface;

    public void StartFly()
    {
        if (!flyPlayerActor.IsStopped()) return;
        // The lift must precede the hand-over, so that the flight starts from the raised position.
        BodyTransform.Position += BodyTransform.Up * AdditionalUpHeightOnStartFly;
        HandOver(flyPlayerActor);
    }

    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters) => HandOver(wallClimbPlayerActor, climber => climber.Play(parameters));

    public bool IsCanStartRopeShoot() => onWaterSurface;

    public void OnRopeShootStart() => HandOver(ropeFlyActor, static rope => rope.Play(false));

    protected override void OnCheck()
    {
        Require(animatorController is not null);
        Require(highFrictionMaterial is not null && zeroFrictionMaterial is not null);
        // A climb of zero seconds would count as over as soon as it began, so IsJumping would stay
        // false and the body would never leave the water.
        Require(jumpFromWaterTimeTime > 0 && startNormalizedTime < targetNormalizedTime);
    }

    protected override void Stop()
    {
        vfxManager.StopEffect(swimVFXParameters);
        LeaveKeys();
        LeaveSprintKey();
        inputManager.UnsubscribeFromInputEvent(InputType.Dive, UpdateDiveInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Interact, InteractInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Jump, JumpInput);
        inventoryManager.RemoveListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        statsManager.RemoveListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        defaultUIController.ToggleInteractButton(false);
        defaultView.ToggleJumpInWaterButton(false);
        playerPresenter!.GetRigidbody()!.HasGravity = true;
        // The stop can fall into a climb, when ShowColliders has switched the main collider off.
        // It is switched on here in any case, so the next actor gets a solid body.
        if (swimmingCollider.IsAlive) swimmingCollider.IsEnabled = false;
        if (afloatCollider.IsAlive) afloatCollider.IsEnabled = false;
        (mainCollider.IsEnabled, mainCollider.Surface) = (true, highFrictionMaterial);
        soundManager.Stop(swimSoundID);
        swimSoundID = -1;
        playerPresenter.ShowWeapon(true);
        base.Stop();
    }

    /// <summary>The colliders are off while the climb leads the body through the edge.</summary>
    private void ShowColliders()
    {
        var isSwimming = !swimingController.IsJumping();
        // The main collider only stands in for a missing swimming collider; both on together would
        // give the swimmer two shapes.
        mainCollider.IsEnabled = isSwimming && swimmingCollider is null;
        if (swimmingCollider is not null) swimmingCollider.IsEnabled = isSwimming;
        if (afloatCollider is not null) afloatCollider.IsEnabled = onWaterSurface;
    }

    private void ProcessWater()
    {
        var (position, before) = (BodyTransform.Position, currentInteractType);
        currentInteractType = waterManager.GetWaterInteractionType(position, out var level);
        onWaterSurface = currentInteractType is WaterInteractionType.Walking or WaterInteractionType.Swiming;
        var leaves = CanOut(position, level, out var ground);
        // A surface that goes from 10 to 10.05 gives 0.05, by which the next frame lifts the body.
        // If Play found no water, there is no earlier height to compare with, so the rise is 0.
        waterDelta = before == WaterInteractionType.None || leaves ? 0 : level - waterHeight;
        waterHeight = level;
        if (leaves)
        {
            BodyTransform.Position = ground;
            HandOver(defaultActor, static walker => walker.Play(true), keepsVelocity: true);
            return;
        }
        defaultView.ChangeRightControlPanel(onWaterSurface ? RightControllPanelType.Swimming : RightControllPanelType.Underwater);
        ShowStrokes(position);
        // The search runs first and refreshes exitPoint, but only a swimmer at the surface may use
        // it, not one who wades or dives.
        possibleJump = waterExitPointFinder.CheckExitOverWater(waterHeight, out exitPoint) && currentInteractType == WaterInteractionType.Swiming;
        cameraManager.SetConfig(onWaterSurface ? ThirdPersonConfigType.SwimAfloat : ThirdPersonConfigType.SwimUnderwater);
    }

    /// <summary>Whether the player is out of the water, or can stand in it. Then his feet come down on the ground.</summary>
    private bool CanOut(Vector3 position, float level, out Vector3 ground)
    {
        ground = position;
        if (currentInteractType == WaterInteractionType.None) return true;
        // The lowest height at which feet or ground let him stand. With the surface at 10 and an
        // offset of 1, ground at 9.2 will do and ground at 8.8 is too deep. ProcessWater must have
        // updated the type and onWaterSurface before this.
        var lowest = level - waterManager.GetOutOffset();
        if (currentInteractType == WaterInteractionType.Walking && lowest < position.Y) return true;
        // A swimmer's legs trail behind him, so the ground may be higher than his feet would be if he stood.
        if (!onWaterSurface || !Physics.Ray(position + Vector3.UnitY * KneeHeight, -Vector3.UnitY, KneeHeight, out var hit,
            playerManager.GetGroundedLayerMask()) || hit.Point.Y < lowest) return false;
        ground = hit.Point;
        return true;
    }

    private void ShowStrokes(Vector3 position)
    {
        isChestOut = onWaterSurface && !waterManager.IsInWater(position + Vector3.UnitY * playerChestWaterLevel);
        if (!onWaterSurface)
        {
            soundManager.Stop(swimSoundID);
            swimSoundID = -1;
            return;
        }
        if (Time.Now < nextStroke) return;
        // Speed 0 gives 1.5 s between strokes, 0.5 gives 1.075 s and 1 gives 0.65 s.
        nextStroke = Time.Now + Maths.Lerp(SlowStroke, FastStroke, Speed);
        swimSoundID = soundManager.Play("Player/Swim", BodyTransform, 0);
        // An input of 0.5 gives pitch 1. Rest, and swimming only back or left, end at the lower
        // bound of 0.9.
        soundManager.SetPitch(swimSoundID, Maths.Clamp(2 * MathF.Max(ForwardInput, keyInput.X), 0.9f, 1.1f));
        // The splash lies under or over the neck, but exactly at the height of the surface.
        swimVFXParameters.Set(playerPresenter!.GetAnimator().PositionOf(HumanBone.Neck) with { Y = waterHeight }, Vector3.UnitZ);
        vfxManager.PlayEffect(swimVFXParameters);
    }

    private void UpdateDiveInput(float value) => diveInput = value;

    private void JumpInput(float value)
    {
        if (value != 1 || isStopped || !possibleJump || swimingController.IsJumping()) return;
        // Hides the button from the next frame on. It stays hidden during the climb, since only
        // ProcessWater can set this again.
        possibleJump = false;
        swimingController.Jump(avatarTarget, startNormalizedTime, targetNormalizedTime, exitPoint, jumpFromWaterTimeTime);
    }

    private void InteractInput(float value)
    {
        // The search is repeated at the key press, so boarding does not rely on what the last
        // frame's button showed.
        if (value != 1 || isStopped || !vehicleEntrance.TryFindVehicle(out var id) || !vehicleEntrance.IsShip(id)) return;
        HandOver(vehicleEntrance.GetActor(id, isAtDoor: true), captain => captain.Play(id));
    }

    /// <summary>
    /// A new weapon would otherwise appear in the swimmer's hands, as Play hid only the one before.
    /// </summary>
    private void OnChangeWeapon(InventoryEventParametrs parametrs) => playerPresenter!.ShowWeapon(false);
    private void OnStatsRecalculate(StatsRecalculateEventParametrs parametrs) =>
        swimingController.SetAdditionalSpeed(statsManager.GetStatValue(StatTypes.SwimmingSpeed));
}
