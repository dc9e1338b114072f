/*
 * Turns each row of the VoidZones sheet, which is read once, into one zone record, and tells other
 * code how long a zone lasts from the same rows.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Areas on the ground that hurt people.</summary>
internal static class VoidZoneRecords
{
    private static readonly IReadOnlyList<SheetRow> rows = Sheet.Read("VoidZones");

    public static VoidZoneDatabase All => new() { entities = [.. rows.Select(Zone)] };

    /// <summary>Seconds that such an area lasts.</summary>
    internal static float TimeOf(string zone) => rows.First(row => row["id"] == zone).Number("lasts");

    /// <summary>
    /// An empty effect or sound cell becomes the None value, and other text is taken over as it
    /// stands.
    /// </summary>
    private static VoidZoneInfo Zone(SheetRow row) => new()
    {
        voidZoneName = row["id"],
        damageType = row.Choice<DamageType>("harm"),
        lifeTime = row.Number("lasts"),
        ticPeriod = row.Number("every"),
        damagePerTic = row.Number("damage"),
        effectType = row["effect"] is "" ? VisualEffectType.None : row["effect"],
        soundType = row["sound"] is "" ? SoundType.None : row["sound"],
        effectsCount = row.Whole("flames"),
        effectsRadius = row.Number("radius"),
    };
}
