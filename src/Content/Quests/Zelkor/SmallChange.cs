using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You rob a cash machine with a steady hand while four people queue behind you and wait their turn.</summary>
internal static class SmallChange
{
    private static Spot Machine => CashMachines.Near(-230, -175);
    private static Spot Car => Spot.Kerb(Machine.Place.X, -Machine.Place.Z);

    public static readonly Story Story = new("MiniGame/ATMHacking", "Small Change",
        "Somebody pays the bills of a city that is not there. The cash machine knows who. There is a queue.")
    {
        Start = static () => Machine.Moved(-10), // At the end of the queue.
        After = ["Main/1"],
        Steps = static () =>
        [
            Talk(Ola.Says("The city pays its bills from somewhere. The receipt would say."), You.Says("Whose card do I use?"),
                Ola.Says("Yours is the one that doesn't fit.")),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Frozen, mustLive: false,
                ("NPC/OldWoman1", Machine.Moved(-1.8f)), ("NPC/SimpleMan1", Machine.Moved(-2.9f)),
                ("NPC/SimpleWoman2", Machine.Moved(-4)), ("NPC/OldMan1", Machine.Moved(-5.1f))),
            Hack(Machine).Errand("Hack the cash machine. Don't mind the queue."),
            Bring("Car/SportCar1", Car, mayBeLost: true, room: 6.5f), // Parked cars must not be so close that the player cannot drive off quickly.
            KeepVehicle(), // The player may also flee on foot.
            Talk(new Speaker("The receipt").SaysAt(Machine with { Facing = Machine.Facing + 180 }, "Port Marisol, Gull Island. Inhabitants: 1."),
                new Speaker("Somebody behind you")
                    .SaysAt(Machine.Moved(-1.8f), "Take your time. I'm only here for the queue. The police are right behind me.")),
            SendAllHome(),
            ShakeOffPolice(Criminal.ATMHacking, stars: 2, Car).Errand("Shake off the police. The sports car is fast."),
            Wait(2),
            Talk(You.Says("One person pays for the whole city?"), Ola.Says("Punctually.")),
        ],
        Pays = [Pay(500, 120)],
    };
}
