/*
 * Puts small groups of barrels into lofts and industry, one explosive barrel in each group.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A drum of sheet metal.</summary>
file sealed class Barrel() : StreetThing("Barrel", Drawn(static () => Props.Barrel, reach: 130, farFrom: 25))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "loft" or "industry", Luck: 5 or 6 };

    public override void Place(Site site, Random random)
    {
        // Next(2, 5) gives 2 to 4 barrels. Counting down to 1 always passes i = 2, hence exactly
        // one red one. Odd ones stand at 0.25, even ones at -0.2.
        for (var i = random.Next(2, 5); i > 0; i--)
            site.Add(i == 2 ? Piece.RedBarrel : Piece, i * 0.68f - 1.6f, 0, i % 2 * 0.45f - 0.2f, turn: random.NextSingle() * 6);
    }

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.3f, 0.92f);
        o.Add(new HittablePseudoDynamicObject
        {
            pdoParts = [part], bodyMass = 35, StayImpulse = 130, maxHP = 400, dynamicOnHit = true,
            hitEffects = Hits(VisualEffectType.HitSparks, SoundType.HitMetalBarrel),
        });
    }
}
