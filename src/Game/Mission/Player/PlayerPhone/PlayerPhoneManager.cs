namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lets one call ring at a time, the newest first. During a quest there are no calls; a call that was ringing comes again afterwards. While he drives he
/// misses calls, because they might lead him away from his vehicle.
/// </summary>
[PostResolveDependency]
public sealed class PlayerPhoneManager : Behaviour, IPlayerPhoneManager
{
    /// <summary>A switched-off phone takes no calls.</summary>
    internal bool phoneDisabled;

    /// <summary>Seconds.</summary>
    internal float
        phoneCallingTime = 20, // for which it rings
        phoneRingingPause = 3; // between two rings

    [Inject] private IQuestManager questManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>The newest is the last.</summary>
    private readonly List<IncomingCall> incomingCalls = [];
    private IncomingCall? ringing;
    private float timer = -1, callingTimer, ringingPause;

    private bool HasVehicle => currentActorProcessor.IsCurrentActorHasVehicle(out _);

    public void PickupPhone() => HangUp()?.ConfirmAction?.Invoke();
    public void CancelIncomingCall() => HangUp()?.CancelAction?.Invoke();

    public void AddIncomingCall(IncomingCall call)
    {
        if (phoneDisabled || call.ConfirmAction is null) return;
        incomingCalls.Add(call);
        CheckTimer();
    }

    protected override void OnCheck() => Require(phoneCallingTime > 0 && phoneRingingPause > 0);

    protected override void OnFrame()
    {
        if (phoneDisabled) return;
        if (questManager.HasQuest())
        {
            if (ringing is null) return;
            ringing = null;
            commonGameView.ClosePhonePanel();
            CheckTimer();
        }
        else if (ringing is not null) Ring();
        else if (timer > 0 && (timer -= Time.Delta) <= 0 && incomingCalls.Count > 0)
        {
            (ringing, callingTimer, ringingPause) = (incomingCalls[^1], phoneCallingTime, phoneRingingPause);
            if (HasVehicle) HangUp();
            else commonGameView.OpenPhonePanel(ringing.Icon, ringing.Message);
        }
    }

    private void Ring()
    {
        callingTimer -= Time.Delta;
        ringingPause -= Time.Delta;
        if (ringingPause <= 0)
        {
            soundManager.Play(SoundType.PhoneRinging, 0);
            ringingPause = phoneRingingPause;
        }
        if (callingTimer <= 0 || HasVehicle) HangUp();
    }

    /// <summary>Ends the call that is ringing and returns it.</summary>
    private IncomingCall? HangUp()
    {
        commonGameView.ClosePhonePanel();
        if (ringing is not { } call) return null;
        incomingCalls.Remove(call);
        (ringing, timer) = (null, -1);
        CheckTimer();
        return call;
    }

    private void CheckTimer()
    {
        if (timer <= 0 && incomingCalls.Count > 0) timer = incomingCalls[^1].CallTime;
    }
}
