/*
 * Runs an escort as one list of steps from top to bottom: the mayor joins as a teammate who must
 * live, then two rounds of walking and fighting lead to counter 4. Bridge and Quay each serve
 * twice, as the goal of a walk and as the point from which the foes of the next fight are placed.
 * Crimes are ignored from the first step until the arrival at the counter, and the people are sent
 * home last.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You protect an old lady who has not seen a street for 31 years. Soon it turns out that she protects you.</summary>
internal static class Quorum
{
    /// <summary>
    /// Given to all three walks, so its wording must suit each of them.
    /// </summary>
    private const string Together = "The mayor walks. Wait for her.";

    /// <summary>
    /// The walk ends within 6 of this point and the nearest foe stands 18 ahead of it, so at least
    /// 12 remain between them when the fight begins.
    /// </summary>
    private static Spot Bridge => Spot.At(-222, 985, 0);
    private static Spot Quay => Spot.At(-360, 770, 0);

    /// <summary>
    /// The Assessor's quest names "Team/Quest1" in its After, so the two must change together.
    /// </summary>
    public static readonly Story Story = new("Team/Quest1", "Quorum",
        "A fight. Two residents must sign before a chart is corrected. One of them has not seen a street for 31 years.")
    {
        Start = static () => Spot.At(-215, 1062),
        After = ["Additional/Parashute", "Shoot/3"],
        Steps = static () =>
        [
            NothingIsACrime(true),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Teammate, mustLive: true, (Huyuchi.Body, Spot.At(-213, 1056))),
            Wait(0.2f), // she has just appeared
            Talk(Huyuchi.Says("To correct a chart, two residents must sign. I am one."), You.Says("It may get loud."), Huyuchi.Says("I am also the police.")),
            GoTo(Bridge, 6, together: Together).Errand("Walk with the mayor to the bridge."),
            FoesOfBoth(("NPC/UrbanMan1", Bridge.Moved(18, 1)), ("NPC/UrbanMan3", Bridge.Moved(20, -1)), ("NPC/SimpleMan3WithGun", Bridge.Moved(26))),
            BeatThem().Errand("Keep the mayor safe.").Remarks(Huyuchi, "That was the police.", "The fire brigade.", "Also me."),
            GoTo(Quay, 6, onFoot: true, together: Together).Errand("Walk with the mayor to the quay.")
                .Remarks(Huyuchi, "That lamp is crooked. I reported it to myself.", "I promised benches here. Nobody complained.",
                    "The sea used to be further away.", "Good turnout today. Two."),
            FoesOfBoth(("NPC/UrbanMan1", Quay.Moved(16, 2)), ("NPC/UrbanMan2", Quay.Moved(18, -2)), ("NPC/UrbanMan3", Quay.Moved(21)),
                ("NPC/SimpleMan3WithGun", Quay.Moved(28, 2))),
            BeatThem().Errand("Keep the mayor safe.")
                .Remarks(Huyuchi, "The orchestra.", "Second violin.", "The football team. We are one short.", "Full time."),
            GoTo(CounterFour, onFoot: true, together: Together).Errand("Bring the mayor to the Port Authority."),
            NothingIsACrime(false),
            Talk(Ola.Says("One signature. The rule says two."), Jo.Says("Nobody ever asked me."), Huyuchi.Says("It's louder than I remember. Reload.")),
            SendAllHome(),
        ],
        Pays = [Pay(900, 260, "Weapon/Shotgun/T4")],
    };
}
