namespace Ostrel.Zelkor.Mission;

/// <summary>What a quest does to the player.</summary>
public sealed class QuestPlayerHelper : Helper
{
    private const float CleaningRadiusForPlayerTeleportation = 2;

    /// <summary>False while a race counts down.</summary>
    public bool IsCarAccelerationAllowed = true;

    /// <summary>Whether the player has flown with a parachute that he does not own.</summary>
    public bool HasBorrowedParachute;

    private bool isFreezeHpPoints;

    /// <summary>The weapon that the player held before the quest gave him another.</summary>
    private WeaponInfo? laidAside;

    public void EquipQuestWeapon(string nameWeapon)
    {
        var inventory = QuestReferences.InventoryManagerInstance;
        if (inventory.CanChangeWeapon()) laidAside = inventory.GetEquippedWeapon();
        inventory.EquipQuestWeapon(nameWeapon);
    }

    public void UnequipQuestWeapon()
    {
        var inventory = QuestReferences.InventoryManagerInstance;
        var lent = inventory.GetCurrentWeaponInfo();
        inventory.UnequipQuestWeapon();
        if (laidAside is null) return;
        // The player may still be pressing the key after his last blow or throw. With a gun in his hand he would shoot somebody.
        var wouldShoot = laidAside is RangeWeaponInfo && lent is KineticWeaponInfo or not RangeWeaponInfo;
        if (!wouldShoot && inventory.GetEquippedWeapons().IndexOf(laidAside) is >= 0 and var index) inventory.ReplaceWeapon(index);
        laidAside = null;
    }

    public bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        QuestReferences.SpawnCleaner.Clear(pos, CleaningRadiusForPlayerTeleportation);
        if (!QuestReferences.PlayerManagerInstance.TeleportPlayer(pos, rot, isForceTeleport)) return false;
        QuestReferences.CameraManagerInstance.GetCurrentMode().ResetCameraToDefaultPosition();
        return true;
    }

    public void ChangeFreezeHpPoints(bool status)
    {
        QuestReferences.PlayerManagerInstance.FreezeHp(status);
        isFreezeHpPoints = status;
    }

    /// <summary>Takes back what the quest has lent, unless the player hangs from it in the air.</summary>
    public void TakeBackLoans()
    {
        if (QuestReferences.LoanManagerInstance.HasLent && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.IsOnGround() == true)
            QuestReferences.LoanManagerInstance.TakeBack();
    }

    public override void UpdateProcess()
    {
        // Set again every frame, because others, such as the metro, protect the player for a while and then end the protection.
        if (isFreezeHpPoints) QuestReferences.PlayerManagerInstance.FreezeHp(true);
    }

    public override void ResetHelper()
    {
        UnequipQuestWeapon();
        (IsCarAccelerationAllowed, HasBorrowedParachute) = (true, false);
        if (isFreezeHpPoints) ChangeFreezeHpPoints(false);
    }
}
