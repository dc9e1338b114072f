namespace Ostrel.Zelkor.Mission;

/// <summary>The mission's reward screen: a tile for each thing earned.</summary>
public interface IGameRewardView : IView, IRewardView
{
    /// <summary>Sets what the next opening says about the reward: what it is for, or nothing if that is clear.</summary>
    /// <param name="lastWord">Shown on the last page of the story; empty for all others.</param>
    void Tell(string deed, string lastWord);

    /// <summary>Shows twice the amount of everything that can be counted.</summary>
    void DoubleCurrentReward();
    void ToggleAdsButton(bool show);
}

public interface IGameRewardUIController : IUIController
{
    void DoubleRewardClick();

    /// <summary>Sets the rewards that the player may have once more for watching a video. They have been paid and are on the screen.</summary>
    void SetRewardForDouble(IReadOnlyList<QuestReward> rewardsForDouble);
}
