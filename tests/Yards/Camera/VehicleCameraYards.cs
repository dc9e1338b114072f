/*
 * Moves a vehicle through small scenes frame by frame and checks where three camera modes put the
 * view. Each class gives CameraYard a mode name, a speed and a target to draw; the tests then work
 * on the shared Target, Scene and View. A test that steers the car itself sets Target.IsStill and
 * usually resets the camera and lets Run settle it before it measures. After that it changes the
 * position by hand and calls World.Frame each time, so that the camera meets the movement step by
 * step.
 */
namespace Ostrel.Zelkor.Yards;

[Yard("Camera behind a car")]
public class CarCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.ThirdPersonCarCameraName;
    protected override float Speed => 12;
    protected override void AddTarget(SceneObject o) => AddVehicle(o, RuvelloDolcetto.Sculpture);

    [Fact]
    public void It_looks_where_the_car_goes_but_leaves_a_standing_car_to_the_hand()
    {
        Run(1.5f);
        Assert.Equal(0, Maths.DeltaAngle(0, Heading), 3f);
        Target.IsStill = true;
        Look(90, 0);
        var looked = Heading;
        Run(3);
        Assert.Equal(looked, Heading, 0.5f);

        // Backwards: the nose stays, the view turns round.
        for (var i = 0; i < 200; i++)
        {
            // Only the position changes, 200 times 0.2 or 40 units along negative Z, so the
            // direction of travel alone can turn the view.
            Target.Transform.Position -= new Vector3(0, 0, 0.2f);
            World.Frame();
        }
        Assert.Equal(180, Heading, 5f);
    }

    /// <summary>Out of a dead end, say.</summary>
    [Fact]
    public void Whoever_backs_off_for_a_moment_goes_on_looking_ahead()
    {
        Target.IsStill = true;
        Run(1);
        // Twenty-five steps of 0.12 make 3 units backwards, which must not leave the view turned;
        // the 40 units of the test above must.
        for (var i = 0; i < 25; i++)
        {
            Target.Transform.Position -= new Vector3(0, 0, 0.12f);
            World.Frame();
        }
        Run(1);
        Assert.Equal(0, Maths.DeltaAngle(0, Heading), 3f);
    }

    [Fact]
    public void It_stays_on_what_he_shoots_at()
    {
        Run(1.5f);
        Look(90, 0);
        var looked = Heading;
        // The car drives on meanwhile, which would draw the view ahead. StayOnTarget is called in
        // the first 10 of each 60 frames, so the last call of a burst has to hold the heading for
        // the 50 frames after it.
        for (var i = 0; i < 300; i++)
        {
            if (i % 60 < 10) Cameras.GetCurrentMode().StayOnTarget(); // shot by shot
            World.Frame();
        }
        Assert.Equal(looked, Heading, 1f);
        Run(5);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(looked, Heading)), 45, 180);
    }

    [Fact]
    public void Whoever_creeps_on_after_backing_off_soon_sees_where_to()
    {
        Target.IsStill = true;
        Creep(-0.2f, 3.2f);
        Assert.Equal(180, MathF.Abs(Maths.DeltaAngle(0, Heading)), 5f);
        Creep(0.03f, 1);
        Assert.Equal(0, Maths.DeltaAngle(0, Heading), 25f);

        void Creep(float step, float seconds)
        {
            // The step is a distance per frame but the duration is in seconds, so the way covered
            // is the step times the number of frames in that time.
            for (var left = seconds; left > 0; left -= Clock.Step)
            {
                Target.Transform.Position += new Vector3(0, 0, step);
                World.Frame();
            }
        }
    }

    [Fact]
    public void A_row_of_awnings_beside_it_pushes_nothing()
    {
        Target.IsStill = true;
        Target.Transform.Place(new(-40, 0, 0), Quaternion.Identity);
        // The boxes span x -41.5 to -40.1 at a height of 2.2 to 2.7, just beside the middle line
        // of the car at -40. IsCloth sets them apart from the walls of the other tests.
        for (var i = 0; i < 5; i++)
            Scene.Add("Awning", o => o.At(-40.8f, 2.45f, 12 + 6 * i).Add(new BoxCollider { Size = new(1.4f, 0.5f, 4.6f), IsCloth = true }));
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        Run(2);
        var free = Distance();
        for (var z = 0f; z < 40; z += 0.08f)
        {
            Target.Transform.Position = new(-40, 0, z);
            World.Frame();
            Assert.Equal(free, Distance(), 0.4f);
        }

        float Distance() => Vector3.Distance(View.Position, Target.Transform.Position);
    }

    [Fact]
    public void A_wall_behind_brings_it_over_the_roof()
    {
        Target.IsStill = true;
        Target.Transform.Place(new(14, 0, 40), Quaternion.Identity);
        Scene.Add("Wall", o => o.At(14, 5, 37).Add(new BoxCollider { Size = new(20, 10, 0.5f) }));
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        Run(1.5f);
        // The wall's middle is at z 37, 3 units behind the car's, so the lens has to stay in front
        // of that and rise more than 1 above the roof.
        Assert.True(View.Position.Y > Target.Size.Y + 1 && View.Position.Z > 37, $"It stands at {View.Position}.");
        // The bonnet, and where to drive.
        foreach (var ahead in (float[])[Target.Size.Z / 2, 10])
            Assert.InRange(Cameras.GameCamera.ToView(new(14, 0, 40 + ahead)).Y, 0.05f, 0.95f);
    }

    [Fact]
    public void Whoever_drives_off_from_a_wall_leaves_the_view_behind_him()
    {
        Target.IsStill = true;
        Target.Transform.Place(new(14, 0, 40), Quaternion.Identity);
        Scene.Add("Wall", o => o.At(14, 5, 30.9f).Layer = GameLayers.City).Add(new BoxCollider { Size = new(20, 10, 12) });
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        Run(1.5f);
        for (var (time, z) = (0f, 40f); time < 1.5f; time += Clock.Step)
        {
            // The speed grows by 6 a second: after one second the car has gone about 3 units, to z
            // 43, and after 1.5 about 6.75.
            z += time * 6 * Clock.Step;
            Target.Transform.Position = new(14, 0, z);
            World.Frame();
            // The lens must stay behind z 39 throughout, but it may look down steeply until the
            // car has gained 3 units; from z 43 on the pitch has to be under 25.
            Assert.True(View.Position.Z < 39 && (z < 43 || Pitch < 25), $"At {z} it is seen from {View.Position}.");
        }
    }

    /// <summary>A van that is parked before the lens gives way; a car right behind his own stays.</summary>
    [Theory, InlineData(2.5f, 5.2f, 0), InlineData(1.4f, 4.8f, 1)]
    public void What_hides_the_car_gives_way(float tall, float behind, float opacity)
    {
        Target.IsStill = true;
        Target.Transform.Place(new(-40, 0, 40), Quaternion.Identity);
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        MeshView body = null!;
        Scene.Add("Other", o =>
        {
            o.Layer = GameLayers.Vehicles;
            o.At(-40, tall / 2, 40 - behind).Add(new BoxCollider { Size = new(2, tall, 4) });
            var mesh = new Mesh();
            // The collider has the vehicle's size; this half-unit cube only provides a MeshView
            // whose opacity can be read.
            mesh.Box(new(-0.25f), new(0.25f), 0);
            body = o.Add("Body").Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
        Run(1);
        Assert.Equal(opacity, body.Opacity);
    }

    /// <summary>A van under the clinic's, and a plane under a bridge.</summary>
    [Theory, InlineData(8, 2.8f, 5.8f), InlineData(40, 2.6f, 9)]
    public void Under_a_low_roof_it_is_seen_from_behind(float speed, float tall, float length)
    {
        Target.IsStill = true;
        // The bounds stand for the van or the plane while the target stays the same. A centre at
        // half the height puts their underside on the ground.
        Cameras.SetFollowTargetBounds(Vector3.UnitY * tall / 2, new(2.2f, tall, length));
        Scene.Add("Roof", o => o.At(-40, 3.8f, 40).Add(new BoxCollider { Size = new(20, 0.4f, 14) }));
        Target.Transform.Place(new(-40, 0, 0), Quaternion.Identity);
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        Run(1);
        for (var z = 0f; z < 80; z += speed * Clock.Step)
        {
            Target.Transform.Position = new(-40, 0, z);
            World.Frame();
            var lens = View.Position;
            // The roof covers z 33 to 47 and its underside is at 3.6. With the plane of length 9
            // at z 45 the lens must be behind z 40; at z 38 it would be under the roof and so has
            // to be lower than 3.6.
            Assert.True(lens.Z < z - length / 2 - 0.5f && (lens.Z is < 33 or > 47 || lens.Y < 3.6f), $"At {z} it is seen from {lens}.");
        }
    }

    /// <summary>On its way round the view comes to a pillar. It must not begin to turn the other way, and then again back.</summary>
    [Fact]
    public void Turning_round_past_a_pillar_it_does_not_tremble()
    {
        Target.IsStill = true;
        Target.Transform.Place(new(-40, 0, -40), Quaternion.Identity);
        AddBlock(Scene, new(-43.6f, 4, -42.2f), new(1, 8, 1.4f));
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        Run(0.3f);
        Look(170, 0);
        var (before, way, changes) = (Heading, 0f, 0);
        for (var time = 0f; time < 3; time += Clock.Step)
        {
            Target.Transform.Position += new Vector3(0, 0, 1.2f * Clock.Step);
            World.Frame();
            var turn = Maths.DeltaAngle(before, Heading);
            // Two successive turns with opposite signs give a negative product. Turns of 2, 3, -1
            // and -2 count as one change, and the first frame counts none because way starts at 0.
            if (turn * way < 0) changes++;
            (before, way) = (Heading, turn);
        }
        Assert.InRange(changes, 0, 1);
        Assert.Equal(0, Maths.DeltaAngle(0, Heading), 10f);
    }
}

[Yard("Camera behind a car in water")]
public sealed class CarInWaterCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.CarInWaterCameraName;
    protected override float Speed => 6;
    protected override void AddTarget(SceneObject o) => AddVehicle(o, Boats.Speedboat);

    [Fact]
    public void What_sinks_with_its_nose_down_turns_no_view_to_the_sea_floor()
    {
        Target.IsStill = true;
        var before = Pitch;
        for (var i = 0; i < 200; i++)
        {
            // The nose points 40 degrees down from the first frame, so a view that copied it would
            // leave the allowed band of 5 below to 15 above the first pitch.
            Target.Transform.Place(Target.Transform.Position + new Vector3(0, -2.5f, 0.5f) * Clock.Step, Maths.Euler(40, 0, 0));
            World.Frame();
            Assert.InRange(Pitch, before - 5, before + 15);
        }
    }
}

[Yard("Camera of a tank")]
public sealed class TankCameraYard : CameraYard
{
    protected override string Mode => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;
    protected override float Speed => 5;

    protected override void AddTarget(SceneObject o) => o.Draw(War.Tank);

    [Fact]
    public void It_glides_to_a_view_from_above_and_stands_further_behind_longer_vehicles()
    {
        Target.IsStill = true;
        Cameras.SetFollowTarget(Target.Transform, true);
        Run(1.2f);
        Assert.InRange(Pitch, 10, 30);
        Cameras.SetFollowTargetBounds(default, new(2, 2, 5.1f));
        Run(6);
        var usual = Distance();
        Cameras.SetFollowTargetBounds(default, new(2, 2, 10.1f));
        Run(8);
        // Going from a length of 5.1 to 10.1 has to double the distance; the long runs before both
        // readings let the glide come to rest.
        Assert.Equal(2 * usual, Distance(), 0.1f);

        float Distance() => Vector3.Distance(View.Position, Target.Transform.Position);
    }

    [Fact]
    public void It_never_turns_by_itself_and_goes_back_slowly_after_a_wall()
    {
        Look(70, 10);
        var (heading, pitch) = (Heading, Pitch);
        Run(8);
        // The tank drives all the while, so a view that followed the direction of travel would
        // have swung away from 70 by now.
        Assert.Equal(heading, Heading, 0.2f);
        Assert.Equal(pitch, Pitch, 0.2f);

        Target.IsStill = true;
        Target.Transform.Place(new(-30, 0, 0), Quaternion.Identity);
        Cameras.GetCurrentMode().ResetCameraToDefaultPosition();
        Run(4);
        var free = Distance();
        var wall = Scene.Add("Wall", o => o.At(-30, 5, -4).Add(new BoxCollider { Size = new(20, 10, 0.5f) }));
        Run(0.04f);
        var pressed = Distance();
        Assert.True(pressed < free - 3);
        wall.Destroy();
        Run(1);
        // The gap closes exponentially with a time constant of one second. If free were 10 and
        // pressed 6, about 0.37 of the 4 units would be left after a second, which gives 8.5.
        Assert.Equal(free - (free - pressed) * MathF.Exp(-1), Distance(), 0.2f);

        float Distance() => Vector3.Distance(View.Position, Target.Transform.Position + Vector3.UnitY * 3);
    }
}
