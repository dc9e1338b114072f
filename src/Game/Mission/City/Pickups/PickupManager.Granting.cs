/*
 * Hands over the content of a collected pickup. PickUp hides the model, marks the pickup as
 * collected, plays its sound and raises the event, and only then changes the storage according to
 * the kind. Whether the pickup is removed or comes back is decided afterwards in CheckRespawn,
 * from the mark and the time set here.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Mission;

/// <summary>What the player gets for picking something up.</summary>
public sealed partial class PickupManager
{
    private const float IconSize = 65;

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private void PickUp(PickupContainer pickup)
    {
        HideModel(pickup);
        (pickup.IsCollected, pickup.PickupTime) = (true, Time.Now);
        soundManager.Play(pickup.Info.SoundType, pickup.Position, 0);
        // Listeners run before the reward is given and still see the old storage.
        Events.RaiseEvent<PickupCollectedEvent>(new(pickup.GetInstanceID(), pickup.Info));
        switch (pickup.Info)
        {
            case AmmoPickup { AmmoName: var name }:
                Grant(name, pickup.Amount, MessageType.Ammo);
                // Comes after Grant, so the ammunition is already in the storage that is passed
                // along.
                slotsManager.PutOnIfFree(databaseManager.GetInfo<ShopItemInfo>(name), storageManager);
                break;
            case WeaponPickup { WeaponName: var name }:
                // Must be asked before Grant, which adds the weapon to the storage. A weapon that
                // the player already had is not loaded or taken up again.
                var isNew = !storageManager.IsItemBought(name);
                Grant(name, 1, MessageType.Weapon);
                if (isNew) TakeUp(databaseManager.GetInfo<WeaponInfo>(name));
                break;
            case CurrencyPickup { CurrencyName: var name }:
                storageManager.ChangeItemCount(name, pickup.Amount, false);
                // Money shows the amount as its message, where the other kinds show a translated
                // title.
                Tell(pickup.Amount.ToString(CultureInfo.InvariantCulture), MessageType.Money, databaseManager.GetInfo<CurrencyInfo>(name).Icon);
                break;
            case QuestPickup item:
                // The last of these things ends the quest, and its messages with it.
                Tell(localizationManager.Translate(item.TitleKey), MessageType.QuestItem, item.Icon);
                var quest = questManager.GetActionReceiver();
                quest.PickUpTaskItemAction(item.GetName(), pickup.Amount);
                // The quest is told of the item first, and then drops the id of this pickup, which
                // is no longer there to be collected.
                quest.RemoveItemById(pickup.GetInstanceID());
                break;
        }
    }

    /// <summary>
    /// The name must be that of a shop item, since title and icon come from there.
    /// </summary>
    private void Grant(string name, int amount, MessageType type)
    {
        storageManager.ChangeItemCount(name, amount, false);
        var item = databaseManager.GetInfo<ShopItemInfo>(name);
        Tell(localizationManager.Translate(item.TitleKey), type, item.Icon);
    }

    /// <summary>Loads the weapon and puts it into the player's hand, like one that he has bought. A better one keeps its place.</summary>
    private void TakeUp(WeaponInfo weapon)
    {
        var name = weapon.GetName();
        // Sets the ammunition to one full clip instead of adding to it. Consumable weapons and
        // those that aren't ranged are skipped.
        if (weapon is RangeWeaponInfo { IsConsumableWeapon: false } gun)
            storageManager.SetItemCount(storageManager.GetAmmoTypeCartridge(name), gun.CartridgeClipSize, false);
        // Equips only if the weapon isn't in a slot yet and no better one is at hand.
        if (!slotsManager.IsItemEquipped(name) && !slotsManager.HasBetterAtHand(storageManager, weapon)) slotsManager.EquipItem(name);
    }

    private void Tell(string message, MessageType type, Icon? icon) => commonGameUIController.CreateInGameMessage(message, type, icon, IconSize);
}
