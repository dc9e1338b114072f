namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Whenever a quest waits for the player to sit in his vehicle, that vehicle has its mark: at the beginning, and after he was thrown out of it.
/// </summary>
public sealed class QuestSeatHelper : Helper
{
    private const int None = -1;

    private readonly List<int> ids = [];
    private readonly Arrow arrow = new();

    /// <summary>In which he sat last, from when the quest first let him drive.</summary>
    private int last = None;

    /// <summary>Where it waits for him; nothing while it does not.</summary>
    public Vector3? Place { get; private set; }

    /// <summary>Every frame, after the task has marked its own goal: first he has to get in.</summary>
    public void Mark(bool waits)
    {
        if (!waits && QuestReferences.PlayerManagerInstance.IsPlayerCarDrive() && QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is IPlayerActorWithVehicle rider
            && rider.TryGetVehicleId(out var id)) last = id;
        Place = waits ? FindHis() : null;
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
        Mark(waits: false);
        last = None;
    }

    /// <summary>The one that he was thrown out of, which may be any, or else what the quest has brought for him.</summary>
    private Vector3? FindHis()
    {
        foreach (var manager in QuestReferences.VehicleManagerInstances)
            if (manager.GetVehiclePositionAndRotation(last, out var place, out _)) return place;
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(VehicleGroup.Player, ids);
        return ids.Count > 0 ? QuestReferences.VehicleHelper.GetQuestVehicleStatusById(ids[0])!.CurrentPosition : null;
    }
}
