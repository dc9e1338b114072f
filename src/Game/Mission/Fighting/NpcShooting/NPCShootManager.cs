namespace Ostrel.Zelkor.Mission;

public sealed class NPCShootManager : Behaviour, INPCShootManager, IProjectileCollisionReceiver
{
    private const float MinAutoDestroyTime = 5, MaxRayLength = 100, ChangeWeaponTime = 1, InVisionCheckAdditionalRayLength = 5;

    internal LayerMask shootLayerMask;

    [Inject] private IShootParametrs shootParametrs = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IVoidZoneManager voidZoneManager = null!;

    private readonly ShotTracerVFXParameters tracerParameters = new();
    private readonly ParentedVFXParameters muzzleFireVFXParameters = new();
    private readonly SimpleDirectedVFXParameters hitParameters = new();

    private ProjectileFlights Flights => field ??= new(poolManager, universalDialer, explosionManager, voidZoneManager);

    public bool IsAvailableToShoot(NPCWeaponConfig weaponConfig)
    {
        if (weaponConfig.Weapon is not IRangeWeapon weapon) return false;
        if (Time.Now - weaponConfig.ChangeWeaponStartTime >= ChangeWeaponTime)
            (weaponConfig.ChangeWeaponStartTime, weaponConfig.ChangeWeaponInProgress) = (-1, false);
        else if (weaponConfig.ChangeWeaponInProgress) return false;
        if (weaponConfig.CartridgeAmmo < 1)
        {
            if (weaponConfig.RechargeStartTime < 0)
            {
                if (weaponConfig.ExistingAmmo > 0) weaponConfig.RechargeStartTime = Time.Now;
                return false;
            }
            if (Time.Now - weaponConfig.RechargeStartTime <= ShotUtils.GetRechargeTime(weapon)) return false;
            RechargeWeapon(weaponConfig, weapon);
        }
        return weaponConfig.LastShootTime == 0 || Time.Now - weaponConfig.LastShootTime > ShotUtils.GetAttackDelay(weapon);
    }

    public bool TargetInVision(Vector3 shootPosition, Transform target, Vector3 targetOffset)
    {
        var way = target.Position + targetOffset - shootPosition;
        return Physics.Ray(shootPosition, way, way.Length() + InVisionCheckAdditionalRayLength, out var hit, shootLayerMask)
            && target.Object.IsInside(hit.Root);
    }

    public void NPCShoot(int id, NPCWeaponConfig weaponConfig, Transform muzzleTransform, Vector3 shootPosition, Vector3 shootDirection)
    {
        var weapon = weaponConfig.Weapon as IRangeWeapon ?? throw new InvalidOperationException("NPC try shoot without range weapon");
        tracerParameters.Set(weapon.TracerType);
        var scatter = ShotUtils.GetScatterValue(weapon, ShotUtils.TimeSinceLastShot(weaponConfig.LastShootTime));
        for (var i = 0; i < weapon.BulletsCount; i++)
        {
            // Each bullet strays from the one before.
            shootDirection += ShotUtils.GetScatterVector(scatter, shootDirection);
            SendBullet(id, weapon, shootPosition, shootDirection, muzzleTransform);
        }
        ShowFlash(weapon, muzzleTransform);
        soundManager.Play(weapon.ShootSound, shootPosition, 0);
        TellOf(id, weaponConfig, weapon, shootPosition);
    }

    public void ShootProjectile(int id, NPCWeaponConfig weaponConfig, Transform muzzleTransform,
        Vector3 shootPosition, Vector3 targetPosition, Vector3 targetDeltaPosition)
    {
        if (weaponConfig.Weapon is not IRangeWeapon { WeaponType: WeaponType.Projectile, ProjectilePrefab: { } prefab } weapon) return;
        var (from, life) = (muzzleTransform.Position, -1f);
        if (prefab.Sample.Get<Rocket>() is { } rocket)
        {
            life = Vector3.Distance(from, targetPosition) / rocket.GetSpeed() + MinAutoDestroyTime;
            targetPosition += GetShootPredictedOffset(from, targetPosition, targetDeltaPosition / Clock.Step, rocket.GetSpeed());
        }
        Flights.Take(prefab, from, targetPosition).Launch(this, id, weapon.Damage, weapon.DmgType, Vector3.Zero, life);
        soundManager.Play(weapon.ShootSound, muzzleTransform, 0);
        ShowFlash(weapon, muzzleTransform);
        TellOf(id, weaponConfig, weapon, shootPosition);
    }

    public void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result) => Flights.Land(result, spreadsFire: false);

    protected override void OnStep() => Flights.Step();

    /// <summary>How far the target will have moved when the projectile arrives; zero when the projectile can never catch up.</summary>
    internal static Vector3 GetShootPredictedOffset(Vector3 shootPosition, Vector3 targetPosition, Vector3 targetVelocity, float projectileSpeed)
    {
        var way = targetPosition - shootPosition;
        var (a, b, c) = (targetVelocity.LengthSquared() - projectileSpeed * projectileSpeed, 2 * Vector3.Dot(targetVelocity, way), way.LengthSquared());
        var discriminant = b * b - 4 * a * c;
        if (discriminant < 0 || Maths.AreClose(a, 0)) return Vector3.Zero;
        var root = MathF.Sqrt(discriminant);
        var (one, other) = ((-b - root) / (2 * a), (-b + root) / (2 * a));
        var time = one > other && other > 0 ? other : one;
        return time > 0 ? targetVelocity * time : Vector3.Zero;
    }

    private static void RechargeWeapon(NPCWeaponConfig weaponConfig, IRangeWeapon weapon)
    {
        var all = weaponConfig.ExistingAmmo + weaponConfig.CartridgeAmmo;
        weaponConfig.CartridgeAmmo = Math.Min(weapon.CartridgeClipSize, all);
        weaponConfig.ExistingAmmo = all - weaponConfig.CartridgeAmmo;
        (weaponConfig.RechargeStartTime, weaponConfig.RechargeInProgress) = (-1, false);
    }

    private void SendBullet(int id, IRangeWeapon weapon, Vector3 from, Vector3 direction, Transform muzzle)
    {
        var end = from + Maths.Normalise(direction) * MaxRayLength;
        if (Physics.Ray(from, direction, MaxRayLength, out var hit, shootLayerMask))
        {
            end = hit.Point;
            if (hit.Collider.Get<Hittable>() is { } part && hit.Root.Get<IWithID>() is { ID: var target })
                universalDialer.Dial<IHitReceiverManager>(target).Hit(new()
                {
                    OwnerId = target, OtherId = id, Damage = ShotUtils.CalculateDamage(weapon, part, hit.Distance, 0), EquilibriumDamage = 0,
                    DamageType = weapon.DmgType, HitPos = hit.Point, HitDir = direction,
                });
            else
            {
                hitParameters.Set(shootParametrs.GetEnvironmentEffect(weapon.DmgType));
                hitParameters.Set(end, -direction);
                vfxManager.PlayEffect(hitParameters);
            }
        }
        var line = end - muzzle.Position;
        tracerParameters.Set(from, line, line.Length(), null, -1);
        vfxManager.EmitEffect(tracerParameters);
    }

    private void ShowFlash(IRangeWeapon weapon, Transform muzzle)
    {
        muzzleFireVFXParameters.Set(weapon.MuzzleFireType, muzzle);
        vfxManager.PlayEffect(muzzleFireVFXParameters);
    }

    private void TellOf(int id, NPCWeaponConfig weaponConfig, IRangeWeapon weapon, Vector3 position)
    {
        if (!Maths.AreClose(weapon.AlarmRange, 0)) battlefieldManager.RegisterSource(id, BfSourceType.NPCShoot, position, weapon.AlarmRange);
        weaponConfig.LastShootTime = Time.Now;
        weaponConfig.CartridgeAmmo--;
    }
}
