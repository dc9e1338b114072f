/*
 * Runs the inventory with the slots, stats and storage managers in a small test world and checks
 * reloading, switching, quest and vehicle weapons, skills and medkits. Start fakes the player,
 * input and shop, builds a run on the shared store and gives the starting items. The fakes read
 * health and mayShoot at each call, so a test steers the player by setting these fields. Press
 * plays input to the handlers the managers subscribed, and Take reads back what the listeners and
 * the shop wrote into seen. Time passes only through World.Run, which reloads and automatic
 * healing wait for.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class InventoryTests
{
    private const string Fist = "fist", Pistol = "pistol", Rifle = "rifle", Grenade = "grenade";

    /// <summary>
    /// Outlives a single run: a second Start in the same test reads what the first one saved.
    /// </summary>
    private readonly KeyValueStore store = new();
    private readonly List<string> seen = [];
    private readonly Dictionary<InputType, List<Action<float>>> inputs = [];
    private float health = 100;
    private bool mayShoot = true;

    /// <summary>
    /// The clip holds 10. With 3 loaded and 20 carried, 7 move over and 13 stay; with only 5
    /// carried, all go in and the clip ends at 8.
    /// </summary>
    [Theory]
    [InlineData(3, 20, 10, 13)]
    [InlineData(3, 5, 8, 0)]
    [InlineData(0, 10, 10, 0)]
    public void A_reload_fills_the_clip_from_all_that_is_carried(int loaded, int carried, int loadedThen, int carriedThen)
    {
        var (run, inventory) = Start((Pistol, 1), ("CartridgedAmmo:" + Pistol, loaded), ("9mm", carried));
        inventory.SwitchWeapon(true);
        Assert.Equal(loaded > 0, inventory.IsAvailableToShoot());
        Assert.True(inventory.StartReloading());
        Assert.False(inventory.IsAvailableToShoot());
        // Long enough for a reload to end at the reload speed of 2 that Gun sets.
        run.World.Run(0.6f);
        Assert.Equal((false, loadedThen, carriedThen, "StartReload EndReload"), (inventory.IsReloading(), inventory.GetLoadedAmmo(), inventory.GetTotalAmmo(), Take("Reload")));

        while (inventory.DecreaseAmmo(1)) loadedThen--;
        Assert.Equal(0, loadedThen);
        Assert.Equal(carriedThen > 0, inventory.StartReloading());

        // Rounds lie in the save as they lay in the clip.
        run.Preferences.EmergencySave();
        (_, inventory) = Start();
        // This Start names no items, so the pistol and its rounds can come only from the store.
        // The reload begun just before the save never ended, so its rounds still count as carried:
        // 0 loaded and 13 left in the first case.
        inventory.SwitchWeapon(true);
        Assert.Equal((0, carriedThen), (inventory.GetLoadedAmmo(), inventory.GetTotalAmmo()));
    }

    [Fact]
    public void A_reload_needs_a_free_hand_and_ends_with_its_gun()
    {
        var (run, inventory) = Start((Pistol, 1), (Rifle, 1), ("9mm", 30), ("5mm", 30));
        // The fist is in the hand at first, and it has nothing to reload.
        Assert.False(inventory.StartReloading());
        inventory.SwitchWeapon(true);
        mayShoot = false;
        Assert.False(inventory.StartReloading());
        mayShoot = true;
        Assert.True(inventory.StartReloading());
        // Going on to the rifle breaks off the pistol's reload. The end is announced at once,
        // without any time passing, so listeners never wait for it.
        inventory.SwitchWeapon(true);
        Assert.Equal((false, "StartReload EndReload"), (inventory.WeaponIsReloading(), Take("Reload")));
        run.World.Run(1);
        // The time the broken-off reload would have taken has passed, and the rifle in the hand
        // must not have been filled by it.
        Assert.Equal((0, 30), (inventory.GetLoadedAmmo(), inventory.GetTotalAmmo()));
    }

    [Fact]
    public void Weapons_go_round_and_the_one_just_equipped_is_in_the_hand()
    {
        var (run, inventory) = Start((Pistol, 1));
        // One step back from the fist, the first in the ring, wraps round to the last.
        Press(InputType.ChangeWeapon, -1);
        Assert.Equal(Pistol, Current());
        Press(InputType.ChangeWeapon, 1);
        Assert.Equal(Fist, Current());
        run.Bean<ISlotsManager>().EquipItem(Rifle);
        Assert.Equal(Rifle, Current());
        run.Bean<ISlotsManager>().UnequipItem(Rifle);
        // The neighbour in the ring takes over, not the fist that was held before the rifle came.
        Assert.Equal(Pistol, Current());
        Assert.Equal([Fist, Pistol], inventory.GetEquippedWeapons().Select(weapon => weapon.GetName()));

        string Current() => inventory.GetCurrentWeaponInfo()!.GetName();
    }

    /// <summary>
    /// Both rifles belong to one slot, so the gift always pushes the old one out. The hand follows
    /// only if it held that old one.
    /// </summary>
    [Theory, InlineData(Pistol, Pistol), InlineData(Rifle, "new rifle")]
    public void A_gift_leaves_what_is_in_the_hand_unless_it_takes_its_place(string held, string heldThen)
    {
        var (run, inventory) = Start((Pistol, 1), (Rifle, 1));
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(weapon => weapon.GetName() == held));
        run.Bean<ISlotsManager>().EquipItem("new rifle", isGift: true);
        Assert.Equal((heldThen, true, false), (inventory.GetCurrentWeaponInfo()!.GetName(), run.Bean<ISlotsManager>().IsItemEquipped("new rifle"), run.Bean<ISlotsManager>().IsItemEquipped(Rifle)));
    }

    [Fact]
    public void A_quest_weapon_stays_in_the_hand_until_it_is_taken_away()
    {
        var (run, inventory) = Start((Pistol, 1), ("9mm", 5));
        inventory.EquipQuestWeapon(Rifle);
        // Losing the pistol and trying to switch both leave the quest weapon in the hand. They
        // also set up the end of the test, where nothing but the fist is left to go back to.
        run.Bean<ISlotsManager>().UnequipItem(Pistol);
        inventory.SwitchWeapon(true);
        Assert.Equal((Rifle, 999, 999, 999, true), (inventory.GetEquippedWeapon()!.GetName(), inventory.GetLoadedAmmo(), inventory.GetTotalAmmo(),
            inventory.GetCartridgeClipSize(), inventory.DecreaseAmmo(1)));

        // A vehicle weapon lies over the quest weapon: taking it off uncovers the quest weapon,
        // and switching stays forbidden.
        inventory.EquipVehicleWeapon("cannon", [], ShotSlot.Shoot, true);
        inventory.UnequipVehicleWeapon();
        Assert.False(inventory.CanChangeWeapon());
        inventory.EquipVehicleWeapon("cannon", [], ShotSlot.Shoot, true);
        // The quest weapon goes while the vehicle weapon covers it, so it must not come back when
        // the cover is taken off.
        inventory.UnequipQuestWeapon();
        inventory.UnequipVehicleWeapon();
        Assert.Equal((Fist, true, 0), (inventory.GetEquippedWeapon()!.GetName(), inventory.CanChangeWeapon(), inventory.GetTotalAmmo()));
        // The rifle's record is not in the vehicle category. The refusal must come before anything
        // changes, or the hand would stay locked afterwards.
        Assert.Equal("Non Vehicle weapon!!!", Assert.Throws<InvalidOperationException>(() => inventory.EquipVehicleWeapon(Rifle, [], ShotSlot.Shoot, true)).Message);
        Assert.True(inventory.CanChangeWeapon());
    }

    [Fact]
    public void The_last_grenade_leaves_the_hand_and_one_without_ammunition_stays()
    {
        var (run, inventory) = Start((Grenade, 1));
        inventory.SwitchWeapon(true);
        Assert.Equal(Grenade, inventory.GetCurrentWeaponInfo()!.GetName());

        // Until here the grenade had no pins and stayed in the hand all the same. Two pins allow
        // two rounds of the loop, as the clip holds one.
        run.Bean<IStorageManager>().ChangeItemCount("pin", 2, false);
        for (var left = 1; left >= 0; left--)
        {
            Assert.True(inventory.StartReloading());
            run.World.Run(0.6f);
            Assert.True(inventory.DecreaseAmmo(1));
        }
        // With the last pin used, the grenade is gone from storage, slot and hand, and the fist
        // alone remains.
        Assert.Equal((Fist, 0, false, 1), (inventory.GetCurrentWeaponInfo()!.GetName(), run.Bean<IStorageManager>().GetItemCount(Grenade),
            run.Bean<ISlotsManager>().IsItemEquipped(Grenade), inventory.GetEquippedWeapons().Count));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Skills_work_on_a_gun_at_once(bool inTank)
    {
        var (run, inventory) = Start((Pistol, 1));
        inventory.SwitchWeapon(true);
        if (inTank) inventory.EquipVehicleWeapon("cannon", [], ShotSlot.Shoot, true);
        // In the tank case the skill arrives while the cannon is in use, and the pistol beneath
        // must have it too once the cannon is gone.
        run.Bean<ISlotsManager>().EquipItem("skill");
        if (inTank) inventory.UnequipVehicleWeapon();
        var gun = (IRangeWeapon)inventory.GetCurrentWeapon()!;
        // 10 cartridges and a half more; the record stays as it is.
        Assert.Equal((15, 6, 3, 30), (gun.CartridgeClipSize, gun.FireRate, gun.ReloadSpeed, gun.Damage));
        Assert.Equal(10, ((RangeWeaponInfo)inventory.GetCurrentWeaponInfo()!).CartridgeClipSize);
    }

    [Fact]
    public void A_medkit_heals_when_it_helps_and_by_itself_in_need()
    {
        var (run, inventory) = Start((UsableType.SmallMedkit, 3));
        // At full health the key must not use up a kit.
        Press(InputType.UseMedKit, 1);
        health = 80;
        // 80 is above the automatic limit, a quarter of 100, so time alone uses nothing.
        run.World.Run(0.1f);
        Assert.Equal((3, 80), (Kits(), health));
        // Both values together use one kit. It restores half of the maximum, 80 + 50 = 130, as the
        // faked HealPlayer sets no upper bound.
        Press(InputType.UseMedKit, 0.5f);
        Press(InputType.UseMedKit, 1);
        Assert.Equal((2, 130), (Kits(), health));

        // 20 is below the limit of 25, so a kit is used without a key: 20 + 50 = 70.
        health = 20;
        run.World.Run(0.1f);
        Assert.Equal((1, 70), (Kits(), health));

        health = 0;
        // The last kit goes here, and the second call has none left to use.
        Assert.True(inventory.UseExtraUsable(UsableType.SmallMedkit));
        Assert.False(inventory.UseExtraUsable(UsableType.SmallMedkit));
        Press(InputType.UseMedKit, 1);
        Assert.Empty(Take("Shop")); // He may have pressed the key in his need, too.
        // Once some time has passed since the last kit was used, the key opens the shop on the
        // missing item.
        run.World.Run(3);
        Press(InputType.UseMedKit, 1);
        Assert.Equal("Shop Item/SmallMedkit", Take("Shop"));

        int Kits() => run.Bean<IStorageManager>().GetItemCount(UsableType.SmallMedkit);
    }

    /// <summary>
    /// Builds a run whose storage starts with the given names and counts. Guns and grenades are
    /// equipped as well; ammunition and kits are only owned. A name of "CartridgedAmmo:" and a
    /// weapon sets the rounds in its clip.
    /// </summary>
    private (SavedRun, IInventoryManager) Start(params (string Name, int Count)[] owned)
    {
        var test = new TestWorld();
        StandIn.Of<ICurrentActorProcessor>(("CurrentActorCanShoot", _ => mayShoot));
        var body = StandIn.Of<IPlayerPresenter>(("GetTransformForEffects", _ => test.World.Scenes.Active.Roots[0].Transform));
        // Health lives in the test's own field, so healing changes it directly and a test can set
        // it between two steps.
        StandIn.Of<IPlayerManager>(("IsAlive", _ => true), ("GetPlayerHP", _ => health), ("GetPlayerMaxHP", _ => 100f),
            ("HealPlayer", arguments => health += (float)arguments[0]!),
            ("GetCurrentPlayerPresenter", _ => body));
        StandIn.Of<ICommonGameView>(("OpenShopOnCurrentItem", arguments => { seen.Add($"Shop {arguments[0]}"); return null; }));
        // Keeps each handler under its input type, in the order of subscription, for Press to
        // call.
        StandIn.Of<IInputManager>(("SubscribeToInputEvent", arguments =>
        {
            var type = (InputType)arguments[0]!;
            if (!inputs.TryGetValue(type, out var actions)) inputs[type] = actions = [];
            actions.Add((Action<float>)arguments[1]!);
            return null;
        }));
        var run = new SavedRun(store, test, Records(), new SlotsManager(), new StatsManager(),
            new StorageManager { defaultEquips = [.. owned.Select(item => new DefaultEquip(item.Name, item.Count, NeedEquip: item.Name is Pistol or Rifle or Grenade))] },
            new InventoryManager
            {
                defaultWeapons = [Fist],
                usableMedKit = new() { itemType = UsableType.SmallMedkit, restoreHPProcent = 0.5f, ValueProcentForAuto = 0.25f },
                usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
                usableInfantryParachute = new(), usableControllableParachute = new(), usableGlider = new(),
            });
        var inventory = run.Bean<IInventoryManager>();
        inventory.AddListener<StartReloadEvent>(_ => seen.Add("StartReload"), EventContextType.Global);
        inventory.AddListener<EndReloadEvent>(_ => seen.Add("EndReload"), EventContextType.Global);
        // A manager that failed while starting shows up here and not as a puzzling result later.
        Assert.Empty(run.Problems);
        return (run, inventory);
    }

    /// <summary>
    /// Makes new records for each run. The two rifles share a slot, for the gift, and the cannon
    /// alone is in the vehicle category. The stat "better" adds half at an argument of 1, which is
    /// what "skill" gives; the fist hangs on "other", which the skill leaves alone.
    /// </summary>
    private static DatabaseManager Records() => new()
    {
        itemDatabase = { entities = [new() { itemName = UsableType.SmallMedkit }] },
        weaponDatabase =
        {
            entities =
            [
                new FistWeaponInfo { weaponName = Fist, damageStat = "other" },
                Gun(new RangeWeaponInfo { weaponName = Pistol, weaponSlot = WeaponSlot.Pistol, ammoType = "9mm", cartridgeClipSize = 10 }),
                Gun(new RangeWeaponInfo { weaponName = Rifle, weaponSlot = WeaponSlot.Rifle, ammoType = "5mm", cartridgeClipSize = 30 }),
                Gun(new RangeWeaponInfo { weaponName = "new rifle", weaponSlot = WeaponSlot.Rifle, ammoType = "5mm", cartridgeClipSize = 30 }),
                Gun(new GrenadeWeaponInfo { weaponName = Grenade, weaponSlot = WeaponSlot.Launcher, ammoType = "pin", cartridgeClipSize = 1 }),
                Gun(new ProjectileWeaponInfo { weaponName = "cannon", shopCategory = ShopCategory.VehicleWeapon }),
            ],
        },
        statTypeDatabase = { entities = [new() { statName = "better", valueCurve = Curve.Linear((0, 0), (1, 0.5f)) }, new() { statName = "other" }] },
        statSkillDatabase = { entities = [new() { statSkillName = "skill", statTypeName = "better", increaseArg = 1 }] },
    };

    private static T Gun<T>(T gun) where T : RangeWeaponInfo
    {
        (gun.damage, gun.fireRate, gun.reloadSpeed) = (20, 4, 2);
        // One stat drives all four values, so a single skill shows whether each is recalculated:
        // 20, 4 and 2 become 30, 6 and 3.
        gun.damageStat = gun.fireRateStat = gun.reloadSpeedStat = gun.cartridgeClipSizeStat = "better";
        return gun;
    }

    /// <summary>
    /// Throws if nothing has subscribed to this type, so a lost subscription fails the test.
    /// </summary>
    private void Press(InputType type, float value)
    {
        foreach (var action in inputs[type]) action(value);
    }

    /// <summary>
    /// Gives the notes that contain the word, in order, and then forgets all notes, also those of
    /// other kinds.
    /// </summary>
    private string Take(string kind)
    {
        var found = string.Join(' ', seen.Where(word => word.Contains(kind)));
        seen.Clear();
        return found;
    }
}
