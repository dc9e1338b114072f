/*
 * Checks weapon levels and modifications against the filled databases, and the records themselves
 * for mistakes in their figures. Start builds a run with the progression and modification managers
 * on the test's one store, so a second call after EmergencySave acts as a restart. The last two
 * tests need no run: they compare the records with each other, and a change of prices or weapon
 * values can make them fail.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Levels, points and modifications of weapons.</summary>
public sealed class UpgradeTests
{
    private const string Gun = "Weapon/SMG/AS2", Plain = "Weapon/Heavy/RPG";

    private readonly KeyValueStore store = new();

    [Fact]
    public void Levels_follow_the_experience_and_give_points_that_a_reset_returns()
    {
        var run = Start();
        var tracker = run.Bean<IWeaponProgressionTracker>();
        Assert.Equal((0, 0, 100, 15), (tracker.CurrentLevel(Gun), tracker.FreeProgressionPoints(Gun), tracker.ExpForLevelUp(Gun), tracker.MaxAchievableLevel(Gun)));
        // Two levels cost 100 each, and the remaining 50 count towards the next.
        tracker.AddExp(Gun, 250);
        Assert.Equal((2, 50), (tracker.CurrentLevel(Gun), tracker.CurrentExp(Gun)));
        // Gives a level without touching the experience already gathered.
        tracker.ForcedLevelUp(Gun);
        Assert.Equal((3, 50), (tracker.CurrentLevel(Gun), tracker.CurrentExp(Gun)));
        // Three levels gave three points and this adds a fourth; two are spent, so two are left.
        tracker.AddProgressionPoint(Gun);
        tracker.SpendProgressionPoint(Gun);
        tracker.SpendProgressionPoint(Gun);
        Assert.Equal(2, tracker.FreeProgressionPoints(Gun));
        run.Preferences.EmergencySave();

        tracker = Start().Bean<IWeaponProgressionTracker>();
        Assert.Equal((3, 2), (tracker.CurrentLevel(Gun), tracker.FreeProgressionPoints(Gun)));
        // The spent points come back, the added one included, so all four are free again after the
        // restart.
        tracker.ResetSpendProgressionPoints(Gun);
        Assert.Equal(4, tracker.FreeProgressionPoints(Gun));
        // More than the remaining levels take. Neither this nor the forced level after it goes
        // past 15, and there the cost of the next level reads 0.
        tracker.AddExp(Gun, 5000);
        tracker.ForcedLevelUp(Gun);
        Assert.Equal((15, 0), (tracker.CurrentLevel(Gun), tracker.ExpForLevelUp(Gun)));
        Assert.Throws<KeyNotFoundException>(() => tracker.AddExp("nothing", 1));
    }

    [Fact]
    public void Modifications_change_a_fresh_weapon_and_survive_a_restart()
    {
        var run = Start();
        var mods = run.Bean<IWeaponModsManager>();
        var changed = new List<string>();
        mods.AddListener<ModsChangedEvent>(change => changed.Add(change.ModedObjectName), EventContextType.Global);
        Assert.Equal((true, false, false), (mods.ItemIsModdable(Gun), mods.ItemIsModdable(Plain), mods.ItemIsModdable("Clothes/Body/Skin1")));
        // Two places in the first line of the grid, raised by one level each. The restart below
        // must find both.
        mods.UpgradeMode(Gun, 0, 0);
        mods.UpgradeMode(Gun, 0, 2);
        run.Preferences.EmergencySave();

        run = Start();
        mods = run.Bean<IWeaponModsManager>();
        var info = run.Bean<IDatabaseManager>().GetInfo<RangeWeaponInfo>(Gun);
        var weapon = new RangedResultingWeapon(info);
        // Writes the installed modifications into the weapon it is given, while the record keeps
        // its values. The critical rate stays equal to the record's because neither modification
        // touches it.
        mods.GetModedVersion(weapon);
        Assert.Equal(info.Damage * 1.06f, weapon.Damage, 0.001f);
        Assert.Equal(36, weapon.CartridgeClipSize);
        Assert.Equal(info.CritRate, weapon.CritRate);
        // Takes the levels from the argument instead of the installed ones, which shows the weapon
        // with everything at its highest.
        mods.GetModedVersion(weapon, mods.GetModMaxLevels(Gun));
        Assert.Equal((3, 15), (weapon.ChainShotCount, weapon.ExplosiveBulletChance));
        mods.ResetInstaledMods(Gun);
        Assert.All(mods.GetInstaledModLevels(Gun), static line => Assert.All(line, static level => Assert.Equal(0, level)));
        // The listener belongs to the first run, so it heard the two upgrades there and not the
        // reset made after the restart.
        Assert.Equal([Gun, Gun], changed);
        // Levels bring at most 15 points, so the limit is what a full grid needs beyond those.
        Assert.Equal(mods.GetModMaxLevels(Gun).Sum(static line => line.Sum()) - 15, mods.GetAdditionalPointsLimit(Gun));
    }

    /// <summary>Its cell would hold the other's level.</summary>
    [Fact]
    public void No_grid_holds_a_modification_twice() =>
        Assert.All(ModRecords.Grids.entities, static grid => Assert.Distinct(grid.Lines.SelectMany(static line => line.Rows)));

    [Fact]
    public void No_gun_is_worse_than_another_of_its_price_in_everything()
    {
        var guns = WeaponRecords.Weapons.entities.OfType<RangeWeaponInfo>()
            .Where(static gun => gun.WeaponType == WeaponType.Range && gun.ShopCategory != ShopCategory.VehicleWeapon && gun.CurrencyPrice > 0).ToList();
        // A gun is listed if another in the same currency costs no more and is at least as good in
        // every merit. Two guns with the same price and equal merits would therefore both be
        // listed. Comparing with an empty list makes a failure print the pairs by name.
        var worse =
            from gun in guns
            from other in guns
            where gun != other && gun.CurrencyName == other.CurrencyName && other.CurrencyPrice <= gun.CurrencyPrice
            where Merits(gun).Zip(Merits(other)).All(static pair => pair.First <= pair.Second)
            select $"{gun.GetName()} is worse than {other.GetName()}";
        Assert.Equal([], worse);

        // Damage of a shot, a second, a second at 20 m and at 60 m, and a whole clip; how quickly it is full again, how hard it pushes, and whether it fires from a car.
        static float[] Merits(RangeWeaponInfo gun) =>
        [
            gun.Damage, gun.Damage * gun.FireRate, At(gun, 20), At(gun, 60), gun.Damage * gun.CartridgeClipSize, gun.ReloadSpeed, gun.EquilibriumDamage, gun.CanShootFromCar ? 1 : 0,
        ];

        // Damage per second after the loss over distance, so a strong gun of short reach can still
        // lose to a weaker one at 60 m.
        static float At(RangeWeaponInfo gun, float range) => gun.Damage * gun.FireRate * ShotUtils.GetRangeDamageMultipler(range, gun.MaxRange, gun.RangeModifier);
    }

    private SavedRun Start()
    {
        var test = new TestWorld();
        return new(store, test, Databases.Filled, new WeaponProgressionTracker(), new WeaponModsManager());
    }
}
