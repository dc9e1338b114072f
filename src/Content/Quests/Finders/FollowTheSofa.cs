/*
 * Puts the player into a taxi behind a van with his sofa, keeps him within a range of distances
 * until the van arrives, and ends with a talk in the hall.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You follow a van that carries your own sofa. Its driver stops at every yellow light.</summary>
internal static class FollowTheSofa
{
    private static readonly Lazy<Way> route = new(static () => Way.Past((160, 162), (650, 250), (655, 750)));

    /// <summary>
    /// Leaves out the first 70 of the cached route, which gives the van a lead, and ends it at the
    /// gate. Its start is also where the sofa is put.
    /// </summary>
    private static Way Van => route.Value.After(70).UpTo(Gate);
    private static Spot Hall => Spot.At(674, 748);
    /// <summary>
    /// About 9.4 from Hall and so inside the radius of 12 that GoTo uses: whoever follows the van
    /// to its end has little more to do than get out.
    /// </summary>
    private static Spot Gate => Spot.At(666, 753);

    /// <summary>
    /// The sofa is put at the start of the van's route before Follow brings the van. ClearAway
    /// waits until the player has reached the hall, so that the sofa is gone when Jo speaks of row
    /// 14.
    /// </summary>
    public static readonly Story Story = new("Vehicle/VehicleSpying_1", "Follow the Sofa",
        "Your sofa has crossed Crown Bridge without you. See where it goes. Don't be seen seeing.")
    {
        Start = static () => Spot.At(189, 181),
        After = ["Main/1"],
        Steps = static () =>
        [
            // The player drives somebody else's taxi, which must not count as a crime.
            NothingIsACrime(true),
            Bring("Car/Taxi", Spot.Road(180, 173)),
            GetIn().Errand("Get into the taxi."),
            Put(RoofLoads.Sofa, Van.Start),
            Follow("Car/Van", "NPC/UrbanMan1", Van, near: 5, far: 280, speed: 14).Errand("Follow the van with your sofa. Not too close.")
                .Remarks(new("Taxi radio"), "Car 12, somebody wants to go to the beach.", "Car 12, he says you have just driven past him.",
                    "Car 12, he has walked.", "Car 12, the driver is here with me. Who is this?",
                    "Car 12, he says that the sandwich under the seat is his.", "Car 12, somebody is asking for a taxi that takes a sofa.",
                    "Car 12, you drive better than he does. Are you free on Thursdays?"),
            NothingIsACrime(false),
            GoTo(Hall, radius: 12, onFoot: true).Errand("Go to Jo's hall and ask for your sofa."),
            ClearAway(), // Jo's people have carried the sofa into the hall
            Talk(Jo.Says("You took your time."), You.Says("Where is my sofa?"), Jo.Says("Row 14, between the piano and the other piano.")),
        ],
        Pays = [Pay(500, 160)],
    };
}
