namespace Ostrel.Zelkor.Global;

/// <summary>A streak of light that runs over its element, also while the game is paused.</summary>
public sealed class ShineAnimation : Visual
{
    /// <summary>Where the streak is, from 0 at the left to 1 at the right, over time. The last key's time ends a round.</summary>
    internal Curve animCurve = null!;
    internal float speed = 1, shineWidth = 0.06f, shineEmission = 0.3f;
    internal float corner = 10;

    private float t;

    protected override void OnCheck() => Require(animCurve is not null && animCurve.Last.Time > 0);

    protected override void OnEnable()
    {
        base.OnEnable();
        t = 0;
    }

    protected override void OnFrame()
    {
        t = (t + speed * Time.UnscaledDelta) % animCurve.Last.Time;
        Change();
    }

    protected override void Paint(Pen pen, Area place) => pen.Shine(place, Colour.White.Share(shineEmission), animCurve[t], shineWidth, corner);
}
