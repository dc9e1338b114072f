namespace Ostrel.Zelkor.Mission;

/// <summary>Leads the player step by step through what is new.</summary>
public interface ITutorialManager : IBean, IEventController<TutorialScenarioEndEvent, TutorialEventParametrs>
{
    /// <summary>Each agent calls it once. Two with one key are an error.</summary>
    void TutorialAgentResolved(BaseTutorialAgent agent);

    /// <summary>The player has done what the agent waits for.</summary>
    void TutorialAgentProcessed(BaseTutorialAgent agent);

    /// <summary>Lets a step that waits for it go on.</summary>
    void SideRelease();

    /// <summary>All that waits for a quest begins anew with the next release.</summary>
    void BackToStart();
    void TutorialAgentFocus(BaseTutorialAgent agent);
    void TutorialAgentFocusLost(BaseTutorialAgent agent);

    /// <summary>No more lessons in this run.</summary>
    void SkipTutorial();

    /// <summary>Whether a step is on the screen.</summary>
    bool IsTutorialShowing();

    /// <summary>Whether a scenario is running, or about to on a first start.</summary>
    bool IsTutorialActive();

    /// <summary>Out of the first lesson and into the open city.</summary>
    void SkipGameTutorial();

    /// <summary>He has just done that, and the city is about to open.</summary>
    event Action? GameTutorialSkipped;
    void RunCustomScenario(string scenarioName);

    /// <summary>Also true if none is running.</summary>
    bool IsFinalScenarioElement();
}

/// <summary>A scenario has ended, or was cut short.</summary>
public class TutorialScenarioEndEvent : BaseEvent;

public readonly record struct TutorialEventParametrs;
