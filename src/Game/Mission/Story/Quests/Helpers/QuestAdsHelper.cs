namespace Ostrel.Zelkor.Mission;

/// <summary>Shows an advertisement before a quest, if there is one.</summary>
public sealed class QuestAdsHelper : Helper
{
    private bool adsWasShowed;

    /// <param name="force">Shows one even if another was shown already.</param>
    public void ShowInterstitial(bool force)
    {
        if (adsWasShowed && !force || !QuestReferences.AdsManagerInstance.IsInterstitialReady()) return;
        QuestReferences.AdsManagerInstance.ShowInterstitial();
        adsWasShowed = true;
    }

    public override void ResetHelper() => adsWasShowed = false;
}
