namespace Ostrel.Zelkor.Yards;

/// <summary>A row of people, each of whom meets with something else: a strip for the eye.</summary>
[Yard("Blows")]
public sealed class BlowsYard : CrowdYard
{
    private static readonly (string Type, string Blow)[] row =
    [
        ("NPC/DefaultNPC", "bullet"), ("NPC/SimpleWoman2", "fist"), ("NPC/FatMan2", "knock"), ("NPC/BlackGangster3", "blast"),
        ("NPC/Police1Strong", "deadly"), ("Zombie/Man1", "kick"), ("NPC/SimpleMan1", "Flame"), ("NPC/BodyBuilder1", "Dance"), ("NPC/OldWoman1", "ice"),
    ];

    private readonly List<int> ids = [];
    private bool isStruck;

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        scene.Add("Camera", o => o.At(0, 1.8f, -8.2f).Turned(8, 0, 0).Add(new CameraView()));
    }

    [Fact]
    public void The_frozen_break()
    {
        var id = Place("NPC/OldWoman1", 0, 4);
        Run(0.3f);
        Freeze(id);
        Run(0.1f);
        Assert.Equal(NPCBehaviourType.Frozen, Ward.Of(id).BehaviourController.CurrentBehaviourType);
        People.DropNPCToRagdoll(id, OrderExecute.Delay, Vector3.Zero);
        RunUntil(() => !People.IsNPCAlive(id), within: 0.2f);
        Assert.Equal(DamageType.Ice, Ward.StatusOf(id).LastHit.DamageType);
        RunUntil(() => !People.IsContainsParentId(id), within: 5.2f);
    }

    protected override void Play()
    {
        if (ids.Count == 0)
            foreach (var (i, person) in row.Index()) ids.Add(Place(person.Type, i * 1.25f - 5, 0));
        if (Time.Now < 1 || isStruck) return;
        isStruck = true;
        foreach (var (i, person) in row.Index()) Strike(ids[i], person.Blow);
    }

    private void Freeze(int id)
    {
        for (var i = 0; i < 5; i++) Scene.Find<StatusEffectManager>()!.AddStatus(StatusEffectType.Freeze, id, -1, default);
    }

    private void Strike(int id, string kind)
    {
        var at = Ward.Of(id).GetInstancePosition() + new Vector3(0.1f, 1.3f, -0.15f);
        switch (kind)
        {
            case "bullet": Shoot(id, 5); break;
            case "deadly": Shoot(id, 1000); break;
            case "fist": Strike(5); break;
            case "knock": Strike(1000); break;
            case "blast": Dialer.Dial<IExplodableManager>(id).Explode(id, -1, at, Maths.Normalise(new Vector3(0, 0.6f, 1)), 20, DamageType.Simple, 500, ForceMode.Impulse); break;
            case "kick": Dialer.Dial<IKickableManager>(id).Kick(id, new() { Damage = 15, forceByMass = Curve.Constant(20) }, at, Maths.Normalise(new Vector3(0, 0.3f, 1))); break;
            case "ice":
                Freeze(id);
                People.DropNPCToRagdoll(id, OrderExecute.Delay, Vector3.Zero);
                break;
            default: Scene.Find<StatusEffectManager>()!.AddStatus(kind, id, -1, at); break;
        }

        void Strike(float knock) => Dialer.Dial<IMeleeHitReceiverManager>(id).HitMelee(new() { OwnerId = id, OtherId = -1, Damage = 5, EquilibriumDamage = knock, DamageType = DamageType.Blunt, HitPos = at, HitDir = Vector3.UnitZ });
    }
}
