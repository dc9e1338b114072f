namespace Ostrel.Zelkor.Mission;

/// <summary>What a kind of blast does and looks like. Damage and force are those at its centre and fall to nothing at its range.</summary>
public readonly record struct ExplosionParametrs(
    ExplosionType Type,
    float Range,
    float MaxDamage,
    float MaxForce,
    ForceMode ApplyForceMode,
    DamageType DmgType,
    string EffectType,
    string SoundType);
