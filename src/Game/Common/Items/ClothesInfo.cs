namespace Ostrel.Zelkor.Common;

/// <summary>Something to wear.</summary>
public class ClothesInfo : ShopItemInfo
{
    [SelectiveString("Clothes")] internal string clothesName = "";
    internal ClothesType clothesType;
    internal Template? riggedModelPrefab;
    internal List<ClothesSlot> occupiedSlots = [];
    internal List<StatsUpgrade> statsUpgrade = [];

    public ClothesType ClothesType => clothesType;

    /// <summary>The model that is put on the character, moved by its bones.</summary>
    public Template? RiggedModelPrefab => riggedModelPrefab;

    public IReadOnlyList<ClothesSlot> OccupiedSlots => occupiedSlots;

    /// <summary>What wearing it adds to the character's stats.</summary>
    public IReadOnlyList<StatsUpgrade> StatsUpgrade => statsUpgrade;

    public override string GetName() => clothesName;
    public override ShopItemType GetShopItemType() => clothesType == ClothesType.Accessory ? ShopItemType.Accessory : ShopItemType.Clothes;
}

public sealed class ClothesDatabase : Database<ClothesInfo>;

/// <summary>Has a model of its own for some of the player's bodies.</summary>
public interface ICustomInfo
{
    Template? GetCustomRiggedModel(PersType persType);
}

/// <summary>Clothes cut differently for some of the player's bodies.</summary>
public sealed class CustomClothesInfo : ClothesInfo, ICustomInfo
{
    internal List<CustomRiggedModel> customRiggedModels = [];

    public Template? GetCustomRiggedModel(PersType persType)
    {
        foreach (var model in customRiggedModels)
            if (model.PersType == persType) return model.RiggedModelPrefab;
        return riggedModelPrefab;
    }
}

/// <summary>Clothes that bring a weapon, which is equipped and taken off with them.</summary>
public sealed class GadgetClothesInfo : ClothesInfo
{
    [SelectiveString("Weapon")] internal string weaponName = "";

    public string WeaponName => weaponName;
}

public sealed class SkateBoardInfo : ClothesInfo
{
    internal AnimatorController? animatorController;

    /// <summary>The player's movements while he rides the board.</summary>
    public AnimatorController? AnimatorController => animatorController;
}

public readonly record struct CustomRiggedModel(PersType PersType, Template RiggedModelPrefab);

public enum ClothesType { Clothes = 0, Accessory = 1 }

/// <summary>The parts of the body that clothes cover.</summary>
public enum ClothesSlot
{
    Head = 0,
    Face = 10,
    Body = 20,
    Arms = 30,
    Forearms = 40,
    Hands = 50,
    Thighs = 60,
    Shins = 70,
    Foots = 80,
    ExternalBody = 90,
    ExternalFoots = 100,
    ExternalForearms = 110,
    Hat = 120,
    Glass = 130,
    Mask = 140,
    LeftBracelet = 150,
    RightBracelet = 160,
    LeftHuckle = 170,
    RightHuckle = 180,
    LeftPalm = 190,
    RightPalm = 200,
    LeftToe = 210,
    RightToe = 220,
    BackPack = 250,
    SkateBoardChest = 270,
    SkateBoardFoot = 271,
    Cloak = 280,
}

/// <summary>The bodies that the player can choose.</summary>
public enum PersType { None = -1, Default = 0, First = 1, Second = 2, Third = 3, Forth = 4, Fifth = 5 }
