namespace Ostrel.Zelkor.Mission;

/// <summary>An object of the city that quests can name.</summary>
public sealed class SpatialObject : Component
{
    public const int NonInitializedId = int.MinValue;

    internal int gameObjectId = NonInitializedId;

    /// <summary>Unique in its city, and the same in every game.</summary>
    public int SpatialObjectId => gameObjectId;
}

/// <summary>Points from a quest's data to an object of the city.</summary>
public sealed class SpatialObjectData
{
    internal int gameObjectId = SpatialObject.NonInitializedId;

    public int SpatialObjectId { get => gameObjectId; set => gameObjectId = value; }

    /// <summary>Without an object nothing changes.</summary>
    public void SetSpatialObject(SpatialObject? spatialObject)
    {
        if (spatialObject is not null) gameObjectId = spatialObject.SpatialObjectId;
    }
}
