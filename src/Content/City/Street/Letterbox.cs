namespace Ostrel.Zelkor.Content;

/// <summary>A red letterbox. It is hard to knock over.</summary>
file sealed class Letterbox() : StreetThing("Letterbox", Shaped(SmallPieces.Letterbox, reach: 110))
{
    public override bool StandsAt(StreetSpot spot) => spot is { Style: "suburb", Luck: 4 } or { Style: "tower" or "midrise", Luck: 3 };

    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.5f, 1.3f, 0.5f);
        Simple(o, part, 90, 520);
    }
}
