/*
 * Puts a single menu board on the pavement, always in the same colour.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A board with the menu of a restaurant.</summary>
file sealed class MenuBoard() : StreetThing("MenuBoard", Shaped(SmallPieces.MenuBoard, reach: 90))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower" or "deco" or "midrise" or "loft", Luck: 8 };

    /// <summary>
    /// The last value is a turn in radians, a quarter of a circle, so the board stands across.
    /// </summary>
    public override void Place(Site site, Random random) => site.Add(Piece, 0, 0, 0, 1, 0xF2A88F, MathF.PI / 2);

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.62f, 1.05f, 0.52f);
        Simple(o, part, 6, 25, Pillar);
    }
}
