/*
 * Shows the advertised game as a banner or as a card over the whole screen. Each view gets its
 * texts and pictures from its controller for the AppInfo given to Open, and keeps that app for the
 * download button. The card does not build on BaseView: it switches its own canvas and itself
 * calls the controller's OnOpen and OnClose, which stop and resume the game.
 */
namespace Ostrel.Zelkor.Global;

public interface IAdsBannerView : IView
{
    void Open(AppInfo appInfo);
}

public interface IAdsFullScreenView : IView
{
    void Open(AppInfo appInfo, Action closed);
}

[PostResolveDependency]
public sealed class AdsBannerView : BaseView, IAdsBannerView
{
    [Inject] private IAdsBannerController controller = null!;
    [Inject] private IGlobalCanvas globalCanvas = null!;

    private AppInfo? app;

    internal Text title = null!;
    internal Image splash = null!;
    internal Button download = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Banner;

    public override void PostResolved()
    {
        base.PostResolved();
        // Subscribed here and not in Open, which may run many times. The handler reads the field
        // at the click, so it follows the app that was opened last.
        download.Clicked += () => controller.Download(app!);
    }

    public void Open(AppInfo appInfo)
    {
        Open();
        app = appInfo;
        title.Value = controller.GetName(app);
        splash.Picture = controller.GetSplash(app);
        var size = globalCanvas.GetBannerPanelSize(true);
        Object.Get<Element>()!.Width(size.X).Height(size.Y);
    }

    protected override void OnCheck() => Require(title is not null && splash is not null && download is not null);
}

/// <summary>Lies above everything until the player closes it.</summary>
[PostResolveDependency]
public sealed class AdsFullScreenView : Behaviour, IAdsFullScreenView, IPostResolved
{
    [Inject] private IAdsFullScreenController controller = null!;

    private AppInfo? app;
    private Action? closed;

    internal Canvas rootCanvas = null!;
    internal Text title = null!, feedbacks = null!;
    internal Image icon = null!, splash = null!;
    internal Button download = null!, close = null!;

    /// <summary>How much of each star is full, from 0 to 1.</summary>
    internal float[] Stars { get; } = new float[5];

    public void PostResolved()
    {
        download.Clicked += () => controller.Download(app!);
        close.Clicked += Close;
    }

    public void Open(AppInfo appInfo, Action closed)
    {
        (app, this.closed) = (appInfo, closed);
        title.Value = controller.GetName(app);
        feedbacks.Value = controller.GetFeedbacks(app);
        (icon.Picture, splash.Picture) = (controller.GetIcon(app), controller.GetSplash(app));
        // Star i is filled by what the rate has above i, cut to the range from 0 to 1. A rate of
        // 3.7 gives 1, 1, 1, 0.7 and 0.
        for (var i = 0; i < Stars.Length; i++) Stars[i] = Maths.Clamp01(controller.GetRate(app) - i);
        Open();
    }

    /// <summary>
    /// Shows the card with what the other Open has put in. Called alone, it brings back the
    /// previous contents and sets no callback.
    /// </summary>
    public void Open()
    {
        rootCanvas.IsEnabled = true;
        controller.OnOpen();
    }

    public void Close()
    {
        rootCanvas.IsEnabled = false;
        controller.OnClose();
        // The callback is taken out of the field before it runs, so a second Close does not call
        // it again, and the callback itself may open the card anew with another one.
        Interlocked.Exchange(ref closed, null)?.Invoke();
    }

    public IUIController? GetCurrentController() => controller;
    public SceneObject? GetGameObject() => Object;
    public ViewType GetViewType() => ViewType.PopUp;
    public bool IsOverlapFocus() => true;
    public bool IsActive() => rootCanvas.IsEnabled;
    public void OnFocus() { }
    public void OnFocusLost() { }
    public void ResetInputCallers() { }

    protected override void OnCheck()
    {
        Require(rootCanvas is not null && title is not null && feedbacks is not null && icon is not null && splash is not null);
        Require(download is not null && close is not null);
    }
}
