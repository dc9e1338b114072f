namespace Ostrel.Zelkor.Global;

public interface IWeaponTestOfferPanelUIController : IUIController
{
    void SetUp(WeaponOfferContainer? weaponOffer);
    void BuyButtonClick();
    void ExitButtonClick();

    /// <summary>With the discount.</summary>
    int GetPrice();
}
