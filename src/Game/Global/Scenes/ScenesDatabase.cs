namespace Ostrel.Zelkor.Global;

public enum SceneType
{
    Menu = 0,
    Shop = 10,

    /// <summary>The managers of a game mode; loaded alone.</summary>
    Mission = 20,

    /// <summary>The city and what stands in it; loaded beside a mission.</summary>
    Location = 30,
}

public enum QuestLocationType
{
    Main = 0,
    External = 1,
    Tutorial = 2,
}

/// <summary>What the game knows of a scene before it is loaded.</summary>
public sealed record SceneContainer
{
    public required string SceneName { get; init; }
    public required SceneType SceneType { get; init; }

    /// <summary>The download that holds the scene; empty for scenes that come with the game.</summary>
    public string BundleName { get; init; } = "";
    public Picture? MapTexture { get; init; }
    public Template? MeshMapPrefab { get; init; }
    public bool UseSingleCameraRender { get; init; }
    public QuestLocationType QuestType { get; init; }
}

/// <summary>The two scenes that make up a game mode.</summary>
public readonly record struct SceneLink(string GameMode, string MissionScene, string LocationScene);

/// <summary>All scenes that the game loads, and which of them make up each game mode.</summary>
public sealed class ScenesDatabase
{
    internal List<string> defaultSceneNames = ["Menu"];
    internal List<SceneContainer> scenes = [];
    internal List<SceneLink> sceneLinks = [];

    /// <summary>Every scene one could begin in, each once.</summary>
    public IEnumerable<string> AvailableScenesNames =>
        defaultSceneNames.Concat(sceneLinks.SelectMany(link => new[] { link.MissionScene, link.LocationScene })).Distinct();

    public SceneContainer? GetSceneContainerByName(string? sceneName) => scenes.Find(scene => scene.SceneName == sceneName);

    public bool HasGameMode(string gameMode) => sceneLinks.Exists(link => link.GameMode == gameMode);

    public SceneLink GetScenesForGameMode(string gameMode)
    {
        foreach (var link in sceneLinks)
            if (link.GameMode == gameMode) return link;
        throw new KeyNotFoundException($"Not found scenes for game mode '{gameMode}'.");
    }

    public string GetGameModeForMissionScene(string missionScene)
    {
        foreach (var link in sceneLinks)
            if (link.MissionScene == missionScene) return link.GameMode;
        throw new KeyNotFoundException($"Not found game mode for mission scene '{missionScene}'.");
    }
}
