namespace Ostrel.Zelkor.Content;

/// <summary>The player's stats, and the levels that he can learn.</summary>
internal static class StatRecords
{
    private const int Levels = 5;

    /// <summary>How much more throttle a car needs to pull away twice as fast, on average over all cars.</summary>
    private const float Throttle = 2;

    /// <summary>
    /// How much of a stat each step brings. Five steps can be learnt, the others come from clothes. With "soonest", the first steps bring the most.
    /// </summary>
    private static readonly (float Step, float Share)[] evenly = [(0, 0), (5, 0.75f), (8, 1)],
        soonest = [(0, 0), (1, 0.25f), (2, 0.42f), (3, 0.55f), (4, 0.66f), (5, 0.75f), (8, 1)];

    private static readonly IReadOnlyList<SheetRow> rows = Sheet.Read("Stats");

    public static StatTypeDatabase Types => new()
    {
        entities = [.. rows.Select((row, at) => new StatTypeInfo
        {
            statName = row["id"],
            sortWeight = at,
            titleKey = row["id"],
            icon = Icons.Find(row["icon"]),
            whole = row["id"] == StatTypes.CarAcceleration ? Throttle : PlayerRig.CostLoweredBy(row["id"]),
            valueCurve = Way(row["shelf"] == "" || CountsFew(row["id"]) ? evenly : soonest, row.Number("start"), row.Number("full")),
        })],
    };

    public static StatSkillDatabase Skills => new() { entities = [.. rows.Where(row => row["shelf"] != "").SelectMany(LevelsOf)] };

    /// <summary>Whether the stat adds a few whole pieces, so that each step has to bring another one.</summary>
    private static bool CountsFew(string stat) => stat is StatTypes.MaxMedKits or StatTypes.MaxArmorKits or StatTypes.HeavyClip;

    private static Curve Way((float Step, float Share)[] way, float start, float full) =>
        Curve.Linear([.. way.Select(key => (key.Step, Maths.Lerp(start, full, key.Share)))]);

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

    /// <summary>The pose that the hero takes when the player looks at a stat.</summary>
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
