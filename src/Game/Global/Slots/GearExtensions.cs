namespace Ostrel.Zelkor.Global;

internal static class GearExtensions
{
    /// <summary>
    /// Puts the item on, unless the player wears it already. With a jetpack, its licence is put on a key if the player owns it. The jetpack cannot fly
    /// without that.
    /// </summary>
    public static void PutOn(this ISlotsManager slots, ShopItemInfo item, IStorageManager storage, bool isGift = false)
    {
        if (!slots.IsItemEquipped(item.GetName())) slots.EquipItem(item.GetName(), isGift);
        if (item is JetpackSupportInfo && storage.IsItemBought(AbilityNames.JetpackAbility) && !slots.IsItemEquipped(AbilityNames.JetpackAbility))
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

    /// <summary>
    /// Weapons of other types have another purpose, so they count as better. The weapons of an archetype do not count: it takes no place in the
    /// player's own slots.
    /// </summary>
    public static bool HasBetter(this ISlotsManager slots, IStorageManager storage, WeaponInfo gift)
    {
        List<IInfo> owned = [];
        storage.GetAllItems(owned);
        return owned.Exists(item => item is WeaponInfo weapon && weapon.WeaponSlot == gift.WeaponSlot && slots.IsItemEquipped(weapon.GetName())
            && (weapon.WeaponType != gift.WeaponType || PowerOf(weapon) > PowerOf(gift)));

        // The damage in a second, with the time for reloading.
        static float PowerOf(WeaponInfo weapon) => weapon.Damage * (weapon is RangeWeaponInfo { FireRate: > 0, ReloadSpeed: > 0 } gun
            ? gun.CartridgeClipSize / (gun.CartridgeClipSize / gun.FireRate + 1 / gun.ReloadSpeed) : 1);
    }
}
