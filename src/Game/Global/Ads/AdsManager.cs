/*
 * Decides when advertisements may appear and passes them to the network or, without a connection,
 * to the game's own ones. PostResolved must run before the rest, as it creates the network and
 * reads the pause between rewarded videos. Banners are only requested by ToggleBanner; OnFrame
 * switches them once the request has lasted long enough. Interstitials and videos are held back by
 * the times of the last ones, and a finished video also delays the next interstitial. Results from
 * the network go through the main thread executor before they touch the game.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IRemoteConfigManager))]
public sealed class AdsManager : Behaviour, IAdsManager, IPostResolved
{
    private const float InterstitialShowMinTime = 120;
    private const float DefaultRewardShowMinTime = 120;
    private const float RewardFirstTime = 10;
    private const float FailCheckDeltaTime = 30;
    private const float BannerActivationTime = 0.2f;
    private const float AdditionalTimeForInterstitial = 30;

    [Inject] private IMainThreadExecutor mainThreadExecutor = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private IGlobalCanvas globalCanvas = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IOstrelAdsManager ostrelAdsManager = null!;

    private AdNetwork adNetwork = null!;
    private string rewardedAnalyticId = "", interstitialAnalyticId = "";
    private bool bannerToggled;
    /// <summary>
    /// A negative request time means that no banner is wanted.
    /// </summary>
    private float showBannerRequestTime = -1, interstitialLastTime, lastFailCheckTime;
    /// <summary>
    /// Starts at 10 − 120 = −110, so with the default pause of 120 the first video is allowed once
    /// the clock has passed 10, not 120.
    /// </summary>
    private float rewardLastTime = RewardFirstTime - DefaultRewardShowMinTime, remoteRewardShowTime;

    internal IAdService service = null!;
    internal string adNetworkAppId = "", adNetworkBannerId = "", adNetworkInterstitialId = "", adNetworkRewardedId = "", testDeviceID = "";

    /// <summary>Whether there are banners. A window on a desktop has no room for them.</summary>
    internal bool hasBanners = true;

    public void PostResolved()
    {
        adNetwork = new(service, adNetworkAppId, adNetworkBannerId, adNetworkInterstitialId, adNetworkRewardedId, testDeviceID);
        (rewardedAnalyticId, interstitialAnalyticId) = (MakeIdForAnalytic(adNetworkRewardedId), MakeIdForAnalytic(adNetworkInterstitialId));
        remoteRewardShowTime = remoteConfigManager.GetLongValue(RemoteConfigParameterName.RewardAdsTime);
        // The value −1 stands for a parameter that is not there. Only then is the default used and
        // the listener added that waits for the configuration.
        if (remoteRewardShowTime != -1) return;
        remoteRewardShowTime = DefaultRewardShowMinTime;
        remoteConfigManager.AddListener<OnLoadRemoteConfigEvent>(OnRemoteConfigLoad, EventContextType.Global);
    }

    public void ToggleBanner(bool show)
    {
        // A repeated request keeps its first time and so does not restart the delay. Where banners
        // are switched off, a request still counts while there is no connection.
        if (!show) showBannerRequestTime = -1;
        else if (showBannerRequestTime < 0 && (hasBanners || !service.IsOnline)) showBannerRequestTime = Time.UnscaledNow;
    }

    public bool IsInterstitialReady() => !tutorialManager.IsTutorialActive() && InterstitialWait < 0 && (!service.IsOnline || adNetwork.IsInterstitialReady());

    public void ShowInterstitial()
    {
        // Checks the tutorial and the pause again, so a caller that did not ask
        // IsInterstitialReady cannot get round them.
        if (tutorialManager.IsTutorialActive() || InterstitialWait >= 0) return;
        interstitialLastTime = Time.UnscaledNow;
        if (adNetwork.IsInterstitialReady())
        {
            // The network may report the closing on another thread, so the reaction is moved to
            // the main one.
            adNetwork.ShowInterstitial(() => mainThreadExecutor.Run(OnCloseAd));
            timedAnalyticManager.SendEvent(AnalyticsEventType.AdsFSStart, interstitialAnalyticId);
        }
        else if (!service.IsOnline) ostrelAdsManager.ShowInterstitial(OnCloseAd);
    }

    public bool IsRewardReady() => remoteRewardShowTime < Time.UnscaledNow - rewardLastTime && adNetwork.IsRewardReady();

    public void RunRewardAds(Action<AdsResult>? callback)
    {
        // Returns without calling the callback when no video is ready or the pause is not over.
        if (!IsRewardReady()) return;
        rewardLastTime = Time.UnscaledNow;
        adNetwork.RunReward(result =>
        {
            if (callback is not null)
                mainThreadExecutor.Run(() =>
                {
                    timedAnalyticManager.SendEvent(AnalyticsEventType.AdsRWCallback, rewardedAnalyticId);
                    callback(result);
                });
            // Queued apart from the callback, so the held controls are released and the
            // interstitial is delayed even when the caller passed no callback.
            mainThreadExecutor.Run(() =>
            {
                OnCloseAd();
                CorrectInterstitialShowTime(result);
            });
        });
        timedAnalyticManager.SendEvent(AnalyticsEventType.AdsRWStart, rewardedAnalyticId);
    }

    protected override void OnCheck() => Require(service is not null);

    protected override void OnFrame()
    {
        // A request that is withdrawn within 0.2 never gets here as wanted, so a screen that opens
        // only briefly does not load a banner.
        var wanted = showBannerRequestTime >= 0 && Time.UnscaledNow - showBannerRequestTime > BannerActivationTime;
        if (wanted == bannerToggled) return;
        bannerToggled = wanted;
        // At most one of the two banners is switched on, depending on the connection at this
        // moment. The canvas makes room for either of them.
        adNetwork.Banner.Toggle(wanted && service.IsOnline);
        ostrelAdsManager.ToggleBanner(wanted && !service.IsOnline);
        globalCanvas.CalculateSizeForBanner(wanted);
    }

    protected override void OnStep()
    {
        // Failed advertisements are requested again at most once in 30, which keeps a lasting
        // failure from causing a request at every step.
        if (Time.UnscaledNow < lastFailCheckTime + FailCheckDeltaTime) return;
        adNetwork.CheckLoadFail();
        lastFailCheckTime = Time.UnscaledNow;
    }

    protected override void OnDestroy() => remoteConfigManager.RemoveListener<OnLoadRemoteConfigEvent>(OnRemoteConfigLoad, EventContextType.Global);

    /// <summary>
    /// What is left of the pause, negative once it is over. With the last one at 100, the result is
    /// 70 at 150 and −10 at 230.
    /// </summary>
    private float InterstitialWait => InterstitialShowMinTime - (Time.UnscaledNow - interstitialLastTime);

    /// <summary>
    /// The last four characters, or the whole id if it is no longer than that: "abcd1234" becomes
    /// "1234".
    /// </summary>
    private static string MakeIdForAnalytic(string id) => id.Length > 4 ? id[^4..] : id;

    private void OnRemoteConfigLoad(OnLoadRemoteConfigEventParametrs _)
    {
        // If the parameter is still missing after loading, the default stays in force.
        if (remoteConfigManager.GetLongValue(RemoteConfigParameterName.RewardAdsTime) is not -1 and var seconds) remoteRewardShowTime = seconds;
    }

    /// <summary>Releases the controls that were held when the advertisement covered the screen.</summary>
    private void OnCloseAd() => canvasManager.ResetAllActiveInputCallers();

    /// <summary>Delays the next advertisement, so that no two follow each other closely.</summary>
    private void CorrectInterstitialShowTime(AdsResult result)
    {
        // Raises a remaining pause below 30 to exactly 30: the last time is set to now − 90, and
        // 120 − 90 leaves 30. A remaining pause of 70 stays as it is, and a failed video changes
        // nothing.
        if (result != AdsResult.Failed && InterstitialWait < AdditionalTimeForInterstitial)
            interstitialLastTime = Time.UnscaledNow - (InterstitialShowMinTime - AdditionalTimeForInterstitial);
    }
}

/// <summary>Takes the manager's place in a game without advertisements.</summary>
public sealed class DisabledAdsManager : Behaviour, IAdsManager
{
    public void ToggleBanner(bool show) { }
    public void ShowInterstitial() { }
    public bool IsInterstitialReady() => false;
    /// <summary>
    /// Answers at once, within the call, so a caller that waits for a result can go on.
    /// </summary>
    public void RunRewardAds(Action<AdsResult>? callback) => callback?.Invoke(AdsResult.Failed);
    public bool IsRewardReady() => false;
}
