/*
 * Adds the weapon manager and the weapon selector to the mission scene. GunRig builds the manager
 * with one mask for shots, a separate one for throwers, and a table that pairs kinds of damage
 * with the effect of a hit on the surroundings.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Guns : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Weapons", GunRig.Make(), new WeaponSelectorController());
}

/// <summary>What the player's shots can hit, and how a hit on a wall looks.</summary>
public static class GunRig
{
    /// <summary>The layers that stop a bullet.</summary>
    public static readonly LayerMask InTheWay =
        GameLayers.City | GameLayers.Props | GameLayers.People | GameLayers.Ragdolls | GameLayers.Vehicles
            | GameLayers.WithoutWheels | GameLayers.Water | GameLayers.Balloons;

    /// <summary>
    /// Each call makes a new manager with its own config, while the InTheWay mask is shared. A new
    /// layer that should stop bullets belongs in that mask.
    /// </summary>
    public static PlayerWeaponManager Make() => new()
    {
        config = new()
        {
            shotLayerMask = InTheWay,
            throwerLayerMask = GameLayers.Sources,
        },
        defaultEffect = VisualEffectType.HitDust,
        environmentEffects =
        [
            new(DamageType.Bullet, VisualEffectType.HitDust),
            new(DamageType.Energy, VisualEffectType.HitSparks),
            new(DamageType.EyeLaser, VisualEffectType.HitSparks),
            new(DamageType.Fire, VisualEffectType.HitFire),
            new(DamageType.Acid, VisualEffectType.AcidEnvironment),
            new(DamageType.Dance, VisualEffectType.DanceHit),
        ],
    };
}
