/*
 * Drives a car three times down the same runway: round a corner, over a ramp and into the side of
 * a parked van. GetIn seats the player once, and Begin puts him back at the start before each run,
 * so the runs depend on his still sitting in the car. Pictures are taken along the way, while the
 * checks use the lean, the height, the roof's direction and the loss of speed.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A fast corner, a jump and a crash on the runway, with the player's own keys: one sees and feels that a car weighs something.</summary>
public sealed class WeightTests : CityPlay
{
    /// <summary>On the runway there is room for all of it.</summary>
    private static readonly Vector3 start = new(-560, 0.2f, -1214);

    /// <summary>
    /// A quarter turn, so that the car drives along X, where the ramp and the van are placed.
    /// </summary>
    private static readonly Quaternion ahead = Maths.Euler(0, 90, 0);

    [Theory, Trait("Length", "Long")]
    [InlineData("Ruvello", 0.5f), InlineData("Van", 1.5f)]
    public void A_car_leans_out_of_a_corner_sinks_in_as_it_lands_and_crumples_at_a_wall(string name, float leansAtLeast)
    {
        player.FreezeHp(true);
        GetIn($"Vehicle/Car/{name}", start, ahead);

        Begin();
        game.Run(4);
        game.Hold(Keys.D);
        var leans = 0f;
        for (var i = 0; i < 6; i++)
        {
            game.Run(0.25f);
            game.Show($"{name} corner {i}");
            // The largest of six samples over 1.5 s counts, and its size only, so a lean to either
            // side is the same.
            leans = MathF.Max(leans, MathF.Abs(Maths.DeltaAngle(0, Car.Euler.Z)));
        }
        game.LetGo(Keys.D);
        Assert.True(leans > leansAtLeast, $"It leans by {leans:0.0} degrees.");

        AddRamp(start + new Vector3(70, 1, 0));
        Begin();
        // Measured after Begin has let the car settle, so the height of the jump is counted from
        // the car at rest.
        var (ground, highest) = (player.GetPlayerPosition().Y, 0f);
        game.Until(() => player.GetPlayerPosition().Y > ground + 1, within: 12, "The ramp");
        for (var i = 0; i < 9; i++)
        {
            game.Show($"{name} jump {i}");
            game.Run(0.18f);
            highest = MathF.Max(highest, player.GetPlayerPosition().Y - ground);
        }
        game.Run(1);
        // An upward part of 0.8 allows a tilt of about 37 degrees, so a car on its side or roof
        // fails.
        Assert.True(highest > 2 && Car.Up.Y > 0.8f, $"It jumps {highest:0.0} m high and lands with its roof {Car.Up.Y:0.0} up.");

        // Into the side of a van.
        AddVehicle("Vehicle/Car/Van", start + new Vector3(45, 0, 14), Quaternion.Identity);
        // In line with the van, which stands at the same 14 aside. The ramp is only 7 wide, so
        // this lane passes beside it.
        Begin(aside: 14);
        var (fastest, shown) = (0f, 0);
        for (var frame = 0; frame < 600 && shown < 6; frame++)
        {
            game.Frame();
            var speed = player.GetPlayerVelocity().Length();
            fastest = MathF.Max(fastest, speed);
            // The first picture waits for the blow: from a best speed of 20, it is taken once the
            // speed falls below 15. The best must exceed 5, so that a jerk at the start is not
            // taken for a crash. After that, each frame number divisible by 7 gives a picture
            // until there are six.
            if (shown == 0 ? speed < fastest * 0.75f && fastest > 5 : frame % 7 == 0) game.Show($"{name} crash {shown++}");
        }
        game.LetGo(Keys.W);
        Assert.True(shown == 6, $"It never hits anything at {fastest:0} m/s.");
        Assert.Empty(game.Problems);

        void Begin(float aside = 0)
        {
            game.LetGo(Keys.W);
            // Set down 0.3 higher, with 1.5 s to drop and come to rest before W is held again.
            player.TeleportPlayer(start + new Vector3(0, 0.3f, aside), ahead, isForceTeleport: true);
            game.Run(1.5f);
            game.Hold(Keys.W);
        }
    }

    /// <summary>
    /// The topmost parent of the player, which is the car only while he sits in it.
    /// </summary>
    private Transform Car => player.GetPlayerTransform().Object.Root.Transform;

    private void GetIn(string vehicle, Vector3 place, Quaternion turn)
    {
        // The offset is turned with the car, so he stands 1.9 beside it whichever way it faces.
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(1);
        AddVehicle(vehicle, place, turn);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
    }

    private void AddRamp(Vector3 place) => game.World.Scenes.Active.Add("Ramp", o =>
    {
        // The slab is 12 long and tilted by 10 degrees, so its ends lie about 1.04 above and below
        // its middle. Placed 1 above the start, its lower end meets the runway.
        o.At(place).Turned(-10, 90, 0).Add(new BoxCollider { Size = new(7, 0.3f, 12) });
        var mesh = new Mesh();
        // Half the collider's size to each side, so that what is seen is what the car drives on.
        // Change both together.
        mesh.Box(new(-3.5f, -0.15f, -6), new(3.5f, 0.15f, 6), Mesh.Rgb(0xF2B134, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });

    private void AddVehicle(string vehicle, Vector3 place, Quaternion turn) =>
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(vehicle),
            game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.UnitY * 0.1f, turn, new(new(0xE2503Au), new(0xF4EDE1u))));
}
