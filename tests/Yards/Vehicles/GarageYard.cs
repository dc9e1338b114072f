/*
 * Lays out the vehicle designs in rows and lets keys open them, blow them up or mark what traffic
 * drivers look at. Build sets up records and ids, then the Keeper, which creates and holds
 * vehicles, and the manager that takes over their wrecks. Play fills the rows on one early frame
 * and afterwards only answers keys. The tests put single vehicles through the same Keeper and
 * check the viewers, the way out, the room for a head, and the course from standing still to a
 * vanished wreck.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Every vehicle there is, side by side, as it stands in the street. Space blows up the next; O opens and closes all doors; V shows what drivers in the traffic look at.</summary>
[Yard("Garage")]
public class GarageYard : Yard
{
    private const float Gap = 5;

    private int next;

    protected Keeper Standing { get; private set; } = null!;
    protected DestroyedVehiclesManager Wrecks { get; private set; } = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new RuntimeGeneratorID());
        // Keeper.Put looks up its vehicles by id in such records, so an id without a record cannot
        // be shown.
        scene.AddBeans("Records", new DatabaseManager { vehicleDatabase = VehicleRecords.All, vehicleColorsDatabase = SmallRecords.VehicleColours });
        Standing = scene.AddBeans("Standing", new Keeper()).Need<Keeper>();
        Wrecks = scene.AddBeans("Wrecks", new DestroyedVehiclesManager { destroyedVehiclePresenter = Presenters.Wreck }).Need<DestroyedVehiclesManager>();
    }

    protected override void Play()
    {
        // True on a single frame, so the rows are laid out once.
        if (Time.Frame == 2)
            for (var i = 0; i < Design.All.Count; i++) Standing.Put(Design.All[i].Id, new((i % 8 - 3.5f) * Gap, 0, i / 8 * 9));
        var input = World.Part<Input>();
        if (input.IsPressed(Keys.O))
            foreach (var seat in Standing.All.SelectMany(static vehicle => vehicle.Presenter.GetSeats()))
                if (seat.IsOpen()) seat.Close(true);
                else seat.Open(true);
        if (input.IsPressed(Keys.V))
            foreach (var vehicle in Standing.All)
                if (vehicle.Info is CarInfo car) View(vehicle.Transform, car);
        if (input.IsPressed(Keys.Space) && next < Standing.All.Count) Standing.Hit(new() { OwnerId = Standing.All[next++].Id, OtherId = -1, Damage = 99999 });
    }

    [Fact]
    public void Viewers_put_a_mark_wherever_a_driver_looks()
    {
        var vehicle = Standing.Put("Vehicle/Car/Van", new(0, 0.05f, 0));
        var info = (CarInfo)vehicle.Info;
        var viewer = View(vehicle.Transform, info);
        var smart = vehicle.Transform.Object.Add("Smart").Add(new SmartCarInfoViewer());
        // The viewers need a moment of running before their marks can be looked up.
        Run(0.1f);
        Assert.Equal(info.FullStopLeftSensorOffset, viewer.Object.Find("fullStopLeftSensor")!.Transform.LocalPosition);
        Assert.Equal(info.DecelerationForwardSensorOffset, viewer.decelerationForwardSensor!.LocalPosition);
        // For this viewer only the presence of the marks is checked, not their places.
        Assert.True(smart.Object.Find("avoidLeftSensor") is not null && smart.Object.Find("avoidRightSensor") is not null);
    }

    private static TrafficCarInfoViewer View(Transform car, CarInfo info) => car.Object.Add("Viewer").Add(new TrafficCarInfoViewer { carInfo = info, carModelInstance = car });

    [Fact]
    public void On_a_hillside_whoever_finds_no_door_stands_on_the_grass_and_not_in_the_hill()
    {
        // Far from the rows round the origin, so that no other vehicle bears on the result.
        var vehicle = Standing.Put("Vehicle/Special/HelicopterShark", new(300, 0.05f, 0));
        // A plane that rises by 28 m over 40 m: its height is -0.7 times z, and it passes through
        // 0 where the helicopter stands.
        Standing.Object.Add("Hill").Add(new MeshCollider { Points = [new(280, -14, 20), new(320, -14, 20), new(320, 14, -20), new(280, 14, -20)], Corners = [0, 1, 2, 0, 2, 3] });
        Run(0.1f);
        var checker = new VehicleExitObstacleChecker();
        checker.SetLayerMask(LayerMask.All);
        checker.SetVehicleParams((IVehiclePresenter)vehicle.Presenter, vehicle.Info.VehicleDimensions);
        var stands = checker.GetFreeAroundExitPoint();
        // At z = -10 the hill is 7 m high, so a point has to lie above 6.95; the 5 cm are
        // tolerance.
        Assert.True(stands.Y > -0.7f * stands.Z - 0.05f, $"{stands}");
    }

    /// <summary>Neither a dented roof nor a load on it may come down on a driver.</summary>
    [Fact]
    public void After_many_knocks_there_is_as_much_room_round_a_head_as_before()
    {
        // Room is as far as the measurement looks: beyond 0.2 m all counts as equally free. Folds
        // is the loss that is accepted.
        const float Room = 0.2f, Folds = 0.02f;
        var faults = new List<string>();
        foreach (var design in Design.All)
        {
            // Created only for the places of its seats; the measuring itself is done on the
            // design's mesh.
            var helper = design.Live.Create().Need<VehicleModelHelper>();
            foreach (var seat in helper.Seats)
            {
                // Hips above the heels, and from there along a back that leans a little.
                var head = seat.sitPosition.ToWorld(new Vector3(0, 0.40f, -0.05f) + Vector3.Transform(new(0, 0.74f, 0), Maths.Euler(-12, 0, 0)));
                var (before, after) = (Measure(design.Look, head), Measure(Wreck.Dented(design.Look), head));
                if (after < before - Folds) faults.Add($"{design.Id}: {before:0.00} m before, {after:0.00} m after");
            }
            helper.Object.Destroy();
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        // The distance from the head to the nearest point found on the mesh, and Room if nothing
        // is nearer.
        static float Measure(Model model, Vector3 head)
        {
            var room = Room;
            for (var i = 0; i < model.Solid.Indices.Count; i += 3)
            {
                var (a, b, c) = (At(i), At(i + 1), At(i + 2));
                // No point of a triangle is nearer than its plane, so one whose plane is already
                // too far off is passed over without the costly sampling.
                if (MathF.Abs(Vector3.Dot(head - a, Maths.Normalise(Vector3.Cross(b - a, c - a)))) > room) continue;
                // Tries a grid of 30 by 30 points: at / 30 goes from corner a to the opposite
                // side, at % 30 along that side from b to c. Thus 0 is a, 870 is b and 899 is c.
                for (var at = 0; at < 900; at++)
                    room = MathF.Min(room, Vector3.Distance(head, Vector3.Lerp(a, Vector3.Lerp(b, c, at % 30 / 29f), at / 30 / 29f)));
            }
            return room;

            Vector3 At(int corner) => model.Solid.Vertices[(int)model.Solid.Indices[corner]].Position;
        }
    }

    /// <summary>
    /// Makes each design a test case of its own, so that a failure names the vehicle.
    /// </summary>
    public static TheoryData<string> Ids => [.. Design.All.Select(static design => design.Id)];

    [Theory]
    [MemberData(nameof(Ids))]
    public void Stands_where_it_was_put_opens_its_doors_and_ends_as_a_wreck(string id)
    {
        var vehicle = Standing.Put(id, new(0, 0.05f, 0));
        Run(2);
        // Ashore, a boat lies on its keel, and a plane on its tail.
        var lies = vehicle.Info is ShipInfo or AircraftInfo;
        Assert.InRange(vehicle.Transform.Position.Y, lies ? -0.3f : -0.05f, lies ? 0.6f : 0.08f);
        // 0.995 allows a lean of not quite 6 degrees, 0.96 one of about 16.
        Assert.True(vehicle.Transform.Up.Y > (lies ? 0.96f : 0.995f), $"It leans: {vehicle.Transform.Up}");
        Assert.True(vehicle.Body!.Velocity.Length() < 0.02f, "It does not come to rest.");

        var seats = vehicle.Presenter.GetSeats();
        foreach (var seat in seats) seat.Open(true);
        Run(0.5f);
        Assert.All(seats, static seat => Assert.True(seat.IsOpen()));

        Standing.Hit(new() { OwnerId = vehicle.Id, OtherId = -1, Damage = 99999 });
        // Checked without a frame in between: the blow itself has to hand the vehicle, under the
        // same id, from the keeper to the wrecks.
        Assert.True(vehicle.Status.IsDead && !Standing.IsContainsParentId(vehicle.Id) && Wrecks.IsContainsParentId(vehicle.Id));
        Run(0.5f);
        // Heavy ones, above 2000, are excused from being thrown up.
        Assert.True(Scene.Find<DestroyedVehiclePresenter>()!.Transform.Position.Y > 0.3f || vehicle.Info.Mass > 2000, "The blast throws it up.");
        Run(5);
        // A wreck clears itself away, here within 5.5 s of the blow.
        Assert.False(Wrecks.IsContainsParentId(vehicle.Id));
    }
}

/// <summary>Keeps any vehicle, and shows it as it likes.</summary>
public sealed class Keeper : VehicleOwner<HeldVehicle>
{
    /// <summary>
    /// Chooses the template for a status; the first arm that fits wins, and what fits none is shown
    /// as a ship. It may be replaced before a Put, to show the next vehicle as driven, for example.
    /// </summary>
    internal Func<VehicleStatus, Template> show = static status => status switch
    {
        TankStatus => Presenters.LooseTank,
        MechStatus => Presenters.LooseMech,
        CarStatus => Presenters.LooseCar,
        HelicopterStatus => Presenters.LooseHelicopter,
        AircraftStatus => Presenters.LooseAircraft,
        _ => Presenters.LooseShip,
    };

    public IReadOnlyList<HeldVehicle> All => Held;

    /// <summary>
    /// Makes a status with a fresh number and random colours, hands it to the base class and
    /// returns what is then held under that number. TemplateFor and Hold supply the look and the
    /// holder.
    /// </summary>
    public HeldVehicle Put(string id, Vector3 place)
    {
        var info = databaseManager.GetInfo<VehicleInfo>(id);
        var (number, paint) = (idGenerator.GetUniqueID(), DrawPalette(info, World.Random));
        // A transformer's status is put together by hand as a car's, at full health and without
        // the drawn colours; all others come from Create.
        var status = info.Prototype == VehiclePrototype.Transformer
            ? new CarStatus { Info = info, VehicleID = number, CurrentHealth = info.DefaultHealth, LastWorldPosition = place, LastWorldRotation = Quaternion.Identity }
            : VehicleStatus.Create(info, number, place, Quaternion.Identity, paint);
        AddVehicleControl(status);
        return Find(status.VehicleID)!;
    }

    protected override Template TemplateFor(VehicleStatus status) => show(status);
    protected override HeldVehicle Hold(VehicleStatus status, IVehiclePresenter presenter) => new(status, presenter);
}
