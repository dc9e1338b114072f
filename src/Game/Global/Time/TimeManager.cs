/*
 * Works out the server's present time from its last answer and the time passed on the device's
 * clock since then. OnFrame starts the requests and drops an answer that has grown too old;
 * RequestCallback stores a new one and sets when to ask again. The schedule runs on Time.Real, so
 * a changed device clock does not shift it.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IRequestManager))]
public class TimeManager() : Announcer<TimeManagerEvent, TimeManagerEventParams>(forgets: false), ITimeManager, IPostResolved
{
    private const float SyncDeltaTime = 1800;
    /// <summary>
    /// It is 900 seconds longer than SyncDeltaTime, which leaves room for several retries before
    /// the last answer is dropped.
    /// </summary>
    private const float MaxPermittedSpanWithoutSync = 2700;
    private const float SyncRetryDeltaTime = 60;
    private const float FirstSyncDelay = 3;

    /// <summary>Seconds after which a request is over in any case.</summary>
    private const float LongestRequest = 300;

    [Inject] private IRequestManager requestManager = null!;

    private SyncInfo? lastSyncInfo;
    /// <summary>
    /// MaxValue keeps OnFrame from asking before PostResolved has run.
    /// </summary>
    private float nextSyncTime = float.MaxValue, nextSyncFailTime, requestTime;
    private bool requestWasSend;

    public void PostResolved() => nextSyncTime = Time.Real + FirstSyncDelay;

    public DateTime GetCurrentDateTime() => DateTime.Now;
    public double GetCurrentUTCUnixMilliseconds() => (GetUtcNow() - DateTime.UnixEpoch).TotalMilliseconds;
    public bool GetServerTime() => lastSyncInfo is not null;

    /// <summary>A player gains little by setting the clock forward, and loses nothing by setting it back.</summary>
    public bool GetServerTime(out DateTime dateTime)
    {
        dateTime = DateTime.MinValue;
        if (lastSyncInfo is not { } sync) return false;
        // A clock set back counts as 0 seconds and one set 3 hours ahead as 2700, so the result
        // lies between the answer and 45 minutes after it.
        var elapsed = Math.Clamp((GetUtcNow() - sync.LocatDateTimeUTC).TotalSeconds, 0, MaxPermittedSpanWithoutSync);
        dateTime = sync.ServerDateTimeUTC.AddSeconds(elapsed);
        return true;
    }

    public float GetTime() => Time.Now;
    public float GetDeltaTime() => Time.Delta;

    protected virtual DateTime GetUtcNow() => DateTime.UtcNow;

    protected override void OnFrame()
    {
        var now = Time.Real;
        if (now > nextSyncFailTime) lastSyncInfo = null;
        if (now < nextSyncTime || requestWasSend && now < requestTime + LongestRequest) return;
        (requestWasSend, requestTime) = (true, now);
        requestManager.GetServerTimeRequest(RequestCallback, EventContextType.Global);
    }

    private void RequestCallback(GetTimeResponse response)
    {
        requestWasSend = false;
        if (!response.IsOk)
        {
            // The last answer stays in use until nextSyncFailTime.
            nextSyncTime = Time.Real + SyncRetryDeltaTime;
            return;
        }
        lastSyncInfo = new(response.DateTimeUTC, GetUtcNow());
        nextSyncFailTime = Time.Real + MaxPermittedSpanWithoutSync;
        nextSyncTime = Time.Real + SyncDeltaTime;
        Events.RaiseEvent<ServerTimeSyncEvent>(new(response.DateTimeUTC));
    }

    private sealed record SyncInfo(DateTime ServerDateTimeUTC, DateTime LocatDateTimeUTC);
}
