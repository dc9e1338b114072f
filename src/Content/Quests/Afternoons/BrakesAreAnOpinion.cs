/*
 * Sets up a car race on a fixed course round the hill, where the player starts last and the rivals
 * drive faster the further ahead they start.
 */
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A race under the hill. All drivers brake before the tunnel, except the leader.</summary>
internal static class BrakesAreAnOpinion
{
    /// <summary>
    /// Worked out on first use and then kept, so that the start, the grid and the race all share
    /// one course.
    /// </summary>
    private static readonly Lazy<Way> way =
        new(static () => Way.Past((690, -528), (1000, -545), (1112, -700), (1000, -781), (420, -811), (310, -700), (235, -500)));

    private static Way Round => way.Value;
    private static Spot Own => Round.At(2);

    /// <summary>
    /// The player stands at 2 on the course and the rivals at 10, 18 and 26, with speeds of 18.1,
    /// 19.4 and 20.3. Move Own and the gap of 8 to the last rival changes.
    /// </summary>
    public static readonly Story Story = new("Race/1", "Brakes Are an Opinion",
        "Round Orchard Hill and out under it. Second place is a view of a number plate.")
    {
        Sign = MapIconType.QuestLine6,
        Start = static () => Own.Moved(-1, 2.4f) with { Facing = Own.Facing - 30 }, // between the sports car and the parked ones
        After = ["Tutorial/TutorialQuest"],
        IsRepeatable = true,
        Steps = static () =>
        [
            CloseStreets(),
            Bring("Car/SportCar2", Own),
            GetIn().Errand("Get into the sports car."),
            NothingIsACrime(true), // the police only watch the race
            Race(Round, 32,
                ("Old Brann", "Car/Brisko2", "NPC/OldMan1", 18.1f, Round.At(10)),
                ("Mika", "Car/SportCar2", "NPC/SimpleWoman2", 19.4f, Round.At(18)),
                ("The Opinion", "Car/SportCar1", "NPC/BottleMan", 20.3f, Round.At(26))).Errand("Finish first. The others leave at 2, as always."),
            NothingIsACrime(false),
        ],
        Pays = [Pay(400, 120), Pay(240, 40)],
    };
}
