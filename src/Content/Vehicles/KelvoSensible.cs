/*
 * Builds the plain shared saloon from its three paints, body first and trim second, and gives it
 * its own health, price and coat on top of CarDesign.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>An ordinary saloon.</summary>
internal sealed class KelvoSensible() : CarDesign("Vehicle/Car/Kelvo")
{
    public static readonly Model Sculpture = Model.Make("Kelvo Sensible", s =>
    {
        s.Paints(0x2F7F9C, 0xF4EDE1, 0xE2503A);
        SharedBodies.Saloon(s);
        SharedBodies.SaloonTrim(s);
    });

    public override Model Look => Sculpture;
    protected override int Health => 400;
    protected override string Price => "2500";
    protected override string Coat => "Secure";
}
