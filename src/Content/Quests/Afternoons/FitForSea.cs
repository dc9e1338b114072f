using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>Everyone who lives at sea needs a seaman's medical. The doctor went to lunch in spring; the treadmill is still running.</summary>
internal static class FitForSea
{
    private static Spot Treadmill => Treadmills.Near(-950, 0);

    /// <summary>Where the doctor stands, beside the treadmill.</summary>
    private static Spot Doctor => Treadmill.Moved(2.6f, -1.9f) with { Facing = Treadmill.Facing + 120 };

    public static readonly Story Story = new("MiniGame/TrainerTreadmill", "Fit for Sea", "On paper you live at sea. Whoever lives at sea needs a medical.")
    {
        Start = static () => Treadmill.Moved(-10, -3),
        After = ["MiniGame/ATMHacking"],
        IsRepeatable = true,
        Steps = static () =>
        [
            Talk(Ola.Says("Rule 9: whoever lives at sea is fit for it."), You.Says("Who says so?"),
                Ola.Says("A treadmill. The doctor is at lunch. Since spring.")),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Frozen, mustLive: false, ("NPC/OldMan1", Doctor)),
            RunOn(Treadmill).Errand("Run on the treadmill until it stops."),
            Talk(new Speaker("The doctor").SaysAt(Doctor, "Fit. You can stop."), You.Says("You're back from lunch?"),
                new Speaker("The doctor").SaysAt(Doctor, "I can see you from here.")),
            SendAllHome(),
        ],
        Pays = [Pay(200, 60), Pay(80, 20)],
    };
}
