namespace Ostrel.Zelkor.Global;

/// <summary>Measures the frame rate over windows of 60 frames.</summary>
public sealed class FPSCounter : Behaviour
{
    private const int FrameRange = 60;
    private const int MsInSecond = 1000;

    private readonly List<Fps> testFps = new(100), testSpikeFps = new(100), testDrawdownFps = new(100);
    private readonly float[] frameTimeBuffer = new float[FrameRange];
    private int minAvgFPS, minMinFPS, drawdownMin = 30, intervalCount, frameBufferIndex;
    private float startedTime;

    public bool IsTestStarted { get; private set; }
    public bool IsTestFinished { get; private set; }
    public int SpikesFpsCount => testSpikeFps.Count;
    public float DrawdownResultRatio => (float)testDrawdownFps.Count / testFps.Count;
    public IReadOnlyList<Fps> GetTestFps => testFps;

    /// <param name="intervalCount">How many windows to measure.</param>
    /// <param name="minAvgFPS">Windows with a lower average are drawdowns.</param>
    /// <param name="minMinFPS">Windows in which even a single frame has a lower rate are spikes.</param>
    /// <param name="drawdownMin">Windows with an average below this are spikes as well.</param>
    public void StartCounter(int intervalCount, int minAvgFPS, int minMinFPS, int drawdownMin)
    {
        testFps.Clear();
        testSpikeFps.Clear();
        testDrawdownFps.Clear();
        (this.intervalCount, this.minAvgFPS, this.minMinFPS, this.drawdownMin) = (intervalCount, minAvgFPS, minMinFPS, drawdownMin);
        startedTime = Time.Real;
        (IsTestStarted, IsTestFinished) = (true, false);
    }

    public int GetAverageFPS()
    {
        if (testFps.Count == 0) return 0;
        var sum = 0;
        foreach (var fps in testFps) sum += fps.Avg;
        return sum / testFps.Count;
    }

    protected override void OnFrame()
    {
        frameTimeBuffer[frameBufferIndex] = Time.UnscaledDelta;
        frameBufferIndex = (frameBufferIndex + 1) % FrameRange;
        if (!IsTestStarted) return;
        if (intervalCount < 1) (IsTestStarted, IsTestFinished) = (false, true);
        else if (frameBufferIndex == 0) MeasureWindow();
    }

    private void MeasureWindow()
    {
        intervalCount--;
        var (max, min, sum, time, slow) = (0, int.MaxValue, 0L, 0f, 0f);
        foreach (var duration in frameTimeBuffer)
        {
            // The clock counts whole microseconds, and a frame may take less than one.
            var rate = (int)(1 / MathF.Max(duration, 0.00001f) + 0.01f);
            (max, min, sum) = (Math.Max(max, rate), Math.Min(min, rate), sum + rate);
            (time, slow) = (time + duration, MathF.Max(slow, duration));
        }
        var fps = new Fps(Time.Real - startedTime, max, (int)(sum / FrameRange), min, time / FrameRange * MsInSecond, slow * MsInSecond);
        if (fps.Avg < minAvgFPS && fps.Avg >= drawdownMin) testDrawdownFps.Add(fps);
        if (fps.Min < minMinFPS || fps.Avg < drawdownMin) testSpikeFps.Add(fps);
        testFps.Add(fps);
    }

    /// <summary>One window: frames per second, and milliseconds of the mean and the longest frame.</summary>
    public readonly record struct Fps(float LogTime, int Max, int Avg, int Min, float AvrMs, float SlowMs);
}
