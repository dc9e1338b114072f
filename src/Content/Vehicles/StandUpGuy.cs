namespace Ostrel.Zelkor.Content;

/// <summary>An ordinary car that can turn into a robot.</summary>
internal sealed class StandUpGuy() : TransformerDesign("Transformer/TransformerCivilian Vehicle")
{
    public override Model Look => RobotCar.Model;
    protected override int Health => 1200;
}
