namespace Ostrel.Zelkor.Mission;

/// <summary>Teaches the player the game step by step.</summary>
public interface ITutorialManager : IBean, IEventController<TutorialScenarioEndEvent, TutorialEventParametrs>
{
    /// <summary>Called once by each agent. Two agents with the same key are an error.</summary>
    void TutorialAgentResolved(BaseTutorialAgent agent);

    /// <summary>The player has done what the agent waits for.</summary>
    void TutorialAgentProcessed(BaseTutorialAgent agent);

    /// <summary>Goes on with a step that waits for this call.</summary>
    void SideRelease();

    /// <summary>Begins the lessons that wait for a quest anew, with the next <see cref="SideRelease"/>.</summary>
    void BackToStart();
    void TutorialAgentFocus(BaseTutorialAgent agent);
    void TutorialAgentFocusLost(BaseTutorialAgent agent);

    /// <summary>Ends all lessons for this run of the game.</summary>
    void SkipTutorial();

    /// <summary>Whether a step is on the screen.</summary>
    bool IsTutorialShowing();

    /// <summary>Whether a scenario is running, or about to on a first start.</summary>
    bool IsTutorialActive();

    /// <summary>Ends the first lesson and takes the player into the open city.</summary>
    void SkipGameTutorial();

    /// <summary>Raised when the player has chosen to skip the first lesson, just before the city opens.</summary>
    event Action? GameTutorialSkipped;
    void RunCustomScenario(string scenarioName);

    /// <summary>Whether the current step is the last of its scenario. Also true if none is running.</summary>
    bool IsFinalScenarioElement();
}

/// <summary>A scenario has ended, or was cut short.</summary>
public class TutorialScenarioEndEvent : BaseEvent;

public readonly record struct TutorialEventParametrs;
