namespace Ostrel.Zelkor.Content;

/// <summary>A car that can stand up.</summary>
internal sealed class StandUpGuy() : TransformerDesign("Transformer/TransformerCivilian Vehicle")
{
    public override Model Look => RobotCar.Model;
    protected override int Health => 1200;
}
