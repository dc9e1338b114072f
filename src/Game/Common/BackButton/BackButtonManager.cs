/*
 * Passes a press of the back key to one view. Panel managers register themselves here, and OnFrame
 * turns Escape into BackButtonClicked, which looks through them for an open pop-up, then a content
 * view, then a toolbar. Scene events keep up to date whether a mission is loaded, which the
 * listener is told.
 */
namespace Ostrel.Zelkor.Common;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class BackButtonManager : Behaviour, IBackButtonManager, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private readonly List<IPanelManager> panelManagersList = [];
    private bool isSceneContext;

    public void PostResolved()
    {
        // Asks once for the present state, since the listeners added below only report later
        // changes.
        isSceneContext = loadSceneManager.IsAnyMissionSceneLoaded();
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Global);
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnloaded, EventContextType.Global);
    }

    public void PanelManagerResolved(IPanelManager panelManager)
    {
        // Managers can die with their scene, so the dead are removed before the list is used.
        DropDead();
        if (!panelManagersList.Contains(panelManager)) panelManagersList.Add(panelManager);
    }

    public void BackButtonClicked()
    {
        DropDead();
        IBackButtonListener? content = null, toolbar = null;
        foreach (var panels in panelManagersList)
        {
            // While the menu covers a mission, the mission's own dialogs are hidden and must not get the key.
            if (panels.IsUIHidden() || panels is Component { Object.IsActiveInHierarchy: false }) continue;
            if (panels.IsHaveOpenedPopup())
            {
                if (panels.GetOpenedPopUp() is IBackButtonListener popUp) popUp.BackButtonClicked(isSceneContext);
                else panels.CloseOpenedPopup();
                // An open pop-up takes the key alone, even if an earlier manager already offered a
                // content view.
                return;
            }
            // A later manager's view replaces an earlier one. Without a listening view the earlier
            // one is kept.
            content = Listening(panels.GetCurrentOpenedContentView()) ?? content;
            toolbar = Listening(panels.GetCurrentToolbarView()) ?? toolbar;
        }
        (content ?? toolbar)?.BackButtonClicked(isSceneContext);
    }

    protected override void OnFrame()
    {
        if (World.PartIfPresent<Input>()?.IsPressed(Keys.Escape) == true) BackButtonClicked();
    }

    private static IBackButtonListener? Listening(IView? view) => view is IBackButtonListener listener && view.IsActive() ? listener : null;

    /// <summary>
    /// Loading a scene that is no mission leaves the state as it was.
    /// </summary>
    private void OnSceneLoaded(SceneEventParametrs loaded) => isSceneContext |= IsMission(loaded);

    private void OnSceneUnloaded(SceneEventParametrs unloaded)
    {
        DropDead();
        // Only the unloading of a mission sets this to false.
        isSceneContext &= !IsMission(unloaded);
    }

    private static bool IsMission(SceneEventParametrs scene) => scene.SceneContainer is { SceneType: SceneType.Mission };

    private void DropDead() => panelManagersList.RemoveAll(static panels => !panels.IsAlive);
}
