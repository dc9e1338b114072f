using System.Globalization;

namespace Ostrel.Zelkor.Yards;

/// <summary>What an hour of play brings, and what there is to want at each level, counted from the game's own tables.</summary>
internal static class EconomySheet
{
    /// <summary>Minutes that a repeated quest takes, the way there included.</summary>
    private static readonly Dictionary<string, float> minutes = new()
    {
        ["RepeatableMelee/1"] = 4.5f, ["Race/1"] = 4.5f, ["Race/2"] = 5, ["Additional/Parashute"] = 5, ["Arena/ZombieWave"] = 8, ["Vehicle/FindVehicle_1"] = 8, ["WeaponOffer/Quest1"] = 6,
    };

    /// <summary>Of somebody who plays a little of everything.</summary>
    public const float MoneyInHour = 8500, GemsInHour = 34;

    /// <summary>What is sold, with the hours that it takes to earn it.</summary>
    public static IEnumerable<(ShopItemInfo Item, float Hours)> Wishes =>
        from item in Databases.Filled.Databases.SelectMany(static database => database.GetEntities()).OfType<ShopItemInfo>()
        where item.CurrencyPrice > 0 && item is not BuffInfo and not StatSkillInfo
        select (item, item.CurrencyPrice / (item.CurrencyName == SelectiveStringTagsContainer.Gems ? GemsInHour : MoneyInHour));

    public static int Print()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Console.WriteLine("Quests that can be repeated       minutes  an hour, first  later");
        foreach (var story in Lines.Stories)
            if (minutes.TryGetValue(story.Id, out var time) && story.Write().rewardContainers?.array is { Length: > 0 } pays)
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
        return 0;
    }

    private static int MoneyOf(RewardContainer pay) => pay.Rewards.Where(static reward => reward.RewardName == SelectiveStringTagsContainer.DefaultCurrency).Sum(static reward => reward.Count);
}
