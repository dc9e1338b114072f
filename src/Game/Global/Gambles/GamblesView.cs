namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class GamblesView : BaseView, IGamblesView, IBackButtonListener
{
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IGamble[] gambles = null!;

    internal readonly Dictionary<GambleType, Button> buttons = [];
    private GambleType? lastGame;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public void BackButtonClicked(bool isSceneContext) => mainUIView.Open();

    /// <summary>Whoever gets up from a table stands before it.</summary>
    public override void Open()
    {
        base.Open();
        if (lastGame is { } game) buttons[game].TakeFocus();
    }

    internal void Play(GambleType type)
    {
        lastGame = type;
        Array.Find(gambles, gamble => gamble.GetGambleType() == type)?.StartGambling();
    }
}
