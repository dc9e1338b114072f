/*
 * Supplies three databases: the modifications from the "Mods" sheet, the grids that say which of
 * them a kind of gun offers, and the names of the progression curves. Grids and curves are lists
 * in the code, so only the modifications can be changed from the sheet. A grid refers to its
 * modifications by the full name that FullName makes, not by object. Each property builds its
 * database anew when read.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Content;

/// <summary>The modifications of guns, the grids that hold them, and the price of each level.</summary>
internal static class ModRecords
{
    /// <summary>The modifications that open with each level of a gun. A gun only gets those that have an effect on it.</summary>
    private static readonly (string Id, string[][] Lines)[] grids =
    [
        ("None", []),
        ("Pistol", [["Damage", "Stability", "ReloadSpeed"], ["ClipSize", "FireRate", "CritRate"], ["Richochet", "ExplosiveBullets"]]),
        ("SMG", [["Damage", "Stability", "ClipSize"], ["ReloadSpeed", "FireRate", "CritRate"], ["ChainShot", "ExplosiveBullets"]]),
        ("Shotgun", [["Damage", "ReloadSpeed", "ClipSize"], ["FireRate", "CritRate"], ["HeavyImpactBullets"]]),
        ("TwoBarrels", [["Damage", "ReloadSpeed"], ["FireRate", "CritRate"], ["HeavyImpactBullets"]]),
        ("Rifle", [["Damage", "Stability", "ReloadSpeed"], ["ClipSize", "FireRate", "CritRate"], ["Richochet", "ChainShot"]]),
        ("Heavy", [["Damage", "ClipSize", "ReloadSpeed"], ["FireRate", "Stability", "CritRate"], ["ChainShot", "ExplosiveBullets"]]),
        ("Beam", [["Damage", "ClipSize", "ReloadSpeed"], ["FireRate"], ["ChainShot", "ExplosiveBullets"]]),
    ];

    /// <summary>
    /// These names are separate from the grid ids: "Melee" has a curve but no grid, "TwoBarrels"
    /// and "Beam" have a grid but no curve.
    /// </summary>
    private static readonly string[] curves = ["Default", "Pistol", "SMG", "Shotgun", "Rifle", "Heavy", "Melee"];

    public static ModsDatabase Mods => new() { entities = [.. Sheet.Read("Mods").Select(Mod)] };

    public static ModsCompositionsDatabase Grids => new()
    {
        entities = [.. grids.Select(static grid => new ModsComposition
        {
            identificator = "ModsCompositions/" + grid.Id, lines = [.. grid.Lines.Select(static line => new Line([.. line.Select(FullName)]))],
        })],
    };

    public static WeaponProgressionCurveDatabase Curves => new()
    {
        entities = [.. curves.Select(static name => new WeaponProgressionCurveInfo { curveName = "WeaponProgressionCurves/" + name })],
    };

    /// <summary>
    /// "Damage" becomes "Mod/CommonWeapon/Damage", but "ClipSize" becomes
    /// "Mod/RangeWeapon/ClipSize". A new modification outside the range group has to be named here
    /// too.
    /// </summary>
    private static string FullName(string mod) => (mod is "Damage" or "CritRate" ? "Mod/CommonWeapon/" : "Mod/RangeWeapon/") + mod;

    private static BaseMod Mod(SheetRow row)
    {
        // The cell needs at least one number, with single spaces between them, since float.Parse
        // throws on an empty piece. The invariant culture keeps "0.5" readable whatever the
        // language of the system.
        var values = Array.ConvertAll(row["values"].Split(' '), static value => float.Parse(value, CultureInfo.InvariantCulture));
        // The cell "does" is tried as an explosion first and only then as a stat, so a word that
        // is neither ends in the AuthoringException from Choice. Chances of explosions are cut to
        // whole numbers: 12.9 becomes 12.
        BaseMod mod = Enum.TryParse<ExplosionType>(row["does"], out var explosion)
            ? new RangeWeaponExplosiveBulletsMod { explosiveBulletType = explosion,
                explosiveBulletChance = Array.ConvertAll(values, static value => (int)value) }
            : new RangeWeaponSimpleStatMod { stat = row.Choice<StatType>("does"), bonusValues = values };
        mod.Identificator = row["id"];
        mod.ModIcons = [Icons.Find(row["icon"])];
        mod.ModNameKey = row["id"];
        mod.DescriptionFormatKey = row["id"] + "/Next";
        mod.MaxLevelDescriptionFormatKey = row["id"] + "/Last";
        return mod;
    }
}
