namespace Ostrel.Zelkor.Global;

/// <summary>Owns the speed of game time. It runs normally again when the last who stopped or slowed it has let go.</summary>
public interface ITimeScaleManager : IBean
{
    void Pause(ITimeScaleChanger changer);
    void Resume(ITimeScaleChanger changer);

    /// <summary>Slow motion. Every call needs a <see cref="Resume"/> of its own.</summary>
    void ReduceTimeScale(ITimeScaleChanger changer);
    bool IsPause();
}

/// <summary>Marks whoever stops or slows time.</summary>
public interface ITimeScaleChanger;
