namespace Ostrel.Zelkor.Content;

/// <summary>The robot car of the police, with beacons on its shoulders.</summary>
internal sealed class ArrestingOfficer() : TransformerDesign("Transformer/TransformerPolice Vehicle")
{
    public override Model Look => RobotCar.Police;
    protected override int Health => 1500;
    protected override Kindred Kin => Kindred.Police;
}
