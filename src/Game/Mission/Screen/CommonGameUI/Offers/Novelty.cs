namespace Ostrel.Zelkor.Mission;

/// <summary>Lets an offer stand on the screen for as long as it is new. A player who ignores it is left in peace for a while.</summary>
internal sealed class Novelty
{
    /// <summary>Seconds for which a new offer is shown. The player has to see it, decide, and find its key.</summary>
    private const float Seconds = 11;

    /// <summary>Seconds for which an ignored offer stays away.</summary>
    private const float Rest = 600;

    private float until = float.NegativeInfinity;

    /// <returns>Whether the offer is shown.</returns>
    public bool Look(bool isOffered)
    {
        if (isOffered && Time.Now > until + Rest) until = Time.Now + Seconds;
        // An offer that was taken or ended early was not ignored. It may come again at once.
        if (!isOffered && Time.Now < until) until = float.NegativeInfinity;
        return isOffered && Time.Now < until;
    }
}
