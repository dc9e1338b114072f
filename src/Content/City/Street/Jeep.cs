namespace Ostrel.Zelkor.Content;

/// <summary>One of the army's, in a row. The key hangs in an office, but nothing stops a tank.</summary>
file sealed class Jeep() : StreetThing("Jeep", Drawn(static () => War.Jeep, reach: 330, farFrom: 36))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        var size = War.Jeep.Body;
        Box(o, size.X, size.Y, size.Z);
        Simple(o, part, 330, 2000);
        o.Add(new WithoutKey());
    }
}
