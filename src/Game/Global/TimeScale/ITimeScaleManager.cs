namespace Ostrel.Zelkor.Global;

/// <summary>Owns the speed of game time. Time runs normally again when nobody stops or slows it any more.</summary>
public interface ITimeScaleManager : IBean
{
    void Pause(ITimeScaleChanger changer);
    void Resume(ITimeScaleChanger changer);

    /// <summary>Slow motion. Every call needs a <see cref="Resume"/> of its own.</summary>
    void ReduceTimeScale(ITimeScaleChanger changer);
    bool IsPause();
}

/// <summary>Can stop or slow time.</summary>
public interface ITimeScaleChanger;
