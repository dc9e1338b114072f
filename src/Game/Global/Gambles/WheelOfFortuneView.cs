/*
 * Draws the wheel and moves it through its states, while the manager picks and pays the prize.
 * Open begins in Prepared with a slow idle turn; StartWheel asks the manager, which answers with
 * RunWheel. OnFrame then speeds the wheel up until StopWheel works out the braking distance, and
 * the last braking frame leads to Stopped, where the prize can be claimed. Go makes each change of
 * state. Open must come before ShowStopped and OpenGoToCasinoPanel, because it resets what they
 * set.
 */
namespace Ostrel.Zelkor.Global;

public interface IWheelOfFortuneView : IView
{
    /// <summary>Turns the wheel until the player stops it. It then comes to rest with this cell at the top.</summary>
    void RunWheel(int cell);

    /// <summary>Shows the wheel at rest with this cell at the top. Its prize still waits to be taken.</summary>
    void ShowStopped(int cell);
    void SetItems(WheelItemData[] items);
    void OpenGoToCasinoPanel();

    /// <summary>Shows the time until the player may turn the wheel again; zero if he may do so now.</summary>
    void SetTimer(TimeSpan remaining);
}

public enum WheelState
{
    Prepared = 0,
    Running = 1,
    /// <summary>
    /// Slowing down towards a fixed angle; another call of StopWheel does nothing here.
    /// </summary>
    Breaked = 2,
    Stopped = 3,
}

[PostResolveDependency(typeof(ILocalizationManager))]
public sealed class WheelOfFortuneView : BaseView, IWheelOfFortuneView
{
    public const int CellsCount = 10;

    /// <summary>
    /// A cell spans 36 degrees. An idle turn takes 45 seconds, while full speed passes 15 cells a
    /// second.
    /// </summary>
    private const float CellAngle = 360f / CellsCount, IdleSpeed = 8, MaximumSpeed = 540, SecondsToSpeed = 0.8f, SecondsToStopButton = 1, BrakeSeconds = 3;
    private const string TimerText = "Wheel/Timer";

    internal Button startWheelButton = null!, stopWheelButton = null!, claimRewardButton = null!;
    internal Element startControl = null!, stopControl = null!, claimControl = null!, doubleControl = null!;
    internal Element wheel = null!, onlyOneGamePanel = null!;
    internal Text timer = null!;

    [Inject] private IWheelOfFortuneManager manager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private readonly PauseOfWheel pause = new();
    /// <summary>
    /// Seconds spent in the current state, then the angle where braking began and the degrees to
    /// cover from there.
    /// </summary>
    private float age, from, way;
    private int cell;

    public WheelItemData[] Items { get; private set; } = [];
    public WheelState CurrentState { get; private set; }

    /// <summary>How far the wheel has turned, in degrees clockwise.</summary>
    public float Angle { get; private set; }

    /// <summary>The cell that has won, as soon as it is seen.</summary>
    public int WonCell => CurrentState == WheelState.Stopped ? cell : -1;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open()
    {
        base.Open();
        timeScaleManager.Pause(pause);
        onlyOneGamePanel.Show(false);
        Go(WheelState.Prepared);
    }

    public override void Close()
    {
        // Tested before base.Close, so that a view that is not open does not resume a pause it
        // never began.
        if (this.IsAlive && IsOpened) timeScaleManager.Resume(pause);
        base.Close();
    }

    public void SetItems(WheelItemData[] items) => Items = items;

    public void RunWheel(int cell)
    {
        // Only remembered for now: the cell has no effect on the movement until StopWheel aims at
        // it.
        this.cell = cell;
        Go(WheelState.Running);
    }

    /// <summary>
    /// Half a cell is added to reach the middle of the field: cell 3 rests at 3.5 * 36 = 126
    /// degrees.
    /// </summary>
    public void ShowStopped(int cell)
    {
        (this.cell, Angle) = (cell, (cell + 0.5f) * CellAngle);
        Go(WheelState.Stopped);
    }

    public void OpenGoToCasinoPanel()
    {
        onlyOneGamePanel.Show();
        // Open has just shown this control through Go, so it has to be hidden afterwards.
        startControl.Show(false);
    }

    public void SetTimer(TimeSpan remaining)
    {
        var mustWait = remaining > TimeSpan.Zero;
        // The translation serves as the format string. TotalHours keeps a full day readable as
        // 24:00:00, where Hours would give 0.
        timer.Value = mustWait ? string.Format(System.Globalization.CultureInfo.InvariantCulture, localizationManager.Translate(TimerText),
            $"{(int)remaining.TotalHours}:{remaining.Minutes:d2}:{remaining.Seconds:d2}") : "";
        startWheelButton.IsInteractable = !mustWait;
    }

    /// <summary>
    /// The result can be ignored: if the turn is granted, the manager has called RunWheel,
    /// otherwise the state stays as it was.
    /// </summary>
    internal void StartWheel() => manager.StartWheel();
    internal void ClaimReward() => manager.GetReward(false);
    internal void DoubleReward() => manager.GetReward(true);
    internal void GoToCasinoButtonClick() => manager.TeleportToCasino();

    internal void StopWheel()
    {
        if (CurrentState != WheelState.Running) return;
        from = Angle;
        // A remainder keeps its sign in C#, so this sum lies between 0 and 720, and the next line
        // lifts it to at least one full turn. From 200 degrees to cell 0 (18 degrees): -182 + 360
        // = 178, then 538; 200 + 538 = 738, which is 18 again.
        way = ((cell + 0.5f) * CellAngle - Angle) % 360 + 360;
        if (way < 360) way += 360;
        Go(WheelState.Breaked);
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        // Unscaled time, because Open has paused the game's own time.
        age += Time.UnscaledDelta;
        var passed = (int)(Angle / CellAngle);
        switch (CurrentState)
        {
            case WheelState.Prepared:
                Angle += IdleSpeed * Time.UnscaledDelta;
                break;
            case WheelState.Running:
                Angle += MaximumSpeed * MathF.Min(1, age / SecondsToSpeed) * Time.UnscaledDelta;
                stopWheelButton.IsInteractable = age >= SecondsToStopButton;
                break;
            case WheelState.Breaked:
                // The cube makes the wheel brake hard at first and then creep: after half the time
                // left is 0.5, and 1 - 0.125 = 87.5 % of the way is done. At left = 0 the angle is
                // exactly from + way.
                var left = 1 - MathF.Min(1, age / BrakeSeconds);
                Angle = from + way * (1 - left * left * left);
                if (left > 0) break;
                Go(WheelState.Stopped);
                soundManager.PlayOneShotUI(SoundType.CasinoCoinWin);
                break;
            case WheelState.Stopped:
                // A video may become ready while the prize waits.
                doubleControl.Show(manager.IsRewardReady());
                break;
        }
        // Keeps the angle below 360, on which the sum in StopWheel relies. Braking is not
        // disturbed, since it counts from the stored start.
        Angle %= 360;
        // Ticks when the wheel has entered another cell in this frame, at most once a frame.
        if (CurrentState is WheelState.Running or WheelState.Breaked && (int)(Angle / CellAngle) != passed) soundManager.PlayOneShotUI(SoundType.CasinoSlotBet);
        wheel.Redraw();
    }

    protected override void OnCheck() => Require(startWheelButton is not null && stopWheelButton is not null && claimRewardButton is not null
        && startControl is not null && stopControl is not null && claimControl is not null && doubleControl is not null
        && wheel is not null && onlyOneGamePanel is not null && timer is not null);

    /// <summary>
    /// Age must start again at 0, because the speeding up, the delay of the stop button and the
    /// braking are all measured from the start of a state. The stop button stays off until OnFrame
    /// enables it in Running, so it is visible but dead while the wheel brakes.
    /// </summary>
    private void Go(WheelState state)
    {
        (CurrentState, age) = (state, 0);
        startControl.Show(state == WheelState.Prepared);
        stopControl.Show(state is WheelState.Running or WheelState.Breaked);
        stopWheelButton.IsInteractable = false;
        claimControl.Show(state == WheelState.Stopped);
        doubleControl.Show(false);
    }

    private sealed class PauseOfWheel : ITimeScaleChanger;
}
