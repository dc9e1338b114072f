using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Ostrel.Engine;

/// <summary>
/// Measures the processor time of this thread. So other programs do not change the result.
/// Compiling does not count, because the released program is already compiled.
/// </summary>
public static partial class CoreTime
{
    private const int OfThread = 3;

    public static TimeSpan Now()
    {
        var compiling = JitInfo.GetCompilationTime(currentThread: true);
        if (!OperatingSystem.IsLinux()) return Stopwatch.GetElapsedTime(0) - compiling;
        _ = GetTime(OfThread, out var time);
        return TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromTicks(time.Nanoseconds / 100) - compiling;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Moment time);

    private readonly record struct Moment(long Seconds, long Nanoseconds);
}
