/*
 * Remembers whether the controller is open; overrides of OnOpen and OnClose must call the base to
 * keep IsOpened right.
 */
namespace Ostrel.Zelkor.Common;

public abstract class BaseUIController : Behaviour, IUIController
{
    protected bool IsOpened { get; private set; }

    public virtual void OnOpen() => IsOpened = true;
    public virtual void OnClose() => IsOpened = false;
    public virtual void OnFocus() { }
    public virtual void OnFocusLost() { }
}
