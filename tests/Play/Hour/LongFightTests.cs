using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

public sealed class LongFightTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>Cars that have fled still count. Otherwise the streets around a long fight would fill up until none can get away.</summary>
    [Fact, Trait("Length", "Long")]
    public void Two_minutes_of_shooting_bring_no_more_cars_than_an_ordinary_day()
    {
        var somebody = new Restless(game, 1);
        somebody.Settle();
        player.FreezeHp(true);
        var ways = TownGrowth.Town.Networks;
        player.TeleportPlayer(ways.Foot[ways.NearestFoot(new(-230, 0, 175))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, true);
        var (minds, streets, police) = ((SmartCarManager)game.Ask<ISmartCarManager>(), (TrafficManager)game.Ask<ITrafficManager>(), game.Ask<IPoliceManager>());
        var most = 0;
        for (var i = 0; i < 4; i++)
        {
            somebody.Brawl();
            var fled = game.World.Scenes.FindAll<IVehiclePresenter>().Count(car => minds.IsContainsParentId(car.ID) && !police.IsIDCop(car.ID));
            most = Math.Max(most, fled + streets.CountMoveCar);
            output.WriteLine($"{(i + 1) * 40} s: {fled} flee, {streets.CountMoveCar} drive along");
        }
        // Somebody may get into a parked one besides.
        Assert.InRange(most, 8, game.Ask<IQualityManager>().GetMaxMovingCarCount() + 3);
    }
}
