namespace Ostrel.Zelkor.Content;

/// <summary>Gives things their price and their texts.</summary>
internal static class Prices
{
    /// <summary>
    /// Takes price and level from the row's cells. "60g" means 60 gems. The title is the text for the thing's id, the description that for "id/About".
    /// </summary>
    public static T Sold<T>(this T item, SheetRow row, ShopCategory shelf) where T : ShopItemInfo => item.Sold(row["price"], row.Whole("level"), shelf);

    /// <summary>Does the same for things without a row.</summary>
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
