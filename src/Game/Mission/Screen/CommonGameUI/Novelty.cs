namespace Ostrel.Zelkor.Mission;

/// <summary>Lets an offer stand on the screen for as long as it is new.</summary>
internal sealed class Novelty
{
    private const float Seconds = 10;

    private float since;

    public bool IsOffered { get; private set; }

    /// <returns>Whether it is to be seen.</returns>
    public bool Look(bool isOffered)
    {
        if (isOffered && !IsOffered) since = Time.Now;
        IsOffered = isOffered;
        return isOffered && Time.Now - since < Seconds;
    }
}
