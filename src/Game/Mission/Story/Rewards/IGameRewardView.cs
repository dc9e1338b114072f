namespace Ostrel.Zelkor.Mission;

/// <summary>The mission's reward screen: a tile for each thing earned.</summary>
public interface IGameRewardView : IView, IRewardView
{
    /// <summary>Says with the next opening what the reward is for; nothing if that is clear.</summary>
    /// <param name="lastWord">Said if the story is over; the page is then its last.</param>
    void Tell(string deed, string lastWord);

    /// <summary>Everything that can be counted is shown twice as much.</summary>
    void DoubleCurrentReward();
    void ToggleAdsButton(bool show);
}

public interface IGameRewardUIController : IUIController
{
    void DoubleRewardClick();

    /// <summary>These have just been paid and are on the screen; the player may have them once more for watching a video.</summary>
    void SetRewardForDouble(IReadOnlyList<QuestReward> rewardsForDouble);
}
