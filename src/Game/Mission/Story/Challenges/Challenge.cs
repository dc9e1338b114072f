namespace Ostrel.Zelkor.Mission;

/// <summary>Something the player may be dared to do. Its settings are authored; what it knows of a run begins anew with every mission.</summary>
public abstract class Challenge
{
    public abstract float StartProbability { get; }

    protected bool IsActivate { get; private set; }
    protected ILocalizationManager LocalizationManager { get; private set; } = null!;

    public virtual void Init(IChallengeContext context) => (IsActivate, LocalizationManager) = (false, context.LocalizationManager);

    /// <summary>Judges what has happened. While it runs, every frame.</summary>
    public virtual ChallengeStatus ProcessData() => IsActivate ? ChallengeStatus.Finish : ChallengeStatus.CanStart;

    /// <summary>Right after it said that it can.</summary>
    public virtual void Start() => IsActivate = true;

    /// <summary>What the player has earned: nothing if he was too slow.</summary>
    public virtual ChallengeReward Finish()
    {
        IsActivate = false;
        return ChallengeReward.Empty;
    }

    public abstract ChallengeInfo GetInfo();
}

/// <summary>Rests for a while after each time.</summary>
public abstract class PeriodicChallenge : Challenge
{
    internal float startProbability = 0.5f;

    /// <summary>Seconds of rest.</summary>
    internal float occurrencePeriod = 30;

    private float nextValidateTime;

    public override float StartProbability => startProbability;

    protected bool HasRested => Time.Now > nextValidateTime;

    public override void Init(IChallengeContext context)
    {
        base.Init(context);
        nextValidateTime = Time.Now;
    }

    public override ChallengeStatus ProcessData() => IsActivate ? ChallengeStatus.Finish : HasRested ? ChallengeStatus.CanStart : ChallengeStatus.None;

    public override ChallengeReward Finish()
    {
        nextValidateTime = Time.Now + occurrencePeriod;
        return base.Finish();
    }
}

/// <summary>Do it so many times within so many seconds. What brought it about counts already.</summary>
public abstract class CountablePeriodicChallenge : PeriodicChallenge
{
    /// <summary>The highest one is never asked for, unless both are the same.</summary>
    internal int minTargetCount, maxTargetCount;

    /// <summary>Seconds, by how much is asked for, 0 to 1.</summary>
    internal Curve durationForTargetCurve = null!;

    /// <summary>How good the reward is, by how much was asked for and how quickly it was done, 0 to 2.</summary>
    internal Curve rewardFactorCurve = null!;
    internal ChallengeRewardGenerator rewardGenerator = null!;

    private float startTime, duration, targetFactor;

    protected int CurrentCount { get; private set; }
    protected int TargetCount { get; private set; }
    protected int Remaining => Math.Max(TargetCount - CurrentCount, 0);
    protected int SecondsLeft => Math.Max((int)MathF.Ceiling(EndTime - Time.Now), 0);

    private float EndTime => startTime + duration;

    public override void Start()
    {
        base.Start();
        startTime = Time.Now;
        var targetInterval = Math.Max(maxTargetCount - minTargetCount, 0);
        TargetCount = minTargetCount + World.Current.Random.Range(0, targetInterval);
        targetFactor = targetInterval >= 1 ? Maths.Clamp01((float)TargetCount / targetInterval) : 0;
        duration = durationForTargetCurve[targetFactor];
    }

    public override ChallengeStatus ProcessData()
    {
        if (IsActivate)
        {
            CurrentCount += CheckNewTargetCount();
            return Time.Now > EndTime || CurrentCount >= TargetCount ? ChallengeStatus.Finish : ChallengeStatus.Work;
        }
        if (!CheckStart(out var count)) return ChallengeStatus.None;
        CurrentCount = count;
        return HasRested ? ChallengeStatus.CanStart : ChallengeStatus.None;
    }

    public override ChallengeReward Finish()
    {
        base.Finish();
        if (CurrentCount < TargetCount) return ChallengeReward.Empty;
        var elapsed = Maths.Clamp01((Time.Now - startTime) / duration);
        return rewardGenerator.GetReward(rewardFactorCurve[(2 - elapsed) * targetFactor]);
    }

    /// <summary>How much of what has happened counts.</summary>
    protected abstract int CheckNewTargetCount();

    /// <summary>Whether what has happened may begin it, and how much of it counts already.</summary>
    protected virtual bool CheckStart(out int validateCount) => (validateCount = CheckNewTargetCount()) > 0;
}

public readonly record struct ChallengeReward(int Experience, IReadOnlyList<QuestReward> Rewards)
{
    public static readonly ChallengeReward Empty = new(0, []);
}

/// <summary>How many of a thing a good factor brings.</summary>
public readonly record struct RewardCurve(string RewardName, Curve CountCurve);

public sealed class ChallengeRewardGenerator
{
    internal Curve ExperienceCurve = null!;
    internal RewardCurve[] RewardCurves = [];

    public ChallengeReward GetReward(float factor) => new(Count(ExperienceCurve, factor),
        [.. RewardCurves.Select(curve => new QuestReward { RewardName = curve.RewardName, Count = Count(curve.CountCurve, factor) })]);

    private static int Count(Curve curve, float factor) => Math.Max((int)MathF.Floor(curve[factor]), 0);
}
