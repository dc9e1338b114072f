using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The ferry leaves in four minutes, and two polite men are carrying off your car with your bag in it.</summary>
internal static class OneTicketOut
{
    private static Spot Kerb => Spot.Before("Home", 14, 6);

    public static readonly Story Story = new("Tutorial/TutorialQuest", "One Ticket Out", "The ferry leaves in four minutes. Your bag is in the car. Your car is on its way somewhere else.")
    {
        Start = static () => Spot.Before("Home", 5),
        Steps = static () =>
        [
            Clock(240, fails: false),
            Talk(Ola.Phones("The ferry leaves in four minutes. Counter 4 will see you now."), You.Says("My car is moving."), Ola.Phones("Then you should hurry.")),
            NothingIsACrime(true), // Two thieves are enough for a beginner on foot.
            GoTo(Kerb),
            LessonGoesOn(),
            Foes(("NPC/UrbanMan1", Kerb.Opposite(4))),
            BeatThem(),
            LessonGoesOn(),
            Lend("Weapon/Pistol/P20"),
            Foes(("NPC/UrbanMan2", Kerb.Opposite(9)), ("NPC/UrbanMan3", Kerb.Opposite(11))),
            BeatThem(),
            LessonGoesOn(),
            Reload(),
            TakeWeaponBack(),
            Bring("Tutorial/Car/QuestCarVantrel", Spot.Kerb(-850, 318)),
            GetIn(),
            NothingIsACrime(false),
            DriveTo(Spot.Road(-478, 638), stops: true),
            GetOutAt(Spot.Road(-478, 638)),
            LessonGoesOn(),
            StopClock(),
            KeepVehicle(),
            GoTo(Spot.Before("Port Authority", 5), onFoot: true),
            Talk(Ola.Says("I can't sell you a ticket out of Port Marisol."), You.Says("Sold out?"), Ola.Says("No such place.")),
        ],
        Pays = [Pay(150, 60)],
    };
}
