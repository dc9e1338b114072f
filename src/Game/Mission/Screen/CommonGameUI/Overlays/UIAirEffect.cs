/*
 * Cycles a list of pictures through one image for as long as its opacity is above 0. SetAlpha also
 * turns the image on or off, and OnFrame moves to the next picture once the set delay has passed.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Streaks of wind over the whole screen.</summary>
public sealed class UIAirEffect : Behaviour
{
    internal Image image = null!;
    internal List<Picture> sprites = [];

    private int currentIndex;
    private float alpha, animaitonDelay, nextFrameTime;

    public void SetAlpha(float value)
    {
        alpha = Maths.Clamp01(value);
        image.Element.Opacity(alpha);
        image.IsEnabled = alpha > 0;
    }

    public void SetNextFrameDelay(float value) => animaitonDelay = MathF.Max(0, value);

    protected override void OnCheck() => Require(image is not null);

    protected override void OnFrame()
    {
        if (alpha == 0 || Time.Now <= nextFrameTime) return;
        if (sprites.Count == 0)
        {
            SetAlpha(0);
            return;
        }
        image.Picture = sprites[currentIndex % sprites.Count];
        // Wraps at the end: three sprites give 0, 1, 2, 0.
        currentIndex = (currentIndex + 1) % sprites.Count;
        nextFrameTime = Time.Now + animaitonDelay;
    }
}
