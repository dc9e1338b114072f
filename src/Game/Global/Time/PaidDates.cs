namespace Ostrel.Zelkor.Global;

/// <summary>
/// Decides when a repeated reward is due, although the player can change the clock. If he sets it back, he waits only for the days that he
/// was paid too early.
/// </summary>
public static class PaidDates
{
    /// <summary>The most dates that are saved.</summary>
    private const int Remembered = 200;

    /// <param name="last">The date from which the next reward was counted so far.</param>
    /// <returns>The date from which the next reward has to be counted after this call.</returns>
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
