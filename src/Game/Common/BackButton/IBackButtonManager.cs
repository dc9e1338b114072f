namespace Ostrel.Zelkor.Common;

/// <summary>Hands the back key to the uppermost view.</summary>
public interface IBackButtonManager : IBean
{
    void BackButtonClicked();

    /// <summary>Every panel manager makes itself known once.</summary>
    void PanelManagerResolved(IPanelManager panelManager);
}

/// <summary>A view that answers to the back key itself. A pop-up that does not is simply closed.</summary>
public interface IBackButtonListener
{
    /// <summary><paramref name="isSceneContext"/> tells whether a mission is running behind it.</summary>
    void BackButtonClicked(bool isSceneContext);
}
