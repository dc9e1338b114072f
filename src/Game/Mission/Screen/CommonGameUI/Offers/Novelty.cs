namespace Ostrel.Zelkor.Mission;

/// <summary>Lets an offer stand on the screen for as long as it is new. Whoever does not take it is left in peace by it for a while.</summary>
internal sealed class Novelty
{
    /// <summary>Seconds to see it, to make up one's mind and to find its key: ten, and one in which it comes and goes.</summary>
    private const float Seconds = 11;

    /// <summary>Seconds after which what was ignored is worth saying again.</summary>
    private const float Rest = 600;

    private float until = float.NegativeInfinity;

    /// <returns>Whether it is to be seen.</returns>
    public bool Look(bool isOffered)
    {
        if (isOffered && Time.Now > until + Rest) until = Time.Now + Seconds;
        // What was taken, or went before its time, has not been ignored.
        if (!isOffered && Time.Now < until) until = float.NegativeInfinity;
        return isOffered && Time.Now < until;
    }
}
