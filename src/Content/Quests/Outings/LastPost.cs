using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A round of letters on Gull Island, on foot, before the boat goes. Whoever stops to look at the sea is too late.</summary>
internal static class LastPost
{
    private static readonly Story story = new("TestLineExternal/Quest00", "Last Post", "Five doors on Gull Island, ninety seconds, and no bicycle.")
    {
        Start = static () => Spot.At(-326, 1099), // Not with his back to a wall, or he would look at the grass.
        IsRepeatable = true,
        Steps = static () =>
        [
            Clock(90),
            GoTo(Spot.At(-297, 1084), 3, onFoot: true).Errand("Bring the letters from door to door."),
            GoTo(Spot.At(-262, 1120), 3, onFoot: true),
            GoTo(Spot.At(-290, 1150), 3, onFoot: true),
            GoTo(Spot.At(-340, 1148), 3, onFoot: true),
            GoTo(Spot.At(-333, 1112), 3, onFoot: true),
            StopClock(),
        ],
        Pays = [Pay(400, 120), Pay(120, 30)],
    };

    public static readonly Outing Outing = new(GameModeType.ExternalQuest0, "ExternalMission0", "boat", static () => Spot.Before("Port Authority", 4, 9), story, After: "Additional/Parashute");
}
