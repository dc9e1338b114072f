/*
 * Runs the yes/no dialog. Opening or setting a configuration paints both buttons, the image and
 * the message, and stores the two actions in the button objects. A click or the back key runs the
 * stored action and then closes, which clears both actions. One configuration is kept between uses
 * for the standard dialog; a specific one is only painted and leaves it unchanged.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>One of the two answers.</summary>
public sealed class ButtonStaff
{
    public required Button Button;
    public required Text ButtonText;

    /// <summary>Hidden for answers without an icon.</summary>
    public required Pictogram ButtonImage;
    /// <summary>
    /// Set by painting and cleared by closing, so it belongs to the question on screen only.
    /// </summary>
    internal Action? ButtonAction;
}

/// <summary>Shows a question with its answers. The recommended answer has the focus, so that the player sees that the next key press chooses it.</summary>
[PostResolveDependency]
public sealed class YesNoView : BaseView, IYesNoView, IBackButtonListener
{
    internal ButtonStaff firstButtonStaff = null!, secondButtonStaff = null!;
    internal Button closeButton = null!;
    internal Image topImage = null!;
    internal Text messageText = null!;

    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>
    /// A struct that is changed in place, so captions, icons and highlights last from one standard
    /// dialog to the next until a whole configuration replaces them.
    /// </summary>
    private YesNoViewConfig defaultConfig = ConfigCreator.CreateConfig("YES", null, true, "NO", null, false, "ARE YOU SURE?");

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        firstButtonStaff.Button.Clicked += FirstButtonClicked;
        secondButtonStaff.Button.Clicked += SecondButtonClicked;
        // Goes straight to Close, so neither answer's action runs.
        closeButton.Clicked += Close;
    }

    public void OpenWithSpecificConfig(YesNoViewConfig config)
    {
        Open();
        closeButton.Element.Show(config.NeedCloseButton);
        secondButtonStaff.Button.Element.Show(!config.OnlyFirstButton);
        Paint(config);
    }

    public void OpenWithStandardConfig(string message, Action? yesAction, Action? noAction)
    {
        Open();
        closeButton.Element.Show(false);
        // A specific configuration may have hidden this button, so it has to be shown again.
        secondButtonStaff.Button.Element.Show();
        SetConfig(message, yesAction, noAction);
    }

    public void SetConfig(string message, Action? yesAction, Action? noAction)
    {
        // Only the actions and the message are replaced; the rest stays as the last whole
        // configuration left it.
        defaultConfig.FirstButtonConfig.ClickAction = yesAction;
        defaultConfig.SecondButtonConfig.ClickAction = noAction;
        defaultConfig.MessageKey = message;
        Paint(defaultConfig);
    }

    public void SetConfig(YesNoViewConfig config)
    {
        defaultConfig = config;
        Paint(config);
    }

    public void FirstButtonClicked() => Answer(firstButtonStaff);
    public void SecondButtonClicked() => Answer(secondButtonStaff);
    public void BackButtonClicked(bool isSceneContext) => SecondButtonClicked();

    public override void Close()
    {
        base.Close();
        // Drops the references to the callers' delegates, so that a later press cannot repeat an
        // old answer.
        firstButtonStaff.ButtonAction = secondButtonStaff.ButtonAction = null;
    }

    protected override void OnCheck() =>
        Require(firstButtonStaff is not null && secondButtonStaff is not null && closeButton is not null && topImage is not null && messageText is not null);

    private void Answer(ButtonStaff staff)
    {
        // Closing must come second, because it clears the action. It also clears whatever the
        // action itself has painted into this dialog.
        staff.ButtonAction?.Invoke();
        Close();
    }

    private void Paint(in YesNoViewConfig config)
    {
        Paint(firstButtonStaff, config.FirstButtonConfig);
        // Painted even when the button is hidden, because the back key still uses its action.
        Paint(secondButtonStaff, config.SecondButtonConfig);
        topImage.Picture = config.TopImage;
        topImage.Element.Show(config.TopImage is not null);
        messageText.Value = Fill(localizationManager.Translate(config.MessageKey), config.Values);
    }

    private void Paint(ButtonStaff staff, in YesNoViewButtonConfig config)
    {
        staff.ButtonText.Value = localizationManager.Translate(config.ButtonTextKey);
        staff.ButtonAction = config.ClickAction;
        staff.ButtonImage.Element.Show(config.ButtonSprite is not null);
        if (config.ButtonSprite is { } sprite) staff.ButtonImage.Icon = sprite;
        // If both answers are highlighted, the second asks for the focus last.
        if (config.IsHighlight) staff.Button.TakeFocus();
    }

    private static string Fill(string message, object[]? values)
    {
        // Without values the text skips formatting, so braces in it stay as they are. With two
        // values, "{0} for {1}" is filled in, while a text that asks for {2} makes Format throw
        // and is shown unfilled.
        if (values is null or []) return message;
        try { return string.Format(message, values); }
        // A mistake in a translation must not keep the player from answering.
        catch (FormatException) { return message; }
    }
}
