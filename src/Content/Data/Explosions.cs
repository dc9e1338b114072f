namespace Ostrel.Zelkor.Content;

/// <summary>How far each blast reaches (m), what it does at its centre, and its show.</summary>
internal static class Explosions
{
    internal static readonly ExplosionParametrs[] All =
    [
        //  kind                                range damage force
        new(ExplosionType.Grenade,              7,    160,   14, ForceMode.VelocityChange, DamageType.Fire,      VisualEffectType.ExplosionFire,     SoundType.FireExplosion),
        new(ExplosionType.Car,                  9,    220,   15, ForceMode.VelocityChange, DamageType.Fire,      VisualEffectType.ExplosionFire,     SoundType.FireExplosion),
        new(ExplosionType.Aerostat,             3,    0,     5,  ForceMode.VelocityChange, DamageType.Simple,    VisualEffectType.AerostatProjectileExplosion, SoundType.SmallFireExplosion),
        new(ExplosionType.NPCLauncherRocket,    6,    110,   13, ForceMode.VelocityChange, DamageType.Fire,      VisualEffectType.ExplosionFire,     SoundType.FireExplosion),
        new(ExplosionType.RedBarrel,            7,    170,   14, ForceMode.VelocityChange, DamageType.Fire,      VisualEffectType.ExplosionFire,     SoundType.FireExplosion),
        new(ExplosionType.ImpactLanding,        8,    90,    12, ForceMode.VelocityChange, DamageType.Collision, VisualEffectType.ExplosionDust,     SoundType.SmallFireExplosion),
        new(ExplosionType.ExplosiveBullet,      3,    45,    7,  ForceMode.VelocityChange, DamageType.Fire,      VisualEffectType.ExplosionIgnition, SoundType.SmallFireExplosion),
        new(ExplosionType.HeavyImpactBullet,    4,    60,    12, ForceMode.VelocityChange, DamageType.Energy,    VisualEffectType.ExplosionImpulse,  SoundType.SmallFireExplosion),
        new(ExplosionType.VacuumBullet,         5,    30,    -9, ForceMode.VelocityChange, DamageType.Energy,    VisualEffectType.ExplosionImpulse,  SoundType.SmallFireExplosion),
        new(ExplosionType.ZombieExplosion,      4,    80,    8,  ForceMode.VelocityChange, DamageType.Acid,      VisualEffectType.ExplosionDust,     SoundType.SmallFireExplosion),
        new(ExplosionType.GroundSmashHeavy,     6,    70,    11, ForceMode.VelocityChange, DamageType.Collision, VisualEffectType.ExplosionDust,     SoundType.SmallFireExplosion),
        new(ExplosionType.IgnitionExplosion,    3,    30,    4,  ForceMode.VelocityChange, DamageType.Fire,      VisualEffectType.ExplosionIgnition, SoundType.SmallFireExplosion),
        new(ExplosionType.AcidPuddle,           3,    25,    2,  ForceMode.VelocityChange, DamageType.Acid,      VisualEffectType.ExplosionDust,     SoundType.SmallFireExplosion),
    ];
}
