using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The colonel lets no plane cross unless he has seen something fly. His telescope cannot tilt, so you hang a taxi on a balloon in front of it.
/// </summary>
internal static class AerialInspection
{
    private static Spot Cab => Spot.Road(-905, -815);

    /// <summary>The place before the telescope, outside the fence.</summary>
    private static Spot Sight => Spot.At(-915, -870);

    /// <summary>The place at which the taxi has passed the telescope.</summary>
    private static Spot Past => Spot.At(-913, -912);

    /// <summary>The telescope's position: behind the fence, higher than the hedge, looking at the road.</summary>
    private static Spot Eye => new(new(-950, 4, 870), 90);

    public static readonly Story Story = new("Aerostat/1", "Aerial Inspection",
        "Gull Island opens to nobody but the post, and the post flies. The colonel lets nothing fly that he has not seen.")
    {
        Start = static () => Cab.Opposite(10),
        After = ["Main/2"],
        Steps = static () =>
        [
            Put(Marks.Hour("Daylight for the telescope", 9.5f, latest: 16), default),
            Talk(Bream.Phones("Nothing flies that I have not inspected."), You.Says("Where do you inspect?"),
                Bream.Phones("Straight ahead. My telescope does not tilt.")),
            NothingIsACrime(true), // the soldiers do not mind
            Lend("Weapon/Pistol/AerostatGun"),
            Put(Marks.Telescope, Eye),
            Bring("Car/Taxi", Cab),
            LiftIt().Errand("Shoot a balloon onto the taxi."),
            TowTo(Past, 10, isOnTheWay: true).Errand("Step back, aim up at the taxi and tie it to yourself. Tow it in front of the telescope."),
            Talk(Bream.Phones("That was its left side."), You.Says("It has another."), Bream.Phones("I inspect both.")),
            LiftIt().Errand("Shoot a balloon onto the taxi."), // in case this balloon bursts
            TowTo(Sight, 10, bursts: false).Errand("Tow the taxi back past the telescope, so that he sees its other side."),
            Wait(1),
            ShowHanging("Car/Taxi", Eye.Moved(2.6f), 4.5f),
            TakeWeaponBack(),
            NothingIsACrime(false),
            Talk(Bream.Phones("Is it one of ours?"), You.Says("It's a taxi."), Bream.Phones("Then it will wait.")),
        ],
        Pays = [Pay(500, 160, "Weapon/Pistol/AerostatGun")],
    };
}
