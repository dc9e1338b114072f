namespace Ostrel.Zelkor.Mission;

/// <summary>The guns of a car that drives by itself: they follow the player as long as its driver lives.</summary>
public sealed class VehicleWeaponController(IComplexCarPresenter presenter, IPlayerManager playerManager, INPCShootManager npcShootManager,
    CarStatus carStatus, NPCWeaponConfig config, int vehicleId)
{
    /// <summary>A muzzle fires at what lies within so many degrees, drawn anew each time.</summary>
    private static readonly RangedFloat TargetAngle = new(5, 25);

    private readonly Turret[] mainGuns = presenter.GetMainGuns();
    private float[] lastShotMainGuns = [];
    private float fireRate = 1;
    private bool init;

    public void Init()
    {
        if (config.Weapon is RangeWeaponInfo gun) fireRate = gun.FireRate > 0 ? 1 / gun.FireRate : 1;
        lastShotMainGuns = new float[mainGuns.Length];
        Array.Fill(lastShotMainGuns, Time.Now);
        init = true;
    }

    /// <summary>Once in each physics step.</summary>
    public void FixedUpdateProcess()
    {
        if (!init) return;
        init = carStatus is { IsDead: false, NpcStatus: [{ IsDead: false }, ..] };
        if (!init) return;
        foreach (var gun in mainGuns) gun.AimProcess(playerManager.GetPlayerPosition(), Clock.Step);
    }

    /// <summary>Every gun that is ready and points to the player.</summary>
    public void Fire()
    {
        if (!init) return;
        for (var i = 0; i < mainGuns.Length; i++)
        {
            if (Time.Now <= lastShotMainGuns[i] + fireRate) continue;
            lastShotMainGuns[i] = Time.Now;
            Shooting(mainGuns[i]);
        }
    }

    private void Shooting(Turret gun)
    {
        var target = playerManager.GetPlayerPosition() + Vector3.UnitY;
        foreach (var muzzle in gun.FireTransforms)
            if (Maths.Angle(target - muzzle.Position, muzzle.Forward) < TargetAngle.Random())
                npcShootManager.ShootProjectile(vehicleId, config, muzzle, muzzle.Position, target, Vector3.Zero);
    }
}
