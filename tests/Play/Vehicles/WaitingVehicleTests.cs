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
                var nearest = found.Count == 0 ? new(1e6f) : found.MinBy(one => Vector3.Distance(one, place));
                output.WriteLine($"{name} at {place:F1}: now at {nearest:F1}");
                game.Show($"{name.Replace('/', '-')} {place.X:F0} {place.Z:F0}");
                Assert.True(Vector3.Distance(nearest, place) < 1.5f, $"{name} at {place}: nearest is at {nearest}");
            }
        Assert.Empty(game.Problems);
    }
}
