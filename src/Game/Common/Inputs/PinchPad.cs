namespace Ostrel.Zelkor.Common;

/// <summary>Writes how much closer two fingers came in each frame. The value is negative when they move apart.</summary>
public sealed class PinchPad : InputCaller, IPointerDown, IPointerUp
{
    public InputType inputType = InputType.MapZoom;

    private bool touching;
    private float deltaMagnitudeDiff;

    public void OnPointerDown(Pointer pointer) => touching = true;
    public void OnPointerUp(Pointer pointer) => touching = false;

    protected override void OnFrame()
    {
        deltaMagnitudeDiff = touching && World.Part<Input>().Fingers is [var one, var other]
            ? Vector2.Distance(one.Position - one.Moved, other.Position - other.Moved) - Vector2.Distance(one.Position, other.Position)
            : 0;
        RaiseInput(inputType, deltaMagnitudeDiff);
    }
}
