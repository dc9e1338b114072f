namespace Ostrel.Zelkor.Mission;

/// <summary>What the shots of all the player's weapons can meet.</summary>
public sealed class WeaponConfig
{
    internal LayerMask shotLayerMask;

    /// <summary>What streams of flames and the like can meet.</summary>
    internal LayerMask throwerLayerMask;

    /// <summary>How far a bullet flies on after it has bounced.</summary>
    internal float ricochetDistance = 30;

    public LayerMask GetShootLayerMask() => shotLayerMask;
    public LayerMask GetThrowerLayerMask() => throwerLayerMask;
    public float GetRicochetDistance() => ricochetDistance;
}

/// <summary>The visible effect of a hit on scenery.</summary>
public readonly record struct EnvironmentEffect(DamageType DamageType, [field: SelectiveString("VisualEffect")] string VisualEffect);

/// <summary>Names in the animators of weapon models that have to get going before they fire.</summary>
public static class WeaponAnimationsContainer
{
    public const string ShootingName = "Shooting", PrepareName = "Prepare";

    public static readonly int ShootingHash = Animator.Hash(ShootingName), PrepareHash = Animator.Hash(PrepareName);
}
