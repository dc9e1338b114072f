/*
 * Links a view with its panel manager, its controller and the components inside it. Open and Close
 * go to the panel manager first and to the controller last. The manager calls back OnFocus and
 * OnFocusLost, which pass the news to the controller and then to the focus handlers. Handlers and
 * input callers are collected once in PostResolved, inactive ones included, so later additions are
 * not told.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>What every view shares. A view names its type and its controller, and adds what it shows.</summary>
public abstract class BaseView : Behaviour, IView, IPostResolved
{
    protected bool IsOpened;
    [Inject] protected IPanelManager PanelManager = null!;
    [Inject] private ICloudServicesManager firebaseManager = null!;

    private IFocusHandler[] focusHandlers = [];
    private InputCaller[] inputCallers = [];

    public virtual void PostResolved()
    {
        focusHandlers = [.. Object.FindAll<IFocusHandler>(inactive: true)];
        inputCallers = [.. Object.FindAll<InputCaller>(inactive: true)];
    }

    public abstract IUIController? GetCurrentController();
    public abstract ViewType GetViewType();
    public virtual bool IsOverlapFocus() => true;

    public virtual void Open()
    {
        IsOpened = true;
        // The manager may give the focus within this call, so the controller can hear OnFocus
        // before OnOpen.
        PanelManager.OpenPanel(this);
        IsOpened = true; // A view that was open already has been closed meanwhile.
        GetCurrentController()?.OnOpen();
    }

    /// <summary>Closing a view that was destroyed is only reported.</summary>
    public virtual void Close()
    {
        if (!this.IsAlive)
        {
            // Reports who called, then leaves early: neither the panel manager nor the controller
            // hears of this close.
            firebaseManager.CrashLog(Environment.StackTrace);
            firebaseManager.CrashLogException(new NullReferenceException($"{GetType().Name} this = NULL"));
            return;
        }
        IsOpened = false;
        PanelManager.ClosePanel(this);
        GetCurrentController()?.OnClose();
    }

    public virtual void OnFocus()
    {
        GetCurrentController()?.OnFocus();
        foreach (var handler in focusHandlers) handler.OnFocus();
    }

    public virtual void OnFocusLost()
    {
        GetCurrentController()?.OnFocusLost();
        foreach (var handler in focusHandlers) handler.OnFocusLost();
    }

    public SceneObject? GetGameObject() => Object;
    public bool IsActive() => IsOpened;

    public void ResetInputCallers()
    {
        foreach (var caller in inputCallers) caller.ResetToDefaultState();
    }
}
