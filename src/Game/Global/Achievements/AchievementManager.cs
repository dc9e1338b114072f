/*
 * Turns statistic totals into achievement levels, remembers how far each one was reached and paid,
 * and pays the difference. PostResolved fills the table by statistic from the database and the
 * saved preferences; until it has run, lookups find nothing. SetAchievementRate raises
 * CurrentLevel and CollectReward brings RewardLevel up to it, so the levels between the two are
 * those that still wait. Items go to the storage at once, while experience gathers in
 * experienceForSaving until a live experience manager can take it.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>The rewards for each level, which are the same for all achievements. Levels count from 0.</summary>
public sealed class AchievementRewardInfo
{
    internal Reward[][] rewards = [];

    public Reward[]? GetRewards(int level) => level >= 0 && level < rewards.Length ? rewards[level] : null;
}

[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager), typeof(ILoadSceneManager))]
public sealed class AchievementManager : Announcer<AchievementEvent, AchievementEventParametrs>, IAchievementManager, IPostResolved
{
    internal AchievementRewardInfo achievementsRewardInfo = null!;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private readonly Dictionary<GameStatisticsType, BaseAchievement> achievementsByType = [];
    private List<AchievementInfo> achievementsList = [];
    /// <summary>
    /// Experience that was earned but not yet handed to a mission. It is also kept in the
    /// preferences, so it outlives a restart.
    /// </summary>
    private int experienceForSaving;
    private IExpManager? expManager;

    public void PostResolved()
    {
        experienceForSaving = preferenceManager.LoadValue(AchievementsKeysContainer.ExperienceKey, 0);
        achievementsList = databaseManager.GetAllInfoByType<AchievementInfo>();
        // Add throws on a second record for the same statistic, so the database must hold at most
        // one achievement for each type.
        foreach (var info in achievementsList)
            achievementsByType.Add(info.Type, new(info)
            {
                CurrentLevel = preferenceManager.LoadValue(AchievementsKeysContainer.LevelKey + info.Type, 0),
                RewardLevel = preferenceManager.LoadValue(AchievementsKeysContainer.RewardLevelKey + info.Type, 0),
            });
    }

    public void SetExpManager(IExpManager expManager) => this.expManager = expManager;

    public void SetAchievementRate(GameStatisticsType type, float total)
    {
        // The order matters: SetRate comes last because it changes the level. A negative total, an
        // unknown statistic or a total that reaches no new level ends here, without saving or
        // raising an event.
        if (total < 0 || !achievementsByType.TryGetValue(type, out var achievement) || !achievement.SetRate(total)) return;
        preferenceManager.SaveValue(AchievementsKeysContainer.LevelKey + type, achievement.CurrentLevel);
        // Raised once for each call, even when the total passed several levels.
        Events.RaiseEvent<AchievementUpgradeEvent>(new(achievement.Info.Icon, achievement.Info.achievementName));
    }

    /// <summary>Does nothing: levels depend on the total of all items, not on a single one.</summary>
    public void SetAchievementRate(GameStatisticsType type, string itemId, float total) { }

    public List<AchievementInfo> GetAchievements() => achievementsList;
    public int GetRewardLevelByType(GameStatisticsType type) => achievementsByType.TryGetValue(type, out var achievement) ? achievement.RewardLevel : 0;
    public int GetCurrentLevelByType(GameStatisticsType type) => achievementsByType.TryGetValue(type, out var achievement) ? achievement.CurrentLevel : 0;
    public Reward[]? GetRewardByLevel(int level) => achievementsRewardInfo.GetRewards(level);

    public void CollectReward(GameStatisticsType type, out List<Reward>? rewards)
    {
        // Null tells the caller that the statistic has no achievement; an empty list, that nothing
        // was waiting.
        rewards = null;
        if (!achievementsByType.TryGetValue(type, out var achievement)) return;
        rewards = [];
        if (achievement.RewardLevel >= achievement.CurrentLevel) return;
        // The start is kept because RewardLevel is overwritten before the loop. Marking the levels
        // as paid first means that a call made during the payment finds nothing left to collect.
        var from = achievement.RewardLevel;
        achievement.RewardLevel = achievement.CurrentLevel;
        preferenceManager.SaveValue(AchievementsKeysContainer.RewardLevelKey + type, achievement.CurrentLevel);
        // With RewardLevel 1 and CurrentLevel 3, this pays the indexes 1 and 2. A level without an
        // entry in the reward table gives no items but still counts for experience.
        for (var level = from; level < achievement.CurrentLevel; level++)
        {
            foreach (var reward in GetRewardByLevel(level) ?? [])
            {
                storageManager.GiveReward(reward);
                rewards.Add(reward);
            }
            // A saved level may lie beyond a list that has become shorter; such levels give the
            // experience of the last one.
            experienceForSaving += achievement.Info.Levels[Math.Min(level, achievement.Info.Levels.Length - 1)].Experience;
        }
        SaveExperience();
    }

    protected override void OnCheck() => Require(achievementsRewardInfo is not null);

    /// <summary>Adds the experience to the player's. This is only possible during a mission, so until then it is saved.</summary>
    private void SaveExperience()
    {
        if (expManager.IsAlive && experienceForSaving > 0)
        {
            expManager.AddExperience(experienceForSaving);
            // Cleared before the save below, so that the stored value is 0 and the same experience
            // is not added again after a restart.
            experienceForSaving = 0;
        }
        preferenceManager.SaveValue(AchievementsKeysContainer.ExperienceKey, experienceForSaving);
    }

    private sealed class BaseAchievement(AchievementInfo info)
    {
        public AchievementInfo Info => info;
        public int CurrentLevel { get; set; }
        public int RewardLevel { get; set; }

        /// <returns>Whether the achievement has reached another level.</returns>
        public bool SetRate(float total)
        {
            // Stops at the first level whose Rate is above the total, so the levels must be in
            // ascending order. With rates 10, 50 and 100, a total of 60 lifts level 0 to 2. A
            // smaller total later does not lower the level.
            var before = CurrentLevel;
            while (CurrentLevel < info.Levels.Length && total >= info.Levels[CurrentLevel].Rate) CurrentLevel++;
            return CurrentLevel > before;
        }
    }
}
