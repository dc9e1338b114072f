namespace Ostrel.Zelkor.Mission;

// After a quest, the shop sells the weapon that was lent to the player. If he can nearly pay for it and has time to read, he gets an offer at once. Otherwise a
// message says that the shop has it.
public sealed partial class QuestManager
{
    /// <summary>The player gets the offer even if he lacks up to this share of the price.</summary>
    private const float NearlyPaid = 0.25f;

    private const string SoldKey = "{0}: the shop sells it.";

    private void OfferWeapon(WeaponOfferContainer weapon)
    {
        if (storageManager.IsItemBought(weapon.ItemName)) return;
        weaponTestOfferPanelUIController.SetUp(weapon);
        var canNearlyPay = weaponTestOfferPanelUIController.GetShortfall() <= weaponTestOfferPanelUIController.GetPrice() * NearlyPaid;
        // Outside the open city he leaves as soon as the quest is over, so he gets the offer even if he is busy.
        if (canNearlyPay && (HasTimeToRead || questReferencesContainer.GameModeManagerInstance.CurrentGameMode() != GameModeType.GlobalGame))
            weaponTestOfferPanelView.Open(weapon);
        else TellWhereItIs(weapon);
    }

    private bool HasTimeToRead => questReferencesContainer.PlayerManagerInstance.IsAlive() && !questReferencesContainer.PlayerManagerInstance.IsPlayerCarDrive()
        && questReferencesContainer.PoliceManagerInstance.CurrentCriminalStars() == 0 && !troubleManager.IsUnderFire();

    private void TellWhereItIs(WeaponOfferContainer weapon)
    {
        var info = questReferencesContainer.Database.GetInfo<WeaponInfo>(weapon.ItemName);
        commonGameUIController.CreateInGameMessage(string.Format(null, localizationManager.Translate(SoldKey), localizationManager.Translate(info.TitleKey)),
            MessageType.Weapon, info.Icon, MessageIconSize);
    }
}
