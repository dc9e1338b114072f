namespace Ostrel.Zelkor.Common;

/// <summary>One stat, and the curve that turns the sum of all increases into its value.</summary>
public sealed class StatTypeInfo : IInfo
{
    [SelectiveString("StatType")] internal string statName = "";
    internal int sortWeight;
    internal string titleKey = "";
    internal Icon? icon;
    internal Curve valueCurve = Curve.Constant(0);
    internal float whole = 1;

    public string StatName => statName;

    /// <summary>The order in which stats are shown.</summary>
    public int SortWeight => sortWeight;

    public string TitleKey => titleKey;
    public Icon? Icon => icon;
    public Curve ValueCurve => valueCurve;

    /// <summary>The value that would be shown as 100 %. For a stat that makes something cheaper, that is the full cost.</summary>
    public float Whole => whole;

    public string GetName() => statName;
    public float GetMinArg() => valueCurve.First.Time;
    public float GetMaxArg() => valueCurve.Last.Time;
    public float GetMinValue() => valueCurve.First.Value;
    public float GetMaxValue() => valueCurve.Last.Value;
}

public sealed class StatTypeDatabase : Database<StatTypeInfo>;

/// <summary>A learnt level of a stat.</summary>
public sealed class StatSkillInfo : ShopItemInfo
{
    [SelectiveString("StatSkill")] internal string statSkillName = "";
    [SelectiveString("StatType")] internal string statTypeName = "";
    internal float increaseArg;
    internal int statLvl;

    public string StatTypeName => statTypeName;

    /// <summary>How much the level adds to the sum that the stat's curve turns into a value.</summary>
    public float IncreaseArg => increaseArg;

    public int StatLvl => statLvl;

    public override string GetName() => statSkillName;
    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}

public sealed class StatSkillDatabase : Database<StatSkillInfo>;

/// <summary>What one piece of clothing adds to the sum that a stat's curve turns into a value.</summary>
public readonly record struct StatsUpgrade(string StatName, float Modifier);
