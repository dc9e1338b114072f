namespace Ostrel.Zelkor.Content;

/// <summary>A hydrant. When it is knocked over, water shoots up.</summary>
file sealed class Hydrant() : StreetThing("Hydrant", Drawn(static () => Props.Hydrant, reach: 90, farFrom: 20))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.18f, 0.78f);
        Simple(o, part, 110, 600);
        Burst(o, new(0, 0.05f, 0), VisualEffectType.WaterStream, SoundType.WaterStream);
    }
}
