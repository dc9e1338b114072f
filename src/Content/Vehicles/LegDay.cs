/*
 * Takes its model from Bikes instead of building one here, and overrides the seating and the
 * prototype kind of BikeDesign along with the usual game values.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The bicycle. It can also be ridden under water.</summary>
internal sealed class LegDay() : BikeDesign("Vehicle/Moto/Bicycle")
{
    public override Model Look => Bikes.Bicycle;
    protected override InVehicles.Manner Seating => InVehicles.Bicycle;
    protected override int Health => 80;
    protected override string Price => "150";
    protected override string Coat => "Tranquil";
    protected override VehiclePrototype Kind => VehiclePrototype.Bicycle;
    protected override int Seats => 1;
}
