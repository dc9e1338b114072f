namespace Ostrel.Zelkor.Content;

/// <summary>
/// Turns a model that can only be looked at into a vehicle that the game can use. The marks of the model say where seats, doors, lamps, wheels and guns
/// are.
/// </summary>
internal sealed class VehicleKit
{
    /// <summary>The point below the hips of somebody who sits, at the height of his heels. It is relative to the hips, in metres.</summary>
    private static readonly Vector3 heels = new(0, -0.40f, 0.05f);

    /// <summary>The position of the feet of somebody who sits, relative to <see cref="heels"/>.</summary>
    private static readonly Vector3 FootRest = new(0, 0.06f, 0.62f);

    /// <summary>Metres from the floor to the ankle.</summary>
    private const float Ankle = 0.16f;

    private const float
        HairAbove = 0.88f, // metres from the hips to the top of the head
        Leaning = 12; // degrees by which everybody leans back

    /// <summary>The surface of parked vehicles. They stay where they are, even on a slope, but can be pushed.</summary>
    private static readonly Surface Parked = new() { Friction = 0.3f, FrictionMix = Mix.Minimum };

    /// <summary>
    /// A parked car rests on four feet with slanted sides, so that it slides onto a kerb and does not fall over. Width and height of the slant in metres.
    /// </summary>
    private static readonly Vector2 FootSlope = new(0.4f, 0.14f);

    /// <summary>At its lower end, the collider of a walking machine has only this share of its length and width.</summary>
    private const float Sole = 0.3f;

    private readonly SceneObject o;
    private readonly Model model;

    public VehicleKit(SceneObject o, Model model)
    {
        (this.o, this.model) = (o, model);
        o.Layer = GameLayers.Vehicles;
        View = o.Add(new MeshView { Shape = model.Shape });
        Joints = o.Add(new Joints { View = View });
    }

    /// <summary>The corners of the ramp at the back of the vehicle, if it has one.</summary>
    public Vector3[]? Slope { get; init; }

    /// <summary>Whether the sides of the collider are vertical down to the keel, so that no swimmer gets below a boat.</summary>
    public bool IsSheer { get; init; }

    /// <summary>A walking machine steps onto things up to this height in metres. Below it, its collider gets narrower.</summary>
    public float StepsOver { get; init; }

    public MeshView View { get; }
    public Joints Joints { get; }

    /// <summary>Adds an object at a mark. It moves with the part that has the mark.</summary>
    public Transform Place(in Marker mark)
    {
        var (above, from) = mark.Part == 0 ? (o.Transform, Vector3.Zero) : (Joints.Of(model.Parts[mark.Part].Name), model.Parts[mark.Part].Pivot);
        var made = above.Object.Add(mark.Name).At(mark.At - from);
        made.Transform.LocalRotation = Maths.LookRotation(mark.Facing);
        return made.Transform;
    }

    public Transform Place(string mark) => Place(model.Markers.Find(one => one.Name == mark) is { Name: not null } found ? found
        : throw new AuthoringException($"{model.Name} has no mark {mark}"));

    /// <summary>Fills in everything that all kinds of vehicles have.</summary>
    public T Fill<T>(T helper, int seats = 2) where T : DrivenModelHelper
    {
        helper.ColorizedParts = [View];
        (helper.Whole, helper.Dented) = (model.Shape, Wreck.Dented(model).Shape);
        helper.DamageParticlePoint = Place("smoke");
        helper.Seats = [.. Enumerable.Range(0, seats).Select(MakeSeat)];
        helper.SimpleBody.Root = Solids("Simple body", stands: true);
        helper.ComplexBody.Root = Solids("Complex body", stands: false);
        helper.ComplexBody.Root.IsActive = false;
        helper.AllColliders = [.. o.FindAll<Collider>(inactive: true)];
        helper.CollisionEnterRouters = [.. o.FindAll<CollisionEnterRouter>(inactive: true)];
        helper.Hittables = [.. o.FindAll<Hittable>(inactive: true)];
        helper.BeaconLights = MakeBeacon();
        var size = model.Body;
        (helper.SourceSize, helper.SourceOffset) = (size, new(0, size.Y / 2, 0));
        helper.ShadowSettings = new(default, new(size.X * 1.3f, size.Z * 1.15f, 1), 0.75f, ShadowPrototype.Car0, FadeByCameraDistance: false);
        return helper;
    }

    /// <summary>Adds head lamps, which are lit at night.</summary>
    public void MakeHeadLamps()
    {
        var beam = o.Add("Beam", beam =>
        {
            beam.IsActive = false;
            foreach (var (ahead, range) in new[] { (3.5f, 9f), (9, 13) })
                beam.Add("Light").At(0, 1.1f, model.Body.Z / 2 + ahead).Add(new LightView { Colour = new(1, 0.93f, 0.74f), Range = range, Brightness = 2 });
        });
        o.Add(new HeadLamps { View = View, Beam = beam });
    }

    /// <summary>A turret that turns, with a barrel that moves up and down. The rates are in degrees a second.</summary>
    public Turret MakeTower(string tower, string barrel, float turns, float lifts, string muzzle)
    {
        var made = new NonPhysicsTurret
        {
            turretTower = Joints.Of(tower), turretBarrel = Joints.Of(barrel), firePositionTransforms = [Place(muzzle)],
            turnTowerRate = turns, turnRate = lifts, elevation = 35, depression = 12,
        };
        made.turretBase = o.Add($"{tower} base").At(made.turretTower.LocalPosition).Transform;
        made.InitPositionsRotations();
        return o.Add(made);
    }

    /// <summary>A gun that does not turn.</summary>
    public Turret MakeGun(params string[] muzzles) => o.Add(new SimpleTurret { firePositionTransforms = [.. muzzles.Select(Place)] });

    /// <summary>A gun that does not turn, for aircraft that fire at the ground.</summary>
    /// <param name="down">Degrees by which the gun points down.</param>
    public Turret MakeGun(float down, params string[] muzzles)
    {
        var gun = MakeGun(muzzles);
        foreach (var muzzle in gun.FireTransforms) muzzle.LocalRotation *= Maths.Euler(down, 0, 0);
        return gun;
    }

    /// <summary>Adds the brake lights.</summary>
    public BackLightPart MakeBrakeLights()
    {
        var lamps = o.Add("Brake lights", lamps =>
        {
            lamps.IsActive = false;
            lamps.Add(new LampSwitch { View = View, Lamps = Lamps.Brake });
        });
        return new() { Root = lamps };
    }

    private bool IsSaddled => model.Markers.Exists(static mark => mark.Name == "grip left");

    private VehicleSit MakeSeat(int number)
    {
        var place = model.Markers.Find(mark => mark.Name == $"seat {number}");
        if (place.Name is null) throw new AuthoringException($"{model.Name} has no seat {number}");
        var isLeft = place.At.X < 0 || place.At.X == 0 && number == 0;
        var side = isLeft ? "left" : "right";
        var sit = Place(place);
        sit.LocalPosition += heels;
        var door = $"door {side} 0";
        var hasDoor = View.Find(door) >= 0 && model.Markers.Exists(mark => mark.Name == $"hinge {side} 0");
        var stand = model.Markers.Find(mark => mark.Name == $"stand {side} 0");
        if (stand.Name is null) stand = model.Markers.Find(mark => mark.Name.StartsWith("stand", StringComparison.Ordinal));
        // In a vehicle without doors, people get in beside their seat.
        if (stand.Name is null)
            stand = new("stand", new((model.Body.X / 2 + 0.55f) * (isLeft ? -1 : 1), 0, place.At.Z), isLeft ? Vector3.UnitX : -Vector3.UnitX, 0, 1);
        var seat = UnderRoof(sit, place.Size);
        return new()
        {
            sitPositionEnum = (SitPosition)number,
            sitPosition = seat,
            openPosition = Place(stand),
            doorJoint = hasDoor ? Joints.Of(door) : null,
            handle = hasDoor ? HandleOf(door, $"handle {side} 0") : null,
            speedOpen = hasDoor ? 3 : 0,
            swings = DoorVoice.Sound,
            maxOpenAngle = isLeft ? 68 : -68,
            animationEasing = Curve.Ease((0, 0), (1, 1)),
            damageCheckSitPosition = seat.Object.Add("Hit zone", zone =>
            {
                zone.IsActive = false;
                if (!IsSaddled) return;
                // On a bike the rider sits above all colliders. Only shots hit this one.
                zone.Layer = GameLayers.Balloons;
                zone.Add(new CapsuleCollider { Radius = 0.26f, Height = 1.3f, Center = new(0, 0.78f, 0) });
                zone.Add(new Hittable());
            }).Transform,
            damageCheckCylinderRadius = 0.32f,
            damageCheckCylinderHeight = 1.45f,
            humanoidIKFollowTargets = number == 0 ? DriverHolds(sit) : PassengerHolds(sit),
        };
    }

    /// <summary>Makes people below a low roof lean back. Their feet stay where they are.</summary>
    private static Transform UnderRoof(Transform sit, float room)
    {
        if (room is <= 0 or >= HairAbove) return sit;
        var lean = MathF.Acos(MathF.Cos(Leaning * Maths.ToRadians) * room / HairAbove) * Maths.ToDegrees - Leaning;
        return sit.Object.Add("Lean").At(-heels + Vector3.Transform(heels, Maths.Euler(-lean, 0, 0))).Turned(-lean, 0, 0).Transform;
    }

    /// <summary>The handle of a door, which moves with it.</summary>
    private Transform? HandleOf(string door, string name) => model.Markers.Find(mark => mark.Name == name) is { Name: not null } mark
        ? View.Part(door).Add(name).At(mark.At - View.Shape.Parts[View.Find(door)].Pivot).Transform : null;

    /// <summary>The places of the driver's hands, on the wheel or on the grips of a handlebar, and of his feet.</summary>
    private HumanoidIKFollowTargets DriverHolds(Transform sit)
    {
        var holds = PassengerHolds(sit);
        if (View.Find("steering wheel") >= 0)
        {
            var wheel = View.Part("steering wheel");
            (holds.LeftHand, holds.RightHand) = (OnWheel("Left hand", -1), OnWheel("Right hand", 1));

            Transform OnWheel(string name, float side) => wheel.Add(name).At(side * 0.15f, 0.05f, -0.09f).Turned(-25, side * -12, side * 25).Transform;
        }
        else if (IsSaddled)
        {
            (holds.LeftHand, holds.RightHand) = (OnGrip("grip left", -1), OnGrip("grip right", 1));
            (holds.LeftFoot, holds.RightFoot) = (OnPeg("peg left"), OnPeg("peg right"));

            Transform OnGrip(string mark, float side)
            {
                var grip = View.Part("steer");
                var place = model.Markers.Find(one => one.Name == mark).At - View.Shape.Parts[View.Find("steer")].Pivot;
                return grip.Add(mark).At(place + new Vector3(side * 0.02f, 0.02f, -0.09f)).Turned(15, side * -10, 0).Transform;
            }

            // The feet go round with the pedals of a bicycle.
            Transform OnPeg(string name)
            {
                var mark = model.Markers.Find(one => one.Name == name);
                return mark.Part == 0 ? Place(mark) : View.Part(model.Parts[mark.Part].Name).Add(name).At(mark.At - model.Parts[mark.Part].Pivot).Transform;
            }
        }
        return holds;
    }

    /// <summary>The places of the feet. In a low seat they are farther up and forward. Otherwise they would stick out below the car.</summary>
    private HumanoidIKFollowTargets PassengerHolds(Transform sit)
    {
        var raised = IsSaddled ? 0 : MathF.Max(0, Outline.Of(model).Lower.Min(static point => point.Y) + Ankle - FootRest.Y - sit.LocalPosition.Y);
        var rest = FootRest + new Vector3(0, raised, raised / 2);
        return new()
        {
            LeftFoot = sit.Object.Add("Left foot").At(rest - Vector3.UnitX * 0.12f).Turned(-30, 0, 0).Transform,
            RightFoot = sit.Object.Add("Right foot").At(rest + Vector3.UnitX * 0.12f).Turned(-30, 0, 0).Transform,
        };
    }

    /// <summary>Makes the colliders: the hull below the windows, and the cabin above. A parked vehicle has feet instead of wheels.</summary>
    private SceneObject Solids(string name, bool stands) => o.Add(name, body =>
    {
        var (lower, upper) = Outline.Of(model);
        Marker[] wheels = [.. model.Marked("wheel")];
        if (stands)
            foreach (var wheel in wheels)
            {
                // A bike rests on its kickstand, so its feet need some width.
                var aside = wheel.At.X == 0 ? 0.26f : 0;
                var foot = wheel.At - Vector3.UnitY * wheel.Size;
                if (wheels.Length == 4)
                {
                    lower = [.. lower, foot + Vector3.UnitY * FootSlope.Y];
                    foot.X -= FootSlope.X * Maths.Sign(foot.X);
                }
                lower = [.. lower, .. new[] { -1, 1 }.Select(side => foot + new Vector3(side * aside, 0, side * 0.1f))];
                // The wheels of a bike are its front and rear ends, so they belong to the hull.
                if (aside > 0) lower = [.. lower, wheel.At + Vector3.UnitZ * (wheel.Size * MathF.Sign(wheel.At.Z))];
            }
        if (IsSheer)
        {
            var keel = lower.Min(static point => point.Y);
            lower = [.. lower, .. lower.Select(point => point with { Y = keel })];
        }
        if (!stands && StepsOver > 0)
            lower = [.. lower.SelectMany(point => point.Y < StepsOver ? [point with { Y = StepsOver }, point * new Vector3(Sole, 1, Sole)] : new[] { point })];
        (string, Vector3[])[] solids = [("Hull", lower), ("Cabin", upper)];
        if (Slope is { } slope)
        {
            // Everything behind the upper edge of the ramp is a single wedge. With a hull and a cabin there would be a step.
            var edge = slope.MaxBy(static point => point.Y).Z;
            solids = [("Hull", [.. lower.Concat(upper).Where(point => point.Z > edge)]),
                ("Ramp", [.. slope, .. lower.Where(point => stands && point.Z < edge && point.Y < 0.1f)])];
        }
        foreach (var (part, points) in solids)
            if (points.Length >= 4)
                body.Add(part, solid =>
                {
                    solid.Add(new ConvexCollider { Points = points, Surface = stands ? Parked : DrivingKit.Bodywork });
                    solid.Add(new Hittable());
                    solid.Add(new CollisionEnterRouter());
                });
    });

    private BeaconLights? MakeBeacon()
    {
        var lamps = model.Solid.Vertices.Where(static vertex => (Stuff)(vertex.Skin >> 16 & 255) is Stuff.RedBeacon or Stuff.BlueBeacon).ToArray();
        if (lamps.Length == 0) return null;
        BeaconLights made = null!;
        o.Add("Beacon", beacon =>
        {
            beacon.IsActive = false;
            beacon.Add(new LampSwitch { View = View, Lamps = Lamps.Beacon });
            made = beacon.Add(new BeaconLights { frequency = 1.1f });
            foreach (var (stuff, colour, delay) in new[] { (Stuff.RedBeacon, new Vector3(1, 0.12f, 0.08f), 0f),
                (Stuff.BlueBeacon, new Vector3(0.12f, 0.3f, 1), 0.5f) })
            {
                var own = lamps.Where(vertex => (Stuff)(vertex.Skin >> 16 & 255) == stuff).ToArray();
                if (own.Length == 0) continue;
                var middle = own.Aggregate(Vector3.Zero, static (sum, vertex) => sum + vertex.Position) / own.Length;
                var halo = beacon.Add("Halo").At(middle + new Vector3(0, 0.25f, 0));
                halo.Add(new LightView { Colour = colour, Range = 13, Brightness = 1.5f });
                made.renderers.Add(new() { baseDelay = delay, haloContainer = halo });
            }
        });
        return made;
    }
}

/// <summary>The shape of a vehicle for its colliders: a hull below the windows and one above, with few points.</summary>
internal static class Outline
{
    private static readonly Dictionary<Model, (Vector3[], Vector3[])> known = [];

    private static readonly Vector3[] ways = [.. from x in Steps from y in Steps from z in Steps
        where (x, y, z) != (0, 0, 0) select Vector3.Normalize(new(x, y, z))];

    private static readonly string[] loose = ["wheel", "steer", "barrel", "turret", "rotor", "blade", "engine"];

    /// <summary>
    /// A point on a bike is at most this share of its height away from the middle. Then the bike can lean by 50 degrees without touching the ground.
    /// </summary>
    private const float LeanRoom = 0.8f;

    /// <summary>The measures of a bumper, in metres.</summary>
    private const float
        BumperLow = 0.42f, // its lower edge; there is room for kerbs and ramps below it
        BumperHigh = 0.6f, // its upper edge; if it were higher, it would tip other cars over
        BumperDepth = 0.2f; // it is as wide as the last part of the car, which has this length

    /// <summary>The radius of usual wheels in metres. On a vehicle with larger wheels the bumpers are higher.</summary>
    private const float UsualWheel = 0.55f;

    /// <summary>Everything in front of the front wheels is at least this many metres high, so that it does not touch a kerb.</summary>
    private const float OverKerb = 0.36f;

    /// <summary>Metres that are cut off at each corner, so that two cars slide past each other.</summary>
    private const float
        CornerWidth = 0.3f, // sideways
        CornerLength = 0.6f; // along the car

    private static IEnumerable<int> Steps => [-1, 0, 1];

    public static (Vector3[] Lower, Vector3[] Upper) Of(Model model)
    {
        lock (known)
            return known.TryGetValue(model, out var found) ? found : known[model] = Measure(model);
    }

    public static (float Rear, float Front) EndsOf(Model model)
    {
        var (lower, upper) = Of(model);
        return (lower.Concat(upper).Min(static point => point.Z), lower.Concat(upper).Max(static point => point.Z));
    }

    private static (Vector3[], Vector3[]) Measure(Model model)
    {
        var firm = model.Parts.Select(part => !Array.Exists(loose, start => part.Name.StartsWith(start, StringComparison.Ordinal))).ToArray();
        var belt = model.Markers.Find(mark => mark.Name == "smoke").At.Y - 0.1f;
        var points = model.Solid.Vertices.Concat(model.Glass.Vertices).Where(vertex => firm[vertex.Skin & 255])
            .Select(static vertex => vertex.Position).ToArray();
        // Footrests and pedals are left out, because they would touch the ground when a bike leans.
        Marker[] wheels = [.. model.Marked("wheel")];
        if (wheels.Length > 0 && Array.TrueForAll(wheels, static wheel => MathF.Abs(wheel.At.X) < 0.01f))
            points = [.. points.Select(static point => point with { X = Maths.Clamp(point.X, -LeanRoom * point.Y, LeanRoom * point.Y) })];
        // Mirrors are left out. They would make the sides slanted, and a car that touches another one would lift it.
        else if (wheels.Length > 0) points = [.. points.Select(point => point with { X = Maths.Clamp(point.X, -model.Body.X / 2, model.Body.X / 2) })];
        var lower = Skin(points.Where(point => point.Y <= belt + 0.05f));
        var upper = Skin(points.Where(point => point.Y >= belt - 0.05f));
        if (wheels.Length <= 2) return (lower, upper);
        lower = [.. wheels.Length >= 4 ? OverKerbs(lower, wheels) : lower,
            .. Bumpers(lower, belt, MathF.Max(0, (wheels.Max(static wheel => wheel.Size) - UsualWheel) * 0.6f))];
        return ([.. CutCorners(lower, lower)], [.. CutCorners(upper, lower)]);
    }

    /// <summary>
    /// Raises the hull before the front wheels. The nose sinks when the driver brakes, and would then hit kerbs. A tank is raised as a whole: when it leans
    /// back to start, its tail would scrape along the ground and turn it aside.
    /// </summary>
    private static IEnumerable<Vector3> OverKerbs(Vector3[] hull, Marker[] wheels)
    {
        var front = wheels.Length == 4 ? wheels.Max(static wheel => wheel.At.Z) : float.NegativeInfinity;
        return hull.Select(point => point.Z < front ? point : point with { Y = MathF.Max(point.Y, OverKerb) });
    }

    /// <summary>Adds an upright bumper at both ends. Without them, the slanted nose of one car could slip under another one and turn it over.</summary>
    private static IEnumerable<Vector3> Bumpers(Vector3[] hull, float belt, float raised)
    {
        foreach (var end in (float[])[hull.Min(static point => point.Z), hull.Max(static point => point.Z)])
        {
            var half = hull.Where(point => MathF.Abs(point.Z - end) < BumperDepth).Max(static point => MathF.Abs(point.X));
            foreach (var high in (float[])[MathF.Min(BumperLow + raised, belt), MathF.Min(BumperHigh + raised, belt)])
                for (var side = -1; side <= 1; side += 2) yield return new(half * side, high, end);
        }
    }

    private static IEnumerable<Vector3> CutCorners(Vector3[] points, Vector3[] hull)
    {
        var (half, rear, front) = (hull.Max(static point => MathF.Abs(point.X)), hull.Min(static point => point.Z), hull.Max(static point => point.Z));
        foreach (var point in points)
        {
            var left = MathF.Min(point.Z - rear, front - point.Z);
            var most = half - CornerWidth * Maths.Clamp01(1 - left / CornerLength);
            if (MathF.Abs(point.X) <= most)
            {
                yield return point;
                continue;
            }
            yield return point with { X = most * Maths.Sign(point.X) };
            // A second point marks where the cut begins. Without it the whole side would be slanted.
            yield return point with { Z = point.Z < (rear + front) / 2 ? rear + CornerLength : front - CornerLength };
        }
    }

    /// <summary>The points that are farthest out, one for each direction.</summary>
    private static Vector3[] Skin(IEnumerable<Vector3> from)
    {
        Vector3[] points = [.. from];
        return points.Length < 4 ? [] : [.. ways.Select(way => points.MaxBy(point => Vector3.Dot(point, way))).Distinct()];
    }
}
