/*
 * Builds the list of visual effects by joining six groups, in which an entry ties a key to an
 * effect object and a template. The templates come from EffectTemplates or are written out here,
 * and they get their emitters from Recipes and from the private builders at the end. Emitters are
 * passed as functions, so that each run of a template's builder makes its own ParticleView
 * objects. Several builders take a finished emitter, change it in place and return it, so the
 * outermost call has the last word on speed, force or lifetime.
 */
using static Ostrel.Zelkor.Content.EffectTemplates;
using static Ostrel.Zelkor.Content.Recipes;

namespace Ostrel.Zelkor.Content;

/// <summary>Every effect of the game. The list is made anew for each scene, because effects store objects of the scene.</summary>
public static class Effects
{
    /// <summary>
    /// The colours are 0xRRGGBB without alpha. Opacity is given separately, as the third value of a
    /// Fade key or as an opacity argument, so one colour can serve both thick and thin clouds.
    /// </summary>
    private const uint Soot = 0x453C42, Ash = 0x8C848A, Haze = 0xC4BEC0, Dust = 0xCDB996, DarkDust = 0xA08C70, Blood = 0xC8281E,
        DarkBlood = 0x7E1512, Water = 0xDDF4F6, Acid = 0x9BE23A, Ice = 0xBFEFFF;

    /// <summary>
    /// Each call runs all six groups again and returns new effect objects. A new group has to be
    /// added here, or its effects are missing from the list.
    /// </summary>
    internal static BaseVFX[] All() => [.. Shots(), .. Hits(), .. Blasts(), .. Bodies(), .. Vehicles(), .. Signs()];

    /// <summary>
    /// In Of, the first function makes the main emitter and the rest become its children. The fire
    /// material writes an alpha of 1, so the fireballs of the flame stream do not fade through
    /// opacity: they darken to 0x4A1E16 and shrink through the growth in Jetting. Their smoke
    /// starts with opacity 0, reaches only 0.1 at 0.55 of its life and 0.5 at 0.75, so it shows
    /// when the fire is already dark.
    /// </summary>
    private static IEnumerable<BaseVFX> Shots() =>
    [
        new ShotTracerVFX { effectType = VisualEffectType.LightBulletTracer, rendererControllerPrefab = Streak("bullet", 0xFFE9B0, 260, 0.035f) },
        Ray(VisualEffectType.LaserLightTracer, 0x6FE8FF, 0.04f, 0.08f),
        Ray(VisualEffectType.LaserMediumTracer, 0x7CFF8E, 0.06f, 0.1f),
        Ray(VisualEffectType.LaserHeavyTracer, 0xFF6A5A, 0.10f, 0.14f),
        Ray(VisualEffectType.LaserEnergyTracer, 0xC79BFF, 0.08f, 0.12f),
        Ray(VisualEffectType.EyeLaserTracer, 0xFF3B2E, 0.05f, 0.06f),
        Muzzle(VisualEffectType.MuzzleFireBulletMedium, 0xFFB347, 0.36f),
        Muzzle(VisualEffectType.MuzzleFireBulletHeavy, 0xFF9A33, 0.48f),
        Muzzle(VisualEffectType.MuzzleFireLaserLight, 0x6FE8FF, 0.26f),
        Muzzle(VisualEffectType.MuzzleFireLaserMedium, 0x7CFF8E, 0.32f),
        Muzzle(VisualEffectType.MuzzleFireLaserHeavy, 0xFF6A5A, 0.42f),
        Muzzle(VisualEffectType.MuzzleFireEyeLaser, 0xFF3B2E, 0.14f),
        With(VisualEffectType.MuzzleZombieAcid, Of("acid spit", () => Splash(10, 0.09f, 7, Acid))),
        With(VisualEffectType.MuzzleDanceGun,
            Of("dance gun", () => Flying(Stars(2, 0xFF6AC8, 1), 17), () => Flying(Stars(2, 0x3AB4F0, 1), 17), () => Flying(Stars(1, 0xFFC020, 1), 17))),
        With(VisualEffectType.FlameStream, Of("stream of fire",
            () =>
                Jetting(7, Bits.Fireball, 0.62f, 20, Fade((0, 0xFFF0B0, 1), (0.2f, 0xFFB02E, 1), (0.55f, 0xF2641A, 1), (0.85f, 0xB4300F, 1), (1, 0x4A1E16, 1))),
            () => Jetting(1, Bits.Puff, 0.9f, 16, Fade((0, Soot, 0), (0.55f, Soot, 0.1f), (0.75f, Soot, 0.5f), (1, Ash, 0))),
            () => Flying(Sparks(3, 16, 7, life: 0.7f), 14))),
        With(VisualEffectType.FrostStream, Of("stream of frost",
            () => Jetting(5, Bits.Puff, 0.6f, 21, Fade((0, 0xFFFFFF, 0.9f), (0.4f, Ice, 0.6f), (1, 0x9ACBE8, 0))),
            () => Jetting(4, Bits.Shard, 0.16f, 23, Fade((0, 0xFFFFFF, 1), (1, 0x5CC8F4, 1))))),
        With(VisualEffectType.BulletShell,
            Heard("shell", ["shell.fall"], new(-35, 90, 0), () => Rubble(Bits.Shell, 1, 0.05f, 2.6f, 0xE8B64A, 0xB98A30, 12, 1.4f))),
    ];

    /// <summary>
    /// These entries use Directed, except the water stream, for which Jet sets its own lifetime.
    /// Swimming and loot also pass Up, which turns the emitter's z from forward to the sky, because
    /// they rise from a surface instead of bouncing off a wall.
    /// </summary>
    private static IEnumerable<BaseVFX> Hits() =>
    [
        Directed(VisualEffectType.DirectedSparks,
            Of("sparks of a crash", () => Sparks(44, 14, 75, life: 0.7f), () => Flash(1.1f, 0xFFC06A),
                () => Puffs(7, 0.8f, 3.5f, 0.9f, Ash, Haze, 75, opacity: 0.6f),
                () => Rubble(Bits.Chip, 16, 0.16f, 8, 0xBFE3EA, 0x5C666C, 75, 1.4f))),
        Directed(VisualEffectType.HitSparks,
            Of("sparks of a hit", () => Sparks(14, 8), () => Flash(0.45f, 0xFFE0A0), () => Puffs(2, 0.22f, 1, 0.45f, Ash, Haze, opacity: 0.6f))),
        Directed(VisualEffectType.HitDust, Strike.Template),
        Directed(VisualEffectType.HitBlood,
            Of("blood", () => Splash(12, 0.11f, 3.8f, Blood, DarkBlood), () => Puffs(3, 0.26f, 1.2f, 0.35f, Blood, DarkBlood, 30, 0, 0.8f))),
        Directed(VisualEffectType.HitFire, Of("fire of a hit", () => Fireballs(10, 0.34f, 3, 0.5f, 50), () => Sparks(10, 5), () => Flash(0.9f, 0xFFA040))),
        Directed(VisualEffectType.DanceHit, Of("dance", () => Stars(12, 0xFF6AC8, 3), () => Stars(8, 0x3AB4F0, 3), () => Stars(6, 0xFFC020, 3))),
        Directed(VisualEffectType.ElectricSparks,
            Of("electric sparks", () => Sparks(26, 8, 80, 0xE8F8FF, 0x3AA0F4, 0.6f), () => Flash(1.1f, 0x9ADCFF),
            () => Puffs(3, 0.35f, 1, 0.9f, Ash, Haze, opacity: 0.5f))),
        Jet(VisualEffectType.WaterStream),
        Directed(VisualEffectType.Garbage,
            Of("garbage", () => Rubble(Bits.Chip, 10, 0.34f, 5.5f, 0xA8753E, 0x8A5C30),
            () => Rubble(Bits.Chip, 7, 0.2f, 6, 0x8E9AA0, 0x5E686E), () => Rubble(Bits.Paper, 6, 0.26f, 4, 0xF4EDE1, 0xDAD0BE),
            () => Puffs(4, 0.4f, 2, 0.7f, Dust, DarkDust, opacity: 0.6f))),
        Directed(VisualEffectType.Papers, Of("papers", () => Leaves(20, 0xF4EDE1), () => Rubble(Bits.Chip, 4, 0.14f, 4, 0xE2503A, 0xE2503A))),
        Directed(VisualEffectType.AcidEnvironment,
            Of("acid", () => Splash(14, 0.13f, 3.4f, Acid), () => Puffs(5, 0.36f, 1, 1.1f, Acid, 0x5E8A2A, opacity: 0.7f))),
        Directed(VisualEffectType.SwimWaterEffect, Of("swimming", Up, () => Splash(12, 0.1f, 2.8f, Water), () => Rings(1, 1.8f))),
        Directed(VisualEffectType.RopeBreakEffect,
            Of("rope", () => Rubble(Bits.Chip, 8, 0.12f, 2.5f, 0xD9C08A, 0xA88A58), () => Puffs(4, 0.25f, 1, 0.5f, Dust, Dust))),
        Directed(VisualEffectType.LootableDropEfffect, Of("loot", Up, () => Stars(18, 0xFFC020, 4.5f), () => Sparks(16, 6, 50, 0xFFF3C0, 0xFFC020, 0.7f))),
    ];

    /// <summary>
    /// Blast takes its functions in the order wave, fire, flash, others, and the order matters: the
    /// controller gets the wave's size and the fire's speed as its defaults for the given radius.
    /// For the fire blast that is a wave of 11 at radius 5, so change size and radius together. The
    /// second place need not hold fire; the dust blast puts puffs there and the balloon stars. Area
    /// sets the emitters' durations from the zone's time, less their longest lifetime: pools live
    /// up to 2 seconds, so they stop appearing 2 seconds before the end.
    /// </summary>
    private static IEnumerable<BaseVFX> Blasts() =>
    [
        Sized(VisualEffectType.ExplosionFire,
            Blast("fire blast", 5, () => Waves(11, 0xFFE2B0), () => Fireballs(48, 2.1f, 15, 0.8f), () => Flash(8, 0xFFC27A, 0.18f),
            () => Later(Puffs(16, 2.8f, 10, 2.2f, 0x2A242A, 0x6A6268, 46, 3.4f, 0.7f), 0.1f, 0.4f), () =>
                Puffs(16, 1.5f, 17, 1, Dust, DarkDust, 88, 0.3f, 0.7f),
            () => Sparks(46, 22, 70, life: 1.1f), () => Rubble(Bits.HotChip, 12, 0.26f, 13, 0xFF8A2A, 0x5E2A1A),
                () => Rubble(Bits.Chip, 18, 0.4f, 13, Soot, Soot))),
        Sized(VisualEffectType.ExplosionDust,
            Blast("dust blast", 4, () => Waves(9, Dust), () => Puffs(24, 1.6f, 13, 1.6f, Dust, DarkDust, 86, 0.4f), () => Flash(1.5f, Dust, 0.08f, 0.3f),
            () => Rubble(Bits.Chip, 20, 0.3f, 9, DarkDust, DarkDust), () => Puffs(8, 1.2f, 6, 1.2f, Dust, DarkDust, 40))),
        Sized(VisualEffectType.ExplosionImpulse,
            Blast("impulse", 4, () => Waves(9, 0x9ADCFF, 0.6f), () => Sparks(36, 16, 80, 0xE8F8FF, 0x3AA0F4, 0.7f),
            () => Flash(5, 0x9ADCFF, 0.2f), () => Puffs(12, 1, 7, 0.8f, Ice, 0x9ACBE8, 85, opacity: 0.6f))),
        Sized(VisualEffectType.ExplosionIgnition,
            Blast("ignition", 3, () => Waves(5, 0xFFC06A), () => Fireballs(20, 1.2f, 9, 0.7f), () => Flash(3.6f, 0xFF9A3A),
            () => Later(Puffs(8, 1.1f, 4, 1.4f, Soot, Ash, 45, 1.5f, 0.7f), 0.1f, 0.3f), () => Sparks(26, 11, 80))),
        Sized(VisualEffectType.AerostatProjectileExplosion,
            Blast("balloon", 2, () => Waves(3, 0xFF8AD8), () => Stars(18, 0xFF6AC8, 7), () => Flash(1.6f, 0xFFC8EC, 0.1f),
            () => Leaves(16, 0x3AB4F0), () => Leaves(16, 0xFFC020))),
        Point(VisualEffectType.DeathRobotExplosion,
            Of("robot", Up, () => Fireballs(16, 1.2f, 7, 0.7f), () => Flash(4, 0xFFC27A),
            () => Rubble(Bits.Chip, 22, 0.4f, 9, 0x8E9AA0, 0x4E565C), () => Sparks(40, 14, 80, 0xE8F8FF, 0x3AA0F4), () => Puffs(10, 1.3f, 4, 1.8f, Soot, Ash))),
        Point(VisualEffectType.DeathRobotHeadExplosion,
            Of("robot head", Up, () => Fireballs(7, 0.55f, 4, 0.5f), () => Flash(1.6f, 0x9ADCFF),
            () => Rubble(Bits.Chip, 10, 0.22f, 6, 0x8E9AA0, 0x4E565C), () => Sparks(26, 9, 80, 0xE8F8FF, 0x3AA0F4), () => Puffs(4, 0.5f, 2, 1, Soot, Ash))),
        Zone(VisualEffectType.FireVoidZone,
            Area("fire on the ground", VoidZoneRecords.TimeOf(VoidZoneType.Fire), () => Standing(Burning(64, 0.95f, default)),
            () => Standing(Smoking(5, 1, 1.8f, Soot, Ash, opacity: 0.45f)))),
        Zone(VisualEffectType.AcidVoidZone,
            Area("acid on the ground", VoidZoneRecords.TimeOf(VoidZoneType.Acid), () => Pools(22, Acid),
            () => Standing(Bubbling(30, 0.3f, 0xB4F04A)), () => Standing(Smoking(5, 0.9f, 1.6f, Acid, 0x7EAA3A, opacity: 0.4f)))),
    ];

    /// <summary>
    /// The burning person uses InAir, so the flames go out under water, while the barrel's fuse
    /// uses Above and keeps burning there. The dive has two emitters: a dense one of 220 × 0.35 =
    /// 77 bubbles for the plunge, and a thin one of 50 × 1.3 = 65 that trails after it.
    /// </summary>
    private static IEnumerable<BaseVFX> Bodies() =>
    [
        With(VisualEffectType.DamagedRobotSparks, Of("broken robot", () => Spitting(14, 0x3AA0F4), () => Smoking(4, 0.4f, 1.2f, Ash, Haze))),
        With(VisualEffectType.RedBarrelCriticalState,
            Above(0.92f, "burning fuse", () => Spitting(46, 0xFF9A2A), () => Burning(26, 0.42f, new(0.34f, 0, 0.34f), 2),
            () => Smoking(9, 0.5f, 1.7f, Soot, Ash))),
        With(VisualEffectType.NPCFlame, InAir("burning person", () => Burning(40, 0.42f, new(0.5f, 1.3f, 0.5f)), () => Smoking(6, 0.55f, 1.7f, Soot, Ash))),
        With(VisualEffectType.NPCFreeze, Of("frozen person", () => Frost(26), () => Smoking(5, 0.6f, 1.3f, 0x9ADCFF, Ice, new(0.5f, 1, 0.5f), 0.5f))),
        With(VisualEffectType.DiveWaterEffect, Above(0.9f, "dive", () => Bubbles(220, 0.35f), () => Bubbles(50, 1.3f))),
        With(VisualEffectType.NPCUnconscious, Of("unconscious", () => Dizzy())),
    ];

    /// <summary>
    /// Smoke and fire of a vehicle use InAir, so that a sinking car stops burning. The keys for
    /// earth, sand, leaves and water come from TireGrounds, so the effect and the ground that asks
    /// for it share one key. Water is the only one of them with a negative rise, which makes it
    /// fall back like spray instead of drifting up like dust.
    /// </summary>
    private static IEnumerable<BaseVFX> Vehicles() =>
    [
        With(VisualEffectType.VehicleLightSmoke, InAir("light smoke", () => Smoking(6, 0.7f, 1.9f, 0xC4BEC0, 0xE4E0E0, opacity: 0.55f))),
        With(VisualEffectType.VehicleMediumSmoke, InAir("smoke", () => Smoking(7, 0.9f, 2, 0x6A6268, 0xA8A0A4, opacity: 0.5f))),
        With(VisualEffectType.VehicleFireAndSmoke,
            InAir("fire and smoke", () => Burning(38, 0.7f, new(1, 0.1f, 0.8f)), () => Smoking(7, 1.2f, 2.4f, Soot, Ash, opacity: 0.5f))),
        With(VisualEffectType.VehicleTireSmoke, Tires("tyre smoke")),
        With(VisualEffectType.VehicleTireSmokeNpc, Tires("tyre smoke of others")),
        With(TireGrounds.Earth.EffectType, Tires("earth from tyres", 0x9A7B52, 0xB89C74, 0.55f)),
        With(TireGrounds.Sand.EffectType, Tires("sand from tyres", 0xD9BE8C, 0xE8D4AC, 0.6f)),
        With(TireGrounds.Leaves.EffectType, Tires("leaves of a hedge", 0x5E8F45, 0x739F48)),
        With(TireGrounds.Water.EffectType, Tires("water from tyres", 0xFFFFFF, 0xDDF2F2, 0.7f, rise: -7)),
        With(VisualEffectType.BoatTrailEffect, new("Effect wake", o =>
        {
            // This template does not go through Mix, which sets the layer for the others, so it
            // has to set the layer itself. The same holds for the spray, the shield and the tyres.
            o.Layer = GameLayers.Effects;
            // The emitter has no rate or lifetime of its own here; the controller gets them as
            // curves over velocity. The rate starts at 0, so a boat at rest leaves no wake. At
            // velocity 10 the lifetime is halfway between 0.5 and 3, which is 1.75.
            o.Add(new WaterTrailParentedEffectController
            {
                particles = o.Add(new ParticleView { PlaysAtOnce = false, Speed = new(1.1f, 1.5f), Size = new(0.6f, 0.9f), Mesh = Bits.Puff,
                    Growth = Shrink, Fading = Fade((0, Water, 0.9f), (1, 0xA8DDE0, 0.5f)) }),
                lifetimeByVelocity = Curve.Linear((0, 0.5f), (20, 3)),
                rateOverDistanceByVelocity = Curve.Linear((0, 0), (2, 1.5f), (20, 2)), maxSizeByVelocity = Curve.Linear((0, 1), (20, 3)),
            });
        })),
        With(VisualEffectType.BoatWaterSprayEffect, new("Effect spray", o =>
        {
            o.Layer = GameLayers.Effects;
            // Lifetime, rate, size and speed all grow with velocity, so slow boats make a few
            // small drops and fast ones a high spray. At velocity 10 the starting speed is 3.5 and
            // the size 0.335. From 20 on, the last keys apply.
            o.Add(new WaterAerosolParentedEffectController
            {
                particles = o.Add(new ParticleView { PlaysAtOnce = false, Form = EmitterForm.Cone, FormSize = new(0.3f, 35, 0),
                    Force = new(0, -9.8f, 0), Drag = 0.8f, Mesh = Bits.Puff, Growth = Spread,
                    Fading = Fade((0, 0xFFFFFF, 0.75f), (0.5f, 0xEAF7F6, 0.45f), (1, Water, 0)) }),
                lifetimeByVelocity = Curve.Linear((0, 0.3f), (20, 1)), rateOverDistanceByVelocity = Curve.Linear((0, 0), (3, 2), (20, 5)),
                startSizeByVelocity = Curve.Linear((0, 0.12f), (20, 0.55f)), startSpeedByVelocity = Curve.Linear((0, 1), (20, 6)),
            });
        })),
        new SizedBoxEffect
        {
            effectType = VisualEffectType.BoxShield, oneshot = true, rendererControllerPrefab = new("Effect shield", o =>
            {
                o.Layer = GameLayers.Effects;
                // One box is emitted and its lifetime is infinite, so it does not run out by
                // itself; a finite lifetime would make the shield vanish while it is still needed.
                // The fade has a single key, which keeps the opacity at 0.28. Bits.Panes is one
                // unit wide, so the size of 1.1 makes the box a tenth larger than that.
                o.Add(new SizedBoxEffectRendererController
                {
                    boxParticleSystem = o.Add("Box").Add(new ParticleView
                    {
                        PlaysAtOnce = false, Duration = 0.01f, Burst = 1, Speed = default, Size = new(1.1f),
                        Lifetime = new(float.PositiveInfinity), IsLocal = true, Mesh = Bits.Panes, Fading = Fade((0, 0x74CDF7, 0.28f)),
                    }),
                });
            }),
        },
    ];

    /// <summary>
    /// Signs that belong to a player or a crate. The vectors given to Glitter and Burning are the
    /// boxes in which particles appear, here about as large as a body: 1.6 high for adrenaline and
    /// 1.4 for the flames of strength.
    /// </summary>
    private static IEnumerable<BaseVFX> Signs() =>
    [
        With(VisualEffectType.LootableCrateEfffect, Of("crate", Up, () => Glitter(10, 0xFFC020, new(1, 0.9f, 0.7f)))),
        With(VisualEffectType.BuffPlayerQuad,
            Of("strength", () => Burning(16, 0.22f, new(0.7f, 1.4f, 0.7f), 0.8f, 0xE8C8FF, 0xA66BFF, 0x4A2A9C), () => Glitter(6, 0xC79BFF, new(1, 1.6f, 1)))),
        With(VisualEffectType.BuffPlayerAdrenaline, Of("adrenaline", () => Glitter(14, 0xFF6F52, new(0.9f, 1.6f, 0.9f)))),
        With(VisualEffectType.LevelUpPlayer,
            Of("level", () => Rising(Bits.BrightStar, 22, 0xFFC83D, 0.24f, 1.5f), () => Waves(4, 0xFFC83D), () => Flash(3.4f, 0xFFC83D, 0.5f, 0.5f))),
        With(VisualEffectType.InventoryMedKitEffect, Of("medicine", () => Rising(Bits.Cross, 12, 0xFF6F52))),
        With(VisualEffectType.InventoryArmorEffect, Of("armour", () => Rising(Bits.Shard, 16, 0x74CDF7, 0.22f), () => Waves(2.4f, 0x74CDF7))),
        With(VisualEffectType.InventoryStaminaKitEffect, Of("stamina", () => Rising(Bits.Shard, 16, 0xFFC83D, 0.22f))),
        With(VisualEffectType.InventoryRepairKitEffect, Of("repair", () => Rising(Bits.Cross, 12, 0x8EE07A, 0.22f), () => Sparks(16, 5, 80))),
    ];

    /// <summary>
    /// The small makers from here to Zone differ in the effect class and in how many objects the
    /// pool starts with. With asks for two, because its effects are attached to bodies and
    /// vehicles, of which several may need one together.
    /// </summary>
    private static SimpleParentedEffect With(string key, Template template) =>
        new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 2 };
    /// <summary>
    /// As With, but for effects that are given a direction, such as sparks off a wall. The pool
    /// starts with one object.
    /// </summary>
    private static SimpleDirectedEffect Directed(string key, Template template) =>
        new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 1 };
    /// <summary>
    /// Used for the robot explosions. Their templates pass Up themselves, because this effect class
    /// is given no turn here.
    /// </summary>
    private static SimplePointEffect Point(string key, Template template) => new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 1 };
    /// <summary>
    /// Goes with templates from Blast, whose controller holds the radius and the default sizes that
    /// belong to it.
    /// </summary>
    private static SizedExplosionEffect Sized(string key, Template template) =>
        new() { effectType = key, rendererControllerPrefab = template, initPoolCount = 1 };
    /// <summary>
    /// Goes with templates from Area, which end their emission early enough for the last particle
    /// to fade within the zone's time.
    /// </summary>
    private static VoidZoneEffect Zone(string key, Template template) =>
        new() { effectType = key, rendererControllerPrefab = template, oneshot = true, initPoolCount = 2 };

    /// <summary>
    /// A laser beam that lives for a fixed time, from 0.06 to 0.14 seconds in the list above. The
    /// key also names the template. Beam narrows the line to 0.8 of its width at the far end, so
    /// 0.10 becomes 0.08.
    /// </summary>
    private static ShotTracerVFX Ray(string key, uint colour, float width, float life) =>
        new() { effectType = key, rendererControllerPrefab = Beam(key, colour, width), instantiate = true, oneshot = true, lifeTime = life };

    /// <summary>
    /// All parts scale with the one size, so a bigger gun needs only a bigger number. For 0.36 the
    /// flame is 0.306 to 0.45 wide, the core 0.324 and the soft light 0.864.
    /// </summary>
    private static SimpleParentedEffect Muzzle(string key, uint colour, float size) => With(key, new Template($"Effect {key}", o =>
    {
        // A white core in a coloured flame, and a soft light that also falls on the hand and on walls.
        var flame = Mix(o, default, () => Blaze(size * 0.85f, size * 1.25f, colour), () => Flash(size * 0.9f, 0xFFFBEA, 0.05f, 1),
            () => Flash(size * 2.4f, colour, 0.07f, 0.5f), () => Puffs(3, size * 0.17f, 2.2f, 0.35f, 0xC9C2C0, 0xE0DAD6, 14));
        // Mix returns its main emitter, and the controller gives that one another mesh from
        // Bits.Blazes before each shot. Blaze must therefore stay the first function in Mix, or
        // the core or the smoke would take the shape of the flame. The count rises before it is
        // used, so the first shot shows shape 1, not shape 0.
        o.Add(new MuzzleController { particles = flame });
    }));

    /// <summary>
    /// One particle that lasts at most 0.05 seconds and moves with the barrel. The mesh is only the
    /// starting one, as MuzzleController replaces it. Put decides about shadows from this first
    /// mesh, which works because all shapes in Bits.Blazes have the same shining material.
    /// </summary>
    private static ParticleView Blaze(float least, float most, uint colour) => new()
    {
        PlaysAtOnce = false, Duration = 0.01f, Burst = 1, Lifetime = new(0.04f, 0.05f), Speed = default, Size = new(least, most),
        IsLocal = true, IsAhead = true, Mesh = Bits.Blazes[0], Fading = Fade((0, colour, 1)),
    };

    /// <summary>Water that shoots up for a while. Several of them can be seen at once.</summary>
    private static SimpleDirectedEffect Jet(string key) => new()
    {
        effectType = key, instantiate = true, oneshot = true, lifeTime = 10, initPoolCount = 2, rendererControllerPrefab = Of(key,
            () => Stream(230, new(9, 10.4f), new(0.035f, 0.085f), 4, 0.13f),
            () => Stream(70, new(5.5f, 9), new(0.02f, 0.045f), 15, 0.07f),
            () => new()
            {
                PlaysAtOnce = false, Duration = 7.5f, Rate = 13, Lifetime = new(0.9f, 1.4f), Speed = new(6, 8.6f), Size = new(0.35f, 0.8f),
                Form = EmitterForm.Cone, FormSize = new(0.1f, 7, 0),
                Force = new(0.5f, -3, 0), Drag = 1.1f, Mesh = Bits.Puff, Growth = Spread,
                Fading = Fade((0, 0xFFFFFF, 0.45f), (0.5f, Water, 0.26f), (1, Water, 0)),
            },
            () => new() // the water that falls back
            {
                PlaysAtOnce = false, Duration = 8.4f, Rate = 60, Delay = new(1.5f, 1.8f), Lifetime = new(0.2f, 0.32f),
                Speed = new(0.8f, 2), Size = new(0.02f, 0.05f),
                Form = EmitterForm.Box, FormSize = new(3, 3, 0), Force = new(0, -9.8f, 0), Tail = 0.05f, Fading = Fade((0, 0xFFFFFF, 0.9f), (1, Water, 0.5f)),
            },
            () => new()
            {
                PlaysAtOnce = false, Duration = 8.5f, Rate = 12, Delay = new(0.8f, 1), Lifetime = new(0.5f), Speed = default,
                Size = new(0.3f, 0.8f), Form = EmitterForm.Box, FormSize = new(3, 3, 0), Mesh = Bits.Wave, IsLevel = true,
                Growth = new(new CurveKey(0, 0.2f, 0, 3), new CurveKey(1, 1)), Fading = Fade((0, 0xFFFFFF, 0.7f), (1, 0xFFFFFF, 0)),
            }),
    };

    /// <summary>Fine drops of water that leave short lines behind.</summary>
    private static ParticleView Stream(float rate, Vector2 speed, Vector2 size, float open, float tail) => new()
    {
        PlaysAtOnce = false, Duration = 7.5f, Rate = rate, Lifetime = new(1.7f, 2.1f), Speed = speed,
        Size = size, Form = EmitterForm.Cone, FormSize = new(0.06f, open, 0),
        Force = new(0, -9.8f, 0), Drag = 0.05f, Tail = tail, Bounce = 0.12f, Floor = GameLayers.City,
        Fading = Fade((0, 0xFFFFFF, 1), (0.5f, 0xE4F6FA, 0.9f), (1, 0xA8DCEC, 0.8f)),
    };

    /// <summary>
    /// The sign of rise sets two things: the vertical force, and the drag, which is 3.5 for what
    /// floats up and 1.2 for what falls. With -7 the water therefore drops quickly, while smoke
    /// slows down and hangs. Opacity falls to 0.65 of its start by half of the life, so 0.9 becomes
    /// 0.585, and then to 0.
    /// </summary>
    private static Template Tires(string name, uint colour = 0xD8D4D2, uint later = 0xF0ECEA, float opacity = 0.9f, float rise = 0.7f) =>
        new($"Effect {name}", o =>
    {
        o.Layer = GameLayers.Effects;
        // The lifetime comes from the speed: 0.35 at rest, 0.8 from 25 on and 0.575 at 12.5, so
        // fast wheels draw longer trails.
        o.Add(new TireParentedEffectController
        {
            particles = o.Add(new ParticleView { PlaysAtOnce = false, Size = new(0.18f, 0.62f), Force = new(0, rise, 0), Drag = rise > 0 ? 3.5f : 1.2f,
                Spin = new(-60, 60), Mesh = Bits.Puff, Growth = Spread, Fading = Fade((0, colour, opacity), (0.5f, later, opacity * 0.65f), (1, later, 0)) }),
            lifetimeByVelocity = Curve.Linear((0, 0.35f), (25, 0.8f)),
        });
    });

    /// <summary>
    /// Drops are rubble with another mesh, without bounce and spin, so that they do not hop or
    /// tumble like stones. Without a later colour they keep the first one for their whole life.
    /// </summary>
    private static ParticleView Splash(int count, float size, float speed, uint colour, uint? later = null)
    {
        var drops = Rubble(Bits.Drop, count, size, speed, colour, later ?? colour, 45, 0.7f);
        (drops.Bounce, drops.Growth, drops.Spin) = (0, Shrink, default);
        return drops;
    }

    /// <summary>Bubbles behind a body that dives into the water.</summary>
    private static ParticleView Bubbles(float rate, float seconds) => new()
    {
        PlaysAtOnce = false, Rate = rate, Duration = seconds, Lifetime = new(0.5f, 1.2f), Speed = new(0, 0.6f), Size = new(0.03f, 0.12f),
        Form = EmitterForm.Box, FormSize = new(0.7f, 1.4f, 0.6f),
        Force = new(0, 3, 0), Drag = 1.5f, Mesh = Bits.Drop, Growth = Pop, Fading = Fade((0, 0xFFFFFF, 1), (1, Water, 1)),
    };

    /// <summary>
    /// Takes rubble and replaces its force and drag, so that the stars sink slowly, at -4 instead
    /// of the -9.8 used for water. Both colours are the same, so they do not change tint. A wrapper
    /// such as Flying can still replace the force.
    /// </summary>
    private static ParticleView Stars(int count, uint colour, float speed)
    {
        var stars = Rubble(Bits.BrightStar, count, 0.2f, speed, colour, colour, 70, 0.9f);
        (stars.Force, stars.Drag) = (new(0, -4, 0), 2);
        return stars;
    }

    /// <summary>
    /// Paper that flutters: a weak pull down, a slight push to one side, high drag and a spin in
    /// either direction. The force and drag have to be set after Rubble, which fills in its own
    /// values.
    /// </summary>
    internal static ParticleView Leaves(int count, uint colour)
    {
        var leaves = Rubble(Bits.Paper, count, 0.2f, 5, colour, colour, 70, 3);
        (leaves.Force, leaves.Drag, leaves.Spin) = (new(0.3f, -2.2f, 0), 2.4f, new(-260, 260));
        return leaves;
    }

    /// <summary>The jet of a flame thrower and similar weapons. It gets wider away from the muzzle.</summary>
    private static ParticleView Jetting(int count, Shape shape, float size, float speed, Gradient fading) => new()
    {
        PlaysAtOnce = false, Duration = 0.01f, Burst = count, Delay = new(0, 0.08f), Lifetime = new(0.4f, 0.62f),
        Speed = new(speed * 0.85f, speed), Size = new(size * 0.5f, size),
        Form = EmitterForm.Cone, FormSize = new(0.02f, 5, 0), Force = new(0, 0.8f, 0), Drag = 0.4f, Spin = new(-200, 200), Mesh = shape,
        Growth = new(new CurveKey(0, 0.12f, 0, 1.2f), new CurveKey(0.7f, 1, 1, 0), new CurveKey(1, 0.3f, -3)), Fading = fading,
    };

    /// <summary>
    /// Turns a burst into a narrow shot and keeps its count, mesh and colours. Speed, cone,
    /// lifetime and force are replaced, so the speed of 1 passed to Stars for the dance gun does
    /// not count: with 17 here the stars fly at 11.9 to 17. It has to be the outer call.
    /// </summary>
    private static ParticleView Flying(ParticleView particles, float speed)
    {
        (particles.Speed, particles.FormSize, particles.Lifetime, particles.Force) = (new(speed * 0.7f, speed), new(0.03f, 9, 0), new(0.6f, 1), new(0, -3, 0));
        return particles;
    }

    /// <summary>
    /// Slower rings for water. They grow as in Waves, but over 0.9 seconds instead of 0.38, so they
    /// spread at less than half the pace.
    /// </summary>
    private static ParticleView Rings(int count, float size)
    {
        var rings = Waves(size, Water, 0.5f);
        (rings.Burst, rings.Lifetime) = (count, new(0.9f));
        return rings;
    }

    /// <summary>
    /// A ring that spreads and fades. The mesh has a radius of 0.5, so size is the ring's diameter
    /// before growth, which runs from 0.1 to 1.1: a size of 10 opens from 1 to 11. Blast reads this
    /// size as the default for its radius.
    /// </summary>
    private static ParticleView Waves(float size, uint colour, float opacity = 0.35f) => new()
    {
        PlaysAtOnce = false, Duration = 0.01f, Burst = 1, Lifetime = new(0.38f), Speed = default, Size = new(size), Mesh = Bits.Wave, IsLevel = true,
        Growth = new(new CurveKey(0, 0.1f, 0, 4), new CurveKey(1, 1.1f, 0.2f)),
        Fading = Fade((0, colour, opacity), (0.5f, colour, opacity * 0.7f), (1, colour, 0)),
    };

    /// <summary>
    /// Holds each emitter's particles back by a time between from and to. In the blasts it lets the
    /// fire be seen before dark smoke covers it.
    /// </summary>
    private static ParticleView Later(ParticleView particles, float from, float to)
    {
        particles.Delay = new(from, to);
        return particles;
    }

    /// <summary>
    /// Sparks that keep coming. The burst count is 0, so none come at once, and the rate with an
    /// endless duration gives a steady flow until the emitter is stopped.
    /// </summary>
    private static ParticleView Spitting(float rate, uint colour)
    {
        var sparks = Sparks(0, 4, 70, 0xFFFFFF, colour);
        (sparks.Rate, sparks.Duration) = (rate, float.PositiveInfinity);
        return sparks;
    }

    /// <summary>Makes particles rise straight up, so that they do not leave the area sideways.</summary>
    private static ParticleView Standing(ParticleView particles)
    {
        (particles.Speed, particles.Force) = (new(0, 0.3f), particles.Force + new Vector3(0, 2, 0));
        // The speed is replaced but the force is added to, so the pull that the emitter already
        // had stays in effect.
        return particles;
    }

    /// <summary>Puddles that appear, merge and disappear.</summary>
    private static ParticleView Pools(float rate, uint colour) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(1.2f, 2), Speed = default, Size = new(0.8f, 1.7f), Mesh = Bits.Pool, IsLevel = true,
        Growth = new(new CurveKey(0, 0, 0, 4), new CurveKey(0.3f, 1), new CurveKey(0.7f, 1), new CurveKey(1, 0, -4)),
        Fading = Fade((0, colour, 1), (1, colour, 1)),
    };

    /// <summary>
    /// Bubbles between 0.4 of the size and the full size, so 0.3 gives 0.12 to 0.3. Whatever the
    /// first colour is, they end in a pale yellow-green. Without an area they come from a box of
    /// size zero, and Area sets the duration where they belong to a zone.
    /// </summary>
    internal static ParticleView Bubbling(float rate, float size, uint colour, Vector3 area = default) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(0.4f, 0.9f), Speed = new(0.1f, 0.4f), Size = new(size * 0.4f, size),
        Form = EmitterForm.Box, FormSize = area, Mesh = Bits.Drop, Growth = Pop, Fading = Fade((0, colour, 1), (1, 0xD8FF8A, 1)),
    };

    /// <summary>
    /// Slow stars in a box that moves along with its object, because the particles are local. Frost
    /// and Dizzy start from this and replace what differs, so a change here reaches them too.
    /// </summary>
    private static ParticleView Glitter(float rate, uint colour, Vector3 area) => new()
    {
        PlaysAtOnce = false, Rate = rate, Lifetime = new(0.6f, 1.2f), Speed = new(0.2f, 0.7f), Size = new(0.08f, 0.2f),
        Form = EmitterForm.Box, FormSize = area, IsLocal = true,
        Spin = new(-200, 200), Mesh = Bits.BrightStar, Growth = Pop, Fading = Fade((0, colour, 1), (1, colour, 1)),
    };

    /// <summary>
    /// Glitter in a box the size of a person, with shards in place of stars. The negative speeds
    /// send them the opposite way from the glitter.
    /// </summary>
    private static ParticleView Frost(float rate)
    {
        var frost = Glitter(rate, Ice, new(0.7f, 1.6f, 0.7f));
        (frost.Mesh, frost.Speed, frost.Size) = (Bits.Shard, new(-0.5f, -0.1f), new(0.12f, 0.3f));
        // Replaces the fade that Glitter made from Ice, so that colour is not seen; the shards go
        // from white to blue.
        frost.Fading = Fade((0, 0xFFFFFF, 1), (1, 0x5CC8F4, 1));
        return frost;
    }

    /// <summary>
    /// Stars in a flat box, only 0.08 high, that hardly move. At a rate of 9 and a life of 0.8 to 1
    /// second, about eight are there at a time.
    /// </summary>
    private static ParticleView Dizzy()
    {
        var stars = Glitter(9, 0xFFC83D, new(0.5f, 0.08f, 0.5f));
        (stars.Speed, stars.Size, stars.Lifetime, stars.Shy) = (new(0, 0.1f), new(0.14f, 0.22f), new(0.8f, 1), 3);
        return stars;
    }
}
