namespace Ostrel.Zelkor.Mission;

/// <summary>How hard a cash machine is to hack, and what it pays.</summary>
public sealed class AtmParameters : IAdditionalActivityParameters
{
    /// <summary>The score, depending on the share of the time that is left.</summary>
    internal Curve score = null!;
    internal AtmScheme scheme = null!;
    internal ActivityRewardContainer rewardContainer = null!;

    /// <summary>In seconds.</summary>
    public float Time { get; init; }

    /// <summary>How far from the line the hand may stray, in units of the panel.</summary>
    public float CriticalDistance { get; init; }

    public IRewardContainer RewardContainer => rewardContainer;

    public int CalculateScore(float timePercent) => (int)MathF.Floor(score[timePercent]);
    public Vector2[] GetScheme(float width, float height, RandomSource random) => scheme.CalculateScheme(width, height, random);
}
