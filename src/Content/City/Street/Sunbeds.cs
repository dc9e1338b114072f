/*
 * Joins three boxes into one light body, whose hold of 130 is below a bullet's 250, so that a shot
 * can push it over.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A sunshade between two loungers.</summary>
file sealed class Sunbeds() : StreetThing("Sunbeds", Shaped(SmallPieces.Sunbeds, reach: 240, (130, static () => Pieces.Parasol(table: false))))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        // The middle box is the pole, and the outer two are loungers. Each centre is half the
        // height plus 0.02.
        foreach (var x in (float[])[-0.95f, 0, 0.95f])
            o.Add(new BoxCollider { Size = x == 0 ? new(0.1f, 2.3f, 0.1f) : new(0.62f, 0.4f, 1.7f), Center = new(x, x == 0 ? 1.17f : 0.22f, 0) });
        Simple(o, part, 30, 130);
    }
}
