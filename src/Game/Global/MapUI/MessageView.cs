namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class MessageView : BaseView, IMessageView, IBackButtonListener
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

    public void BackButtonClicked(bool isSceneContext) => Close();

    protected override void OnCheck() => Require(messageText is not null);
}
