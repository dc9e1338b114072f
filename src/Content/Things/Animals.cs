/*
 * Builds the meshes of gulls and fish in code and keeps them in static fields, so that they are
 * made once and shared. The bodies are lofted through rings along Z, while wings, tails and fins
 * are flat faces added by Both. Each array holds the poses of one stroke in order, ready to be
 * shown in a loop.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Small animals as single meshes, with a few meshes for each stroke of wings or fins. They look along +Z.</summary>
public static class Animals
{
    /// <summary>
    /// The colours must stay above the shapes: static fields are set in the order of the text, and
    /// the shapes read them while they are built.
    /// </summary>
    private static readonly uint white = Mesh.Rgb(0xF4F1EA, 255), grey = Mesh.Rgb(0x9AA4AE, 255), dark = Mesh.Rgb(0x4A505A, 255), beak = Mesh.Rgb(0xE89A3C);

    /// <summary>A gull with folded wings.</summary>
    public static readonly Shape RestingGull = new(Gull(null), Material.Plain);

    /// <summary>
    /// The wings go down and up again without repeating either end, so the last pose, 0.2, leads
    /// smoothly back to the first, 0.55.
    /// </summary>
    public static readonly Shape[] FlyingGull = [.. new[] { 0.55f, 0.2f, -0.25f, -0.5f, -0.25f, 0.2f }.Select(lift => new Shape(Gull(lift), Material.Plain))];

    public static readonly Shape[] Fish = [.. new[] { -0.35f, 0, 0.35f, 0 }.Select(bend => new Shape(Swimming(bend), Material.Plain))];

    private static Mesh Gull(float? lift)
    {
        var mesh = new Mesh();
        // A resting gull is raised by 0.17 so that its legs end at y = 0. A flying one keeps its
        // body around the origin.
        var height = lift is null ? 0.17f : 0;
        Vector3[] Ring(float z, float wide, float tall, float y = 0) =>
            [.. Enumerable.Range(0, 6).Select(i => i * MathF.Tau / 6).Select(a => new Vector3(MathF.Cos(a) * wide, height + y + MathF.Sin(a) * tall, z))];
        mesh.Loft([Ring(-0.30f, 0.01f, 0.01f, 0.03f), Ring(-0.16f, 0.055f, 0.05f), Ring(0.02f, 0.085f, 0.08f),
            Ring(0.16f, 0.06f, 0.065f, 0.03f), Ring(0.22f, 0.05f, 0.055f, 0.06f), Ring(0.28f, 0.02f, 0.02f, 0.05f)], (_, _) => white);
        mesh.Loft([Ring(0.27f, 0.018f, 0.018f, 0.05f), Ring(0.35f, 0.004f, 0.004f, 0.035f)], (_, _) => beak);
        Both(mesh, new(0.02f, height + 0.035f, -0.24f), new(0.08f, height + 0.03f, -0.40f), new(0, height + 0.03f, -0.42f),
            new(0, height + 0.04f, -0.2f), grey);
        foreach (var side in (int[])[-1, 1])
        {
            if (lift is not { } angle)
            {
                // The wings are folded along the back.
                Both(mesh, new(side * 0.075f, height + 0.06f, 0.08f), new(side * 0.09f, height - 0.01f, -0.08f),
                    new(side * 0.02f, height + 0.04f, -0.36f), new(side * 0.03f, height + 0.085f, -0.04f), grey);
                mesh.Box(new(side * 0.035f - 0.008f, 0, 0), new(side * 0.035f + 0.008f, height - 0.05f, 0.016f), beak);
                continue;
            }
            // The shoulder stays fixed and the tip moves more than the elbow. With a lift of 0.55
            // the elbow is at 0.237 and the tip at 0.336.
            Vector3 shoulder = new(side * 0.06f, 0.05f, 0), elbow = new(side * 0.32f, 0.05f + angle * 0.34f, 0.03f),
                tip = new(side * 0.66f, 0.05f + angle * 0.52f, -0.10f);
            Vector3 back = new(0, 0, -0.17f);
            Both(mesh, shoulder + new Vector3(0, 0, 0.09f), elbow + new Vector3(0, 0, 0.08f), elbow + back, shoulder + back, grey);
            Both(mesh, elbow + new Vector3(0, 0, 0.08f), tip, tip + back * 0.25f, elbow + back, dark);
        }
        return mesh;
    }

    private static Mesh Swimming(float bend)
    {
        var mesh = new Mesh();
        // Only the part behind z = 0 bends, with the square of the distance, so the head stays
        // still. At z = -0.46 a bend of 0.35 moves the tail by about 0.044.
        Vector3 At(float z, float x, float y) => new(x + bend * z * z * 0.6f * (z < 0 ? 1 : 0), y, z);
        Vector3[] Ring(float z, float wide, float tall) => [At(z, -wide, 0), At(z, 0, -tall), At(z, wide, 0), At(z, 0, tall)];
        mesh.Loft([Ring(-0.30f, 0.01f, 0.02f), Ring(-0.12f, 0.04f, 0.09f), Ring(0.08f, 0.055f, 0.12f), Ring(0.24f, 0.03f, 0.06f),
            Ring(0.32f, 0.004f, 0.01f)], (band, side) => side is 0 or 1 ? white : band > 2 ? beak : grey);
        Both(mesh, At(-0.28f, 0, 0), At(-0.46f, 0, 0.13f), At(-0.40f, 0, 0), At(-0.46f, 0, -0.13f), beak);
        Both(mesh, At(0.10f, 0, 0.11f), At(-0.10f, 0, 0.19f), At(-0.14f, 0, 0.08f), At(0, 0, 0.1f), beak);
        return mesh;
    }

    /// <summary>A thin face that can be seen from both sides.</summary>
    private static void Both(Mesh mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 d, uint colour)
    {
        // The normal comes from a, b and c, so these three must not lie on one line. The two
        // reference points lie on opposite sides of the face, which turns the two copies opposite
        // ways.
        var up = Vector3.Cross(b - a, c - a);
        mesh.Face([a, b, c, d], a + up * 9, colour);
        mesh.Face([a, b, c, d], a - up * 9, colour);
    }
}
