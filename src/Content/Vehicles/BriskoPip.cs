namespace Ostrel.Zelkor.Content;

/// <summary>Round, eager and everywhere: the car that everybody begins with.</summary>
internal sealed class BriskoPip() : CarDesign("Vehicle/Car/Brisko")
{
    public override Model Look => Cars.Compact;
    protected override int Health => 350;
    protected override string Price => "1500";
}
