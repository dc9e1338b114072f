namespace Ostrel.Zelkor.Global;

public interface IAchievementsView : IView;

/// <summary>Turns the player's totals into levels of achievements.</summary>
public interface IAchievementManager : IBean, IEventController<AchievementEvent, AchievementEventParametrs>
{
    void SetAchievementRate(GameStatisticsType type, float total);
    void SetAchievementRate(GameStatisticsType type, string itemId, float total);
}

public abstract class AchievementEvent : BaseEvent;

/// <summary>An achievement has reached its next level.</summary>
public sealed class AchievementUpgradeEvent : AchievementEvent;

public readonly record struct AchievementEventParametrs(Icon? Icon);
