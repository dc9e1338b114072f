namespace Ostrel.Zelkor.Tests;

/// <summary>What is measured while somebody plays. A report comes every 45 seconds here.</summary>
public sealed class TrackingTests
{
    private readonly ShellWorld world = new();
    private readonly GameplayTrackingManager tracking = new();
    private readonly List<string> events = [];

    [Fact]
    public void Reports_tell_where_the_player_is_and_how_he_has_moved_so_far()
    {
        Play(savedTime: 0);
        var (walking, swimming) = (new DefaultPlayerActor(), new SwimmingPlayerActor());
        tracking.PlayerPosition(new(1.4f, 5, 2.5f));
        Pass(0.1f, walking);
        // The first report comes at once, not after 45 seconds, and gives 1.4 and 2.5 as the whole
        // numbers 1 and 2.
        Assert.StartsWith("GamePlayStatus time 0, posX 1, posZ 2, DefaultTime 0", Told());

        Pass(45, walking);
        Pass(45, swimming);
        // Play reaches 20 seconds within the first 45 and 60 seconds within the second, so each of
        // those events comes before the report that closes its stretch.
        Assert.Equal(["TimeInGame20s", "GamePlayStatus", "TimeInGame1m", "GamePlayStatus"], events.Select(one => one.Split(' ')[0]));
        Assert.Matches("time (44|45|46), .* DefaultTime (44|45|46),", events[1]);
        Assert.Matches("time (89|90|91), .* DefaultTime (44|45|46), .* SwimTime (44|45|46),", events[3]);
        // About 90 seconds were played; the lower bound of 80 lets the saved total lag behind the
        // reports.
        Assert.InRange((int)world.Saved["TotalPlayTime"], 80, 91);
    }

    /// <summary>
    /// The saved seconds plus 67 decide what is told: 59 becomes 126 and passes 60 and 120, while
    /// 172799 needs one more second for 48 hours. TimeInGame20s is expected even with 200000
    /// seconds saved, so it does not hang on the saved total.
    /// </summary>
    [Theory]
    [InlineData(59, "TimeInGame20s TimeInGame1m TimeInGame2m")]
    [InlineData(60, "TimeInGame20s TimeInGame2m")] // counts as passed
    [InlineData(172799, "TimeInGame20s TimeInGame48h")]
    [InlineData(200000, "TimeInGame20s")]
    public void Each_length_of_play_is_told_once_in_a_life(int savedTime, string told)
    {
        Play(savedTime);
        Pass(67, new DefaultPlayerActor());
        Assert.Equal(told.Split(' ').Order(), events.Where(one => one.StartsWith("TimeInGame")).Order());
    }

    [Fact]
    public void Counters_begin_anew_with_each_report_and_their_sums_never_do()
    {
        tracking.TrackEvent(TrackingId.Kick, 100); // before anything is measured
        Play(savedTime: 0);
        Pass(1);
        // Throws away the opening report, so that the next texts hold only what Count brings
        // about.
        Told();
        Count(kicks: 1, officers: 1, gems: 10);
        Assert.Equal(
            "TrackingCommon Kick 1; TrackingKill PoliceNPCKilled 1; TrackingSpend GemsSpent 10; " +
            "TrackingCommonTotal total_Kick 1; TrackingKillTotal total_PoliceNPCKilled 1; TrackingSpendTotal total_GemsSpent 10", ToldCounters());
        // The counters show only the new 2, 5 and 50, while the sums go on from before: 1+2=3,
        // 1+5=6, 10+50=60. The 100 kicks from before the start are in neither.
        Count(kicks: 2, officers: 5, gems: 50);
        Assert.Equal(
            "TrackingCommon Kick 2; TrackingKill PoliceNPCKilled 5; TrackingSpend GemsSpent 50; " +
            "TrackingCommonTotal total_Kick 3; TrackingKillTotal total_PoliceNPCKilled 6; TrackingSpendTotal total_GemsSpent 60", ToldCounters());
    }

    private void Play(int savedTime)
    {
        world.Saved["TotalPlayTime"] = savedTime;
        StandIn.Of<IRemoteConfigManager>(("GetLongValue", static _ => 45L), ("GetBoolValue", static _ => true));
        StandIn.Of<IGameModeManager>(("CurrentGameMode", static _ => GameModeType.GlobalGame));
        StandIn.Of<IAnalyticsManager>(("SendEvent", Note), ("SendEventParams", Note));
        world.Start(tracking);
        world.Tell(SceneType.Mission);
    }

    private object? Note(object?[] arguments)
    {
        // The last argument holds the details if it is a dictionary. Without details only the name
        // is left, and TrimEnd takes off the space behind it.
        var details = arguments[^1] as Dictionary<string, object> ?? [];
        events.Add($"{arguments[0]} {string.Join(", ", details.Select(one => $"{one.Key} {one.Value}"))}".TrimEnd());
        return null;
    }

    private void Pass(float seconds, IPlayerActor? actor = null)
    {
        tracking.ActiveActor(actor);
        world.World.Run(seconds);
    }

    private void Count(int kicks, int officers, int gems)
    {
        tracking.TrackEvent(TrackingId.Kick, kicks);
        tracking.TrackEvent(TrackingId.PoliceNPCKilled, officers);
        tracking.TrackEvent(TrackingId.GemsSpent, gems);
        Pass(45);
    }

    /// <summary>
    /// Drops the other events and cuts out the time, so that the comparison does not depend on the
    /// exact second of the report.
    /// </summary>
    private string ToldCounters() => System.Text.RegularExpressions.Regex.Replace(
        string.Join("; ", Told().Split("; ").Where(static one => one.StartsWith("Tracking"))), @"time \d+, ", "");

    private string Told()
    {
        var told = string.Join("; ", events);
        events.Clear();
        return told;
    }
}
