namespace Ostrel.Zelkor.Play;

/// <summary>Into a car that stands at the kerb, through the streets, and out again.</summary>
public sealed class RideTests : CityPlay
{
    [Fact]
    public void Gets_in_drives_off_and_gets_out()
    {
        var actors = game.Ask<ICurrentActorProcessor>();
        game.World.Scenes.Find<StandingCarHelper>()!.cars.OrderBy(one => Vector3.Distance(one.Position, player.GetPlayerPosition())).ToArray().First(HasWayAhead);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 6, "The driver's seat");
        // Cars at the traffic lights ahead are removed, so that they do not decide this test.
        List<int> others = [];
        game.Ask<ITrafficManager>().GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 25, others);
        foreach (var id in others) game.Ask<ITrafficManager>().ForcedRemoveObjectByID(id);
        var from = player.GetPlayerPosition();
        game.Hold(Keys.W);
        game.Until(() => Vector3.Distance(from, player.GetPlayerPosition()) > 4, within: 6, "Driving off");
        game.LetGo(Keys.W);
        game.Hold(Keys.S);
        game.Until(() => player.GetPlayerVelocity().Length() < 2, within: 6, "Standing");
        game.LetGo(Keys.S);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 5, "The street");
        Assert.Empty(game.Problems);
    }

    /// <summary>Goes to the driver's door. What else stands at the kerb must not decide this.</summary>
    private bool HasWayAhead(IStandingCar car)
    {
        player.TeleportPlayer(car.Position + Vector3.Transform(new(-2.2f, 0.2f, 0), car.Rotation), car.Rotation, isForceTeleport: true);
        game.Run(1);
        var (nose, ahead) = (car.Position + Vector3.Transform(new(0, 1, 3.5f), car.Rotation), Vector3.Transform(Vector3.UnitZ, car.Rotation));
        return !Physics.Sweep(Form.Sphere(nose, 0.7f), ahead, 10, out _, GameLayers.City | GameLayers.Props | GameLayers.Vehicles | GameLayers.WithoutWheels);
    }
}
