/*
 * Builds a stone tub with seven tufts of flowers, offers it for places in three styles, and gives
 * it a hold of 1300, so that a bullet's push of 250 only leaves marks.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A stone tub with flowers before a house. A car can push it away.</summary>
file sealed class Planter() : StreetThing("Planter", Shaped(Planted, reach: 110))
{
    private static readonly uint[] blossoms = [0xE2503A, 0xF2C14E, 0xEE8FA8, 0xFFF6E6];

    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower" or "deco" or "midrise", Luck: 4 or 5 };

    /// <summary>
    /// The place decides the colour: X = -13.7 gives 13 % 4 = 1, the second blossom. Without Abs a
    /// negative X could give a negative index.
    /// </summary>
    public override void Place(Site site, Random random) => site.Add(Piece, 0, 0, 0, 1, blossoms[(int)MathF.Abs(site.Point(0, 0, 0).X) % blossoms.Length]);

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1.5f, 0.38f, 0.7f); // low enough to run over
        Simple(o, part, 180, 1300);
    }

    private static Mesh Planted()
    {
        var mesh = new Mesh();
        // The standing and the moving look each call this method. The fixed seed gives both the
        // same flowers.
        var random = new Random(3);
        Vector3[] Rim(float y, float x, float z) => [new(-x, y, -z), new(x, y, -z), new(x, y, z), new(-x, y, z)];
        mesh.Loft([Rim(0, 0.66f, 0.28f), Rim(0.44f, 0.74f, 0.35f), Rim(0.52f, 0.74f, 0.35f)], (_, side) => side < 0 ? Mesh.Rgb(0x5A4030) : Mesh.Rgb(0xCFC3B3));
        for (var i = 0; i < 7; i++)
        {
            var at = new Vector3(i * 0.19f - 0.57f, 0.56f + 0.06f * random.NextSingle(), 0.1f * (i % 3 - 1));
            mesh.Blob(at, new(0.15f, 0.13f, 0.15f), 2, 5, Mesh.Rgb(0x5E8A3C), Mesh.Rgb(0x7FA84A), random);
            // The 255 marks these parts for the paint of the copy, and Movable tests for it.
            mesh.Blob(at + new Vector3(0.03f, 0.11f, 0.02f), new(0.08f, 0.07f, 0.08f), 2, 5, Mesh.Rgb(0xFFFFFFu, 255), Mesh.Rgb(0xFFFFFFu, 255), random);
        }
        return mesh;
    }
}
