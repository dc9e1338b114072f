/*
 * Turns a weapon's record into the weapon that is measured, using the levels in leveledStats.
 * AddStats gives each stat of the weapon an entry there, and CalculateWeapon multiplies the
 * recorded numbers by one plus what ValueOf finds. SetCurrentWeapon calls both, and StartShoot
 * calculates again to learn the clip size.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Measures weapons with stats that are chosen for the measurement, and not with those of the player.</summary>
public sealed partial class ShootingRangeManager
{
    internal ResultingWeapon? CalculateWeapon(WeaponInfo info)
    {
        // The first matching arm wins, so kinetic weapons must stand before the general range
        // weapons that they belong to.
        ResultingWeapon? weapon = info switch
        {
            MeleeWeaponInfo melee => new MeleeResultingWeapon(melee),
            KineticWeaponInfo kinetic => new KineticResultingWeapon(kinetic),
            ProjectileWeaponInfo launcher when info.WeaponType == WeaponType.Projectile => new ProjectileResultingWeapon(launcher),
            RangeWeaponInfo gun when info.WeaponType is WeaponType.Range or WeaponType.Thrower => new RangedResultingWeapon(gun),
            _ => null,
        };
        if (weapon is null)
        {
            World.Report(new InvalidOperationException("Uncalculated weapon " + info.GetName()), this);
            return null;
        }
        if (weapon is RangedResultingWeapon ranged && info is RangeWeaponInfo record)
        {
            ranged.CartridgeClipSize = record.ClipSizeTimes(1 + ValueOf(record.CartridgeClipSizeStat));
            if (record is not KineticWeaponInfo)
            {
                ranged.FireRate *= 1 + ValueOf(record.FireRateStat);
                ranged.ReloadSpeed *= 1 + ValueOf(record.ReloadSpeedStat);
            }
        }
        // A stat value of 0.2 turns 50 damage into 60.
        weapon.Damage *= 1 + ValueOf(info.DamageStat);
        return weapon;
    }

    private float ValueOf(string stat)
    {
        if (stat == StatTypes.None) return 0;
        // A stat without an entry is read at level 0 of its curve, and an unknown stat adds
        // nothing.
        foreach (var info in statTypeDatabase.GetEntities())
            if (info.GetName() == stat) return info.ValueCurve[leveledStats.Find(one => one.StatName == stat)?.Value ?? 0];
        return 0;
    }

    private void AddStats(WeaponInfo info)
    {
        Add(info.DamageStat);
        if (info is not RangeWeaponInfo gun) return;
        Add(gun.FireRateStat);
        Add(gun.MaxAmmoStat);
        Add(gun.ReloadSpeedStat);
        Add(gun.CartridgeClipSizeStat);

        void Add(string stat)
        {
            // Existing entries stay, so chosen levels outlast a change of weapon.
            if (!leveledStats.Exists(one => one.StatName == stat)) leveledStats.Add(new() { StatName = stat });
        }
    }
}
