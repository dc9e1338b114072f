using System.Buffers.Text;
using System.Diagnostics;
using System.Runtime;
using Microsoft.Win32.SafeHandles;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// Measures what this thread takes for something, waiting for files and other threads included. Two things do not count:
/// compiling, for the program comes compiled, and, where the system tells it, standing in line for a core on a busy machine.
/// </summary>
internal sealed class OwnTime : IDisposable
{
    private const string Queue = "/proc/thread-self/schedstat";

    private readonly SafeFileHandle? queue = File.Exists(Queue) ? File.OpenHandle(Queue) : null;
    private long start;
    private TimeSpan before;

    public void Start() => (before, start) = (Lost, Stopwatch.GetTimestamp());

    public TimeSpan Stop() => Stopwatch.GetElapsedTime(start) - (Lost - before);

    public void Dispose() => queue?.Dispose();

    private TimeSpan Lost => InLine + JitInfo.GetCompilationTime(currentThread: true);

    /// <summary>The second number there, in nanoseconds.</summary>
    private TimeSpan InLine
    {
        get
        {
            if (queue is null) return default;
            Span<byte> text = stackalloc byte[100];
            text = text[..RandomAccess.Read(queue, text, 0)];
            return Utf8Parser.TryParse(text[(text.IndexOf((byte)' ') + 1)..], out long nanoseconds, out _) ? TimeSpan.FromTicks(nanoseconds / 100) : default;
        }
    }
}
