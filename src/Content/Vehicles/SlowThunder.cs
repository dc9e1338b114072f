namespace Ostrel.Zelkor.Content;

/// <summary>A heavy motorbike with a long fork and a low seat.</summary>
internal sealed class SlowThunder() : BikeDesign("Vehicle/Moto/Chopper")
{
    public override Model Look => Bikes.Chopper;
    protected override InVehicles.Manner Seating => InVehicles.Chopper;
    protected override int Health => 260;
    protected override string Price => "7000";
    protected override int Level => 4;
    protected override string[] Colours => ["Royalty", "Intense", "Impulse", "Wealth"];
}
