namespace Ostrel.Zelkor.Common;

/// <summary>The ids of all character stats.</summary>
public static class StatTypes
{
    public const string None = "Stat/None";
    public const string MaxHP = "Stat/MaxHP";
    public const string HPRegen = "Stat/HPRegen";
    public const string ArmorPower = "Stat/ArmorPower";
    public const string MaxStamina = "Stat/MaxStamina";
    public const string StaminaRegen = "Stat/StaminaRegen";
    public const string BreathRegen = "Stat/BreathRegen";
    public const string SwimmingSpeed = "Stat/Swiming";
    public const string SwimmingStaminaCost = "Stat/SwimingStaminaCost";
    public const string MaxMedKits = "Stat/MaxMedKits";
    public const string MaxStaminaKits = "Stat/MaxStaminaKits";
    public const string MaxArmorKits = "Stat/MaxArmorItems";

    public const string MeleeDefence = "Stat/Defence/Melee";
    public const string BulletsDefence = "Stat/Defence/Bullets";
    public const string ExplosionDefence = "Stat/Defence/Explosions";
    public const string FireDefence = "Stat/Defence/Fire";
    public const string ImpactDefence = "Stat/Defence/Impact";
    public const string FallDefence = "Stat/Defence/Fall";

    public const string GravityReduce = "Stat/Effect/GravityReduce";
    public const string RunSpeed = "Stat/Effect/RunSpeed";
    public const string JumpForce = "Stat/Effect/JumpForce";
    public const string Fly = "Stat/Effect/Fly";

    public const string MeleeDamage = "Stat/MeleeDamage";
    public const string SteelDamage = "Stat/SteelDamage";
    public const string MeleeAttackSpeed = "Stat/MeleeAttackSpeed";

    public const string PistolDamage = "Stat/Pistol/Damage";
    public const string PistolReloadSpeed = "Stat/Pistol/ReloadSpeed";
    public const string PistolClip = "Stat/Pistol/Clip";
    public const string PistolMaxAmmo = "Stat/Pistol/MaxAmmo";
    public const string PistolFireRate = "Stat/Pistol/FireRate";

    public const string SMGDamage = "Stat/SMG/Damage";
    public const string SMGReloadSpeed = "Stat/SMG/ReloadSpeed";
    public const string SMGClip = "Stat/SMG/Clip";
    public const string SMGMaxAmmo = "Stat/SMG/MaxAmmo";
    public const string SMGFireRate = "Stat/SMG/FireRate";

    public const string MachineGunDamage = "Stat/MachineGun/Damage";
    public const string MachineGunReloadSpeed = "Stat/MachineGun/ReloadSpeed";
    public const string MachineGunClip = "Stat/MachineGun/Clip";
    public const string MachineGunMaxAmmo = "Stat/MachineGun/MaxAmmo";
    public const string MachineGunFireRate = "Stat/MachineGun/FireRate";

    public const string ShotgunDamage = "Stat/Shotgun/Damage";
    public const string ShotgunReloadSpeed = "Stat/Shotgun/ReloadSpeed";
    public const string ShotgunClip = "Stat/Shotgun/Clip";
    public const string ShotgunMaxAmmo = "Stat/Shotgun/MaxAmmo";
    public const string ShotgunFireRate = "Stat/Shotgun/FireRate";

    public const string RifleDamage = "Stat/Rifle/Damage";
    public const string RifleReloadSpeed = "Stat/Rifle/ReloadSpeed";
    public const string RifleClip = "Stat/Rifle/Clip";
    public const string RifleMaxAmmo = "Stat/Rifle/MaxAmmo";
    public const string RifleFireRate = "Stat/Rifle/FireRate";

    public const string HeavyDamage = "Stat/Heavy/Damage";
    public const string HeavyReloadSpeed = "Stat/Heavy/ReloadSpeed";
    public const string HeavyClip = "Stat/Heavy/Clip";
    public const string HeavyMaxAmmo = "Stat/Heavy/MaxAmmo";
    public const string HeavyFireRate = "Stat/Heavy/FireRate";

    public const string UniqueDamage = "Stat/Unique/Damage";
    public const string UniqueReloadSpeed = "Stat/Unique/ReloadSpeed";
    public const string UniqueClip = "Stat/Unique/Clip";
    public const string UniqueMaxAmmo = "Stat/Unique/MaxAmmo";
    public const string UniqueFireRate = "Stat/Unique/FireRate";

    public const string CarSpeed = "Stat/CarControl/Speed";
    public const string CarAcceleration = "Stat/CarControl/Acceleration";
    public const string CarHealth = "Stat/CarControl/Health";

    public const string AbilityGlide = "Stat/Ability/Glide";
    public const string AbilitySkateBoarding = "Stat/Ability/SkateBoarding";
    public const string AbilityJetpack = "Stat/Ability/Jetpack";
    public const string EyeLaserDamage = "Stat/Ability/EyeLaserDamage";
    public const string EyeLaserStamina = "Stat/Ability/EyeLaserStamina";

    public const string VehicleWeaponDamage = "Stat/VehicleWeapon/Damage";
    public const string VehicleWeaponFireRate = "Stat/VehicleWeapon/FireRate";
    public const string VehicleWeaponClipSize = "Stat/VehicleWeapon/ClipSize";
    public const string VehicleWeaponMaxAmmo = "Stat/VehicleWeapon/MaxAmmo";
    public const string VehicleWeaponReloadSpeed = "Stat/VehicleWeapon/ReloadSpeed";
}
