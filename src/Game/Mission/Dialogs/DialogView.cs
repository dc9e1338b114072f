/*
 * Shows the replicas of a conversation and takes the place of the content view that was open
 * before. OpenWithDialog is the way in: it opens the view, then hands the dialog to the
 * controller, which calls back with the texts and the phone icon. If the parent is inactive, the
 * dialog is kept and tried again when the pause ends. Close brings the earlier content back once
 * the talk is over.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ICanvasManager))]
public sealed class DialogView : BaseView, IDialogView
{
    internal Element phoneImage = null!, phoneSpeechImage = null!, actorPanel = null!;
    internal Text actorText = null!, dialogText = null!;
    internal Button continueButton = null!, exitButton = null!;

    [Inject] private IDialogUIController dialogUIController = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private IView? lastOpenedContent;

    /// <summary>People wait until the player comes back from the menu.</summary>
    private (CompleteDialog Dialog, Action? Then)? waiting;

    public override IUIController GetCurrentController() => dialogUIController;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        continueButton.Clicked += dialogUIController.OnContinueClick;
        exitButton.Clicked += dialogUIController.OnExitClick;
        canvasManager.AddListener<PauseDeactivateEvent>(OnReturn, EventContextType.Scene);
    }

    public void OpenWithDialog(CompleteDialog dialog, Action? actionAfterDialog)
    {
        // There is nothing to show, so the follow-up runs at once and no view opens or closes.
        if (dialog.Replics.Count == 0)
        {
            actionAfterDialog?.Invoke();
            return;
        }
        if (Object.Parent is { IsActiveInHierarchy: false })
        {
            // Holds one conversation; a later one replaces it together with its callback.
            waiting = (dialog, actionAfterDialog);
            return;
        }
        ComeBack();
        dialogUIController.ShowDialog(dialog, actionAfterDialog);
    }

    public void ComeBack()
    {
        // Read before opening, while the current content is still the one to return to. The base
        // method is called because Open of this class throws.
        lastOpenedContent = PanelManager.GetCurrentOpenedContentView();
        base.Open();
    }

    public override void Open() =>
        throw new NotSupportedException($"Not allowed to just open DialogView. open = {IsOpened} {lastOpenedContent?.GetType().Name}");

    public override void Close()
    {
        base.Close();
        // While people still talk, something else has taken its place.
        if (!this.IsAlive || dialogUIController.IsTalking || lastOpenedContent is not { } content) return;
        // Cleared before the content opens, so that a further Close does not open it again.
        lastOpenedContent = null;
        content.Open();
    }

    public void BreakOff()
    {
        // Drops a waiting conversation too, or it would start at the next return from the menu.
        // Its callback is not run.
        waiting = null;
        dialogUIController.BreakOff();
    }

    public void ShowReplica(string actorName, string replicaText)
    {
        (actorText.Value, dialogText.Value) = (actorName, replicaText);
        actorPanel.Show(actorName != "");
    }

    public void TogglePhoneIcon(bool status)
    {
        phoneImage.Show(status);
        phoneSpeechImage.Show(status);
        // Undoes the choice made in ShowReplica while the phone icon is on, and repeats it
        // otherwise.
        actorPanel.Show(!status && actorText.Value != "");
    }

    private void OnReturn(PauseEventParametrs parametrs)
    {
        if (waiting is not { } next) return;
        // Emptied first, because OpenWithDialog fills it again if the parent is still inactive.
        waiting = null;
        OpenWithDialog(next.Dialog, next.Then);
    }

    protected override void OnCheck() => Require(phoneImage is not null && phoneSpeechImage is not null && actorPanel is not null
        && actorText is not null && dialogText is not null && continueButton is not null && exitButton is not null);
}
