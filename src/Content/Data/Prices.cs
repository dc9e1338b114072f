namespace Ostrel.Zelkor.Content;

/// <summary>What all records of things to buy have in common: texts by their id, and a price.</summary>
internal static class Prices
{
    /// <summary>
    /// Price and level from the row's cells of that name; "60g" is a price in gems. The text of an id is its title, that of
    /// "id/About" its description.
    /// </summary>
    public static T Sold<T>(this T item, SheetRow row, ShopCategory shelf) where T : ShopItemInfo => item.Sold(row["price"], row.Whole("level"), shelf);

    /// <summary>The same for things that stand in no table. No price is 0.</summary>
    public static T Sold<T>(this T item, string price, int level, ShopCategory shelf) where T : ShopItemInfo
    {
        var isInGems = price.EndsWith('g');
        item.shopCategory = shelf;
        item.titleKey = item.GetName();
        item.descriptionKey = item.GetName() + "/About";
        item.currencyName = isInGems ? SelectiveStringTagsContainer.Gems : SelectiveStringTagsContainer.DefaultCurrency;
        item.currencyPrice = isInGems ? int.Parse(price[..^1]) : price == "" ? 0 : int.Parse(price);
        item.lvlRequier = level;
        return item;
    }
}
