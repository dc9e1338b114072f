/*
 * Shows a weapon offer with its old and new price, and either lets the player buy or says how much
 * money is missing. Open hands the offer to the controller, opens the view and fills in the texts.
 * From then on OnFrame compares the controller's shortfall with the one last shown and updates the
 * panel when they differ. The buttons only pass their clicks to the controller, which decides when
 * to close the view.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class WeaponTestOfferPanelView : BaseView, IWeaponTestOfferPanelView, IBackButtonListener
{
    internal Pictogram weaponImage = null!;
    internal Text weaponName = null!, oldPriceText = null!, newPriceText = null!, discountText = null!, missingText = null!;
    internal Pictogram[] currencyImages = [];

    /// <summary>Shown only if the player can pay.</summary>
    internal Button buyButton = null!;

    /// <summary>Has the focus if there is nothing to buy.</summary>
    internal Button exitButton = null!;

    /// <summary>Says why there is nothing to buy.</summary>
    internal Element missingPanel = null!;

    [Inject] private IWeaponTestOfferPanelUIController controller = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private int missing;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open() => throw new NotSupportedException("Use method with WeaponOfferContainer parameter.");

    public void Open(WeaponOfferContainer weaponOffer)
    {
        // Must come before base.Open, since the controller's OnOpen closes the view if it has no
        // weapon.
        controller.SetUp(weaponOffer);
        var price = controller.GetPrice();
        base.Open();
        var weapon = databaseManager.GetInfo<WeaponInfo>(weaponOffer.ItemName);
        weaponName.Value = localizationManager.Translate(weapon.TitleKey);
        SetPrice(weapon.CurrencyPrice, price, weaponOffer.Discount, weapon.CurrencyName);
    }

    public void SetOfferSprite(Icon? sprite)
    {
        // Without a sprite, the image keeps the one it had.
        if (sprite is not null) weaponImage.Icon = sprite;
    }

    /// <summary>
    /// Takes the path of the exit button, so a player who can pay is asked to confirm here too.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext) => ExitButtonClick();

    internal void BuyButtonClick() => controller.BuyButtonClick();
    internal void ExitButtonClick() => controller.ExitButtonClick();

    protected override void OnCheck() =>
        Require(weaponImage is not null && weaponName is not null && oldPriceText is not null && newPriceText is not null
            && discountText is not null && missingText is not null
        && buyButton is not null && exitButton is not null && missingPanel is not null);

    /// <summary>The quest's reward may arrive while the panel is open.</summary>
    protected override void OnFrame()
    {
        if (controller.GetShortfall() is var now && now != missing) ShowShortfall(now);
    }

    private void ShowShortfall(int amount)
    {
        missing = amount;
        missingText.Write(missing);
        missingPanel.Show(missing > 0);
        // The shortfall is never below 0, so 0 means that the player can pay. The focus then moves
        // to the button that is of use.
        buyButton.IsInteractable = missing == 0;
        (missing == 0 ? buyButton : exitButton).TakeFocus();
    }

    private void SetPrice(int oldPrice, int newPrice, float discount, string currencyName)
    {
        oldPriceText.Write(oldPrice);
        newPriceText.Write(newPrice);
        // Called directly, because OnFrame would skip a shortfall equal to that of the previous
        // offer.
        ShowShortfall(controller.GetShortfall());
        // Rounds the discount up to a whole percent and shows it as negative: 0.125 becomes 13,
        // then -0.13.
        discountText.Value = localizationManager.Percent(-(float)Math.Ceiling((decimal)discount * 100) / 100);
        if (databaseManager.GetInfo<CurrencyInfo>(currencyName).Icon is not { } icon) return;
        foreach (var image in currencyImages) image.Icon = icon;
    }
}
