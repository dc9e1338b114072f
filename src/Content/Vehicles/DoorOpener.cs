/*
 * Takes its finished model from War.Tank and adds only health, level and a price in gems.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The tank of Fort Ansel.</summary>
internal sealed class DoorOpener() : TankDesign("Vehicle/Special/Tank")
{
    public override Model Look => War.Tank;
    protected override int Health => 8000;
    protected override string Price => "125g";
    protected override int Level => 12;
}
