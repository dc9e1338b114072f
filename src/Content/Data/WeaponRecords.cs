/*
 * Builds the weapon and ammunition databases from sheets. A gun joins two rows: its own in Guns
 * and that of its kind in GunKinds, which holds what guns of one kind share, such as slot, stats
 * and damage type. Gun and Melee fill in what is particular to them, then hand over to Common for
 * the values that both have. The gun rows are kept in static fields, while the databases are built
 * anew at each access.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The player's weapons and what they shoot, from their sheets.</summary>
internal static class WeaponRecords
{
    /// <summary>Weapons from this level on may appear on the loading screen.</summary>
    private const int ProudLevel = 8;

    /// <summary>
    /// Static fields are initialised from top to bottom, and alike calls ShotOf, which reads kinds.
    /// So kinds and guns must stay above it. A kind that is listed twice makes ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, SheetRow> kinds = Sheet.Read("GunKinds").ToDictionary(kind => kind["kind"]);

    private static readonly SheetRow[] guns = [.. Sheet.Read("Guns")];

    /// <summary>The guns by the sound of their shots. Several keys may stand for one sound.</summary>
    private static readonly ILookup<SoundClip, SheetRow> alike = guns.ToLookup(static gun => SoundRecords.ClipOf(ShotOf(gun)));

    private static readonly Dictionary<string, uint> paints = guns
        .Where(gun => gun["paint"] is not "").ToDictionary(gun => gun["id"], gun => gun.Colour("paint").Rgb);

    /// <summary>The main colour of a weapon, if it differs from its model's own.</summary>
    public static uint? PaintOf(string weapon) => paints.TryGetValue(weapon, out var paint) ? paint : null;

    public static WeaponDatabase Weapons => new() { entities = [.. Sheet.Read("Melee").Select(Melee), .. guns.Select(Gun)] };

    public static AmmoDatabase Ammo => new()
    {
        entities = [.. Sheet.Read("Ammo").Select(row => new AmmoInfo { ammoName = row["id"], icon = Icons.Find(row["icon"]) }.Sold(row, ShopCategory.Ammo))],
    };

    /// <summary>A gun that is used to strike with. It works like a short walking stick.</summary>
    public static MeleeWeaponInfo ButtOfGun => new()
    {
        weaponType = WeaponType.Melee, damageType = DamageType.Blunt, damage = 16, equilibriumDamage = 45,
        meleeFightMoveInfos = [.. FightMoves.Armed("stick", 1.3f)],
    };

    private static WeaponInfo Melee(SheetRow row)
    {
        // The fist is known by its id alone, and this decides its class, slot, stat, moves and
        // shelf.
        var isFist = row["id"] == "Weapon/Melee/Fist";
        var weapon = isFist ? new FistWeaponInfo { kickSound = "Attack/Melee" } : new MeleeWeaponInfo();
        weapon.weaponName = row["id"];
        weapon.weaponType = WeaponType.Melee;
        weapon.weaponSlot = isFist ? WeaponSlot.Fist : WeaponSlot.Melee;
        weapon.damageType = row["cuts"] == "yes" ? DamageType.Slice : DamageType.Blunt;
        weapon.damageStat = isFist ? StatTypes.MeleeDamage : StatTypes.SteelDamage;
        weapon.canShootUnderwater = row["underwater"] == "yes";
        weapon.icon = Icons.Find(row["icon"]);
        weapon.weaponAbility = row["id"] == "Weapon/Melee/SelfieStick" ? WeaponAbilityType.SelfieStick : WeaponAbilityType.None;
        weapon.shopPreviewAnim = "Melee";
        weapon.progressionCurve = "WeaponProgressionCurves/Melee";
        weapon.modsComposition = "ModsCompositions/None";
        weapon.meleeFightMoveInfos = [.. isFist ? FightMoves.With(row.Number("reach"), kicks: true) : FightMoves.Armed(row["blows"], row.Number("reach"))];
        // Fists are not for sale.
        return Common(weapon, row, isFist ? ShopCategory.None : ShopCategory.Melee);
    }

    /// <summary>
    /// A gun whose kind is not in GunKinds throws here. As alike calls this during static
    /// initialisation, one such row makes the whole class unusable.
    /// </summary>
    private static string ShotOf(SheetRow gun) => GunVoices.ShotOf(gun["model"], kinds[gun["kind"]]["shot"]);

    /// <summary>Of guns that sound alike, the heavier one sounds deeper.</summary>
    private static float PitchOf(SheetRow gun) =>
        MathF.Pow(1.06f, alike[SoundRecords.ClipOf(ShotOf(gun))].Sum(other => MathF.Sign(other.Number("damage") - gun.Number("damage"))));

    private static WeaponInfo Gun(SheetRow row)
    {
        var kind = kinds[row["kind"]];
        var type = kind.Choice<WeaponType>("type");
        // The types named here get a class of their own, and the others become a plain
        // RangeWeaponInfo.
        RangeWeaponInfo gun = type switch
        {
            WeaponType.Projectile => new ProjectileWeaponInfo { projectilePrefab = Missiles.Of(row["id"], row["ammo"]) },
            WeaponType.Grenade => new GrenadeWeaponInfo
            {
                grenadeType = row["ammo"] == "Ammo/Molotov" ? GrenadeType.Molotov : GrenadeType.Usual, projectilePrefab = Missiles.Of(row["id"], row["ammo"]),
            },
            WeaponType.Thrower => new ThrowerWeaponInfo(),
            WeaponType.Kinetic => new KineticWeaponInfo { holdSound = "Attack/Gravigun/Hold" },
            WeaponType.LaserVision => new LaserVisionWeaponInfo { clothesName = "Clothes/Head/Face/Cyclops" },
            _ => new RangeWeaponInfo(),
        };
        gun.weaponName = row["id"];
        gun.weaponType = type;
        gun.weaponSlot = kind.Choice<WeaponSlot>("slot");
        gun.icon = Icons.Find(kind["icon"]);
        gun.damageType = kind.Choice<DamageType>("harm");
        gun.weaponAbility = WeaponAbilityType.None;
        gun.shopPreviewAnim = kind["preview"];
        gun.canShootFromCar = kind["car"] == "yes";
        gun.isAnimateReload = kind["shelf"] == nameof(ShopCategory.VehicleWeapon);

        gun.ammoType = row["ammo"];
        gun.maxAmmo = row.Whole("max");
        gun.fireRate = row.Number("rate");
        gun.cartridgeClipSize = row.Whole("clip");
        // Speed is the inverse of the sheet's value, so a reload of 2 becomes 0.5. A zero would
        // give infinity.
        gun.reloadSpeed = 1 / row.Number("reload");
        gun.maxRange = row.Number("range");
        gun.rangeModifier = row.Number("far");
        gun.bulletsCount = row.Whole("pellets");
        gun.startScatter = row.Number("spread");
        // A smaller kick means more stability: 0.5 gives 2. Without any kick there is nothing to
        // divide by, so a fixed high value stands in.
        gun.stability = row.Number("kick") is > 0 and var kick ? 1 / kick : 10_000;
        gun.scatterRecoveryTime = row.Number("settle");
        gun.startDelay = row.Number("spin");
        gun.recoilForce = (int)row.Number("knock");

        if (row.Number("heat") is > 0 and var heat)
        {
            gun.fullCoolOffTime = row.Number("cool");
            // The second term makes up for cooling during fire. With heat 4, cool 2 and rate 10, a
            // shot adds (0.25 + 0.5) / 10 = 0.075. Ten shots a second add 0.75, cooling takes 0.5,
            // and the remaining 0.25 fills the scale in 4 seconds. Cool must not be zero here.
            gun.heatUpPerAttack = (1 / heat + 1 / gun.fullCoolOffTime) / gun.fireRate;
            gun.overclockBorder = 0.6f;
            gun.overclockDamage = 0.5f;
            gun.overHeatPenalty = 0.5f;
        }
        gun.continuously = kind["shot"].EndsWith("Laser/Automatic");
        gun.tracerWidth = 1;
        gun.overclockTracerWidth = 1.6f;

        gun.shootSound = ShotOf(row);
        // Each lighter gun with the same clip lowers the pitch by one step of 1.06, and each
        // heavier one raises it. Damages of 10, 20 and 30 give about 1.12, 1 and 0.89. The gun
        // itself and its equals count as 0.
        gun.shootPitch = PitchOf(row);
        gun.rechargeSound = GunVoices.ReloadOf(row["model"]);
        gun.tracerType = kind["tracer"];
        gun.muzzleFireType = kind["flash"];
        gun.subShootVFXType = kind["shells"];
        gun.statusType = kind["status"];
        gun.alarmRange = kind.Number("alarm");
        gun.chainShotRange = 9;

        // Grenades use the throwing arm whatever their model is. Other guns without a model leave
        // both values unset, since there is no hold to look up.
        if (type == WeaponType.Grenade) (gun.weaponIKSettings, gun.animatorOverrideControllerForPlayer) = (ThrowingArm.Settings, ThrowingArm.Overrides);
        else if (row["model"] is not "" and var model)
        {
            var hold = GunHold.Of(model);
            (gun.weaponIKSettings, gun.animatorOverrideControllerForPlayer) = (hold.Settings, hold.Overrides);
        }

        var stats = kind["stats"];
        gun.damageStat = type == WeaponType.LaserVision ? StatTypes.EyeLaserDamage : $"Stat/{stats}/Damage";
        gun.maxAmmoStat = $"Stat/{stats}/MaxAmmo";
        gun.fireRateStat = $"Stat/{stats}/FireRate";
        gun.reloadSpeedStat = $"Stat/{stats}/ReloadSpeed";
        // Stat names are put together from the kind's stats cell, but the clip size of vehicle
        // weapons has a constant of its own.
        gun.cartridgeClipSizeStat = stats == "VehicleWeapon" ? StatTypes.VehicleWeaponClipSize : $"Stat/{stats}/Clip";
        gun.progressionCurve = "WeaponProgressionCurves/" + kind["grows"];
        gun.modsComposition = "ModsCompositions/" + kind["mods"];
        // This has to come before the division below, because Common sets equilibriumDamage from
        // the whole knock. A knock of 30 with 10 pellets leaves 3 for each.
        Common(gun, row, kind.Choice<ShopCategory>("shelf"));
        // Every pellet counts as a hit of its own.
        gun.equilibriumDamage /= gun.bulletsCount;
        return gun;
    }

    /// <summary>
    /// Callers set the name and the icon first: the name finds the paint, and the icon is used
    /// again for the shoot button of vehicle weapons.
    /// </summary>
    private static T Common<T>(T weapon, SheetRow row, ShopCategory shelf) where T : WeaponInfo
    {
        weapon.damage = row.Number("damage");
        weapon.equilibriumDamage = row.Number("knock");
        weapon.critChance = row.Whole("crit");
        weapon.critRate = 2;
        weapon.shopModel = row["model"] is "" ? null : HeldWeapon.Of(row["model"], PaintOf(weapon.GetName()));
        // Fists may have a model in the shop, but none in the game.
        weapon.gameplayModelPrefab = weapon is FistWeaponInfo ? null : weapon.shopModel;
        weapon.loadScreenPreviewSettings = new(weapon.shopModel is not null && row.Whole("level") >= ProudLevel, new(0, 90, 0));
        weapon.vehicleShootButtonIcon = shelf == ShopCategory.VehicleWeapon ? weapon.icon : null;
        return weapon.Sold(row, shelf);
    }
}
