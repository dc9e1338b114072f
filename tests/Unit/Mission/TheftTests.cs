namespace Ostrel.Zelkor.Tests;

public sealed class TheftTests
{
    [Fact]
    public void Only_vehicles_of_others_count_as_taken()
    {
        const int ordered = 1, ofQuest = 2, strangers = 3;
        var (taken, isQuestOver) = (0, false);
        var thefts = new TheftVehiclesCollector();
        _ = new CommonWorld(scene =>
        {
            StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", _ => taken++));
            StandIn.Of<IQuestManager>(("IsIDQuestVehicle", id => !isQuestOver && (int)id[0]! == ofQuest));
            scene.AddBeans("Thefts", thefts);
        });
        thefts.AddIgnore(ordered);
        thefts.AddCollection(ordered);
        thefts.AddCollection(ofQuest);
        isQuestOver = true;
        thefts.AddCollection(ofQuest);
        Assert.Equal(0, taken);
        thefts.AddCollection(strangers);
        thefts.AddCollection(strangers);
        Assert.Equal(1, taken);
    }
}
