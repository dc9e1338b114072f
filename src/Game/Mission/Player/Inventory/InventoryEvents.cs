namespace Ostrel.Zelkor.Mission;

public abstract class InventoryEvent : BaseEvent;

public sealed class ChangeCurrentWeaponEvent : InventoryEvent;
public sealed class ChangeAmmoCountEvent : InventoryEvent;
public sealed class ChangeClothEvent : InventoryEvent;
public sealed class StartReloadEvent : InventoryEvent;
public sealed class EndReloadEvent : InventoryEvent;

/// <summary>Each event fills only its own part.</summary>
public readonly record struct InventoryEventParametrs(WeaponEventParametrs WeaponParametrs, AmmoEventParametrs AmmoParametrs);

public readonly record struct WeaponEventParametrs(IWeapon? NewCurrentWeapon);

/// <summary>The cartridges in the clip, those carried besides, and the size of the clip.</summary>
public readonly record struct AmmoEventParametrs(int CurrentAmmoCount, int TotalAmmoCount, int CartridgeClipSize = 0);
