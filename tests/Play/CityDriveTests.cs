using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A drive through the streets with the player's own keys, as fast as the corners allow.</summary>
public sealed class CityDriveTests(ITestOutputHelper output) : CityPlay
{
    private readonly Networks networks = TownGrowth.Town.Networks;
    private readonly List<int> way = [];
    private readonly RandomSource random = new(4);
    private readonly HashSet<Keys> held = [];
    private float backing;

    [Fact]
    public void A_first_car_is_driven_through_the_old_town()
    {
        var home = player.GetPlayerPosition();
        var car = game.World.Scenes.Find<StandingCarHelper>()!.cars.Where(static car => car.VehicleName == "Vehicle/Car/Brisko").MinBy(car => Vector3.DistanceSquared(car.Position, home))!;
        player.TeleportPlayer(car.Position + Vector3.Transform(new(-1.9f, 0.1f, 0), car.Rotation), car.Rotation, isForceTeleport: true);
        game.Run(2);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 6, "The driver's seat");
        way.Add(networks.NearestLane(player.GetPlayerPosition()));
        var (driven, fastest, stood, last) = (0f, 0f, 0f, player.GetPlayerPosition());
        for (var frame = 0; frame < 60 / Clock.Step; frame++)
        {
            Steer();
            game.Frame();
            var place = player.GetPlayerPosition();
            var speed = Vector3.Distance(place, last) / Clock.Step;
            (driven, fastest, stood, last) = (driven + speed * Clock.Step, MathF.Max(fastest, player.GetPlayerVelocity().Length()), speed < 0.3f ? stood + Clock.Step : 0, place);
            Assert.True(stood < 8, $"Stuck at {place} after {driven:0} m.");
            if (frame % 250 == 249) game.Show($"drive {frame / 50 + 1}");
        }
        output.WriteLine($"{driven:0} m in a minute, {fastest * 3.6f:0} km/h at most.");
        Assert.True(driven > 350);
        Assert.Empty(game.Problems);
    }

    /// <summary>Looks ahead along the lane, and presses whole keys as a hand does.</summary>
    private void Steer()
    {
        var (place, velocity) = (player.GetPlayerPosition(), player.GetPlayerVelocity());
        var forward = velocity.Length() > 1 ? Maths.Normalise(velocity) : player.GetPlayerTransform().Forward;
        while (way.Count < 8) way.Add(random.Pick(networks.Lanes[way[^1]].Links));
        while (Vector3.Distance(networks.Lanes[way[0]].Place, place) < 5 + velocity.Length() * 0.35f
            || Vector3.Dot(networks.Lanes[way[0]].Place - place, networks.Lanes[way[1]].Place - networks.Lanes[way[0]].Place) < 0)
        {
            way.RemoveAt(0);
            way.Add(random.Pick(networks.Lanes[way[^1]].Links));
        }
        Vector3 aim = networks.Lanes[way[0]].Place, then = networks.Lanes[way[1]].Place;
        var wanted = Maths.SignedAngle(forward with { Y = 0 }, aim - place with { Y = aim.Y }, Vector3.UnitY);
        var bend = MathF.Max(MathF.Abs(wanted), MathF.Abs(Maths.SignedAngle(aim - place, then - aim, Vector3.UnitY)));
        var most = MathF.Max(5, 16 - bend * 0.16f);
        // Against a wall or somebody: back, with the wheels turned the other way.
        backing = backing > 0 ? backing - Clock.Step : velocity.Length() < 0.4f ? backing - Clock.Step : 0;
        if (backing < -1.5f) backing = 1.6f;
        if (backing > 0)
        {
            Press(Keys.W, false);
            Press(Keys.S, true);
            Press(Keys.A, wanted > 3);
            Press(Keys.D, wanted < -3);
            return;
        }
        Press(Keys.A, wanted < -3);
        Press(Keys.D, wanted > 3);
        Press(Keys.W, velocity.Length() < most);
        Press(Keys.S, velocity.Length() > most + 3);
    }

    private void Press(Keys key, bool on)
    {
        if (on && held.Add(key)) game.Hold(key);
        else if (!on && held.Remove(key)) game.LetGo(key);
    }
}
