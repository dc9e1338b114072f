/*
 * Switches the canvas object, the heads-up display, the content panel and the camera state
 * together. PostResolved registers the canvas and listens for scene events; the loading of a
 * Location scene then opens the view. CloseSceneView notes which panel was open and whether the
 * display was already closed, and OpenSceneView restores both from these two fields.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(ICanvasManager), typeof(ICameraManager))]
public sealed class SceneCanvas : Behaviour, ISceneCanvas, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICameraManager cameraManager = null!;

    /// <summary>The panel that was open before the menu, and opens again after it.</summary>
    private IView? previousControlPanel;

    /// <summary>Whether the heads-up display was closed already when the menu opened, for example by the death of the player.</summary>
    private bool isDisplayClosed;

    public void PostResolved()
    {
        if (Object.Parent is not null) throw new InvalidOperationException("Canvas should be root object");
        canvasManager.SetSceneCanvas(this);
        cameraManager.SetCameraState(false);
        loadSceneManager.AddListener<LoadSceneEvent>(OnLoadScene, EventContextType.Scene);
        loadSceneManager.AddListener<BeforeLoadSceneEvent>(OnBeforeLoadScene, EventContextType.Scene);
    }

    public void OpenSceneView()
    {
        Object.IsActive = true;
        if (!isDisplayClosed) commonGameView.Open();
        (previousControlPanel ?? defaultView).Open();
        cameraManager.SetCameraState(true);
    }

    public void CloseSceneView()
    {
        // The menu may be open already.
        if (!Object.IsActive) return;
        Object.IsActive = false;
        // Read before the display is closed on the next line. Afterwards it would look closed
        // already, and OpenSceneView would leave it shut.
        isDisplayClosed = !commonGameView.IsActive();
        commonGameView.Close();
        // Null when no content panel is open; OpenSceneView then opens the default view.
        previousControlPanel = panelManager.GetCurrentOpenedContentView();
        previousControlPanel?.Close();
        cameraManager.SetCameraState(false);
    }

    /// <summary>
    /// Makes the panel open now the one that OpenSceneView returns to. With none open, the
    /// remembered panel stays.
    /// </summary>
    public void OnOpenContentPanel()
    {
        if (panelManager.GetCurrentOpenedContentView() is { } current) previousControlPanel = current;
    }

    private void OnLoadScene(SceneEventParametrs parametrs)
    {
        if (parametrs.SceneContainer?.SceneType == SceneType.Location) OpenSceneView();
    }

    private void OnBeforeLoadScene(SceneEventParametrs parametrs)
    {
        if (parametrs.SceneContainer?.SceneType == SceneType.Mission) panelManager.CloseAllPanels();
    }
}
