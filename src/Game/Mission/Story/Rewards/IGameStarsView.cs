namespace Ostrel.Zelkor.Mission;

/// <summary>Shows how well something was done: a score that counts up, and stars that light one by one.</summary>
public interface IGameStarsView : IView
{
    int StarCount { get; }
    void ShowResult(int score);

    /// <summary>Numbers beyond the last star are ignored.</summary>
    void SetActiveResultStar(int starNumber, bool value);
}

/// <summary>Fills the view with stars and score. Open the view first, then say what it shows.</summary>
public interface IGameStarsUIController : IUIController, IEventController<CloseGameStarsViewEvent, GameStarsViewEventParametrs>
{
    int Score { get; set; }
    int ActivateStars { get; set; }
}

/// <summary>The player has closed the view.</summary>
public class CloseGameStarsViewEvent : BaseEvent;

public readonly record struct GameStarsViewEventParametrs;
