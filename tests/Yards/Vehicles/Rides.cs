/*
 * Sets up dry ground where z is above 0 and a lake where it is below, puts vehicles there and
 * drives them without a player. Take has the Keeper put a vehicle down and hangs a Ride on its
 * root object; in every step that Ride calls its Hold action, such as one from HowTo. Derived
 * classes write the keys X, Y and Z on the Ride, and the action turns them into calls on the
 * vehicle's own controller. Build must have run before Take, which needs Kept.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A plain and a lake, and whatever flies, floats, crawls or walks there, held as the player holds it.</summary>
public abstract class Rides : Yard
{
    protected Keeper Kept { get; private set; } = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        VehicleGlobalControlManager.WheelCastMaskStatic = GameLayers.City | GameLayers.Vehicles;
        VehicleGlobalControlManager.GroundMaskStatic = GameLayers.City;
        // Both boxes are 10 m high and given by their middle: the plain's top is at -5 + 5 = 0,
        // the lake bottom's at -14 + 5 = -9. They meet at z = 0, which is the shore.
        scene.Add("Plain", o => o.At(0, -5, 3000).Add(new BoxCollider { Size = new(6000, 10, 6000) }));
        scene.Add("Bottom", o => o.At(0, -14, -3000).Add(new BoxCollider { Size = new(6000, 10, 6000) }));
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new RuntimeGeneratorID());
        var water = scene.AddBeans("Water", new WaterManager()).Need<WaterManager>();
        // The water fills the space from the bottom at -4.75 - 4.25 = -9 to its surface at -4.75 +
        // 4.25 = -0.5, half a metre below the plain.
        var lake = scene.Add("Lake").Add(new SimpleWaterBounds { Size = new(6000, 8.5f, 6000), Center = new(0, -4.75f, -3000) });
        scene.AddBeans("Records", new DatabaseManager { vehicleDatabase = VehicleRecords.All, vehicleColorsDatabase = SmallRecords.VehicleColours });
        Kept = scene.AddBeans("Kept", new Keeper
        {
            show = static status => status switch
            {
                TankStatus => Presenters.DrivenTank, MechStatus => Presenters.WalkedMech, HelicopterStatus => Presenters.FlownHelicopter,
                AircraftStatus => Presenters.FlownAircraft, _ => Presenters.SteeredShip,
            },
        }).Need<Keeper>();
        water.AddBounds(lake);
    }

    /// <summary>Takes a vehicle and lets it settle. It is held by calling <paramref name="hold"/> in every step.</summary>
    protected Ride Take(string id, Vector3 at, Action<Ride> hold, float settle)
    {
        var held = Kept.Put(id, at);
        // On the root object the Ride shares the vehicle's Transform, which Place, Speed and
        // Heading read. While it settles, the controls are already worked with all keys at 0.
        var ride = held.Presenter.GetRootGameObject().Add(new Ride { Held = held, Hold = hold });
        Run(settle);
        return ride;
    }

    /// <summary>What the player's hands do at the controls of each kind, without the player.</summary>
    protected static Action<Ride> HowTo(string name) => name switch
    {
        "MechBD100" => static ride =>
        {
            var mech = (MechVehicleParent)ride.Layer;
            mech.SetAccel(ride.Z, false);
            mech.SetSteer(ride.X);
            mech.FixedUpdateProcess();
        },
        "LaunchShip" => static ride =>
        {
            var ship = (ShipVehicleParent)ride.Layer;
            ship.SetMoveValues(ride.Held.Info.MinSpeedLimit);
            ship.SetInput(new(ride.X, ride.Z));
            ship.FixedUpdateProcess(false);
        },
        "Aircraft" => static ride =>
        {
            var plane = (AircraftVehicleParent)ride.Layer;
            plane.SetMoveValues(ride.Held.Info.MinSpeedLimit);
            plane.SetInput(new(ride.X, ride.Y, ride.Z));
            plane.FixedUpdateProcess(false);
        },
        "HelicopterShark" or "PoliceHelicopter" => static ride =>
        {
            var helicopter = (HelicopterVehicleParent)ride.Layer;
            helicopter.engineOn = true;
            helicopter.UpdateMoveParameters(default);
            // The last argument is a point 12 m behind the direction of Look and 3 m above the
            // machine: with Look at 0 and the machine at (0, 10, 0) it is (0, 13, -12).
            helicopter.SetInput(new(ride.X, ride.Y, ride.Z, ride.Place - Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, ride.Look, 0)) * 12 + Vector3.UnitY * 3));
            helicopter.FixedUpdateProcess();
        },
        _ => static ride =>
        {
            var tank = (CarVehicleParent)ride.Layer;
            // Steering alone counts as driving ahead: X = 1 with Z = 0 becomes about (0.71, 0,
            // 0.71), so the tank gets an acceleration of 0.35 with its steering.
            var way = Maths.Normalise(new Vector3(ride.X, 0, ride.X != 0 && ride.Z == 0 ? 1 : ride.Z));
            // Speed is negative in reverse, so its absolute value holds the tank to the limit both
            // ways.
            tank.SetAccel(MathF.Abs(ride.Speed) >= ride.Held.Info.MinSpeedLimit ? 0 : way.Z * 0.5f, false);
            tank.SetSteer(way.X);
            tank.carPlayerActor_yAxis = ride.Z;
            tank.FixedUpdateProcess(false);
        },
    };

    /// <summary>Seconds until it holds.</summary>
    protected float Count(Func<bool> holds, float within)
    {
        // The condition is tested before each frame, so what holds already gives 0. NaN, for what
        // did not hold in time, fails every comparison with a limit.
        for (var time = 0f; time < within; time += Clock.Step)
        {
            if (holds()) return time;
            World.Frame();
        }
        return float.NaN;
    }

    /// <summary>
    /// The id has to begin with the 16 characters that are cut off here; a shorter one throws.
    /// </summary>
    protected static void Note(string what, string id, FormattableString values) => Console.WriteLine($"{what} {id["Vehicle/Special/".Length..]}: {FormattableString.Invariant(values)}");
}

/// <summary>Somebody at the controls.</summary>
public sealed class Ride : Behaviour
{
    public required HeldVehicle Held { get; init; }
    public required Action<Ride> Hold { get; init; }

    /// <summary>Keys: sideways, ahead, and up.</summary>
    internal float X, Z, Y;

    /// <summary>Where the camera looks, in degrees.</summary>
    internal float Look;

    internal VehicleParent Layer => Held.Presenter.GetVehicleParent();
    internal Body Body => Held.Body!;
    internal Vector3 Place => Transform.Position;

    /// <summary>Along its nose, in km/h.</summary>
    internal float Speed => Vector3.Dot(Body.Velocity, Transform.Forward) * 3.6f;

    internal float Heading => Transform.Euler.Y;

    protected override void OnStep() => Hold(this);
}
