using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The first quest. Your ferry leaves in two minutes, and three men have taken your car with your bag in it. You follow them over the roofs.
/// </summary>
internal static class OneTicketOut
{
    private static Spot Start => Spot.Before("Home", 5, turned: -90);

    /// <summary>The place of the first fight: in the middle of the crossing, straight ahead of the player and away from walls.</summary>
    private static Spot Crossing => Start.Moved(8);
    private static Spot Thief => Crossing.Moved(7) with { Facing = Start.Facing + 180 };

    /// <summary>A position of the camera, above the heads of people on the pavement.</summary>
    private static Vector3 Seen(float ahead) => Start.Moved(ahead, 0.6f).Place + new Vector3(0, 2.4f, 0);

    private static Vector3 Pad => new(-851, 0, -318);

    /// <summary>The highest point of the flight. The landing is beside the road, because a house stands at the end of the road.</summary>
    private static Vector3 Top => new(-851, 70, -320);
    private static Vector3 Landing => new(-909, 0, -545);

    /// <summary>Where the thieves leave the car: near the sea, in the middle of a wide road, so that the player can simply drive off.</summary>
    private static Spot Parked => Spot.Road(-898, 560);

    /// <summary>The place of the ramp: across both lanes of the long straight road along the harbour.</summary>
    private static Spot Ramp => Spot.Road(-690, 645).Moved(0, -1.65f);

    /// <summary>The place to stop, beside the ferry.</summary>
    private static Spot Quay => Spot.Road(-495, 657);
    private static Spot Berth => new(new(-448, TownGrowth.Town.WaterLevel, -722), 180);

    /// <summary>The player's car while the thieves drive it away.</summary>
    private static readonly Template Car = Marks.Leaving("Your car", VantrelHeirloom.Sculpture, speed: 3, way: 70);

    /// <summary>The player's car at the end of the flight. When he arrives, a car that can be driven replaces it.</summary>
    private static readonly Template waiting = Marks.Leaving("Your car, left", VantrelHeirloom.Sculpture, speed: 0);

    private static readonly Template ferry = Marks.Leaving("Ferry at its berth", Boats.Ferry, speed: 0),
        leavingFerry = Marks.Leaving("Ferry without you", Boats.Ferry, speed: 5, way: 400);

    public static readonly Story Story = new("Tutorial/TutorialQuest", "One Ticket Out",
        "The ferry leaves in two minutes. Your bag is in the car. Your car is on its way somewhere else.")
    {
        Start = static () => Start,
        Steps = static () =>
        [
            Clock(120, "The ferry is late, too.", isLost: false),
            CloseStreets(), // no traffic, because the player has enough to learn
            Talk(Ola.Says("The ferry leaves in two minutes. Counter 4 will see you now."), You.Says("My car is moving."), Ola.Says("Then you should hurry.")),
            ClearArea(Crossing, 7), // so that the player does not attack a wrong person
            Show([(0, Car, Start.Moved(9))], new Shot(3, Seen(4), Seen(6), Start.Moved(11).Place, Start.Moved(20).Place)),
            Put(Car, Start.Moved(18)),
            // Beginners also hit bystanders.
            NothingIsACrime(true),
            JumpPads(false), // there is one beside the fight
            GoTo(Crossing).Errand("Get to your car."),
            LessonGoesOn(),
            Foes(("NPC/Tutorial/QuestNPC", Thief)), // his clothes are unique, so that the player recognises him
            BeatThem().Errand("Stop the man who is taking it."),
            JumpPads(true),
            PoliceForget(), // no police during the flight
            LessonGoesOn(),
            ClearAway(),
            Put(waiting, Parked),
            FlyTo(Parked.Moved(-12), 34, Pad, Top, Landing).Errand("Get to your car on the coast road. The blue disc throws you over the roofs."),
            ClearAway(),
            Bring("Tutorial/Car/QuestCarVantrel", Parked),
            Lend("Weapon/Pistol/P20"),
            // They stand apart on open ground before the car, and do not move, because the player aims for the first time.
            People(QuestNpcRelation.Enemy, NPCBehaviourType.QwestNPC1, false, ("NPC/UrbanMan3", Parked.Moved(-1, 7)),
                ("NPC/SimpleMan3WithGun", Parked.Moved(-4, -6))),
            BeatThem().Errand("Stop his two friends, too."),
            Wait(1.8f), // time to lower the gun before the call
            Talk(Ola.Says("The parachute goes back to lost property. So does the pistol."), You.Says("I have my own."), Ola.Says("Then load it."))
                .ToBorrower(true),
            Talk(Ola.Says("The pistol goes back to lost property."), You.Says("I have my own."), Ola.Says("Then load it.")).ToBorrower(false),
            TakeWeaponBack(),
            LessonGoesOn(),
            Reload().Errand("Load your own pistol."),
            LessonGoesOn(),
            Put(ferry, Berth),
            Put(Marks.Ramp, Ramp), // a ramp of the thieves
            GetIn(isLesson: true).Errand("Get into your own car. Your bag is in it."),
            DriveTo(Quay, radius: 10, stops: true).Errand("Drive to the ferry."),
            GetOutAt(Quay).Errand("Stop near the ring and get out."),
            ClearAway(), // removes the ramp before other cars come; the ferry is put back at once
            Put(ferry, Berth),
            OpenStreets(),
            StopClock(),
            KeepVehicle(),
            NothingIsACrime(false),
            GoTo(CounterFour, onFoot: true).Errand("Go to counter 4 in the Port Authority."),
            Talk(Ola.Says("I can't sell you a ticket out of Port Marisol."), You.Says("Sold out?"), Ola.Says("No such place.")),
            ClearAway(),
            Show([(0, leavingFerry, Berth)], new Shot(5.5f, new(-470, 5, -684), new(-468, 6, -686), new(-448, 5, -724), new(-446, 5, -756))),
        ],
        Pays = [Pay(150, 60)],
    };
}
