/*
 * Holds the figures a vehicle should reach when it is measured, and tells where a Trial falls
 * outside them. The text table is parsed once, by the static field All, into one Goal per line.
 * TrialSheet finds a goal there by its Id and judges its bars with IsMet, while Misses compares a
 * whole trial and yields a sentence for each figure that is off. Times, distances and speeds are
 * bounded on both sides, so a car that is too good misses too; only the slide is a plain upper
 * limit.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Yards;

/// <summary>What a vehicle is meant to do.</summary>
/// <param name="To">Seconds to 100 km/h, or to 50 for those that never get there; the brake counts from the same speed, in metres.</param>
/// <param name="Smallest">Its smallest radius.</param>
/// <param name="Slide">The largest angle of a slide that comes back by itself.</param>
internal sealed record Goal(string Id, bool IsSlow, float To, float Brake, float Smallest, float Top, float Slide)
{
    /// <summary>
    /// The columns are Id, To, Smallest's neighbour Brake first, then Smallest, Top and Slide,
    /// split at spaces. An Id with a space in it is therefore written with an underscore. The
    /// prefix 50: marks a vehicle whose To and Brake count from 50 km/h.
    /// </summary>
    private const string Table = """
        Vehicle/Car/Brisko                          12    18  4.5  140  15
        Vehicle/Car/Brisko2                         8.5   16  4.5  165  15
        Vehicle/Car/Kelvo                           11    19  5.5  160  15
        Vehicle/Car/Kelvo2                          7.5   17  5.5  190  18
        Vehicle/Car/Tessaro                         9     19  6    185  15
        Vehicle/Car/Pellando                        12    20  5    145  20
        Vehicle/Car/Ruvello                         6     19  6.5  200  25
        Vehicle/Car/Grundar                         11    21  6    150  15
        Vehicle/Car/Pickup                          12    22  6.5  145  15
        Vehicle/Car/BeachCar                        10    21  4.5  120  15
        Vehicle/Car/Taxi                            10    19  5    165  15
        Vehicle/Car/Van                             17    23  7.9  120  15
        Vehicle/Car/VanOstrelburger                 15    24  7.9  125  15
        Vehicle/Car/VanTV                           16    25  7.9  125  15
        Vehicle/Car/Ambulance                       11    21  7.5  150  15
        Vehicle/Car/SportCar1                       5.5   14  5.5  210  15
        Vehicle/Car/SportCar2                       4.8   14  6    225  20
        Vehicle/Car/SportCar3                       4     13  6.5  235  15
        Vehicle/Car/SportCar4                       3.6   12  6.5  250  25
        Vehicle/Tutorial/Car/QuestCarVantrel        8     18  5.5  170  15
        Vehicle/Car/MonsterTruck                    9     21  8    110  15
        Vehicle/Car/Police/Police                   7.5   16  5.5  190  15
        Vehicle/Car/Police/Police2                  5.8   16  6    215  18
        Vehicle/Car/Police/GrundarWithLights        9     19  6    170  15
        Vehicle/Moto/Sport                          4     16  5.6  190  13
        Vehicle/Moto/Chopper                        6.5   18  8    150  13
        Vehicle/Moto/MountainMotorcycle             6     16  4.5  125  13
        Vehicle/Special/TruckRamp                   50:9  10  11    95  19
        Transformer/TransformerCivilian_Vehicle     6     17  6    180  15
        Transformer/TransformerPolice_Vehicle       5.5   16  6    195  15
        """;

    /// <summary>
    /// The words go to the constructor by position, so the columns must keep the order of its
    /// parameters. For example, 50:9 gives IsSlow true and To 9, while a plain 12 gives false and
    /// 12.
    /// </summary>
    public static readonly Goal[] All = [.. Table.Split('\n').Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Select(static words =>
        new Goal(words[0].Replace('_', ' '), words[1].StartsWith("50:", StringComparison.Ordinal), Number(words[1].Replace("50:", "")), Number(words[2]), Number(words[3]), Number(words[4]), Number(words[5])))];

    /// <summary>
    /// The margin is a share of the goal: 12 with 0.1 accepts about 10.8 to 13.2. A measured NaN
    /// compares as false and so counts as a miss.
    /// </summary>
    public static bool IsMet(float measured, float goal, float margin = 0.1f) => MathF.Abs(measured - goal) <= goal * margin;

    /// <summary>
    /// Runs lazily, so nothing is compared until the caller enumerates the result.
    /// </summary>
    public IEnumerable<string> Misses(Trial trial)
    {
        // Top speed has the tighter margin: a goal of 200 accepts 188 to 212.
        foreach (var (what, measured, goal, margin) in new[]
        {
            (IsSlow ? "to 50" : "to 100", IsSlow ? trial.To50 : trial.To100, To, 0.1f), ("to stop", trial.Brake, Brake, 0.1f),
            ("smallest radius", trial.Smallest, Smallest, 0.1f), ("at most", trial.TopSpeed, Top, 0.06f),
        })
            if (!IsMet(measured, goal, margin)) yield return $"{Id} takes {measured:0.0} instead of {goal} {what}";
        // BackAfter is NaN when a slide did not end within the time allowed, which is a miss
        // however small the angle was.
        if (trial.Slide > Slide || float.IsNaN(trial.BackAfter)) yield return $"{Id} slides by {trial.Slide:0}: {trial.Slides}";
    }

    /// <summary>
    /// The table has decimal points, which the machine's own culture might not read as such.
    /// </summary>
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
