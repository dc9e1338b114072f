/*
 * Defines a repeatable boss fight and offers it as a separate mode of the game. The steps keep the
 * player near the ring until the boss is beaten, then undo the loan, the zone and the freeze on
 * crimes before the closing call.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The Assessor was not satisfied with its first result. In the arena there is room, and nobody minds the noise.</summary>
internal static class SecondAssessment
{
    private static Spot Ring => Spot.At(330, 795);

    /// <summary>
    /// From the third time on it pays 60, 70, 80, 90 and 100 money: the last reward of 50 times 1.2
    /// to 2, rounded to tens.
    /// </summary>
    private static readonly Story story = new("Arena/Enter", "Second Assessment", "The Assessor has asked for a second opinion. Its own.")
    {
        Start = static () => Spot.At(330, 812, 0),
        IsRepeatable = true,
        Steps = static () =>
        [
            NothingIsACrime(true),
            Lend("Weapon/Rifle/MA"),
            StayNear(Ring, 60),
            Boss("Boss/Transformer", Ring with { Facing = 180 }),
            BeatBoss().Errand("Beat the Assessor. Red ring: be elsewhere. Green light: your turn."),
            TakeWeaponBack(),
            GoWhereYouLike(),
            NothingIsACrime(false),
            Wait(3.5f),
            Talk(Jo.Phones("Its second opinion has come. You're worth more than last time."), You.Says("And the Assessor?"),
                Jo.Phones("Scrap value. It was very thorough.")),
        ],
        Pays = [Pay(1000, 250), Pay(50, 20)],
    };

    /// <summary>
    /// The sign stands outside in the city, while the story's Start is where the player arrives.
    /// </summary>
    public static readonly Outing Outing = new(GameModeType.ArenaBoss1, "Boss1Mission", "foe",
        static () => Spot.Before("Marisol Arena", 5, 14), story, After: "Arena/Boss");
}
