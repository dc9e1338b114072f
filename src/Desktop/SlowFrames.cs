/*
 * Measures the real time between calls of OnFrame and writes a line to the console when it exceeds
 * Limit. The report ranks the costs that the world has gathered together with garbage collection
 * and compiling. OnStart must come first, as it creates the costs and starts the clock.
 */
using System.Diagnostics;
using System.Runtime;

namespace Ostrel.Zelkor.Desktop;

/// <summary>Reports when each scene is loaded, and what took the time in every slow frame.</summary>
internal sealed class SlowFrames : Behaviour
{
    private const int MostNames = 4;

    /// <summary>Frames that take longer than this many seconds are reported.</summary>
    internal required float Limit;

    private long last;
    /// <summary>
    /// Totals at the end of the previous frame. The runtime reports running totals, so a frame's
    /// own share is the difference.
    /// </summary>
    private TimeSpan collecting, compiling;

    protected override void OnStart()
    {
        World.Costs = new();
        World.Scenes.Loaded += scene => Tell($"{scene.Name} is there");
        last = Stopwatch.GetTimestamp();
    }

    protected override void OnFrame()
    {
        var taken = Stopwatch.GetElapsedTime(last);
        last = Stopwatch.GetTimestamp();
        // Compiling is counted for this thread alone; work on other threads does not hold up the
        // frame directly.
        var (collected, compiled) = (GC.GetTotalPauseDuration(), JitInfo.GetCompilationTime(currentThread: true));
        if (taken.TotalSeconds > Limit)
        {
            (string What, double Milliseconds)[] spent =
            [
                .. World.Costs!.Dearest(static cost => cost.Milliseconds).Take(MostNames).Select(static cost => (cost.Name.Split("__")[^1], cost.Milliseconds)),
                ("collecting garbage", (collected - collecting).TotalMilliseconds),
                ("compiling", (compiled - compiling).TotalMilliseconds),
            ];
            var dearest = spent.OrderByDescending(static cost => cost.Milliseconds).Take(MostNames)
                .Select(static cost => $"{cost.What} {cost.Milliseconds:F0}");
            Tell($"a frame of {taken.TotalMilliseconds:F0} ms ({string.Join(", ", dearest)})");
        }
        (collecting, compiling) = (collected, compiled);
        // Cleared after fast frames too, so that a report covers one frame.
        World.Costs!.Clear();
    }

    private static void Tell(string what)
    {
        var running = DateTime.Now - Process.GetCurrentProcess().StartTime;
        Console.WriteLine($"{running.TotalSeconds:F2} s after the start: {what}");
    }
}
