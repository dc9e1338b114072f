/*
 * Carries the player's input to the physics of a wheeled vehicle and reports the drive to sound,
 * lights, statistics and screen. The handlers for steering, pedal and lean only store values,
 * which ProcessFixedUpdate passes to the car before it advances the car and counts the way.
 * ProcessUpdate handles sound, aim and beacon once a frame. OnPlay connects the helpers, and Stop
 * disconnects weapon, GPS and effects before the base class finishes. A crash or a death can end
 * the drive between two updates, so both first check that there is still something to drive.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives cars, motorbikes and bicycles. One hand stays free for a gun that is small enough, and a hard knock throws the
/// driver out.
/// </summary>
public sealed partial class CarPlayerActor : WheeledPlayerActor, ICarPlayerActor, IJumperReactableManager
{
    /// <summary>
    /// Speeds between -0.5 and 0 do not count as backing off, so a car that barely rolls does not
    /// switch the driver's pose. LongWay is the distance in metres after which the way is reported.
    /// </summary>
    private const float MinBackOffSpeed = 0.5f, LongWay = 50;
    private const float screechVolumeModPositive = 0.25f, screechVolumeModNegative = 0.8f;

    /// <summary>The movement of wheel and pedal, depending on how far the key is pressed.</summary>
    internal Curve controlCurve = Curve.Linear((-1, -1), (1, 1));

    /// <summary>The layers of people, who may stand in the way.</summary>
    internal LayerMask sourceLayers;

    [Inject] private ICarView carView = null!;
    [Inject] private ICarUIController carUIController = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private IVehicleEffectManager vehicleEffectManager = null!;

    private readonly HumanoidInVehicleIKController vehicleIkController = new();
    private readonly JumpAsideVehicleController jumpAsideVehicleController = new();
    private float pitch;
    /// <summary>
    /// True once the beacon key has been released, so that the next press counts.
    /// </summary>
    private bool beaconLightChange;

    /// <summary>Metres driven since the last report.</summary>
    private float wayInThisCar;

    protected override IVehicleView VehicleView => carView;
    protected override IVehicleInteractUIController InteractControls => carUIController;
    protected override HumanoidInVehicleIKController SeatControl => vehicleIkController;
    protected override float DamagePerSpeed => 1;

    private ICarPresenter Shown => (ICarPresenter)vehiclePresenterInstance!;
    private bool IsTwoWheeler => GetVehiclePrototype() is VehiclePrototype.Moto or VehiclePrototype.Bicycle;

    public override void PostResolved()
    {
        base.PostResolved();
        jumpAsideVehicleController.SetLayerMask(sourceLayers);
    }

    /// <summary>
    /// False without a vehicle, because the pattern does not match null.
    /// </summary>
    public bool IsEngineDrowned => vehicleMotorInWater && vehicleInfo is { DriveUnderWater: false };

    /// <summary>The speed of a jump, in m/s. It grows with the speed of the car, so a car that stands cannot jump.</summary>
    public float JumpSpeed => HasVehicle && vehicleInfo.IsAbleToJump ? vehicleInfo.JumpForce * carVehicleParent!.VelocityMagnitude : 0;

    public void Play(CarStatus status, IComplexCarPresenter presenter) => base.Play(status, presenter);

    public override void ProcessUpdate()
    {
        if (!ProcessInside()) return;
        // The product is negative when the pedal works against the movement: speed 10 with pedal
        // -1 gives -10 and so the louder 0.8. Standing still gives 0 and the quieter 0.25.
        Sound(Speed * yAxis >= 0 ? screechVolumeModPositive : screechVolumeModNegative);
        Aim();
        jumpAsideVehicleController.ProcessUpdate();
        ProcessBeacon();
    }

    public override void ProcessFixedUpdate()
    {
        if (carVehicleParent is not { } car || !HasVehicle) return;
        // This only ever switches the assist on. A car that tips over later keeps it, while one
        // that was entered upside down gets it after it has first been upright.
        if (car.upDot > 0) vehicleStatus.PlayerCanUseRollAssist = true;
        car.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        var (speed, animator) = (Speed, playerPresenter!.GetAnimator());
        animator.Set(VehicleUtils.BackOffHash, speed < -MinBackOffSpeed);
        if (IsTwoWheeler) vehicleIkController.FreeLegs(speed < -MinBackOffSpeed);

        // On two wheels the player cannot lean in the air or when he drives backwards.
        var canLean = !IsTwoWheeler || car is { groundedWheels: > 0, reversing: false };
        // A drowned motor or disobeyed controls give no throttle, but the step still runs and the
        // car rolls on. Parking means pulling the pedal back while still rolling forwards.
        car.SetAccel(IsObeyed && (!vehicleMotorInWater || vehicleInfo.DriveUnderWater) ? LimitedThrottle(yAxis) : 0,
            parking: speed > 0 && yAxis < 0);
        car.SetSteer(xAxis);
        // Cars pass this test in the air too, so their roll and pitch keep working there. A
        // two-wheeler gets 0 for both once no wheel touches the ground.
        car.SetRoll(canLean ? xAxis : 0, vehicleStatus.PlayerCanUseRollAssist);
        car.SetPitch(canLean ? pitch : 0);
        car.carPlayerActor_yAxis = yAxis;
        car.IsInPlayersHand = true;
        Shown.GetBackLights().SetActivePart(car.ebrakeInput > 0 || car.localVelocity.Z > 0 && yAxis < 0);
        car.FixedUpdateProcess(false);
        CountWay(car.groundedWheels > 0);
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
    }

    /// <summary>
    /// Gives the middle of the driver's hit cylinder relative to the body: a height of 1.2 adds 0.6
    /// above the seat point. Without a vehicle or a seat point the offset is zero.
    /// </summary>
    public override Vector3 GetNPCTargetOffset() => HasVehicle && Seat.GetDamageCheckSitPosition() is { } place
        ? place.Position + Vector3.UnitY * (Seat.GetDamageCheckCylinderHeight() / 2) - Body.Position
        : default;

    public override bool IsCanShoot() => HasVehicle && (base.IsCanShoot() || inventoryManager.GetCurrentWeapon()?.CanShootFromCar == true);

    protected override void OnPlay()
    {
        base.OnPlay();
        var (status, presenter) = (Car!, Shown);
        // Sets the starting value anew for each drive; ProcessFixedUpdate can later only raise it.
        status.PlayerCanUseRollAssist = vehicleTransform.Up.Y > 0;
        carUIController.SetVehicleControlPanel(status.Info.Prototype);
        jumpAsideVehicleController.Setup(universalDialer, status, VehicleBody, vehicleTransform);
        vehicleEffectManager.AddEffectCreator(presenter, EffectPriority.Player);
        gpsManager.SetActiveGps(true);
        TakeWeapon();
        // The last drive may have ended with the key held down, and then the first press here
        // would be ignored.
        beaconLightChange = true;
        presenter.SetEnableBeaconLight(status.BeaconLightEnable);
        carView.SetHaveBeaconLight(presenter.IsHaveBeaconLight());
        carView.SetEnableBeaconLight(status.BeaconLightEnable);
        status.CarSoundController?.SetTarget(vehicleTransform);
        status.CarSoundController?.SetPlayerMod(true, fast: false);
        status.CarSoundController?.EngineStartup(fast: false);
    }

    protected override void OnDestroyed()
    {
        // DestroyVehicle calls this before PutAway, while Shown is still the car that was driven.
        // The removal in Stop happens only if there is a vehicle.
        vehicleEffectManager.RemoveEffectCreator(Shown);
        base.OnDestroyed();
    }

    protected override void Stop()
    {
        if (HasVehicle) vehicleEffectManager.RemoveEffectCreator(Shown);
        // Sends what is left below the reporting distance, or short drives would be lost. It also
        // sets the count to 0, so the next car does not inherit these metres.
        if (wayInThisCar > 0) CountFavourite();
        gpsManager.SetActiveGps(false);
        LeaveWeapon();
        base.Stop();
    }

    protected override void TakeKeys()
    {
        base.TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.Lean, UpdatePitch, false);
        inputManager.SubscribeToInputEvent(InputType.VehicleJump, VehicleJump, false);
        inputManager.SubscribeToInputEvent(InputType.Shoot, UpdateAim, false);
        inputManager.SubscribeToInputEvent(InputType.VehicleBeaconLights, BeaconLight, false);
    }

    protected override void LeaveKeys()
    {
        base.LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.Lean, UpdatePitch);
        inputManager.UnsubscribeFromInputEvent(InputType.VehicleJump, VehicleJump);
        inputManager.UnsubscribeFromInputEvent(InputType.Shoot, UpdateAim);
        inputManager.UnsubscribeFromInputEvent(InputType.VehicleBeaconLights, BeaconLight);
        // No release of the key arrives after unsubscribing, so an old lean would otherwise stay
        // in force.
        pitch = 0;
    }

    protected override void UpdateXInput(float value) => xAxis = controlCurve[value];
    /// <summary>
    /// The limit applies before the curve: with a limit of 0.6 a full press enters the curve as
    /// 0.6.
    /// </summary>
    protected override void UprateYInput(float value) => yAxis = controlCurve[Maths.Clamp(value, -accInputLimit, accInputLimit)];

    private void UpdatePitch(float value) => pitch = value;

    private void VehicleJump(float value)
    {
        // Releasing the key sends no jump, and a half press gives half the speed. The push is a
        // change of velocity, so the car's mass does not matter.
        if (value > 0 && HasVehicle && IsOnGround()) ApplyJumperForce(vehicleStatus.VehicleID, Vector3.UnitY * (JumpSpeed * value));
    }

    private void BeaconLight(float value)
    {
        var isPressed = value > 0 && beaconLightChange;
        // This is updated before the early return, so a held key switches only once. The values 1,
        // 1, 0, 1 switch at the first and the last.
        beaconLightChange = value <= 0;
        if (!isPressed || Car is not { } status) return;
        status.BeaconLightEnable = !status.BeaconLightEnable;
        carView.SetEnableBeaconLight(status.BeaconLightEnable);
        Shown.SetEnableBeaconLight(status.BeaconLightEnable);
    }

    private void ProcessBeacon()
    {
        if (Shown.GetVehicleBeaconLights() is not { } beacon) return;
        var isInWater = waterManager.IsInWater(beacon.Transform.Position);
        // Only a change goes further, and then both presenter and status are told, so that they
        // agree.
        if (isInWater == Shown.IsBeaconLightInWater()) return;
        Shown.SetBeaconLightInWater(isInWater);
        Car!.SetBeaconLightInWater(isInWater);
    }

    private void CountFavourite()
    {
        gameStatisticsManager.SendEventWithID(GameStatisticsType.FavoriteCar, vehicleInfo!.GetName(), wayInThisCar);
        wayInThisCar = 0;
    }

    private void CountWay(bool isGrounded)
    {
        // This runs for every kind of vehicle, so a bicycle counts towards Driving although the
        // switch has no case for it.
        var way = CountDistance(GameStatisticsType.Driving);
        switch (GetVehiclePrototype())
        {
            case VehiclePrototype.Car:
                gameStatisticsManager.SendSimpleEvent(isGrounded ? GameStatisticsType.DriveCar : GameStatisticsType.FlyInCar, way);
                // Metres in the air count here too. With steps of 0.5 the sum is sent at 50.5, not
                // at 50, and it is sent whole, so nothing over the limit is lost.
                wayInThisCar += way;
                if (wayInThisCar > LongWay) CountFavourite();
                break;
            case VehiclePrototype.Moto:
                gameStatisticsManager.SendSimpleEvent(isGrounded ? GameStatisticsType.DriveMoto : GameStatisticsType.FlyInMoto, way);
                break;
        }
    }
}
