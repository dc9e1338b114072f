using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Somebody lives in the city for an hour, with keys and mouse. ZELKOR_MINUTES takes another time.</summary>
public sealed class HourTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>Minutes after which everything has been there once, and memory has grown to what play needs.</summary>
    private const int WarmUp = 15;

    /// <summary>What the game itself may take for a frame, in milliseconds, and how seldom more.</summary>
    private const int Hitch = 20, FramesForOne = 5000;

    private readonly List<string> faults = [], hitches = [];
    private readonly List<long> memory = [];
    private int frames;
    private TimeSpan began, cleaned;
    private Ledger ledger = null!;

    [Fact]
    public void Two_minutes_go_by_and_he_can_always_go_on() => Live(seed: 1, minutes: 2);

    [Theory, Trait("Length", "Long")]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void An_hour_goes_by_and_he_can_always_go_on(int seed) => Live(seed, float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "60"));

    private void Live(int seed, float minutes)
    {
        var somebody = new Restless(game, seed);
        somebody.Settle();
        ledger = new(game);
        game.World.Costs = new(CoreTime.Now);
        game.Passed += Look;
        Begin();
        try
        {
            while (frames * Clock.Step < minutes * 60) somebody.Go();
        }
        finally
        {
            game.Passed -= Look;
            foreach (var line in (IEnumerable<string>)[.. somebody.Diary, .. faults.Distinct().Take(40), .. hitches]) output.WriteLine(line);
            output.WriteLine($"{frames * Clock.Step / 60:0} minutes, {hitches.Count} frames over {Hitch} ms, MB every minute: {string.Join(' ', memory)}");
        }
        Assert.Empty(faults);
        if (memory.Count < WarmUp * 2) return;
        Assert.True(hitches.Count <= frames / FramesForOne, $"{hitches.Count} of {frames} frames took too long.");
        Assert.InRange(memory.TakeLast(WarmUp).Min() - memory.Skip(WarmUp).Take(WarmUp).Min(), long.MinValue, 40);
    }

    private void Begin()
    {
        game.World.Costs!.Clear();
        (began, cleaned) = (CoreTime.Now(), GC.GetTotalPauseDuration());
    }

    /// <summary>After every frame.</summary>
    private void Look()
    {
        const int second = 50;
        CountTime();
        faults.AddRange(game.Problems.Where(static problem => !problem.StartsWith("https", StringComparison.Ordinal)).Select(Note));
        game.Problems.Clear();
        if (++frames % second == 0) faults.AddRange(ledger.FindFaults().Select(Note));
        if (frames % (second * 60) == 0) memory.Add(GC.GetTotalMemory(true) >> 20);
        if (frames % (second * 20) == 0) game.Show($"{frames / second:0000}");
        Begin();
    }

    /// <summary>What a player's machine does beside the game does not count, nor does clearing away what the test itself leaves behind.</summary>
    private void CountTime()
    {
        var own = (CoreTime.Now() - began - (GC.GetTotalPauseDuration() - cleaned)).TotalMilliseconds;
        if (own < Hitch) return;
        var costs = game.World.Costs!.Dearest(static cost => cost.Milliseconds);
        own -= costs.Where(static cost => cost.Name == nameof(BackgroundWork)).Sum(static cost => cost.Milliseconds);
        if (own >= Hitch) hitches.Add(Note($"{own:0} ms, {string.Join(", ", costs.Take(3).Select(static cost => $"{cost.Name} {cost.Milliseconds:0}"))}"));
    }

    private string Note(string what) => $"{frames * Clock.Step:0} s at {player.GetPlayerPosition():0}: {what}";
}
