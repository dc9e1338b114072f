namespace Ostrel.Zelkor.Content;

/// <summary>The names of the scenes.</summary>
public static class SceneNames
{
    /// <summary>The first scene: it asks the player to agree before anything else runs.</summary>
    public const string Consent = "Consent";

    /// <summary>The services that live for the whole run. The first scene with a context loads them.</summary>
    public const string Global = "Global";
    public const string Menu = "Menu";

    /// <summary>The scene with the managers of the open city.</summary>
    public const string Mission = "Mission";

    /// <summary>The city with its sky, and what stands in it.</summary>
    public const string PortMarisol = "PortMarisol";

    /// <summary>The open city on the player's first visit, with the first quest.</summary>
    public const string TutorialMission = "TutorialMission";

    /// <summary>The managers for a visit to the casino, and the casino's hall.</summary>
    public const string CasinoMission = "CasinoMission", CasinoHall = "CasinoLocation";
}

/// <summary>Makes all scenes of the game known to a world.</summary>
public static class GameScenes
{
    /// <param name="isFirstStart">Whether the game has never been played before. It then begins with the first quest and not with the menu.</param>
    public static World DefineScenes(this World world, bool isFirstStart = false)
    {
        var scenes = world.Scenes;
        scenes.Define(SceneNames.Consent, Shares.Of(SceneNames.Consent));
        scenes.Define(SceneNames.Global, [scene => scene.AddContext(new GlobalContext()), .. Shares.Of(SceneNames.Global),
            scene => scene.Find<GameModeManager>(inactive: true)!.offersTutorial = isFirstStart]);
        scenes.Define(SceneNames.Menu, [AddContext, .. Shares.Of(SceneNames.Menu)]);
        scenes.Define(SceneNames.Mission, [AddContext, .. Shares.Of(SceneNames.Mission)]);
        scenes.Define(SceneNames.PortMarisol, Shares.Of(SceneNames.PortMarisol));
        scenes.Define(SceneNames.TutorialMission, [AddContext, .. Shares.Of(SceneNames.Mission), .. Shares.Of(SceneNames.TutorialMission)]);
        scenes.Define(SceneNames.CasinoMission, [AddContext, .. Shares.Of(SceneNames.Mission), .. Shares.Of(SceneNames.CasinoMission)]);
        scenes.Define(SceneNames.CasinoHall, Shares.Of(SceneNames.CasinoHall));
        foreach (var outing in Outing.All)
        {
            scenes.Define(outing.Mission, [AddContext, .. Shares.Of(SceneNames.Mission), outing.AddTo]);
            scenes.Prepare(outing.Mission, () => TownGrowth.Surveyed);
        }
        scenes.Prepare(SceneNames.Mission, () => TownGrowth.Surveyed); // its managers need the city's roads and quests
        scenes.Prepare(SceneNames.PortMarisol, () => TownGrowth.Surveyed);
        scenes.Prepare(SceneNames.TutorialMission, () => TownGrowth.Surveyed);
        scenes.Prepare(SceneNames.CasinoMission, () => TownGrowth.Surveyed);
        scenes.Prepare(SceneNames.CasinoHall, () => TownGrowth.Done);
        return world;
    }

    private static void AddContext(Scene scene) => scene.AddContext(new SceneContext { GlobalContextSceneName = SceneNames.Global });
}
