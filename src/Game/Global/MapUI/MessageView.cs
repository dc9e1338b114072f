/*
 * Shows a message in a pop-up: OpenWithMessage puts the text through the localization manager and
 * fills the label before it opens the view.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class MessageView : BaseView, IMessageView
{
    internal Text messageText = null!;

    [Inject] private ILocalizationManager localizationManager = null!;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;

    public void OpenWithMessage(string message)
    {
        messageText.Value = localizationManager.Translate(message);
        Open();
    }

    protected override void OnCheck() => Require(messageText is not null);
}
