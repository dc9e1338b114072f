/*
 * Picks one reward and keeps it until UpdateReward is called. The setters and ProcessingScore only
 * store the numbers for that choice, so they must be called before UpdateReward to have an effect
 * on it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The rewards for an activity. They depend on the score, or on how often the player has done it.</summary>
public sealed class ActivityRewardContainer : IRewardContainer
{
    internal bool worksWithScore;
    internal RewardContainers? commonRewards;
    internal StarThresholdContainer starThreshold = new();

    private RewardContainer? currentReward;
    private int repeatCount, stars, bestStarts;

    public bool WorkWithScore() => worksWithScore;
    public void ProcessingScore(int score, out int stars) => stars = this.stars = starThreshold.GetStars(score);

    public void GetRewardContainer(out int rewardExp, out IReadOnlyList<QuestReward> rewards)
    {
        // Only the first request calculates by itself; later ones return the stored reward.
        if (currentReward is null) UpdateReward();
        (rewardExp, rewards) = (currentReward!.RewardExp, currentReward.Rewards);
    }

    public void SetRepeatCount(int value) => repeatCount = value;
    public void SetBestStars(int value) => bestStarts = value;

    /// <summary>
    /// Repeats beyond the list keep earning the last reward: with three entries, counts 0, 1 and 2
    /// take them in turn, and 5 takes the third again.
    /// </summary>
    public void UpdateReward() => currentReward = worksWithScore
        ? starThreshold.CalculateReward(stars, bestStarts)
        : commonRewards is { Count: > 0 } ? commonRewards[Math.Clamp(repeatCount, 0, commonRewards.Count - 1)] : new();
}
