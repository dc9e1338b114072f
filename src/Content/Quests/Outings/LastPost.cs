using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A round of letters on Gull Island, on foot, before the boat goes. Only a player who never stops catches it.</summary>
internal static class LastPost
{
    private static readonly Story story = new("TestLineExternal/Quest00", "Last Post", "Five doors on Gull Island, ninety seconds, and no bicycle.")
    {
        Start = static () => Spot.At(-326, 1099), // With a wall behind the player, the camera would look down at the grass.
        IsRepeatable = true,
        Steps = static () =>
        [
            Clock(90, "The boat has gone. That is tomorrow's post now."),
            GoTo(Spot.At(-297, 1086), 3, onFoot: true).Errand("First letter: the terminal, front door."),
            GoTo(Spot.At(-308, 1116), 3, onFoot: true).Errand("Second letter: the terminal, back door. The two don't speak."),
            GoTo(Spot.At(-258, 1116), 3, onFoot: true).Errand("Third letter: the gate. Nobody leaves before the post."),
            GoTo(Spot.At(-333, 1112), 3, onFoot: true).Errand("Fourth letter: the tower. Ground floor, luckily."),
            GoTo(Spot.At(-390, 1147), 3, onFoot: true).Errand("Last letter: the hangar. It says that the post is late."),
            StopClock(),
        ],
        Pays = [Pay(400, 120), Pay(120, 30)],
    };

    public static readonly Outing Outing = new(GameModeType.ExternalQuest0, "ExternalMission0", "boat",
        static () => Spot.Before("Port Authority", 4, 20), story, After: "Additional/Parashute");
}
