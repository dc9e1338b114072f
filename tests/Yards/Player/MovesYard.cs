/*
 * Takes the player through his ways of moving by fixed scripts: falls, parachute, skateboard,
 * flight, a walk to a point and a selfie. Wear gives him gear and puts it on, Place sets him down
 * facing along Z, Press and Tap raise keys, and Run or RunUntil let time pass before Actor,
 * Velocity or Body are checked. A key stays as it was set until it is raised again, so a press
 * early in a test still works at its end. Wear comes before Place, since it lets 0.2 s go by in
 * which he would already fall.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>A tower to leap from, a ramp and a kerb to ride over. The player wears a board and a parachute; 1 starts the jetpack once he has it on.</summary>
[Yard("Ways of moving")]
public sealed class MovesYard : Yard
{
    private const string Parachute = "Item/Parachute/Controllable", Board = "Clothes/SkateBoard/Default", Jetpack = "Item/Parachute/Jetpack";

    private PlayerManager player = null!;
    private ICurrentActorProcessor processor = null!;
    private IInputManager inputs = null!;
    private IStorageManager storage = null!;
    private ISlotsManager slots = null!;
    private IStatsManager stats = null!;
    private ICameraManager camera = null!;
    private object? stoppedBy;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        // The tower is 40 m high with its front at z = -24, the kerb is 14 cm high and begins at z
        // = 10, and the near face of the wall is at z = 59.5. Tests choose their places by these
        // numbers, so moving a block means changing them too.
        AddBlock(scene, new(0, 20, -30), new(12, 40, 12), 0x7A9AA8);
        AddBlock(scene, new(20, 0.07f, 30), new(12, 0.14f, 40), 0x9A9A92);
        AddBlock(scene, new(-20, 2, 60), new(12, 4, 1), 0xB86A4A);
        scene.Add("Ground to walk on", o => o.Add(new WalkArea { Size = new(60, 60) }));
        scene.AddBeans("World", new PoolManager(), new RuntimeGeneratorID { Id = 1000 }, new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory());
        // Only keeps who paused. Run goes on all the same, which lets a test wait for the Resume.
        StandIn.Of<ITimeScaleManager>(("Pause", call => stoppedBy = call[0]), ("Resume", call => stoppedBy = null));
        var belongings = scene.AddBeans("Belongings", Databases.Filled, new SlotsManager(), new StorageManager(), new StatsManager(), new InventoryManager
        {
            defaultWeapons = ["Weapon/Melee/Fist"], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new() { itemType = Parachute }, usableGlider = new(),
        });
        (storage, slots, stats) = (belongings.Need<StorageManager>(), belongings.Need<SlotsManager>(), belongings.Need<StatsManager>());
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        camera = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
        scene.AddBeans("Ways of moving", MoveRig.Add);
        scene.AddBeans("Weapons", GunRig.Make());
    }

    /// <summary>
    /// These three ask the managers anew at each use. The actor changes in the middle of a test, so
    /// a copy kept from before a Tap could be out of date.
    /// </summary>
    private Transform Body => player.GetPlayerTransform();
    private IPlayerActor Actor => processor.GetCurrentActor()!;
    private Vector3 Velocity => player.GetPlayerVelocity();

    [Fact]
    public void Opens_his_last_parachute_after_a_jump_pad()
    {
        Wear(Parachute, 1);
        processor.PlayerStepOnJumper(new(0, 30, 0));
        // Here he is past the top and falling, so the key can open the canopy at once. The count
        // of 0 below shows that opening uses a parachute up, even the last.
        RunUntil(() => Velocity.Y < -1, within: 6);
        Tap(InputType.Parachute);
        Assert.IsType<ParachutePlayerActor>(Actor);
        Assert.Equal(0, storage.GetItemCount(Parachute));
    }

    /// <summary>On his way up from a jump pad, or just off a roof and not falling yet.</summary>
    [Theory]
    [InlineData(30, 3)]
    [InlineData(0, 0.6f)]
    public void Opens_the_parachute_that_he_asked_for_too_early(float thrown, float within)
    {
        Wear(Parachute, 1);
        Place(new(0, thrown > 0 ? 0 : 100, 0));
        if (thrown > 0) processor.PlayerStepOnJumper(new(0, thrown, 0));
        Run(0.3f);
        // One press, made while he still rises or has hardly begun to fall. The key is not touched
        // again, so the wish has to be remembered until the canopy can open.
        Tap(InputType.Jump);
        RunUntil(() => Actor is ParachutePlayerActor, within);
    }

    [Fact]
    public void Falls_opens_the_parachute_glides_and_lands_on_his_feet()
    {
        Wear(Parachute, 1);
        Wear(Board, 1);
        Place(new(-40, 190, -60));
        RunUntil(() => Actor is FreeFallPlayerActor, within: 3);
        Run(3);
        var speed = Velocity.Length();
        Tap(InputType.Parachute);
        Assert.IsType<ParachutePlayerActor>(Actor);
        // Opening itself changes his speed by no more than 0.1 m/s; the braking is spread over the
        // steps that follow.
        Assert.InRange(Velocity.Length(), speed - 0.1f, speed + 0.1f);
        Assert.Equal(0, storage.GetItemCount(Parachute));

        // Nothing stops at once, and the view goes along: no step takes more than it would in a car that brakes hard.
        var (before, from, pace) = (Velocity, camera.GetGameCameraPosition(), Velocity);
        // 200 steps of 0.02 s make 4 s. The speed of the camera is its way in one step divided by
        // Clock.Step, so each Run in here has to be just one step long.
        for (var i = 0; i < 200; i++)
        {
            Run(0.02f);
            var seen = (camera.GetGameCameraPosition() - from) / Clock.Step;
            Assert.True(Vector3.Distance(before, Velocity) < 1.6f, $"A jolt of {Vector3.Distance(before, Velocity)} m/s after {i} steps.");
            Assert.True(Vector3.Distance(pace, seen) < 3, $"The view is jolted by {Vector3.Distance(pace, seen)} m/s after {i} steps.");
            (before, from, pace) = (Velocity, camera.GetGameCameraPosition(), seen);
        }
        Assert.InRange((Velocity with { Y = 0 }).Length(), 10.8f, 11.8f);
        Assert.InRange(Velocity.Y, -7, -3);
        // Kept for the landing: a glide down to the ground must cost him no health.
        var hp = player.GetPlayerHP();

        Press(InputType.HorizontalMove);
        Run(1.5f);
        Assert.InRange(Maths.DeltaAngle(0, Body.Euler.Z), -21, -8);
        Assert.True(Body.Forward.X > 0.5f, "He turns to the right.");
        Press(InputType.HorizontalMove, 0);
        Press(InputType.VerticalMove);
        Run(3);
        // Leaning forward trades way for depth: at most 5 m/s along the ground instead of about
        // 11, but more than 8 downwards instead of 3 to 7.
        Assert.InRange((Velocity with { Y = 0 }).Length(), 2.5f, 5);
        Assert.True(Velocity.Y < -8, "Nose down he sinks faster.");
        RunUntil(() => Actor is DefaultPlayerActor, within: 60);
        // He wanted to fold it.
        Tap(InputType.Interact);
        // The same key takes the board that he wears, so a press just as he lands must not put him
        // on it. Two seconds later it has to work again.
        Run(1);
        Assert.Equal((hp, true), (player.GetPlayerHP(), Actor.IsOnGround()));
        Assert.IsType<DefaultPlayerActor>(Actor);
        Run(1);
        Tap(InputType.Interact);
        Assert.IsType<SkateBoardPlayerActor>(Actor);
    }

    /// <summary>Also along a wall, to which he cannot cling.</summary>
    [Theory]
    [InlineData(8, false, 100, 100)]
    [InlineData(11, false, 60, 80)]
    [InlineData(30, false, 40, 55)]
    [InlineData(30, true, 40, 65)]
    public void The_deeper_the_fall_the_more_it_hurts(float height, bool isAlongWall, float least, float most)
    {
        // Along the wall he starts 0.4 m in front of the tower, and the key below pushes him back
        // against it.
        Place(new(0, height, isAlongWall ? -23.6f : 0));
        Press(InputType.VerticalMove, isAlongWall ? -1 : 0);
        // A free fall of 30 m takes about 2.5 s, so four seconds cover the landing too.
        Run(4);
        Assert.InRange(player.GetPlayerHP(), least, most);
    }

    /// <summary>From behind, where it is worst.</summary>
    [Theory]
    [InlineData(9, 60, 80)]
    [InlineData(14, 30, 60)]
    [InlineData(30, 0, 0)]
    public void Only_a_racing_car_kills_at_one_blow(float speed, float least, float most)
    {
        Place(new(0, 0, 0));
        Run(0.4f);
        Scene.Add("Van", o =>
        {
            // The van is 4 m long, so its front starts 4 m behind him. Even at 9 m/s it gets there
            // in under half a second, well within the second that runs below.
            o.At(0, 0.7f, -6).Layer = GameLayers.Vehicles;
            o.Add(new Body { Mass = 2000, Velocity = new(0, 0, speed) });
            o.Add(new BoxCollider { Size = new(1.8f, 1.2f, 4), Surface = new() { Friction = 0.1f } });
        });
        Run(1);
        Assert.InRange(player.GetPlayerHP(), least, most);
    }

    [Fact]
    public void Folds_the_parachute_and_falls_from_rest()
    {
        // Two, because each opening uses one up.
        Wear(Parachute, 2);
        Place(new(0, 200, 0));
        RunUntil(() => Actor is FreeFallPlayerActor, within: 3);
        Tap(InputType.Parachute);
        Run(3);
        Tap(InputType.WrapUpParachute);
        // Folding takes his speed away, so he must gather it anew before free fall comes back.
        Assert.True(Actor is DefaultPlayerActor && Velocity.Length() < 1);
        RunUntil(() => Actor is FreeFallPlayerActor, within: 3);

        Tap(InputType.Parachute);
        // Taking off the parachute while it is open ends the glide, and he drops back into free
        // fall.
        slots.UnequipItem(Parachute);
        Run(0.1f);
        Assert.IsType<FreeFallPlayerActor>(Actor);
    }

    [Fact]
    public void Pushes_carves_and_jumps_on_the_board()
    {
        Wear(Board, 1);
        Place(new(0, 0, 0));
        Tap(InputType.Interact);
        Assert.IsType<SkateBoardPlayerActor>(Actor);
        Press(InputType.VerticalMove);
        Run(2.4f);
        var skill = stats.GetStatValue(StatTypes.AbilitySkateBoarding);
        // Both bounds grow with the skill, so another value of the stat moves them along with his
        // speed.
        Assert.InRange(Velocity.Length(), 3 * skill, 8.2f * skill);
        Assert.True(Body.Position.Z > 4);

        Press(InputType.HorizontalMove);
        Press(InputType.VerticalMove, 0);
        Run(0.5f);
        // A product above 0.95 keeps the direction in which he rolls within about 18 degrees of
        // the nose.
        Assert.True(Body.Forward.X > 0.8f && Vector3.Dot(Maths.Normalise(Velocity), Body.Forward) > 0.95f, "The board goes where its nose points.");
        Press(InputType.HorizontalMove, 0);
        Run(1);
        Press(InputType.Jump);
        Run(0.3f);
        Assert.True(Body.Position.Y > 0.8f && !Actor.IsOnGround());
        Press(InputType.Jump, 0);
        Run(1.5f);
        Assert.True(Actor is SkateBoardPlayerActor && Actor.IsOnGround());

        Tap(InputType.Interact);
        RunUntil(() => Actor is DefaultPlayerActor, within: 2);
        Run(0.2f);
        Assert.True(Velocity.Length() < 1 && player.GetCurrentPlayerPresenter().GetModelHelper()!.GetPlaceholder(ClothesSlot.SkateBoardChest)!.Object.Children.Count == 1);
    }

    [Fact]
    public void The_board_starts_where_he_looks()
    {
        Wear(Board, 1);
        Place(new(0, 0, 0));
        // A value times FastestTurn is a speed in degrees a second, so one second of this turns
        // the view 90 degrees to the right.
        Press(InputType.Horizontal, -90 / Controls.FastestTurn);
        Run(1);
        Press(InputType.Horizontal, 0);
        var look = camera.GetGameCameraForward() with { Y = 0 };
        Tap(InputType.Interact);
        Run(0.8f);
        Press(InputType.VerticalMove);
        Run(1);
        Assert.True(look.X > 0.7f && Actor is SkateBoardPlayerActor);
        Assert.True(MathF.Abs(Maths.SignedAngle(look, Velocity with { Y = 0 }, Vector3.UnitY)) < 15, $"He looks along {look} and rolls along {Velocity}.");
    }

    [Fact]
    public void The_board_takes_a_kerb_but_no_wall()
    {
        Wear(Board, 1);
        Place(new(20, 0, 0));
        Tap(InputType.Interact);
        Run(0.8f);
        Press(InputType.VerticalMove);
        RunUntil(() => Body.Position.Z > 14, within: 5);
        // He is 4 m past the edge of the kerb, and a height above 0.1 m shows that the board has
        // climbed its 14 cm.
        Assert.True(Actor is SkateBoardPlayerActor && Body.Position.Y > 0.1f);

        Tap(InputType.Interact);
        RunUntil(() => Actor is DefaultPlayerActor, within: 3);
        Place(new(-20, 0, 0));
        // Forward is still pressed from the ride over the kerb, so he rolls the 59 m to the wall
        // without another key.
        Tap(InputType.Interact);
        RunUntil(() => Actor is RagdollPlayerActor, within: 12);
        Assert.True(player.GetPlayerHP() < player.GetPlayerMaxHP());
    }

    [Theory]
    [InlineData("he is taken elsewhere")]
    [InlineData("he falls")]
    public void He_does_not_roll_on_without_the_board(string end)
    {
        Wear(Board, 1);
        Place(new(0, 0, 0));
        Tap(InputType.Interact);
        Run(0.8f);
        Press(InputType.VerticalMove);
        Run(1);
        Assert.True(Actor is SkateBoardPlayerActor && Velocity.Length() > 3);
        // Only this text is compared; any other one means the teleport. Both take him off the
        // board while it rolls and forward is still down.
        if (end == "he falls") Actor.PlayerDie();
        else player.TeleportPlayer(new(0, 0, 0), Quaternion.Identity, isForceTeleport: true);
        Press(InputType.VerticalMove, 0);
        RunUntil(() => Actor is DefaultPlayerActor, within: 12);
        Run(1);
        Assert.True(Velocity.Length() < 0.1f, $"He still goes {Velocity.Length()} m/s.");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void The_board_turns_away_from_a_wall_that_it_meets_at_a_slant(int side)
    {
        // The near face of the wall is 2.5 m beside his path, on the side to which he then steers
        // gently.
        Scene.Add("Long wall", o => o.At(60 + side * 3, 1.5f, 30).Add(new BoxCollider { Size = new(1, 3, 60) }));
        Wear(Board, 1);
        Place(new(60, 0, 0));
        Tap(InputType.Interact);
        Run(0.8f);
        Press(InputType.VerticalMove);
        Press(InputType.HorizontalMove, side * 0.35f);
        var (grinding, steps) = (0, 0);
        // Goes step by step to count those in which nose and movement differ by more than 5
        // degrees. Of 300 steps fewer than 30 may do so. The limit of 500 makes a board that is
        // stuck fail the test and not hang it.
        while (Body.Position.Z < 25)
        {
            Run(Clock.Step);
            Assert.True(++steps < 500 && Actor is SkateBoardPlayerActor, $"He is stuck at {Body.Position}.");
            if (MathF.Abs(Maths.SignedAngle(Body.Forward with { Y = 0 }, Velocity with { Y = 0 }, Vector3.UnitY)) > 5) grinding++;
        }
        Assert.True(grinding < steps / 10, $"It grinds for {grinding} of {steps} steps.");
    }

    [Fact]
    public void Flies_where_he_looks_and_the_jetpack_only_with_its_gear()
    {
        Place(new(0, 0, 0));
        ((IAvailableToFlyActor)Actor).StartFly();
        Press(InputType.VerticalMove);
        Run(2);
        Assert.InRange(Velocity.Length(), 12, 15);
        Press(InputType.Sprint);
        Run(2);
        Assert.InRange(Velocity.Length(), 28, 33);
        Press(InputType.Sprint, 0);
        Press(InputType.VerticalMove, 0);
        Run(0.4f);
        Assert.True(Velocity.Length() < 0.1f, "He hovers.");
        ((IAvailableToDefaultActor)Actor).SetupDefaultActor();
        Assert.IsType<DefaultPlayerActor>(Actor);

        Wear(Jetpack, 1);
        ((IAvailableToFlyActor)Actor).StartFly();
        Press(InputType.VerticalMove);
        // With the jetpack on, sprint brings nothing: the same two keys gave 28 to 33 m/s without
        // it, and here he stays at 12 to 15.
        Press(InputType.Sprint);
        Run(2);
        Assert.InRange(Velocity.Length(), 12, 15);
        slots.UnequipItem(Jetpack);
        Run(0.1f);
        Assert.IsNotType<FlyPlayerActor>(Actor);
    }

    [Fact]
    public void In_the_air_he_turns_his_back_to_aim_aside()
    {
        Wear("Weapon/Pistol/P20", 1);
        Place(new(0, 0, 0));
        for (var i = 0; i < 3 && SceneContext.Instance.GetBean<IInventoryManager>().GetCurrentWeapon() is not IRangeWeapon; i++) Tap(InputType.ChangeWeapon);
        ((IAvailableToFlyActor)Actor).StartFly();
        Press(InputType.Aim);
        // 100 degrees a second for half a second make 50, the middle of the 40 to 60 that are
        // allowed between body and view below.
        Press(InputType.Horizontal, -100 / Controls.FastestTurn);
        Run(0.5f);
        Press(InputType.Horizontal, 0);
        Run(0.5f);
        var animator = player.GetCurrentPlayerPresenter().GetAnimator();
        // The gun is taken to point along -Y of the hand bone, and the chest along its Z. While
        // the body stays behind the view, the chest must turn by more than 25 degrees to bring the
        // gun within 12 degrees of it.
        var (look, gun) = (camera.GetGameCameraForward(), Vector3.Transform(-Vector3.UnitY, animator.RotationOf(HumanBone.RightHand)));
        var back = Vector3.Transform(Vector3.UnitZ, animator.RotationOf(HumanBone.UpperChest));
        Assert.InRange(Maths.Angle(Body.Forward, look), 40, 60);
        Assert.True(Maths.Angle(look, gun) < 12 && Maths.Angle(Body.Forward, back with { Y = 0 }) > 25, $"He looks along {look}, aims along {gun} and faces {back}.");
    }

    [Fact]
    public void Walks_to_a_point_around_what_stands_there()
    {
        AddBlock(Scene, new(0, 1, 3), new(1.5f, 2, 0.6f), 0xE2503A);
        // The mesh has to be built after the block is in the scene, or the way would lead straight
        // through it: the goal lies right behind.
        World.Part<NavigationPart>().Use(NavMesh.Build(new NavPlan().Add(Scene), CityScene.Walker));
        Place(new(0, 0, 0));
        var goal = Scene.Add("Goal").At(0, 0, 7);
        ((IAvailableGoToPointActor)Actor).GoToPoint(goal.Transform);
        Assert.IsType<GoToPointPlayerActor>(Actor);
        RunUntil(() => Actor is DefaultPlayerActor, within: 12);
        Assert.True(Vector3.Distance(Body.Position, goal.Transform.Position) < 1.5f);
    }

    [Fact]
    public void Nobody_walks_for_ever_to_where_he_cannot_get()
    {
        // The goal hangs 30 m above the floor, so he cannot arrive and has to give up by himself.
        Place(new(0, 0, 0));
        ((IAvailableGoToPointActor)Actor).GoToPoint(Scene.Add("Goal").At(0, 30, 30).Transform);
        RunUntil(() => Actor is DefaultPlayerActor, within: 60);
    }

    [Fact]
    public void Time_stands_still_for_a_selfie_and_goes_on_even_when_he_is_struck()
    {
        storage.ChangeItemCount("Weapon/Melee/SelfieStick", 1, false);
        slots.EquipItem("Weapon/Melee/SelfieStick");
        Place(new(0, 0, 0));
        RunUntil(() => SceneContext.Instance.GetBean<IInventoryManager>().GetCurrentWeaponInfo()?.WeaponAbility == WeaponAbilityType.SelfieStick, within: 1);
        Tap(InputType.SelfieStick);
        Assert.IsType<SelfieStickPlayerActor>(Actor);
        Run(0.4f);
        Assert.Equal(CameraBehaviourNames.SelfieStickCameraName, camera.GetCurrentMode().GetName());
        var heading = Body.Euler.Y;
        Press(InputType.HorizontalMove);
        Run(0.5f);
        Press(InputType.HorizontalMove, 0);
        Assert.True(Maths.DeltaAngle(heading, Body.Euler.Y) > 30);
        Run(1);
        heading = Body.Euler.Y;
        // The hand goes to the left, as fast as 90 degrees a second.
        Press(InputType.Horizontal, 90 / Controls.FastestTurn);
        Run(0.5f);
        Press(InputType.Horizontal, 0);
        // Half a second at 90 degrees a second makes 45, and a turn to the left counts as
        // negative.
        Assert.InRange(Maths.DeltaAngle(heading, Body.Euler.Y), -50, -40);

        Tap(InputType.DoSelfie);
        Assert.Equal(Actor, stoppedBy);
        Run(0.9f);
        Assert.Null(stoppedBy);
        Tap(InputType.DoSelfie);
        // The blow comes right after the key, long before this selfie is over, so leaving the
        // actor has to let time go on.
        Actor.PlayerHit(5, DamageType.Blunt, Body.Position, Vector3.UnitX);
        Assert.True(Actor is DefaultPlayerActor && stoppedBy is null);
    }

    protected override void Play()
    {
        // The board tells that he was fitted out already; without this a second call would carry
        // him back up to the tower.
        if (storage.GetItemCount(Board) > 0) return;
        Wear(Board, 1);
        Wear(Parachute, 9);
        player.TeleportPlayer(new(0, 40.1f, -30), Quaternion.Identity, true);
    }

    private static void AddBlock(Scene scene, Vector3 at, Vector3 size, uint colour) => scene.Add("Block", o =>
    {
        o.At(at.X, at.Y, at.Z).Add(new BoxCollider { Size = size });
        var mesh = new Mesh();
        mesh.Box(-size / 2, size / 2, Mesh.Rgb(colour, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });

    private void Wear(string item, int count)
    {
        Run(0.1f);
        storage.ChangeItemCount(item, count, false);
        slots.EquipItem(item);
        Run(0.1f);
    }

    /// <summary>
    /// He faces along Z afterwards. 0.3 s pass before this returns, so somebody placed in the air
    /// has by then begun to fall.
    /// </summary>
    private void Place(Vector3 at)
    {
        Run(0.1f);
        player.TeleportPlayer(at, Quaternion.Identity, true);
        Run(0.3f);
    }

    private void Press(InputType key, float value = 1) => inputs.RaiseInputEvent(key, value);

    /// <summary>
    /// No time passes between down and up, so this reaches only what reacts to the event itself,
    /// not what looks at a key once a step.
    /// </summary>
    private void Tap(InputType key)
    {
        Press(key);
        Press(key, 0);
    }
}
