/*
 * Sets flower tubs on the free planter spots of the town. The four meshes, one for each blossom
 * colour, are built once and shared by all tubs in turn.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Stone tubs with flowers before the houses. They hold against a car.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Planters : IShare
{
    private static readonly uint[] blossoms = [0xE2503A, 0xF2C14E, 0xEE8FA8, 0xFFF6E6];
    /// <summary>
    /// Static fields are initialised in the order of the text, so this has to stay below blossoms.
    /// </summary>
    private static readonly Shape[] shapes = [.. blossoms.Select(Planted)];

    public void AddTo(Scene scene)
    {
        var number = 0;
        // Spots that are not free drop out before a number is taken, so the colours keep their
        // order among the tubs that are placed.
        foreach (var spot in TownGrowth.Town.Planters.Where(spot => TownGrowth.Ground.IsFree(spot.Place, 0.4f)))
            scene.Add("Planter", o =>
            {
                o.At(spot.Place).Turned(0, spot.Yaw * Maths.ToDegrees, 0);
                o.Add(new MeshView { Shape = shapes[number++ % shapes.Length] });
                o.Add(new BoxCollider { Size = new(1.5f, 0.6f, 0.7f), Center = new(0, 0.3f, 0) });
                o.Add(new StandsStill { IsDetail = true });
            });
    }

    private static Shape Planted(uint blossom)
    {
        var mesh = new Mesh();
        // With the colour as the seed, a tub of one colour has the same plants in each run.
        var random = new Random((int)blossom);
        Vector3[] Rim(float y, float x, float z) => [new(-x, y, -z), new(x, y, -z), new(x, y, z), new(-x, y, z)];
        mesh.Loft([Rim(0, 0.66f, 0.28f), Rim(0.44f, 0.74f, 0.35f), Rim(0.52f, 0.74f, 0.35f)], (_, side) => side < 0 ? Mesh.Rgb(0x5A4030) : Mesh.Rgb(0xCFC3B3));
        for (var i = 0; i < 7; i++)
        {
            // Seven plants stand from -0.57 to 0.57 along the tub, and their depth goes through
            // -0.1, 0 and 0.1 so that they do not form a line. They start above the rim at 0.52.
            var at = new Vector3(i * 0.19f - 0.57f, 0.56f + 0.06f * random.NextSingle(), 0.1f * (i % 3 - 1));
            mesh.Blob(at, new(0.15f, 0.13f, 0.15f), 2, 5, Mesh.Rgb(0x5E8A3C), Mesh.Rgb(0x7FA84A), random);
            mesh.Blob(at + new Vector3(0.03f, 0.11f, 0.02f), new(0.08f, 0.07f, 0.08f), 2, 5, Mesh.Rgb(blossom), Mesh.Rgb(blossom), random);
        }
        return new Shape(mesh, Material.Plain);
    }
}
