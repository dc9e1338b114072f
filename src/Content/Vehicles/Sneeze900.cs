/*
 * Pairs the shared model Bikes.Sport with the figures of one motorbike; seating and crash
 * behaviour come from BikeDesign.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A loud, fast motorbike.</summary>
internal sealed class Sneeze900() : BikeDesign("Vehicle/Moto/Sport")
{
    public override Model Look => Bikes.Sport;
    protected override int Health => 200;
    protected override string Price => "8500";
    protected override string Coat => "Nature";
    protected override int Level => 5;
}
