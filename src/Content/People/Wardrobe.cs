namespace Ostrel.Zelkor.Content;

/// <summary>The player's clothes, cut for each of the bodies that he can have.</summary>
public static class Wardrobe
{
    /// <summary>The player begins with the first body. All have the same bones.</summary>
    internal static readonly (PersType Type, Person Person)[] Bodies =
    [
        (PersType.Default, Casting.Hero()),
        (PersType.First, Casting.Hero(woman: true)),
        (PersType.Second, Casting.Hero(skin: 0x6B4530, hair: 0x17120F, cut: Hair.Afro, eyes: 0x6B4226)),
        (PersType.Third, Casting.Hero(woman: true, skin: 0x8A5A3C, hair: 0x3B2519, cut: Hair.PonyTail, eyes: 0x4F7A4A)),
    ];

    private static readonly Dictionary<SkinPiece, uint> faces = [];

    /// <summary>What the player wears wherever he has chosen nothing else.</summary>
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

    /// <summary>A piece of clothing that is cut for each body.</summary>
    internal static CustomClothesInfo Sew(string name, Func<Person, SkinPiece?> cut)
    {
        var models = Array.ConvertAll(Bodies,
            body => new CustomRiggedModel(body.Type, new Template($"{name} {body.Type}", o => o.Add(new SkinPart { Piece = cut(body.Person) }))));
        return new() { riggedModelPrefab = models[0].RiggedModelPrefab, customRiggedModels = [.. models] };
    }

    /// <summary>The face that belongs to a head, or that of the first body if the piece is no head.</summary>
    internal static uint FaceOf(SkinPiece? head) => head is not null && faces.TryGetValue(head, out var face) ? face : Bodies[0].Person.Face;

    private static ClothesInfo Basic(string name, ClothesSlot place, Slot slot)
    {
        var clothes = Sew(name, person =>
        {
            var piece = person.PieceIn(slot);
            if (slot == Slot.Head && piece is not null) faces[piece] = person.Face;
            return piece;
        });
        (clothes.clothesName, clothes.shopCategory, clothes.occupiedSlots) = (name, ShopCategory.DefaultCloth, [place]);
        return clothes;
    }
}
