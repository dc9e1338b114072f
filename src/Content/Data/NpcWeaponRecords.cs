/*
 * Builds the weapons of other characters from the "NpcWeapons" sheet. The cell "type" decides in
 * Weapon which class is made; everything that shoots also passes through Gun, which fills the
 * cells for firing and returns the same object. Name, damage and model are then set for all kinds
 * alike.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The weapons of other characters.</summary>
internal static class NpcWeaponRecords
{
    public static NPCWeaponDatabase All => new() { entities = [.. Sheet.Read("NpcWeapons").Select(Weapon)] };

    private static NPCWeaponInfo Weapon(SheetRow row)
    {
        var type = row.Choice<WeaponType>("type");
        // Melee weapons skip Gun, so their cells for rate, clip or reload are not read here. A
        // projectile weapon throws spit if its harm is acid, and rockets otherwise.
        NPCWeaponInfo weapon = type switch
        {
            WeaponType.Melee => new NPCMeleeWeaponInfo { meleeFightMoveInfos = [.. FightMoves.With(row.Number("reach"), kicks: false)] },
            WeaponType.Projectile =>
                Gun(new NPCProjectileWeaponInfo { projectilePrefab = row["harm"] == nameof(DamageType.Acid) ? Missiles.Spit : Missiles.Rocket }, row),
            _ => Gun(new RangeNPCWeaponInfo(), row),
        };
        weapon.weaponName = row["id"];
        weapon.weaponType = type;
        weapon.damage = row.Number("damage");
        weapon.equilibriumDamage = row.Number("knock");
        weapon.damageType = row.Choice<DamageType>("harm");
        // Without a model, a projectile weapon gets the spitting hand and the other types get
        // none.
        weapon.gameplayModelPrefab = row["model"] is not "" and var model ? HeldWeapon.Of(model) : type == WeaponType.Projectile ? Missiles.SpittingHand : null;
        return weapon;
    }

    private static RangeNPCWeaponInfo Gun(RangeNPCWeaponInfo gun, SheetRow row)
    {
        gun.fireRate = row.Number("rate");
        gun.cartridgeClipSize = row.Whole("clip");
        // The sheet's value is turned upside down, here and for the kick: a reload of 2 gives a
        // speed of 0.5. The cell must not be empty or 0, since dividing a float by 0 gives
        // infinity, not an error.
        gun.reloadSpeed = 1 / row.Number("reload");
        gun.maxRange = row.Number("range");
        gun.rangeModifier = row.Number("far");
        gun.bulletsCount = row.Whole("pellets");
        gun.startScatter = row.Number("spread");
        gun.stability = 1 / row.Number("kick");
        gun.scatterRecoveryTime = row.Number("settle");
        gun.alarmRange = row.Number("alarm");
        gun.shootSound = GunVoices.ShotOf(row["model"], row["shot"]);
        gun.rechargeSound = GunVoices.ReloadOf(row["model"]);
        gun.tracerType = row["tracer"];
        gun.muzzleFireType = row["flash"];
        gun.statusEffectType = row["status"];
        if (row["model"] is not "") gun.animatorOverrideController = GunHold.Of(row["model"]).Overrides;
        return gun;
    }
}
