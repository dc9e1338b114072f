namespace Ostrel.Zelkor.Global;

/// <summary>Advertises the studio's other games while no advertising network can be reached.</summary>
public interface IOstrelAdsManager : IBean
{
    /// <summary>Opens the shop's page in the player's browser.</summary>
    void GoToStore(string packageName);
    void ToggleBanner(bool show);

    /// <summary>Calls back when the player closes it; not at all when there is nothing to show.</summary>
    void ShowInterstitial(Action closeCallback);
}

/// <summary>A game of the house.</summary>
public sealed class AppInfo
{
    internal string name = "", packageName = "";
    internal int feedbackCount;

    /// <summary>In stars.</summary>
    internal float rate;
    internal Picture? icon, fullScreenSplash, bannerSplash;
}

/// <summary>All games that may be advertised.</summary>
public sealed record OstrelApps(params IReadOnlyList<AppInfo> apps);

public sealed class OstrelAdsManager : Behaviour, IOstrelAdsManager
{
    [Inject] private IAdsFullScreenView fullScreenView = null!;
    [Inject] private IAdsBannerView bannerView = null!;

    internal OstrelApps ostrelApps = new();

    /// <summary>The package of this game, which never advertises itself.</summary>
    internal string packageName = "";

    /// <summary>The address of the shop, with its host.</summary>
    internal string storeAddress = "";

    public void GoToStore(string packageName) => World.Part<App>().Show($"{storeAddress}/store/apps/details?id={Uri.EscapeDataString(packageName)}");

    public void ToggleBanner(bool show)
    {
        if (show && GetRandomApp() is { } app) bannerView.Open(app);
        else if (bannerView.IsActive()) bannerView.Close();
    }

    public void ShowInterstitial(Action closeCallback)
    {
        if (GetRandomApp() is { } app) fullScreenView.Open(app, closeCallback);
    }

    protected override void OnCheck() => Require(RequestManager.IsSafe(storeAddress));

    private AppInfo? GetRandomApp()
    {
        var others = ostrelApps.apps.Where(app => app.packageName != packageName).ToArray();
        if (others.Length > 0) return others[World.Random.Range(0, others.Length)];
        World.Report(new InvalidOperationException("Nothing to show. Add more apps to OstrelApps!"), this);
        return null;
    }
}
