namespace Ostrel.Zelkor.Global;

/// <summary>
/// Counts the days since the last reward by the confirmed time, and pays no date twice, even if the clock is changed. Looking at the
/// calendar saves nothing; only paying a reward does.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class DailyRewardManager : Behaviour, IDailyRewardManager
{
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private DateTime lastRewardDate, currentDate;
    private int dayDeltaFromLastReward;
    private Calendar? current;

    /// <summary>The present week, its place in the order, and the present day.</summary>
    private sealed record Calendar(List<int> Order, int WeekIndex, RewardWeek Week, int Day, List<bool> Accepted);

    public bool DoesAnyDailyRewardAvailable()
    {
        if (!timeManager.GetServerTime(out var now)) return false;
        currentDate = now;
        lastRewardDate = preferenceManager.LoadValue(DailyRewardKeysContainer.LastRewardDate, DateTime.MinValue);
        var days = (currentDate - lastRewardDate).TotalDays;
        // If the clock was far ahead at the last reward, the calendar must go on all the same.
        dayDeltaFromLastReward = PaidDays.Contains(DayOf(currentDate)) ? 0 : days <= -1 ? 1 : (int)days;
        return dayDeltaFromLastReward > 0;
    }

    public List<RewardDay> GetCurrentWeekRewards(out List<bool> acceptedDays, out int currentDayIndex)
    {
        current = Find();
        (acceptedDays, currentDayIndex) = ([.. current.Accepted], current.Day);
        return [.. current.Week.DaysWithRewards];
    }

    public void GiveCurrentDayReward()
    {
        // At most one reward is paid for each reading of the clock.
        if (dayDeltaFromLastReward <= 0) return;
        var today = current ?? Find();
        foreach (var reward in today.Week.DaysWithRewards[today.Day].Rewards) Give(reward);
        today.Accepted[today.Day] = true;
        preferenceManager.SaveValue(DailyRewardKeysContainer.OrderOfRandomizedRewardWeeks, today.Order);
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastWeekIndex, today.WeekIndex);
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastRewardDayIndex, today.Day);
        preferenceManager.SaveValue(DailyRewardKeysContainer.AcceptedDays, today.Accepted);
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastRewardDate, currentDate);
        preferenceManager.SaveValue(DailyRewardKeysContainer.PaidDays, (List<int>)[.. PaidDays, DayOf(currentDate)]);
        preferenceManager.EmergencySave();
        (current, dayDeltaFromLastReward) = (null, 0);
    }

    private List<int> PaidDays => preferenceManager.LoadValue(DailyRewardKeysContainer.PaidDays, new List<int>());

    private static int DayOf(DateTime date) => DateOnly.FromDateTime(date).DayNumber;

    private Calendar Find()
    {
        var weeks = databaseManager.GetAllInfoByType<RewardWeek>();
        var order = preferenceManager.LoadValue(DailyRewardKeysContainer.OrderOfRandomizedRewardWeeks, new List<int>());
        // An update may have changed the number of weeks since the save.
        if (!order.Order().SequenceEqual(Enumerable.Range(0, weeks.Count))) order = [];
        var index = Math.Clamp(preferenceManager.LoadValue(DailyRewardKeysContainer.LastWeekIndex, 0), 0, weeks.Count - 1);
        var day = 0;
        if (lastRewardDate != DateTime.MinValue)
        {
            day = preferenceManager.LoadValue(DailyRewardKeysContainer.LastRewardDayIndex, -1) + dayDeltaFromLastReward;
            if (day >= WeekAt(index).DaysWithRewards.Count)
            {
                (index, day) = (index + 1, 0);
                if (order.Count == 0 || index >= weeks.Count) (order, index) = (RandomizeWeeksOrder(weeks.Count, order is [.., var last] ? last : 0), 1);
                return new(order, index, WeekAt(index), 0, OstrelUtils.GetListWithDefaultValues(false, WeekAt(index).DaysWithRewards.Count));
            }
        }
        var days = WeekAt(index).DaysWithRewards.Count;
        var accepted = preferenceManager.LoadValue(DailyRewardKeysContainer.AcceptedDays, new List<bool>());
        return new(order, index, WeekAt(index), day, [.. Enumerable.Range(0, days).Select(i => i < accepted.Count && accepted[i])]);

        RewardWeek WeekAt(int place) => weeks[order.Count > place ? order[place] : place];
    }

    /// <summary>The main week stays first. If the last week of a round would begin the next one, another may take its place.</summary>
    private List<int> RandomizeWeeksOrder(int count, int lastWeekIndex)
    {
        int[] order = [.. Enumerable.Range(0, count)];
        World.Random.Shuffle(order.AsSpan(1));
        if (count > 2 && order[1] == lastWeekIndex)
        {
            var other = World.Random.Range(1, count);
            (order[1], order[other]) = (order[other], order[1]);
        }
        return [.. order];
    }

    /// <summary>Weapons and clothes are given once; they are not put on.</summary>
    private void Give(Reward reward)
    {
        if (databaseManager.TryGetInfo<IInfo>(reward.RewardName, out var info) && info is WeaponInfo or ClothesInfo)
        {
            if (!storageManager.IsItemBought(reward.RewardName)) storageManager.SetItemCount(reward.RewardName, 1, false);
        }
        else
        {
            storageManager.GiveReward(reward);
        }
    }
}
