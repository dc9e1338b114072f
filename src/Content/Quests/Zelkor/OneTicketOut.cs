using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The ferry leaves in two minutes, and three polite men are carrying off your car with your bag in it. The short way after it leads over the roofs.</summary>
internal static class OneTicketOut
{
    private static Spot Start => Spot.Before("Home", 5, turned: -90);

    /// <summary>In the middle of the crossing, straight before him and with no wall near.</summary>
    private static Spot Crossing => Start.Moved(8);
    private static Spot Thief => Crossing.Moved(7) with { Facing = Start.Facing + 180 };

    /// <summary>From above the pavement, where nobody stands before the camera.</summary>
    private static Vector3 Seen(float ahead) => Start.Moved(ahead, 0.6f).Place + new Vector3(0, 2.4f, 0);

    private static Vector3 Pad => new(-851, 0, -318);

    /// <summary>The top of the throw, and then the end of the way down: beside the road, for at its end a house stands on this side of it.</summary>
    private static Vector3 Top => new(-851, 70, -320);
    private static Vector3 Landing => new(-909, 0, -545);

    /// <summary>By the sea, where the road is wide and no wall is near. They have left it in the middle of it, so nobody has to get out of a row first.</summary>
    private static Spot Parked => Spot.Road(-898, 560);

    /// <summary>On the long straight way along the harbour, across both lanes and clear of the crossings.</summary>
    private static Spot Ramp => Spot.Road(-690, 645).Moved(0, -1.65f);

    /// <summary>On the side of the water, where the ferry lies.</summary>
    private static Spot Quay => Spot.Road(-495, 657);
    private static Spot Berth => new(new(-448, TownGrowth.Town.WaterLevel, -722), 180);

    /// <summary>Your own, on its way somewhere else.</summary>
    private static readonly Template Car = Marks.Leaving("Your car", VantrelHeirloom.Sculpture, speed: 3, way: 70);

    /// <summary>The same, seen from above: it can be driven when he is there.</summary>
    private static readonly Template waiting = Marks.Leaving("Your car, left", VantrelHeirloom.Sculpture, speed: 0);

    private static readonly Template ferry = Marks.Leaving("Ferry at its berth", Boats.Ferry, speed: 0), leavingFerry = Marks.Leaving("Ferry without you", Boats.Ferry, speed: 5, way: 400);

    public static readonly Story Story = new("Tutorial/TutorialQuest", "One Ticket Out", "The ferry leaves in two minutes. Your bag is in the car. Your car is on its way somewhere else.")
    {
        Start = static () => Start,
        Steps = static () =>
        [
            Clock(120, late: "The ferry is late, too."),
            CloseStreets(), // He fights beside one, lands on one and drives for the first time, and has enough to learn.
            Talk(Ola.Says("The ferry leaves in two minutes. Counter 4 will see you now."), You.Says("My car is moving."), Ola.Says("Then you should hurry.")),
            ClearArea(Crossing, 7), // The first stranger he meets there should be the right one.
            Show([(0, Car, Start.Moved(9))], new Shot(3, Seen(4), Seen(6), Start.Moved(11).Place, Start.Moved(20).Place)),
            Put(Car, Start.Moved(18)),
            // A beginner's fists hit bystanders, too.
            NothingIsACrime(true),
            JumpPads(false), // One lies beside the fight.
            GoTo(Crossing).Errand("Get to your car."),
            LessonGoesOn(),
            Foes(("NPC/Tutorial/QuestNPC", Thief)), // Nobody else wears what he wears.
            BeatThem().Errand("Stop the man who is taking it."),
            JumpPads(true),
            PoliceForget(), // Nothing is counted up there.
            LessonGoesOn(),
            ClearAway(),
            Put(waiting, Parked),
            FlyTo(Parked.Moved(-12), 34, Pad, Top, Landing).Errand("Get to your car at the beach. The blue disc throws you over the roofs."),
            ClearAway(),
            Bring("Tutorial/Car/QuestCarVantrel", Parked),
            Lend("Weapon/Pistol/P20"),
            // They stand apart in the open, on this side of the car, and stay there: he has never aimed before.
            People(QuestNpcRelation.Enemy, NPCBehaviourType.QwestNPC1, false, ("NPC/UrbanMan3", Parked.Moved(-1, 7)), ("NPC/SimpleMan3WithGun", Parked.Moved(-4, -6))),
            BeatThem().Errand("Stop his two friends, too."),
            Wait(1.8f), // Nobody phones with his arm stretched out, or while the last shot still flies.
            Talk(Ola.Says("The parachute goes back to lost property. So does the pistol."), You.Says("I have my own."), Ola.Says("Then load it.")).ToBorrower(true),
            Talk(Ola.Says("The pistol goes back to lost property."), You.Says("I have my own."), Ola.Says("Then load it.")).ToBorrower(false),
            TakeWeaponBack(),
            LessonGoesOn(),
            Reload().Errand("Load your own pistol."),
            LessonGoesOn(),
            Put(ferry, Berth),
            Put(Marks.Ramp, Ramp), // His friends load what they find.
            GetIn(isLesson: true).Errand("Get into your own car. Your bag is in it."),
            DriveTo(Quay, radius: 10, stops: true, orRun: true).Errand("Drive to the ferry."),
            GetOutAt(Quay).Errand("Stop near the ring and get out."),
            ClearAway(), // The ramp, before anybody else drives there. The ferry stays.
            Put(ferry, Berth),
            OpenStreets(),
            LessonGoesOn(),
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
