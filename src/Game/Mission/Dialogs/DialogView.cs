namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class DialogView : BaseView, IDialogView
{
    internal Element phoneImage = null!, phoneSpeechImage = null!, actorPanel = null!;
    internal Text actorText = null!, dialogText = null!;
    internal Button continueButton = null!, exitButton = null!;

    [Inject] private IDialogUIController dialogUIController = null!;

    private IView? lastOpenedContent;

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
        if (dialog.Replics.Count == 0)
        {
            actionAfterDialog?.Invoke();
            return;
        }
        lastOpenedContent = PanelManager.GetCurrentOpenedContentView();
        base.Open();
        dialogUIController.ShowDialog(dialog, actionAfterDialog);
    }

    public override void Open() =>
        throw new NotSupportedException($"Not allowed to just open DialogView. open = {IsOpened} {lastOpenedContent?.GetType().Name}");

    public override void Close()
    {
        base.Close();
        if (!this.IsAlive || lastOpenedContent is not { } content) return;
        lastOpenedContent = null;
        content.Open();
    }

    public void BreakOff() => dialogUIController.BreakOff();

    public void ShowReplica(string actorName, string replicaText)
    {
        (actorText.Value, dialogText.Value) = (actorName, replicaText);
        actorPanel.Show(actorName != "");
    }

    public void TogglePhoneIcon(bool status)
    {
        phoneImage.Show(status);
        phoneSpeechImage.Show(status);
        actorPanel.Show(!status && actorText.Value != "");
    }

    protected override void OnCheck() => Require(phoneImage is not null && phoneSpeechImage is not null && actorPanel is not null
        && actorText is not null && dialogText is not null && continueButton is not null && exitButton is not null);
}
