namespace Ostrel.Zelkor.Mission;

/// <summary>Makes every blast of the game.</summary>
public interface IExplosionManager : IBean
{
    /// <summary>Makes a blast. It hurts and pushes everything at once, and may set off others.</summary>
    /// <param name="initiatorId">The runtime id of the person who caused the blast; -1 for nobody.</param>
    /// <param name="ignoredColliders">The blast treats these as if they were not there.</param>
    /// <exception cref="ArgumentException">The table of explosions lacks this type.</exception>
    void InitExplosion(int initiatorId, ExplosionType explosionType, Vector3 point, Collider[]? ignoredColliders = null);
}

/// <summary>Owns things that a blast hurts or moves.</summary>
public interface IExplodableManager : IDialableManager
{
    /// <summary>Called once for each entity and blast. Damage and force are already reduced by the distance.</summary>
    void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode);
}

public enum ExplosionType
{
    Grenade = 0,
    Car = 1,
    Aerostat = 2,
    NPCLauncherRocket = 3,
    RedBarrel = 4,
    ImpactLanding = 5,
    ExplosiveBullet = 6,
    HeavyImpactBullet = 7,
    VacuumBullet = 8,
    ZombieExplosion = 9,
    GroundSmashHeavy = 10,
    IgnitionExplosion = 11,
    AcidPuddle = 12,

    /// <summary>The blast of a weapon against vehicles.</summary>
    Rocket = 20,
}
