/*
 * Three kinds of record and their databases: timed boosts, vehicle paint and currencies. The first
 * two derive from the shop's base record and both report ShopItemType.Other, so that type alone
 * can't tell them apart. A currency implements only IInfo and carries no price, level or category.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>A boost that lasts a while.</summary>
public sealed class BuffInfo : ShopItemInfo
{
    [SelectiveString("Buff")] internal string buffName = "";
    internal float duration;

    /// <summary>Seconds.</summary>
    public float Duration => duration;

    public override string GetName() => buffName;
    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}

public sealed class BuffDatabase : Database<BuffInfo>;

public sealed class VehicleColorsInfo : ShopItemInfo
{
    [SelectiveString("VehicleColorsName")] internal string vehicleColorsName = "";
    /// <summary>
    /// A struct, so a record that never sets it has the default colour in both channels, not null.
    /// </summary>
    internal VehiclePalette palette;

    public VehiclePalette Palette => palette;

    public override string GetName() => vehicleColorsName;
    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}

public sealed class VehicleColorsDatabase : Database<VehicleColorsInfo>;

/// <summary>The two coats of paint of a vehicle.</summary>
public readonly record struct VehiclePalette(Colour ColorRedChannel, Colour ColorGreenChannel);

public sealed class CurrencyInfo : IInfo
{
    /// <summary>
    /// The same kind of key as ShopItemInfo.currencyName, which names the currency of a price.
    /// </summary>
    [SelectiveString("Currency")] internal string currencyName = "";
    internal string titleKey = "";
    internal Icon? icon;
    internal Icon? rewardIcon;

    public string TitleKey => titleKey;
    public Icon? Icon => icon;

    /// <summary>Shown when the currency is given as a reward.</summary>
    public Icon? RewardIcon => rewardIcon;

    public string GetName() => currencyName;
}

public sealed class CurrencyDatabase : Database<CurrencyInfo>;
