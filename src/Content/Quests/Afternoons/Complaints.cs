/*
 * Lines up five people before the counter and gives the player 90 seconds to kick them all away,
 * provided that he has the kick.
 */
using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You clear the queue before the counter, which closes all the same.</summary>
internal static class Complaints
{
    private static Spot Queue => Spot.Before("Port Authority", 7, 4);

    /// <summary>
    /// The check for the kick comes first, since the lesson can't be done without it. The queue
    /// stands 1.3 apart, from 0 to 5.2, with old men at the even places and women at the odd ones.
    /// The clock is set after the talk, so reading costs no time. There is one remark for each of
    /// the five people, so a change to the number needs new remarks.
    /// </summary>
    public static readonly Story Story = new("Tutorial/KickNPCQuest", "Complaints",
        "Nobody has ever got through to the complaints counter. It says so on the door. You need the mighty kick to try.")
    {
        Start = static () => Spot.Before("Port Authority", 10, 9),
        After = ["Tutorial/BuyKickAbilityQuest"],
        IsRepeatable = true,
        Steps = static () =>
        [
            OnlyWith(AbilityNames.KickAbility, orElse: "You own a kick and keep it in the shop."),
            Talk(Ola.Says("There are five people ahead of you."), You.Says("They came after me."),
                Ola.Says("That is a complaint. You're next. We close in 90 seconds.")),
            NothingIsACrime(true),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Frozen, mustLive: false,
                [.. Enumerable.Range(0, 5).Select(static i => (i % 2 == 0 ? "NPC/OldMan1" : "NPC/SimpleWoman2", Queue.Moved(0, i * 1.3f)))]),
            Clock(90, "The counter has closed. You can complain about that tomorrow."),
            Lesson("KickNPCTutorial").Errand("Kick them out of the queue.")
                .Remarks(Ola, "Four people ahead of you.", "Three people ahead of you.", "Two people ahead of you.",
                    "One person ahead of you.", "You're next. We're closed."),
        ],
        Pays = [Pay(100, 40), Pay(40, 20)],
    };
}
