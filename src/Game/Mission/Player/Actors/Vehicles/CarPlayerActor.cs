namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives cars, motorbikes and bicycles. One hand stays free for a gun that is small enough, and a hard knock throws the
/// driver out.
/// </summary>
public sealed partial class CarPlayerActor : WheeledPlayerActor, ICarPlayerActor, IExplodableManager, IJumperReactableManager
{
    private const float MinBackOffSpeed = 0.5f, LongWay = 50;
    private const float screechVolumeModPositive = 0.25f, screechVolumeModNegative = 0.8f;

    /// <summary>In km/h. A car that leans on a wall is never quite still, and would brake for half a second before it backs off.</summary>
    internal const float StandingSpeed = 0.3f;

    /// <summary>When a key for the brake means a slide.</summary>
    private const float
        FullSteering = 0.9f, // share of the steering from which on he means to slide
        SlidingSpeed = 25, // km/h below which he only brakes
        FastestSlide = 70; // km/h above which he has to brake first

    /// <summary>Seconds between two keys that are pressed together.</summary>
    private const float AtOnce = 0.2f;

    private float steersFor, steersTo, brakesFor, slidesTo;

    /// <summary>Degrees from the way of his street. Beyond them he means to cross it.</summary>
    private const float AlongStreet = 40;

    /// <summary>In seconds, and from which speed on it is shorter, in m/s. With a tap one changes lanes, before that ends.</summary>
    private const float LanePause = 0.3f, LaneSpeed = 12;

    /// <summary>Seconds after a corner in which he wants to get to his own side. Later he may be overtaking.</summary>
    private const float AfterCorner = 3;

    private const float SecondsBetweenLooks = 0.1f;

    /// <summary>In radians. He turns into the next street more slowly than into a corner, so that he need not let go in the right moment.</summary>
    private const float
        Corner = 0.5f, // by which he has steered round a corner
        BeforeStreet = 0.1f, // before his new street where that begins
        BeyondStreet = 0.35f, // beyond it where that ends
        ShareInStreet = 0.25f; // of the steering that is left in between

    private Vector3? street;
    private float streetTime, letGoFor, turned, turnsTo, cornerTime = float.NegativeInfinity;

    /// <summary>How he backs out round a corner.</summary>
    private const float
        TurnsOutAt = 3.2f, // in m/s
        TurnsRoundAt = 0.9f, // in radians a second
        BacksOffFast = 6, // in m/s: from here on he is in haste
        LeastThrottle = 0.02f;

    /// <summary>From how far a key is pressed to how far wheel and pedal go.</summary>
    internal Curve controlCurve = Curve.Linear((-1, -1), (1, 1));

    /// <summary>What one hears as long as the player holds the horn.</summary>
    internal Func<CarInfo, string> horn = static _ => SoundType.None;

    /// <summary>Where people can be found who stand in the way.</summary>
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
    private bool beaconLightChange;
    private int hornSound = VehicleStatus.NoSound;

    /// <summary>Metres since they were last told.</summary>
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

    public bool IsEngineDrowned => vehicleMotorInWater && vehicleInfo is { DriveUnderWater: false };

    /// <summary>The faster, the higher. From standing there is no jump.</summary>
    public float JumpSpeed => HasVehicle && vehicleInfo.IsAbleToJump ? vehicleInfo.JumpForce * carVehicleParent!.VelocityMagnitude : 0;

    public void Play(CarStatus status, IComplexCarPresenter presenter) => base.Play(status, presenter);

    public override void ProcessUpdate()
    {
        if (!ProcessInside()) return;
        Sound(Speed * yAxis >= 0 ? screechVolumeModPositive : screechVolumeModNegative);
        Aim();
        jumpAsideVehicleController.ProcessUpdate();
        ProcessBeacon();
    }

    public override void ProcessFixedUpdate()
    {
        if (carVehicleParent is not { } car || !HasVehicle) return;
        if (car.upDot > 0) vehicleStatus.PlayerCanUseRollAssist = true;
        car.VehicleEnv = vehicleMotorInWater ? VehicleEnvironment.Water : VehicleEnvironment.None;
        var (speed, animator) = (Speed, playerPresenter!.GetAnimator());
        animator.Set(VehicleUtils.BackOffHash, speed < -MinBackOffSpeed);
        if (IsTwoWheeler) vehicleIkController.FreeLegs(speed < -MinBackOffSpeed);

        // On two wheels he cannot lean in the air or backwards.
        var canLean = !IsTwoWheeler || car is { groundedWheels: > 0, reversing: false };
        car.SetAccel(IsObeyed && (!vehicleMotorInWater || vehicleInfo.DriveUnderWater) ? LimitedThrottle(yAxis) : 0, parking: speed > StandingSpeed && yAxis < 0);
        if (car.brakeInput > 0 && MathF.Abs(xAxis) > FullSteering) car.SetBrake(ThrottleToTurnOut(-speed / MsecToKmh, MathF.Abs(car.localAngularVel.Y)));
        var missing = FindStreet();
        car.SetSteer(xAxis * ShareOfTurn(missing));
        car.SetRoll(canLean ? xAxis : 0, vehicleStatus.PlayerCanUseRollAssist);
        car.SetPitch(canLean ? pitch : 0);
        if (!IsTwoWheeler && PullsHandbrake(speed)) car.LetTailGo();
        car.carPlayerActor_yAxis = yAxis;
        car.IsInPlayersHand = true;
        car.StreetTurn = MathF.Abs(missing) < AlongStreet * Maths.ToRadians ? missing * Maths.Clamp01((letGoFor - LanePause * MathF.Min(1, LaneSpeed / car.VelocityMagnitude)) * 2) : 0;
        Shown.GetBackLights().SetActivePart(car.ebrakeInput > 0 || car.localVelocity.Z > 0 && yAxis < 0);
        car.FixedUpdateProcess(false);
        CountWay(car.groundedWheels > 0);
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
    }

    /// <summary>What is missing until he drives along his street, in radians. Keys are too coarse for the last few degrees.</summary>
    private float FindStreet()
    {
        letGoFor = xAxis == 0 ? letGoFor + Clock.Step : 0;
        if (Time.Now - streetTime > SecondsBetweenLooks) (street, streetTime) = (trafficManager.GetStreet(vehicleTransform, ownSide: Time.Now - cornerTime < AfterCorner), Time.Now);
        return street is { } way ? Maths.SignedAngle(vehicleTransform.Forward with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY) * Maths.ToRadians : 0;
    }

    private float ShareOfTurn(float missing)
    {
        (turned, turnsTo) = (xAxis * turnsTo > 0 ? turned + carVehicleParent!.localAngularVel.Y * Clock.Step : 0, xAxis);
        if (MathF.Abs(turned) < Corner) return 1;
        cornerTime = Time.Now;
        return street is not null && missing * Maths.Sign(turned) is > -BeyondStreet and < BeforeStreet ? ShareInStreet : 1;
    }

    /// <summary>
    /// Back and aside pull it together, in town: the tail comes round. If he already brakes or steers when he does the other as well, or is faster,
    /// he only wants to get round the corner. If he is slow he wants to back out of it. If he steers against the slide he has let go of it.
    /// </summary>
    private bool PullsHandbrake(float speed)
    {
        var side = MathF.Abs(xAxis) > FullSteering ? Maths.Sign(xAxis) : 0;
        (steersFor, steersTo) = (side == steersTo ? steersFor + Clock.Step : 0, side);
        // If he was too fast for it, he slows down soon.
        brakesFor = yAxis >= 0 ? 0 : speed > FastestSlide ? AtOnce : brakesFor + Clock.Step;
        if (side == 0 || yAxis >= 0) slidesTo = 0;
        else if (speed > SteadyHands.OnlyStops * MsecToKmh && MathF.Max(steersFor, brakesFor) < AtOnce) slidesTo = side;
        return slidesTo != 0 && slidesTo == side && speed > SlidingSpeed;
    }

    public override Vector3 GetNPCTargetOffset() => HasVehicle && Seat.GetDamageCheckSitPosition() is { } place
        ? place.Position + Vector3.UnitY * (Seat.GetDamageCheckCylinderHeight() / 2) - Body.Position
        : default;

    public override bool IsCanShoot() => HasVehicle && (base.IsCanShoot() || inventoryManager.GetCurrentWeapon()?.CanShootFromCar == true);

    protected override void OnPlay()
    {
        base.OnPlay();
        var (status, presenter) = (Car!, Shown);
        status.PlayerCanUseRollAssist = vehicleTransform.Up.Y > 0;
        carUIController.SetVehicleControlPanel(status.Info.Prototype);
        jumpAsideVehicleController.Setup(universalDialer, status, VehicleBody, vehicleTransform);
        vehicleEffectManager.AddEffectCreator(presenter, EffectPriority.Player);
        gpsManager.SetActiveGps(true);
        TakeWeapon();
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
        vehicleEffectManager.RemoveEffectCreator(Shown);
        base.OnDestroyed();
    }

    protected override void Stop()
    {
        if (HasVehicle) vehicleEffectManager.RemoveEffectCreator(Shown);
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
        inputManager.SubscribeToInputEvent(InputType.Horn, Honk, false);
    }

    protected override void LeaveKeys()
    {
        base.LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.Lean, UpdatePitch);
        inputManager.UnsubscribeFromInputEvent(InputType.VehicleJump, VehicleJump);
        inputManager.UnsubscribeFromInputEvent(InputType.Shoot, UpdateAim);
        inputManager.UnsubscribeFromInputEvent(InputType.VehicleBeaconLights, BeaconLight);
        inputManager.UnsubscribeFromInputEvent(InputType.Horn, Honk);
        Honk(0);
        pitch = 0;
    }

    protected override void UpdateXInput(float value) => xAxis = controlCurve[value];
    protected override void UprateYInput(float value) => yAxis = controlCurve[Maths.Clamp(value, -accInputLimit, accInputLimit)];

    /// <summary>Backwards with the wheels turned he wants to get round, and not across the street into the next wall.</summary>
    private static float ThrottleToTurnOut(float pace, float turn) =>
        pace > BacksOffFast ? 1 : Maths.Clamp(5 - 4 * MathF.Max(pace / TurnsOutAt, turn / TurnsRoundAt), LeastThrottle, 1);

    private void UpdatePitch(float value) => pitch = value;

    private void VehicleJump(float value)
    {
        if (value > 0 && HasVehicle && IsOnGround()) ApplyJumperForce(vehicleStatus.VehicleID, Vector3.UnitY * (JumpSpeed * value));
    }

    private void BeaconLight(float value)
    {
        var isPressed = value > 0 && beaconLightChange;
        beaconLightChange = value <= 0;
        if (!isPressed || Car is not { } status) return;
        status.BeaconLightEnable = !status.BeaconLightEnable;
        carView.SetEnableBeaconLight(status.BeaconLightEnable);
        Shown.SetEnableBeaconLight(status.BeaconLightEnable);
    }

    /// <summary>It sounds as long as it is held, and whoever stands before the car leaps aside.</summary>
    private void Honk(float value)
    {
        soundManager.Stop(hornSound);
        hornSound = value > 0 && Car is { } status ? soundManager.Play(horn((CarInfo)status.Info), vehicleTransform, 0) : VehicleStatus.NoSound;
        jumpAsideVehicleController.IsLoud = hornSound != VehicleStatus.NoSound;
        if (jumpAsideVehicleController.IsLoud) jumpAsideVehicleController.ClearJumpedIds();
    }

    private void ProcessBeacon()
    {
        if (Shown.GetVehicleBeaconLights() is not { } beacon) return;
        var isInWater = waterManager.IsInWater(beacon.Transform.Position);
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
        var way = CountDistance(GameStatisticsType.Driving);
        switch (GetVehiclePrototype())
        {
            case VehiclePrototype.Car:
                gameStatisticsManager.SendSimpleEvent(isGrounded ? GameStatisticsType.DriveCar : GameStatisticsType.FlyInCar, way);
                wayInThisCar += way;
                if (wayInThisCar > LongWay) CountFavourite();
                break;
            case VehiclePrototype.Moto:
                gameStatisticsManager.SendSimpleEvent(isGrounded ? GameStatisticsType.DriveMoto : GameStatisticsType.FlyInMoto, way);
                break;
        }
    }
}
