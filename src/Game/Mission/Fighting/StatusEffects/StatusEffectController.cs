namespace Ostrel.Zelkor.Mission;

/// <summary>Runs one effect on one target and tells the target's owner what it does there.</summary>
public interface IStatusEffectController
{
    int TargetID { get; }
    int OwnerID { get; }

    /// <summary>Whether the effect has run out and waits to be removed.</summary>
    bool IsComplete { get; }

    string GetStatusEffectType();

    /// <summary>Call it when the same effect strikes the target again.</summary>
    void ResetStatusEffect();

    /// <summary>Tells the target's present owner what there is to see.</summary>
    void ShowAgain();

    /// <summary>Call it in every physics step.</summary>
    void FixedUpdateStatusEffect();

    /// <summary>Ends it, whatever the reason. Called once.</summary>
    void RemoveStatusEffect();
}

public abstract class StatusEffectController<TInfo, TStuff>(TInfo info, TStuff stuff, IUniversalDialer universalDialer) : IStatusEffectController
    where TInfo : StatusEffectInfo where TStuff : StatusEffectStuff
{
    public int TargetID => stuff.TargetID;
    public int OwnerID => stuff.OwnerID;
    public bool IsComplete { get; protected set; }

    protected TInfo Info => info;
    protected TStuff Stuff => stuff;

    /// <summary>The manager that shows the effect. For people in a vehicle it is the vehicle's.</summary>
    protected IStatusEffectReceiverManager Receiver => universalDialer.Dial<IStatusEffectReceiverManager>(TargetID, true);

    public string GetStatusEffectType() => info.GetName();
    public abstract void ResetStatusEffect();
    public abstract void FixedUpdateStatusEffect();
    public void ShowAgain() => Receiver.UpdateStatusEffect(stuff);

    public virtual void RemoveStatusEffect()
    {
        IsComplete = true;
        Receiver.RemoveStatusEffect(stuff);
    }
}

/// <summary>An effect that does something at once and then again and again until its time is up.</summary>
public abstract class TickingStatusEffectController<TInfo, TStuff> : StatusEffectController<TInfo, TStuff>
    where TInfo : StatusEffectInfo where TStuff : StatusEffectStuff
{
    private readonly float durationTime;
    private readonly SlowUpdateProc slowStatusUpdateProc;
    private float endTime;

    protected TickingStatusEffectController(TInfo info, TStuff stuff, IUniversalDialer universalDialer, float durationTime, float ticDeltaTime)
        : base(info, stuff, universalDialer)
    {
        this.durationTime = durationTime;
        endTime = Time.Now + durationTime;
        slowStatusUpdateProc = new SlowUpdateProc(Tick, ticDeltaTime);
    }

    public override void ResetStatusEffect() => (endTime, IsComplete) = (Time.Now + durationTime, false);

    public override void FixedUpdateStatusEffect()
    {
        slowStatusUpdateProc.ProceedOnFixedUpdate();
        if (Time.Now >= endTime) IsComplete = true;
    }

    protected virtual void Tick() => Receiver.UpdateStatusEffect(Stuff);
}
