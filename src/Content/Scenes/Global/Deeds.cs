namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Deeds : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Deeds",
        new DailyTaskManager { rewardForFullDay = DeedRecords.FullDays },
        new DailyTaskUIController(),
        new AchievementManager { achievementsRewardInfo = DeedRecords.Stars },
        new AchievementUIController(),
        new DailyRewardManager(),
        new DailyRewardUIController());
}
