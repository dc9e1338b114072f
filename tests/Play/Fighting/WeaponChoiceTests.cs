/*
 * Tests the choice of weapons and their improvement through the keys a player would press. The
 * constructor hands out and equips four weapons with some ammunition and lets a second pass, so
 * each test starts with the same set. The tests then read the inventory, the storage and the
 * game's time to see what a key has done.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Choosing a weapon in the middle of a fight, and making it better with gems.</summary>
public sealed class WeaponChoiceTests : CityPlay
{
    private readonly IInventoryManager inventory;
    private readonly IStorageManager storage;

    public WeaponChoiceTests()
    {
        (inventory, storage) = (game.Ask<IInventoryManager>(), game.Ask<IStorageManager>());
        // Each weapon is put into the storage before it is equipped from there.
        foreach (var name in (string[])["Weapon/Melee/Machete", "Weapon/SMG/AS2", "Weapon/Rifle/MA", "Weapon/Heavy/RPG"])
        {
            storage.SetItemCount(name, 1, false);
            game.Ask<ISlotsManager>().EquipItem(name);
        }
        storage.SetItemCount("Ammo/Rocket", 4, false);
        storage.SetItemCount("Ammo/5.56mm", 90, false);
        game.Run(1);
    }

    [Fact]
    public void Time_stands_still_until_a_weapon_is_chosen()
    {
        game.Show("before");
        game.Tap(Keys.Tab);
        game.Run(0.5f);
        // Read half a second after the key, when the selector is up. The next half second of
        // running must then leave the game's time exactly where it was.
        var now = Time.Now;
        game.Run(0.5f);
        game.Show("selector");
        Assert.Equal(now, Time.Now);
        game.Tap(Keys.Digit6);
        game.Run(0.5f);
        Assert.Equal("Weapon/Rifle/MA", inventory.GetCurrentWeaponInfo()!.GetName());
        Assert.True(Time.Now > now);
        // The new rifle may still be loading, and the second visit to the selector should not
        // begin in the middle of that.
        game.Until(() => !inventory.WeaponIsReloading(), within: 5, "Loading");
        game.Tap(Keys.Tab);
        Assert.True(game.Ask<IWeaponSelectorView>().IsActive());
        // Leaving without a choice has to lift the pause as well.
        game.Tap(Keys.Escape);
        game.Run(0.3f);
        Assert.False(game.Ask<ITimeScaleManager>().IsPause());
        Assert.Empty(game.Problems);
    }

    /// <summary>A heavy weapon takes more than a second to come up. Nobody waits so long before he clicks.</summary>
    [Fact]
    public void The_first_click_counts()
    {
        game.Desert();
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true); // whoever has an officer before him strikes instead
        foreach (var name in (string[])["Weapon/Heavy/RPG", "Weapon/Rifle/MA", "Weapon/SMG/AS2"])
        {
            // Looked up by name, because ReplaceWeapon takes the place in the list of equipped
            // weapons.
            var index = inventory.GetEquippedWeapons().FindIndex(weapon => weapon.GetName() == name);
            // Enough for the five shots that follow. The cast holds because all three names are
            // guns.
            storage.SetItemCount(((RangeWeaponInfo)inventory.GetEquippedWeapons()[index]).AmmoType, 50, false);
            // Seconds between choosing and clicking. With 0 the click comes before any time has
            // passed.
            foreach (var pause in (float[])[0.06f, 0, 0.3f, 0.1f, 0.12f])
            {
                // Going back to the first weapon makes the gun come up anew for each pause.
                inventory.ReplaceWeapon(0);
                game.Run(0.3f);
                inventory.ReplaceWeapon(index);
                game.Run(pause);
                // The sum has to fall, so a round that only moves from one count to the other is
                // not taken for a shot.
                var before = inventory.GetLoadedAmmo() + inventory.GetTotalAmmo();
                // So short a click is over long before a heavy weapon is up, so the shot has to be
                // remembered.
                game.Tap(Keys.MouseLeft, 0.02f);
                game.Until(() => inventory.GetLoadedAmmo() + inventory.GetTotalAmmo() < before, within: 4, $"The shot of {name}, {pause} s after it was chosen,");
            }
        }

        // Whoever runs off has changed his mind. On the airfield nothing is in his way.
        player.TeleportPlayer(new(-525, 0.2f, -1222), Quaternion.Identity, isForceTeleport: true);
        inventory.ReplaceWeapon(0);
        game.Run(0.3f);
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.GetName() == "Weapon/Heavy/RPG"));
        var all = inventory.GetLoadedAmmo() + inventory.GetTotalAmmo();
        // The same click as above, but now he runs at once. The speed proves that he really does,
        // and after four seconds no round may be missing.
        game.Tap(Keys.MouseLeft);
        game.Hold(Keys.W);
        game.Hold(Keys.LeftShift);
        game.Run(1);
        Assert.True(player.GetPlayerVelocity().Length() > 6);
        game.Run(3);
        Assert.Equal(all, inventory.GetLoadedAmmo() + inventory.GetTotalAmmo());
    }

    [Fact]
    public void Gems_buy_levels_points_and_a_better_gun_that_stays_better()
    {
        storage.Gems = 400;
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.GetName() == "Weapon/SMG/AS2"));
        var before = inventory.GetCurrentWeapon()!.Damage;
        game.Tap(Keys.I);
        game.Run(1);
        game.Ask<IWeaponModsView>().Open("Weapon/SMG/AS2");
        game.Run(0.5f);
        game.Show("upgrades, level 0");
        // Two presses buy two points and Enter spends one, which leaves the 1 checked below. The
        // sums fit a price of 30 gems for each L and for R: 400 - 60 = 340, then 340 - 5 * 30 - 30
        // = 160.
        game.Tap(Keys.L);
        game.Tap(Keys.L);
        game.Tap(Keys.Enter);
        game.Run(0.3f);
        game.Show("upgrades, one point spent");
        Assert.Equal((340, 1), (storage.Gems, game.Ask<IWeaponProgressionTracker>().FreeProgressionPoints("Weapon/SMG/AS2")));
        for (var i = 0; i < 5; i++) game.Tap(Keys.L);
        game.Run(0.3f);
        game.Show("upgrades, second line");
        // One spent point adds 6 percent, with a little room for rounding. The five further points
        // are not spent yet and must not change the damage.
        Assert.InRange(inventory.GetCurrentWeapon()!.Damage, before * 1.059f, before * 1.061f);
        // R takes the spent point back out of the gun: the damage must be exactly what it was at
        // first.
        game.Tap(Keys.R);
        Assert.Equal((160, before), (storage.Gems, inventory.GetCurrentWeapon()!.Damage));

        // Enter improves what the arrows have gone to.
        var points = game.Ask<IWeaponProgressionTracker>().FreeProgressionPoints("Weapon/SMG/AS2");
        game.Tap(Keys.Left);
        game.Tap(Keys.Up);
        game.Tap(Keys.Up);
        game.Tap(Keys.Up);
        game.Run(0.3f);
        game.Tap(Keys.Enter);
        game.Run(0.3f);
        game.Show("upgrades, by the arrows");
        // One point fewer shows that Enter reached something that can be improved after the arrows
        // had moved.
        Assert.Equal(points - 1, game.Ask<IWeaponProgressionTracker>().FreeProgressionPoints("Weapon/SMG/AS2"));
        Assert.Empty(game.Problems);
    }
}
