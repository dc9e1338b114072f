namespace Ostrel.Zelkor.Global;

/// <summary>
/// For what pays again after a while, on a clock that the player can set. If he puts it back, he waits once more for what it had paid ahead of time,
/// and not a day longer.
/// </summary>
public static class PaidDates
{
    /// <summary>More would only make the save longer.</summary>
    private const int Remembered = 200;

    /// <param name="last">From when the next pay was counted so far.</param>
    /// <returns>From when it counts now.</returns>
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
