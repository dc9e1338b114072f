namespace Ostrel.Zelkor.Mission;

/// <summary>Shows an advertisement before a quest, if there is one.</summary>
public sealed class QuestAdsHelper : Helper
{
    private bool adsWasShowed;

    /// <param name="force">Whether an advertisement is shown even if there was one already.</param>
    public void ShowInterstitial(bool force)
    {
        if (adsWasShowed && !force || !QuestReferences.AdsManagerInstance.IsInterstitialReady()) return;
        QuestReferences.AdsManagerInstance.ShowInterstitial();
        adsWasShowed = true;
    }

    public override void ResetHelper() => adsWasShowed = false;
}
