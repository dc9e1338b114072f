namespace Ostrel.Zelkor.Yards;

/// <param name="Likes">Sources of money that he comes back to. Without any he takes the one that pays best.</param>
/// <param name="People">How many people he knocks out in an hour; Cars is the same for cars.</param>
/// <param name="Wants">The kinds of things that he buys; empty for all.</param>
/// <param name="IsTireless">Whether he is as quick as somebody who knows everything by heart.</param>
internal sealed record Player(string Name, string[] Likes, int People, int Cars, ShopCategory[] Wants, bool IsTireless = false)
{
    public static readonly Player[] All =
    [
        new("fighter", ["Breaking Bread", "Now Serving", "Second Assessment", "Open Day", "Return to Sender"], 60, 6,
        [
            ShopCategory.Pistols, ShopCategory.SubMachineGun, ShopCategory.Rifle, ShopCategory.ShotGun, ShopCategory.MachineGun, ShopCategory.Launcher, ShopCategory.UniqueStuff, ShopCategory.Melee, ShopCategory.Abilities,
        ]),
        new("driver", ["Brakes Are an Opinion", "The Sill Regatta", "Return to Sender"], 15, 15, [ShopCategory.SaleableVehicle, ShopCategory.VehicleColors, ShopCategory.Accessory]),
        new("stroller", ["Air Mail", "Fit for Sea", "Last Post", "chests"], 8, 2,
        [
            ShopCategory.Body, ShopCategory.Head, ShopCategory.Legs, ShopCategory.Shoes, ShopCategory.Accessory, ShopCategory.Parachute, ShopCategory.Archetypes, ShopCategory.Abilities,
        ]),
        new("miser", [], 10, 2, []),
        new("miser in a hurry", [], 10, 2, [], IsTireless: true),
    ];

    public bool IsMiser => Likes.Length == 0;
}

/// <summary>Plays forty hours on paper, ninety minutes a day, with what the game's own sheets pay and ask for, and the sources as they were measured.</summary>
internal sealed class FortyHours
{
    /// <summary>Minutes of play in a day.</summary>
    private const float Day = 90;

    /// <summary>Minutes without anything new, after which he looks for it.</summary>
    private const float Patience = 5;

    /// <summary>The share of his time in which he earns money. In the rest he strolls, drives and fights.</summary>
    private const float Busy = 0.67f;

    private static readonly (GameStatisticsType Counts, float[] Stars)[] achievements =
        [.. Sheet.Read("Achievements").Select(static row => (row.Choice<GameStatisticsType>("counts"), ((string[])["first", "second", "third", "fourth", "fifth"]).Select(row.Number).ToArray()))];
    private static readonly int[] worth = [.. DeedRecords.Stars.rewards.Select(static one => one[0].Count)];
    private static readonly Source machines = Sources.Find("cash machines");

    /// <summary>What the city has besides quests. He tries one of them when nothing else has been new for a while.</summary>
    private static readonly string[] offers =
    [
        "takes the metro", "runs on a treadmill", "shoots at the range", "plays in the casino", "flies a helicopter", "takes a boat out", "finds a thing to collect", "does a day's task",
        "jumps from a crane", "dives to the wreck", "rides in a tank", "swings on the rope",
    ];

    /// <summary>How often a player does the things in an hour that achievements count.</summary>
    private static readonly Dictionary<GameStatisticsType, float> habits = new()
    {
        [GameStatisticsType.Walking] = 2500, [GameStatisticsType.Jumping] = 60, [GameStatisticsType.Swimming] = 60, [GameStatisticsType.FreeFall] = 120, [GameStatisticsType.UseParachute] = 2,
        [GameStatisticsType.UseJumper] = 2, [GameStatisticsType.TheftVehicle] = 6, [GameStatisticsType.UseMedKit] = 3, [GameStatisticsType.LootChest] = 2, [GameStatisticsType.KnockDownFences] = 12,
        [GameStatisticsType.KnockDownTrashCans] = 10, [GameStatisticsType.KnockDownPillars] = 8, [GameStatisticsType.GetPoliceStars] = 4, [GameStatisticsType.Underwater] = 15,
    };

    private readonly Player player;
    private readonly RandomSource random;
    private readonly float tasks;
    private readonly Curve levels = Experience.Levels;
    private readonly List<ExperienceGainEventInfo> gains = Experience.Gains;
    private readonly Dictionary<string, int> done = [];
    private readonly int[] stars = new int[achievements.Length];
    private readonly List<Story> told = [.. Lines.Stories.Where(static story => !story.IsRepeatable)];
    private readonly List<ShopItemInfo> wishes;
    private readonly List<SheetRow> houses = [.. Sheet.Read("Properties")], owned = [];
    private readonly List<(float Minute, float Money)> book = [(0, 0)];
    private float now, money = 500, gems = 10, experience, robbed;
    private int tried;

    /// <param name="tasks">The share of a day's tasks that he does.</param>
    public FortyHours(Player player, int seed, float hours = 40, float tasks = 0.8f)
    {
        (this.player, random, this.tasks) = (player, new(seed), player.IsMiser ? 1 : tasks);
        wishes = [.. EconomySheet.Wishes.Where(wish => player.Wants.Length == 0 || player.Wants.Contains(wish.ShopCategory)).OrderBy(static wish => wish.CurrencyPrice)];
        for (var day = -1; now < hours * 60; Buy())
        {
            if ((int)(now / Day) != day) Wake(++day);
            var next = told.Find(IsOpen);
            // A miser does no more of the story than opens the next source.
            var isBored = !player.IsMiser && now - News.LastOrDefault().Minute > Patience;
            if (next is not null && (done.Count < 2 || isBored || !player.IsMiser && random.Chance(0.35f))) Tell(next);
            else if (!(isBored && tried < offers.Length) && (player.IsMiser || random.Chance(Busy)) && Choose() is { } source) Work(source);
            else Stroll(isBored ? 5 : 3);
        }
    }

    /// <summary>What was new to him, and in which minute.</summary>
    public List<(float Minute, string What)> News { get; } = [];

    /// <summary>The minutes in which he reached each level.</summary>
    public List<float> Levels { get; } = [0];

    public (float Minute, string What) LastDream => News.Last(static one => one.What.StartsWith("buys", StringComparison.Ordinal));

    /// <summary>His income for each hour of that time.</summary>
    public float MoneyInHour(float from, float to)
    {
        return (Until(to) - Until(from)) / (to - from);

        float Until(float hour) => book.Last(line => line.Minute <= hour * 60).Money;
    }

    /// <summary>The longest time without anything new until then, in minutes.</summary>
    public float LongestWait(float until)
    {
        var (longest, before) = (0f, 0f);
        foreach (var minute in News.Select(static one => one.Minute).Append(until).Order())
        {
            if (minute > until) break;
            (longest, before) = (MathF.Max(longest, minute - before), minute);
        }
        return longest;
    }

    private bool IsOpen(Story story) => story.After.All(done.ContainsKey);

    private void Wake(int day)
    {
        foreach (var house in owned) Earn(house.Whole("pays") * MathF.Floor(1 + Day / 60 / house.Number("hours")));
        // The miser also watches what pays of television.
        gems += tasks * (Sources.Tasks.Gems + DeedRecords.FullDays[day % DeedRecords.FullDays.Count].Reward.Count) + Sources.Gifts.Gems + (player.IsMiser ? 20 : 0);
        Earn(tasks * Sources.Tasks.Money + Sources.Gifts.Money);
    }

    private void Tell(Story story)
    {
        told.Remove(story);
        done[story.Id] = 1;
        Pass(6, $"plays {story.Title}");
        if (story.Pays is not [var pay, ..]) return;
        Earn(Sources.MoneyOf(pay));
        experience += pay.RewardExp;
        Grow();
    }

    private Source? Choose()
    {
        var open = Sources.All.Where(source => Lines.Stories.FirstOrDefault(story => story.Id == source.Quest) is not { } story || IsOpen(story));
        if (!player.IsMiser) return open.Where(source => player.Likes.Contains(source.Name)).ToList() is { Count: > 0 } liked ? random.Pick(liked) : null;
        // He also looks ahead to what a quest will pay the tenth time.
        return open.MaxBy(source => source.MoneyInHour(9) / (player.IsTireless ? 1 : source.Slower));
    }

    private void Work(Source source)
    {
        var times = done.GetValueOrDefault(source.Name);
        done[source.Name] = times + 1;
        Pass(source.Seconds / 60 * (player.IsTireless ? 1 : source.Slower), times == 0 ? $"plays {source.Name}" : null);
        var pay = source.Pays(times);
        Earn(pay.Money);
        experience += pay.Experience;
        Grow();
    }

    /// <summary>Strolls about. He finds money, meets challenges and passes a cash machine.</summary>
    private void Stroll(float minutes)
    {
        Pass(minutes, now - News.LastOrDefault().Minute > Patience && tried < offers.Length ? offers[tried++] : null);
        Earn(minutes / 60 * Sources.ByTheWay);
        if (now < robbed) return;
        robbed = now + 20;
        var times = done.GetValueOrDefault(machines.Name);
        done[machines.Name] = times + 1;
        Earn(machines.Pays(times).Money);
    }

    private void Pass(float minutes, string? news)
    {
        const float step = 0.5f;
        if (news is not null) News.Add((now, news));
        for (var left = minutes; left > 0; left -= step)
        {
            var part = MathF.Min(step, left);
            now += part;
            foreach (var gain in gains)
                experience += gain.BaseExperience * (1 + gain.AdditionalExperiencePercent * Levels.Count) * (gain.eventType == ExperienceGainEventType.KillNpc ? player.People : player.Cars) * part / 60;
            Grow();
        }
    }

    private void Earn(float amount)
    {
        money += amount;
        book.Add((now, book[^1].Money + amount));
    }

    /// <summary>Levels, and stars for what he does all the time.</summary>
    private void Grow()
    {
        while (levels[experience] >= Levels.Count + 1)
        {
            Levels.Add(now);
            News.Add((now, $"reaches level {Levels.Count}"));
        }
        for (var i = 0; i < achievements.Length; i++)
        {
            var (counts, needed) = achievements[i];
            var often = counts switch
            {
                GameStatisticsType.KillPeople => player.People, GameStatisticsType.KillPeopleWithGun => player.People * 0.6f, GameStatisticsType.DestroyVehicles => player.Cars,
                GameStatisticsType.Headshot or GameStatisticsType.KillCops => player.People * 0.2f, GameStatisticsType.KillPeopleHandToHand => player.People * 0.1f, _ => habits.GetValueOrDefault(counts),
            };
            if (stars[i] == needed.Length || often * now / 60 < needed[stars[i]]) continue;
            News.Add((now, $"gets a star for {counts}"));
            gems += worth[stars[i]++];
        }
    }

    /// <summary>The cheapest that he can have, in each currency; houses besides.</summary>
    private void Buy()
    {
        Spend(ref money, SelectiveStringTagsContainer.DefaultCurrency);
        Spend(ref gems, SelectiveStringTagsContainer.Gems);
        if (houses.Find(house => house.Whole("price") < money) is not { } home) return;
        money -= home.Whole("price");
        houses.Remove(home);
        owned.Add(home);
        News.Add((now, $"buys {home["place"]}"));
    }

    private void Spend(ref float purse, string currency)
    {
        while (wishes.Find(wish => wish.LvlRequier <= Levels.Count && wish.CurrencyName == currency) is { } next && next.CurrencyPrice <= purse)
        {
            purse -= next.CurrencyPrice;
            wishes.Remove(next);
            News.Add((now, $"buys {next.GetName()}"));
        }
    }
}

public sealed class FortyHoursTests
{
    /// <summary>Whether he does all tasks of every day or none at all.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    [InlineData(2, 1)]
    public void Something_is_always_new_at_first_and_there_is_still_something_to_want_after_a_day_of_play(int player, float tasks)
    {
        for (var seed = 1; seed <= 9; seed++)
        {
            var life = new FortyHours(Player.All[player], seed, hours: 60, tasks);
            Assert.InRange(life.LongestWait(180), 0, 10.5f);
            Assert.True(life.LastDream.Minute > 30 * 60, $"{life.LastDream.What} was the last, after {life.LastDream.Minute / 60:0} hours.");
        }
    }

    /// <summary>So nobody has to look for the one thing that pays best.</summary>
    [Fact]
    public void Nothing_brings_twice_as_much_as_was_planned()
    {
        foreach (var source in Sources.All) Assert.True(source.MoneyInHour(9) <= 2 * Sources.Plan, $"{source.Name} brings {source.MoneyInHour(9):0} an hour.");
        foreach (var miser in Player.All.Where(static player => player.IsMiser))
        {
            var life = new FortyHours(miser, seed: 1);
            for (var hour = 0; hour < 40; hour += 5) Assert.InRange(life.MoneyInHour(hour, hour + 5), 0, 2 * Sources.Plan);
        }
    }
}
