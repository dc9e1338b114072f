namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IMenuToolbarView), typeof(IMenuToolbarController), typeof(IMainUIView), typeof(IMainUIController),
    typeof(ISoundManager), typeof(IAdsManager))]
public sealed class GlobalCanvas : Behaviour, IGlobalCanvas, IPostResolved
{
    private const float PercentageOfBannerSize = 20;
    private static readonly Vector2 standardBanner = new(320, 50);

    internal Canvas canvasComponent = null!;

    /// <summary>Along the lower edge of the screen.</summary>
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

    private bool panelsScaled;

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
        adsManager.ToggleBanner(type != GlobalView.Shop);
    }

    public void CloseGlobalView()
    {
        canvasComponent.IsEnabled = false;
        menuToolbarView.Close();
        panelManager.GetCurrentOpenedContentView()?.Close();
        adsManager.ToggleBanner(false);
    }

    /// <summary>The size of the banner in units of the canvas; zero while it is hidden.</summary>
    public Vector2 GetBannerPanelSize(bool showBanner) =>
        showBanner ? canvasComponent.Size * standardBanner / canvasComponent.Screen : Vector2.Zero;

    public void CalculateSizeForBanner(bool showBanner)
    {
        bannerPanel.Size = GetBannerPanelSize(showBanner);
        if (panelsScaled || !showBanner) return;
        panelsScaled = true;
        ScalePanels();
    }

    protected override void OnCheck() => Require(canvasComponent is not null && bannerPanel is not null);

    private void ScalePanels()
    {
        var limit = bannerPanel.Pixels.Max.Y * (1 + PercentageOfBannerSize / 100);
        foreach (var panel in panelsForScale)
        {
            var overlap = limit - panel.Pixels.Min.Y;
            if (overlap > 0) panel.OffsetMin = panel.OffsetMin with { Y = overlap / canvasComponent.ScaleFactor };
        }
    }
}
