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
    /// <param name="size">Less than 1 for what must not hide the road.</param>
    void Announce(string words, float size = 1);
}

public interface IRaceResultsView : IView
{
    void ShowResults(string text);

    /// <param name="time">That the player has taken.</param>
    void ShowTime(string time);
}
