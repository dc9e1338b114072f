/*
 * Models a ball hoop from four plain boxes and gives it a body as wide as its post.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The board and the ring of a court for ball games, on a post.</summary>
file sealed class BallHoop() : StreetThing("Ball hoop", Shaped(Board, reach: 200))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        // Same measures as the post in the mesh; the board and the ring have no collider of their
        // own.
        Box(o, 0.16f, 3.2f, 0.16f);
        Simple(o, part, 90, 700);
    }

    private static Mesh Board()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.08f, 0, -0.08f), new(0.08f, 3.2f, 0.08f), Mesh.Rgb(0x3E4A52));
        mesh.Box(new(-0.9f, 2.7f, 0.35f), new(0.9f, 3.8f, 0.45f), Mesh.Rgb(0xFFF6E6));
        mesh.Box(new(-0.05f, 2.9f, 0.08f), new(0.05f, 3, 0.35f), Mesh.Rgb(0x3E4A52));
        // The ring is a solid slab that starts at the board's front, z = 0.45.
        mesh.Box(new(-0.25f, 2.8f, 0.45f), new(0.25f, 2.86f, 0.95f), Mesh.Rgb(0xE2503A));
        return mesh;
    }
}
