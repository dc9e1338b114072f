/*
 * Indexes the objects by SpatialObjectId for lookup and switching, and rebuilds the whole index
 * from AllObjects in UpdateSectorContainersHandler.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The objects of a location that quests can name.</summary>
public sealed class SpatialObjectHelper : SectorHelper<SpatialObject>;

public sealed class SpatialObjectManager : HelperManager<SpatialObject>, ISpatialObjectManager
{
    private readonly Dictionary<int, SpatialObject> spatialObjects = [];

    public SpatialObject? GetSpatialObject(int id) => spatialObjects.GetValueOrDefault(id);

    public void EnableObjectById(int id, bool status)
    {
        if (GetSpatialObject(id) is { } found) found.Object.IsActive = status;
    }

    protected override void UpdateSectorContainersHandler()
    {
        spatialObjects.Clear();
        // Add throws on a repeated id, so at most one object may still carry NonInitializedId.
        foreach (var obj in AllObjects) spatialObjects.Add(obj.SpatialObjectId, obj);
    }
}
