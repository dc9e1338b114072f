namespace Ostrel.Zelkor.Mission;

// After a quest, the weapon that the player was lent for it is for sale. If he can nearly pay it and has time to read, he gets an offer at once.
// Otherwise he is told that the shop has it.
public sealed partial class QuestManager
{
    /// <summary>The share of the price that the player may still lack and get the offer all the same.</summary>
    private const float NearlyPaid = 0.25f;

    private const string SoldKey = "{0}: the shop sells it.";

    private void OfferWeapon(WeaponOfferContainer weapon)
    {
        if (storageManager.IsItemBought(weapon.ItemName)) return;
        weaponTestOfferPanelUIController.SetUp(weapon);
        var canNearlyPay = weaponTestOfferPanelUIController.GetShortfall() <= weaponTestOfferPanelUIController.GetPrice() * NearlyPaid;
        // Outside the open city he leaves as soon as the quest is over, so he gets the offer even if he is busy.
        if (canNearlyPay && (HasTimeToRead || questReferencesContainer.GameModeManagerInstance.CurrentGameMode() != GameModeType.GlobalGame)) weaponTestOfferPanelView.Open(weapon);
        else TellWhereItIs(weapon);
    }

    private bool HasTimeToRead => questReferencesContainer.PlayerManagerInstance.IsAlive() && !questReferencesContainer.PlayerManagerInstance.IsPlayerCarDrive()
        && questReferencesContainer.PoliceManagerInstance.CurrentCriminalStars() == 0 && !troubleManager.IsUnderFire();

    private void TellWhereItIs(WeaponOfferContainer weapon)
    {
        var info = questReferencesContainer.Database.GetInfo<WeaponInfo>(weapon.ItemName);
        commonGameUIController.CreateInGameMessage(string.Format(null, localizationManager.Translate(SoldKey), localizationManager.Translate(info.TitleKey)), MessageType.Weapon, info.Icon, MessageIconSize);
    }
}
