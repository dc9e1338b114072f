/*
 * Makes a poplar from a trunk and one tall crown, drawn as a mere speck from 380 metres on. Trunk
 * sets its mass and hold from the scale of the copy.
 */
using static Ostrel.Engine.Mesh;

namespace Ostrel.Zelkor.Content;

file sealed class Poplar() : StreetThing("Poplar", new(
    static () => new(2000, true, (0, Pieces.GrownTall(Grow(), 1.2f)), (380, Pieces.Grown(Pieces.Speck()))),
    static () => Movable(Grow()), IsTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part) => Trunk(o, part);

    private static Mesh Grow()
    {
        var mesh = new Mesh();
        mesh.Loft([Ring(Vector3.Zero, 0.16f, 0.16f, 5), Ring(new(0, 1.4f, 0), 0.12f, 0.12f, 5)], (_, _) => Rgb(0x7A5238));
        // The seed is fixed because Grow runs once for each look, and the crown must not change
        // when the tree starts to fall.
        mesh.Blob(new(0, 4.6f, 0), new(0.95f, 3.7f, 0.95f), 8, 9, Rgb(0xA0AF6C, 255), Rgb(0xE4E8B0, 255), new Random(3));
        return mesh;
    }
}
