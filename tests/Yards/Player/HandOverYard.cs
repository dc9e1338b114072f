/*
 * Drives the player through random changes between his ways of moving and checks after each round
 * that body, colliders, sounds and time fit the actor in charge. HandOver first hands out gear and
 * builds the navigation mesh, then repeats Do, Run and Check until enough PlayerActorChangeEvents
 * have come. Do notes its deeds in a short list, so that a failed Check can tell what led up to
 * it. The managers for sound and time are replaced by recorders that fill sounds and stoppedBy.
 * Two more tests leave chance aside and follow the rope, to a tower and to the roof of a house.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>Land, sea and air, and a player who does everything at any moment. Each way of moving finds him in the right state.</summary>
[Yard("Hand-overs")]
public sealed class HandOverYard : Yard
{
    private const string Parachute = "Item/Parachute/Controllable", Glider = "Item/Parachute/Glider", Jetpack = "Item/Parachute/Jetpack", Board = "Clothes/SkateBoard/Default", Stick = "Weapon/Melee/SelfieStick";

    private static readonly string[] belongings = [Parachute, Glider, Jetpack, Board, Stick, "Weapon/Pistol/P20", "Weapon/SMG/AS2"];

    /// <summary>Sounds that go on until somebody stops them, and the way of moving that each belongs to.</summary>
    private static readonly Dictionary<string, Type> lasting = new()
    {
        ["Parachute/AmbientWind"] = typeof(ParachutePlayerActor), ["Glider/Engine/Default"] = typeof(ParachutePlayerActor), ["Jetpack/Engine"] = typeof(FlyPlayerActor), ["SkateBoard/Roll"] = typeof(SkateBoardPlayerActor),
    };

    /// <summary>
    /// An entry that is listed twice is picked twice as often, two in 18 against one in 18.
    /// </summary>
    private static readonly InputType[] keys =
    [
        InputType.HorizontalMove, InputType.VerticalMove, InputType.Dive, InputType.Sprint, InputType.Jump, InputType.Aim, InputType.Shoot, InputType.Interact, InputType.Interact,
        InputType.Parachute, InputType.Parachute, InputType.WrapUpParachute, InputType.SelfieStick, InputType.SelfieStick, InputType.DoSelfie, InputType.Ability1, InputType.Ability1, InputType.ChangeWeapon,
    ];

    private readonly Dictionary<int, string> sounds = [];
    private readonly Dictionary<Type, int> seen = [];
    private readonly Queue<string> deeds = new();
    /// <summary>
    /// Deeds, values and waits all draw from this one sequence, so one draw more or less changes
    /// everything that follows.
    /// </summary>
    private readonly RandomSource random = new(15);
    private PlayerManager player = null!;
    private ICurrentActorProcessor processor = null!;
    private IInputManager inputs = null!;
    private IStorageManager storage = null!;
    private ISlotsManager slots = null!;
    private IInventoryManager inventory = null!;
    private Transform goal = null!;
    private PlayerActor[] ways = [];
    private object? stoppedBy;
    private int nextSound, handOvers;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        // The land reaches from x = -100 to 0 with its top at 0, and the sea bed lies at -10. The
        // water fills -10.3 to -0.3, so the shore stands 0.3 m above it.
        AddBlock(scene, new(-50, -5, 0), new(100, 10, 200), 0xB9A88C);
        AddBlock(scene, new(50, -10.5f, 0), new(100, 1, 200), 0x8A7A5C);
        AddBlock(scene, new(-40, 25, 30), new(16, 50, 16), 0x7A9AA8);
        AddBlock(scene, new(-30, 0.07f, -30), new(20, 0.14f, 20), 0x9A9A92);
        scene.Add("Ground to walk on", o => o.At(-50, 0, 0).Add(new WalkArea { Size = new(98, 198) }));
        goal = scene.Add("Goal").At(-20, 0, 10).Transform;
        // Only the pause of a selfie is kept: the cast turns a pause by anybody else into null.
        // Time itself runs on, as nothing but this field is changed.
        StandIn.Of<ITimeScaleManager>(("Pause", call => stoppedBy = call[0] as SelfieStickPlayerActor), ("Resume", _ => stoppedBy = null));
        StandIn.Of<ISoundManager>(("Play", call => Hear((string)call[0]!)), ("Stop", call => sounds.Remove((int)call[0]!)));
        var water = new WaterManager { walkOffset = 0.5f, swimOffset = 1.2f, underwaterOffset = 1.8f, getOutOffset = 1, findWaterOnStart = false };
        scene.AddBeans("World", new PoolManager(), new RuntimeGeneratorID { Id = 1000 }, new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory(), water);
        // findWaterOnStart is off, so the sea has to be handed to the manager here.
        scene.Add("Sea", o => water.AddBounds(o.Add(new SimpleWaterBounds { Size = new(100, 10, 200), Center = new(50, -5.3f, 0) })));
        var owned = scene.AddBeans("Belongings", Databases.Filled, new SlotsManager(), new StorageManager(), new StatsManager(), new InventoryManager
        {
            defaultWeapons = ["Weapon/Melee/Fist"], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new() { itemType = Parachute }, usableGlider = new() { itemType = Glider },
        });
        (storage, slots, inventory) = (owned.Need<StorageManager>(), owned.Need<SlotsManager>(), owned.Need<InventoryManager>());
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        scene.AddBeans("Camera", CameraRig.Build);
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
        scene.AddBeans("Ways of moving", MoveRig.Add);
        scene.AddBeans("Abilities", new AbilityManager());
        scene.AddBeans("Weapons", GunRig.Make());
    }

    [Fact]
    public void Whoever_takes_over_finds_the_body_as_he_needs_it() => HandOver(times: 300);

    [Fact]
    public void The_rope_lets_go_no_faster_than_he_can_land()
    {
        Run(0.3f);
        storage.ChangeItemCount("Rope", 1, false);
        slots.EquipAbilityInSlot("Rope", 0);
        // The face of the tower is at z = 22, which is 82 m ahead of him and leaves the rope room
        // to bring him above 25 m/s.
        player.TeleportPlayer(new(-40, 0.1f, -60), Quaternion.Identity, true);
        Run(0.5f);
        inputs.RaiseInputEvent(InputType.Ability1, 1);
        RunUntil(() => processor.GetCurrentActor() is RopeFlyActor, within: 2);
        RunUntil(() => player.GetPlayerVelocity().Length() > 25, within: 5);
        inputs.RaiseInputEvent(InputType.Jump, 1);
        RunUntil(() => processor.GetCurrentActor() is not RopeFlyActor, within: 0.5f);
        // He goes faster than 25 before he lets go, and may keep about 20. The lower bound shows
        // that he is slowed down and not stopped.
        Assert.InRange(player.GetPlayerVelocity().Length(), 15, 20.1f);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(1.5f)]
    [InlineData(2.8f)]
    [InlineData(1.5f, -40, 0.6f)]
    public void A_rope_to_a_wall_below_the_edge_leads_on_to_the_roof(float edgeAboveHold, float turn = 0, float eaves = 0)
    {
        Run(0.3f);
        storage.ChangeItemCount("Rope", 1, false);
        slots.EquipAbilityInSlot("Rope", 0);
        player.TeleportPlayer(new(-70, 0.1f, -80), Quaternion.Identity, true);
        var camera = Scene.Find<CameraManager>()!;
        inputs.RaiseInputEvent(InputType.Vertical, -0.01f);
        RunUntil(() => camera.GetShootRay().Direction.Y > 0.4f, within: 5);
        inputs.RaiseInputEvent(InputType.Vertical, 0);
        Run(0.5f);

        // A house 30 m away, just as high as he aims and a little more.
        var (from, sight) = camera.GetShootRay();
        // Stretching the line of sight by 30 / Z gives the point at which it is 30 m ahead. With Y
        // = 0.4 and Z = 0.92 that lies about 13 m above the camera.
        var hold = from + sight * (30 / sight.Z);
        var (top, inwards) = (hold.Y + edgeAboveHold, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, turn, 0)));
        // The house is 5 m deep and its centre lies 2.5 m inwards, so its front goes through the
        // hold, whatever the turn. Eaves add a slab 0.2 m thick whose top is level with the roof;
        // with 0.6 it juts out by that much in front and behind.
        AddHouse(hold + inwards * 2.5f, new(40, top, 5), 0);
        if (eaves > 0) AddHouse(hold + inwards * 2.5f, new(40, 0.2f, 5 + 2 * eaves), top - 0.2f);
        Run(0.1f);
        inputs.RaiseInputEvent(InputType.Ability1, 1);
        RunUntil(() => processor.GetCurrentActor() is RopeFlyActor, within: 2);
        inputs.RaiseInputEvent(InputType.Ability1, 0);
        RunUntil(() => processor.GetCurrentActor() is DefaultPlayerActor actor && actor.IsOnGround(), within: 6);
        Run(1);
        Assert.InRange(player.GetPlayerPosition().Y, top - 0.1f, top + 0.2f);

        void AddHouse(Vector3 at, Vector3 size, float foot) => Scene.Add("House", o => o.At(at.X, foot + size.Y / 2, at.Z).Turned(0, turn, 0).Add(new BoxCollider { Size = size }));
    }

    [Fact, Trait("Length", "Long")]
    public void And_so_do_ten_thousand_after_him() => HandOver(times: 10_000);

    /// <summary>
    /// Counts changes of actor, not rounds, as a round may bring none or several. The listener is
    /// added after the gear is on, so a change that dressing sets off is not counted.
    /// </summary>
    private void HandOver(int times)
    {
        Run(0.3f);
        // The mesh is made from the scene as it stands now, so whatever he has to walk around must
        // be in it before this.
        World.Part<NavigationPart>().Use(NavMesh.Build(new NavPlan().Add(Scene), CityScene.Walker));
        foreach (var item in belongings) storage.ChangeItemCount(item, 1, false);
        slots.EquipItem("Jetpack");
        foreach (var item in (string[])[Parachute, Board, Stick]) slots.EquipItem(item);
        processor.AddListener<PlayerActorChangeEvent>(_ => handOvers++, EventContextType.Scene);
        ways = [.. Scene.FindAll<PlayerActor>()];
        while (handOvers < times)
        {
            Do();
            // Three in five waits last just 0.02 s, so the next deed often meets an actor that has
            // hardly begun.
            Run(random.Chance(0.6f) ? 0.02f : random.Range(0.04f, 0.9f));
            Check();
        }
        // Every way was gone, and none only by chance.
        foreach (var way in ways.Where(static way => way is not (IRopeFlyActor or IWallClimbPlayerActor or IImpactLandingPlayerActor))) // these need powers
            Assert.True(seen.GetValueOrDefault(way.GetType()) > times / 100, $"{way.GetType().Name}: {seen.GetValueOrDefault(way.GetType())}");
    }

    /// <summary>
    /// Draws a number and takes the first case that fits; 0 to 10, about two draws in five, press a
    /// key. A case whose condition fails does not end the search: 14, 15 or 16 may go on to the
    /// board or the stick when he is on foot, or to a canopy in free fall. What fits nowhere else
    /// lands in the default, which heals him and fills up his parachutes, so a long run does not
    /// end for want of either.
    /// </summary>
    private void Do()
    {
        var (actor, at) = (processor.GetCurrentActor()!, player.GetPlayerPosition());
        switch (random.Range(0, 27))
        {
            case <= 10: Press(random.Pick(keys)); break;
            case 11: Note("into the air", () => Go(new(random.Range(-80f, 80f), random.Range(25f, 120f), random.Range(-80f, 80f)))); break;
            case 12: Note("to the ground", () => Go(new(random.Range(-90f, -2f), 0.1f, random.Range(-90f, -40f)))); break;
            case 13: Note("into the sea", () => Go(new(random.Range(4f, 90f), random.Range(-8f, -1f), random.Range(-80f, 80f)))); break;
            case 14 when actor is IAvailableToFlyActor flyer && flyer.IsCanStartFly(): Note("fly", flyer.StartFly); break;
            case 15 when actor is IAvailableGoToPointActor walker: Note("go to a point", () => walker.GoToPoint(goal)); break;
            case 16 when actor is IAvailableToDefaultActor other: Note("on foot", other.SetupDefaultActor); break;
            case 17: Note("dress", () => Dress(random.Pick(belongings))); break;
            case 18: Note("jump pad", () => actor.PlayerStepOnJumper(new(random.Range(-8f, 8f), random.Range(10f, 25f), 0))); break;
            case 19 when random.Chance(0.4f): Note("explosion", () => processor.PlayerExplode(Vector3.UnitY, DamageType.Fire, 400, ForceMode.Impulse)); break;
            case 19: Note("blow", () => player.Hit(new HitParams { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = 5, DamageType = DamageType.Blunt, HitPos = at, HitDir = Vector3.UnitX })); break;
            case 20 when random.Chance(0.2f): Note("death", player.CallDie); break;
            case 20: Note("quest restart", actor.OnQuestRestart); break;
            case <= 23 when actor is DefaultPlayerActor && random.Chance(0.5f): Note("take the board", () => Take(Board, InputType.Interact)); break;
            case <= 23 when actor is DefaultPlayerActor: Note("take the stick", TakeStick); break;
            case <= 25 when actor is FreeFallPlayerActor: Note("open", () => Take(random.Chance(0.5f) ? Parachute : Glider, InputType.Parachute)); break;
            default: player.HealPlayer(1000); storage.SetItemCount(Parachute, 3, false); break;
        }
    }

    private void Check()
    {
        var actor = processor.GetCurrentActor()!;
        // Counts checks, not hand-overs. At the end a way needs more than times / 100 of them: at
        // least 4 for 300 hand-overs, 101 for ten thousand.
        seen[actor.GetType()] = seen.GetValueOrDefault(actor.GetType()) + 1;
        // The actor in charge must be running and the others stopped; two at once would both move
        // the body.
        foreach (var way in ways) Holds(way.IsStopped() == (way != actor), $"{way.GetType().Name} is stopped: {way.IsStopped()}");
        foreach (var sound in sounds.Values) Holds(!lasting.TryGetValue(sound, out var owner) || owner == actor.GetType(), $"{sound} goes on");
        Holds(stoppedBy is null || actor is SelfieStickPlayerActor, "time stands still");
        // One coordinate that is infinite or not a number spoils the whole sum, so a single test
        // covers position and velocity.
        Holds(float.IsFinite(player.GetPlayerPosition().Length() + player.GetPlayerVelocity().Length()), "he is nowhere");

        var presenter = player.GetCurrentPlayerPresenter();
        Holds(presenter is RagdollPlayerPresenter == actor is RagdollPlayerActor, $"the body is {presenter}");
        // The rest asks about parts of the ComplexPlayerPresenter, so under another one, such as
        // the ragdoll's, the check ends here.
        if (presenter is not ComplexPlayerPresenter) return;
        var (body, model) = (presenter.GetRigidbody()!, presenter.GetModelHelper()!);
        // Physics does not move a kinematic body. That is allowed only under the swimming actor,
        // where it is taken for climbing out, and then the swimming collider has to be off as
        // well.
        var climbs = actor is SwimmingPlayerActor && body.IsKinematic;
        Holds(!body.IsKinematic || climbs, "physics has let go of him");
        // The type test binds tighter than ==, so two truths are compared: he has gravity, and he
        // neither swims nor flies. Without the brackets, "not" would cover the first type alone.
        Holds(body.HasGravity == actor is not (SwimmingPlayerActor or FlyPlayerActor), $"gravity is {body.HasGravity}");
        Holds(body.Frozen == Axes.Turn, $"these axes are frozen: {body.Frozen}");
        Holds(presenter.GetMainCollider().IsEnabled == actor is not (SwimmingPlayerActor or FlyPlayerActor), "the upright collider");
        Holds(model.GetHipsOrientedCollider()!.IsEnabled == actor is FreeFallPlayerActor or FlyPlayerActor, "the lying collider");
        Holds(model.GetSwimmingCollider()!.IsEnabled == (actor is SwimmingPlayerActor && !climbs), "the swimming collider");
        Holds(body.Get<Walker>()!.IsEnabled == actor is DefaultPlayerActor or SkateBoardPlayerActor or SelfieStickPlayerActor or GoToPointPlayerActor, "whether he stands on his feet");
        // This holds in one direction only: the agent may be off while he goes to a point, but it
        // may not be on under anybody else.
        Holds(presenter.GetNavMeshAgent()!.IsEnabled == false || actor is GoToPointPlayerActor, "somebody still looks for a way");
        // An Animator below the back placeholder is taken for an open canopy, whichever item it
        // belongs to.
        if (model.GetPlaceholder(ClothesSlot.BackPack)!.Object.Find<Animator>() is not null) Holds(actor is FreeFallPlayerActor or ParachutePlayerActor, "a canopy is open");
        if (actor is not SkateBoardPlayerActor) Holds(model.GetPlaceholder(ClothesSlot.SkateBoardFoot)!.Object.Children.Count == 0, "the board is still under his feet");
        Holds(Problems.Count == 0, "something failed");

        void Holds(bool is_, string wrong) => Assert.True(is_, $"After {handOvers} hand-overs, under {actor}: {wrong}. Before that: {string.Join(", ", deeds)}. {string.Join("\n", Problems.Take(2))}");
    }

    /// <summary>
    /// Stands in for playing a sound. Numbers begin at 1 and are not given out twice, so Stop takes
    /// away just the sound that was started under that number. Short sounds may stay in the list
    /// for good, as Check objects only to those in lasting.
    /// </summary>
    private int Hear(string key)
    {
        sounds[++nextSound] = key;
        return nextSound;
    }

    /// <summary>
    /// Axes get -1, 0 or 1, other keys 0 or 1. A key stays as it was set until it is raised again,
    /// so a press reaches into the deeds that follow.
    /// </summary>
    private void Press(InputType key)
    {
        var value = key is InputType.HorizontalMove or InputType.VerticalMove or InputType.Dive ? random.Range(-1, 2) : random.Range(0, 2);
        Note($"{key} {value}", () => inputs.RaiseInputEvent(key, value));
    }

    /// <summary>
    /// Writes the deed down before doing it. So a deed that throws is already in the list, and the
    /// actor named is the one that it met, not the one that it led to. Only the last 14 are kept.
    /// </summary>
    private void Note(string deed, Action act)
    {
        if (deeds.Count == 14) deeds.Dequeue();
        deeds.Enqueue($"{processor.GetCurrentActor()!.GetType().Name} {deed}");
        act();
    }

    private void Take(string item, InputType key)
    {
        storage.SetItemCount(item, 3, false);
        if (!slots.IsItemEquipped(item)) slots.EquipItem(item);
        // The key may still be down from an earlier draw; raising 0 first makes the 1 a new press.
        // It stays down afterwards.
        inputs.RaiseInputEvent(key, 0);
        inputs.RaiseInputEvent(key, 1);
    }

    /// <summary>
    /// Turns through the weapons until the stick is in his hand, five times at most, so a stick
    /// that is out of reach does not hang the test. Having no weapon at all counts as not having
    /// the stick.
    /// </summary>
    private void TakeStick()
    {
        if (!slots.IsItemEquipped(Stick)) slots.EquipItem(Stick);
        for (var i = 0; i < 5 && inventory.GetCurrentWeaponInfo()?.GetName() != Stick; i++) inventory.SwitchWeapon(true);
        Take(Stick, InputType.SelfieStick);
    }

    private void Go(Vector3 to) => player.TeleportPlayer(to, Maths.Euler(0, random.Range(0f, 360f), 0), true);

    /// <summary>
    /// Works as a switch: an item that he wears comes off, even in the middle of its use.
    /// </summary>
    private void Dress(string item)
    {
        if (slots.IsItemEquipped(item)) slots.UnequipItem(item);
        else slots.EquipItem(item);
    }

    private static void AddBlock(Scene scene, Vector3 at, Vector3 size, uint colour) => scene.Add("Block", o =>
    {
        o.At(at.X, at.Y, at.Z).Add(new BoxCollider { Size = size });
        var mesh = new Mesh();
        mesh.Box(-size / 2, size / 2, Mesh.Rgb(colour, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });
}
