/*
 * Sends the player to the shop for the kick and then lets him use it on his own front door.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>Jo's people have brought your door back, but it is the wrong way round.</summary>
internal static class TheDoorSticks
{
    private static Spot Door => Spot.DoorOf("Home").Moved(-3.46f, 0);

    /// <summary>
    /// The kick is learned before the door appears, because the door can only be opened with it.
    /// The first ClearAway removes the closed door before the open one is put at the same spot;
    /// otherwise both would stand in each other. The last one takes the open door away again.
    /// </summary>
    public static readonly Story Story = new("Tutorial/BuyKickAbilityQuest", "The Door Sticks",
        "Your front door is back. It has been dusted, labelled and hung the wrong way round.")
    {
        Start = static () => Spot.Before("Home", 3, -2, turned: 180),
        After = ["Shoot/3"],
        Steps = static () =>
        [
            Talk(Jo.Says("Your door is back. Pull."), You.Says("It says push."), Jo.Says("It's your door.")),
            LearnInShop(AbilityNames.KickAbility, "BuyKickAbilityTutorial", "EquipKickAbilityTutorial").Errand("Buy something for the door in the shop."),
            Put(Marks.FrontDoor, Door),
            KickDown(Door.Moved(1.2f), "KickDoorTutorial").Errand("Open your door."),
            ClearAway(),
            Put(Marks.OpenDoor, Door),
            Wait(1),
            Talk(You.Says("It's open."), Jo.Says("The door?"), You.Says("The house.")),
            ClearAway(),
        ],
        Pays = [Pay(0, 60)],
    };
}
