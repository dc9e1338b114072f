namespace Ostrel.Zelkor.Mission;

/// <summary>Lets an offer stand on the screen for as long as it is new. A player who ignores it is left in peace for a while.</summary>
internal sealed class Novelty
{
    /// <summary>Seconds to see it, to make up one's mind and to find its key: ten, and one in which it comes and goes.</summary>
    private const float Seconds = 11;

    /// <summary>Seconds for which an ignored offer stays away.</summary>
    private const float Rest = 600;

    private float until = float.NegativeInfinity;

    /// <returns>Whether it is to be seen.</returns>
    public bool Look(bool isOffered)
    {
        if (isOffered && Time.Now > until + Rest) until = Time.Now + Seconds;
        // An offer that was taken or ended early was not ignored. It may come again at once.
        if (!isOffered && Time.Now < until) until = float.NegativeInfinity;
        return isOffered && Time.Now < until;
    }
}
