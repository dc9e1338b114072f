namespace Ostrel.Zelkor.Mission;

// What was lent for a quest is for sale after it: to whoever can nearly pay it and has time to read. The others hear where it is.
public sealed partial class QuestManager
{
    /// <summary>Seconds until everybody has forgotten what he shot with.</summary>
    private const float TimeToBuy = 20;

    /// <summary>The share of the price that he may still need.</summary>
    private const float NearlyPaid = 0.25f;

    private const string SoldKey = "{0}: the shop sells it.";

    private WeaponOfferContainer? lentWeapon;
    private float timeToBuy;

    private void OfferWeapon(WeaponOfferContainer weapon)
    {
        if (storageManager.IsItemBought(weapon.ItemName)) return;
        weaponTestOfferPanelUIController.SetUp(weapon);
        if (weaponTestOfferPanelUIController.GetShortfall() > weaponTestOfferPanelUIController.GetPrice() * NearlyPaid) TellWhereItIs(weapon);
        // Wherever there is nothing but the quest he leaves at once.
        else if (HasTimeToRead || questReferencesContainer.GameModeManagerInstance.CurrentGameMode() != GameModeType.GlobalGame) weaponTestOfferPanelView.Open(weapon);
        else (lentWeapon, timeToBuy) = (weapon, TimeToBuy);
    }

    /// <summary>Every frame without a quest.</summary>
    private void OfferWaitingWeapon()
    {
        if (lentWeapon is not { } weapon || Time.Delta == 0) return;
        timeToBuy -= Time.Delta;
        if (timeToBuy > 0 && !HasTimeToRead) return;
        lentWeapon = null;
        if (timeToBuy > 0) OfferWeapon(weapon);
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
