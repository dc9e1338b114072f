/*
 * Cuts a vehicle's wreck model into one shell and up to five loose parts, and builds a template
 * from them. Split does the cutting and keeps the result for each model, so a template built after
 * Prepare only looks it up. The low eight bits of a vertex's Skin hold its part number; HangsOn
 * and Cut use them to sort triangles.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Makes wrecks: a burnt shell, and doors, lids and wheels that fly off.</summary>
internal static class WreckKit
{
    private const int MostLoose = 5;

    /// <summary>The parts that come off, in this order.</summary>
    private static readonly string[] loose = ["door left 0", "bonnet", "wheel front right", "door right 0", "boot",
        "wheel rear left", "rotor main", "wheel front", "door left 1", "turret"];

    /// <summary>
    /// Touched only under its own lock. Entries stay, and the wrecks of a model share them.
    /// </summary>
    private static readonly Dictionary<Model, (Shape Shell, (string Name, Shape Shape, Vector3 Middle, Vector3 Size)[] Parts)> split = [];

    /// <summary>Does the long work for a model beforehand. Any thread may call it.</summary>
    public static void Prepare(Model model) => Split(model);

    public static Template Of(string id, Model model) => new($"{id} wreck", o =>
    {
        var (shell, parts) = Split(model);
        o.Layer = GameLayers.Vehicles;
        var view = o.Add(new MeshView { Shape = shell });
        view["Soot"] = 1;
        var (lower, upper) = Outline.Of(model);
        // Fewer than four points cannot enclose a volume, so such an outline gets no collider.
        foreach (var points in new[] { lower, upper })
            if (points.Length >= 4) o.Add("Shell", solid => solid.Add(new ConvexCollider { Points = points }));
        var heart = o.Add("Heart").At(0, 0.2f, 0);
        // The initialisers run from top to bottom. AllColliders is gathered before MakeLoose adds
        // its boxes, so it holds the shell's colliders and not those of the loose parts.
        o.Add(new DestroyedVehicleModelHelper
        {
            ColorizedParts = [view],
            AllColliders = [.. o.FindAll<Collider>(inactive: true)],
            DamageParticlePoint = o.Add("Smoke").At(model.Markers.Find(static mark => mark.Name == "smoke").At).Transform,
            SourceSize = model.Body, SourceOffset = new(0, model.Body.Y / 2, 0),
            PartsForScatterring = [.. parts.Select(part => new ScatterringPart { Root = heart, ControlledRigidBody = MakeLoose(o, part) })],
        });
    });

    /// <summary>
    /// Cut has moved the part's origin to its middle, so placing the piece there puts it back where
    /// it sat on the vehicle.
    /// </summary>
    private static Body MakeLoose(SceneObject o, (string Name, Shape Shape, Vector3 Middle, Vector3 Size) part)
    {
        Body made = null!;
        o.Add(part.Name, piece =>
        {
            piece.At(part.Middle);
            piece.Add(new MeshView { Shape = part.Shape })["Soot"] = 1;
            // Thin parts keep some thickness: a size of 1, 1, 0.05 gives a box of 0.9, 0.9, 0.08.
            piece.Add(new BoxCollider { Size = Vector3.Max(part.Size * 0.9f, new(0.08f)) });
            made = piece.Add(new Body { Mass = ScatterringPart.DefaultMass, AngularDrag = 0.4f, MaxAngularSpeed = 12 });
        });
        return made;
    }

    private static (Shape, (string, Shape, Vector3, Vector3)[]) Split(Model model)
    {
        // Held during the cutting too, so a second caller waits and then finds the finished
        // result.
        lock (split)
        {
            if (split.TryGetValue(model, out var known)) return known;
            var wreck = Wreck.Of(model);
            // Part 0 is left out and so stays with the shell. Names the model lacks do not count
            // towards the limit.
            var off = loose.Select(model.Find).Where(static part => part > 0).Take(MostLoose).ToArray();
            var shell = Cut(wreck, part => !off.Any(one => HangsOn(model, part, one)), default);
            var parts = off.Select(part =>
            {
                // Starts inside out. A part without solid vertices keeps a negative size, and the
                // last filter drops it.
                Vector3 low = new(1e9f), high = new(-1e9f);
                foreach (var vertex in wreck.Solid.Vertices)
                    if (HangsOn(model, (int)(vertex.Skin & 255), part)) (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
                var middle = (low + high) / 2;
                return (model.Parts[part].Name, Cut(wreck, one => HangsOn(model, one, part), middle), middle, high - low);
            }).Where(static part => part.Item4.X >= 0).ToArray();
            return split[model] = (shell, parts);
        }
    }

    /// <summary>
    /// Climbs from part towards the root. It needs each parent to have a lower number than its
    /// child: with parents 7 to 4 to 2, part 7 hangs on 4, but for 3 the climb stops at 2 and
    /// fails.
    /// </summary>
    private static bool HangsOn(Model model, int part, int other)
    {
        while (part > other) part = model.Parts[part].Parent;
        return part == other;
    }

    /// <summary>Cuts some parts out of a wreck. Their shape has its origin at the given middle.</summary>
    private static Shape Cut(Model wreck, Predicate<int> belongs, Vector3 middle)
    {
        return new(Take(wreck.Solid), Finishes.OfMoving) { Glass = Take(wreck.Glass) is { Triangles: > 0 } glass ? new(glass, Finishes.GlassOfMoving) : null,
            Values = [.. wreck.Paints] };

        Mesh Take(Mesh from)
        {
            var mesh = new Mesh();
            for (var i = 0; i < from.Indices.Count; i += 3)
            {
                // The first corner decides for the whole triangle, so none is split.
                if (!belongs((int)(from.Vertices[(int)from.Indices[i]].Skin & 255))) continue;
                for (var corner = 0; corner < 3; corner++)
                {
                    var vertex = from.Vertices[(int)from.Indices[i + corner]];
                    mesh.Indices.Add((uint)mesh.Vertices.Count);
                    // Each corner gets its own vertex, and its part number becomes 0.
                    mesh.Vertices.Add(vertex with { Position = vertex.Position - middle, Skin = vertex.Skin & ~255u });
                }
            }
            return mesh;
        }
    }
}
