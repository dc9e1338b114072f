/*
 * Checks how game modes turn into loaded scenes, how a failed load ends, and what unknown names
 * do. The constructor gives one small database to both the scene manager and the mode manager,
 * defines the scenes in a test world and loads Menu. Listeners then write what happens into a
 * shared list, which Told reads and empties. Tests start a mode, let the world run for some
 * seconds and compare the list and the active scene.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Loading by game mode, with small scenes.</summary>
public sealed class SceneFlowTests
{
    private readonly TestWorld test = new();
    private readonly List<string> events = [];
    private readonly LoadSceneManager scenes;
    private readonly GameModeManager modes;
    /// <summary>
    /// Names the scene that shall fail. The scene builders read it when a scene is built, so it has
    /// to be set before the load and not before the definition.
    /// </summary>
    private string? broken;

    public SceneFlowTests()
    {
        var database = new ScenesDatabase
        {
            scenes =
            [
                new() { SceneName = "Menu", SceneType = SceneType.Menu }, new() { SceneName = "Global", SceneType = SceneType.Menu },
                Mission("Mission"), Mission("Lesson"), Mission("Never built"), Place("City"), Place("School"),
            ],
            sceneLinks =
            [
                new(GameModeType.GlobalGame, "Mission", "City"), new(GameModeType.Tutorial, "Lesson", "School"),
                new(GameModeType.AssaultMission, "Never built", "City"),
            ],
        };
        scenes = new() { scenesDatabase = database };
        modes = new() { scenesDatabase = database };
        var saved = new Dictionary<string, object>();
        test.World.Equip();
        // A key that was not saved yet gives back the caller's own default, the second argument.
        StandIn.Of<IPreferenceManager>(
            ("LoadValue", arguments => saved.GetValueOrDefault((string)arguments[0]!) ?? arguments[1]),
            ("SaveValue", arguments => saved[(string)arguments[0]!] = arguments[1]!));
        StandIn.Of<ILoadingUIController>(("ShowFailure", _ => { events.Add("failure"); return null; }));

        var all = test.World.Scenes;
        all.Define("Global", scene => scene.AddContext(new GlobalContext { IsTestContext = true }), scene => scene.AddBeans("Scenes", scenes, modes));
        foreach (var name in new[] { "Menu", "Mission", "Lesson" })
            all.Define(name, scene => scene.AddContext(new SceneContext { GlobalContextSceneName = "Global" }), scene =>
            {
                if (name == broken) scene.AddBeans("Broken", new Lonely());
            });
        // The assertion throws while the scene is being built, so a location fails by exception,
        // where a mission fails by a bean that lacks its dependency.
        foreach (var name in new[] { "City", "School" }) all.Define(name, _ => Assert.NotEqual(broken, name));
        all.Load("Menu");
        // Menu and Global come up before the listeners below exist, so the list starts without
        // their events.
        test.World.Run(0.5f);
        scenes.AddListener<BeforeLoadSceneEvent>(parametrs => events.Add($"before {parametrs.SceneContainer!.SceneName}"), EventContextType.Global);
        // The active scene is noted at the moment of the event: "load School over Lesson" means
        // that the mission is still active when the location reports its load.
        scenes.AddListener<LoadSceneEvent>(
            parametrs => events.Add($"load {parametrs.Scene!.Name} over {test.World.Scenes.Active.Name}"), EventContextType.Global);
        scenes.AddListener<UnloadSceneEvent>(parametrs => events.Add($"unload {parametrs.Scene!.Name}"), EventContextType.Global);
    }

    [Fact]
    public void The_first_game_is_the_tutorial_and_the_next_the_open_city()
    {
        modes.ContinueGame();
        test.World.Run(1);
        // Told also empties the list, so the next check sees what came after this first second.
        Assert.Equal("before Lesson", Told()); // the loading screen can be read meanwhile
        test.World.Run(1);
        Assert.Equal("unload Menu, unload Global, before School, load Lesson over Lesson, load School over Lesson", Told());
        Assert.Equal(("School", true, true), (test.World.Scenes.Active.Name, scenes.IsMissionSceneLoaded("Lesson"), scenes.IsLocationSceneLoaded("School")));
        // A game is running already, so neither call raises an event.
        modes.ContinueGame();
        modes.RunGameMode(GameModeType.Tutorial);
        Assert.Equal("", Told());

        scenes.LoadScene("Menu", SceneLoadMode.Alone, true);
        test.World.Run(1);
        modes.ContinueGame();
        test.World.Run(3);
        // From the menu the second ContinueGame picks GlobalGame, whose link leads to Mission and
        // City.
        Assert.Equal((GameModeType.GlobalGame, "City"), (modes.CurrentGameMode(), scenes.GetCurrentLocationName()));
        Assert.Empty(test.Problems);
    }

    [Theory]
    [InlineData(GameModeType.GlobalGame, "Mission")]
    [InlineData(GameModeType.GlobalGame, "City")]
    [InlineData(GameModeType.AssaultMission, "Never built")]
    public void A_game_that_cannot_be_played_says_so_and_leads_back_to_the_menu(string mode, string scene)
    {
        // The cases fail in three ways: a mission lacks a dependency, a location throws, and
        // "Never built" is in the database but has no definition in the world.
        broken = scene;
        modes.RunGameMode(mode);
        test.World.Run(8);
        Assert.Contains("failure", events);
        Assert.DoesNotContain(events, told => told.StartsWith("load " + scene));
        Assert.Equal(("Menu", GameModeType.None, false), (test.World.Scenes.Active.Name, modes.CurrentGameMode(), scenes.IsAnyMissionSceneLoaded()));

        // With the fault gone the same managers must load the open city, so a failed attempt may
        // leave nothing behind that blocks the next one.
        broken = null;
        modes.RunGameMode(GameModeType.GlobalGame);
        test.World.Run(3);
        Assert.Equal("City", test.World.Scenes.Active.Name);
    }

    [Fact]
    public void Unknown_scenes_and_modes_change_nothing()
    {
        var noScene = Assert.Throws<KeyNotFoundException>(() => scenes.LoadScene("Moon", default, false));
        var noMode = Assert.Throws<KeyNotFoundException>(() => modes.RunGameMode("Moon"));
        Assert.Equal(("Not found scene with name: 'Moon' in database!", "Not found scenes for game mode 'Moon'."), (noScene.Message, noMode.Message));
        // Both calls throw before they change the mode or tell a listener.
        Assert.Equal((GameModeType.None, ""), (modes.CurrentGameMode(), Told()));
    }

    private string Told()
    {
        var told = string.Join(", ", events);
        events.Clear();
        return told;
    }

    private static SceneContainer Mission(string name) => new() { SceneName = name, SceneType = SceneType.Mission };
    private static SceneContainer Place(string name) => new() { SceneName = name, SceneType = SceneType.Location };

    /// <summary>Wants somebody who is not there.</summary>
    private sealed class Lonely : Behaviour, IBean
    {
        [Inject] private IDailyRewardView view = null!;

        public override string ToString() => $"{view}";
    }
}
