namespace Ostrel.Zelkor.Global;

/// <summary>Keeps all requests together below ten a minute, repeated ones included.</summary>
public sealed class RequestSpamChecker
{
    private const double RequestStatsPeriodMinutes = 1;
    private const int MaxRequestCountPerPeriod = 10;

    private readonly List<DateTime> requestStats = [];

    public bool RequestCountIsOk()
    {
        requestStats.RemoveAll(TooOld);
        return requestStats.Count < MaxRequestCountPerPeriod;
    }

    public void RequestSend() => requestStats.Add(DateTime.Now);

    // A clock that was put back must not keep the game silent for long.
    private static bool TooOld(DateTime stamp) => Math.Abs((DateTime.Now - stamp).TotalMinutes) > RequestStatsPeriodMinutes;
}
