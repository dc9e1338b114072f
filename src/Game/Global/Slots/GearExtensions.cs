namespace Ostrel.Zelkor.Global;

internal static class GearExtensions
{
    /// <summary>
    /// Puts the item on, unless the player wears it already. With a jetpack, its licence is put on a free key if the player owns it. The jetpack cannot
    /// fly without that.
    /// </summary>
    public static void PutOn(this ISlotsManager slots, ShopItemInfo item, IStorageManager storage, bool isGift = false)
    {
        if (!slots.IsItemEquipped(item.GetName())) slots.EquipItem(item.GetName(), isGift);
        if (item is JetpackSupportInfo && storage.IsItemBought(AbilityNames.JetpackAbility) && !slots.IsItemEquipped(AbilityNames.JetpackAbility)
            && Enumerable.Range(0, SlotsManager.ActiveAbilitySlotsCount).Any(key => slots.GetAbilityInSlot(key) is null))
            slots.EquipItem(AbilityNames.JetpackAbility);
    }

    /// <summary>
    /// For gifts and finds: puts the item on only if its slot is free or holds a worse weapon of the same type. A slot with a used-up parachute counts
    /// as free.
    /// </summary>
    public static void PutOnIfFree(this ISlotsManager slots, ShopItemInfo item, IStorageManager storage)
    {
        var isTaken = item switch
        {
            SupportItemInfo gear => gear.ItemSlots.Any(slot => slots.GetSupportItemInSlot(slot) is { } worn && storage.IsItemBought(worn.GetName())),
            ClothesInfo clothes => clothes.OccupiedSlots.Any(slot => slots.GetClothInSlot(slot) is not null),
            WeaponInfo weapon => HasBetter(slots, storage, weapon),
            _ => true,
        };
        if (!isTaken) slots.PutOn(item, storage, isGift: true);
    }

    /// <summary>For finds, which are loaded and go into the hand: a gun without cartridges is no better, and one for another purpose makes room.</summary>
    public static bool HasBetterAtHand(this ISlotsManager slots, IStorageManager storage, WeaponInfo find) => GetRivals(slots, storage, find)
        .Exists(weapon => weapon.WeaponType == find.WeaponType && PowerOf(weapon) > PowerOf(find) && (weapon is not RangeWeaponInfo gun
            || storage.GetItemCount(gun.AmmoType) + storage.GetItemCount(storage.GetAmmoTypeCartridge(gun.GetName())) > 0));

    /// <summary>Weapons of other types have another purpose, so they count as better.</summary>
    private static bool HasBetter(ISlotsManager slots, IStorageManager storage, WeaponInfo gift) =>
        GetRivals(slots, storage, gift).Exists(weapon => weapon.WeaponType != gift.WeaponType || PowerOf(weapon) > PowerOf(gift));

    /// <summary>
    /// What the player carries in the weapon's slot. The weapons of an archetype do not count: it takes no place in the player's own slots.
    /// </summary>
    private static List<WeaponInfo> GetRivals(ISlotsManager slots, IStorageManager storage, WeaponInfo weapon)
    {
        List<IInfo> owned = [];
        storage.GetAllItems(owned);
        return [.. owned.OfType<WeaponInfo>().Where(other => other.WeaponSlot == weapon.WeaponSlot && slots.IsItemEquipped(other.GetName()))];
    }

    /// <summary>The damage in a second, with the time for reloading.</summary>
    private static float PowerOf(WeaponInfo weapon) => weapon.Damage * (weapon is RangeWeaponInfo { FireRate: > 0, ReloadSpeed: > 0 } gun
        ? gun.CartridgeClipSize / (gun.CartridgeClipSize / gun.FireRate + 1 / gun.ReloadSpeed) : 1);
}
