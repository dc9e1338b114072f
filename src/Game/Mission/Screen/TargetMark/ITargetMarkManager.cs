namespace Ostrel.Zelkor.Mission;

/// <summary>Shows on the screen where things are, also those out of sight.</summary>
public interface ITargetMarkManager : IBean
{
    /// <summary>Follows this target, until it is cleared, with a mark <paramref name="shift"/> away from it.</summary>
    void SetDefaultTarget(Transform target, Vector3 shift);

    /// <summary>With the mark a metre above it.</summary>
    void SetDefaultTarget(Transform target);

    /// <summary>Makes a point the default target for this frame.</summary>
    /// <param name="isOnMap">False if the target has a sign of its own on the map.</param>
    void UpdateSetDefaultTargetPoint(Vector3 point, bool isOnMap = true);
    void ClearDefaultTarget();

    /// <summary>Marks an entity, by a name of <see cref="TargetMarkType"/>. Repeat it: half a second later the mark is gone.</summary>
    void SetTarget(string targetType, int targetID, Vector3 position, Vector3 offset);
    void SetTarget(string targetType, int targetID, Vector3 position);
}

public static class TargetMarkType
{
    /// <summary>From the feet of a person, a giant or a boss to his mark: high enough for the mark not to cover him.</summary>
    internal static readonly Vector3 OverHead = new(0, 2.5f, 0), OverGiant = new(0, 4.4f, 0), OverBoss = new(0, 5.6f, 0);

    public const string Default = "Default";
    public const string Quest = "Quest";
    public const string Aerostat = "Aerostat";
    public const string DeliveredVehicle = "DeliveredVehicle";
    public const string QuestItemTarget = "QuestItemTarget";
    public const string EnemyTarget = "EnemyTarget";
    public const string TeammateTarget = "TeammateTarget";
    public const string SpyVehicleTarget = "SpyVehicleTarget";
}
