/*
 * Shows the menu's pages on a root canvas and keeps room for the banner. OpenGlobalView opens the
 * toolbar and one page and then enables the canvas; CloseGlobalView disables it and closes the
 * toolbar and the content view that is open. Both also switch the banner, and
 * CalculateSizeForBanner turns its height into free space at the lower edge.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IMenuToolbarView), typeof(IMenuToolbarController), typeof(IMainUIView), typeof(IMainUIController),
    typeof(ISoundManager), typeof(IAdsManager))]
public sealed class GlobalCanvas : Behaviour, IGlobalCanvas, IPostResolved
{
    /// <summary>
    /// A margin in percent on top of the banner's height. It is a float, so dividing it by 100
    /// keeps the fraction.
    /// </summary>
    private const float PercentageOfBannerSize = 20;
    private static readonly Vector2 standardBanner = new(320, 50);

    internal Canvas canvasComponent = null!;

    /// <summary>A strip along the lower edge of the screen.</summary>
    internal Element bannerPanel = null!;

    /// <summary>The panels that must stay clear of the banner.</summary>
    internal Element[] panelsForScale = [];

    [Inject] private IPanelManager panelManager = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IMapView mapView = null!;
    [Inject] private IFreeCurrencyView freeCurrencyView = null!;
    [Inject] private IAdsManager adsManager = null!;

    public void PostResolved()
    {
        if (Object.Parent is not null) throw new InvalidOperationException("Canvas should be root object");
        menuToolbarView.Open();
        mainUIView.Open();
        adsManager.ToggleBanner(true);
    }

    public void OpenGlobalView(GlobalView type)
    {
        menuToolbarView.Open();
        switch (type)
        {
            case GlobalView.Menu: mainUIView.Open(); break;
            case GlobalView.Shop: shopView.Open(); break;
            case GlobalView.Map: mapView.Open(); break;
            case GlobalView.FreeCurrency: freeCurrencyView.Open(FreeCurrencyTab.Gems); break;
        }
        canvasComponent.IsEnabled = true;
        // The shop is the one page that is shown without a banner.
        adsManager.ToggleBanner(type != GlobalView.Shop);
    }

    public void CloseGlobalView()
    {
        canvasComponent.IsEnabled = false;
        menuToolbarView.Close();
        // Asks the panel manager, because the open view need not be the one that OpenGlobalView
        // opened. If there is none, nothing is closed.
        panelManager.GetCurrentOpenedContentView()?.Close();
        adsManager.ToggleBanner(false);
    }

    /// <summary>The size of the banner in units of the canvas; zero while it is hidden.</summary>
    public Vector2 GetBannerPanelSize(bool showBanner) => showBanner ? standardBanner : Vector2.Zero;

    public void CalculateSizeForBanner(bool showBanner)
    {
        // A shown banner gives 50 * (1 + 20 / 100) = 60. A hidden one gives 0, which hands the
        // strip back to the panels.
        var height = GetBannerPanelSize(showBanner).Y * (1 + PercentageOfBannerSize / 100);
        bannerPanel.Size = bannerPanel.Size with { Y = height };
        foreach (var panel in panelsForScale) panel.OffsetMin = panel.OffsetMin with { Y = height };
    }

    protected override void OnCheck() => Require(canvasComponent is not null && bannerPanel is not null);
}
