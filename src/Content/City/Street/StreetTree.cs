namespace Ostrel.Zelkor.Content;

/// <summary>A young tree at the kerb. Like a palm it falls before a car at speed; the grown ones in parks and gardens do not.</summary>
file sealed class StreetTree() : StreetThing("Street tree", new(
    static () => new(2600, true, (0, Pieces.GrownTall(Pieces.Tree(true))), (60, Pieces.Grown(Pieces.Tree(false))), (380, Pieces.Grown(Pieces.Speck()))),
    static () => Movable(Pieces.Tree(true)), IsTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.3f, 4.4f, 0.3f);
        Simple(o, part, 150, 4500);
    }
}
