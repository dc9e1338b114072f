namespace Ostrel.Zelkor.Common;

/// <summary>
/// All input of the player, one channel for each <see cref="InputType"/>. Keyboard, mouse and the on-screen controls write into the
/// channels, and others subscribe to them. Subscribers hear only of changes. If several controls write, the last value counts.
/// </summary>
public interface IInputManager : IBean
{
    /// <summary>Whether the player uses keyboard and mouse. Sticks and touch pads then do nothing.</summary>
    bool GetStandaloneInputsStatus();
    void SetStandaloneInputsStatus(bool status);

    /// <summary>
    /// Unsubscribe when you stop listening; use a method, not a lambda. With <paramref name="callWithLastInput"/> the
    /// present value comes at once.
    /// </summary>
    void SubscribeToInputEvent(InputType type, Action<float> callback, bool callWithLastInput);
    void UnsubscribeFromInputEvent(InputType type, Action<float> callback);

    /// <summary>Sets the value of a channel. It is limited to -1 … 1.</summary>
    void RaiseInputEvent(InputType type, float value);
    void RaiseLogicalInputEvent(InputType type, bool value);
}
