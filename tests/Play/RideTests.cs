/*
 * Follows one ride from the kerb and back to the street, with the current actor telling whether he
 * sits in the car or stands. The road is cleared after he has got in and before he drives off, so
 * the distance covered depends on the car and not on the traffic.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Into a car that stands at the kerb, through the streets, and out again.</summary>
public sealed class RideTests : CityPlay
{
    [Fact]
    public void Gets_in_drives_off_and_gets_out()
    {
        var actors = game.Ask<ICurrentActorProcessor>();
        var cars = game.World.Scenes.Find<StandingCarHelper>()!.cars;
        // Leaves out a car when another parked one stands within 6 of the point 8 ahead of it,
        // then takes the nearest of the rest.
        var car = cars.Where(one => !cars.Any(other => other != one && Vector3.Distance(other.Position, Ahead(one)) < 6))
            .MinBy(one => Vector3.Distance(one.Position, player.GetPlayerPosition()))!;
        // The offset is turned with the car, so he stands beside it whichever way it is parked.
        player.TeleportPlayer(car.Position + Vector3.Transform(new(-2.2f, 0.2f, 0), car.Rotation), car.Rotation, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 6, "The driver's seat");
        // Whoever waits at the lights just ahead must not decide this.
        List<int> others = [];
        game.Ask<ITrafficManager>().GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 25, others);
        foreach (var id in others) game.Ask<ITrafficManager>().ForcedRemoveObjectByID(id);
        var from = player.GetPlayerPosition();
        game.Hold(Keys.W);
        game.Run(1.6f);
        game.LetGo(Keys.W);
        game.Run(0.5f);
        Assert.True(Vector3.Distance(from, player.GetPlayerPosition()) > 4, "The car does not move.");
        game.Hold(Keys.S);
        // He gets out once the car is slower than 2, so the brake is held until then.
        game.Until(() => player.GetPlayerVelocity().Length() < 2, within: 6, "Standing");
        game.LetGo(Keys.S);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 5, "The street");
        Assert.Empty(game.Problems);

        static Vector3 Ahead(IStandingCar car) => car.Position + Vector3.Transform(new(0, 0, 8), car.Rotation);
    }
}
