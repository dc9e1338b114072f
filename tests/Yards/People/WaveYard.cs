/*
 * Checks that a spawn plan is followed block by block, with room for three people at a time. The
 * test kills the five planned people one after another, and each death makes room for whoever is
 * next. Gather notes who has appeared, in order, while the listeners write the two closing events
 * into `told`.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Waves of enemies, as their plan says.</summary>
public sealed class WaveYard : CrowdYard
{
    private readonly List<string> told = [];
    private readonly NpcGeneratorManager generator = new();

    protected override IEnumerable<Behaviour> Managers => [generator];

    [Fact]
    public void A_plan_comes_in_its_order_as_far_as_there_is_room()
    {
        var waves = generator;
        waves.AddListener<NpcGeneratorIsCompleted>(_ => told.Add("all came"), EventContextType.Scene);
        waves.AddListener<AllNpcAreOver>(_ => told.Add("all dead"), EventContextType.Scene);
        waves.SetSpawnPosition([Scene.Add("Gate", o => o.At(5, 0, 5)).Transform]);
        (waves.MaxNpcCount, waves.MaxNpcCount) = (3, -1);
        waves.SetGenerator(new SpawnData
        {
            blocks =
            [
                new(false, [new("Zombie/Man1", 2, NPCBehaviourType.Frozen), new("Zombie/Fat", 1, NPCBehaviourType.Frozen)]),
                new(true, [new("Zombie/Man2", 1, NPCBehaviourType.Frozen), new("Zombie/Woman2", 1, NPCBehaviourType.Frozen, new WaveNpcModifier { defaultHp = 100, multiplierByWave = Curve.Constant(1.001f) })]),
            ],
        });
        Run(0.1f);
        // A plan alone brings nobody; that takes Activate.
        Assert.Equal(0, People.GetNpcCount());
        waves.Activate();
        var came = new List<int>();
        Run(0.2f);
        Gather(came);
        Assert.Equal(["Zombie/Man1", "Zombie/Man1", "Zombie/Fat"], came.Select(id => Ward.StatusOf(id).NPCInfo.GetName()));

        for (var i = 0; i < 5; i++)
        {
            // Three of five fit at first, so the last comes after the second death, and the news
            // is there from i = 2 on.
            Assert.Equal(i > 1, told.Contains("all came"));
            // 100 HP times 1.001 is 100.1, for which 101 is expected.
            if (Ward.StatusOf(came[i]) is { NPCInfo: var type } status && type.GetName() == "Zombie/Woman2") Assert.Equal(101, status.CurrentHP);
            Shoot(came[i], 10000);
            Run(0.1f);
            Gather(came);
        }
        Assert.Equal(["all came", "all dead"], told);
        Assert.Equal(5, came.Count);
        waves.Deactivate();
    }

    /// <summary>
    /// Appends just the newcomers, sorted by id, because a dictionary promises no order of its own.
    /// </summary>
    private void Gather(List<int> came)
    {
        var present = new Dictionary<int, IBaseNPCPresenter>();
        People.GetPresenters(present);
        came.AddRange(present.Keys.Order().Where(id => !came.Contains(id)));
    }
}
