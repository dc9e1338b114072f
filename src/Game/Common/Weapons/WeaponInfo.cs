/*
 * Holds what all weapons of the player have in common, whether they shoot or not, and the records
 * of those that strike. Each weapon is a shop item and a set of fighting values at once. The
 * fields are filled from inside the assembly and read through properties without setters, which
 * return the base values before stats or modifications are applied. Shooting weapons derive from
 * the same base and share one database with the melee ones.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>A weapon that the player can own.</summary>
public abstract class WeaponInfo : ShopItemInfo, IWeapon
{
    [SelectiveString("Weapon")] internal string weaponName = "";
    internal WeaponType weaponType;
    internal Template? gameplayModelPrefab;
    internal float damage;
    internal float equilibriumDamage;
    internal DamageType damageType;
    internal int critChance;
    /// <summary>
    /// Starts at 1, so that a critical hit does ordinary damage in a record that sets no factor.
    /// </summary>
    internal float critRate = 1;
    [SelectiveString("StatType")] internal string damageStat = "";
    internal WeaponSlot weaponSlot;
    internal bool canShootUnderwater;
    [SelectiveString("WeaponProgressionCurves")] internal string progressionCurve = "";
    [SelectiveString("ModsCompositions")] internal string modsComposition = "";
    internal bool canShootFromCar;
    internal Icon? vehicleShootButtonIcon;
    internal int recoilForce;
    [SelectiveString("WeaponAbility")] internal string weaponAbility = "";
    internal bool isHideDuringRunning;
    internal bool isAnimateReload;
    internal bool continuously;
    /// <summary>
    /// With 0.25 here, four attacks without a pause bring a cold weapon to full heat.
    /// </summary>
    internal float heatUpPerAttack;
    internal float fullCoolOffTime;
    internal float overclockBorder;
    internal float overHeatPenalty;
    /// <summary>
    /// A share and not a factor: 0.5 turns 100 damage into 150 once the heat is above the border.
    /// </summary>
    internal float overclockDamage;
    internal float tracerWidth;
    internal float overclockTracerWidth;

    public WeaponType WeaponType => weaponType;
    public Template? GameplayModelPrefab => gameplayModelPrefab;
    public float Damage => damage;
    public float EquilibriumDamage => equilibriumDamage;
    public DamageType DmgType => damageType;
    public int CritChance => critChance;
    public float CritRate => critRate;
    public string DamageStat => damageStat;
    public WeaponSlot WeaponSlot => weaponSlot;
    public bool CanShootUnderwater => canShootUnderwater;
    public string ProgressionCurve => progressionCurve;
    public string ModsComposition => modsComposition;
    public bool CanShootFromCar => canShootFromCar;
    public Icon? VehicleShootButtonIcon => vehicleShootButtonIcon;
    /// <summary>
    /// IWeapon does not have this member; RangeWeaponInfo uses it to fulfil IRangeWeapon, so
    /// renaming it breaks that class.
    /// </summary>
    public int RecoilForce => recoilForce;

    /// <summary>One of <see cref="WeaponAbilityType"/>.</summary>
    public string WeaponAbility => weaponAbility;

    public bool IsHideDuringRunning => isHideDuringRunning;
    public bool IsAnimateReload => isAnimateReload;
    public bool Continuously => continuously;
    public float HeatUpPerAttack => heatUpPerAttack;
    public float FullCoolOffTime => fullCoolOffTime;
    public float OverclockBorder => overclockBorder;
    public float OverHeatPenalty => overHeatPenalty;
    public float OverclockDamage => overclockDamage;
    public float TracerWidth => tracerWidth;
    public float OverclockTracerWidth => overclockTracerWidth;

    public override string GetName() => weaponName;
    public override ShopItemType GetShopItemType() => ShopItemType.Weapon;
}

/// <summary>
/// The entries are of the abstract base type, so code that needs fight moves or a clip has to test
/// for the concrete record or interface first.
/// </summary>
public sealed class WeaponDatabase : Database<WeaponInfo>;

public class MeleeWeaponInfo : WeaponInfo
{
    internal List<MeleeFightMoveInfo> meleeFightMoveInfos = [];

    public IReadOnlyList<MeleeFightMoveInfo> MeleeFightMoveInfos => meleeFightMoveInfos;
}

/// <summary>
/// Inherits the fight moves of melee weapons and adds a cooldown, which other melee records lack.
/// </summary>
public sealed class FistWeaponInfo : MeleeWeaponInfo
{
    internal float cooldown;
    [SelectiveString("SoundTypes")] internal string kickSound = "";

    public float Cooldown => cooldown;
}
