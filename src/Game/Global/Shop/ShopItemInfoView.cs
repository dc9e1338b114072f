namespace Ostrel.Zelkor.Global;

/// <summary>All that the shop shows of one item, as it is for this player now.</summary>
public sealed class ShopItemInfoView
{
    public readonly List<RequirementRepresentation> Requirements = [];

    /// <summary>What it is worth now, and with every upgrade.</summary>
    public readonly Dictionary<ShopItemStatType, (float Current, float Upgraded)> Stats = [];

    public string Name = "";
    public ShopCategory Category;
    public ShopItemType ItemType;
    public ShopPreviewAnimationInfo? ShopPreviewAnim;
    public int LevelReq, LevelCurrent;
    public bool IsPurchased, IsUnlocked, IsEquiped, IsModable;
    public string Caption = "", Descr = "";

    public int Price, DiscountPrice;

    /// <summary>A share of the price.</summary>
    public float Discount;
    public string CurrencyName = "";
    public Icon? Icon;
    public Template? ShopModel;

    public bool HasAmmo;
    public string AmmoName = "", AmmoCurrencyName = "";
    public int AmmoClipSize, AmmoCount, AmmoInCartridge, MaxAmmo, AmmoPrice, AmmoToFull;

    /// <summary>It needs no equipping.</summary>
    public bool IsAutoEquipped;

    /// <summary>The player owns some of it instead of one.</summary>
    public bool HasCount;
    public int Count, MaxCount;

    /// <summary>Equipping it means choosing a slot.</summary>
    public bool AbilityEqiup;

    /// <summary>A vehicle that can be brought; now, if <see cref="CanOrder"/>.</summary>
    public bool Orderable, CanOrder;
    public int OrderPrice;
    public string OrderCurrencyName = "";

    /// <summary>A weapon that is its own ammunition.</summary>
    public bool IsConsumableWeapon;
    public bool IsSupportItem;

    public bool HasDiscount() => Discount > 0 && (MaxCount > 1 || !IsPurchased);
}

public enum ShopItemStatType
{
    Damage = 0,
    FireRate = 10,
    ClipSize = 20,
    MaxHealth = 30,
    HealthRegen = 40,
}

/// <summary>How far the player has come with one requirement of an item.</summary>
public sealed record RequirementRepresentation(
    bool IsFulfilled, float CurrentProgression, float MaxProgression, string ShortDescription, string FullDescription);
