namespace Ostrel.Zelkor.Common;

/// <summary>Hands the back key to the uppermost view.</summary>
public interface IBackButtonManager : IBean
{
    void BackButtonClicked();

    /// <summary>Called once by every panel manager.</summary>
    void PanelManagerResolved(IPanelManager panelManager);
}

/// <summary>A view that answers to the back key itself. A pop-up that does not is simply closed.</summary>
public interface IBackButtonListener
{
    /// <summary>Called when the back key is pressed. <paramref name="isSceneContext"/> is true while a mission runs behind the view.</summary>
    void BackButtonClicked(bool isSceneContext);
}
