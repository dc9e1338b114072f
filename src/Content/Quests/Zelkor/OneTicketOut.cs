using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The ferry leaves in four minutes, and two polite men are carrying off your car with your bag in it.</summary>
internal static class OneTicketOut
{
    private static Spot Start => Spot.Before("Home", 5, turned: -90);

    /// <summary>At the corner, in view from the door; the others come down the next street.</summary>
    private static Spot Kerb => Spot.Before("Home", 9, -8, -11);

    /// <summary>Your own, on its way somewhere else.</summary>
    private static readonly Template Car = Marks.Leaving("Your car", VantrelHeirloom.Sculpture, speed: 7, way: 70);

    public static readonly Story Story = new("Tutorial/TutorialQuest", "One Ticket Out", "The ferry leaves in four minutes. Your bag is in the car. Your car is on its way somewhere else.")
    {
        Start = static () => Start,
        Steps = static () =>
        [
            Clock(240, late: "The ferry is late, too."),
            CloseStreets(), // He fights beside one, and has enough to learn.
            Talk(Ola.Phones("The ferry leaves in four minutes. Counter 4 will see you now."), You.Says("My car is moving."), Ola.Phones("Then you should hurry.")),
            Put(Car, Start.Moved(13)),
            // Whoever learns to fight hits bystanders, too, and needs longer than two foes would give him.
            NothingIsACrime(true),
            NothingHurts(true),
            JumpPads(false), // One lies between him and his car.
            GoTo(Kerb).Errand("Get to your car."),
            LessonGoesOn(),
            Foes(("NPC/UrbanMan1", Kerb.Opposite(4))),
            BeatThem().Errand("Stop the man who is taking it."),
            Wait(1.2f), // He is still beating: the pistol would go off.
            LessonGoesOn(),
            Lend("Weapon/Pistol/P20"),
            Foes(("NPC/UrbanMan2", Kerb.Opposite(19)), ("NPC/UrbanMan3", Kerb.Opposite(22))),
            BeatThem().Errand("Stop his two friends, too."),
            Wait(1),
            TakeWeaponBack(),
            OpenStreets(),
            Talk(Ola.Phones("The pistol goes back to lost property."), You.Says("I have my own."), Ola.Phones("Then load it. Your car is at the beach.")),
            LessonGoesOn(),
            Reload().Errand("Load your own pistol."),
            LessonGoesOn(),
            Bring("Tutorial/Car/QuestCarVantrel", Spot.Kerb(-850, 318)),
            GetIn().Errand("Get into your own car. Your bag is in it."),
            DriveTo(Spot.Road(-478, 638), stops: true).Errand("Drive to the ferry."),
            GetOutAt(Spot.Road(-478, 638)).Errand("Get out at the quay."),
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
}
