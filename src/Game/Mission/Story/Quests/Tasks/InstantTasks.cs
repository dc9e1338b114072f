namespace Ostrel.Zelkor.Mission;

// Steps that take no time: they prepare the world for the next goal, or tidy up after it.

/// <summary>Does one thing and is through.</summary>
public abstract class InstantTask : AbstractTask
{
    protected sealed override void SetUpTask()
    {
        Do();
        FinishTask();
    }

    protected abstract void Do();
}

/// <summary>Puts a weapon of the quest into the player's hand.</summary>
public sealed class AddQuestWeaponTask : InstantTask
{
    [SelectiveString("Weapon")] internal string questWeaponName = "";

    protected override void Do() => QuestReferences.PlayerHelper.EquipQuestWeapon(questWeaponName);
    protected override void OnCheck() => Require(questWeaponName != "");
}

/// <summary>Puts the weapon into his hand that he was promised by phone.</summary>
public sealed class GetQuestWeaponTask : InstantTask
{
    protected override void Do()
    {
        if (QuestReferences.QuestManagerInstance.GetQuestInfo().WeaponName is not "" and var weapon) QuestReferences.PlayerHelper.EquipQuestWeapon(weapon);
    }
}

/// <summary>He gives the weapon back, and whatever else he was lent before it.</summary>
public sealed class RemoveQuestWeaponTask : InstantTask
{
    protected override void Do()
    {
        QuestReferences.PlayerHelper.UnequipQuestWeapon();
        QuestReferences.PlayerHelper.TakeBackLoans();
    }
}

/// <summary>With nothing on his back that he could fly down with, he gets this for the way down.</summary>
public sealed class PackParachuteTask : InstantTask
{
    [SelectiveString("Item")] internal string parachute = "";

    /// <summary>With this one nobody gets where he wants.</summary>
    internal string unfit = "";

    protected override void Do()
    {
        var (slots, storage) = (QuestReferences.SlotsManagerInstance, QuestReferences.StorageManagerInstance);
        if (slots.GetSupportItemInSlot(SupportItemSlot.BackPack) is ParachuteSupportInfo worn && worn.GetName() != unfit && storage.IsItemBought(worn.GetName())) return;
        QuestReferences.LoanManagerInstance.Lend(parachute);
    }

    protected override void OnCheck() => Require(parachute != "");
}

/// <summary>From now on nothing is a crime, or everything is again.</summary>
public sealed class ChangeFreezeCriminalPoints : InstantTask
{
    internal bool isFreeze;

    protected override void Do() => QuestReferences.PoliceHelper.ChangeFreezeCriminalPoints(isFreeze);
}

/// <summary>The police forget the player.</summary>
public sealed class ClearCriminalTask : InstantTask
{
    protected override void Do() => QuestReferences.PoliceHelper.ResetCriminal();
}

/// <summary>From now on the quest has the streets for itself, or no longer.</summary>
public sealed class CloseStreetsTask : InstantTask
{
    internal bool isClosed = true;

    protected override void Do() => QuestReferences.TrafficHelper.CloseStreets(isClosed);
}

/// <summary>Bystanders are cleared away, too.</summary>
public sealed class ClearAreaTask : InstantTask
{
    internal float radius;

    protected override void Do() => QuestReferences.SpawnCleaner.Clear(Transform.Position, radius);
    protected override void OnCheck() => Require(radius > 0);
}

/// <summary>From now on nothing hurts, or everything does again.</summary>
public sealed class SetPlayerFreezeHPTask : InstantTask
{
    internal bool isFreeze;

    protected override void Do() => QuestReferences.PlayerHelper.ChangeFreezeHpPoints(isFreeze);
}

/// <summary>Switches all jump pads.</summary>
public sealed class EnableAllJumpersTask : InstantTask
{
    internal bool status;

    protected override void Do() => QuestReferences.JumperHelper.AllObjectsEnable = status;
}

/// <summary>Takes things of the city out of sight.</summary>
public sealed class HideGameObjectTask : InstantTask
{
    internal SpatialObjectData[] spatialObjects = [];

    protected override void Do()
    {
        foreach (var one in spatialObjects) QuestReferences.SpatialObjectHelper.EnableObjectById(one.SpatialObjectId, false);
    }

    protected override void OnCheck() => Require(spatialObjects.Length > 0);
}

/// <summary>From now on the player has to stay in a circle.</summary>
public sealed class SetQuestZoneTask : InstantTask
{
    /// <summary>Its middle, if not the task's own place.</summary>
    internal Transform? startZonePoint;
    internal float zoneRadius;

    protected override void Do() => QuestReferences.ZoneHelper.SetQuestZone((startZonePoint ?? Transform).Position, zoneRadius);
    protected override void OnCheck() => Require(zoneRadius > 0);
}

public sealed class RemoveQuestZoneTask : InstantTask
{
    protected override void Do() => QuestReferences.ZoneHelper.RemoveQuestZone();
}

/// <summary>Starts the clock.</summary>
public sealed class StartQuestTimerTask : InstantTask
{
    internal float questTimeLimit = 5;
    internal bool failQuestIfTimeOver = true;

    /// <summary>What the player is told when the time is over and nothing fails.</summary>
    internal string? lateKey;

    /// <summary>Then everything is a crime again.</summary>
    internal bool wakesPolice;

    protected override void Do() => QuestReferences.TimerHelper.SetQuestTime(questTimeLimit, failQuestIfTimeOver, lateKey, wakesPolice);
    protected override void OnCheck() => Require(questTimeLimit > 0);
}

public sealed class StopQuestTimerTask : InstantTask
{
    protected override void Do() => QuestReferences.TimerHelper.StopTimer();
}

/// <summary>Puts something into the city.</summary>
public sealed class SpawnCustomPrefabTask : InstantTask
{
    internal Template spawnedPrefab = null!;
    internal Transform? spawnPosition;

    protected override void Do()
    {
        var place = spawnPosition ?? Transform;
        QuestReferences.CustomPrefabHelper.SpawnCustomPrefab(spawnedPrefab, place.Position, place.Rotation);
    }

    protected override void OnCheck() => Require(spawnedPrefab is not null);
}

public sealed class RemoveCustomPrefabTask : InstantTask
{
    protected override void Do() => QuestReferences.CustomPrefabHelper.RemoveSpawnedPrefabs();
}

/// <summary>Lets a lesson go on that waits for the quest.</summary>
public sealed class TutorialManagerReleaseTask : InstantTask
{
    protected override void Do() => QuestReferences.TutorialManagerInstance.SideRelease();
}

/// <summary>Takes everybody out of the city whom the quest brought.</summary>
public sealed class ReleaseAllSpawnedNPCTask : InstantTask
{
    protected override void Do() => QuestReferences.NpcHelper.RemoveAllNpcsFromQuest();
}
