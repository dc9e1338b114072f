/*
 * Puts a single fruit stall before a shop.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Boxes of fruit before a shop.</summary>
file sealed class FruitStall() : StreetThing("FruitStall", Shaped(SmallPieces.FruitStall, reach: 100))
{
    /// <summary>
    /// Deco spots with luck 2 and a pavement wider than 4 are left out, because the kiosk claims
    /// those.
    /// </summary>
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "midrise" or "deco" or "loft", Luck: 2 } and not { Style: "deco", Road.Pavement: > 4 };

    public override void Place(Site site, Random random) => site.Add(Piece, 0, 0, -0.1f);

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1.8f, 1, 0.76f);
        Simple(o, part, 45, 240);
    }
}
