namespace Ostrel.Zelkor.Global;

/// <summary>Sells things to the player, equips what he owns, and has his vehicles brought to him.</summary>
public interface IShopUIController : IUIController
{
    /// <summary>Shows a shelf. The list rolls to its first item exactly when the shelf changes.</summary>
    void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected);
    void OnItemSelect(string itemName);

    /// <summary>Makes this item free until the method is called with another name or an empty one.</summary>
    void SetFreePrice(string itemName);

    /// <summary>Buys an item. If money is short, it may offer gems for it; then nothing is bought yet.</summary>
    void OnBuyItem(ShopItemInfoView itemView, bool buyMaxCount, bool offerMoreCurrency);

    /// <summary>Buys one clip, or as much ammunition as still fits.</summary>
    void OnBuyAmmoForItem(ShopItemInfoView itemView, bool buyMax);

    /// <summary>An ability first asks for its slot.</summary>
    void OnEquipItem(ShopItemInfoView itemView);
    void OnUnequipItem(ShopItemInfoView itemView);

    /// <summary>False if the vehicle is not on its way.</summary>
    bool OnOrderItem(ShopItemInfoView itemView);
    void OnItemUpgradeButtonClick(ShopItemInfoView itemView);

    /// <summary>Everything worn, as it would be with this item.</summary>
    List<ShopItemInfoView> GetEquipedItems(string itemIdForPreview);
    ShopItemInfo GetItemInfo(string name);

    /// <summary>Answers the question for the slot of an ability.</summary>
    void EquipAbilityInSlot(int slotIndex);

    /// <summary>Called by each mission that can deliver vehicles.</summary>
    void SetVehicleDeliveryManager(IVehicleDeliveryManager vehicleDeliveryManager);
    IEnumerable<ShopCategory> GetDiscountedCategory();

    /// <summary>Repeats the purchase for which money was short.</summary>
    void BuyItemAfterExchange(bool offerMoreCurrency);

    /// <summary>Today's discounts as shares of the price. If wanted, only those on items that can still be bought.</summary>
    IReadOnlyDictionary<ShopItemInfo, float> GetDiscountedItems(bool onlyCanBuyMore);
    bool IsTutorialActive();

    /// <summary>Unlocks an item whose requirements are met.</summary>
    void OnUnlockItem(ShopItemInfoView itemView);
    void OnBuyMaxCount(ShopItemInfoView itemView);
    void OnBuyOneItemCount(ShopItemInfoView itemView);

    /// <summary>Tells the shop which weapon is in the player's hand. The name is empty while he must not change it.</summary>
    void SetWeaponInPlayerHand(string weaponName);
}

/// <summary>The shop's screen. Its controller fills it.</summary>
public interface IShopView : IView
{
    void UpdateCategoryButtons(ShopCategory category);
    void UpdateItemList(List<ShopItemInfoView> items, bool scrollAndRefreshSelected);
    void UpdateItem(ShopItemInfoView item);

    /// <summary>Asks for a slot, of which only the active or only the passive ones can be chosen.</summary>
    void OpenAbilityEquipPanel(Dictionary<AbilityInfo, int> equippedAbilities, bool forActiveAbility);

    /// <summary>The shelves that the screen has.</summary>
    IReadOnlyList<ShopCategory> GetActiveCategories();
    void UpdateCategoryDiscounts(IEnumerable<ShopCategory> discountedCategories);
    void UpdateCategories();
}
