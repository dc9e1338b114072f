using static Ostrel.Zelkor.Content.EffectTemplates;
using static Ostrel.Zelkor.Content.Recipes;

namespace Ostrel.Zelkor.Content;

/// <summary>Every effect of the game. A list is made anew for each scene, since its effects remember what they show.</summary>
public static class Effects
{
    private const uint Soot = 0x2B2730, Ash = 0x6E6870, Dust = 0xCDB996, DarkDust = 0xA08C70, Blood = 0xC8281E, DarkBlood = 0x7E1512, Water = 0xDDF4F6, Acid = 0x9BE23A, Ice = 0xBFEFFF;

    internal static BaseVFX[] All() => [.. Shots(), .. Hits(), .. Blasts(), .. Bodies(), .. Vehicles(), .. Signs()];

    private static IEnumerable<BaseVFX> Shots() =>
    [
        new ShotTracerVFX { effectType = VisualEffectType.LightBulletTracer, rendererControllerPrefab = Streak("bullet", 0xFFE9B0, 260, 0.035f) },
        Ray(VisualEffectType.LaserLightTracer, 0x6FE8FF, 0.04f, 0.08f),
        Ray(VisualEffectType.LaserMediumTracer, 0x7CFF8E, 0.06f, 0.1f),
        Ray(VisualEffectType.LaserHeavyTracer, 0xFF6A5A, 0.10f, 0.14f),
        Ray(VisualEffectType.LaserEnergyTracer, 0xC79BFF, 0.08f, 0.12f),
        Ray(VisualEffectType.EyeLaserTracer, 0xFF3B2E, 0.05f, 0.06f),
        Muzzle(VisualEffectType.MuzzleFireBulletMedium, 0xFFB347, 0.36f),
        Muzzle(VisualEffectType.MuzzleFireBulletHeavy, 0xFF9A33, 0.58f),
        Muzzle(VisualEffectType.MuzzleFireLaserLight, 0x6FE8FF, 0.26f),
        Muzzle(VisualEffectType.MuzzleFireLaserMedium, 0x7CFF8E, 0.32f),
        Muzzle(VisualEffectType.MuzzleFireLaserHeavy, 0xFF6A5A, 0.42f),
        Muzzle(VisualEffectType.MuzzleFireEyeLaser, 0xFF3B2E, 0.14f),
        With(VisualEffectType.MuzzleZombieAcid, Of("acid spit", () => Splash(10, 0.09f, 7, Acid))),
        With(VisualEffectType.MuzzleDanceGun, Of("dance gun", () => Stars(8, 0xFF8AD8, 4))),
        With(VisualEffectType.BulletShell, Heard("shell", ["shell.fall"], new(-35, 90, 0), () => Rubble(Bits.Shell, 1, 0.05f, 2.6f, 0xE8B64A, 0xB98A30, 12, 1.4f))),
    ];

    private static IEnumerable<BaseVFX> Hits() =>
    [
        Directed(VisualEffectType.DirectedSparks, Of("sparks of a crash", () => Sparks(26, 11, 55), () => Flash(0.7f, 0xFFC06A))),
        Directed(VisualEffectType.HitSparks, Of("sparks of a hit", () => Sparks(12, 8), () => Flash(0.35f, 0xFFE0A0), () => Puffs(2, 0.14f, 1, 0.4f, Ash, Ash))),
        Directed(VisualEffectType.HitDust, Strike.Template),
        Directed(VisualEffectType.HitBlood, Of("blood", () => Splash(9, 0.075f, 3.6f, Blood, DarkBlood), () => Puffs(2, 0.16f, 0.9f, 0.28f, Blood, DarkBlood, 30, 0))),
        Directed(VisualEffectType.HitFire, Of("fire of a hit", () => Fireballs(8, 0.3f, 3, 0.5f, 50), () => Sparks(8, 5))),
        Directed(VisualEffectType.DanceHit, Of("dance", () => Stars(12, 0xFF8AD8, 3), () => Stars(8, 0x74CDF7, 3))),
        Directed(VisualEffectType.ElectricSparks, Of("electric sparks", () => Sparks(18, 7, 80, 0xFFFFFF, 0x66C8FF, 0.35f), () => Flash(0.8f, 0x9ADCFF))),
        Directed(VisualEffectType.WaterStream, Of("water stream", () => Splash(18, 0.10f, 5, Water), () => Puffs(3, 0.25f, 1.5f, 0.4f, Water, Water, 40, -2))),
        Directed(VisualEffectType.Garbage, Of("garbage", () => Rubble(Bits.Chip, 12, 0.16f, 5, 0x8E9AA0, 0x5E686E), () => Rubble(Bits.Paper, 6, 0.2f, 4, 0xF4EDE1, 0xDAD0BE))),
        Directed(VisualEffectType.Papers, Of("papers", () => Leaves(16, 0xF4EDE1))),
        Directed(VisualEffectType.AcidEnvironment, Of("acid", () => Splash(10, 0.09f, 3, Acid), () => Puffs(4, 0.22f, 0.8f, 0.9f, Acid, 0x5E8A2A))),
        Directed(VisualEffectType.SwimWaterEffect, Of("swimming", Up, () => Splash(10, 0.07f, 2.6f, Water), () => Rings(1, 1.6f))),
        Directed(VisualEffectType.RopeBreakEffect, Of("rope", () => Rubble(Bits.Chip, 6, 0.08f, 2.5f, 0xD9C08A, 0xA88A58), () => Puffs(3, 0.15f, 1, 0.4f, Dust, Dust))),
        Directed(VisualEffectType.LootableDropEfffect, Of("loot", Up, () => Stars(14, 0xFFD35A, 4), () => Flash(1.4f, 0xFFD35A, 0.3f, 0.5f))),
    ];

    private static IEnumerable<BaseVFX> Blasts() =>
    [
        Sized(VisualEffectType.ExplosionFire, Blast("fire blast", 5, () => Waves(9, 0xFFE2B0), () => Fireballs(26, 2.3f, 13, 0.75f),
            () => Flash(11, 0xFFC27A, 0.16f), () => Later(Puffs(18, 2.1f, 7, 2.4f, Soot, Ash, 75, 1.6f), 0.1f, 0.4f), () => Sparks(40, 22, 75, life: 1.1f),
            () => Rubble(Bits.HotChip, 12, 0.22f, 13, 0xFF8A2A, 0x5E2A1A), () => Rubble(Bits.Chip, 16, 0.3f, 12, Soot, Soot))),
        Sized(VisualEffectType.ExplosionDust, Blast("dust blast", 4, () => Waves(8, Dust), () => Puffs(26, 1.3f, 9, 1.5f, Dust, DarkDust, 85, 0.4f),
            () => Rubble(Bits.Chip, 18, 0.22f, 9, DarkDust, DarkDust))),
        Sized(VisualEffectType.ExplosionImpulse, Blast("impulse", 4, () => Waves(9, 0xBFEFFF, 0.5f), () => Sparks(30, 16, 85, 0xFFFFFF, 0x74CDF7, 0.6f),
            () => Flash(6, 0x9ADCFF, 0.2f), () => Puffs(8, 0.7f, 5, 0.7f, Ice, Water, 85))),
        Sized(VisualEffectType.ExplosionIgnition, Blast("ignition", 3, () => Waves(5, 0xFFC06A), () => Fireballs(18, 1.1f, 8, 0.7f), () => Flash(5, 0xFF9A3A), () => Sparks(24, 11, 80))),
        Sized(VisualEffectType.AerostatProjectileExplosion, Blast("balloon", 2, () => Waves(3, 0xFF8AD8), () => Stars(16, 0xFF8AD8, 7), () => Leaves(14, 0x74CDF7), () => Leaves(14, 0xFFC83D))),
        Point(VisualEffectType.DeathRobotExplosion, Of("robot", Up, () => Fireballs(14, 1.1f, 7, 0.7f), () => Flash(4, 0xFFC27A), () => Rubble(Bits.Chip, 22, 0.3f, 9, 0x8E9AA0, 0x4E565C), () => Sparks(40, 14, 80, 0xFFFFFF, 0x66C8FF), () => Puffs(8, 1, 3, 1.6f, Soot, Ash))),
        Point(VisualEffectType.DeathRobotHeadExplosion, Of("robot head", Up, () => Fireballs(6, 0.5f, 4, 0.5f), () => Flash(1.6f, 0x9ADCFF), () => Rubble(Bits.Chip, 10, 0.16f, 6, 0x8E9AA0, 0x4E565C), () => Sparks(24, 9, 80, 0xFFFFFF, 0x66C8FF))),
        Zone(VisualEffectType.FireVoidZone, Area("fire on the ground", () => Burning(42, 0.75f, default), () => Smoking(7, 0.8f, 1.8f, Soot, Ash))),
        Zone(VisualEffectType.AcidVoidZone, Area("acid on the ground", () => Bubbling(26, 0.3f, Acid), () => Smoking(5, 0.5f, 1.3f, Acid, 0x5E8A2A))),
    ];

    private static IEnumerable<BaseVFX> Bodies() =>
    [
        With(VisualEffectType.DamagedRobotSparks, Of("broken robot", () => Spitting(9, 0x66C8FF), () => Smoking(3, 0.25f, 1, Ash, Ash))),
        With(VisualEffectType.RedBarrelCriticalState, Of("burning fuse", () => Spitting(40, 0xFFC06A), () => Burning(22, 0.3f, new(0.3f, 0, 0.3f)), () => Smoking(9, 0.35f, 1.2f, Soot, Ash))),
        With(VisualEffectType.NPCFlame, Of("burning person", () => Burning(34, 0.38f, new(0.5f, 1.3f, 0.5f)), () => Smoking(7, 0.4f, 1.4f, Soot, Ash))),
        With(VisualEffectType.NPCFreeze, Of("frozen person", () => Frost(9), () => Smoking(3, 0.35f, 1.2f, Ice, Water))),
        With(VisualEffectType.NPCUnconscious, Of("unconscious", () => Dizzy())),
    ];

    private static IEnumerable<BaseVFX> Vehicles() =>
    [
        With(VisualEffectType.VehicleLightSmoke, Of("light smoke", () => Smoking(5, 0.45f, 1.7f, 0xB9B2B4, 0xDAD4D4))),
        With(VisualEffectType.VehicleMediumSmoke, Of("smoke", () => Smoking(9, 0.75f, 2.2f, 0x5E585E, Ash))),
        With(VisualEffectType.VehicleFireAndSmoke, Of("fire and smoke", () => Burning(34, 0.6f, new(1, 0.1f, 0.8f)), () => Smoking(12, 1.1f, 2.8f, Soot, Ash))),
        With(VisualEffectType.VehicleTireSmoke, Tires("tyre smoke")),
        With(VisualEffectType.VehicleTireSmokeNpc, Tires("tyre smoke of others")),
        With(VisualEffectType.BoatTrailEffect, new("Effect wake", o =>
        {
            o.Layer = GameLayers.Effects;
            o.Add(new WaterTrailParentedEffectController
            {
                particles = o.Add(new ParticleView { PlaysAtOnce = false, Speed = default, Size = new(0.6f, 0.9f), Mesh = Bits.Puff, Growth = Shrink, Fading = Fade((0, Water, 1), (1, 0xA8DDE0, 1)) }),
                lifetimeByVelocity = Curve.Linear((0, 0.5f), (20, 3)), rateOverDistanceByVelocity = Curve.Linear((0, 0), (2, 1.5f), (20, 2)), maxSizeByVelocity = Curve.Linear((0, 1), (20, 3)),
            });
        })),
        With(VisualEffectType.BoatWaterSprayEffect, new("Effect spray", o =>
        {
            o.Layer = GameLayers.Effects;
            o.Add(new WaterAerosolParentedEffectController
            {
                particles = o.Add(new ParticleView { PlaysAtOnce = false, Form = EmitterForm.Cone, FormSize = new(0.3f, 35, 0), Force = new(0, -9.8f, 0), Mesh = Bits.Drop, Growth = Shrink, Fading = Fade((0, 0xFFFFFF, 1), (1, Water, 1)) }),
                lifetimeByVelocity = Curve.Linear((0, 0.3f), (20, 1)), rateOverDistanceByVelocity = Curve.Linear((0, 0), (3, 2), (20, 6)),
                startSizeByVelocity = Curve.Linear((0, 0.08f), (20, 0.3f)), startSpeedByVelocity = Curve.Linear((0, 1), (20, 6)),
            });
        })),
        new SizedBoxEffect
        {
            effectType = VisualEffectType.BoxShield, oneshot = true, rendererControllerPrefab = new("Effect shield", o =>
            {
                o.Layer = GameLayers.Effects;
                o.Add(new SizedBoxEffectRendererController
                {
                    boxParticleSystem = o.Add("Box").Add(new ParticleView
                    {
                        PlaysAtOnce = false, Duration = 0.01f, Burst = 1, Speed = default, Size = new(1.1f), Lifetime = new(float.PositiveInfinity), IsLocal = true, Mesh = Bits.Panes, Fading = Fade((0, 0x74CDF7, 0.28f)),
                    }),
                });
            }),
        },
    ];

    private static IEnumerable<BaseVFX> Signs() =>
    [
        With(VisualEffectType.LootableCrateEfffect, Of("crate", Up, () => Glitter(7, 0xFFD35A, new(0.8f, 0.8f, 0.4f)))),
        With(VisualEffectType.BuffPlayerQuad, Of("strength", () => Burning(16, 0.22f, new(0.7f, 1.4f, 0.7f), 0.8f, 0xE8C8FF, 0xA66BFF, 0x4A2A9C), () => Glitter(6, 0xC79BFF, new(1, 1.6f, 1)))),
        With(VisualEffectType.BuffPlayerAdrenaline, Of("adrenaline", () => Glitter(14, 0xFF6F52, new(0.9f, 1.6f, 0.9f)))),
        With(VisualEffectType.LevelUpPlayer, Of("level", () => Rising(Bits.BrightStar, 22, 0xFFC83D, 0.24f, 1.5f), () => Waves(4, 0xFFC83D), () => Flash(3.4f, 0xFFC83D, 0.5f, 0.5f))),
        With(VisualEffectType.InventoryMedKitEffect, Of("medicine", () => Rising(Bits.Cross, 12, 0xFF6F52))),
        With(VisualEffectType.InventoryArmorEffect, Of("armour", () => Rising(Bits.Shard, 16, 0x74CDF7, 0.22f), () => Waves(2.4f, 0x74CDF7))),
        With(VisualEffectType.InventoryStaminaKitEffect, Of("stamina", () => Rising(Bits.Shard, 16, 0xFFC83D, 0.22f))),
        With(VisualEffectType.InventoryRepairKitEffect, Of("repair", () => Rising(Bits.Cross, 12, 0x8EE07A, 0.22f), () => Sparks(16, 5, 80))),
    ];

    private static SimpleParentedEffect With(string key, Template template) => new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 2 };
    private static SimpleDirectedEffect Directed(string key, Template template) => new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 1 };
    private static SimplePointEffect Point(string key, Template template) => new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 1 };
    private static SizedExplosionEffect Sized(string key, Template template) => new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 1 };
    private static VoidZoneEffect Zone(string key, Template template) => new() { effectType = key, rendererControllerPrefab = template, oneshot = true, initPoolCount = 2 };

    private static ShotTracerVFX Ray(string key, uint colour, float width, float life) =>
        new() { effectType = key, rendererControllerPrefab = Beam(key, colour, width), instantiate = true, oneshot = true, lifeTime = life };

    private static SimpleParentedEffect Muzzle(string key, uint colour, float size) => With(key, Of(key,
        () => new() { PlaysAtOnce = false, Duration = 0.01f, Burst = 1, Lifetime = new(0.04f, 0.05f), Speed = default, Size = new(size * 0.8f, size * 1.25f), IsLocal = true, IsAhead = true, Mesh = Bits.Blaze, Fading = Fade((0, colour, 1)) },
        () => Flash(size * 2.4f, colour, 0.07f, 0.5f),
        () => Puffs(1, size * 0.22f, 1.6f, 0.3f, 0xC9C2C0, 0xE0DAD6, 10)));

    private static Template Tires(string name) => new($"Effect {name}", o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(new TireParentedEffectController
        {
            particles = o.Add(new ParticleView { PlaysAtOnce = false, Size = new(0.35f, 0.6f), Force = new(0, 0.7f, 0), Drag = 3.5f, Spin = new(-60, 60), Mesh = Bits.Puff, Growth = Swell, Fading = Fade((0, 0xD8D4D2, 1), (1, 0xF0ECEA, 1)) }),
            lifetimeByVelocity = Curve.Linear((0, 0.5f), (25, 1.3f)),
        });
    });

    private static ParticleView Splash(int count, float size, float speed, uint colour, uint? later = null)
    {
        var drops = Rubble(Bits.Drop, count, size, speed, colour, later ?? colour, 45, 0.7f);
        (drops.Bounce, drops.Growth, drops.Spin) = (0, Shrink, default);
        return drops;
    }

    private static ParticleView Stars(int count, uint colour, float speed)
    {
        var stars = Rubble(Bits.BrightStar, count, 0.2f, speed, colour, colour, 70, 0.9f);
        (stars.Force, stars.Drag) = (new(0, -4, 0), 2);
        return stars;
    }

    private static ParticleView Leaves(int count, uint colour)
    {
        var leaves = Rubble(Bits.Paper, count, 0.2f, 5, colour, colour, 70, 3);
        (leaves.Force, leaves.Drag, leaves.Spin) = (new(0.3f, -2.2f, 0), 2.4f, new(-260, 260));
        return leaves;
    }

    private static ParticleView Rings(int count, float size)
    {
        var rings = Waves(size, Water, 0.5f);
        (rings.Burst, rings.Lifetime) = (count, new(0.9f));
        return rings;
    }

    private static ParticleView Waves(float size, uint colour, float opacity = 0.35f) => new()
    {
        PlaysAtOnce = false, Duration = 0.01f, Burst = 1, Lifetime = new(0.38f), Speed = default, Size = new(size), Mesh = Bits.Wave, IsLevel = true,
        Growth = new(new CurveKey(0, 0.1f, 0, 4), new CurveKey(1, 1.1f, 0.2f)), Fading = Fade((0, colour, opacity), (0.5f, colour, opacity * 0.7f), (1, colour, 0)),
    };

    private static ParticleView Later(ParticleView particles, float from, float to)
    {
        particles.Delay = new(from, to);
        return particles;
    }

    private static ParticleView Spitting(float rate, uint colour)
    {
        var sparks = Sparks(0, 4, 70, 0xFFFFFF, colour);
        (sparks.Rate, sparks.Duration) = (rate, float.PositiveInfinity);
        return sparks;
    }

    private static ParticleView Bubbling(float rate, float size, uint colour) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(0.4f, 0.9f), Speed = new(0.1f, 0.4f), Size = new(size * 0.4f, size), Mesh = Bits.Drop, Growth = Pop, Fading = Fade((0, colour, 1), (1, 0xD8FF8A, 1)),
    };

    private static ParticleView Glitter(float rate, uint colour, Vector3 area) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(0.6f, 1.2f), Speed = new(0.2f, 0.7f), Size = new(0.05f, 0.14f), Form = EmitterForm.Box, FormSize = area, IsLocal = true,
        Spin = new(-200, 200), Mesh = Bits.BrightStar, Growth = Pop, Fading = Fade((0, colour, 1), (1, colour, 1)),
    };

    private static ParticleView Frost(float rate)
    {
        var frost = Glitter(rate, Ice, new(0.7f, 1.6f, 0.7f));
        (frost.Mesh, frost.Speed, frost.Size) = (Bits.Shard, new(-0.5f, -0.1f), new(0.08f, 0.2f));
        return frost;
    }

    private static ParticleView Dizzy()
    {
        var stars = Glitter(5, 0xFFC83D, new(0.5f, 0.05f, 0.5f));
        (stars.Speed, stars.Size, stars.Lifetime) = (new(0, 0.1f), new(0.1f, 0.16f), new(0.8f, 1));
        return stars;
    }
}
