namespace Ostrel.Zelkor.Mission;

// What was lent for a quest is for sale after it: with the quest's last pages, to whoever can nearly pay it and has time to read. The others hear where it is.
public sealed partial class QuestManager
{
    /// <summary>The share of the price that he may still need.</summary>
    private const float NearlyPaid = 0.25f;

    private const string SoldKey = "{0}: the shop sells it.";

    private void OfferWeapon(WeaponOfferContainer weapon)
    {
        if (storageManager.IsItemBought(weapon.ItemName)) return;
        weaponTestOfferPanelUIController.SetUp(weapon);
        var canNearlyPay = weaponTestOfferPanelUIController.GetShortfall() <= weaponTestOfferPanelUIController.GetPrice() * NearlyPaid;
        // Wherever there is nothing but the quest he leaves at once.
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
