/*
 * Sets up a course where a vehicle is driven by keys or by a simple driver that follows a line of
 * points. Build lays out the course and parks the first vehicle, and the constructor then points
 * the camera at it. Play writes steering and pedal into the Chauffeur, from Lap until a driving
 * key is held and from the keys afterwards. Lap also times laps on other tracks, in a world of its
 * own that it steps frame by frame.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>
/// A straight, cones, a circle, a hill, a jump and kerbs. Drive with W A S D; 1 to 9 fetch another vehicle, R puts it back.
/// Until a key is pressed it drives round by itself.
/// </summary>
[Yard("Driving")]
public class DrivingYard : Yard
{
    private static readonly string[] ids = Garage.All;

    private readonly ShortMemory options = new();
    private protected Chauffeur Car { get; private set; } = null!;
    private protected CameraManager Cameras { get; private set; } = null!;
    private bool isDriven;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        Course.Build(scene);
        scene.AddBeans("Options", options);
        scene.AddBeans("Inputs", new InputManager(), Controls.Hands);
        Cameras = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        Car = Garage.Park(scene, ids[0], new(0, 0.1f, 0));
    }

    public DrivingYard()
    {
        // Follow reads Car and Cameras, which Build sets, so Build must have run before it.
        World.Frame();
        Follow();
    }

    /// <summary>
    /// Car is a new object afterwards, so read the property again instead of keeping the old
    /// Chauffeur. Whoever was driving, keys or Lap, goes on driving.
    /// </summary>
    private protected void Fetch(string id)
    {
        Car.Object.Destroy();
        Car = Garage.Park(Scene, id, new(0, 0.1f, 0));
        World.Frame();
        Follow();
    }

    private void Follow()
    {
        Cameras.SetMode(CameraBehaviourNames.ThirdPersonCarCameraName, Car.Object.Name);
        Cameras.SetFollowTargetBounds(new(0, 0.75f, 0), new(1.8f, 1.5f, 4));
        Cameras.SetFollowTarget(Car.Transform, false);
    }

    protected override void Play()
    {
        var input = World.Part<Input>();
        // Both keys held together cancel out to 0.
        float Axis(Keys less, Keys more) => (input.IsHeld(more) ? 1 : 0) - (input.IsHeld(less) ? 1 : 0);
        var (steer, pedal) = (Axis(Keys.A, Keys.D), Axis(Keys.S, Keys.W));
        // Stays true once set, so letting go of the keys gives 0 and does not hand the car back to
        // Lap.
        isDriven |= steer != 0 || pedal != 0;
        if (isDriven) (Car.Steer, Car.Pedal) = (steer, pedal);
        else Lap.Follow(Car, Course.Round);
        // Relies on Garage.Park naming the object after the vehicle's id.
        if (input.IsPressed(Keys.R)) Fetch(Car.Object.Name);
        for (var i = 0; i < Math.Min(9, ids.Length); i++)
            if (input.IsPressed(Keys.Digit1 + i)) Fetch(ids[i]);
    }
}

/// <summary>What stands in the driving yard.</summary>
internal static class Course
{
    /// <summary>
    /// A closed line: the last point leads back to the first, through the parking place at the
    /// origin. The leg at x = 62 crosses the hill and the kerbs.
    /// </summary>
    public static readonly Vector3[] Round =
    [
        new(0, 0, 20), new(0, 0, 150), new(12, 0, 178), new(40, 0, 184), new(62, 0, 165), new(62, 0, 110), new(62, 0, 40), new(62, 0, -20),
        new(48, 0, -45), new(14, 0, -45), new(0, 0, -20),
    ];

    public static void Build(Scene scene)
    {
        scene.Add("Ground", o =>
        {
            // The centre lies at -2 and the box is 4 high, so its top is at 0, level with the
            // tiles, whose local top is 2. The tiles reach 300 from the centre, the collider 600.
            o.At(0, -2, 0).Add(new BoxCollider { Size = new(1200, 4, 1200) });
            var mesh = new Mesh();
            for (var x = -30; x < 30; x++)
                for (var z = -30; z < 30; z++)
                    mesh.Box(new(x * 10, 1.8f, z * 10), new(x * 10 + 10, 2, z * 10 + 10), Mesh.Rgb((x + z) % 2 == 0 ? 0x7C8084u : 0x74787Cu, 255));
            o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
        for (var i = 0; i < 10; i++) Block(scene, new(-14 + i % 2 * 3, 0.35f, 20 + i * 18), new(0.3f, 0.7f, 0.3f), 0xF2683C);
        // A jump, a hill and kerbs across the way.
        Wedge(scene, new(-40, 0, 60), 14, 5, 2.2f);
        Wedge(scene, new(62, 0, 120), 60, 14, 2.4f, down: true);
        for (var i = 0; i < 3; i++) Block(scene, new(62, 0.07f, 20 - i * 12), new(8, 0.14f, 3), 0xC9C2B4);
        for (var i = 0; i < 40; i++)
        {
            var way = new Vector3(MathF.Cos(i * MathF.Tau / 40), 0, MathF.Sin(i * MathF.Tau / 40));
            Block(scene, new Vector3(-70, 0.01f, 0) + way * 15, new(0.5f, 0.02f, 0.5f), 0xFFFFFF, solid: false);
        }
        Block(scene, new(0, 1.5f, 215), new(60, 3, 1), 0xA7654C);
    }

    /// <summary>
    /// The position is the block's centre, so one that stands on the ground needs half its height
    /// as y.
    /// </summary>
    public static void Block(Scene scene, Vector3 at, Vector3 size, uint colour, bool solid = true, float turned = 0) => scene.Add("Block", o =>
    {
        o.At(at).Turned(0, turned, 0);
        if (solid) o.Add(new BoxCollider { Size = size });
        var mesh = new Mesh();
        mesh.Box(-size / 2, size / 2, Mesh.Rgb(colour, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });

    /// <summary>Rises along its length, and comes down on the other side if it is a hill.</summary>
    public static void Wedge(Scene scene, Vector3 at, float length, float width, float height, bool down = false, float turned = 0) => scene.Add("Ramp", o =>
    {
        o.At(at).Turned(0, turned, 0);
        // A ramp starts at its position and ends in a sheer drop; a hill has its position in the
        // middle. A hill 60 long climbs for 22.5, is flat for 15 and descends for 22.5.
        float half = width / 2, back = down ? length / 2 : length;
        Vector3[] outline = down ? [new(0, 0, -length / 2), new(0, height, -length / 8), new(0, height, length / 8), new(0, 0, length / 2)]
            : [new(0, 0, 0), new(0, height, back), new(0, 0, back)];
        Vector3[] left = [.. outline.Select(point => point with { X = -half })], right = [.. outline.Select(point => point with { X = half })];
        o.Add(new ConvexCollider { Points = [.. left, .. right] });
        var mesh = new Mesh();
        mesh.Loft([left, right], (_, _) => Mesh.Rgb(0xD9A13F, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });
}

/// <summary>Drives along a line of points as somebody does who looks ahead and brakes before corners.</summary>
internal static class Lap
{
    /// <param name="reach">How far ahead he aims: the narrower the street, the nearer.</param>
    /// <param name="hurry">Less for who needs care.</param>
    public static void Follow(Chauffeur car, Vector3[] round, float reach = 1, float hurry = 1)
    {
        // The points lie at height 0, so the car's own height must not count in the distances.
        var place = car.Transform.Position with { Y = 0 };
        var (nearest, best) = (0, float.MaxValue);
        for (var i = 0; i < round.Length; i++)
        {
            // Measures to the leg, not to its corner points, so the middle of a long straight
            // still finds the right leg.
            var distance = Vector3.DistanceSquared(place, Closest(round[i], round[(i + 1) % round.Length], place));
            if (distance < best) (nearest, best) = (i, distance);
        }
        var speed = MathF.Max(0, car.Speed / 3.6f);
        // Aims 5 ahead when standing and 16 at 72 km/h (20 m/s), before reach scales it.
        var aim = Ahead(round, nearest, place, (5 + speed * 0.55f) * reach);
        var wanted = Maths.SignedAngle(car.Transform.Forward, aim - place, Vector3.UnitY);
        // Full lock from 12 degrees off the aim; 6 degrees give half.
        car.Steer = Maths.Clamp(wanted / 12, -1, 1);
        // How sharp it gets within the way that braking takes.
        var far = Ahead(round, nearest, place, 8 + speed * 1.1f);
        var bend = MathF.Abs(Maths.SignedAngle(aim - place, far - aim, Vector3.UnitY));
        // In km/h: 60 on a straight, 42 for a bend of 20 degrees, and no less than 15 from 50
        // degrees on, each times hurry. The 8 km/h band below keeps the pedal from flipping
        // between throttle and brake.
        var most = (60 - MathF.Min(45, bend * 0.9f)) * hurry;
        car.Pedal = car.Speed < most ? 1 : car.Speed > most + 8 ? -1 : 0.02f;
    }

    /// <summary>The best lap of drivers bold and careful.</summary>
    public static float BestOf(string id, Track track)
    {
        var best = float.NaN;
        foreach (var (reach, hurry) in new[] { (1, 1), (0.65f, 1), (1, 0.75f), (0.65f, 0.7f) })
        {
            // The careful drivers only get a turn while no lap has succeeded. If all four fail,
            // the result stays NaN.
            if (hurry < 1 && !float.IsNaN(best)) break;
            var time = TimeOf(id, track, reach: reach, hurry: hurry);
            if (float.IsNaN(best) || time < best) best = time;
        }
        return best;
    }

    /// <summary>Seconds of a flying lap round the track. None if it loses its way.</summary>
    public static float TimeOf(string id, Track track, float frame = Clock.Step, float reach = 1, float hurry = 1)
    {
        var world = new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules);
        try
        {
            world.Scenes.Define("Track", track.Build);
            var scene = world.Scenes.Load("Track");
            world.Scenes.Finish();
            var car = Garage.Park(scene, id, track.Start, track.Heading);
            var (turned, last, start, stood) = (0f, Bearing(), 0f, 0f);
            // Two full turns around the track's middle, in either direction. The start time moves
            // along until the first is complete, so only the second lap is timed.
            while (MathF.Abs(turned) < 360 * 2)
            {
                if (world.Clock.Now > 450) return float.NaN;
                Follow(car, track.Round, reach, hurry);
                // A car that has hit a house backs off a little.
                stood = stood < 0 || car.Speed < 2 && world.Clock.Now > 3 ? stood + frame : 0;
                // After a second of hardly moving, the count jumps to -1.5 and climbs back to 0,
                // which gives a second and a half of reversing.
                if (stood > 1) stood = -1.5f;
                // Must come after Follow, whose steering it mirrors and whose pedal it replaces.
                if (stood < 0) (car.Steer, car.Pedal) = (-car.Steer, -1);
                world.Frame(frame);
                // Adds up the short way between bearings, so passing from 179 to -179 degrees
                // counts as 2, not 358.
                turned += Maths.DeltaAngle(last, Bearing());
                last = Bearing();
                if (MathF.Abs(turned) < 360) start = world.Clock.Now;
            }
            return world.Clock.Now - start;

            float Bearing() => Maths.SignedAngle(-Vector3.UnitZ, (car.Transform.Position - track.Middle) with { Y = 0 }, Vector3.UnitY);
        }
        finally
        {
            world.Close();
        }
    }

    private static Vector3 Ahead(Vector3[] round, int leg, Vector3 place, float distance)
    {
        // Starts at the car's closest point on the leg and uses up the distance leg by leg: 30
        // ahead with 10 left on this leg ends 20 into the next.
        var from = Closest(round[leg], round[(leg + 1) % round.Length], place);
        for (var i = 0; i < round.Length; i++)
        {
            var to = round[(leg + 1 + i) % round.Length];
            var length = Vector3.Distance(from, to);
            if (length >= distance) return Vector3.Lerp(from, to, distance / length);
            (from, distance) = (to, distance - length);
        }
        return from;
    }

    private static Vector3 Closest(Vector3 from, Vector3 to, Vector3 point)
    {
        var way = to - from;
        // Clamped so that the result stays between the two ends. They must differ, as the squared
        // length is the divisor.
        return from + way * Maths.Clamp01(Vector3.Dot(point - from, way) / way.LengthSquared());
    }
}
