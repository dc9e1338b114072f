namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class DialogView : BaseView, IDialogView
{
    private const string PhoneInWaterKey = "PhoneInWater", TalkWaitsKey = "TalkWaits";
    private const string AshoreKey = "Swim ashore. Somebody wants to talk to you.", DownKey = "Come down. Somebody wants to talk to you.",
        GetOutKey = "Get out. Somebody wants to talk to you.";

    /// <summary>Seconds until the player is told why nobody speaks.</summary>
    private const float
        TellsAfter = 1.5f, // the first time
        TellsAgain = 7; // each further time

    internal Element phoneImage = null!, phoneSpeechImage = null!, actorPanel = null!, skipSign = null!, declineSign = null!;

    /// <summary>The name stands in one of two places: callers have theirs beside the phone.</summary>
    internal Text actorText = null!, callerText = null!, dialogText = null!;
    internal Button continueButton = null!, exitButton = null!;

    [Inject] private IDialogUIController dialogUIController = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ITroubleManager troubleManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private IView? lastOpenedContent;

    /// <summary>The conversation that waits, because the player swims, flies, lies on the ground, is in the menu or is under fire.</summary>
    private (CompleteDialog Dialog, Action? Then, float Since)? waiting;
    private float tellsAt;

    /// <summary>Seconds after which people speak to the player although he is still under fire.</summary>
    private const float
        Patience = 12,
        PatienceInFlight = 60; // while the police hunt him, so that he can first shake them off

    public string? HindranceKey => waiting is null ? null
        : troubleManager.IsHunted ? IPoliceManager.HuntedKey
        : troubleManager.IsInWreck ? GetOutKey
        : currentActorProcessor.GetCurrentActor() switch
        {
            ISwimmingPlayerActor => AshoreKey,
            IFlyPlayerActor or IWallClimbPlayerActor or IRopeFlyActor => DownKey,
            _ => null,
        };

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
        if (!HasScreen || !CanListen)
        {
            if (waiting is null) tellsAt = Time.Now + TellsAfter;
            waiting = (dialog, actionAfterDialog, waiting?.Since ?? Time.Now);
            return;
        }
        Begin(dialog, actionAfterDialog);
    }

    private void Begin(CompleteDialog dialog, Action? actionAfterDialog)
    {
        // Nobody talks from his board.
        if (currentActorProcessor.GetCurrentActor() is ISkateBoardPlayerActor rider) rider.SetupDefaultActor();
        skipSign.Show(!dialog.IsOffer);
        declineSign.Show(dialog.IsOffer);
        ComeBack();
        dialogUIController.ShowDialog(dialog, actionAfterDialog);
    }

    public void GoOn()
    {
        if (!HasScreen) return;
        if (waiting is { } next)
        {
            if (!CanListen)
            {
                TellWhy(next.Dialog);
                return;
            }
            waiting = null;
            Begin(next.Dialog, next.Then);
        }
        else if (dialogUIController.IsTalking && !IsOpened) ComeBack();
    }

    private void TellWhy(CompleteDialog dialog)
    {
        if (Time.Now < tellsAt) return;
        var why = currentActorProcessor.GetCurrentActor() is ISwimmingPlayerActor && dialog.Replics[0].SpeakerType == SpeakerType.OnlyPhone ? PhoneInWaterKey
            : !IsQuiet ? TalkWaitsKey : null;
        if (why is null) return;
        tellsAt = Time.Now + TellsAgain;
        commonGameUIController.CreateInGameLocalisationMessage(why, MessageType.Remark, null, 0);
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
        actorPanel.Show(!status && actorText.Value != "");
    }

    private bool HasScreen => Object.Parent is not { IsActiveInHierarchy: false } && !PanelManager.IsUIHidden();

    private bool CanListen => !troubleManager.IsInWreck && (IsQuiet || Time.Now - waiting?.Since > (troubleManager.IsHunted ? PatienceInFlight : Patience))
        && !playerManager.IsUnderWater() && IsSettled;

    private bool IsQuiet => !troubleManager.IsHunted && !troubleManager.IsUnderFire();

    /// <summary>Whether the player stands on his feet or sits at a wheel. Elsewhere, as in the door of a car, he could not be shown.</summary>
    private bool IsSettled => currentActorProcessor.GetCurrentActor() switch
    {
        IDefaultPlayerActor walker => walker.IsOnGround() || playerManager.GetPlayerVelocity().Length() <= 0.1f,
        IGoToCarPlayerActor { IsWalking: true } => true,
        ISkateBoardPlayerActor rider => rider.IsOnGround(),
        var actor => actor?.IsPlayerVehicleDrive() == true,
    };

    private void ComeBack()
    {
        if (PanelManager.GetCurrentOpenedContentView() is { } current && current != this) lastOpenedContent = current;
        base.Open();
    }

    protected override void OnCheck() =>
        Require(phoneImage is not null && phoneSpeechImage is not null && actorPanel is not null && skipSign is not null && declineSign is not null
        && actorText is not null && callerText is not null && dialogText is not null && continueButton is not null && exitButton is not null);
}
