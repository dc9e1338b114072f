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

/// <summary>A painted map of a location, with north at the top.</summary>
/// <param name="Size">Metres from west to east, and from south to north.</param>
public sealed record MapTexture(Picture Texture, Vector3 CenterPosition, Vector2 Size);

/// <summary>What the game knows of a scene before it is loaded.</summary>
public sealed record SceneContainer
{
    public required string SceneName { get; init; }
    public required SceneType SceneType { get; init; }

    /// <summary>The download that holds the scene; empty for scenes that come with the game.</summary>
    public string BundleName { get; init; } = "";

    /// <summary>Called when the scene is there, because a map can only be painted of a finished place.</summary>
    public Func<MapTexture>? MapTexture { get; init; }

    /// <summary>A model of the location, which the map shows instead.</summary>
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
