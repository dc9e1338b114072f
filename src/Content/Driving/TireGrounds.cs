namespace Ostrel.Zelkor.Content;

/// <summary>What tyres throw up on soft or wet ground.</summary>
internal static class TireGrounds
{
    public static readonly TireGround Earth = new("Vehicle/TireEarth", 0x4A3A26, RollsFrom: 9), Sand = new("Vehicle/TireSand", 0xA08A60, RollsFrom: 5);

    /// <summary>Leaves of a hedge, after the car has driven through.</summary>
    public static readonly TireGround Leaves = new("Vehicle/TireLeaves", 0x4A3A26, RollsFrom: 1);

    /// <summary>Used wherever water covers the ground.</summary>
    public static readonly TireGround Water = new("Vehicle/TireWater", 0x3A4A4C, RollsFrom: 3);

    public static readonly TireGround[] All = [Earth, Sand, Leaves];

    public static TireGround? Under(Wheel wheel) => wheel.vp.VehicleBody is { BreaksThrough: true } ? Leaves
        : wheel.contact.col is not { IsAlive: true } ground ? null : Matters.Of(ground, wheel.contactPoint) switch
    {
        Matter.Earth => Earth,
        Matter.Sand => Sand,
        _ => null,
    };
}
