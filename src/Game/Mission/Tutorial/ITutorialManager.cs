namespace Ostrel.Zelkor.Mission;

/// <summary>Leads the player step by step through what is new.</summary>
public interface ITutorialManager : IBean, IEventController<TutorialScenarioEndEvent, TutorialEventParametrs>
{
    /// <summary>Lets a step that waits for it go on.</summary>
    void SideRelease();
    void SkipTutorial();

    /// <summary>Whether a step is on the screen.</summary>
    bool IsTutorialShowing();

    /// <summary>Whether a scenario is running.</summary>
    bool IsTutorialActive();
    void SkipGameTutorial();
    void RunCustomScenario(string scenarioName);

    /// <summary>Also true if none is running.</summary>
    bool IsFinalScenarioElement();
}

/// <summary>A scenario has ended, or was cut short.</summary>
public class TutorialScenarioEndEvent : BaseEvent;

public readonly record struct TutorialEventParametrs;
