/*
 * Builds a pine from a trunk and five jagged cones, for standing, for falling and, far away, as a
 * speck.
 */
using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

file sealed class Pine() : StreetThing("Pine", new(
    static () => new(2600, true, (0, Pieces.GrownTall(Grow(), 2.6f)), (450, Pieces.Grown(Pieces.Speck()))),
    static () => Movable(Grow()), IsTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part) => Trunk(o, part);

    /// <summary>Five cones of needles with jagged edges, one above the other.</summary>
    private static Mesh Grow()
    {
        var mesh = new Mesh();
        // The fixed seed gives the same tree on each call. The standing and the falling pine call
        // Grow separately and have to match.
        var random = new Random(6);
        mesh.Loft([Ring(Vector3.Zero, 0.22f, 0.22f, 6), Ring(new(0, 1.5f, 0), 0.15f, 0.15f, 6)], (_, _) => Rgb(0x6E4A34));
        for (var i = 0; i < 5; i++)
        {
            float foot = 0.95f + i * 1.08f, wide = 1.72f - i * 0.3f;
            const int sides = 12;
            var rim = new Vector3[sides];
            for (var side = 0; side < sides; side++)
            {
                // Half a side more per cone, so that the jags do not line up.
                var (sin, cos) = MathF.SinCos((side + i * 0.5f) * MathF.Tau / sides);
                // Even points reach out fully and hang lower, odd ones reach 0.78 of that; chance
                // adds or takes up to 8 percent.
                var reach = wide * (side % 2 == 0 ? 1 : 0.78f) * (0.92f + 0.16f * random.NextSingle());
                rim[side] = new(cos * reach, foot + (side % 2 == 0 ? -0.14f : 0.1f), sin * reach);
            }
            // Cones are 1.75 high but only 1.08 apart, so each covers the foot of the next.
            Vector3 top = new(0, foot + 1.75f, 0), inside = new(0, foot + 0.5f, 0);
            uint[] shades = [Rgb(0x94A276, 255), Rgb(0xA8B486, 255), Rgb(0xBCC694, 255), Rgb(0xD0D8A4, 255), Rgb(0xE2E6B4, 255)];
            for (var side = 0; side < sides; side++)
            {
                mesh.Face([rim[side], rim[(side + 1) % sides], top], inside, shades[i]);
                // Closes the cone from below in the darkest shade.
                mesh.Face([rim[side], rim[(side + 1) % sides], new(0, foot + 0.35f, 0)], top, shades[0]);
            }
        }
        return mesh;
    }
}
