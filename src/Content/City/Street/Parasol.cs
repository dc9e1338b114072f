/*
 * Describes a table with a parasol, whose body is one drum around the middle.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A table below a parasol.</summary>
file sealed class Parasol() : StreetThing("Parasol", Shaped(static () => Pieces.Parasol(), reach: 240))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Drum(o, 0.5f, 2.3f);
        Simple(o, part, 20, 110);
    }
}
