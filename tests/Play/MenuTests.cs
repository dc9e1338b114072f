/*
 * Plays the menu through key presses in a real game, started from the menu scene and taken into
 * the city by InCity. One test opens and closes it again and again in several states of play and
 * compares views, time scale, mouse and loudness before and after. The other changes the music
 * volume, quits, and starts a second game on the same data folder to see that the volume was kept.
 * The static helpers work on World.Current, so a game must exist before they are called.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The menu, worked with the player's own keys.</summary>
public sealed class MenuTests : IDisposable
{
    /// <summary>ZELKOR_SERIES comes back to every state as often.</summary>
    private readonly int series = int.Parse(Environment.GetEnvironmentVariable("ZELKOR_SERIES") ?? "1");
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void Opened_and_closed_in_every_state_it_leaves_everything_as_it_was()
    {
        using var game = InCity();
        var player = game.Ask<IPlayerManager>();
        var panels = game.Ask<IPanelManager>();
        var inventory = game.Ask<IInventoryManager>();
        // The same object has to be handed to ReduceTimeScale and to Resume, so it is made once
        // for all rounds.
        var slowdown = new Slowdown();
        (string Name, Action Begin, Action End)[] states =
        [
            ("standing", () => { }, () => { }),
            ("running", () => game.Hold(Keys.W), () => game.LetGo(Keys.W)),
            ("falling", () => player.TeleportPlayer(player.GetPlayerPosition() + new Vector3(0, 60, 0), Quaternion.Identity), GetUp),
            ("reloading", Reload, () => game.Until(() => inventory.GetLoadedAmmo() == inventory.GetCartridgeClipSize(), 3, "The end of reloading")),
            ("in a car", game.Ask<ICarView>().Open, game.Ask<IDefaultView>().Open),
            ("in slow motion", () => game.Ask<ITimeScaleManager>().ReduceTimeScale(slowdown), () => game.Ask<ITimeScaleManager>().Resume(slowdown)),
            ("dying", player.CallDie, () => game.Until(() => player.IsAlive() && Time.Scale == 1, 20, "Coming back to life")),
        ];
        game.Ask<IStorageManager>().SetItemCount("Ammo/Pistol", 200, false);
        game.Tap(Keys.X);
        // A clip size below 100 is the sign that the pistol is in his hand; the reloading state
        // needs it there.
        game.Until(() => inventory.GetCartridgeClipSize() < 100, 3, "Drawing the pistol");
        // With a series of 2 the whole list of states runs twice in order, rather than each state
        // twice in a row.
        foreach (var (name, begin, end) in Enumerable.Repeat(states, series).SelectMany(static states => states))
        {
            // Taken before the state begins and compared after it has ended, since the state
            // itself may make noise.
            var loudness = Loudness();
            begin();
            game.Run(0.3f);
            for (var round = 0; round < 30; round++)
            {
                var before = State();
                Press(Keys.Escape);
                Assert.True((Time.Scale, Devices.IsMouseCaptured) == (0, false), $"{name}, round {round}: the menu did not open.");
                if (round == 0)
                {
                    game.Run(0.2f);
                    Assert.Equal(0, Loudness());
                    game.Show($"menu while {name}");
                }
                Press(Keys.Escape);
                // The views are compared by reference, so the very same ones must be open again,
                // and the time scale must match exactly: slow motion has to come back as slow
                // motion, not as 1.
                Assert.True(before == State(), $"{name}, round {round}: {before} became {State()}");
            }
            end();
            game.Run(0.2f);
            Assert.Equal(loudness, Loudness());
        }
        Assert.Empty(game.Problems);

        // Healed before the landing, so that the fall finds him with health, and again afterwards,
        // so that the next state does not begin with a wounded player.
        void GetUp()
        {
            player.HealPlayer(1000);
            game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor actor && actor.IsOnGround(), 20, "Getting up after the fall");
            player.HealPlayer(1000);
        }

        void Reload()
        {
            // Two rounds must be missing from the clip, or there would be nothing to reload. The
            // state ends when the clip is full again.
            Assert.True(inventory.DecreaseAmmo(2));
            Press(Keys.R);
            Assert.True(inventory.IsReloading());
        }

        (IView? Content, IView? Toolbar, IView? PopUp, float Time, bool IsMouseCaptured) State() => (
            panels.GetCurrentOpenedContentView(), panels.GetCurrentToolbarView(), panels.IsHaveOpenedPopup() ? panels.GetOpenedPopUp() : null, Time.Scale, Devices.IsMouseCaptured);
    }

    [Fact]
    public void What_is_set_acts_at_once_and_is_still_set_after_quitting()
    {
        // Declared outside the using block, because the second game is measured against the volume
        // of the first.
        float loudness;
        using (var game = InCity())
        {
            var sounds = game.Ask<ISoundManager>();
            loudness = sounds.GetMusicVolume();
            Press(Keys.Escape);
            Press(Keys.Down);
            Press(Keys.Enter);
            Press(Keys.E);
            Press(Keys.E);
            Press(Keys.Down);
            Press(Keys.Down);
            Press(Keys.Right);
            Press(Keys.Right);
            game.Show("options");
            // Each press to the right adds 0.1, so two of them turn 0.5, for example, into 0.7.
            Assert.Equal(loudness + 0.2f, sounds.GetMusicVolume(), 0.001f);

            Press(Keys.Escape);
            Press(Keys.Up);
            Press(Keys.Enter);
            game.Show("quitting");
            Press(Keys.Left);
            Press(Keys.Enter);
            Assert.True(game.World.Part<App>().HasQuit);
            Assert.Empty(game.Problems);
        }
        // The first game is disposed by now, so the volume can only come from what it left in the
        // folder.
        using var next = new Game(data, SceneNames.Menu);
        next.Run(1);
        Assert.Equal(loudness + 0.2f, GlobalContext.Instance.GetBean<ISoundManager>().GetMusicVolume(), 0.001f);
    }

    private static float Loudness() => World.Current.Part<Sounds>().GetLoudness(Mixer.Effects);
    private static Input Devices => World.Current.Part<Input>();

    /// <summary>
    /// One frame with the key down and one with it up, so that two presses of the same key in a row
    /// count as two.
    /// </summary>
    private static void Press(Keys key)
    {
        Devices.Press(key);
        World.Current.Frame();
        Devices.Release(key);
        World.Current.Frame();
    }

    private Game InCity()
    {
        var game = new Game(data, SceneNames.Menu);
        game.Run(1);
        Press(Keys.Enter);
        game.Until(() => game.World.Scenes.Find<ICommonGameView>()?.IsActive() == true, 30, "The city");
        // The city's view can be active while loading still goes on, so the clock and the loading
        // screen are awaited as well.
        game.Until(() => Time.Scale == 1 && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive(), 30, "The end of loading");
        game.Run(0.5f);
        return game;
    }

    /// <summary>
    /// Has no content, because it serves only as the identity of whoever slows time down.
    /// </summary>
    private sealed class Slowdown : ITimeScaleChanger;
}
