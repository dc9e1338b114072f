namespace Ostrel.Zelkor.Content;

/// <summary>Like a palm it falls before a car, the thin ones easily; a giant stands.</summary>
file sealed class Tree() : StreetThing("Tree", new(
    static () => new(2600, true, (0, Pieces.GrownTall(Pieces.Tree(true))), (60, Pieces.Grown(Pieces.Tree(false))), (380, Pieces.Grown(Pieces.Speck()))),
    static () => Movable(Pieces.Tree(true)), IsTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        var thick = o.Transform.LocalScale.X * o.Transform.LocalScale.X;
        Box(o, 0.3f, 4.4f, 0.3f);
        Simple(o, part, (int)(150 * thick), 3500 * thick);
    }
}
