namespace Ostrel.Zelkor.Mission;

/// <summary>How many cars have a mind, how many of them are tanks, and how many people sit in them.</summary>
public readonly record struct SmartCarDebugInfo(int SmartCarCount, int SmartTankCount, int SmartCarNpcCount) : IDebugInfo
{
    public override string ToString() => $"<color=#fada5eff>SmartCar(TC|Tank|Npc) \n{SmartCarCount} {SmartTankCount} {SmartCarNpcCount} \n</color>";
    public string GetCsvHeader() => "SmartCarCount;SmartTankCount;SmartCarNpcCount;";
    public string GetCsvValues() => $"{SmartCarCount};{SmartTankCount};{SmartCarNpcCount};";
}
