/*
 * Loads, shows and replaces the banner, the interstitial and the rewarded video of one advertising
 * service. Each kind is a unit that requests its advertisement through LoadNew and notes a failure
 * in isFailedToLoad. Nothing is retried at once: CheckLoadFail has to be called from time to time
 * and reloads the units that failed. Interstitial and video load in advance and again after
 * closing, while the banner loads only when it is switched on.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Keeps one advertisement of each kind at hand.</summary>
internal sealed class AdNetwork
{
    private readonly AdNetworkInterstitial interstitial;
    private readonly AdNetworkRewardVideo reward;

    public AdNetwork(IAdService service, string appId, string bannerId, string interstitialId, string rewardedId, string testDeviceID)
    {
        // Comes first, because the interstitial and the video request their advertisements in
        // their constructors.
        service.Initialize(appId);
        Banner = new(service, bannerId, testDeviceID);
        interstitial = new(service, interstitialId, testDeviceID);
        reward = new(service, rewardedId, testDeviceID);
    }

    public AdNetworkBanner Banner { get; }

    public bool IsInterstitialReady() => interstitial.IsReady;
    public void ShowInterstitial(Action closeCallback) => interstitial.Show(closeCallback);
    public bool IsRewardReady() => reward.IsReady;
    public void RunReward(Action<AdsResult> callback) => reward.Run(callback);

    public void CheckLoadFail()
    {
        Banner.ReloadIfFailed();
        interstitial.ReloadIfFailed();
        reward.ReloadIfFailed();
    }
}

internal abstract class AbstractAdUnit
{
    /// <summary>
    /// Volatile because the service's events may set it on another thread than the one that polls
    /// it. Each LoadNew has to clear it, or every check would load again.
    /// </summary>
    private protected volatile bool isFailedToLoad;

    public void ReloadIfFailed()
    {
        if (isFailedToLoad) LoadNew();
    }

    protected abstract void LoadNew();
}

/// <summary>A banner that cannot be loaded is requested again later, together with the others. Trying at once could repeat the failure endlessly.</summary>
internal sealed class AdNetworkBanner(IAdService service, string unitId, string testDeviceID) : AbstractAdUnit
{
    private IAd? view;
    private bool isBannerActive;

    public void Toggle(bool show)
    {
        if (show == isBannerActive) return;
        isBannerActive = show;
        if (show) LoadNew();
        else Forget();
    }

    protected override void LoadNew()
    {
        // Removes the old view and clears the failure even when the banner is off, so a hidden
        // banner is not requested again.
        Forget();
        if (!isBannerActive) return;
        // The local variable lets the handlers know their own banner after view has moved on to a
        // newer one.
        var banner = view = service.Create(AdKind.Banner, unitId);
        banner.Failed += () => isFailedToLoad = true;
        banner.Loaded += () =>
        {
            // Loading may end after the banner was switched off or replaced. Such a late banner is
            // destroyed instead of appearing on the screen.
            if (banner != view || !isBannerActive) banner.Destroy();
            else banner.Show();
        };
        banner.Load(testDeviceID);
    }

    private void Forget()
    {
        isFailedToLoad = false;
        view?.Destroy();
        view = null;
    }
}

internal sealed class AdNetworkInterstitial : AbstractAdUnit
{
    private readonly IAdService service;
    private readonly string unitId, testDeviceID;
    private IAd ad = null!;
    private Action? pending;

    public AdNetworkInterstitial(IAdService service, string unitId, string testDeviceID)
    {
        (this.service, this.unitId, this.testDeviceID) = (service, unitId, testDeviceID);
        LoadNew();
    }

    public bool IsReady => ad.IsLoaded;

    public void Show(Action closeCallback)
    {
        // Stored before Show, so that it is in place when the Closed event takes it.
        pending = closeCallback;
        ad.Show();
    }

    protected override void LoadNew()
    {
        isFailedToLoad = false;
        // Each load creates a new advertisement, and its handlers destroy that one, not whichever
        // ad holds by then.
        var next = ad = service.Create(AdKind.Interstitial, unitId);
        next.Failed += () =>
        {
            next.Destroy();
            isFailedToLoad = true;
        };
        next.Closed += () =>
        {
            next.Destroy();
            LoadNew();
            // Taken and cleared in one step, so a repeated Closed event cannot run it twice. The
            // next advertisement is already requested when it runs.
            Interlocked.Exchange(ref pending, null)?.Invoke();
        };
        next.Load(testDeviceID);
    }
}

internal sealed class AdNetworkRewardVideo : AbstractAdUnit
{
    /// <summary>
    /// Unlike the interstitial, one object serves for all loads, so its handlers are attached only
    /// once.
    /// </summary>
    private readonly IAd ad;
    private readonly string testDeviceID;
    private Action<AdsResult>? pending;

    public AdNetworkRewardVideo(IAdService service, string unitId, string testDeviceID)
    {
        this.testDeviceID = testDeviceID;
        ad = service.Create(AdKind.Rewarded, unitId);
        ad.Failed += () => isFailedToLoad = true;
        ad.Rewarded += () => Tell(AdsResult.Finished);
        ad.Closed += () =>
        {
            Tell(AdsResult.Skipped); // unless the reward was earned before
            LoadNew();
        };
        LoadNew();
    }

    public bool IsReady => ad.IsLoaded;

    public void Run(Action<AdsResult> callback)
    {
        pending = callback;
        ad.Show();
    }

    protected override void LoadNew()
    {
        isFailedToLoad = false;
        ad.Load(testDeviceID);
    }

    /// <summary>
    /// The first result wins. After Rewarded has reported Finished, pending is null, and the
    /// Skipped of the Closed event goes nowhere.
    /// </summary>
    private void Tell(AdsResult result) => Interlocked.Exchange(ref pending, null)?.Invoke(result);
}
