namespace Ostrel.Zelkor.Global;

public interface IShopView : IView;

/// <summary>Sells things to the player.</summary>
public interface IShopUIController : IUIController
{
    void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected);
    void OnItemSelect(string itemName);

    /// <summary>Today's discounts as shares of the price; on wish only for what can still be bought.</summary>
    IReadOnlyDictionary<ShopItemInfo, float> GetDiscountedItems(bool onlyCanBuyMore);

    /// <summary>Empty while the weapon must not be changed.</summary>
    void SetWeaponInPlayerHand(string weaponName);
}
