/*
 * Sets the game values of the propeller plane, whose model comes from Aircraft.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A slow propeller plane.</summary>
internal sealed class PaperPlane() : AircraftDesign("Vehicle/Special/Aircraft")
{
    public override Model Look => Aircraft.Propeller;
    protected override int Health => 500;
    /// <summary>
    /// The price is text and can have a letter after its number, so do not parse it as a plain
    /// number.
    /// </summary>
    protected override string Price => "65g";
    protected override int Level => 8;
    protected override float TopSpeed => 160;
}
