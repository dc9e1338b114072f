/*
 * Holds the weapon on offer with its reduced price and carries out the purchase. SetUp must run
 * before OnOpen, which pauses the game for a weapon not yet bought and otherwise closes the view.
 * Buying takes the price, adds the weapon with its ammunition and closes the view; OnClose resumes
 * time and forgets the offer.
 */
namespace Ostrel.Zelkor.Global;

public sealed class WeaponTestOfferPanelUIController : BaseUIController, IWeaponTestOfferPanelUIController, ITimeScaleChanger
{
    private const string KeyStringAttentionMessage = "WeaponTestOfferPanel/Warning";

    [Inject] private IWeaponTestOfferPanelView weaponTestOfferPanelView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IDatabaseManager database = null!;
    [Inject] private IStorageManager storageManager = null!;

    private WeaponInfo? offeredWeapon;
    private int discountedPrice;

    public void SetUp(WeaponOfferContainer? weaponOffer)
    {
        if (weaponOffer is null) return;
        offeredWeapon = database.GetInfo<WeaponInfo>(weaponOffer.ItemName);
        // Decimals keep the product exact, so Ceiling does not add 1 for a float error. A discount
        // of 0.333 gives a share of 0.67, and a price of 250 becomes 167.5, then 168, or 150 in
        // gems.
        var share = 1 - Math.Round((decimal)weaponOffer.Discount, 2);
        discountedPrice = (int)Math.Ceiling(offeredWeapon.CurrencyPrice * share);
        if (offeredWeapon.CurrencyName == SelectiveStringTagsContainer.Gems) discountedPrice = RoundGems(discountedPrice);
    }

    public int GetPrice() => discountedPrice;

    public override void OnOpen()
    {
        base.OnOpen();
        if (offeredWeapon is { } weapon && !storageManager.IsItemBought(weapon.GetName()))
        {
            timeScaleManager.Pause(this);
            weaponTestOfferPanelView.SetOfferSprite(weapon.Icon);
        }
        else
        {
            weaponTestOfferPanelView.Close();
        }
    }

    public override void OnClose()
    {
        base.OnClose();
        timeScaleManager.Resume(this);
        (offeredWeapon, discountedPrice) = (null, 0);
    }

    public void BuyButtonClick()
    {
        // The confirmation dialog calls this too, so the offer and the funds are checked at the
        // moment of payment.
        if (offeredWeapon is not { } weapon || GetShortfall() > 0) return;
        storageManager.SetItemCount(weapon.CurrencyName, storageManager.GetItemCount(weapon.CurrencyName) - discountedPrice, false);
        storageManager.SetItemCount(weapon.GetName(), 1, false);
        if (weapon is RangeWeaponInfo gun and not LaserVisionWeaponInfo) Load(gun);
        weaponTestOfferPanelView.Close();
    }

    /// <summary>
    /// Also 0 without an offer, which is why BuyButtonClick tests offeredWeapon as well.
    /// </summary>
    public int GetShortfall() => offeredWeapon is { } weapon ? Math.Max(0, discountedPrice - storageManager.GetItemCount(weapon.CurrencyName)) : 0;

    /// <summary>A player who cannot pay is not asked to confirm.</summary>
    public void ExitButtonClick()
    {
        if (GetShortfall() > 0) weaponTestOfferPanelView.Close();
        else yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("BUY", BuyButtonClick, true, "NO",
            weaponTestOfferPanelView.Close, false, KeyStringAttentionMessage));
    }

    /// <summary>Fills the bought gun and adds a spare clip: in the quest it never ran empty.</summary>
    private void Load(RangeWeaponInfo gun)
    {
        // A consumable weapon has no clip to fill and gets only the ammunition below.
        if (!gun.IsConsumableWeapon) storageManager.SetItemCount(storageManager.GetAmmoTypeCartridge(gun.GetName()), gun.CartridgeClipSize, false);
        storageManager.ChangeItemCount(gun.AmmoType, gun.CartridgeClipSize, false);
    }

    /// <summary>Rounds down to a multiple of 50, small prices to one of 10. No price becomes 0.</summary>
    private static int RoundGems(int price)
    {
        // 168 becomes 150 and 87 becomes 80, while 7 is below its step and stays 7.
        var step = price > 100 ? 50 : 10;
        return price < step ? price : price - price % step;
    }
}
