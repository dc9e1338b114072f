namespace Ostrel.Zelkor.Global;

/// <summary>One reward for each day of play, by a calendar of weeks.</summary>
public interface IDailyRewardManager : IBean
{
    bool DoesAnyDailyRewardAvailable();

    /// <summary>The week as it was at the last call of <see cref="DoesAnyDailyRewardAvailable"/>.</summary>
    List<RewardDay> GetCurrentWeekRewards(out List<bool> acceptedDays, out int currentDayIndex);
    void GiveCurrentDayReward();
}

public interface IDailyRewardUIController : IUIController
{
    bool AvailableDailyReward();
    void GetRewardButtonPressed();
}

/// <summary>The reward for coming back each day. It opens only when one is due.</summary>
public interface IDailyRewardView : IView
{
    void ShowWeekRewards(List<DayRewards> rewardByDayList, int currentDayIndex);
}

public readonly record struct DayRewards(bool IsAccepted, List<RewardItem> Rewards);

public sealed class RewardWeek : IInfo
{
    [SelectiveString("RewardWeekNames")] internal string weekIndex = "";
    internal List<RewardDay> daysWithRewards = [];

    public IReadOnlyList<RewardDay> DaysWithRewards => daysWithRewards;

    public string GetName() => weekIndex;
}

public sealed class RewardDay
{
    internal List<Reward> rewards = [];

    public IReadOnlyList<Reward> Rewards => rewards;
}

public sealed class DailyRewardsDatabase : Database<RewardWeek>;
