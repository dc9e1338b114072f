/*
 * Starts the game in several scenes and under bad conditions, and checks that it comes up, keeps
 * what the player chose and tells him what went wrong. Each test has a temporary folder. Where
 * something must survive a restart, the first game is closed before a second opens the same
 * folder, so that only the files link the two. Screens appear while frames run, which is why the
 * tests wait for them with Until.
 */
namespace Ostrel.Zelkor.Play;

public sealed class StartTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so no test finds the files of another.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Theory]
    [InlineData(SceneNames.Consent)]
    [InlineData(SceneNames.Menu)]
    [InlineData(SceneNames.Mission)]
    public void Every_scene_starts_with_all_its_managers(string scene)
    {
        using var game = new Game(data, scene);
        game.World.Scenes.Finish();
        game.Run(2);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void Who_looks_who_he_is_sees_nothing_of_the_city_that_gets_ready_meanwhile()
    {
        using var game = new Game(data, SceneNames.Menu);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        game.Tap(Keys.C);
        game.Until(() => game.World.Scenes.Find<ICustomizationUIView>()?.IsActive() == true, 10, "The question who he is");
        game.Run(0.5f);
        var camera = game.World.Scenes.Find<UICameraManager>()!.uiCamera;
        var isReady = false;
        // The count stands at 10 until the scenery is there, and only then goes down. If it
        // appears in frame 200, frames 200 to 209 are the last ones checked.
        for (var left = 10; left > 0; left -= isReady ? 1 : 0)
        {
            game.Frame();
            isReady |= game.World.Scenes.Find<SceneryView>() is not null;
            // Checked after each frame, also before the scenery has come: one more layer on this
            // camera would let the city show through.
            Assert.Equal(GameLayers.Preview, camera.Layers);
        }
    }

    [Fact]
    public void Who_looks_who_he_is_and_agrees_stays_the_same()
    {
        using var game = new Game(data, SceneNames.Menu);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        var (saves, body) = (GlobalContext.Instance.GetBean<IPreferenceManager>(), Wardrobe.Bodies[2].Type);
        // Saved before the page opens, so the page has to begin with this body. Enter then agrees
        // without any choice, and must not write another one.
        saves.SaveValue(PersTypeKeyContainer.PersTypeKey, body);
        game.Tap(Keys.C);
        game.Until(() => game.World.Scenes.Find<ICustomizationUIView>()?.IsActive() == true, 10, "The question who he is");
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        // Comparing with true lets both a hidden view and one that is gone count as closed.
        game.Until(() => game.World.Scenes.Find<ICustomizationUIView>()?.IsActive() != true, 10, "Agreeing");
        Assert.Equal(body, saves.LoadValue(PersTypeKeyContainer.PersTypeKey, PersType.None));
    }

    [Fact]
    public void A_folder_that_takes_no_files_keeps_nobody_from_playing_and_loses_nothing_once_it_does()
    {
        // Where a folder has the name, no file can be written.
        string[] names = ["privacy.html", "statistics.txt", "problems.txt", "config.txt", "saves.new"];
        foreach (var name in names) Directory.CreateDirectory(Path.Combine(data, name));
        // The block closes this game before the next one reads the same folder.
        using (var game = new Game(data))
        {
            game.Run(0.5f);
            game.Tap(Keys.Enter);
            game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
            GlobalContext.Instance.GetBean<IStorageManager>().SetItemCount("Currency/Money", 777, false);
            // The save must fail without throwing, and leave a problem that names the file it
            // could not write.
            GlobalContext.Instance.GetBean<IPreferenceManager>().EmergencySave();
            Assert.Contains(game.Problems, problem => problem.Contains("saves.new"));
            game.Run(0.1f);
            Assert.True(IsTold(), "The player plays on without knowing that nothing is saved.");
            // Deleting without recursion throws if a folder has anything in it, so this also shows
            // that the game has put nothing inside.
            foreach (var name in names) Directory.Delete(Path.Combine(data, name));
            // The money was set while no file could be written. It must still be in memory to be
            // saved now, and the warning has to go.
            GlobalContext.Instance.GetBean<IPreferenceManager>().EmergencySave();
            game.Run(0.1f);
            Assert.False(IsTold());

            bool IsTold() => game.World.Scenes.FindAll<Text>().Exists(static text => text.Value.StartsWith("Your progress is not being saved"));
        }
        using var next = new Game(data);
        next.Until(() => next.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        // Only the files can have brought the 777 here, since the game that set them is closed.
        Assert.Equal(777, GlobalContext.Instance.GetBean<IStorageManager>().GetItemCount("Currency/Money"));
    }

    [Fact]
    public void Who_wears_what_this_release_lacks_can_still_play()
    {
        // This game only prepares a save in which everything equipped is unknown. The one below
        // has to start with it.
        using (var game = new Game(data, SceneNames.Menu))
        {
            game.Run(1);
            var saves = GlobalContext.Instance.GetBean<IPreferenceManager>();
            saves.SaveValue(StorageKeysContainer.EquippedArchetype, "Archetype/Gone");
            foreach (var key in (string[])[StorageKeysContainer.EquippedWeapons, StorageKeysContainer.EquippedClothes, StorageKeysContainer.EquippedSkills])
                saves.SaveValue(key, new HashSet<string> { "Gone/Thing" });
            // Abilities are kept as an array by slot, unlike the sets above: the first of six
            // slots names something unknown, the others are empty.
            saves.SaveValue(StorageKeysContainer.EquippedAbilities, new[] { "Gone", null, null, null, null, null });
        }
        using var next = new Game(data, SceneNames.Mission);
        next.World.Scenes.Finish();
        next.Run(1);
        // Read it as: whatever is reported has to be about missing equipment. An empty list passes
        // too.
        Assert.DoesNotContain(next.Problems, problem => !problem.Contains("is equipped, but there is no such"));
    }

    [Fact]
    public void The_first_screen_speaks_like_the_system_and_the_game_goes_on_as_the_player_chose()
    {
        using var game = new Game(data);
        // Set before the first frames run. Finnish comes first but the text is expected in German,
        // so a language the game does not offer is passed over for the next in the list.
        game.World.Part<App>().Languages = ["fi", "de", "fr"];
        game.Run(0.5f);
        Assert.Contains("Bevor du ankommst", Read());
        var languages = game.World.Scenes.FindAll<DropDown>().Single();
        languages.Choose(languages.Options.ToList().IndexOf("Français"));
        game.Run(0.1f);
        Assert.Contains("Avant ton arrivée", Read());
        game.Tap(Keys.Enter);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        // The system still prefers German here, so French can only come from the player's choice
        // on the first screen.
        Assert.Equal(LanguageType.Fr, GlobalContext.Instance.GetBean<ILocalizationManager>().GetCurrentLanguageType());

        // Searches the scene anew at each call, so the second check sees the texts after the
        // change of language.
        IEnumerable<string> Read() => game.World.Scenes.FindAll<Text>().Select(static text => text.Value);
    }

    /// <summary>The theme is heard during the question and while the city is built.</summary>
    [Fact]
    public void A_newcomer_hears_the_theme_from_the_first_picture_until_he_hears_the_city()
    {
        var sounds = new Sounds(SoundOutput.Recording);
        using var game = new Game(data, sounds: sounds, isFirstStart: true);
        game.Run(2);
        game.Arrive();
        // The theme must still play on arrival and be gone 5 s later, when the city has taken
        // over.
        Assert.Contains("The City Wakes", sounds.Playing);
        game.Run(5);
        Assert.DoesNotContain("The City Wakes", sounds.Playing);
        var heard = sounds.TakeRecording();
        // The recording holds two channels in turn, so Rate values last half a second: the block
        // at 3 * Rate begins at 1.5 s. Each block needs at least one value beyond 0.003 either
        // way. The remainder at the end, up to one block long, is not examined.
        for (var at = 0; at < heard.Length - Sounds.Rate; at += Sounds.Rate)
            Assert.True(heard.AsSpan(at, Sounds.Rate).ContainsAnyExceptInRange(-0.003f, 0.003f), $"{at / 2f / Sounds.Rate:0.0} s after the start nothing is heard.");
    }

    [Fact]
    public void The_music_of_the_casino_waits_until_the_theme_has_faded()
    {
        var sounds = new Sounds(SoundOutput.Recording);
        using var game = new Game(data, SceneNames.CasinoMission, sounds);
        // The theme has to be heard first, or its absence below would prove nothing.
        game.Until(() => sounds.Playing.Contains("The City Wakes"), within: 60, "The theme");
        game.Until(() => sounds.Playing.Contains("Two Chips Left"), within: 60, "The music of the casino");
        // Checked as soon as the casino's music is found playing, so the two may not overlap even
        // briefly.
        Assert.DoesNotContain("The City Wakes", sounds.Playing);
    }

    [Theory]
    [InlineData(SceneNames.Global)]
    [InlineData(SceneNames.Menu)]
    public void A_menu_that_cannot_come_says_why(string broken)
    {
        using var game = new Game(data);
        // Replaces the scene with one that throws when it is built. The first screen does not need
        // it, so the message must not appear before Enter leads on.
        game.World.Scenes.Define(broken, _ => throw new InvalidDataException("The sea has gone."));
        game.Run(0.5f);
        Assert.DoesNotContain("The sea has gone.", Read());
        game.Tap(Keys.Enter);
        game.Run(2);
        game.Show("cannot start");
        Assert.Contains("The sea has gone.", Read());
        game.Tap(Keys.Escape);
        // Even without a menu, Escape has to remain a way out.
        Assert.True(game.World.Part<App>().HasQuit);

        IEnumerable<string> Read() => game.World.Scenes.FindAll<Text>().Select(static text => text.Value);
    }
}
