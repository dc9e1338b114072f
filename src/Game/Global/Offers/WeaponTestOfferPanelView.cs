namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class WeaponTestOfferPanelView : BaseView, IWeaponTestOfferPanelView, IBackButtonListener
{
    internal Pictogram weaponImage = null!;
    internal Text weaponName = null!, oldPriceText = null!, newPriceText = null!, discountText = null!;
    internal Pictogram[] currencyImages = [];

    /// <summary>Only for those who can pay.</summary>
    internal Button buyButton = null!;

    [Inject] private IWeaponTestOfferPanelUIController controller = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open() => throw new NotSupportedException("Use method with WeaponOfferContainer parameter.");

    public void Open(WeaponOfferContainer weaponOffer)
    {
        controller.SetUp(weaponOffer);
        var price = controller.GetPrice();
        base.Open();
        var weapon = databaseManager.GetInfo<WeaponInfo>(weaponOffer.ItemName);
        weaponName.Value = localizationManager.Translate(weapon.TitleKey);
        SetPrice(weapon.CurrencyPrice, price, weaponOffer.Discount, weapon.CurrencyName);
    }

    public void SetOfferSprite(Icon? sprite)
    {
        if (sprite is not null) weaponImage.Icon = sprite;
    }

    public void BackButtonClicked(bool isSceneContext) => ExitButtonClick();

    internal void BuyButtonClick() => controller.BuyButtonClick();
    internal void ExitButtonClick() => controller.ExitButtonClick();

    protected override void OnCheck() =>
        Require(weaponImage is not null && weaponName is not null && oldPriceText is not null && newPriceText is not null && discountText is not null && buyButton is not null);

    private void SetPrice(int oldPrice, int newPrice, float discount, string currencyName)
    {
        oldPriceText.Write(oldPrice);
        newPriceText.Write(newPrice);
        buyButton.IsInteractable = storageManager.GetItemCount(currencyName) >= newPrice;
        discountText.Value = localizationManager.Percent(-discount);
        if (databaseManager.GetInfo<CurrencyInfo>(currencyName).Icon is not { } icon) return;
        foreach (var image in currencyImages) image.Icon = icon;
    }
}
