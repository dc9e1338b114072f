namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The weapons that the player can switch between, the one in hand with its ammunition, and the items that can be used.
/// </summary>
public interface IInventoryManager : IBean, IWeaponAmmo, IEventController<InventoryEvent, InventoryEventParametrs>
{
    /// <summary>The count that is shown for ammunition that never runs out.</summary>
    const int InfinityCount = 999;

    /// <summary>
    /// The weapon in hand, with the player's stats and its modifications. While the player uses a vehicle's gun, it is still the weapon
    /// that he carries.
    /// </summary>
    IWeapon? GetCurrentWeapon();

    WeaponInfo? GetCurrentWeaponInfo();
    bool CanChangeWeapon();

    /// <summary>Whether a reload is running. Unlike other members, it never finishes a reload.</summary>
    bool WeaponIsReloading();

    void ReplaceWeapon(int weaponIndex);

    /// <summary>Changes to the next or the previous weapon. After the last comes the first.</summary>
    void SwitchWeapon(bool toRight);

    /// <summary>All equipped weapons while weapons can be changed, otherwise only the current one.</summary>
    List<WeaponInfo> GetEquippedWeapons();

    WeaponInfo? GetEquippedWeapon();

    /// <summary>False for a weapon that does not shoot.</summary>
    bool GetWeaponAmmo(int index, out PlayerWeaponAmmo weaponAmmo);

    void UnequipQuestWeapon();

    /// <summary>Puts this weapon in the player's hand, with endless ammunition, until <see cref="UnequipQuestWeapon"/>.</summary>
    void EquipQuestWeapon(string nameWeapon);

    /// <exception cref="ArgumentException">No name was given.</exception>
    /// <exception cref="InvalidOperationException">This is no weapon of a vehicle.</exception>
    void EquipVehicleWeapon(string nameWeapon, List<Transform> muzzles, ShotSlot slot, bool isAimed);

    void UnequipVehicleWeapon();
    void ToggleInfinityAmmo(bool status);

    /// <summary>Uses an item by itself, if the player allows that and has one that helps.</summary>
    bool UseExtraUsable(string usableId);
}

public readonly record struct PlayerWeaponAmmo(int TotalAmmo, int CartridgeAmmo);
