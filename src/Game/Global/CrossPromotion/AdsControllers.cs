/*
 * Feeds the banner and the full-screen card that advertise another game. The controllers keep no
 * app of their own: each call takes the AppInfo to read from, and Download hands its package name
 * to the ads manager, which opens the shop. The full-screen one also pauses the game in OnOpen and
 * resumes it in OnClose, so the two calls have to come in pairs.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

public interface IAdsBannerController : IUIController
{
    string GetName(AppInfo appInfo);
    Picture? GetSplash(AppInfo appInfo);

    /// <summary>Opens the page of this game in the shop.</summary>
    void Download(AppInfo appInfo);
}

public interface IAdsFullScreenController : IUIController
{
    string GetName(AppInfo appInfo);
    Picture? GetSplash(AppInfo appInfo);
    Picture? GetIcon(AppInfo appInfo);
    string GetFeedbacks(AppInfo appInfo);

    /// <summary>In stars.</summary>
    float GetRate(AppInfo appInfo);

    /// <summary>Opens the page of this game in the shop.</summary>
    void Download(AppInfo appInfo);
}

[PostResolveDependency]
public sealed class AdsBannerController : BaseUIController, IAdsBannerController
{
    [Inject] private IOstrelAdsManager ostrelAdsManager = null!;

    public string GetName(AppInfo appInfo) => appInfo.name;
    public Picture? GetSplash(AppInfo appInfo) => appInfo.bannerSplash;
    public void Download(AppInfo appInfo) => ostrelAdsManager.GoToStore(appInfo.packageName);
}

/// <summary>Stops the game as long as the card lies over it.</summary>
[PostResolveDependency]
public sealed class AdsFullScreenController : BaseUIController, IAdsFullScreenController, ITimeScaleChanger
{
    [Inject] private IOstrelAdsManager ostrelAdsManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    public string GetName(AppInfo appInfo) => appInfo.name;
    public Picture? GetSplash(AppInfo appInfo) => appInfo.fullScreenSplash;
    public Picture? GetIcon(AppInfo appInfo) => appInfo.icon;
    /// <summary>
    /// Plain digits without group separators: 12500 becomes "12500".
    /// </summary>
    public string GetFeedbacks(AppInfo appInfo) => appInfo.feedbackCount.ToString(CultureInfo.InvariantCulture);
    /// <summary>
    /// Passed on unrounded, since the view fills its stars by fractions.
    /// </summary>
    public float GetRate(AppInfo appInfo) => appInfo.rate;
    public void Download(AppInfo appInfo) => ostrelAdsManager.GoToStore(appInfo.packageName);

    public override void OnOpen()
    {
        base.OnOpen();
        // The controller names itself as the one who asks for the pause; OnClose passes the same
        // object to end it.
        timeScaleManager.Pause(this);
    }

    public override void OnClose()
    {
        base.OnClose();
        timeScaleManager.Resume(this);
    }
}
