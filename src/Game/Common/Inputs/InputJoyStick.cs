namespace Ostrel.Zelkor.Common;

/// <summary>A round stick for two axes, without a dead zone.</summary>
public sealed class InputJoyStick : InputCaller, IPostResolved, IPointerDown, IPotentialDrag, IDrag, IPointerUp, IDragEnd
{
    internal Element Base = null!, Thumb = null!;
    public InputType Horizontal = InputType.HorizontalMove;
    public InputType Verticle = InputType.VerticalMove;
    public bool InvertX;
    public bool InvertY;
    public float MovementRange = 100;

    private Transform thumbRectTransform = null!;
    private Vector3 thumbStartPosition;

    public void PostResolved()
    {
        thumbRectTransform = Thumb.Transform;
        thumbStartPosition = thumbRectTransform.LocalPosition;
    }

    public void OnPointerDown(Pointer pointer) => OnDrag(pointer);
    public void OnPotentialDrag(Pointer pointer) => pointer.HasDragThreshold = false;

    public void OnDrag(Pointer pointer)
    {
        thumbRectTransform.Position = new(pointer.Position, 0);
        var local = thumbRectTransform.LocalPosition;
        if (local.Length() > MovementRange) thumbRectTransform.LocalPosition = local = Maths.Normalise(local) * MovementRange;
        Write(Maths.Clamp(local.X / MovementRange, -1, 1), Maths.Clamp(local.Y / MovementRange, -1, 1));
    }

    public void OnPointerUp(Pointer pointer) => ResetToDefaultState();
    public void OnDragEnd(Pointer pointer) => ResetToDefaultState();

    public override void ResetToDefaultState()
    {
        thumbRectTransform.LocalPosition = thumbStartPosition;
        Write(0, 0);
    }

    protected override void OnCheck() => Require(Base is not null && Thumb is not null && MovementRange > 0);

    private void Write(float x, float y)
    {
        RaiseInput(Horizontal, InvertX ? -x : x);
        RaiseInput(Verticle, InvertY ? -y : y);
    }
}

/// <summary>A stick that slides to both sides, for one axis.</summary>
public sealed class InputHorizontalJoyStick : InputCaller, IPostResolved, IPointerDown, IPotentialDrag, IDrag, IPointerUp, IDragEnd
{
    internal Element Base = null!, Thumb = null!;
    public InputType Horizontal = InputType.HorizontalMove;
    public bool InvertX;
    public float MovementRange = 100;

    private Transform thumbRectTransform = null!;
    private Vector3 thumbStartPosition;
    private Element baseRectTransform = null!;

    public void PostResolved()
    {
        thumbRectTransform = Thumb.Transform;
        thumbStartPosition = thumbRectTransform.LocalPosition;
        baseRectTransform = Base;
    }

    public void OnPointerDown(Pointer pointer) => OnDrag(pointer);
    public void OnPotentialDrag(Pointer pointer) => pointer.HasDragThreshold = false;

    public void OnDrag(Pointer pointer)
    {
        var x = Maths.Clamp(baseRectTransform.ToLocal(pointer.Position).X, -MovementRange, MovementRange);
        thumbRectTransform.LocalPosition = new(x, 0, 0);
        Write(x / MovementRange);
    }

    public void OnPointerUp(Pointer pointer) => ResetToDefaultState();
    public void OnDragEnd(Pointer pointer) => ResetToDefaultState();

    public override void ResetToDefaultState()
    {
        thumbRectTransform.LocalPosition = thumbStartPosition;
        Write(0);
    }

    protected override void OnCheck() => Require(Base is not null && Thumb is not null && MovementRange > 0);

    private void Write(float x) => RaiseInput(Horizontal, InvertX ? -x : x);
}
