using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You shadow the van with your own sofa in it, and its driver waits at every yellow light.</summary>
internal static class FollowTheSofa
{
    private static readonly Lazy<Way> route = new(static () => Way.Past((-894, 340), (-480, 160), (110, 150), (650, 250), (740, 630)));

    private static Spot Hall => Spot.At(760, 655);

    public static readonly Story Story = new("Vehicle/VehicleSpying_1", "Follow the Sofa", "They have come back for the sofa. See where it goes. Don't be seen seeing.")
    {
        Start = static () => Spot.Before("Home", 8, 4),
        After = ["Main/1"],
        Steps = static () =>
        [
            JumpPads(false),
            Bring("Car/Taxi", route.Value.Kerb),
            GetIn(),
            Follow("Car/Van", "NPC/UrbanMan1", route.Value.After(45), near: 8, far: 180, speed: 11),
            GoTo(Hall, 4, onFoot: true),
            Talk(Jo.Says("You took your time."), You.Says("Where is my sofa?"), Jo.Says("Row 14, between the piano and the other piano.")),
        ],
        Pays = [Pay(500, 160)],
    };
}
