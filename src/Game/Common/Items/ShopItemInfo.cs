/*
 * Holds what the records of the shop have in common: texts, pictures, price, requirements and
 * preview settings. A derived class supplies GetName and GetShopItemType, and the name also serves
 * as identity, because Equals and GetHashCode are both built on it. The fields can be written only
 * inside the assembly; other code reads them through the properties, of which Icon and Background
 * also have public setters.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>The base of every record that the shop can sell. Records with the same id are equal.</summary>
public abstract class ShopItemInfo : IInfo
{
    /// <summary>
    /// Set explicitly because the zero value of ShopCategory is Body, so without this a new record
    /// would land on that shelf.
    /// </summary>
    internal ShopCategory shopCategory = ShopCategory.None;
    internal Template? shopModel;
    internal string descriptionKey = "";
    internal string titleKey = "";
    internal Icon? icon;
    internal Picture? background;
    [SelectiveString("ShopPreviewAnim")] internal string shopPreviewAnim = "None";
    [SelectiveString("Currency")] internal string currencyName = SelectiveStringTagsContainer.DefaultCurrency;
    /// <summary>
    /// Counted in the currency that currencyName names.
    /// </summary>
    internal int currencyPrice;
    internal int lvlRequier;
    [SelectiveString("SpecialRequirement")] internal List<string> specialRequirements = [];
    /// <summary>
    /// Left unset, this struct reads as false with zero angles, so the item stays off the loading
    /// screen.
    /// </summary>
    internal LoadScreenPreviewSettings loadScreenPreviewSettings;

    public ShopCategory ShopCategory => shopCategory;
    public Template? ShopModel => shopModel;
    public string DescriptionKey => descriptionKey;
    public string TitleKey => titleKey;
    /// <summary>
    /// The setter changes the record itself, so whoever else holds the same record sees the new
    /// icon.
    /// </summary>
    public virtual Icon? Icon { get => icon; set => icon = value; }
    public Picture? Background { get => background; set => background = value; }
    public string ShopPreviewAnim => shopPreviewAnim;
    public string CurrencyName => currencyName;
    public int CurrencyPrice => currencyPrice;

    /// <summary>The player's level from which on it can be bought.</summary>
    public int LvlRequier => lvlRequier;

    public IReadOnlyList<string> SpecialRequirements => specialRequirements;
    public bool IsToShowInPreviewOnLoadScreen => loadScreenPreviewSettings.IsToShowInPreviewOnLoadScreen;
    public Vector3 PreviewScreenRotationAngles => loadScreenPreviewSettings.PreviewScreenRotationAngles;

    /// <summary>
    /// The name must not change while the record is in a hash set or is a dictionary key, or it
    /// will no longer be found.
    /// </summary>
    public abstract string GetName();
    public abstract ShopItemType GetShopItemType();

    /// <summary>
    /// Compares names only, not classes: a buff and a vehicle paint that are both named "Red" are
    /// equal. No == operator is declared, so == on two records still compares references.
    /// </summary>
    public override bool Equals(object? other) => ReferenceEquals(this, other) || other is ShopItemInfo item && item.GetName() == GetName();
    /// <summary>
    /// A null or empty name gives 0 instead of failing. String hashes may differ between runs of
    /// the program, so don't save them.
    /// </summary>
    public override int GetHashCode() => string.IsNullOrEmpty(GetName()) ? 0 : GetName().GetHashCode();
}

/// <summary>Whether the loading screen may show the item's model, and how it is turned there, in degrees.</summary>
public readonly record struct LoadScreenPreviewSettings(bool IsToShowInPreviewOnLoadScreen, Vector3 PreviewScreenRotationAngles = default);

/// <summary>
/// The numbers are written out, so members can be inserted or reordered without shifting the values
/// of the others.
/// </summary>
public enum ShopItemType
{
    Weapon = 0,
    Clothes = 10,
    Accessory = 20,
    Vehicle = 21,
    Ability = 22,
    Item = 23,
    Support = 24,
    Other = 30,
    Archetype = 40,
}

/// <summary>The shelf of the shop where an item lies.</summary>
public enum ShopCategory
{
    None = -1,
    Body = 0,
    Head = 10,
    Legs = 20,
    Shoes = 21,
    Accessory = 22,
    Items = 23,
    DefaultCloth = 24,
    Ammo = 25,
    Melee = 30,
    Pistols = 40,
    SubMachineGun = 50,
    MachineGun = 60,
    Rifle = 70,
    ShotGun = 80,
    Launcher = 90,
    Grenade = 95,
    Buff = 100,
    Stats = 110,
    UnsaleableVehicle = 120,
    SaleableVehicle = 130,
    UniqueStuff = 140,
    SkillCommon = 150,
    SkillPower = 160,
    SkillDefence = 170,
    SkillStamina = 180,
    SkillCarControl = 190,
    SkillMeleeWeapon = 200,
    SkillPistols = 210,
    SkillRifles = 220,
    SkillSubMachineGuns = 230,
    SkillMachineGuns = 240,
    SkillLaunchers = 250,
    SkillUniqeGuns = 260,
    SkillShotguns = 270,
    Abilities = 280,
    VehicleColors = 600,
    VehicleWeapon = 1500,
    Parachute = 2000,
    Customization = 3000,
    Discount = 4000,
    Recommend = 4100,
    Archetypes = 4200,
}
