namespace Ostrel.Zelkor.Common;

/// <summary>Tells others when its element is pressed and released.</summary>
public sealed class PointerEvents : Behaviour, IPointerDown, IPointerUp
{
    public event Action<Pointer>? Down, Up;

    public void OnPointerDown(Pointer pointer) => Down?.Invoke(pointer);
    public void OnPointerUp(Pointer pointer) => Up?.Invoke(pointer);
}
