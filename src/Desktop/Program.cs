/*
 * Starts the game, runs it in one of three ways and turns the outcome into an exit code. A
 * headless run steps frames in a loop, a run for views or sheets saves pictures and ends, and any
 * other run hands the world to the window. Open equips each world with the same folders, store,
 * scenes and script; Result flushes the saves at the end of a played run. Exit code 2 means a
 * wrong command line, 1 a failure and 0 success.
 */
using System.Runtime.InteropServices;
using Ostrel.Zelkor.Desktop;

Options options;
try { options = Options.Read(args); }
catch (FormatException problem)
{
    Console.Error.WriteLine($"{problem.Message}\n{Options.Help}");
    return 2;
}

if (options.AsksForHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}

if (SystemLibraries.Complaint is { } complaint)
{
    GameWindow.Tell("Zelkor cannot start", complaint);
    return 1;
}

// The longest work begins before there is a window. It creates much garbage, and collecting it would often stop all threads.
try
{
    // Asks for 400 MB without a collection, and only where more than 4 GB are available, so at
    // most a tenth of the memory.
    if (GC.GetGCMemoryInfo().TotalAvailableMemoryBytes > 4_000_000_000) GC.TryStartNoGCRegion(400_000_000);
}
catch (ArgumentOutOfRangeException)
{
    // Some systems do not allow so much memory without a collection.
}
var folders = new UserFolders("Zelkor", options.Data);
// Set before Done is read, so that work begun there can find the folders.
TownGrowth.Folders = folders;
_ = TownGrowth.Done;
Rehearsal.Begin();

// Counted by the handler in Open and read in Result.
var problems = 0;
// The title for the catch at the end. Result changes it once the game is over and only saving is
// left.
var trouble = "Zelkor cannot start";
try
{
    using var store = new KeyValueStore(Path.Combine(folders.Data, "saves"));
    var takesViews = options.Views.Length + options.Sheets.Length > 0;
    var isSilent = options.IsSilent || options.IsHeadless || takesViews;
    // Recording comes first, so a headless run with --sound still writes its file.
    using var sounds = new Sounds(options.Sound is not null ? SoundOutput.Recording : isSilent ? SoundOutput.Silent : SoundOutput.Device);
    if (options.IsHeadless)
    {
        var unseen = Open(new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules, sounds: sounds));
        unseen.Scenes.Load(options.Scene);
        // Everything is also saved if the program is ended from outside.
        var isEndAsked = false;
        // Cancel keeps the signal from ending the process at once. The handler may run on another
        // thread, so it only sets a flag, and the loop calls Quit between two frames.
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, caught => caught.Cancel = isEndAsked = true);
        while (!unseen.Part<App>().HasQuit)
        {
            if (isEndAsked) unseen.Part<App>().Quit();
            unseen.Frame();
        }
        // Closes the world before Result, so that anything stored while closing is flushed too.
        unseen.Close();
        return Result();
    }

    var (width, height) = options.Size ?? (1280, 720);
    using var window = new GameWindow("Zelkor", width, height, verticalSync: !takesViews && !options.IsHasty);
    if (!takesViews) window.KeepAbove(960, 540);
    // Pictures have the same size on every machine.
    if (options.Size is null && !takesViews && options.At.Length == 0) window.SuitScreen();
    var world = Open((options.IsHasty ? new World(new WorldOptions { Deterministic = true, Seed = 1 }) : new World()).Equip(GameLayers.Rules, window, sounds));
    if (takesViews)
    {
        if (options.Sheets.Length > 0) Sheets.Save(world, options.Shots, options.Sheets);
        if (options.Views.Length > 0) Pictures.SaveViews(world, window, options.Shots, options.Views);
        return 0;
    }
    world.Scenes.Load(options.Scene);
    // Pins the frame time to one step, turns drawing off and does not wait for a player.
    if (options.IsHasty) (window.FrameTime, world.Part<DrawingPart>().IsOn, world.Part<App>().WaitsForPlayer) = (Clock.Step, false, false);
    window.Run(world);
    return Result();

    int Result()
    {
        trouble = "Your progress could not be saved";
        // A failure here is only told. The store is disposed on leaving the outer try; if that
        // fails as well, the catch at the end shows the title set above and returns 1.
        try { store.Flush(); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            GameWindow.Tell("Your progress is not saved yet", $"{problem.Message}\nThe game tries once more when you close this message.");
        }
        // Comes after the flush, so a recording that cannot be written does not cost the saves.
        if (options.Sound is not null) WaveFile.Save(options.Sound, sounds.TakeRecording());
        // Without --strict, reported problems still give 0.
        return options.IsStrict && problems > 0 ? 1 : 0;
    }

    World Open(World world)
    {
        world.Add(folders);
        world.Add(store);
        world.DefineScenes(isFirstStart: options.Scene == SceneNames.Consent);
        // Attached before any scene is loaded, so problems during loading count too.
        world.Reported += (problem, about) =>
        {
            problems++;
            Console.Error.WriteLine($"{about}: {problem}");
        };
        world.Scenes.Kept.Add("Script", o => o.Add(new Script { Options = options }));
        if (options.ShowsFrameRate) ShowAbove("Frame rate", Ui.Column(0, Ui.Text("").With(new FrameRateLabel()), Ui.Room()));
        if (options.LogsFrameRate) ShowAbove("Frame rate log", Log());
        return world;

        void ShowAbove(string name, Element screen) => world.Scenes.Kept.Add(name, o => o.Add(new Canvas { Order = 200 }).Add(screen));

        Element Log()
        {
            var logger = new FrameRateLogger { causesStress = options.CausesStress };
            var button = Ui.Button("Write down the frame rate", "F9", logger.StartLog).Out(out logger.startButton).Width(420);
            // Runs from left to right: the logger has its button, label and timeLeft before it is
            // attached.
            return Ui.Column(0, Ui.Room(), button, Ui.Text("").Out(out logger.label), Ui.Text("").Out(out logger.timeLeft).With(logger), Ui.Room());
        }
    }
}
catch (Exception problem) when (problem is NoWindowException or IOException or UnauthorizedAccessException)
{
    GameWindow.Tell(trouble, problem.Message);
    return 1;
}
