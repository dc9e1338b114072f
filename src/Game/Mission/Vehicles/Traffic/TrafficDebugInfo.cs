namespace Ostrel.Zelkor.Mission;

/// <summary>How many cars the traffic has, by what they do and by what shows them, and how many people sit in them.</summary>
public readonly record struct TrafficDebugInfo(
    int TrafficCarCount, int TrafficCarMovingCount, int TrafficCarParkingCount, int TrafficCarSimpleCount, int TrafficCarPhysicsCount, int TrafficCarNpcCount) : IDebugInfo
{
    public override string ToString() => "<color=#FF8E00FF>Traffic(TC|Mvg|Prk|Smp|Phy|NPC) \n"
        + $"{TrafficCarCount} {TrafficCarMovingCount} {TrafficCarParkingCount} "
        + $"{TrafficCarSimpleCount} {TrafficCarPhysicsCount} {TrafficCarNpcCount} \n</color>";

    public string GetCsvHeader() => "TrafficCarCount;TrafficCarMovingCount;TrafficCarParkingCount;TrafficCarSimpleCount;TrafficCarPhysicsCount;TrafficCarNpcCount;";

    public string GetCsvValues() =>
        $"{TrafficCarCount};{TrafficCarMovingCount};{TrafficCarParkingCount};{TrafficCarSimpleCount};{TrafficCarPhysicsCount};{TrafficCarNpcCount};";
}
