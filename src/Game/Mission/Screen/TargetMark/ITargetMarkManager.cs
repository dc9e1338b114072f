namespace Ostrel.Zelkor.Mission;

/// <summary>Shows on the screen where things are, also those out of sight.</summary>
public interface ITargetMarkManager : IBean
{
    /// <summary>Follows this target, until it is cleared, with a mark <paramref name="shift"/> away from it.</summary>
    void SetDefaultTarget(Transform target, Vector3 shift);

    /// <summary>With the mark a metre above it.</summary>
    void SetDefaultTarget(Transform target);

    /// <summary>Makes a point the default target for this frame.</summary>
    void UpdateSetDefaultTargetPoint(Vector3 point);
    void ClearDefaultTarget();

    /// <summary>Marks an entity, by a name of <see cref="TargetMarkType"/>. Repeat it: half a second later the mark is gone.</summary>
    void SetTarget(string targetType, int targetID, Vector3 position, Vector3 offset);
    void SetTarget(string targetType, int targetID, Vector3 position);
}

public static class TargetMarkType
{
    public const string Default = "Default";
    public const string Quest = "Quest";
    public const string Aerostat = "Aerostat";
    public const string DeliveredVehicle = "DeliveredVehicle";
    public const string QuestItemTarget = "QuestItemTarget";
    public const string EnemyTarget = "EnemyTarget";
    public const string TeammateTarget = "TeammateTarget";
    public const string SpyVehicleTarget = "SpyVehicleTarget";
}
