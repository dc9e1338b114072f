namespace Ostrel.Zelkor.Content;

/// <summary>The weapons of other characters.</summary>
internal static class NpcWeaponRecords
{
    public static NPCWeaponDatabase All => new() { entities = [.. Sheet.Read("NpcWeapons").Select(static row => Weapon(row, force: 1))] };

    /// <summary>A blow for which the fighter has drawn back his arm is this many times stronger.</summary>
    private const float Heavy = 5.5f;

    private static NPCWeaponInfo Weapon(SheetRow row, float force)
    {
        var type = row.Choice<WeaponType>("type");
        NPCWeaponInfo weapon = type switch
        {
            WeaponType.Melee => new NPCMeleeWeaponInfo
            {
                meleeFightMoveInfos = [.. FightMoves.With(row.Number("reach"), kicks: false)],
                heavy = force == 1 ? (NPCMeleeWeaponInfo)Weapon(row, Heavy) : null,
            },
            WeaponType.Projectile =>
                Gun(new NPCProjectileWeaponInfo { projectilePrefab = row["harm"] == nameof(DamageType.Acid) ? Missiles.Spit : Missiles.Rocket }, row),
            _ => Gun(new RangeNPCWeaponInfo(), row),
        };
        weapon.weaponName = row["id"];
        weapon.weaponType = type;
        weapon.damage = row.Number("damage") * force;
        weapon.equilibriumDamage = row.Number("knock");
        weapon.damageType = row.Choice<DamageType>("harm");
        weapon.gameplayModelPrefab = row["model"] is not "" and var model ? HeldWeapon.Of(model) : type == WeaponType.Projectile ? Missiles.SpittingHand : null;
        return weapon;
    }

    private static RangeNPCWeaponInfo Gun(RangeNPCWeaponInfo gun, SheetRow row)
    {
        gun.fireRate = row.Number("rate");
        gun.cartridgeClipSize = row.Whole("clip");
        gun.reloadSpeed = 1 / row.Number("reload");
        gun.maxRange = row.Number("range");
        gun.rangeModifier = row.Number("far");
        gun.bulletsCount = row.Whole("pellets");
        gun.startScatter = row.Number("spread");
        gun.stability = 1 / row.Number("kick");
        gun.scatterRecoveryTime = row.Number("settle");
        gun.shootSound = GunVoices.ShotOf(row["model"], row["shot"]);
        gun.rechargeSound = GunVoices.ReloadOf(row["model"]);
        gun.tracerType = row["tracer"];
        gun.muzzleFireType = row["flash"];
        gun.statusEffectType = row["status"];
        if (row["model"] is not "") gun.animatorOverrideController = GunHold.Of(row["model"]).Overrides;
        return gun;
    }
}
