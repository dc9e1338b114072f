/*
 * Fires projectiles from each muzzle and looks after them until they land. Attack calls Launch
 * once per muzzle, which finds the aim point with a ray, takes a projectile from Flights and sends
 * it there. The projectile reports its landing to OnProjectileCollisionEnter, and Flights deals
 * out the hit, the explosion and the fire. FixedUpdateAction must go on running while anything
 * flies, since it also checks the projectiles' time limit.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Launchers. Their projectiles fly on, even when the launcher is no longer in the hand.</summary>
public class ProjectileWeaponControl : RangeWeaponTypeControl, IProjectileCollisionReceiver
{
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IVoidZoneManager voidZoneManager = null!;
    [Inject] private IUniversalDialer dialer = null!;
    [Inject] private IExplosionManager explosions = null!;

    private readonly List<Projectile> newProjectiles = [];

    /// <summary>
    /// Made at first use, because the injected services are not there yet when the fields are
    /// initialised.
    /// </summary>
    private ProjectileFlights Flights => field ??= new(poolManager, dialer, explosions, voidZoneManager);

    public override WeaponType GetWeaponType() => WeaponType.Projectile;
    /// <summary>
    /// Tells PlayerWeaponManager to keep stepping this control after its weapon was removed.
    /// </summary>
    public override bool IsHaveActivity() => !Flights.IsEmpty;
    public void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result) => Flights.Land(result, spreadsFire: true);

    private protected override void Attack()
    {
        if (RangeWeapon.ProjectilePrefab is not { } prefab) return;
        newProjectiles.Clear();
        // Held in locals, since a projectile that lands at once may explode and take the weapon
        // out of the hand in the middle of the loop.
        var (weapon, muzzles) = (RangeWeapon, Muzzles());
        for (var i = 0; i < muzzles.Count; i++) Launch(weapon, prefab, muzzles[i]);
        // Visits each pair once, for three projectiles 1-0, 2-0 and 2-1, so that those of one
        // attack do not collide with each other.
        for (var i = 1; i < newProjectiles.Count; i++)
            for (var j = 0; j < i; j++) Physics.Ignore(newProjectiles[i].ColliderMain, newProjectiles[j].ColliderMain);
        // Set after the loop, so that the scatter of all muzzles is worked out from the same time
        // since the last shot.
        LastShootTime = Time.Now;
        GameStatisticsManager.SendSimpleEvent(GameStatisticsType.ShootProjectile, 1);
    }

    private protected override void FixedUpdateAction()
    {
        base.FixedUpdateAction();
        Flights.Step();
    }

    private void Launch(IRangeWeapon weapon, Template prefab, Transform muzzle)
    {
        var (position, ahead) = (muzzle.Position, muzzle.Forward);
        var ray = ShotUtils.MakePreshotDirection(weapon, TimeSinceLastShot(), IsAimed ? GetCameraUseDirection(muzzle) : ahead, ShotUtils.MaxRayLength);
        var aim = Send(position, ray, useRaycastOffset: true);
        // A shot from the driver's seat begins outside the car.
        var exit = GetModificator().BoundsExitPoint(position, ray, ray.Length());
        if (Vector3.Dot(exit - position, ray) > 0) position = exit;
        // BesideMuzzle, if there is one, takes precedence over both the muzzle and the exit point.
        position = BesideMuzzle ?? position;
        // Muzzles sit close to the hull of the player's own vehicle, which is never the target.
        var isHull = !aim.Missed && PlayerManager.IsCarIDPlayer(aim.ShootedHittableID);
        // If something touches the barrel, the point that is hit lies behind the muzzle.
        var isTouching = !aim.Missed && !isHull && Vector3.Dot(aim.HitPosition - position, ahead) < 0;
        // When touching something or aiming at the own hull, the hit point would turn the
        // projectile backwards or into the vehicle, so it is sent along the ray instead.
        var (target, ownSpeed) = (isTouching || isHull ? position + ray : aim.HitPosition, PlayerManager.GetPlayerVelocity());
        if (PlayerManager.IsPlayerCarDrive() && prefab.Sample.Get<Rocket>() is { } rocket)
        {
            // It takes the speed of his vehicle along, and must still fly to where the crosshair is.
            var lead = NPCShootManager.GetShootPredictedOffset(position, target, -ownSpeed, rocket.GetSpeed());
            // Makes the same test as Projectile.Start, which adds the owner's speed only within
            // about 72 degrees of his direction. If the corrected shot fails it, the speed is
            // zeroed as well, or Start might still add it to the uncorrected shot and carry the
            // rocket past the target.
            if (Projectile.IsAlong(target + lead - position, ownSpeed)) target += lead;
            else ownSpeed = Vector3.Zero;
        }
        var projectile = Flights.Take(prefab, position, target);
        // The −1 leaves the projectile its own time limit.
        projectile.Launch(this, PlayerManager.GetPlayerID(), weapon.Damage, weapon.DmgType, ownSpeed, -1);
        newProjectiles.Add(projectile);
        Physics.Ignore(projectile.Object, muzzle.Object.Root);

        SoundManager.SetPitch(SoundManager.Play(weapon.ShootSound, muzzle, 0), weapon.ShootPitch);
        MuzzleFireVFXParameter.Set(weapon.MuzzleFireType, muzzle);
        VFXManager.PlayEffect(MuzzleFireVFXParameter);
        if (SubShootVFXParameters is not null) VFXManager.EmitEffect(SubShootVFXParameters);
        muzzle.Object.FindUp<WeaponModelHelper>()?.Fire();
        EventController.RaiseEvent<PlayerShotEvent>(new(aim.HitPosition, weapon.RecoilForce));
        // Comes last, because landing returns the projectile to its pool and the blast may remove
        // the weapon.
        if (isTouching) projectile.ForceOnCollisionEnter(aim.ShootedHittableID, aim.HitPosition, aim.HitPosition - position);
    }
}

/// <summary>Grenades that are thrown by hand.</summary>
public sealed class GrenadeWeaponControl : ProjectileWeaponControl
{
    public override WeaponType GetWeaponType() => WeaponType.Grenade;

    private protected override bool FailAmmoAttackSound() => false;

    /// <summary>
    /// Does nothing while the equipped weapon is no IGrenadeWeapon.
    /// </summary>
    private protected override void FixedUpdateReadyAction()
    {
        if (RangeWeapon is IGrenadeWeapon) base.FixedUpdateReadyAction();
    }
}
