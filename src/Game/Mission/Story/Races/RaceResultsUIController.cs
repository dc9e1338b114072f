/*
 * Shows place and time during a race, and the table of results after it. ShowResults pauses game
 * and sound and puts the results view in place of the common one. The button of that view calls
 * OnContinueClick, which undoes all this and then runs the caller's action. The time in the table
 * is the text that DisplayRaceTime last stored.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class RaceResultsUIController : BaseUIController, IRaceResultsUIController, ITimeScaleChanger, ISoundPauseChanger
{
    [Inject] private IRaceResultsView raceResultsView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ISoundManager soundManager = null!;

    private Action? continueAction;
    private string time = "";

    public void ShowResults(string text, Action? onContinue)
    {
        continueAction = onContinue;
        timeScaleManager.Pause(this);
        commonGameView.Close();
        raceResultsView.Open();
        raceResultsView.ShowResults(text);
        raceResultsView.ShowTime(time);
        soundManager.SetPause(this, true);
    }

    public void OnContinueClick()
    {
        raceResultsView.Close();
        commonGameView.Open();
        timeScaleManager.Resume(this);
        soundManager.SetPause(this, false);
        var action = continueAction;
        // Cleared before the call, so that an action which shows new results keeps the one it
        // sets, and a second click runs nothing.
        continueAction = null;
        action?.Invoke();
    }

    public void ActivateRaceView(bool value) => commonGameView.ActivateRacePanel(value);
    public void DisplayPlayerPlace(int playerPlace, int racersCount) => commonGameView.DisplayPlayerPlace($"{playerPlace}/{racersCount}");
    public void Announce(string words, float size = 1) => commonGameView.Announce(words, size);
    /// <summary>
    /// Hours are dropped: 65 seconds give 1:05, and 1 hour and 5 seconds give 0:05.
    /// </summary>
    public void DisplayRaceTime(DateTime time) => commonGameView.DisplayRaceTime(this.time = $"{time:m\\:ss}");
}

[PostResolveDependency]
public sealed class RaceResultsView : BaseView, IRaceResultsView
{
    internal Text resultsText = null!, timeText = null!;
    internal Button continueButton = null!;

    [Inject] private IRaceResultsUIController raceResultsUiController = null!;

    private IView? lastOpenedContent;

    public override IUIController GetCurrentController() => raceResultsUiController;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        continueButton.Clicked += raceResultsUiController.OnContinueClick;
    }

    public override void Open()
    {
        // Read before base.Open, because this view is content too and could otherwise remember
        // itself.
        lastOpenedContent = PanelManager.GetCurrentOpenedContentView();
        base.Open();
    }

    public override void Close()
    {
        base.Close();
        if (!this.IsAlive || lastOpenedContent is not { } content) return;
        // Forgotten before it opens, so that closing twice does not bring it back again.
        lastOpenedContent = null;
        content.Open();
    }

    public void ShowResults(string text) => resultsText.Value = text;
    public void ShowTime(string time) => timeText.Value = time;

    protected override void OnCheck() => Require(resultsText is not null && timeText is not null && continueButton is not null);
}
