namespace Ostrel.Zelkor.Content;

/// <summary>
/// A vehicle of the game. Each has a class of its own in this folder, with its look, its strength and its price. The
/// classes are found by reflection. Its driving is in <see cref="Tunings"/>, and its name in the texts.
/// </summary>
internal abstract class Design(string id)
{
    /// <summary>Explosions throw vehicles up to this mass in kilograms with full force. Heavier ones fly less far.</summary>
    protected const float ThrownFully = 4500;

    private static readonly VehicleDamageEffectParametrs damage = new()
    {
        // A vehicle smokes after a third of the damage. The smoke is black after two thirds, and near the end there is fire.
        DamageProcentToEffectCurve = Curve.Linear((0, 0), (0.34f, 0), (0.35f, 1), (0.64f, 1), (0.65f, 2), (0.84f, 2), (0.85f, 3), (1, 3)),
        EffectType = [VisualEffectType.None, VisualEffectType.VehicleLightSmoke, VisualEffectType.VehicleMediumSmoke, VisualEffectType.VehicleFireAndSmoke],
    };

    private static readonly Lazy<Design[]> all = new(static () => [.. typeof(Design).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Design)) && !type.IsAbstract)
        .Select(static type => (Design)Activator.CreateInstance(type)!).OrderBy(static design => design.Id, StringComparer.Ordinal)]);

    private Template? live, wreck;
    private VehicleInfo? info;

    public static IReadOnlyList<Design> All => all.Value;

    public string Id => id;
    public abstract Model Look { get; }
    public Template Live => live ??= new(id, Build);
    public Template Wreck => wreck ??= WreckKit.Of(id, Look);
    public VehicleInfo Info => info ??= Describe();

    /// <summary>The price, such as "60g" for 60 gems. A vehicle without a price is not for sale.</summary>
    protected virtual string Price => "";

    protected virtual int Level => 1;
    protected abstract int Health { get; }

    /// <summary>The paints of the vehicle. Without any it has the colours of its model.</summary>
    protected virtual string[] Colours => [];

    protected virtual Kindred Kin => Kindred.None;

    /// <summary>How people sit in the vehicle.</summary>
    protected virtual InVehicles.Manner Seating => InVehicles.Car;

    /// <summary>Adds everything to the topmost object of the vehicle's model.</summary>
    protected abstract void Build(SceneObject o);

    /// <summary>Makes the record, with the values that only this kind of vehicle has.</summary>
    protected abstract VehicleInfo MakeInfo();

    /// <summary>Does long work beforehand. Any thread may call it.</summary>
    public void Prepare()
    {
        _ = Outline.Of(Look);
        _ = Content.Wreck.Dented(Look);
        WreckKit.Prepare(Look);
    }

    private VehicleInfo Describe()
    {
        var made = MakeInfo();
        made.vehicleName = id;
        made.kindred = Kin;
        made.defaultHealth = Health;
        (made.model, made.destroyedModel, made.damageEffectParametrs) = (Live, Wreck, damage);
        (made.vehicleDimensions, made.ends) = (Look.Body, new(() => Outline.EndsOf(Look)));
        (made.gotoVehiclePlayerAnimator, made.inVehiclePlayerAnimator, made.defaultInVehicleNPCAnimator) = (Seating.GoTo, Seating.Inside, Seating.Crew);
        made.vehicleColors = [.. Colours];
        made.icon = Icons.Find(made.prototype switch
        {
            VehiclePrototype.Moto or VehiclePrototype.Bicycle => "bicycle",
            VehiclePrototype.Tank or VehiclePrototype.Mech => "tank",
            VehiclePrototype.Heli => "helicopter",
            VehiclePrototype.Aircraft => "plane",
            VehiclePrototype.Ship => "boat",
            _ => "car",
        });
        made.shopModel = ShownModel.Parked(Look);
        return made.Sold(Price, Level, Price == "" ? ShopCategory.UnsaleableVehicle : ShopCategory.SaleableVehicle);
    }
}

/// <summary>A vehicle on four wheels.</summary>
internal abstract class CarDesign(string id) : Design(id)
{
    protected DrivingTuning Tuning => Tunings.Of(Id);
    protected virtual VehiclePrototype Kind => VehiclePrototype.Car;
    protected virtual int Seats => 2;

    /// <summary>The corners of the ramp at the back of the vehicle, if it has one.</summary>
    protected virtual Vector3[]? Slope => null;

    /// <summary>The paint that the vehicle has in the shop.</summary>
    protected virtual string Coat => "Cheer";

    protected override string[] Colours =>
        [Coat, .. ((string[])["Cheer", "Warm", "Nature", "Tranquil", "Wisdom", "Exciting", "Secure"]).Where(other => other != Coat)];

    protected override void Build(SceneObject o)
    {
        var kit = new VehicleKit(o, Look) { Slope = Slope };
        var helper = kit.Fill(o.Add(new CarModelHelper()), Seats);
        helper.BackLights = kit.MakeBrakeLights();
        kit.MakeHeadLamps();
        helper.WayPointDetector = o.Add("Way point").At(0, 0.3f, Look.Body.Z * 0.3f).Transform;
        helper.Vehicle = o.AddDriving(kit.View, Look, Tuning);
    }

    protected override VehicleInfo MakeInfo() => Fill(new CarInfo());

    protected T Fill<T>(T car) where T : CarInfo
    {
        var (tuning, size) = (Tuning, Look.Body);
        car.prototype = Kind;
        car.preferedBehaviourType = (Kin, Kind) switch
        {
            (Kindred.None, VehiclePrototype.Transformer) => CarBehaviourType.Transformer,
            (Kindred.None, _) => CarBehaviourType.CowardCar,
            (_, VehiclePrototype.Transformer) => CarBehaviourType.PoliceTransformer,
            (_, VehiclePrototype.Tank) => CarBehaviourType.PoliceTank,
            _ => CarBehaviourType.PoliceCar,
        };
        // A closed car stops half of the shots at its driver.
        car.DamagePlayerByProbability = Kind == VehiclePrototype.Car;
        // The thin tyres of a bicycle slip without a scream.
        car.BrakeSound = Kind == VehiclePrototype.Bicycle ? SoundType.None : SoundType.CarBrake;
        car.mass = tuning.Mass;
        car.explosionForceMultiplier = MathF.Min(1, ThrownFully / tuning.Mass);
        (car.MinSpeedLimit, car.MaxSpeedLimit) = (tuning.TopSpeed, tuning.TopSpeedWithSkill);
        (car.IsAbleToJump, car.JumpForce) = (tuning.Jump > 0, tuning.Jump);
        car.carSound = tuning.Sound;
        car.TrafficEngineSound = EngineVoices.All.entities.First(voice => voice.GetName() == tuning.Sound).trafficSound;
        car.dropRagdollWithTagImpulseThreshold = 0;
        car.dropRagdollNPCIfDie = false;

        // The sensors for other cars begin just outside the body.
        float half = size.X / 2, ahead = size.Z / 2, high = size.Y / 2;
        (car.FullStopForwardSensorOffset, car.FullStopForwardSensorHalfExtends) = (new(0, high, ahead + 1.6f), new(half * 0.95f, high * 0.6f, 1.4f));
        (car.DecelerationForwardSensorOffset, car.DecelerationForwardSensorHalfExtends) = (new(0, high, ahead + 5.6f), new(half, high * 0.6f, 5.4f));
        (car.FullStopLeftSensorOffset, car.FullStopLeftSensorHalfExtends) = (new(-half - 0.7f, high, ahead + 1), new(0.6f, high * 0.6f, 0.8f));
        (car.FullStopRightSensorOffset, car.FullStopRightSensorHalfExtends) = (new(half + 0.7f, high, ahead + 1), new(0.6f, high * 0.6f, 0.8f));
        car.RearOffset = MathF.Abs(Look.Marked("wheel rear").Select(static wheel => wheel.At.Z).DefaultIfEmpty(-size.Z * 0.3f).First());
        car.Compression = 0.6f;
        return car;
    }
}
