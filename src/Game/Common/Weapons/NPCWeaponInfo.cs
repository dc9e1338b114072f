/*
 * Holds the weapon records of characters other than the player and offers them through the same
 * interfaces as the player's weapons, so that fighting code can read both alike. The base record
 * stores damage and model and answers the rest of the interface with constants. The melee record
 * adds fight moves, the range record adds shooting values, and the projectile record replaces the
 * null projectile of the range record with its own template.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>A weapon that other characters carry.</summary>
public class NPCWeaponInfo : IInfo, IWeapon
{
    /// <summary>
    /// The key of the record: GetName returns it.
    /// </summary>
    [SelectiveString("NPCWeapon")] internal string weaponName = "";
    internal WeaponType weaponType;
    internal Template? gameplayModelPrefab;
    internal float damage;
    internal float equilibriumDamage;
    internal DamageType damageType;

    public string GetName() => weaponName;

    public WeaponType WeaponType => weaponType;
    public Template? GameplayModelPrefab => gameplayModelPrefab;
    public float Damage => damage;
    public float EquilibriumDamage => equilibriumDamage;
    public DamageType DmgType => damageType;

    /// <summary>
    /// From here on the values are constants rather than fields, so a record cannot set them. A
    /// chance of 0 percent and a factor of 1 leave the damage of a hit as it is.
    /// </summary>
    public int CritChance => 0;
    public float CritRate => 1;
    public Icon? Icon => null;
    public bool CanShootUnderwater => false;
    public bool CanShootFromCar => false;
    public bool IsHideDuringRunning => false;
    public bool IsAnimateReload => false;
    /// <summary>
    /// No attack adds heat, so the weapon stays cold and the other heat values below have nothing
    /// to act on.
    /// </summary>
    public float HeatUpPerAttack => 0;
    public float FullCoolOffTime => 0;
    public float OverclockBorder => 0;
    public float OverHeatPenalty => 0;
    public float OverclockDamage => 0;
    public bool Continuously => false;
    public float TracerWidth => 1;
    public float OverclockTracerWidth => 1;
}

public sealed class NPCWeaponDatabase : Database<NPCWeaponInfo>;

public sealed class NPCMeleeWeaponInfo : NPCWeaponInfo
{
    /// <summary>
    /// The property below hands out this very list, not a copy, so a later change to the list shows
    /// up for everyone who holds it.
    /// </summary>
    internal List<MeleeFightMoveInfo> meleeFightMoveInfos = [];

    public IReadOnlyList<MeleeFightMoveInfo> MeleeFightMoveInfos => meleeFightMoveInfos;
}

/// <summary>
/// Fields cover what differs between these guns; the player's extras, such as ricochets and chain
/// shots, are fixed at 0 further down.
/// </summary>
public class RangeNPCWeaponInfo : NPCWeaponInfo, IRangeWeapon
{
    internal float fireRate;
    internal float stability;
    internal int cartridgeClipSize;
    internal float reloadSpeed;
    internal float maxRange;
    internal float startDelay;
    [SelectiveString("SoundTypes")] internal string shootSound = "";
    [SelectiveString("SoundTypes")] internal string rechargeSound = "";
    [SelectiveString("SoundTypes")] internal string failedAttackSound = "Attack/FailedAttack/Gun";
    [SelectiveString("VisualEffect")] internal string tracerType = "";
    [SelectiveString("VisualEffect")] internal string muzzleFireType = "";
    internal float rangeModifier;
    internal float startScatter;
    /// <summary>
    /// A record that leaves this out fires a single bullet, which then carries the whole damage of
    /// the shot.
    /// </summary>
    internal int bulletsCount = 1;
    internal float scatterRecoveryTime;
    internal float alarmRange = 5;
    [SelectiveString("StatusEffect")] internal string statusEffectType = "";
    internal OverrideController? animatorOverrideController;

    public float FireRate => fireRate;
    public float Stability => stability;
    public int CartridgeClipSize => cartridgeClipSize;
    public float ReloadSpeed => reloadSpeed;
    public float MaxRange => maxRange;
    public float StartDelay => startDelay;
    public string ShootSound => shootSound;
    /// <summary>
    /// Fixed at 1, so the shot sound plays at its own pitch.
    /// </summary>
    public float ShootPitch => 1;
    public string RechargeSound => rechargeSound;
    public string FailedAttackSound => failedAttackSound;
    public string TracerType => tracerType;
    public string MuzzleFireType => muzzleFireType;
    public float RangeModifier => rangeModifier;
    public float StartScatter => startScatter;
    public int BulletsCount => bulletsCount;
    public float ScatterRecoveryTime => scatterRecoveryTime;
    public float AlarmRange => alarmRange;
    public string StatusEffectType => statusEffectType;

    public string AmmoType => "";
    public string SubShootVFXType => "";
    public float OverlayEffectByDistance => -1;

    /// <summary>Always 0, because the character who shoots counts his own cartridges.</summary>
    public int CartridgeAmmo { get => 0; set { } }

    public float ThrowUpDelay => 0;
    public int ExplosiveBulletChance => 0;
    public int RicochetCount => 0;
    public int ChainShotCount => 0;
    public float ChainShotRange => 0;
    public int RecoilForce => 0;
    /// <summary>
    /// The interface asks for a type, but the chance of an explosive bullet is fixed at 0 above.
    /// </summary>
    public ExplosionType ExplosiveBulletType => ExplosionType.HeavyImpactBullet;
    /// <summary>The animations of holding it; players and other people share them.</summary>
    public OverrideController? AnimatorOverrideControllerForPlayer => animatorOverrideController;

    public WeaponIKSettings? WeaponIKSettings => null;
    /// <summary>
    /// Null here and virtual, so that only a record with a template of its own has to override it.
    /// </summary>
    public virtual Template? ProjectilePrefab => null;
    public bool IsConsumableWeapon => false;
}

public sealed class NPCProjectileWeaponInfo : RangeNPCWeaponInfo
{
    internal Template? projectilePrefab;

    /// <summary>
    /// Read through IRangeWeapon this override answers too, so callers need not know the concrete
    /// record.
    /// </summary>
    public override Template? ProjectilePrefab => projectilePrefab;
}
