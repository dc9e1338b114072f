/*
 * Carries out what the shop's buttons ask for: buying, equipping, unlocking, ordering vehicles,
 * and turning gems into missing money. Each payment goes through SpentCurrency, and goods are
 * handed over only after it succeeds. If it fails, GetMoreCurrency can note the purchase and open
 * the exchange, and BuyItemAfterExchange later repeats what was noted. Views hold numbers from the
 * time they were filled, so they are refreshed before a price is taken from them whenever the
 * stock has just changed.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>What the buttons of an item do.</summary>
public sealed partial class ShopUIController
{
    private enum BuyType { BuyItem = 0, BuyAmmo = 1, OrderDelivery = 2, BuyMaxAmmo = 3, BuyMaxItem = 4 }

    /// <summary>Real seconds in which a second press is still taken for the purchase.</summary>
    internal const float SecondPressTime = 1.5f;

    /// <summary>The number of slots for abilities with a key, and also of those for abilities without one.</summary>
    private const int SlotsOfAKind = 3;

    /// <summary>
    /// One dictionary, emptied and filled anew each time the slot panel opens. The view receives
    /// this same object.
    /// </summary>
    private readonly Dictionary<AbilityInfo, int> equippedAbilities = [];
    /// <summary>
    /// Negative infinity makes the time since the last purchase endless, so OnUnequipItem is not
    /// held up before anything was bought.
    /// </summary>
    private float boughtTime = float.NegativeInfinity;
    /// <summary>
    /// The ability whose slot is being asked for. OnEquipItem sets it, so that the answer in
    /// EquipAbilityInSlot needs only a slot number.
    /// </summary>
    private AbilityInfo? abilityForEquip;
    private IVehicleDeliveryManager? vehicleDeliveryManager;
    private IArchetypeRulesManager? archetypeRules;

    /// <summary>The purchase for which money was short.</summary>
    private BuyType buyTypeForExchange;
    /// <summary>
    /// Set by GetMoreCurrency together with the type, and emptied when the purchase is repeated.
    /// </summary>
    private ShopItemInfoView? itemViewForExchange;

    public void SetVehicleDeliveryManager(IVehicleDeliveryManager vehicleDeliveryManager) => this.vehicleDeliveryManager = vehicleDeliveryManager;
    public void SetArchetypeRules(IArchetypeRulesManager archetypeRules) => this.archetypeRules = archetypeRules;

    public void OnBuyItem(ShopItemInfoView itemView, bool buyMaxCount, bool offerMoreCurrency) => TryBuyItem(itemView, buyMaxCount, offerMoreCurrency);

    /// <summary>
    /// Amount and cost both come from the view, so callers that have just changed the stock refresh
    /// it first. With room for 45 rounds at 2 each, the largest purchase takes 90.
    /// </summary>
    public void OnBuyAmmoForItem(ShopItemInfoView itemView, bool buyMax)
    {
        var amount = buyMax ? itemView.AmmoToFull : itemView.AmmoClipSize;
        // Leaves before any money moves or any sound plays.
        if (amount <= 0) return;
        var cost = buyMax ? itemView.AmmoMaxCost : itemView.AmmoClipCost;
        if (!SpentCurrency(itemView.AmmoCurrencyName, cost))
        {
            GetMoreCurrency(itemView.AmmoCurrencyName, cost, buyMax ? BuyType.BuyMaxAmmo : BuyType.BuyAmmo, itemView);
            return;
        }
        storageManager.ChangeItemCount(itemView.AmmoName, amount, false);
        RefreshList();
        ShowAgain(itemView);
        // Counts purchases and not rounds, so a full load also adds 1.
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.BuyAmmo, 1);
    }

    /// <summary>
    /// An owned weapon that is its own ammunition no longer passes CanBeBought, so more of it has
    /// to be bought as ammunition. Ownership is asked of the storage, not of the view.
    /// </summary>
    public void OnBuyMaxCount(ShopItemInfoView itemView)
    {
        // A new weapon comes with as much ammunition as fits.
        if (!itemView.IsConsumableWeapon || !storageManager.IsItemBought(itemView.Name)) TryBuyItem(itemView, true, true);
        else BuyForWeapon(itemView, buyMax: true);
    }

    /// <summary>
    /// Makes the same choice as OnBuyMaxCount, but for one piece or one clip.
    /// </summary>
    public void OnBuyOneItemCount(ShopItemInfoView itemView)
    {
        if (!itemView.IsConsumableWeapon || !storageManager.IsItemBought(itemView.Name)) TryBuyItem(itemView, false, true);
        else BuyForWeapon(itemView, buyMax: false);
    }

    public void OnEquipItem(ShopItemInfoView itemView)
    {
        if (IsRefused(itemView)) return;
        if (!itemView.AbilityEqiup)
        {
            // Still needed after PutOn: for a jetpack whose ability is owned but has no slot, the
            // method calls itself with the ability and so asks for a slot.
            var gear = GetItemInfo(itemView.Name);
            slotsManager.PutOn(gear, storageManager);
            RefreshList();
            ShowAgain(itemView);
            // All keys are taken. The player chooses which one shall fly.
            if (gear is JetpackSupportInfo && storageManager.IsItemBought(AbilityNames.JetpackAbility)
                && !slotsManager.IsItemEquipped(AbilityNames.JetpackAbility))
                OnEquipItem(GetItemInfoView(AbilityNames.JetpackAbility));
        }
        else if (databaseManager.TryGetInfo<AbilityInfo>(itemView.Name, out abilityForEquip))
        {
            // If the player closes the question without an answer, the ability still gets a free slot. In a lesson he is told to choose one.
            if (!slotsManager.IsItemEquipped(itemView.Name) && HasFreeSlot(abilityForEquip) && !IsTutorialActive())
            {
                slotsManager.EquipItem(itemView.Name);
                RefreshList();
                ShowAgain(itemView);
            }
            // Comes last, so that the panel already shows the slot given just above.
            OpenAbilityEquipPanelForAbility(abilityForEquip);
        }
    }

    /// <summary>
    /// After a purchase at second 10, a press at 11 is ignored and one at 11.5 takes the item off.
    /// </summary>
    public void OnUnequipItem(ShopItemInfoView itemView)
    {
        // The second press of an impatient hand still means the purchase.
        if (Time.UnscaledNow - boughtTime < SecondPressTime || IsRefused(itemView)) return;
        slotsManager.UnequipItem(itemView.Name);
        RefreshList();
        ShowAgain(itemView);
    }

    public void EquipAbilityInSlot(int slotIndex)
    {
        // Without an earlier question there is no ability to place, and the call does nothing.
        if (abilityForEquip is not { } ability) return;
        slotsManager.EquipAbilityInSlot(ability.GetName(), slotIndex);
        RefreshList();
        shopView.UpdateItem(GetItemInfoView(ability.GetName()));
        // Opens the panel again with the new distribution, so the player can go on choosing.
        OpenAbilityEquipPanelForAbility(ability);
    }

    /// <summary>
    /// True only if the delivery is paid and ordered. An offered exchange also returns false, even
    /// though the order may follow through BuyItemAfterExchange.
    /// </summary>
    public bool OnOrderItem(ShopItemInfoView itemView)
    {
        // Asks anew instead of reading the view's Obstacle, since the vehicle or the player may
        // have moved since it was filled.
        if (ObstacleOf(itemView.Name) != DeliveryObstacle.None) return false;
        if (OrderItem(itemView)) return true;
        GetMoreCurrency(itemView.OrderCurrencyName, itemView.OrderPrice, BuyType.OrderDelivery, itemView);
        return false;
    }

    public void OnUnlockItem(ShopItemInfoView itemView)
    {
        if (!itemView.MeetsRequirements) return;
        storageManager.UnlockItem(itemView.Name);
        shopView.UpdateCategories();
        RefreshList();
        ShowAgain(itemView);
    }

    public void OnItemUpgradeButtonClick(ShopItemInfoView itemView) => weaponModsView.Open(itemView.Name);

    /// <summary>
    /// The flag reaches only purchases of items. Ammunition offers an exchange by itself if money
    /// is short again, and a delivery does not offer a second one.
    /// </summary>
    public void BuyItemAfterExchange(bool offerMoreCurrency)
    {
        if (itemViewForExchange is not { } itemView) return;
        // Emptied before the repeat, because a repeat that fails can note itself here again;
        // emptying it afterwards would lose that note.
        itemViewForExchange = null;
        switch (buyTypeForExchange)
        {
            case BuyType.BuyItem: TryBuyItem(itemView, false, offerMoreCurrency); break;
            case BuyType.BuyMaxItem: TryBuyItem(itemView, true, offerMoreCurrency); break;
            case BuyType.BuyAmmo: OnBuyAmmoForItem(itemView, false); break;
            case BuyType.BuyMaxAmmo: OnBuyAmmoForItem(itemView, true); break;
            // Something may have come in the way while the exchange was open. Then nothing is
            // ordered and nothing is paid.
            case BuyType.OrderDelivery when ObstacleOf(itemView.Name) == DeliveryObstacle.None: OrderItem(itemView); break;
        }
    }

    /// <summary>A second press on the same button, before the screen has changed, finds nothing left to buy.</summary>
    private bool TryBuyItem(ShopItemInfoView itemView, bool buyMaxCount, bool offerMoreCurrency)
    {
        // Brings the view up to date before anything is decided, so the checks and the cost below
        // use the present stock.
        RefreshItemInfoView(itemView);
        var buyMax = buyMaxCount && itemView.HasCount;
        if (!itemView.CanBeBought) return false;
        // With 2 of 5 pieces at 100 each, buying all costs 300 and buying one costs 100.
        var cost = buyMax ? itemView.MaxCountCost : itemView.UnitCost;
        // The first purchase of a weapon that is used up is a single one.
        if (itemView.IsConsumableWeapon) cost = itemView.UnitCost;
        if (!SpentCurrency(itemView.CurrencyName, cost))
        {
            if (offerMoreCurrency) GetMoreCurrency(itemView.CurrencyName, cost, buyMax ? BuyType.BuyMaxItem : BuyType.BuyItem, itemView);
            return false;
        }
        boughtTime = Time.UnscaledNow;
        itemView.IsUsedAtOnce = false;
        // Taken before HandOver changes the stock. Only the Items category reports several pieces;
        // a purchase elsewhere counts as one.
        var bought = buyMax && itemView.Category == ShopCategory.Items ? itemView.MissingCount : 1;
        HandOver(itemView, buyMax);
        shopView.UpdateCategories();
        if (!IsBuiltList) shopView.UpdateItemList(ViewsOf(currentCategory), false);
        ShowAgain(itemView);
        if (StatisticOf(itemView.Category) is { } type) gameStatisticsManager.SendSimpleEvent(type, bought);
        if (!IsBuiltList) return true;
        OnCategorySelect(currentCategory, false);
        // Selected after the category is opened again, so that the panel ends on the item just
        // bought.
        OnItemSelect(itemView.Name);
        return true;
    }

    /// <summary>
    /// The price of the item is already paid when this runs. A single thing, a weapon that is its
    /// own ammunition and a countable thing are each stored in their own way.
    /// </summary>
    private void HandOver(ShopItemInfoView itemView, bool buyMax)
    {
        if (!itemView.HasCount)
        {
            storageManager.SetItemCount(itemView.Name, 1, false);
            // Nothing to load or to put into a slot.
            if (itemView.IsAutoEquipped) return;
            SetFullWeaponCartridgeOnBuy(itemView);
            OnEquipItem(itemView);
        }
        else if (itemView.IsConsumableWeapon)
        {
            storageManager.ChangeItemCount(itemView.AmmoName, itemView.AmmoClipSize, false);
            storageManager.SetItemCount(itemView.Name, 1, false);
            OnEquipItem(itemView);
            // The clip just given has to be counted. With room for 10 and clips of 2, only 8
            // remain to be bought; without the refresh it would be 10.
            RefreshItemInfoView(itemView);
            // Pays for the rest by itself, which is why TryBuyItem charges only the unit cost for
            // such a weapon.
            if (buyMax) OnBuyAmmoForItem(itemView, true);
        }
        else
        {
            // Uses the same MissingCount as the cost did, so the pieces handed over match those
            // paid for.
            storageManager.ChangeItemCount(itemView.Name, buyMax ? itemView.MissingCount : 1, false);
            // A thing for the back is put on at once, like bought clothes and guns.
            if (itemView is { IsSupportItem: true, IsEquiped: false }) OnEquipItem(itemView);
        }
    }

    /// <summary>
    /// Without a living manager the answer is NoKerb, so nothing can be ordered where no mission
    /// delivers vehicles.
    /// </summary>
    private DeliveryObstacle ObstacleOf(string vehicleName) =>
        vehicleDeliveryManager.IsAlive ? vehicleDeliveryManager.GetObstacle(vehicleName) : DeliveryObstacle.NoKerb;

    /// <summary>
    /// Concerns archetypes only, and only while a mission's rules are alive. It also shows the
    /// message, so a caller just has to stop on true.
    /// </summary>
    private bool IsRefused(ShopItemInfoView itemView)
    {
        if (itemView.Category != ShopCategory.Archetypes || !archetypeRules.IsAlive || archetypeRules.AllowedChange()) return false;
        messageView.OpenWithMessage(IArchetypeRulesManager.NotInTheAirKey);
        return true;
    }

    private void BuyForWeapon(ShopItemInfoView itemView, bool buyMax)
    {
        if (!slotsManager.IsItemEquipped(itemView.Name)) OnEquipItem(itemView);
        // Equipping may have changed the numbers from which the purchase takes amount and cost.
        RefreshItemInfoView(itemView);
        OnBuyAmmoForItem(itemView, buyMax);
    }

    private void SetFullWeaponCartridgeOnBuy(ShopItemInfoView itemView)
    {
        if (!itemView.HasAmmo || !databaseManager.TryGetInfo<RangeWeaponInfo>(itemView.Name, out var weapon)) return;
        // Loads the weapon without taking anything from the ammunition that the player carries.
        weapon.CartridgeAmmo = weapon.CartridgeClipSize;
    }

    /// <summary>
    /// Call this only after ObstacleOf has returned None, which proves that the manager is there.
    /// The money is taken before the order is placed.
    /// </summary>
    private bool OrderItem(ShopItemInfoView itemView)
    {
        if (!SpentCurrency(itemView.OrderCurrencyName, itemView.OrderPrice)) return false;
        vehicleDeliveryManager!.OrderVehicle(itemView.Name);
        ShowAgain(itemView);
        canvasManager.OpenSceneView();
        return true;
    }

    /// <summary>
    /// Abilities with and without a key are counted apart: three active ones leave no active slot,
    /// but do not touch the passive ones.
    /// </summary>
    private bool HasFreeSlot(AbilityInfo ability) =>
        databaseManager.GetAllInfoByType<AbilityInfo>()
        .Count(one => one.IsActiveAbility == ability.IsActiveAbility && slotsManager.IsItemEquipped(one.GetName())) < SlotsOfAKind;

    private void OpenAbilityEquipPanelForAbility(AbilityInfo ability)
    {
        equippedAbilities.Clear();
        slotsManager.GetAllEqippedAbilities(equippedAbilities);
        shopView.OpenAbilityEquipPanel(equippedAbilities, ability.IsActiveAbility);
    }

    /// <summary>
    /// Plays the sound for either outcome and changes the balance only if it covers the value.
    /// Having exactly the price is enough and leaves 0.
    /// </summary>
    private bool SpentCurrency(string currency, int value)
    {
        var owned = storageManager.GetItemCount(currency);
        soundManager.PlayOneShotUI(owned < value ? "UI/Refusal" : "UI/Purchase");
        if (owned < value) return false;
        storageManager.SetItemCount(currency, owned - value, false);
        return true;
    }

    /// <summary>Offers to turn gems into the missing money. Missing gems cannot be exchanged for anything.</summary>
    private void GetMoreCurrency(string currency, int price, BuyType buyType, ShopItemInfoView itemView)
    {
        (itemViewForExchange, buyTypeForExchange) = (itemView, buyType);
        if (currency != SelectiveStringTagsContainer.DefaultCurrency) return;
        // Rounded up, because fewer gems would not cover the gap: with a price of 1000, money of
        // 750 and a rate of 100, 2.5 becomes 3.
        var gemsNeeded = (int)Math.Ceiling((price - (double)storageManager.Money) / exchangeUiController.GetExchangeValue());
        // The exchange stays shut if no money is missing or if the player has too few gems for the
        // whole gap.
        if (gemsNeeded >= 1 && storageManager.Gems >= gemsNeeded) exchangeView.Open(gemsNeeded, true);
    }

    private void ShowAgain(ShopItemInfoView itemView) => shopView.UpdateItem(GetItemInfoView(itemView.Name));

    /// <summary>
    /// Categories that are not listed, such as archetypes, give null, and TryBuyItem then reports
    /// nothing.
    /// </summary>
    internal static GameStatisticsType? StatisticOf(ShopCategory category) => category switch
    {
        ShopCategory.Body or ShopCategory.Head or ShopCategory.Legs or ShopCategory.Shoes or ShopCategory.Accessory => GameStatisticsType.BuyClothes,
        ShopCategory.Items => GameStatisticsType.BuyConsumables,
        ShopCategory.Melee or ShopCategory.Pistols or ShopCategory.SubMachineGun or ShopCategory.MachineGun or ShopCategory.Rifle
            or ShopCategory.ShotGun or ShopCategory.Launcher => GameStatisticsType.BuyWeapon,
        ShopCategory.SaleableVehicle => GameStatisticsType.BuyVehicles,
        ShopCategory.Abilities => GameStatisticsType.BuyAbilities,
        _ => null,
    };
}
