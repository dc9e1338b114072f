/*
 * Visits the points at which special vehicles wait, as the scene's SpecialVehicleManager lists
 * them in spawnInfos. One test goes to as many as three points for each vehicle name and requires
 * a vehicle of that name close by. The other goes to each point whose name ends in Aircraft,
 * boards what waits there and flies it off with the keys. Both teleport the player near first and
 * give the game a few seconds before they look or act.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The player goes to see what waits for him.</summary>
public sealed class WaitingVehicleTests(ITestOutputHelper output) : CityPlay
{
    [Fact]
    public void Each_stands_or_floats_where_it_belongs_when_the_player_comes()
    {
        var vehicles = game.Ask<ISpecialVehicleManager>();
        var points = game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos;
        foreach (var group in points.GroupBy(static point => point.NameVehicle))
            foreach (var (name, point) in group.Take(3))
            {
                var place = point!.Position;
                Assert.True(player.TeleportPlayer(place + point.Forward * 11 + new Vector3(0, 1.5f, 0), Maths.LookRotation(-point.Forward), isForceTeleport: true));
                game.Run(4);
                vehicles.GetVehiclesPositionByName(name, out var found);
                // MinBy throws on an empty list of structs, so a place far away stands for none
                // found and the distance check below fails with its message.
                var nearest = found.Count == 0 ? new(1e6f) : found.MinBy(one => Vector3.Distance(one, place));
                output.WriteLine($"{name} at {place:F1}: now at {nearest:F1}");
                game.Show($"{name.Replace('/', '-')} {place.X:F0} {place.Z:F0}");
                // Height counts in this distance as well, so a vehicle that has sunk or dropped by
                // 1.5 m fails.
                Assert.True(Vector3.Distance(nearest, place) < 1.5f, $"{name} at {place}: nearest is at {nearest}");
            }
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Every_plane_takes_off_from_where_it_waits()
    {
        game.Desert();
        var actors = game.Ask<ICurrentActorProcessor>();
        foreach (var (_, point) in game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.Where(static one => one.NameVehicle.EndsWith("Aircraft", StringComparison.Ordinal)))
        {
            var place = point!.Position;
            // He comes up from behind in two steps, 14 m and then 5 m, with two seconds at each.
            foreach (var far in (float[])[14, 5])
            {
                player.TeleportPlayer(place - point.Forward * far + Vector3.UnitY, Maths.LookRotation(point.Forward), isForceTeleport: true);
                // After the first plane he has just been taken out of a cockpit, so he has to be
                // on foot again before the key is pressed.
                game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 10, "Standing");
                game.Run(2);
            }
            game.Show($"plane {place.X:F0} waits");
            game.Tap(Keys.F);
            game.Until(() => actors.GetCurrentActor() is IAircraftPlayerActor, within: 9, $"The cockpit at {place}");
            game.Run(1.5f);
            game.Hold(Keys.Space);
            game.Run(4);
            game.Show($"plane {place.X:F0} rolls");
            // Space stays down while S is added; the four seconds before have given the plane its
            // run.
            game.Hold(Keys.S);
            for (var i = 0; i < 10; i++)
            {
                game.Run(0.5f);
                output.WriteLine($"{place:F0}: {player.GetPlayerPosition() - place:F1}, {player.GetPlayerVelocity().Length():F0} m/s");
            }
            game.Show($"plane {place.X:F0} flies");
            // This is height in the world, not above the waiting point, nine seconds after Space
            // went down.
            Assert.True(player.GetPlayerPosition().Y > 12, $"From {place} it gets no higher than {player.GetPlayerPosition()}.");
            game.LetGo(Keys.S);
            game.LetGo(Keys.Space);
            ((DriverPlayerActor)actors.GetCurrentActor()!).SetupDefaultActor();
        }
        Assert.Empty(game.Problems);
    }
}
