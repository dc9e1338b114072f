/*
 * Shows the vehicles of Rides one at a time on a chequered ground beside a sheet of water, with a
 * camera that follows. Play runs again and again: it fetches a vehicle if a digit is pressed or
 * none is there, sets the keys of its Ride, then places the camera. The Ride passes those keys on
 * to the vehicle in its own step.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>
/// Everything that is no car, to be tried: W A S D, up and down with E and Q, 1 to 8 for the next one. Until a key is pressed
/// they show what they can do.
/// </summary>
[Yard("Rides")]
public class RidesYard : Rides
{
    /// <summary>
    /// The order matters: the index is the digit key less one, and Fetch treats 0, the mech, and 7,
    /// the boat, differently.
    /// </summary>
    private static readonly string[] names = ["MechBD100", "Tank", "PoliceTank", "PinkiTank", "HelicopterShark", "PoliceHelicopter", "Aircraft", "LaunchShip"];

    private Ride? ride;
    private SceneObject camera = null!;
    private bool isHeld;
    private float angle = 140;

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        camera = scene.Add("Camera", o => o.Add(new CameraView()));
        scene.Add("Ground", o =>
        {
            // Only for the eye, and level with what Rides builds to stand and float on: the
            // squares end at y = 0, the water at -0.5.
            var mesh = new Mesh();
            for (var x = -20; x < 20; x++)
                for (var z = 0; z < 40; z++) mesh.Box(new(x * 10, -0.1f, z * 10), new(x * 10 + 10, 0, z * 10 + 10), Mesh.Rgb((x + z) % 2 == 0 ? 0x7C8084u : 0x74787Cu, 255));
            mesh.Box(new(-200, -0.6f, -400), new(200, -0.5f, 0), Mesh.Rgb(0x3E8FA8u, 255));
            o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
    }

    protected override void Play()
    {
        var input = World.Part<Input>();
        for (var i = 0; i < names.Length; i++)
            if (input.IsPressed(Keys.Digit1 + i)) Fetch(i);
        if (ride is null) Fetch(0);
        float Axis(Keys less, Keys more) => (input.IsHeld(more) ? 1 : 0) - (input.IsHeld(less) ? 1 : 0);
        var (x, y, z) = (Axis(Keys.A, Keys.D), Axis(Keys.Q, Keys.E), Axis(Keys.S, Keys.W));
        // Once set it stays set, so letting go of the keys stops the vehicle instead of bringing
        // the show back.
        isHeld |= x != 0 || y != 0 || z != 0;
        if (isHeld) (ride!.X, ride.Y, ride.Z) = (x, y, z);
        else (ride!.X, ride.Y, ride.Z) = (Time.Now % 8 > 5 ? 1 : 0, Time.Now < 4 ? 1 : 0, Time.Now > 2 ? 1 : 0);
        var size = ride.Held.Info.VehicleDimensions.Length() * 1.1f + 3;
        var look = ride.Place + new Vector3(0, size * 0.16f, 0);
        // At an angle of 0 the camera would be in front of the nose; 140 degrees puts it behind,
        // 40 degrees off the tail. A vehicle 10 m across its diagonal gives a size of 14, so it is
        // 14 m away.
        camera.Transform.Position = look + Vector3.Transform(new(0, size * 0.25f, size), Maths.Euler(0, ride.Heading + angle, 0));
        camera.Transform.Rotation = Maths.LookRotation(look - camera.Transform.Position);
    }

    private void Fetch(int number)
    {
        ride?.Held.Presenter.GetRootGameObject().Destroy();
        ride = null;
        var id = "Vehicle/Special/" + names[number];
        // The boat starts 60 m out on the lake, the others 40 m inland.
        ride = Take(id, number == 7 ? new(0, -0.3f, -60) : new(0, 0.1f, 40), HowTo(names[number]), 0);
        if (number > 0) return;
        ride.Held.Presenter.GetSeats()[0].Open(false);
        ride.Held.Presenter.GetSeats()[0].Close(true);
    }
}
