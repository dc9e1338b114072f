/*
 * Runs the result page while game time is paused. Opening it pauses the game, closes the common
 * view and puts out the stars; closing it brings both back and then raises CloseGameStarsViewEvent
 * for the listeners. In between, OnFrame counts the score up and lights stars until litStars
 * reaches activateStar. Opening sets that target to zero, so ActivateStars has to be set
 * afterwards. The timing uses unscaled time, which goes on during the pause.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Counts the score up and lights the stars one by one.</summary>
[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class GameStarsUIController : BaseUIController, IGameStarsUIController, IPostResolved, ITimeScaleChanger
{
    /// <summary>Seconds before each star.</summary>
    internal float activateDelayTime = 0.2f;
    internal float scoreShowTime = 1;

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameStarsView gameStarsView = null!;

    private EventController<CloseGameStarsViewEvent, GameStarsViewEventParametrs> eventController = null!;
    private bool scoreShowing;
    private float nextActivateTime, scoreStartTime;
    private int litStars, activateStar;

    public int Score { get; set; }

    public int ActivateStars
    {
        get => activateStar;
        set
        {
            // Limited to the stars of the view, so with three stars a value of 5 becomes 3. A
            // lower target puts out the surplus at once, the last star first; a higher one is left
            // to OnFrame.
            activateStar = Math.Clamp(value, 0, gameStarsView.StarCount);
            nextActivateTime = Time.UnscaledNow + activateDelayTime;
            while (litStars > activateStar) gameStarsView.SetActiveResultStar(--litStars, false);
        }
    }

    public void PostResolved() => eventController = new(loadSceneManager, autoUnloadSceneEvents: true);

    public void AddListener<TA>(Action<GameStarsViewEventParametrs> action, EventContextType eventContextType) where TA : CloseGameStarsViewEvent =>
        eventController.AddListener<TA>(action, eventContextType);

    public void RemoveListener<TR>(Action<GameStarsViewEventParametrs> action, EventContextType eventContextType) where TR : CloseGameStarsViewEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);

    public override void OnOpen()
    {
        base.OnOpen();
        timeScaleManager.Pause(this);
        commonGameView.Close();
        (scoreShowing, scoreStartTime, litStars, activateStar) = (true, Time.UnscaledNow, 0, 0);
        for (var star = 0; star < gameStarsView.StarCount; star++) gameStarsView.SetActiveResultStar(star, false);
        ShowScore();
    }

    public override void OnClose()
    {
        base.OnClose();
        commonGameView.Open();
        timeScaleManager.Resume(this);
        eventController.RaiseEvent<CloseGameStarsViewEvent>(default);
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        // Lights one star a frame at most, and the wait starts anew after each: with a target set
        // at 10 s and a delay of 0.2 s, they follow just after 10.2 and 10.4 s.
        if (litStars < activateStar && Time.UnscaledNow > nextActivateTime)
        {
            gameStarsView.SetActiveResultStar(litStars++, true);
            nextActivateTime = Time.UnscaledNow + activateDelayTime;
        }
        if (scoreShowing) ShowScore();
    }

    private void ShowScore()
    {
        var share = Maths.Clamp01((Time.UnscaledNow - scoreStartTime) / scoreShowTime);
        scoreShowing = share < 1;
        // Halfway through, a score of 500 shows as 250. The last call writes the exact Score, and
        // a change after that shows only at the next opening.
        gameStarsView.ShowResult(scoreShowing ? (int)MathF.Floor(Score * share) : Score);
    }
}
