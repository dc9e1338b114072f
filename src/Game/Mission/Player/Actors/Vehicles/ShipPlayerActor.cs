namespace Ostrel.Zelkor.Mission;

/// <summary>Drives boats.</summary>
public sealed class ShipPlayerActor : DriverPlayerActor, IShipPlayerActor, IJumperReactableManager
{
    private const float MinPitch = 0.5f, MaxPitch = 1.2f;

    internal Template complexShipPresenterPrefab = null!;

    [Inject] private ICarView carView = null!;
    [Inject] private ICarUIController carUIController = null!;

    private readonly HumanoidInVehicleIKController vehicleIkController = new();
    private ShipVehicleParent? shipVehicleParent;
    private int soundID = VehicleStatus.NoSound;

    protected override IVehicleView VehicleView => carView;
    protected override IVehicleInteractUIController InteractControls => carUIController;
    protected override HumanoidInVehicleIKController SeatControl => vehicleIkController;
    protected override bool FallsOutOfWreck => true;
    protected override Vector3 MotorPosition => shipVehicleParent!.GetMotorPosition();

    public void Play(int vehicleId) => Play<ShipStatus, IComplexShipPresenter>(vehicleId, complexShipPresenterPrefab);

    public override void ProcessUpdate()
    {
        if (!ProcessInside()) return;
        soundManager.SetPitch(soundID, Maths.Clamp(shipVehicleParent!.EngineForceRate, MinPitch, MaxPitch));
    }

    public override void ProcessFixedUpdate()
    {
        if (shipVehicleParent is not { } ship || !HasVehicle) return;
        ship.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        ship.SetInput(IsObeyed ? new(xAxis, yAxis) : default);
        ship.SetAccel(IsObeyed && vehicleMotorInWater ? LimitedThrottle(yAxis) : 0, parking: Speed > 0 && yAxis < 0);
        ship.FixedUpdateProcess(false);
    }

    public override bool IsCanShoot() => true;
    public override bool IsCanRegenBreath() => true;
    public override bool IsOnGround() => shipVehicleParent?.IsOnGround() == true;

    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (HasVehicle) VehicleBody.AddForce(force, ForceMode.VelocityChange);
    }

    protected override void OnCheck() => Require(complexShipPresenterPrefab is not null);

    protected override void OnPlay()
    {
        carUIController.SetVehicleControlPanel(VehiclePrototype.Ship);
        carView.SetHaveBeaconLight(false);
        shipVehicleParent = ((IShipPresenter)vehiclePresenterInstance!).GetShipVehicle();
        shipVehicleParent.SetEulerAngles(Maths.ToEuler(vehicleStatus!.LastWorldRotation));
        shipVehicleParent.SetupVehicle(VehicleBody);
        UpdateStatsValues(default);
        soundID = vehicleStatus.EngineSoundID = soundManager.Play(((ShipInfo)vehicleInfo!).EngineSound, vehicleTransform, 0);
        soundManager.SetParams(soundID, 1, 0);
    }

    protected override void Stop()
    {
        soundManager.Stop(soundID);
        soundID = VehicleStatus.NoSound;
        if (vehicleStatus is not null) vehicleStatus.EngineSoundID = VehicleStatus.NoSound;
        shipVehicleParent = null;
        base.Stop();
    }

    protected override void UpdateStatsValues(StatsRecalculateEventParametrs parametrs)
    {
        base.UpdateStatsValues(parametrs);
        if (HasVehicle && shipVehicleParent is not null)
            shipVehicleParent.SetMoveValues(Maths.Lerp(vehicleInfo.MinSpeedLimit, vehicleInfo.MaxSpeedLimit, statsManager.GetStatValue(StatTypes.CarSpeed)));
    }
}
