namespace Ostrel.Zelkor.Global;

/// <summary>Decides when advertisements may be shown. Ask whether one is ready before you show it.</summary>
public interface IAdsManager : IBean
{
    void ToggleBanner(bool show);

    /// <summary>Shows an advertisement if the rules allow one now.</summary>
    void ShowInterstitial();
    bool IsInterstitialReady();

    /// <summary>Shows a video that the player chose to watch, and tells on the main thread how it ended. Does nothing if none is ready.</summary>
    void RunRewardAds(Action<AdsResult>? callback);
    bool IsRewardReady();
}

public enum AdsResult
{
    Failed = 0,
    Skipped = 100,
    Finished = 200,
}
