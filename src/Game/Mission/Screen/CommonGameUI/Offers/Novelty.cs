namespace Ostrel.Zelkor.Mission;

/// <summary>Lets an offer stand on the screen for as long as it is new: once, and whoever does not take it is left in peace.</summary>
internal sealed class Novelty
{
    private const float Seconds = 10;

    private float until;

    public bool IsOffered { get; private set; }

    /// <returns>Whether it is to be seen.</returns>
    public bool Look(bool isOffered)
    {
        if (isOffered && until == 0) until = Time.Now + Seconds;
        IsOffered = isOffered;
        return isOffered && Time.Now < until;
    }
}
