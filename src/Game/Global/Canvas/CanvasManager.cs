/*
 * Switches between a mission and the menu that lies over it. OpenSceneView and OpenGlobalView are
 * the two directions: each sets time, camera, canvases, sound and light and raises a pause event,
 * while OpenView only changes the page. A mission hands in its canvas through SetSceneCanvas, and
 * it is dropped when the mission is unloaded. Panel managers add themselves to a list, from which
 * dead ones are removed.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IGlobalCanvas), typeof(IUICameraManager), typeof(IPreferenceManager))]
public sealed class CanvasManager : Announcer<PauseEvent, PauseEventParametrs>, ICanvasManager, IPostResolved, ITimeScaleChanger, ISoundPauseChanger
{
    private readonly List<IPanelManager> activePanelManagers = [];

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGlobalCanvas globalCanvas = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILightManager lightManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    /// <summary>
    /// Null while no mission has handed in its canvas, so the calls on it are conditional and the
    /// menu works without one.
    /// </summary>
    private ISceneCanvas? sceneCanvas;

    public void PostResolved()
    {
        // GlobalCanvas opens the toolbar and the main page when it is resolved, and with a mission
        // already loaded they must not stay open.
        if (loadSceneManager.IsAnyMissionSceneLoaded()) TurnOffMenuView();
        loadSceneManager.AddListener<UnloadSceneEvent>(CleanUpSceneContext, EventContextType.Global);
        loadSceneManager.AddListener<LoadSceneEvent>(ReturnToMenu, EventContextType.Global);
    }

    public void SetSceneCanvas(ISceneCanvas sceneCanvas) => this.sceneCanvas = sceneCanvas;

    public void OpenSceneView()
    {
        gameModeManager.ContinueGame();
        timeScaleManager.Resume(this);
        TurnOffMenuView();
        sceneCanvas?.OpenSceneView();
        Events.RaiseEvent<PauseDeactivateEvent>(default);
        soundManager.SetPause(this, false);
        lightManager.SwitchLight(LightType.Location);
    }

    public void OpenGlobalView(GlobalView type)
    {
        timeScaleManager.Pause(this);
        sceneCanvas?.CloseSceneView();
        uiCameraManager.SetMenuCameraState(true);
        // The event comes before the page opens, because a page that shows a model then moves the camera to it.
        Events.RaiseEvent<PauseActivateEvent>(default);
        globalCanvas.OpenGlobalView(type);
        soundManager.SetPause(this, true);
        lightManager.SwitchLight(LightType.Menu);
        preferenceManager.EmergencySave();
    }

    public void OpenView(GlobalView type) => globalCanvas.OpenGlobalView(type);

    public void PanelManagerResolved(IPanelManager panelManager) => activePanelManagers.Add(panelManager);

    public void ResetAllActiveInputCallers()
    {
        // Runs backwards because RemoveAt shifts the later entries down. With three managers and a
        // dead one at index 1, the one at index 2 moves to 1 after it was handled, so none is
        // skipped.
        for (var i = activePanelManagers.Count - 1; i >= 0; i--)
        {
            if (activePanelManagers[i].IsAlive) activePanelManagers[i].ResetActiveInputCallers();
            else activePanelManagers.RemoveAt(i);
        }
    }

    public void OnOpenContentPanel() => sceneCanvas?.OnOpenContentPanel();

    /// <summary>A new player sees no menu before his first lesson.</summary>
    protected override void OnStart()
    {
        if (gameModeManager.IsTutorialDue()) OpenSceneView();
    }

    private void TurnOffMenuView()
    {
        uiCameraManager.SetMenuCameraState(false);
        globalCanvas.CloseGlobalView();
    }

    /// <summary>A game that could not be loaded ends in the menu's scene, where the menu must be open again.</summary>
    private void ReturnToMenu(SceneEventParametrs parametrs)
    {
        // An event without a container stops here too, as null is not equal to Menu.
        if (parametrs.SceneContainer?.SceneType != SceneType.Menu || loadSceneManager.IsAnyMissionSceneLoaded()) return;
        timeScaleManager.Resume(this);
        globalCanvas.OpenGlobalView(GlobalView.Menu);
        uiCameraManager.SetMenuCameraState(true);
        lightManager.SwitchLight(LightType.Menu);
    }

    private void CleanUpSceneContext(SceneEventParametrs parametrs)
    {
        // Dead managers go at each unload, but the canvas goes only with a mission, so unloading
        // another scene does not take it from a running mission.
        activePanelManagers.RemoveAll(static panelManager => !panelManager.IsAlive);
        if (parametrs.SceneContainer?.SceneType == SceneType.Mission) sceneCanvas = null;
    }
}
