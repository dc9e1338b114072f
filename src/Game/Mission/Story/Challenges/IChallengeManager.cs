using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Now and then dares the player to something that he has just begun to do. One dare at a time.</summary>
public interface IChallengeManager : IBean, IEventController<ChallengeEvent, ChallengeInfo>
{
    /// <param name="challenge">The last one, if none is running.</param>
    bool HasActiveChallenge([NotNullWhen(true)] out Challenge? challenge);
}

public abstract class ChallengeEvent : BaseEvent;

public class ChallengeStartEvent : ChallengeEvent;

/// <summary>Every frame while it runs.</summary>
public class ChallengeChangeEvent : ChallengeEvent;

/// <summary>Met, or out of time.</summary>
public class ChallengeFinishEvent : ChallengeEvent;

/// <param name="InfoMessage">What is to be done, how much of it is left, and for how long.</param>
public readonly record struct ChallengeInfo(string InfoMessage)
{
    /// <summary>What is asked for, without how far it is.</summary>
    public string Deed => InfoMessage.Split(". ")[0];
}

public enum ChallengeStatus
{
    None = 0,
    CanStart = 1,
    Work = 2,

    /// <summary>Met, or out of time.</summary>
    Finish = 3,
}
