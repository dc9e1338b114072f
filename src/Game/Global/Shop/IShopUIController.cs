namespace Ostrel.Zelkor.Global;

/// <summary>Sells things to the player, equips what he owns, and has his vehicles brought to him.</summary>
public interface IShopUIController : IUIController
{
    /// <summary>
    /// Shows the items of a category. The list returns to its first item whenever the category changes, whatever <c>scrollAndRefreshSelected</c> says.
    /// </summary>
    void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected);
    void OnItemSelect(string itemName);

    /// <summary>Makes this item free until the method is called with another name or an empty one.</summary>
    void SetFreePrice(string itemName);

    /// <summary>
    /// Buys an item. If the player lacks money, nothing is bought. With <c>offerMoreCurrency</c> he can then exchange gems for the missing money.
    /// </summary>
    void OnBuyItem(ShopItemInfoView itemView, bool buyMaxCount, bool offerMoreCurrency);

    /// <summary>Buys one clip of ammunition or, with <c>buyMax</c>, as much as the player can still carry.</summary>
    void OnBuyAmmoForItem(ShopItemInfoView itemView, bool buyMax);

    /// <summary>Equips an item. If it is an ability, the player is asked which slot it shall have.</summary>
    void OnEquipItem(ShopItemInfoView itemView);
    void OnUnequipItem(ShopItemInfoView itemView);

    /// <summary>Has a vehicle brought to the player. Returns false if that is not possible now, or if he lacks the money for it.</summary>
    bool OnOrderItem(ShopItemInfoView itemView);
    void OnItemUpgradeButtonClick(ShopItemInfoView itemView);

    /// <summary>All equipped items, as they would be if the player equipped this one.</summary>
    List<ShopItemInfoView> GetEquipedItems(string itemIdForPreview);
    ShopItemInfo GetItemInfo(string name);

    /// <summary>Puts the ability into the slot that the player has chosen for it.</summary>
    void EquipAbilityInSlot(int slotIndex);

    /// <summary>Called by each mission that can deliver vehicles.</summary>
    void SetVehicleDeliveryManager(IVehicleDeliveryManager vehicleDeliveryManager);

    /// <summary>Called by each mission in which the player can become an archetype.</summary>
    void SetArchetypeRules(IArchetypeRulesManager archetypeRules);
    IEnumerable<ShopCategory> GetDiscountedCategory();

    /// <summary>Repeats the purchase for which money was short.</summary>
    void BuyItemAfterExchange(bool offerMoreCurrency);

    /// <summary>Today's discounts as shares of the price. With <c>onlyCanBuyMore</c>, items that the player cannot buy are left out.</summary>
    IReadOnlyDictionary<ShopItemInfo, float> GetDiscountedItems(bool onlyCanBuyMore);
    bool IsTutorialActive();

    /// <summary>Unlocks an item whose requirements are met.</summary>
    void OnUnlockItem(ShopItemInfoView itemView);
    void OnBuyMaxCount(ShopItemInfoView itemView);
    void OnBuyOneItemCount(ShopItemInfoView itemView);

    /// <summary>Tells the shop which weapon the player holds. Pass an empty name while he is not allowed to change weapons.</summary>
    void SetWeaponInPlayerHand(string weaponName);
}

/// <summary>The shop's screen. Its controller fills it.</summary>
public interface IShopView : IView
{
    void UpdateCategoryButtons(ShopCategory category);
    void UpdateItemList(List<ShopItemInfoView> items, bool scrollAndRefreshSelected);
    void UpdateItem(ShopItemInfoView item);

    /// <summary>Asks the player for a slot: one for active abilities if <c>forActiveAbility</c> is set, and otherwise one for passive abilities.</summary>
    void OpenAbilityEquipPanel(Dictionary<AbilityInfo, int> equippedAbilities, bool forActiveAbility);

    /// <summary>The categories for which the screen has a shelf.</summary>
    IReadOnlyList<ShopCategory> GetActiveCategories();
    void UpdateCategoryDiscounts(IEnumerable<ShopCategory> discountedCategories);
    void UpdateCategories();
}
