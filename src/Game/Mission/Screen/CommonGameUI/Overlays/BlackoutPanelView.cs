namespace Ostrel.Zelkor.Mission;

/// <summary>Covers the screen in black. The back key does not end that: it opens the menu, as at any other time in the game.</summary>
[PostResolveDependency]
public sealed class BlackoutPanelView : BaseView, IBlackoutPanelView, IBackButtonListener
{
    internal Text mainText = null!, reasonText = null!;

    /// <summary>Holds both texts.</summary>
    internal Element words = null!;
    internal Element blinkPanelImg = null!;

    [Inject] private ICommonGameView commonGameView = null!;

    private float blackoutTime, blackoutSpeed, startBlackoutTime, shown;
    private bool needBlackout;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;

    public void MakeScreenDark(float duration, string message, float speed)
    {
        Open();
        (needBlackout, blackoutTime, blackoutSpeed, startBlackoutTime) = (true, duration, speed, Time.Now);
        var lines = message.Split('\n', 2);
        (mainText.Value, reasonText.Value) = (lines[0], lines.Length > 1 ? lines[1] : "");
        Show(0);
    }

    public void BackButtonClicked(bool isSceneContext) => commonGameView.OnPause();

    protected override void OnCheck() => Require(mainText is not null && reasonText is not null && words is not null && blinkPanelImg is not null);

    protected override void OnFrame()
    {
        if (!needBlackout) return;
        if (Time.Now - startBlackoutTime < blackoutTime)
        {
            Show(shown + (1 - shown) * Maths.PerFrame(blackoutSpeed, Time.Delta));
            return;
        }
        needBlackout = false;
        Show(0);
        Close();
    }

    /// <summary>The texts begin at twice their size and shrink.</summary>
    private void Show(float share)
    {
        shown = share;
        blinkPanelImg.Opacity(share);
        words.Opacity(share);
        words.Transform.LocalScale = new(2 - share);
    }
}
