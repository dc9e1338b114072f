/*
 * Tries out whom the player picks as his opponent and how he strikes with his fists. Build sets up
 * the player, the fists as his default weapon and a ring without people; the tests put these in
 * through Boxers.Place, which returns the id by which they are asked for later. Keys go in through
 * inputs, time passes in Run and RunUntil, and blows are read off as lost health. So the damage of
 * the fists and the health of the boxers have to fit together.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Three people who take what comes, to try fists on.</summary>
[Yard("Fight")]
public sealed class FightYard : Yard
{
    private const string Fists = "Fists";
    /// <summary>
    /// HitsOn divides by this, so it must stay the damage of one blow. The test that expects 20
    /// points for two blows counts on it too.
    /// </summary>
    private const float FistDamage = 10;

    private PlayerManager player = null!;
    private DefaultPlayerActor onFoot = null!;
    private Boxers boxers = null!;
    private IInputManager inputs = null!;
    private ICameraManager cameras = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory());
        scene.AddBeans("Belongings", new SlotsManager(), new StorageManager(), new DatabaseManager
        {
            weaponDatabase = { entities = [new FistWeaponInfo { weaponName = Fists, damage = FistDamage, damageType = DamageType.Blunt, meleeFightMoveInfos = [Move(Clips.Jab, HumanBone.LeftHand), Move(Clips.Cross, HumanBone.RightHand)] }] },
            clothesDatabase = { entities = [.. Wardrobe.All] },
            npcDatabase = { entities = [Boxers.Type, Boxers.Brawler, Boxers.Stranger] },
        }, new InventoryManager
        {
            defaultWeapons = [Fists], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new(), usableGlider = new(),
        });
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        cameras = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        onFoot = scene.AddBeans("Actors", ActorRig.Add).Need<DefaultPlayerActor>();
        var ward = new Ward();
        scene.AddBeans("Boxers", [ward, new ModuleManager(), new RuntimeGeneratorID(), new Everywhere(), .. NpcBeans.All]);
        // The lookup takes in inactive objects too. The ward is the same one that was added to the
        // scene, since Boxers asks it about the people whom the manager spawns.
        boxers = new(scene.Find<NPCManager>(inactive: true)!, ward);
    }

    private static MeleeFightMoveInfo Move(AnimationClip strike, HumanBone with) =>
        new() { hitAnimation = strike, idleAnimation = FootClips.FightGuard, attackBone = with, moveShift = 1.2f, hitTimePercent = 0.4f };

    [Fact]
    public void Closes_in_on_whom_he_looks_at_and_hits_him_once_a_blow()
    {
        // Seen from the origin the first is nearer, 1.9 m against 3.5 m, but he stands behind.
        // Nearness alone would choose him.
        var (near, ahead) = (boxers.Place(new(-1.6f, 0, -1)), boxers.Place(new(0.4f, 0, 3.5f)));
        Run(0.5f);
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        RunUntil(() => boxers.HitsOn(ahead) == 2, within: 4);
        Assert.Equal(0, boxers.HitsOn(near));
        // HitsOn rounds down, so 29 points would still pass as two blows; this asks for the exact
        // sum.
        Assert.Equal(20, boxers.DamageTo(ahead));
        // The person who was hit steps back, and the player follows.
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), boxers.WhereIs(ahead)), 0.35f, 1.8f);

        // A player who walks on stops fighting.
        inputs.RaiseInputEvent(InputType.Shoot, 0);
        inputs.RaiseInputEvent(InputType.VerticalMove, -1);
        Run(1.5f);
        Assert.False(onFoot.IsAttacking);
        Assert.True(player.GetPlayerPosition().Z < 1);
    }

    [Fact]
    public void Leaves_who_merely_stands_there_for_who_attacks_him()
    {
        var between = boxers.Place(new(0.2f, 0, 1.3f));
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        RunUntil(() => boxers.HitsOn(between) == 1, within: 4);
        // He has no weapon and keeps away.
        boxers.Place(new(-0.8f, 0, 3), Boxers.Brawler.GetName());
        // More than a metre past the first person means that he has gone on to the brawler behind.
        RunUntil(() => player.GetPlayerPosition().Z > boxers.WhereIs(between).Z + 1, within: 4);
        Assert.InRange(boxers.HitsOn(between), 1, 2); // a blow may have been under way
    }

    [Fact]
    public void Strikes_on_when_he_is_up_again_without_pressing_anew()
    {
        var ahead = boxers.Place(new(0, 0, 1.3f));
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        RunUntil(() => boxers.HitsOn(ahead) > 0, within: 4);
        onFoot.PlayerExplode(-Vector3.UnitZ, DamageType.Fire, 1, ForceMode.VelocityChange);
        var hits = boxers.HitsOn(ahead);
        // The key was not let go in between. Two more blows are asked for, so a single one that
        // was already under way cannot settle it, and ten seconds leave room for the fall and for
        // getting up.
        RunUntil(() => boxers.HitsOn(ahead) > hits + 1, within: 10);
    }

    [Fact]
    public void Turns_to_who_stands_beside_him_when_nobody_stands_before_him()
    {
        // About 76 degrees to the right of straight ahead, and 1.2 m off.
        var beside = boxers.Place(new(1.2f, 0, 0.3f), Boxers.Stranger.GetName());
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        RunUntil(() => boxers.HitsOn(beside) > 0, within: 3);
    }

    [Fact]
    public void Strikes_where_he_looks()
    {
        Run(0.3f);
        var view = cameras.GetGameCameraTransform();
        // A value times FastestTurn is a speed in degrees a second, and a negative one turns to
        // the right: 900 for 0.1 s makes the 90 degrees that are checked below.
        inputs.RaiseInputEvent(InputType.Horizontal, -900 / Controls.FastestTurn);
        Run(0.1f);
        inputs.RaiseInputEvent(InputType.Horizontal, 0);
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        Run(0.5f);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(view.Euler.Y, 90)), 0, 5);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(player.GetPlayerTransform().Euler.Y, view.Euler.Y)), 0, 5);
    }

    /// <summary>
    /// The first person stands 2 m off and 20 degrees to the right, the other one to the left. At
    /// 2.5 m and 5 degrees the other wins by being straighter though farther, at 1 m and 25 degrees
    /// by being much nearer. In the last case half a metre does not make up for 5 degrees.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 15, true)]
    [InlineData(2.5f, 5, true)]
    [InlineData(1.0f, 25, true)]
    [InlineData(1.5f, 25, false)]
    public void Weighs_direction_against_distance(float distance, float angle, bool wins)
    {
        var first = boxers.Place(Vector3.Transform(new(0, 0, 2), Maths.Euler(0, 20, 0)));
        var other = boxers.Place(Vector3.Transform(new(0, 0, distance), Maths.Euler(0, -angle, 0)));
        Run(0.3f);
        inputs.RaiseInputEvent(InputType.Aim, 1);
        RunUntil(() => boxers.HitsOn(first) + boxers.HitsOn(other) > 0, within: 3);
        // The run ends with the first blow, so a blow on the other one means that he was chosen.
        Assert.Equal(wins, boxers.HitsOn(other) > 0);
    }

    protected override void Play()
    {
        // Count keeps a second row from being placed when somebody stands there already.
        if (boxers.Count == 0) foreach (var x in (float[])[-2, 0, 2]) boxers.Place(new(x, 0, 4));
    }

    /// <summary>People who take every blow standing.</summary>
    private sealed class Boxers(INPCManager people, Ward ward)
    {
        public const string Name = "NPC/DefaultNPC";
        public const float Health = 10000;

        /// <summary>
        /// Each read makes a new record, so a change to one that was read does not reach the one in
        /// the database. Later reads serve only for names and looks.
        /// </summary>
        public static NPCInfo Type => new()
        {
            npcName = Name, modelPrefab = NpcLooks.Of("boxer").Standing, ragdollPrefab = NpcLooks.Of("boxer").Limp, animatorAvatar = NpcLooks.Of("boxer").Bones,
            maxHealth = Health, preferedBehaviour = NPCBehaviourType.QuestActor1,
        };

        public static NPCInfo Brawler => new()
        {
            npcName = "NPC/Brawler", modelPrefab = Type.modelPrefab, ragdollPrefab = Type.ragdollPrefab, animatorAvatar = Type.animatorAvatar,
            maxHealth = Health, preferedBehaviour = NPCBehaviourType.ChaseAndAttackPlayer, fraction = FractionType.Gangster,
        };

        public static NPCInfo Stranger => new()
        {
            npcName = "NPC/Stranger", modelPrefab = Type.modelPrefab, ragdollPrefab = Type.ragdollPrefab, animatorAvatar = Type.animatorAvatar,
            maxHealth = Health, preferedBehaviour = NPCBehaviourType.Frozen,
        };

        public int Count { get; private set; }

        public int Place(Vector3 at, string name = Name)
        {
            Count++;
            // Turned by 180 degrees they face against the Z axis, towards a player who comes from
            // the origin.
            return people.SpawnSmartNPC(name, at, Maths.Euler(0, 180, 0));
        }

        public Vector3 WhereIs(int id) => ward.Of(id).GetInstancePosition();
        public float DamageTo(int id) => Health - ward.StatusOf(id).CurrentHP;
        /// <summary>
        /// Right only while fists are all that hurts him, and rounded down: 25 lost points make two
        /// blows.
        /// </summary>
        public int HitsOn(int id) => (int)(DamageTo(id) / FistDamage);
    }
}
