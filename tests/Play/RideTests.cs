namespace Ostrel.Zelkor.Play;

/// <summary>Into a car that stands at the kerb, through the streets, and out again.</summary>
public sealed class RideTests : CityPlay
{
    [Fact]
    public void Gets_in_drives_off_and_gets_out()
    {
        var actors = game.Ask<ICurrentActorProcessor>();
        game.Ask<ISpecialVehicleManager>().GetVehiclesPositionByName("Vehicle/Car/Brisko", out var cars);
        var car = cars[0];
        player.TeleportPlayer(car + new Vector3(-2.5f, 0.3f, 0), Quaternion.Identity);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 6, "The driver's seat");
        var from = player.GetPlayerPosition();
        game.Hold(Keys.W);
        game.Run(1.6f);
        game.LetGo(Keys.W);
        game.Run(0.5f);
        Assert.True(Vector3.Distance(from, player.GetPlayerPosition()) > 4, "The car does not move.");
        game.Hold(Keys.S);
        game.Until(() => player.GetPlayerVelocity().Length() < 2, within: 6, "Standing");
        game.LetGo(Keys.S);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 5, "The street");
        Assert.Empty(game.Problems);
    }
}
