/*
 * Keeps track of the running game mode and loads its two scenes one after the other. RunGameMode
 * loads the mission scene alone and registers OnSceneLoad, which adds the location scene once that
 * mission has arrived and then unregisters itself. OnMenuLoad stays registered and sets the mode
 * back to None when the menu loads with no mission present. A spawn position can be left here for
 * other code to collect.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPreferenceManager))]
public sealed class GameModeManager : Behaviour, IGameModeManager, IPostResolved
{
    internal ScenesDatabase scenesDatabase = null!;

    /// <summary>Off for developers who only want to look at something.</summary>
    internal bool offersTutorial = true;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private string currentGameMode = GameModeType.None;
    /// <summary>
    /// Set before loading starts, because OnSceneLoad compares the arriving scene with it and takes
    /// the location from it.
    /// </summary>
    private SceneLink lastSceneLink;
    private bool isSpawnPositionOverride;
    private Vector3 spawnPosition;
    private Quaternion spawnRotation;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnMenuLoad, EventContextType.Global);
        // If a mission scene is already there, only its location is missing, so it is loaded
        // directly without OnSceneLoad.
        if (!loadSceneManager.IsAnyMissionSceneLoaded(out var mission)) return;
        currentGameMode = scenesDatabase.GetGameModeForMissionScene(mission);
        loadSceneManager.LoadScene(scenesDatabase.GetScenesForGameMode(currentGameMode).LocationScene, SceneLoadMode.Additive, activateAfterLoad: true);
    }

    /// <summary>Without a tutorial nothing is saved, so that a later version can still play it.</summary>
    public bool IsTutorialDue() =>
        offersTutorial && scenesDatabase.HasGameMode(GameModeType.Tutorial) && !preferenceManager.LoadValue(TutorialKeysContainer.TutorialIsPassed, false);

    public void ContinueGame()
    {
        if (currentGameMode != GameModeType.None) return;
        if (!IsTutorialDue())
        {
            RunGameMode(GameModeType.GlobalGame);
            return;
        }
        RunGameMode(GameModeType.Tutorial);
        // Saved when the tutorial starts, not when it ends, so a player who leaves halfway gets
        // the open city next time. It comes after RunGameMode: if that throws, the tutorial stays
        // due.
        preferenceManager.SaveValue(TutorialKeysContainer.TutorialIsPassed, true);
    }

    public void RunGameMode(string modeType)
    {
        if (currentGameMode == modeType) return;
        lastSceneLink = scenesDatabase.GetScenesForGameMode(modeType);
        // Registered before the load is requested, so that the event cannot be missed. If the
        // request throws, the listener is taken off again and the old mode stays current.
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
        try { loadSceneManager.LoadScene(lastSceneLink.MissionScene, SceneLoadMode.Alone, activateAfterLoad: false); }
        catch
        {
            loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
            throw;
        }
        currentGameMode = modeType;
    }

    public string CurrentGameMode() => currentGameMode;

    public void PushOverrideSpawnPosition(Vector3 playerSpawnPosition, Quaternion playerSpwnRotation) =>
        (isSpawnPositionOverride, spawnPosition, spawnRotation) = (true, playerSpawnPosition, playerSpwnRotation);

    /// <summary>
    /// Clears the mark but keeps the values. Ask PeekOverrideSpawnPosition first: with nothing ever
    /// pushed, the rotation is all zeros, which is not the identity.
    /// </summary>
    public void PopOverrideSpawnPosition(out Vector3 playerSpawnPosition, out Quaternion playerSpwnRotation) =>
        (isSpawnPositionOverride, playerSpawnPosition, playerSpwnRotation) = (false, spawnPosition, spawnRotation);

    public bool PeekOverrideSpawnPosition() => isSpawnPositionOverride;

    protected override void OnCheck()
    {
        Require(scenesDatabase is not null);
        // Two modes must not share a mission scene: switching between them would load nothing, but still change the mode.
        Require(scenesDatabase!.sceneLinks.DistinctBy(link => link.MissionScene).Count() == scenesDatabase.sceneLinks.Count);
        // A scene name that the database does not know gives null, which equals no type, so the
        // check fails for it too.
        Require(scenesDatabase.sceneLinks.TrueForAll(link => Is(link.MissionScene, SceneType.Mission) && Is(link.LocationScene, SceneType.Location)));

        bool Is(string scene, SceneType type) => scenesDatabase.GetSceneContainerByName(scene)?.SceneType == type;
    }

    private void OnSceneLoad(SceneEventParametrs parametrs)
    {
        // Passes over menus, locations and missions other than the one asked for last.
        if (parametrs.SceneContainer?.SceneType is not SceneType.Mission || parametrs.Scene?.Name != lastSceneLink.MissionScene) return;
        // Taken off first, so that one request adds one location.
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
        loadSceneManager.LoadScene(lastSceneLink.LocationScene, SceneLoadMode.Additive, activateAfterLoad: true);
    }

    /// <summary>A load that failed ends in the menu, from where the player must be able to try again.</summary>
    private void OnMenuLoad(SceneEventParametrs parametrs)
    {
        if (parametrs.SceneContainer?.SceneType is not SceneType.Menu || loadSceneManager.IsAnyMissionSceneLoaded()) return;
        // Drops a request that is still waiting, so that a later mission does not bring its
        // location along. With the mode at None, ContinueGame works again and RunGameMode accepts
        // the same mode once more.
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
        currentGameMode = GameModeType.None;
    }
}
