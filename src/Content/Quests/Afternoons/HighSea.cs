/*
 * Introduces the casino with a short talk before its door and then takes the player inside.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The casino counts as a ship, because gambling is only allowed at sea.</summary>
internal static class HighSea
{
    /// <summary>
    /// The talk has to come before Enter, which switches to the casino's own game mode. This story
    /// is not marked as repeatable.
    /// </summary>
    public static readonly Story Story = new("Casino/Enter", "High Sea", "Gambling is only allowed at sea. On paper, the lawn is the sea.")
    {
        Start = static () => Spot.Before("Casino Tramonto", 8, 6),
        After = ["Main/1"],
        Steps = static () =>
        [
            Talk(Jackson.Says("The licence is for a ship. So this is one."), You.Says("It has a porch."), Jackson.Says("Welcome aboard. Mind the lawn."),
                Jackson.Says("The crew is paid in advance. Most of it comes back to us."), Jackson.Says("That's all I wanted. The tables want more.")),
            Enter(GameModeType.Casino),
        ],
        Pays = [Pay(100, 40)],
    };
}
