/*
 * Stages a single boss fight on the quay, framed by two talks. The limit on where the player may
 * go and the pardon for crimes are set before the boss appears, and both are lifted once it is
 * beaten, before the closing talk.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You fight the Assessor, a machine that tells you what things are worth before it destroys them.</summary>
internal static class SomebodyHasToBeTheSea
{
    /// <summary>
    /// The start lies 25 and 60 away along the two axes, about 65 in all, which is within the limit
    /// of 80. The camera's points negate the second number: 760 here is -760 there.
    /// </summary>
    private static Spot Quay => Spot.At(-545, 760);

    /// <summary>
    /// The start's 203 and the boss's 23 differ by 180, so the two face each other.
    /// </summary>
    public static readonly Story Story = new("Arena/Boss", "Somebody Has to Be the Sea",
        "A fight. The chart has room for one land and one sea. Jo's largest machine has come for the difference.")
    {
        Start = static () => Spot.At(-520, 700, 203),
        After = ["Team/Quest1"],
        LetsHimPrepare = true,
        Steps = static () =>
        [
            Talk(Jo.Says("The Assessor is thorough. I'm sorry. I did ask it to be."), You.Says("What does it assess?"), Jo.Says("You, by the look of it.")),
            NothingIsACrime(true),
            StayNear(Quay, 80),
            Boss("Boss/Transformer", Quay with { Facing = 23 }),
            Show(new Shot(4, new(-528, 4, -742), new(-534, 1.2f, -748), new(-545, 2, -760), new(-545, 3.4f, -760))),
            BeatBoss().Errand("Beat the Assessor. Red ring: be elsewhere. Green light: your turn."),
            GoWhereYouLike(),
            NothingIsACrime(false),
            Wait(3.5f), // time for the machine to fall
            Talk(Huyuchi.Says("The city may have my land. Gull Island will be the sea."),
                Ola.Says("Name for the register?"), Huyuchi.Says("Put \"neighbour\".")),
        ],
        Pays = [Pay(2000, 500, "Clothes/Body/Skin10")],
    };
}
