/*
 * Throws random mishaps at a group of 24 people and checks that their bookkeeping survives. The
 * test loop replaces whoever is gone, calls Strike on one of them, and runs a frame now and then;
 * CheckEverybody compares presenter, body and state of each. In the end all are removed, and the
 * number of bodies, people and lasting effects must be what it was before the first came. Fires
 * stands in for the effects manager to count the last of these.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Everything that can happen to people happens to them, in any order.</summary>
public sealed class StormYard : CrowdYard
{
    private static readonly string[] types = ["NPC/DefaultNPC", "NPC/SimpleMan1", "NPC/BlackGangster1", "NPC/Police1Strong", "Zombie/Fat", "NPC/OldWoman1"],
        effects = [StatusEffectType.Flame, StatusEffectType.Freeze, StatusEffectType.Dance, StatusEffectType.Telekinetic];

    private readonly Fires fires = new();
    private readonly List<int> ids = [];

    protected override IEnumerable<Behaviour> Managers => [fires];

    [Fact]
    public void Ten_thousand_mishaps_leave_nobody_in_two_places_and_nothing_behind()
    {
        Run(0.1f);
        // Taken before anybody is placed, as the measure for what may be left at the end.
        var before = Bodies;
        var random = new RandomSource(5);
        for (var i = 0; i < 10000; i++)
        {
            // Strike needs living entries in the list, so those who are gone are dropped first and
            // the group is filled up again.
            ids.RemoveAll(id => !People.IsContainsParentId(id));
            while (ids.Count < 24) ids.Add(Place(random.Pick(types), random.Range(-20f, 20f), random.Range(-20f, 20f), random.Range(0f, 360f)));
            Strike(random.Pick(ids), random);
            // Eight mishaps share a frame, so they meet people whose last one has not been worked
            // off yet.
            if (i % 8 == 0) World.Frame();
            // Round 500 is checked in the middle of a frame's mishaps, round 1000 right after a
            // frame, as 1000 divides by 8 and 500 does not.
            if (i % 500 == 0) CheckEverybody();
        }
        CheckEverybody();
        foreach (var id in ids) People.ForcedRemoveObjectByID(id);
        Run(0.1f);
        Assert.Equal((0, 0), (People.GetNpcCount(), fires.Count));
        Assert.Equal(before, Bodies);
    }

    /// <summary>The number of bodies in the world outside of the pools.</summary>
    private int Bodies => Scene.FindAll<SkinView>().Count;

    private void CheckEverybody()
    {
        var worn = new HashSet<SceneObject>();
        foreach (var id in ids)
        {
            // He may have gone since the list was last cleaned.
            if (!People.IsContainsParentId(id)) continue;
            var person = Ward.Of(id);
            // Add returns false for a body that an earlier person in this round already has.
            Assert.True(worn.Add(person.Presenter.GetModel()), "Two people share a body.");
            Assert.Equal(id, person.Presenter.ID);
            Assert.Equal(person.Presenter.GetRootGameObject(), person.Presenter.GetModel().Parent);
            Assert.True(person.Presenter.GetRootGameObject().IsActiveInHierarchy);
            Assert.Equal(person.CurrentState is NPCState.Ragdoll or NPCState.Aerostat, person.Presenter.IsRagdoll);
            // One way only: the living may lie as ragdolls, too.
            Assert.True(!person.Status.IsDead || person.Presenter.IsRagdoll, "The dead do not stand.");
            // One coordinate that is not a number or is infinite spoils the length, so this covers
            // all three.
            Assert.True(float.IsFinite(person.GetInstancePosition().Length()));
        }
    }

    private void Strike(int id, RandomSource random)
    {
        var (way, at) = (random.OnSphere(), Ward.Of(id).GetInstancePosition() + Vector3.UnitY);
        // Drawn from the same list, so somebody can be his own attacker.
        var attacker = random.Pick(ids);
        // The more numbers a mishap has, the more often it comes: a hit has three, a kick one.
        switch (random.Range(0, 16))
        {
            case 0 or 1 or 2: Dialer.Dial<IHitReceiverManager>(id).Hit(Blow(random.Pick(Enum.GetValues<DamageType>()))); break;
            case 3 or 4: Dialer.Dial<IMeleeHitReceiverManager>(id).HitMelee(Blow(DamageType.Blunt)); break;
            case 5: Dialer.Dial<IExplodableManager>(id).Explode(id, attacker, at, way, random.Range(0f, 60f), DamageType.Simple, 400, ForceMode.Impulse); break;
            case 6: Dialer.Dial<IKickableManager>(id).Kick(id, new() { Damage = 5, forceByMass = Curve.Constant(20) }, at, way); break;
            case 7 or 8 or 9: Scene.Find<StatusEffectManager>()!.AddStatus(random.Pick(effects), id, attacker, at); break;
            case 10: People.DropNPCToRagdoll(id, random.Chance(0.5f) ? OrderExecute.Now : OrderExecute.Delay, way * 10); break;
            case 11: Dialer.Dial<IRopeDraggableManager>(id).Drag(id, at, way * 8); break;
            case 12: Dialer.Dial<ITelekinesisReactable>(id).Grab(id, way); break;
            case 13: Dialer.Dial<IAerostatAttacherManager>(id).AttachAerostat(id, at); break;
            case 14: People.JumpAside(id); break;
            // Control is taken in the condition itself; if that fails, nothing happens in this
            // round. Otherwise the body belongs to nobody and has to go to the pool or back to
            // People, or it would be left over in the final count.
            case 15 when People.TryRemoveNPCControl(id, out var status, out var model):
                // Given away, and back in the same frame.
                if (status.IsDead) Scene.Find<PoolManager>()!.ReturnToPool(model);
                else People.TakeControllAboveNPC(model, status);
                break;
        }

        HitParams Blow(DamageType type) => new()
        {
            OwnerId = id, OtherId = attacker, Damage = random.Range(0f, 25f), EquilibriumDamage = random.Range(0f, 60f), DamageType = type, HitPos = at, HitDir = way,
        };
    }

    /// <summary>Counts what burns and glows on people.</summary>
    private sealed class Fires : Behaviour, IVFXManager
    {
        /// <summary>
        /// An effect is known by type and id: started twice it counts once, and one stop ends it.
        /// </summary>
        private readonly HashSet<(string, int)> lasting = [];

        public int Count => lasting.Count;
        public void EmitEffect(VFXParameters incParameters) { }

        public void PlayEffect(VFXParameters incParameters)
        {
            if (incParameters is ParentedVFXParameters) lasting.Add((incParameters.Type, incParameters.Identificator));
        }

        public void StopEffect(VFXParameters incParameters) => lasting.Remove((incParameters.Type, incParameters.Identificator));
    }
}
