/*
 * Works out how many cartridges the player can pay for and sells that number at once. TryGetPrice
 * and BuyMaxNeededAmmo both ask TryGetOffer, which looks up the weapon in hand and its ammunition.
 * No offer is kept between calls, so a purchase goes by the weapon and the wallet of that moment.
 */
using System.Diagnostics.CodeAnalysis;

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

    /// <summary>The price that <see cref="BuyMaxNeededAmmo"/> would take, and its currency.</summary>
    public bool TryGetPrice(out int price, out string currencyName)
    {
        (price, currencyName) = (0, "");
        if (!TryGetOffer(out var ammo, out var count)) return false;
        (price, currencyName) = (ammo.CurrencyPrice * count, ammo.CurrencyName);
        return true;
    }

    public void BuyMaxNeededAmmo()
    {
        if (!TryGetOffer(out var ammo, out var count)) return;
        storageManager.ChangeItemCount(ammo.GetName(), count, false);
        storageManager.ChangeItemCount(ammo.CurrencyName, -ammo.CurrencyPrice * count, false);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.BuyAmmo, 1);
    }

    /// <summary>
    /// The wallet or MaxAmmo sets the limit, whichever is less: 100 at a price of 7 pays for 14,
    /// even if MaxAmmo is 30. A price of zero or less gives MaxAmmo and avoids a division by zero.
    /// </summary>
    public int CalculateNeededAmmoForBuy(RangeWeaponInfo weaponInfo, ShopItemInfo ammoInfo) =>
        ammoInfo.CurrencyPrice <= 0 ? weaponInfo.MaxAmmo : Math.Min(WalletFor(ammoInfo) / ammoInfo.CurrencyPrice, weaponInfo.MaxAmmo);

    /// <summary>
    /// False also when the wallet does not cover a single unit; ammo is then set although count is
    /// 0.
    /// </summary>
    private bool TryGetOffer([NotNullWhen(true)] out ShopItemInfo? ammo, out int count)
    {
        (ammo, count) = (null, 0);
        if (!databaseManager.TryGetInfo<WeaponInfo>(playerManager.GetCurrentWeaponName(), out var info) || info is not RangeWeaponInfo weapon) return false;
        if (!databaseManager.TryGetInfo(weapon.AmmoType, out ammo)) return false;
        count = CalculateNeededAmmoForBuy(weapon, ammo);
        return count > 0;
    }

    private int WalletFor(ShopItemInfo ammo) => ammo.CurrencyName == Gems ? storageManager.Gems : storageManager.Money;
}
