namespace Ostrel.Zelkor.Common;

public enum ViewType
{
    /// <summary>The main screen; at most one is open.</summary>
    Content = 0,

    /// <summary>A strip that is shown together with the content; at most one is open.</summary>
    Toolbar = 1,

    /// <summary>Lies over all else, in a stack.</summary>
    PopUp = 2,

    /// <summary>An independent strip without focus; at most one is open.</summary>
    Banner = 3,
}

/// <summary>A screen, a panel of the heads-up display or a dialog. Open and close it here; its panel manager does the rest.</summary>
public interface IView : IBean
{
    void Open();
    void Close();

    /// <summary>Called by the panel manager, as is <see cref="OnFocusLost"/>.</summary>
    void OnFocus();
    void OnFocusLost();

    IUIController? GetCurrentController();
    SceneObject? GetGameObject();

    /// <summary>Never changes.</summary>
    ViewType GetViewType();

    /// <summary>Whether the view takes the focus from the views below it, as a pop-up does.</summary>
    bool IsOverlapFocus();

    /// <summary>Whether the view is open.</summary>
    bool IsActive();

    /// <summary>Releases every on-screen control of the view.</summary>
    void ResetInputCallers();
}

/// <summary>The logic behind a view, told by it when it opens, closes, gets and loses the focus.</summary>
public interface IUIController : IBean
{
    void OnOpen();
    void OnClose();
    void OnFocus();
    void OnFocusLost();
}

/// <summary>Any component inside a view that works only while the view has the focus.</summary>
public interface IFocusHandler
{
    void OnFocus();
    void OnFocusLost();
}

/// <summary>Can hide the user interface, which comes back when every hider has taken back each of its requests.</summary>
public interface IUIHider;
