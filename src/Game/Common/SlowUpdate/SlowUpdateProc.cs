namespace Ostrel.Zelkor.Common;

/// <summary>Work that is repeated every few tenths of a second. Its owner ticks it; the first tick fires at once.</summary>
public sealed class SlowUpdateProc(SlowUpdateProc.SlowUpdateDelegate slowUpdate, float updateTime)
{
    private float updateCurrentTime;

    public delegate void SlowUpdateDelegate();

    /// <summary>The time since the countdown was last renewed.</summary>
    public float DeltaTime => UpdateTime - updateCurrentTime;

    /// <summary>The interval. A new one counts from the next firing.</summary>
    public float UpdateTime { get; set; } = updateTime;

    /// <summary>Call it every frame or every step. A negative time means the engine's own.</summary>
    public void ProceedOnFixedUpdate(float deltaTime = -1)
    {
        if (deltaTime < 0) deltaTime = Time.Delta;
        if (updateCurrentTime <= 0)
        {
            slowUpdate();
            updateCurrentTime += UpdateTime;
        }
        updateCurrentTime -= deltaTime;
    }

    /// <summary>Fires now; the next regular firing moves only if the timer is reset.</summary>
    public void CallTick(bool resetTimer)
    {
        slowUpdate();
        if (resetTimer) updateCurrentTime = UpdateTime;
    }
}
