namespace Ostrel.Zelkor.Tests;

/// <summary>A time that rewards can rely on.</summary>
public sealed class ServerTimeTests
{
    private static readonly DateTime noon = new(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc);

    private readonly ShellWorld world = new();
    private readonly Clocks clocks = new();
    private readonly List<DateTime> told = [];
    private int requests;
    private bool answers = true;

    public ServerTimeTests()
    {
        StandIn.Of<IRequestManager>(("GetServerTimeRequest", arguments =>
        {
            requests++;
            var message = answers ? new DateTimeOffset(noon).ToUnixTimeMilliseconds() : 0;
            ((Action<GetTimeResponse>)arguments[0]!)(new() { HttpCode = 200, message = message });
            return null;
        }));
        world.Start(clocks);
        clocks.AddListener<ServerTimeSyncEvent>(parametrs => told.Add(parametrs.ServerTime), EventContextType.Global);
    }

    /// <summary>
    /// Turning the clock on by a day gains 2700 seconds, or 45 minutes, at most, and turning it
    /// back takes nothing away.
    /// </summary>
    [Theory]
    [InlineData(10, 10)]
    [InlineData(24 * 3600, 2700)]
    [InlineData(-48 * 3600, 0)]
    public void Who_turns_the_clock_gains_little(int turnedBy, int gained)
    {
        // The first request goes out about three seconds after the start; until then the time is
        // unknown and reads as MinValue.
        world.World.Run(2.9f);
        Assert.False(clocks.GetServerTime(out var time));
        Assert.Equal(DateTime.MinValue, time);
        world.World.Run(0.2f);
        clocks.Now += TimeSpan.FromSeconds(turnedBy);
        Assert.True(clocks.GetServerTime(out time));
        Assert.Equal(noon.AddSeconds(gained), time);
        Assert.Equal([noon], told);
    }

    [Fact]
    public void A_server_that_is_gone_is_asked_every_minute_and_believed_for_a_while()
    {
        world.World.Run(3.1f);
        answers = false;
        // After 1793 seconds the answer is still fresh. The second request follows at about 1803,
        // half an hour after the first, and fails.
        world.World.Run(1790);
        Assert.Equal(1, requests);
        world.World.Run(15);
        Assert.Equal(2, requests);
        // From about 1803 to 2698 seconds there is room for 14 more requests a minute apart, 16 in
        // all. The old answer is then just under 45 minutes old and still holds; ten seconds later
        // it does not.
        world.World.Run(890);
        Assert.Equal((16, true), (requests, clocks.GetServerTime()));
        world.World.Run(10);
        Assert.False(clocks.GetServerTime());
    }

    private sealed class Clocks : TimeManager
    {
        public DateTime Now { get; set; } = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

        protected override DateTime GetUtcNow() => Now;
    }
}
