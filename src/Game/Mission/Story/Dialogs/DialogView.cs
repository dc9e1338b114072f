/*
 * Shows a conversation's lines and decides when it may take the screen. A conversation begins at
 * once if the screen is free; otherwise it waits for GoOn, which the controller calls each frame
 * and which also reopens a covered view. Clicks go to the controller, which answers with
 * ShowReplica and then TogglePhoneIcon for each line, and with Close at the end. Close then
 * reopens the content view that this one replaced.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class DialogView : BaseView, IDialogView
{
    internal Element phoneImage = null!, phoneSpeechImage = null!, actorPanel = null!;

    /// <summary>The name stands in one of two places: callers have theirs beside the phone.</summary>
    internal Text actorText = null!, callerText = null!, dialogText = null!;
    internal Button continueButton = null!, exitButton = null!;

    [Inject] private IDialogUIController dialogUIController = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private IView? lastOpenedContent;

    /// <summary>The conversation that waits until the player has left the menu.</summary>
    private (CompleteDialog Dialog, Action? Then)? waiting;

    public override IUIController GetCurrentController() => dialogUIController;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        continueButton.Clicked += dialogUIController.OnContinueClick;
        exitButton.Clicked += dialogUIController.OnExitClick;
    }

    public void OpenWithDialog(CompleteDialog dialog, Action? actionAfterDialog)
    {
        // ShowDialog reads the first replica straight away, so an empty conversation only runs its
        // action.
        if (dialog.Replics.Count == 0)
        {
            actionAfterDialog?.Invoke();
            return;
        }
        // One conversation can wait: a second replaces it, and the first one's action is lost.
        if (HasScreen) Begin(dialog, actionAfterDialog);
        else waiting = (dialog, actionAfterDialog);
    }

    private void Begin(CompleteDialog dialog, Action? actionAfterDialog)
    {
        // Nobody talks from his board.
        if (currentActorProcessor.GetCurrentActor() is ISkateBoardPlayerActor rider) rider.SetupDefaultActor();
        // Open would throw here, because IsTalking stays false until ShowDialog has stored the
        // dialog.
        ComeBack();
        dialogUIController.ShowDialog(dialog, actionAfterDialog);
    }

    public void GoOn()
    {
        if (!HasScreen) return;
        if (waiting is { } next)
        {
            // Cleared first, or the next frame would begin it again.
            waiting = null;
            Begin(next.Dialog, next.Then);
        }
        else if (dialogUIController.IsTalking && !IsOpened) ComeBack();
    }

    /// <summary>Goes on with a conversation during which the player opened the menu.</summary>
    public override void Open()
    {
        if (!dialogUIController.IsTalking)
            throw new NotSupportedException($"Not allowed to just open DialogView. open = {IsOpened} {lastOpenedContent?.GetType().Name}");
        ComeBack();
    }

    public override void Close()
    {
        base.Close();
        // If people still talk, another view has taken the place of this one, and stays open.
        if (!this.IsAlive || dialogUIController.IsTalking || lastOpenedContent is not { } content) return;
        // Forgotten before it opens, so that a further Close does not open it again.
        lastOpenedContent = null;
        content.Open();
    }

    public void BreakOff()
    {
        waiting = null;
        dialogUIController.BreakOff();
    }

    public void ShowReplica(string actorName, string replicaText)
    {
        (actorText.Value, callerText.Value, dialogText.Value) = (actorName, actorName, replicaText);
        actorPanel.Show(actorName != "");
    }

    public void TogglePhoneIcon(bool status)
    {
        phoneImage.Show(status);
        phoneSpeechImage.Show(status);
        // Reads the name that ShowReplica has set, so it must run after it. On the phone this
        // panel is hidden even if there is a name.
        actorPanel.Show(!status && actorText.Value != "");
    }

    /// <summary>
    /// A view without a parent counts as visible; only an inactive parent or a hidden UI blocks it.
    /// </summary>
    private bool HasScreen => Object.Parent is not { IsActiveInHierarchy: false } && !PanelManager.IsUIHidden();

    private void ComeBack()
    {
        // Skips this view itself, or Close would reopen the conversation's own view.
        if (PanelManager.GetCurrentOpenedContentView() is { } current && current != this) lastOpenedContent = current;
        base.Open();
    }

    protected override void OnCheck() =>
        Require(phoneImage is not null && phoneSpeechImage is not null && actorPanel is not null
        && actorText is not null && callerText is not null && dialogText is not null && continueButton is not null && exitButton is not null);
}
