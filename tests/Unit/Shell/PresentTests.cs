/*
 * Gathers the rewards listed in the records and stories, hands them to a real storage manager and
 * watches the counts. Further tests turn the wheel of fortune under a clock set by hand, draw from
 * it many times, and compare the last level of the achievements with what shops, levels and skills
 * can yield. The rewards gathered here also tell which goods are had for free, so a new source of
 * presents belongs in that list.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Whatever the game gives away arrives, and no star asks for more than there is.</summary>
public sealed class PresentTests
{
    private readonly SavedRun run = new(new KeyValueStore(), Databases.Filled, new SlotsManager(), new StorageManager(), new WheelOfFortuneManager { database = DeedRecords.Wheel });

    private static IEnumerable<Story> Stories => Lines.Stories.Concat(Outing.All.Select(static outing => outing.Story));

    /// <summary>
    /// Built anew at each use, from sources of different shapes that are all brought down to lists
    /// of rewards.
    /// </summary>
    private static IEnumerable<IReadOnlyList<Reward>> Presents =>
    [
        .. DeedRecords.Weeks.entities.SelectMany(static week => week.DaysWithRewards).Select(static day => day.Rewards),
        .. DeedRecords.Wheel.Select(static prize => new[] { prize.Reward }),
        .. DeedRecords.FullDays.Select(static day => new[] { day.Reward }),
        .. DeedRecords.Stars.rewards,
        .. DeedRecords.Tasks.entities.Select(static set => set.GetRewards()),
        .. SmallRecords.Collections.entities.Select(static collection => collection.GetRewards()),
        .. SmallRecords.CollectionSets.entities.Select(static set => set.collectionRewardContainer.rewards),
        SmallRecords.EveryPiece.rewards,
        .. Stories.SelectMany(static story => story.Pays).Select(static pay => pay.Rewards),
        .. Stories.SelectMany(static story => story.Stars).SelectMany(static star => new[] { star.MainRewards.Rewards, star.RepeatedRewards.Rewards }),
    ];

    [Fact]
    public void A_second_gun_or_garment_changes_nothing_and_all_else_is_added()
    {
        var (wallet, goods) = (run.Bean<IStorageManager>(), run.Bean<IDatabaseManager>());
        foreach (var one in Presents.SelectMany(static present => present))
            for (var time = 0; time < 2; time++)
            {
                // The count is read anew before both rounds, so the test does not depend on what
                // earlier presents have left in the wallet.
                var before = wallet.GetItemCount(one.RewardName);
                wallet.GiveReward(one);
                // The name is compared along with the count only so that a failure tells which
                // reward it was.
                Assert.Equal((one.RewardName, goods.GetInfo<IInfo>(one.RewardName) is WeaponInfo or ClothesInfo ? 1 : before + one.Count),
                    (one.RewardName, wallet.GetItemCount(one.RewardName)));
            }
        Assert.Empty(run.Problems);
    }

    [Fact]
    public void Grenades_from_the_wheel_come_with_what_throws_them()
    {
        const string Grenade = "Weapon/Grenade/Usual";
        var (test, now) = (new TestWorld(), new DateTime(2026, 3, 2));
        StandIn.Of<ITimeManager>(("GetCurrentDateTime", _ => now));
        // The advertisement ends at once: its callback runs with Finished before the call returns,
        // so the doubled reward is there when GetReward comes back.
        StandIn.Of<IAdsManager>(("IsRewardReady", static _ => true), ("RunRewardAds", static given =>
        {
            ((Action<AdsResult>)given[0]!)(AdsResult.Finished);
            return null;
        }));
        // With a single prize on the wheel the draw is certain.
        var hall = new SavedRun(new KeyValueStore(), test, Databases.Filled, new SlotsManager(), new StorageManager(),
            new WheelOfFortuneManager { database = [new(new() { RewardName = Grenade, Count = 3 }, Icons.Find("grenade"), 0)] });
        var (wheel, wallet) = (hall.Bean<IWheelOfFortuneManager>(), hall.Bean<IStorageManager>());
        for (var day = 1; day < 3; day++)
        {
            Assert.True(wheel.StartWheel());
            now = now.AddHours(10); // He leaves the prize lying, and the next turn waits as long.
            wheel.GetReward(doubleReward: true);
            // Doubling makes 2 * 3 = 6 grenades a turn, so the ammunition stands at 6 and then 12,
            // while the weapon itself stays at one.
            Assert.Equal((1, 6 * day), (wallet.GetItemCount(Grenade), wallet.GetItemCount("Ammo/Grenade")));
            // The wait runs from fetching the prize and not from the turn: 23 hours later is too
            // early although 33 have passed since the start, and one hour more is enough.
            now = now.AddHours(23);
            Assert.False(wheel.StartWheel());
            now = now.AddHours(1);
        }
        Assert.Empty(hall.Problems);
    }

    [Fact]
    public void Each_field_of_the_wheel_comes_up_within_half_a_year()
    {
        const int turns = 60000;
        var wheel = (WheelOfFortuneManager)run.Bean<IWheelOfFortuneManager>();
        var fields = new int[DeedRecords.Wheel.Count];
        for (var turn = 0; turn < turns; turn++) fields[wheel.Pick()]++;
        // Each field needs at least 60000 / 150 = 400 hits, which is one in 150 turns. A field
        // that is rarer than this, or cannot be drawn, fails.
        Assert.All(fields, static times => Assert.InRange(times, turns / 150, turns));
    }

    [Fact]
    public void No_star_asks_for_more_than_there_is()
    {
        var goods = run.Bean<IDatabaseManager>();
        // Goods that are given away or found do not count as things to buy, since a player who has
        // them already may have no reason to pay for them.
        HashSet<string> free = [.. Presents.SelectMany(static present => present).Select(static one => one.RewardName), .. goods.GetAllInfoByType<WeaponPickup>().Select(static find => find.WeaponName)];
        // Counts the goods with a price by the statistic that buying them raises. Shelves without
        // a statistic fall together under None.
        var most = goods.GetAllInfoByType<ShopItemInfo>().Where(item => item.CurrencyPrice > 0 && !free.Contains(item.GetName()))
            .GroupBy(static item => ShopUIController.StatisticOf(item.ShopCategory) ?? GameStatisticsType.None).ToDictionary(static shelf => shelf.Key, static shelf => shelf.Count());

        // The first level is there from the start, so reaching level 10 would take 9 steps up.
        var levels = (int)Experience.Levels.Keys[^1].Value - 1;
        var points = levels * new ExpManager().skillPointsPerLevel + SmallRecords.Collections.entities.SelectMany(static collection => collection.GetRewards())
            .Where(static reward => reward.RewardName == SelectiveStringTagsContainer.SkillPoints).Sum(static reward => reward.Count);
        (most[GameStatisticsType.LevelUp], most[GameStatisticsType.SpendSP], most[GameStatisticsType.FullSkill]) = (levels, points, 0);
        // Buys whole skills, cheapest first, which gives the largest possible number. With 10
        // points and costs of 3, 4 and 6 the rest is 7, 3 and -3, so two are full. It spends the
        // points, so their total must be entered beforehand.
        foreach (var skill in goods.GetAllInfoByType<StatSkillInfo>().GroupBy(static step => step.statTypeName).Select(static steps => steps.Sum(static step => step.CurrencyPrice)).Order())
            if ((points -= skill) >= 0) most[GameStatisticsType.FullSkill]++;

        // Only statistics with a known limit are checked, and the last level stands for the others
        // because it is taken as the highest.
        foreach (var star in DeedRecords.Achievements.entities)
            if (most.TryGetValue(star.Type, out var there)) Assert.True(star.Levels[^1].Rate <= there, $"{star.Type}: {there} of {star.Levels[^1].Rate}");
    }
}
