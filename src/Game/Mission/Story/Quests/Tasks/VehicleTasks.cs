namespace Ostrel.Zelkor.Mission;

/// <summary>Creates a vehicle.</summary>
public sealed class SpawnQwestCarTask : InstantTask
{
    internal VehicleGroup vehicleGroup = VehicleGroup.Player;
    internal bool failQuestIfDestroy = true;
    [SelectiveString("Vehicle")] internal string vehicleName = "";
    internal CarBehaviourType carBehaviourType = CarBehaviourType.CowardCar;
    [SelectiveString("NPC")] internal string[] npcNames = [];

    /// <summary>The place, if it is not the task's own.</summary>
    internal Transform? spawnPosition;
    internal float clearAreaRadius = 2;

    protected override void Do()
    {
        var place = spawnPosition ?? Transform;
        QuestReferences.SpawnCleaner.Clear(place.Position, clearAreaRadius);
        var id = QuestReferences.VehicleHelper.SpawnQuestCarAtPosition(vehicleName, npcNames, carBehaviourType, place.Position, place.Rotation, vehicleGroup);
        if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(id) is { } status) status.FailQuestIfDestroyed = failQuestIfDestroy;
    }

    protected override void OnCheck() => Require(vehicleName != "");
}

/// <summary>Leaves vehicles to the city.</summary>
public sealed class ReleaseSpawnedCarTask : InstantTask
{
    internal VehicleGroup groupForRemove = VehicleGroup.Player;

    protected override void Do()
    {
        var ids = new List<int>();
        QuestReferences.VehicleHelper.GetIdsByGroup(groupForRemove, ids);
        foreach (var id in ids) QuestReferences.VehicleHelper.RemoveVehicleFromQuest(id);
    }
}

/// <summary>Puts the player somewhere else.</summary>
public sealed class TeleportPlayerToPositionTask : AbstractTask
{
    internal Transform? teleportPosition;

    /// <summary>Whether the player's vehicle goes with him.</summary>
    internal bool forceTeleport;

    /// <summary>Whether the player may also get there by himself, if he cannot be put there.</summary>
    internal bool orByHimself;

    protected override void SetUpTask()
    {
        var place = teleportPosition ?? Transform;
        var isThere = Take();
        if (!isThere)
        {
            // A player who sits at a wheel or lies on the ground must let go of that first.
            QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.OnQuestRestart();
            isThere = Take();
        }
        if (isThere || orByHimself) FinishTask();
        else QuestReferences.QuestManagerInstance.FailCurrentQuest();

        bool Take() => QuestReferences.PlayerHelper.TeleportPlayer(place.Position, place.Rotation, forceTeleport);
    }
}
