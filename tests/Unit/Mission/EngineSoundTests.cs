namespace Ostrel.Zelkor.Tests;

/// <summary>The sounds of a car, by what its driver and its owners ask for.</summary>
public sealed class EngineSoundTests
{
    private readonly Dictionary<int, (string Name, float Volume)> heard = [];
    private readonly List<string> started = [];
    private readonly CarSoundController engine;
    private bool isFull;

    public EngineSoundTests()
    {
        _ = new TestWorld();
        var sounds = StandIn.Of<ISoundManager>(
            ("Play", Start), ("IsPlaying", call => heard.ContainsKey((int)call[0]!)), ("Stop", call => heard.Remove((int)call[0]!)),
            ("SetParams", call => heard.ContainsKey((int)call[0]!) ? heard[(int)call[0]!] = (heard[(int)call[0]!].Name, (float)call[1]!) : default));
        // Only "low" falls to 0 by 0.6, the others stay at 1. So the driver is expected to hear
        // three parts and not four.
        CarSound.Data Part(string name) => new(name, Curve.Linear((0, 1), (0.5f, 1), (0.6f, name == "low" ? 0 : 1)), Curve.Constant(1));
        engine = new(null, sounds, false, new() { startupSound = "start", trafficSound = "street", parts = [Part("low"), Part("middle"), Part("high"), Part("highest")] });

        object? Start(object?[] call)
        {
            // With no place left the caller gets -1 and neither record changes.
            if (isFull) return -1;
            started.Add((string)call[0]!);
            heard[started.Count] = ((string)call[0]!, 0);
            // The id is the count of starts so far, so a stopped sound's id is not given out
            // again.
            return started.Count;
        }
    }

    private string[] Heard => [.. heard.Values.Select(static one => one.Name).Where(static name => name != "start").Order()];

    [Fact]
    public void It_fades_from_the_street_to_the_driver_and_back()
    {
        engine.Update(1);
        Assert.Empty(heard);
        engine.EngineStartup(fast: false);
        // Asked twice, the car must still start each sound once.
        engine.EngineStartup(fast: false);
        engine.Update(0.1f);
        Assert.Equal(["start", "street"], started);

        engine.SetPlayerMod(true, fast: false);
        Run(1);
        // After 1 s the street is still heard below the parts; after another second it must be
        // gone.
        Assert.Equal(["high", "highest", "middle", "street"], Heard);
        Run(1);
        Assert.Equal(["high", "highest", "middle"], Heard);

        engine.SetPlayerMod(false, fast: false);
        Run(7);
        Assert.Equal(["street"], Heard);
    }

    [Fact]
    public void It_is_silent_in_water_and_goes_on_after_it()
    {
        engine.EngineStartup(fast: true);
        engine.SetPlayerMod(true, fast: true);
        Run(0.2f);
        engine.EngineInwater = true;
        Run(0.2f);
        Assert.Empty(heard);
        engine.EngineInwater = false;
        Run(0.2f);
        Assert.Equal(3, heard.Count);
    }

    /// <summary>A loop that found no place, or that somebody else ended, must not stay silent for good.</summary>
    [Fact]
    public void What_found_no_place_is_tried_again()
    {
        engine.EngineStartup(fast: true);
        isFull = true;
        engine.SetBeaconLight(true);
        Run(0.2f);
        isFull = false;
        engine.SetBeaconLight(true);
        engine.SetBeaconLight(true);
        Run(0.2f);
        Assert.Equal(["Car/CopSiren", "street"], Heard);
        // Emptying the record makes IsPlaying false for every id, as if somebody else had ended
        // the loops.
        heard.Clear();
        engine.SetBeaconLight(true);
        Run(0.2f);
        Assert.Equal(["Car/CopSiren", "street"], Heard);
        engine.SetBeaconLight(false);
        engine.Dispose();
        Assert.Empty(heard);
    }

    private void Run(float seconds)
    {
        for (var left = seconds; left > 0; left -= 0.02f) engine.Update(0.02f);
    }
}
