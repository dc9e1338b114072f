namespace Ostrel.Zelkor.Mission;

/// <summary>Brings a vehicle.</summary>
public sealed class SpawnQwestCarTask : InstantTask
{
    internal VehicleGroup vehicleGroup = VehicleGroup.Player;
    internal bool failQuestIfDestroy = true;
    [SelectiveString("Vehicle")] internal string vehicleName = "";
    internal CarBehaviourType carBehaviourType = CarBehaviourType.CowardCar;
    [SelectiveString("NPC")] internal string[] npcNames = [];

    /// <summary>If not the task's own place.</summary>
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

/// <summary>Lets vehicles go: they stay in the city.</summary>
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

    /// <summary>With his vehicle.</summary>
    internal bool forceTeleport;

    /// <summary>If he can't be taken there, he gets there by himself.</summary>
    internal bool orByHimself;

    protected override void SetUpTask()
    {
        var place = teleportPosition ?? Transform;
        var isThere = Take();
        if (!isThere)
        {
            // Sitting at a wheel or lying on the ground, he lets go of that first.
            QuestReferences.CurrentActorProcessorInstance.GetCurrentActor()?.OnQuestRestart();
            isThere = Take();
        }
        if (isThere || orByHimself) FinishTask();
        else QuestReferences.QuestManagerInstance.FailCurrentQuest();

        bool Take() => QuestReferences.PlayerHelper.TeleportPlayer(place.Position, place.Rotation, forceTeleport);
    }
}
