using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You protect an old lady who has not seen a street for 31 years. After ten seconds it is clear who protects whom.</summary>
internal static class Quorum
{
    private static Spot Gate => Spot.At(-215, 905);
    private static Spot Quay => Spot.At(-300, 632);

    public static readonly Story Story = new("Team/Quest1", "Quorum", "The mayor has to sign in person. It is a long way for somebody who likes it quiet.")
    {
        Start = static () => Spot.At(-215, 1062),
        After = ["Additional/Parashute", "Shoot/3"],
        Steps = static () =>
        [
            Talk(Huyuchi.Phones("Two residents must sign. I am one."), You.Says("It may get loud."), Huyuchi.Phones("I have brought something for that.")),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Teammate, mustLive: true, ("NPC/QuestActors/Huyuchi", Spot.At(-213, 1056))),
            GoTo(Gate, 6),
            Foes(("NPC/UrbanMan1", Spot.At(-212, 880)), ("NPC/UrbanMan1", Spot.At(-218, 876)), ("NPC/SimpleMan3WithGun", Spot.At(-214, 866))),
            BeatThem(),
            GoTo(Quay, 6, onFoot: true),
            Foes(("NPC/UrbanMan1", Spot.At(-330, 628)), ("NPC/UrbanMan2", Spot.At(-334, 634)), ("NPC/UrbanMan1", Spot.At(-342, 634)),
                ("NPC/SimpleMan3WithGun", Spot.At(-350, 628))),
            BeatThem(),
            GoTo(Spot.Before("Port Authority", 5), 4, onFoot: true),
            SendAllHome(),
            Talk(Ola.Says("One signature. The rule says two."), Jo.Phones("Nobody ever asked me."), Huyuchi.Phones("It's louder than I remember. Reload.")),
        ],
        Pays = [Pay(900, 260, "Weapon/Shotgun/T4")],
    };
}
