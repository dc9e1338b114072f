namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The player sits in a vehicle and drives it. This class contains what all kinds share: seat, keys, view, guns, radio, health, and the
/// ways out. Derived actors add how their kind moves and sounds.
/// </summary>
public abstract partial class DriverPlayerActor : VehiclePlayerActor, ICollisionEnterManager, IExplodableManager, IVoidZoneReactable,
    IAvailableToDefaultActor
{
    protected const float MsecToKmh = 3.6f, DefaultAccelerationLimit = 0.5f;

    private const float MinPitch = 0.5f, MaxPitch = 1.2f, IdleVolume = 0.4f;

    [Inject] protected IInputManager inputManager = null!;
    [Inject] protected IStatsManager statsManager = null!;
    [Inject] protected IInventoryManager inventoryManager = null!;
    [Inject] protected IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] protected IRadioManager radioManager = null!;
    [Inject] protected IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] protected IDatabaseManager databaseManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGetOutFromCarPlayerActor getOutFromCarPlayerActor = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;

    /// <summary>The movement keys, −1 to 1: x to the right, y ahead.</summary>
    protected float xAxis, yAxis;

    /// <summary>In km/h, by the player's skill.</summary>
    protected float speedLimit;

    /// <summary>How far the player can press the pedal, by his skill.</summary>
    protected float accInputLimit;

    /// <summary>The vehicle, or its wreck.</summary>
    protected Transform vehicleTransform = null!;

    private Vector3 lastPosition;
    private int engineSound = VehicleStatus.NoSound;
    private string engineEnd = "";

    protected abstract IVehicleView VehicleView { get; }
    protected abstract IVehicleInteractUIController InteractControls { get; }

    /// <summary>The camera's mode while the player's head is above water.</summary>
    protected virtual string CameraMode => CameraBehaviourNames.ThirdPersonCarCameraName;

    /// <summary>The camera's mode while the player's head is under water.</summary>
    protected virtual string CameraModeInWater => CameraBehaviourNames.CarInWaterCameraName;

    /// <summary>The place that others aim at: the seat, or the whole machine.</summary>
    protected virtual Transform AimedAt => Body;

    /// <summary>Keeps hands and feet on the controls; null if the driver cannot be seen.</summary>
    protected virtual HumanoidInVehicleIKController? SeatControl => null;

    protected Body VehicleBody => vehiclePresenterInstance!.GetRigidBody();
    protected VehicleSit Seat => vehiclePresenterInstance!.GetSeats()[0];

    /// <summary>Along the nose, in km/h; backwards it is below 0.</summary>
    protected float Speed => Vector3.Dot(VehicleBody.Velocity, vehicleTransform.Forward) * MsecToKmh;

    public override void Play() => throw new NotSupportedException("The player can only drive a given vehicle.");

    public override bool GetPlayerPosition(out Vector3 position)
    {
        position = isStopped ? default : AimedAt.Position;
        return !isStopped;
    }

    public override Quaternion GetPlayerRotation() => vehicleTransform.Rotation;
    public override Vector3 GetPlayerVelocity() => vehiclePresenterInstance?.GetRigidBody().Velocity ?? default;

    /// <summary>Others aim at the middle of the hull. A point over the driver's seat can lie above a low machine, where nobody would see a target.</summary>
    public override Vector3 GetNPCTargetOffset() =>
        HasVehicle ? vehicleTransform.ToWorld(Vector3.UnitY * (vehicleInfo.VehicleDimensions.Y / 2)) - Body.Position : default;

    public override bool IsPlayerVehicleDrive() => true;
    public override bool IsCanShoot() => vehicleInfo is { MainGunAvailable: true } or { SecondGunAvailable: true };
    public override bool IsCanRegenBreath() => !playerInWater;
    public override void ProcessPlayerAnimatorIK(int layerIndex) => SeatControl?.ProcessPlayerAnimatorIK(layerIndex);

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport) =>
        isForceTeleport && PlayerActorUtils.TeleportPlayerVehicle(vehiclePresenterInstance, position, rotation);

    public override void OnQuestRestart() => SetupDefaultActor();

    public override void LeaveVehicle()
    {
        if (isStopped || !HasVehicle) return;
        Stop();
        var (status, presenter) = LetGo();
        getOutFromCarPlayerActor.Play(status, presenter, SeatControl);
    }

    public void SetupDefaultActor()
    {
        if (isStopped) return;
        PutDownBody();
        if (HasVehicle)
        {
            var beside = Seat.GetOpenPosition();
            Body.Place(beside.Position, beside.Rotation);
        }
        GiveBack();
        defaultActor.Play(interpolate: true);
    }

    public override void PlayerResurrect()
    {
        if (isStopped) return;
        PutDownBody();
        GiveBack();
        defaultActor.Play();
    }

    /// <summary>Takes the vehicle with this id from its manager and shows it. If that fails, the player stays on foot.</summary>
    protected void Play<TStatus, TPresenter>(int vehicleId, Template presenterPrefab) where TStatus : VehicleStatus
        where TPresenter : class, IPhysicsVehiclePresenter
    {
        var owner = Array.Find(vehicleManagers, owner => owner.IsContainsParentId(vehicleId)) ?? specialVehicleManager;
        var taken = owner.RemoveVehicleControl(vehicleId);
        if (taken is TStatus status)
        {
            var presenter = Show<TPresenter>(status, presenterPrefab);
            ThrowOutCrew(status, presenter);
            Play(status, presenter);
            return;
        }
        if (taken is not null) owner.AddVehicleControl(taken);
        defaultActor.Play(interpolate: true);
    }

    /// <summary>Throws other people out of the vehicle, for kinds that they can drive.</summary>
    protected virtual void ThrowOutCrew(VehicleStatus status, IPhysicsVehiclePresenter presenter) { }

    /// <summary>Puts the player at the wheel.</summary>
    protected void Play(VehicleStatus status, IPhysicsVehiclePresenter presenter)
    {
        Begin();
        (isPlayerDead, isDestroyed, deadTime, playerInWater, vehicleMotorInWater) = (false, false, 0, false, false);
        playerPresenter = playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>();
        vehicleTransform = presenter.GetRootGameObject().Transform;
        Hold(status, presenter);
        UpdateStatsValues(default);
        TakeSeat();
        LookFromBehind();
        InteractControls.InteractButtonCooldown();
        VehicleUtils.SetupGuns(inventoryManager, databaseManager, VehicleView, presenter, status.Info);
        OnPlay();
        TakeKeys();
        statsManager.AddListener<StatsRecalculateEvent>(UpdateStatsValues, EventContextType.Scene);
        radioManager.SetActiveRadio(true, status.Info.TypeOfRadioDevice);
        VehicleView.Open();
        ReportHealth();
        TellQuestOfHealth();
        TrackingHelper.TrackGotVehicle(gameplayTrackingManager, status.Info.Prototype);
        questManager.GetActionReceiver().PlayerGetInVehicleQuestAction(status.VehicleID, status.Info.GetName());
        lastPosition = Body.Position;
    }

    /// <summary>Called when the player sits in the vehicle, for whatever else the kind needs.</summary>
    protected virtual void OnPlay() { }

    /// <summary>Frees everything but the vehicle itself.</summary>
    protected override void Stop()
    {
        StopEngineSound();
        LeaveKeys();
        statsManager.RemoveListener<StatsRecalculateEvent>(UpdateStatsValues, EventContextType.Scene);
        SeatControl?.StopIkControl(IKWeightSmoothTime);
        playerManager.GetCurrentPlayerPresenter().ShowWeapon(true);
        ShowAccessories(true);
        radioManager.SetActiveRadio(false, RadioType.Radio);
        inventoryManager.UnequipVehicleWeapon();
        collisionFilter.Clear();
        playerManager.PlayersVehicleHPChange(0, 0, false);
        base.Stop();
    }

    protected virtual void TakeKeys()
    {
        (xAxis, yAxis) = (0, 0);
        // A key that is already held counts.
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, UpdateXInput, true);
        inputManager.SubscribeToInputEvent(InputType.VerticalMove, UprateYInput, true);
        inputManager.SubscribeToInputEvent(InputType.Interact, InteractInput, false);
    }

    protected virtual void LeaveKeys()
    {
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, UpdateXInput);
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalMove, UprateYInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Interact, InteractInput);
        (xAxis, yAxis) = (0, 0);
    }

    protected virtual void UpdateXInput(float value) => xAxis = value;
    protected virtual void UprateYInput(float value) => yAxis = value;

    /// <summary>Works out health, speed limit and throttle from the player's skills.</summary>
    protected virtual void UpdateStatsValues(StatsRecalculateEventParametrs parametrs)
    {
        if (!HasVehicle) return;
        vehicleMaxHP = vehicleStatus.MaxHealth() + statsManager.GetStatValue(StatTypes.CarHealth);
        vehicleHP = vehicleStatus.HealthShare * vehicleMaxHP;
        speedLimit = vehicleInfo.MinSpeedLimit + (vehicleInfo.MaxSpeedLimit - vehicleInfo.MinSpeedLimit) * statsManager.GetStatValue(StatTypes.CarSpeed);
        accInputLimit = DefaultAccelerationLimit + statsManager.GetStatValue(StatTypes.CarAcceleration);
    }

    /// <summary>Adds the metres of the last step to this statistic.</summary>
    protected float CountDistance(GameStatisticsType type)
    {
        var way = Vector3.Distance(Body.Position, lastPosition);
        lastPosition = Body.Position;
        gameStatisticsManager.SendSimpleEvent(type, way);
        return way;
    }

    /// <summary>At the speed limit the throttle only works against the motion.</summary>
    protected float LimitedThrottle(float throttle) => MathF.Abs(Speed) >= speedLimit && Maths.Sign(Speed) == Maths.Sign(throttle) ? 0 : throttle;

    /// <summary>Whether the vehicle obeys the keys. It does not if the player is dead or waits for the start of a race.</summary>
    protected bool IsObeyed => !isPlayerDead && questManager.IsCarAccelerationAllowed();

    /// <summary>Starts the sound of an engine that runs only while the player drives. Its end has the same key and "/Stop".</summary>
    protected void StartEngineSound(string sound)
    {
        engineEnd = $"{sound}/Stop";
        engineSound = vehicleStatus!.EngineSoundID = soundManager.Play(sound, vehicleTransform, 0);
        soundManager.SetParams(engineSound, 1, 0);
    }

    /// <param name="force">The power of the engine, as a share of its greatest.</param>
    protected void SoundEngine(float volume, float force) =>
        soundManager.SetParams(engineSound, volume * Maths.Lerp(IdleVolume, 1, force), Maths.Clamp(force, MinPitch, MaxPitch));

    /// <summary>Gives the vehicle back to its manager, unless it has become a wreck.</summary>
    protected void GiveBack()
    {
        Stop();
        if (!HasVehicle) return;
        var status = PutAway();
        OwnerOf(status).AddVehicleControl(status);
    }

    private void StopEngineSound()
    {
        if (engineSound == VehicleStatus.NoSound) return;
        soundManager.Stop(engineSound);
        // The engine of a wreck does not run down.
        if (HasVehicle && !IsDrowned) soundManager.Play(engineEnd, vehicleTransform.Position, 0);
        engineSound = VehicleStatus.NoSound;
        if (vehicleStatus is not null) vehicleStatus.EngineSoundID = VehicleStatus.NoSound;
    }

    private void TakeSeat()
    {
        var presenter = playerPresenter!;
        presenter.ShowWeapon(false);
        if (vehicleInfo!.InVehiclePlayerAnimator is { } clips) presenter.SetAnimatorController(clips);
        CarryBody();
        Body.Place(Seat.GetSitPosition().Position, Seat.GetSitPosition().Rotation);
        ShowAccessories(false);
        if (SeatControl is not { } hands) return;
        hands.SetIKTargets(Seat.HumanoidIKFollowTargets);
        hands.StartIKControl(IKWeightSmoothTime);
        hands.SetPresenter(presenter);
        hands.SetAnimator(presenter.GetAnimator());
        hands.SetPlayerLookAtDirection(Body.Forward);
        hands.PlayerStopShooting();
    }

    private void ShowAccessories(bool visible)
    {
        var (presenter, info) = (playerManager.GetCurrentPlayerPresenter(), vehicleInfo!);
        if (info.HidePlayerHat) presenter.ToggleHatAccessory(visible);
        if (info.HidePlayerBackpack) presenter.ToggleBackpackAccessory(visible);
        if (info.HidePlayerSkateboard) presenter.ToggleSkateboardAccessory(visible);
        if (info.HidePlayerCloak) presenter.ToggleCloak(visible);
        if (info.HidePlayerModelInVehicle) presenter.ToggleActiveModel(visible);
    }

    private void LookFromBehind()
    {
        cameraManager.SetMode(CameraMode, vehicleInfo!.GetName());
        if (CameraMode == CameraBehaviourNames.ThirdPersonCarCameraName)
            cameraManager.SetFollowTargetBounds(Vector3.UnitY * (vehicleInfo.VehicleDimensions.Y / 2), vehicleInfo.VehicleDimensions);
        if (cameraManager.GetFollowTarget() != vehicleTransform) cameraManager.SetFollowTarget(vehicleTransform, true);
    }

    private void InteractInput(float value)
    {
        if (value >= 1 && !isPlayerDead) LeaveVehicle();
    }
}
