/*
 * Puts the cameras for walking, swimming, climbing, falling and skating on the course of
 * CameraYard and checks their own habits. The base constructor sets mode and target and lets
 * frames pass before a test begins. Many tests set Target.IsStill and move the target by hand,
 * because the rider would otherwise put it back on the course with the next step. Look turns the
 * view by an amount, not to a heading, hence calls such as Look(20 - Heading, 0). Classes without
 * tests of their own rely on the inherited ride.
 */
namespace Ostrel.Zelkor.Yards;

[Yard("Camera on foot")]
public sealed class OnFootCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.ThirdPersonCameraName;

    [Fact]
    public void It_turns_exactly_as_the_hand_does_and_stops_at_the_limits()
    {
        var before = Heading;
        // The turn is compared modulo 360, as 200 degrees may read as -160. Pitch then stops at
        // its limits: 30 + 90 is held at 70, and 70 - 200 at -80.
        Look(200, 30);
        Assert.Equal(200, Maths.Repeat(Heading - before, 360), 0.5f);
        Assert.Equal(30, Pitch, 0.5f);
        Look(0, 90);
        Assert.Equal(70, Pitch, 0.5f);
        Look(0, -200);
        Assert.Equal(-80, Pitch, 0.5f);
    }

    /// <summary>While another camera shows a scene, the hand may move as it likes.</summary>
    [Fact]
    public void After_a_scene_it_follows_the_hand_as_before()
    {
        // Standing still keeps the camera from swinging behind him by itself, which would hide
        // what the hand did.
        Target.IsStill = true;
        var before = Heading;
        Cameras.SetCameraState(false);
        Run(2);
        // This turn is made while the camera is off and must be lost: the 40 degrees later count
        // from the old heading, not from 70 beyond it.
        Look(70, 0);
        Run(2);
        Cameras.SetCameraState(true);
        Run(0.2f);
        Assert.Equal(before, Heading, 0.5f);
        Look(40, 0);
        Assert.Equal(40, Maths.Repeat(Heading - before, 360), 0.5f);
    }

    [Fact]
    public void It_keeps_its_direction_for_three_seconds_of_walking_and_then_goes_behind()
    {
        Look(120, 10);
        // With the tenth of a second in Look this stays just below three seconds.
        Run(2.8f);
        Assert.Equal(120, Heading, 0.5f);
        Target.IsStill = true;
        Run(5);
        Assert.Equal(120, Heading, 0.5f);
        Target.IsStill = false;
        Run(5);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(Heading, Target.Transform.Euler.Y)), 0, 60);

        Cameras.SetConfig(ThirdPersonConfigType.Aim);
        Look(90, 0);
        var aimed = Heading;
        Run(6);
        Assert.Equal(aimed, Heading, 0.5f);
    }

    /// <summary>A post turns him aside: "ahead" is still where the hand has turned it.</summary>
    [Theory, InlineData(0, 0, 0), InlineData(1, 20, 80)]
    public void It_turns_after_whoever_goes_aside_and_not_while_he_only_holds_ahead(float aside, float least, float most)
    {
        Look(50, 0);
        var before = Heading;
        Inputs.RaiseInputEvent(InputType.VerticalMove, 1);
        Inputs.RaiseInputEvent(InputType.HorizontalMove, aside);
        // Long enough for the three seconds after the hand's turn to run out, so an unchanged
        // heading means that the camera declined to turn. Holding ahead allows half a degree,
        // going aside asks for 20 to 80.
        Run(5.5f);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(before, Heading)), least - 0.5f, most + 0.5f);
    }

    [Fact]
    public void It_rests_with_a_swimmer_whom_the_waves_rock()
    {
        Target.IsStill = true;
        Look(120, 0);
        var before = Heading;
        // He bobs by about 13 centimetres with no way forward. Six seconds are twice the time
        // after which walking would turn the camera.
        for (var time = 0f; time < 6; time += Clock.Step)
        {
            Target.Transform.Position += new Vector3(0, MathF.Sin(time * 3) * 0.2f * Clock.Step, 0);
            World.Frame();
        }
        Assert.Equal(before, Heading, 0.5f);
    }

    /// <summary>"Back" means towards the camera. If that turned after him, the key would lead in circles.</summary>
    [Fact]
    public void Who_comes_towards_it_is_let_come()
    {
        Look(180, 0);
        var before = Heading;
        Run(5.5f);
        Assert.Equal(before, Heading, 0.5f);
    }

    [Fact]
    public void Turned_into_a_wall_beside_the_target_it_comes_close_without_a_leap()
    {
        Target.IsStill = true;
        // 35 centimetres from the alley's wall at x = -1.4. The view starts at -10 degrees and is
        // turned to the right, which brings the lens round to the wall's side.
        Target.Transform.Position = new(-1.05f, 0, 45);
        Look(-10 - Heading, 0);
        Run(1);
        var (before, nearest) = (View.Position, 4f);
        Inputs.RaiseInputEvent(InputType.Horizontal, -90 / Controls.FastestTurn);
        for (var i = 0; i < 50; i++)
        {
            World.Frame();
            Assert.InRange(Vector3.Distance(View.Position, before), 0, 0.5f);
            before = View.Position;
            // Height is left out, so this is how near the wall pushed the lens. If it had not come
            // within a metre, the check for leaps would have tested nothing.
            nearest = MathF.Min(nearest, ((before - Target.Transform.Position) with { Y = 0 }).Length());
        }
        Assert.True(nearest < 1, $"The wall was no closer than {nearest} m.");
    }

    [Fact]
    public void A_fence_behind_him_does_not_bring_it_nearer_and_is_not_meant()
    {
        Target.IsStill = true;
        Target.Transform.Position = new(-40, 0, -40);
        Look(-Heading, 0);
        Run(1);
        var usual = View.Position;
        Scene.Add("Fence", static o => o.At(-40, 2, -41).Add(new BoxCollider { Size = new(8, 4, 0.05f), IsFence = true }));
        Run(1);
        Assert.Equal(0, Vector3.Distance(usual, View.Position), 0.05f);
        Assert.NotEqual(true, Cameras.GetCameraFocus(-1).ObjectCollider?.IsFence);
    }

    [Fact]
    public void Walking_past_a_wall_he_is_not_looked_at_from_above()
    {
        Target.IsStill = true;
        // The wall at x = 20.4 is 0.6 metres to his left, and the lens stands on that side. The
        // first frames let the camera settle; then a pitch above 5 would mean that it had climbed
        // to look down on him.
        Target.Transform.Position = new(21, 0, 11);
        Look(60 - Heading, 0);
        for (var i = 0; i < 150; i++)
        {
            Target.Transform.Position += new Vector3(0, 0, 4 * Clock.Step);
            World.Frame();
            if (i > 10) Assert.InRange(Pitch, -1, 5);
        }
    }

    [Fact]
    public void With_a_gun_and_a_house_at_his_back_he_is_seen_out_of_it_wherever_he_looks()
    {
        AddBlock(Scene, new(-40, 5, -30), new(20, 10, 12));
        Target.IsStill = true;
        // Half a metre before the house front at z = -24. The eight turns of 20 degrees lead from
        // -80 to 80.
        Target.Transform.Position = new(-40, 0, -23.5f);
        Cameras.SetConfig(ThirdPersonConfigType.Armed);
        Look(-80 - Heading, 0);
        for (var i = 0; i < 8; i++)
        {
            Look(20, 0);
            Run(0.6f);
            // From the lens to a point 1.2 metres above his feet. Two to six metres, and at most
            // 35 degrees off the view's axis, mean that he is in the picture at a fair size.
            var way = Target.Transform.Position + new Vector3(0, 1.2f, 0) - View.Position;
            Assert.InRange(way.Length(), 2, 6);
            Assert.InRange(Maths.Angle(way, View.Forward), 0, 35);
        }
        // Near the house the lens may stand inside it; seven metres further off it must be out
        // again.
        Target.Transform.Position += new Vector3(0, 0, 7);
        Run(1);
        Assert.False(ShowsInsideOfWall());
    }

    /// <summary>The second one is a container, with another one behind it.</summary>
    [Theory, InlineData(10, 12), InlineData(2.6f, 2.5f)]
    public void Standing_with_a_house_at_his_back_he_is_seen_out_of_it(float tall, float deep)
    {
        // The first block's front lies at z = -24 for any depth, and the second follows after a
        // gap of 10 centimetres: with a depth of 2.5 the first ends at -26.5 and the second begins
        // at -26.6.
        for (var i = 0; i < 2; i++) AddBlock(Scene, new(-40, tall / 2, -24 - deep / 2 - i * (deep + 0.1f)), new(20, tall, deep));
        Target.IsStill = true;
        Target.Transform.Position = new(-36, 0, -23.5f);
        Look(-Heading, 0);
        Run(1.5f);
        var way = Target.Transform.Position + new Vector3(0, 1.2f, 0) - View.Position;
        Assert.InRange(way.Length(), 2, 6);
        Assert.InRange(Maths.Angle(way, View.Forward), 0, 35);
        Assert.InRange(Pitch, -5, 10);
        Target.Transform.Position += new Vector3(0, 0, 7);
        Run(1);
        Assert.False(ShowsInsideOfWall());
    }

    /// <summary>He looks over the street, and does not stop.</summary>
    [Fact]
    public void Sliding_along_a_house_front_he_stays_in_the_picture()
    {
        AddBlock(Scene, new(-40, 5, -30), new(40, 10, 12));
        Target.IsStill = true;
        Target.Transform.Position = new(-52, 0, -23.5f);
        Look(20 - Heading, 0);
        // He is moved by hand, so this input is what tells the camera that he goes aside on
        // purpose and that it may turn after him.
        Inputs.RaiseInputEvent(InputType.HorizontalMove, 1);
        for (var i = 0; i < 200; i++)
        {
            Target.Transform.Position += new Vector3(4 * Clock.Step, 0, 0);
            World.Frame();
            if (i < 30) continue;
            var way = Target.Transform.Position + new Vector3(0, 1.2f, 0) - View.Position;
            Assert.InRange(way.Length(), 2, 6);
            Assert.InRange(Maths.Angle(way, View.Forward), 0, 35);
        }
    }

    /// <summary>The house beside him would vanish, and a street appear that is not there.</summary>
    [Theory, InlineData(ThirdPersonConfigType.Default, 0), InlineData(ThirdPersonConfigType.Armed, 0), InlineData(ThirdPersonConfigType.Armed, 12)]
    public void In_a_lane_it_looks_along_it_from_behind_him_and_not_out_of_a_house(string config, float heading)
    {
        // The house fronts lie at x = -40.6 and -39.4, so the lane is 1.2 metres wide with him in
        // its middle. At 12 degrees a line straight back from him meets a wall after about 2.9
        // metres.
        foreach (var side in (int[])[-1, 1]) AddBlock(Scene, new(-40 + side * 6.6f, 5, -40), new(12, 10, 30));
        Target.IsStill = true;
        Target.Transform.Position = new(-40, 0, -35);
        Cameras.SetConfig(config);
        Look(heading - Heading, 0);
        Run(1.5f);
        Assert.False(ShowsInsideOfWall());
        Assert.InRange(Vector3.Distance(View.Position, Target.Transform.Position + new Vector3(0, 1.6f, 0)), 2, 6);
        Assert.InRange(Pitch, -5, 10);
    }

    [Fact]
    public void Running_towards_the_lens_along_a_house_he_does_not_fill_the_picture()
    {
        AddBlock(Scene, new(-40, 5, -30), new(20, 10, 12));
        Target.IsStill = true;
        Target.Transform.Position = new(-46, 0, -23.5f);
        Look(30 - Heading, 0);
        Inputs.RaiseInputEvent(InputType.VerticalMove, -1);
        for (var i = 0; i < 100; i++)
        {
            Target.Transform.Position += new Vector3(4 * Clock.Step, 0, 0);
            World.Frame();
            if (i > 30) Assert.InRange(Vector3.Distance(View.Position, Target.Transform.Position + new Vector3(0, 1.6f, 0)), 2, 6);
        }
    }

    /// <summary>The camera looks past cars and things without a body, so beside one it may stand inside it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void What_it_stands_in_is_not_seen(bool isOrnament)
    {
        Target.IsStill = true;
        Look(0, -25);
        MeshView body = null!;
        Scene.Add("In the way", o =>
        {
            o.Layer = isOrnament ? GameLayers.Ornaments : GameLayers.Vehicles;
            o.At(View.Position).Add(new BoxCollider { Size = new(1.8f, 1.5f, 4.2f), IsTrigger = isOrnament });
            var mesh = new Mesh();
            mesh.Box(new(-1), new(1), 0);
            body = o.Add("Body").Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
            // Lies on the view's axis 1.5 metres ahead, where the focus would find it unless the
            // whole object around the lens were left out. Its parent is not turned, so a world
            // direction serves as a local place.
            o.Add("Before the lens").At(View.Forward * 1.5f).Add(new BoxCollider { Size = new(0.5f), IsTrigger = isOrnament });
        });
        Run(0.4f);
        Assert.Equal(0, body.Opacity);
        Assert.NotEqual(body.Object.Root, Cameras.GetCameraFocus(20).ObjectCollider?.Object.Root); // nor meant
        // The lens swings round him and out of the box, after which the body has to be whole
        // again, not half faded.
        Look(180, 0);
        Run(0.4f);
        Assert.Equal(1, body.Opacity);
    }

    /// <summary>People who walk past right behind the player must not fill the picture.</summary>
    [Theory, InlineData(0.7f, 0), InlineData(2.2f, 1)]
    public void A_passer_by_at_the_lens_is_not_seen(float aside, float opacity)
    {
        Target.IsStill = true;
        Run(0.4f);
        MeshView body = null!;
        Scene.Add("Passer-by", o =>
        {
            o.Layer = GameLayers.People;
            // Half a metre ahead of the lens and aside to its right: at 0.7 he is about 0.86
            // metres away and vanishes, at 2.2 about 2.26 metres and stays whole.
            o.At(View.Position + Vector3.Transform(new(aside, 0, 0.5f), View.Rotation)).Add(new BoxCollider { Size = new(0.5f, 1.8f, 0.5f) });
            var mesh = new Mesh();
            mesh.Box(new(-0.25f), new(0.25f), 0);
            body = o.Add("Body").Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
        Run(0.4f);
        Assert.Equal(opacity, body.Opacity);
    }

    [Fact]
    public void Aiming_comes_close_within_half_a_second()
    {
        Target.IsStill = true;
        Run(0.5f);
        var (before, aside) = (Length(), Aside());
        Cameras.SetConfig(ThirdPersonConfigType.Aim);
        // After 0.1 seconds it must have begun to move in, and after 0.52 it must be 1.9 metres
        // nearer.
        Run(0.1f);
        Assert.Equal(aside, Aside(), 0.02f); // or the crosshair leaves what it was on
        Assert.InRange(Length(), 1.8f, before - 0.1f);
        Run(0.42f);
        Assert.Equal(before - 1.9f, Length(), 0.1f);
        Assert.Equal(aside, Aside(), 0.02f);

        float Length() => Vector3.Dot(Target.Transform.Position - View.Position, View.Forward with { Y = 0 });
        float Aside() => Vector3.Dot(View.Position - Target.Transform.Position, View.Right);
    }

    /// <summary>A quest that begins again takes him out of his car and back to its beginning at once.</summary>
    [Fact]
    public void Whoever_is_put_elsewhere_while_the_view_glides_is_seen_there_at_once()
    {
        Target.IsStill = true;
        Cameras.SetFollowTarget(Target.Transform, true);
        // The glide has just begun when he leaps 20 metres; at most 6 metres after one frame mean
        // that the view leapt with him.
        Target.Transform.Position += new Vector3(20, 0, 0);
        World.Frame();
        Assert.InRange(Vector3.Distance(View.Position, Target.Transform.Position), 0, 6);
    }

    [Fact]
    public void Another_target_is_reached_with_a_glide_or_a_cut()
    {
        Target.IsStill = true;
        var other = Scene.Add("Other", o => o.At(-20, 0, 0)).Transform;
        Cameras.SetFollowTarget(other, true);
        Run(0.5f);
        Assert.InRange(View.Position.X, -14, -6);
        Run(0.52f);
        Assert.Equal(-19.3f, View.Position.X, 0.3f);
        // The call returns the target before. Without a glide the view is there 0.02 seconds
        // later, at its usual 0.7 metres to the right.
        Assert.Same(other, Cameras.SetFollowTarget(Target.Transform, false));
        Run(0.02f);
        Assert.Equal(0.7f, View.Position.X, 0.3f);
    }

    [Fact]
    public void After_a_view_straight_down_it_goes_on_as_usual()
    {
        Cameras.SetMode(CameraBehaviourNames.SwimmingCameraName);
        // Straight down has no level direction from which a heading could be taken. A place that
        // is not a number would fail the distance check too.
        View.Rotation = Maths.Euler(90, 0, 0);
        Cameras.SetMode(Mode);
        Run(0.5f);
        Assert.InRange(Vector3.Distance(View.Position, Target.Transform.Position), 1, 10);
    }

    [Fact]
    public void Steps_do_not_shake_it_and_a_fall_does_not_leave_it_behind()
    {
        Target.IsStill = true;
        Run(0.5f);
        var height = View.Position.Y;
        Target.Transform.Position += new Vector3(0, 0.2f, 0);
        World.Frame();
        Assert.InRange(View.Position.Y - height, 0, 0.1f);
        Run(0.5f);
        Assert.Equal(height + 0.2f, View.Position.Y, 0.01f);
        Target.Transform.Position += new Vector3(0, 10, 0); // or the floor is in the way
        // Each frame takes 0.2 from the climbing speed of 10: he rises until it is used up and
        // falls at almost 15 metres a second at the end. There the view must still be as high
        // above him as at rest.
        for (var speed = 0f; speed < 25; speed += 0.2f)
        {
            Target.Transform.Position += new Vector3(0, 10 - speed, 0) * Clock.Step;
            World.Frame();
        }
        Assert.Equal(height, View.Position.Y - Target.Transform.Position.Y, 0.1f);
    }

    /// <summary>Beside a wall the lens is close to him, and would sink into the ground.</summary>
    [Fact]
    public void When_a_fall_ends_the_view_does_not_fall_on()
    {
        Target.IsStill = true;
        Cameras.SetConfig(ThirdPersonConfigType.Ragdoll);
        Run(1);
        var (height, lowest) = (View.Position.Y, float.MaxValue);
        Target.Transform.Position += new Vector3(0, 20, 0);
        for (var i = 0; i < 100; i++)
        {
            // He falls at 20 metres a second and stops dead at 0, where a view with a speed of its
            // own would sink on. The upper bound below makes sure that it came down at all.
            Target.Transform.Position = Target.Transform.Position with { Y = MathF.Max(0, Target.Transform.Position.Y - 20 * Clock.Step) };
            World.Frame();
            lowest = MathF.Min(lowest, View.Position.Y);
        }
        Assert.InRange(lowest, height - 0.15f, height);
    }

    /// <summary>The ground is close to the point that the view turns about, and would push the lens against him. So would a slope or a house.</summary>
    [Theory, InlineData(-10), InlineData(-30), InlineData(-50), InlineData(30), InlineData(-30, 12), InlineData(0, 0, true), InlineData(-30, 0, true)]
    public void Knocked_down_he_is_seen_whole_wherever_he_looks_and_looks_there_again_when_he_is_up(float down, float slope = 0, bool isAtHouse = false)
    {
        Scene.Add("Slope", o => o.At(-40, -0.5f, -40).Turned(slope, 0, 0).Add(new BoxCollider { Size = new(30, 1, 30) }));
        if (isAtHouse) AddBlock(Scene, new(-40, 5, -46.6f), new(20, 10, 12));
        Target.IsStill = true;
        Target.Transform.Position = new(-40, 0.05f, -40);
        Look(-Heading, down);
        Run(1);
        var (stood, before) = (View.Position, Pitch);
        GlideTo(ThirdPersonConfigType.Ragdoll);
        var feet = Target.Transform.Position + new Vector3(0, 0.2f, 0);
        Assert.InRange(Vector3.Distance(View.Position, feet), 3, 6);
        // Lying down he may stretch any way from his feet, so points 1.5 metres to four sides and
        // above are looked at.
        foreach (var way in (Vector3[])[default, new(1.5f, 0, 0), new(-1.5f, 0, 0), new(0, 0, 1.5f), new(0, 0, -1.5f), new(0, 1.5f, 0)])
            Assert.True(Cameras.IsInCameraFrustrum(feet + way), $"He is not in the picture if he lies along {way}.");
        // The hand asks for the same look up again while he lies. Back on his feet he must have
        // the old pitch, say -30, and not -60. Downward looks add nothing here.
        Look(0, MathF.Min(0, down));
        GlideTo(ThirdPersonConfigType.Default);
        Assert.Equal(before, Pitch, 0.5f);
        Assert.Equal(0, Vector3.Distance(stood, View.Position), 0.1f);

        void GlideTo(string config)
        {
            Cameras.SetConfig(config);
            Cameras.SetFollowTarget(Target.Transform, true);
            for (var time = 0f; time < 1.5f; time += Clock.Step)
            {
                // Taken before the frame, to bound what one frame may do: 1 metre and 9 degrees,
                // so that neither change of config shows as a cut.
                var last = (View.Position, Pitch);
                World.Frame();
                Assert.InRange(Vector3.Distance(last.Position, View.Position), 0, 1);
                Assert.InRange(MathF.Abs(Pitch - last.Pitch), 0, 9);
            }
        }
    }
}

[Yard("Camera swimming")]
public sealed class SwimmingCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.SwimmingCameraName;
    protected override string Config => ThirdPersonConfigType.SwimAfloat;
    protected override float Speed => 2;

    [Fact]
    public void Whoever_gets_into_the_water_looking_down_sees_the_way()
    {
        Cameras.SetMode(CameraBehaviourNames.CarInWaterCameraName);
        // The new mode takes over the heading of 30 but not the steep 50 degrees down; it levels
        // out within a second.
        View.Rotation = Maths.Euler(50, 30, 0);
        Cameras.SetMode(Mode, Config);
        Run(1);
        Assert.InRange(Pitch, 0, 20);
        Assert.Equal(30, Heading, 1f);
    }
}

[Yard("Camera climbing")]
public sealed class WallClimbingCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.WallClimbingCameraName;
    protected override float Speed => 2;
}

[Yard("Camera on the rope")]
public sealed class RopeCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.RopeFlyCameraName;
    protected override float Speed => 14;
}

[Yard("Camera in free fall")]
public sealed class FreeFallCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.FreeFallCameraName;
    protected override float Speed => 12;
}

[Yard("Camera under the parachute")]
public sealed class ParachuteCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.ParachuteCameraName;
    protected override string Config => FreeFallConfigType.Default;
    protected override float Speed => 6;

    [Fact]
    public void It_banks_half_as_far_and_leans_out_with_the_steering()
    {
        Target.IsStill = true;
        Target.Transform.Rotation = Maths.Euler(0, 0, 20);
        Run(3);
        Assert.Equal(10, View.Euler.Z, 0.2f);
        var aside = View.Position.X;
        Inputs.RaiseInputEvent(InputType.HorizontalMove, 1);
        Run(4);
        Assert.InRange(View.Position.X - aside, 0.6f, 0.82f);
    }
}

[Yard("Camera on the skateboard")]
public sealed class SkateboardCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.ScateboardCameraName;
    protected override float Speed => 8;

    [Fact]
    public void It_swings_behind_within_a_second_and_then_lets_the_hand_look_around_a_little()
    {
        Target.IsStill = true;
        Target.Transform.Rotation = Maths.Euler(0, 120, 0);
        Look(-90, 0);
        // With the time that Look takes this is about a second, in which it swings from where the
        // hand left it to behind him.
        Run(0.92f);
        Assert.Equal(120, Heading, 1f);
        // 200 degrees are asked for, but it stops about 80 from the middle, near 200. Going back
        // by 20 works at once, to about 180: the surplus has not been stored.
        for (var i = 0; i < 20; i++) Look(10, 0);
        Assert.InRange(Heading, 194, 206);
        Look(-20, 0);
        Assert.InRange(Heading, 174, 186);
    }

    [Theory]
    [InlineData(-90)]
    [InlineData(-130)]
    public void With_a_wall_behind_the_rider_it_turns_until_he_is_seen(float heading)
    {
        Target.IsStill = true;
        // The wall's face at x = 17.4 is 0.6 metres away, and at both headings his back is towards
        // it.
        Target.Transform.Place(new(16.8f, 0, 18), Maths.Euler(0, heading, 0));
        Run(3.5f);
        Assert.True(Vector3.Distance(View.Position, Target.Transform.Position + Vector3.UnitY * 1.5f) > 1.8f, $"It stands at {View.Position}.");
        var before = Heading;
        Run(1);
        Assert.Equal(before, Heading, 1f);
    }

    /// <summary>Otherwise a player who pushes against a wall would see only the ground.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void It_looks_ahead_while_the_board_trembles_or_drops(float speed)
    {
        Target.IsStill = true;
        Run(1.5f);
        for (var i = 0; i < 300; i++)
        {
            // 49 sinkings of 1 centimetre and one lift of 49 cancel out over 50 frames. At speed 0
            // the movement is mostly straight down, and a view along it would show the ground
            // alone.
            Target.Transform.Position += new Vector3(0, i % 50 == 49 ? 0.49f : -0.01f, speed * Clock.Step);
            World.Frame();
            Assert.InRange(Pitch, -5, 40);
        }
    }

    [Fact]
    public void Behind_a_board_that_spins_it_never_leaps_to_the_other_side()
    {
        Target.IsStill = true;
        var before = Heading;
        for (var i = 0; i < 50; i++)
        {
            // The first frame turns the board by 30 degrees and later ones by 6, up to 324, while
            // the view may follow by at most 20 a frame. DeltaAngle keeps the step from 359 to 0
            // small.
            Target.Transform.Rotation = Maths.Euler(0, 30 + 6 * i, 0);
            World.Frame();
            Assert.InRange(MathF.Abs(Maths.DeltaAngle(before, Heading)), 0, 20);
            before = Heading;
        }
    }
}
