/*
 * Lines up two or three breakable crates in lofts and industry.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A wooden crate that breaks into splinters.</summary>
file sealed class Crate() : StreetThing("Crate", Drawn(static () => Props.Crate, reach: 130, farFrom: 25))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "loft" or "industry", Luck: 4 };

    public override void Place(Site site, Random random)
    {
        // They stand at -1.25, -0.1 and 1.05. The step of 1.15 leaves 0.17 between boxes 0.98
        // wide, room for the slight random turn. The depth is 0, -0.1 or -0.2.
        for (var i = random.Next(2, 4); i > 0; i--) site.Add(Piece, i * 1.15f - 2.4f, 0, -0.1f * random.Next(3), turn: random.NextSingle() * 0.5f);
    }

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.98f, 0.98f, 0.98f);
        o.Add(new HittablePseudoDynamicObject
        {
            pdoParts = [part], bodyMass = 25, StayImpulse = 90, maxHP = 45, dynamicOnHit = true,
            hitEffects = Hits(VisualEffectType.Garbage, SoundType.PlasticHit),
        });
    }
}
