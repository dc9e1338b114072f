namespace Ostrel.Zelkor.Yards;

internal readonly record struct Pay(float Money, float Experience);

/// <summary>Something that can be done for money again and again.</summary>
/// <param name="Seconds">From one time to the next, with the way there, for somebody who knows it.</param>
/// <param name="Slower">How much longer others take.</param>
/// <param name="Pays">The pay, by how often it has been done before.</param>
/// <param name="Quest">The quest that has to be open for it.</param>
internal sealed record Source(string Name, float Seconds, float Slower, Func<int, Pay> Pays, string Quest = "")
{
    /// <summary>The income of somebody who does nothing else and has done it this often before.</summary>
    public float MoneyInHour(int times) => Pays(times).Money * 3600 / Seconds;
}

/// <summary>What they pay stands in the game's own sheets, and how long they take is measured in the running game, by <c>IncomeTests</c>.</summary>
internal static class Sources
{
    /// <summary>What an hour of any of them should bring in the long run, for somebody at a usual pace.</summary>
    public const float Plan = 8500;

    /// <summary>Map, offer, a black screen and the page with the reward.</summary>
    public const float Pages = 20;

    /// <summary>The income of an hour without quests, for a player who does a bit of everything.</summary>
    public const float ByTheWay = 460;

    /// <summary>Seconds for each, what else they cost in cartridges and kits, and how much longer others take.</summary>
    private static readonly (string Quest, float Seconds, float Costs, float Slower)[] quests =
    [
        ("RepeatableMelee/1", 27, 0, 1.4f), ("MiniGame/TrainerTreadmill", 41, 0, 1.4f), ("Race/1", 118, 0, 1.5f), ("Race/2", 128, 0, 1.5f), ("Vehicle/FindVehicle_1", 180, 0, 1.2f),
        ("Additional/Parashute", 62, 0, 1.4f), ("Arena/ZombieWave", 139, 300, 1.4f), ("TestLineExternal/Quest00", 55, 0, 1.4f), ("Shoot/4", 35, 0, 1.4f), ("Arena/Enter", 10, 0, 1.4f),
    ];

    public static readonly IReadOnlyList<Source> All =
    [
        .. quests.Select(static one => Quest(one.Quest, one.Seconds, one.Costs, one.Slower)),
        new("cash machines", 31, 1.4f, static times => Stars(CashMachines.Pays, 2, times)),
        new("treadmill", 38, 1.4f, static times => Stars(Treadmills.Pays, 3, times)),
        new("chests", 55, 1.8f, static _ => new((Chests.Loot.loots[0].Amount.MinValue + Chests.Loot.loots[0].Amount.MaxValue) / 2f, 0)),
        new("fights", 3600, 1.4f, static _ => new(3500, 0)),
        new("money that lies about", 50, 1.6f, static _ => new((float)Finds.Average(static one => one.Number("amount")), 0)),
    ];

    /// <summary>What a day asks for: one easy thing, two of a medium kind and two hard ones.</summary>
    public static (float Money, float Gems) Tasks => Sum(DeedRecords.Tasks.entities.Zip((int[])[1, 2, 2], static (set, times) => Enumerable.Repeat(set.rewardInfo[0], times)).SelectMany(static one => one), 1);

    /// <summary>The presents of a day: the reward of its week, and a turn of the wheel.</summary>
    public static (float Money, float Gems) Gifts { get; } = Give();

    public static Source Find(string name) => All.First(source => source.Name == name || source.Quest == name);
    public static float MoneyOf(RewardContainer pay) => pay.Rewards.Where(static reward => reward.RewardName == SelectiveStringTagsContainer.DefaultCurrency).Sum(static reward => reward.Count);

    /// <summary>Money on the ground. The money in the air marks the way of a flight, and nobody collects it again and again.</summary>
    private static IEnumerable<PlanItem> Finds => TownGrowth.Town.Plan.All("find").Where(static one => one.Name == "Pickup/Currency/Money" && !one.Has("height"));

    private static Source Quest(string id, float seconds, float costs, float slower)
    {
        var story = Lines.Stories.Concat(Outing.All.Select(static outing => outing.Story)).First(story => story.Id == id);
        var quest = story.Write();
        return new(story.Title, seconds + Pages, slower, times =>
        {
            var pay = quest.IsStarable ? quest.starThresholds.CalculateReward(quest.MaxStars, times > 0 ? quest.MaxStars : 0) : quest.rewardContainers!.array![Math.Min(times, quest.rewardContainers.array.Length - 1)];
            // The lesson is a run like any other as well.
            var extra = id == "MiniGame/TrainerTreadmill" ? Stars(Treadmills.Pays, 3, times) : default;
            return new(MoneyOf(pay) + extra.Money - costs, pay.RewardExp + extra.Experience);
        }, id);
    }

    private static (float Money, float Gems) Give()
    {
        const int turns = 10_000;
        var wheel = new WheelOfFortuneManager { database = DeedRecords.Wheel, random = new(1) };
        var days = DeedRecords.Weeks.entities.SelectMany(static week => week.daysWithRewards).ToList();
        var (calendar, won) = (Sum(days.SelectMany(static day => day.rewards), days.Count), Sum(Enumerable.Range(0, turns).Select(_ => DeedRecords.Wheel[wheel.Pick()].Reward), turns));
        return (calendar.Money + won.Money, calendar.Gems + won.Gems);
    }

    private static (float Money, float Gems) Sum(IEnumerable<Reward> rewards, int days)
    {
        var all = rewards.ToLookup(static reward => reward.RewardName, static reward => (float)reward.Count);
        return (all[SelectiveStringTagsContainer.DefaultCurrency].Sum() / days, all[SelectiveStringTagsContainer.Gems].Sum() / days);
    }

    private static Pay Stars(StarThresholdContainer pays, int stars, int times)
    {
        var pay = pays.CalculateReward(stars, times > 0 ? stars : 0);
        return new(MoneyOf(pay), pay.RewardExp);
    }
}
