namespace Ostrel.Zelkor.Tests;

/// <summary>Days, weeks and stars over simulated time. A run may end after any step, and the next one goes on.</summary>
public sealed class DeedTests
{
    /// <summary>
    /// The weekday matters to the tests that count on Saturday. Nine o'clock leaves room for ten
    /// more hours without a change of date.
    /// </summary>
    private static readonly DateTime monday = new(2026, 3, 2, 9, 0, 0);

    private readonly KeyValueStore store = new();
    private DateTime now = monday;
    private bool isOnline = true;

    [Fact]
    public void In_sixty_days_every_task_and_every_full_day_is_paid_once()
    {
        // The fixed seed repeats the same course, and the default date makes the first step count
        // as a new day.
        var (chance, last) = (new RandomSource(7), default(DateTime));
        var (money, gems, fullDays, paidDays) = (0, 0, 0, 0);
        for (var step = 0; step < 60; step++)
        {
            // Days are skipped, and now and then the clock goes back to where it was.
            now = monday.AddDays(step + chance.Range(0, 2) - (step % 9 == 8 ? 5 : 0)).AddHours(chance.Range(0, 10));
            if (step == 20) now = now.AddYears(4); // once, by mistake
            // A different date in either direction is a new day, so the return from the four-year
            // jump brings open tasks as well.
            var isNewDay = now.Date != last;
            last = now.Date;
            var run = Start();
            var days = run.Bean<IDailyTaskManager>();
            var tasks = days.GetCurrentTasks().ToArray();
            Assert.Equal([DailyTaskDifficulty.Easy, DailyTaskDifficulty.Medium, DailyTaskDifficulty.Medium, DailyTaskDifficulty.Hard, DailyTaskDifficulty.Hard],
                tasks.Select(task => task.Difficulty).Order());
            Assert.Equal(5, tasks.Select(task => task.StatisticsType).Distinct().Count());
            Assert.All(tasks, task => Assert.Equal(isNewDay ? DailyTaskStatus.Open : DailyTaskStatus.RewardTook, task.Status));

            days.GetDaysStatInfo(out var free, out _);
            // Counted before the tasks are done. When the clock returns to a day whose slot is
            // used up, the tasks still pay, but no slot is in progress and no full day may be
            // expected.
            if (isNewDay && free.Contains(DayStatus.InProgress)) fullDays++;
            foreach (var task in tasks)
            {
                days.GetReward(task.StatisticsType); // nothing to take yet, or no more
                days.OnStatisticsUpdate(task.StatisticsType, task.RequiredCount + 5);
                // A restart between finishing and fetching must not lose the reward. The tasks
                // array still holds objects of the earlier run, so only their type, count and
                // difficulty may be read from here on, not their status.
                if (chance.Chance(0.3f)) days = Restart(ref run);
                days.GetReward(task.StatisticsType);
                days.GetReward(task.StatisticsType);
                if (chance.Chance(0.3f)) days = Restart(ref run);
                if (!isNewDay) continue;
                // These sums are the expected pay, so they must follow the records. A new day
                // comes to 300 money and 2 * 4 + 2 * 8 = 24 gems.
                if (task.Difficulty == DailyTaskDifficulty.Easy) money += 300;
                else gems += task.Difficulty == DailyTaskDifficulty.Medium ? 4 : 8;
            }
            days.GetDaysStatInfo(out var live, out var worth);
            // The statuses are copied before anything is claimed, so the loop compares with what
            // stood there beforehand and not with the effect of its own claims.
            DayStatus[] slots = [.. live];
            for (var day = 0; day < 7; day++)
            {
                Assert.Equal(slots[day] == DayStatus.AllTasksCompleted, days.GetDayReward(day));
                Assert.False(days.GetDayReward(day));
                if (slots[day] != DayStatus.AllTasksCompleted) continue;
                gems += worth[day];
                paidDays++;
            }
            Assert.Equal((money, gems), (run.Bean<IStorageManager>().Money, run.Bean<IStorageManager>().Gems));
            // The next step reads only the store, so without this the last claims would be missing
            // and the totals would drift apart.
            run.Preferences.EmergencySave();
        }
        // Without a lower bound the comparison below would also pass with no full day at all. One
        // step adds at most one, hence 60.
        Assert.InRange(fullDays, 35, 60);
        Assert.Equal(fullDays, paidDays);
    }

    [Fact]
    public void What_he_does_not_fetch_is_gone_with_the_next_tasks_and_the_next_Saturday()
    {
        // Two weeks, in which the player never looks at his tasks and the seven slots.
        var told = new List<string>();
        for (var day = 0; day < 14; day++)
        {
            now = monday.AddDays(day);
            var run = Start();
            var days = run.Bean<IDailyTaskManager>();
            // Listeners go with their run, so each day needs a new one, while the list of titles
            // spans all of them.
            days.AddListener<DailyTaskDoneEvent>(done => told.Add(done.TitleKey), EventContextType.Global);
            foreach (var task in days.GetCurrentTasks())
            {
                // Half the count is rounded up, so two shares are enough: for 5 they are 3 and 3.
                // The third comes after the end and must not announce the task again, which the
                // total of 70 proves.
                for (var share = 0; share < 3; share++) days.OnStatisticsUpdate(task.StatisticsType, (task.RequiredCount + 1) / 2);
                Assert.Equal(task.Info.Title, told[^1]);
            }
            run.Preferences.EmergencySave();
        }
        Assert.Equal(14 * 5, told.Count);
        var last = Start();
        var wallet = last.Bean<IStorageManager>();
        last.Bean<IDailyTaskManager>().GetDaysStatInfo(out var slots, out _);
        Assert.Equal((0, 0), (wallet.Money, wallet.Gems));
        // The last Saturday and Sunday wait in their slots, and the tasks of that Sunday as well.
        Assert.Equal(2, slots.Count(static slot => slot == DayStatus.AllTasksCompleted));
        Assert.All(last.Bean<IDailyTaskManager>().GetCurrentTasks(), static task => Assert.Equal(DailyTaskStatus.Complete, task.Status));
    }

    [Fact]
    public void A_clock_that_once_was_far_ahead_takes_nothing_away()
    {
        now = monday.AddYears(10);
        Assert.True(TakePresent());
        // The last present now lies ten years in the future, which must not block today's.
        now = monday;
        Assert.True(TakePresent());
        // Two hours after the first present it is still the same date, so that one counts as taken
        // even though others were given since.
        now = monday.AddYears(10).AddHours(2);
        Assert.False(TakePresent());
        now = monday.AddDays(1);
        Assert.True(TakePresent());

        bool TakePresent()
        {
            // A new run is started for each attempt and nothing is saved explicitly, so a claim
            // has to reach the store without EmergencySave.
            var run = Start();
            var rewards = run.Bean<IDailyRewardManager>();
            if (!rewards.DoesAnyDailyRewardAvailable()) return false;
            rewards.GiveCurrentDayReward();
            return true;
        }
    }

    [Fact]
    public void A_replaced_task_goes_for_good_and_a_finished_one_stays()
    {
        var run = Start();
        var days = run.Bean<IDailyTaskManager>();
        // Relies on the manager listing the hard tasks last, at 3 and 4. The assertion on the new
        // task's difficulty would fail if that order changed.
        var (hard, done) = (days.GetCurrentTasks()[3].StatisticsType, days.GetCurrentTasks()[4]);
        var fresh = days.ReplaceTask(hard);
        Assert.Equal((DailyTaskDifficulty.Hard, DailyTaskStatus.None), (fresh.Difficulty, days.GetTaskStatus(hard)));
        Assert.DoesNotContain(days.GetCurrentTasks(), task => task != fresh && task.StatisticsType == fresh.StatisticsType);
        days.OnStatisticsUpdate(done.StatisticsType, done.RequiredCount);
        // Replacing a finished task hands back the very same object, so its unfetched reward is
        // not lost.
        Assert.Same(done, days.ReplaceTask(done.StatisticsType));
        Assert.Equal(DailyTaskStatus.Complete, days.GetTaskStatus(done.StatisticsType));
    }

    [Fact]
    public void Whoever_comes_back_gets_each_present_once_and_no_week_is_lost_by_looking()
    {
        isOnline = false;
        Assert.False(Start().Bean<IDailyRewardManager>().DoesAnyDailyRewardAvailable());
        isOnline = true;
        var seen = new List<string>();
        for (var day = 0; day < 60; day++)
        {
            // Steps of 25 hours slowly shift the time of day. Step 14 falls at 23:00 and step 15
            // at midnight two dates later, yet the week must move on by one day only.
            now = monday.AddHours(25 * day);
            var run = Start();
            var rewards = run.Bean<IDailyRewardManager>();
            // Looking without taking changes nothing, however often.
            for (var look = 0; look < 3; look++)
            {
                Assert.True(rewards.DoesAnyDailyRewardAvailable());
                rewards.GetCurrentWeekRewards(out var before, out _);
                // Restarting after the first look saves whatever that look may have changed, so
                // the two looks that follow would show it.
                if (look == 0) rewards = Restart(ref run, static run => run.Bean<IDailyRewardManager>());
                Assert.Equal(day % 7, before.Count(static accepted => accepted));
            }
            var week = rewards.GetCurrentWeekRewards(out _, out var today);
            Assert.Equal(day % 7, today);
            // The week is recognised by the number of presents on its second day joined to the
            // name of the first present on its first day. That mark has to differ between the main
            // week and the others.
            if (today == 0) seen.Add(week[1].Rewards.Count + week[0].Rewards[0].RewardName);
            var (wallet, gifts) = (run.Bean<IStorageManager>(), week[today].Rewards);
            int[] owned = [.. gifts.Select(reward => wallet.GetItemCount(reward.RewardName))];
            rewards.GiveCurrentDayReward();
            rewards.GiveCurrentDayReward();
            // A gun or a jacket that he owns is not given again.
            Assert.Equal(gifts.Select((reward, i) => reward.RewardName.StartsWith("Weapon/") || reward.RewardName.StartsWith("Clothes/") ? 1 : owned[i] + reward.Count),
                gifts.Select(reward => wallet.GetItemCount(reward.RewardName)));
            Assert.False(rewards.DoesAnyDailyRewardAvailable());
            // Two steps back, but not before the first Monday. A small step back brings no second
            // present, unlike the return from ten years ahead in the test above.
            now = monday.AddHours(25 * Math.Max(0, day - 2));
            Assert.False(Start().Bean<IDailyRewardManager>().DoesAnyDailyRewardAvailable());
        }
        // The main week, and then the others in turn.
        Assert.Equal(9, seen.Count);
        Assert.Equal(1, seen.Count(first => first == seen[0]));
    }

    [Fact]
    public void A_long_absence_skips_days_but_only_one_week()
    {
        Take(0);
        Take(1);
        now = now.AddDays(3);
        Assert.Equal(4, Take(4));
        now = now.AddDays(40);
        Assert.Equal(0, Take(0));

        int Take(int expected)
        {
            now = now.AddDays(1);
            // Takes back the day just added, so exactly three days have passed since day 1 and day
            // 4 is due. The 41 days before the last call lead to the start of a week instead of a
            // day counted on.
            if (expected == 4) now = now.AddDays(-1);
            var rewards = Start().Bean<IDailyRewardManager>();
            Assert.True(rewards.DoesAnyDailyRewardAvailable());
            rewards.GetCurrentWeekRewards(out _, out var day);
            rewards.GiveCurrentDayReward();
            return day;
        }
    }

    [Fact]
    public void Stars_are_reached_once_collected_once_and_kept()
    {
        var run = Start();
        var (deeds, wallet) = (run.Bean<IAchievementManager>(), run.Bean<IStorageManager>());
        var told = 0;
        deeds.AddListener<AchievementUpgradeEvent>(_ => told++, EventContextType.Global);
        deeds.SetAchievementRate(GameStatisticsType.Jumping, 450); // past 50 and 400
        // Neither a small nor a negative value may lower the level or announce it again. The first
        // call passed two levels with a single event.
        deeds.SetAchievementRate(GameStatisticsType.Jumping, 3);
        deeds.SetAchievementRate(GameStatisticsType.Jumping, -1);
        Assert.Equal((2, 0, 1), (deeds.GetCurrentLevelByType(GameStatisticsType.Jumping), deeds.GetRewardLevelByType(GameStatisticsType.Jumping), told));
        // One call collects both waiting levels, 2 + 4 = 6 gems. A second gives an empty list,
        // while a type without an achievement gives null.
        deeds.CollectReward(GameStatisticsType.Jumping, out var got);
        Assert.Equal([2, 4], got!.Select(reward => reward.Count));
        deeds.CollectReward(GameStatisticsType.Jumping, out got);
        Assert.Empty(got!);
        Assert.Equal(6, wallet.Gems);
        run.Preferences.EmergencySave();
        run = Start();
        Assert.Equal((2, 2), (run.Bean<IAchievementManager>().GetCurrentLevelByType(GameStatisticsType.Jumping),
            run.Bean<IAchievementManager>().GetRewardLevelByType(GameStatisticsType.Jumping)));
        run.Bean<IAchievementManager>().CollectReward(GameStatisticsType.None, out got);
        Assert.Null(got);
    }

    private IDailyTaskManager Restart(ref SavedRun run) => Restart(ref run, static run => run.Bean<IDailyTaskManager>());

    /// <summary>
    /// Replaces the caller's run and returns the manager of the new one. The old manager would go
    /// on working with a state that is no longer the current one.
    /// </summary>
    private T Restart<T>(ref SavedRun run, Func<SavedRun, T> find)
    {
        run.Preferences.EmergencySave();
        run = Start();
        return find(run);
    }

    private SavedRun Start()
    {
        var test = new TestWorld();
        StandIn.Of<ITimeManager>(("GetCurrentDateTime", _ => now), ("GetServerTime", time =>
        {
            // Answers both forms of the call: with one argument the time is written back into it,
            // and without any only the connection is reported.
            if (time.Length == 1) time[0] = now;
            return isOnline;
        }));
        var run = new SavedRun(store, test, Databases.Filled, new SlotsManager(), new StorageManager(),
            new DailyTaskManager { rewardForFullDay = DeedRecords.FullDays }, new AchievementManager { achievementsRewardInfo = DeedRecords.Stars }, new DailyRewardManager());
        Assert.Empty(run.Problems);
        return run;
    }
}
