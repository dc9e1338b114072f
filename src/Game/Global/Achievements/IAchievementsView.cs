namespace Ostrel.Zelkor.Global;

public interface IAchievementsView : IView
{
    void CreatePanel(AchievementItemInfo info);
    void CreateCategoryButton(AchievementCategory category);
    void UpdatePanel(AchievementItemInfo info);
    void RefreshView();

    /// <summary>How many achievements of each category have something to collect.</summary>
    void SetCategoryButtons(Dictionary<AchievementCategory, int> completedAchievements);
    void ViewAchievement(GameStatisticsType type);
    void ViewByCategory(AchievementCategory category);
}

public interface IAchievementUIController : IUIController
{
    /// <summary>Reads the achievement anew and selects it. The next call of <see cref="GetReward"/> pays its reward.</summary>
    AchievementItemInfo? GetInfoByType(GameStatisticsType type);
    void GetReward();

    /// <summary>Collects the rewards of all achievements at once.</summary>
    void GetAllRewards();

    /// <summary>With <c>all</c>, the rewards of all levels that wait to be collected; otherwise those of the next level.</summary>
    List<RewardItem> GetUIRewardItems(GameStatisticsType type, bool all);
    void OpenDailyTasks();
}

/// <summary>An achievement as its screen shows it, translated.</summary>
public sealed class AchievementItemInfo
{
    public required string Name { get; init; }
    public required GameStatisticsType Type { get; init; }
    public required AchievementCategory Category { get; init; }
    public required string DescriptionKey { get; init; }

    /// <summary>In the player's language.</summary>
    public string Title { get; set; } = "";
    public string Description { get; set; } = "";
    public required Icon? Icon { get; init; }
    public required AchievementLevel[] Levels { get; init; }

    public int Rate, NextLevelRate, CurrentLevel, RewardLevel;

    public int MaxAchievementRate => Levels is [.., var last] ? Math.Min(Rate, last.Rate) : Rate;
}
