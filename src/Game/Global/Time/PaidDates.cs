namespace Ostrel.Zelkor.Global;

/// <summary>
/// For rewards that come again after a while, on a clock that the player can change. If he sets it back, he waits for as long as he had been paid
/// ahead of time, and not a day longer.
/// </summary>
public static class PaidDates
{
    /// <summary>The most dates that are saved.</summary>
    private const int Remembered = 200;

    /// <param name="last">The date from which the next reward was counted so far.</param>
    /// <returns>The date from which it is counted after this.</returns>
    public static DateTime Since(DateTime last, List<DateTime> paid, DateTime now, TimeSpan period)
    {
        if (last <= now) return last;
        var ahead = 0;
        foreach (var date in paid)
            if (date > now) ahead++;
        var earned = now + ahead * period;
        return earned < last ? earned : last;
    }

    public static void Add(List<DateTime> paid, DateTime now)
    {
        if (paid.Count == Remembered) paid.RemoveAt(0);
        paid.Add(now);
    }
}
