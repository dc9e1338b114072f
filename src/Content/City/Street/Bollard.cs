namespace Ostrel.Zelkor.Content;

/// <summary>Keeps parked and pushed cars off the pavement, but not somebody in a hurry. A <see cref="Piece.Post"/> keeps him out, too.</summary>
file sealed class Bollard() : StreetThing("Bollard", Shaped(SmallPieces.Bollard, reach: 110))
{
    /// <summary>Larger ones are of iron, for ships, and hold whoever drives at a walking pace or a little more.</summary>
    private const float Iron = 1.3f;

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.2f, 0.7f);
        Simple(o, part, 60, o.Transform.LocalScale.X > Iron ? 14000 : 4500);
    }
}
