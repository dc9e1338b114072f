using System.Globalization;

namespace Ostrel.Zelkor.Content;

/// <summary>All that the player can wear.</summary>
internal static class ClothesRecords
{
    private static readonly Person hero = Casting.Hero();

    public static ClothesDatabase All => new() { entities = [.. Wardrobe.Default, .. Sheet.Read("Clothes").Select(Worn)] };

    private static ClothesInfo Worn(SheetRow row)
    {
        var name = row["id"];
        var (item, model) = name switch
        {
            "Clothes/SkateBoard/Default" => (new SkateBoardInfo(), Hung(name, "skateboard", new(0, -0.12f, -0.28f), new(90, 0, 0))),
            "Clothes/Parachutes/Jetpack" => (new ClothesInfo(), Hung(name, "jetpack", new(0, -0.15f, -0.14f), default)),
            "Clothes/Head/Face/Cyclops" => (new GadgetClothesInfo { weaponName = "Weapon/LaserVision/EyeLaser" }, Sewn(name, row["wears"])),
            _ => (new ClothesInfo(), Sewn(name, row["wears"])),
        };
        item.clothesName = name;
        item.clothesType = name.Contains("/Accessory/") || name.Contains("/Parachutes/") || item is SkateBoardInfo ? ClothesType.Accessory : ClothesType.Clothes;
        item.riggedModelPrefab = model;
        item.occupiedSlots = [.. row["covers"].Split(' ').Select(Enum.Parse<ClothesSlot>)];
        item.statsUpgrade = [.. row["raises"].Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(Raise)];
        item.icon = Icons.Find(name.Contains("/Hat/") ? "cap" : name.Contains("/Face/") ? "glasses" : name.Contains("/Body/") ? "shirt" : "style");
        return item.Sold(row, row.Choice<ShopCategory>("shelf"));
    }

    private static Template Sewn(string name, string words) => new(name, o => o.Add(new SkinPart { Piece = Outfits.Cut(hero, words) }));

    /// <summary>Hangs on a bone.</summary>
    private static Template Hung(string name, string model, Vector3 at, Vector3 turned) => new(name, o =>
        o.Add("Model").At(at).Turned(turned.X, turned.Y, turned.Z).Add(new MeshView { Shape = Models.Find(model).Shape }));

    private static StatsUpgrade Raise(string words)
    {
        var gap = words.IndexOf(' ');
        var stat = typeof(StatTypes).GetField(words[..gap]) ?? throw new AuthoringException($"There is no stat \"{words[..gap]}\"");
        return new((string)stat.GetValue(null)!, float.Parse(words[gap..], CultureInfo.InvariantCulture));
    }
}
