/*
 * Builds a walled field full of random obstacles and drives the vehicles through it with random
 * inputs, to find states that physics should not reach. The test holds each input through Follow,
 * which checks position and speed after every frame, and now and then calls GetsAway to see that
 * the car can still free itself. Both random sources have fixed seeds, one for the layout and one
 * for the inputs, so adding or reordering draws changes what a run meets.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Kerbs, ramps, walls and heaps without any order, for drivers without any sense.</summary>
[Yard("Rough ground")]
public sealed class RoughGroundYard : Yard
{
    /// <summary>
    /// Half the side of the field in metres: the walls stand at this distance from the middle, and
    /// Follow takes a car beyond it as flown out.
    /// </summary>
    private const float Half = 70;

    private readonly RandomSource chance = new(11);

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        var random = new RandomSource(5);
        // The block is 4 thick with its centre at -2, so the ground lies at height 0, from which
        // Follow measures sinking.
        Course.Block(scene, new(0, -2, 0), new(4 * Half, 4, 4 * Half), 0x7C8084);
        for (var side = 0; side < 4; side++)
        {
            // Quarter turns put the walls on the four sides. Even sides lie across Z and so are
            // long in X, odd ones the other way round.
            var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, side * 90, 0));
            Course.Block(scene, way * Half + new Vector3(0, 10, 0), side % 2 == 0 ? new(2 * Half, 20, 2) : new(2, 20, 2 * Half), 0xA7654C);
        }
        // Whatever is higher than a kerb leaves a way out around it.
        var high = new List<Vector3> { Vector3.Zero };
        for (var i = 0; i < 400; i++)
        {
            var at = new Vector3(random.Range(-Half + 9, Half - 9), 0, random.Range(-Half + 9, Half - 9));
            var (turned, size) = (random.Range(0, 360), new Vector3(random.Range(0.4f, 7), random.Pick([0.06f, 0.14f, 0.3f, 0.8f, 3]), random.Range(0.4f, 7)));
            var isRamp = i % 3 == 0;
            var isLow = size.Y < 0.2f && !isRamp;
            // Ramps count as high whatever size was drawn. A block of 0.3 that is 10 m from a ramp
            // is left out, while one of 0.14 is placed.
            if (!isLow && high.Exists(other => Vector3.Distance(at, other) < 15)) continue;
            if (!isLow) high.Add(at);
            if (isRamp) Course.Wedge(scene, at, random.Range(4, 10), random.Range(2, 6), random.Range(0.4f, 2.5f), i % 2 == 0, turned);
            else Course.Block(scene, at + new Vector3(0, size.Y / 2, 0), size, 0xC9C2B4, turned: turned);
        }
    }

    [Fact]
    public void Ten_thousand_senseless_inputs_leave_every_vehicle_whole()
    {
        var ids = Garage.All;
        foreach (var id in ids)
        {
            var car = Garage.Park(Scene, id, new(0, 0.3f, 0), tuning: Tunings.Of(id));
            car.Throttle = 0.9f;
            // The ten thousand inputs are shared out among the vehicles, rounded down for each.
            for (var i = 0; i < 10_000 / ids.Length; i++)
            {
                (car.Steer, car.Pedal) = (chance.Range(-1, 2), chance.Range(0, 5) switch { 0 => -1, 1 => 0, _ => 1 });
                Follow(car, chance.Range(0.04f, 1));
                // Comes after inputs 39, 79 and so on, wherever the car happens to be by then.
                if (i % 40 == 39) GetsAway(car, i);
            }
            car.Object.Destroy();
            World.Frame();
        }
    }

    /// <summary>
    /// Keeps the present input for the given time and fails at the first frame that breaks a rule.
    /// </summary>
    private void Follow(Chauffeur car, float seconds)
    {
        var (before, below) = (car.Body.Velocity, 0f);
        for (var time = 0f; time < seconds; time += Clock.Step)
        {
            World.Frame();
            var (place, speed) = (car.Transform.Position, car.Body.Velocity);
            // A single NaN or infinity in any of the three vectors carries through to the sum, so
            // one check covers them all.
            Assert.True(float.IsFinite(place.LengthSquared() + speed.LengthSquared() + car.Body.AngularVelocity.LengthSquared()), $"{car.Object.Name} holds a number that is none.");
            // A car that falls hard sinks into its springs and comes up again.
            below = place.Y < -0.1f - car.Tuning.Travel ? below + Clock.Step : 0;
            // The count starts again once the car is back up, so only half a second in a row
            // fails, but a depth of 1.5 m fails at once.
            Assert.True(below < 0.5f && place.Y > -1.5f, $"{car.Object.Name} has sunk at {place}.");
            Assert.True(place.Y < 14 && MathF.Abs(place.X) < Half && MathF.Abs(place.Z) < Half, $"{car.Object.Name} has flown to {place} at {speed}.");
            // Only a gain in speed is limited, to 12 m/s within a frame; a crash may stop the car
            // dead.
            Assert.True(speed.Length() < before.Length() + 12, $"{car.Object.Name} is thrown at {place}, from {before} to {speed}.");
            before = speed;
        }
    }

    /// <summary>Somebody who tries for a while must get free.</summary>
    private void GetsAway(Chauffeur car, int after)
    {
        var from = car.Transform.Position;
        var most = 0f;
        // Steering repeats after three tries and the pedal after two, so six tries go through all
        // their combinations.
        for (var tries = 0; tries < 14 && most < 1.5f; tries++)
        {
            (car.Steer, car.Pedal) = (tries % 3 - 1, tries % 2 == 0 ? -1 : 1);
            // Later tries last longer, from 60 frames up to 190.
            for (var i = 0; i < 60 + tries * 10; i++)
            {
                World.Frame();
                // The farthest point counts, so a car that rolls back has still got away.
                most = MathF.Max(most, Vector3.Distance(from, car.Transform.Position));
            }
        }
        Assert.True(most >= 1.5f, $"{car.Object.Name} is stuck at {from} after {after} inputs, up {car.Transform.Up}.");
    }
}
