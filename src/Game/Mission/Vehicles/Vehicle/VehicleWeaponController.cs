namespace Ostrel.Zelkor.Mission;

/// <summary>The guns of a car that hunts the player. They stop for good when the driver dies or the car is destroyed.</summary>
public sealed class VehicleWeaponController(
    IComplexCarPresenter presenter, IPlayerManager playerManager, INPCShootManager npcShootManager, CarStatus carStatus, NPCWeaponConfig config, int vehicleId)
{
    /// <summary>The greatest angle between muzzle and player at which a gun fires, in degrees. It is drawn from this range for each shot.</summary>
    private static readonly (float Least, float Most) TargetAngle = (5, 25);

    /// <summary>Seconds between two shots of a gun.</summary>
    private float shotInterval = 1;

    private bool init;
    private Turret[] mainGuns = [];
    private float[] lastShotMainGuns = [];

    /// <summary>Makes the guns ready. The first shots follow after one interval.</summary>
    public void Init()
    {
        if (config.Weapon is RangeWeaponInfo weapon) shotInterval = weapon.FireRate > 0 ? 1 / weapon.FireRate : 1;
        mainGuns = presenter.GetMainGuns();
        lastShotMainGuns = new float[mainGuns.Length];
        Array.Fill(lastShotMainGuns, Time.Now);
        init = true;
    }

    public void FixedUpdateProcess()
    {
        if (!init) return;
        if (carStatus is { IsDead: false, NpcStatus: [{ IsDead: false }, ..] }) Targeting();
        else init = false;
    }

    /// <summary>Fires each gun whose interval is over, even if it cannot see the player. While he gets up, the interval begins anew.</summary>
    public void Fire()
    {
        if (!init) return;
        if (playerManager.IsHelpless) Array.Fill(lastShotMainGuns, Time.Now);
        for (var i = 0; i < mainGuns.Length; i++)
        {
            if (Time.Now <= lastShotMainGuns[i] + shotInterval) continue;
            Shooting(mainGuns[i]);
            lastShotMainGuns[i] = Time.Now;
        }
    }

    private void Targeting()
    {
        foreach (var gun in mainGuns) gun.AimProcess(playerManager.GetPlayerPosition(), Time.Delta);
    }

    private void Shooting(Turret gun)
    {
        var target = playerManager.GetAimPoint();
        foreach (var muzzle in gun.FireTransforms)
            if (Maths.Angle(target - muzzle.Position, muzzle.Forward) < World.Current.Random.Range(TargetAngle.Least, TargetAngle.Most))
                npcShootManager.ShootProjectile(vehicleId, config, muzzle, muzzle.Position, target, Vector3.Zero);
    }
}
