namespace Ostrel.Zelkor.Global;

internal static class GearExtensions
{
    /// <summary>Puts on what is not worn yet. A jetpack brings its licence, if he owns it: without that on a key it only weighs.</summary>
    public static void PutOn(this ISlotsManager slots, ShopItemInfo item, IStorageManager storage)
    {
        if (!slots.IsItemEquipped(item.GetName())) slots.EquipItem(item.GetName());
        if (item is JetpackSupportInfo && storage.IsItemBought(AbilityNames.JetpackAbility) && !slots.IsItemEquipped(AbilityNames.JetpackAbility))
            slots.EquipItem(AbilityNames.JetpackAbility);
    }

    /// <summary>For what he was given or has found: what he wears there already keeps its place. A parachute that is used up has left it empty.</summary>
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
