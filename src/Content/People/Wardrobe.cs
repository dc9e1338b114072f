namespace Ostrel.Zelkor.Content;

/// <summary>The player's clothes, cut for the player's body.</summary>
public static class Wardrobe
{
    private static readonly Person hero = Casting.Hero();

    /// <summary>Shows wherever nothing else is worn.</summary>
    public static readonly ClothesInfo[] Default =
    [
        Basic("Clothes/Default/DefaultSkin", ClothesSlot.Face, Slot.Head),
        Basic("Clothes/Default/Hair", ClothesSlot.Head, Slot.Hair),
        Basic("Clothes/Default/Jacket", ClothesSlot.Body, Slot.Body),
        Basic("Clothes/Default/Hands", ClothesSlot.Hands, Slot.Hands),
        Basic("Clothes/Default/Trousers", ClothesSlot.Thighs, Slot.Legs),
        Basic("Clothes/Default/Boots", ClothesSlot.Foots, Slot.Feet),
        Basic("Clothes/Default/Scarf", ClothesSlot.Cloak, Slot.Cloak),
    ];

    public static readonly ClothesInfo[] All = [.. Default];

    private static ClothesInfo Basic(string name, ClothesSlot place, Slot slot) => new()
    {
        clothesName = name,
        shopCategory = ShopCategory.DefaultCloth,
        occupiedSlots = [place],
        riggedModelPrefab = new Template(name, o => o.Add(new SkinPart { Piece = hero.PieceIn(slot) })),
    };
}
