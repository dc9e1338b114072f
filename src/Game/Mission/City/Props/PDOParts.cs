namespace Ostrel.Zelkor.Mission;

/// <summary>A piece of the scenery that the prop takes along when it moves.</summary>
public sealed class PDOPart(PieceView renderer)
{
    /// <summary>Draws the part while the prop stands.</summary>
    public PieceView Renderer => renderer;

    /// <summary>Shapes that the part can have after the prop has given way. One of them is chosen at random. The list is empty or has at least two.</summary>
    internal Shape[] MeshVariables = [];

    /// <summary>Draws the part while the prop moves.</summary>
    internal MeshView? TemplateInstance;
}

/// <summary>What is seen and heard when a prop gives way. The effect has the place's direction.</summary>
public sealed record PDOEffect(Transform OnTurnDynamicVFXPlace)
{
    public string OnTurnDynamicVFXType { get; init; } = VisualEffectType.None;
    public string OnTurnDynamicSound { get; init; } = SoundType.None;
}

/// <summary>How a prop shows hits of one kind.</summary>
public readonly record struct PDOHitEffect(DamageType DamageType, string HitEffect, string SoundEffect);

/// <summary>Marks a collider as part of a prop.</summary>
public sealed class PDOSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.PDO;
}

/// <summary>What a prop reports to its manager.</summary>
public interface IPDOReceiver
{
    /// <summary>Called before the prop shows or hides itself.</summary>
    void OnTogglePDO(PseudoDynamicObject pdo, bool status);

    void OnPDOBecomeDynamic(PseudoDynamicObject pdo);
    void OnPDOLooted();
}

/// <summary>The managers that a prop calls; all props of a mission share one record.</summary>
internal sealed record PDOServices(
    IUniversalDialer UniversalDialer,
    IGeneratorID GeneratorID,
    IExplosionManager ExplosionManager,
    IVFXManager VFXManager,
    ISoundManager SoundManager,
    IPickupManager PickupManager,
    Template SubRendererTemplate,
    IPDOReceiver PdoReceiver,
    IPoolManager PoolManager);
