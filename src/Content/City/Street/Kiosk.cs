/*
 * Puts a single kiosk on wide pavements.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A kiosk with newspapers and sweets.</summary>
file sealed class Kiosk() : StreetThing("Kiosk", Drawn(static () => Props.Kiosk, reach: 200, farFrom: 45))
{
    /// <summary>
    /// FruitStall leaves out exactly the deco spots matched here. Change both conditions together,
    /// or two things will claim the same spot.
    /// </summary>
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower" or "deco", Luck: 2, Road.Pavement: > 4 };

    public override void Place(Site site, Random random) => site.Add(Piece, 0, 0, 0.1f);

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 2.3f, 2.5f, 1.5f);
        Simple(o, part, 260, 1700);
        Burst(o, new(0, 1.5f, 0), VisualEffectType.Papers, SoundType.PlasticHit);
    }
}
