/*
 * Keeps the count of each thing, money included, in one dictionary by content id. Changes of a
 * count, whether from the currency properties, rewards or default equipment, end in Set, which
 * stores the number, saves, raises the event and reports, in this order. Unlocked ids are a
 * separate list with a save key of its own. PostResolved loads both before it grants default
 * things, since the loaded counts decide what is granted.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPreferenceManager), typeof(ISlotsManager))]
public sealed class StorageManager : Announcer<StorageEvent, StorageEventParametrs>, IStorageManager, IPostResolved
{
    /// <summary>
    /// Keeps the clip's count apart from the weapon's own, which stands in the same dictionary
    /// under the bare name.
    /// </summary>
    private const string CartridgeAmmoPrefix = "CartridgedAmmo:";

    /// <summary>
    /// Earned is reported when a count rises, Spent when it falls; null means that this direction
    /// is not reported. Using 3 small medkits sends HealUsed with 3, while getting them sends
    /// nothing.
    /// </summary>
    private static readonly Dictionary<string, (TrackingId? Earned, TrackingId? Spent)> itemsTrackingIds = new()
    {
        [SelectiveStringTagsContainer.DefaultCurrency] = (TrackingId.MoneyEarned, TrackingId.MoneySpent),
        [SelectiveStringTagsContainer.Gems] = (TrackingId.GemsEarned, TrackingId.GemsSpent),
        [SelectiveStringTagsContainer.SkillPoints] = (null, TrackingId.SpSpent),
        [SelectiveStringTagsContainer.Level] = (TrackingId.LvlEarned, null),
        [UsableType.SmallMedkit] = (null, TrackingId.HealUsed),
        [UsableType.Armor] = (null, TrackingId.ArmorUsed),
        [UsableType.RepairKit] = (null, TrackingId.RepairKitUsed),
    };

    /// <summary>What the player gets at the first start, or when a later release adds it.</summary>
    internal DefaultEquip[] defaultEquips = [];

    /// <summary>
    /// An entry stays when its count falls to 0, so a key alone does not mean that the thing is
    /// owned.
    /// </summary>
    private Dictionary<string, ProtectedInt> boughtItems = [];
    private List<string> unlockedItems = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    public int Money
    {
        get => GetItemCount(SelectiveStringTagsContainer.DefaultCurrency);
        set => SetItemCount(SelectiveStringTagsContainer.DefaultCurrency, value, false);
    }

    public int Gems
    {
        get => GetItemCount(SelectiveStringTagsContainer.Gems);
        set => SetItemCount(SelectiveStringTagsContainer.Gems, value, false);
    }

    public int Lvl
    {
        get => GetItemCount(SelectiveStringTagsContainer.Level);
        set => SetItemCount(SelectiveStringTagsContainer.Level, value, false);
    }

    public int SkillPoints
    {
        get => GetItemCount(SelectiveStringTagsContainer.SkillPoints);
        set => SetItemCount(SelectiveStringTagsContainer.SkillPoints, value, false);
    }

    public void PostResolved()
    {
        // A saved value of another type is ignored, like a damaged save.
        boughtItems = preferenceManager.LoadValue<object?>(StorageKeysContainer.BoughtItems, null) as Dictionary<string, ProtectedInt> ?? [];
        // Loaded counts get the same key as those that Set creates, before Grant or a getter
        // touches them.
        foreach (var count in boughtItems.Values) count.SetKey(SavedNumbers.Key);

        if (preferenceManager.LoadValue<object?>(StorageKeysContainer.UnlockedItems, null) is List<string> unlocked) unlockedItems = unlocked;
        else preferenceManager.SaveValue(StorageKeysContainer.UnlockedItems, unlockedItems);

        // Tests for the entry, not for the count: a default thing that was used up to 0 is not
        // given again.
        foreach (var equip in defaultEquips)
            if (!boughtItems.ContainsKey(equip.Name)) Grant(equip);
    }

    public bool IsItemBought(string itemID) => GetItemCount(itemID) > 0;
    public bool IsItemUnlocked(string itemID) => unlockedItems.Contains(itemID);

    public void UnlockItem(string itemID)
    {
        if (IsItemUnlocked(itemID)) return;
        unlockedItems.Add(itemID);
        preferenceManager.SaveValue(StorageKeysContainer.UnlockedItems, unlockedItems);
    }

    public int GetItemCount(string itemID) => boughtItems.TryGetValue(itemID, out var count) ? count.GetValue() : 0;

    /// <summary>
    /// The change is worked out in long, because the difference of two ints may not fit into an
    /// int.
    /// </summary>
    public void SetItemCount(string itemID, int newCount, bool forceSave) => Set(itemID, newCount, newCount - (long)GetItemCount(itemID), forceSave);

    public void ChangeItemCount(string itemID, int amount, bool forceSave)
    {
        // The sum is made in long, so a large gain stops at int.MaxValue instead of turning
        // negative. Taking 5 from a count of 3 leaves 0, but the full -5 is passed on for the
        // reports.
        if (amount != 0) Set(itemID, (int)Math.Clamp(GetItemCount(itemID) + (long)amount, 0, int.MaxValue), amount, forceSave);
    }

    public void GetUIRewardItems(IReadOnlyList<Reward> rewards, List<RewardItem> uiRewards)
    {
        foreach (var reward in rewards)
        {
            var info = databaseManager.GetInfo<IInfo>(reward.RewardName);
            // Other records, and ids without one, get no tile. The casts to CurrencyInfo below
            // rely on this test.
            if (info is not (ShopItemInfo or CurrencyInfo)) continue;
            uiRewards.Add(new()
            {
                Icon = info is ShopItemInfo item ? item.Icon : ((CurrencyInfo)info).RewardIcon,
                TitleKey = info is ShopItemInfo titled ? titled.TitleKey : ((CurrencyInfo)info).TitleKey,
                Amount = reward.Count,
                IsPlural = info is AmmoInfo or ItemInfo or CurrencyInfo,
                IsWeaponReward = info is WeaponInfo or AmmoInfo,
            });
        }
    }

    public void GiveReward(Reward reward)
    {
        var name = reward.RewardName;
        switch (databaseManager.GetInfo<IInfo>(name))
        {
            // Must stand before the next cases, which would set the count of an owned weapon anew
            // and refill its clip.
            case WeaponInfo or ClothesInfo when IsItemBought(name): break;
            case WeaponInfo weapon:
                SetItemCount(name, reward.Count, false);
                // It comes loaded, like a weapon that was found.
                if (weapon is RangeWeaponInfo { IsConsumableWeapon: false } gun) SetItemCount(GetAmmoTypeCartridge(name), gun.CartridgeClipSize, false);
                // Comes last, so that the storage handed over already counts the weapon and its
                // clip.
                slotsManager.PutOnIfFree(weapon, this);
                break;
            // One piece, whatever the reward's Count says.
            case ClothesInfo: SetItemCount(name, 1, false); break;
            default: ChangeItemCount(name, reward.Count, false); break;
        }
    }

    public void GetAllItems(List<IInfo> allItems)
    {
        // Goes through the records, not the counts, so an id that has a count but no record is
        // left out.
        foreach (var info in databaseManager.GetAllInfoByType<IInfo>())
            if (IsItemBought(info.GetName())) allItems.Add(info);
    }

    public string GetAmmoTypeCartridge(string weaponName) => CartridgeAmmoPrefix + weaponName;

    private void Grant(DefaultEquip equip)
    {
        SetItemCount(equip.Name, equip.Count, false);
        // The thing is already counted here, before it goes into a slot.
        if (!equip.NeedEquip || slotsManager.IsItemEquipped(equip.Name)) return;
        if (equip.IsAbility) slotsManager.EquipAbilityInSlot(equip.Name, equip.abilitySlot);
        else slotsManager.EquipItem(equip.Name);
    }

    /// <param name="asked">The change that was wanted, for the reports. It may be more than there was to take.</param>
    private void Set(string itemID, int newCount, long asked, bool forceSave)
    {
        if (!boughtItems.TryGetValue(itemID, out var count)) boughtItems[itemID] = count = new(0, SavedNumbers.Key);
        var oldCount = count.GetValue();
        // No change means no save, no event and no report. Taking from a count of 0 therefore
        // leaves no trace, although something was asked for.
        if (oldCount == newCount) return;
        count.SetValue(newCount);
        preferenceManager.SaveValue(StorageKeysContainer.BoughtItems, boughtItems);
        if (forceSave) preferenceManager.EmergencySave();
        else preferenceManager.SaveSoon();
        // Comes after the new count is stored, so a listener that asks this storage gets the new
        // number.
        Events.RaiseEvent<StorageChangeCountEvent>(new(itemID, oldCount, newCount));
        // The lower bound is -int.MaxValue because int.MinValue has no positive int: Math.Abs
        // would throw on it.
        TrackItemsChange(itemID, (int)Math.Clamp(asked, -int.MaxValue, int.MaxValue));
    }

    private void TrackItemsChange(string itemID, int amount)
    {
        if (itemsTrackingIds.TryGetValue(itemID, out var ids) && (amount > 0 ? ids.Earned : ids.Spent) is { } id)
            gameplayTrackingManager.TrackEvent(id, Math.Abs(amount));
        // Only a loss goes on to the statistics, which get it as a positive number: setting Money
        // from 500 to 380 sends SpendMoney with 120.
        if (amount >= 0) return;
        if (itemID == SelectiveStringTagsContainer.DefaultCurrency) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.SpendMoney, -amount);
        if (itemID == SelectiveStringTagsContainer.Gems) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.SpendGems, -amount);
    }
}

/// <summary>An item that the player gets for nothing. It can be put on at once, or into an ability slot.</summary>
public readonly record struct DefaultEquip(string Name, int Count, bool NeedEquip = false, bool IsAbility = false, int abilitySlot = 0);
