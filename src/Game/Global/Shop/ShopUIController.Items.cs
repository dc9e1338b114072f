/*
 * Builds and refreshes the view that the shop shows for an item. The first request for a name
 * creates the view from the database record, fills in its texts, requirements, weapon bars and
 * limits, and caches it. Each request, cached or not, then updates the discount first and after it
 * ownership, counts, shortfall and comparisons, which rely on the currency that the discount step
 * sets. The same view object is changed in place until the shop closes and the cache is emptied,
 * so the comparison lists in it are cleared before they are refilled.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Works out what the shop shows of each item for this player.</summary>
public sealed partial class ShopUIController
{
    /// <summary>The delivery of a vehicle costs a tenth of its price, rounded up to a multiple of this.</summary>
    private const int OrderRoundingValue = 5;
    private const float OrderMultiplier = 0.1f;

    /// <summary>
    /// Clothes stats that have no entry here get no bar; CastShopInfoStats skips them.
    /// </summary>
    private static readonly Dictionary<string, ShopItemStatType> statsTypeMap = new()
    {
        [StatTypes.MaxHP] = ShopItemStatType.MaxHealth, [StatTypes.HPRegen] = ShopItemStatType.HealthRegen,
    };

    /// <summary>
    /// A stat type that is given a bar needs an entry here, as GetStatMaxValue throws for a missing
    /// key.
    /// </summary>
    private static readonly Dictionary<ShopItemStatType, float> statMaxValues = new()
    {
        [ShopItemStatType.Damage] = 100, [ShopItemStatType.ClipSize] = 40, [ShopItemStatType.FireRate] = 20,
        [ShopItemStatType.MaxHealth] = 100, [ShopItemStatType.HealthRegen] = 5,
    };

    private readonly Dictionary<string, ShopItemInfoView> itemViewsCache = [];
    /// <summary>
    /// Both lists are loaded at the first comparison and then kept, since they hold database
    /// records and not the player's state.
    /// </summary>
    private List<StatTypeInfo>? statTypes;
    private List<WeaponInfo>? weapons;

    /// <summary>The value at which a bar is full.</summary>
    public static float GetStatMaxValue(ShopItemStatType type) => statMaxValues[type];

    public List<ShopItemInfoView> GetEquipedItems(string itemIdForPreview)
    {
        var equipped = new List<IInfo>();
        slotsManager.GetAllEquippedItems(equipped, itemIdForPreview);
        return [.. equipped.Where(static info => info is ShopItemInfo && info.GetName() != "").Select(info => GetItemInfoView(info.GetName()))];
    }

    private ShopItemInfoView GetItemInfoView(string itemName)
    {
        if (itemViewsCache.TryGetValue(itemName, out var view))
        {
            // Discounts depend on how many the player owns, so even a cached view has its price
            // worked out again.
            RefreshDiscount(itemName, view, null);
        }
        else
        {
            var info = GetItemInfo(itemName);
            view = itemViewsCache[itemName] = new ShopItemInfoView
            {
                Name = info.GetName(),
                Category = info.ShopCategory,
                ItemType = info.GetShopItemType(),
                ShopPreviewAnim = info.ShopPreviewAnim is "" or "None" ? null : databaseManager.GetInfo<ShopPreviewAnimationInfo>(info.ShopPreviewAnim),
                LevelReq = info.LvlRequier,
                Icon = info.Icon,
                Caption = localisationManager.Translate(info.TitleKey),
                Descr = localisationManager.Translate(info.DescriptionKey),
                ShopModel = info.ShopModel,
            };
            RefreshDiscount(itemName, view, info);
            CastShopInfoStats(view, info);
        }
        RefreshItemInfoView(view);
        return view;
    }

    /// <summary>Fills in the values that stay the same until the shop closes. A record can be of several kinds.</summary>
    private void CastShopInfoStats(ShopItemInfoView view, ShopItemInfo info)
    {
        // Progress is read once, when the view is built, and stays as it was then until the cache
        // is emptied.
        foreach (var id in info.SpecialRequirements)
            view.Requirements.Add(CreateRequirementRepresentation(databaseManager.GetInfo<SpecialRequirement>(id)));

        // These checks are not exclusive: a RangeWeaponInfo is also a WeaponInfo, so a gun gets
        // its bars here and its ammunition data from CastGun.
        if (info is WeaponInfo weapon) RateWeapon(weapon, view.Stats);
        if (info is RangeWeaponInfo gun) CastGun(view, gun);
        if (info is ClothesInfo clothes)
            foreach (var (stat, modifier) in clothes.StatsUpgrade)
                if (statsTypeMap.TryGetValue(stat, out var type)) view.Stats[type] = (modifier, modifier);
        if (info is AbilityInfo) view.AbilityEqiup = true;
        if (info is ItemInfo item)
        {
            view.IsSupportItem = item is SupportItemInfo;
            view.IsAutoEquipped = !view.IsSupportItem;
            view.HasCount = item is not SupportItemInfo { IsInfinityItem: true };
            // The stat is a flat number of extra pieces, cut to a whole number: a limit of 5 with
            // a stat of 2.7 gives 7. For ammunition, CastGun treats the stat as a share instead.
            view.MaxCount = item.MaxCount + (IsStat(item.MaxCountStat) ? (int)statsManager.GetStatValue(item.MaxCountStat) : 0);
        }
        if (info is VehicleInfo vehicle)
        {
            (view.IsAutoEquipped, view.Orderable) = (true, true);
            view.Descr += " " + string.Format(localisationManager.Translate("Up to {0} km/h."), (int)vehicle.MinSpeedLimit);
        }
    }

    private void CastGun(ShopItemInfoView view, RangeWeaponInfo gun)
    {
        view.HasAmmo = gun is not LaserVisionWeaponInfo;
        (view.AmmoName, view.AmmoClipSize) = (gun.AmmoType, gun.CartridgeClipSize);
        // The stat is a share added to the base: 0.25 with 90 rounds gives 1.25 * 90 = 112.5,
        // which Round turns into 112.
        view.MaxAmmo = IsStat(gun.MaxAmmoStat) ? Round((1 + statsManager.GetStatValue(gun.MaxAmmoStat)) * gun.MaxAmmo) : gun.MaxAmmo;
        // A gun whose ammunition is not on the Ammo shelf stops here with an exception that names
        // both, since its ammunition price could not be shown.
        var ammo = itemsByCategory[ShopCategory.Ammo].Find(info => info is AmmoInfo && info.GetName() == gun.AmmoType)
            ?? throw new KeyNotFoundException($"\"{gun.GetName()}\" takes \"{gun.AmmoType}\", which the shop does not have.");
        (view.AmmoPrice, view.AmmoCurrencyName) = (ammo.CurrencyPrice, ammo.CurrencyName);
        // A consumable weapon is counted by its ammunition, so its limit is MaxAmmo, which must be
        // set by now. RefreshItemInfoView likewise reads its count under AmmoName.
        if (gun.IsConsumableWeapon)
            (view.IsAutoEquipped, view.HasCount, view.IsConsumableWeapon, view.MaxCount) = (false, true, true, view.MaxAmmo);
    }

    private void RateWeapon(WeaponInfo weapon, Dictionary<ShopItemStatType, (float Current, float Upgraded)> stats)
    {
        stats[ShopItemStatType.Damage] = WithSkill(weapon.Damage, weapon.DamageStat);
        if (weapon is not RangeWeaponInfo gun) return;
        stats[ShopItemStatType.FireRate] = WithSkill(gun.FireRate, gun.FireRateStat);
        // The clip's skill is worked out on 1 to get bare multipliers, and ClipSizeTimes turns
        // each of them into a clip size.
        var (now, full) = WithSkill(1, gun.CartridgeClipSizeStat);
        stats[ShopItemStatType.ClipSize] = (gun.ClipSizeTimes(now), gun.ClipSizeTimes(full));
    }

    /// <summary>
    /// Gives the value with the skill as it is now and with the skill at its maximum. Damage 50
    /// with a stat of 0.2 and a maximum of 0.5 gives 60 and 75. Without a stat both are the plain
    /// value.
    /// </summary>
    private (float Current, float Upgraded) WithSkill(float value, string stat) =>
        IsStat(stat) ? (value * (1 + statsManager.GetStatValue(stat)), value * (1 + statsManager.GetStatMaxValue(stat))) : (value, value);

    private (int Price, string Currency) PriceOfDelivery(VehicleInfo vehicle)
    {
        var raw = vehicle.CurrencyPrice * OrderMultiplier;
        var currency = vehicle.CurrencyName;
        // A price in gems is converted before the rounding, so the multiple of five holds for the
        // currency that is really paid.
        if (currency == SelectiveStringTagsContainer.Gems)
            (raw, currency) = (raw * exchangeUiController.GetExchangeValue(), SelectiveStringTagsContainer.DefaultCurrency);
        // A price of 1230 gives 123: 123 / 5 is 24, the remainder 3 adds one, and the result is
        // 125. The remainder is taken from the uncut float, so 120.5 also goes up to 125, while
        // exactly 120 stays.
        return (OrderRoundingValue * ((int)raw / OrderRoundingValue + (raw % OrderRoundingValue > 0 ? 1 : 0)), currency);
    }

    private RequirementRepresentation CreateRequirementRepresentation(SpecialRequirement requirement) => new(
        requirement.IsFulfilled(context), requirement.GetCurrentProgression(context), requirement.GetMaxProgression(context),
        requirement.GetShortDescription(context), requirement.GetFullDescription(context));

    private void RefreshItemInfoView(ShopItemInfoView view)
    {
        view.LevelCurrent = storageManager.Lvl;
        view.IsPurchased = storageManager.IsItemBought(view.Name);
        // This uses ownership as storage reports it, so it has to come before the counted items
        // below overwrite IsPurchased.
        view.IsUnlocked = view.IsPurchased || view.Requirements.Count == 0 || storageManager.IsItemUnlocked(view.Name);
        view.IsEquiped = view.IsAutoEquipped || slotsManager.IsItemEquipped(view.Name);
        view.IsModable = weaponModsManager.ItemIsModdable(view.Name);
        if (view.HasAmmo)
        {
            view.AmmoCount = storageManager.GetItemCount(view.AmmoName);
            view.AmmoInCartridge = storageManager.GetItemCount(storageManager.GetAmmoTypeCartridge(view.Name));
            view.AmmoToFull = Math.Max(view.MaxAmmo - view.AmmoCount, 0);
        }
        if (view.HasCount)
        {
            view.Count = storageManager.GetItemCount(view.IsConsumableWeapon ? view.AmmoName : view.Name);
            // For other counted items the flag is replaced. A support item that is not equipped
            // counts as purchased; otherwise the flag is set only at the limit, so 3 of 5 is false
            // and 5 of 5 is true. It needs IsEquiped and Count from above.
            if (!view.IsConsumableWeapon) view.IsPurchased = view.IsSupportItem && !view.IsEquiped || view.Count >= view.MaxCount;
        }
        (view.Gems, view.MoneyWithGems) = (storageManager.Gems, storageManager.Money + (long)storageManager.Gems * exchangeUiController.GetExchangeValue());
        view.ShortOf = Math.Max(0, view.UnitCost - storageManager.GetItemCount(view.CurrencyName));
        // This may replace ShortOf and sets the delivery currency, so it must run before the gems
        // are worked out.
        if (view.Orderable) RefreshDelivery(view);
        var currency = view is { IsPurchased: true, Orderable: true } ? view.OrderCurrencyName : view.CurrencyName;
        // Only a shortfall in the default currency can be covered with gems, rounded up to whole
        // ones: 250 short at 100 per gem gives 3.
        view.GemsForRest = currency == SelectiveStringTagsContainer.DefaultCurrency
            ? (int)Math.Ceiling((double)view.ShortOf / exchangeUiController.GetExchangeValue()) : 0;
        // Too few gems count as no offer at all, so zero means either that nothing is missing or
        // that gems cannot cover it.
        if (view.GemsForRest > view.Gems) view.GemsForRest = 0;
        if (view.ItemType is ShopItemType.Clothes or ShopItemType.Accessory or ShopItemType.Support) CompareStats(view);
        if (view.ItemType is ShopItemType.Weapon) CompareWeapons(view);
    }

    private void RefreshDelivery(ShopItemInfoView view)
    {
        view.Obstacle = ObstacleOf(view.Name);
        // The distance is updated only while the vehicle stands somewhere. Otherwise MetresAway
        // keeps its last value, so read it together with Obstacle.
        if (view.Obstacle is DeliveryObstacle.StandsNear or DeliveryObstacle.StandsFar) view.MetresAway = (int)vehicleDeliveryManager!.GetDistance(view.Name);
        (view.OrderPrice, view.OrderCurrencyName) = PriceOfDelivery(databaseManager.GetInfo<VehicleInfo>(view.Name));
        // For an owned vehicle the shortfall is that of the delivery, or zero if it cannot be
        // ordered. One not yet owned keeps the shortfall of its purchase.
        if (view.IsPurchased) view.ShortOf = view.CanOrder ? Math.Max(0, view.OrderPrice - storageManager.GetItemCount(view.OrderCurrencyName)) : 0;
    }

    private void CompareWeapons(ShopItemInfoView view)
    {
        // With no other weapon equipped in the same slot, Carried stays empty and Replaced blank,
        // which clears what an earlier refresh left in the cached view.
        view.Carried.Clear();
        view.Replaced = "";
        var slot = databaseManager.GetInfo<WeaponInfo>(view.Name).WeaponSlot;
        foreach (var weapon in weapons ??= databaseManager.GetAllInfoByType<WeaponInfo>())
        {
            if (weapon.WeaponSlot != slot || weapon.GetName() == view.Name || !slotsManager.IsItemEquipped(weapon.GetName())) continue;
            view.Replaced = localisationManager.Translate(weapon.TitleKey);
            var stats = new Dictionary<ShopItemStatType, (float Current, float Upgraded)>();
            RateWeapon(weapon, stats);
            foreach (var (type, (current, _)) in stats) view.Carried[type] = current;
        }
    }

    /// <summary>Compares the player's stats with those that he would have with the item, which may take the place of several others.</summary>
    private void CompareStats(ShopItemInfoView view)
    {
        view.Changes.Clear();
        var worn = new List<IInfo>();
        slotsManager.GetAllEquippedItems(worn, view.Name);
        // A support item has no stat modifiers of its own here; its effect comes from the clothes
        // record that it names.
        if (databaseManager.GetInfo<IInfo>(view.Name) is SupportItemInfo support) worn.Add(databaseManager.GetInfo<ClothesInfo>(support.GetClothName()));
        foreach (var stat in statTypes ??= databaseManager.GetAllInfoByType<StatTypeInfo>())
        {
            // Modifiers are steps along the stat's curve and not amounts. With a minimum of 0 and
            // modifiers of 2 and 1, the value is taken from the curve at 3.
            var steps = stat.GetMinArg();
            foreach (var item in worn)
            {
                if (item is ClothesInfo clothes)
                    foreach (var (name, modifier) in clothes.StatsUpgrade)
                        if (name == stat.StatName) steps += modifier;
                if (item is StatSkillInfo skill && skill.StatTypeName == stat.StatName) steps += skill.IncreaseArg;
            }
            var (before, after) = (statsManager.GetStatValue(stat.StatName), stat.ValueCurve[steps]);
            // Both values are floats reached in different ways, so tiny differences do not count
            // as a change.
            if (MathF.Abs(after - before) <= 0.001f) continue;
            // Some stats are costs. They get better when they fall.
            var grows = stat.ValueCurve.Last.Value > stat.ValueCurve.First.Value;
            // A change is better when it goes the way the curve goes. On a curve falling from 10
            // to 5, a step from 8 to 6 gives false == false, which is true.
            view.Changes.Add(new(stat.Icon, localisationManager.Translate(stat.TitleKey),
                before / stat.Whole, after / stat.Whole, IsBetter: after > before == grows));
        }
    }

    private void RefreshDiscount(string itemName, ShopItemInfoView view, ShopItemInfo? info)
    {
        info ??= GetItemInfo(itemName);
        (view.CurrencyName, view.Price) = (info.CurrencyName, info.CurrencyPrice);
        // The item set by SetFreePrice comes before the day's discounts and gets a share of 1,
        // hence a price of 0. A daily discount lapses once the player can buy no more of the item.
        view.Discount = itemName == specialDiscountItem ? 1 : discountItems.TryGetValue(info, out var share) && CanBuyMore(info) ? share : 0;
        view.DiscountPrice = KeepLeadingDigits((int)(view.Price * (1 - view.Discount)));
    }

    /// <summary>Prices look better without odd ends: 12345 becomes 12300.</summary>
    private static int KeepLeadingDigits(int price)
    {
        var unit = 1;
        // The unit grows until three digits are left: 12345 goes to 1234 and 123, so the unit is
        // 100 and 45 is cut off. Prices below 1000 stay as they are.
        for (var rest = price; rest >= 1000; rest /= 10) unit *= 10;
        return price - price % unit;
    }

    /// <summary>
    /// The first piece can be bought whatever the kind of item. Further ones are for ItemInfo below
    /// its MaxCount only, so a second copy of a weapon is refused. A null record gives false.
    /// </summary>
    private bool CanBuyMore(ShopItemInfo? info) => info is not null
        && (storageManager.GetItemCount(info.GetName()) is var owned && owned == 0 || info is ItemInfo item && owned < item.MaxCount);

    private static bool IsStat(string stat) => stat is not ("" or StatTypes.None);
    private static int Round(float value) => (int)MathF.Round(value);
}
