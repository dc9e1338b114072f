/*
 * Turns the player's keys into throttle and steering for a ShipVehicleParent, which OnPlay takes
 * from the presenter and sets up with the vehicle's body. ProcessFixedUpdate hands over the input
 * and then steps the ship, while ProcessUpdate fits the engine sound to the engine's force. Stop
 * drops the reference, and the fixed update does nothing until the next OnPlay.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Drives boats.</summary>
public sealed class ShipPlayerActor : DriverPlayerActor, IShipPlayerActor, IJumperReactableManager
{
    internal Template complexShipPresenterPrefab = null!;

    [Inject] private ICarView carView = null!;
    [Inject] private ICarUIController carUIController = null!;

    private readonly HumanoidInVehicleIKController vehicleIkController = new();
    private ShipVehicleParent? shipVehicleParent;

    protected override IVehicleView VehicleView => carView;
    protected override IVehicleInteractUIController InteractControls => carUIController;
    protected override HumanoidInVehicleIKController SeatControl => vehicleIkController;
    protected override bool FallsOutOfWreck => true;
    protected override Vector3 MotorPosition => shipVehicleParent!.GetMotorPosition();
    protected override bool IsWaterproof => true;

    public void Play(int vehicleId) => Play<ShipStatus, IComplexShipPresenter>(vehicleId, complexShipPresenterPrefab);

    public override void ProcessUpdate()
    {
        if (ProcessInside()) SoundEngine(1, shipVehicleParent!.EngineForceRate);
    }

    public override void ProcessFixedUpdate()
    {
        if (shipVehicleParent is not { } ship || !HasVehicle) return;
        ship.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        ship.SetInput(IsObeyed ? new(xAxis, yAxis) : default);
        // The throttle works only while the motor is in the water. Back key and brake go together
        // only while the ship still moves ahead: at speed 5 with yAxis -1 parking is true, and
        // from speed 0 on it is false, so the ship can go astern.
        ship.SetAccel(IsObeyed && vehicleMotorInWater ? LimitedThrottle(yAxis) : 0, parking: Speed > 0 && yAxis < 0);
        ship.FixedUpdateProcess(false);
    }

    public override bool IsCanShoot() => true;
    public override bool IsCanRegenBreath() => true;
    /// <summary>
    /// False without a ship.
    /// </summary>
    public override bool IsOnGround() => shipVehicleParent?.IsOnGround() == true;

    protected override void OnCheck() => Require(complexShipPresenterPrefab is not null);

    protected override void OnPlay()
    {
        carUIController.SetVehicleControlPanel(VehiclePrototype.Ship);
        carView.SetHaveBeaconLight(false);
        shipVehicleParent = ((IShipPresenter)vehiclePresenterInstance!).GetShipVehicle();
        shipVehicleParent.SetEulerAngles(Maths.ToEuler(vehicleStatus!.LastWorldRotation));
        shipVehicleParent.SetupVehicle(VehicleBody);
        // Needs shipVehicleParent, so it comes after the assignment; otherwise the speed limit
        // would not reach the ship.
        UpdateStatsValues(default);
        StartEngineSound(((ShipInfo)vehicleInfo!).EngineSound);
    }

    protected override void Stop()
    {
        shipVehicleParent = null;
        base.Stop();
    }

    protected override void UpdateStatsValues(StatsRecalculateEventParametrs parametrs)
    {
        base.UpdateStatsValues(parametrs);
        if (HasVehicle) shipVehicleParent?.SetMoveValues(speedLimit);
    }
}
