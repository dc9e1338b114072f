/*
 * Checks that TheftVehiclesCollector sends one statistics event for a taken vehicle id, none when
 * the same id is collected again, and none for an id that was passed to AddIgnore.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class TheftTests
{
    [Fact]
    public void Only_vehicles_of_others_count_as_taken()
    {
        const int ordered = 1, strangers = 2;
        var taken = 0;
        var thefts = new TheftVehiclesCollector();
        _ = new CommonWorld(scene =>
        {
            StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", _ => taken++));
            scene.AddBeans("Thefts", thefts);
        });
        thefts.AddIgnore(ordered);
        thefts.AddCollection(ordered);
        Assert.Equal(0, taken);
        thefts.AddCollection(strangers);
        thefts.AddCollection(strangers);
        Assert.Equal(1, taken);
    }
}
