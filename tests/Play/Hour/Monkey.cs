/*
 * Plays at random from a seed and gathers what goes wrong instead of stopping at it. Live
 * alternates between 40 seconds of Fiddle and a Settle, in which the player must prove that he can
 * still walk, and sometimes restarts the game on the same data. Look runs after each frame, counts
 * it and checks the player, the wallet and the ledger. Waiting goes through Reach, which reports a
 * fault and begins again when time is up. All times are reckoned in frames, which go on counting
 * over restarts.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// Presses anything anywhere at any time, quits in the middle of things and begins again. Every now and then it comes to
/// rest, and then it must be able to walk on.
/// </summary>
/// <param name="rate">Frames a second; 0 makes every frame one step, and only then the same seed leads to the same.</param>
/// <param name="quality">How the streets are filled, among other things: 0 to 3.</param>
/// <param name="isRich">Owns everything that there is.</param>
internal sealed class Monkey(int seed, int rate = 0, int quality = 1, bool isRich = false) : IDisposable
{
    private const int SecondsOfMischief = 40;

    /// <summary>In metres a second. No player moves as fast, alive or dead, so such a speed is a fault.</summary>
    private const float Flung = 150;

    /// <summary>
    /// A key that stands here more than once is picked more often: W has 3 of 42 places.
    /// </summary>
    private static readonly Keys[] streetKeys =
    [
        Keys.W, Keys.W, Keys.W, Keys.A, Keys.S, Keys.D, Keys.Space, Keys.Space, Keys.LeftShift, Keys.LeftControl, Keys.F, Keys.F, Keys.X, Keys.G, Keys.R, Keys.C, Keys.T, Keys.B,
        Keys.P, Keys.L, Keys.N, Keys.Q, Keys.E, Keys.E, Keys.V, Keys.H, Keys.Tab, Keys.M, Keys.I, Keys.K, Keys.Digit1, Keys.Digit2, Keys.Digit3, Keys.Digit4, Keys.Digit5, Keys.Digit6,
        Keys.MouseLeft, Keys.MouseLeft, Keys.MouseRight, Keys.MouseMiddle, Keys.Escape, Keys.Enter,
    ];

    private static readonly Keys[] pageKeys =
        [Keys.Enter, Keys.Enter, Keys.Up, Keys.Down, Keys.Left, Keys.Right, Keys.E, Keys.Q, Keys.Escape, Keys.Space, Keys.Tab, Keys.P, Keys.Backspace, Keys.X, Keys.R, Keys.F];

    /// <summary>
    /// Seconds that one frame stands for: a rate of 50 gives 0.02.
    /// </summary>
    private readonly float frame = rate > 0 ? 1f / rate : Clock.Step;
    private readonly string data = Directory.CreateTempSubdirectory("monkey").FullName;
    private readonly RandomSource random = new(seed);
    private readonly List<string> steps = [];
    /// <summary>
    /// The texts hold time and place, so the same trouble at another second counts again. Summary
    /// counts them all, while Faults gives at most 40.
    /// </summary>
    private readonly HashSet<string> faults = [];
    private Game game = null!;
    private Ledger? ledger;
    private PlayerManager? known;
    private int frames, starts;

    public IEnumerable<string> Faults => faults.Take(40);
    public string Summary => $"Seed {seed}: {frames * frame / 60:0} minutes, {starts} starts, {faults.Count} faults.";

    private Input Devices => game.World.Part<Input>();
    private GlobalContext Globals => GlobalContext.Instance;
    private IStorageManager Wallet => Globals.GetBean<IStorageManager>();
    /// <summary>
    /// The order matters: the loading view can be asked for only once the GlobalContext is there.
    /// </summary>
    private bool IsLoading => !game.World.Scenes.Open.All(static scene => scene.IsLoaded) || game.World.Scenes.Kept.Find<GlobalContext>() is null || Globals.GetBean<ILoadingView>().IsActive();

    /// <summary>Only while there is somebody to play.</summary>
    private PlayerManager? Player => !IsLoading && game.World.Scenes.Open.Count > 1 ? game.World.Scenes.Find<PlayerManager>() : null;

    private bool IsInCity => Player is not null && game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true };

    public void Live(float minutes)
    {
        Begin();
        // Begin does not wait for loading, and the quality manager below needs the GlobalContext.
        Reach(() => !IsLoading, "The game does not begin");
        Globals.GetBean<IQualityManager>().SetConfig(quality);
        if (isRich) OwnEverything();
        while (frames * frame < minutes * 60)
        {
            // With a frame of 0.02 s these are 2000 frames. A step may run over the end, and one
            // that runs no frame just leads to the next.
            for (var end = frames + SecondsOfMischief / frame; frames < end;) Fiddle();
            Settle();
            if (random.Chance(0.2f)) Restart();
        }
    }

    /// <summary>
    /// Gives 500 of each ammunition and item and one of everything else. Money stays 1000 below the
    /// largest int, which leaves a little room before it would overflow and turn negative.
    /// </summary>
    private void OwnEverything()
    {
        foreach (var thing in Globals.GetBean<IDatabaseManager>().GetAllInfoByType<ShopItemInfo>())
            Wallet.SetItemCount(thing.GetName(), thing is AmmoInfo or ItemInfo ? 500 : 1, false);
        (Wallet.Money, Wallet.Gems, Wallet.SkillPoints, Wallet.Lvl) = (int.MaxValue - 1000, 1_000_000, 500, 60);
    }

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    /// <summary>
    /// Used for the first start, for a restart and after a fault. It keeps the data directory, and
    /// each new game needs Look hooked in again.
    /// </summary>
    private void Begin()
    {
        starts++;
        game = new Game(data, SceneNames.Menu, rate: rate);
        game.Passed += Look;
        // Nobody wants a hundred pages in his browser.
        game.World.Part<App>().Opener = static _ => true;
        Run(1);
    }

    /// <summary>Quits and starts again. Everything that the player owned must be there.</summary>
    private void Restart()
    {
        Note("quits");
        Run(random.Range(0f, 2f));
        // Read as late as possible, after the last frames have run, so that it is what the player
        // owned on quitting.
        var before = (Wallet.Money, Wallet.Gems);
        game.Dispose();
        Begin();
        // The wallet can be compared only after loading.
        Reach(() => !IsLoading, "The game does not begin");
        if ((Wallet.Money, Wallet.Gems) != before) Fault($"{before} became {(Wallet.Money, Wallet.Gems)} by a restart");
    }

    /// <summary>After every frame.</summary>
    private void Look()
    {
        frames++;
        // Only steps wait for what is loading beside them.
        if (rate > 0 && IsLoading) Thread.Sleep(1000 / rate);
        foreach (var problem in game.Problems) Fault(problem);
        game.Problems.Clear();
        if (Player is not { } player) return;
        // A new player object means another scene or game, so the ledger starts without old
        // suspects. Outside the city there is none.
        if (player != known) (known, ledger) = (player, IsInCity ? new(game) : null);
        var (place, speed) = (player.GetPlayerPosition(), player.GetPlayerVelocity().Length());
        // One coordinate that is infinite or not a number makes the squared length so too, so a
        // single test covers all three.
        if (!float.IsFinite(place.LengthSquared()) || place.Y < -60) Fault("He is nowhere");
        // Written as a negation because NaN < 150 is false: a speed that is not a number counts as
        // a fault too, which speed >= Flung would miss.
        if (!(speed < Flung)) Fault("He is flung away");
        // The rest is done about once a second: with a frame of 0.02 s, after every 50th.
        if (frames % (int)(1 / frame) != 0) return;
        if (Wallet.Money < 0 || Wallet.Gems < 0) Fault("He owes money");
        if (ledger is not null)
            foreach (var fault in ledger.FindFaults()) Fault(fault);
    }

    /// <summary>
    /// The last 20 steps go along to show what led to it.
    /// </summary>
    private void Fault(string what) => faults.Add($"{what}, {frames * frame:0} s at {Player?.GetPlayerPosition():0} after {string.Join(' ', steps.TakeLast(20))}");

    private void Note(string what) => steps.Add(what);

    private void Run(float seconds) => game.Run(seconds);

    private void Tap(Keys key, float seconds = 0.08f)
    {
        Note($"{key}");
        game.Tap(key, seconds);
    }

    private void Fiddle()
    {
        // A key or click may have quit the game, and then there is nothing left to press.
        if (game.World.Part<App>().HasQuit)
        {
            Restart();
            return;
        }
        // Decides which keys make sense: a page is open, or nobody is there to play.
        var isPage = Time.Scale == 0 || Player is null;
        // The numbers are weights, and a case whose condition fails passes its number on. A 13
        // turns the view in the street but clicks on a page; a 15 clicks on a page but only waits
        // in the street.
        switch (random.Range(0, 20))
        {
            case < 8:
                Tap(random.Pick(isPage ? pageKeys : streetKeys), random.Chance(0.8f) ? 0.06f : random.Range(0f, 1.5f));
                break;
            case < 11:
                // The key is not let go here. It stays down through the following steps until
                // something releases it, so keys pile up.
                var key = random.Pick(streetKeys);
                Note($"+{key}");
                game.Hold(key);
                Run(random.Range(0f, 1.5f));
                break;
            case < 12:
                Devices.ReleaseAll();
                break;
            case < 14 when !isPage:
                Devices.Look(new(random.Range(-400f, 400f), random.Range(-150f, 150f)));
                break;
            case < 18 when isPage:
                Click();
                break;
            case 18 when IsInCity && !isPage:
                Try();
                break;
            case 19 when random.Chance(0.2f):
                game.World.Part<App>().SetFocus(false);
                Run(random.Range(0f, 1f));
                // The focus comes back within the same step, so no other step runs without it.
                game.World.Part<App>().SetFocus(true);
                break;
            default:
                Run(random.Range(0f, 1f));
                break;
        }
    }

    private void Click()
    {
        var controls = game.World.Scenes.FindAll<Control>().Where(static control => control.CanUse).ToArray();
        if (controls.Length == 0) return;
        var control = random.Pick(controls);
        Devices.MoveMouse((control.Element.Pixels.Min + control.Element.Pixels.Max) / 2);
        // One frame in between lets the game notice the mouse at its new place before the click.
        game.Frame();
        Note(control.Object.Name);
        game.Tap(Keys.MouseLeft, 0.05f);
    }

    /// <summary>Does things that random keys seldom lead to.</summary>
    private void Try()
    {
        if (Player is not { } player || !player.IsAlive()) return;
        var quests = (QuestManager)game.Ask<IQuestManager>();
        // The default covers 5 and 6 as well, so going to a spawn place comes up more often than
        // the rest.
        switch (random.Range(0, 7))
        {
            case 0:
                Note("dies");
                player.CallDie();
                break;
            case 1:
                GoTo(player, player.GetPlayerPosition() + Vector3.UnitY * random.Range(20f, 300f));
                break;
            case 2:
                // He is put beside the berth in its own axes and gets a second there before F is
                // tried.
                var berth = random.Pick(game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.ToArray()).SpawnPoint!;
                GoTo(player, berth.ToWorld(new(3, 0.5f, 0)));
                Run(1);
                Tap(Keys.F);
                break;
            // A 3 starts a quest if there is none. Otherwise chance decides between failing it and
            // moving to its next task.
            case 3 when !quests.HasQuest():
                // A finished quest is left out unless it can be repeated.
                var quest = random.Pick(quests.questLinesList.QuestLines.SelectMany(static line => line.questList)
                    .Where(quest => quest.IsRepeatable || !quests.IsQuestFinished(quest.GetQuestId())).ToArray()).GetQuestId();
                Note(quest);
                quests.PlayNow(quest);
                break;
            case 3 when random.Chance(0.5f):
                Note("fails");
                quests.FailCurrentQuest();
                break;
            case 3:
                Note("next task");
                quests.CurrentQuest?.MoveToNextTask(moveToForward: true);
                break;
            case 4:
                // The range reaches further up than down, so the points tend to rise.
                game.Ask<IPoliceManager>().ChangeCriminalPoints(random.Range(-200, 1200));
                break;
            default:
                GoTo(player, random.Pick(TownGrowth.Town.Spawns.ToArray()).Place + Vector3.UnitY * 0.3f);
                Run(0.7f);
                Tap(Keys.E);
                break;
        }
    }

    private void GoTo(PlayerManager player, Vector3 place)
    {
        Note($"{place:0}");
        player.TeleportPlayer(place, Maths.Euler(0, random.Range(0f, 360f), 0), true);
    }

    /// <summary>With a few keys that everybody would try, he gets back to the street and walks.</summary>
    private void Settle()
    {
        // Keys still held from the mischief would disturb the walking test.
        Devices.ReleaseAll();
        Note("settles");
        var tries = 0;
        // The condition does the work: each call makes one try that suits the present state. The
        // count of tries chooses the key, so a key that does not help is followed by others.
        Reach(() =>
        {
            tries++;
            if (game.World.Part<App>().HasQuit) Restart();
            if (IsLoading) Run(0.5f);
            else if (Player is not { } player) Tap((tries % 5) switch { 1 => Keys.P, 3 => Keys.Escape, 4 => Keys.Up, _ => Keys.Enter }, 0.4f);
            else if (Time.Scale == 0) Tap((tries % 12) switch { 3 or 7 or 11 => Keys.Enter, 6 => Keys.P, 9 => Keys.B, _ => Keys.Escape }, 0.3f);
            else if (!player.IsAlive()) Run(0.5f);
            else return Goes(player, tries);
            return false;
        }, "He cannot go on");
    }

    /// <summary>
    /// True only if he swims or has really moved. The other branches just prepare a later try, by
    /// waiting or by getting him out of what he is in.
    /// </summary>
    private bool Goes(PlayerManager player, int tries)
    {
        var actor = game.Ask<ICurrentActorProcessor>().GetCurrentActor();
        if (actor is ISwimmingPlayerActor) return true;
        if (actor is IDefaultPlayerActor walker && walker.IsOnGround())
        {
            var before = player.GetPlayerPosition();
            // The direction is random, so a wall on one side costs a try and not the whole wait.
            Tap(random.Pick((Keys[])[Keys.W, Keys.A, Keys.S, Keys.D]), 0.6f);
            // The tap runs frames in which the scene may change, and the distance means something
            // only for the same player.
            return Player == player && Vector3.Distance(before, player.GetPlayerPosition()) > 0.5f;
        }
        Run(0.7f);
        // Meanwhile he may have gone into the casino, or stepped off his board.
        if (Player != player) return false;
        // Asked again, because he may have landed or changed during the wait.
        actor = game.Ask<ICurrentActorProcessor>().GetCurrentActor();
        if (player.IsPlayerCarDrive() || actor is ISkateBoardPlayerActor) Tap(Keys.F);
        else if (actor is ISelfieStickPlayerActor) Tap(Keys.P);
        else if (tries > 30) Tap(random.Pick((Keys[])[Keys.Escape, Keys.F, Keys.P, Keys.Space, Keys.Digit1, Keys.Digit2, Keys.Digit3]));
        return false;
    }

    /// <summary>Within four minutes; if not, it is a fault, and he begins again.</summary>
    private void Reach(Func<bool> done, string otherwise)
    {
        // With a frame of 0.02 s the limit is 12000 frames. The condition is tested first, so what
        // is already true costs none.
        for (var end = frames + 240 / frame; !done();)
        {
            if (frames < end)
            {
                game.Frame();
                continue;
            }
            var views = game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()).Select(static view => view.GetType().Name);
            // Noted before the game is disposed, since the text asks the running game for actor
            // and views.
            Fault($"{otherwise}: {(Player is null ? null : game.Ask<ICurrentActorProcessor>().GetCurrentActor())}, speed {Time.Scale}, {string.Join(' ', views)}");
            game.Dispose();
            // Only begins again and returns: what was waited for is not tried a second time.
            Begin();
            return;
        }
    }
}
