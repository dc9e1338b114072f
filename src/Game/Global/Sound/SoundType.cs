/*
 * Holds sound keys as compile-time strings, written like paths that run from a broad group down to
 * one sound. Nothing here loads or plays a sound, or checks that one exists for a key; callers
 * pass the text on. The compiler copies a const into the code that uses it, so other assemblies
 * must be rebuilt after a text changes. Records that hold the text themselves don't follow such a
 * change either, and must be edited with it.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>The sound keys that code names. Weapons, vehicles and other records name more.</summary>
public static class SoundType
{
    /// <summary>
    /// A real word and not an empty string, so a test with string.IsNullOrEmpty lets it through.
    /// Code that gives it a special meaning has to compare with this constant.
    /// </summary>
    public const string None = "None";

    /// <summary>
    /// This text is also the start of "Ambient/CityStreet" and "Ambient/CityPark1", so a search by
    /// prefix finds those too. Compare whole keys.
    /// </summary>
    public const string CityAmbient = "Ambient/City";
    public const string CityStreetAmbient = "Ambient/CityStreet";
    public const string FarCityAmbient = "Ambient/FarCity";
    public const string CityPark1Ambient = "Ambient/CityPark1";
    public const string CityPark2Ambient = "Ambient/CityPark2";
    public const string BeachAmbient = "Ambient/Beach";
    public const string Ocean1Ambient = "Ambient/Ocean1";
    public const string Ocean2Ambient = "Ambient/Ocean2";
    public const string LavaAmbient = "Ambient/Lava";
    public const string UnderwaterAmbient = "Ambient/Underwater";
    public const string CasinoAmbient = "Ambient/Casino";

    /// <summary>
    /// The key puts the weapon before its variant, the member name does the reverse:
    /// AttackLaserPistol is "Attack/Pistol/Laser". A key can't be built from a member name.
    /// </summary>
    public const string AttackLaserPistol = "Attack/Pistol/Laser";
    public const string AttackNormalPistol = "Attack/Pistol/Normal";
    public const string AttackSilencedPistol = "Attack/Pistol/Silenced";
    public const string AttackShotgun = "Attack/Shotgun/Normal";
    public const string AttackLauncherGrenade = "Attack/Launcher/Grenade";
    public const string AttackLauncherRocket = "Attack/Launcher/Rocket";
    public const string AttackFlameThrower = "Attack/Thrower/Flame";
    /// <summary>
    /// Rifle keys have a fourth part for the firing mode. Laser has Single and Automatic, Normal
    /// has just Single, so putting Normal into the automatic laser key gives a text that no
    /// constant holds.
    /// </summary>
    public const string AttackLaserRifleSingle = "Attack/Rifle/Laser/Single";
    public const string AttackNormalRifleSingle = "Attack/Rifle/Normal/Single";
    public const string AttackLaserRifleAutomatic = "Attack/Rifle/Laser/Automatic";
    public const string AttackHelicopterMachineGun = "Attack/Helicopter/MachineGun";
    public const string AttackHelicopterLauncher = "Attack/Helicopter/Launcher";
    /// <summary>
    /// The key is in the Attack group although the member name doesn't say so; the same goes for
    /// FireExplosion and MolotovThrow. Go by the text to find the group.
    /// </summary>
    public const string ShootRope = "Attack/Aerostat/ShootRope";
    /// <summary>
    /// Has two parts where its neighbours have three or four, so code that splits Attack keys at
    /// the slashes can't count on a third part.
    /// </summary>
    public const string AttackMelee = "Attack/Melee";
    public const string FireExplosion = "Attack/Explosion/Fire";
    public const string SmallFireExplosion = "Attack/Explosion/FireSmall";
    public const string AttackGravigunHold = "Attack/Gravigun/Hold";
    public const string AttackGravigunShoot = "Attack/Gravigun/Shoot";
    public const string MolotovThrow = "Attack/Molotov/Throw";
    public const string MolotovExplosion = "Attack/Molotov/Explosion";
    public const string MolotovBurning = "Attack/Molotov/Burning";
    public const string AttackDanceThrower = "Attack/Thrower/Dance";
    public const string AttackFreezeThrower = "Attack/Thrower/Freeze";
    public const string AttackTankGun = "Attack/Tank/Gun";
    public const string FailedAttack = "Attack/FailedAttack/Gun";

    /// <summary>
    /// Car sounds that don't depend on the engine are here. Those that do are in the nested
    /// Car.Engine class, and both kinds start with "Car/".
    /// </summary>
    public const string CarBrake = "Car/Brake";
    public const string CarEnter = "Car/Enter";
    public const string CarCopSiren = "Car/CopSiren";
    public const string HelicopterBlades = "Helicopter/Blades";
    /// <summary>
    /// Not related to Car.Engine.Variant1: here Variant1 ends the key of one sound, there it is a
    /// level with a key for each gear below it.
    /// </summary>
    public const string BoatEngineV1 = "Boat/Engine/Variant1";
    public const string MechEngine = "Mech/Engine/STD";
    /// <summary>
    /// The key stands beside "Move/Human" and not beside the mech's engine, so the prefix "Mech/"
    /// doesn't find it.
    /// </summary>
    public const string MechMove = "Move/Mech";

    public const string NpcCarManVocalize = "NPC/Vocalize/FromCar/Man";
    /// <summary>
    /// Member and key both have Agressive with one g. String comparison is exact, so a key typed
    /// into a record must have the same spelling to match.
    /// </summary>
    public const string NpcAgressiveManVocalize = "NPC/Vocalize/Agressive/Man";
    public const string NpcAgressiveWomanVocalize = "NPC/Vocalize/Agressive/Woman";
    public const string NpcCowardManVocalize = "NPC/Vocalize/Coward/Man";
    public const string NpcCowardWomanVocalize = "NPC/Vocalize/Coward/Woman";
    public const string NpcZombie = "NPC/Vocalize/Zombie";
    public const string VocalizeHitMan = "NPC/Vocalize/Hit/Man";
    public const string VocalizeHitWoman = "NPC/Vocalize/Hit/Woman";
    /// <summary>
    /// The woman's key is "NPC/Vocalize/CopWoman", beside this one and not below it. Swapping a
    /// final "/Man" for "/Woman" works for the Hit, Coward and Agressive pairs, but not for this
    /// pair.
    /// </summary>
    public const string VocalizeCop = "NPC/Vocalize/Cop";
    public const string VocalizeCopWoman = "NPC/Vocalize/CopWoman";
    public const string MoveHuman = "Move/Human";

    public const string HitCarHard = "Hit/Car/Hard";
    public const string HitCarLight = "Hit/Car/Light";
    public const string HitBulletBody = "Hit/Bullet/Body";
    public const string HitMeleeBody = "Hit/Melee/Body";
    /// <summary>
    /// The key has Laser where the member has Lazer, so a search through code and data needs both
    /// spellings.
    /// </summary>
    public const string HitLazerBody = "Hit/Laser/Body";
    public const string HitShotgunBody = "Hit/Shotgun/Body";
    /// <summary>
    /// The four keys above name the cause and then "/Body", as in "Hit/Bullet/Body". This one has
    /// two parts, so a test for that ending misses it.
    /// </summary>
    public const string HitBodyBody = "Hit/BodyToBody";
    public const string HitMark = "Hit/HitMark";
    public const string CriticalHitMark = "Hit/CriticalHitMark";
    public const string HitMetalBarrel = "Hit/MetalBarrel";

    public const string PlayerDeath = "Player/Death";
    public const string PlayerHealthLow = "Player/HealthLow";
    public const string PlayerStaminaLow = "Player/StaminaLow";
    public const string PlayerHealthpack = "Player/Healthpack";
    public const string PlayerSwim = "Player/Swim";
    /// <summary>
    /// Blank lines group the members for reading only. These keys belong to the Weapon and Quest
    /// groups, so the prefix "Player/" doesn't cover this whole block.
    /// </summary>
    public const string ChooseGun = "Weapon/ChooseGun";
    public const string Reload = "Weapon/Reload";
    public const string QuestComplete = "Quest/Complete";
    public const string QuestFail = "Quest/Fail";
    public const string PhoneRinging = "Quest/Phone";

    public const string ButtonClick = "UI/ButtonClick";
    public const string MenuTabSelect = "UI/MenuTabSelect";
    /// <summary>
    /// In the Music group, unlike the two above, so a rule for "UI/" keys doesn't reach the menu's
    /// music.
    /// </summary>
    public const string MenuMusic = "Music/MenuMusic";

    public const string PickupAmmo = "Pickup/Ammo";
    public const string PickupMoney = "Pickup/Money";
    public const string PickupCollectible = "Pickup/Collectible";
    public const string PickupQuest = "Pickup/Quest";

    public const string WaterStream = "Environment/WaterStream";
    public const string ElectricSpark = "Environment/ElectricSpark";
    public const string PlasticHit = "Environment/PlasticHit";
    public const string MetalHit = "Environment/MetalHit";
    /// <summary>
    /// Ends in the same word as FireExplosion, "Attack/Explosion/Fire". The last part alone can't
    /// tell the two apart; the whole key can.
    /// </summary>
    public const string Fire = "Environment/Fire";
    public const string LootableCrate = "Environment/LootableCrate";
    public const string Jumper = "Environment/Jumper";
    public const string LootableDrop = "Environment/LootableDrop";

    /// <summary>
    /// Has Ambient in its last part but doesn't start with "Ambient/", so a rule for that prefix
    /// leaves it out.
    /// </summary>
    public const string ParachuteWind = "Parachute/AmbientWind";
    public const string ParachuteOpening = "Parachute/Open";
    public const string GliderEngine = "Glider/Engine/Default";
    public const string GliderOpening = "Glider/Open";
    public const string JetpackEngine = "Jetpack/Engine";
    public const string JetpackIgnition = "Jetpack/Ignition";
    public const string JetpackCutOff = "Jetpack/CutOff";
    public const string RopePull = "Rope/Pull";
    public const string RadioTune = "Radio/Tune";

    public const string CasinoSlotBet = "Casino/SlotMachine/Bet";
    public const string CasinoSlotSpin = "Casino/SlotMachine/Spin";
    public const string CasinoSlotRoll = "Casino/SlotMachine/Roll";
    public const string CasinoSlotStopRoll = "Casino/SlotMachine/StopRoll";
    public const string CasinoSlotWrong = "Casino/SlotMachine/Wrong";
    /// <summary>
    /// Stands directly below Casino and not in SlotMachine or Card, so neither of those prefixes
    /// finds it.
    /// </summary>
    public const string CasinoCoinWin = "Casino/CoinWin";
    public const string CasinoCardBet = "Casino/Card/Bet";
    public const string CasinoCardCardTouch = "Casino/Card/CardTouch";

    /// <summary>
    /// From here the nested classes follow the path of the key: SoundType.Car.Engine.i4_German.Idle
    /// is "Car/Engine/i4_German/Idle". Class names keep the case and underscores of the key, so one
    /// can be read from the other.
    /// </summary>
    public static class Car
    {
        public static class Engine
        {
            /// <summary>
            /// The classes from here to v8_Italian have the same seven members, so code can treat
            /// these engines alike. Each text is written out in full; after copying a class, change
            /// the engine's name in every line, as the compiler won't notice an old one.
            /// </summary>
            public static class i4_German
            {
                public const string Traffic = "Car/Engine/i4_German/Traffic";
                public const string Startup = "Car/Engine/i4_German/Startup";
                public const string Idle = "Car/Engine/i4_German/Idle";
                public const string Low = "Car/Engine/i4_German/Low";
                public const string Med = "Car/Engine/i4_German/Med";
                public const string High = "Car/Engine/i4_German/High";
                public const string MaxRpm = "Car/Engine/i4_German/MaxRpm";
            }

            public static class i6_German
            {
                public const string Traffic = "Car/Engine/i6_German/Traffic";
                public const string Startup = "Car/Engine/i6_German/Startup";
                public const string Idle = "Car/Engine/i6_German/Idle";
                public const string Low = "Car/Engine/i6_German/Low";
                public const string Med = "Car/Engine/i6_German/Med";
                public const string High = "Car/Engine/i6_German/High";
                public const string MaxRpm = "Car/Engine/i6_German/MaxRpm";
            }

            /// <summary>
            /// The path of i6_German is the start of this one too. A prefix test needs the closing
            /// slash, "Car/Engine/i6_German/", to keep the two engines apart.
            /// </summary>
            public static class i6_German_Free
            {
                public const string Traffic = "Car/Engine/i6_German_Free/Traffic";
                public const string Startup = "Car/Engine/i6_German_Free/Startup";
                public const string Idle = "Car/Engine/i6_German_Free/Idle";
                public const string Low = "Car/Engine/i6_German_Free/Low";
                public const string Med = "Car/Engine/i6_German_Free/Med";
                public const string High = "Car/Engine/i6_German_Free/High";
                public const string MaxRpm = "Car/Engine/i6_German_Free/MaxRpm";
            }

            public static class v8_Classic
            {
                public const string Traffic = "Car/Engine/v8_Classic/Traffic";
                public const string Startup = "Car/Engine/v8_Classic/Startup";
                public const string Idle = "Car/Engine/v8_Classic/Idle";
                public const string Low = "Car/Engine/v8_Classic/Low";
                public const string Med = "Car/Engine/v8_Classic/Med";
                public const string High = "Car/Engine/v8_Classic/High";
                public const string MaxRpm = "Car/Engine/v8_Classic/MaxRpm";
            }

            public static class v8_Italian
            {
                public const string Traffic = "Car/Engine/v8_Italian/Traffic";
                public const string Startup = "Car/Engine/v8_Italian/Startup";
                public const string Idle = "Car/Engine/v8_Italian/Idle";
                public const string Low = "Car/Engine/v8_Italian/Low";
                public const string Med = "Car/Engine/v8_Italian/Med";
                public const string High = "Car/Engine/v8_Italian/High";
                public const string MaxRpm = "Car/Engine/v8_Italian/MaxRpm";
            }

            /// <summary>
            /// Has a key per gear in place of Startup, Idle and the other engine states. Only
            /// Traffic is shared with the classes above, so code must know which kind of engine it
            /// has before it picks a key.
            /// </summary>
            public static class Variant1
            {
                public const string Traffic = "Car/Engine/Variant1/Traffic";
                /// <summary>
                /// The key shortens the gear to G1. A text made with nameof(Gear1) would end in
                /// "/Gear1" and match none of these.
                /// </summary>
                public const string Gear1 = "Car/Engine/Variant1/G1";
                public const string Gear2 = "Car/Engine/Variant1/G2";
                public const string Gear3 = "Car/Engine/Variant1/G3";
                public const string Gear4 = "Car/Engine/Variant1/G4";
                public const string Gear5 = "Car/Engine/Variant1/G5";
                public const string Gear6 = "Car/Engine/Variant1/G6";
                public const string Gear7 = "Car/Engine/Variant1/G7";
            }

            /// <summary>
            /// Ends at G5 where Variant1 goes on to G7. A key built for gear 6,
            /// "Car/Engine/Variant2/G6", matches no constant, so the gear has to stay within 1 to
            /// 5.
            /// </summary>
            public static class Variant2
            {
                public const string Traffic = "Car/Engine/Variant2/Traffic";
                public const string Gear1 = "Car/Engine/Variant2/G1";
                public const string Gear2 = "Car/Engine/Variant2/G2";
                public const string Gear3 = "Car/Engine/Variant2/G3";
                public const string Gear4 = "Car/Engine/Variant2/G4";
                public const string Gear5 = "Car/Engine/Variant2/G5";
            }
        }
    }

    /// <summary>
    /// The members repeat the class name, but the key has it once: Bicycle.BicycleChain is
    /// "Bicycle/Chain".
    /// </summary>
    public static class Bicycle
    {
        public const string BicycleChain = "Bicycle/Chain";
        public const string BicycleRide = "Bicycle/Ride";
    }
}
