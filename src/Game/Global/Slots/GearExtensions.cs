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
}
