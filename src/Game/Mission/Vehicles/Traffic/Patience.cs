namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What a driver who is held up does, and after how many seconds. Between two of these steps there is time to see whether the last one has helped.
/// </summary>
internal static class Patience
{
    /// <summary>He sounds his horn. Drivers behind him begin to see a jam.</summary>
    public const float Honks = 3;

    /// <summary>
    /// He squeezes past others, or takes another way over the crossing. If an empty car blocks the road, somebody on foot comes and drives it away.
    /// </summary>
    public const float Squeezes = 5;

    /// <summary>On a crossing he goes before cars that have waited less.</summary>
    public const float GoesFirst = 6;

    /// <summary>He gives up a way out on which he gets no further, pulls out from the kerb before others, and makes people in the road leap aside.</summary>
    public const float HasEnough = 7;

    /// <summary>He looks for a way out of the jam. Some drivers do so up to 7 seconds later than others, so that not everybody turns at once.</summary>
    public static float LooksForWayOut(TrafficCar car) => 7 + car.Id % 8;

    /// <summary>He pulls out even if others are coming, and without a complete path into his lane.</summary>
    public const float PushesIn = 12;

    /// <summary>On a crossing he drives slowly past an obstacle, unless it is the player, who may go on at any moment.</summary>
    public const float FeelsPast = 15;

    /// <summary>When two drivers wait for each other, one pushes past the other.</summary>
    public const float RubsPast = 20;

    /// <summary>
    /// He goes, or looks for a way out, whatever he waits for, except a red light. When everybody waits for everybody, somebody has to begin.
    /// </summary>
    public const float LosesHope = 25;
}
