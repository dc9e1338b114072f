namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class GamblesView : BaseView, IGamblesView
{
    internal readonly Dictionary<GambleType, Button> buttons = [];

    [Inject] private IGamble[] gambles = null!;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public void Open(GambleType left)
    {
        Open();
        buttons[left].TakeFocus();
    }

    internal void Play(GambleType type) => Array.Find(gambles, gamble => gamble.GetGambleType() == type)?.StartGambling();
}
