namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a conversation, line by line, while the game waits.</summary>
public interface IDialogView : IView
{
    /// <summary>The only way to open it. The action runs once, when the conversation has ended.</summary>
    void OpenWithDialog(CompleteDialog dialog, Action? actionAfterDialog);
    void ShowReplica(string actorName, string replicaText);

    /// <summary>Call it every frame. It begins a conversation that had to wait, and shows one again that another view has covered.</summary>
    void GoOn();

    /// <summary>Ends the present conversation, if there is one, without the action that would follow.</summary>
    void BreakOff();

    /// <summary>Whether the line comes by phone.</summary>
    void TogglePhoneIcon(bool status);
}

public interface IDialogUIController : IUIController
{
    bool IsTalking { get; }

    void ShowDialog(CompleteDialog dialog, Action? actionAfterFinish);
    void OnContinueClick();
    void OnExitClick();

    /// <summary>Ends the present conversation, if there is one, without the action that would follow.</summary>
    void BreakOff();
}
