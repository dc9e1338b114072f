using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ostrel.Engine;

/// <summary>Measures how long each kind of component and engine part takes, and how much memory it allocates.</summary>
/// <param name="clock">Gives the time. By default it is real time.</param>
/// <param name="only">Measures only this kind, because looking at the clock twice for every component takes time itself.</param>
public sealed class CostBook(Func<TimeSpan>? clock = null, Type? only = null)
{
    private readonly Dictionary<Type, Cost> costs = [];
    private readonly Func<TimeSpan> clock = clock ?? (static () => Stopwatch.GetElapsedTime(0));

    /// <summary>The costs, sorted by a value, with the highest one first.</summary>
    public IReadOnlyList<Cost> Dearest(Func<Cost, double> by) => [.. costs.Values.OrderByDescending(by)];

    public void Clear() => costs.Clear();

    internal void Run<T>(T who, Action<T> work) where T : class
    {
        if (only is not null && who.GetType() != only)
        {
            work(who);
            return;
        }
        var (start, before) = (clock(), GC.GetAllocatedBytesForCurrentThread());
        try { work(who); }
        finally
        {
            var (time, bytes) = ((clock() - start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before);
            ref var cost = ref CollectionsMarshal.GetValueRefOrAddDefault(costs, who.GetType(), out _);
            cost = new(who.GetType().Name, cost.Milliseconds + time, cost.Bytes + bytes, Math.Max(cost.Longest, time));
        }
    }

    /// <param name="Longest">The longest single call, in milliseconds.</param>
    public readonly record struct Cost(string Name, double Milliseconds, long Bytes, double Longest);
}
