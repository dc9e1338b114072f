namespace Ostrel.Zelkor.Content;

/// <summary>Ground that hurts.</summary>
internal static class VoidZoneRecords
{
    /// <summary>Seconds that the ground burns, or is covered.</summary>
    internal const float FireTime = 8, AcidTime = 7;

    public static VoidZoneDatabase All => new()
    {
        entities =
        [
            new()
            {
                voidZoneName = VoidZoneType.Fire, damageType = DamageType.Fire, lifeTime = FireTime, ticPeriod = 0.7f, damagePerTic = 7, effectType = VisualEffectType.FireVoidZone,
                soundType = SoundType.MolotovBurning, effectsCount = 4, effectsRadius = 0.9f,
            },
            new()
            {
                voidZoneName = VoidZoneType.Acid, damageType = DamageType.Acid, lifeTime = AcidTime, ticPeriod = 0.8f, damagePerTic = 6, effectType = VisualEffectType.AcidVoidZone,
                effectsCount = 3, effectsRadius = 0.7f,
            },
            new() { voidZoneName = VoidZoneType.Lava, damageType = DamageType.Fire, lifeTime = 10, ticPeriod = 0.5f, damagePerTic = 20 },
        ],
    };
}
