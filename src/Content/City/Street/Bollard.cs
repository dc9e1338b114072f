namespace Ostrel.Zelkor.Content;

/// <summary>Keeps parked and pushed cars off the pavement, but not somebody in a hurry. A <see cref="Piece.Post"/> keeps him out, too.</summary>
file sealed class Bollard() : StreetThing("Bollard", Shaped(SmallPieces.Bollard, reach: 110))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.2f, 0.7f);
        Simple(o, part, 60, 4500);
    }
}
