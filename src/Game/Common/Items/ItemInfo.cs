namespace Ostrel.Zelkor.Common;

/// <summary>A consumable that the player carries.</summary>
public class ItemInfo : ShopItemInfo
{
    [SelectiveString("Item")] internal string itemName = "";
    internal int maxCount;
    [SelectiveString("StatType")] internal string maxCountStat = StatTypes.None;

    /// <summary>The most that the player may hold, before <see cref="MaxCountStat"/> is added.</summary>
    public int MaxCount => maxCount;

    public string MaxCountStat => maxCountStat;

    public override string GetName() => itemName;
    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}

public sealed class ItemDatabase : Database<ItemInfo>;

/// <summary>An item worn on the back, with its clothes.</summary>
public class SupportItemInfo : ItemInfo
{
    internal List<SupportItemSlot> itemsSlots = [];
    internal bool infinityCount;
    [SelectiveString("Clothes")] internal string clothesName = "";

    /// <summary>Whether the item is never used up.</summary>
    public bool IsInfinityItem => infinityCount;

    public IReadOnlyList<SupportItemSlot> ItemSlots => itemsSlots;

    /// <summary>The clothes that are put on together with the item.</summary>
    public string GetClothName() => clothesName;

    public override ShopItemType GetShopItemType() => ShopItemType.Support;
}

public sealed class JetpackSupportInfo : SupportItemInfo
{
    internal JetpackSoundConfig soundConfig;

    public JetpackSoundConfig SoundConfig => soundConfig;
}

public sealed class ParachuteSupportInfo : SupportItemInfo
{
    internal AnimatorController? animatorController;
    internal float rotationOffset;
    internal ParachuteSupportSoundConfig soundConfig;
    public ParachuteControlType ParachuteType;

    public AnimatorController? AnimatorController => animatorController;
    public float RotationOffset => rotationOffset;
    public ParachuteSupportSoundConfig SoundConfig => soundConfig;
}

public enum SupportItemSlot { None = 0, BackPack = 10 }

public enum ParachuteControlType { None = 0, Infantry = 10, Controllable = 20, Glider = 30 }

/// <summary>The sound keys of a jetpack.</summary>
public readonly record struct JetpackSoundConfig(string EngineSound);

/// <summary>The sound keys of a parachute.</summary>
public readonly record struct ParachuteSupportSoundConfig(string OpenSoundID, string AmbientSound, string EngineSound);
