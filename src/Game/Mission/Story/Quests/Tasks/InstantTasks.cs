namespace Ostrel.Zelkor.Mission;

// Steps that take no time: they prepare the world for the next goal, or tidy up after it.

/// <summary>Does one thing and is finished.</summary>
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

/// <summary>Gives the player the weapon that he was promised by phone.</summary>
public sealed class GetQuestWeaponTask : InstantTask
{
    protected override void Do()
    {
        if (QuestReferences.QuestManagerInstance.GetQuestInfo().WeaponName is not "" and var weapon) QuestReferences.PlayerHelper.EquipQuestWeapon(weapon);
    }
}

/// <summary>Takes back the quest's weapon, and everything else that the player was lent.</summary>
public sealed class RemoveQuestWeaponTask : InstantTask
{
    protected override void Do()
    {
        QuestReferences.PlayerHelper.UnequipQuestWeapon();
        QuestReferences.PlayerHelper.TakeBackLoans();
    }
}

/// <summary>Gives the player this parachute, unless he already has something on his back to fly down with.</summary>
public sealed class PackParachuteTask : InstantTask
{
    [SelectiveString("Item")] internal string parachute = "";

    /// <summary>A thing on the back with which one can fly down, but which is no use for this flight.</summary>
    internal string unfit = "";

    protected override void Do()
    {
        var (slots, storage) = (QuestReferences.SlotsManagerInstance, QuestReferences.StorageManagerInstance);
        if (slots.GetSupportItemInSlot(SupportItemSlot.BackPack) is ParachuteSupportInfo worn && worn.GetName() != unfit
            && storage.IsItemBought(worn.GetName())) return;
        QuestReferences.LoanManagerInstance.Lend(parachute);
    }

    protected override void OnCheck() => Require(parachute != "");
}

/// <summary>Switches the police off or on: while they are off, nothing that the player does is a crime.</summary>
public sealed class ChangeFreezeCriminalPoints : InstantTask
{
    internal bool isFreeze;

    protected override void Do() => QuestReferences.PoliceHelper.ChangeFreezeCriminalPoints(isFreeze);
}

/// <summary>Makes the police forget the player.</summary>
public sealed class ClearCriminalTask : InstantTask
{
    protected override void Do() => QuestReferences.PoliceHelper.ResetCriminal();
}

/// <summary>Keeps traffic out of the streets, or lets it in again.</summary>
public sealed class CloseStreetsTask : InstantTask
{
    internal bool isClosed = true;

    protected override void Do() => QuestReferences.TrafficHelper.CloseStreets(isClosed);
}

/// <summary>Whether passers-by are removed, too.</summary>
public sealed class ClearAreaTask : InstantTask
{
    internal float radius;

    protected override void Do() => QuestReferences.SpawnCleaner.Clear(Transform.Position, radius);
    protected override void OnCheck() => Require(radius > 0);
}

/// <summary>Makes the player invulnerable, or vulnerable again.</summary>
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

/// <summary>Hides things of the city.</summary>
public sealed class HideGameObjectTask : InstantTask
{
    internal SpatialObjectData[] spatialObjects = [];

    protected override void Do()
    {
        foreach (var one in spatialObjects) QuestReferences.SpatialObjectHelper.EnableObjectById(one.SpatialObjectId, false);
    }

    protected override void OnCheck() => Require(spatialObjects.Length > 0);
}

/// <summary>Keeps the player inside a circle.</summary>
public sealed class SetQuestZoneTask : InstantTask
{
    /// <summary>The middle of the circle, if it is not the task's own place.</summary>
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

    /// <summary>Said when the time is over.</summary>
    internal string lateKey = "";

    /// <summary>Whether the police are switched on again when the time is over.</summary>
    internal bool wakesPolice;

    protected override void Do() => QuestReferences.TimerHelper.SetQuestTime(questTimeLimit, lateKey, failQuestIfTimeOver, wakesPolice);
    protected override void OnCheck() => Require(questTimeLimit > 0 && lateKey != "");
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

/// <summary>Lets a lesson go on that has waited for the quest.</summary>
public sealed class TutorialManagerReleaseTask : InstantTask
{
    protected override void Do() => QuestReferences.TutorialManagerInstance.SideRelease();
}

/// <summary>Removes all characters of the quest.</summary>
public sealed class ReleaseAllSpawnedNPCTask : InstantTask
{
    protected override void Do() => QuestReferences.NpcHelper.RemoveAllNpcsFromQuest();
}
