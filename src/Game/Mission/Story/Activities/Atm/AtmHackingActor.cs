/*
 * Runs the clock of the hacking game and decides how it ends. BeginGame sets up the clock, the
 * line and the cancel input before it opens the view, and ProcessUpdate then checks time, distance
 * and destination in each frame. Running out of time or cancelling fails the game, while reaching
 * the destination sets the score and finishes it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the player hack a cash machine. The game stands still meanwhile, but the time for the hacking runs.</summary>
public sealed class AtmHackingActor : AdditionalActivityActor<IAtmObject, AtmParameters>, IAtmHackingActor, IAppListener
{
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IATMHackingView atmHackingView = null!;
    [Inject] private IATMHackingUIController atmHackingUiController = null!;

    private float currentTime, totalTime;
    private bool applicationPause, freezeEffect;

    public override void ProcessUpdate()
    {
        // Coming back from a pause clears applicationPause but sets freezeEffect, so one more
        // update is skipped before the clock runs again.
        if (applicationPause || freezeEffect)
        {
            freezeEffect = false;
            return;
        }
        // Unscaled, because scaled time does not advance while the game stands still.
        currentTime -= Time.UnscaledDelta;
        if (currentTime < 0)
        {
            FailGame(force: false);
            return;
        }
        atmHackingUiController.SetTime(currentTime);
        // Straying too far resets the scheme but gives no time back.
        if (!atmHackingUiController.CheckDistance()) atmHackingUiController.ResetScheme();
        if (!atmHackingUiController.CheckDestination()) return;
        // The curve is read at the share of time left: 12 of 30 seconds gives 0.4.
        Score += Settings.CalculateScore(currentTime / totalTime);
        FinishGame();
    }

    /// <summary>The first frame after a pause is as long as the pause itself, so its time must not count.</summary>
    public void OnPause(bool isPaused) => (applicationPause, freezeEffect) = (isPaused, !isPaused && applicationPause);

    protected override void BeginGame()
    {
        base.BeginGame();
        // The actor is used again for later games, so flags from an earlier one must not hold up
        // the clock.
        applicationPause = freezeEffect = false;
        currentTime = totalTime = Settings.Time;
        inputManager.SubscribeToInputEvent(InputType.MiniGameEnd, InputEndHandler, false);
        atmHackingUiController.SetTime(currentTime);
        atmHackingUiController.SetCriticalDistance(Settings.CriticalDistance);
        atmHackingUiController.SetScheme(Settings.GetScheme(atmHackingView.Width, atmHackingView.Height, World.Random));
        atmHackingView.Open();
    }

    protected override void Stop()
    {
        inputManager.UnsubscribeFromInputEvent(InputType.MiniGameEnd, InputEndHandler);
        atmHackingView.Close();
        base.Stop();
    }

    private void InputEndHandler(float value)
    {
        if (value == 1) FailGame(force: false);
    }
}
