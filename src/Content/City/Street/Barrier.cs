/*
 * Describes a road barrier that is drawn from a ready model and collides as a single box.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Closes a lane for road works.</summary>
file sealed class Barrier() : StreetThing("Barrier", Drawn(static () => Props.Barrier, reach: 150, farFrom: 30))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1.7f, 1, 0.4f);
        Simple(o, part, 18, 70, Fence);
    }
}
