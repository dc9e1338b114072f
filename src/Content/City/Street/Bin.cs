namespace Ostrel.Zelkor.Content;

/// <summary>A litter bin. Old papers fly out when it is knocked over.</summary>
file sealed class Bin() : StreetThing("Bin", Drawn(static () => Props.Bin, reach: 90, farFrom: 25))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.29f, 0.94f);
        Simple(o, part, 25, 130, TrashCan);
        Burst(o, new(0, 0.9f, 0), VisualEffectType.Papers, SoundType.PlasticHit);
    }
}
