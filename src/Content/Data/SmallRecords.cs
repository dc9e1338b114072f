/*
 * Gathers the small databases that need little code each. Currencies and status effects are
 * written out here, while buffs, vehicle colours and collections come from sheets, and Sold prices
 * the buffs and colours. The "Collections" sheet feeds three members: the start of a row's id
 * decides whether it is a collection or a set, and the row "Everything" holds the final reward.
 * All three take their rewards through Reward.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Money, boosts, paint, collections and the lasting effects of hits.</summary>
internal static class SmallRecords
{
    public static CurrencyDatabase Currencies => new()
    {
        entities = [Currency("Currency/Money", "cash"), Currency("Currency/Gems", "pearl"), Currency("Currency/SkillPoints", "rank")],
    };

    public static BuffDatabase Buffs => new()
    {
        entities = [.. Sheet.Read("Buffs").Select(row =>
            new BuffInfo { buffName = row["id"], icon = Icons.Find(row["icon"]), duration = row.Number("seconds") }.Sold(row, ShopCategory.Buff))],
    };

    public static VehicleColorsDatabase VehicleColours => new()
    {
        entities = [.. Sheet.Read("Colours").Select(row =>
            new VehicleColorsInfo { vehicleColorsName = row["id"], icon = Icons.Find("car"), palette = new(row.Colour("main"), row.Colour("second")) }
                .Sold(row, ShopCategory.VehicleColors))],
    };

    /// <summary>
    /// The slash matters in this test: without it, rows that begin with "CollectionSet/" would be
    /// taken for collections too.
    /// </summary>
    public static CollectionDatabase Collections =>
        new() { entities = [.. CollectionRows.Where(static row => row["id"].StartsWith("Collection/")).Select(Collection)] };

    /// <summary>
    /// Every set lists the same names, those of all collections with pieces. Collections without a
    /// count of pieces are left out by OfType. The list is made from Collections again for each
    /// set.
    /// </summary>
    public static CollectionSetDatabase CollectionSets => new()
    {
        entities = [.. CollectionRows.Where(IsSet).Select(row => new CollectionSetInfo
        {
            collectionSetName = row["id"],
            collectionSetNames = [.. Collections.entities.OfType<DroppableCollectionInfo>().Select(collection => collection.GetName())],
            collectionRewardContainer = Reward(row),
        })],
    };

    /// <summary>The reward for finding all pieces of all collections.</summary>
    public static CollectionRewardContainer EveryPiece => Reward(CollectionRows.First(static row => row["id"] == "Everything"));

    public static StatusEffectDataBase StatusEffects => new()
    {
        entities =
        [
            new BurningStatusEffectInfo
            {
                // By these numbers the fire has 5 / 0.5 = 10 tics of 6 damage, about 60 in total.
                // Changing the time between tics changes that total as well.
                statusEffectName = StatusEffectType.Flame, burningVXF = "Damaged/NPC/Flame", durationTime = 5, damagePerTic = 6, ticDeltaTime = 0.5f,
                npcFireAnimatorController = Afflictions.Burning,
            },
            new FreezeStatusEffectInfo
            {
                statusEffectName = StatusEffectType.Freeze, durationTime = 5, applyToChildsIds = true, freezeCurve = Curve.Linear((0, 0), (1, 1)),
            },
            new DanceStatusEffectInfo
            {
                statusEffectName = StatusEffectType.Dance, durationTime = 8, ticDeltaTime = 0.5f, hopSpeed = 2.3f,
                npcDanceAnimatorControllers = Afflictions.Dances,
            },
            new TelekineticStatusEffectInfo { statusEffectName = StatusEffectType.Telekinetic, durationTime = 2, ticDeltaTime = 0.5f },
        ],
    };

    /// <summary>
    /// Each use reads the sheet afresh, so the rows are not shared between the members that filter
    /// them.
    /// </summary>
    private static IReadOnlyList<SheetRow> CollectionRows => Sheet.Read("Collections");

    private static bool IsSet(SheetRow row) => row["id"].StartsWith("CollectionSet/");

    private static CollectionInfo Collection(SheetRow row)
    {
        // The cell "pieces" chooses the class, and with it whether the sets above include this
        // collection. A 0 in the cell still makes a droppable one; only an empty cell makes the
        // plain kind.
        var collection = row["pieces"] is "" ? new CollectionInfo() : new DroppableCollectionInfo { collectionCount = row.Whole("pieces") };
        collection.collectionName = collection.titleKey = row["id"];
        collection.icon = Icons.Find(row["icon"]);
        collection.rewardContainer = Reward(row);
        // The list is only set when the cell has text, so a collection that opens nothing keeps
        // the default of its class.
        if (row["opens"] is not "" and var key) collection.opens = [key];
        return collection;
    }

    /// <summary>
    /// The result has exactly one reward entry, even when the cells are empty; its name is then ""
    /// and its count 0.
    /// </summary>
    private static CollectionRewardContainer Reward(SheetRow row) => new()
    {
        rewardExp = row.Whole("experience"),
        rewards = [new() { RewardName = row["reward"], Count = row.Whole("count") }],
    };

    /// <summary>
    /// One icon serves both as the currency's own and as the one for rewards, and the name doubles
    /// as the key of the title.
    /// </summary>
    private static CurrencyInfo Currency(string name, string icon) => new()
    {
        currencyName = name, titleKey = name, icon = Icons.Find(icon), rewardIcon = Icons.Find(icon),
    };
}
