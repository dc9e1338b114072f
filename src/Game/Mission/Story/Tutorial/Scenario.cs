namespace Ostrel.Zelkor.Mission;

/// <summary>How a step points at what it is about.</summary>
public enum TutorialPointerType
{
    Default = 0,
    ForMove = 100,
    ForFight = 300,
    ForWay = 330,
    ForParachute = 340,
    ForGliding = 350,
    ForShoot = 400,
    ForReload = 450,
    ForDriving = 500,
}

/// <summary>One thing to learn.</summary>
public sealed class TutorialScenarioElement
{
    /// <summary>Of the agent that knows when it has been learnt.</summary>
    public required string UIElementKey { get; init; }
    public TutorialPointerType PointerType { get; init; }
    public required string DescriptionKey { get; init; }

    /// <summary>The lesson goes on when its caller says so.</summary>
    public bool WaitSidedRelease { get; init; }
    public bool PauseGame { get; init; }
}

public abstract class Scenario
{
    public required TutorialScenarioElement[] ScenarioElements { get; init; }
    public bool CanSkipped { get; init; }

    /// <summary>After standing about for long he may leave for the open city.</summary>
    public bool IsGameTutorial { get; init; }

    /// <summary>In this run of the game.</summary>
    public bool IsPassed { get; set; }
}

/// <summary>Begins with a scene.</summary>
public sealed class TutorialScenario : Scenario
{
    public required string ScenarioScene { get; init; }
}

/// <summary>Begins when a quest asks for it.</summary>
public sealed class CustomScenario : Scenario
{
    public required string CustomScenarioType { get; init; }
}
