/*
 * Describes a tree whose mass and hold grow with the square of its scale: 600 and 14000 at scale
 * 2.
 */
namespace Ostrel.Zelkor.Content;

file sealed class Tree() : StreetThing("Tree", new(
    static () => new(2600, true, (0, Pieces.GrownTall(Pieces.Tree(true))), (60, Pieces.Grown(Pieces.Tree(false))), (380, Pieces.Grown(Pieces.Speck()))),
    static () => Movable(Pieces.Tree(true)), IsTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part) => Trunk(o, part);
}
