/*
 * Turns each row of the "Clothes" sheet into a piece of clothing with its model, slots, upgrades
 * and place in the shop, and adds these to the default wardrobe. Worn does this for one row: it
 * first picks a record and a model by the row's id, then fills in the fields that all rows share.
 * Much is read from the id itself, such as the type, icon and preview pose, so renaming an id can
 * change these too.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Content;

/// <summary>All clothes of the player.</summary>
internal static class ClothesRecords
{
    /// <summary>
    /// The figure to which parachutes and the Cyclops piece are cut. Tailored clothes are cut to
    /// the person that Wardrobe.Sew passes in.
    /// </summary>
    private static readonly Person hero = Casting.Hero();

    public static ClothesDatabase All => new() { entities = [.. Wardrobe.Default, .. Sheet.Read("Clothes").Select(Worn)] };

    private static ClothesInfo Worn(SheetRow row)
    {
        var name = row["id"];
        // Ids with a model or record type of their own come first. Any other id, even a misspelt
        // one, is tailored from the words in "wears".
        var (item, model) = name switch
        {
            "Clothes/SkateBoard/Default" => (new SkateBoardInfo { animatorController = WornGear.Board }, WornGear.Skateboard(name)),
            "Clothes/Parachutes/Jetpack" => (new ClothesInfo(), WornGear.Jetpack(name)),
            "Clothes/Parachutes/Infantry" => (new ClothesInfo(), Parachute(new(0.86f, 0.95f, 1), 0x6B7A4A, 0x4A5240, 0xD8C79A)),
            "Clothes/Parachutes/Controlled" => (new ClothesInfo(), Parachute(new(1), 0xF2683C, 0xFBF3E4, 0x2F9C95)),
            "Clothes/Parachutes/Glider" => (new ClothesInfo(), Parachute(new(1.28f, 1.05f, 0.86f), 0x74CDF7, 0xFFF3DC, 0xFFC83D)),
            "Clothes/Head/Face/Cyclops" => (new GadgetClothesInfo { weaponName = "Weapon/LaserVision/EyeLaser" }, Sewn(name, row["wears"])),
            _ => Tailored(name, row["wears"]),
        };
        item.clothesName = name;
        var isAccessory = name.Contains("/Accessory/") || name.Contains("/Parachutes/") || item is SkateBoardInfo;
        item.clothesType = isAccessory ? ClothesType.Accessory : ClothesType.Clothes;
        item.riggedModelPrefab = model;
        // Slots are separated by exactly one space. An empty cell or a double space yields an
        // empty word, on which Enum.Parse throws.
        item.occupiedSlots = [.. row["covers"].Split(' ').Select(Enum.Parse<ClothesSlot>)];
        // An empty cell gives no upgrades. Trimming matters, because Raise looks for the first
        // space and would find the one after the comma.
        item.statsUpgrade = [.. row["raises"].Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(Raise)];
        // The first match wins: "Clothes/Head/Face/Cyclops" gets the pose "Hats", although its
        // icon is "glasses".
        item.shopPreviewAnim = name.Contains("/Head/") ? "Hats" : name.Contains("Body/") ? "Jacket" : "General";
        item.icon = Icons.Find(item is SkateBoardInfo ? "board" : IconOf(name));
        if (row["needs"] is not "" and var needs) item.specialRequirements = ["SpecialRequirements/" + needs];
        return item.Sold(row, row.Choice<ShopCategory>("shelf"));

        Template Parachute(Vector3 size, params uint[] colours) => WornGear.Parachute(name, Outfits.Cut(hero, row["wears"]), size, colours);
    }

    private static string IconOf(string name) =>
        name.Contains("/Hat/") ? "cap" : name.Contains("/Face/") ? "glasses" : name.Contains("/Body/") ? "shirt" : "style";

    /// <summary>
    /// Returns the template that sewing has already put into the clothes, so that Worn can treat
    /// this case like the others.
    /// </summary>
    private static (ClothesInfo, Template) Tailored(string name, string words)
    {
        var clothes = Wardrobe.Sew(name, person => Outfits.Cut(person, words));
        return (clothes, clothes.RiggedModelPrefab!);
    }

    private static Template Sewn(string name, string words) => new(name, o => o.Add(new SkinPart { Piece = Outfits.Cut(hero, words) }));

    /// <summary>
    /// Splits an upgrade at its first space: "Speed 5" would give the field name "Speed" and the
    /// number 5. Without a space the slice throws.
    /// </summary>
    private static StatsUpgrade Raise(string words)
    {
        var gap = words.IndexOf(' ');
        // The sheet holds the name of a field in StatTypes, while the upgrade gets the string
        // stored in that field. The field must be public, static and a string, spelt with the same
        // capitals.
        var stat = typeof(StatTypes).GetField(words[..gap]) ?? throw new AuthoringException($"There is no stat \"{words[..gap]}\"");
        return new((string)stat.GetValue(null)!, float.Parse(words[gap..], CultureInfo.InvariantCulture));
    }
}
