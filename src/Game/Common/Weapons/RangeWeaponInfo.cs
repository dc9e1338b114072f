/*
 * Holds the records of the player's shooting weapons and of their ammunition. The base record adds
 * shooting values to those that every player weapon has, and its subclasses add only what sets
 * them apart: a projectile, a grenade type, clothes or a sound for holding. Code that knows a
 * weapon only as IRangeWeapon still gets the right projectile and consumable flag, because those
 * two are virtual. The count of cartridges in the clip lives in the record itself, so everyone who
 * uses the same record sees the same count.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>A weapon of the player that shoots.</summary>
public class RangeWeaponInfo : WeaponInfo, IRangeWeapon
{
    /// <summary>
    /// Changed through CartridgeAmmo without a check against the clip size or zero, so the caller
    /// has to keep it in range.
    /// </summary>
    internal int cartridgeAmmo;
    [SelectiveString("Ammo")] internal string ammoType = "";
    internal int maxAmmo;
    /// <summary>
    /// Names the player's stat that belongs to the value above it; the other Stat fields follow the
    /// same pattern. The record only stores the name, and its own properties return the unchanged
    /// base value.
    /// </summary>
    [SelectiveString("StatType")] internal string maxAmmoStat = "";
    internal float fireRate;
    [SelectiveString("StatType")] internal string fireRateStat = "";
    internal float stability;
    /// <summary>
    /// The base that ClipSizeTimes works from. With 10 cartridges a factor of 1.02 gives 10.2,
    /// which rounds to 10, so the lower bound of 11 wins; a factor of 1.5 gives 15. A factor of 0.5
    /// still gives 10, because the result never drops below the base.
    /// </summary>
    internal int cartridgeClipSize;
    [SelectiveString("StatType")] internal string cartridgeClipSizeStat = "";
    internal float reloadSpeed;
    [SelectiveString("StatType")] internal string reloadSpeedStat = "";
    internal float maxRange;
    internal float startDelay;
    [SelectiveString("SoundTypes")] internal string shootSound = "";
    internal float shootPitch = 1;
    [SelectiveString("SoundTypes")] internal string rechargeSound = "";
    [SelectiveString("SoundTypes")] internal string failedAttackSound = "Attack/FailedAttack/Gun";
    [SelectiveString("VisualEffect")] internal string tracerType = "";
    [SelectiveString("VisualEffect")] internal string muzzleFireType = "";
    [SelectiveString("VisualEffect")] internal string subShootVFXType = "";
    /// <summary>
    /// With 0.5 here and a maximum range of 20 metres, half of the damage is left at 20 metres and
    /// a quarter at 40.
    /// </summary>
    internal float rangeModifier;
    internal float startScatter;
    /// <summary>
    /// Starts at 1 so that a record without this value still fires one bullet. A shot of 40 damage
    /// with 8 bullets comes to 5 for each when split evenly.
    /// </summary>
    internal int bulletsCount = 1;
    internal float scatterRecoveryTime;
    internal float alarmRange = 5;
    internal OverrideController? animatorOverrideControllerForPlayer;
    internal WeaponIKSettings? weaponIKSettings;
    internal float throwUpDelay = 0.1f;
    internal ExplosionType explosiveBulletType = ExplosionType.HeavyImpactBullet;
    internal int explosiveBulletChance;
    internal int ricochetCount;
    internal int chainShotCount;
    internal float chainShotRange = 1;
    [SelectiveString("StatusEffect")] internal string statusType = "";
    internal float overlayEffectByDistance = -1;

    /// <summary>The one value of a record that changes during play: the cartridges in the clip.</summary>
    public int CartridgeAmmo { get => cartridgeAmmo; set => cartridgeAmmo = value; }

    public string AmmoType => ammoType;
    public int MaxAmmo => maxAmmo;
    public string MaxAmmoStat => maxAmmoStat;
    public float FireRate => fireRate;
    public string FireRateStat => fireRateStat;
    public float Stability => stability;
    public int CartridgeClipSize => cartridgeClipSize;
    /// <summary>
    /// Also fulfils the member of the same name in IKineticWeapon, which KineticWeaponInfo takes
    /// over from here by inheritance.
    /// </summary>
    public virtual string CartridgeClipSizeStat => cartridgeClipSizeStat;

    /// <summary>The cartridges in the magazine of somebody whose skill multiplies them. Every skill brings at least one more.</summary>
    public int ClipSizeTimes(float factor) => Math.Max(Maths.Round(factor * cartridgeClipSize), cartridgeClipSize + (factor > 1 ? 1 : 0));

    public float ReloadSpeed => reloadSpeed;
    public string ReloadSpeedStat => reloadSpeedStat;
    public float MaxRange => maxRange;
    public float StartDelay => startDelay;
    public string ShootSound => shootSound;
    public float ShootPitch => shootPitch;
    public string RechargeSound => rechargeSound;
    public string FailedAttackSound => failedAttackSound;
    public string TracerType => tracerType;
    public string MuzzleFireType => muzzleFireType;
    public string SubShootVFXType => subShootVFXType;
    public float RangeModifier => rangeModifier;
    public float StartScatter => startScatter;
    public int BulletsCount => bulletsCount;
    public float ScatterRecoveryTime => scatterRecoveryTime;
    public float AlarmRange => alarmRange;
    public OverrideController? AnimatorOverrideControllerForPlayer => animatorOverrideControllerForPlayer;
    public WeaponIKSettings? WeaponIKSettings => weaponIKSettings;
    public float ThrowUpDelay => throwUpDelay;
    public ExplosionType ExplosiveBulletType => explosiveBulletType;
    public int ExplosiveBulletChance => explosiveBulletChance;
    public int RicochetCount => ricochetCount;
    public int ChainShotCount => chainShotCount;
    public float ChainShotRange => chainShotRange;
    public string StatusEffectType => statusType;
    public float OverlayEffectByDistance => overlayEffectByDistance;
    /// <summary>
    /// Null means that the record brings no projectile template; ProjectileWeaponInfo and the
    /// grenades derived from it return their own.
    /// </summary>
    public virtual Template? ProjectilePrefab => null;
    public virtual bool IsConsumableWeapon => false;
}

public class ProjectileWeaponInfo : RangeWeaponInfo
{
    internal Template? projectilePrefab;

    public override Template? ProjectilePrefab => projectilePrefab;
}

public sealed class GrenadeWeaponInfo : ProjectileWeaponInfo, IGrenadeWeapon
{
    internal GrenadeType grenadeType;
    /// <summary>
    /// Grenades are used up unless their record says otherwise, while the base record answers false
    /// for the other weapons.
    /// </summary>
    internal bool isConsumableWeapon = true;

    public GrenadeType GrenadeType => grenadeType;
    public override bool IsConsumableWeapon => isConsumableWeapon;
}

/// <summary>Sprays a short stream, such as flames.</summary>
public sealed class ThrowerWeaponInfo : RangeWeaponInfo;

/// <summary>Shoots from the eyes and brings a gadget to wear.</summary>
public sealed class LaserVisionWeaponInfo : RangeWeaponInfo
{
    /// <summary>
    /// The name of the gadget to wear, chosen from the same kind of names as other clothes; the
    /// record holds no reference to the item itself.
    /// </summary>
    [SelectiveString("Clothes")] internal string clothesName = "";

    public string ClothesName => clothesName;
}

public sealed class KineticWeaponInfo : RangeWeaponInfo, IKineticWeapon
{
    [SelectiveString("SoundTypes")] internal string holdSound = "";

    public string HoldSound => holdSound;
}

/// <summary>
/// Ammunition is a shop item of its own and not a weapon. A weapon points to it by name, through
/// its ammoType.
/// </summary>
public sealed class AmmoInfo : ShopItemInfo
{
    [SelectiveString("Ammo")] internal string ammoName = "";

    /// <summary>
    /// The name is the key of the record, so it has to match the ammoType of the weapons that take
    /// this ammunition.
    /// </summary>
    public override string GetName() => ammoName;
    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}

public sealed class AmmoDatabase : Database<AmmoInfo>;
