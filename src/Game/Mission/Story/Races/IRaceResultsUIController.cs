namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a race on the screen, and its results.</summary>
public interface IRaceResultsUIController : IUIController
{
    /// <summary>Pauses the game and shows the table. The action runs when the player has closed it.</summary>
    void ShowResults(string text, Action? onContinue);
    void OnContinueClick();
    void ActivateRaceView(bool value);
    void DisplayPlayerPlace(int playerPlace, int racersCount);
    void DisplayRaceTime(DateTime time);

    /// <summary>Shows a number of the countdown, or the player's new rank in the race, in large letters.</summary>
    /// <param name="size">Less than 1 for texts that must not hide the road.</param>
    void Announce(string words, float size = 1);
}

public interface IRaceResultsView : IView
{
    void ShowResults(string text);

    /// <param name="time">The time that the player has taken so far.</param>
    void ShowTime(string time);
}
