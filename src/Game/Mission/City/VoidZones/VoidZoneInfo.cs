namespace Ostrel.Zelkor.Mission;

/// <summary>One kind of ground that hurts.</summary>
public interface IVoidZoneInfo : IInfo
{
    DamageType DamageType { get; }

    /// <summary>Seconds until a zone made during play is gone.</summary>
    float LifeTime { get; }

    /// <summary>The least time between two ticks on the same entity.</summary>
    float TicPeriod { get; }

    float DamagePerTic { get; }
    string EffectType { get; }

    /// <summary>The effect that each tick has on the victim; "None" for no effect.</summary>
    string StatusEffectType { get; }

    string SoundType { get; }
    int EffectsCount { get; }
    float EffectsRadius { get; }
}

public sealed class VoidZoneInfo : IVoidZoneInfo
{
    internal string voidZoneName = "";
    internal DamageType damageType;
    internal float lifeTime, ticPeriod, damagePerTic;
    [SelectiveString("VisualEffect")] internal string effectType = VisualEffectType.None;
    [SelectiveString("StatusEffect")] internal string statusEffectType = Mission.StatusEffectType.None;
    [SelectiveString("SoundTypes")] internal string soundType = "None";
    internal int effectsCount;
    internal float effectsRadius;

    public DamageType DamageType => damageType;
    public float LifeTime => lifeTime;
    public float TicPeriod => ticPeriod;
    public float DamagePerTic => damagePerTic;
    public string EffectType => effectType;
    public string StatusEffectType => statusEffectType;
    public string SoundType => soundType;
    public int EffectsCount => effectsCount;
    public float EffectsRadius => effectsRadius;

    public string GetName() => voidZoneName;
}

public sealed class VoidZoneDatabase : Database<VoidZoneInfo>;
