namespace Ostrel.Zelkor.Tests;

public sealed class QualityTests
{
    /// <summary>
    /// A quarter of 1920 by 1080 would be 480 by 270, but a lower bound lifts it to 336 lines, and
    /// 336 * 1920 / 1080 gives the width of 597. The other two rows are plain products.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 0.25f, 597, 336)]
    [InlineData(640, 320, 0.5f, 320, 160)]
    [InlineData(1920, 1080, 0.75f, 1440, 810)]
    public void The_scene_never_has_fewer_lines_than_the_screens_need(int width, int height, float scale, int scaledWidth, int scaledHeight) =>
        Assert.Equal((scaledWidth, scaledHeight), QualityManager.ScaleResolution((width, height), scale));

    [Fact]
    public void A_machine_gets_only_what_it_can_do_and_keeps_what_was_chosen()
    {
        var manager = new QualityManager
        {
            configs = [Preset("low", weak: true), Preset("medium", weak: true), Preset("high"), Preset("ultra", hq: true)], qualityLevels = [new()],
            device = new(true, false, true, 1024),
        };
        // The saved preset 2 is not available on this device, so the start falls back to 1 and
        // also corrects the saved value.
        var world = new ShellWorld { Saved = { ["QualitySettingsIndexKey"] = 2 } }.Start(manager);
        Assert.Equal((1, 1), (manager.GetCurrentConfigIndex(), world.Saved["QualitySettingsIndexKey"]));
        Assert.Equal(["low", "medium"], manager.GetAvailableConfigsLocalizationKeys());
        Assert.Throws<ArgumentException>(() => manager.IsConfigAvailable(4));

        var changes = 0;
        manager.AddListener<QualityChangeEvent>(_ => changes++, EventContextType.Global);
        // Preset 1 is already in use, so this raises no event, and only the change to 0 is
        // counted.
        manager.SetConfig(1);
        manager.SetConfig(0);
        Assert.Equal((1, 0), (changes, world.Saved["QualitySettingsIndexKey"]));

        // The richer one waits for the loading screen.
        manager.SetConfigLater(1);
        // The choice is saved at once, while the running preset changes only when the mission
        // scene is announced.
        Assert.Equal((0, 1), (manager.GetCurrentConfigIndex(), world.Saved["QualitySettingsIndexKey"]));
        world.Tell(SceneType.Mission);
        Assert.Equal((1, 2), (manager.GetCurrentConfigIndex(), changes));
    }

    [Theory]
    [InlineData(1, 10, 10, 0)]
    [InlineData(1, 35, 35, 0)]
    [InlineData(1, 36, 36, 1)]
    [InlineData(1, 41, 41, 2)]
    [InlineData(1, 55, 55, 2)]
    [InlineData(1, 56, 56, 3)]
    [InlineData(1, 60, 30, 1)] // what looked easy turned out to be too much
    [InlineData(3, 10, 10, 3)] // the player's own choice
    public void The_first_play_picks_the_richest_quality_that_runs_well(int first, int rate, int rateInRicher, int preset)
    {
        // These values outlive the missions: the preset in use, the one put off until the next,
        // and what was saved.
        var (chosen, later, saved) = (first, (int?)null, new Dictionary<string, object>());
        // A richer one comes with the next mission, and proves itself there.
        for (var mission = 0; mission < 2; mission++)
        {
            (chosen, later) = (later ?? chosen, null);
            var (before, world) = (chosen, new ShellWorld(deterministic: false));
            foreach (var (key, value) in saved) world.Saved[key] = value;
            StandIn.Of<IQualityManager>(
                ("IsConfigAvailable", _ => true), ("GetCurrentConfigIndex", _ => chosen), ("SetConfig", arguments => chosen = (int)arguments[0]!),
                ("SetConfigLater", arguments => later = (int)arguments[0]!));
            // The limits lie between whole rates, so 35 and 36 fall on different sides of 35.5, as
            // 55 and 56 do of 55.5.
            StandIn.Of<IRemoteConfigManager>(("GetDoubleValue", arguments => arguments[0] switch
            {
                RemoteConfigParameterName.MediumQualityFPSThreshold => 35.5, RemoteConfigParameterName.HighQualityFPSThreshold => 40.5, _ => 55.5,
            }));
            world.Start(new FPSCounter(), new FPSMetricManager { changeQualityOnFinish = true, startTime = 3, testTimeInterval = 2 });
            // Presets above 1 run at the second rate. With 60 and 30 the first mission asks for a
            // richer one, which then proves too slow, and the second ends at 1. Even at 60 the
            // frames last 20 seconds, well past the 3 + 2 the measurement needs.
            for (var frame = 0; frame < 60 * 20; frame++) world.World.Frame(1f / (chosen > 1 ? rateInRicher : rate));
            // During a mission the preset may only fall. A richer one has to go through
            // SetConfigLater.
            Assert.True(chosen <= before, "The game stands still while it is played.");
            saved = world.Saved;
        }
        Assert.Equal((preset, true), (chosen, saved.GetValueOrDefault("FPSMetricPerformed")));
    }

    [Fact]
    public void Three_minutes_of_frame_rates_are_written_down_with_what_the_managers_count()
    {
        var folder = Directory.CreateTempSubdirectory("zelkor").FullName;
        var world = new ShellWorld().World;
        world.Add(new UserFolders("Zelkor", folder));
        var logger = new FrameRateLogger();
        world.Scenes.Kept.Add("Log", o =>
        {
            o.Add(Element.New("Start").Out(out logger.startButton));
            o.Add("Label").Add(logger.label = new Text("", Letters.Plain, Colours.Cream));
            o.Add("Time").Add(logger.timeLeft = new Text("", Letters.Plain, Colours.Cream));
            o.Add(new Crowd());
            o.Add(logger);
        });
        world.Frame();
        logger.StartLog();
        world.Run(100);
        Assert.StartsWith("50;7;", logger.label.Value);
        Assert.EndsWith(" Left time", logger.timeLeft.Value);
        // Brings the total to 190 seconds, just past the three minutes after which the file is
        // expected.
        world.Run(90);
        var lines = File.ReadAllLines(Assert.Single(Directory.GetFiles(folder, "*.txt")));
        // The lines are already in memory, so the folder goes before the checks and a failing one
        // does not leave it behind.
        Directory.Delete(folder, recursive: true);
        Assert.Equal("AvgFps;People;", lines[0]);
        // Ten lines a second for 180 seconds make 1800, with a little room for the header and the
        // edges.
        Assert.InRange(lines.Length, 1790, 1810);
        Assert.All(lines[1..], static line => Assert.Equal("50;7;", line));
    }

    /// <summary>
    /// Stands for a manager that adds a column of its own. Header and values each carry one closing
    /// semicolon, which keeps the columns in step.
    /// </summary>
    private sealed class Crowd : Behaviour, IWithDebugInfo, IDebugInfo
    {
        public IDebugInfo GetDebugInfo() => this;
        public string GetCsvHeader() => "People;";
        public string GetCsvValues() => "7;";
    }

    private static QualityConfig Preset(string name, bool weak = false, bool hq = false) =>
        new() { titleKey = name, analyticKey = name, isAvailableWithLowMemory = weak, hqVisual = hq };
}
