/*
 * Keeps the open views of one interface: a slot each for content, toolbar and banner, and a stack
 * of pop-ups. A view's Open calls OpenPanel, which closes the old holder of a slot, hands out the
 * focus and shows the view; its Close calls ClosePanel, which passes the focus on. Closing an old
 * view therefore re-enters this class, so the order in which slots change matters. Hiding only
 * switches scene objects off, while slots, stack and focus stay as they are.
 */
namespace Ostrel.Zelkor.Common;

[PostResolveDependency(typeof(ICanvasManager), typeof(IBackButtonManager))]
public sealed class PanelManager : Behaviour, IPanelManager, IPostResolved
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IBackButtonManager backButtonManager = null!;

    /// <summary>The uppermost is the last.</summary>
    private readonly List<IView> openedPopUps = [];
    /// <summary>
    /// Holds one entry for each HideUI call, which is why it is a list that accepts repeats.
    /// </summary>
    private readonly List<IUIHider> hiders = [];
    private IView? currentContent, currentToolbar, currentBanner;
    private bool isUIHided;

    public void PostResolved()
    {
        canvasManager.PanelManagerResolved(this);
        backButtonManager.PanelManagerResolved(this);
    }

    public void OpenPanel(IView view)
    {
        switch (view.GetViewType())
        {
            case ViewType.Content: OpenContent(view); break;
            case ViewType.Toolbar: OpenToolbar(view); break;
            case ViewType.PopUp: OpenPopUp(view); break;
            case ViewType.Banner: OpenBanner(view); break;
            default: throw UnknownType(view);
        }
        if (!isUIHided) SetActive(view, true);
    }

    public void ClosePanel(IView view)
    {
        switch (view.GetViewType())
        {
            case ViewType.Content: Leave(ref currentContent, view); break;
            case ViewType.Toolbar: Leave(ref currentToolbar, view); break;
            case ViewType.PopUp: ClosePopUp(view); break;
            case ViewType.Banner: Leave(ref currentBanner, view); break;
            default: throw UnknownType(view);
        }
        // Runs even if the view was not in its slot, so a closed view is switched off in either
        // case.
        SetActive(view, false);
    }

    public IView? GetCurrentOpenedContentView() => currentContent;
    public IView? GetCurrentToolbarView() => currentToolbar;
    public bool IsHaveOpenedPopup() => openedPopUps.Count > 0;
    public IView? GetOpenedPopUp() => openedPopUps is [.., var uppermost] ? uppermost : null;
    public void CloseOpenedPopup() => GetOpenedPopUp()?.Close();

    public void HideUI(IUIHider hider)
    {
        isUIHided = true;
        hiders.Add(hider);
        ShowPanels(false);
    }

    public void UnhideUI(IUIHider hider)
    {
        // Takes out one entry at most; a hider that is not listed leaves the others in force.
        hiders.Remove(hider);
        if (hiders.Count > 0) return;
        isUIHided = false;
        ShowPanels(true);
    }

    public bool IsUIHidden() => isUIHided;

    public void CloseAllPanels()
    {
        // Goes from the top down and checks the index again, because one Close may remove several
        // pop-ups. With three open, if closing number 2 also closes number 1, index 1 is skipped
        // and 0 comes next.
        for (var i = openedPopUps.Count - 1; i >= 0; i--)
            if (i < openedPopUps.Count) openedPopUps[i].Close();
        currentContent?.Close();
        currentToolbar?.Close();
    }

    public void ResetActiveInputCallers()
    {
        for (var i = openedPopUps.Count - 1; i >= 0; i--) openedPopUps[i].ResetInputCallers();
        currentContent?.ResetInputCallers();
        currentToolbar?.ResetInputCallers();
    }

    private void OpenContent(IView view)
    {
        Replace(ref currentContent, view);
        canvasManager.OnOpenContentPanel();
        // Beneath a pop-up the content waits: ClosePopUp gives it the focus when an overlapping
        // pop-up leaves the stack empty.
        if (!IsHaveOpenedPopup()) view.OnFocus();
    }

    private void OpenToolbar(IView view)
    {
        if (currentToolbar is { } old)
        {
            currentContent?.OnFocusLost();
            old.Close();
        }
        currentToolbar = view;
        if (!IsHaveOpenedPopup()) view.OnFocus();
    }

    private void OpenPopUp(IView view)
    {
        // Only one level is told: the uppermost pop-up if there is one, otherwise content and
        // toolbar.
        if (view.IsOverlapFocus())
        {
            if (GetOpenedPopUp() is { } below)
            {
                below.OnFocusLost();
            }
            else
            {
                currentContent?.OnFocusLost();
                currentToolbar?.OnFocusLost();
            }
        }
        // Opening a pop-up again moves it to the top and does not list it twice: with A and B
        // open, opening A gives B, A.
        openedPopUps.Remove(view);
        openedPopUps.Add(view);
        view.OnFocus();
        // The last among siblings is drawn above the others.
        if (view.GetGameObject() is { } shown && shown.Get<Element>() is not null) shown.SiblingIndex = int.MaxValue;
    }

    private void OpenBanner(IView view) => Replace(ref currentBanner, view);

    private void ClosePopUp(IView view)
    {
        view.OnFocusLost();
        openedPopUps.Remove(view);
        // A pop-up that took no focus from the views below has none to give back.
        if (!view.IsOverlapFocus()) return;
        // The closing view has left the list by now, so this finds a remaining pop-up and not the
        // view itself.
        if (GetOpenedPopUp() is { } below)
        {
            below.OnFocus();
            return;
        }
        currentContent?.OnFocus();
        currentToolbar?.OnFocus();
    }

    /// <summary>Closes the old view first. Its <c>Close</c> calls this manager again, and the old view must still be the current one then.</summary>
    private static void Replace(ref IView? current, IView view)
    {
        if (current is { } old)
        {
            old.OnFocusLost();
            old.Close();
        }
        current = view;
    }

    private static void Leave(ref IView? current, IView view)
    {
        // A view that does not hold the slot, such as one closed twice, must not clear it for the
        // present holder.
        if (current != view) return;
        view.OnFocusLost();
        current = null;
    }

    private void ShowPanels(bool shown)
    {
        SetActive(currentContent, shown);
        SetActive(currentToolbar, shown);
        foreach (var popUp in openedPopUps) SetActive(popUp, shown);
    }

    private static void SetActive(IView? view, bool active)
    {
        // An empty slot, a view without an object and a destroyed object are all passed over.
        if (view?.GetGameObject() is { IsAlive: true } shown) shown.IsActive = active;
    }

    private static ArgumentOutOfRangeException UnknownType(IView view) => new(nameof(view), view.GetViewType(), "There is no such type of view.");
}
