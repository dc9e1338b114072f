/*
 * Tests the real weapon records rather than made-up ones. Two tests fire guns on a measuring range
 * and compare the damage that arrives; the others read the records to find guns that sound alike
 * and upgrade levels without effect. Those that walk through many guns collect the offenders first
 * and fail once at the end, so that one run names them all.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>The guns as they are sold: measured on the range, and with everything that can be done to them.</summary>
public sealed class ArmouryTests
{
    [Theory]
    [InlineData("Weapon/Pistol/P20", 10, 40)]
    [InlineData("Weapon/Shotgun/T4", 4, 100)]
    [InlineData("Weapon/Heavy/RPG", 10, 100)]
    public void The_range_measures_what_arrives(string weapon, float distance, float least)
    {
        var (world, records) = MeasuringRange.Open();
        // The upper limit of 2000 catches damage that has got out of hand, not just shots that
        // miss.
        Assert.InRange(Measure(world, records.GetInfo<RangeWeaponInfo>(weapon), distance, seconds: 2), least, 2000);
    }

    /// <summary>A dearer gun is better in something: near or far, in ten seconds or with a single shot.</summary>
    [Fact]
    public void No_gun_is_a_worse_copy_of_a_cheaper_one()
    {
        var (world, records) = MeasuringRange.Open();
        List<string> copies = [];
        // Guns are compared only within the same shop category and currency, as prices mean
        // nothing across them.
        foreach (var shelf in records.GetAllInfoByType<RangeWeaponInfo>()
            .Where(static gun => gun.WeaponType is WeaponType.Range or WeaponType.Projectile && gun.ShopCategory != ShopCategory.VehicleWeapon && gun.Damage > 1).GroupBy(static gun => (gun.ShopCategory, gun.CurrencyName)))
        {
            List<(RangeWeaponInfo Gun, float[] Worth)> cheaper = [];
            // Going from cheap to dear means that the list of cheaper guns is complete when a
            // gun's turn comes.
            foreach (var gun in shelf.OrderBy(static gun => gun.CurrencyPrice))
            {
                // Single shots count too, because a big difference there feels like another gun.
                float[] worth = [Measure(world, gun, 12, seconds: 10), Measure(world, gun, 60, seconds: 10), gun.Damage / 1.4f];
                // One of the three figures must be more than 5 percent better. Single-shot damage
                // is divided by 1.4 for the dearer gun but kept whole for the cheaper: against 20
                // damage it needs more than 20 × 1.05 × 1.4 = 29.4.
                foreach (var (other, its) in cheaper)
                    if (!worth.Zip(its).Any(static pair => pair.First > pair.Second * 1.05f)) copies.Add($"{gun.GetName()} {string.Join(' ', worth)} is no better than {other.GetName()} {string.Join(' ', its)}");
                cheaper.Add((gun, [worth[0], worth[1], gun.Damage]));
            }
        }
        Assert.True(copies.Count == 0, string.Join("\n", copies));
    }

    [Fact]
    public void Guns_of_different_weight_sound_different()
    {
        var (_, records) = MeasuringRange.Open();
        // Guns count as alike when first clip and pitch are both the same. Sharing them is allowed
        // as long as the damage is the same too.
        var alike = from gun in records.GetAllInfoByType<RangeWeaponInfo>()
                    where !gun.Continuously && gun.ShopCategory != ShopCategory.VehicleWeapon
                    group gun by (records.GetInfo<SoundInfo>(gun.ShootSound).clips[0], gun.ShootPitch) into same
                    where same.Select(static gun => gun.Damage).Distinct().Count() > 1
                    select string.Join(" = ", same.Select(static gun => gun.GetName()));
        Assert.Empty(alike);
    }

    /// <summary>Levels cost gems: each must change a number that is felt with this very gun.</summary>
    [Fact]
    public void Every_level_of_a_modification_does_something_for_its_gun()
    {
        var records = Databases.Filled;
        records.PostResolved();
        List<string> idle = [];
        foreach (var gun in records.GetAllInfoByType<RangeWeaponInfo>())
            foreach (var id in records.GetInfo<ModsComposition>(gun.ModsComposition).Lines.SelectMany(static line => line.Rows))
            {
                var mod = records.GetInfo<BaseMod>(id);
                // Each level is compared with the one just below, starting with level 1 against 0,
                // so a level that merely repeats the last is found even if the modification as a
                // whole does something.
                for (var level = 1; level <= mod.MaxLevel(); level++)
                    if (Feel(gun, mod, level) == Feel(gun, mod, level - 1)) idle.Add($"{gun.GetName()}: {id} {level}");
            }
        Assert.True(idle.Count == 0, string.Join("\n", idle));
    }

    /// <summary>
    /// Needs an open range, because it works on the shared instance.
    /// </summary>
    private static float Measure(World world, RangeWeaponInfo gun, float distance, float seconds)
    {
        var range = ShootingRangeManager.Instance!;
        range.SetRange(distance);
        range.SetCurrentWeapon(gun, OwnerWeaponType.Player);
        world.Run(1);
        // Reset comes after the second of settling, so nothing from before the shooting is
        // counted.
        range.ResetResult();
        // The start delay is added so that a gun that is slow to begin still gets its full time of
        // fire.
        range.StartShoot(seconds + gun.StartDelay, false, -1);
        // Two seconds longer than the shooting, so that shots still in the air can arrive. With 10
        // seconds and a delay of 0.5 the gun fires for 10.5 and the world runs for 12.5.
        world.Run(seconds + gun.StartDelay + 2);
        return range.GetResultedDamage();
    }

    private static (int, int, int, int, int, int, int, int, int) Feel(RangeWeaponInfo gun, BaseMod mod, int level)
    {
        // A fresh weapon for each level keeps the levels from adding up. The critical rate counts
        // only where critical hits can happen at all.
        var weapon = new RangedResultingWeapon(gun);
        mod.Setup(weapon, level);
        // In steps of two percent; a shot right after another strays by centimetres at ten metres.
        return (Step(weapon.Damage), Step(weapon.FireRate), Step(weapon.ReloadSpeed), weapon.CartridgeClipSize, Step(ShotUtils.GetScatterValue(weapon, 0.05f)),
            weapon.CritChance > 0 ? Step(weapon.CritRate) : 0, weapon.RicochetCount, weapon.ChainShotCount, weapon.ExplosiveBulletChance);

        // The logarithm makes steps relative, so the same percentage weighs the same on small and
        // big numbers: 100 gives 230 and 105 gives 233, while 100.2 still gives 230 and counts as
        // no change.
        static int Step(float value) => (int)MathF.Round(MathF.Log(value) / 0.02f);
    }
}
