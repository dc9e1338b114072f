namespace Ostrel.Zelkor.Content;

/// <summary>A traffic cone, light enough to kick.</summary>
file sealed class Cone() : StreetThing("Cone", Drawn(static () => Props.Cone, reach: 90, farFrom: 20, throwsShadow: false))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.15f, 0.68f);
        Simple(o, part, 4, 12);
    }
}
