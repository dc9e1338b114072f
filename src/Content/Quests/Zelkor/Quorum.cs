using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You protect an old lady who has not seen a street for 31 years. After ten seconds it is clear who protects whom.</summary>
internal static class Quorum
{
    private static Spot Bridge => Spot.At(-222, 985, 0);
    private static Spot Quay => Spot.At(-360, 770, 0);

    public static readonly Story Story = new("Team/Quest1", "Quorum", "The mayor has to sign in person. It is a long way for somebody who likes it quiet.")
    {
        Start = static () => Spot.At(-215, 1062),
        After = ["Additional/Parashute", "Shoot/3"],
        Steps = static () =>
        [
            Talk(Huyuchi.Phones("Two residents must sign. I am one."), You.Says("It may get loud."), Huyuchi.Phones("I am also the police.")),
            NothingIsACrime(true),
            People(QuestNpcRelation.Friend, NPCBehaviourType.Teammate, mustLive: true, ("NPC/QuestActors/Huyuchi", Spot.At(-213, 1056))),
            GoTo(Bridge, 6).Errand("Walk with the mayor to the bridge."),
            Foes(("NPC/UrbanMan1", Bridge.Moved(18, 1)), ("NPC/UrbanMan1", Bridge.Moved(20, -1)), ("NPC/SimpleMan3WithGun", Bridge.Moved(26))),
            BeatThem().Errand("Keep the mayor safe."),
            GoTo(Quay, 6, onFoot: true).Errand("Walk with the mayor to the quay."),
            Foes(("NPC/UrbanMan1", Quay.Moved(16, 2)), ("NPC/UrbanMan2", Quay.Moved(18, -2)), ("NPC/UrbanMan1", Quay.Moved(21)),
                ("NPC/SimpleMan3WithGun", Quay.Moved(28, 2))),
            BeatThem().Errand("Keep the mayor safe."),
            GoTo(Spot.Before("Port Authority", 5), 4, onFoot: true).Errand("Bring the mayor to the Port Authority."),
            SendAllHome(),
            NothingIsACrime(false),
            Talk(Ola.Says("One signature. The rule says two."), Jo.Phones("Nobody ever asked me."), Huyuchi.Phones("It's louder than I remember. Reload.")),
        ],
        Pays = [Pay(900, 260, "Weapon/Shotgun/T4")],
    };
}
