/*
 * Checks that the hunt stays hard at three stars and more: on foot in the fort, in the water,
 * before a tank, inside armour, at the wheel and in hiding. Want sets the criminal points, Bear
 * measures the health that a stretch of time costs him, and Take puts a loaded weapon into his
 * hands. Want has to be called where the crime shall be placed, since it uses his position at that
 * moment. The tests on armour read the damage to the vehicle, or the points, instead of his
 * health.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Three stars and more are no joke, wherever he is.</summary>
public sealed class HardStarsTests(ITestOutputHelper output) : PowerPlay
{
    private IPoliceManager Police => game.Ask<IPoliceManager>();

    /// <summary>The player stands beside each thing in the fort that is worth taking.</summary>
    [Theory]
    [InlineData("Tank")]
    [InlineData("MechBD100")]
    [InlineData("HelicopterShark")]
    public void Soldiers_defend_their_fort(string vehicle)
    {
        var fort = game.World.Scenes.Find<DangerAreaHelper>()!.Areas.First(static one => one is { FractionOwner: FractionType.Army, Size.X: > 200 });
        foreach (var spot in game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.Where(one => one.NameVehicle.Contains(vehicle) && fort.IsPointInBox(one.SpawnPoint!.Position)))
        {
            player.TeleportPlayer(spot.SpawnPoint!.Position + spot.SpawnPoint.Right * 5 + Vector3.UnitY, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            var lost = Bear(15);
            output.WriteLine($"{vehicle}: he loses {lost:0%}.");
            Assert.True(lost > 0.2f);
        }
        Assert.Empty(game.Problems);
    }

    /// <summary>Far out, with both helicopters of four stars above him.</summary>
    [Fact]
    public void A_swimmer_is_hit_until_he_dives()
    {
        player.TeleportPlayer(new(-1080, 0, 318), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        Want(600);
        List<Policeman> pilots = [];
        // Exactly two must be within 60 m at the same time, so the measurement starts under the
        // full threat.
        game.Until(() =>
        {
            game.Ask<ISmartHelicopterManager>().GetAlivePolicemansPositions(pilots);
            return pilots.Count(one => one.Entity == PolicemanType.Helicopter && Vector3.Distance(one.IdPosition.pos, At) < 60) == 2;
        }, within: 60, "Two helicopters");
        var afloat = Bear(15);
        // The key is held for the rest of the test, so he stays down while the loss below is
        // measured.
        game.Hold(Keys.C);
        game.Until(player.IsUnderWater, within: 6, "Diving");
        game.Run(0.5f);
        var below = Bear(8);
        output.WriteLine($"At the surface he loses {afloat:0%}, below it {below:0%}.");
        // Under water the loss must be exactly zero, so a single hit fails the test.
        Assert.True(afloat > 0.25f && below == 0);
    }

    [Fact]
    public void A_tank_lets_him_get_up_before_it_fires_again()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        Want(600);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Special/PoliceTank", ["NPC/PoliceSwat1"], Field + new Vector3(0, 0.3f, 25), Maths.Euler(0, 180, 0), -1);
        var (falls, lies, up, least) = (0, false, Time.Now, float.PositiveInfinity);
        // The flag is renewed only after the body of the loop, so inside it still tells whether he
        // lay there one frame earlier.
        for (var end = Time.Now + 40; Time.Now < end; lies = actors.GetCurrentActor() is IRagdollPlayerActor)
        {
            game.Frame();
            // The clock starts in the frame in which he is up again, and the next fall reads it:
            // up at 10 s and down at 13 s makes 3 s. The first fall is measured from the start.
            if (actors.GetCurrentActor() is not IRagdollPlayerActor) up = lies ? Time.Now : up;
            else if (!lies) (falls, least) = (falls + 1, MathF.Min(least, Time.Now - up));
        }
        output.WriteLine($"{falls} falls, and he stands for {least:0.0} s at least.");
        // Without enough falls the shortest time would prove nothing, as it starts at infinity.
        Assert.True(falls > 2 && least > 2.4f);
    }

    /// <summary>A special unit has it in its midst, and he only sits there. It is a fortress, but not for ever.</summary>
    [Theory, InlineData("Tank"), InlineData("PinkiTank"), InlineData("MechBD100")]
    public void Armour_holds_out_for_some_minutes(string name)
    {
        game.SendEverybodyHome();
        foreach (var one in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
            if (one is TrafficManager or SmartHelicopterManager) one.IsEnabled = false;
        Board<IVehicleIdPlayerActor>($"Vehicle/Special/{name}");
        var actor = (DriverPlayerActor)game.Ask<ICurrentActorProcessor>().GetCurrentActor()!;
        Want(600);
        // The counter is the angle in radians. Seven of them are more than a full turn, so the
        // eighth officer stands between the first two.
        for (var i = 0; i < 8; i++) Person(14 * MathF.Sin(i), 14 * MathF.Cos(i), i % 2 == 0 ? "NPC/PoliceSwat1" : "NPC/PoliceStrongDistanceAttack");
        game.Run(30);
        var lost = 1 - actor.GetVehicleHP() / actor.GetVehicleMaxHP();
        output.WriteLine($"{name}: it loses {lost:0%}.");
        // At these rates the vehicle would last between 75 s and a little over six minutes.
        Assert.InRange(lost, 0.08f, 0.4f);
    }

    /// <summary>Officers run up to it, lean on it and are thrown against it by others. That is no crime of his.</summary>
    [Theory, InlineData("Tank"), InlineData("MechBD100")]
    public void Armour_that_only_stands_there_strikes_nobody(string name)
    {
        game.SendEverybodyHome();
        foreach (var one in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
            if (one is TrafficManager or SmartHelicopterManager) one.IsEnabled = false;
        Board<IVehicleIdPlayerActor>($"Vehicle/Special/{name}");
        game.Run(4);
        Want(600);
        // Person is given places relative to Field, so the position of the vehicle is turned into
        // that form.
        var hull = At - Field;
        for (var i = 0; i < 6; i++) Person(hull.X + 6 * MathF.Sin(i), hull.Z + 6 * MathF.Cos(i), i % 2 == 0 ? "NPC/Police1Weak" : "NPC/PoliceSwat1");
        game.Run(10);
        output.WriteLine($"{name}: {Police.CurrentCriminalPoints()} points among officers.");
        var bodies = new Dictionary<int, IBaseNPCPresenter>();
        for (var i = 0; i < 4; i++)
        {
            var thrown = Person(hull.X - 1 + i * 0.6f, hull.Z - 5, "NPC/Police1Weak");
            people.DropNPCToRagdoll(thrown, OrderExecute.Now, Vector3.Zero);
            game.Frame();
            people.GetPresenters(bodies);
            // Every limb gets the same speed, so the body flies as a whole. At 14 m/s it covers
            // the 5 m to the vehicle in well under a second.
            foreach (var limb in bodies[thrown].GetModelHelper().Rigidbodies) limb.Velocity = new(0, 2, 14);
            game.Run(1);
        }
        // The points must be exactly those that were set, so even one point for a strike fails the
        // test.
        Assert.Equal(600, Police.CurrentCriminalPoints());
    }

    /// <summary>The rocket hits the ground beside the car.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Police/GrundarWithLights")]
    [InlineData("Vehicle/Car/Police/Police")]
    public void A_rocket_beside_a_police_car_wrecks_it(string name)
    {
        var car = Car(0, 25, name);
        Take("Weapon/Heavy/RPG", 5);
        // The aim is just above the ground and 2.6 m from the middle of the car, so that the blast
        // and not a direct hit has to wreck it.
        Aim(PlaceOf(car) + new Vector3(0, 0.1f, -2.6f));
        game.Hold(Keys.MouseLeft);
        game.Run(0.3f);
        game.LetGo(Keys.MouseLeft);
        game.Until(() => game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Exists(one => one.ID == car), within: 4, "A wreck");
    }

    /// <summary>He drives at a good pace, wherever the streets lead him.</summary>
    [Fact, Trait("Length", "Long")]
    public void Police_cars_stay_at_his_bumper_and_ram_him()
    {
        var (networks, cars, random, hands) = (TownGrowth.Town.Networks, game.Ask<ISmartCarManager>(), new RandomSource(3), new Hands(game));
        List<Policeman> officers = [];
        var (rams, near) = (0, 0f);
        player.FreezeHp(true);
        foreach (var (place, points) in ((Vector3, int)[])[(new(-300, 0, 150), 300), (new(-300, 0, 150), 600), (new(200, 0, -300), 600)])
        {
            var lane = networks.Lanes[networks.NearestLane(place)];
            player.TeleportPlayer(lane.Place + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
            game.Run(3);
            TakeWheel("Vehicle/Car/Kelvo2", lane.Place + Vector3.UnitY * 0.1f, Maths.LookRotation((networks.Lanes[lane.Links[0]].Place - lane.Place) with { Y = 0 }));
            var driver = new Driver(game, hands) { Fastest = 19 };
            Want(points);
            var (velocity, since) = (player.GetPlayerVelocity(), 0f);
            for (var time = 0f; time < 200; time += Clock.Step)
            {
                // A new goal is added before the way runs out, so that he need not stop between
                // two of them.
                if (driver.Way.Count < 3) driver.GoTo(random.Pick(networks.Lanes).Place);
                driver.Steer();
                game.Frame();
                cars.GetAlivePolicemansPositions(officers);
                var closest = officers.Where(static one => one.Entity == PolicemanType.Car).Select(one => Vector3.Distance(one.IdPosition.pos, At)).DefaultIfEmpty(999).Min();
                since += Clock.Step;
                // A ram is a jump of more than 0.8 m/s from one frame to the next with a police
                // car closer than 6 m. A second must lie between two of them: after one at 10.0 s,
                // a bump at 10.6 s is not counted, but one at 11.2 s is.
                if ((player.GetPlayerVelocity() - velocity).Length() > 0.8f && closest < 6 && since > 1) (rams, since) = (rams + 1, 0);
                velocity = player.GetPlayerVelocity();
                if (closest < 20) near += Clock.Step;
            }
            // The keys are let go before he gets out, and points and vehicles are cleared, so that
            // the next drive starts without the old hunt.
            hands.LetGo();
            output.WriteLine($"{points} points: by now rammed {rams} times, {near:0} s at his bumper.");
            Police.ResetCriminalPoints(false);
            game.Tap(Keys.F);
            game.Run(3);
            game.ClearGround(At, 200);
        }
        // Both numbers are sums over the three drives, not demands on each.
        Assert.True(rams >= 3 && near > 20);
        Assert.Empty(game.Problems);
    }

    /// <summary>Behind a house, where nobody sees him, he waits for it to be over.</summary>
    [Fact]
    public void Standing_still_round_the_corner_does_not_wipe_four_stars()
    {
        var (start, points) = (new Vector3(-300, 0, 150), TownGrowth.Town.Networks.Foot);
        start = points.MinBy(point => Vector3.Distance(point.Place, start))!.Place;
        // The hiding place is 68 to 80 m away, and something in the City layer must block the line
        // between the two at eye level, 1.6 m up.
        var hidden = points.First(point => Vector3.Distance(point.Place, start) is > 68 and < 80 && Physics.Line(start + Vector3.UnitY * 1.6f, point.Place + Vector3.UnitY * 1.6f, out _, GameLayers.City)).Place;
        player.FreezeHp(true);
        player.TeleportPlayer(start + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        // The crime is reported before he is moved, so it belongs to the street and not to his
        // hiding place.
        Want(600);
        player.TeleportPlayer(hidden + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
        game.Run(50);
        Assert.Equal(4, Police.CurrentCriminalStars());
    }

    /// <summary>
    /// The crime comes first and the difference is taken afterwards, so the total is right whatever
    /// the crime has added: from 40 points to 600 it adds 560.
    /// </summary>
    private void Want(int points)
    {
        Police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        Police.ChangeCriminalPoints(points - Police.CurrentCriminalPoints());
    }

    /// <summary>The share of his health that it costs him to stay where he is.</summary>
    private float Bear(float seconds)
    {
        var (full, lost) = (player.GetPlayerMaxHP(), 0f);
        // He starts with full health, or wounds from before would be counted in the first frame.
        player.HealPlayer(full);
        for (var time = 0f; time < seconds; time += Clock.Step)
        {
            game.Frame();
            // With a full health of 100, frames that leave him 97 and 95 add 3 and 5. The result
            // can be more than 1, which means more than one life.
            lost += full - player.GetPlayerHP();
            player.HealPlayer(full);
        }
        return lost / full;
    }

    private void Take(string weapon, int rounds)
    {
        var (storage, inventory) = (game.Ask<IStorageManager>(), game.Ask<IInventoryManager>());
        storage.SetItemCount(weapon, 1, false);
        // The rounds are stored under the ammunition type that the weapon's own data name, before
        // the weapon is equipped and loaded.
        storage.SetItemCount(game.Ask<IDatabaseManager>().GetInfo<RangeWeaponInfo>(weapon).AmmoType, rounds, false);
        game.Ask<ISlotsManager>().EquipItem(weapon);
        game.Run(0.2f);
        if (inventory.CanReload()) inventory.StartReloading();
        // Both conditions are needed, as the weapon may not be reloading and still be empty. If it
        // is loaded already, the wait is over at once.
        game.Until(() => !inventory.WeaponIsReloading() && inventory.GetLoadedAmmo() > 0, within: 8, "Loading");
        game.Run(1);
    }
}
