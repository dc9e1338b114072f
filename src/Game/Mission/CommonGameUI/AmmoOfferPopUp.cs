/*
 * Works out how many cartridges the player can pay for, then adds them to the storage and takes
 * the price from the matching currency.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Sells cartridges for the weapon in hand without a way to the shop.</summary>
internal sealed class AmmoOfferPopUp(
    IStorageManager storageManager, IDatabaseManager databaseManager, IPlayerManager playerManager, IGameStatisticsManager gameStatisticsManager)
{
    private const string Gems = "Currency/Gems";

    public bool IsEnoughMoneyForAmmoBuy(IWeapon? weapon) =>
        weapon is IRangeWeapon ranged
        && databaseManager.TryGetInfo<ShopItemInfo>(ranged.AmmoType, out var ammo)
        && WalletFor(ammo) >= ammo.CurrencyPrice;

    public void BuyMaxNeededAmmo()
    {
        if (!databaseManager.TryGetInfo<WeaponInfo>(playerManager.GetCurrentWeaponName(), out var info) || info is not RangeWeaponInfo weapon) return;
        if (!databaseManager.TryGetInfo<ShopItemInfo>(weapon.AmmoType, out var ammo)) return;
        var count = CalculateNeededAmmoForBuy(weapon, ammo);
        // Zero means that the wallet does not cover even one cartridge; then neither the storage
        // nor the statistics change.
        if (count <= 0) return;
        storageManager.ChangeItemCount(ammo.GetName(), count, false);
        storageManager.ChangeItemCount(ammo.CurrencyName, -ammo.CurrencyPrice * count, false);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.BuyAmmo, 1);
    }

    /// <summary>
    /// With 250 in the wallet, a price of 60 and a MaxAmmo of 30 this gives 4. A price of 0 or less
    /// is caught first, which also avoids a division by zero.
    /// </summary>
    public int CalculateNeededAmmoForBuy(RangeWeaponInfo weaponInfo, ShopItemInfo ammoInfo) =>
        ammoInfo.CurrencyPrice <= 0 ? weaponInfo.MaxAmmo : Math.Min(WalletFor(ammoInfo) / ammoInfo.CurrencyPrice, weaponInfo.MaxAmmo);

    private int WalletFor(ShopItemInfo ammo) => ammo.CurrencyName == Gems ? storageManager.Gems : storageManager.Money;
}
