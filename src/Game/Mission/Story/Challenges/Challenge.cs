namespace Ostrel.Zelkor.Mission;

/// <summary>Something that the player may be dared to do. Its settings are authored; its counters begin anew with every mission.</summary>
public abstract class Challenge
{
    public abstract float StartProbability { get; }

    protected bool IsActivate { get; private set; }
    protected ILocalizationManager LocalizationManager { get; private set; } = null!;

    public virtual void Init(IChallengeContext context) => (IsActivate, LocalizationManager) = (false, context.LocalizationManager);

    /// <summary>Judges what has happened since the last call. Called every frame while the challenge runs.</summary>
    public virtual ChallengeStatus ProcessData() => IsActivate ? ChallengeStatus.Finish : ChallengeStatus.CanStart;

    /// <summary>Called right after <see cref="ProcessData"/> has said that the challenge can start.</summary>
    public virtual void Start() => IsActivate = true;

    /// <summary>Returns the reward; nothing if the player was too slow.</summary>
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

/// <summary>The player has to do something several times within a time limit. The deeds that started the challenge count already.</summary>
public abstract class CountablePeriodicChallenge : PeriodicChallenge
{
    /// <summary>The count that is asked for is at least the first, and lower than the second unless both are equal.</summary>
    internal int minTargetCount, maxTargetCount;

    /// <summary>Seconds for the task, depending on its size from 0 to 1.</summary>
    internal Curve durationForTargetCurve = null!;

    /// <summary>How good the reward is, depending on a value from 0 to 2. That value is high for a large task and a quick player.</summary>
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

    /// <summary>Counts how many of the new events are of this challenge's kind.</summary>
    protected abstract int CheckNewTargetCount();

    /// <summary>Whether the new events may start the challenge, and how many of them count already.</summary>
    protected virtual bool CheckStart(out int validateCount) => (validateCount = CheckNewTargetCount()) > 0;
}

public readonly record struct ChallengeReward(int Experience, IReadOnlyList<QuestReward> Rewards)
{
    public static readonly ChallengeReward Empty = new(0, []);
}

/// <summary>How many of a thing the player gets, by the reward's factor.</summary>
public readonly record struct RewardCurve(string RewardName, Curve CountCurve);

public sealed class ChallengeRewardGenerator
{
    internal Curve ExperienceCurve = null!;
    internal RewardCurve[] RewardCurves = [];

    public ChallengeReward GetReward(float factor) => new(Count(ExperienceCurve, factor),
        [.. RewardCurves.Select(curve => new QuestReward { RewardName = curve.RewardName, Count = Count(curve.CountCurve, factor) })]);

    private static int Count(Curve curve, float factor) => Math.Max((int)MathF.Floor(curve[factor]), 0);
}
