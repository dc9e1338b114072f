/*
 * Drives the player through the real input, camera and actor beans and checks how he runs, jumps,
 * falls, goes limp and gets up again. Build lays the permanent obstacles apart along x: stairs at
 * 20, a fence at 30, pairs of houses from 58 to 82; tests that need something else add their own
 * blocks or bodies. A test places him first, then raises keys, lets time run and reads the body
 * and the current actor. The actor's type tells the state: DefaultPlayerActor on foot,
 * RagdollPlayerActor while limp. A key keeps its value until another event changes it, so a test
 * must release what it no longer wants held.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>Fences, kerbs, stairs, a slope and a tower to run, jump and fall about.</summary>
[Yard("On foot")]
public sealed class OnFootYard : Yard
{
    private const int Runner = 77;

    private int passerBy;
    private Action<ArchetypeEquipmentEventParameters> becomeAnother = null!;
    private PlayerManager player = null!;
    private IInputManager inputs = null!;
    private ICurrentActorProcessor processor = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        // Catches the listener that is registered for equipment changes, so that a test can call
        // it directly. Listeners of another parameter type are ignored.
        StandIn.Of<ISlotsManager>(("AddListener", call => call[0] is Action<ArchetypeEquipmentEventParameters> listener ? becomeAnother = listener : null));
        StandIn.Of<IPedestrianManager>(("IsContainsParentId", id => (int)id[0]! == passerBy));
        // Each slab's top is 0.18 above the last and its front edge 0.29 further north, from z 3
        // on. The fourteenth ends at 14 * 0.18 = 2.52, the height that the stairs test expects.
        for (var i = 0; i < 14; i++) AddBlock(scene, new(20, 0.09f + i * 0.18f, 14 + i * 0.29f), new(4, 0.18f, 22));
        AddBlock(scene, new(30, 0.5f, 5), new(4, 1, 0.1f));
        // The first house has its roof at 8 and its north wall at z 4; the second rises to 14 and
        // begins at z 4 + gap. So gap is the width of the alley in metres, and x = 50 + gap * 8
        // selects the pair.
        for (var gap = 1; gap < 5; gap++)
        {
            AddBlock(scene, new(50 + gap * 8, 4, 0), new(7, 8, 8));
            AddBlock(scene, new(50 + gap * 8, 7, 8 + gap), new(7, 14, 8));
        }
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new SkinnedMeshCombiner(), new WardrobeCatalogue());
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        scene.AddBeans("Camera", CameraRig.Build);
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
    }

    private Transform Body => player.GetPlayerTransform();
    /// <summary>
    /// Asked anew at each use, because a fall or a blow replaces the current actor; a copy kept in
    /// a variable would go on naming the old one.
    /// </summary>
    private IPlayerActor Actor => processor.GetCurrentActor()!;

    /// <summary>
    /// The position is the centre of the block, so its top lies at Y plus half the height. The mesh
    /// spans the same size as the collider.
    /// </summary>
    private static void AddBlock(Scene scene, Vector3 at, Vector3 size) => scene.Add("Block", o =>
    {
        o.At(at.X, at.Y, at.Z).Add(new BoxCollider { Size = size });
        var mesh = new Mesh();
        mesh.Box(-size / 2, size / 2, Mesh.Rgb(0x7A9AA8, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });

    /// <summary>Puts the player somewhere, looking north.</summary>
    private void Place(float x, float y, float z)
    {
        Run(0.1f);
        player.TeleportPlayer(new(x, y, z), Quaternion.Identity);
        Run(0.3f);
    }

    private void Press(InputType key, float value = 1) => inputs.RaiseInputEvent(key, value);

    [Fact]
    public void Nobody_takes_over_while_another_one_runs()
    {
        Run(0.5f);
        var (onFoot, limp) = (Actor, SceneContext.Instance.GetBean<IRagdollPlayerActor>());
        // Play throws while the walking actor still runs, and the refused actor must stay stopped
        // and yield no position.
        Assert.Contains("not stopped", Assert.Throws<InvalidOperationException>(limp.Play).Message);
        Assert.True(Actor == onFoot && !onFoot.IsStopped() && limp.IsStopped());
        Assert.False(limp.GetPlayerPosition(out var position));
        Assert.Equal(default, position);
    }

    [Fact]
    public void A_pressed_key_moves_the_body_within_50_ms()
    {
        Place(0, 0, 0);
        var before = Body.Position;
        Press(InputType.VerticalMove);
        Run(0.04f);
        Assert.True(Vector3.Distance(before, Body.Position) > 0.002f);
        Run(0.4f);
        Assert.InRange(player.GetPlayerVelocity().Length(), 4, 5);
        Press(InputType.VerticalMove, 0);
        Run(0.4f);
        Assert.True(player.GetPlayerVelocity().Length() < 0.2f);
    }

    /// <summary>However he stopped before: a foot that came down late used to cost the next start half its strength.</summary>
    [Fact]
    public void Every_start_is_as_quick_as_the_first()
    {
        Place(0, 0, -60);
        for (var i = 0; i < 12; i++)
        {
            Press(InputType.VerticalMove);
            Run(0.34f);
            Assert.True(player.GetPlayerVelocity().Length() > 4.2f, $"Start {i + 1} is slow: {player.GetPlayerVelocity().Length()} m/s.");
            Run(0.4f);
            Press(InputType.VerticalMove, 0);
            // The rest grows from 0.4 s to 1.06 s over the twelve rounds, so each new start meets
            // a different moment of the stop before it.
            Run(0.4f + i * 0.06f);
        }
    }

    [Theory]
    [InlineData(-0.1f, true)]
    [InlineData(-0.3f, false)]
    [InlineData(0.06f, true)]
    [InlineData(0.25f, false)]
    public void A_jump_asked_for_a_moment_too_early_or_too_late_still_counts(float late, bool counts)
    {
        // Early: before he lands. Late: after the edge.
        Place(0, 0, 0);
        if (late < 0)
        {
            Tap(InputType.Jump);
            // He must first be seen above 1 m; otherwise the next condition could already hold
            // while he still stands on the ground.
            RunUntil(() => Body.Position.Y > 1, within: 1);
            RunUntil(() => player.GetPlayerVelocity().Y < 0 && Body.Position.Y < FallenIn(-late), within: 2);
        }
        else
        {
            AddBlock(Scene, new(-30, 1, 0), new(6, 2, 6));
            Place(-30, 2, 0);
            Press(InputType.VerticalMove);
            RunUntil(() => !Actor.IsOnGround(), within: 3);
            Run(late);
        }
        Tap(InputType.Jump);
        var rises = false;
        // Looks at every frame and keeps any hit, since the upward speed of a jump soon fades and
        // a single look at the end could miss it.
        for (var i = 0; i < 20; i++)
        {
            World.Frame();
            rises |= player.GetPlayerVelocity().Y > 3;
        }
        Assert.Equal(counts, rises);

        // He comes down at 7.7 m/s.
        static float FallenIn(float seconds) => 7.7f * seconds - 8 * seconds * seconds;
        void Tap(InputType key)
        {
            Press(key);
            Run(0.04f);
            Press(key, 0);
        }
    }

    [Theory]
    [InlineData(1, 0, 0, 1)]
    [InlineData(-1, 0, 0, -1)]
    [InlineData(0, 1, 1, 0)]
    [InlineData(0, -1, -1, 0)]
    public void Every_key_goes_its_way_as_the_camera_sees_it(float forward, float side, float x, float z)
    {
        Place(0, 0, 0);
        Press(InputType.VerticalMove, forward);
        Press(InputType.HorizontalMove, side);
        Run(1.2f);
        // He starts at the origin and the expected direction has length 1, so this product is the
        // distance covered that way; drifting sideways adds nothing.
        Assert.True(Vector3.Dot(Body.Position, new(x, 0, z)) > 3);
        Press(InputType.Sprint);
        Run(1);
        Assert.True(Vector3.Dot(player.GetPlayerVelocity(), new(x, 0, z)) > 6);
        Assert.True(Vector3.Dot(Body.Forward, new(x, 0, z)) > 0.9f);
    }

    [Fact]
    public void Does_not_run_on_the_spot_before_a_wall()
    {
        Place(58, 0, -6);
        Press(InputType.VerticalMove);
        Run(2);
        Assert.True(Pace() < 2, $"He runs at {Pace()} m/s and gets nowhere.");
        Press(InputType.VerticalMove, -1);
        Run(1);
        Assert.True(Pace() > 3, $"He turned away and still only walks at {Pace()} m/s.");

        // The speed comes from the animator, not the body: before the wall the body stands still
        // either way, and only the animation would show him running.
        float Pace() => player.GetCurrentPlayerPresenter().GetAnimator().Velocity.Length();
    }

    [Fact]
    public void Runs_up_stairs_jumps_a_fence_and_keeps_its_feet()
    {
        Place(20, 0, 0);
        Press(InputType.VerticalMove);
        Run(2.5f);
        Assert.Equal(2.52f, Body.Position.Y, 0.05f);
        Press(InputType.VerticalMove, 0);

        Place(30, 0, 0);
        Press(InputType.VerticalMove);
        Run(0.7f);
        Press(InputType.Jump);
        Run(0.1f);
        Press(InputType.Jump, 0);
        Run(1.6f);
        Assert.True(Body.Position.Z > 6 && Actor.IsOnGround());
        Assert.IsType<DefaultPlayerActor>(Actor);
    }

    [Fact]
    public void A_step_off_a_high_roof_hurts_and_a_low_one_does_not()
    {
        // There is no roof here: he is set down in mid-air and drops 9 m unhurt, while 30 m below
        // costs about half his health.
        Place(0, 9, 0);
        Run(2);
        Assert.Equal((100, true), (player.GetPlayerHP(), Actor is DefaultPlayerActor && Actor.IsOnGround()));

        Place(0, 30, 0);
        RunUntil(() => Actor is RagdollPlayerActor, within: 4);
        Assert.InRange(player.GetPlayerHP(), 40, 60);
        RunUntil(() => Actor is DefaultPlayerActor, within: 12);
    }

    /// <summary>Hard falls drive limbs through thin ground, and the rest of the body after them.</summary>
    [Fact]
    public void Who_is_moved_while_a_limb_hangs_below_the_ground_arrives_above_it()
    {
        Place(0, 30, 0);
        RunUntil(() => Actor is RagdollPlayerActor, within: 4);
        player.HealPlayer(1000);
        var limb = player.GetCurrentPlayerPresenter().GetModelHelper()!.Rigidbodies[^1];
        // Pushes one limb 8 m down, which puts it under the floor before the teleport; the body
        // must still arrive above ground.
        limb.Transform.Position -= Vector3.UnitY * 8;
        player.TeleportPlayer(new(5, 0, 5), Quaternion.Identity, isForceTeleport: true);
        Run(1);
        Assert.InRange(player.GetPlayerPosition().Y, 0, 1.2f);
        RunUntil(() => Actor is DefaultPlayerActor, within: 12);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(4, true)]
    public void Whoever_runs_off_a_roof_against_the_next_house_falls_down_its_wall(int gap, bool jumps)
    {
        Place(50 + gap * 8, 8, -2);
        Press(InputType.VerticalMove);
        Press(InputType.Sprint);
        RunUntil(() => Body.Position.Z > 3, within: 3);
        // One metre before the edge at z 4, so the wider alleys are entered from a jump and the
        // narrow ones from a plain run.
        if (jumps) Press(InputType.Jump);
        RunUntil(() => Body.Position.Y < 7.5f, within: 1.5f);
        var (height, hung) = (Body.Position.Y, 0f);
        while (Body.Position.Y > 0.3f)
        {
            Run(0.1f);
            // Adds up the time in which he sinks less than 0.1 m per 0.1 s, and starts over once
            // he falls faster. Three slow steps in a row reach 0.3 and fail, which also keeps the
            // loop from running on forever.
            hung = height - Body.Position.Y < 0.1f ? hung + 0.1f : 0;
            height = Body.Position.Y;
            Assert.True(hung < 0.3f, $"He hangs at {Body.Position} as {Actor}.");
        }
    }

    [Fact]
    public void Whoever_is_moved_out_of_a_fall_comes_to_rest()
    {
        Place(0, 60, 0);
        RunUntil(() => player.GetPlayerVelocity().Y < -20, within: 4);
        player.TeleportPlayer(new(5, 0, 5), Quaternion.Identity);
        Run(1);
        // Full health shows that the speed of over 20 m/s from the fall was not counted as an
        // impact at the new place.
        Assert.Equal((100, true), (player.GetPlayerHP(), Actor is DefaultPlayerActor && Actor.IsOnGround()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_man_who_runs_into_his_back_makes_him_stumble_no_more(bool isPasserBy)
    {
        passerBy = isPasserBy ? Runner : 0;
        Place(0, 0, 0);
        Scene.Add("Runner", o =>
        {
            o.At(0, 0.95f, -1.5f).Layer = GameLayers.Vehicles;
            o.Add(new Body { Mass = 80, Velocity = new(0, 0, 6), Frozen = Axes.Turn });
            o.Add(new CapsuleCollider { Radius = 0.3f, Height = 1.8f });
            o.Add(new Somebody());
        });
        Run(0.6f);
        // Both halves must agree: a passer-by leaves him on foot with full health, while the same
        // body with an unknown id must both throw him down and hurt him.
        Assert.Equal((isPasserBy, isPasserBy), (Actor is DefaultPlayerActor, player.GetPlayerHP() == 100));
    }

    private sealed class Somebody : Component, IWithID
    {
        public int ID => Runner;
    }

    [Fact]
    public void A_car_knocks_him_down_and_he_gets_up_again()
    {
        Place(0, 0, 0);
        Scene.Add("Car", o =>
        {
            // The front of the car is at -8 + 2 = -6, so at 15 m/s it reaches him after about 0.4
            // s.
            o.At(0, 0.7f, -8).Layer = GameLayers.Vehicles;
            o.Add(new Body { Mass = 1300, Velocity = new(0, 0, 15) });
            o.Add(new BoxCollider { Size = new(1.8f, 1.2f, 4), Surface = new() { Friction = 0.1f } });
        });
        RunUntil(() => Actor is RagdollPlayerActor, within: 1);
        player.HealPlayer(1000);
        RunUntil(() => Actor is DefaultPlayerActor, within: 15);
        Run(0.5f);
        Assert.True(Actor.IsOnGround());
    }

    [Fact]
    public void Walks_on_with_the_body_of_somebody_else()
    {
        Place(0, 0, 0);
        becomeAnother(new());
        Press(InputType.VerticalMove);
        Run(2);
        Assert.True(Body.Position.Z > 5, $"He came {Body.Position.Z} m far.");
    }

    [Theory]
    [InlineData(0.7f)]
    [InlineData(1.3f)]
    [InlineData(2.5f)]
    public void Falls_at_once_between_a_roof_and_the_next_house(float gap)
    {
        AddBlock(Scene, new(-30, 4.5f, -3), new(8, 9, 6));
        // The low roof ends at z 0 and the tall house begins at z = gap, so the shaft is exactly
        // gap metres wide.
        AddBlock(Scene, new(-30, 10, gap + 3), new(8, 20, 6));
        Place(-30, 9.1f, -4);
        Press(InputType.VerticalMove);
        Press(InputType.Sprint);
        RunUntil(() => Body.Position.Z > 0.1f, within: 3);
        RunUntil(() => Body.Position.Y < 3, within: 1.6f);
        Press(InputType.Sprint, 0);
    }

    [Fact]
    public void Gets_up_unhurt_under_a_roof_two_metres_high()
    {
        AddBlock(Scene, new(0, 2.2f, 0), new(12, 0.2f, 12));
        Place(0, 0, 0);
        Actor.PlayerExplode(new(0, 0.2f, 1), DamageType.Simple, 60, ForceMode.Impulse);
        Assert.IsType<RagdollPlayerActor>(Actor);
        // Read after the blast, so only harm done while he lies or gets up under the slab, whose
        // underside is at 2.1 m, can make the comparison fail.
        var health = player.GetPlayerHP();
        RunUntil(() => Actor is DefaultPlayerActor, within: 8);
        Assert.Equal(health, player.GetPlayerHP());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Gets_up_beside_the_gap_in_which_he_was_wedged(bool struggles)
    {
        // Too narrow to fall through, too deep to feel ground.
        AddBlock(Scene, new(-5.1f, 2, 0), new(10, 4, 10));
        AddBlock(Scene, new(5.1f, 2, 0), new(10, 4, 10));
        AddBlock(Scene, new(0, 4.7f, 0), new(3, 0.2f, 3));
        Place(0, 4, -3);
        Actor.PlayerExplode(new(0, 0.2f, 1), DamageType.Simple, 60, ForceMode.Impulse);
        player.TeleportPlayer(new(0, 3.2f, 0), Quaternion.Identity, isForceTeleport: true);
        if (struggles) Press(InputType.VerticalMove);
        RunUntil(() => Actor is DefaultPlayerActor, within: 20);
        Assert.True(player.IsAlive() && Actor.IsOnGround());
    }

    [Fact]
    public void Dies_limp_and_comes_back_on_foot()
    {
        Place(0, 0, 0);
        Press(InputType.VerticalMove);
        Run(0.5f);
        player.CallDie();
        Assert.IsType<RagdollPlayerActor>(Actor);
        RunUntil(player.IsAlive, within: 6);
        Run(0.2f);
        Assert.IsType<DefaultPlayerActor>(Actor);
        // The move key was pressed before he died and never released, so he must walk on by
        // himself once he is back on foot.
        Assert.True(player.GetPlayerVelocity().Length() > 1, "The key is still held.");
    }
}
