/*
 * Connects the achievement manager with the achievements page and prepares what the page shows.
 * PostResolved builds one AchievementItemInfo for each achievement and has the view create panels
 * and category buttons. Later, LoadDataByType refreshes these same objects from the managers, and
 * UpdateView passes them on to the view. The view calls back GetInfoByType when an achievement is
 * selected, which sets the type that GetReward pays. Rewards from one or more levels are merged
 * into tiles by TilesOf, both for the preview and for the window that opens after collecting.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Another sign for a reward, for the page of achievements alone.</summary>
public sealed record RewardIcon(string RewardName, Icon Icon);

[PostResolveDependency(typeof(IAchievementManager), typeof(IAchievementsView), typeof(ILocalizationManager), typeof(IGameStatisticsManager))]
public sealed class AchievementUIController : BaseUIController, IAchievementUIController, ITaskContainer, IPostResolved
{
    internal RewardIcon[] rewardIcons = [];
    internal AchievementCategory defaultCategory = AchievementCategory.Kills;

    [Inject] private IAchievementManager achievementsManager = null!;
    [Inject] private IAchievementsView achievementsView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDailyTaskView dailyTaskView = null!;

    private readonly Dictionary<GameStatisticsType, AchievementItemInfo> infoByType = [];
    /// <summary>
    /// currentType is the selected achievement. lastRewardedType is set only from Collect until the
    /// end of UpdateView, where it decides which achievement is shown.
    /// </summary>
    private GameStatisticsType currentType = GameStatisticsType.None, lastRewardedType = GameStatisticsType.None;

    public void PostResolved()
    {
        foreach (var record in achievementsManager.GetAchievements())
        {
            // The dictionary and the panel share this object, so later changes by LoadDataByType
            // are seen by both. What the panel has drawn changes only through UpdatePanel.
            var info = infoByType[record.Type] = new AchievementItemInfo
            {
                Name = record.GetName(), Type = record.Type, Category = record.Category, Icon = record.Icon, Levels = record.Levels,
                DescriptionKey = record.Description, Rate = (int)gameStatisticsManager.GetRate(record.Type),
            };
            Translate(info);
            achievementsView.CreatePanel(info);
        }
        // The panels must exist by now, because ViewByCategory below picks one of them to select.
        foreach (var category in infoByType.Values.Select(static info => info.Category).Distinct()) achievementsView.CreateCategoryButton(category);
        achievementsView.ViewByCategory(defaultCategory);
    }

    /// <summary>
    /// Counts achievements, not levels: one with three unpaid levels adds 1.
    /// </summary>
    public int GetCompleteTaskCount() => infoByType.Keys.Count(HasReward);

    public override void OnOpen()
    {
        base.OnOpen();
        // Has to come before the search for a waiting reward, since the view chooses a panel by
        // the levels that are refreshed here.
        UpdateView();
        // The category where a reward waits opens by itself, so that the player need not search for it.
        if (infoByType.Values.FirstOrDefault(info => HasReward(info.Type)) is { } waiting) achievementsView.ViewByCategory(waiting.Category);
    }

    public AchievementItemInfo? GetInfoByType(GameStatisticsType type)
    {
        var info = infoByType.GetValueOrDefault(type);
        // An unknown type clears the selection, so GetReward cannot pay the achievement that was
        // selected before.
        currentType = info is null ? GameStatisticsType.None : type;
        if (info is not null) LoadDataByType(info);
        return info;
    }

    public void GetReward() => Collect([currentType]);
    public void GetAllRewards() => Collect(infoByType.Keys);

    private void Collect(IEnumerable<GameStatisticsType> types)
    {
        List<Reward> rewards = [];
        foreach (var type in types)
        {
            achievementsManager.CollectReward(type, out var some);
            // The list is null for a statistic without an achievement, which then simply adds
            // nothing.
            rewards.AddRange(some ?? []);
        }
        // Must be set before UpdateView, which reads and clears it. Without it, the view would go
        // back to its active category and could choose another achievement.
        lastRewardedType = currentType;
        UpdateView();
        // Opens after the page is up to date, and only if there are items; levels that gave
        // nothing but experience open no window.
        if (rewards.Count > 0) rewardView.Open(TilesOf(rewards));
    }

    public List<RewardItem> GetUIRewardItems(GameStatisticsType type, bool all)
    {
        if (!infoByType.TryGetValue(type, out var info)) return [];
        var rewards = new List<Reward>();
        // The rewards that wait, or else those of the next level.
        var (from, to) = all ? (info.RewardLevel, info.CurrentLevel) : (info.CurrentLevel, Math.Min(info.CurrentLevel + 1, info.Levels.Length));
        // The upper end is excluded. With RewardLevel 1 and CurrentLevel 3 of 5, the waiting
        // levels are 1 and 2, and the next one is 3. At level 5 of 5 the second range is empty, so
        // there are no tiles.
        for (var level = from; level < to; level++) rewards.AddRange(achievementsManager.GetRewardByLevel(level) ?? []);
        return TilesOf(rewards);
    }

    public void OpenDailyTasks() => dailyTaskView.Open();

    private bool HasReward(GameStatisticsType type) => achievementsManager.GetRewardLevelByType(type) < achievementsManager.GetCurrentLevelByType(type);

    private void UpdateView()
    {
        foreach (var info in infoByType.Values)
        {
            LoadDataByType(info);
            achievementsView.UpdatePanel(info);
        }
        // A category with nothing to collect is still included, with the count 0.
        achievementsView.SetCategoryButtons(infoByType.Values.GroupBy(static info => info.Category)
            .ToDictionary(static group => group.Key, group => group.Count(info => HasReward(info.Type))));
        // After a reward the player goes on looking at the same achievement.
        if (lastRewardedType == GameStatisticsType.None) achievementsView.RefreshView();
        else achievementsView.ViewAchievement(lastRewardedType);
        // Cleared so that the next ordinary update refreshes the category instead of returning to
        // this achievement.
        lastRewardedType = GameStatisticsType.None;
    }

    private void Translate(AchievementItemInfo info) =>
        (info.Title, info.Description) = (localizationManager.Translate(info.Name), localizationManager.Translate(info.DescriptionKey));

    private void LoadDataByType(AchievementItemInfo info)
    {
        // Translated on each load, so that a change of language shows the next time the data is
        // read.
        Translate(info);
        info.CurrentLevel = achievementsManager.GetCurrentLevelByType(info.Type);
        info.RewardLevel = achievementsManager.GetRewardLevelByType(info.Type);
        info.Rate = (int)gameStatisticsManager.GetRate(info.Type);
        // After the last level its own rate stays the goal. With rates 10, 50 and 100,
        // CurrentLevel 1 gives 50 and CurrentLevel 3 gives 100 again.
        info.NextLevelRate = info.Levels.Length == 0 ? 0 : info.Levels[Math.Min(info.CurrentLevel, info.Levels.Length - 1)].Rate;
    }

    /// <summary>One tile for each thing: its amounts from several levels are added up.</summary>
    private List<RewardItem> TilesOf(List<Reward> rewards)
    {
        var tiles = new List<RewardItem>();
        // Rewards of 50 and 100 with the same name become one entry of 150. Entries keep the order
        // in which their names first appear.
        Reward[] things = [.. rewards.GroupBy(static reward => reward.RewardName)
            .Select(static group => new Reward { RewardName = group.Key, Count = group.Sum(static reward => reward.Count) })];
        storageManager.GetUIRewardItems(things, tiles);
        // Pairs tiles and things by index, so GetUIRewardItems has to add one tile for each thing,
        // in the same order. A thing without an own sign keeps the icon from the storage.
        for (var i = 0; i < tiles.Count; i++)
            if (Array.Find(rewardIcons, own => own.RewardName == things[i].RewardName) is { Icon: var icon }) tiles[i].Icon = icon;
        return tiles;
    }
}
