namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Which effect is meant, and where. The identificator tells lasting effects of one key apart: effects on an object take
/// the object's number, all others share one.
/// </summary>
public abstract class VFXParameters(string effectType = VisualEffectType.None, int identificator = 0)
{
    private protected string EffectType = effectType;
    private protected int InstanceIdentificator = identificator;

    public string Type => EffectType;
    public int Identificator => InstanceIdentificator;

    public void Set(string type) => EffectType = type;
    public void Set(string type, int identificator) => (EffectType, InstanceIdentificator) = (type, identificator);
}

/// <summary>An effect at a point.</summary>
public class SimplePointVFXParameters : VFXParameters
{
    public SimplePointVFXParameters() { }
    public SimplePointVFXParameters(string effectType) : base(effectType, 1) { }

    public Vector3 Position { get; private protected set; }

    public void Set(Vector3 position) => Position = position;
}

/// <summary>A blast of a size.</summary>
public sealed class SizedExplosionParametrs : SimplePointVFXParameters
{
    public float Radius { get; private set; }

    public void Set(Vector3 position, float radius) => (Position, Radius) = (position, radius);
}

/// <summary>An area on the ground, round or as a box.</summary>
public sealed class VoidZoneEffectParametrs : SimplePointVFXParameters
{
    public VoidZonePlacementType PlacementType { get; private set; }
    public Quaternion Rotation { get; private set; }
    public float Radius { get; private set; }
    public Vector3 Size { get; private set; }

    public void Set(Vector3 position, float radius) =>
        (PlacementType, Position, Radius) = (VoidZonePlacementType.Round, position, radius);

    public void Set(Vector3 position, Quaternion rotation, Vector3 size) =>
        (PlacementType, Position, Rotation, Size) = (VoidZonePlacementType.Box, position, rotation, size);
}

/// <summary>An effect at a point that goes one way.</summary>
public sealed class SimpleDirectedVFXParameters : VFXParameters
{
    public SimpleDirectedVFXParameters() { }
    public SimpleDirectedVFXParameters(string effectType) : base(effectType) { }

    public Vector3 Position { get; private set; }
    public Vector3 Direction { get; private set; }

    public void Set(Vector3 position, Vector3 direction) => (Position, Direction) = (position, direction);
}

/// <summary>The visible path of a shot.</summary>
public sealed class ShotTracerVFXParameters : VFXParameters
{
    public ShotTracerVFXParameters() { }
    public ShotTracerVFXParameters(string effectType) : base(effectType) { }

    public Vector3 Position { get; set; }
    public Vector3 Direction { get; set; }
    public float Length { get; set; }

    /// <summary>-1 keeps the effect's own width.</summary>
    public float WidthMultiplier { get; set; }

    /// <summary>A beam that lasts.</summary>
    public bool Continuously { get; set; }

    public Transform? Muzzle { get; set; }

    public void Set(Vector3 position, Vector3 direction, float length, Transform? muzzle, float widthMultiplier) =>
        (Position, Direction, Length, Muzzle, WidthMultiplier) = (position, direction, length, muzzle, widthMultiplier);

    public void Set(string type, int identificator, Vector3 position, Vector3 direction, float length, Transform? muzzle)
    {
        Set(type, identificator);
        (Position, Direction, Length, Muzzle) = (position, direction, length, muzzle);
    }
}

/// <summary>An effect that goes with an object.</summary>
public class ParentedVFXParameters : VFXParameters
{
    public ParentedVFXParameters() { }
    public ParentedVFXParameters(string effectType, Transform parent, Vector3 offset) : base(effectType, parent.Object.Id) =>
        (Parent, Offset) = (parent, offset);

    public Transform? Parent { get; private protected set; }

    /// <summary>In the parent's space.</summary>
    public Vector3 Offset { get; private protected set; }

    public void Set(string type, Transform? parent) => Set(type, parent, Vector3.Zero);

    /// <summary>Without a parent nothing changes.</summary>
    public void Set(string type, Transform? parent, Vector3 offset)
    {
        if (!parent.IsAlive) return;
        Set(type, parent!.Object.Id);
        (Parent, Offset) = (parent, offset);
    }
}

/// <summary>Smoke from a tyre.</summary>
public sealed class TireParentedVFXParameters : ParentedVFXParameters
{
    public Vector3 ParentVelocity { get; private set; }

    /// <summary>In world space.</summary>
    public Vector3 EmitPosition { get; private set; }

    public void Set(Vector3 parentVelocity, Vector3 emitPosition) => (ParentVelocity, EmitPosition) = (parentVelocity, emitPosition);
}

/// <summary>What a boat stirs up.</summary>
public sealed class BoatEffectsParentedVFXParameters : ParentedVFXParameters
{
    public Vector3 ParentVelocity { get; private set; }

    public void Set(Vector3 parentVelocity) => ParentVelocity = parentVelocity;
}

/// <summary>A box around an object.</summary>
public sealed class SizedBoxEffectParametrs : ParentedVFXParameters
{
    public Vector3 Dimensions { get; private set; }
    public Vector3 PosOffset { get; private set; }

    public void Set(string type, Transform parent, Vector3 posOffset, Vector3 dimensions)
    {
        Set(type, parent.Object.Id);
        (Parent, PosOffset, Dimensions) = (parent, posOffset, dimensions);
    }
}

/// <summary>An effect in front of a screen.</summary>
public sealed class BaseUIVFXParameters : VFXParameters
{
    private readonly IUICameraManager uiCameraManger;
    private readonly float halfFar;

    public BaseUIVFXParameters(string effectType, Element targetRect, Vector3 viewPosition, IUICameraManager uiCameraManger) : base(effectType,
        targetRect.Object.Id)
    {
        (TargetRect, this.uiCameraManger) = (targetRect, uiCameraManger);
        halfFar = uiCameraManger.GetFarClipPlane() * 0.5f;
        ViewPosition = viewPosition;
    }

    public Element TargetRect { get; }
    public Vector3 WorldPosition { get; private set; }

    /// <summary>0 to 1 from the left and from below.</summary>
    public Vector3 ViewPosition
    {
        get;
        set
        {
            field = value with { Z = halfFar };
            WorldPosition = uiCameraManger.ViewportToWorldPoint(field);
        }
    }
}
