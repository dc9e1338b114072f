namespace Ostrel.Zelkor.Mission;

/// <summary>A modification: what it does to a weapon at each of its levels, from 0 on.</summary>
public abstract class BaseMod : IInfo
{
    [SelectiveString("Mods")] internal string Identificator = "";

    /// <summary>One for each level; the last one also serves the levels beyond.</summary>
    internal Icon?[] ModIcons = [null];

    internal string ModNameKey = "", DescriptionFormatKey = "", MaxLevelDescriptionFormatKey = "";

    public string GetName() => Identificator;

    /// <summary>The values for the description: that of this level and, unless it is the highest, that of the next one.</summary>
    public abstract object[] DescriptionArguments(int level);

    public abstract int MaxLevel();

    /// <summary>Changes the source, if it can. A level above the highest works as the highest.</summary>
    public abstract void Setup(IModable source, int level);

    public abstract bool IsValid(IModable? source);

    public virtual string GetDescriptionFormatKey(int level) => level >= MaxLevel() ? MaxLevelDescriptionFormatKey : DescriptionFormatKey;
    public virtual Icon? Icon(int level) => ModIcons[Math.Min(level, ModIcons.Length - 1)];
    public virtual string NameKey() => ModNameKey;

    private protected static object[] Describe<T>(T[] values, int level) where T : struct, IFormattable
    {
        level = Math.Min(level, values.Length - 1);
        return level == values.Length - 1 ? [values[level]] : [values[level], values[level + 1]];
    }
}

public sealed class ModsDatabase : Database<BaseMod>;

/// <summary>The numbers of a weapon that a modification can change. Those up to <see cref="ReloadSpeed"/> grow by percent, the others are replaced.</summary>
public enum StatType
{
    Damage = 0,
    FireRate = 1,
    Stability = 2,
    ClipSize = 3,
    ReloadSpeed = 4,
    CriticalChance = 5,
    CriticalRate = 6,
    RicochetCount = 7,
    ChainShotCount = 8,
}

public sealed class RangeWeaponSimpleStatMod : BaseMod
{
    internal StatType stat;
    internal float[] bonusValues = [0, 5, 10, 15, 20, 25];

    public override object[] DescriptionArguments(int level) => Describe(bonusValues, level);
    public override int MaxLevel() => bonusValues.Length - 1;
    public override bool IsValid(IModable? source) => source is RangedResultingWeapon;

    public override void Setup(IModable source, int level)
    {
        if (source is not RangedResultingWeapon weapon) return;
        var bonus = bonusValues[Math.Min(level, MaxLevel())];
        var factor = bonus / 100 + 1;
        switch (stat)
        {
            case StatType.Damage: weapon.Damage *= factor; break;
            case StatType.FireRate: weapon.FireRate *= factor; break;
            case StatType.Stability: weapon.Stability *= factor; break;
            case StatType.ClipSize: weapon.CartridgeClipSize = Maths.Round(weapon.CartridgeClipSize * factor); break;
            case StatType.ReloadSpeed: weapon.ReloadSpeed *= factor; break;
            case StatType.CriticalChance: weapon.CritChance = Maths.Round(bonus); break;
            case StatType.CriticalRate: weapon.CritRate = bonus; break;
            case StatType.RicochetCount: weapon.RicochetCount = Maths.Round(bonus); break;
            case StatType.ChainShotCount: weapon.ChainShotCount = Maths.Round(bonus); break;
        }
    }
}

public sealed class RangeWeaponExplosiveBulletsMod : BaseMod
{
    internal ExplosionType explosiveBulletType = ExplosionType.HeavyImpactBullet;

    /// <summary>Percent.</summary>
    internal int[] explosiveBulletChance = [0, 20, 40, 60, 80, 100];

    public override object[] DescriptionArguments(int level) => Describe(explosiveBulletChance, level);
    public override int MaxLevel() => explosiveBulletChance.Length - 1;
    public override bool IsValid(IModable? source) => source is RangedResultingWeapon;

    public override void Setup(IModable source, int level)
    {
        if (source is not RangedResultingWeapon weapon) return;
        weapon.ExplosiveBulletType = explosiveBulletType;
        weapon.ExplosiveBulletChance = explosiveBulletChance[Math.Min(level, MaxLevel())];
    }
}
