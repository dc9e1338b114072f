namespace Ostrel.Zelkor.Mission;

/// <summary>Turns weapon records into weapons for play. Stats change rate, reload and clip before the modifications, and damage after them.</summary>
internal sealed class WeaponCalculator(IStatsManager stats, IWeaponModsManager mods)
{
    /// <returns>A new weapon each time, or none for a record of an unknown kind.</returns>
    public ResultingWeapon? CalculateWeapon(WeaponInfo info)
    {
        ResultingWeapon? weapon = info switch
        {
            MeleeWeaponInfo melee => new MeleeResultingWeapon(melee),
            LaserVisionWeaponInfo eyes => new LaserVisionResultingWeapon(eyes),
            KineticWeaponInfo kinetic => Scaled(new KineticResultingWeapon(kinetic), kinetic, isKinetic: true),
            GrenadeWeaponInfo grenade => Scaled(new GrenadeResultingWeapon(grenade), grenade),
            ProjectileWeaponInfo launcher => Scaled(new ProjectileResultingWeapon(launcher), launcher),
            RangeWeaponInfo gun => Scaled(new RangedResultingWeapon(gun), gun),
            _ => null,
        };
        if (weapon is null)
        {
            World.Current.Report(new InvalidOperationException("Uncalculated weapon " + info.GetName()), info);
            return null;
        }
        mods.GetModedVersion(weapon);
        weapon.Damage *= Factor(info.DamageStat);
        return weapon;
    }

    private RangedResultingWeapon Scaled(RangedResultingWeapon weapon, RangeWeaponInfo info, bool isKinetic = false)
    {
        weapon.CartridgeClipSize = info.ClipSizeTimes(Factor(info.CartridgeClipSizeStat));
        if (isKinetic) return weapon;
        weapon.FireRate *= Factor(info.FireRateStat);
        weapon.ReloadSpeed *= Factor(info.ReloadSpeedStat);
        return weapon;
    }

    private float Factor(string stat) => 1 + stats.GetStatValue(stat);
}
