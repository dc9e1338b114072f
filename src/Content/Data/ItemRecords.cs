/*
 * Builds the item database from the "Items" sheet, one entry per row. The row's id picks the
 * concrete type and the worn clothes, the shared cells are then filled in, and Sold adds shelf,
 * price, level and texts before the entry is returned. The sheet is read again whenever All is
 * asked for, so two callers get separate objects.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Things that the player uses up or wears on the back.</summary>
internal static class ItemRecords
{
    public static ItemDatabase All => new() { entities = [.. Sheet.Read("Items").Select(Item)] };

    private static ItemInfo Item(SheetRow row)
    {
        // An id without an arm becomes a plain ItemInfo. Its empty clothes name goes nowhere,
        // because only support items take the block that uses it.
        var (item, clothes) = row["id"] switch
        {
            UsableType.InfantryParachute => (Parachute(ParachuteControlType.Infantry, "Parachute/Open"), "Clothes/Parachutes/Infantry"),
            UsableType.ControllableParachute => (Parachute(ParachuteControlType.Controllable, "Parachute/Open"), "Clothes/Parachutes/Controlled"),
            UsableType.GliderParachute => (Parachute(ParachuteControlType.Glider, "Glider/Open", "Glider/Engine/Default"), "Clothes/Parachutes/Glider"),
            UsableType.Jetpack => (new JetpackSupportInfo { soundConfig = new("Jetpack/Engine") }, "Clothes/Parachutes/Jetpack"),
            _ => ((ItemInfo)new ItemInfo(), ""),
        };
        item.itemName = row["id"];
        item.icon = Icons.Find(row["icon"]);
        item.shopModel = ShownModel.Of(row["model"]);
        item.maxCount = row.Whole("max");
        item.maxCountStat = row["stat"] is "" ? StatTypes.None : row["stat"];
        if (item is SupportItemInfo support)
        {
            support.clothesName = clothes;
            support.itemsSlots = [SupportItemSlot.BackPack];
            // A row with "max" 1 gets an infinite count, while one with "max" 5 does not.
            support.infinityCount = support.maxCount == 1;
        }
        return item.Sold(row, item is SupportItemInfo ? ShopCategory.Parachute : ShopCategory.Items);
    }

    private static ParachuteSupportInfo Parachute(ParachuteControlType type, string opening, string engine = "") => new()
    {
        ParachuteType = type,
        animatorController = WornGear.Canopy,
        rotationOffset = 4,
        soundConfig = new(opening, "Parachute/AmbientWind", engine),
    };
}
