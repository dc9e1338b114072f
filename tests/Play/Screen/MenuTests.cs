/*
 * Opens and closes the menu over a real game started from a temporary data directory, and checks
 * what that leaves behind. One test takes the player through a table of states, each with a way to
 * begin it, to tell whether it lasts, and to end it, and compares a snapshot from before the menu
 * with one from after. The other changes options, quits, and starts a second game on the same
 * directory to see that they were kept. Static helpers reach the game through World.Current, so
 * they act on whichever game is current.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The menu, worked with the player's own keys.</summary>
public sealed class MenuTests : IDisposable
{
    /// <summary>
    /// Shared by the games of one test, which is how settings pass from the first to the second.
    /// Each test has its own instance of the class and so its own empty directory.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void Opened_and_closed_in_every_state_it_leaves_everything_as_it_was() => OpenAndClose(times: 8);

    /// <summary>
    /// The trait lets a test run leave this one out by a filter.
    /// </summary>
    [Fact, Trait("Length", "Long")]
    public void Also_when_it_is_opened_200_times_in_every_state() => OpenAndClose(times: 200);

    private void OpenAndClose(int times)
    {
        using var game = InCity();
        var player = game.Ask<IPlayerManager>();
        var panels = game.Ask<IPanelManager>();
        var inventory = game.Ask<IInventoryManager>();
        var actors = game.Ask<ICurrentActorProcessor>();
        var slowdown = new Slowdown();
        var home = player.GetPlayerPosition();
        // A spot at the last rope to be collected, lifted a little so that he is set down from
        // above and not inside the surface. If no place is found there, the test fails at once.
        var roof = TownGrowth.Ground.PlaceFor(TownGrowth.Town.Plan.All("find").Last(static find => find.Name == "Pickup/Collection/Rope"), 0.6f)!.Value + new Vector3(0, 0.1f, 0);
        // Some states are soon over; then they begin again.
        (string Name, Action Begin, Func<bool> Lasts, Action End)[] states =
        [
            ("standing", () => { }, () => true, () => { }),
            ("running", () => game.Hold(Keys.W), () => true, () => game.LetGo(Keys.W)),
            ("falling", () => GoTo(home + new Vector3(0, 90, 0)), () => actors.GetCurrentActor() is IFreeFallPlayerActor, GetUp),
            ("lying", FallDown, () => actors.GetCurrentActor() is IRagdollPlayerActor, GetUp),
            ("swimming", () => GoTo(Sea), () => actors.GetCurrentActor() is ISwimmingPlayerActor, () => GoTo(home)),
            ("under a parachute", Glide, () => actors.GetCurrentActor() is IParachutePlayerActor, () => GoTo(home)),
            ("on a skateboard", StepOn, () => actors.GetCurrentActor() is ISkateBoardPlayerActor, () => GoTo(home)),
            ("reloading", Reload, inventory.IsReloading, () => game.Until(() => !inventory.IsReloading(), 5, "The end of reloading")),
            ("in a car", game.Ask<ICarView>().Open, () => true, game.Ask<IDefaultView>().Open),
            ("in slow motion", () => game.Ask<ITimeScaleManager>().ReduceTimeScale(slowdown), () => true, () => game.Ask<ITimeScaleManager>().Resume(slowdown)),
            ("dying", Die, () => !player.IsAlive(), () => game.Until(() => player.IsAlive() && Time.Scale == 1, 20, "Coming back to life")),
        ];
        game.Ask<IStorageManager>().SetItemCount("Ammo/Pistol", 2000, false);
        foreach (var item in (string[])["Clothes/SkateBoard/Default", "Item/Parachute/Controllable"])
        {
            game.Ask<IStorageManager>().SetItemCount(item, 1, false);
            game.Ask<ISlotsManager>().EquipItem(item);
        }
        game.Tap(Keys.X);
        // A clip smaller than 100 is taken as the sign that the pistol is in his hand. Reloading
        // needs it later.
        game.Until(() => inventory.GetCartridgeClipSize() < 100, 3, "Drawing the pistol");
        // Keeps the falls from killing him. Only Die lifts this and nothing sets it again, so
        // dying has to remain the last state.
        player.FreezeHp(true);
        foreach (var (name, begin, lasts, end) in states)
        {
            // Measured before the state begins and compared after it has ended, so that sounds the
            // state itself makes do not count.
            var loudness = Loudness();
            begin();
            game.Run(0.3f);
            for (var round = 0; round < times; round++)
            {
                if (!lasts())
                {
                    // The old state is ended properly before it begins anew, as with the fall,
                    // which needs him back on his feet before he is sent up again.
                    end();
                    begin();
                    game.Until(lasts, 5, name);
                }
                var before = State();
                Press(Keys.Escape);
                // With the menu open the world stands still and the mouse is free. Round and state
                // are named because the same lines run many times.
                Assert.True((Time.Scale, Devices.IsMouseCaptured) == (0, false), $"{name}, round {round}: the menu did not open.");
                if (round == 0)
                {
                    // Silence and the picture are checked in the first round only, since they need
                    // extra time that would add up over 200 rounds.
                    game.Run(0.2f);
                    Assert.Equal(0, Loudness());
                    game.Show($"menu while {name}");
                }
                // Closed with the same key. Press lasts two frames, so little time passes between
                // the two snapshots.
                Press(Keys.Escape);
                // The state may have ended in the frames between.
                Assert.True(before == State() || !lasts(), $"{name}, round {round}: {before} became {State()}");
            }
            end();
            game.Run(0.2f);
            Assert.Equal(loudness, Loudness());
        }
        // The default is true, so this passes while nothing is stored for the tip and fails once
        // false has been saved.
        Assert.True(GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(TipType.Heal, true), "The tip for the hurt was wasted on a dead man.");
        Assert.Empty(game.Problems);

        void GoTo(Vector3 place)
        {
            player.TeleportPlayer(place, Quaternion.Identity, true);
            game.Run(0.5f);
        }

        // Unlike the state "falling", this waits for the landing: from 25 up he must already be a
        // ragdoll when the menu opens.
        void FallDown()
        {
            GoTo(home + new Vector3(0, 25, 0));
            game.Until(() => actors.GetCurrentActor() is IRagdollPlayerActor, 10, "The end of the fall");
        }

        // Standing up is not enough; he must also touch the ground, or the next state would begin
        // in the air.
        void GetUp() => game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor actor && actor.IsOnGround(), 20, "Getting up after the fall");

        void Glide()
        {
            // The parachute opens from free fall, so he starts high enough to fall and the key
            // waits until he does.
            GoTo(home + new Vector3(0, 150, 0));
            game.Until(() => actors.GetCurrentActor() is IFreeFallPlayerActor, 5, "The fall");
            game.Tap(Keys.Space);
        }

        void StepOn()
        {
            GoTo(roof); // in the street a car may stop beside him, and then this key would mean the car
            game.Run(1.5f);
            game.Tap(Keys.F);
        }

        void Die()
        {
            player.FreezeHp(false);
            player.CallDie();
        }

        void Reload()
        {
            // Rounds are taken out first, so that the clip has room for a reload. Both checks show
            // at once if the state could not begin.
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
        // Declared outside the block because the second game is compared with what the first one
        // started from.
        float loudness;
        using (var game = InCity())
        {
            var sounds = game.Ask<ISoundManager>();
            loudness = sounds.GetMusicVolume();
            Press(Keys.Escape);
            Choose("Options");
            var lists = game.World.Scenes.FindAll<DropDown>(inactive: true).ToDictionary(static list => list.Object.Name);
            // The first quality is remembered by its English text, so a change of language shows
            // in a list other than the one just used.
            var (language, low) = (lists["Language"], lists["Quality"].Options[0]);
            language.Choose(language.Options.ToList().IndexOf("Deutsch"));
            Assert.NotEqual(low, lists["Quality"].Options[0]);
            language.Choose(language.Options.ToList().IndexOf("English"));
            Press(Keys.E);
            Press(Keys.E);
            Press(Keys.Down);
            Press(Keys.Down);
            Press(Keys.Right);
            Press(Keys.Right);
            game.Show("options");
            // Two presses to the right add 0.2, a tenth each: 0.5 becomes 0.7. The tolerance only
            // allows for rounding.
            Assert.Equal(loudness + 0.2f, sounds.GetMusicVolume(), 0.001f);
            Press(Keys.E);
            Press(Keys.Down);
            Press(Keys.Right);
            game.Show("tanks");

            Press(Keys.Escape);
            Choose("Save and quit");
            game.Run(0.3f);
            Assert.All(game.World.Scenes.FindAll<ScrollArea>(), static lines => Assert.Equal(0, lines.Position)); // the last line is there from the first
            game.Show("quitting");
            Press(Keys.Left);
            Press(Keys.Enter);
            Assert.True(game.World.Part<App>().HasQuit);
            Assert.Empty(game.Problems);

            void Choose(string line)
            {
                // Goes down until the focused control bears the name, at most 20 lines. If none
                // does, Enter still falls on whatever has the focus, and the checks that follow
                // have to notice.
                for (var i = 0; i < 20 && !game.World.Scenes.FindAll<Control>().Any(one => one.IsFocused && one.Object.Name == line); i++) Press(Keys.Down);
                Press(Keys.Enter);
            }
        }
        // The first game is disposed by now, so this one can only know the settings from the data
        // directory.
        using var next = new Game(data, SceneNames.Menu);
        next.Run(1);
        Assert.Equal(loudness + 0.2f, GlobalContext.Instance.GetBean<ISoundManager>().GetMusicVolume(), 0.001f);
        // The default is false, so true can only come from what the first game stored.
        Assert.True(GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, false));
    }

    /// <summary>Off one of the ladders in the quay.</summary>
    private static Vector3 Sea
    {
        get
        {
            // Eight units out from the ladder in the direction it faces: with a yaw of 0 that is 8
            // along Z. The yaw is kept in radians, but AngleAxis is given degrees.
            var ladder = TownGrowth.Town.Spawns.First(static spawn => spawn.Kind == "ladder");
            return ladder.Place + Vector3.Transform(Vector3.UnitZ * 8, Maths.AngleAxis(ladder.Yaw * Maths.ToDegrees, Vector3.UnitY));
        }
    }

    private static float Loudness() => World.Current.Part<Sounds>().GetLoudness(Mixer.Effects);
    private static Input Devices => World.Current.Part<Input>();

    /// <summary>
    /// One frame with the key down and one with it up, so that the game sees both and the next
    /// press of the same key counts as a new one.
    /// </summary>
    private static void Press(Keys key)
    {
        Devices.Press(key);
        World.Current.Frame();
        Devices.Release(key);
        World.Current.Frame();
    }

    /// <summary>
    /// Ends with the city loaded and time running, which the snapshots rely on. The caller owns the
    /// game and must dispose it.
    /// </summary>
    private Game InCity()
    {
        var game = new Game(data, SceneNames.Menu);
        game.Run(1);
        // The day's present comes first, as soon as the time is confirmed: take it, give thanks, and play.
        game.Until(GlobalContext.Instance.GetBean<IDailyRewardView>().IsActive, 5, "The present");
        for (var i = 0; i < 3; i++)
        {
            Press(Keys.Enter);
            game.Run(0.5f);
        }
        game.Until(() => game.World.Scenes.Find<ICommonGameView>()?.IsActive() == true, 30, "The city");
        // The city's view can be active while loading still goes on, so time and the loading view
        // are waited for separately.
        game.Until(() => Time.Scale == 1 && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive(), 30, "The end of loading");
        game.Run(0.5f);
        return game;
    }

    /// <summary>
    /// Stands for whoever slowed the time. The same instance goes to ReduceTimeScale and to Resume.
    /// </summary>
    private sealed class Slowdown : ITimeScaleChanger;
}
