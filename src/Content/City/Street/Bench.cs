/*
 * Describes a street bench that is drawn from a ready model and collides as one box.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A bench for three people.</summary>
file sealed class Bench() : StreetThing("Bench", Drawn(static () => Props.Bench, reach: 130, farFrom: 30))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1.7f, 0.86f, 0.55f);
        Simple(o, part, 70, 450);
    }
}
