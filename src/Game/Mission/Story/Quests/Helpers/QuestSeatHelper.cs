namespace Ostrel.Zelkor.Mission;

/// <summary>Marks the player's vehicle whenever a quest waits for him to get in: at the beginning, and after he was thrown out.</summary>
public sealed class QuestSeatHelper : Helper
{
    private const int None = -1;

    private readonly List<int> ids = [];
    private readonly Arrow arrow = new();

    /// <summary>The vehicle in which the player sat last.</summary>
    private int last = None;

    /// <summary>Where that vehicle waits for the player; nothing while no vehicle does.</summary>
    public Vector3? Place { get; private set; }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName) => last = idCar;

    /// <summary>Call it every frame, after the task has marked its own goal: getting in comes first.</summary>
    public void Mark(bool waits)
    {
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

    /// <summary>The vehicle that the quest has brought for the player, or else the one that he found himself.</summary>
    private Vector3? FindHis()
    {
        ids.Clear();
        QuestReferences.VehicleHelper.GetIdsByGroup(VehicleGroup.Player, ids);
        if (ids.Count > 0) return QuestReferences.VehicleHelper.GetQuestVehicleStatusById(ids[0])!.CurrentPosition;
        foreach (var manager in QuestReferences.VehicleManagerInstances)
            if (manager.GetVehiclePositionAndRotation(last, out var place, out _)) return place;
        return null;
    }
}
