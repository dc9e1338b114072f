/*
 * Stages collisions between vehicles, first as a show to look at and then as tests with limits.
 * Both use the same two helpers: one stands a driverless vehicle somewhere, the other sets one off
 * along +Z with its throttle down, and each chooses how the vehicle is shown before it is put
 * there. The show replaces its pair after four seconds. The tests let things settle, set a car
 * off, step the world and compare lean, height, speed or place with bounds. A test that runs
 * several rounds on one spot has to clear its vehicles away in between.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>
/// What one does with heavy things: up the ramp, and into what stands about. Opened by hand, they set off by themselves, one after the
/// other.
/// </summary>
[Yard("Crashes")]
public class CrashYard : Rides
{
    /// <summary>
    /// The speed, in metres per second, is also the run-up in metres, so about a second passes
    /// before the two meet, whatever the pair.
    /// </summary>
    private static readonly (string Heavy, float Speed, string Light)[] bill =
    [
        ("Car/SportCar2", 24, "Special/TruckRamp"), ("Special/Tank", 12, "Car/Kelvo"), ("Car/Ambulance", 14, "Car/Kelvo"), ("Car/MonsterTruck", 18, "Car/Brisko"), ("Special/TruckRamp", 18, "Car/Van"),
        ("Car/Kelvo", 18, "Moto/Sport"), ("Car/Van", 16, "Moto/Bicycle"),
    ];

    /// <summary>
    /// The pair now on the ground, kept so that the next round can remove it by its ids.
    /// </summary>
    private readonly List<HeldVehicle> shown = [];
    /// <summary>
    /// Minus infinity plus four is still minus infinity, so the first round begins without a wait.
    /// </summary>
    private float begun = float.NegativeInfinity;
    private int next;

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        scene.AddBeans("Wrecks", new DestroyedVehiclesManager { destroyedVehiclePresenter = Presenters.Wreck });
        scene.Add("Ground", o =>
        {
            var mesh = new Mesh();
            // Lays 16 by 28 tiles of 10 m, from x = -80 to 80 and z = -40 to 240, with their tops
            // at y = 0. An odd negative sum leaves -1, which is not 0 either, so the chequers go
            // on unbroken across the origin.
            for (var x = -8; x < 8; x++)
                for (var z = -4; z < 24; z++) mesh.Box(new(x * 10, -0.1f, z * 10), new(x * 10 + 10, 0, z * 10 + 10), Mesh.Rgb((x + z) % 2 == 0 ? 0x7C8084u : 0x74787Cu, 255));
            o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
        // Stands 17 m beside the line x = 0 that the vehicles drive along, and 2 m short of z =
        // 40, where they hit.
        scene.Add("Camera", o => o.At(-17, 5, 38).Turned(12, 90, 0).Add(new CameraView()));
    }

    protected override void Play()
    {
        if (Time.Now < begun + 4) return;
        foreach (var one in shown) Kept.ForcedRemoveObjectByID(one.Id);
        shown.Clear();
        begun = Time.Now;
        // The counter only grows and the remainder picks the entry: with seven entries, the eighth
        // round shows the first one again.
        var (heavy, speed, light) = bill[next++ % bill.Length];
        // A ramp stands lengthwise, so that it can be driven up; anything else stands broadside to
        // what comes.
        shown.Add(Stand(light, new(0, 0.05f, 40), light.Contains("Ramp") ? 0 : 90));
        // At a speed of 24 it starts at z = 16, which is 24 m before the other.
        shown.Add(SetOff(heavy, new(0, 0.05f, 40 - speed), speed).Held);
    }

    /// <summary>Left by its driver.</summary>
    protected HeldVehicle Stand(string name, Vector3 place, float turned)
    {
        // The choice stays on the keeper until it is set again, so it has to be made before each
        // Put; otherwise a parked car could be shown in the manner of the last one driven.
        Kept.show = static status => status is TankStatus ? Presenters.LooseTank : Presenters.LooseCar;
        var made = Kept.Put($"Vehicle/{name}", place);
        // Put is given only a place, so the turn follows once the vehicle exists.
        made.Transform.Rotation = Maths.Euler(0, turned, 0);
        return made;
    }

    /// <summary>Sets off at this speed, with a foot on the throttle.</summary>
    protected Ride SetOff(string name, Vector3 place, float speed)
    {
        // Has to come before Take, for the same reason as in Stand.
        Kept.show = static status => status is TankStatus ? Presenters.DrivenTank : Presenters.DrivenCar;
        var ride = Take($"Vehicle/{name}", place, HowTo(name), 0);
        (ride.Body.Velocity, ride.Z) = (new(0, 0, speed), 1);
        return ride;
    }
}

/// <summary>
/// Measures on each frame what a look at the end would miss, such as the top of a flight or the
/// moment of greatest lean. An up vector's Y is the cosine of the lean: 0.9 is about 26 degrees,
/// 0.7 about 46 and 0.5 is 60.
/// </summary>
public sealed class CrashTests : CrashYard
{
    [Theory]
    [InlineData("Car/Brisko", 18), InlineData("Car/SportCar2", 22), InlineData("Car/SportCar2", 28)]
    public void The_ramp_throws_a_car_into_the_air(string name, float speed)
    {
        var lorry = Stand("Special/TruckRamp", new(0, 0.05f, 40), 0);
        // The lorry first sinks on to its wheels; only then is its place noted, so that settling
        // does not count as being thrown about.
        Run(1);
        var before = lorry.Transform.Position;
        var car = SetOff(name, new(0, 0.05f, 20), speed);
        // For the last two, 0 means that it has not happened yet. That works because the car
        // starts at z = 20 and drives away from 0.
        var (highest, left, landed) = (0f, 0f, 0f);
        // Ends with the landing. If there is none within 5 s, landed stays 0, the difference
        // cannot exceed 12 and the test fails.
        for (var time = 0f; time < 5 && landed == 0; time += Clock.Step)
        {
            World.Frame();
            highest = MathF.Max(highest, car.Place.Y);
            // Keeps the first z above 3.2 m as the take-off; the first z below 1 m after that is
            // the landing. Heights in between change nothing, so a car that never gets above 3.2 m
            // has no landing either.
            if (car.Place.Y > 3.2f) left = left == 0 ? car.Place.Z : left;
            else if (left > 0 && car.Place.Y < 1) landed = car.Place.Z;
        }
        Assert.True(highest > 3.8f && landed - left > 12, $"{highest:0.0} m high, {landed - left:0} m far.");
        Assert.True(Vector3.Distance(before, lorry.Transform.Position) < 0.5f, "The lorry is thrown about.");
    }

    /// <summary>From all sides. What is ten times as heavy leaves a wreck; all others shove a car along, and hardly ever upend it.</summary>
    [Theory]
    [InlineData("Special/Tank", 12, "Car/Kelvo", true), InlineData("Special/PinkiTank", 12, "Car/Van", true)]
    [InlineData("Car/Ambulance", 9, "Car/Kelvo", false), InlineData("Car/Ambulance", 18, "Car/Kelvo", false), InlineData("Car/Kelvo", 14, "Car/Kelvo", false), InlineData("Special/TruckRamp", 18, "Car/Van", false)]
    public void The_heavy_meet_the_light(string heavy, float speed, string light, bool isCrushed)
    {
        // Counted over all eight rounds, four angles by two offsets, since up to two on their
        // roofs are allowed.
        var upended = 0;
        foreach (var turned in (float[])[0, 30, 90, 180])
            foreach (var aside in (float[])[0, 0.9f])
            {
                var other = Stand(light, new(aside, 0.05f, 40), turned);
                Run(1);
                var ride = SetOff(heavy, new(0, 0.05f, 30), speed);
                var (upright, highest, own) = (1f, 0f, 1f);
                // A destroyed vehicle leaves the keeper, so a round with a wreck ends early.
                for (var time = 0f; time < 2 && Kept.IsContainsParentId(other.Id); time += Clock.Step)
                {
                    World.Frame();
                    (upright, highest) = (MathF.Min(upright, other.Transform.Up.Y), MathF.Max(highest, other.Transform.Position.Y));
                    own = MathF.Min(own, ride.Transform.Up.Y);
                }
                if (upright < 0.5f) upended++;
                Assert.True(own > 0.7f, $"Turned by {turned} it throws the {heavy} over.");
                // Both must differ: what should be crushed has to be gone from the keeper, and
                // what should survive has to be there still.
                Assert.True(isCrushed != Kept.IsContainsParentId(other.Id), $"Turned by {turned} and {aside:0.0} m aside it has {other.Status.CurrentHealth:0} left, at {other.Transform.Position:0.0}; the {heavy} is at {ride.Place:0.0}.");
                Assert.True(highest < 3.5f, $"Turned by {turned} it flies {highest:0.0} m high.");
                Kept.ForcedRemoveObjectByID(other.Id);
                // The ride is switched off before the vehicle that it drives is taken away.
                ride.IsEnabled = false;
                Kept.ForcedRemoveObjectByID(ride.Held.Id);
                // The next one would stand in the wreck, which would throw it aside.
                Run(isCrushed ? 5 : 0.2f);
            }
        Assert.True(upended < 3, $"{upended} of 8 lie on their roofs.");
    }

    /// <summary>This many metres of his bumper meet the other's, head on or from behind.</summary>
    [Theory]
    [InlineData("Car/Brisko", 0.15f, 0), InlineData("Car/Brisko", 0.35f, 0), InlineData("Car/Kelvo", 0.35f, 180), InlineData("Car/Van", 0.3f, 0), InlineData("Car/SportCar2", 0.3f, 12)]
    public void Whoever_catches_the_corner_of_a_parked_car_slides_off_and_drives_on(string name, float overlap, float turned)
    {
        var parked = Stand("Car/Kelvo", new(0, 0.05f, 40), turned);
        Run(1);
        var car = SetOff(name, new(0, 0.05f, 28), 13);
        // Half of both widths together is where the flanks would just touch; less the overlap, the
        // corners catch. With widths of 1.8 and 2 m and an overlap of 0.35 m, X is 1.55. This
        // waits until after SetOff, because the car's own width is read from what it holds.
        car.Transform.Position = car.Place with { X = (parked.Info.VehicleDimensions.X + car.Held.Info.VehicleDimensions.X) / 2 - overlap };
        var slowest = 13f;
        for (var time = 0f; time < 2; time += Clock.Step)
        {
            World.Frame();
            slowest = MathF.Min(slowest, car.Body.Velocity.Length());
        }
        // It must never drop to 7 m/s, must get 6 m beyond the parked car's place, and may turn
        // less than 45 degrees to either side.
        Assert.True(slowest > 7 && car.Place.Z > 46 && MathF.Abs(Maths.DeltaAngle(0, car.Heading)) < 45, $"At {slowest:0.0} m/s it ends at {car.Place:0.0}, turned by {Maths.DeltaAngle(0, car.Heading):0}.");
    }

    /// <summary>From the road against the kerb beside it, by somebody who stays on the throttle or lets go.</summary>
    [Theory]
    [InlineData("Car/Kelvo", 3.4f, "Car/Taxi"), InlineData("Car/Kelvo", 3.4f, "Car/Brisko"), InlineData("Car/Kelvo", 5.5f, "Car/Grundar"), InlineData("Car/Van", 5.5f, "Car/Taxi"), InlineData("Car/Kelvo", 8.3f, "Car/Kelvo")]
    public void A_nudge_pushes_a_parked_car_over_the_kerb_and_not_on_to_its_roof(string name, float speed, string other)
    {
        // The top lies at 0.15 m and the near edge at z = 41.15, just beyond the car parked
        // broadside at z = 40.
        Scene.Add("Pavement", o => o.At(0, 0.075f, 46).Add(new BoxCollider { Size = new(60, 0.15f, 9.7f) }));
        foreach (var throttle in (float[])[0, 1])
        {
            var parked = Stand(other, new(0, 0.05f, 40), 90);
            Run(1);
            var car = SetOff(name, new(0, 0.05f, 33.5f), speed);
            // Replaces the full throttle that SetOff has given, so that the first round only rolls
            // into the other car.
            car.Z = throttle;
            var upright = 1f;
            for (var time = 0f; time < 3; time += Clock.Step)
            {
                World.Frame();
                upright = MathF.Min(upright, parked.Transform.Up.Y);
            }
            // Only with the throttle down must the parked car get past z = 43, well over the
            // kerb's edge; rolling, it is enough that it stays upright.
            Assert.True(upright > 0.7f && (throttle == 0 || parked.Transform.Position.Z > 43), $"Throttle {throttle}: upright {upright:0.00}, at {parked.Transform.Position:0.0}.");
            Kept.ForcedRemoveObjectByID(parked.Id);
            car.IsEnabled = false;
            Kept.ForcedRemoveObjectByID(car.Held.Id);
            Run(0.2f);
        }
    }

    /// <summary>At full speed along a row of them, a little askew.</summary>
    [Theory]
    [InlineData("Car/SportCar2", 19.4f, "Car/Van", 12, -1.3f), InlineData("Car/Kelvo", 19.4f, "Car/Taxi", 30, -0.7f)]
    public void Parked_cars_that_are_knocked_over_the_kerb_stay_on_their_wheels(string name, float speed, string other, float turned, float aside)
    {
        // Reaches from x = 1.1 to 6.1 along the whole row, so a push to the right sends the parked
        // cars against its edge.
        Scene.Add("Pavement", o => o.At(3.6f, 0.075f, 60).Add(new BoxCollider { Size = new(5, 0.15f, 160) }));
        var parked = new[] { 40, 46, 52 }.Select(z => Stand(other, new(0, 0.05f, z), 0)).ToArray();
        Run(1);
        // A positive turn leads towards +X, so the car slants through the row towards the kerb.
        var car = Meet(name, speed, turned, new(aside, 0.05f, 37.5f));
        var (upright, highest) = Watch(3, [car.Transform, .. parked.Select(static one => one.Transform)]);
        Assert.True(upright > 0.65f && highest < 1, $"Upright {upright:0.00}, {highest:0.0} m high.");
    }

    [Theory, InlineData("Car/Kelvo", 25, "Car/Taxi"), InlineData("Car/Brisko", 25, "Car/Taxi")]
    public void Two_that_meet_head_on_stay_on_the_ground(string name, float speed, string other)
    {
        // At 25 m/s each starts 10 m before its point: one at z = 28, the other at z = 52.
        Ride[] both = [Meet(name, speed, 0, new(0, 0.05f, 38)), Meet(other, speed, 180, new(0, 0.05f, 42))];
        var (upright, highest) = Watch(2, [.. both.Select(static one => one.Transform)]);
        // The first came from the smaller z, so it has to be on that side still.
        Assert.True(both[0].Place.Z < both[1].Place.Z, "They pass through each other.");
        Assert.True(upright > 0.9f && highest < 0.6f, $"Upright {upright:0.00}, {highest:0.0} m high.");
    }

    /// <summary>On its side or upright, from wherever it came.</summary>
    [Theory, InlineData("Car/SportCar2"), InlineData("Car/Taxi"), InlineData("Car/Van")]
    public void A_motorbike_that_has_slid_in_under_a_car_does_not_sink_into_the_road(string name)
    {
        var (inRoad, sunk) = (new Collider[16], new List<string>());
        foreach (var turned in (float[])[0, 45, 90])
            foreach (var roll in (float[])[0, -60, 85])
            {
                var parked = Stand(name, new(0, 0.05f, 40), turned);
                Run(0.6f);
                // A bike that is to lie is let go from higher up, so that it does not begin inside
                // the road.
                var bike = Stand("Moto/Sport", new(0, roll == 0 ? 0.05f : 0.35f, 39.1f), 0);
                bike.Transform.Rotation = Maths.Euler(0, 0, roll);
                Run(2);
                // A thin slab a quarter of a metre below the road's surface: whatever touches it
                // has sunk in. The parked car can be found there too, hence the comparison of
                // bodies.
                var count = Physics.Overlap(Form.Box(bike.Transform.Position with { Y = -0.25f }, new(5, 0.1f, 5), Quaternion.Identity), inRoad, GameLayers.Vehicles);
                // Only the first count entries belong to this search; those behind may be left
                // over from earlier rounds.
                if (inRoad.AsSpan(0, count).ToArray().Any(one => one.Body == bike.Body)) sunk.Add($"turned {turned}, roll {roll}: {bike.Transform.Position:0.00}");
                Kept.ForcedRemoveObjectByID(bike.Id);
                Kept.ForcedRemoveObjectByID(parked.Id);
                Run(0.1f);
            }
        Assert.True(sunk.Count == 0, string.Join("; ", sunk));
    }

    [Theory, InlineData("Car/Kelvo"), InlineData("Car/SportCar2")]
    public void A_bike_that_lies_in_the_road_throws_no_car_over(string name)
    {
        foreach (var light in (string[])["Moto/Sport", "Moto/Bicycle"])
            foreach (var turned in (float[])[0, 45, 90])
            {
                var bike = Stand(light, new(0.3f, 0.35f, 40), turned);
                bike.Transform.Rotation = Maths.Euler(0, turned, 85);
                Run(1);
                // Starts only 6 m away, so it reaches the bike in about a quarter of a second,
                // with nearly all of its speed.
                var car = SetOff(name, new(0, 0.05f, 34), 25);
                var (upright, highest) = Watch(2.5f, [car.Transform]);
                Assert.True(upright > 0.9f && highest < 0.6f && car.Body.Velocity.Length() > 15,
                    $"{light}, turned {turned}: upright {upright:0.00}, {highest:0.0} m high, {car.Body.Velocity.Length():0} m/s.");
                // The bike may have been destroyed under the car, and then the keeper no longer
                // has it.
                if (Kept.IsContainsParentId(bike.Id)) Kept.ForcedRemoveObjectByID(bike.Id);
                car.IsEnabled = false;
                Kept.ForcedRemoveObjectByID(car.Held.Id);
                Run(0.2f);
            }
    }

    /// <summary>It will be there in a moment.</summary>
    private Ride Meet(string name, float speed, float turned, Vector3 place)
    {
        var car = SetOff(name, default, speed);
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, turned, 0));
        // Sets the car back along its way by 2.5 m and 0.3 s of driving. At 19.4 m/s that is about
        // 8.3 m, so it reaches the given place after some 0.4 s.
        car.Transform.Place(place - way * (2.5f + speed * 0.3f), Maths.Euler(0, turned, 0));
        // SetOff has sent it along +Z; a turned car needs its speed turned as well.
        car.Body.Velocity = way * speed;
        return car;
    }

    /// <summary>
    /// Steps the world and returns the worst lean and the greatest height of all the given cars
    /// over the whole time. There must be at least one car, because the minimum of nothing throws.
    /// </summary>
    private (float Upright, float Highest) Watch(float seconds, Transform[] cars)
    {
        var (upright, highest) = (1f, 0f);
        for (var time = 0f; time < seconds; time += Clock.Step)
        {
            World.Frame();
            (upright, highest) = (MathF.Min(upright, cars.Min(static car => car.Up.Y)), MathF.Max(highest, cars.Max(static car => car.Position.Y)));
        }
        return (upright, highest);
    }

    [Theory, InlineData("Car/Brisko"), InlineData("Car/Kelvo"), InlineData("Car/Van")]
    public void A_parked_car_is_pushed_away_from_a_standing_start(string name)
    {
        var parked = Stand("Car/Kelvo", new(0.3f, 0.05f, 40), 0);
        Run(1);
        // With no speed to begin with, the throttle alone has to do it: over a gap of 6 m, and
        // then 6 m more with the other car in front.
        var car = SetOff(name, new(0, 0.05f, 34), 0);
        Run(5);
        Assert.True(parked.Transform.Position.Z > 46, $"It stands at {parked.Transform.Position:0.0}, the {name} at {car.Place:0.0}.");
    }

    [Theory, InlineData("Car/Brisko"), InlineData("Car/SportCar2"), InlineData("Car/Van")]
    public void A_row_of_parked_cars_bumper_to_bumper_is_no_wall(string name)
    {
        // Six cars, 5 m from one to the next, at z = 40 to 65.
        for (var i = 0; i < 6; i++) Stand("Car/Kelvo", new(0, 0.05f, 40 + i * 5), 0);
        Run(1);
        var car = SetOff(name, new(0.3f, 0.05f, 28), 19);
        Run(3);
        Assert.True(car.Place.Z > 44 && car.Transform.Up.Y > 0.9f, $"It is stopped at {car.Place:0.0}, upright {car.Transform.Up.Y:0.0}.");
    }
}
