namespace Ostrel.Zelkor.Play;

public sealed class RaceSeatTests : StickPlay
{
    [Fact]
    public void A_race_begins_beside_its_car_and_whoever_is_thrown_out_of_it_is_told_to_take_any()
    {
        var quests = game.Ask<IQuestManager>();
        Assert.True(quests.PlayNow("Race/1"));
        game.Run(3);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, 6, "The wheel");
        Assert.True(player.IsPlayerCarDrive() && ((IPlayerActorWithVehicle)actors.GetCurrentActor()!).TryGetVehicleId(out var id) && quests.IsIDQuestVehicle(id));
        game.Run(4.5f);
        Assert.True(quests.GetErrand(out _, out var race));

        var body = game.World.Scenes.Find<ComplexCarPresenter>()!.GetRigidBody();
        var ahead = body.Transform.Forward;
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Wall", o =>
        {
            o.Layer = GameLayers.City;
            o.At(body.Transform.Position + ahead * 12).Add(new BoxCollider { Size = new(20, 12, 3) });
            o.Transform.Rotation = body.Transform.Rotation;
        });
        body.Velocity = ahead * 37;
        game.Until(() => !player.IsPlayerCarDrive(), 2, "The crash");
        game.Run(0.1f);
        Assert.True(quests.GetErrand(out _, out var errand) && errand != race, errand);
        Assert.Empty(game.Problems);
    }
}
