/*
 * Ends drives by death, explosion and drowning and checks what is left of them on the player, the
 * camera and the cars. The first test takes a text from Look before he gets in and expects the
 * same text once he lives again. The others cover a car destroyed while he still walks to it, and
 * an offer to be saved that he declines. They lean on PowerPlay for the field, the car and blowing
 * it up.
 */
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
        // Must be taken before the car exists, since Look also counts driven cars.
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
                BlowUp(car);
                break;
            default:
                var ladder = TownGrowth.Town.Spawns.First(static spawn => spawn.Kind == "ladder");
                // Puts him, car included, 25 out from a ladder at the water; the offset is turned
                // by the ladder's yaw so that it points the same way from it wherever it stands.
                player.TeleportPlayer(ladder.Place + Vector3.Transform(new(0, 1, 25), Maths.AngleAxis(ladder.Yaw * Maths.ToDegrees, Vector3.UnitY)), Quaternion.Identity, isForceTeleport: true);
                game.Run(4);
                game.Show("in the sea");
                game.Tap(Keys.F);
                game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor, 8, "Swimming");
                // He has left the sinking car by now, so this death happens in the water and not
                // at the wheel.
                player.CallDie();
                break;
        }
        game.Run(1);
        game.Show(end);
        // He refuses to be saved by an advertisement.
        for (var tries = 0; Time.Scale == 0 && tries < 5; tries++) game.Tap(Keys.Escape, 0.5f);
        // Waits for the ordinary actor too, since he may be alive before he stands.
        game.Until(() => player.IsAlive() && Time.Scale == 1 && actors.GetCurrentActor() is IDefaultPlayerActor, 25, "Coming back to life");
        game.Run(2);
        Assert.Equal(before, Look());
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// The hit reaches him between F and the door. He must give up the walk, and as the driver was
    /// never pulled out, no crime may be counted.
    /// </summary>
    [Fact]
    public void Whoever_walks_to_a_car_that_others_blow_up_has_thrown_nobody_out()
    {
        var cars = game.Ask<ISmartCarManager>();
        var car = cars.SpawnSmartCar("Vehicle/Car/Brisko", ["NPC/SimpleMan1"], Field + new Vector3(0, 0.2f, 5), Maths.Euler(0, 90, 0), -1);
        cars.SetCarBehaviour(car, CarBehaviourType.QuestCar); // The driver waits.
        game.Run(0.5f);
        game.Tap(Keys.F);
        // The hit below goes to the actor of the walk, so it has to be current first.
        Until<IGoToCarPlayerActor>(2, "The walk");
        ((IHitReceiverManager)actors.GetCurrentActor()!).Hit(new() { OwnerId = car, OtherId = -1, Damage = 99999 });
        game.Run(1);
        Assert.IsNotType<GoToCarPlayerActor>(actors.GetCurrentActor());
        Assert.Equal(0, game.Ask<IPoliceManager>().CurrentCriminalPoints());
    }

    /// <summary>A car stands on the field, a boat lies on the open sea.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_does_not_want_it_mended_dies_with_it(bool isBoat)
    {
        int vehicle;
        if (isBoat)
        {
            var sea = new Vector3(290, 0, 1000);
            player.TeleportPlayer(sea, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            Assert.True(game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle("Vehicle/Special/LaunchShip", sea + new Vector3(3, 0, 0), Quaternion.Identity, out vehicle));
        }
        else
        {
            vehicle = Car(0, 0);
            player.TeleportPlayer(Field + new Vector3(0, 0.1f, 2), Quaternion.Identity, isForceTeleport: true);
        }
        // Turned on before the explosion, so that the question appears and stops time.
        game.OfferLife(true);
        game.Run(10);
        // Asks before each tap whether he already drives, because another F would let him out
        // again.
        for (var tries = 0; tries < 4 && !player.IsPlayerCarDrive(); tries++)
        {
            game.Tap(Keys.F);
            game.Run(3);
        }
        BlowUp(vehicle);
        game.Run(0.5f);
        // Time standing still is the sign that the question is open; Escape then declines it.
        Assert.Equal(0, Time.Scale);
        game.Show("the question");
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        Assert.False(player.IsAlive());
        // The wreck must carry the id of the vehicle he was in, so another wreck does not satisfy
        // this.
        Assert.True(game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Exists(one => one.ID == vehicle));
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// Gathers what a drive changes into one text, so that a failed comparison shows both states.
    /// It names the parent he hangs on, which would betray a player still fastened to a car.
    /// </summary>
    private string Look()
    {
        var (camera, body) = (game.Ask<ICameraManager>(), player.GetPlayerTransform());
        return $"{camera.GetCurrentMode().GetType().Name}, follows him {camera.GetFollowTarget() == body}, hangs on {body.Object.Parent?.Name}, scale {body.LocalScale}, "
            + $"driving {player.IsPlayerCarDrive()}, driven cars {game.World.Scenes.FindAll<ComplexCarPresenter>().Count}";
    }
}
