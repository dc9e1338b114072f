/*
 * Plays the game through simulated keys and time to check that guns are found, switched, fired,
 * looted and kept without losing rounds. The constructor starts a game on a fresh temporary
 * directory, waits for the city and fetches the managers, and Dispose closes the game before it
 * deletes that directory. A listener counts the player's shots, and the tests hold that count
 * against the rounds left in storage. Two tests restart the game on the same directory, after
 * which managers must be asked for again, because the old ones belong to the disposed game.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Guns as a player meets them: found in the city, switched with X, fired with the mouse.</summary>
public sealed class GunTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    /// <summary>
    /// Not readonly, because the restart tests put a second game here; Dispose then closes
    /// whichever game is current.
    /// </summary>
    private Game game;
    private readonly IPlayerManager player;
    private IInventoryManager inventory;
    private IStorageManager storage;
    /// <summary>
    /// Raised by the listener from the constructor, which hangs on the first game only. Tests
    /// compare it with an earlier reading or reset it.
    /// </summary>
    private int shots;

    public GunTests()
    {
        game = new Game(data, SceneNames.Mission);
        // The guns and chests are looked up in the city scene, which is not the scene the game is
        // started with, so nothing can be found before it has loaded.
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
        (player, inventory, storage) = (game.Ask<IPlayerManager>(), game.Ask<IInventoryManager>(), game.Ask<IStorageManager>());
        game.Ask<IPlayerWeaponManager>().AddListener<PlayerShotEvent>(_ => shots++, EventContextType.Scene);
    }

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void All_kinds_of_guns_are_found_carried_and_fired()
    {
        string[] kinds = ["Shotgun", "Pistol", "SMG", "Rifle", "Minigun", "Beam"];
        foreach (var kind in kinds)
        {
            // A find shows only as a change of the weapon in hand, so this must be read before
            // walking there.
            var before = inventory.GetCurrentWeaponInfo();
            WalkTo(Find($"Pickup/Weapon/{kind}"));
            game.Until(() => inventory.GetCurrentWeaponInfo() != before, within: 4, $"Finding the {kind}");
            game.Run(0.6f);
            game.Show($"{kind} found");
        }

        var fired = new HashSet<WeaponInfo>();
        // X steps through the weapons, and one of them may be no gun. Six kinds therefore get
        // seven taps, and the set below still has to end up with six different guns.
        for (var i = 0; i < kinds.Length + 1; i++)
        {
            game.Tap(Keys.X);
            game.Run(0.5f);
            if (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo gun) continue;
            var (all, one) = (RoundsOf(gun), shots);
            game.Hold(Keys.MouseLeft);
            game.Until(() => shots >= one + 2, within: 4, $"Firing {gun.GetName()}");
            game.Show($"{gun.GetName().Split('/')[^1]} fired");
            game.LetGo(Keys.MouseLeft);
            game.Run(0.2f);
            // Rounds left plus shots since the reading must give the old count: 30 rounds and 3
            // shots leave 27, and 27 + 3 = 30. A reload in between changes nothing, as RoundsOf
            // counts clip and reserve together.
            Assert.Equal(all, RoundsOf(gun) + shots - one);
            fired.Add(gun);
        }
        Assert.Equal(kinds.Length, fired.Count);

        while (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo { WeaponSlot: WeaponSlot.Pistol }) game.Tap(Keys.X);
        game.Run(1);
        var last = shots;
        game.Hold(Keys.MouseLeft);
        game.LetGo(Keys.MouseLeft);
        game.Run(0.5f);
        Assert.True(shots == last + 1, "The shortest click is a shot.");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void A_chest_that_is_shot_open_throws_out_what_it_holds()
    {
        // The plan is flat and its Y runs against the world's Z, so a chest at (10, 20) on the
        // plan stands at (10, 0, -20).
        var wanted = TownGrowth.Town.Plan.All("chest").Select(one => new Vector3(one.At.X, 0, -one.At.Y)).MinBy(place => Vector3.Distance(place, player.GetPlayerPosition()));
        player.TeleportPlayer(wanted + new Vector3(0, 0.1f, -6), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        // The plan gives only a place. The object itself, with its exact position and facing, is
        // the chest in the scene closest to that place.
        var chest = game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<LootablePseudoDynamicObject>().MinBy(one => Vector3.Distance(one.Transform.Position, wanted))!;
        var (at, money) = (chest.Transform.Position, storage.Money);
        player.TeleportPlayer(at + chest.Transform.Forward * 5, Maths.LookRotation(-chest.Transform.Forward), isForceTeleport: true);
        game.Run(1);
        Assert.Equal("Weapon/Pistol/P20", TakeGun());
        AimAt(at + new Vector3(0, 0.4f, 0));
        game.Show("chest");
        // Searches anew at every call, so pickups that are gone drop out. Loot lies in the mission
        // scene, although the chest belongs to the city scene.
        List<PickupObject> Loot() => game.World.Scenes.Find(SceneNames.Mission)!.FindAll<PickupObject>().FindAll(one => Vector3.Distance(one.Transform.Position, at) < 8);
        game.Hold(Keys.MouseLeft);
        game.Until(() => Loot().Count > 0, within: 8, "Loot");
        game.LetGo(Keys.MouseLeft);
        game.Run(1);
        game.Show("loot");
        // Each pass stands beside the first pickup that is left, so the loop ends only when none
        // remains within 8 metres of the chest.
        while (Loot() is [var one, ..]) // not all of it lands at once, and some of it between walls
        {
            player.TeleportPlayer(one.Transform.Position + new Vector3(0.3f, 0.1f, 0), Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
        }
        Assert.True(storage.Money >= money + 80, $"{money} became {storage.Money}.");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    /// <summary>ZELKOR_MINUTES plays longer than the usual moment, twenty turns for each; ZELKOR_SEED plays other turns.</summary>
    [Fact]
    public void Firing_in_a_frenzy_leaves_no_gun_firing_no_sound_and_no_round_lost()
    {
        var (slots, mods) = (game.Ask<ISlotsManager>(), game.Ask<IWeaponModsManager>());
        // Guns of vehicles are left out here, so neither Take nor Rounds deals with them.
        var guns = game.Ask<IDatabaseManager>().GetAllInfoByType<RangeWeaponInfo>().FindAll(static gun => gun.ShopCategory != ShopCategory.VehicleWeapon);
        // A pickup may bring rounds, so isRicher suspends the balance for that turn; stares counts
        // the shots that cost no round.
        var (isRicher, stares) = (false, 0);
        game.Ask<IPickupManager>().AddListener<PickupCollectedEvent>(_ => isRicher = true, EventContextType.Scene);
        // Eyes shoot stamina.
        game.Ask<IPlayerWeaponManager>().AddListener<PlayerShotEvent>(_ => stares += inventory.GetCurrentWeaponInfo() is LaserVisionWeaponInfo ? 1 : 0, EventContextType.Scene);

        // Repeated keys are drawn more often: the left mouse button is 3 of 15 entries, so one
        // draw in five.
        Keys[] keys = [Keys.W, Keys.W, Keys.S, Keys.A, Keys.D, Keys.LeftShift, Keys.Space, Keys.Space, Keys.MouseLeft, Keys.MouseLeft, Keys.MouseLeft, Keys.MouseRight, Keys.X, Keys.X, Keys.R];
        // With the same seed the same choices are drawn again; held contains the keys that are
        // down at the moment.
        var (random, feet, held) = (new RandomSource(int.Parse(Environment.GetEnvironmentVariable("ZELKOR_SEED") ?? "5")), TownGrowth.Town.Networks.Foot, new HashSet<Keys>());
        var (minutes, fired) = (float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "1.5"), new Dictionary<string, int>());
        if (minutes > 100) game.Desert();
        for (var turn = 0; turn < minutes * 20; turn++)
        {
            // Another street, often from the air, and now and then to die on the way.
            if (turn % 5 == 0) player.TeleportPlayer(feet[random.Range(0, feet.Count)].Place + new Vector3(0, random.Chance(0.5f) ? random.Range(2f, 60f) : 0.1f, 0), Quaternion.Identity, isForceTeleport: true);
            if (turn % 7 == 3) player.CallDie();
            // Now and then he is somebody else, who leaves all guns at home.
            if (turn % 11 == 6) Become(true);
            else if (turn % 11 == 7) Become(false);
            // Refilled before the count below, so the balance of a turn does not depend on what
            // earlier turns used up.
            foreach (var gun in guns) storage.SetItemCount(gun.AmmoType, 60, false);
            for (var i = 0; i < 2; i++) Take(random.Pick(guns));
            game.Run(1);
            Answer();
            (shots, stares, isRicher) = (0, 0, false);
            // The balance starts here, after the new guns, the refill and any question, so none of
            // these counts as a gain or a loss.
            var all = Rounds();
            for (var i = 0; i < 14; i++)
            {
                var key = random.Pick(keys);
                // Add returns false for a key that is already down, so drawing a key twice presses
                // it and then releases it, with other keys overlapping in between.
                if (held.Add(key)) game.Hold(key);
                else
                {
                    held.Remove(key);
                    game.LetGo(key);
                }
                game.Run(random.Range(0.02f, 0.2f));
            }
            foreach (var key in held) game.LetGo(key);
            held.Clear();
            game.Run(0.1f);
            // Read 0.1 after the release, so a shot already under way is forgiven, but none may
            // follow in the next 1.5.
            var last = shots;
            game.Run(1.5f);

            var state = $"Turn {turn}, {game.Ask<ICurrentActorProcessor>().GetCurrentActor()} with {inventory.GetCurrentWeaponInfo()!.GetName()}.";
            Assert.True(shots == last, $"It fires on. {state}");
            // The kinetic gun empties itself while it holds something, without a shot.
            var drained = inventory.GetEquippedWeapons().Exists(static gun => gun.WeaponType == WeaponType.Kinetic) ? 20 : 0;
            // Lost is the drop in rounds minus the shots that cost one. With 500 before, 488 after
            // and 12 shots of which 2 were stares, it is 12 - 10 = 2, which passes only with the
            // kinetic gun. A negative result would mean rounds from nowhere.
            Assert.True(isRicher || player.IsArchetype || all - Rounds() - (shots - stares) is var lost && lost >= 0 && lost <= drained, $"{all} rounds and {shots} shots left {Rounds()}. {state}");
            if (Answer() || IsHeard()) game.Run(2); // Barrels take a moment to come to rest.
            Assert.False(IsHeard(), $"It is still heard. {state}");
            Assert.True(game.Problems.Count == 0, $"{state}\n{string.Join("\n", game.Problems.Take(3))}");
            var name = inventory.GetCurrentWeaponInfo()!.GetName();
            // The whole turn is booked on the gun in hand at its end, even if X switched guns
            // meanwhile; the sum checked below is exact all the same.
            fired[name] = fired.GetValueOrDefault(name) + shots;
        }
        Assert.True(fired.Values.Sum() > minutes * 20, $"Only {string.Join(", ", fired)} shots.");

        // Kept reads through the captured variables storage, inventory and mods. Once these are
        // assigned from the new game, the same function describes what was loaded.
        var kept = Kept();
        game.Dispose();
        game = new Game(data, SceneNames.Mission);
        game.World.Scenes.Finish();
        game.Run(1);
        (storage, inventory, mods) = (game.Ask<IStorageManager>(), game.Ask<IInventoryManager>(), game.Ask<IWeaponModsManager>());
        Assert.Equal(kept, Kept());

        // Rounds, what is carried, and how it was improved.
        string Kept() => $"{Rounds()} {string.Join(", ", inventory.GetEquippedWeapons().Select(gun => $"{gun.GetName()} {Levels(gun.GetName())}"))}";
        // Levels are strung together line by line, so [[1, 0], [2]] becomes "102".
        string Levels(string gun) => mods.ItemIsModdable(gun) ? string.Concat(mods.GetInstaledModLevels(gun).Select(static line => string.Concat(line))) : "";

        // Somebody offers to bring him back to life, or asks how he likes it here: time stands still until he has answered.
        bool Answer()
        {
            var isAsked = false;
            // The flag is set only after a tap, so false means that time was not standing still.
            // Several questions in a row are all answered.
            for (; game.Ask<ITimeScaleManager>().IsPause(); isAsked = true) game.Tap(Keys.Escape);
            return isAsked;
        }

        bool IsHeard() => player.GetPlayerTransform().Object.Root.FindAll<SoundSource>().Exists(static source => source.IsPlaying);

        void Become(bool other)
        {
            const string superhero = "Archetype/Superhero";
            storage.SetItemCount(superhero, 1, false);
            if (other) slots.EquipItem(superhero);
            else slots.UnequipItem(superhero);
        }

        // The gun must be owned before it is equipped. Its clip is filled, and each improvement
        // gets a random level from 0 up to its maximum.
        void Take(RangeWeaponInfo gun)
        {
            storage.SetItemCount(gun.GetName(), 1, false);
            storage.SetItemCount(storage.GetAmmoTypeCartridge(gun.GetName()), gun.CartridgeClipSize, false);
            if (!slots.IsItemEquipped(gun.GetName())) slots.EquipItem(gun.GetName());
            if (mods.ItemIsModdable(gun.GetName()))
                mods.SetInstaledModLevels(gun.GetName(), Array.ConvertAll(mods.GetModMaxLevels(gun.GetName()), line => Array.ConvertAll(line, most => random.Range(0, most + 1))));
        }

        // Reserves are shared by guns with the same ammo type, so each type counts once, while
        // each gun has a clip of its own. Two guns on a shared 60 with clips of 10 and 12 make 82.
        int Rounds() => guns.Select(gun => gun.AmmoType).Distinct().Sum(storage.GetItemCount) + guns.Sum(gun => storage.GetItemCount(storage.GetAmmoTypeCartridge(gun.GetName())));
    }

    [Fact]
    public void Guns_and_rounds_are_there_after_a_restart()
    {
        WalkTo(Find("Pickup/Weapon/SMG"));
        var gun = (RangeWeaponInfo)inventory.GetCurrentWeaponInfo()!;
        game.Hold(Keys.MouseLeft);
        game.Until(() => shots >= 7, within: 4, "Firing");
        game.LetGo(Keys.MouseLeft);
        game.Run(0.2f);
        var (weapons, loaded, carried) = (inventory.GetEquippedWeapons().ToArray(), inventory.GetLoadedAmmo(), inventory.GetTotalAmmo());
        // Holds because the count began at zero and the clip was full when found: a clip of 30
        // after 7 shots has 23.
        Assert.Equal(gun.CartridgeClipSize - shots, loaded);
        game.Dispose();
        game = new Game(data, SceneNames.Mission);
        game.World.Scenes.Finish();
        game.Run(1);
        var kept = game.Ask<IInventoryManager>();
        Assert.Equal(weapons, kept.GetEquippedWeapons());
        // The ammo getters speak of the weapon in hand, so the same gun has to be taken up first.
        kept.ReplaceWeapon(kept.GetEquippedWeapons().IndexOf(gun));
        Assert.Equal((loaded, carried), (kept.GetLoadedAmmo(), kept.GetTotalAmmo()));
    }

    private Vector3 Find(string name) => game.World.Scenes.Find(SceneNames.PortMarisol)!.Find<PickupSpawnerHelper>()!.PickupSpawners.First(spawner => spawner.PickupName == name).Transform.Position;

    /// <summary>The last steps on foot, from the south or another open side.</summary>
    private void WalkTo(Vector3 place)
    {
        // Starts 2.5 metres short along Z and faces +Z, so that holding W leads over the place.
        player.TeleportPlayer(place + new Vector3(0, 0.05f, -2.5f), Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        game.Hold(Keys.W);
        game.Run(1);
        game.LetGo(Keys.W);
        game.Run(0.3f);
    }

    /// <summary>
    /// The player must carry a gun, or the tapping does not end.
    /// </summary>
    private string TakeGun()
    {
        while (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo) game.Tap(Keys.X);
        return inventory.GetCurrentWeaponInfo()!.GetName();
    }

    private int RoundsOf(RangeWeaponInfo gun) => storage.GetItemCount(gun.AmmoType) + storage.GetItemCount(storage.GetAmmoTypeCartridge(gun.GetName()));

    /// <summary>Moves the mouse until the crosshair is on a point.</summary>
    private void AimAt(Vector3 point)
    {
        var (camera, inputs) = (game.Ask<ICameraManager>(), game.Ask<IInputManager>());
        for (var i = 0; i < 60; i++)
        {
            var (from, direction) = camera.GetShootRay();
            var (now, wanted) = (Maths.ToEuler(Maths.LookRotation(direction)), Maths.ToEuler(Maths.LookRotation(point - from)));
            // Asks for the input that would close the remaining angle in one frame: if a frame can
            // turn 6 degrees, 3 degrees off gives 0.5. The ray is read again each frame, because
            // the eye moves as the view turns.
            inputs.RaiseInputEvent(InputType.Horizontal, -Maths.DeltaAngle(now.Y, wanted.Y) / (Controls.FastestTurn * Clock.Step));
            inputs.RaiseInputEvent(InputType.Vertical, Maths.DeltaAngle(now.X, wanted.X) / (Controls.FastestTurn * Clock.Step));
            game.Frame();
        }
        // Both axes go back to zero, so that the last correction does not keep turning the view.
        inputs.RaiseInputEvent(InputType.Horizontal, 0);
        inputs.RaiseInputEvent(InputType.Vertical, 0);
    }
}
