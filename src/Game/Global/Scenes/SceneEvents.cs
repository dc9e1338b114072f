namespace Ostrel.Zelkor.Global;

public abstract class SceneEvent : BaseEvent;

/// <summary>A scene was asked for. There is no scene yet, only its record.</summary>
public sealed class BeforeLoadSceneEvent : SceneEvent;

/// <summary>All objects of a scene exist and are wired; it is not the active scene yet.</summary>
public sealed class LoadSceneEvent : SceneEvent;

/// <summary>The objects of a scene are gone. Its name can still be read.</summary>
public sealed class UnloadSceneEvent : SceneEvent;

public enum SceneLoadMode
{
    Alone = 0,
    Additive = 1,
}

public readonly record struct SceneEventParametrs(Scene? Scene, SceneContainer? SceneContainer, SceneLoadMode LoadMode);
