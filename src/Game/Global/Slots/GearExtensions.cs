namespace Ostrel.Zelkor.Global;

internal static class GearExtensions
{
    /// <summary>
    /// Puts the item on, unless it is worn already. With a jetpack comes its licence, if the player owns that: without the licence on a key the
    /// jetpack cannot fly.
    /// </summary>
    public static void PutOn(this ISlotsManager slots, ShopItemInfo item, IStorageManager storage)
    {
        if (!slots.IsItemEquipped(item.GetName())) slots.EquipItem(item.GetName());
        if (item is JetpackSupportInfo && storage.IsItemBought(AbilityNames.JetpackAbility) && !slots.IsItemEquipped(AbilityNames.JetpackAbility))
            slots.EquipItem(AbilityNames.JetpackAbility);
    }

    /// <summary>For gifts and finds: puts the item on only if nothing else is worn there. The place of a used-up parachute is free.</summary>
    public static void PutOnIfFree(this ISlotsManager slots, ShopItemInfo item, IStorageManager storage)
    {
        var isTaken = item switch
        {
            SupportItemInfo gear => gear.ItemSlots.Any(slot => slots.GetSupportItemInSlot(slot) is { } worn && storage.IsItemBought(worn.GetName())),
            ClothesInfo clothes => clothes.OccupiedSlots.Any(slot => slots.GetClothInSlot(slot) is not null),
            _ => true,
        };
        if (!isTaken) slots.PutOn(item, storage);
    }
}
