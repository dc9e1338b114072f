/*
 * Puts up garden fences in suburbs, in rows of panels so light that a bullet can push them over.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A piece of garden fence.</summary>
file sealed class WoodFence() : StreetThing("WoodFence", Drawn(static () => Props.WoodFence, reach: 170, farFrom: 40))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "suburb", Luck: <= 3 };

    public override void Place(Site site, Random random)
    {
        // Next(2, 4) gives 2 or 3 panels. Three stand at 2.15, 0.1 and -1.95, which leaves 5 cm
        // between boxes 2 metres wide.
        for (var i = random.Next(2, 4); i > 0; i--) site.Add(Piece, i * 2.05f - 4, 0, -0.5f);
    }

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 2, 1, 0.12f);
        Simple(o, part, 16, 90, Fence);
    }
}
