namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class CountedDeeds : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Statistics",
        new GameStatisticsManager
        {
            savedStatisticTypesInUpdate = Statistics.Distances, statsContainerTypes = Statistics.PerId, statisticsInfo = Statistics.Listed,
        },
        new GameStatisticsUIController());
}
