namespace Ostrel.Zelkor.Common;

/// <summary>
/// Decides which views of one interface are shown and which has the focus: the uppermost pop-up, or else content and
/// toolbar. Views open and close through it; others open a view by its own <see cref="IView.Open"/>.
/// </summary>
public interface IPanelManager : IBean
{
    void OpenPanel(IView view);
    void ClosePanel(IView view);
    IView? GetCurrentOpenedContentView();
    IView? GetCurrentToolbarView();
    bool IsHaveOpenedPopup();

    /// <summary>Closes the uppermost pop-up, if there is one.</summary>
    void CloseOpenedPopup();

    /// <summary>The uppermost pop-up.</summary>
    IView? GetOpenedPopUp();

    /// <summary>Hides content, toolbar and pop-ups. They come back when every hider has called <see cref="UnhideUI"/> as often as this method.</summary>
    void HideUI(IUIHider hider);
    void UnhideUI(IUIHider hider);

    /// <summary>Closes pop-ups, content and toolbar; a banner stays.</summary>
    void CloseAllPanels();

    /// <summary>Releases every on-screen control of the open views.</summary>
    void ResetActiveInputCallers();
    bool IsUIHidden();
}
