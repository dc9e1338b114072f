namespace Ostrel.Zelkor.Mission;

/// <summary>Shows on the screen where things are, also those out of sight.</summary>
public interface ITargetMarkManager : IBean
{
    /// <summary>Follows this target, until it is cleared, with a mark <paramref name="shift"/> away from it.</summary>
    void SetDefaultTarget(Transform target, Vector3 shift);

    /// <summary>The same, with the mark a metre above the target.</summary>
    void SetDefaultTarget(Transform target);

    /// <summary>Makes a point the default target for this frame.</summary>
    /// <param name="isOnMap">False if the target has a sign of its own on the map.</param>
    void UpdateSetDefaultTargetPoint(Vector3 point, bool isOnMap = true);
    void ClearDefaultTarget();

    /// <summary>Marks an entity, by a name of <see cref="TargetMarkType"/>. Half a second after the last call the mark disappears.</summary>
    void SetTarget(string targetType, int targetID, Vector3 position, Vector3 offset);
    void SetTarget(string targetType, int targetID, Vector3 position);
}

public static class TargetMarkType
{
    /// <summary>From the feet up to the mark, which must not cover the target.</summary>
    internal static readonly Vector3 OverHead = new(0, 2.5f, 0), OverGiant = new(0, 4.4f, 0), OverBoss = new(0, 5.6f, 0);

    public const string Default = "Default";
    public const string Quest = "Quest";
    public const string Aerostat = "Aerostat";
    public const string DeliveredVehicle = "DeliveredVehicle";
    public const string DistantVehicle = "DistantVehicle";
    public const string QuestItemTarget = "QuestItemTarget";
    public const string EnemyTarget = "EnemyTarget";
    public const string TeammateTarget = "TeammateTarget";
    public const string SpyVehicleTarget = "SpyVehicleTarget";
}
