using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Now and then dares the player to go on with something that he has just begun to do. There is one challenge at a time.</summary>
public interface IChallengeManager : IBean, IEventController<ChallengeEvent, ChallengeInfo>
{
    /// <param name="challenge">The running challenge, or else the last one.</param>
    bool HasActiveChallenge([NotNullWhen(true)] out Challenge? challenge);
}

public abstract class ChallengeEvent : BaseEvent;

public class ChallengeStartEvent : ChallengeEvent;

/// <summary>Raised every frame while a challenge runs.</summary>
public class ChallengeChangeEvent : ChallengeEvent;

/// <summary>The challenge was met, or its time is over.</summary>
public class ChallengeFinishEvent : ChallengeEvent;

/// <param name="InfoMessage">What is to be done, how much of it is left, and for how long.</param>
public readonly record struct ChallengeInfo(string InfoMessage)
{
    /// <summary>The first sentence: what is asked for, without what is left of it.</summary>
    public string Deed => InfoMessage.Split(". ")[0];
}

public enum ChallengeStatus
{
    None = 0,
    CanStart = 1,
    Work = 2,

    /// <summary>The challenge was met, or its time is over.</summary>
    Finish = 3,
}
