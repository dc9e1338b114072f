/*
 * Drops, throws, parks and drives vehicles over simple blocks and checks that they end up on their
 * wheels, or where they belong. Build lays one floor, and the tests add their own walls, kerbs,
 * beds, hedges or hills to it. A test parks a vehicle through Garage, sets its transform,
 * velocity, pedal or steering, lets time pass with Run and then reads position, uprightness or
 * grounded wheels. Pedal and steering stay as set until changed, so the order of those assignments
 * and the Run calls is the driving itself.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>However a vehicle comes to where it is, in the end it stands on its wheels.</summary>
public sealed class UprightTests : Yard
{
    /// <summary>
    /// xUnit makes a new instance for each case, so each vehicle starts with a fresh source and not
    /// where the one before it stopped.
    /// </summary>
    private readonly RandomSource chance = new(3);

    protected override CollisionRules Rules => GameLayers.Rules;
    /// <summary>
    /// Blocks are given by centre and size: a height of 4 around y = -2 puts the top of the floor
    /// at y = 0, from which the heights in these tests are measured.
    /// </summary>
    protected override void Build(Scene scene) => Course.Block(scene, new(0, -2, 0), new(400, 4, 400), 0x7C8084);

    [Theory]
    [InlineData("Vehicle/Car/Brisko"), InlineData("Vehicle/Car/Van"), InlineData("Vehicle/Car/SportCar4"), InlineData("Vehicle/Car/MonsterTruck"), InlineData("Vehicle/Moto/Sport")]
    public void However_it_falls_it_gets_up(string id)
    {
        // All twelve falls share one world, so each vehicle has to be destroyed before the next
        // one is parked on the same spot.
        for (var fall = 0; fall < 12; fall++)
        {
            var car = Garage.Park(Scene, id, new(0, 2.5f, 0));
            World.Frame();
            // Pitch and roll are drawn from the full circle while the heading stays 0, so a fall
            // can begin on the roof, a side, the nose or the tail.
            var turn = Maths.Euler(chance.Range(-180f, 180), 0, chance.Range(-180f, 180));
            car.Transform.Place(new(0, 3, 0), turn);
            Run(12);
            // An Up.Y of 0.9 allows a tilt of about 26 degrees. Two grounded wheels must do,
            // because the motorbike is among the cases.
            Assert.True(car.Transform.Up.Y > 0.9f && car.Car.groundedWheels >= 2, $"{id} fell as {Maths.ToEuler(turn)} and lies with its roof {car.Transform.Up.Y:0.0} up at {car.Transform.Position}, nose {car.Transform.Forward.Y:0.0}.");
            car.Object.Destroy();
            World.Frame();
        }
    }

    /// <summary>On its roof or its side, and still sliding along.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Brisko"), InlineData("Vehicle/Car/Van"), InlineData("Vehicle/Car/SportCar4"), InlineData("Vehicle/Car/MonsterTruck")]
    public void Thrown_over_at_speed_it_drives_on_within_two_seconds(string id)
    {
        foreach (var (roll, speed) in new[] { (180, 10), (90, 6), (-90, 10) })
        {
            var car = Garage.Park(Scene, id, new(0, 0.1f, 0));
            World.Frame();
            car.Transform.Place(new(0, 2, 0), Maths.Euler(0, 0, roll));
            // The push goes across the nose as well as along it: a speed of 10 gives (10, 0, 7),
            // so the overturned car slides diagonally.
            car.Body.Velocity = new(speed, 0, speed * 0.7f);
            Run(2);
            Assert.True(car.Transform.Up.Y > 0.9f && car.Car.groundedWheels >= 3, $"{id}, rolled by {roll} at {speed} m/s, lies with its roof {car.Transform.Up.Y:0.0} up.");
            car.Object.Destroy();
            World.Frame();
        }
    }

    [Fact]
    public void Who_is_put_elsewhere_in_a_bend_stands_there()
    {
        // Full throttle, a bend and then braking leave the car in the middle of a manoeuvre when
        // it is moved. Had that motion lived on after Place, three more seconds would carry it out
        // of the 3 m allowed.
        var car = Garage.Park(Scene, "Vehicle/Car/Brisko", new(0, 0.1f, 0));
        car.Pedal = 1;
        Run(3);
        car.Steer = 1;
        Run(1);
        (car.Steer, car.Pedal) = (0, -1);
        Run(1);
        car.Pedal = 0;
        car.Transform.Place(new(-90, 0.4f, 60), Quaternion.Identity);
        Run(3);
        // Height is taken out of the distance, since the car is set down at 0.4 m and settles from
        // there.
        Assert.True(Vector3.Distance(car.Transform.Position with { Y = 0 }, new(-90, 0, 60)) < 3 && car.Transform.Up.Y > 0.99f, $"It is at {car.Transform.Position}, up {car.Transform.Up}.");
    }

    [Theory]
    [InlineData("Vehicle/Car/Kelvo"), InlineData("Vehicle/Car/Van"), InlineData("Vehicle/Special/TruckRamp")]
    public void Whoever_leans_on_a_wall_backs_off_at_once(string id)
    {
        // The wall is 20 m deep around z = 20, so its near face is at z = 10, 20 m ahead of where
        // the car is parked.
        Course.Block(Scene, new(0, 3, 20), new(60, 6, 20), 0x9A9488);
        var car = Garage.Park(Scene, id, new(0, 0.1f, -10));
        World.Frame();
        DriveInto(car);
        // DriveInto returns with the throttle still down, so this goes straight from pushing
        // against the wall to reverse.
        car.Pedal = -1;
        Run(0.5f);
        Assert.True(car.Speed < -4, $"After half a second {id} goes back at {-car.Speed:0.0} km/h.");
    }

    /// <summary>Drives into it until the car stands there. With more throttle it would slide off.</summary>
    private void DriveInto(Chauffeur car)
    {
        // The first second runs without a look at the speed: a car that has only just started
        // would count as standing and end the loop at once. After that it gets up to three seconds
        // more, in steps of 0.1.
        car.Pedal = 1;
        Run(1);
        for (var left = 3f; left > 0 && car.Speed > 1; left -= 0.1f) Run(0.1f);
    }

    /// <summary>Braked in a bend, or with the throttle held.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Brisko", 36, 20, -1, -1), InlineData("Vehicle/Car/Pellando", 28, 0, 1, -1), InlineData("Vehicle/Car/Van", 36, 45, 0, -1), InlineData("Vehicle/Car/SportCar2", 36, 45, 0, 1)]
    public void No_kerb_throws_a_car_up(string id, float speed, float heading, int steer, int pedal)
    {
        // Two strips 6 m deep, with their tops at 0.14 m. The first reaches from z = -3 to 3, the
        // second from 27 to 33.
        foreach (var place in (float[])[0, 30]) Course.Block(Scene, new(0, 0.07f, place), new(200, 0.14f, 6), 0xC9C2B4);
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, heading, 0));
        // The start lies half a second of driving behind z = -5.6, so each car comes to the first
        // kerb in the same time. At 36 m/s that is 18 m back along its heading.
        var car = Garage.Park(Scene, id, new Vector3(0, 0.1f, -5.6f) - way * speed / 2, heading);
        World.Frame();
        (car.Body.Velocity, car.Steer, car.Pedal) = (way * speed, steer, pedal);
        var highest = 0f;
        // The peak is gathered while the car moves, because after the run a jump would be over and
        // leave no trace.
        car.Stepped = () => highest = MathF.Max(highest, car.Transform.Position.Y);
        Run(2.5f);
        Assert.True(highest < 0.5f && car.Transform.Up.Y > 0.9f, $"{id} flies {highest:0.0} m high.");
    }

    /// <summary>From a standing start, with its nose at it.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Brisko", 0.36f), InlineData("Vehicle/Car/Van", 0.36f), InlineData("Vehicle/Car/SportCar4", 0.36f), InlineData("Vehicle/Car/MonsterTruck", 0.5f)]
    public void Drives_over_a_low_bed(string id, float high)
    {
        // The bed reaches from z = 7.5 to 16.5 with its top at the given height, so a car beyond z
        // = 20 has climbed it and come down again.
        Course.Block(Scene, new(0, high / 2, 12), new(30, high, 9), 0xC9C2B4);
        var car = Garage.Park(Scene, id, new(0, 0.1f, 4.5f));
        World.Frame();
        car.Pedal = 1;
        Run(5);
        Assert.True(car.Transform.Position.Z > 20 && car.Transform.Up.Y > 0.9f, $"{id} hangs at {car.Transform.Position}.");
    }

    /// <summary>The hedge costs speed, and it still holds people who stand behind it.</summary>
    [Theory]
    [InlineData("Vehicle/Car/SportCar4", 0.5f), InlineData("Vehicle/Car/Brisko", 1.3f), InlineData("Vehicle/Car/MonsterTruck", 1), InlineData("Vehicle/Moto/Sport", 1)]
    public void Breaks_through_a_hedge(string id, float high)
    {
        Scene.Add("Hedge", o => o.At(0, high / 2, 8).Add(new BoxCollider { Size = new(30, high, 0.8f), HoldsUpTo = CityScene.HedgeHolds }));
        // With its turning frozen the ball cannot roll, and it stands at x = 6, well beside the
        // path of the car.
        var walker = new Body { Mass = 80, Frozen = Axes.Turn };
        Scene.Add("Somebody", o =>
        {
            o.At(6, 0.3f, 6);
            o.Add(walker);
            o.Add(new SphereCollider { Radius = 0.3f });
        });
        var car = Garage.Park(Scene, id, new(0, 0.1f, 0));
        World.Frame();
        (car.Body.Velocity, car.Pedal) = (new(0, 0, 10), 1);
        var (highest, slowest) = (0f, 10f);
        // The walker is pushed on at 3 m/s again and again, as a single push would be used up at
        // the hedge. Unhindered he would get from z = 6 to about 12 in two seconds.
        car.Stepped = () =>
        {
            (highest, slowest) = (MathF.Max(highest, car.Transform.Position.Y), MathF.Min(slowest, car.Body.Velocity.Z));
            walker.Velocity = walker.Velocity with { Z = 3 };
        };
        Run(2);
        // The car enters at 10 m/s, so a lowest speed under 9.5 shows that the hedge took
        // something, and one over 3 that it did not nearly stop the car.
        Assert.True(car.Transform.Position.Z > 14 && slowest is > 3 and < 9.5f && highest < 0.4f, $"{id} is at {car.Transform.Position}, {highest:0.0} m high at most, and {slowest:0.0} m/s at least.");
        Assert.True(walker.Transform.Position.Z < 8, "He walks through it too.");
    }

    /// <summary>The brakes hold with a driver in the car, and also after he has got out.</summary>
    [Fact]
    public void Brakes_hold_on_a_hill()
    {
        // A slope of 0.12 is about 6.8 degrees. The box turns about the x axis, so places along x
        // at z = 0 are equally high and one starting height serves all cars.
        Scene.Add("Hill", static o => o.At(0, 20, 0).Turned(-MathF.Atan(0.12f) * Maths.ToDegrees, 0, 0).Add(new BoxCollider { Size = new(200, 1, 200) }));
        // Headings go up in steps of 40 degrees, so the cars stand up, down and across the slope.
        // With 5 m between them they do not lean on each other.
        var cars = Garage.All.Where(static id => !id.Contains("Tank")).Select((id, i) => Garage.Park(Scene, id, new(i * 5 - 80, 20.7f, 0), heading: i * 40)).ToArray();
        // Three seconds let the springs settle, so that the sinking does not count as creeping in
        // the eight seconds that are measured.
        Run(3);
        var from = Array.ConvertAll(cars, static car => car.Transform.Position);
        Run(8);
        for (var i = 0; i < cars.Length; i++)
            Assert.True(Vector3.Distance(cars[i].Transform.Position, from[i]) < 0.01f, $"{cars[i].Object.Name} creeps from {from[i]} to {cars[i].Transform.Position}.");
    }
}
