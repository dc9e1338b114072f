namespace Ostrel.Zelkor.Global;

/// <summary>All that the shop shows of one item, as it is for this player now.</summary>
public sealed class ShopItemInfoView
{
    public readonly List<RequirementRepresentation> Requirements = [];

    /// <summary>The value of each quality now, and with every upgrade.</summary>
    public readonly Dictionary<ShopItemStatType, (float Current, float Upgraded)> Stats = [];

    /// <summary>The same values of the item that the player carries in its place.</summary>
    public readonly Dictionary<ShopItemStatType, float> Carried = [];

    /// <summary>The name of the item that it would replace; empty if there is none.</summary>
    public string Replaced = "";

    /// <summary>What would change if the player wore the item.</summary>
    public readonly List<StatChange> Changes = [];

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

    /// <summary>The discount in whole hundredths, as it is written. It is cut, not rounded.</summary>
    public float WrittenDiscount => MathF.Truncate(Discount * 100) / 100;
    public string CurrencyName = "";

    /// <summary>The money that the player lacks for the item, or for the delivery of a vehicle that he owns.</summary>
    public int ShortOf;

    /// <summary>The gems that would replace the missing money; 0 if the player has too few, or if the item itself costs gems.</summary>
    public int GemsForRest;

    /// <summary>All that the player could spend: his money, and the money that he would get for his gems.</summary>
    public long MoneyWithGems;
    public int Gems;
    public Icon? Icon;
    public Template? ShopModel;

    public bool HasAmmo;
    public string AmmoName = "", AmmoCurrencyName = "";
    public int AmmoClipSize, AmmoCount, AmmoInCartridge, MaxAmmo, AmmoPrice, AmmoToFull;

    /// <summary>Whether the item needs no equipping.</summary>
    public bool IsAutoEquipped;

    /// <summary>Whether the player can own several pieces of the item.</summary>
    public bool HasCount;
    public int Count, MaxCount;

    /// <summary>Whether the player needed a bought piece so badly that it was used at once.</summary>
    public bool IsUsedAtOnce;

    /// <summary>Whether the player has to choose a slot when he equips the item.</summary>
    public bool AbilityEqiup;

    /// <summary>Whether the item is a vehicle that can be brought, if nothing stands in the way.</summary>
    public bool Orderable;
    public DeliveryObstacle Obstacle;

    /// <summary>Metres to the place where an ordered vehicle waits.</summary>
    public int MetresAway;

    public int OrderPrice;
    public string OrderCurrencyName = "";

    /// <summary>Whether the item is a weapon that is its own ammunition.</summary>
    public bool IsConsumableWeapon;
    public bool IsSupportItem;

    /// <summary>Clothes, weapons and the jetpack stay the player's own. Things that are used up, such as parachutes, are his only while he has some.</summary>
    public bool IsOwned => HasCount && !IsConsumableWeapon ? Count > 0 : IsPurchased;

    public bool HasDiscount() => Discount > 0 && (MaxCount > 1 || !IsPurchased);

    // The price that is shown and the price that is paid both come from here.
    public int UnitCost => HasDiscount() ? DiscountPrice : Price;
    public int MissingCount => Math.Clamp(MaxCount - Count, 0, MaxCount);
    public int AmmoClipCost => AmmoClipSize * AmmoPrice;
    public int AmmoMaxCost => AmmoToFull * AmmoPrice;

    /// <summary>The price of all that the player can still carry. For a weapon that is used up, the weapon itself is included if he has none.</summary>
    public int MaxCountCost => !IsConsumableWeapon ? MissingCount * UnitCost
        : IsPurchased ? AmmoMaxCost : UnitCost + Math.Max(0, AmmoToFull - AmmoClipSize) * AmmoPrice;

    public bool CanPay(int cost, string currency) => cost <= (currency == SelectiveStringTagsContainer.Gems ? Gems : MoneyWithGems);

    public bool CanOrder => Orderable && Obstacle == DeliveryObstacle.None;

    /// <summary>Things that the player owns need no level, because he may have found them.</summary>
    public bool IsLevelReached => IsOwned || LevelCurrent >= LevelReq;
    public bool MeetsRequirements => Requirements.TrueForAll(static requirement => requirement.IsFulfilled);

    /// <summary>Whether the item is open to the player and he has room for it. His money does not matter here.</summary>
    public bool CanBeBought => IsUnlocked && IsLevelReached && (HasCount && !IsConsumableWeapon ? Count < MaxCount : !IsPurchased);
}

public enum ShopItemStatType
{
    Damage = 0,
    FireRate = 10,
    ClipSize = 20,
    MaxHealth = 30,
    HealthRegen = 40,
}

/// <summary>A stat of the character by its title, before and after the change.</summary>
public readonly record struct StatChange(Icon? Icon, string Name, float Before, float After, bool IsBetter);

/// <summary>How far the player has come with one requirement of an item.</summary>
public sealed record RequirementRepresentation(
    bool IsFulfilled, float CurrentProgression, float MaxProgression, string ShortDescription, string FullDescription);
