namespace Ostrel.Zelkor.Content;

/// <summary>One of the army's, in a row. The key hangs in an office, but nothing stops a tank.</summary>
file sealed class Jeep() : StreetThing("Jeep", Drawn(static () => War.Jeep, reach: 330, farFrom: 36))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        var size = War.Jeep.Body;
        Box(o, size.X, size.Y, size.Z);
        Simple(o, part, 1100, 4500);
        o.Add(new WithoutKey());
    }
}
