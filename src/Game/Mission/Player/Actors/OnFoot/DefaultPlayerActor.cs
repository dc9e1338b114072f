using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The player on foot: walks, jumps, fights by hand, holds and aims guns. From here the player leaves for every other way
/// of moving, and most of them lead back here.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(ISlotsManager), typeof(IStorageManager), typeof(IStatsManager), typeof(IInventoryManager),
    typeof(IPlayerManager))]
public sealed partial class DefaultPlayerActor : PlayerActor, IDefaultPlayerActor, IPostResolved,
    IAvailableToFlyActor, IAvailableToClimbActor, IAvailableToAdditionalActivity, IAvailableToDriveActor
{
    /// <summary>Metres a second. A player who wants to run but is slower than this is held up by something.</summary>
    private const float HeldUp = 0.5f;

    /// <summary>Seconds for which the view decides whom the player means, after he has turned it or struck.</summary>
    private const float Points = 1;

    internal AnimatorController animatorController = null!;
    internal Surface highFrictionMaterial = null!, zeroFrictionMaterial = null!;

    /// <summary>The weapon for blows with an empty gun.</summary>
    internal MeleeWeaponInfo buttOfGun = null!;

    internal LayerMask
        sourceLayers, // the layers of people
        hurdleLayers; // the layers of low things that the player hops over

    /// <summary>Whether the equipped parachute is never used up.</summary>
    internal bool isParachuteInfinity;

    [Inject] private WireboxContext context = null!;
    [Inject] private IGoToPointPlayerActor goToPointPlayerActor = null!;
    [Inject] private ISwimmingPlayerActor swimingPlayerActor = null!;
    [Inject] private ISkateBoardPlayerActor skateBoardPlayerActor = null!;
    [Inject] private IFreeFallPlayerActor fallPlayerActor = null!;
    [Inject] private IParachutePlayerActor parachutePlayerActor = null!;
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;
    [Inject] private ISelfieStickPlayerActor selfiePlayerActor = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private IAdditionalActivityActorManager additionalActivityActorManager = null!;

    private readonly List<Collider> playerColliders = [];
    private DefaultPlayerActorIKController ikController = null!;
    private PlayerMovementController movementController = null!;
    private PlayerFightController fightController = null!;
    private Elbows elbows = null!;
    private Vector2 keyInput;
    private bool jumpInput, sprintInput, aimInput, shootInput, usesButt;
    private Vector3 lastPosition;
    private float heldUpFor, turnInput, pointsUntil, lastStrike;

    /// <summary>Whether the player strikes or is about to.</summary>
    public bool IsAttacking => movementController.OnGround() && (aimInput || Strikes) || fightController.IsProcessed();

    private bool IsMoving => keyInput != default;

    /// <summary>The level direction in which the keys lead, as the camera sees it.</summary>
    private Vector3 Way
    {
        get
        {
            var ahead = Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 });
            return keyInput.Y * ahead + keyInput.X * new Vector3(ahead.Z, 0, -ahead.X);
        }
    }

    /// <summary>From the player to the line through the middle of the view, which passes beside him.</summary>
    private Vector3 Shoulder
    {
        get
        {
            var (ahead, eye) = (Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 }),
                (cameraManager.GetGameCameraPosition() - playerPresenter!.GetTransform().Position) with { Y = 0 });
            return eye - ahead * Vector3.Dot(eye, ahead);
        }
    }

    /// <summary>On a keyboard the sprint key works only with a direction. The button on the screen also means forward.</summary>
    private bool IsSprinting => sprintInput && (IsMoving || !inputManager.GetStandaloneInputsStatus());

    private bool IsAiming => aimInput || playerWeaponManager.IsShooting();

    private bool FiresEyeLaser => eyeLaser && IsAiming && playerManager.IsEnoughStaminaForAction(StaminaActionType.EyeLaser);

    /// <summary>Without a gun, aiming and shooting both mean striking.</summary>
    private bool Strikes => usesButt || (aimInput || shootInput) && !hasRangeWeapon && !eyeLaser;

    /// <summary>Whether the player shoots while he runs at somebody. If he only aims, he wants to run past.</summary>
    private bool RunsAtSomebody => (shootInput || usesButt) && fightController.IsSomebodyOn(Way);

    /// <summary>Whether the fight controller moves the body.</summary>
    private bool IsInMeleeStance => movementController.OnGround() && Strikes && (!IsMoving || RunsAtSomebody)
        && !fightController.WaitsForOpponent || fightController.IsProcessed();

    public void PostResolved()
    {
        var groundLayerMask = playerManager.GetGroundedLayerMask();
        ikController = context.InjectDependenciesTo<DefaultPlayerActorIKController>();
        movementController = new(playerManager, highFrictionMaterial, zeroFrictionMaterial, groundLayerMask, soundManager);
        fightController = new(meleeTargetManager, universalDialer, soundManager, statsManager);
        elbows = context.InjectDependenciesTo(new Elbows(sourceLayers));
        hitAnimationDataBase = databaseManager.GetAllInfoByType<HitAnimationInfo>();
        allParachutes = databaseManager.GetAllInfoByType<ParachuteSupportInfo>();

        playerManager.AddListener<PlayerStaminaChangeEvent>(OnStaminaChange, EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(OnStorageChange, EventContextType.Scene);
        slotsManager.AddListener<SlotsEquipmentEvent>(OnSlotsChange, EventContextType.Scene);
        inputManager.SubscribeToInputEvent(InputType.Interact, EarlyInteractInput, false);
        CountParachutes();
    }

    public override void Play() => Play(false);

    public void Play(bool interpolate)
    {
        (keyInput, jumpInput, sprintInput) = (default, false, false);
        var before = currentActorProcessor.GetCurrentActor();
        if (before is IParachutePlayerActor or IFreeFallPlayerActor or IRagdollPlayerActor) landed = Time.Now;
        if (before is IParachutePlayerActor) foldsUntil = Time.Now + Folds;
        Begin();
        PutOnNextParachute();
        var presenter = TakeBody(animatorController);
        var (body, transform, animator) = (presenter.GetRigidbody()!, presenter.GetTransform(), presenter.GetAnimator());

        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        view = ThirdPersonConfigType.Default;
        // If the camera follows the player already, following him anew would cut short its glide.
        if (interpolate || cameraManager.GetFollowTarget() != transform) cameraManager.SetFollowTarget(transform, interpolate);
        defaultUIController.InteractButtonCooldown();
        playerColliders.Clear();
        presenter.GetPlayerColliders(playerColliders, exceptSpecificColliders: true);
        foreach (var collider in playerColliders) collider.IsEnabled = true;

        ikController.Init();
        movementController.Init(body, transform, presenter.GetMainCollider(), animator);
        fightController.Init(body, transform, animator, playerManager.GetPlayerID(), presenter.GetModelHelper());
        animator.Fire(PlayerAnimationsContainer.ResetHash);
        if (inventoryManager.GetCurrentWeapon() is { } weapon) TakeWeapon(weapon);
        Subscribe();
        RefreshStats();

        defaultUIController.ChangeInteractButtonType(InteractButtonType.SkateBoard);
        defaultUIController.ToggleInteractButton(isCanSkating);
        defaultUIController.ToggleWrapUpParachuteButton(false);
        if (!blackScreenView.IsActive() && !defaultView.IsActive()) defaultView.Open();
        defaultView.ChangeRightControlPanel(RightControllPanelType.Walking);
        defaultView.ToggleCrosshair(true);
        presenter.ShowParachute(false);
        GetPlayerPosition(out lastPosition);
    }

    public override void ProcessUpdate()
    {
        if (InteractLate()) return;
        var isGrounded = movementController.OnGround();
        var isAiming = IsAiming;
        var isInMeleeStance = IsInMeleeStance;
        ShowInteractButton(isGrounded, isAiming);
        var holdsGunUp = !isInMeleeStance && Aim(isAiming);
        if (usesButt) ikController.SetIKWeight(0);
        defaultUIController.ToggleSelfieStickButton(isGrounded && isCanDoSelfie && !isAiming && !isInMeleeStance);

        var presenter = playerPresenter!;
        var shadow = new FakeShadowRuntimeData(presenter.GetTransform());
        fakeShadowManager.DrawShadow(playerManager.GetPlayerID(), shadow, presenter.GetModelHelper()!.ShadowSettings);
        var isBusy = playerWeaponManager.IsShooting() || inventoryManager.WeaponIsReloading();
        if (isHideDuringRunning && (isGrounded || isBusy))
            presenter.ShowWeapon(isAiming || holdsGunUp || isBusy || !IsSprinting && movementController.GetStaminaAnimationState() <= StaminaAnimationRate);
        FireEyeLaser();
    }

    public override void ProcessFixedUpdate()
    {
        if (FiresEyeLaser) playerManager.ConfirmStaminaAction(StaminaActionType.EyeLaser);
        var wasGrounded = movementController.OnGround();
        GetPlayerPosition(out var position);
        if (wasGrounded && (IsMoving || IsSprinting))
            gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Walking, Vector3.Distance(position, lastPosition));
        heldUpFor = wasGrounded && IsMoving && Vector3.Distance(position, lastPosition) < HeldUp * Time.Delta ? heldUpFor + Time.Delta : 0;
        elbows.Use(playerPresenter!.GetTransform(), heldUpFor);
        if (heldUpFor > SeesIt && !IsAiming) GetPast();
        lastPosition = position;

        if (hasRangeWeapon) ChooseEndOfGun();
        if (turnInput != 0) pointsUntil = Time.Now + Points;
        if (!IsInMeleeStance) Move(wasGrounded);
        else if (IsMoving && fightController.IsChase() && !RunsAtSomebody) fightController.Release();
        else
        {
            fightController.SetLookDirection(IsMoving ? Way : cameraManager.GetGameCameraForward(), keyInput.X == 0 ? Shoulder : default,
                IsMoving || Time.Now < pointsUntil || Time.Now - lastStrike > Points);
            lastStrike = Time.Now;
            fightController.MoveProcess();
            cameraManager.SetOpponent(fightController.Target);
        }
        if (!isStopped && waterManager.GetWaterInteractionType(playerPresenter!.GetTransform().Position) >= WaterInteractionType.Swiming)
            HandOver(swimingPlayerActor, keepsVelocity: true);
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex) => ikController.ProcessPlayerAnimatorIK(layerIndex);

    public override bool IsCanShoot() => true;
    public override bool IsOnGround() => movementController.OnGround();

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        fightController.Release();
        return base.TeleportPlayer(position, rotation, isForceTeleport);
    }

    public override void OnQuestRestart()
    {
        if (playerPresenter?.GetRigidbody() is { } body) body.Velocity = default;
        movementController.ApplyAdditionalJump(default);
        inAirFromJumper = false;
        if (isStopped) Play(false);
        else if (!blackScreenView.IsActive()) defaultView.Open();
    }

    public void OnRopeShootStart()
    {
        var isOnGround = movementController.OnGround();
        HandOver(ropeFlyActor, rope => rope.Play(isOnGround));
    }

    public bool IsCanStartRopeShoot() => !playerWeaponManager.IsShooting() && !inventoryManager.WeaponIsReloading();

    public void GoToPoint(Transform point) => HandOver(goToPointPlayerActor, walker => walker.Play(point));

    public void SitDownIn(int vehicleId)
    {
        if (vehicleEntrance.GetActor(vehicleId, isAtDoor: false) is IGoToCarPlayerActor driver) HandOver(driver, driver => driver.SitDownIn(vehicleId));
    }

    public bool IsCanStartFly() => true;
    public void StartFly() => HandOver(flyPlayerActor);
    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters) => HandOver(wallClimbPlayerActor, climber => climber.Play(parameters));

    public bool CanLaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters activityParameters) =>
        additionalActivityActorManager.TryGetAdditionalActivityActor(activityObject, activityParameters, out _);

    public void LaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters activityParameters)
    {
        if (!additionalActivityActorManager.TryGetAdditionalActivityActor(activityObject, activityParameters, out var launcher))
            throw new ArgumentException("Failed to start an actor suitable for this object and these settings",
                $"activityObject = {activityObject}. settings = {activityParameters}");
        Stop();
        launcher.Play(activityObject, activityParameters);
    }

    protected override void OnCheck()
    {
        Require(animatorController is not null && buttOfGun is not null);
        Require(highFrictionMaterial is not null && zeroFrictionMaterial is not null);
    }

    protected override void Stop()
    {
        ikController.DeInit();
        movementController.DeInit();
        fightController.Release();
        fightController.Reset();
        Unsubscribe();
        aimInput = shootInput = usesButt = jumpInput = inAirFromJumper = wantsParachute = stares = false;
        defaultUIController.ToggleParachuteButton(false);
        defaultUIController.ToggleInteractButton(false);
        defaultUIController.ToggleSelfieStickButton(false);
        playerPresenter!.GetAnimator().Unfire(PlayerAnimationsContainer.ResetHash);
        playerPresenter.ShowWeapon(true);
        SetWeaponDelay(0);
        base.Stop();
    }

    /// <summary>Leads the gun to where the player looks; true while it is held up.</summary>
    private bool Aim(bool isAiming)
    {
        var holdsGunUp = false;
        if (hasRangeWeapon)
        {
            ikController.ProcessUpdate();
            holdsGunUp = playerPresenter!.GetAnimator().Is(Anim.AimAnimationParameterHash);
            ikController.SetIKWeight(holdsGunUp || isAiming ? 1 : 0);
        }
        var isPlayersView = cameraManager.IsCurrentModeForPlayer();
        ikController.SetPlayerLookAtDirection(isPlayersView ? cameraManager.GetGameCameraForward() : playerPresenter!.GetTransform().Forward);
        return holdsGunUp;
    }

    private void FireEyeLaser()
    {
        var fires = FiresEyeLaser;
        if (fires) playerManager.GetPlayerTransform().Forward = cameraManager.GetGameCameraForward() with { Y = 0 };
        if (fires == stares) return;
        stares = fires;
        playerPresenter!.GetAnimator().Set(Anim.EyeLaserAnimationHash, fires);
    }

    private void Subscribe()
    {
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        inventoryManager.AddListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        inventoryManager.AddListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.AddListener<PlayerShotEvent>(OnShot, EventContextType.Scene);
        playerManager.AddListener<PlayerPresenterChangeEvent>(OnBodyChange, EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        inputManager.SubscribeToInputEvent(InputType.Interact, InteractInput, false);
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, SideInput, true);
        inputManager.SubscribeToInputEvent(InputType.VerticalMove, ForwardInput, true);
        inputManager.SubscribeToInputEvent(InputType.Horizontal, TurnInput, true);
        inputManager.SubscribeToInputEvent(InputType.Jump, JumpInput, false);
        inputManager.SubscribeToInputEvent(InputType.Sprint, SprintInput, true);
        inputManager.SubscribeToInputEvent(InputType.Aim, AimInput, false);
        inputManager.SubscribeToInputEvent(InputType.Shoot, ShootInput, true);
        inputManager.SubscribeToInputEvent(InputType.Parachute, ParachuteInput, false);
        inputManager.SubscribeToInputEvent(InputType.SelfieStick, SelfieStickInput, false);
    }

    private void Unsubscribe()
    {
        inventoryManager.RemoveListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        inventoryManager.RemoveListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        inventoryManager.RemoveListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<PlayerShotEvent>(OnShot, EventContextType.Scene);
        playerManager.RemoveListener<PlayerPresenterChangeEvent>(OnBodyChange, EventContextType.Scene);
        statsManager.RemoveListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        inputManager.UnsubscribeFromInputEvent(InputType.Interact, InteractInput);
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, SideInput);
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalMove, ForwardInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Horizontal, TurnInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Jump, JumpInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Sprint, SprintInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Aim, AimInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Shoot, ShootInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Parachute, ParachuteInput);
        inputManager.UnsubscribeFromInputEvent(InputType.SelfieStick, SelfieStickInput);
    }

    /// <summary>The player got another body while he stood here. Goes on with that one.</summary>
    private void OnBodyChange(PlayerEventParametrs parametrs)
    {
        if (isStopped || parametrs.PresenterParametrs.NewPresenter != playerPresenter) return;
        Stop();
        Play(interpolate: false);
    }

    private void SideInput(float value) => keyInput.X = WithoutNoise(value);
    private void ForwardInput(float value) => keyInput.Y = WithoutNoise(value);
    private void TurnInput(float value) => turnInput = WithoutNoise(value);

    private void JumpInput(float value)
    {
        jumpInput = value == 1;
        if (jumpInput) movementController.AskForJump();
        if (jumpInput && hasParachute && !movementController.OnGround()) wantsParachute = true;
    }

    private void SprintInput(float value) => sprintInput = value == 1;
    private void AimInput(float value) => aimInput = value == 1;
    private void ShootInput(float value) => shootInput = value == 1;

    private void ParachuteInput(float value)
    {
        if (value >= 1 && !isStopped && hasParachute && !movementController.OnGround()) HandOver(parachutePlayerActor, keepsVelocity: true);
    }

    private void SelfieStickInput(float value)
    {
        if (value >= 1 && !isStopped && isCanDoSelfie && movementController.OnGround()) HandOver(selfiePlayerActor);
    }

    private static float WithoutNoise(float value) => MathF.Abs(value) < 0.01f ? 0 : value;
}
