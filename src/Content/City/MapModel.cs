using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// A small model of the city for the map: the painted map is its ground, with houses, hills and bridges as simple bodies. All of them are much lower than
/// in the city, so that they hide no street from a camera that looks aslant.
/// </summary>
internal static class MapModel
{
    /// <summary>In metres.</summary>
    private const float
        PartSize = 270, // houses are joined into square parts, and only those in view are drawn
        PartReach = 600, // farther away they can hardly be told from the painted ones
        Cell = 45, // the size of a facet of a hill
        Span = 12, // the length of a piece of a bridge
        Highest = 9; // a camera that looks straight down is a little higher

    /// <summary>The heights of the model, as shares of those in the city. Those of houses are shares of the root.</summary>
    private const float HillShare = 0.14f, BridgeShare = 0.5f, HouseShare = 0.8f;

    /// <summary>The lowest body that is shown, and the smallest floor area: half its width times half its depth.</summary>
    private const float LeastHeight = 3, LeastArea = 8;

    private const uint Wall = 0x1D2244, Pillar = 0x6A6F98;

    /// <summary>A point below all ground, which therefore faces upwards.</summary>
    private static readonly Vector3 below = new(0, -1e4f, 0);

    /// <summary>The colour of a vertex that shows the painted map.</summary>
    private static readonly uint painted = Rgb(0xFFFFFF, tint: 255);

    /// <summary>
    /// An area with a border. It covers houses, too: all its points are moved towards the camera, which changes nothing in the picture.
    /// </summary>
    private static readonly Material area = new(Shaders.Jointed + """

        out vec2 vPlace;
        flat out vec3 vColour;
        void main() {
            vec3 world = vec4(aPosition, 1) * Joint(int(aFirst.x));
            vPlace = aPosition.xz;
            vColour = Unpack(aFirst.y);
            gl_Position = uClipFromWorld * vec4(mix(world, uCamera.xyz, 0.3), 1);
        }
        """, """
        #version 330 core
        in vec2 vPlace;
        flat in vec3 vColour;
        out vec4 oColour;
        void main() {
            float edge = 1.0 - length(vPlace);
            oColour = vec4(vColour, mix(1.0, 0.22, smoothstep(1.5, 2.5, edge / fwidth(edge))));
        }
        """) { IsGlass = true, TwoSided = true, Values = Material.Plain.Values };

    private static readonly Shape disc = Disc(), hills = Hills();

    public static readonly Template City = new("Small city", static o =>
    {
        foreach (var (place, reach, shape) in TownGrowth.Model)
            o.Add("Part").At(place.X, 0, place.Y).Add(new MeshView { Shape = shape, Reach = reach, ThrowsShadow = false });
    });

    /// <summary>For places without a map.</summary>
    public static readonly Template Nowhere = new("Nowhere", static o => o.Add("Hills").Add(new MeshView { Shape = hills, ThrowsShadow = false }));

    public static readonly Template Camera = new("Map camera", static o => o.Add(new CameraView
    {
        FieldOfView = 66, Order = -9, Layers = GameLayers.Map, Background = new Colour(0x2A4E73), Light = Daylight.Studio, ShowsShadows = false,
    }));

    public static readonly Template Circle = new("Map circle", static o => o.Add(new MeshView { Shape = disc, ThrowsShadow = false }));

    /// <summary>The parts of the model, each with the place of its middle, and the distance up to which it is drawn; 0 for any.</summary>
    public static List<(Vector2 Place, float Reach, Shape Shape)> Build(Town town, SkiaSharp.SKBitmap painting)
    {
        var (ground, half) = (new Mesh(), town.Size / 2);
        ground.Face([new(-half, 0, -half), new(half, 0, -half), new(half, 0, half), new(-half, 0, half)], below, painted);
        for (var x = -half; x < half; x += Cell)
            for (var z = -half; z < half; z += Cell)
            {
                Vector3[] corners = [OnHill(x, z), OnHill(x + Cell, z), OnHill(x + Cell, z + Cell), OnHill(x, z + Cell)];
                if (corners.Any(static corner => corner.Y > 0)) ground.Face(corners, below, painted);
            }
        foreach (var road in town.Streets.Roads)
        {
            if (road.Level != Level.Over && road.Water.To <= 0) continue;
            for (var at = 0f; at < road.Length; at += Span)
            {
                var ((from, _, low), (to, _, high)) = (road.At(at), road.At(MathF.Min(at + Span, road.Length)));
                if (MathF.Max(low, high) < 0.3f) continue;
                (from, to) = (Compass.Turn(from), Compass.Turn(to));
                var aside = Shapes.TurnRight(Vector2.Normalize(to - from)) * (road.Kind.Half * MapPicture.RoadWidth / 2);
                Body(ground, default, [from + aside, from - aside, to - aside, to + aside], low * BridgeShare, high * BridgeShare, painted, Rgb(Pillar));
            }
        }
        Dictionary<(int X, int Z), Mesh> houses = [];
        foreach (var solid in town.Data.Solids)
        {
            var (centre, hill) = (solid.Lot.Centre, town.Terrain.Natural(Compass.Turn(solid.Lot.Centre)));
            if (solid.High - hill < LeastHeight || solid.Low - hill > 1 || solid.Lot.Half.X * solid.Lot.Half.Y < LeastArea) continue;
            var part = ((int)MathF.Round(centre.X / PartSize), (int)MathF.Round(centre.Y / PartSize));
            if (!houses.TryGetValue(part, out var mesh)) houses[part] = mesh = new Mesh();
            var roof = MathF.Min(hill * HillShare + HouseShare * MathF.Sqrt(solid.High - hill), Highest);
            Body(mesh, Middle(part), solid.Lot.Corners, roof, roof, Rgb(MapPicture.House), Rgb(Wall));
        }
        var material = Paint(painting, town.Size);
        return [(default, 0, new(ground, material)), .. houses.Select(part => (Middle(part.Key), PartReach, new Shape(part.Value, material)))];

        Vector3 OnHill(float x, float z) => new(x, town.Terrain.Natural(new(x, -z)) * HillShare, z);

        static Vector2 Middle((int X, int Z) part) => new Vector2(part.X, part.Z) * PartSize;
    }

    /// <summary>Adds a body on the ground whose top may slope from its first two corners to the others.</summary>
    private static void Body(Mesh mesh, Vector2 origin, Vector2[] corners, float from, float to, uint top, uint sides)
    {
        Vector3[] edge = [.. corners.Select((corner, i) => new Vector3(corner.X - origin.X, i < 2 ? from : to, corner.Y - origin.Y))];
        var inside = ((edge[0] + edge[2]) / 2) with { Y = 0 };
        mesh.Face(edge, inside, top);
        for (var i = 0; i < edge.Length; i++)
        {
            var (one, other) = (edge[i], edge[(i + 1) % edge.Length]);
            mesh.Face([one, other, other with { Y = 0 }, one with { Y = 0 }], inside, sides);
        }
    }

    private static Shape Disc()
    {
        var mesh = new Mesh();
        mesh.Face(Ring(default, 1, 1, 72), below, painted);
        return new(mesh, area);
    }

    /// <summary>Dark, empty hills.</summary>
    private static Shape Hills()
    {
        const int cells = 64;
        const float cell = 75;
        var (mesh, random, heights) = (new Mesh(), new Random(5), new float[cells + 1, cells + 1]);
        for (var x = 0; x <= cells; x++)
            for (var z = 0; z <= cells; z++) heights[x, z] = random.NextSingle() * Highest;
        for (var x = 0; x < cells; x++)
            for (var z = 0; z < cells; z++) mesh.Face([At(x, z), At(x + 1, z), At(x + 1, z + 1), At(x, z + 1)], below, Rgb(MapPicture.House));
        return new(mesh, Paint(null, 1));

        Vector3 At(int x, int z) => new((x - cells / 2) * cell, heights[x, z], (z - cells / 2) * cell);
    }

    /// <summary>The light is the same at any hour, so that the map can always be read. Slopes are shaded as if they were steeper.</summary>
    private static Material Paint(SkiaSharp.SKBitmap? painting, float size) => new(Shaders.Moving, $$"""
        #version 330 core
        in vec3 vWorld;
        flat in vec3 vNormal;
        flat in vec4 vColour;
        uniform sampler2D uPicture;
        out vec4 oColour;
        void main() {
            vec3 colour = mix(vColour.rgb, texture(uPicture, vec2(vWorld.x, -vWorld.z) / {{(int)size}}.0 + 0.5).rgb, vColour.a);
            vec3 normal = normalize(vNormal * vec3(8, 1, 8));
            oColour = vec4(colour * (1.0 + 0.35 * dot(normal, vec3(-0.6, 0, 0.8))), 1);
        }
        """) { Picture = painting, Values = Material.Plain.Values };
}
