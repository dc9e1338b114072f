namespace Ostrel.Zelkor.Mission;

/// <summary>Makes patches of ground that hurt everybody in them, such as burning petrol. Without a name nothing happens.</summary>
public interface IVoidZoneManager : IBean
{
    /// <param name="voidZoneName">One of <see cref="VoidZoneType"/>.</param>
    void CreateVoidZone(int initiatorID, string voidZoneName, ITopology topology);

    void CreateRoundVoidZone(int initiatorID, string voidZoneName, Vector3 point, float radius);
    void CreateBoxVoidZone(int initiatorID, string voidZoneName, Vector3 point, Quaternion rotation, Vector3 size);

    /// <summary>Makes a patch on the ground below the point, with others scattered around it. Without ground nothing happens.</summary>
    void CreateMultyEffectVoidZone(int initiatorID, string voidZoneName, Vector3 point, float radius);
}

/// <summary>Owns things that such ground hurts.</summary>
public interface IVoidZoneReactable : IDialableManager
{
    void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint);
}

public static class VoidZoneType
{
    public const string Acid = "Acid";
    public const string Fire = "Fire";
    public const string Lava = "Lava";
}

public enum VoidZonePlacementType
{
    Round = 0,
    Box = 1,
}
