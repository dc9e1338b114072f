namespace Ostrel.Zelkor.Global;

/// <summary>
/// Switches between the game and the menu that lies over it. While the menu is up, time and sound stand still and the
/// menu's camera and light are on.
/// </summary>
public interface ICanvasManager : IBean, IEventController<PauseEvent, PauseEventParametrs>
{
    /// <summary>Called once by the canvas of each mission.</summary>
    void SetSceneCanvas(ISceneCanvas sceneCanvas);

    /// <summary>Leaves the menu for the game, and starts a game if none is running.</summary>
    void OpenSceneView();

    /// <summary>Pauses the game, opens a menu and saves everything.</summary>
    void OpenGlobalView(GlobalView type);

    /// <summary>Changes to another menu while one is open.</summary>
    void OpenView(GlobalView type);

    /// <summary>Called once by every panel manager.</summary>
    void PanelManagerResolved(IPanelManager panelManager);

    /// <summary>Releases every on-screen control.</summary>
    void ResetAllActiveInputCallers();

    /// <summary>Called by a panel manager that has opened a content panel.</summary>
    void OnOpenContentPanel();
}

public enum GlobalView
{
    Menu = 0,
    Shop = 1,
    Map = 2,
    FreeCurrency = 3,
}

public abstract class PauseEvent : BaseEvent;

/// <summary>The menu is up.</summary>
public sealed class PauseActivateEvent : PauseEvent;

/// <summary>The game goes on.</summary>
public sealed class PauseDeactivateEvent : PauseEvent;

public readonly record struct PauseEventParametrs;
