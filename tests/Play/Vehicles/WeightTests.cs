/*
 * Drives cars with the keys and measures how their bodies and wheels move. The long test puts one
 * car through a corner, a jump and a crash in turn, and each part starts with Begin, which stops
 * the car, sets it back at the start and holds W. W then stays down until the next Begin or the
 * end of the test. Car and Wheels are looked up afresh at each use, starting from the player, so
 * they hold only while he sits in a car. The second test drives through shallow water and asks for
 * speed.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A fast corner, a jump and a crash on the runway, with the player's own keys: one sees that a car weighs something.</summary>
public sealed class WeightTests : CityPlay
{
    /// <summary>On the runway there is room for all of it.</summary>
    private static readonly Vector3 start = new(-560, 0.2f, -1214);

    /// <summary>
    /// A quarter turn makes the car run along positive X, which is why the ramp and the van are
    /// placed by adding to X.
    /// </summary>
    private static readonly Quaternion ahead = Maths.Euler(0, 90, 0);

    [Theory, Trait("Length", "Long")]
    [InlineData("Brisko", 4), InlineData("Ruvello", 3), InlineData("Van", 5)]
    public void A_car_leans_out_of_a_corner_hangs_from_its_wheels_in_the_air_and_crumples(string name, float leansAtLeast)
    {
        player.FreezeHp(true);
        TakeWheel($"Vehicle/Car/{name}", start + Vector3.UnitY * 0.1f, ahead);

        // A bend as fast as it goes.
        Begin();
        game.Run(3.5f);
        game.Hold(Keys.D);
        var leans = 0f;
        for (var i = 0; i < 5; i++)
        {
            game.Run(0.25f);
            game.Show($"{name} corner {i}");
            // Starting from 0, the maximum ignores negative angles, so only a lean to the one
            // expected side counts.
            leans = MathF.Max(leans, Maths.DeltaAngle(0, Car.Euler.Z));
        }
        game.LetGo(Keys.D);
        Assert.True(leans > leansAtLeast, $"It leans by {leans:0.0} degrees.");

        // Up a ramp.
        AddRamp(start + new Vector3(60, 0, 0));
        Begin();
        // Heights are taken from the car at the start, so they do not depend on where its own
        // origin sits.
        var ground = Car.Position.Y;
        // The ramp climbs 2.2 m in 14, so 0.8 m is reached about 5 m up it, before the car leaves
        // the edge.
        game.Until(() => Car.Position.Y > ground + 0.8f, within: 12, "The ramp");
        var (highest, longest) = (0f, 0f);
        for (var i = 0; i < 9; i++)
        {
            game.Show($"{name} jump {i}");
            game.Run(0.14f);
            highest = MathF.Max(highest, Car.Position.Y - ground);
            // An average over the wheels, so a single one that hangs down is not enough.
            longest = MathF.Max(longest, Wheels.Average(static wheel => wheel.travelDist));
        }
        // It has a second to land. An Up.Y of 0.9 allows a tilt of about 26 degrees.
        game.Run(1);
        Assert.True(highest > 1.8f && Car.Up.Y > 0.9f, $"It jumps {highest:0.0} m high and lands with its roof {Car.Up.Y:0.0} up.");
        Assert.True(longest > 0.9f, $"Its wheels hang out by {longest:0.0} of their way.");

        // Into the side of a van.
        Begin(aside: 14);
        // This lane runs 14 m beside the ramp, which is only 4 m wide to either side. Unturned,
        // the van stands across the car's way.
        AddVehicle("Vehicle/Car/Van", start + new Vector3(70, 0.1f, 14), Quaternion.Identity);
        var (fastest, shown) = (0f, 0);
        for (var frame = 0; frame < 600 && shown < 6; frame++)
        {
            game.Frame();
            var speed = player.GetPlayerVelocity().Length();
            fastest = MathF.Max(fastest, speed);
            // The first shot waits for a crash: speed under three quarters of the best so far,
            // which must be above 5 so that a slow start does not count. After 20 m/s that means
            // below 15. From then on each seventh frame is shown.
            if (shown == 0 ? speed < fastest * 0.75f && fastest > 5 : frame % 7 == 0) game.Show($"{name} crash {shown++}", isPatient: false);
        }
        game.LetGo(Keys.W);
        Assert.True(shown == 6, $"It never hits anything at {fastest:0} m/s.");
        Assert.Empty(game.Problems);

        // S is let go as soon as the car is nearly still, since it would go on into reverse. After
        // the teleport from 0.3 m up it has 1.5 s to settle before W goes down.
        void Begin(float aside = 0)
        {
            game.LetGo(Keys.W);
            game.Hold(Keys.S);
            game.Until(() => player.GetPlayerVelocity().Length() < 2, within: 12, "Standing");
            game.LetGo(Keys.S);
            player.TeleportPlayer(start + new Vector3(0, 0.3f, aside), ahead, isForceTeleport: true);
            game.Run(1.5f);
            game.Hold(Keys.W);
        }
    }

    [Fact, Trait("Length", "Long")]
    public void Where_the_sea_is_shallow_wheels_throw_it_up()
    {
        player.FreezeHp(true);
        TakeWheel("Vehicle/Car/BeachCar", new(-990, 0.1f, -300), Quaternion.Identity);
        game.Hold(Keys.W);
        game.Run(2.2f);
        for (var i = 0; i < 4; i++)
        {
            game.Show($"spray {i}", isPatient: i == 0);
            game.Run(0.3f);
        }
        Assert.True(player.GetPlayerVelocity().Length() > 6, $"It drives at {player.GetPlayerVelocity().Length():0.0} m/s.");
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// The root above the player is the vehicle while he sits in it.
    /// </summary>
    private Transform Car => player.GetPlayerTransform().Object.Root.Transform;
    private Wheel[] Wheels => Car.Object.FindAll<CarVehicleParent>()[0].WheelsForUpdate;

    /// <summary>Its foot is level with the ground.</summary>
    private void AddRamp(Vector3 place) => game.World.Scenes.Active.Add("Ramp", o =>
    {
        // A wedge that rises from its near edge to 2.2 m, about 9 degrees, and drops straight at
        // the far end. The quarter turn lays its length along X, and the same two outlines make
        // the collider and the mesh, so what is seen is what is driven on.
        const float half = 4, length = 14, height = 2.2f;
        o.At(place with { Y = 0 }).Turned(0, 90, 0);
        Vector3[] left = [new(-half, 0, 0), new(-half, height, length), new(-half, 0, length)], right = [.. left.Select(static point => point with { X = half })];
        o.Add(new ConvexCollider { Points = [.. left, .. right] });
        var mesh = new Mesh();
        mesh.Loft([left, right], static (_, _) => Mesh.Rgb(0xF2B134, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });
}
