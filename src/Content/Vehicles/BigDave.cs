/*
 * Describes a mech by overriding what MechDesign asks for; the price is text and ends in a letter.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A mech that weighs twelve tonnes.</summary>
internal sealed class BigDave() : MechDesign("Vehicle/Special/MechBD100")
{
    public override Model Look => War.Mech;
    protected override int Health => 7500;
    protected override string Price => "185g";
    protected override int Level => 14;
}
