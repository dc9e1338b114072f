namespace Ostrel.Zelkor.Play;

/// <summary>However a drive ends, afterwards the player stands there as if he had never been in a car.</summary>
public sealed class BadEndTests : PowerPlay
{
    [Theory]
    [InlineData("he dies at the wheel")]
    [InlineData("the car blows up")]
    [InlineData("the car drowns")]
    public void Everything_is_as_it_was(string end)
    {
        var before = Look();
        var car = Car(0, 0);
        player.TeleportPlayer(Field + new Vector3(0, 0.1f, 2), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, 6, "The wheel");
        game.Run(1);
        switch (end)
        {
            case "he dies at the wheel":
                player.CallDie();
                break;
            case "the car blows up":
                ((IHitReceiverManager)actors.GetCurrentActor()!).Hit(new() { OwnerId = car, OtherId = -1, Damage = 99999 });
                break;
            default:
                var ladder = TownGrowth.Town.Spawns.First(static spawn => spawn.Kind == "ladder");
                player.TeleportPlayer(ladder.Place + Vector3.Transform(new(0, 1, 25), Maths.AngleAxis(ladder.Yaw * Maths.ToDegrees, Vector3.UnitY)), Quaternion.Identity, isForceTeleport: true);
                game.Run(4);
                game.Show("in the sea");
                game.Tap(Keys.F);
                game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor, 8, "Swimming");
                player.CallDie();
                break;
        }
        game.Run(1);
        game.Show(end);
        // Nobody pays for his life with an advertisement here.
        for (var tries = 0; Time.Scale == 0 && tries < 5; tries++) game.Tap(Keys.Escape, 0.5f);
        game.Until(() => player.IsAlive() && Time.Scale == 1 && actors.GetCurrentActor() is IDefaultPlayerActor, 25, "Coming back to life");
        game.Run(2);
        Assert.Equal(before, Look());
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_gives_up_his_burning_car_gets_out_of_it_first()
    {
        var car = Car(0, 0);
        player.TeleportPlayer(Field + new Vector3(0, 0.1f, 2), Quaternion.Identity, isForceTeleport: true);
        game.Run(11); // Nobody is asked before.
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, 6, "The wheel");
        ((IHitReceiverManager)actors.GetCurrentActor()!).Hit(new() { OwnerId = car, OtherId = -1, Damage = 99999 });
        game.Run(0.5f);
        Assert.Equal(0, Time.Scale);
        game.Show("the question");
        game.Tap(Keys.Escape);
        game.Run(3);
        game.Show("beside the fire");
        Assert.Equal((true, 1f), (player.IsAlive(), Time.Scale));
        Assert.IsAssignableFrom<IDefaultPlayerActor>(actors.GetCurrentActor());
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
        Assert.Empty(game.Problems);
    }

    private string Look()
    {
        var (camera, body) = (game.Ask<ICameraManager>(), player.GetPlayerTransform());
        return $"{camera.GetCurrentMode().GetType().Name}, follows him {camera.GetFollowTarget() == body}, hangs on {body.Object.Parent?.Name}, scale {body.LocalScale}, "
            + $"driving {player.IsPlayerCarDrive()}, driven cars {game.World.Scenes.FindAll<ComplexCarPresenter>().Count}";
    }
}
