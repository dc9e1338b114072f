namespace Ostrel.Zelkor.Content;

/// <summary>Keeps parked and slow cars off the pavement, but not fast ones. A <see cref="Piece.Post"/> stops those, too.</summary>
file sealed class Bollard() : StreetThing("Bollard", Shaped(SmallPieces.Bollard, reach: 110))
{
    /// <summary>The size from which on a bollard is made of iron, for ships. It stops a car that drives at walking pace or a little faster.</summary>
    private const float Iron = 1.3f;

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.2f, 0.7f);
        Simple(o, part, 60, o.Transform.LocalScale.X > Iron ? 14000 : 4500);
    }
}
