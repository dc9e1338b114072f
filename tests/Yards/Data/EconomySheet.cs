using System.Globalization;

namespace Ostrel.Zelkor.Yards;

/// <summary>What an hour of play brings, and what there is to want at each level, counted from the game's own tables.</summary>
internal static class EconomySheet
{
    /// <summary>Minutes that a repeated quest takes, the way there included.</summary>
    public static readonly Dictionary<string, float> Minutes = new()
    {
        ["RepeatableMelee/1"] = 4.5f, ["MiniGame/TrainerTreadmill"] = 2.5f, ["Race/1"] = 4.5f, ["Race/2"] = 5, ["Additional/Parashute"] = 5, ["Arena/ZombieWave"] = 8, ["Vehicle/FindVehicle_1"] = 8, ["WeaponOffer/Quest1"] = 6,
    };

    /// <summary>Of somebody who plays a little of everything.</summary>
    public const float MoneyInHour = 8500, GemsInHour = 34;

    /// <summary>What is sold, with the hours that it takes to earn it.</summary>
    public static IEnumerable<(ShopItemInfo Item, float Hours)> Wishes =>
        from item in Databases.Filled.Databases.SelectMany(static database => database.GetEntities()).OfType<ShopItemInfo>()
        where item.CurrencyPrice > 0 && item.ShopCategory != ShopCategory.None && item is not BuffInfo and not StatSkillInfo
        select (item, item.CurrencyPrice / (item.CurrencyName == SelectiveStringTagsContainer.Gems ? GemsInHour : MoneyInHour));

    public static int Print()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Console.WriteLine("Quests that can be repeated       minutes  an hour, first  later");
        foreach (var story in Lines.Stories)
            if (Minutes.TryGetValue(story.Id, out var time) && story.Write().rewardContainers?.array is { Length: > 0 } pays)
                Console.WriteLine($"{story.Id,-34}{time,7:0.0}{MoneyOf(pays[0]) * 60 / time,16:0}{MoneyOf(pays[^1]) * 60 / time,7:0}");

        // An income waits until it is fetched, and no second one comes meanwhile.
        Console.WriteLine("\nHouses, for 90 minutes a day     price   a day  own again after days");
        foreach (var row in Sheet.Read("Properties"))
        {
            var day = row.Whole("pays") * MathF.Floor(1 + 1.5f / row.Number("hours"));
            Console.WriteLine($"{row["place"],-30}{row.Whole("price"),8}{day,8:0}{row.Whole("price") / day,8:0.0}");
        }

        Console.WriteLine("\nLevel   new    money   gems   hours   the dearest of them");
        foreach (var level in Wishes.GroupBy(static wish => wish.Item.LvlRequier).OrderBy(static level => level.Key))
        {
            var (money, gems) = (level.Where(static wish => wish.Item.CurrencyName != SelectiveStringTagsContainer.Gems).Sum(static wish => wish.Item.CurrencyPrice),
                level.Where(static wish => wish.Item.CurrencyName == SelectiveStringTagsContainer.Gems).Sum(static wish => wish.Item.CurrencyPrice));
            Console.WriteLine($"{level.Key,5}{level.Count(),6}{money,9}{gems,7}{level.Sum(static wish => wish.Hours),8:0.0}   {level.MaxBy(static wish => wish.Hours).Item.GetName()}");
        }

        Console.WriteLine("\nForty hours   money an hour   levels after 1, 3, 5, 10, 20, 30 hours   longest wait in the first three   last dream");
        for (var player = 0; player < FortyHours.Players.Length; player++)
        {
            var lives = Enumerable.Range(1, 60).Select(seed => new FortyHours(player, seed)).OrderBy(static life => life.LongestWait(180)).ToList();
            var usual = lives[lives.Count / 2];
            Console.WriteLine($"{FortyHours.Players[player].Name,-14}{usual.MoneyInHour,13:0}   {string.Join(", ", ((int[])[1, 3, 5, 10, 20, 30]).Select(hour => usual.Levels.Count(minute => minute <= hour * 60))),-40}   "
                + $"{usual.LongestWait(180):0} min, at worst {lives[^1].LongestWait(180):0}; one thing every {180f / usual.News.Count(static one => one.Minute < 180):0.0} min   {usual.LastDream.What} after {usual.LastDream.Minute / 60:0} h");
        }
        return 0;
    }

    public static int MoneyOf(RewardContainer pay) => pay.Rewards.Where(static reward => reward.RewardName == SelectiveStringTagsContainer.DefaultCurrency).Sum(static reward => reward.Count);
}
