/*
 * Runs the treadmill game as a state machine that ProcessUpdate advances by one step per call.
 * BeginGame takes over input, camera and body, StepOn brings the player to the belt, StartRun sets
 * the score and the clocks, and Run rates the taps until the time is up. The input handler only
 * raises momentScore; Run moves it into Score once per ProfitTime. Losing or breaking off goes
 * through FailGame, and Stop returns to None, in which ProcessUpdate does nothing.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lets the player run on the spot, as fast as he taps. The taps are counted every few seconds, and quick ones count more than once. If he is too slow,
/// he is thrown off.
/// </summary>
public sealed class TreadmillActor : AdditionalActivityActor<ITreadmillObject, TreadmillParameters>, ITreadmillActor
{
    /// <summary>How the player gets on to the belt.</summary>
    private const float
        AdditionalPlayerRotateSpeed = 60, // degrees a second
        AdditionalPlayerPositionSpeed = 3, // metres a second
        WalkValue = 0.5f; // the value with which the animation walks and does not run

    private const float BreakForce = 800, FailDamageCoeff = 0.33f;

    /// <summary>How near to his place on the belt the player must be to begin.</summary>
    internal float
        stopChaseDistance = 0.05f, // in metres
        stopChaseRotation = 2; // in degrees

    /// <summary>The movement of the legs, depending on the taps in a second.</summary>
    internal Curve runValueCurve = null!;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private ITreadmillView treadmillView = null!;
    [Inject] private ITreadmillUIController treadmillUIController = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private readonly TreadmillMovementController movementController = new();
    private TreadmillActorState currentState;
    private int momentScore;
    private float nextScoreAdditionTime, lastScoreAdditionTime, checkBreakTime, finishTime, lastScoreAddition;

    private Transform Body => playerPresenter!.GetTransform();

    public override void ProcessUpdate()
    {
        switch (currentState)
        {
            case TreadmillActorState.Enter: StepOn(); break;
            case TreadmillActorState.Begin: StartRun(); break;
            case TreadmillActorState.Progress: Run(); break;
            case TreadmillActorState.End: FinishGame(); break;
        }
    }

    /// <summary>The steps that were run so far are paid.</summary>
    public override void OnQuestRestart()
    {
        // Once the run has begun it ends as a finished one, with the Score so far; taps since the
        // last count are not in it. Before that there is nothing to pay, so the game is broken
        // off.
        if (currentState is TreadmillActorState.Progress or TreadmillActorState.End) FinishGame();
        else FailGame(force: false);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(runValueCurve is not null && stopChaseDistance > 0 && stopChaseRotation > 0);
    }

    protected override void BeginGame()
    {
        base.BeginGame();
        playerPresenter!.ShowWeapon(false);
        movementController.Init(playerPresenter.GetAnimator());
        inputManager.SubscribeToInputEvent(InputType.VerticalMove, InputRunHandler, false);
        inputManager.SubscribeToInputEvent(InputType.MiniGameEnd, InputEndHandler, false);
        cameraManager.SetMode(CameraBehaviourNames.HardControllThirdPersonCameraBehaviourName);
        cameraManager.SetFollowTarget(playerPresenter.GetTransform(), false);
        commonGameView.Close();
        playerPresenter.GetRigidbody()!.IsKinematic = true;
        EnablePlayerColliders(false);
        currentState = TreadmillActorState.Enter;
    }

    protected override void FailGame(bool force)
    {
        // Only a forced failure of a game still going throws him off. End comes first and gets the
        // ragdoll actor; then the current presenter is pushed backwards, and the hit takes 0.33 of
        // the full health, about 99 of 300.
        if (isStopped || !force)
        {
            base.FailGame(force);
            return;
        }
        End(success: false, ragdollPlayerActor);
        ragdollPlayerActor.PlayerExplode(-playerManager.GetCurrentPlayerPresenter().GetTransform().Forward, DamageType.Simple, BreakForce, ForceMode.Impulse);
        playerManager.Hit(new HitParams { OwnerId = playerManager.GetPlayerID(), Damage = playerManager.GetPlayerMaxHP() * FailDamageCoeff });
    }

    protected override void Stop()
    {
        playerPresenter!.ShowWeapon(true);
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalMove, InputRunHandler);
        inputManager.UnsubscribeFromInputEvent(InputType.MiniGameEnd, InputEndHandler);
        treadmillView.Close();
        commonGameView.Open();
        (ActivityObject.Pace, currentState) = (0, TreadmillActorState.None);
        base.Stop();
    }

    private void StepOn()
    {
        var (place, turn) = (ActivityObject.RunPosition, ActivityObject.RunRotation);
        var isThere = Vector3.Distance(Body.Position, place) <= stopChaseDistance;
        // Only the turn about the vertical axis is compared, and the short way round: 359.5 and
        // 0.5 degrees are 1 apart. Both tests use the pose before this frame's move, so an arrival
        // is noticed one frame later.
        var isTurned = MathF.Abs(Maths.DeltaAngle(Maths.ToEuler(Body.Rotation).Y, Maths.ToEuler(turn).Y)) < stopChaseRotation;
        if (!isThere)
        {
            Body.Position = Maths.MoveTowards(Body.Position, place, AdditionalPlayerPositionSpeed * Time.Delta);
            movementController.MoveProcess(WalkValue);
        }
        if (!isTurned) Body.Rotation = Maths.RotateTowards(Body.Rotation, turn, AdditionalPlayerRotateSpeed * Time.Delta);
        if (isThere && isTurned) currentState = TreadmillActorState.Begin;
    }

    /// <summary>
    /// Input is subscribed from BeginGame on, so taps made while stepping on are thrown away here
    /// with momentScore.
    /// </summary>
    private void StartRun()
    {
        (Score, momentScore, lastScoreAddition) = (0, 0, 0);
        Show(Settings.TotalTime, 1);
        treadmillView.Open();
        EnablePlayerColliders(true);
        var now = Time.Now;
        (lastScoreAdditionTime, nextScoreAdditionTime) = (now, now + Settings.ProfitTime);
        (checkBreakTime, finishTime) = (now + Settings.DelayBreakTime, now + Settings.TotalTime);
        currentState = TreadmillActorState.Progress;
    }

    private void Run()
    {
        var now = Time.Now;
        // The rate spans the last full window and the open one, so it does not fall to zero when a
        // window closes. With ProfitTime 2, 8 taps in the last window and 3 in the first second of
        // this one give 11 / 3, about 3.7 a second. At the start there are no earlier taps, yet
        // their window is in the divisor: 4 taps after one second give only 4 / 3. DelayBreakTime
        // covers this slow start.
        var runValue = (lastScoreAddition + momentScore) / (Settings.ProfitTime + now - lastScoreAdditionTime);
        movementController.MoveProcess(ActivityObject.Pace = runValueCurve[runValue]);
        // The divisor is the whole window even while it is open, so the multiplier climbs with the
        // taps: with ProfitTime 2 and a threshold of 3, the seventh tap is the first to exceed it,
        // at 3.5.
        var multiplier = Settings.GetMultiply(momentScore / Settings.ProfitTime);
        if (now > checkBreakTime && !Settings.IsRun(runValue))
        {
            FailGame(force: true);
            return;
        }
        if (now > nextScoreAdditionTime)
        {
            Score += multiplier * momentScore;
            (lastScoreAddition, momentScore) = (momentScore, 0);
            // The new window starts at its planned time and not at now, so late frames do not add
            // up and delay the later counts.
            lastScoreAdditionTime = nextScoreAdditionTime;
            nextScoreAdditionTime += Settings.ProfitTime;
            treadmillUIController.ShowAddition(Settings.GetCeilIndexMultiplay(multiplier));
        }
        Show(finishTime - now, multiplier);
        // This comes after the count, so a window that falls due in the same frame is still paid.
        if (now > finishTime) currentState = TreadmillActorState.End;
    }

    private void Show(float time, int multiplier)
    {
        treadmillUIController.CurrentTime = time;
        treadmillUIController.TotalCoins = Score;
        treadmillUIController.CurrentCoins = momentScore;
        treadmillUIController.MultiplyCoef = multiplier;
    }

    private void InputRunHandler(float value)
    {
        if (value == 1) momentScore++;
    }

    private void InputEndHandler(float value)
    {
        if (value == 1) FailGame(force: false);
    }

    private enum TreadmillActorState
    {
        None = 0,
        Enter = 1,
        Begin = 2,
        Progress = 3,
        End = 4,
    }
}
