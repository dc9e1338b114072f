using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The ferry leaves in four minutes, and three polite men are carrying off your car with your bag in it. The short way after it leads over the roofs.</summary>
internal static class OneTicketOut
{
    /// <summary>A parachute that nobody steers sinks so much for every metre that it glides.</summary>
    private const float Slope = 0.29f;

    /// <summary>The plan's places on the way down: where the pad throws one, over the coast road, and before the car.</summary>
    private static readonly (float X, float Z)[] flight = [(-849, 327), (-902, 447), (-899, 540)];

    private static Spot Start => Spot.Before("Home", 5, turned: -90);

    /// <summary>At the corner, in view from the door.</summary>
    private static Spot Kerb => Spot.Before("Home", 9, -8, -11);

    private static Spot Pad => new(new(-851, 0, -318), 0);

    /// <summary>By the sea, where the road is wide and no wall is near. They have left it in the middle of it, so nobody has to get out of a row first.</summary>
    private static Spot Parked => Spot.Road(-898, 560);

    private static Spot Quay => Spot.Road(-478, 638);

    /// <summary>Your own, on its way somewhere else.</summary>
    private static readonly Template Car = Marks.Leaving("Your car", VantrelHeirloom.Sculpture, speed: 7, way: 70);

    /// <summary>The same, seen from above: it can be driven when he is there.</summary>
    private static readonly Template waiting = Marks.Leaving("Your car, left", VantrelHeirloom.Sculpture, speed: 0);

    private static readonly Template arrows = Marks.Along("Way to the ferry", static () => Way.Past((-898, 566), (-478, 638)));

    public static readonly Story Story = new("Tutorial/TutorialQuest", "One Ticket Out", "The ferry leaves in four minutes. Your bag is in the car. Your car is on its way somewhere else.")
    {
        Start = static () => Start,
        Steps = static () =>
        [
            Clock(240, late: "The ferry is late, too."),
            CloseStreets(), // He fights beside one, lands on one and drives for the first time, and has enough to learn.
            Talk(Ola.Phones("The ferry leaves in four minutes. Counter 4 will see you now."), You.Says("My car is moving."), Ola.Phones("Then you should hurry.")),
            Put(Car, Start.Moved(13)),
            // Whoever learns to fight hits bystanders, too, and needs longer than two foes would give him.
            NothingIsACrime(true),
            NothingHurts(true),
            JumpPads(false), // One lies beside the fight.
            GoTo(Kerb).Errand("Get to your car."),
            LessonGoesOn(),
            Foes(("NPC/UrbanMan1", Kerb.Opposite(4))),
            BeatThem().Errand("Stop the man who is taking it."),
            JumpPads(true),
            LessonGoesOn(),
            ClearAway(),
            Put(waiting, Parked),
            FlyTo(Parked.Moved(-12), 34, Pad, [.. Hoops()]).Errand("Get to your car at the beach. The blue disc throws you over the roofs."),
            ClearAway(),
            Bring("Tutorial/Car/QuestCarVantrel", Parked),
            Lend("Weapon/Pistol/P20"),
            // With guns they keep their distance, and stand apart in the open.
            Foes(("NPC/UrbanMan3", Parked.Moved(4, 6)), ("NPC/SimpleMan3WithGun", Parked.Moved(2, -5))),
            BeatThem().Errand("Stop his two friends, too."),
            Wait(1),
            TakeWeaponBack(),
            Talk(Ola.Phones("The pistol goes back to lost property."), You.Says("I have my own."), Ola.Phones("Then load it.")),
            LessonGoesOn(),
            Reload().Errand("Load your own pistol."),
            LessonGoesOn(),
            Put(arrows, default),
            GetIn().Errand("Get into your own car. Your bag is in it."),
            DriveTo(Quay, stops: true).Errand("Drive to the ferry."),
            GetOutAt(Quay).Errand("Get out at the quay."),
            OpenStreets(),
            ClearAway(),
            LessonGoesOn(),
            StopClock(),
            KeepVehicle(),
            NothingHurts(false), // Those whom he has hit by mistake are far behind him now.
            NothingIsACrime(false),
            GoTo(Spot.Before("Port Authority", 5), onFoot: true).Errand("Go to counter 4 in the Port Authority."),
            Talk(Ola.Says("I can't sell you a ticket out of Port Marisol."), You.Says("Sold out?"), Ola.Says("No such place.")),
        ],
        Pays = [Pay(150, 60)],
    };

    /// <summary>As one falls who lets go of the keys.</summary>
    private static IEnumerable<Spot> Hoops()
    {
        var passed = 0f;
        for (var leg = 1; leg < flight.Length; leg++)
        {
            Vector3 from = new(flight[leg - 1].X, 0, -flight[leg - 1].Z), way = new Vector3(flight[leg].X, 0, -flight[leg].Z) - from;
            for (var metres = 20f; metres < way.Length(); metres += 18)
                yield return new(from + Maths.Normalise(way) * metres + Vector3.UnitY * (66 - Slope * (passed + metres)), MathF.Atan2(way.X, way.Z) * Maths.ToDegrees);
            passed += way.Length();
        }
    }
}
