/*
 * Builds palms at three levels of detail, from nine leaves on a bent trunk down to a speck, and
 * the mesh for a falling one. Grow makes both leafy versions, so they keep the same outline.
 */
using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

/// <summary>A palm. A fast car fells it and drives on more slowly.</summary>
file sealed class Palm() : StreetThing("Palm", new(
    static () => new(1300, true, (0, Pieces.GrownTall(Grow(9, true))), (90, Pieces.Grown(Grow(6, false))), (500, Pieces.Grown(Pieces.Speck()))),
    static () => Movable(Grow(9, true)), IsTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.36f, 6, 0.36f);
        Simple(o, part, 160, 5000);
    }

    private static Mesh Grow(int leaves, bool detailed)
    {
        var mesh = new Mesh();
        uint bark = Rgb(0x9C7A58), dark = Rgb(0x8A6A4C);
        // The trunk bends with the square of the height: at 6.2 the ring is 0.012 * 6.2 * 6.2 =
        // 0.46 off centre, which is where the leaves are attached below. Change both together.
        Vector3[] At(float y, float r) => Ring(new(0.012f * y * y, y, 0), r, r, detailed ? 7 : 4);
        mesh.Loft(detailed ? [At(0, 0.24f), At(1.6f, 0.17f), At(3.2f, 0.16f), At(4.8f, 0.15f), At(6.2f, 0.15f)]
            : [At(0, 0.22f), At(6.2f, 0.15f)], (band, _) => band % 2 == 0 ? bark : dark);
        var top = new Vector3(0.46f, 6.25f, 0);
        for (var i = 0; i < leaves; i++)
        {
            // Every odd leaf hangs 0.5 lower, which makes the crown look fuller.
            float angle = i * MathF.Tau / leaves, drop = i % 2 * 0.5f;
            Vector3 outwards = new(MathF.Cos(angle), 0, MathF.Sin(angle)), side = new(-outwards.Z, 0, outwards.X);
            Vector3 root = top, knee = top + outwards * 1.3f + new Vector3(0, 0.55f - drop, 0), tip = top + outwards * 2.7f + new Vector3(0, -0.65f - drop, 0);
            foreach (var way in (int[])[-1, 1])
            {
                // Each leaf has two halves that fold down by 0.24 from the middle, one lighter
                // than the other.
                Vector3 edge = knee + side * 0.46f * way - new Vector3(0, 0.24f, 0);
                var colour = Rgb(way < 0 ? 0xE9F0A8u : 0xAABB70u, 255);
                foreach (var below in (float[])[-9, 9]) // leaves are seen from above and from below
                    mesh.Face([root, edge, tip, knee], knee + new Vector3(0, below, 0), colour);
            }
        }
        return mesh;
    }
}
