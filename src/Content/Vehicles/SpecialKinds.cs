/*
 * Holds the base classes for vehicles that are not ordinary cars. A design does its work in two
 * methods: Build puts helper, driving parts and guns on the scene object, and MakeInfo gives the
 * data that describe the vehicle. Bikes and transformers keep the Build of CarDesign and change
 * only the data. The others find joints and muzzles in the model by name, so a model must use
 * exactly these names. Where a gun is optional, Build and MakeInfo have to agree on whether it
 * exists.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Motorbikes and bicycles. When parked, they stand on their kickstand.</summary>
internal abstract class BikeDesign(string id) : CarDesign(id)
{
    protected override VehiclePrototype Kind => VehiclePrototype.Moto;
    protected override InVehicles.Manner Seating => InVehicles.Bike;

    protected override VehicleInfo MakeInfo()
    {
        // Fill has to come first, because the limit below is worked out from the mass. A bike with
        // a mass of 200 would throw its rider at 800.
        var bike = Fill(new CarInfo());
        // A crash of this strength throws the rider off.
        bike.dropRagdollImpulseThreshold = bike.mass * 4;
        (bike.HidePlayerHat, bike.HidePlayerBackpack) = (false, false);
        bike.typeOfRadioDevice = RadioType.None;
        return bike;
    }
}

/// <summary>A vehicle with tracks and a turret. Its driver cannot be seen.</summary>
internal abstract class TankDesign(string id) : CarDesign(id)
{
    protected override int Seats => 1;
    protected override VehiclePrototype Kind => VehiclePrototype.Tank;
    protected override string[] Colours => [];
    /// <summary>
    /// This name and the next go into the data as they are. A tank with other guns overrides them,
    /// as Pinki does with the main gun only.
    /// </summary>
    protected virtual string MainGun => "Weapon/Vehicle/VortanGun";
    protected virtual string SecondGun => "Weapon/Vehicle/VortanMiniGun";

    /// <summary>
    /// Replaces the Build of CarDesign without calling it, so the lights, way point and driving
    /// have to be set up here. The model must have a turret with a barrel, and the marks "muzzle"
    /// and "muzzle small", since both guns are made without a check.
    /// </summary>
    protected override void Build(SceneObject o)
    {
        var kit = new VehicleKit(o, Look);
        var helper = kit.Fill(o.Add(new TankModelHelper()), Seats);
        helper.BackLights = kit.MakeBrakeLights();
        kit.MakeHeadLamps();
        // Lies ahead of the middle by 0.3 of the body's length: 1.2 for a body 4 long.
        helper.WayPointDetector = o.Add("Way point").At(0, 0.3f, Look.Body.Z * 0.3f).Transform;
        helper.Vehicle = o.AddDriving(kit.View, Look, Tuning);
        helper.MainGuns = [kit.MakeTower("turret", "barrel", 42, 24, "muzzle")];
        helper.SecondGuns = [kit.MakeGun("muzzle small")];
    }

    protected override VehicleInfo MakeInfo()
    {
        // Fill sets the values common to cars; the lines after it add what is special to tanks.
        var tank = Fill(new TankInfo());
        tank.hidePlayerModelInVehicle = true;
        (tank.mainGunAvailable, tank.mainGunAimed, tank.mainGunWeaponName) = (true, true, MainGun);
        (tank.secondGunAvailable, tank.secondGunAimed, tank.secondGunWeaponName) = (true, true, SecondGun);
        tank.invulnerableNPC = true;
        tank.isCanParking = false;
        tank.typeOfRadioDevice = RadioType.RadioSet;
        return tank;
    }
}

/// <summary>
/// Base for helicopters. A subclass must give mass and speed, while guns are optional: null means
/// that the gun is not there. MainGun sits in a turret and is for the player, too; CrewGun is fixed
/// to the hull.
/// </summary>
internal abstract class HelicopterDesign(string id) : Design(id)
{
    protected virtual int Seats => 1;
    protected abstract float Mass { get; }
    protected abstract float TopSpeed { get; }
    /// <summary>
    /// Becomes the factor for flying forwards in Build.
    /// </summary>
    protected virtual float Push => 23.5f;
    protected virtual string? MainGun => null;
    protected virtual string? SecondGun => null;

    /// <summary>A gun that only other drivers can fire, but not the player.</summary>
    protected virtual string? CrewGun => null;

    /// <summary>
    /// The model needs the joints "rotor" and "tail rotor", and the muzzles of those guns that the
    /// subclass names. The area for getting in covers the whole outline: ends at -5 and 3 give a
    /// length of 8 with its middle at -1.
    /// </summary>
    protected override void Build(SceneObject o)
    {
        var kit = new VehicleKit(o, Look);
        var helper = kit.Fill(o.Add(new HelicopterModelHelper()), Seats);
        helper.Vehicle = o.Add(new HelicopterVehicleParent
        {
            BladesBig = [kit.Joints.Of("rotor")], BladesSmall = [kit.Joints.Spinning("tail rotor")],
            bladeRotationSpeed = 105, ForwardMoveCoef = Push,
            // With these values a helicopter can stop close above a roof.
            MaxLiftForce = 9, LiftForceChangeSpeed = 30, HoldHeight = 2.5f, MaxHeightOfFly = 180, DeltaForStartSmooth = 25,
        });
        // Whoever stands at the tail is at the helicopter, too.
        var (rear, front) = Outline.EndsOf(Look);
        (helper.SourceSize.Z, helper.SourceOffset.Z) = (front - rear, (front + rear) / 2);
        // MainGun goes before CrewGun, the same order as in MakeInfo. If a subclass gives both,
        // only the turret is made.
        if (MainGun is not null) helper.MainGuns = [kit.MakeTower("turret", "barrel", 160, 120, "muzzle")];
        else if (CrewGun is not null) helper.MainGuns = [kit.MakeGun("muzzle")];
        // Both muzzles belong to one gun, so a model with a second gun needs both marks.
        if (SecondGun is not null) helper.SecondGuns = [kit.MakeGun(20, "muzzle rocket left", "muzzle rocket right")];
    }

    /// <summary>
    /// TopSpeed is the lower limit and twice its value the upper one: 30 gives 30 and 60.
    /// </summary>
    protected override VehicleInfo MakeInfo()
    {
        var made = new HelicopterInfo { prototype = VehiclePrototype.Heli, mass = Mass, bladeSound = "Helicopter/Blades" };
        (made.MinSpeedLimit, made.MaxSpeedLimit) = (TopSpeed, TopSpeed * 2);
        (made.mainGunAvailable, made.mainGunAimed) = (MainGun is not null, true);
        (made.secondGunAvailable, made.secondGunAimed) = (SecondGun is not null, true);
        // A crew gun gets its name here although mainGunAvailable stays false, because that looks
        // at MainGun alone. This keeps the gun from the player. Without any gun, the name keeps
        // its default.
        if ((MainGun ?? CrewGun) is { } gun) made.mainGunWeaponName = gun;
        if (SecondGun is not null) made.secondGunWeaponName = SecondGun;
        made.interactDotRange = new(0.5f, 1);
        made.isCanParking = false;
        made.typeOfRadioDevice = RadioType.None; // helicopters are too loud for a radio
        return made;
    }
}

/// <summary>
/// Base for aircraft with one seat and a pair of fixed guns. A subclass has to add only its speed
/// and what Design asks for.
/// </summary>
internal abstract class AircraftDesign(string id) : Design(id)
{
    protected abstract float TopSpeed { get; }

    protected override void Build(SceneObject o)
    {
        var kit = new VehicleKit(o, Look);
        var helper = kit.Fill(o.Add(new AircraftModelHelper()), seats: 1);
        // Flap and elevator of a side are handed over as one group. The turbulence curve swings
        // between 1.4 and -1 and begins and ends at 0, so it repeats every 5 without a jump.
        var plane = o.Add(new AircraftVehicleParent
        {
            Blades = [kit.Joints.Of("propeller")], leftAilerons = [kit.Joints.Of("flap left"), kit.Joints.Of("elevator left")],
            rightAilerons = [kit.Joints.Of("flap right"), kit.Joints.Of("elevator right")],
            turbulenceCurve = new Curve(new CurveKey(0, 0), new CurveKey(1.1f, 1.4f), new CurveKey(2.6f, -1),
                new CurveKey(3.4f, 0.6f), new CurveKey(5, 0)) { Ends = CurveEnds.Loop },
            takeoffSpeed = 17, groundCheckPos = new(0, 1, 0), groundCheckDistance = 3,
        });
        // The plane must exist before Fit can connect it with the view and the tuning found by Id.
        DrivingKit.Fit(o, plane, kit.View, Look, Tunings.Of(Id));
        helper.Vehicle = plane;
        // The area for getting in reaches to the tips of the wings, because these keep the player away from the cockpit.
        helper.SourceSize = Look.Size + new Vector3(1, 0, 1);
        // Made without a check, which fits MakeInfo, where the gun is marked as available for any
        // aircraft. The model must have both marks.
        helper.MainGuns = [kit.MakeGun("muzzle left", "muzzle right")];
    }

    protected override VehicleInfo MakeInfo() => new AircraftInfo
    {
        prototype = VehiclePrototype.Aircraft, mass = 900, engineSound = "Plane/Engine", MinSpeedLimit = TopSpeed, MaxSpeedLimit = TopSpeed * 2,
        mainGunAvailable = true, mainGunAimed = true, mainGunWeaponName = "Weapon/Vehicle/HelicopterMachineGun",
        interactDotRange = new(0.4f, 1), isCanParking = false, typeOfRadioDevice = RadioType.None,
    };
}

/// <summary>
/// Base for ships, which have no guns. Speed, mass and the resistance of the water come from the
/// subclass.
/// </summary>
internal abstract class ShipDesign(string id) : Design(id)
{
    protected abstract float TopSpeed { get; }
    protected abstract float Mass { get; }

    /// <summary>The resistance of the water, depending on the ship's speed.</summary>
    protected abstract Curve Resistance { get; }

    /// <summary>
    /// The ship is made first, because screw and hull both point back to it. The hull then gets its
    /// measuring points as children of the object, so they move and tilt with the ship. They are
    /// placed by the size of the body, and so fit a boat of any length, but their heights are
    /// mostly fixed.
    /// </summary>
    protected override void Build(SceneObject o)
    {
        var kit = new VehicleKit(o, Look) { IsSheer = true };
        var helper = kit.Fill(o.Add(new ShipModelHelper()));
        var ship = o.Add(new ShipVehicleParent());
        DrivingKit.Fit(o, ship, kit.View, Look, Tunings.Of(Id));
        // "length" is only half the length, measured from the middle: a body 10 long gives 5, so
        // its stern is at -5 and its bow at 5.
        float half = Look.Body.X / 2, length = Look.Body.Z / 2, keel = Look.Low.Y;
        // Sits at the stern, at 0.6 of the depth of the model's lowest point. The model needs a
        // joint called "engine left propeller" for it.
        ship.motorScrew = o.Add("Screw").At(0, keel * 0.6f, -length).Add(new MotorScrew { vp = ship, visual = new(kit.View, "engine left propeller") });
        // The gearbox drives this one screw and nothing else.
        ship.GearboxTransmissionForUpdate.outputDrives = [ship.motorScrew.targetDrive];
        // The lift is 0 up to a speed of 6 and then grows evenly to 4 at 15, so a speed of 10.5
        // gives 2. The two wave curves have different lengths, 4 and 5, so they do not rise and
        // fall in step.
        ship.shipHull = o.Add(new ShipHull
        {
            vehicleParent = ship,
            shipBottomPoint = Point("Keel", 0, -0.36f, 0),
            // If both points are under water, the ship has sunk.
            shipSternPoint = Point("Stern", 0, 0.75f, -length * 0.9f), shipBowPoint = Point("Bow", 0, 1, length * 0.85f),
            rightBoardBottomPoint = Point("Right", half * 0.7f, -0.2f, 0), leftBoardBottomPoint = Point("Left", -half * 0.7f, -0.2f, 0),
            frontBoardBottomPoint = Point("Front", 0, -0.2f, length * 0.55f), backBoardBottomPoint = Point("Back", 0, -0.2f, -length * 0.8f),
            bowCenterPoint = Point("Bow depth", 0, 0, length * 0.6f), sternCenterPoint = Point("Stern depth", 0, 0, -length * 0.7f),
            waterResistanceToVelocityCurve = Resistance,
            speedLiftCurve = Curve.Linear((0, 0), (6, 0), (15, 4)),
            waterWaveHeightCurve = Waves(4, 1, 0.05f), waterWaveShakeCurve = Waves(5, 0, 2),
            WaterVFXList =
            [
                new(WaterEffectType.WaterTrail, Point("Trail", 0, 0, -length), Point("Trail point", 0, -0.15f, -length)),
                new(WaterEffectType.WaterAerosol, Point("Spray", 0, 0, length * 0.35f), Point("Spray point", 0, -0.15f, length * 0.35f)),
                BowWave(-1), BowWave(1),
            ],
        });
        helper.Vehicle = ship;
        // The area for getting in reaches below the water, for swimmers.
        (helper.SourceSize, helper.SourceOffset) = (Look.Body + new Vector3(1.2f, 1.6f, 1), new(0, Look.Body.Y / 2 - 0.8f, 0));

        Transform Point(string name, float x, float y, float z) => o.Add(name).At(x, y, z).Transform;

        // The wave that spreads from one side of the hull. Both waves together have the shape of a V.
        WaterVFXStruct BowWave(int side)
        {
            // side is -1 or 1. With half = 1.5 the waves start at x -1.2 and 1.2, and their
            // control points lie 0.6 lower.
            var control = Point("Bow wave point", side * half * 0.8f, -0.6f, length * 0.2f);
            // Turns the two control points to opposite sides, by -90 and 90 degrees, so that the
            // waves part.
            control.Object.Turned(0, side * 90, 0);
            return new(WaterEffectType.WaterTrail, Point("Bow wave", side * half * 0.8f, 0, length * 0.2f), control);
        }
    }

    /// <summary>
    /// Sets no kind of radio, so the default of ShipInfo stays.
    /// </summary>
    protected override VehicleInfo MakeInfo() => new ShipInfo
    {
        prototype = VehiclePrototype.Ship, mass = Mass, engineSound = "Boat/Engine/Variant1", MinSpeedLimit = TopSpeed, MaxSpeedLimit = TopSpeed * 2,
        interactDotRange = new(0.3f, 1), isCanParking = false,
    };

    /// <summary>
    /// One wave from four keys: middle, top after a quarter, bottom after three quarters, and
    /// middle again. Waves(4, 1, 0.05) goes from 1 to 1.05 at 1, to 0.95 at 3 and back to 1 at 4.
    /// Start and end are equal, so the loop has no jump.
    /// </summary>
    private static Curve Waves(float seconds, float middle, float height) =>
        new(new CurveKey(0, middle), new CurveKey(seconds * 0.25f, middle + height), new CurveKey(seconds * 0.75f, middle - height),
            new CurveKey(seconds, middle)) { Ends = CurveEnds.Loop };
}

/// <summary>A machine that walks. Its upper part turns to its target.</summary>
internal abstract class MechDesign(string id) : Design(id)
{
    /// <summary>
    /// The model must have the joints "torso", "arm left" and "arm right", because the parts that
    /// aim are built from them. The mech is made before its legs control, which needs it.
    /// </summary>
    protected override void Build(SceneObject o)
    {
        var kit = new VehicleKit(o, Look) { StepsOver = 0.95f };
        var helper = kit.Fill(o.Add(new MechModelHelper()), seats: 1);
        var mech = o.Add(new MechVehicleParent());
        mech.LegsControlForUpdate = o.Add(new LegsControl { vp = mech });
        helper.Vehicle = mech;
        MechLegs.Prepare(o, kit.Joints);
        // The spine is a child of the whole mech and not of the torso, so it stays still when the
        // torso turns and gives it a fixed direction to turn from.
        var spine = o.Add("Spine").At(kit.Joints.Of("torso").LocalPosition).Transform;
        helper.torso = new() { Root = kit.Joints.Of("torso").Object, spine = spine };
        // The arms take the torso as their spine, so they move relative to the upper body and
        // follow it round.
        helper.leftArm = new() { Root = kit.Joints.Of("arm left").Object, spine = kit.Joints.Of("torso") };
        helper.rightArm = new() { Root = kit.Joints.Of("arm right").Object, spine = kit.Joints.Of("torso") };
        // Gathers the names of the marks found for "muzzle rocket" into one gun. A model can thus
        // have more or fewer tubes without a change here.
        helper.MainGuns = [kit.MakeGun([.. Look.Marked("muzzle rocket").Select(static mark => mark.Name)])];
        helper.SecondGuns = [kit.MakeGun("muzzle")];
    }

    /// <summary>
    /// The mass of 12000 also divides the force of explosions, and Presenters.Upright gives the
    /// same mass to the body. Change the three together.
    /// </summary>
    protected override VehicleInfo MakeInfo() => new MechInfo
    {
        prototype = VehiclePrototype.Mech, mass = 12000, explosionForceMultiplier = ThrownFully / 12000, carSound = CarSoundType.Engine_Variant2,
        TrafficEngineSound = "Mech/Engine/STD",
        MinSpeedLimit = 14.9f, MaxSpeedLimit = 60, // The legs are slower than these, with all skills, too.
        mainGunAvailable = true, mainGunAimed = true, mainGunWeaponName = "Weapon/Vehicle/MechBD100Gun",
        secondGunAvailable = true, secondGunAimed = true, secondGunWeaponName = "Weapon/Vehicle/MechBD100Minigun",
        interactDotRange = new(0.5f, 1), isCanParking = false, typeOfRadioDevice = RadioType.RadioSet,
    };
}

/// <summary>A car that can turn into a robot.</summary>
internal abstract class TransformerDesign(string id) : CarDesign(id)
{
    protected override string[] Colours => [];
    protected override VehiclePrototype Kind => VehiclePrototype.Transformer;

    /// <summary>
    /// Starts from the usual values of a car, then hides the player's model and rules out parking.
    /// </summary>
    protected override VehicleInfo MakeInfo()
    {
        var made = Fill(new CarInfo());
        made.hidePlayerModelInVehicle = true;
        made.isCanParking = false;
        return made;
    }
}
