/*
 * Loads and unloads scenes behind a loading screen, remembers the current mission and location,
 * and passes scene changes on as events. LoadScene checks that the scene is ready, announces it,
 * records its name, unloads the one it replaces and starts the Load sequence. Load waits for the
 * scene and, if it fails, shows so and goes to the menu. World.Scenes reports back to
 * OnSceneLoaded and OnSceneUnloaded, which raise the matching events, and the latter also clears
 * the recorded name.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class LoadSceneManager : Behaviour, ILoadSceneManager, IPostResolved
{
    /// <summary>Real seconds, so that the loading screen can be read.</summary>
    private const float DelayBeforeMissionLoad = 1.5f;

    /// <summary>How long the player reads that something went wrong before the menu comes back.</summary>
    private const float FailureTime = 4;

    internal ScenesDatabase scenesDatabase = null!;

    /// <summary>The scene that follows a failed load.</summary>
    internal string menuSceneName = "Menu";

    [Inject] private INetworkResourcesManager networkResourcesManager = null!;
    [Inject] private ILoadingUIController loadingUiController = null!;

    /// <summary>
    /// Sequences requested before this object is active, which OnStart runs in the order of asking.
    /// An iterator does nothing until its first step, so a waiting one has not yet opened the
    /// loading screen.
    /// </summary>
    private readonly List<IEnumerator<Wait>> askedTooEarly = [];
    private readonly EventController<SceneEvent, SceneEventParametrs> eventController;
    /// <summary>
    /// Empty means none. LoadScene fills them through Replace, and Forget empties them.
    /// </summary>
    private string currentLoadedLocation = "", currentLoadedMission = "";

    public LoadSceneManager()
    {
        eventController = new(this);
        eventController.SubscribeOnSceneUnload();
    }

    public void PostResolved()
    {
        World.Scenes.Loaded += OnSceneLoaded;
        World.Scenes.Unloaded += OnSceneUnloaded;
        // A mission that is active already may not have come through LoadScene. Unless it is
        // recorded here, the next mission would not unload it.
        if (scenesDatabase.GetSceneContainerByName(World.Scenes.Active.Name) is { SceneType: SceneType.Mission } mission)
            currentLoadedMission = mission.SceneName;
    }

    /// <summary>
    /// Throws KeyNotFoundException for a name that is not in the database.
    /// </summary>
    public bool IsSceneReady(string sceneName) => IsReady(Find(sceneName));
    public bool IsAnyMissionSceneLoaded() => currentLoadedMission != "";
    public bool IsAnyMissionSceneLoaded(out string missionSceneName) => (missionSceneName = currentLoadedMission) != "";
    public bool IsMissionSceneLoaded(string sceneName) => currentLoadedMission == sceneName;
    public bool IsLocationSceneLoaded(string sceneName) => currentLoadedLocation == sceneName;
    public bool IsAnyLocationSceneLoaded() => currentLoadedLocation != "";
    public string GetCurrentLocationName() => currentLoadedLocation;

    public void LoadScene(string sceneName, SceneLoadMode loadMode, bool activateAfterLoad)
    {
        var container = Find(sceneName);
        // The check itself starts a missing download, so a later call can succeed where this one
        // throws.
        if (!IsReady(container)) throw new InvalidOperationException("Try load not downloaded scene");
        // Raised before the checks for a repeated request, so listeners also hear of a request
        // that then returns without loading. The scene is null because it does not exist yet.
        eventController.RaiseEvent<BeforeLoadSceneEvent>(new(null, container, loadMode));
        // The name is recorded before loading begins, so a second request for the same mission
        // does not start a second load.
        if (container.SceneType is SceneType.Mission && !Replace(ref currentLoadedMission, sceneName)) return;
        if (container.SceneType is SceneType.Location && !Replace(ref currentLoadedLocation, sceneName)) return;

        var sequence = Load(container, loadMode, activateAfterLoad);
        // Another manager may ask while this one is still being set up.
        if (Object.IsActiveInHierarchy) Run(sequence);
        else askedTooEarly.Add(sequence);
    }

    public void UnloadScene(string sceneName)
    {
        // A scene that is not open is passed over without an error.
        if (World.Scenes.Find(sceneName) is { } scene) World.Scenes.Unload(scene);
    }

    public void AddListener<TA>(Action<SceneEventParametrs> action, EventContextType eventContextType) where TA : SceneEvent =>
        eventController.AddListener<TA>(action, eventContextType);

    public void RemoveListener<TR>(Action<SceneEventParametrs> action, EventContextType eventContextType) where TR : SceneEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);

    protected override void OnCheck() => Require(scenesDatabase is not null);

    protected override void OnStart()
    {
        foreach (var sequence in askedTooEarly) Run(sequence);
        askedTooEarly.Clear();
    }

    protected override void OnDestroy()
    {
        // Undoes the subscriptions of PostResolved, or World.Scenes would go on calling this
        // object after its end.
        World.Scenes.Loaded -= OnSceneLoaded;
        World.Scenes.Unloaded -= OnSceneUnloaded;
    }

    private SceneContainer Find(string sceneName) => scenesDatabase.GetSceneContainerByName(sceneName)
        ?? throw new KeyNotFoundException($"Not found scene with name: '{sceneName}' in database!");

    private bool IsReady(SceneContainer container) =>
        container.BundleName == "" || networkResourcesManager.GetSceneBundleDownloadedStatus(container.BundleName, autoStartDownload: true);

    /// <summary>False if that scene is the current one already.</summary>
    private bool Replace(ref string current, string sceneName)
    {
        if (current == sceneName) return false;
        if (current != "") UnloadScene(current);
        current = sceneName;
        return true;
    }

    private IEnumerator<Wait> Load(SceneContainer container, SceneLoadMode mode, bool activateAfterLoad)
    {
        var type = container.SceneType;
        loadingUiController.OpenLoading();
        if (type is SceneType.Mission) yield return Wait.RealSeconds(DelayBeforeMissionLoad);
        // Null means that Begin caught an exception. The wait that follows also ends when the
        // scene is no longer open, as it could otherwise last for ever.
        var scene = Begin(container, mode);
        while (scene is { IsLoaded: false } && World.Scenes.Open.Contains(scene)) yield return Wait.Frame;
        // A scene that was removed while loading is not a failure: IsLoaded is false, so HasFailed
        // is false too and no message is shown.
        if (scene is null || HasFailed(scene, type))
        {
            // Nothing was opened, so no unload report will clear the recorded name. If it stayed,
            // another request for this scene would return early in LoadScene.
            if (scene is null) Forget(container);
            loadingUiController.ShowFailure();
            yield return Wait.RealSeconds(FailureTime);
            // If the menu itself cannot be loaded, there is nothing to go back to.
            if (type is not SceneType.Menu) LoadScene(menuSceneName, SceneLoadMode.Alone, activateAfterLoad: true);
            yield break;
        }
        if (activateAfterLoad && scene.IsLoaded) World.Scenes.Active = scene;
        // In a location the loading screen closes when the player has been placed; a menu has no player.
        if (type is SceneType.Menu) loadingUiController.CloseLoading();
    }

    private Scene? Begin(SceneContainer container, SceneLoadMode mode)
    {
        try
        {
            // A scene without a bundle is loaded by its own name, which also serves when the
            // bundle gives null.
            var name = container.BundleName == "" ? null : networkResourcesManager.GetSceneFromBundle(container.BundleName);
            name ??= container.SceneName;
            return mode is SceneLoadMode.Alone ? World.Scenes.Load(name) : World.Scenes.Add(name);
        }
        catch (Exception problem)
        {
            // Reported and turned into null so that Load can show the failure. An exception
            // leaving the iterator would end the sequence with the loading screen still open.
            World.Report(problem, this);
            return null;
        }
    }

    /// <summary>Whether nobody could play in this scene: its managers are not wired, or the place itself is not there.</summary>
    private static bool HasFailed(Scene scene, SceneType type) => scene.IsLoaded
        && (scene.Find<SceneContext>() is { IsReady: false } || type is SceneType.Location && scene.HasProblem);

    private void OnSceneLoaded(Scene scene)
    {
        // Looked up without Find, which would throw: a scene outside the database is still
        // announced, with a null container.
        var container = scenesDatabase.GetSceneContainerByName(scene.Name);
        // The player must not be placed in a world without ground.
        if (container is not null && HasFailed(scene, container.SceneType)) return;
        // The mode is judged by the number of open scenes: one means Alone, two or more mean
        // Additive.
        var mode = World.Scenes.Open.Count > 1 ? SceneLoadMode.Additive : SceneLoadMode.Alone;
        eventController.RaiseEvent<LoadSceneEvent>(new(scene, container, mode));
    }

    private void OnSceneUnloaded(Scene scene)
    {
        var container = Find(scene.Name);
        Forget(container);
        eventController.RaiseEvent<UnloadSceneEvent>(new(scene, container, SceneLoadMode.Alone));
    }

    private void Forget(SceneContainer container)
    {
        // The names are compared because a replaced scene can be reported as unloaded after its
        // successor was recorded. When B replaces A, the report about A must not clear B.
        if (container.SceneType is SceneType.Location && currentLoadedLocation == container.SceneName) currentLoadedLocation = "";
        if (container.SceneType is SceneType.Mission && currentLoadedMission == container.SceneName) currentLoadedMission = "";
    }
}
