namespace Ostrel.Zelkor.Global;

public interface IWeaponTestOfferPanelUIController : IUIController
{
    void SetUp(WeaponOfferContainer? weaponOffer);
    void BuyButtonClick();
    void ExitButtonClick();

    /// <summary>The price of the weapon with the discount.</summary>
    int GetPrice();

    /// <summary>The money that the player lacks for the weapon.</summary>
    int GetShortfall();
}
