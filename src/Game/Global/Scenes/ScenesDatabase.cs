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
