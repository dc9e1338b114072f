namespace Ostrel.Zelkor.Global;

/// <summary>
/// Stops and slows game time. If several requests stand, the last one decides. A dialog that opens in slow motion stops time, and when it
/// closes, time is slow again.
/// </summary>
public sealed class TimeScaleManager : Behaviour, ITimeScaleManager, IPostResolved
{
    internal float reduceTimeScale = 0.5f;

    private readonly List<Request> changers = [];
    private bool isPause;

    public void PostResolved()
    {
        isPause = Time.Scale == 0;
        World.Scenes.Unloaded += ForgetGone;
    }

    public void Pause(ITimeScaleChanger changer)
    {
        var known = changers.FindLastIndex(request => request.Changer == changer);
        if (known >= 0) changers.RemoveAt(known);
        changers.Add(new(changer, IsPause: true));
        Settle();
    }

    public void ReduceTimeScale(ITimeScaleChanger changer)
    {
        changers.Add(new(changer, IsPause: false));
        Settle();
    }

    public void Resume(ITimeScaleChanger changer)
    {
        var last = changers.FindLastIndex(request => request.Changer == changer);
        if (last >= 0) changers.RemoveAt(last);
        Settle();
    }

    public bool IsPause() => isPause;

    protected override void OnCheck() => Require(reduceTimeScale > 0);
    protected override void OnDestroy() => World.Scenes.Unloaded -= ForgetGone;

    /// <summary>A requester that went with its scene can no longer let go.</summary>
    private void ForgetGone(Scene scene)
    {
        if (changers.RemoveAll(static request => request.Changer is Component component && !component.IsAlive) > 0) Settle();
    }

    private void Settle()
    {
        var scale = changers.Count == 0 ? 1 : changers[^1].IsPause ? 0 : reduceTimeScale;
        if (Time.Scale != scale) Time.Scale = scale;
        isPause = changers.Exists(static request => request.IsPause);
    }

    private readonly record struct Request(ITimeScaleChanger Changer, bool IsPause);
}
