/*
 * Collects the rate of each frame and, once per interval, writes the mean in red below 10, yellow
 * below 30 and else green.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Writes the frame rate onto the text beside it, for developers.</summary>
public sealed class FrameRateLabel : Behaviour
{
    internal float interval = 0.5f;

    private Text text = null!;
    private float sum, left;
    private int frames;

    protected override void OnStart()
    {
        text = Need<Text>();
        text.Value = "Gathering data...";
        left = interval;
    }

    protected override void OnFrame()
    {
        if (Time.UnscaledDelta <= 0) return;
        left -= Time.UnscaledDelta;
        sum += 1 / Time.UnscaledDelta;
        frames++;
        if (left > 0) return;
        // This is the mean of the rates, not frames over time: 0.01 and 0.03 seconds give about
        // 66.7, not 50.
        var fps = sum / frames;
        text.Write($"<color={(fps < 10 ? "#ff0000ff" : fps < 30 ? "#ffFF00ff" : "#00FF00ff")}>{fps:F2} FPS</color> ");
        (left, sum, frames) = (interval, 0, 0);
    }
}
