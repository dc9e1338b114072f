using static Ostrel.Zelkor.Mission.NPCBehaviourType;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Who comes to the arena when. Each wave has one idea, and that lies in who comes: where from is drawn by lot. After the last
/// one they begin anew, a little harder to kill each time.
/// </summary>
public static class Waves
{
    private static readonly Curve tougher = Curve.Linear((0, 1), (50, 11));

    public static readonly SpawnData[] NowServing =
    [
        // The queue: time is yours, ammunition is not.
        Plan(Mixed(Applicants(7), ApplicantLadies(7))),
        // Somebody jumps it: few, but now.
        Plan(Mixed(Hurried(5), HurriedLadies(4))),
        // The crowd is a wall, and someone spits over it.
        Plan(Mixed(Applicants(6), ApplicantLadies(6), Spitters(6))),
        // Walking bombs, just ahead of the people they should hit.
        Plan(Mixed(Fitters(4)), Mixed(Applicants(10))),
        // Who comes first is not who matters.
        Plan(Mixed(Hurried(8), ApplicantLadies(12))),
        // The whole family, and the aunts stand in front.
        Plan(Mixed(Of("Zombie/Fat", 2, 300, ZombieChaseAndAttack)), Mixed(Applicants(8), Hurried(6), Spitters(5), Fitters(3))),
    ];

    private static SpawnData Plan(params ComplexBlock[] blocks) => new() { blocks = blocks };
    private static ComplexBlock Mixed(params SimpleBlock[] blocks) => new(isRandom: true, blocks);
    private static SimpleBlock Applicants(int count) => Of("Zombie/Man1", count, 60, ZombieChaseAndAttack);
    private static SimpleBlock ApplicantLadies(int count) => Of("Zombie/Woman1", count, 60, ZombieChaseAndAttack);
    private static SimpleBlock Hurried(int count) => Of("Zombie/Man2", count, 45, ChaseAndAttackWithoutRunaway);
    private static SimpleBlock HurriedLadies(int count) => Of("Zombie/Woman2", count, 45, ChaseAndAttackWithoutRunaway);
    private static SimpleBlock Spitters(int count) => Of("Zombie/Spit", count, 50, ChaseAndDistanceAttack);
    private static SimpleBlock Fitters(int count) => Of("Zombie/Man3", count, 80, ZombieChaseAndExplode);

    private static SimpleBlock Of(string name, int count, int health, NPCBehaviourType behaviour) =>
        new(name, count, behaviour, new WaveNpcModifier { defaultHp = health, multiplierByWave = tougher });
}
