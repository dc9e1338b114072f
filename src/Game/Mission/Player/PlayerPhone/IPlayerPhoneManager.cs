namespace Ostrel.Zelkor.Mission;

/// <summary>The player's phone. A call rings after its delay and is missed after a while.</summary>
public interface IPlayerPhoneManager : IBean
{
    void PickupPhone();
    void CancelIncomingCall();

    /// <summary>Without a confirm action the call is refused.</summary>
    void AddIncomingCall(IncomingCall call);
}

public sealed class IncomingCall(Action? confirmAction, Action? cancelAction, Icon? icon, string message, float callTime)
{
    public Action? ConfirmAction { get; set; } = confirmAction;
    public Action? CancelAction { get; set; } = cancelAction;
    public Icon? Icon { get; set; } = icon;

    /// <summary>The caller's name.</summary>
    public string Message { get; set; } = message;

    /// <summary>Seconds until the phone rings.</summary>
    public float CallTime { get; set; } = callTime;
}
