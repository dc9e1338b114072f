/*
 * Sets the fixed figures of one speedboat, which ShipDesign reads through overrides.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A speedboat with two engines.</summary>
internal sealed class WetPaint() : ShipDesign("Vehicle/Special/LaunchShip")
{
    public override Model Look => Boats.Speedboat;
    protected override int Health => 1200;
    protected override string Price => "9500";
    protected override int Level => 6;
    protected override float TopSpeed => 85;
    protected override float Mass => 1100;
    /// <summary>
    /// Falls from 6 at 0 to 4.4 at 15, then climbs to 5 at 30.
    /// </summary>
    protected override Curve Resistance { get; } = Curve.Linear((0, 6), (6, 5), (15, 4.4f), (23.6f, 4.6f), (30, 5));
}
