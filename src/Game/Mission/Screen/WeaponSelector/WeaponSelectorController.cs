/*
 * Translates weapon slots into positions in the list of equipped weapons, because the inventory is
 * asked for ammo and told to switch weapons by position. FillItems fetches that list and sets up
 * each button from it. GetWeaponAmmo and SelectItem search the same stored list, so they find
 * nothing until FillItems has run once.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class WeaponSelectorController : Behaviour, IWeaponSelectorController, IPostResolved
{
    [Inject] private IInventoryManager inventoryManager = null!;

    private List<WeaponInfo> equippedWeapons = [];

    public void PostResolved() { }

    public int FillItems(WeaponItem[] items)
    {
        equippedWeapons = inventoryManager.GetEquippedWeapons();
        var inHand = inventoryManager.GetEquippedWeapon();
        for (var i = 0; i < items.Length; i++)
        {
            ref var item = ref items[i];
            var index = IndexOf(item.slot);
            var weapon = index < 0 ? null : equippedWeapons[index];
            item.Button.IsInteractable = weapon is not null;
            // With no weapon in hand the right side is null, which equals no slot, so no button
            // stays selected.
            item.ToggleSelectedState(item.slot == inHand?.WeaponSlot);
            if (weapon?.Icon is { } icon) item.Icon.Icon = icon;
            item.AmmoText.Value = GetWeaponAmmo(item.slot, out var ammo) ? $"{ammo.CartridgeAmmo}/{ammo.TotalAmmo}" : "";
        }
        return equippedWeapons.Count;
    }

    public WeaponSlot GetSelectedSlot() => inventoryManager.GetEquippedWeapon()?.WeaponSlot ?? WeaponSlot.Fist;

    public bool GetWeaponAmmo(WeaponSlot slot, out PlayerWeaponAmmo weaponAmmo)
    {
        weaponAmmo = default;
        return IndexOf(slot) is >= 0 and var index && inventoryManager.GetWeaponAmmo(index, out weaponAmmo);
    }

    public void SelectItem(WeaponSlot slot)
    {
        // A slot without an equipped weapon gives -1 and the call does nothing.
        if (IndexOf(slot) is >= 0 and var index) inventoryManager.ReplaceWeapon(index);
    }

    private int IndexOf(WeaponSlot slot) => equippedWeapons.FindIndex(weapon => weapon.WeaponSlot == slot);
}
