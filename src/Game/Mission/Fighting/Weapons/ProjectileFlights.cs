namespace Ostrel.Zelkor.Mission;

/// <summary>The projectiles of one launcher that are in the air. Each lands once, and then hits, explodes and burns.</summary>
public sealed class ProjectileFlights(IPoolManager pool, IUniversalDialer dialer, IExplosionManager explosions, IVoidZoneManager voidZones)
{
    private readonly List<Projectile> flying = [], stepped = [];

    public bool IsEmpty => flying.Count == 0;

    /// <summary>Takes a projectile out of its pool, at the muzzle and turned to the target, ready to be launched.</summary>
    public Projectile Take(Template prefab, Vector3 from, Vector3 target)
    {
        var projectile = pool.GetFromPool<Projectile>(prefab, from, Maths.LookRotation(target - from));
        flying.Add(projectile);
        return projectile;
    }

    /// <summary>Call it once in each physics step.</summary>
    public void Step()
    {
        if (flying.Count == 0) return;
        stepped.AddRange(flying); // a copy: a projectile whose time is over leaves the list
        foreach (var projectile in stepped)
            if (flying.Contains(projectile)) projectile.ProceedOnFixedUpdate();
        stepped.Clear();
    }

    /// <param name="spreadsFire">Whether the fire spreads over the ground instead of burning in one place.</param>
    public void Land(in ProjectileCollisionEnterResult result, bool spreadsFire)
    {
        var (projectile, hit, point) = (result.projectile, result.ShootedHittableID, result.HitPosition);
        var (owner, type) = (projectile.OwnerID, projectile.ExplosionType);
        // A projectile does not hit its own shooter.
        if (hit != -1 && hit == owner || !flying.Remove(projectile)) return;
        pool.ReturnToPool(projectile);
        if (hit != -1 && owner != -1)
        {
            if (type == ExplosionType.Aerostat) dialer.Dial<IAerostatAttacherManager>(hit).AttachAerostat(hit, point);
            else
                dialer.Dial<IHitReceiverManager>(hit).Hit(new()
                {
                    OwnerId = hit, OtherId = owner, Damage = projectile.ImpactDamage, DamageType = projectile.DamageType,
                    IsMissile = true, HitPos = point, HitDir = result.ShootDirection,
                });
        }
        explosions.InitExplosion(owner, type, point);
        if (projectile.VoidZoneType == "") return;
        if (spreadsFire && projectile.VoidZoneType == VoidZoneType.Fire)
            voidZones.CreateMultyEffectVoidZone(owner, VoidZoneType.Fire, point, projectile.VoidZoneRadius);
        else voidZones.CreateRoundVoidZone(owner, projectile.VoidZoneType, point, projectile.VoidZoneRadius);
    }
}
