namespace Ostrel.Zelkor.Common;

/// <summary>Writes 1 into its channel while it is pressed. Its key does the same, as long as the button can be seen and used.</summary>
public class InputButton : InputCaller, IPointerDown, IPointerUp
{
    public InputType Type = InputType.None;

    /// <summary>Whether the channel goes back to 0 when the button is released.</summary>
    public bool RaiseOnUp;

    /// <summary>The key, or button of the mouse, that presses it.</summary>
    public Keys Key;

    /// <summary>Whether a key counts that was already held when the button appeared.</summary>
    public bool TakesHeldKey;

    private Pointer? pointerEventData;

    internal bool IsKeyDown { get; private set; }

    /// <summary>The physics step after which its key went down.</summary>
    internal int KeyStep { get; private set; }

    /// <summary>A greyed-out button takes neither pointers nor its key.</summary>
    internal bool CanPress => IsRunning && Get<Control>() is not { CanUse: false };

    public virtual void OnPointerDown(Pointer pointer)
    {
        if (!CanPress) return;
        pointerEventData = pointer;
        Write(true);
    }

    public virtual void OnPointerUp(Pointer pointer)
    {
        if (pointerEventData is null) return;
        if (RaiseOnUp) Write(false);
        pointerEventData = null;
    }

    public override void ResetToDefaultState()
    {
        if (pointerEventData is { } held) OnPointerUp(held);
        ReleaseKey();
    }

    /// <param name="isBackwards">Writes -1 instead of 1.</param>
    internal void PressKey(int step, bool isBackwards = false)
    {
        (IsKeyDown, KeyStep) = (true, step);
        if (isBackwards) RaiseInput(Type, -1f);
        else Write(true);
    }

    internal void ReleaseKey()
    {
        if (!IsKeyDown) return;
        IsKeyDown = false;
        if (RaiseOnUp) Write(false);
    }

    protected internal override bool DisableInStandaloneInputs() => false;

    private void Write(bool isDown)
    {
        if (Sensitivity != 0) RaiseInput(Type, isDown ? 1f : 0f);
        else RaiseInput(Type, isDown);
    }
}

/// <summary>The button that fires. The finger that presses it also turns the camera, through the touch pad.</summary>
public sealed class InputShootButton : InputButton
{
    public InputTouchPad? TouchPad;

    public InputShootButton() => (Type, RaiseOnUp) = (InputType.Shoot, true);

    public override void OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        TouchPad?.OnDrag(pointer);
    }

    public override void OnPointerUp(Pointer pointer)
    {
        base.OnPointerUp(pointer);
        TouchPad?.OnDragEnd(pointer);
    }
}

/// <summary>Shows whether something is on; pressing it only asks for the change.</summary>
public sealed class InputSwitchButton : InputButton
{
    internal Element enable = null!, disable = null!;
    private bool enabled;

    public void SetEnable(bool isEnable)
    {
        enabled = isEnable;
        enable.Show(enabled);
        disable.Show(!enabled);
    }

    protected override void OnCheck() => Require(enable is not null && disable is not null);
}
