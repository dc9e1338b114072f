namespace Ostrel.Zelkor.Mission;

/// <summary>What the screen tells of a race, while it runs and after it.</summary>
public interface IRaceResultsUIController : IUIController
{
    /// <summary>Stops the game and shows the table; the action runs when the player has read it.</summary>
    void ShowResults(string text, Action? onContinue);
    void OnContinueClick();
    void ActivateRaceView(bool value);
    void DisplayPlayerPlace(int playerPlace, int racersCount);
    void DisplayRaceTime(DateTime time);

    /// <summary>Counts down, and tells a new place, in large letters.</summary>
    void Announce(string words);
}

public interface IRaceResultsView : IView
{
    void ShowResults(string text);
}
