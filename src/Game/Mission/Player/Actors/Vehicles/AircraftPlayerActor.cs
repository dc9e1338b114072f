namespace Ostrel.Zelkor.Mission;

/// <summary>Flies planes. Who gets out stands beside the door at once, and in the air he falls.</summary>
public sealed class AircraftPlayerActor : DriverPlayerActor, IAircraftPlayerActor, IJumperReactableManager
{
    private const float MinPitch = 0.5f, MaxPitch = 1.2f;

    internal Template complexAircraftPresenterPrefab = null!;

    [Inject] private IAircraftView aircraftView = null!;
    [Inject] private IAircraftUIController aircraftUiController = null!;

    private AircraftVehicleParent? aircraftVehicleParent;
    private float throttle;
    private int soundID = VehicleStatus.NoSound;

    protected override IVehicleView VehicleView => aircraftView;
    protected override IVehicleInteractUIController InteractControls => aircraftUiController;
    protected override bool FallsOutOfWreck => true;

    public void Play(int vehicleId) => Play<AircraftStatus, IComplexAircraftPresenter>(vehicleId, complexAircraftPresenterPrefab);

    public override void ProcessUpdate()
    {
        if (!ProcessInside()) return;
        var force = aircraftVehicleParent!.EngineForce / MathF.Max(aircraftVehicleParent.GetMaxForce(), 0.01f);
        soundManager.SetParams(soundID, vehicleMotorInWater ? 0 : 1, Maths.Clamp(force, MinPitch, MaxPitch));
    }

    public override void ProcessFixedUpdate()
    {
        if (aircraftVehicleParent is not { } aircraft || !HasVehicle) return;
        aircraft.SetInput(vehicleMotorInWater || !IsObeyed ? default : new(xAxis, throttle, yAxis));
        aircraft.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        aircraft.FixedUpdateProcess(false);
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
        CountDistance(GameStatisticsType.DrivePlane);
    }

    public override bool IsCanShoot() => true;
    protected override Transform AimedAt => vehicleTransform;
    public override bool IsOnGround() => aircraftVehicleParent?.IsOnGround() == true;
    public override void LeaveVehicle() => SetupDefaultActor();

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        if (isForceTeleport) aircraftVehicleParent?.SetTeleportState(true);
        if (!base.TeleportPlayer(position, rotation, isForceTeleport)) return false;
        cameraManager.GetCurrentMode().ResetCameraToDefaultPosition();
        return true;
    }

    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (HasVehicle) VehicleBody.AddForce(force, ForceMode.VelocityChange);
    }

    protected override void OnCheck() => Require(complexAircraftPresenterPrefab is not null);

    protected override void OnPlay()
    {
        aircraftVehicleParent = ((IAircraftPresenter)vehiclePresenterInstance!).GetAircraftVehicle();
        aircraftVehicleParent.SetEulerAngles(Maths.ToEuler(vehicleStatus!.LastWorldRotation));
        UpdateStatsValues(default);
        soundID = vehicleStatus.EngineSoundID = soundManager.Play(((AircraftInfo)vehicleInfo!).EngineSound, vehicleTransform, 0);
        soundManager.SetParams(soundID, 1, 0);
    }

    protected override void Stop()
    {
        soundManager.Stop(soundID);
        soundID = VehicleStatus.NoSound;
        if (vehicleStatus is not null) vehicleStatus.EngineSoundID = VehicleStatus.NoSound;
        aircraftVehicleParent = null;
        base.Stop();
    }

    protected override void TakeKeys()
    {
        base.TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.VerticalHelicopter, UpdateYInput, true);
    }

    protected override void LeaveKeys()
    {
        base.LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalHelicopter, UpdateYInput);
        throttle = 0;
    }

    protected override void UpdateStatsValues(StatsRecalculateEventParametrs parametrs)
    {
        base.UpdateStatsValues(parametrs);
        if (HasVehicle) aircraftVehicleParent?.SetMoveValues(Maths.Lerp(vehicleInfo.MinSpeedLimit, vehicleInfo.MaxSpeedLimit, statsManager.GetStatValue(StatTypes.CarSpeed)));
    }

    private void UpdateYInput(float value) => throttle = value;
}
