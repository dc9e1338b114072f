namespace Ostrel.Zelkor.Global;

/// <summary>Finds weapons that are worth offering: better than what the player carries.</summary>
public interface IOffersManager : IPostResolved
{
    /// <summary>Both lists belong to the manager and are made anew with every call.</summary>
    /// <param name="percentRate">The share of the player's money that may be spent.</param>
    void GetItems(out List<ShopItemInfo> availableList, out List<ShopItemInfo> needMoneyList, float percentRate);

    /// <summary>The best weapon for each slot.</summary>
    /// <param name="needToFillList">Whether to search again. Otherwise the last results are used.</param>
    void GetItems(out List<ShopItemInfo> itemsList, bool needToFillList, float currencyMultiplier);
}
