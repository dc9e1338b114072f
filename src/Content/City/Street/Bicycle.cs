/*
 * Places one or two bicycles, each with its own random paint and a railing to lean on.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Leaned against a stand.</summary>
file sealed class Bicycle() : StreetThing("Bicycle", Drawn(static () => Bikes.Bicycle, reach: 110, farFrom: 18, isTinted: true))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "midrise" or "loft" or "deco", Luck: 9 };

    public override void Place(Site site, Random random)
    {
        // The upper bound is exclusive, so i starts at 1 or 2. The bicycles stand at -0.75 and 0,
        // their railings 0.2 further along.
        for (var i = random.Next(1, 3); i > 0; i--)
        {
            site.Add(Piece, i * 0.75f - 1.5f, 0, 0, 1, Paints[random.Next(Paints.Length)], 0.5f);
            site.Lattice(i * 0.75f - 1.3f, 0, 0, 0.06f, 0.75f, 0.7f, 0x4A5A60, Pattern.Railing);
        }
    }

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.4f, 0.95f, 1.6f);
        Simple(o, part, 13, 60);
    }
}
