/*
 * Represents weapons in play, each object wrapping one weapon record. Values that stats and
 * modifications may change are settable copies, taken from the record when the object is built;
 * the others are read through to the record on each access. WeaponCalculator picks the class by
 * the kind of record, scales clip, fire rate and reload speed where they apply, hands the weapon
 * to the modifications and multiplies the damage last. Setting a value here leaves the record as
 * it was, so calculating anew starts from the record's numbers again.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A weapon as the player uses it: its record with the player's stats and the installed modifications.</summary>
public abstract class ResultingWeapon(WeaponInfo info) : IWeapon, IModable
{
    public WeaponInfo Info => info;
    public string GetName() => info.GetName();

    /// <summary>
    /// Copied once, so a later change of the record does not reach a weapon that already exists.
    /// WeaponCalculator multiplies it after the modifications: 20 with a stat of 0.5 and no
    /// modification becomes 30.
    /// </summary>
    public float Damage { get; set; } = info.Damage;
    public int CritChance { get; set; } = info.CritChance;
    public float CritRate { get; set; } = info.CritRate;

    /// <summary>
    /// These have no setter and show the record's present value. For a modification to change one
    /// of them on a single weapon, it has to become a settable copy like Damage.
    /// </summary>
    public WeaponType WeaponType => info.WeaponType;
    public Template? GameplayModelPrefab => info.GameplayModelPrefab;
    public float EquilibriumDamage => info.EquilibriumDamage;
    public Icon? Icon => info.Icon;
    public DamageType DmgType => info.DmgType;
    public bool CanShootUnderwater => info.CanShootUnderwater;
    public bool CanShootFromCar => info.CanShootFromCar;
    public bool IsHideDuringRunning => info.IsHideDuringRunning;
    public bool IsAnimateReload => info.IsAnimateReload;
    public float HeatUpPerAttack => info.HeatUpPerAttack;
    public float FullCoolOffTime => info.FullCoolOffTime;
    public float OverclockBorder => info.OverclockBorder;
    public float OverHeatPenalty => info.OverHeatPenalty;
    public float OverclockDamage => info.OverclockDamage;
    public bool Continuously => info.Continuously;
    public float TracerWidth => info.TracerWidth;
    public float OverclockTracerWidth => info.OverclockTracerWidth;
}

public sealed class MeleeResultingWeapon(MeleeWeaponInfo info) : ResultingWeapon(info)
{
    public IReadOnlyList<MeleeFightMoveInfo> MeleeFightMoveInfos => info.MeleeFightMoveInfos;
}

public class RangedResultingWeapon(RangeWeaponInfo info) : ResultingWeapon(info), IRangeWeapon
{
    /// <summary>
    /// Independent of CartridgeClipSize once copied: scaling the clip does not touch this number.
    /// </summary>
    public int CartridgeAmmo { get; set; } = info.CartridgeAmmo;
    /// <summary>
    /// Multiplied by 1 plus its stat before the modifications, so 10 with a stat of 0.2 becomes 12.
    /// Kinetic and laser weapons skip this step and keep the record's rate until the modifications.
    /// </summary>
    public float FireRate { get; set; } = info.FireRate;
    public float Stability { get; set; } = info.Stability;
    /// <summary>
    /// Overwritten rather than multiplied: WeaponCalculator asks the record's ClipSizeTimes for the
    /// new size. Laser weapons are not scaled.
    /// </summary>
    public int CartridgeClipSize { get; set; } = info.CartridgeClipSize;
    public float ReloadSpeed { get; set; } = info.ReloadSpeed;
    public int ExplosiveBulletChance { get; set; } = info.ExplosiveBulletChance;
    public ExplosionType ExplosiveBulletType { get; set; } = info.ExplosiveBulletType;
    public int RicochetCount { get; set; } = info.RicochetCount;
    public int ChainShotCount { get; set; } = info.ChainShotCount;
    public float ChainShotRange { get; set; } = info.ChainShotRange;
    /// <summary>
    /// Each weapon gets its own clone instead of the record's object. A record without settings
    /// gives null.
    /// </summary>
    public WeaponIKSettings? WeaponIKSettings { get; } = info.WeaponIKSettings?.Clone();

    public string AmmoType => info.AmmoType;
    public float MaxRange => info.MaxRange;
    public float StartDelay => info.StartDelay;
    public string ShootSound => info.ShootSound;
    public float ShootPitch => info.ShootPitch;
    public string RechargeSound => info.RechargeSound;
    public string FailedAttackSound => info.FailedAttackSound;
    public string TracerType => info.TracerType;
    public string MuzzleFireType => info.MuzzleFireType;
    public string SubShootVFXType => info.SubShootVFXType;
    public float RangeModifier => info.RangeModifier;
    public float StartScatter => info.StartScatter;
    public int BulletsCount => info.BulletsCount;
    public float ScatterRecoveryTime => info.ScatterRecoveryTime;
    public float AlarmRange => info.AlarmRange;
    public float ThrowUpDelay => info.ThrowUpDelay;
    public string StatusEffectType => info.StatusEffectType;
    public float OverlayEffectByDistance => info.OverlayEffectByDistance;
    public OverrideController? AnimatorOverrideControllerForPlayer => info.AnimatorOverrideControllerForPlayer;
    public int RecoilForce => info.RecoilForce;
    public Template? ProjectilePrefab => info.ProjectilePrefab;
    public bool IsConsumableWeapon => info.IsConsumableWeapon;
}

/// <summary>
/// Grenade weapons derive from this class, so a type test for it matches them too. The same holds
/// for their records, which is why WeaponCalculator tests for a grenade before a projectile.
/// </summary>
public class ProjectileResultingWeapon(ProjectileWeaponInfo info) : RangedResultingWeapon(info);

public sealed class GrenadeResultingWeapon(GrenadeWeaponInfo info) : ProjectileResultingWeapon(info), IGrenadeWeapon
{
    public GrenadeType GrenadeType => info.GrenadeType;
}

/// <summary>
/// Stats scale only the clip and the damage of this kind; WeaponCalculator returns before fire rate
/// and reload speed.
/// </summary>
public sealed class KineticResultingWeapon(KineticWeaponInfo info) : RangedResultingWeapon(info), IKineticWeapon
{
    public string CartridgeClipSizeStat => info.CartridgeClipSizeStat;
    public string HoldSound => info.HoldSound;
}

/// <summary>A weapon whose ammunition is the player's stamina.</summary>
public sealed class LaserVisionResultingWeapon(LaserVisionWeaponInfo info) : RangedResultingWeapon(info);
