namespace Ostrel.Zelkor.Mission;

/// <summary>Knows where water is and how deep something lies in it.</summary>
public interface IWaterManager : IBean
{
    WaterInteractionType GetWaterInteractionType(Vector3 position);

    /// <param name="waterHeight">The height of the surface above the point; 0 if the point is not in water.</param>
    WaterInteractionType GetWaterInteractionType(Vector3 position, out float waterHeight);

    /// <summary>True also where the water is too shallow to count as wading.</summary>
    bool IsInWater(Vector3 position);

    /// <param name="deepValue">The height of the surface, in spite of its name.</param>
    bool IsInWater(Vector3 position, out float deepValue);

    void AddBounds(IWaterBounds bounds);

    /// <summary>The height at which a swimmer's feet hang.</summary>
    bool GetWaterLevelWithSwimOffset(Vector3 position, out float waterHeight);

    /// <summary>Shows or hides the effect of looking from under water. Repeating the same call does nothing.</summary>
    void ToggleUnderwaterEffect(bool status);

    /// <summary>How far above the swimming height a ledge may be to climb out.</summary>
    float GetOutOffset();

    /// <summary>The distance to the water's edge in this direction, as a negative number. Upwards that is the depth of the point. 0 outside water.</summary>
    float GetWaterPointDistanceToSurface(Vector3 position, Vector3 direction);

    /// <summary>Starts a lasting effect on something that moves through water. <see cref="EmitWaterVFX"/> works only after this.</summary>
    void PlayWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity);

    void EmitWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity);
    void StopWaterVFX(WaterEffectType effectType, Transform parent);
}

/// <summary>One body of water.</summary>
public interface IWaterBounds
{
    Vector3 Center { get; }

    /// <summary>Half the size of the water.</summary>
    Vector3 Extents { get; }

    Matrix4x4 LocalToWorldMatrix { get; }
    bool Contains(Vector3 worldPosition);

    /// <summary>Returns false, and a height of 0, for a position outside the water.</summary>
    bool GetWaterInteraction(Vector3 worldPosition, out float waterHeight);

    /// <summary>The distance to the water's edge in a direction, as a negative number, and the height of the point where the edge is reached.</summary>
    float GetWaterInteraction(Vector3 worldPosition, Vector3 direction, out float waterHeight);
}

/// <summary>The darkened view of a camera under water.</summary>
public interface IUnderwaterVisualEffect : IBean
{
    /// <summary>Fades within a second of real time.</summary>
    void ToggleUnderwaterEffect(bool status);
}

public enum WaterInteractionType
{
    None = 0,
    Walking = 1,
    Swiming = 2,
    Underwater = 3,
}

public enum WaterEffectType
{
    none = 0,
    WaterTrail = 1,
    WaterAerosol = 2,
}
