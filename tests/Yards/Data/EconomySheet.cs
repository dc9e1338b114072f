/*
 * Prints four tables about the game's economy to the console: earnings an hour by source, houses
 * and how soon they pay for themselves, goods by level, and simulated players. The first three are
 * worked out from the game's tables and sources; the last plays many lives of each kind of player
 * with FortyHours and sums them up. Print does it all in one pass, and Wishes supplies the goods
 * of the third table.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Yards;

/// <summary>What an hour of play pays, and what can be bought at each level, counted from the game's own tables.</summary>
internal static class EconomySheet
{
    /// <summary>Things for sale that are not used up.</summary>
    public static IEnumerable<ShopItemInfo> Wishes =>
        from item in Databases.Filled.Databases.SelectMany(static database => database.GetEntities()).OfType<ShopItemInfo>()
        where item.CurrencyPrice > 0 && item.ShopCategory is not (ShopCategory.None or ShopCategory.Items or ShopCategory.Ammo) && item is not BuffInfo and not StatSkillInfo
        select item;

    public static int Print()
    {
        // Numbers are to look the same on every machine, with a point before the decimals.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Console.WriteLine($"Money an hour, nothing else done; {Sources.Plan} planned   seconds    first   second   fourth    later   later, at a usual pace");
        foreach (var source in Sources.All)
            Console.WriteLine($"{source.Name,-54}{source.Seconds,8:0}{source.MoneyInHour(0),9:0}{source.MoneyInHour(1),9:0}{source.MoneyInHour(3),9:0}{source.MoneyInHour(9),9:0}{source.MoneyInHour(9) / source.Slower,9:0}");

        // An income waits until it is fetched, and no second one comes meanwhile.
        Console.WriteLine("\nHouses, for 90 minutes a day     price   a day  own again after days");
        foreach (var row in Sheet.Read("Properties"))
        {
            // One income is waiting at the start, and another comes for each full waiting time
            // within the 1.5 hours. With 0.5 hours that is floor(1 + 3) = 4 incomes, with 2 hours
            // floor(1.75) = 1.
            var day = row.Whole("pays") * MathF.Floor(1 + 1.5f / row.Number("hours"));
            Console.WriteLine($"{row["place"],-30}{row.Whole("price"),8}{day,8:0}{row.Whole("price") / day,8:0.0}");
        }

        Console.WriteLine("\nLevel   new    money   gems   the dearest of them");
        foreach (var level in Wishes.GroupBy(static wish => wish.LvlRequier).OrderBy(static level => level.Key))
        {
            var (gems, money) = (level.Where(IsInGems).ToList(), level.Where(static wish => !IsInGems(wish)).ToList());
            // Levels without goods in one of the currencies have an empty shelf; it is left out
            // because MaxBy would give null for it and GetName would fail.
            Console.WriteLine($"{level.Key,5}{level.Count(),6}{money.Sum(static wish => wish.CurrencyPrice),9}{gems.Sum(static wish => wish.CurrencyPrice),7}   "
                + string.Join(", ", new[] { money, gems }.Where(static shelf => shelf.Count > 0).Select(static shelf => shelf.MaxBy(static wish => wish.CurrencyPrice)!.GetName())));
        }

        // Neighbouring edges become spans, so six numbers give the five columns 0 to 1, 1 to 3, 3
        // to 10, 10 to 20 and 20 to 40.
        float[] edges = [0, 1, 3, 10, 20, 40];
        Console.WriteLine("\nForty hours: money in hours    1      2-3     4-10    11-20    21-40   levels after 1, 3, 5, 10, 20, 30 hours   longest wait in the first three   last dream");
        foreach (var player in Player.All)
        {
            // Seeds 1 to 21 make the runs repeatable in their input. Sorted by the longest wait in
            // the first 180 minutes, the life at index 10 is the median and the last one the
            // worst.
            var lives = Enumerable.Range(1, 21).Select(seed => new FortyHours(player, seed, hours: 60)).OrderBy(static life => life.LongestWait(180)).ToList();
            var usual = lives[lives.Count / 2];
            // Money is averaged over all 21 lives, while levels, news and the last dream come from
            // the median life alone. Levels are counted by minute, so hour 3 takes in those
            // reached by minute 180; 30 new things in that time would print as one every 6.0
            // minutes.
            Console.WriteLine($"{player.Name,-23}" + string.Concat(edges.Zip(edges.Skip(1)).Select(span => $"{lives.Average(life => life.MoneyInHour(span.First, span.Second)),9:0}"))
                + $"   {string.Join(", ", ((int[])[1, 3, 5, 10, 20, 30]).Select(hour => usual.Levels.Count(minute => minute <= hour * 60))),-41}"
                + $"{usual.LongestWait(180):0} min, at worst {lives[^1].LongestWait(180):0}; one thing every {180f / usual.News.Count(static one => one.Minute < 180):0.0} min   {usual.LastDream.What} after {usual.LastDream.Minute / 60:0} h");
        }
        return 0;
    }

    private static bool IsInGems(ShopItemInfo wish) => wish.CurrencyName == SelectiveStringTagsContainer.Gems;
}
