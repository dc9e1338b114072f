/*
 * Counts up atomically, so that concurrent callers get different numbers.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class RuntimeGeneratorID : Behaviour, IRuntimeGeneratorID
{
    private const int End = int.MaxValue - 1;

    internal int Id;

    public int GetUniqueID()
    {
        // The call that takes Id to End throws; the next one finds End, resets to -1 and returns
        // 0.
        Interlocked.CompareExchange(ref Id, -1, End);
        var id = Interlocked.Increment(ref Id);
        return id < End ? id : throw new InvalidOperationException("ATTENTION! Read max id value!");
    }
}
