/*
 * Tries out the PickupManager with a real player, storage and inventory. Build sets up the
 * managers and rigs; the tests then lay or throw pickups, move the player with Go and compare what
 * is on show, what ids the manager still knows and what has reached the storage. Play lays out a
 * row to walk along when the yard is opened by hand.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Things that lie about, come back, join, are thrown and fly after the player.</summary>
[Yard("Pickups")]
public sealed class PickupsYard : Yard
{
    private const string Bullets = "Pickup/Ammo/9mm";

    private PickupManager pickups = null!;
    private PlayerManager player = null!;
    private IStorageManager storage = null!;
    private IInventoryManager inventory = null!;
    private bool isPlayed;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("World", new PoolManager(), new RuntimeGeneratorID { Id = 1000 }, new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory());
        var belongings = scene.AddBeans("Belongings", Databases.Filled, new SlotsManager(), new StorageManager(), new StatsManager(), new InventoryManager
        {
            defaultWeapons = ["Weapon/Melee/Fist"], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new(), usableGlider = new(),
        });
        (storage, inventory) = (belongings.Need<StorageManager>(), belongings.Need<InventoryManager>());
        scene.AddBeans("Input", new InputManager());
        scene.AddBeans("Camera", CameraRig.Build);
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        scene.AddBeans("Actors", ActorRig.Add);
        pickups = scene.AddBeans("Pickups", PickupRig.Make()).Need<PickupManager>();
    }

    /// <summary>
    /// Counts objects on show, not ids: a pickup that is hidden or still in flight has an id the
    /// manager knows but is not counted here.
    /// </summary>
    private int Shown => Scene.FindAll<PickupObject>().Count;

    [Fact]
    public void Equal_ones_join_unless_they_are_far_apart_or_taken()
    {
        Go(0);
        var (one, far) = (Lay(Bullets, new(5, 0, 0)), Lay(Bullets, new(40, 0, 0)));
        // Joining gives back the id of the one already there. The first pair is about 8.1 m apart
        // (1 and 8 across), the second 4 m.
        Assert.Equal((one, far), (Lay(Bullets, new(6, 0, 8)), Lay(Bullets, new(44, 0, 0))));
        Assert.NotEqual(one, pickups.CreatePickupNonConsumable(Bullets, 10, new(5, 0, 0), Quaternion.Identity, false, join: false));
        Assert.NotEqual(one, Lay("Pickup/Ammo/12cal", new(5, 0, 0)));
        // Six calls leave four: the two joined heaps, the one laid with join off and the other
        // calibre.
        Assert.Equal(4, Shown);
        Go(40);
        // The far heap holds 10 + 10 rounds, and its id is gone once it is taken.
        Assert.Equal((20, false), (storage.GetItemCount("Ammo/9mm"), pickups.IsContainsParentId(far)));
    }

    [Fact]
    public void What_nobody_sees_is_hidden_or_gone_and_the_rest_comes_back()
    {
        Go(0);
        var stays = pickups.CreatePickupConsumable("Pickup/Currency/Money", 25, new(10, 0, 0), Quaternion.Identity, respawnTime: 3, false);
        var loot = pickups.CreatePickupNonConsumable(Bullets, 10, new(0, 0, 20), Quaternion.Identity, true, true);
        Assert.Equal(2, Shown);
        // At 130 m from the player the loot is not kept at all, though the call still gives back
        // an id.
        Assert.False(pickups.IsContainsParentId(pickups.CreatePickupNonConsumable(Bullets, 10, new(0, 0, 130), Quaternion.Identity, true, true)));
        // From 500 m up, both are out of sight: the money with a respawn time is only hidden, the
        // loot is dropped for good.
        player.TeleportPlayer(new(0, 500, 0), Quaternion.Identity, true);
        Run(0.1f);
        Assert.Equal((0, true, false), (Shown, pickups.IsContainsParentId(stays), pickups.IsContainsParentId(loot)));

        Go(10);
        Assert.Equal((25, 0), (storage.Money, Shown));
        // The player has not moved, so the money is taken again as soon as it is back after its 3
        // s: 25 + 25.
        Run(3.1f);
        Assert.Equal(50, storage.Money);
    }

    [Fact]
    public void Thrown_loot_lands_and_loot_that_follows_arrives()
    {
        Go(0);
        var thrown = pickups.CreatePickupFlyOut(Bullets, 10, new(0, 1, 6), true, new(2, 5, 3), null);
        var following = pickups.CreateFollowingPickup("Pickup/Currency/Money", 40, new(-8, 1, 0), true, new(0, 4, 0), 6);
        Run(0.3f);
        Assert.Equal((0, true, true), (Shown, pickups.IsContainsParentId(thrown), pickups.IsContainsParentId(following)));
        // Both may not be done at once, so the wait ends at the first sign, and another second
        // lets the other finish.
        RunUntil(() => storage.Money == 40 || Shown == 2, within: 6);
        Run(1);
        List<int> near = [];
        // Thrown from 1 m up at 5 m/s, it comes down after about 1.2 s under ordinary gravity,
        // near x = 2.4 and z = 9.6, well within 3 m of this point.
        pickups.GetIDsInSphereNonAlloc(new(2, 0, 9), 3, near);
        Assert.Equal([thrown], near);
        pickups.RemovePickup(thrown);
        Assert.False(pickups.IsContainsParentId(thrown));

        // Nothing stays hanging on a wall or goes through it.
        Scene.Add("Wall", o => o.At(0, 4, 12).Add(new BoxCollider { Size = new(20, 8, 0.3f) }));
        // Ten throws at 2 to 11 m/s, side by side from x = -4 to 5. In about 1.2 s the slowest
        // gets some 2.4 m and falls short of the wall face at 11.85; the others reach it.
        for (var speed = 2; speed < 12; speed++) pickups.CreatePickupFlyOut("Pickup/Ammo/12cal", 10, new(speed - 6, 1, 9), true, new(0, 5, speed), null);
        // The earlier loot has been removed and the money taken, so ten on show means that all of
        // these have landed and none has joined another.
        RunUntil(() => Shown == 10, within: 6);
        Assert.All(Scene.FindAll<PickupObject>(), one => Assert.True(one.Transform.Position is { Y: < 0.4f, Z: < 12 }, $"{one.Transform.Position}"));
    }

    [Fact]
    public void A_gun_found_for_the_first_time_is_loaded_and_in_the_hand()
    {
        Go(0);
        foreach (var (x, pickup, gun, clip) in ((float, string, string, int)[])[(4, "Pickup/Weapon/Shotgun", "Weapon/Shotgun/Be4", 2), (8, "Pickup/Weapon/Pistol", "Weapon/Pistol/G71", 17)])
        {
            Lay(pickup, new(x, 0, 0));
            Go(x);
            Run(0.2f);
            Assert.Equal((gun, 1, clip), (inventory.GetCurrentWeaponInfo()!.GetName(), storage.GetItemCount(gun), inventory.GetLoadedAmmo()));
        }
        // Finding it again changes nothing in the hand.
        inventory.DecreaseAmmo(5);
        inventory.SwitchWeapon(true);
        var inHand = inventory.GetCurrentWeaponInfo();
        Lay("Pickup/Weapon/Pistol", new(12, 0, 0));
        Go(12);
        Assert.Equal((inHand, 12), (inventory.GetCurrentWeaponInfo(), storage.GetItemCount(storage.GetAmmoTypeCartridge("Weapon/Pistol/G71"))));
    }

    protected override void Play()
    {
        // Play is called repeatedly, but the row is laid out once.
        if (isPlayed) return;
        isPlayed = true;
        var x = -8f;
        foreach (var name in (string[])[Bullets, "Pickup/Ammo/12cal", "Pickup/Currency/Money", "Pickup/Item/SmallMedkit", "Pickup/Item/Armor", "Pickup/Weapon/Pistol", "Pickup/Weapon/Shotgun", "Pickup/Weapon/SMG", "Pickup/Weapon/Rifle"])
            pickups.CreatePickupConsumable(name, 10, new(x += 1.6f, 0, 5), Quaternion.Identity, 5, false);
        pickups.CreatePickupFlyOut(Bullets, 10, new(0, 1, 8), false, new(1, 6, 1), null);
    }

    private int Lay(string name, Vector3 at) => pickups.CreatePickupNonConsumable(name, 10, at, Quaternion.Identity, false, join: true);

    /// <summary>
    /// Time runs before the move so that what was just laid is in place, and after it so that the
    /// player can pick up what lies at his feet.
    /// </summary>
    private void Go(float x)
    {
        Run(0.1f);
        player.TeleportPlayer(new(x, 0, 0), Quaternion.Identity, true);
        Run(0.1f);
    }
}
