namespace Ostrel.Zelkor.Mission;

/// <summary>Marks the player's vehicle whenever a quest waits for him to get in: at the beginning, and after he has lost his seat.</summary>
public sealed class QuestSeatHelper : Helper
{
    private const int None = -1;

    private readonly List<int> ids = [];
    private readonly Arrow arrow = new();

    /// <summary>The vehicle in which the player sat last.</summary>
    private int last = None;

    /// <summary>Where a vehicle waits for the player; null while none does.</summary>
    public Vector3? Place { get; private set; }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName) => last = idCar;

    /// <summary>Marks the vehicle. Call it every frame after the task has marked its goal, because the player has to get in first.</summary>
    public void Mark(IQuestTask? task)
    {
        Place = task is { WaitsForDriver: true } ? FindHis(takesAny: task is not GetIntoSpawnedCarTask) : null;
        if (Place is not { } place)
        {
            if (arrow.IsShown) arrow.Hide(QuestReferences);
            return;
        }
        if (!arrow.IsShown) arrow.Show(QuestReferences, QuestReferences.GreenArrowPrefab, place);
        arrow.Follow(place);
        QuestReferences.TargetMarkManagerInstance.UpdateSetDefaultTargetPoint(place + Vector3.UnitY);
    }

    public override void ResetHelper()
    {
        Mark(null);
        last = None;
    }

    /// <summary>The vehicle in which the player sat last, or else the one that the quest has brought for him.</summary>
    /// <param name="takesAny">Whether the quest goes on in any vehicle.</param>
    private Vector3? FindHis(bool takesAny)
    {
        if (takesAny)
            foreach (var manager in QuestReferences.VehicleManagerInstances)
                if (manager.GetVehiclePositionAndRotation(last, out var place, out _)) return place;
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(VehicleGroup.Player, ids);
        return ids.Count > 0 ? QuestReferences.VehicleHelper.GetQuestVehicleStatusById(ids[0])!.CurrentPosition : null;
    }
}
