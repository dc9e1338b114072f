/*
 * Checks that a player set down beyond the limit of the sea, swimming or aboard a boat, is moved
 * back to open water close by. Each case first lets him swim inside the limit and, if asked,
 * boards a boat with him. Then it moves him outwards on the same line from the centre and waits
 * for the game to carry him back.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A player who leaves the world by sea is brought back to the sea.</summary>
public sealed class WorldEdgeTests : CityPlay
{
    /// <summary>Off the two capes that come close to the limit, and where there is nothing but water.</summary>
    [Theory]
    [InlineData(-1270, 1040, true), InlineData(-1270, 1040, false)]
    [InlineData(1150, 1190, true)]
    [InlineData(300, -1600, true)]
    public void He_floats_near_where_he_left(float x, float z, bool isInBoat)
    {
        game.Desert();
        var actors = game.Ask<ICurrentActorProcessor>();
        var left = new Vector3(x, 0, z);
        player.TeleportPlayer(left, Quaternion.Identity, isForceTeleport: true);
        game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor, within: 5, "Swimming");
        if (isInBoat)
        {
            Assert.True(game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle("Vehicle/Special/LaunchShip", player.GetPlayerPosition() with { Y = 0 } + new Vector3(3, 0, 0), Quaternion.Identity, out _));
            game.Run(1);
            for (var tries = 0; tries < 4 && actors.GetCurrentActor() is not IShipPlayerActor; tries++)
            {
                game.Tap(Keys.F);
                game.Run(0.8f);
            }
            Assert.True(actors.GetCurrentActor() is IShipPlayerActor, "He is not aboard.");
        }
        // The direction stays and the distance from the centre becomes 1685: (300, -1600) lies
        // about 1628 out, so that player is moved some 57 further. From here on, left is the place
        // he must come back near to.
        left = Vector3.Normalize(left) * 1685;
        player.TeleportPlayer(left with { Y = player.GetPlayerPosition().Y }, Quaternion.Identity, isForceTeleport: true);
        game.Until(() => Vector3.Distance(player.GetPlayerPosition(), left) > 60, within: 5, "The way back");
        game.Run(2);
        game.Show($"back {x} {isInBoat}");
        var place = player.GetPlayerPosition();
        Assert.True(Vector3.Distance(place, left) < 300, $"He is at {place}, far from {left}.");
        Assert.True(isInBoat ? actors.GetCurrentActor() is IShipPlayerActor : actors.GetCurrentActor() is ISwimmingPlayerActor, $"{actors.GetCurrentActor()} at {place}");
        Assert.Equal(0, game.Ask<IPoliceManager>().CurrentCriminalStars());
        // The ray runs from Y 50 down to Y -4, so anything of the city above him or just under the
        // surface fails the test.
        Assert.True(!Physics.Ray(place with { Y = 50 }, -Vector3.UnitY, 54, out var hit, GameLayers.City), $"He lies at {place}, on {hit.Point}.");
        Assert.Empty(game.Problems);
    }
}
