namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives cars, motorbikes and bicycles. One hand stays free for a gun that is small enough, and a hard knock throws the
/// driver out.
/// </summary>
public sealed partial class CarPlayerActor : WheeledPlayerActor, ICarPlayerActor, IJumperReactableManager
{
    private const float MinBackOffSpeed = 0.5f, LongWay = 50;
    private const float screechVolumeModPositive = 0.25f, screechVolumeModNegative = 0.8f;

    /// <summary>
    /// In km/h. A faster car brakes before it drives backwards, and a slower one drives backwards at once. The limit is above 0, because a car that
    /// leans on a wall never stands quite still.
    /// </summary>
    internal const float StandingSpeed = 0.3f;

    /// <summary>When the brake key starts a slide.</summary>
    private const float
        FullSteering = 0.9f, // share of the steering from which on the player wants to slide
        SlidingSpeed = 25, // km/h below which he only brakes
        FastestSlide = 70; // km/h above which he has to brake first

    /// <summary>Seconds within which two keys count as pressed together.</summary>
    private const float AtOnce = 0.2f;

    private float steersFor, steersTo, brakesFor, slidesTo;

    /// <summary>Degrees between the car and its street beyond which the player wants to cross the street.</summary>
    private const float AlongStreet = 40;

    /// <summary>The car waits before it lines up with its street, so that the player can change lanes with taps of the key.</summary>
    private const float
        LanePause = 0.3f, // seconds
        LaneSpeed = 12; // metres a second from which on the pause is shorter

    /// <summary>Seconds after a corner in which the car is led to its own side of the street. Later the player may be overtaking.</summary>
    private const float AfterCorner = 3;

    private const float SecondsBetweenLooks = 0.1f;

    /// <summary>The car turns into the next street more slowly than round the corner, so that the player need not let go at the exact moment.</summary>
    private const float
        Corner = 0.5f, // radians that it must have turned round a corner
        BeforeStreet = 0.1f, // radians before the direction of the new street at which this begins
        BeyondStreet = 0.35f, // radians beyond it at which this ends
        ShareInStreet = 0.25f; // the share of the steering that is left in between

    private Vector3? street;
    private float streetTime, letGoFor, turned, turnsTo, cornerTime = float.NegativeInfinity;

    /// <summary>How the car drives backwards round a corner.</summary>
    private const float
        TurnsOutAt = 3.2f, // the speed at which it does so, in m/s
        TurnsRoundAt = 0.9f, // how fast it turns, in radians a second
        BacksOffFast = 6, // in m/s: a player who is faster than this is in haste, and is not slowed down
        LeastThrottle = 0.02f;

    /// <summary>The movement of wheel and pedal, depending on how far the key is pressed.</summary>
    internal Curve controlCurve = Curve.Linear((-1, -1), (1, 1));

    /// <summary>The sound of the horn.</summary>
    internal Func<CarInfo, string> horn = static _ => SoundType.None;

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
    private bool beaconLightChange;
    private int hornSound = VehicleStatus.NoSound;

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

    public bool IsEngineDrowned => vehicleMotorInWater && vehicleInfo is { DriveUnderWater: false };

    /// <summary>The speed of a jump, in m/s. It grows with the speed of the car, so a car that stands cannot jump.</summary>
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

        // On two wheels the player cannot lean in the air or when he drives backwards.
        var canLean = !IsTwoWheeler || car is { groundedWheels: > 0, reversing: false };
        car.SetAccel(IsObeyed && (!vehicleMotorInWater || vehicleInfo.DriveUnderWater) ? LimitedThrottle(yAxis) : 0,
            parking: speed > StandingSpeed && yAxis < 0);
        if (car.brakeInput > 0 && MathF.Abs(xAxis) > FullSteering) car.SetBrake(ThrottleToTurnOut(-speed / MsecToKmh, MathF.Abs(car.localAngularVel.Y)));
        var missing = FindStreet();
        car.SetSteer(xAxis * ShareOfTurn(missing));
        car.SetRoll(canLean ? xAxis : 0, vehicleStatus.PlayerCanUseRollAssist);
        car.SetPitch(canLean ? pitch : 0);
        if (!IsTwoWheeler && PullsHandbrake(speed)) car.LetTailGo();
        car.carPlayerActor_yAxis = yAxis;
        car.IsInPlayersHand = true;
        car.StreetTurn = MathF.Abs(missing) < AlongStreet * Maths.ToRadians
            ? missing * Maths.Clamp01((letGoFor - LanePause * MathF.Min(1, LaneSpeed / car.VelocityMagnitude)) * 2) : 0;
        Shown.GetBackLights().SetActivePart(car.ebrakeInput > 0 || car.localVelocity.Z > 0 && yAxis < 0);
        car.FixedUpdateProcess(false);
        CountWay(car.groundedWheels > 0);
        VehicleUtils.SetAimGuns(cameraManager, vehiclePresenterInstance, Time.Delta);
    }

    /// <summary>The angle to the direction of the street, in radians. The car turns the last few degrees by itself, for which keys are too coarse.</summary>
    private float FindStreet()
    {
        letGoFor = xAxis == 0 ? letGoFor + Clock.Step : 0;
        if (Time.Now - streetTime > SecondsBetweenLooks)
            (street, streetTime) = (trafficManager.GetStreet(vehicleTransform, ownSide: Time.Now - cornerTime < AfterCorner), Time.Now);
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
    /// Whether the player pulls the handbrake, which makes the tail slide. He does so by pressing back and aside at the same moment at town
    /// speed. If one key was held before, or the car is too fast, he only brakes for the corner; if it is slow, he wants to back off.
    /// Steering the other way ends the slide.
    /// </summary>
    private bool PullsHandbrake(float speed)
    {
        var side = MathF.Abs(xAxis) > FullSteering ? Maths.Sign(xAxis) : 0;
        (steersFor, steersTo) = (side == steersTo ? steersFor + Clock.Step : 0, side);
        // A car that is too fast for the slide will be slow enough soon, so the press is remembered.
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

    /// <summary>
    /// The throttle for driving backwards with the wheels turned. It is limited, so that the car turns round and does not cross
    /// the street into the next wall.
    /// </summary>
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

    /// <summary>Sounds the horn while the key is held. People before the car leap aside.</summary>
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
