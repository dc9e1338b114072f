/*
 * Formats one set of character counts twice, as coloured text for reading and as CSV fields
 * separated by semicolons.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The number of characters in each state.</summary>
public readonly record struct NpcDebugInfo(int NpcCount, int NpcSmartCount, int NpcWaitCount, int NpcRagdollCount,
    int NpcAeroStatCount, int NpcSitInCarCount) : IDebugInfo
{
    public override string ToString() => "<color=#FF8E00FF>NPC(TN|Smrt|Wt|Rg|Arst|SitIn) \n"
        + $"{NpcCount} {NpcSmartCount} {NpcWaitCount} {NpcRagdollCount} {NpcAeroStatCount} {NpcSitInCarCount} \n</color>";

    /// <summary>
    /// The names stand in the same order as the values of GetCsvValues; change both together, or
    /// columns get wrong headings.
    /// </summary>
    public string GetCsvHeader() => "NpcCount;NpcSmartCount;NpcWaitCount;NpcRagdollCount;NpcAeroStatCount;NpcSitInCarCount;";
    public string GetCsvValues() => $"{NpcCount};{NpcSmartCount};{NpcWaitCount};{NpcRagdollCount};{NpcAeroStatCount};{NpcSitInCarCount};";
}
