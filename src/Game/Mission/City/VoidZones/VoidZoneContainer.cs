/*
 * Keeps the shape, effect and hit times of one zone for VoidZoneManager, which must call MakeRound
 * or MakeBox before it shows the effect, because these also hand the shape to the effect.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>One patch of ground that hurts now.</summary>
internal sealed class VoidZoneContainer(int initiatorID, IVoidZoneInfo parameters, Vector3 point, VoidZoneEffectParametrs effect)
{
    /// <summary>When each entity was last hurt here.</summary>
    public Dictionary<int, float> HittedObjects { get; } = [];

    /// <summary>
    /// The manager passes this same object to start the effect and later to stop it.
    /// </summary>
    public VoidZoneEffectParametrs EffectParametrs => effect;
    public int InitiatorID => initiatorID;
    public IVoidZoneInfo Parameters => parameters;
    public Vector3 Point => point;
    /// <summary>
    /// Round, with a radius of 0, until MakeRound or MakeBox is called.
    /// </summary>
    public VoidZonePlacementType PlacementType { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public float Radius { get; private set; }
    public Vector3 Size { get; private set; }
    /// <summary>
    /// Taken once, at construction. The zone's LifeTime counts from here.
    /// </summary>
    public float CreateTime { get; } = Time.Now;

    public Form Form => PlacementType == VoidZonePlacementType.Round ? Form.Sphere(point, Radius) : Form.Box(point, Size, Rotation);

    public void MakeRound(float radius)
    {
        (PlacementType, Radius) = (VoidZonePlacementType.Round, radius);
        EffectParametrs.Set(point, radius);
    }

    public void MakeBox(Quaternion rotation, Vector3 size)
    {
        (PlacementType, Rotation, Size) = (VoidZonePlacementType.Box, rotation, size);
        EffectParametrs.Set(point, rotation, size);
    }
}
