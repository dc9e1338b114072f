/*
 * Defines a repeatable assault as a list of steps and offers it as a separate mode of the game.
 * The player gets a rifle and a teammate, beats one squad in the yard and another at the far end,
 * then returns to the gate. The freeze on crimes and the loan of the rifle are both undone before
 * the last talk.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You enter Fort Ansel by the front gate and fight all of its soldiers.</summary>
internal static class OpenDay
{
    /// <summary>
    /// Looked up anew on each read, so the city's ground is searched only when a step or sign needs
    /// the place.
    /// </summary>
    private static Spot Gate => Spot.At(-935, -880);
    private static Spot Yard => Spot.At(-1030, -880);
    private static Spot Far => Spot.At(-1080, -880);

    /// <summary>
    /// Odd indexes put a soldier farther back, which staggers each squad: the first stands at x
    /// -1040, -1048, -1040 and so on, with z from -895 to -863.
    /// </summary>
    private static readonly Story story = new("Shoot/4", "Open Day", "Fort Ansel opens its gates once a year. This is not the day.")
    {
        Start = static () => Gate,
        IsRepeatable = true,
        Steps = static () =>
        [
            NothingIsACrime(true),
            Lend("Weapon/Rifle/MA"),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Teammate, mustLive: false, ("NPC/BlackGangster1Teammate", Gate.Moved(2, 2))),
            Talk(Soma.Phones("I'm lending you a man. I want him back.")),
            GoTo(Yard, 25).Errand("Get into the fort."),
            FoesOfBoth([.. Enumerable.Range(0, 5)
                .Select(static i => (i % 2 == 0 ? "NPC/Soldier1" : "NPC/Soldier2", Spot.At(-1040 - i % 2 * 8, -895 + i * 8)))]),
            BeatThem().Errand("Beat the guards."),
            GoTo(Far, 20).Errand("Go on to the far end."),
            FoesOfBoth([.. Enumerable.Range(0, 6)
                .Select(static i => (i % 3 == 0 ? "NPC/Soldier3" : "NPC/Soldier2", Spot.At(-1090 - i % 2 * 10, -900 + i * 8)))]),
            BeatThem().Errand("Beat the guards."),
            // Inside the fence his being there is a crime again as soon as the police look.
            GoTo(Gate, 10).Errand("Out by the gate. Visiting hours are over."),
            TakeWeaponBack(),
            SendAllHome(),
            NothingIsACrime(false),
            Talk(Soma.Phones("I said I want him back. He says it was a lovely day out."), You.Says("He may come again.")),
        ],
        ForSale = ("Weapon/Rifle/MA", 0.5f),
        Pays = [Pay(900, 220), Pay(90, 30)],
    };

    /// <summary>
    /// Must stay below story, because static fields are set in textual order and this would
    /// otherwise receive null.
    /// </summary>
    public static readonly Outing Outing = new(GameModeType.AssaultMission, "AssaultMission", "rifle", static () => Gate, story, After: "Aerostat/1");
}
