/*
 * Fires launchers, streams, the balloon gun and the kinetic gun at cars and people, and checks
 * where shots land and what becomes of the targets. Take hands over a weapon and returns only when
 * it is loaded, and a drop in Rounds then shows that a shot has left. Most of the tests set up
 * targets by id, aim with the helpers of PowerPlay, hold the left mouse button, and afterwards
 * follow the projectile or look the target up again. Cars that must not drive off are given a
 * waiting behaviour first.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Launchers, streams and the kinetic gun at work, on a runway with something to aim at.</summary>
public sealed class LauncherTests : PowerPlay
{
    private readonly IInventoryManager inventory;

    /// <summary>
    /// The base constructor runs first, so the game is already there to be asked.
    /// </summary>
    public LauncherTests() => inventory = game.Ask<IInventoryManager>();

    /// <param name="post">Metres from the muzzle to a post that the crosshair is over.</param>
    [Theory]
    [InlineData("Weapon/Heavy/RPG", 25)]
    [InlineData("Weapon/Heavy/RPG", 25, 2)]
    [InlineData("Weapon/Heavy/G4", 18)]
    [InlineData("Weapon/Grenade/Usual", 12)]
    public void What_is_launched_flies_and_explodes_where_it_lands(string weapon, float distance, float post = 0)
    {
        var car = Car(0, distance);
        game.Run(0.5f);
        Take(weapon, 5);
        // Rounds and the car's place are noted before the shot, since firing changes the one and
        // the explosion the other.
        var (loaded, place, landed) = (Rounds(), PlaceOf(car), Vector3.Zero);
        Aim(place + Vector3.UnitY * 0.6f);
        if (post > 0)
        {
            // The post is placed on the line from the muzzle, not from the eye, so it stands in
            // the way of the gun while the view goes over it.
            var muzzle = player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Position;
            game.World.Scenes.Find(SceneNames.Mission)!.Add("Post", o =>
            {
                o.Layer = GameLayers.Props;
                // The post's middle is 0.35 below the line and half its height is 0.45, so it
                // reaches 0.1 above the line. With post = 2 it stands 2 metres from the muzzle.
                o.At(muzzle + Maths.Normalise(place + Vector3.UnitY * 0.6f - muzzle) * post - Vector3.UnitY * 0.35f);
                o.Add(new CapsuleCollider { Radius = 0.2f, Height = 0.9f });
            });
        }
        var name = weapon.Split('/')[^1];
        Show(name);
        game.Hold(Keys.MouseLeft);
        game.Until(() => Rounds() < loaded, within: 2, "Firing");
        game.LetGo(Keys.MouseLeft);
        // Exactly one projectile must exist now; Single throws for none as well as for two.
        var projectile = game.World.Scenes.FindAll<Projectile>().Single();
        for (var i = 0; i < 6; i++)
        {
            Show(name);
            game.Run(0.06f);
        }
        game.Until(() =>
        {
            // The place is noted only while the projectile is active, so landed keeps the last one
            // seen in flight.
            if (projectile.Object.IsActive) landed = projectile.Transform.Position;
            return !projectile.Object.IsActive;
        }, within: 4, "Landing");
        Show(name);
        game.Run(0.3f);
        Show(name);
        Assert.InRange(Vector3.Distance(landed, place), 0, 3.5f);
        // A rocket leaves a wreck.
        var left = game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Find(one => one.ID == car)?.GetPosition() ?? PlaceOf(car);
        // The car began 12 metres away or more, so the wide range checks that what is left lies
        // neither at his feet nor absurdly far off.
        Assert.InRange(Vector3.Distance(left, At), 3, 200);
        Assert.Empty(game.Problems);
    }

    /// <summary>The eye is higher than the gun, and beside it.</summary>
    /// <param name="top">Metres above his feet. A high wall ends beside him: he sees past it, and would have to step out.</param>
    [Theory]
    [InlineData("Weapon/Rifle/MA", 1.6f)]
    [InlineData("Weapon/Heavy/RPG", 1.4f)]
    [InlineData("Weapon/Rifle/MA", 4)]
    public void Who_sees_over_a_low_wall_shoots_over_it(string weapon, float top)
    {
        // Splits the cases: walls of 1.4 and 1.6 are to be shot over, the one of 4 blocks the gun.
        var isHigh = top > 2;
        var car = Car(0, 15);
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Wall", o =>
        {
            // Half the height puts the foot of the wall on the ground. The wall is 6 wide: a low
            // one spans -3 to 3 in front of him, a high one -5.7 to 0.3, so it ends just to his
            // right.
            o.At(Field + new Vector3(isHigh ? -2.7f : 0, top / 2, 0.9f)).Layer = GameLayers.City;
            o.Add(new BoxCollider { Size = new(6, top, 0.3f) });
        });
        game.Run(0.5f);
        Take(weapon, 5);
        Press(InputType.Aim);
        Aim(PlaceOf(car) + Vector3.UnitY * 0.9f);
        game.Run(0.5f);
        // The crosshair must be on the car in every case, otherwise the result below would say
        // nothing about the gun.
        Assert.Equal(car, camera.GetCameraFocus(-1).HittedId);
        // The sign for a blocked shot has to show at the high wall and stay hidden at the low
        // ones.
        Assert.Equal(isHigh, ((DefaultView)game.Ask<IDefaultView>()).blocked.Object.IsActiveInHierarchy);
        var (loaded, health) = (Rounds(), Health(car));
        game.Hold(Keys.MouseLeft);
        game.Until(() => Rounds() < loaded, within: 2, "Firing");
        Show($"{weapon.Split('/')[^1]} at a wall {top:0.0}");
        game.LetGo(Keys.MouseLeft);
        game.Run(1);
        // The car must lose health behind a low wall and must keep it behind the high one.
        Assert.Equal(!isHigh, Health(car) < health);
        Assert.Empty(game.Problems);
    }

    /// <summary>A pistol would find him there. A rocket would hurt the player most.</summary>
    [Fact]
    public void A_rocket_is_not_meant_for_the_attacker_beside_him()
    {
        // Keeps his health fixed, so the attacker beside him cannot end the test early.
        player.FreezeHp(true);
        var car = Car(0, 25);
        game.Ask<ISmartCarManager>().SetCarBehaviour(car, CarBehaviourType.QuestCar); // It waits.
        Take("Weapon/Heavy/RPG", 5);
        // Stands about 1.3 metres away, the root of 1.2² + 0.5², and so within the 1.7 that is
        // asked for below.
        Person(-1.2f, 0.5f, "NPC/Tutorial/QuestNPC2");
        game.Run(0.5f);
        Press(InputType.Aim);
        AimAt(car, () => PlaceOf(car) + Vector3.UnitY * 0.6f);
        Assert.True(game.Ask<IMeleeTargetManager>().HasOpponentNear(At, 1.7f, []));
        var (loaded, landed) = (Rounds(), Vector3.Zero);
        game.Hold(Keys.MouseLeft);
        game.Until(() => Rounds() < loaded, within: 2, "Firing");
        game.LetGo(Keys.MouseLeft);
        var rocket = game.World.Scenes.FindAll<Projectile>().Single();
        game.Until(() =>
        {
            if (rocket.Object.IsActive) landed = rocket.Transform.Position;
            return !rocket.Object.IsActive;
        }, within: 4, "Landing");
        // A rocket turned on the attacker would land within a few metres; the car waits at 25.
        Assert.InRange(Vector3.Distance(landed, At), 15, 40);
    }

    /// <summary>The eye is behind the car and above its roof, and the gun at the window.</summary>
    [Fact]
    public void A_driver_shoots_over_what_he_sees_over()
    {
        // The gun is taken and loaded on foot, before he gets behind the wheel.
        Take("Weapon/SMG/AS2", 90);
        TakeWheel("Vehicle/Car/Brisko", Field, Quaternion.Identity);
        var car = Car(0, 22);
        game.Ask<ISmartCarManager>().SetCarBehaviour(car, CarBehaviourType.QuestCar); // It waits.
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Wall", o =>
        {
            // The wall is 1.4 high with its foot on the ground, and stands between the driver at 0
            // and the car at 22.
            o.At(Field + new Vector3(0, 0.7f, 9)).Layer = GameLayers.City;
            o.Add(new BoxCollider { Size = new(8, 1.4f, 0.3f) });
        });
        game.Run(0.5f);
        AimAt(car, () => PlaceOf(car) + Vector3.UnitY);
        Assert.Equal(car, camera.GetCameraFocus(-1).HittedId);
        var health = Health(car);
        game.Hold(Keys.MouseLeft);
        game.Run(1);
        Show("over a wall from the wheel");
        game.LetGo(Keys.MouseLeft);
        // At least a tenth of the full health must be gone, so a car at 1 may have 0.9 at most. A
        // destroyed car passes as well.
        Assert.InRange(Health(car), 0, health - 0.1f);
    }

    /// <summary>
    /// A car belongs to either of two managers, so the second is asked when the first does not know
    /// it. One that neither knows counts as 0, the same as destroyed.
    /// </summary>
    private float Health(int car) => (game.Ask<ISmartCarManager>().GetVehicleStatus(car) ?? game.Ask<ITrafficManager>().GetVehicleStatus(car))?.HealthShare ?? 0;

    [Theory]
    [InlineData("Weapon/Heavy/FlameThrower", StatusEffectType.Flame)]
    [InlineData("Weapon/Heavy/Freezer", StatusEffectType.Freeze)]
    [InlineData("Weapon/Heavy/DanceGun", StatusEffectType.Dance)]
    public void A_stream_leaves_its_mark_on_whom_it_reaches(string weapon, string status)
    {
        // One person stands within reach of the stream; the other, at 30 metres and slightly
        // aside, must stay unmarked.
        var (near, far) = (Person(0, 7), Person(0.5f, 30));
        Take(weapon, 60);
        AimAt(near, () => PlaceOf(near));
        game.Hold(Keys.MouseLeft);
        game.Until(() => game.Ask<IStatusEffectManager>().IsThisStatusActive(near, status), within: 5, status);
        game.Run(0.5f);
        Show(status);
        game.LetGo(Keys.MouseLeft);
        game.Run(0.1f);
        // Every sound source under the player's root has to be silent 0.1 after the release, not
        // only that of the gun.
        Assert.DoesNotContain(player.GetPlayerTransform().Object.Root.FindAll<SoundSource>(), source => source.IsPlaying);
        game.Run(0.8f);
        Show($"{status} later");
        Assert.False(game.Ask<IStatusEffectManager>().IsThisStatusActive(far, status));
        Assert.Empty(game.Problems);
    }

    [Theory, InlineData(DamageType.Blunt), InlineData(DamageType.Slice), InlineData(DamageType.Bullet)]
    public void Whoever_is_frozen_falls_when_he_is_struck_and_dies_of_the_ice(DamageType how)
    {
        var person = Person(0, 7);
        // The cold is given in thirty doses, 0.1 apart, each at the place where the person is by
        // then.
        for (var i = 0; i < 30; i++)
        {
            game.Ask<IStatusEffectManager>().AddStatus(StatusEffectType.Freeze, person, player.GetPlayerID(), PlaceOf(person));
            game.Run(0.1f);
        }
        Strike(5);
        // The light blow has to knock him over without killing him; the heavy one below is to
        // kill.
        Assert.True(people.IsNPCAlive(person) && !people.IsNPCAllRight(person), "He still stands, or has died of a scratch.");
        Strike(500);
        // This takes the person out of the manager and hands over his status, so it comes last:
        // the id cannot be asked about there afterwards.
        Assert.True(people.TryRemoveNPCControl(person, out var status, out _) && status.IsDead);
        // The last hit must count as ice, whichever of the three kinds of blow struck him.
        Assert.Equal(DamageType.Ice, status.LastHit.DamageType);

        void Strike(float damage)
        {
            // OwnerId is the one who is struck and OtherId the one who strikes. The loss of
            // balance is the same for both blows, so only the damage differs.
            var blow = new HitParams { OwnerId = person, OtherId = player.GetPlayerID(), Damage = damage, EquilibriumDamage = 500, DamageType = how, HitPos = PlaceOf(person) + Vector3.UnitY, HitDir = Vector3.UnitZ };
            // Bullets and blows are received by different managers, so the kind of damage decides
            // whom to dial.
            if (how == DamageType.Bullet) dialer.Dial<IHitReceiverManager>(person).Hit(blow);
            else dialer.Dial<IMeleeHitReceiverManager>(person).HitMelee(blow);
            game.Run(0.2f);
        }
    }

    /// <summary>The flames stay, however far the person runs and whoever owns the car by then.</summary>
    [Fact]
    public void Flames_stay_with_whom_they_have_caught()
    {
        var (person, car) = (Person(0, 7), Car(4, 14));
        game.Run(0.3f);
        foreach (var id in new[] { person, car }) game.Ask<IStatusEffectManager>().AddStatus(StatusEffectType.Flame, id, -1, PlaceOf(id) + Vector3.UnitY);
        game.Run(2.2f);
        people.DropNPCToRagdoll(person, OrderExecute.Now, default);
        // The car may be with either manager. Single finds the one that has it, and the car is
        // then passed to the other, as when it changes hands in play.
        IVehicleManager[] owners = [game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>()];
        var owner = owners.Single(one => one.IsContainsParentId(car));
        var status = owner.RemoveVehicleControl(car)!;
        // Moves the car 15 metres while nobody controls it, so flames left at the old place would
        // fail the check for 2 metres below.
        status.LastWorldPosition += new Vector3(0, 0, 15);
        owners.Single(one => one != owner).AddVehicleControl(status);
        game.Run(0.7f);
        Show("flames");
        var flames = game.World.Scenes.FindAll<BaseVFXRendererController>().Where(static one => one.Object.IsActive && one.Object.Name.StartsWith("Effect burning", StringComparison.Ordinal)).ToArray();
        foreach (var id in new[] { person, car }) Assert.Contains(flames, flame => Vector3.Distance(flame.Transform.Position, PlaceOf(id)) < 2);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_petrol_bomb_burns_where_it_lands()
    {
        var (near, far) = (Person(0, 12), Person(8, 12));
        Take("Weapon/Grenade/Molotov", 3);
        // Aims at the ground beneath the person instead of at his body, so the bottle bursts at
        // his feet.
        Aim(PlaceOf(near) with { Y = Field.Y });
        Show("Molotov");
        game.Hold(Keys.MouseLeft);
        game.Until(() => game.World.Scenes.FindAll<Projectile>().Count > 0, within: 3, "Throwing");
        game.LetGo(Keys.MouseLeft);
        for (var i = 0; i < 3; i++)
        {
            game.Run(0.12f);
            Show("Molotov");
        }
        game.Until(() => game.World.Scenes.FindAll<Projectile>().Count == 0, within: 3, "Landing");
        for (var i = 0; i < 4; i++)
        {
            // The waits add up to 0.1 + 3 × 0.9 = 2.8, which gives the fire time to hurt whoever
            // stands in it.
            game.Run(i == 0 ? 0.1f : 0.9f);
            Show("Molotov burns");
        }
        Assert.Equal((true, false), (IsBurnt(near), IsBurnt(far)));
        Assert.Empty(game.Problems);

        // Somebody the manager no longer has counts as burnt, otherwise lost health decides.
        // Asking removes the person, so a second question about the same id would return true.
        bool IsBurnt(int id) => !people.TryRemoveNPCControl(id, out var status, out _) || status.CurrentHP < status.NPCInfo.MaxHealth;
    }

    [Fact]
    public void The_balloon_gun_hangs_a_car_from_the_sky()
    {
        var car = Car(2, 14);
        game.Ask<ISmartCarManager>().SetCarBehaviour(car, CarBehaviourType.QuestCar); // It waits.
        Take("Weapon/Pistol/AerostatGun", 5);
        AimAt(car, () => PlaceOf(car) + Vector3.UnitY * 0.6f);
        Show("balloon gun");
        var loaded = Rounds();
        game.Hold(Keys.MouseLeft);
        game.Until(() => Rounds() < loaded, within: 2, "Firing");
        game.LetGo(Keys.MouseLeft);
        game.Run(0.1f);
        Show("balloon flies");
        game.Run(1.5f);
        Show("balloon fills");
        // Height proves that the balloon holds: the car must climb above 5 by itself, with no key
        // down.
        game.Until(() => PlaceOf(car).Y > 5, within: 20, "Rising");
        Aim(PlaceOf(car));
        Show("balloon lifts");
        Assert.Empty(game.Problems);
    }

    /// <summary>The player looks past the car's roof, and the camera may even stand inside the car.</summary>
    [Theory]
    [InlineData(1.6f, 60), InlineData(2.2f, -60), InlineData(3.5f, -30)]
    public void The_balloon_gun_finds_the_car_beside_him(float far, float angle)
    {
        // A point at the given distance and angle from him: 2.2 metres at -60 degrees is about
        // (-1.9, 0, 1.1).
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, angle, 0)) * far;
        Take("Weapon/Pistol/AerostatGun", 5);
        // Turned 90 degrees further than the direction to it, so the car shows him its side.
        var car = game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], Field + way + Vector3.UnitY * 0.2f, Maths.Euler(0, 90 + angle, 0), -1);
        game.Ask<ISmartCarManager>().SetCarBehaviour(car, CarBehaviourType.QuestCar); // It waits.
        game.Run(0.6f);
        // There is no aiming before this click, so the gun itself has to find the car beside him.
        game.Tap(Keys.MouseLeft);
        game.Until(() => PlaceOf(car).Y > Field.Y + 2, within: 12, "Rising");
    }

    /// <summary>The dart bursts so gently that it knocks down neither its target nor a player right beside it.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(12)]
    public void The_balloon_gun_carries_people_off(float distance)
    {
        var person = Person(0, distance);
        people.SetNPCBehaviour(person, NPCBehaviourType.QuestActor1); // He waits.
        Take("Weapon/Pistol/AerostatGun", 5);
        AimAt(person, () => PlaceOf(person));
        // A dart that passes beside an elbow flies on.
        for (var frame = 0; frame < 30; frame++)
        {
            // Follows the person for 30 frames, because he may still sway and a narrow miss would
            // carry the dart past him.
            LeadTo(PlaceOf(person), 8);
            game.Frame();
        }
        // Stops the view before the click, as the axes still hold the last correction.
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
        game.Tap(Keys.MouseLeft);
        game.Run(1);
        Show("balloon lifts somebody");
        // He must still be the ordinary actor on his feet, also when the dart bursts 3 metres
        // away.
        Assert.IsAssignableFrom<IDefaultPlayerActor>(actors.GetCurrentActor());
        game.Until(() => PlaceOf(person).Y > Field.Y + 3, within: 12, "Rising");
        Assert.Empty(game.Problems);
    }

    /// <summary>It hangs where he looks.</summary>
    [Fact]
    public void Telekinesis_lifts_a_car_off_the_ground()
    {
        Equip("Telekinesis", 0);
        var car = Car(0, 6);
        game.Ask<ISmartCarManager>().SetCarBehaviour(car, CarBehaviourType.QuestCar); // It waits.
        AimAt(car, () => PlaceOf(car) + Vector3.UnitY * 0.6f);
        Tap(InputType.Ability1);
        // The car is already held here, so turning the view to a point 3.5 metres up lifts it
        // along.
        Aim(Field + new Vector3(0, 3.5f, 6));
        game.Run(1);
        Show("lifted");
        Assert.InRange(PlaceOf(car).Y, Field.Y + 1.5f, Field.Y + 5);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_kinetic_gun_lifts_a_car_and_hurls_it()
    {
        var car = Car(2, 14);
        game.Ask<ISmartCarManager>().SetCarBehaviour(car, CarBehaviourType.QuestCar); // It waits.
        Take("Weapon/Heavy/Gravigun", 120);
        // One aiming may not settle on the car, so it is repeated until the crosshair reports the
        // car's id, at most 20 times.
        for (var tries = 0; tries < 20 && camera.GetCameraFocus(-1).HittedId != car; tries++) Aim(PlaceOf(car) + Vector3.UnitY * 0.6f);

        // A click before it is loaded catches nothing, because nobody would let go of it.
        var (ground, glove) = (PlaceOf(car).Y, inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.GetName() == "Weapon/Heavy/Gravigun"));
        inventory.ReplaceWeapon(0);
        // The clip is emptied while another weapon is in hand, so taking the kinetic gun up again
        // starts with loading.
        game.Ask<IStorageManager>().SetItemCount(game.Ask<IStorageManager>().GetAmmoTypeCartridge("Weapon/Heavy/Gravigun"), 0, false);
        inventory.ReplaceWeapon(glove);
        game.Tap(Keys.MouseLeft);
        game.Until(() => inventory.GetLoadedAmmo() > 0, within: 8, "Loading");
        game.Run(0.5f);
        // The early click must have had no effect even after loading: the car may have shifted by
        // 0.2 at most.
        Assert.InRange(PlaceOf(car).Y, ground - 0.2f, ground + 0.2f);

        game.Hold(Keys.MouseLeft);
        game.Run(1);
        Assert.True(PlaceOf(car).Y > 0.5f, $"{camera.GetCameraFocus(-1).HittedId} {car} {PlaceOf(car)} {At} {inventory.GetLoadedAmmo()} {inventory.GetTotalAmmo()} {actors.CurrentActorCanShoot()} {string.Join('/', game.Problems)}");
        Show("drawn");
        Aim(At + new Vector3(0, 6, 12));
        game.Run(1);
        Show("held");
        Assert.InRange(PlaceOf(car).Y, 2, 9);
        // Letting go hurls what is held, so the car must come down at least 25 metres from him,
        // though it was held much nearer.
        game.LetGo(Keys.MouseLeft);
        game.Run(0.4f);
        Show("hurled");
        game.Run(4);
        Assert.InRange(Vector3.Distance(PlaceOf(car), At), 25, 300);
        Assert.Empty(game.Problems);
    }

    /// <param name="turn">Degrees to the right.</param>
    /// <param name="perSecond">Degrees as well.</param>
    [Theory]
    [InlineData(90, 60, true)]
    [InlineData(180, 500, false)]
    public void Whoever_turns_too_fast_loses_what_the_kinetic_gun_holds(float turn, float perSecond, bool holds)
    {
        // Keeps his health fixed, so only the speed of the turn decides the outcome.
        player.FreezeHp(true);
        var held = Person(0, 9);
        Take("Weapon/Heavy/Gravigun", 60);
        AimAt(held, () => PlaceOf(held));
        game.Hold(Keys.MouseLeft);
        game.Run(0.4f);
        // Lifts the person clear of the ground before the turn, so that he hangs freely at the
        // point where things are held.
        Aim(At + new Vector3(0, 5, 10));
        game.Run(0.6f);
        Show("held");
        Assert.InRange(Off(), 0, 2);
        var hands = new Hands(game);
        // Spreads the turn over frames, the last one taking only the rest. 90 degrees at 60 a
        // second last 1.5 seconds, 180 at 500 only 0.36.
        for (var left = turn; left > 0; left -= perSecond * Clock.Step)
        {
            hands.Swing(MathF.Min(left, perSecond * Clock.Step));
            game.Frame();
        }
        game.Run(1);
        Show("turned");
        // Still within 2 metres of the holding point means held; the slow turn must keep him and
        // the fast one must lose him.
        Assert.Equal(holds, Off() < 2);
        Assert.Empty(game.Problems);

        // Metres from the place before the eye at which things are held.
        float Off() => Vector3.Distance(PlaceOf(held), camera.GetGameCameraPosition() + camera.GetGameCameraForward() * 10);
    }

    /// <summary>
    /// Clip and reserve together, so a reload leaves the sum alone and only firing lowers it.
    /// </summary>
    private int Rounds() => inventory.GetLoadedAmmo() + inventory.GetTotalAmmo();

    /// <summary>
    /// Ownership and rounds come before equipping, because the weapon loads from that reserve.
    /// Rounds is the whole reserve at the start, part of which then moves into the clip.
    /// </summary>
    private void Take(string weapon, int rounds)
    {
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        var gun = game.Ask<IDatabaseManager>().GetInfo<RangeWeaponInfo>(weapon);
        storage.SetItemCount(weapon, 1, false);
        storage.SetItemCount(gun.AmmoType, rounds, false);
        slots.EquipItem(weapon);
        game.Run(0.2f);
        // A weapon that is already loading or full cannot be reloaded, so this is asked first; the
        // wait below covers each of these cases.
        if (inventory.CanReload()) inventory.StartReloading();
        game.Until(() => !inventory.WeaponIsReloading() && inventory.GetLoadedAmmo() > 0, within: 8, "Loading");
        game.Run(1);
    }
}
