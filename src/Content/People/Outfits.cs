/*
 * Builds garments as sewing recipes and turns a description in words into one SkinPiece for a
 * person. Cut finds each garment by name through Find, collects the colours of them all in one
 * list, and has Together wrap the garments in a single one. As that one is sewn, FirstColour moves
 * along the list, so that colour 0 in a recipe means the garment's own first colour. All parts go
 * into the same mesh, so a recipe that changes Surface or Swing has to set it back before it ends.
 */
using System.Globalization;
using System.Reflection;

namespace Ostrel.Zelkor.Content;

/// <summary>Several garments sewn into one piece, and unusual ones that only the player wears.</summary>
public static class Outfits
{
    /// <summary>
    /// The last place before the skin in the list of colours. Cut puts the person's hair colour
    /// here when a hat brings hair with it.
    /// </summary>
    private const int HairColour = SkinMesh.Skin - 1;

    private static readonly Weights head = new(Bone.Head);

    public static readonly Garment Wristbands = new("wristbands", Slot.Arms, (mesh, body) =>
    {
        body.Arms(mesh, 0.385f, 0.445f, _ => 0.030f, (_, column) => column % 2);
        // Lies 6 mm further out than the band below it and is shorter at both ends, so the striped
        // band shows on either side.
        body.Arms(mesh, 0.400f, 0.430f, _ => 0.036f, (_, _) => 1);
    });

    public static readonly Garment Hooks = new("hooks", Slot.Arms, (mesh, body) =>
    {
        body.Arms(mesh, 0.36f, 0.46f, _ => 0.032f, (_, column) => column % 3 == 0 ? 1 : 0);
        body.Arms(mesh, 0.40f, 0.42f, _ => 0.046f, (_, _) => 1);
    });

    public static readonly Garment Visor = new("visor", Slot.Glasses, (mesh, _) =>
    {
        mesh.Block(head, 0, new(0, 1.652f, 0.118f), new(0.205f, 0.062f, 0.040f));
        foreach (var x in (float[])[-1, 1]) mesh.Block(head, 0, new(x * 0.112f, 1.655f, 0.045f), new(0.014f, 0.036f, 0.150f));
        mesh.Surface = SkinMesh.Glowing;
        // The front block ends at z = 0.118 + 0.020 = 0.138, while this strip reaches from 0.135
        // to 0.143. It stands out by 5 mm, with its back sunk in the block so that no two faces
        // coincide.
        mesh.Block(head, 1, new(0, 1.652f, 0.139f), new(0.165f, 0.020f, 0.008f));
        // The mesh keeps its surface, and Together may sew another garment into it next, which
        // would otherwise glow as well.
        mesh.Surface = SkinMesh.Cloth;
    });

    public static readonly Garment Mask = new("mask", Slot.Glasses, (mesh, _) =>
        mesh.Rod(head, 12, 0, (new(0, 1.500f, 0.022f), 0.064f, 0.098f), (new(0, 1.540f, 0.016f), 0.104f, 0.124f), (new(0, 1.590f, 0.006f), 0.119f, 0.134f),
            (new(0, 1.628f, 0.002f), 0.119f, 0.132f)));

    public static readonly Garment WizardHat = new("wizard hat", Slot.Hat, (mesh, _) =>
    {
        mesh.Rod(head, 12, 0, (new(0, 1.722f, 0), 0.215f, 0.225f), (new(0, 1.734f, 0), 0.205f, 0.215f), (new(0, 1.745f, 0), 0.120f, 0.130f),
            (new(0, 1.850f, -0.012f), 0.088f, 0.094f), (new(0.012f, 1.955f, -0.040f), 0.052f, 0.056f), (new(0.045f, 2.045f, -0.095f), 0.010f, 0.010f));
        // The ribbon is 0.128 wide where the cone has 0.120, and narrows with it, so it stays
        // about 8 mm outside all the way up.
        mesh.Rod(head, 12, 1, (new(0, 1.742f, 0), 0.128f, 0.138f), (new(0, 1.772f, -0.002f), 0.120f, 0.130f));
    });

    public static readonly Garment FullHelmet = new("full helmet", Slot.Hat, (mesh, _) =>
    {
        Head.Shell(mesh, new(1.690f, 1.660f, 1.560f, 1.545f, 1.545f, 1.545f, 1.545f), _ => 0.034f, (_, column) => column % 4 == 0 ? 1 : 0, 5);
        mesh.Rod(head, 10, 0, (new(0, 1.498f, 0.030f), 0.066f, 0.092f), (new(0, 1.535f, 0.022f), 0.108f, 0.130f), (new(0, 1.600f, 0.014f), 0.124f, 0.140f),
            (new(0, 1.628f, 0.010f), 0.124f, 0.140f));
        mesh.Surface = SkinMesh.Glowing;
        // Takes colour 2, so the description has to give this helmet three colours. With fewer,
        // the strip gets the next garment's colour or the padding from Cut.
        mesh.Block(head, 2, new(0, 1.662f, 0.128f), new(0.180f, 0.058f, 0.034f));
        mesh.Surface = SkinMesh.Cloth;
    });

    public static readonly Garment Filters = new("filters", Slot.Glasses, (mesh, _) =>
    {
        foreach (var x in (float[])[-1, 1])
            mesh.Rod(head, 8, 0, (new(x * 0.050f, 1.560f, 0.105f), 0.020f, 0.020f), (new(x * 0.072f, 1.548f, 0.150f), 0.032f, 0.032f),
                (new(x * 0.080f, 1.544f, 0.166f), 0.028f, 0.028f));
    });

    /// <summary>A robe down to the ankles, with wide sleeves and a few stars.</summary>
    public static readonly Garment Robe = new("robe", Slot.Body, (mesh, body) =>
    {
        Clothes.Top(mesh, body, 0.98f, 0.024f, 0.26f, 0.022f, (y, _) => y is > 1.0f and < 1.05f ? 1 : 0, (_, _) => 0, hem: false);
        // Between t = 0.26 and 0.46 the sleeve widens from 0.022 to 0.064. Beyond that comes the
        // trim in the second colour.
        body.Arms(mesh, 0.25f, 0.50f, t => 0.022f + 0.042f * Maths.SmoothStep(0, 1, (t - 0.26f) / 0.2f), (t, _) => t > 0.46f ? 1 : 0);
        Clothes.Collar(mesh, body, 0.024f, 0.050f, 0.050f, 1);
        float[] heights = [0.98f, 0.88f, 0.74f, 0.58f, 0.42f, 0.24f, 0.19f];
        // The lower the cloth, the more it swings: 0.32 at the hem, where y is 0.19, and just
        // 0.001 from 0.90 upwards, where the robe has to stay with the body.
        mesh.Swing = at => MathF.Max(0.001f, (0.90f - at.Y) * 0.45f);
        // The first ring follows the body and joins the top at 0.98; the others widen towards the
        // ground. Seven rings make bands 0 to 5, so Length - 2 is the lowest one, the trim.
        mesh.Tube([.. heights.Select(y => y > 0.9f ? body.Ring(y, 0.026f) : body.SkirtRing(y, 0.300f - y * 0.10f, 0.275f - y * 0.13f, 0.245f - y * 0.09f))],
            (band, column) => band == heights.Length - 2 ? 1 : new Dye(0, column % 2 == 0 ? 0.9f : 1));
        mesh.Swing = null;
        foreach (var (x, y, size) in ((float, float, float)[])[(0.085f, 1.33f, 0.026f), (-0.07f, 1.26f, 0.034f), (0.05f, 1.15f, 0.022f)])
            Star(mesh, body, x, y, size);
    }, Sleeves.Long) { HasSkirt = true };

    /// <summary>A bronze breastplate with one shoulder piece, and strips of leather.</summary>
    public static readonly Garment Cuirass = new("cuirass", Slot.Body, (mesh, body) =>
    {
        Clothes.Top(mesh, body, 0.99f, 0.032f, 0.04f, 0.030f, (y, _) => y < 1.04f ? 1 : new Dye(0, 0.84f), (_, _) => 1);
        foreach (var x in (float[])[-1, 1])
        {
            body.Patch(mesh, new Dye(0, 1.06f), 0.043f, false, (x * 0.007f, 1.225f), (x * 0.095f, 1.215f), (x * 0.145f, 1.260f),
                (x * 0.140f, 1.350f), (x * 0.090f, 1.385f), (x * 0.007f, 1.370f));
            // Each row of the belly lies 0.055 lower and is 0.04 darker than the one above. The
            // plates start at x = 0.007 on both sides, which leaves a groove of 14 mm down the
            // middle.
            for (var row = 0; row < 3; row++)
                body.Patch(mesh, new Dye(0, 1.02f - 0.04f * row), 0.039f, false, (x * 0.007f, 1.162f - row * 0.055f),
                    (x * 0.070f, 1.166f - row * 0.055f), (x * 0.078f, 1.205f - row * 0.055f), (x * 0.007f, 1.210f - row * 0.055f));
        }
        Vector3 shoulder = BindPose.BindJoint[Bone.UpperArm(1)], along = new(-MathF.Sin(BindPose.Lift), -MathF.Cos(BindPose.Lift), 0);
        // The plates overlap like scales. Each begins where the one above is widest, for instance
        // plate 1 at 0.050 - 0.045 = 0.005 along the arm, and is 8 mm narrower, so it slides
        // under. The weights shift from 0.6 to 0.9 so that the plates bend with the joint.
        for (var plate = 0; plate < 3; plate++)
            mesh.Rod(new(Bone.UpperArm(1), Bone.Shoulder(1), 0.6f + 0.15f * plate), 8, new Dye(0, 1.1f - 0.1f * plate),
                (shoulder + along * (plate * 0.050f - 0.045f), 0.085f, 0.088f),
                (shoulder + along * (plate * 0.050f + 0.005f), 0.120f - plate * 0.008f, 0.120f - plate * 0.008f),
                (shoulder + along * (plate * 0.050f + 0.015f), 0.085f, 0.085f));
        mesh.Swing = at => MathF.Max(0.001f, (0.93f - at.Y) * 0.8f);
        mesh.Tube([body.Ring(1.0f, 0.034f), body.SkirtRing(0.86f, 0.215f, 0.155f, 0.170f), body.SkirtRing(0.68f, 0.240f, 0.185f, 0.195f)],
            (_, column) => new Dye(1, column % 2 == 0 ? 0.75f : 1.15f));
        mesh.Swing = null;
    }) { HasSkirt = true };

    /// <summary>
    /// Static fields are initialised in the order of the text, so this one has to stay below the
    /// garments: one declared further down would still be null here, and OfType would drop it. Only
    /// public fields are found, and two garments of the same name make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, Garment> all = new[] { typeof(Clothes), typeof(Streetwear), typeof(Outfits) }
        .SelectMany(type => type.GetFields(BindingFlags.Public | BindingFlags.Static))
        .Select(field => field.GetValue(null)).OfType<Garment>().ToDictionary(garment => garment.Name);

    public static Garment Find(string name) =>
        all.TryGetValue(name, out var garment) ? garment : throw new AuthoringException($"There is no garment \"{name}\"");

    /// <summary>
    /// Clothes for this person, described in words: "hoodie #F2B233 #22264A, jeans #3E5C8A". Each garment is followed by its
    /// colours, at most five in all, or four with a hat. Bare arms, and hair below a hat, are added.
    /// </summary>
    public static SkinPiece Cut(Person person, string words)
    {
        var colours = new List<uint>();
        var parts = new List<(Garment Garment, int FirstColour)>();
        foreach (var part in words.Split(',', StringSplitOptions.TrimEntries))
        {
            // "jeans #3E5C8A" is cut at the "#" into the name "jeans" and the paint. Without a
            // "#", the whole part is the name.
            var paint = part.IndexOf('#') is >= 0 and var at ? at : part.Length;
            var name = part[..paint].Trim();
            var garment = Find(name);
            // Has to come before the colours are added, since the count is now the index of this
            // garment's first colour. After a hoodie with two colours, jeans start at 2.
            parts.Add((garment, colours.Count));
            colours.AddRange(part[paint..].Split('#', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                .Select(colour => uint.Parse(colour, NumberStyles.HexNumber, CultureInfo.InvariantCulture)));
            // The added skin takes the index SkinMesh.Skin, which lies beyond the colours of the
            // description and uses none of them up.
            if (garment.Slot == Slot.Body && garment.Sleeves != Sleeves.Long)
                parts.Add((garment.Sleeves == Sleeves.Short ? Clothes.Forearms : Clothes.Arms, SkinMesh.Skin));
            if (garment.Slot == Slot.Hat) parts.Add((person.HairUnderHat ?? Hair.Quiff.UnderHat, HairColour));
        }
        while (colours.Count < HairColour) colours.Add(colours[^1]);
        // The list has been padded with its last colour up to this index, so the insertion fits; a
        // description without any colour fails there. The slot is checked too, because an ordinary
        // garment can also start at this index.
        if (parts.Exists(part => part.FirstColour == HairColour && part.Garment.Slot == Slot.Hair)) colours.Insert(HairColour, person.HairColour);
        return person.Cut(Together(words, parts), [.. colours.Take(SkinMesh.Skin)]);
    }

    /// <summary>A star of two crossed diamonds.</summary>
    private static void Star(SkinMesh mesh, Figure body, float x, float y, float size)
    {
        // With a size of 0.034, each diamond reaches 0.034 along one axis and 0.010 along the
        // other.
        var thin = size * 0.3f;
        body.Patch(mesh, 1, 0.030f, false, (x - thin, y), (x, y - size), (x + thin, y), (x, y + size));
        body.Patch(mesh, 1, 0.030f, false, (x - size, y), (x, y - thin), (x + size, y), (x, y + thin));
    }

    private static Garment Together(string name, List<(Garment Garment, int FirstColour)> parts) => new(name, Slot.Body, (mesh, body) =>
    {
        foreach (var (garment, firstColour) in parts)
        {
            // Has to be set before Sew, for every part, because the mesh still holds the value of
            // the part before.
            mesh.FirstColour = firstColour;
            // Trousers are cut to fit into boots.
            garment.Sew(mesh, garment.Slot != Slot.Legs ? body : body.IsWoman ? Figure.WomanInBoots : Figure.ManInBoots);
        }
    });
}
