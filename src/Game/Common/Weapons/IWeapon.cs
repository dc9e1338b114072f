namespace Ostrel.Zelkor.Common;

/// <summary>The values of a weapon in a fight: those of its record, or the same values changed by the player's stats and modifications.</summary>
public interface IWeapon
{
    WeaponType WeaponType { get; }
    Template? GameplayModelPrefab { get; }

    /// <summary>The damage of one attack, with all its bullets together.</summary>
    float Damage { get; }

    /// <summary>How much balance the victim of a hit loses.</summary>
    float EquilibriumDamage { get; }

    /// <summary>Percent.</summary>
    int CritChance { get; }

    /// <summary>The factor on the damage of a critical hit.</summary>
    float CritRate { get; }

    Icon? Icon { get; }
    DamageType DmgType { get; }
    bool CanShootUnderwater { get; }
    bool CanShootFromCar { get; }
    bool IsHideDuringRunning { get; }
    bool IsAnimateReload { get; }

    /// <summary>Heat runs from 0 to 1. A weapon with 0 here stays cold.</summary>
    float HeatUpPerAttack { get; }

    /// <summary>Seconds from full heat to none.</summary>
    float FullCoolOffTime { get; }

    /// <summary>Above this heat the weapon does more damage; <see cref="OverclockDamage"/> is the share that is added.</summary>
    float OverclockBorder { get; }

    /// <summary>How much longer an overheated weapon takes to cool, as a share.</summary>
    float OverHeatPenalty { get; }

    float OverclockDamage { get; }

    /// <summary>Whether the weapon sends a beam as long as the trigger is held.</summary>
    bool Continuously { get; }

    float TracerWidth { get; }
    float OverclockTracerWidth { get; }
}

/// <summary>A weapon that shoots.</summary>
public interface IRangeWeapon : IWeapon
{
    /// <summary>The id of the ammunition that the weapon takes.</summary>
    string AmmoType { get; }

    /// <summary>Shots per second.</summary>
    float FireRate { get; }

    /// <summary>A low value means that each shot makes the next one less accurate.</summary>
    float Stability { get; }

    int CartridgeClipSize { get; }

    /// <summary>Reloads per second.</summary>
    float ReloadSpeed { get; }

    /// <summary>Metres. Beyond this distance the damage is lower.</summary>
    float MaxRange { get; }

    /// <summary>Seconds that the trigger is held before the first shot.</summary>
    float StartDelay { get; }

    string ShootSound { get; }

    /// <summary>1 is the pitch of the sound itself. Guns that share a sound differ in it.</summary>
    float ShootPitch { get; }

    string RechargeSound { get; }
    string FailedAttackSound { get; }
    string TracerType { get; }
    string MuzzleFireType { get; }
    string SubShootVFXType { get; }

    /// <summary>The cartridges in the clip.</summary>
    int CartridgeAmmo { get; set; }

    /// <summary>The share of the damage that is left at <see cref="MaxRange"/>. At twice that distance the square of this share is left, and so on.</summary>
    float RangeModifier { get; }

    float StartScatter { get; }

    /// <summary>The number of bullets in one shot. They share its damage.</summary>
    int BulletsCount { get; }

    float ScatterRecoveryTime { get; }

    /// <summary>Metres within which fighters hear a shot.</summary>
    float AlarmRange { get; }

    float ThrowUpDelay { get; }

    /// <summary>Percent.</summary>
    int ExplosiveBulletChance { get; }

    int RicochetCount { get; }
    int ChainShotCount { get; }
    float ChainShotRange { get; }
    ExplosionType ExplosiveBulletType { get; }
    string StatusEffectType { get; }
    float OverlayEffectByDistance { get; }
    OverrideController? AnimatorOverrideControllerForPlayer { get; }
    WeaponIKSettings? WeaponIKSettings { get; }
    int RecoilForce { get; }
    Template? ProjectilePrefab { get; }

    /// <summary>The weapon is gone with its last cartridge, like a grenade.</summary>
    bool IsConsumableWeapon { get; }
}

public interface IGrenadeWeapon : IRangeWeapon
{
    GrenadeType GrenadeType { get; }
}

/// <summary>A weapon that holds and hurls things.</summary>
public interface IKineticWeapon : IRangeWeapon
{
    string CartridgeClipSizeStat { get; }
    string HoldSound { get; }
}

public enum WeaponType { Melee = 0, Range = 10, Projectile = 20, Thrower = 30, Kinetic = 40, Grenade = 50, LaserVision = 60 }

/// <summary>The player carries one weapon of each of these.</summary>
public enum WeaponSlot
{
    Fist = 0,
    Melee = 100,
    Pistol = 200,
    Shotgun = 300,
    SubMachineGun = 400,
    MachineGun = 500,
    Rifle = 600,
    Launcher = 700,
    LaserVision = 800,
}

public enum GrenadeType { Usual = 0, Freeze = 1, Dance = 2, Molotov = 3 }

/// <summary>What a weapon can do besides fighting.</summary>
public static class WeaponAbilityType
{
    public const string None = "None";
    public const string SelfieStick = "SelfieStick";
}
