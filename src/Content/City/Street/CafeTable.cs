/*
 * Sets out a matching pair of café tables and gives each a box as its body.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Two tables before a window.</summary>
file sealed class CafeTable() : StreetThing("CafeTable", Shaped(SmallPieces.CafeTable, reach: 120))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower" or "deco" or "midrise", Luck: 6 or 7 };

    public override void Place(Site site, Random random)
    {
        // Drawn once, before the loop, so that both tables share a colour; only their turn
        // differs, by less than 0.2.
        var paint = Paints[random.Next(Paints.Length)];
        for (var i = 0; i < 2; i++) site.Add(Piece, i * 2.5f - 1.25f, 0, -0.08f, 1, paint, 0.2f * random.NextSingle());
    }

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1.7f, 0.76f, 0.8f);
        Simple(o, part, 14, 70);
    }
}
