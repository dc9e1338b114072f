namespace Ostrel.Zelkor.Content;

/// <summary>A street lamp with a banner in the colours of its district, for avenues and squares.</summary>
file sealed class BannerLamp() : StreetThing("BannerLamp", Drawn(static () => Props.BannerLamp, reach: 260, farFrom: 40, isTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.24f, 5.5f, 0.24f);
        Simple(o, part, 160, 900, Pillar);
        Burst(o, new(0, 5.4f, 1.2f), VisualEffectType.ElectricSparks, SoundType.ElectricSpark, down: true);
    }
}
