/*
 * Records whether an object was active before a quest first switches it, and restores that state
 * on reset.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Hides and shows objects of the city for a quest.</summary>
public sealed class QuestSpatialObjectHelper : Helper
{
    private readonly Dictionary<int, bool> defaultValues = [];

    public void EnableObjectById(int id, bool status)
    {
        SaveDefaultValue(id);
        QuestReferences.SpatialObjectManagerInstance.EnableObjectById(id, status);
    }

    public void SaveDefaultValue(int transformId)
    {
        // TryAdd keeps the first state: an active object that is hidden and then saved again stays
        // recorded as active. Unknown ids are not recorded.
        if (QuestReferences.SpatialObjectManagerInstance.GetSpatialObject(transformId) is { } found) defaultValues.TryAdd(transformId, found.Object.IsActive);
    }

    public override void ResetHelper()
    {
        foreach (var (id, status) in defaultValues) QuestReferences.SpatialObjectManagerInstance.EnableObjectById(id, status);
        defaultValues.Clear();
    }
}
