using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The player drives into low cars and onto them, and gets away again with his own keys.</summary>
public sealed class BumpTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>On the runway there is nothing else.</summary>
    private static readonly Vector3 start = new(-480, 0.1f, -1214);

    private static readonly Quaternion ahead = Maths.Euler(0, 90, 0);

    /// <summary>
    /// Cars that meet fast are inside each other when they first touch, and by how much is chance: so each blow comes from a few
    /// slightly different places.
    /// </summary>
    [Theory, InlineData("Vehicle/Car/Brisko"), InlineData("Vehicle/Car/Kelvo"), InlineData("Vehicle/Car/SportCar1"), InlineData("Vehicle/Car/Van")]
    public void Whoever_has_run_into_a_low_car_drives_away_from_it(string name)
    {
        player.FreezeHp(true);
        var own = TakeWheel(name, start, ahead);
        List<(float Time, string What)> all = [];
        foreach (var other in (string[])["Vehicle/Car/SportCar2", "Vehicle/Car/Pellando"])
        {
            foreach (var turned in (float[])[0, 90, 180, 200])
                foreach (var speed in (float[])[10, 18, 22, 27])
                    for (var i = 0; i < 4; i++) Try(other, turned, speed, new(-6.1f - speed * (0.07f + i * 0.004f), 0, 0), Keys.S);
            foreach (var turned in (float[])[0, 45, 90, 135, 180])
                foreach (var aside in (float[])[0, 0.9f]) Try(other, turned, 8, new(-3, 1, aside), Keys.S);
            foreach (var turned in (float[])[0, 35, 90, 145, 180]) Try(other, turned, 17, new(-7.3f, 0, 0.9f), Keys.W, Keys.D);
        }
        foreach (var (time, what) in all.OrderByDescending(static one => one.Time).Take(5)) output.WriteLine($"{time:0.0} s: {what}");
        var worst = all.MaxBy(static one => one.Time);
        Assert.True(worst.Time < 2.5f, $"It takes {worst.Time:0.0} s: {worst.What}");
        Assert.Empty(game.Problems);

        void Try(string other, float turned, float speed, Vector3 from, params Keys[] keys) =>
            all.Add((Bump(other, turned, speed, from, keys), $"{other} turned by {turned}, at {speed} m/s from {from:0.00}, {string.Join('+', keys)}"));

        // Seconds until they part, counted from where both have come to rest.
        float Bump(string other, float turned, float speed, Vector3 from, Keys[] keys)
        {
            var place = start + new Vector3(22, 0, 0);
            var id = AddVehicle(other, place, Maths.Euler(0, 90 + turned, 0));
            Set(start, 0);
            game.Run(0.5f);
            Set(place + from, speed);
            game.Hold(Keys.W);
            game.Run(1.2f);
            game.LetGo(Keys.W);
            for (var left = 4f; left > 0 && own.Velocity.Length() > 1; left -= Clock.Step) game.Frame();
            foreach (var key in keys) game.Hold(key);
            var (together, time) = (Apart(), 0f);
            for (; time < 5 && Vector3.Distance(Apart(), together) < 1.5f; time += Clock.Step) game.Frame();
            foreach (var key in keys) game.LetGo(key);
            game.ClearGround(own.Transform.Position, 60);
            return time;

            Vector3 Apart() => own.Transform.Position - (game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(id, out var it, out _) ? it : default);
        }

        void Set(Vector3 place, float speed)
        {
            own.Transform.Place(place, ahead);
            (own.Velocity, own.AngularVelocity) = (new(speed, 0, 0), default);
        }
    }

    /// <summary>A vehicle at the kerb is as firm as a wall until it is hit.</summary>
    [Fact]
    public void A_bicycle_that_breaks_does_not_stop_a_car()
    {
        var own = TakeWheel("Vehicle/Car/Brisko", start, ahead);
        AddVehicle("Vehicle/Moto/Bicycle", start + new Vector3(22, 0, 0), ahead);
        own.Velocity = new(15, 0, 0);
        game.Hold(Keys.W);
        game.Run(2);
        game.LetGo(Keys.W);
        Assert.True(own.Transform.Position.X > start.X + 27);
        Assert.Empty(game.Problems);
    }
}
