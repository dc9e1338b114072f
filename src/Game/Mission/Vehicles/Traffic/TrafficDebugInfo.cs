/*
 * Carries one snapshot of traffic counts and renders it in two forms, as coloured text with a
 * legend and as semicolon-separated CSV.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The number of cars in the traffic by state, and of the people in them.</summary>
public readonly record struct TrafficDebugInfo(
    int TrafficCarCount, int TrafficCarMovingCount, int TrafficCarParkingCount, int TrafficCarSimpleCount,
    int TrafficCarPhysicsCount, int TrafficCarNpcCount) : IDebugInfo
{
    /// <summary>
    /// The figures follow the order of the abbreviations in the legend, so change both together.
    /// </summary>
    public override string ToString() => "<color=#FF8E00FF>Traffic(TC|Mvg|Prk|Smp|Phy|NPC) \n"
        + $"{TrafficCarCount} {TrafficCarMovingCount} {TrafficCarParkingCount} "
        + $"{TrafficCarSimpleCount} {TrafficCarPhysicsCount} {TrafficCarNpcCount} \n</color>";

    /// <summary>
    /// Names must keep the order of GetCsvValues, or figures land under wrong headings.
    /// </summary>
    public string GetCsvHeader() =>
        "TrafficCarCount;TrafficCarMovingCount;TrafficCarParkingCount;TrafficCarSimpleCount;TrafficCarPhysicsCount;TrafficCarNpcCount;";

    /// <summary>
    /// Counts 12, 9, 3, 10, 2, 14 give "12;9;3;10;2;14;", ending in a semicolon like the header.
    /// </summary>
    public string GetCsvValues() =>
        $"{TrafficCarCount};{TrafficCarMovingCount};{TrafficCarParkingCount};{TrafficCarSimpleCount};{TrafficCarPhysicsCount};{TrafficCarNpcCount};";
}
