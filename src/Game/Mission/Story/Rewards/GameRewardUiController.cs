namespace Ostrel.Zelkor.Mission;

/// <summary>Stops the game while the player looks at what he has got.</summary>
public sealed class GameRewardUiController : BaseUIController, IGameRewardUIController, ITimeScaleChanger, ISoundPauseChanger
{
    private const int RewardBeforeRate = 3;

    /// <summary>Seconds that the game must have been running before the player is asked how he likes it.</summary>
    internal float acquaintance = 3600;

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IRateUsView rateUsView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private IReadOnlyList<QuestReward>? rewards;

    public override void OnOpen()
    {
        base.OnOpen();
        timeScaleManager.Pause(this);
        soundManager.SetPause(this, true);
        soundManager.PlayOneShotUI("News/Reward");
        commonGameView.Close();
        rewards = null;
        gameRewardView.ToggleAdsButton(false);
    }

    public override void OnClose()
    {
        base.OnClose();
        commonGameView.Open();
        timeScaleManager.Resume(this);
        soundManager.SetPause(this, false);
        var count = preferenceManager.LoadValue(RateKeyContainer.RewardCount, 0) + 1;
        preferenceManager.SaveValue(RateKeyContainer.RewardCount, count);
        // The player is not asked during a quest, or when he has just begun to play.
        if (count >= RewardBeforeRate && Time.UnscaledNow > acquaintance && !questManager.HasQuest()
            && preferenceManager.LoadValue(RateKeyContainer.NeedShowRateUs, true)) rateUsView.Open();
    }

    public void SetRewardForDouble(IReadOnlyList<QuestReward> rewardsForDouble)
    {
        rewards = rewardsForDouble;
        gameRewardView.ToggleAdsButton(adsManager.IsRewardReady());
    }

    public void DoubleRewardClick()
    {
        gameRewardView.ToggleAdsButton(false);
        if (rewards is not { } shown || !adsManager.IsRewardReady()) return;
        gameplayTrackingManager.TrackEvent(TrackingId.AdsDoubleReward, 1);
        adsManager.RunRewardAds(result =>
        {
            // Another reward may be on the screen by now.
            if (result != AdsResult.Finished || rewards != shown) return;
            gameRewardView.DoubleCurrentReward();
            rewardManager.GiveReward(shown);
        });
    }
}
