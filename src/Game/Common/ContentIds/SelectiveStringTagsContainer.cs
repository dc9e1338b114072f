/*
 * Keeps the valid content ids as plain lists, one for each category, with constants for a few
 * currencies. SelectiveStringAttribute names its categories as strings, so the name of a list
 * matters as much as its entries. Most lists are written out, but StatSkill is expanded by
 * EachInFiveLevels and CarSoundTypes is filtered from SoundTypes. An id is compared exactly, so
 * its spelling, capitals and spaces have to agree with the records that use it. Neither the prefix
 * nor the whole id tells the category for certain, since some occur in several lists.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>
/// Every content id that a record may carry or name, by category. The content tests and tools read the lists; during play an
/// id is just a string, compared letter by letter.
/// </summary>
public static class SelectiveStringTagsContainer
{
    /// <summary>
    /// The same string as the first entry of Currency. Both have to change together.
    /// </summary>
    public const string DefaultCurrency = "Currency/Money";
    /// <summary>
    /// Also written out in Currency, which does not refer to this constant.
    /// </summary>
    public const string Gems = "Currency/Gems";
    /// <summary>
    /// Also an entry of Currency. The skills that belong to StatSkill have ids of their own.
    /// </summary>
    public const string SkillPoints = "Currency/SkillPoints";
    /// <summary>
    /// Has the prefix of a currency but is no entry of Currency, so a field limited to that
    /// category cannot hold it.
    /// </summary>
    public const string Level = "Currency/Level";

    /// <summary>
    /// The prefix is not uniform: zombies and the walking forms of the transformers belong here
    /// too. A transformer's id here is its id from Transformer with " Npc" added, including the
    /// space.
    /// </summary>
    public static readonly IReadOnlyList<string> NPC =
    [
        "NPC/DefaultNPC", "NPC/DefaultCowardNPC", "NPC/Police1Weak", "NPC/Police2Weak", "NPC/Police1Normal", "NPC/Police2Normal",
        "NPC/Police1Strong", "NPC/Police2Strong", "NPC/PoliceWithLaucher", "NPC/PoliceStrongDistanceAttack", "NPC/PoliceSwat1",
        "NPC/BlackGangster1", "NPC/BlackGangster1Teammate", "NPC/BlackGangster2", "NPC/BlackGangster3", "NPC/Asian1", "NPC/Asian2",
        "NPC/Boxer1", "NPC/FatMan1", "NPC/FatMan2", "NPC/SimpleMan1", "NPC/SimpleMan3WithGun", "NPC/OldMan1", "NPC/SimpleWoman1",
        "NPC/SimpleWoman1WithGun", "NPC/SimpleWoman2", "NPC/SimpleWoman2WithGun", "NPC/OldWoman1", "NPC/OldWomanWithGun",
        "NPC/BottleMan", "NPC/BodyBuilder1", "NPC/UrbanMan1", "NPC/UrbanMan2", "NPC/UrbanMan3", "NPC/CanMan", "NPC/BossMaf",
        "NPC/Mafia1", "NPC/Mafia2", "NPC/Soldier1", "NPC/Soldier2", "NPC/Soldier3", "NPC/SoldierWithLauncher",
        "NPC/Tutorial/QuestNPC", "NPC/Tutorial/QuestNPC2", "NPC/QuestActors/Jackson", "NPC/QuestActors/Jo", "NPC/QuestActors/Simon",
        "NPC/QuestActors/Ola", "NPC/QuestActors/Soma", "NPC/QuestActors/Huyuchi", "Zombie/Fat", "Zombie/Man1", "Zombie/Man2",
        "Zombie/Man3", "Zombie/Spit", "Zombie/Woman1", "Zombie/Woman2", "Transformer/TransformerCivilian Npc",
        "Transformer/TransformerPolice Npc", "NPC/Bather1", "NPC/Bather2", "NPC/SimpleMan2", "NPC/OldMan2", "NPC/OldWoman2",
        "NPC/Lady1", "NPC/Shopper1", "NPC/Surfer1", "NPC/Tourist1",
    ];

    /// <summary>
    /// This id is separate from those in Transformer and from the transformer entries in NPC.
    /// </summary>
    public static readonly IReadOnlyList<string> Boss =
    [
        "Boss/Transformer",
    ];

    /// <summary>
    /// The second part groups the vehicles, and some groups go deeper, as in
    /// Vehicle/Car/Police/Police. The driving forms of the transformers keep their own prefix and
    /// end in " Vehicle", so a search for Vehicle/ at the start misses them.
    /// </summary>
    public static readonly IReadOnlyList<string> Vehicle =
    [
        "Vehicle/Car/Ambulance", "Vehicle/Car/Brisko", "Vehicle/Car/Brisko2", "Vehicle/Car/Pellando", "Vehicle/Car/Ruvello",
        "Vehicle/Car/Tessaro", "Vehicle/Car/Grundar", "Vehicle/Car/Police/Police", "Vehicle/Car/Police/Police2",
        "Vehicle/Car/Police/GrundarWithLights", "Vehicle/Car/Pickup", "Vehicle/Car/BeachCar", "Vehicle/Car/Taxi",
        "Vehicle/Car/Kelvo", "Vehicle/Car/Kelvo2", "Vehicle/Car/Van", "Vehicle/Car/VanOstrelburger", "Vehicle/Car/VanTV",
        "Vehicle/Car/SportCar1", "Vehicle/Car/SportCar2", "Vehicle/Car/SportCar3", "Vehicle/Car/SportCar4",
        "Vehicle/Tutorial/Car/QuestCarVantrel", "Vehicle/Special/Tank", "Vehicle/Moto/Chopper", "Vehicle/Moto/MountainMotorcycle",
        "Vehicle/Special/HelicopterShark", "Vehicle/Moto/Sport", "Vehicle/Special/Aircraft", "Vehicle/Moto/Bicycle",
        "Vehicle/Special/PoliceTank", "Vehicle/Special/PoliceHelicopter", "Vehicle/Special/TruckRamp", "Vehicle/Special/PinkiTank",
        "Vehicle/Special/MechBD100", "Vehicle/Special/LaunchShip", "Transformer/TransformerCivilian Vehicle",
        "Transformer/TransformerPolice Vehicle", "Vehicle/Car/MonsterTruck",
    ];

    /// <summary>
    /// The plain ids of the transformers. Each has two companions, for example
    /// Transformer/TransformerPolice Npc in NPC and Transformer/TransformerPolice Vehicle in
    /// Vehicle. A new transformer that follows this pattern needs an entry in all three lists.
    /// </summary>
    public static readonly IReadOnlyList<string> Transformer =
    [
        "Transformer/TransformerCivilian", "Transformer/TransformerPolice",
    ];

    /// <summary>
    /// Parachutes and the skateboard count as clothes. Their ids cannot be derived from those in
    /// Item by changing the prefix: Clothes/Parachutes/Controlled stands beside
    /// Item/Parachute/Controllable. The arena pieces are spread over Accessory, Head/Hat and Body.
    /// </summary>
    public static readonly IReadOnlyList<string> Clothes =
    [
        "Clothes/Default/DefaultSkin", "Clothes/Accessory/Bracelet1", "Clothes/Accessory/Bracelet2", "Clothes/Accessory/Bracelet3",
        "Clothes/Accessory/Bracelet4", "Clothes/Accessory/Bracelet5", "Clothes/Accessory/Bracelet6", "Clothes/Accessory/Bracelet7",
        "Clothes/Accessory/Arena_Hook_Solder", "Clothes/Accessory/Arena_Hook_Chemical", "Clothes/ExternalBody/WizardSet",
        "Clothes/ExternalBody/GladiatorSet", "Clothes/Head/Hat/SciFiHelm", "Clothes/Head/Hat/Hat1", "Clothes/Head/Hat/Hat2",
        "Clothes/Head/Hat/Hat3", "Clothes/Head/Hat/Hat4", "Clothes/Head/Hat/Hat5", "Clothes/Head/Hat/Arena_Solder_Helmet",
        "Clothes/Head/Hat/Arena_Chemical_Helmet", "Clothes/Head/Face/Mask1", "Clothes/Head/Face/Cyclops", "Clothes/Body/Skin1",
        "Clothes/Body/Skin2", "Clothes/Body/Skin3", "Clothes/Body/Skin4", "Clothes/Body/Skin5", "Clothes/Body/Skin6",
        "Clothes/Body/Skin7", "Clothes/Body/Skin8", "Clothes/Body/Skin9", "Clothes/Body/Skin10", "Clothes/Body/Arena_Solder",
        "Clothes/Body/Arena_Chemical", "Clothes/Parachutes/Infantry", "Clothes/Parachutes/Controlled", "Clothes/Parachutes/Glider",
        "Clothes/Parachutes/Jetpack", "Clothes/SkateBoard/Default",
    ];

    /// <summary>
    /// Money, gems and skill points have constants above with the same text.
    /// </summary>
    public static readonly IReadOnlyList<string> Currency =
    [
        "Currency/Money", "Currency/Gems", "Currency/SkillPoints",
    ];

    /// <summary>
    /// VisualEffect has ids that start with Buff/ as well, such as Buff/Player/Adrenaline. Those
    /// are effects and not valid here.
    /// </summary>
    public static readonly IReadOnlyList<string> Buff =
    [
        "Buff/Immortal", "Buff/Timelapse", "Buff/Speedup",
    ];

    /// <summary>
    /// Only the stats are written here. Each becomes five ids, so the 57 stats give 285 entries,
    /// from Stat/MaxHP/lvl1 to Stat/Ability/EyeLaserStamina/lvl5. The bare Stat/MaxHP is not in
    /// this list but in StatType.
    /// </summary>
    public static readonly IReadOnlyList<string> StatSkill = EachInFiveLevels(
    [
        "Stat/MaxHP", "Stat/HPRegen", "Stat/MaxMedKits", "Stat/ArmorPower", "Stat/MaxArmorItems", "Stat/MaxStamina",
        "Stat/StaminaRegen", "Stat/Swiming", "Stat/SwimingStaminaCost", "Stat/Defence/Melee", "Stat/Defence/Bullets",
        "Stat/Defence/Explosions", "Stat/Defence/Impact", "Stat/Defence/Fall", "Stat/SteelDamage", "Stat/MeleeDamage",
        "Stat/MeleeAttackSpeed", "Stat/Pistol/Damage", "Stat/Pistol/ReloadSpeed", "Stat/Pistol/Clip", "Stat/Pistol/MaxAmmo",
        "Stat/Pistol/FireRate", "Stat/SMG/Damage", "Stat/SMG/ReloadSpeed", "Stat/SMG/Clip", "Stat/SMG/MaxAmmo", "Stat/SMG/FireRate",
        "Stat/Shotgun/Damage", "Stat/Shotgun/ReloadSpeed", "Stat/Shotgun/Clip", "Stat/Shotgun/MaxAmmo", "Stat/Shotgun/FireRate",
        "Stat/Rifle/Damage", "Stat/Rifle/ReloadSpeed", "Stat/Rifle/Clip", "Stat/Rifle/MaxAmmo", "Stat/Rifle/FireRate",
        "Stat/Heavy/Damage", "Stat/Heavy/ReloadSpeed", "Stat/Heavy/Clip", "Stat/Heavy/MaxAmmo", "Stat/Heavy/FireRate",
        "Stat/Unique/Damage", "Stat/Unique/ReloadSpeed", "Stat/Unique/Clip", "Stat/Unique/MaxAmmo", "Stat/Unique/FireRate",
        "Stat/MachineGun/Damage", "Stat/MachineGun/ReloadSpeed", "Stat/MachineGun/Clip", "Stat/MachineGun/MaxAmmo",
        "Stat/MachineGun/FireRate", "Stat/CarControl/Speed", "Stat/CarControl/Acceleration", "Stat/CarControl/Health",
        "Stat/Ability/EyeLaserDamage", "Stat/Ability/EyeLaserStamina",
    ]);

    /// <summary>
    /// Stats without a level. Every stat expanded in StatSkill is here too, along with some that
    /// have no skill, such as Stat/BreathRegen and the Stat/Effect group. A new skill therefore
    /// needs its stat in both lists. Note that vehicle weapons use ClipSize where the other weapons
    /// use Clip.
    /// </summary>
    public static readonly IReadOnlyList<string> StatType =
    [
        "Stat/None", "Stat/MaxHP", "Stat/HPRegen", "Stat/MaxMedKits", "Stat/MaxStaminaKits", "Stat/ArmorPower",
        "Stat/MaxArmorItems", "Stat/MaxStamina", "Stat/StaminaRegen", "Stat/BreathRegen", "Stat/Swiming", "Stat/SwimingStaminaCost",
        "Stat/Defence/Melee", "Stat/Defence/Bullets", "Stat/Defence/Explosions", "Stat/Defence/Impact", "Stat/Defence/Fall",
        "Stat/MeleeDamage", "Stat/SteelDamage", "Stat/MeleeAttackSpeed", "Stat/Pistol/Damage", "Stat/Pistol/ReloadSpeed",
        "Stat/Pistol/Clip", "Stat/Pistol/MaxAmmo", "Stat/Pistol/FireRate", "Stat/SMG/Damage", "Stat/SMG/ReloadSpeed",
        "Stat/SMG/Clip", "Stat/SMG/MaxAmmo", "Stat/SMG/FireRate", "Stat/MachineGun/Damage", "Stat/MachineGun/ReloadSpeed",
        "Stat/MachineGun/Clip", "Stat/MachineGun/MaxAmmo", "Stat/MachineGun/FireRate", "Stat/Shotgun/Damage",
        "Stat/Shotgun/ReloadSpeed", "Stat/Shotgun/Clip", "Stat/Shotgun/MaxAmmo", "Stat/Shotgun/FireRate", "Stat/Rifle/Damage",
        "Stat/Rifle/ReloadSpeed", "Stat/Rifle/Clip", "Stat/Rifle/MaxAmmo", "Stat/Rifle/FireRate", "Stat/Heavy/Damage",
        "Stat/Heavy/ReloadSpeed", "Stat/Heavy/Clip", "Stat/Heavy/MaxAmmo", "Stat/Heavy/FireRate", "Stat/Unique/Damage",
        "Stat/Unique/ReloadSpeed", "Stat/Unique/Clip", "Stat/Unique/MaxAmmo", "Stat/Unique/FireRate", "Stat/CarControl/Speed",
        "Stat/CarControl/Acceleration", "Stat/CarControl/Health", "Stat/Ability/Glide", "Stat/Ability/SkateBoarding",
        "Stat/Ability/Jetpack", "Stat/Ability/EyeLaserDamage", "Stat/Ability/EyeLaserStamina", "Stat/Effect/GravityReduce",
        "Stat/Effect/RunSpeed", "Stat/Effect/JumpForce", "Stat/Effect/Fly", "Stat/VehicleWeapon/Damage",
        "Stat/VehicleWeapon/FireRate", "Stat/VehicleWeapon/ClipSize", "Stat/VehicleWeapon/MaxAmmo",
        "Stat/VehicleWeapon/ReloadSpeed",
    ];

    /// <summary>
    /// Ammo/LauncherGrenade and Ammo/Grenade are different kinds. Those that can lie around as a
    /// pickup are repeated in PickupName with Pickup/ in front, such as Pickup/Ammo/9mm.
    /// </summary>
    public static readonly IReadOnlyList<string> Ammo =
    [
        "Ammo/9mm", "Ammo/5.56mm", "Ammo/12cal", "Ammo/LauncherGrenade", "Ammo/Rocket", "Ammo/Aerostats", "Ammo/LowChargeBattery",
        "Ammo/HighChargeBattery", "Ammo/Energy", "Ammo/Grenade", "Ammo/Molotov",
    ];

    /// <summary>
    /// The parachutes form a group of their own one level deeper. The same four kinds appear in
    /// Clothes under other ids, so a field must name the category it means.
    /// </summary>
    public static readonly IReadOnlyList<string> Item =
    [
        "Item/SmallMedkit", "Item/Armor", "Item/RepairKit", "Item/StaminaKit", "Item/Parachute/Controllable",
        "Item/Parachute/Infantry", "Item/Parachute/Glider", "Item/Parachute/Jetpack",
    ];

    /// <summary>
    /// Weapons of zombies and transformers are included under their own prefixes. BOSS is in
    /// capitals here, unlike the prefix in Boss, and NPCWeapon/BOSS/Revolwer is another id than
    /// NPCWeapon/Revolwer.
    /// </summary>
    public static readonly IReadOnlyList<string> NPCWeapon =
    [
        "NPCWeapon/Zarvik-12", "NPCWeapon/Zarvik-12-Accurate", "NPCWeapon/T4", "NPCWeapon/T4-Mayor", "NPCWeapon/Wessik", "NPCWeapon/Revolwer",
        "NPCWeapon/Fist", "NPCWeapon/RocketLauncher", "NPCWeapon/BOSS/Revolwer", "NPCWeapon/BOSS/RocketLauncher",
        "ZombieWeapon/Fist", "ZombieWeapon/Spit", "ZombieWeapon/AcidLauncher", "NPCWeapon/StrongFist",
        "Transformer/Transformer Kick Down", "Transformer/Transformer Minigun",
    ];

    /// <summary>
    /// The second part is the weapon's group, such as Pistol, Heavy or Melee. Weapons mounted on
    /// vehicles are here as well, even Weapon/Vehicle/NPCHelicopterMachineGun, which is not in
    /// NPCWeapon.
    /// </summary>
    public static readonly IReadOnlyList<string> Weapon =
    [
        "Weapon/Pistol/AssaultRevolver", "Weapon/Pistol/HarrakM4", "Weapon/Pistol/AerostatGun", "Weapon/Pistol/G71",
        "Weapon/Pistol/P20", "Weapon/Pistol/Ironhoof", "Weapon/Pistol/Blaster", "Weapon/SMG/AS2", "Weapon/SMG/Chick",
        "Weapon/SMG/Edon", "Weapon/SMG/EGRM", "Weapon/SMG/TRP", "Weapon/Shotgun/Be4", "Weapon/Shotgun/Strikemace",
        "Weapon/Shotgun/T4", "Weapon/Heavy/sci-fi", "Weapon/Rifle/AAW1", "Weapon/Rifle/AssaultGun", "Weapon/Rifle/MA",
        "Weapon/Rifle/MGun", "Weapon/Rifle/TF9", "Weapon/Rifle/LaserRifle", "Weapon/Heavy/G4", "Weapon/Heavy/ImpulseRifle",
        "Weapon/Heavy/MachineGun", "Weapon/Heavy/RPG", "Weapon/Heavy/Minigun", "Weapon/Heavy/HeavyLaser", "Weapon/Melee/Fist",
        "Weapon/Melee/Bagette", "Weapon/Melee/Bayonet", "Weapon/Melee/Cane", "Weapon/Melee/HockeyClub", "Weapon/Melee/K25",
        "Weapon/Melee/Machete", "Weapon/Melee/Megacatana", "Weapon/Melee/Pixkaxe", "Weapon/Melee/WorkHummer",
        "Weapon/Melee/SelfieStick", "Weapon/Vehicle/VortanGun", "Weapon/Vehicle/VortanMiniGun",
        "Weapon/Vehicle/HelicopterMachineGun", "Weapon/Vehicle/NPCHelicopterMachineGun", "Weapon/Vehicle/HelicopterLauncher",
        "Weapon/Vehicle/VehicleGrenadeLauncher", "Weapon/Vehicle/PoliceTankMainGun", "Weapon/Vehicle/MechBD100Gun",
        "Weapon/Vehicle/MechBD100Minigun", "Weapon/Heavy/FlameThrower", "Weapon/Heavy/Freezer", "Weapon/Heavy/Gravigun",
        "Weapon/LaserVision/EyeLaser", "Weapon/Grenade/Usual", "Weapon/Grenade/Molotov", "Weapon/Heavy/DanceGun",
    ];

    /// <summary>
    /// These ids have no prefix. SelfieStick is the ability, while the weapon is
    /// Weapon/Melee/SelfieStick.
    /// </summary>
    public static readonly IReadOnlyList<string> WeaponAbility =
    [
        "None", "SelfieStick",
    ];

    /// <summary>
    /// Has to stay above CarSoundTypes, which is filtered from it: static fields are filled in from
    /// top to bottom, so further down it would still be null there. Engine sounds follow
    /// Car/Engine/, then the engine, then the state. Five engines go from Traffic and Startup to
    /// MaxRpm, while Variant1 and Variant2 have Traffic and numbered steps, up to G7 and G5.
    /// </summary>
    public static readonly IReadOnlyList<string> SoundTypes =
    [
        "None", "Pickup/Ammo", "Pickup/Money", "UI/ButtonClick", "Music/MenuMusic", "UI/MenuTabSelect", "Ambient/City",
        "Ambient/CityStreet", "Ambient/FarCity", "Ambient/CityPark1", "Ambient/CityPark2", "Ambient/Beach", "Ambient/Ocean1",
        "Ambient/Ocean2", "Ambient/Lava", "Ambient/Casino", "Attack/Pistol/Laser", "Attack/Pistol/Normal", "Attack/Pistol/Silenced",
        "Attack/Shotgun/Normal", "Attack/Launcher/Grenade", "Attack/Launcher/Rocket", "Attack/Rifle/Laser/Single",
        "Attack/Rifle/Normal/Single", "Attack/Rifle/Laser/Automatic", "Attack/Helicopter/MachineGun", "Attack/Helicopter/Launcher",
        "Attack/Thrower/Flame", "Attack/Melee", "Attack/Tank/Gun", "Attack/FailedAttack/Gun", "Car/Brake", "Car/Enter",
        "Hit/Car/Hard", "Hit/Car/Light", "Hit/Bullet/Body", "Hit/Melee/Body", "Hit/Laser/Body", "Hit/Shotgun/Body",
        "Hit/BodyToBody", "Hit/HitMark", "Hit/CriticalHitMark", "Hit/MetalBarrel", "NPC/Vocalize/Hit/Man", "NPC/Vocalize/Hit/Woman",
        "Move/Human", "Weapon/ChooseGun", "Weapon/Reload", "Quest/Complete", "Quest/Fail", "Player/Death", "Player/HealthLow",
        "Player/StaminaLow", "Player/Healthpack", "Player/Swim", "UI/ButtonClick", "UI/MenuTabSelect", "Pickup/Ammo",
        "Pickup/Money", "Pickup/Collectible", "Pickup/Quest", "Music/MenuMusic", "NPC/Vocalize/Coward/Man",
        "NPC/Vocalize/Coward/Woman", "NPC/Vocalize/Agressive/Man", "NPC/Vocalize/Agressive/Woman", "NPC/Vocalize/Zombie",
        "NPC/Vocalize/Cop", "NPC/Vocalize/CopWoman", "Car/CopSiren", "Attack/Explosion/Fire", "Attack/Explosion/FireSmall",
        "Environment/WaterStream", "Environment/ElectricSpark", "Environment/PlasticHit", "Environment/MetalHit",
        "Helicopter/Blades", "Attack/Aerostat/ShootRope", "Environment/Fire", "Environment/LootableCrate", "Environment/Jumper",
        "Environment/LootableDrop", "Parachute/Open", "Parachute/AmbientWind", "Glider/Open", "Glider/Engine/Default",
        "Jetpack/Engine", "Attack/Gravigun/Hold", "Attack/Gravigun/Shoot", "Attack/Molotov/Throw", "Attack/Molotov/Explosion",
        "Attack/Molotov/Burning", "Attack/Thrower/Dance", "Attack/Thrower/Freeze", "Quest/Phone", "Move/Mech", "Mech/Engine/STD",
        "Boat/Engine/Variant1", "Ambient/Underwater", "Casino/SlotMachine/Bet", "Casino/SlotMachine/Spin",
        "Casino/SlotMachine/Roll", "Casino/SlotMachine/StopRoll", "Casino/SlotMachine/Wrong", "Casino/CoinWin", "Casino/Card/Bet",
        "Casino/Card/CardTouch", "Car/Engine/i4_German/Traffic", "Car/Engine/i4_German/Startup", "Car/Engine/i4_German/Idle",
        "Car/Engine/i4_German/Low", "Car/Engine/i4_German/Med", "Car/Engine/i4_German/High", "Car/Engine/i4_German/MaxRpm",
        "Car/Engine/i6_German/Traffic", "Car/Engine/i6_German/Startup", "Car/Engine/i6_German/Idle", "Car/Engine/i6_German/Low",
        "Car/Engine/i6_German/Med", "Car/Engine/i6_German/High", "Car/Engine/i6_German/MaxRpm", "Car/Engine/i6_German_Free/Traffic",
        "Car/Engine/i6_German_Free/Startup", "Car/Engine/i6_German_Free/Idle", "Car/Engine/i6_German_Free/Low",
        "Car/Engine/i6_German_Free/Med", "Car/Engine/i6_German_Free/High", "Car/Engine/i6_German_Free/MaxRpm",
        "Car/Engine/v8_Classic/Traffic", "Car/Engine/v8_Classic/Startup", "Car/Engine/v8_Classic/Idle", "Car/Engine/v8_Classic/Low",
        "Car/Engine/v8_Classic/Med", "Car/Engine/v8_Classic/High", "Car/Engine/v8_Classic/MaxRpm",
        "Car/Engine/v8_Italian_q614/Traffic", "Car/Engine/v8_Italian_q614/Startup", "Car/Engine/v8_Italian_q614/Idle",
        "Car/Engine/v8_Italian_q614/Low", "Car/Engine/v8_Italian_q614/Med", "Car/Engine/v8_Italian_q614/High",
        "Car/Engine/v8_Italian_q614/MaxRpm", "Car/Engine/Variant1/Traffic", "Car/Engine/Variant1/G1", "Car/Engine/Variant1/G2",
        "Car/Engine/Variant1/G3", "Car/Engine/Variant1/G4", "Car/Engine/Variant1/G5", "Car/Engine/Variant1/G6",
        "Car/Engine/Variant1/G7", "Car/Engine/Variant2/Traffic", "Car/Engine/Variant2/G1", "Car/Engine/Variant2/G2",
        "Car/Engine/Variant2/G3", "Car/Engine/Variant2/G4", "Car/Engine/Variant2/G5", "Bicycle/Chain", "Bicycle/Ride",
    ];

    /// <summary>
    /// Some first parts contain a space, such as Shot tracer and Muzzle fire.
    /// Environment/WaterStream is also a sound, and Environment/ElectricSparks differs from the
    /// sound Environment/ElectricSpark by one letter, so ids must not be copied between the two
    /// lists unchecked.
    /// </summary>
    public static readonly IReadOnlyList<string> VisualEffect =
    [
        "None", "Shot tracer/Bullet/Light", "Shot tracer/Laser/Light", "Shot tracer/Laser/Medium", "Shot tracer/Laser/Heavy",
        "Shot tracer/Laser/Energy", "Shot tracer/Laser/EyeLaser", "Muzzle fire/Bullet/Medium", "Muzzle fire/Bullet/Heavy",
        "Muzzle fire/Laser/Light", "Muzzle fire/Laser/Medium", "Muzzle fire/Laser/Heavy", "Muzzle fire/Laser/EyeLaser",
        "Buff/Player/QuadDamage", "Buff/Player/Adrenaline", "Hit/Sparks", "Hit/Dust", "Hit/Dance", "Hit/Blood", "Hit/Fire",
        "Explosion/Impulse", "Explosion/Dust", "Death/Robot/Explosion", "Death/Robot/Head explosion", "Damaged/Robot/Sparks",
        "LevelUp/Player", "Other/Swim", "Explosion/Fire", "Explosion/Ignition", "Hit/DirectedSparks", "Damaged/Vehicle/LightSmoke",
        "Damaged/Vehicle/MediumSmoke", "Damaged/Vehicle/FireAndSmoke", "Vehicle/TireSmoke", "Vehicle/TireSmokeNpc",
        "Environment/ElectricSparks", "Environment/WaterStream", "Environment/Garbage", "Environment/Papers", "Other/RopeBreak",
        "Explosion/AerostatProjectileExplosion", "Muzzle fire/Bullet/BulletShell", "Damaged/PDO/RedBarrel", "Other/LootableCrate",
        "Other/LootableDrop", "Inventory/RepairKit", "Inventory/Armor", "Inventory/MedKit", "Inventory/StaminaKit",
        "Other/BoxShield", "Damaged/NPC/Flame", "VoidZone/Acid", "Muzzle fire/Zombie/Acid", "Environment/Acid", "VoidZone/Fire",
        "Muzzle fire/Throw/Dance", "NPCRagdolled/Unconscious", "Vehicle/WaterTrail", "Vehicle/WaterSprayEffect", "Test/Tracer",
        "Test/Muzzle fire", "Test/UI particles", "Test/Explosion", "Test/Flame", "Test/Freezing",
    ];

    /// <summary>
    /// Only missions have a prefix here. These are modes and not scenes: the scenes have names of
    /// their own in the two lists below, written without slashes.
    /// </summary>
    public static readonly IReadOnlyList<string> GameModeName =
    [
        "None", "Tutorial", "GlobalGame", "Mission/Assault", "Mission/External/Quest0", "Mission/Arena/Boss1", "Mission/Casino",
    ];

    /// <summary>
    /// Plain scene names. None of them is repeated in LocationSceneNames, so a field that may hold
    /// either has to name both categories.
    /// </summary>
    public static readonly IReadOnlyList<string> BaseSceneNames =
    [
        "Menu", "Shop", "Mission0", "TutorialMission", "ExternalMission0", "Boss1Mission", "CasinoMission",
    ];

    /// <summary>
    /// The places, kept apart from the scenes above. The number at the end is part of the name, as
    /// in ArenaLocation1.
    /// </summary>
    public static readonly IReadOnlyList<string> LocationSceneNames =
    [
        "MainLocation", "ExternalLocation0", "ArenaLocation1", "CasinoLocation",
    ];

    /// <summary>
    /// The first part is the quest line, and the numbers start anew in each, so Main/1 and Shoot/1
    /// are different quests. Here None comes last, while the other lists that have such an entry
    /// begin with it. Code must not expect it at index 0. Vehicle/FindVehicle_1 is a quest and no
    /// entry of Vehicle.
    /// </summary>
    public static readonly IReadOnlyList<string> QuestName =
    [
        "Tutorial/TutorialQuest", "Tutorial/BuyKickAbilityQuest", "Tutorial/KickNPCQuest", "Main/1", "Main/2", "Main/3", "Main/4",
        "Shoot/1", "Shoot/2", "Shoot/3", "Shoot/4", "Repeatable/1", "Repeatable/2", "Repeatable/3", "RepeatableMelee/1",
        "RepeatableMelee/2", "Aerostat/1", "Aerostat/2", "MiniGame/TrainerTreadmill", "MiniGame/ATMHacking", "Additional/Parashute",
        "Arena/Boss", "Arena/ZombieWave", "Arena/Enter", "Arena/Exit", "Casino/Enter", "Casino/Exit", "TestLine1/Quest1",
        "TestLine1/Quest2", "TestLine2/Quest1", "TestLine2/Quest2", "TestLineExternal/Start_Quest0", "TestLineExternal/Quest00",
        "TestLineExternal/Quest01", "DeleteAfterTest/WeaponOffer", "WeaponOffer/Quest1", "Team/Quest1", "Race/1", "Race/2",
        "Vehicle/VehicleSpying_1", "Vehicle/FindVehicle_1", "Vehicle/FindVehicle_2", "Vehicle/FindVehicle_3",
        "Vehicle/FindVehicle_4", "None",
    ];

    /// <summary>
    /// The last part is matched with its capitals, so FirstLevelUP has to be written exactly like
    /// this.
    /// </summary>
    public static readonly IReadOnlyList<string> GameTips =
    [
        "GameTips/FirstLevelUP", "GameTips/BribePolice", "GameTips/Heal", "GameTips/ZeroAmmo", "GameTips/RedDots", "GameTips/Chest",
    ];

    /// <summary>
    /// Many ids are another id with Pickup/ in front: Currency/Money becomes Pickup/Currency/Money,
    /// and all entries of Collection are covered in this way. It is no general rule, since
    /// Pickup/Weapon/Pistol names a whole group and not an entry of Weapon. The sounds Pickup/Ammo
    /// and Pickup/Money belong to SoundTypes.
    /// </summary>
    public static readonly IReadOnlyList<string> PickupName =
    [
        "Pickup/Ammo/9mm", "Pickup/Ammo/5.56mm", "Pickup/Ammo/12cal", "Pickup/Currency/Money", "Pickup/Quest/Notebook",
        "Pickup/Quest/Receipt",
        "Pickup/Collection/Hook", "Pickup/Collection/Biceps", "Pickup/Collection/Rope",
        "Pickup/Collection/PoliceStarDropCollection", "Pickup/Collection/PoliceDropCollection", "Pickup/Ammo/HighChargeBattery",
        "Pickup/Item/SmallMedkit", "Pickup/Item/Armor", "Pickup/Item/Parachute", "Pickup/Item/Jetpack", "Pickup/Clothes/SkateBoard",
        "Pickup/Weapon/Pistol", "Pickup/Weapon/Shotgun", "Pickup/Weapon/SMG", "Pickup/Weapon/Rifle", "Pickup/Weapon/SelfieStick",
        "Pickup/Weapon/Minigun", "Pickup/Weapon/Beam",
    ];

    /// <summary>
    /// Names without a prefix. An ending such as _1 marks a separate entry, so Rifle and Rifle_1
    /// are both valid. MiniGun is written with a capital G here, unlike Weapon/Heavy/Minigun.
    /// </summary>
    public static readonly IReadOnlyList<string> ShopPreviewAnim =
    [
        "None", "General", "Hats", "Jacket", "Pants", "Melee", "Melee_1", "Pistols", "Rifle", "Rifle_1", "Rifle_2", "RPG",
        "Grenade", "Grenade_1", "WeaponBoost", "Defence", "Stamina", "DanceGun", "MiniGun",
    ];

    /// <summary>
    /// Holds names only and no colour values. Most describe a mood, so the colour itself cannot be
    /// told from the id.
    /// </summary>
    public static readonly IReadOnlyList<string> VehicleColorsName =
    [
        "Cheer", "Warm", "Exciting", "Impulse", "Love", "Intense", "Wealth", "Royalty", "Secure", "Nature", "Tranquil",
        "VipVelmaroSport", "RedOdyssey", "PoliceColor", "Wisdom",
    ];

    /// <summary>
    /// The first part is not always Tutorial: buttons of the menu, the shop and the game are listed
    /// too. Tutorial/ShopButton and Menu/Shop are two elements. QuestName also has ids that start
    /// with Tutorial/, but none of them is valid here.
    /// </summary>
    public static readonly IReadOnlyList<string> TutorialUIElements =
    [
        "Menu/Continue", "Tutorial/Movement", "Tutorial/Fight", "Tutorial/OpenWeaponSelector", "Tutorial/SelectWessik",
        "Tutorial/Shoot", "Tutorial/Reload", "Tutorial/GetInCar", "Tutorial/Driving", "Tutorial/GetOutFromCar",
        "Tutorial/ShopButton", "Tutorial/KickAttack", "Game/Pause", "Menu/Shop", "Shop/SubMachineCategory", "Shop/Buy",
        "Shop/Equip", "Shop/BuyAmmo", "Shop/SelectAbilities", "Shop/Abilities/SelectActiveAbility", "Menu/ReturnToPlay",
        "Tutorial/JumpPad", "Tutorial/Parachute", "Tutorial/Gliding",
    ];

    /// <summary>
    /// Phone and smoke sets come in one version for men and one for women. The others have a single
    /// entry, so Men or Women cannot be added to every name.
    /// </summary>
    public static readonly IReadOnlyList<string> PedestrianAnimationSet =
    [
        "Standard", "PhoneMen", "SmokeMen", "PhoneWomen", "SmokeWomen", "Boxer", "Gangster",
    ];

    /// <summary>
    /// Unlike the two camera lists below, this one has no Default, so a field of this category has
    /// to name one of these states.
    /// </summary>
    public static readonly IReadOnlyList<string> ThirdPersonCameraConfig =
    [
        "Aim", "Ragdoll", "Climbing", "SwimAfloat", "SwimUnderwater", "Fly",
    ];

    /// <summary>
    /// Default and Fly also occur in other lists. Only the category of the field tells that the
    /// configuration for free fall is meant.
    /// </summary>
    public static readonly IReadOnlyList<string> FreeFallCameraConfig =
    [
        "Default", "Fly", "Shooting", "Armed",
    ];

    /// <summary>
    /// Has a single entry, whose name is also used by FreeFallCameraConfig and TargetMarkNames.
    /// </summary>
    public static readonly IReadOnlyList<string> SkateboardCameraConfig =
    [
        "Default",
    ];

    /// <summary>
    /// Some names end in Target and others do not, as with Quest and QuestItemTarget, which are
    /// separate marks.
    /// </summary>
    public static readonly IReadOnlyList<string> TargetMarkNames =
    [
        "Default", "Quest", "Aerostat", "DeliveredVehicle", "DistantVehicle", "QuestItemTarget", "EnemyTarget", "TeammateTarget", "SpyVehicleTarget",
    ];

    /// <summary>
    /// Bare names, unlike the stats of the same abilities: EyeLaser is the ability, while
    /// Stat/Ability/EyeLaserDamage in StatType is one of its values. Fly is also the name of a
    /// configuration in two camera lists.
    /// </summary>
    public static readonly IReadOnlyList<string> AbilityName =
    [
        "Kick", "Rope", "ImpactLanding", "Drone", "Fly", "WallClimbing", "Telekinesis", "EyeLaser", "Jetpack",
    ];

    /// <summary>
    /// Single pieces to collect. Each has a pickup with the same id after Pickup/, so a new piece
    /// that is to be found in the same way needs an entry in PickupName too.
    /// </summary>
    public static readonly IReadOnlyList<string> Collection =
    [
        "Collection/Hook", "Collection/Biceps", "Collection/Rope", "Collection/PoliceStarDropCollection",
        "Collection/PoliceDropCollection",
    ];

    /// <summary>
    /// Sets have a prefix of their own. A search for Collection without the slash would find both
    /// sets and single pieces.
    /// </summary>
    public static readonly IReadOnlyList<string> CollectionSet =
    [
        "CollectionSet/CopSet",
    ];

    /// <summary>
    /// Apart from Default, the last parts are groups from Weapon. The groups Vehicle, LaserVision
    /// and Grenade have no curve of their own here.
    /// </summary>
    public static readonly IReadOnlyList<string> WeaponProgressionCurves =
    [
        "WeaponProgressionCurves/Default", "WeaponProgressionCurves/Pistol", "WeaponProgressionCurves/SMG",
        "WeaponProgressionCurves/Shotgun", "WeaponProgressionCurves/Rifle", "WeaponProgressionCurves/Heavy",
        "WeaponProgressionCurves/Melee",
    ];

    /// <summary>
    /// Follows the weapon groups only in part: there is none for melee, while TwoBarrels and Beam
    /// are no groups in Weapon. The entry for nothing carries the prefix here, so a bare None is
    /// not valid.
    /// </summary>
    public static readonly IReadOnlyList<string> ModsCompositions =
    [
        "ModsCompositions/None", "ModsCompositions/Pistol", "ModsCompositions/SMG", "ModsCompositions/Shotgun",
        "ModsCompositions/Rifle", "ModsCompositions/Heavy", "ModsCompositions/TwoBarrels", "ModsCompositions/Beam",
    ];

    /// <summary>
    /// The prefix is Mod/, in the singular, unlike the name of the list. CommonWeapon and
    /// RangeWeapon divide the entries, so Mod/CommonWeapon/FireRate would not be valid.
    /// </summary>
    public static readonly IReadOnlyList<string> Mods =
    [
        "Mod/CommonWeapon/Damage", "Mod/CommonWeapon/CritChance", "Mod/CommonWeapon/CritRate", "Mod/RangeWeapon/ChainShot",
        "Mod/RangeWeapon/ClipSize", "Mod/RangeWeapon/ExplosiveBullets", "Mod/RangeWeapon/HeavyImpactBullets",
        "Mod/RangeWeapon/FireRate", "Mod/RangeWeapon/ReloadSpeed", "Mod/RangeWeapon/Richochet", "Mod/RangeWeapon/Stability",
    ];

    /// <summary>
    /// Scenarios and not quests: BuyKickAbilityTutorial stands here, Tutorial/BuyKickAbilityQuest
    /// in QuestName.
    /// </summary>
    public static readonly IReadOnlyList<string> CustomTutorialScenario =
    [
        "BuyKickAbilityTutorial", "EquipKickAbilityTutorial", "KickDoorTutorial",
    ];

    /// <summary>
    /// Damaged/PDO/RedBarrel in VisualEffect is an effect and has no counterpart in this list.
    /// </summary>
    public static readonly IReadOnlyList<string> PDOName =
    [
        "PDO/Pillar", "PDO/Fence", "PDO/TrashCan",
    ];

    /// <summary>
    /// Two of the entries are meant for tests by their names, yet they are as valid as the others
    /// for a field of this category.
    /// </summary>
    public static readonly IReadOnlyList<string> Property =
    [
        "Property/TestBoughtProperty", "Property/TestNonBoughtProperty", "Property/Stadium", "Property/College", "Property/Farm",
        "Property/Lighthouse",
    ];

    /// <summary>
    /// Flame is the state, while the zone in VoidZoneNames is called Fire. The matching visual
    /// effects have longer ids, such as Damaged/NPC/Flame.
    /// </summary>
    public static readonly IReadOnlyList<string> StatusEffect =
    [
        "None", "Flame", "Freeze", "Telekinetic", "Dance",
    ];

    /// <summary>
    /// The entries start with Brawl/ and not with the name of the list. Three are for vehicles and
    /// three for people, and the police have one for each of car, helicopter and NPC.
    /// </summary>
    public static readonly IReadOnlyList<string> BrawlActionsContainer =
    [
        "Brawl/CivilCar", "Brawl/PoliceCar", "Brawl/PoliceHelicopter", "Brawl/PeacefulNPC", "Brawl/ArmedNPC", "Brawl/PoliceNPC",
    ];

    /// <summary>
    /// Four levels in all, since Default comes before the three numbered alarms.
    /// </summary>
    public static readonly IReadOnlyList<string> CopAlarmLevel =
    [
        "CopAlarmLevel/Default", "CopAlarmLevel/Alarm1", "CopAlarmLevel/Alarm2", "CopAlarmLevel/Alarm3",
    ];

    /// <summary>
    /// MainWeek is an entry beside the numbered weeks and does not stand for Week1.
    /// </summary>
    public static readonly IReadOnlyList<string> RewardWeekNames =
    [
        "RewardWeek/MainWeek", "RewardWeek/Week1", "RewardWeek/Week2",
    ];

    /// <summary>
    /// The prefix is in the plural, unlike the name of the list. The arena keys cover two sets,
    /// Solder and Chemical, with skin, helmet and bracelet each, which makes six. A further set of
    /// this kind needs three entries.
    /// </summary>
    public static readonly IReadOnlyList<string> SpecialRequirement =
    [
        "SpecialRequirements/PlayerLevel_Grade1", "SpecialRequirements/ArenaWaves_Grade1",
        "SpecialRequirements/BuyKey/Arena/Solder_Skin", "SpecialRequirements/BuyKey/Arena/Solder_Helmet",
        "SpecialRequirements/BuyKey/Arena/Solder_Bracelet", "SpecialRequirements/BuyKey/Arena/Chemical_Skin",
        "SpecialRequirements/BuyKey/Arena/Chemical_Helmet", "SpecialRequirements/BuyKey/Arena/Chemical_Bracelet",
    ];

    /// <summary>
    /// VisualEffect has VoidZone/Acid and VoidZone/Fire but no such id for Lava, so an effect's id
    /// cannot be formed from every name here.
    /// </summary>
    public static readonly IReadOnlyList<string> VoidZoneNames =
    [
        "Acid", "Fire", "Lava",
    ];

    /// <summary>
    /// The prefix is spelled with one f, unlike the name of the list. Records have to use it in
    /// this form to match.
    /// </summary>
    public static readonly IReadOnlyList<string> DailyTaskDifficultyContainers =
    [
        "DailyTaskDificulty/Easy", "DailyTaskDificulty/Medium", "DailyTaskDificulty/Hard",
    ];

    /// <summary>
    /// The same two arena sets as in SpecialRequirement, but the kind comes before the set and the
    /// skin is called Armor: Arena/Armor/Solder here, Arena/Solder_Skin at the end of the id there.
    /// </summary>
    public static readonly IReadOnlyList<string> UnlockableItems =
    [
        "Arena/Armor/Solder", "Arena/Armor/Chemical", "Arena/Bracelet/Solder", "Arena/Bracelet/Chemical", "Arena/Helmet/Solder",
        "Arena/Helmet/Chemical",
    ];

    /// <summary>
    /// One entry for the bicycle and one for each engine that has sounds under Car/Engine/. The id
    /// is Engine_ with the engine's part of the sound id, so Engine_i4_German goes with
    /// Car/Engine/i4_German/Idle. A new engine needs entries in both lists.
    /// </summary>
    public static readonly IReadOnlyList<string> CarEngineInfo =
    [
        "Bicycle", "Engine_i4_German", "Engine_i6_German", "Engine_i6_German_Free", "Engine_v8_Classic", "Engine_v8_Italian_q614",
        "Engine_Variant1", "Engine_Variant2",
    ];

    /// <summary>
    /// Takes its entries from SoundTypes, so a new engine sound has to be added only there.
    /// Car/Brake, Car/Enter and Car/CopSiren are left out because they lack the Engine part, and
    /// Boat/Engine/Variant1 because it starts differently. The slash after Bicycle keeps the match
    /// to whole first parts.
    /// </summary>
    public static readonly IReadOnlyList<string> CarSoundTypes =
        [.. SoundTypes.Where(id => id.StartsWith("Car/Engine/") || id.StartsWith("Bicycle/"))];

    /// <summary>
    /// A list even with one entry, so that it can be named as a category like the others.
    /// </summary>
    public static readonly IReadOnlyList<string> Archetype =
    [
        "Archetype/Superhero",
    ];

    /// <summary>
    /// Pairs each stat with the numbers 1 to 5 and keeps the order: all levels of the first stat
    /// come before the second. Stat/MaxHP gives Stat/MaxHP/lvl1 to Stat/MaxHP/lvl5. Changing the
    /// range or the text changes every id in StatSkill, and records with the former ids no longer
    /// match.
    /// </summary>
    private static string[] EachInFiveLevels(string[] stats) =>
        [.. stats.SelectMany(_ => Enumerable.Range(1, 5), (stat, level) => $"{stat}/lvl{level}")];
}
