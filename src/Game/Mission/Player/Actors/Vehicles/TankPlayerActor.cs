namespace Ostrel.Zelkor.Mission;

/// <summary>Drives tanks. Hull and gun turn separately: the gun follows the camera.</summary>
public sealed class TankPlayerActor : WheeledPlayerActor, ITankPlayerActor
{
    private const float MinForwardInputToTurn = 1, Screech = 0.8f;

    /// <summary>When the player only turns: on the spot, or by braking into a bend.</summary>
    private const float
        SteersAt = 0.3f, // share of the way to the side in the wanted direction
        Rolling = 2; // km/h ahead

    internal Template complexTankPresenterPrefab = null!;

    /// <summary>The presenter for somebody who sits in a vehicle.</summary>
    internal Template npcPresenterPrefab = null!;

    [Inject] private ITankView tankView = null!;
    [Inject] private ITankUIController tankUIController = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private readonly HumanoidInVehicleIKController vehicleIkController = new();

    /// <summary>Whether the keys mean directions as the camera sees them, and not as the hull does.</summary>
    internal bool IsInputsAboutCamera { get; private set; }

    protected override IVehicleView VehicleView => tankView;
    protected override IVehicleInteractUIController InteractControls => tankUIController;
    protected override HumanoidInVehicleIKController SeatControl => vehicleIkController;
    protected override string CameraMode => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;

    public override void PostResolved()
    {
        base.PostResolved();
        canvasManager.AddListener<PauseDeactivateEvent>(_ => LoadPreference(), EventContextType.Scene);
    }

    public void Play(int vehicleId)
    {
        LoadPreference();
        Play<TankStatus, IComplexTankPresenter>(vehicleId, complexTankPresenterPrefab);
    }

    public override void ProcessUpdate()
    {
        if (ProcessInside()) Sound(Screech);
    }

    public override void ProcessFixedUpdate()
    {
        if (carVehicleParent is not { } tank || !HasVehicle) return;
        tank.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        ProcessMovement(tank);
        tank.FixedUpdateProcess(qualityManager.UseLowWheelUpdateEnabled());
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
        CountDistance(GameStatisticsType.DriveTank);
    }

    public override Vector3 GetPlayerVelocity() => isPlayerDead ? default : base.GetPlayerVelocity();

    public override void PlayerStepOnJumper(Vector3 force)
    {
        if (HasVehicle) VehicleBody.AddForce(force, ForceMode.VelocityChange);
    }

    /// <summary>The player's own shells do not damage the tank.</summary>
    public override void Hit(HitParams hitParams)
    {
        if (hitParams.OtherId != playerManager.GetPlayerID()) base.Hit(hitParams);
    }

    /// <summary>Blasts push the tank, but do no damage.</summary>
    public override void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (HasVehicle) VehicleBody.AddForceAt(explosionDirection * force * vehicleInfo!.ExplosionForceMultiplier, closestPoint, applyForceMode);
    }

    protected override void OnCheck() => Require(complexTankPresenterPrefab is not null && npcPresenterPrefab is not null);

    protected override void ThrowOutCrew(VehicleStatus status, IPhysicsVehiclePresenter presenter)
    {
        if (status is not TankStatus { NpcStatus: not null } tank) return;
        var crew = context.InjectDependenciesTo<GoToCarWithNpcDecorator>();
        crew.Play(tank, presenter, npcPresenterPrefab);
        crew.TeleportInside();
        soundManager.Stop(tank.EngineSoundID);
        tank.EngineSoundID = VehicleStatus.NoSound;
    }

    protected override void OnPlay()
    {
        base.OnPlay();
        playerWeaponManager.AddListener<PlayerShotEvent>(OnPlayerShoot, EventContextType.Scene);
        var tank = Car!;
        if (tank.CarSoundController is null && databaseManager.TryGetInfo<CarSound>(((CarInfo)tank.Info).CarSound, out var sound))
            tank.CarSoundController = new(vehicleTransform, soundManager, true, sound);
        tank.CarSoundController?.SetTarget(vehicleTransform);
        tank.CarSoundController?.SetPlayerMod(true, fast: false);
        tank.CarSoundController?.EngineStartup(fast: false);
    }

    protected override void Stop()
    {
        playerWeaponManager.RemoveListener<PlayerShotEvent>(OnPlayerShoot, EventContextType.Scene);
        base.Stop();
    }

    private void LoadPreference() => IsInputsAboutCamera = preferenceManager.LoadValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, false);

    private void ProcessMovement(CarVehicleParent tank)
    {
        if (vehicleMotorInWater || !IsObeyed)
        {
            tank.SetAccel(0, parking: false);
            // Its tracks would turn it on the spot for ever.
            tank.SetSteer(0);
            return;
        }
        var local = vehicleTransform.DirectionToLocal(GetMoveDirection());
        // Braked tracks would slide straight on, so a player who brakes into a bend takes the throttle away. Then he goes back.
        var onlyTurns = MathF.Abs(local.X) > SteersAt && (yAxis == 0 || local.Z < 0 && Speed > Rolling);
        tank.SetAccel(onlyTurns || MathF.Abs(Speed) >= speedLimit ? 0 : local.Z * MathF.Min(accInputLimit, 1), parking: false);
        tank.SetSteer(local.X);
    }

    /// <summary>The direction in which the player wants to go; zero without a key. On the spot the hull is steered as in a bend.</summary>
    private Vector3 GetMoveDirection()
    {
        var up = vehicleTransform.Up;
        var look = cameraManager.GetGameCameraForward();
        var forward = IsInputsAboutCamera ? Maths.Normalise(look - up * Vector3.Dot(look, up)) : vehicleTransform.Forward;
        var ahead = !IsInputsAboutCamera && xAxis != 0 && yAxis == 0 ? MinForwardInputToTurn : yAxis;
        return Maths.Normalise(forward * ahead + Vector3.Cross(up, forward) * xAxis);
    }

    /// <summary>The barrel jumps up after a shot.</summary>
    private void OnPlayerShoot(PlayerShotEventParametrs shot)
    {
        if (!HasVehicle) return;
        foreach (var gun in vehiclePresenterInstance.GetMainGuns())
            foreach (var muzzle in gun.FireTransforms) VehicleBody.AddTorque(-muzzle.Right * shot.RecoilForce, ForceMode.Impulse);
    }
}
