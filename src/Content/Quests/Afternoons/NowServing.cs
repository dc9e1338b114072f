using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>Dead people wait to be served at an office, and you fight them in waves. You can't leave before your own number comes up.</summary>
internal static class NowServing
{
    private static Spot Desk => Spot.At(330, 795);

    /// <summary>The waves: slow opponents, fast ones, some that spit, two strong ones, a crowd, and then all kinds together.</summary>
    public static SpawnData[] Waves =>
    [
        Late(("Zombie/Man1", 6), ("Zombie/Woman1", 4)),
        Late(("Zombie/Man2", 8), ("Zombie/Woman2", 6)),
        Late(("Zombie/Spit", 3), ("Zombie/Man3", 7)),
        Late(("Zombie/Fat", 2), ("Zombie/Man1", 8)),
        Late(("Zombie/Woman1", 8), ("Zombie/Man2", 8)),
        Late(("Zombie/Fat", 3), ("Zombie/Spit", 4), ("Zombie/Man3", 10)),
    ];

    public static readonly Story Story = new("Arena/ZombieWave", "Now Serving",
        "A fight. Nobody can be officially dead in a place that is not there. They are only late, and they queue at night.")
    {
        Start = static () => Spot.Before("Marisol Arena", 7, turned: 180),
        After = ["Shoot/1"],
        IsRepeatable = true,
        LetsHimPrepare = true,
        Steps = static () =>
        [
            Talk(Ola.Says("The register has moved to the arena. There is a queue."), You.Says("How long?"),
                Ola.Says("They are very patient. Some of them are late.")),
            GoTo(Desk, 6, onFoot: true).Errand("Go to the desk in the arena."),
            StayNear(Desk, 50),
            NothingIsACrime(true),
            Put(Marks.Hour("Night in the arena", 21.5f, latest: 3), default),
            ServeNumbers([.. Enumerable.Range(0, 8)
                .Select(static i => Spot.At(330 + MathF.Cos(i * MathF.Tau / 8) * 22, 795 + MathF.Sin(i * MathF.Tau / 8) * 16))], Waves)
                .Errand("Hold the desk. Serve the late for as long as you can. Waves 1, 4 and 8 are paid."),
            GoWhereYouLike(),
            ClearAway(),
            NothingIsACrime(false),
            Wait(2), // gives the player time to look round
            Talk(Ola.Says("Number 47? Oh. That's you.")),
        ],
        // Each wave gives 5 points.
        Stars = [new(5, Pay(300, 100), Pay(150, 20)), new(20, Pay(600, 150), Pay(300, 40)), new(40, Pay(1200, 300, "Weapon/Shotgun/Strikemace"), Pay(400, 80))],
    };
}
