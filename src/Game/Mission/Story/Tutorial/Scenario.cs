namespace Ostrel.Zelkor.Mission;

/// <summary>How a step points at the thing that it explains.</summary>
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
    ForKick = 470,
    ForDriving = 500,
}

/// <summary>One thing to learn.</summary>
public sealed class TutorialScenarioElement
{
    /// <summary>The key of the agent that knows when the player has done it.</summary>
    public required string UIElementKey { get; init; }
    public TutorialPointerType PointerType { get; init; }
    public required string DescriptionKey { get; init; }

    /// <summary>Whether the lesson only goes on with <see cref="ITutorialManager.SideRelease"/>.</summary>
    public bool WaitSidedRelease { get; init; }
    public bool PauseGame { get; init; }
}

public abstract class Scenario
{
    public required TutorialScenarioElement[] ScenarioElements { get; init; }
    public bool CanSkipped { get; init; }

    /// <summary>Whether a player who takes long is offered to skip the lesson and go into the open city.</summary>
    public bool IsGameTutorial { get; init; }

    /// <summary>Whether this thing has been taught in this run of the game.</summary>
    public bool IsPassed { get; set; }
}

/// <summary>Begins when a certain scene is loaded.</summary>
public sealed class TutorialScenario : Scenario
{
    public required string ScenarioScene { get; init; }
}

/// <summary>Begins when a quest asks for it.</summary>
public sealed class CustomScenario : Scenario
{
    public required string CustomScenarioType { get; init; }
}
