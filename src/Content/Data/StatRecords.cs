namespace Ostrel.Zelkor.Content;

/// <summary>What the character can do, and the levels that can be learnt.</summary>
internal static class StatRecords
{
    private const int Levels = 5, Steps = 8;
    private const float ShareOfLevels = 0.75f;

    private static readonly IReadOnlyList<SheetRow> rows = Sheet.Read("Stats");

    public static StatTypeDatabase Types => new()
    {
        entities = [.. rows.Select((row, at) => new StatTypeInfo
        {
            statName = row["id"],
            sortWeight = at,
            titleKey = row["id"],
            icon = Icons.Find(row["icon"]),
            valueCurve = Way(row.Number("start"), row.Number("full")),
        })],
    };

    public static StatSkillDatabase Skills => new() { entities = [.. rows.Where(row => row["shelf"] != "").SelectMany(LevelsOf)] };

    /// <summary>Learning brings the larger part, and clothes the rest.</summary>
    private static Curve Way(float start, float full) => Curve.Linear((0, start), (Levels, Maths.Lerp(start, full, ShareOfLevels)), (Steps, full));

    private static IEnumerable<StatSkillInfo> LevelsOf(SheetRow row)
    {
        for (var level = 1; level <= Levels; level++)
            yield return new()
            {
                statSkillName = $"{row["id"]}/lvl{level}",
                statTypeName = row["id"],
                increaseArg = 1,
                statLvl = level,
                shopCategory = row.Choice<ShopCategory>("shelf"),
                titleKey = row["id"],
                descriptionKey = row["id"] + "/About",
                icon = Icons.Find(row["icon"]),
                shopPreviewAnim = PoseOf(row["icon"]),
                currencyName = SelectiveStringTagsContainer.SkillPoints,
                currencyPrice = row.Whole("price") * level,
            };
    }

    /// <summary>How the hero shows what he learns.</summary>
    private static string PoseOf(string icon) => icon switch
    {
        "runner" => "Stamina",
        "armour" or "vest" => "Defence",
        "fist" or "knife" => "Melee",
        "pistol" or "machine" => "Pistols",
        "rifle" or "shotgun" or "launcher" or "bolt" => "Rifle",
        "heart" => "Jacket",
        _ => "General",
    };
}
