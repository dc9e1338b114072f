namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class SceneFlow : IShare
{
    private static readonly ScenesDatabase scenes = new()
    {
        scenes =
        [
            new() { SceneName = SceneNames.Consent, SceneType = SceneType.Menu },
            new() { SceneName = SceneNames.Global, SceneType = SceneType.Menu },
            new() { SceneName = SceneNames.Menu, SceneType = SceneType.Menu },
            new() { SceneName = SceneNames.Mission, SceneType = SceneType.Mission },
            new()
            {
                SceneName = SceneNames.PortMarisol, SceneType = SceneType.Location, UseSingleCameraRender = true,
                MapTexture = static () => TownGrowth.Map.Painting, MeshMapPrefab = MapModel.City,
            },
            new() { SceneName = SceneNames.TutorialMission, SceneType = SceneType.Mission },
            new() { SceneName = SceneNames.CasinoMission, SceneType = SceneType.Mission },
            new() { SceneName = SceneNames.CasinoHall, SceneType = SceneType.Location, UseSingleCameraRender = true, QuestType = QuestLocationType.External },
            .. Outing.All.Select(static outing => new SceneContainer { SceneName = outing.Mission, SceneType = SceneType.Mission }),
        ],
        sceneLinks =
        [
            new(GameModeType.Tutorial, SceneNames.TutorialMission, SceneNames.PortMarisol),
            new(GameModeType.GlobalGame, SceneNames.Mission, SceneNames.PortMarisol),
            new(GameModeType.Casino, SceneNames.CasinoMission, SceneNames.CasinoHall),
            .. Outing.All.Select(static outing => new SceneLink(outing.Mode, outing.Mission, SceneNames.PortMarisol)),
        ],
    };

    public void AddTo(Scene scene) => scene.AddBeans("Scenes",
        new LoadSceneManager { scenesDatabase = scenes, menuSceneName = SceneNames.Menu },
        new GameModeManager { scenesDatabase = scenes },
        new TimeScaleManager());
}
