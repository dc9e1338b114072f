using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A van brings Jo's list of lost things to an office, where it will be stamped. You stop the van with a monster truck.</summary>
internal static class LightReading
{
    private static readonly Lazy<Way> route = new(static () => Way.Past((196, 168), (110, 150), (-480, 160), (-440, 630)));

    /// <summary>The place of the truck: in the outer lane, beside the pavement, where no cars are parked.</summary>
    private static Spot Truck => route.Value.At(14).Moved(0, right: 3.4f);

    public static readonly Story Story = new("Shoot/3", "Light Reading",
        "Jo's list of everything that is hers is on its way to the stamp. Once it is stamped, it is true.")
    {
        Start = static () => Spot.At(842, 694),
        After = ["Vehicle/VehicleSpying_1"],
        Steps = static () =>
        [
            Talk(Soma.Says("Her list is on its way to the stamp. You're on it. Page nine."), You.Says("What am I worth?"), Soma.Says("Take the truck.")),
            // The player may use the truck.
            NothingIsACrime(true),
            // The truck stands beyond the bridge, because it could not turn round beside the river.
            TakeTo((Truck with { Facing = Truck.Facing + 90 }).Opposite(5)),
            Bring("Car/MonsterTruck", Truck, room: 5),
            GetIn().Errand("Get into the truck."),
            Destroy("Car/Van", "NPC/UrbanMan2", route.Value.After(90), "The van with the list is halfway to the stamp. Ram it.",
                "The van with the list is almost at the stamp. Ram it now.",
                "The van has arrived. The list is true now.", speed: 14)
                .Errand("Ram the van with the list, best from the side, until its bar is empty. Stay in the truck.")
                .Remarks(Soma, "Two thirds of the way. Somebody is inking the stamp.", "It's nearly there. They are holding the door open."),
            NothingIsACrime(false),
            Talk(Jo.Says("I have a copy."), You.Says("Then why did you run?"), Jo.Says("Nobody ever chased me before.")),
        ],
        Pays = [Pay(600, 200, "Vehicle/Car/MonsterTruck")],
    };
}
