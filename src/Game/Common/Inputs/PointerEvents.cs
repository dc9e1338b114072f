namespace Ostrel.Zelkor.Common;

/// <summary>Tells others when its element is pressed and released.</summary>
public sealed class PointerEvents : Behaviour, IPointerDown, IPointerUp, IDrag
{
    public event Action<Pointer>? Down, Up;

    public void OnPointerDown(Pointer pointer) => Down?.Invoke(pointer);
    public void OnPointerUp(Pointer pointer) => Up?.Invoke(pointer);

    /// <summary>Only elements that take drags make a pointer count as dragging.</summary>
    public void OnDrag(Pointer pointer) { }
}
