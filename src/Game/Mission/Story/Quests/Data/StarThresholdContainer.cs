namespace Ostrel.Zelkor.Mission;

/// <summary>Which score earns which star, and what the stars pay.</summary>
public sealed class StarThresholdContainer
{
    public static readonly RewardContainer EmptyThreshold = new();

    /// <summary>One for each star, in ascending order.</summary>
    internal Threshold[] thresholds = [];

    public int MaxStars => thresholds.Length;

    public int GetStars(int score)
    {
        var stars = 0;
        while (stars < thresholds.Length && thresholds[stars].Score <= score) stars++;
        return stars;
    }

    /// <param name="stars">The number of the star, from 1.</param>
    /// <param name="main">Whether the star is reached for the first time.</param>
    public RewardContainer GetStarReward(int stars, bool main)
    {
        if (stars < 1 || thresholds.Length == 0) return EmptyThreshold;
        var threshold = thresholds[Math.Min(stars, thresholds.Length) - 1];
        return main ? threshold.MainRewards : threshold.RepeatedRewards;
    }

    /// <summary>The rewards of all stars up to this one, with the first-time reward for stars above the best so far. Equal things are added up.</summary>
    public RewardContainer CalculateReward(int stars, int bestStars)
    {
        var sum = new RewardContainer();
        for (var star = 1; star <= stars; star++)
        {
            var reward = GetStarReward(star, main: bestStars < star);
            sum.RewardExp += reward.RewardExp;
            foreach (var line in reward.Rewards)
            {
                if (sum.Rewards.Find(known => known.RewardName == line.RewardName) is { } known) known.Count += line.Count;
                else sum.Rewards.Add(new() { RewardName = line.RewardName, Count = line.Count });
            }
        }
        return sum;
    }

    public readonly record struct Threshold(int Score, RewardContainer MainRewards, RewardContainer RepeatedRewards);
}
