/*
 * Places one or two hoops with a bicycle parked at each, and builds the mesh of the hoop.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>One or two hoops, with bicycles that anybody may take.</summary>
file sealed class BicycleStand() : StreetThing("Bicycle stand", Shaped(Hoop, reach: 110))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "midrise" or "loft" or "deco", Luck: 9 };

    public override void Place(Site site, Random random)
    {
        for (var i = random.Next(1, 3); i > 0; i--)
        {
            // Hoops stand at -0.2 and 1.1, and each bicycle 0.4 beside its hoop. The grey given
            // here colours the white mesh.
            site.Add(Piece, i * 1.3f - 1.5f, 0, 0, 1, 0x4A5A60);
            site.Park(i * 1.3f - 1.1f, 0, 0.1f, Paints[random.Next(Paints.Length)], 0.4f, Piece.Bicycle);
        }
    }

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.08f, 0.75f, 0.7f);
        Simple(o, part, 15, 300);
    }

    private static Mesh Hoop()
    {
        var mesh = new Mesh();
        // The uprights end at z = -0.3 and start at 0.3, just where the top bar meets them.
        foreach (var z in (float[])[-0.34f, 0.3f]) mesh.Box(new(-0.02f, 0, z), new(0.02f, 0.75f, z + 0.04f), Mesh.Rgb(0xFFFFFFu, 255));
        mesh.Box(new(-0.02f, 0.71f, -0.3f), new(0.02f, 0.75f, 0.3f), Mesh.Rgb(0xFFFFFFu, 255));
        return mesh;
    }
}
