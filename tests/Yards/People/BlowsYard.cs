/*
 * Shows how people react to blows, and tests some of those reactions one by one. Play picks the
 * blow from the clock; when it changes, Enter clears the row away and sets up a new one, and then
 * Strike deals the blow to each person, once or several times. The fields turn, struck and since
 * hold which blow is on, how often it has fallen and how long the row has stood. The tests place
 * people of their own, but share Freeze and SendCar with the show.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>
/// Five people, one of each side, meet with the same blow, and after 14 seconds with the next: strips for the eye. BLOWS
/// chooses them, such as "fist,car".
/// </summary>
[Yard("Blows")]
public sealed class BlowsYard : CrowdYard
{
    private const float Every = 14;

    /// <summary>
    /// BLOWS is read once, when the class is first used. A name that Strike does not know brings up
    /// the row, and nothing happens to it.
    /// </summary>
    private static readonly string[] row = ["NPC/DefaultNPC", "NPC/BlackGangster1", "NPC/Police1Normal", "NPC/Soldier2", "Zombie/Man1"],
        blows = Environment.GetEnvironmentVariable("BLOWS")?.Split(',') ?? ["fist", "bat", "kick", "head", "chest", "leg", "back", "shotgun", "deadly", "faint", "blast", "car", "fire", "ice", "shatter", "shock", "gas", "dance", "height"];

    /// <summary>From the left, as one sees it.</summary>
    private static readonly Vector3 way = Maths.Normalise(new Vector3(1, 0, 0.35f));

    /// <summary>
    /// In the order of row, which the blast relies on when it picks the middle one by index.
    /// </summary>
    private readonly List<int> ids = [];
    /// <summary>
    /// Starting at -1 makes the first Play differ from any blow, so Enter runs before blows[turn]
    /// is read.
    /// </summary>
    private int turn = -1, struck;
    private float since;

    protected override IEnumerable<Behaviour> Managers =>
    [
        new VFXManager { effects = Effects.All() },
        new ExplosionManager { explosionParametrs = Explosions.All, explosionLayerMask = GameLayers.People, ignoredLayer = GameLayers.Sheltered },
    ];

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        scene.Add("Camera", o => o.At(-0.1f, 1.7f, -9).Turned(5, 0, 0).Add(new CameraView { FieldOfView = 24 }));
    }

    [Fact]
    public void The_frozen_break()
    {
        var id = Place("NPC/OldWoman1", 0, 4);
        Run(0.3f);
        Freeze(id);
        Run(0.1f);
        Assert.Equal(NPCBehaviourType.Frozen, Ward.Of(id).BehaviourController.CurrentBehaviourType);
        // Dropped without any force, so what kills her is being frozen. The last hit must
        // therefore be of ice, and the body has to be gone soon after.
        People.DropNPCToRagdoll(id, OrderExecute.Delay, Vector3.Zero);
        RunUntil(() => !People.IsNPCAlive(id), within: 0.2f);
        Assert.Equal(DamageType.Ice, Ward.StatusOf(id).LastHit.DamageType);
        RunUntil(() => !People.IsContainsParentId(id), within: 5.2f);
    }

    [Fact]
    public void A_blast_throws_people_away_from_it()
    {
        // Three people 2 m from the middle, on different sides, so being thrown away from the
        // blast means another direction for each.
        int[] around = [Place("NPC/DefaultNPC", 2, 0), Place("NPC/Soldier2", -2, 0), Place("Zombie/Man1", 0, 2)];
        Run(0.3f);
        Scene.Find<ExplosionManager>()!.InitExplosion(-1, ExplosionType.Grenade, new(0, 0.2f, 0));
        Run(1.5f);
        Assert.All(around, id =>
        {
            var person = Ward.Of(id);
            // The blast is at the middle of the world, so the length of a position is the distance
            // from it: from 2 m each has to get to at least 4.
            Assert.InRange(person.GetInstancePosition().Length(), 4, 20);
            // Otherwise he would disappear as soon as the place where he was hit is out of view.
            Assert.InRange(Vector3.Distance(person.Presenter.GetModel().Need<SkinView>().Bounds.Center, person.GetInstancePosition()), 0, 1.5f);
        });
    }

    [Theory]
    [InlineData(NPCState.Smart), InlineData(NPCState.Waiting)]
    public void Whoever_is_run_over_goes_over_the_bonnet(NPCState state)
    {
        var id = Place("NPC/DefaultNPC", 0, 0, 250);
        Run(0.3f);
        Ward.Of(id).SetNextState(state);
        SendCar(default);
        var highest = 0f;
        // The height is followed frame by frame, as he is down again by the end. The car starts 6
        // m away at 14 m/s and reaches him after about 0.4 seconds.
        for (var i = 0; i < 90; i++)
        {
            World.Frame();
            highest = MathF.Max(highest, Ward.Of(id).GetInstancePosition().Y);
        }
        Assert.True(highest > 1.2f, $"His hips came no higher than {highest} m.");
    }

    [Theory]
    [InlineData("NPC/QuestActors/Ola", false), InlineData("NPC/Soldier2", true)]
    public void Whoever_is_shot_steps_back_unless_he_is_to_be_found_there(string type, bool gives)
    {
        // Both get the same behaviour and the same shot, so the type alone decides who gives way
        // along z.
        var id = Place(type, 0, 0);
        People.SetNPCBehaviour(id, NPCBehaviourType.QuestActor1);
        Run(0.5f);
        Shoot(id, 1);
        Run(1);
        Assert.Equal(gives, Ward.Of(id).GetInstancePosition().Z > 0.2f);
    }

    [Theory]
    [InlineData(0.5f, 1, DamageType.Bullet, Pain.Leg)]
    [InlineData(1, 1, DamageType.Bullet, Pain.Belly)]
    [InlineData(1.7f, 1, DamageType.Bullet, Pain.Head)]
    [InlineData(1.3f, -1, DamageType.Bullet, Pain.Back)]
    [InlineData(1.3f, 1, DamageType.Acid, Pain.Breath)]
    public void It_hurts_where_it_hits(float height, float way, DamageType type, Pain expected)
    {
        // Turned by 90 degrees he faces +x, so a hit that flies towards -x meets him from the
        // front. The place hit is at x = 3.1 in each case: it is the direction that tells back
        // from front, and acid goes to the breath.
        var body = Scene.Add("Somebody", o => o.At(3, 0, 4).Turned(0, 90, 0)).Transform;
        Assert.Equal(expected, Pains.Of(new() { HitPos = new(3.1f, height, 4), HitDir = new(-way, 0, 0), DamageType = type }, body));
    }

    protected override void Play()
    {
        // Goes through the list in turns of 14 seconds and begins again: at 30 seconds it is at
        // index 2. If BLOWS names a single blow, the index stays 0 and the row is not set up anew.
        var now = (int)(Time.Now / Every) % blows.Length;
        if (now != turn) Enter(now);
        since += Time.Delta;
        var blow = blows[turn];
        var times = blow switch { "fist" or "shock" => 3, "gas" => 6, "shatter" => 2, _ => 1 };
        // The first blow falls a second after the row is set up and the others 0.8 seconds apart:
        // three of them at about 1, 1.8 and 2.6 seconds.
        if (struck >= times || since < 1 + struck * 0.8f) return;
        foreach (var id in ids)
            if (People.IsContainsParentId(id)) Strike(id, blow);
        struck++;
    }

    private void Enter(int next)
    {
        foreach (var id in ids) People.ForcedRemoveObjectByID(id);
        ids.Clear();
        (turn, struck, since) = (next, 0, 0);
        // These blows throw people far, so the camera takes in a wider view.
        var isWild = blows[next] is "blast" or "car" or "height";
        Scene.Find<CameraView>()!.FieldOfView = isWild ? 28 : 16;
        Scene.Find<CameraView>()!.Transform.Euler = new(isWild ? 3 : 5, 0, 0);
        // They look to where it comes from.
        foreach (var (i, type) in row.Index())
        {
            // For the car they stand 2.6 m apart in depth, so that each has a lane of his own.
            // Otherwise they stand side by side, from x = -4.6 to 4.2.
            ids.Add(blows[next] == "car" ? Place(type, i * 0.6f - 3, i * 2.6f, 250) : Place(type, i * 2.2f - 4.6f, 0, 250));
            People.SetNPCBehaviour(ids[^1], NPCBehaviourType.QuestActor1);
        }
    }

    /// <summary>
    /// The status is added five times over, and the test relies on this being enough to reach the
    /// Frozen behaviour.
    /// </summary>
    private void Freeze(int id)
    {
        for (var i = 0; i < 5; i++) Scene.Find<StatusEffectManager>()!.AddStatus(StatusEffectType.Freeze, id, -1, default);
    }

    /// <summary>
    /// Deals one blow to one person, and Play calls it for each of the row. What happens once for
    /// all of them, like the blast, has to pick a single id.
    /// </summary>
    private void Strike(int id, string blow)
    {
        var here = Ward.Of(id).GetInstancePosition();
        switch (blow)
        {
            case "fist": Dialer.Dial<IMeleeHitReceiverManager>(id).HitMelee(Blow(12, 25, DamageType.Blunt, 1.45f)); break;
            case "bat": Dialer.Dial<IMeleeHitReceiverManager>(id).HitMelee(Blow(28, 200, DamageType.Blunt, 1.25f)); break;
            case "kick": Dialer.Dial<IKickableManager>(id).Kick(id, new() { Damage = 15, forceByMass = Curve.Constant(20) }, here + Vector3.UnitY, Maths.Normalise(way + new Vector3(0, 0.3f, 0))); break;
            case "head": Shot(24, 10, 1.65f); break;
            case "chest": Shot(24, 10, 1.25f); break;
            case "leg": Shot(24, 10, 0.5f); break;
            // Only the direction is reversed here; the place of the hit stays as Blow worked it
            // out.
            case "back": Dialer.Dial<IHitReceiverManager>(id).Hit(Blow(24, 10, DamageType.Bullet, 1.25f) with { HitDir = -way }); break;
            case "shotgun": Shot(60, 120, 1.2f); break;
            case "deadly": Shot(1000, 10, 1.3f); break;
            case "faint": Dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1000 }); break;
            // Set off 1 m behind the middle person, a single grenade serves the whole row.
            case "blast" when id == ids[2]: Scene.Find<ExplosionManager>()!.InitExplosion(-1, ExplosionType.Grenade, here + new Vector3(0, 0.2f, 1)); break;
            case "fire": Scene.Find<StatusEffectManager>()!.AddStatus(StatusEffectType.Flame, id, -1, here + Vector3.UnitY); break;
            case "dance": Scene.Find<StatusEffectManager>()!.AddStatus(StatusEffectType.Dance, id, -1, here); break;
            case "ice": Freeze(id); break;
            // Needs two rounds: the first freezes, and the second, 0.8 seconds later, drops the
            // frozen body.
            case "shatter" when struck == 0: Freeze(id); break;
            case "shatter": People.DropNPCToRagdoll(id, OrderExecute.Delay, Vector3.Zero); break;
            case "shock": Dialer.Dial<IHitReceiverManager>(id).Hit(Blow(20, 20, DamageType.Energy, 1.25f)); break;
            case "gas": Dialer.Dial<IVoidZoneReactable>(id).HitByVoidZone(id, -1, 6, DamageType.Acid, here); break;
            case "car": SendCar(here); break;
            // Lifts him by 9 m and leaves the rest to the fall.
            case "height": People.GetTargetTransform(id)!.Position += new Vector3(0, 9, 0); break;
        }

        void Shot(float damage, float knock, float height) => Dialer.Dial<IHitReceiverManager>(id).Hit(Blow(damage, knock, DamageType.Bullet, height));

        // The place of the hit lies 0.2 m back along the way of the blow, on the side from which
        // it comes.
        HitParams Blow(float damage, float knock, DamageType type, float height) => new()
        {
            OwnerId = id, OtherId = -1, Damage = damage, EquilibriumDamage = knock, DamageType = type, HitPos = here + new Vector3(0, height, 0) - way * 0.2f, HitDir = way,
        };
    }

    /// <summary>At fifty kilometres an hour.</summary>
    private void SendCar(Vector3 to) => Scene.Add("Car", o =>
    {
        // No driven vehicle but a body of 1200 kg that is given its speed once. Its two solids
        // come from the outline of the look that is drawn, so what hits is shaped like what is
        // seen. It starts 6 m short of the target in x and faces +x, the way it moves.
        var look = Design.All.First(design => design.Id == "Vehicle/Car/Brisko").Look;
        var (hull, cabin) = Outline.Of(look);
        o.At(to.X - 6, 0.05f, to.Z).Turned(0, 90, 0).Layer = GameLayers.Vehicles;
        o.Add(new Body { Mass = 1200, Velocity = new(14, 0, 0) });
        foreach (var part in new[] { hull, cabin }) o.Add("Part", solid => solid.Add(new ConvexCollider { Points = part, Surface = DrivingKit.Bodywork }));
        o.Draw(look);
    });
}
