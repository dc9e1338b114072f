namespace Ostrel.Zelkor.Global;

public interface IWeaponTestOfferPanelUIController : IUIController
{
    void SetUp(WeaponOfferContainer? weaponOffer);
    void BuyButtonClick();
    void ExitButtonClick();

    /// <summary>With the discount.</summary>
    int GetPrice();

    /// <summary>What the player still needs to pay it.</summary>
    int GetShortfall();
}
