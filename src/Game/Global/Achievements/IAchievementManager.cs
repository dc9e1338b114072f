namespace Ostrel.Zelkor.Global;

/// <summary>Turns the player's totals into levels of achievements, and pays for them.</summary>
public interface IAchievementManager : IBean, IEventController<AchievementEvent, AchievementEventParametrs>
{
    void SetAchievementRate(GameStatisticsType type, float total);
    void SetAchievementRate(GameStatisticsType type, string itemId, float total);
    List<AchievementInfo> GetAchievements();

    /// <summary>Pays all levels that were reached since the last time; nothing for a statistic without an achievement.</summary>
    void CollectReward(GameStatisticsType type, out List<Reward>? rewards);

    /// <summary>How many levels have been paid.</summary>
    int GetRewardLevelByType(GameStatisticsType type);

    /// <summary>How many levels have been reached.</summary>
    int GetCurrentLevelByType(GameStatisticsType type);
    Reward[]? GetRewardByLevel(int level);

    /// <summary>Called by each mission with its own manager, which then receives the experience that was collected before.</summary>
    void SetExpManager(IExpManager expManager);
}

public abstract class AchievementEvent : BaseEvent;

/// <summary>An achievement has reached its next level.</summary>
public sealed class AchievementUpgradeEvent : AchievementEvent;

public readonly record struct AchievementEventParametrs(Icon? Icon, string TitleKey);
