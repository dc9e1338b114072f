namespace Ostrel.Zelkor.Play;

/// <summary>One life of somebody restless in a new city, and what was wrong with it. The same seed always leads to the same.</summary>
internal sealed class Life : CityPlay
{
    /// <summary>In frames.</summary>
    public const int Second = 50;

    /// <summary>Milliseconds that the game itself may need for a frame.</summary>
    public const int Hitch = 20;

    private readonly Restless somebody;
    private readonly Ledger ledger;
    private readonly List<string> faults = [];
    private int frames;
    private TimeSpan began, cleaned;

    /// <param name="measuresAll">A frame that took too long names what took longest in it. The life itself takes half as long again.</param>
    public Life(int seed, bool measuresAll)
    {
        game.World.Costs = new(CoreTime.Now, measuresAll ? null : typeof(BackgroundWork));
        somebody = new(game, seed);
        somebody.Settle();
        ledger = new(game);
    }

    public IEnumerable<string> Faults => faults.Distinct().Take(40);

    /// <summary>Frames that took too long, by their number.</summary>
    public Dictionary<int, string> Slow { get; } = [];

    /// <summary>Megabytes after every minute.</summary>
    public List<long> Memory { get; } = [];

    /// <summary>Plays at least this many frames, and then until the player has finished what he is doing.</summary>
    public void Live(int until)
    {
        game.Begins += Begin;
        game.Passed += Look;
        while (frames <= until) somebody.Go();
        game.Passed -= Look;
        game.Begins -= Begin;
    }

    public IEnumerable<string> Tell() =>
    [
        .. somebody.Diary, .. Faults, .. Slow.Values,
        $"{frames / Second / 60} minutes, {Slow.Count} frames over {Hitch} ms, MB every minute: {string.Join(' ', Memory)}",
    ];

    private void Begin()
    {
        game.World.Costs!.Clear();
        (began, cleaned) = (CoreTime.Now(), GC.GetTotalPauseDuration());
    }

    /// <summary>After every frame.</summary>
    private void Look()
    {
        CountTime();
        faults.AddRange(game.Problems.Where(static problem => !problem.StartsWith("https", StringComparison.Ordinal)).Select(Note));
        game.Problems.Clear();
        if (++frames % Second == 0) faults.AddRange(ledger.FindFaults().Select(Note));
        if (frames % (Second * 60) == 0) Memory.Add(GC.GetTotalMemory(true) >> 20);
        if (frames % (Second * 20) == 0) game.Show($"{frames / Second:0000}");
    }

    /// <summary>Counts only the time of the game itself, not that of other programs or of cleaning up after the test.</summary>
    private void CountTime()
    {
        var own = (CoreTime.Now() - began - (GC.GetTotalPauseDuration() - cleaned)).TotalMilliseconds;
        if (own < Hitch) return;
        var costs = game.World.Costs!.Dearest(static cost => cost.Milliseconds);
        own -= costs.Where(static cost => cost.Name == nameof(BackgroundWork)).Sum(static cost => cost.Milliseconds);
        if (own >= Hitch) Slow.Add(frames, Note($"{own:0} ms, {string.Join(", ", costs.Take(3).Select(static cost => $"{cost.Name} {cost.Milliseconds:0}"))}"));
    }

    private string Note(string what) => $"{frames * Clock.Step:0} s at {player.GetPlayerPosition():0}: {what}";
}
