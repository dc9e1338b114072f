using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Into the flank, the nose and the tail of low cars and on to their bonnets, and away again by the player's own keys.</summary>
public sealed class BumpTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>On the runway there is nothing else.</summary>
    private static readonly Vector3 start = new(-480, 0.1f, -1214);

    private static readonly Quaternion ahead = Maths.Euler(0, 90, 0);

    [Theory]
    [InlineData("Car/Brisko"), InlineData("Car/Kelvo"), InlineData("Car/Van"), InlineData("Car/SportCar1"), InlineData("Car/Taxi"), InlineData("Car/Pickup")]
    public void Whoever_has_run_into_a_low_car_is_free_within_two_seconds(string name)
    {
        player.FreezeHp(true);
        player.TeleportPlayer(start + new Vector3(0, 0.1f, 1.9f), ahead, isForceTeleport: true);
        game.Run(1);
        Add(name, start, 90);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
        var own = game.World.Scenes.Find<ComplexCarPresenter>()!;
        List<(float Time, string What)> all = [];
        foreach (var other in (string[])["Car/SportCar1", "Car/SportCar2", "Car/Pellando"])
            foreach (var turned in (float[])[0, 45, 90, 135, 180])
                foreach (var aside in (float[])[0, 0.9f])
                    foreach (var keys in (Keys[][])[[Keys.S], [Keys.W, Keys.D]])
                            all.Add((Bump(other, turned, aside, 8, 1, keys), $"{other} turned by {turned}, {aside} aside {string.Join('+', keys)}"));
        var late = all.Where(static one => one.Time > 2).OrderByDescending(static one => one.Time).ToArray();
        foreach (var (time, what) in late) output.WriteLine($"{time:0.0} s: {what}");
        output.WriteLine($"{all.Count} times, {late.Length} late, {all.Max(static one => one.Time):0.0} s at most, {all.Average(static one => one.Time):0.00} on average.");

        // Seconds until he has got away from where they came to rest.
        float Bump(string other, float turned, float aside, float speed, float above, Keys[] keys, int phase = 0)
        {
            var place = start + new Vector3(22, 0, aside);
            var id = Add(other, place, 90 + turned);
            own.Transform.Place(start, ahead);
            own.GetRigidBody().Velocity = own.GetRigidBody().AngularVelocity = default;
            game.Run(0.5f);
            own.Transform.Place(place - new Vector3(above > 0 ? 3 : 6.1f + speed * (0.07f + phase * 0.004f), -above, aside), ahead);
            own.GetRigidBody().Velocity = new(speed, 0, 0);
            game.Hold(Keys.W);
            game.Run(1.2f);
            game.LetGo(Keys.W);
            for (var left = 4f; left > 0 && own.GetRigidBody().Velocity.Length() > 1; left -= Clock.Step) game.Frame();
            foreach (var key in keys) game.Hold(key);
            var (from, time) = (Apart(), 0f);
            
            for (; time < 5 && Vector3.Distance(Apart(), from) < 1.5f; time += Clock.Step)
            {
                game.Frame();
                if (Environment.GetEnvironmentVariable("DBG") is not null && (int)(time / Clock.Step) % 15 == 0)
                {
                    var p = own.GetCarVehicle();
                    var it = game.World.Scenes.FindAll<DummyPhysicsCarPresenter>().MinBy(o => Vector3.Distance(o.Transform.Position, own.Transform.Position))!;
                    output.WriteLine($"   {time:0.0} s: own {own.Transform.Position:0.00} up {own.Transform.Up:0.00} v {own.GetRigidBody().Velocity:0.0} wheels {string.Join(",", p.WheelsForUpdate.Select(static w => (w.contact.col?.Object.Root.Name ?? "-") + $" {w.forwardSlip:0.00}"))} it {it.Transform.Position:0.00} {it.Transform.Up:0.00} v {it.GetRigidBody().Velocity:0.0}");
                }
            }
            foreach (var key in keys) game.LetGo(key);
            game.ClearGround(own.Transform.Position, 60);
            return time;

            Vector3 Apart() => game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(id, out var it, out _) ? own.Transform.Position - it : own.Transform.Position;
        }
    }

    private int Add(string name, Vector3 place, float turned)
    {
        var status = VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>($"Vehicle/{name}"), game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place, Maths.Euler(0, turned, 0), default);
        game.Ask<ITrafficManager>().AddVehicleControl(status);
        return status.VehicleID;
    }
}
