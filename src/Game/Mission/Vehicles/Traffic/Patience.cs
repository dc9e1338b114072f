namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Seconds after which somebody who is held up does more about it, one step after the other. What each step lets him do must have had time
/// to help before the next.
/// </summary>
internal static class Patience
{
    /// <summary>He sounds his horn, and whoever waits behind him sees that it does not go on.</summary>
    public const float Honks = 3;

    /// <summary>He squeezes past others, looks for another way over the crossing, and somebody on foot minds a car that was left before him.</summary>
    public const float Squeezes = 5;

    /// <summary>He goes before everybody who is still coming.</summary>
    public const float GoesFirst = 6;

    /// <summary>He looks for a way out of the jam, pulls out from the kerb before others, and people in the road have to leap aside.</summary>
    public const float LooksForWayOut = 7;

    /// <summary>He no longer waits until nobody comes, nor looks for a whole way into his lane, but feels it bit by bit. By now it is a jam, and nobody is sent there.</summary>
    public const float PushesIn = 12;

    /// <summary>On a crossing he feels his way past what stands there, but for the player, who may go on at any moment.</summary>
    public const float FeelsPast = 15;

    /// <summary>Two who wait for each other will not come apart by themselves: one rubs past.</summary>
    public const float RubsPast = 20;

    /// <summary>He goes, or looks for a way out, whatever he waits for but a light. Where everybody waits for everybody, somebody has to begin.</summary>
    public const float LosesHope = 25;

    /// <summary>The light must be out of order. Those far from the player stand still.</summary>
    public const float DoubtsLight = 45;
}
