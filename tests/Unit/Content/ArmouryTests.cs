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
        var world = new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules).DefineRange();
        world.Frame();
        for (var start = ShootingRangeManager.StartShootingRange(); start.MoveNext();) world.Frame();
        world.Scenes.Finish();
        world.Frame();
        var records = Databases.Filled;
        records.PostResolved();
        var range = ShootingRangeManager.Instance!;
        range.SetRange(distance);
        range.SetCurrentWeapon(records.GetInfo<RangeWeaponInfo>(weapon), OwnerWeaponType.Player);
        world.Run(1);
        range.ResetResult();
        range.StartShoot(2, false, -1);
        world.Run(4);
        Assert.InRange(range.GetResultedDamage(), least, 2000);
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
                for (var level = 1; level <= mod.MaxLevel(); level++)
                    if (Feel(gun, mod, level) == Feel(gun, mod, level - 1)) idle.Add($"{gun.GetName()}: {id} {level}");
            }
        Assert.True(idle.Count == 0, string.Join("\n", idle));
    }

    private static (int, int, int, int, int, int, int, int, int) Feel(RangeWeaponInfo gun, BaseMod mod, int level)
    {
        var weapon = new RangedResultingWeapon(gun);
        mod.Setup(weapon, level);
        // In steps of two percent; a shot right after another strays by centimetres at ten metres.
        return (Step(weapon.Damage), Step(weapon.FireRate), Step(weapon.ReloadSpeed), weapon.CartridgeClipSize, Step(ShotUtils.GetScatterValue(weapon, 0.05f)),
            weapon.CritChance > 0 ? Step(weapon.CritRate) : 0, weapon.RicochetCount, weapon.ChainShotCount, weapon.ExplosiveBulletChance);

        static int Step(float value) => (int)MathF.Round(MathF.Log(value) / 0.02f);
    }
}
