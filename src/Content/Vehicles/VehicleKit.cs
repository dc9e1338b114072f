namespace Ostrel.Zelkor.Content;

/// <summary>
/// Makes the model of a vehicle that the game can use of one that can only be looked at. Where seats, doors, lamps, wheels
/// and guns are, the model's marks say.
/// </summary>
internal sealed class VehicleKit
{
    /// <summary>From the hips of whoever sits to his heels, and a little forwards.</summary>
    private static readonly Vector3 heels = new(0, -0.40f, 0.05f);

    /// <summary>From there to his feet, and how high above the floor these are at the ankle.</summary>
    private static readonly Vector3 FootRest = new(0, 0.06f, 0.62f);

    private const float Ankle = 0.16f;

    /// <summary>From his hips to the tips of his hair, and how far he leans back anyway, in degrees.</summary>
    private const float HairAbove = 0.88f, Leaning = 12;

    /// <summary>What stands on its own feet stays there, on a slope too, and gives way to whoever pushes.</summary>
    private static readonly Surface Parked = new() { Friction = 0.3f, FrictionMix = Mix.Minimum };

    /// <summary>A car's feet slant outwards, so wide and so high: pushed sideways against a kerb it slides on to it instead of falling over it.</summary>
    private static readonly Vector2 FootSlope = new(0.4f, 0.14f);

    /// <summary>The share of its length and width that rests on the ground when it walks.</summary>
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

    /// <summary>What one can drive up at the back.</summary>
    public Vector3[]? Slope { get; init; }

    /// <summary>Its sides go straight down to the keel: under a slanting one swimmers would slip below it.</summary>
    public bool IsSheer { get; init; }

    /// <summary>What walks steps on to all that is no higher, in metres: below that it slants from its full size to the spot that it stands on.</summary>
    public float StepsOver { get; init; }

    public MeshView View { get; }
    public Joints Joints { get; }

    /// <summary>An object at a mark, along with the part that the mark is on.</summary>
    public Transform Place(in Marker mark)
    {
        var (above, from) = mark.Part == 0 ? (o.Transform, Vector3.Zero) : (Joints.Of(model.Parts[mark.Part].Name), model.Parts[mark.Part].Pivot);
        var made = above.Object.Add(mark.Name).At(mark.At - from);
        made.Transform.LocalRotation = Maths.LookRotation(mark.Facing);
        return made.Transform;
    }

    public Transform Place(string mark) => Place(model.Markers.Find(one => one.Name == mark) is { Name: not null } found ? found
        : throw new AuthoringException($"{model.Name} has no mark {mark}"));

    /// <summary>What every model has, whatever it is.</summary>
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

    /// <summary>Head lamps that know when it is dark.</summary>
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

    /// <summary>A tower that turns with a barrel that goes up and down, at so many degrees a second.</summary>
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

    /// <summary>A gun that is bolted on.</summary>
    public Turret MakeGun(params string[] muzzles) => o.Add(new SimpleTurret { firePositionTransforms = [.. muzzles.Select(Place)] });

    /// <summary>The same for what fires at the ground from above.</summary>
    /// <param name="down">The degrees by which it points below the nose.</param>
    public Turret MakeGun(float down, params string[] muzzles)
    {
        var gun = MakeGun(muzzles);
        foreach (var muzzle in gun.FireTransforms) muzzle.LocalRotation *= Maths.Euler(down, 0, 0);
        return gun;
    }

    /// <summary>The glow at the back while somebody brakes.</summary>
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
        // Where there is no door he steps in beside his seat.
        if (stand.Name is null) stand = new("stand", new((model.Body.X / 2 + 0.55f) * (isLeft ? -1 : 1), 0, place.At.Z), isLeft ? Vector3.UnitX : -Vector3.UnitX, 0, 1);
        return new()
        {
            sitPositionEnum = (SitPosition)number,
            sitPosition = UnderRoof(sit, place.Size),
            openPosition = Place(stand),
            doorJoint = hasDoor ? Joints.Of(door) : null,
            handle = hasDoor ? HandleOf(door, $"handle {side} 0") : null,
            speedOpen = hasDoor ? 3 : 0,
            swings = DoorVoice.Sound,
            maxOpenAngle = isLeft ? 68 : -68,
            animationEasing = Curve.Ease((0, 0), (1, 1)),
            damageCheckSitPosition = sit.Object.Add("Hit zone", zone => zone.IsActive = false).Transform,
            damageCheckCylinderRadius = 0.32f,
            damageCheckCylinderHeight = 1.45f,
            humanoidIKFollowTargets = number == 0 ? DriverHolds(sit) : PassengerHolds(sit),
        };
    }

    /// <summary>The lower the roof, the farther back he leans from the hips; his feet stay where they are.</summary>
    private static Transform UnderRoof(Transform sit, float room)
    {
        if (room is <= 0 or >= HairAbove) return sit;
        var lean = MathF.Acos(MathF.Cos(Leaning * Maths.ToRadians) * room / HairAbove) * Maths.ToDegrees - Leaning;
        return sit.Object.Add("Lean").At(-heels + Vector3.Transform(heels, Maths.Euler(-lean, 0, 0))).Turned(-lean, 0, 0).Transform;
    }

    /// <summary>It swings with its door.</summary>
    private Transform? HandleOf(string door, string name) => model.Markers.Find(mark => mark.Name == name) is { Name: not null } mark
        ? View.Part(door).Add(name).At(mark.At - View.Shape.Parts[View.Find(door)].Pivot).Transform : null;

    /// <summary>Hands on the wheel, where they turn with it, or on the grips of a handlebar.</summary>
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
            (holds.LeftFoot, holds.RightFoot) = (Place("peg left"), Place("peg right"));

            Transform OnGrip(string mark, float side)
            {
                var grip = View.Part("steer");
                var place = model.Markers.Find(one => one.Name == mark).At - View.Shape.Parts[View.Find("steer")].Pivot;
                return grip.Add(mark).At(place + new Vector3(side * 0.02f, 0.02f, -0.09f)).Turned(15, side * -10, 0).Transform;
            }
        }
        return holds;
    }

    /// <summary>The lower he sits, the more his legs lie before him, or his feet would stick out below.</summary>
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

    /// <summary>The hull below the windows and the cabin above. What stands has feet where its wheels are.</summary>
    private SceneObject Solids(string name, bool stands) => o.Add(name, body =>
    {
        var (lower, upper) = Outline.Of(model);
        Marker[] wheels = [.. model.Marked("wheel")];
        if (stands)
            foreach (var wheel in wheels)
            {
                // A bike leans on its stand.
                var aside = wheel.At.X == 0 ? 0.26f : 0;
                var foot = wheel.At - Vector3.UnitY * wheel.Size;
                if (wheels.Length == 4)
                {
                    lower = [.. lower, foot + Vector3.UnitY * FootSlope.Y];
                    foot.X -= FootSlope.X * Maths.Sign(foot.X);
                }
                lower = [.. lower, .. new[] { -1, 1 }.Select(side => foot + new Vector3(side * aside, 0, side * 0.1f))];
                // Its wheels are its bumpers.
                if (aside > 0) lower = [.. lower, wheel.At + Vector3.UnitZ * (wheel.Size * MathF.Sign(wheel.At.Z))];
            }
        if (IsSheer)
        {
            var keel = lower.Min(static point => point.Y);
            lower = [.. lower, .. lower.Select(point => point with { Y = keel })];
        }
        if (!stands && StepsOver > 0) lower = [.. lower.SelectMany(point => point.Y < StepsOver ? [point with { Y = StepsOver }, point * new Vector3(Sole, 1, Sole)] : new[] { point })];
        (string, Vector3[])[] solids = [("Hull", lower), ("Cabin", upper)];
        if (Slope is { } slope)
        {
            // All behind its upper edge is one wedge, for a hull and a cabin would make a step of it.
            var edge = slope.MaxBy(static point => point.Y).Z;
            solids = [("Hull", [.. lower.Concat(upper).Where(point => point.Z > edge)]), ("Ramp", [.. slope, .. lower.Where(point => stands && point.Z < edge && point.Y < 0.1f)])];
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
            foreach (var (stuff, colour, delay) in new[] { (Stuff.RedBeacon, new Vector3(1, 0.12f, 0.08f), 0f), (Stuff.BlueBeacon, new Vector3(0.12f, 0.3f, 1), 0.5f) })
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

/// <summary>The tight skin around a vehicle, of few points: below and above its belt.</summary>
internal static class Outline
{
    private static readonly Dictionary<Model, (Vector3[], Vector3[])> known = [];

    private static readonly Vector3[] ways = [.. from x in Steps from y in Steps from z in Steps where (x, y, z) != (0, 0, 0) select Vector3.Normalize(new(x, y, z))];

    private static readonly string[] loose = ["wheel", "steer", "barrel", "turret", "rotor", "blade", "engine"];

    /// <summary>How wide something may be for its height, to lean by 50 degrees without touching the ground.</summary>
    private const float LeanRoom = 0.8f;

    /// <summary>Below them there is room for kerbs and ramps; above them they would tip over whatever they hit.</summary>
    private const float BumperLow = 0.42f, BumperHigh = 0.6f, BumperDepth = 0.2f;

    /// <summary>The radius up to which they hang so. Larger wheels climb what their bumper clears.</summary>
    private const float UsualWheel = 0.55f;

    /// <summary>Metres above the road for all that lies before the wheels, so that it clears a kerb.</summary>
    private const float OverKerb = 0.36f;

    /// <summary>Metres that are cut off at each corner, sideways and along, so that two cars that catch each other there slide off.</summary>
    private const float CornerWidth = 0.3f, CornerLength = 0.6f;

    private static IEnumerable<int> Steps => [-1, 0, 1];

    public static (Vector3[] Lower, Vector3[] Upper) Of(Model model)
    {
        lock (known)
            return known.TryGetValue(model, out var found) ? found : known[model] = Measure(model);
    }

    private static (Vector3[], Vector3[]) Measure(Model model)
    {
        var firm = model.Parts.Select(part => !Array.Exists(loose, start => part.Name.StartsWith(start, StringComparison.Ordinal))).ToArray();
        var belt = model.Markers.Find(mark => mark.Name == "smoke").At.Y - 0.1f;
        var points = model.Solid.Vertices.Concat(model.Glass.Vertices).Where(vertex => firm[vertex.Skin & 255]).Select(static vertex => vertex.Position).ToArray();
        // Pegs and pedals do not keep a two-wheeler from leaning.
        Marker[] wheels = [.. model.Marked("wheel")];
        if (wheels.Length > 0 && Array.TrueForAll(wheels, static wheel => MathF.Abs(wheel.At.X) < 0.01f))
            points = [.. points.Select(static point => point with { X = Maths.Clamp(point.X, -LeanRoom * point.Y, LeanRoom * point.Y) })];
        // Mirrors fold away: with them the sides would slant, and one car that brushes another would lift it.
        else if (wheels.Length > 0) points = [.. points.Select(point => point with { X = Maths.Clamp(point.X, -model.Body.X / 2, model.Body.X / 2) })];
        var lower = Skin(points.Where(point => point.Y <= belt + 0.05f));
        var upper = Skin(points.Where(point => point.Y >= belt - 0.05f));
        if (wheels.Length <= 2) return (lower, upper);
        lower = [.. wheels.Length == 4 ? OverKerbs(lower, wheels) : lower, .. Bumpers(lower, belt, MathF.Max(0, (wheels.Max(static wheel => wheel.Size) - UsualWheel) * 0.6f))];
        return ([.. CutCorners(lower, lower)], [.. CutCorners(upper, lower)]);
    }

    /// <summary>Under the brakes the nose dives, and a kerb that catches it at speed throws it up.</summary>
    private static IEnumerable<Vector3> OverKerbs(Vector3[] hull, Marker[] wheels)
    {
        var front = wheels.Max(static wheel => wheel.At.Z);
        return hull.Select(point => point.Z < front ? point : point with { Y = MathF.Max(point.Y, OverKerb) });
    }

    /// <summary>Upright at both ends: of two slanting noses one would slip under the other and throw it over.</summary>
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
            // The outline has a point where the cut begins, or the whole side would slant.
            yield return point with { Z = point.Z < (rear + front) / 2 ? rear + CornerLength : front - CornerLength };
        }
    }

    /// <summary>The farthest point in each direction.</summary>
    private static Vector3[] Skin(IEnumerable<Vector3> from)
    {
        Vector3[] points = [.. from];
        return points.Length < 4 ? [] : [.. ways.Select(way => points.MaxBy(point => Vector3.Dot(point, way))).Distinct()];
    }
}
