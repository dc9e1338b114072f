namespace Ostrel.Zelkor.Mission;

/// <summary>What a quest does to the player.</summary>
public sealed class QuestPlayerHelper : Helper
{
    private const float CleaningRadiusForPlayerTeleportation = 2;

    /// <summary>Seconds in which his car may still roll out of the water.</summary>
    private const float Ford = 1.5f;

    /// <summary>Off while a race counts down.</summary>
    public bool IsCarAccelerationAllowed = true;

    /// <summary>He did not fly with his own parachute.</summary>
    public bool HasBorrowedParachute;

    private bool isFreezeHpPoints;
    private float drowned;

    /// <summary>What he had in his hand before the quest gave him something else.</summary>
    private WeaponInfo? laidAside;

    /// <summary>He sits in a car that goes nowhere any more, and must not be told to stay in it.</summary>
    public bool HasDrowned => drowned > Ford;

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
        // After striking the last one down he goes on pressing, and would shoot somebody.
        var wouldShoot = laidAside is RangeWeaponInfo && lent is not RangeWeaponInfo;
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

    /// <summary>If he still hangs from what he was lent he has it until he is down.</summary>
    public void TakeBackLoans()
    {
        if (QuestReferences.LoanManagerInstance.HasLent && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.IsOnGround() == true)
            QuestReferences.LoanManagerInstance.TakeBack();
    }

    /// <summary>Giving up in the air he has folded what he hung from. He gets another for the rest of the way down.</summary>
    public void LendAnother()
    {
        if (!QuestReferences.LoanManagerInstance.HasLent || QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.IsOnGround() != false) return;
        if (QuestReferences.SlotsManagerInstance.GetSupportItemInSlot(SupportItemSlot.BackPack) is ParachuteSupportInfo worn) QuestReferences.LoanManagerInstance.Lend(worn.GetName());
    }

    public override void UpdateProcess()
    {
        drowned = QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true } ? drowned + Time.Delta : 0;
        // Others protect him as well for a while, such as the metro, and let go of him afterwards.
        if (isFreezeHpPoints) QuestReferences.PlayerManagerInstance.FreezeHp(true);
    }

    public override void ResetHelper()
    {
        UnequipQuestWeapon();
        (IsCarAccelerationAllowed, HasBorrowedParachute, drowned) = (true, false, 0);
        if (isFreezeHpPoints) ChangeFreezeHpPoints(false);
    }
}
