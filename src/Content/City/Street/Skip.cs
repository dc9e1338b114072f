/*
 * Offers the skip for one luck number in ten in two styles, and gives it a hold of 1900, far above
 * a bullet's push.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A heavy skip full of rubble.</summary>
file sealed class Skip() : StreetThing("Skip", Drawn(static () => Props.Skip, reach: 160, farFrom: 35))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "loft" or "industry", Luck: 3 };

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1.75f, 1.3f, 1.15f);
        Simple(o, part, 330, 1900);
        // Comes after Simple, because Burst sets its effects on the body added there.
        Burst(o, new(0, 1.3f, 0), VisualEffectType.Garbage, SoundType.MetalHit);
    }
}
