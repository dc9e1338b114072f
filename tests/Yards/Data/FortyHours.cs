namespace Ostrel.Zelkor.Yards;

/// <summary>
/// Plays forty hours on paper, ninety minutes a day, with what quests pay, levels need and things cost in the game. How long
/// activities take and how often something is done in an hour is counted from play.
/// </summary>
internal sealed class FortyHours
{
    /// <summary>And the minutes of play in a day.</summary>
    private const float Hours = 40, Day = 90;

    private static readonly SheetRow[] achievements = [.. Sheet.Read("Achievements")];

    /// <summary>Gems that a variety of tasks brings in an hour, and coins and loot on the way.</summary>
    private const float Gems = EconomySheet.GemsInHour, Pockets = 500;

    /// <summary>How often somebody does in an hour what achievements count, apart from whom he meets.</summary>
    private static readonly Dictionary<GameStatisticsType, float> habits = new()
    {
        [GameStatisticsType.Walking] = 2500, [GameStatisticsType.Jumping] = 60, [GameStatisticsType.Swimming] = 60, [GameStatisticsType.FreeFall] = 120,
        [GameStatisticsType.UseParachute] = 2, [GameStatisticsType.UseJumper] = 2, [GameStatisticsType.TheftVehicle] = 6,
    };

    /// <summary>What the city has besides quests. He tries one of them when nothing else has been new for a while.</summary>
    private static readonly string[] offers =
    [
        "hacks a cash machine", "takes the metro", "runs on a treadmill", "shoots at the range", "plays in the casino", "flies a helicopter", "takes a boat out",
        "opens a chest", "finds a thing to collect", "does a day's task", "lifts a car with balloons", "jumps from a crane", "drives a tank", "flies the plane",
    ];

    /// <summary>What he likes to do again and again, what he buys, and how many people and cars an hour with him ends.</summary>
    public static readonly (string Name, string[] Likes, ShopCategory[] Wants, int People, int Cars)[] Players =
    [
        ("fighter", ["RepeatableMelee/1", "Arena/ZombieWave", "WeaponOffer/Quest1"], [ShopCategory.Pistols, ShopCategory.SubMachineGun, ShopCategory.Rifle, ShopCategory.ShotGun, ShopCategory.MachineGun, ShopCategory.Launcher, ShopCategory.Melee, ShopCategory.Abilities], 60, 6),
        ("driver", ["Race/1", "Race/2", "Vehicle/FindVehicle_1"], [ShopCategory.SaleableVehicle, ShopCategory.Accessory], 15, 15),
        ("stroller", ["Additional/Parashute", "MiniGame/TrainerTreadmill", "Vehicle/FindVehicle_1"], [ShopCategory.Body, ShopCategory.Head, ShopCategory.Legs, ShopCategory.Shoes, ShopCategory.Accessory, ShopCategory.Abilities], 10, 3),
    ];

    private readonly RandomSource random;
    private readonly Curve levels = Experience.Levels;
    private readonly Dictionary<string, int> done = [];
    private readonly HashSet<(string Counts, string Star)> stars = [];
    private readonly List<ShopItemInfo> wishes;
    private readonly List<SheetRow> houses = [.. Sheet.Read("Properties")], owned = [];
    private readonly int people, cars;
    private int tried;
    private float now, money = 500, gems = 10, experience;

    public FortyHours(int player, int seed)
    {
        random = new(seed);
        (_, var likes, var wants, people, cars) = Players[player];
        wishes = [.. EconomySheet.Wishes.Where(wish => wants.Contains(wish.Item.ShopCategory)).OrderBy(static wish => wish.Hours).Select(static wish => wish.Item)];
        var stories = Lines.Stories.ToDictionary(static story => story.Id);
        var told = Lines.Stories.Where(static story => !story.IsRepeatable).ToList();
        while (now < Hours * 60)
        {
            if (now - News.LastOrDefault().Minute > 6 && tried < offers.Length)
            {
                News.Add((now, offers[tried++]));
                Pass(5);
                Earn(180);
            }
            var isNextDay = (int)(now / Day) != (int)((now + 6) / Day);
            if (told.Find(story => story.After.All(done.ContainsKey)) is { } next && random.Chance(0.5f))
            {
                told.Remove(next);
                Play(next, 6);
            }
            else
            {
                var again = random.Pick(likes);
                Play(stories[again], EconomySheet.Minutes[again]);
            }
            if (isNextDay)
                foreach (var house in owned) Earn(house.Whole("pays") * MathF.Floor(1 + Day / 60 / house.Number("hours")));
            Buy();
        }
    }

    /// <summary>What was new to him, and in which minute.</summary>
    public List<(float Minute, string What)> News { get; } = [];

    /// <summary>The minutes in which he reached each level.</summary>
    public List<float> Levels { get; } = [0];

    public float MoneyInHour { get; private set; }
    public (float Minute, string What) LastDream => News.Last(static one => one.What.StartsWith("buys", StringComparison.Ordinal));

    /// <summary>The longest time without anything new until then, in minutes.</summary>
    public float LongestWait(float until)
    {
        var (longest, before) = (0f, 0f);
        foreach (var (minute, _) in News)
        {
            if (minute > until) break;
            (longest, before) = (MathF.Max(longest, minute - before), minute);
        }
        return longest;
    }

    private void Play(Story story, float minutes)
    {
        var times = done[story.Id] = done.GetValueOrDefault(story.Id) + 1;
        if (times == 1) News.Add((now, $"plays {story.Title}"));
        Pass(minutes);
        var quest = story.Write();
        var pay = quest.IsStarable ? quest.starThresholds.CalculateReward(quest.MaxStars, times > 1 ? quest.MaxStars : 0)
            : quest.rewardContainers?.array is { Length: > 0 } pays ? pays[Math.Min(times, pays.Length) - 1] : new();
        Earn(EconomySheet.MoneyOf(pay));
        experience += pay.RewardExp;
        Grow();
    }

    /// <summary>On the way something always happens.</summary>
    private void Pass(float minutes)
    {
        for (var left = minutes; left > 0; left -= 0.5f)
        {
            now += 0.5f;
            var gains = Experience.Gains.ToDictionary(static gain => gain.eventType);
            var level = Levels.Count;
            foreach (var (deed, often) in ((ExperienceGainEventType, int)[])[(ExperienceGainEventType.KillNpc, people), (ExperienceGainEventType.DestroyVehicle, cars)])
                experience += gains[deed].BaseExperience * (1 + gains[deed].AdditionalExperiencePercent * level) * often / 120;
            Earn(Pockets / 120);
            gems += Gems / 120;
            Grow();
        }
    }

    private void Earn(float amount)
    {
        money += amount;
        MoneyInHour += amount / Hours;
    }

    /// <summary>Levels, and stars for what he does all the time.</summary>
    private void Grow()
    {
        while (levels[experience] >= Levels.Count + 1)
        {
            Levels.Add(now);
            News.Add((now, $"reaches level {Levels.Count}"));
        }
        foreach (var row in achievements)
        {
            var counts = row.Choice<GameStatisticsType>("counts");
            var often = counts switch { GameStatisticsType.KillPeople => people, GameStatisticsType.DestroyVehicles => cars, _ => habits.GetValueOrDefault(counts) };
            foreach (var star in (string[])["first", "second", "third", "fourth", "fifth"])
                if (often * now / 60 >= row.Number(star) && stars.Add((row["counts"], star))) News.Add((now, $"gets a star for {row["counts"]}"));
        }
    }

    /// <summary>The cheapest that he can have and does not; houses besides.</summary>
    private void Buy()
    {
        while (wishes.Find(wish => wish.LvlRequier <= Levels.Count) is { } next)
        {
            ref var purse = ref next.CurrencyName == SelectiveStringTagsContainer.Gems ? ref gems : ref money;
            if (purse < next.CurrencyPrice) break;
            purse -= next.CurrencyPrice;
            wishes.Remove(next);
            News.Add((now, $"buys {next.GetName()}"));
        }
        if (houses.Find(house => house.Whole("price") < money) is not { } home) return;
        money -= home.Whole("price");
        houses.Remove(home);
        owned.Add(home);
        News.Add((now, $"buys {home["place"]}"));
    }
}

public sealed class FortyHoursTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Something_is_always_new_at_first_and_there_is_still_something_to_want_after_a_day_of_play(int player)
    {
        var life = new FortyHours(player, seed: 1);
        Assert.InRange(life.LongestWait(180), 0, 18);
        Assert.True(life.LastDream.Minute > 24 * 60, $"{life.LastDream.What} was the last, after {life.LastDream.Minute / 60:0} hours.");
    }
}
