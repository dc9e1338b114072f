namespace Ostrel.Zelkor.Content;

/// <summary>Keeps parked and slow cars off the pavement, but not fast ones. A <see cref="Piece.Post"/> stops fast cars, too.</summary>
file sealed class Bollard() : StreetThing("Bollard", Shaped(SmallPieces.Bollard, reach: 110))
{
    /// <summary>Bollards larger than this are made of iron and hold ships. They stop a car at little more than walking pace.</summary>
    private const float Iron = 1.3f;

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.2f, 0.7f);
        Simple(o, part, 60, o.Transform.LocalScale.X > Iron ? 14000 : 4500, Pillar);
    }
}
