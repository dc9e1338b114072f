namespace Ostrel.Zelkor.Mission;

public interface ITreadmillObject : IAdditionalActivityObject
{
    Vector3 RunPosition { get; }
    Quaternion RunRotation { get; }

    /// <summary>The speed of the belt, in the same measure as the runner's legs.</summary>
    float Pace { set; }
}

/// <summary>Runs on a treadmill.</summary>
public interface ITreadmillActor : IAdditionalActivityActor<ITreadmillObject, TreadmillParameters>;

/// <summary>The place behind a treadmill where the player can begin.</summary>
public sealed class TreadmillObject : ActivityObject, ITreadmillObject
{
    /// <summary>The place on the belt where the player runs.</summary>
    internal Transform runPosition = null!;
    internal TreadmillParameters parameters = null!;

    public Vector3 Position => Transform.Position;
    public Vector3 RunPosition => runPosition.Position;
    public Quaternion RunRotation => runPosition.Rotation;
    public IAdditionalActivityParameters DefaultParameters => parameters;
    public float Pace { get; set; }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(runPosition is not null && parameters is not null);
    }
}

/// <param name="Threshold">Steps a second that must be exceeded.</param>
public readonly record struct MultiplyThreshold(float Threshold, int Multiply);

/// <summary>The length and the pace of a run, and what it pays. Times are in seconds.</summary>
public sealed class TreadmillParameters : IAdditionalActivityParameters
{
    /// <summary>In steps a second. At this pace or below, the player falls off.</summary>
    internal float runThreshold;
    internal MultiplyThreshold[] multiplyThresholds = [];
    internal ActivityRewardContainer rewardContainer = null!;

    /// <summary>Seconds between two counts of the steps.</summary>
    public float ProfitTime { get; init; }
    public float TotalTime { get; init; }

    /// <summary>Seconds at the beginning in which the player cannot fall off.</summary>
    public float DelayBreakTime { get; init; }

    public IRewardContainer RewardContainer => rewardContainer;

    public bool IsRun(float speed) => runThreshold < speed;

    public int GetMultiply(float rate)
    {
        var best = 1;
        foreach (var (threshold, multiply) in multiplyThresholds)
            if (threshold < rate) best = Math.Max(best, multiply);
        return best;
    }

    /// <summary>The number of the highest step that the multiplier has reached, or 0.</summary>
    public int GetCeilIndexMultiplay(int multiplier)
    {
        var best = -1;
        for (var i = 0; i < multiplyThresholds.Length; i++)
            if (multiplyThresholds[i].Multiply <= multiplier && (best < 0 || multiplyThresholds[i].Multiply > multiplyThresholds[best].Multiply)) best = i;
        return best + 1;
    }
}
