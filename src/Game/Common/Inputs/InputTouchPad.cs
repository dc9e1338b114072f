namespace Ostrel.Zelkor.Common;

/// <summary>An area to drag on, for looking around: it writes how far the finger moved in each frame. Movements to the right are negative.</summary>
public sealed class InputTouchPad : InputCaller, IPointerDown, IPointerUp, IPotentialDrag, IDrag, IDragEnd
{
    public InputType HorizontalType = InputType.Horizontal;
    public InputType VecrticalType = InputType.Vertical;

    /// <summary>A channel that is 1 while the pad is pressed.</summary>
    public InputType downAndUpInputType = InputType.None;

    /// <summary>Whether the pad also works while keyboard and mouse play. Other pads then give way to the captured mouse.</summary>
    internal bool activeInStandalone;

    private Pointer? pointerData;
    private Vector2 lastPosition;
    private float maxScreenSide;

    public void OnPointerDown(Pointer pointer)
    {
        if (downAndUpInputType is not InputType.None) RaiseInput(downAndUpInputType, 1f);
    }

    public void OnPointerUp(Pointer pointer)
    {
        if (downAndUpInputType is not InputType.None) RaiseInput(downAndUpInputType, 0f);
    }

    public void OnPotentialDrag(Pointer pointer) => pointer.HasDragThreshold = false;

    public void OnDrag(Pointer pointer)
    {
        if (pointerData is not null) return;
        (pointerData, lastPosition) = (pointer, pointer.Position);
    }

    public void OnDragEnd(Pointer pointer)
    {
        if (pointer == pointerData) ResetToDefaultState();
    }

    public override void ResetToDefaultState()
    {
        pointerData = null;
        RaiseInput(HorizontalType, 0f);
        RaiseInput(VecrticalType, 0f);
    }

    protected internal override bool DisableInStandaloneInputs() => !activeInStandalone;

    protected override void OnCreate()
    {
        var screen = World.Part<Canvases>().Screen;
        maxScreenSide = MathF.Max(screen.X, screen.Y);
    }

    protected override void OnFrame()
    {
        if (pointerData is null) return;
        var moved = (pointerData.Position - lastPosition) / maxScreenSide;
        lastPosition = pointerData.Position;
        RaiseInput(HorizontalType, -moved.X);
        RaiseInput(VecrticalType, -moved.Y);
    }
}
