namespace Ostrel.Zelkor.Global;

/// <summary>Offers the player the weapon that a quest let him try.</summary>
public interface IWeaponTestOfferPanelView : IView
{
    void Open(WeaponOfferContainer weaponOffer);
    void SetOfferSprite(Icon? sprite);
}
