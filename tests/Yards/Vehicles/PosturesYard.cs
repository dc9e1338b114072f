namespace Ostrel.Zelkor.Yards;

/// <summary>A sheet of what flies, floats, crawls and strides, one in each row, caught in the middle of its manoeuvres.</summary>
[Yard("Postures")]
public sealed class PosturesYard : Rides
{
    private const float Wide = 12, High = 7.6f;

    /// <summary>Sideways, up and ahead: first to get going, then for the rest of the time.</summary>
    private readonly record struct Manoeuvre(Vector3 First, float Seconds, Vector3 Then, float Rest);

    private static readonly (string[] Names, Manoeuvre[] Manoeuvres)[] rows =
    [
        (["Tank", "PoliceTank", "PinkiTank"], // standing, setting off, braking hard, turning on the spot, in a bend
            [new(default, 1, default, 0.1f), new(default, 1, new(0, 0, 1), 0.35f), new(new(0, 0, 1), 6, new(0, 0, -1), 0.3f), new(default, 1, new(1, 0, 0), 1.5f), new(new(0, 0, 1), 4, new(1, 0, 1), 1.2f)]),
        (["HelicopterShark", "PoliceHelicopter"], // hovering, ahead, backwards, sideways, in a bend
            [new(new(0, 1, 0), 5, default, 2), new(new(0, 1, 0), 5, new(0, 0, 1), 3), new(new(0, 1, 0), 5, new(0, 0, -1), 3), new(new(0, 1, 0), 5, new(1, 0, 0), 3), new(new(0, 1, 1), 5, new(1, 0, 1), 3)]),
        (["Aircraft"], // rolling, climbing, diving, banking to both sides
            [new(default, 1, new(0, 1, 0), 1), new(new(0, 1, 0), 5, new(0, 1, -1), 3), new(new(0, 1, -1), 9, new(0, 1, 1), 3), new(new(0, 1, -0.6f), 8, new(1, 1, 0), 2), new(new(0, 1, -0.6f), 8, new(-1, 1, 0), 2)]),
        (["LaunchShip"], // afloat, setting off, at full speed, in a bend, stopping
            [new(default, 2, default, 1), new(default, 2, new(0, 0, 1), 0.8f), new(new(0, 0, 1), 6, new(0, 0, 1), 1), new(new(0, 0, 1), 5, new(1, 0, 1), 1.2f), new(new(0, 0, 1), 5, new(0, 0, -1), 0.7f)]),
        (["MechBD100"], // standing, in the middle of a step with either leg, turning, backwards
            [new(default, 2, default, 0.1f), new(default, 2, new(0, 0, 1), 2.3f), new(default, 2, new(0, 0, 1), 2.9f), new(default, 2, new(1, 0, 0), 1.4f), new(default, 2, new(0, 0, -1), 2)]),
    ];

    private bool isLaidOut;

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        scene.Add("Camera", o => o.At(Wide * 2, High * 3.5f, 2045).Add(new CameraView { FlatSize = High * 4.2f }));
    }

    protected override void Play()
    {
        if (isLaidOut) return;
        isLaidOut = true;
        var row = 0;
        foreach (var (names, manoeuvres) in rows)
            foreach (var name in names)
            {
                // Legs move only where somebody sees them.
                World.Part<DrawingPart>().IsOn = name == "MechBD100";
                for (var column = 0; column < manoeuvres.Length; column++) Catch(name, manoeuvres[column], new(column * Wide, (7 - row) * High, 2080));
                row++;
            }
        World.Part<DrawingPart>().IsOn = true;
    }

    /// <summary>Rides it, and hangs it up just as it is then.</summary>
    private void Catch(string name, Manoeuvre manoeuvre, Vector3 place)
    {
        var ride = Take("Vehicle/Special/" + name, name == "LaunchShip" ? new(0, -0.3f, -300) : new(0, 0.1f, 2500), HowTo(name), 1);
        if (name == "MechBD100")
        {
            // Its hatch starts the engine.
            ride.Held.Presenter.GetSeats()[0].SetCurrentDoorState(VehicleSit.DoorState.CLOSEPROCESS);
            Run(1.5f);
        }
        foreach (var (keys, seconds) in new[] { (manoeuvre.First, manoeuvre.Seconds), (manoeuvre.Then, manoeuvre.Rest) })
        {
            (ride.X, ride.Y, ride.Z) = (keys.X, keys.Y, keys.Z);
            Run(seconds);
        }
        ride.IsEnabled = false;
        ride.Body.IsKinematic = true;
        // Legs would carry it off the sheet.
        if (ride.Object.Find<Animator>() is { } legs) legs.IsEnabled = false;
        // Seen from ahead and a little from the side, as much as it has turned on the way.
        var euler = ride.Transform.Euler;
        ride.Transform.Place(place, Maths.Euler(euler.X, 145, euler.Z));
    }
}
