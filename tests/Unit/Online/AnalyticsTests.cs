/*
 * Checks what is sent to analytics: how codes are cleaned, how events wait for the cloud and which
 * events a start of the game causes. Log stands for the cloud and writes each call as a line of
 * text, so that the tests can compare names, order and the types of values. Services plays a cloud
 * that becomes ready when the test says so.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class AnalyticsTests
{
    /// <summary>
    /// Blanks and marks go first and the length is cut afterwards: with room for 2, " Game Play! "
    /// gives "Ga" and not " G". Digits and underscores stay, and null becomes an empty text.
    /// </summary>
    [Theory]
    [InlineData(" Game Play! ", 10, "GamePlay")]
    [InlineData(" Game Play! ", 2, "Ga")]
    [InlineData("0_20", 10, "0_20")]
    [InlineData(null, 10, "")]
    public void Codes_keep_what_a_report_can_hold(string? text, int most, string kept) => Assert.Equal(kept, AnalyticsManager.FixValue(text, most));

    [Fact]
    public void The_cloud_hears_in_order_what_was_said_before_it_was_ready()
    {
        var (services, heard) = (new Services(), new Log());
        var adapter = new CloudAnalyticsAdapter(heard, "somebody");
        adapter.Init(services);
        adapter.SendEvent("gm", "Played", "10sec");
        // Whole numbers arrive as Int64 and floats as Double, and a value of another kind, like
        // the last one, is left out.
        var parameters = new Dictionary<string, object> { ["xxx"] = 5, ["yyy"] = "123", ["zzz"] = 1f, ["odd"] = new object() };
        adapter.SendEventParam("gm", "Played", "10secvalue", parameters);
        // The event is still waiting, so it shows up complete only if the adapter took its own
        // copy.
        parameters.Clear();
        Assert.Empty(heard.Lines);
        services.BecomeReady();
        // Empty parts add no underscores: only "gm" remains.
        adapter.SendEvent("gm", "", "");
        Assert.Equal(["start somebody", "gm_Played_10sec", "gm_Played_10secvalue Int64 5, String 123, Double 1", "gm"], heard.Lines);
    }

    /// <summary>
    /// Hours since the first opening, the day told last (-1 for none), the expected events and the
    /// day saved. After 50 hours it is day 2, which brings a return but no event of its own, unlike
    /// days 0, 1 and 30. At 51 hours day 2 has been told, so only the start is left.
    /// </summary>
    [Theory]
    [InlineData(0, -1, "ss_Start, zelkor_open_time, rt_Day_0", 0)]
    [InlineData(1, 0, "ss_Start", 0)]
    [InlineData(25, 0, "ss_Start, rt_Day_1, rt_Return", 1)]
    [InlineData(50, 1, "ss_Start, rt_Return", 2)]
    [InlineData(51, 2, "ss_Start", 2)]
    [InlineData(30 * 24, 2, "ss_Start, rt_Day_30, rt_Return", 30)]
    [InlineData(-5, 2, "ss_Start", 2)] // the clock was put back
    public void Each_day_on_which_somebody_comes_back_is_told_once(int hours, int toldDay, string told, int savedDay)
    {
        var (world, heard) = (new ShellWorld(), new Log());
        var now = new DateTime(2026, 3, 1, 12, 0, 0);
        // With -1 nothing is saved, which makes this the very first opening.
        if (toldDay >= 0) (world.Saved["FirstOpenDateTime"], world.Saved["RetentionDaySent"]) = (now.AddHours(-hours), toldDay);
        StandIn.Of<ITimeManager>(("GetCurrentDateTime", _ => now));
        StandIn.Of<ICloudServicesManager>(("IsInit", static _ => true));
        world.Start(new AnalyticsManager { analyticsEvents = AnalyticsEvents.All, adapters = [new CloudAnalyticsAdapter(heard, "somebody")] });
        // Skips the line that starts the service, and cuts each line at its first blank to drop
        // the parameters.
        Assert.Equal(told, string.Join(", ", heard.Lines.Skip(1).Select(static line => line.Split(' ')[0])));
        Assert.Equal(savedDay, world.Saved["RetentionDaySent"]);
    }

    private sealed class Log : IAnalyticsService
    {
        public List<string> Lines { get; } = [];

        public void Start(string userId) => Lines.Add($"start {userId}");
        public void SetUserProperty(string propName, string value) => Lines.Add($"{propName} = {value}");
        public void LogEvent(string eventName, IReadOnlyList<KeyValuePair<string, object>>? parameters = null) =>
            Lines.Add(parameters is null ? eventName : $"{eventName} {string.Join(", ", parameters.Select(one => $"{one.Value.GetType().Name} {one.Value}"))}");
    }

    private sealed class Services : ICloudServicesManager
    {
        private bool isReady;

        public event CloudServicesReady? OnCloudServicesReady;

        public void BecomeReady()
        {
            // Set before the event, since a handler may ask IsInit again.
            isReady = true;
            OnCloudServicesReady?.Invoke();
        }

        public bool IsInit() => isReady;
        public void PostResolved() { }
        public void CrashLog(string message) { }
        public void CrashLogException(Exception exception) { }
    }
}
