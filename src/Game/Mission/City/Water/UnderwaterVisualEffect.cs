/*
 * Fades an overlay in or out over one second: a toggle only stores the wanted state and restarts
 * the clock, and the frame step does the blending.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lays the colour of the water over the screen.</summary>
public sealed class UnderwaterVisualEffect : Behaviour, IUnderwaterVisualEffect, IPostResolved
{
    private const float UnderwaterEffectLerpTime = 1;

    /// <summary>
    /// Starts beyond the fade time, so no frame touches the overlay before the first toggle.
    /// </summary>
    private float uwCurrentTime = 2, alpha;
    private bool uwCurrentStatus;

    /// <summary>The colour at its strongest.</summary>
    internal Element underwaterSprite = null!;

    public void PostResolved() => underwaterSprite.Opacity(0).Show(false);

    public void ToggleUnderwaterEffect(bool status)
    {
        if (status == uwCurrentStatus) return;
        (uwCurrentStatus, uwCurrentTime) = (status, 0);
    }

    protected override void OnCheck() => Require(underwaterSprite is not null);

    protected override void OnFrame()
    {
        if (uwCurrentTime >= UnderwaterEffectLerpTime) return;
        uwCurrentTime = MathF.Min(UnderwaterEffectLerpTime, uwCurrentTime + Time.UnscaledDelta);
        // Blends from the last alpha, so a toggle in mid-fade turns back without a jump.
        alpha = Maths.Lerp(alpha, uwCurrentStatus ? 1 : 0, uwCurrentTime);
        underwaterSprite.Opacity(alpha).Show(alpha > 0);
    }
}
