namespace Ostrel.Zelkor.Mission;

/// <summary>Steers the balloons that lift the entities of one manager, by the entity's id.</summary>
public interface IAerostatMover
{
    void MoveAerostatToPoint(int attachedObjectId, Vector3 point);

    /// <summary>No transform for an entity without a balloon.</summary>
    void GetAttachPoint(int attachedObjectId, out Transform? transform, out Vector3 localPoint);

    void BlowBallon(int attachedObjectId);
    void StopFollow(int attachedObjectId);
    float GetBallonHeight();
}

/// <summary>How many metres above the attach point things float.</summary>
public static class AerostatHeights
{
    public const float CarHeight = 10;
    public const float PDOHeight = 7;
    public const float NPCHeight = 7;
}
