namespace Ostrel.Zelkor.Global;

/// <summary>
/// Loads every scene of the game and tells when scenes come and go. A running game is one mission scene and one location
/// scene beside it. <see cref="LoadSceneEvent"/> comes before the loaded scene is made the active one.
/// </summary>
public interface ILoadSceneManager : IBean, IEventController<SceneEvent, SceneEventParametrs>
{
    /// <summary>Whether the scene could be loaded now. If it has to be downloaded first, the download begins.</summary>
    bool IsSceneReady(string sceneName);

    /// <summary>True from the moment a mission scene is asked for.</summary>
    bool IsAnyMissionSceneLoaded();
    bool IsAnyMissionSceneLoaded(out string missionSceneName);
    bool IsMissionSceneLoaded(string sceneName);

    /// <summary>True from the moment the location scene is asked for.</summary>
    bool IsLocationSceneLoaded(string sceneName);
    bool IsAnyLocationSceneLoaded();

    /// <summary>Loads behind the loading screen, which stays until the player has been placed in the scene.</summary>
    void LoadScene(string sceneName, SceneLoadMode loadMode, bool activateAfterLoad);
    void UnloadScene(string sceneName);

    /// <summary>The location that is loaded or being loaded, or an empty text.</summary>
    string GetCurrentLocationName();
}
