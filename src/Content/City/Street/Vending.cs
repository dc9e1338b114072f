namespace Ostrel.Zelkor.Content;

/// <summary>A vending machine. It throws out drinks if it is hit hard.</summary>
file sealed class Vending() : StreetThing("Vending", Drawn(static () => Props.Vending, reach: 160, farFrom: 35))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "tower" or "midrise" or "deco" or "loft", Luck: 1 };

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 1, 1.88f, 0.74f);
        Simple(o, part, 210, 1200);
        Burst(o, new(0, 0.6f, 0.4f), VisualEffectType.Garbage, SoundType.MetalHit);
    }
}
