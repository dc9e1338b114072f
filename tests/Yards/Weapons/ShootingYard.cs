using Ostrel.Zelkor.Tests;
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>A range with targets at 10, 30 and 60 m and all guns to play with. The line above counts hits and damage.</summary>
[Yard("Shooting")]
public sealed class ShootingYard : Yard
{
    private static readonly string[] guns = [.. WeaponRecords.Weapons.GetEntities().OfType<RangeWeaponInfo>()
        .Where(gun => gun.WeaponType == WeaponType.Range && gun.ShopCategory != ShopCategory.VehicleWeapon).Select(gun => gun.GetName())];

    private DatabaseManager records = null!;
    private Targets targets = null!;
    private PlayerManager player = null!;
    private PlayerWeaponManager weapons = null!;
    private InventoryManager inventory = null!;
    private IStorageManager storage = null!;
    private ISlotsManager slots = null!;
    private IInputManager inputs = null!;
    private ICameraManager camera = null!;
    private DefaultView onFoot = null!;
    private CommonGameView hud = null!;
    private Text score = null!;
    /// <summary>
    /// The sounds that go on until stopped, by the number Hear gave them, and the ids of targets
    /// that pass for enemies fighting the player.
    /// </summary>
    private readonly HashSet<int> lasting = [], attackers = [];
    private int shots, sounds, blasts, headshots;

    public static TheoryData<string> Guns => [.. guns];

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene, 0x8FA06A);
        scene.AddBeans("World", new PoolManager(), new RuntimeGeneratorID { Id = 1000 }, new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory(), new VFXManager { effects = Effects.All() });
        // Play hands out a number for each sound and Stop gets that number back, which is how a
        // lasting sound leaves the set.
        StandIn.Of<ISoundManager>(("Play", Hear), ("Stop", call => lasting.Remove((int)call[0]!)));
        // The ids of the NPC manager are those of the targets here, so an id leads straight to the
        // target's Transform.
        StandIn.Of<INPCManager>(("GetPresenters", Stand), ("IsContainsParentId", IsAttacker), ("IsFightingPlayer", IsAttacker), ("GetTargetTransform", call => targets[(int)call[0]!].Transform));
        StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", call => call[0] is GameStatisticsType.Headshot ? ++headshots : null));
        StandIn.Of<IExplosionManager>(("InitExplosion", call => blasts++));
        records = Databases.Filled;
        var belongings = scene.AddBeans("Belongings", records, new SlotsManager(), new StorageManager(), new StatsManager(), new InventoryManager
        {
            defaultWeapons = ["Weapon/Melee/Fist"], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new(), usableGlider = new(),
        });
        (storage, slots, inventory) = (belongings.Need<StorageManager>(), belongings.Need<SlotsManager>(), belongings.Need<InventoryManager>());
        inputs = scene.AddBeans("Input", new InputManager(), Controls.Hands).Need<InputManager>();
        scene.AddBeans("Screen", o =>
        {
            var canvas = o.Add(new Canvas());
            o.Add(new PanelManager());
            canvas.Add(FootPanel.Make(out onFoot));
            canvas.Add(HudScreen.Make(onFoot.Reload));
            canvas.Add(Layers(Text("", Letters.Heading, Colours.Cream).Out(out score).At(0.5f, 0.08f)));
            hud = o.Find<CommonGameView>(inactive: true)!;
            // Views start closed; hud and onFoot are opened in Play.
            foreach (var view in o.FindAll<BaseView>(inactive: true)) view.Object.IsActive = false;
        });
        scene.AddBeans("Controllers", new CommonGameUIController { type = "Currency/Money" }, new DefaultUIController { interactButtonSprites = VehiclePanels.InteractSigns });
        camera = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        scene.AddBeans("Actors", ActorRig.Add);
        weapons = scene.AddBeans("Weapons", GunRig.Make()).Need<PlayerWeaponManager>();
        targets = scene.AddBeans("Targets", new Targets()).Need<Targets>();
    }

    [Theory]
    [InlineData(10)]
    [InlineData(30)]
    [InlineData(60)]
    public void A_rested_gun_hits_what_the_crosshair_shows(float distance)
    {
        var target = targets.Place(new(1.5f, 0, distance));
        Take("Weapon/Pistol/P20", 200);
        AimAt(new(1.5f, 1.1f, distance));
        // Each shot is followed by 0.8 s of rest, and the hits are checked after each one, so a
        // single miss fails at once.
        for (var shot = 1; shot <= 5; shot++)
        {
            Pull(0.06f);
            Run(0.8f);
            Assert.Equal(shot, targets[target].Hits);
        }
        // At 1.1 m the shots go to the body, at 1.62 m to the head.
        AimAt(new(1.5f, 1.62f, distance));
        Pull(0.06f);
        Assert.Equal(1, targets[target].HeadHits);
    }

    [Theory]
    [InlineData(-0.6f, 0.8f)]
    [InlineData(0.5f, 0.8f)]
    [InlineData(0, 1.5f)]
    public void Who_attacks_at_arms_length_is_shot_though_the_crosshair_lies_beyond_him(float x, float z)
    {
        var (attacker, far) = (targets.Place(new(x, 0, z)), targets.Place(new(1.5f, 0, 10)));
        Take("Weapon/Pistol/P20", 50);
        AimAt(new(1.5f, 1.1f, 10));
        // Made an attacker only once the crosshair rests on the far target, so the aim is the same
        // as without him.
        attackers.Add(attacker);
        // The crosshair first shows who will be hit.
        Run(0.2f);
        Pull(0.06f);
        Assert.Equal((1, 0), (targets[attacker].Hits, targets[far].Hits));
        // Unless he means another of them.
        attackers.Add(far);
        Run(0.8f);
        Pull(0.06f);
        Assert.Equal(1, targets[far].Hits);
    }

    [Theory]
    [InlineData("Weapon/Pistol/P20")]
    [InlineData("Weapon/Shotgun/Be4")]
    [InlineData("Weapon/SMG/AS2")]
    [InlineData("Weapon/Rifle/AssaultGun")]
    [InlineData("Weapon/Heavy/Minigun")]
    [InlineData("Weapon/Heavy/HeavyLaser")]
    public void Shoots_and_hurts_as_its_record_says(string name)
    {
        foreach (var distance in (float[])[5, 60])
        {
            Take(name, 500);
            var gun = (IRangeWeapon)inventory.GetCurrentWeapon()!;
            var target = targets.Place(new(0, 0, distance), large: true);
            AimAt(new(0, 1.1f, distance));
            Press(InputType.Shoot, 1);
            // Waits out the gun's start delay and a little more, so that the count below covers
            // steady fire only.
            Run(gun.StartDelay + 0.04f);
            shots = 0;
            Run(0.98f);
            // A gun cannot fire more than its clip within the second. At 10 shots a second and a
            // clip of 30, 9 to 11 pass; a clip of 2 lowers the expected number to 2.
            var fired = Math.Min(gun.FireRate, gun.CartridgeClipSize);
            Assert.InRange(shots, fired - 1.01f, fired + 1.01f);
            Press(InputType.Shoot, 0);
            Run(0.1f);

            // Criticals do twice the damage.
            var damage = ShotUtils.CalculateDamage(gun, null, targets[target].LastDistance(player), 0);
            // One matching hit is enough. For a damage of 20 that is 18.8 to 21.2, or 37.6 to 42.4
            // for a critical.
            Assert.Contains(targets[target].Damages, one => MathF.Abs(one - damage) < damage * 0.06f || MathF.Abs(one - 2 * damage) < damage * 0.12f);
            targets.Remove(target);
        }
    }

    /// <summary>However many pellets it has. A stream is no shot.</summary>
    [Theory, MemberData(nameof(Guns)), InlineData("Weapon/Heavy/FlameThrower")]
    public void A_shot_at_a_head_is_one_headshot(string name)
    {
        targets.Place(new(0, 0, 3));
        Take(name, 90);
        AimAt(new(0, 1.62f, 3));
        shots = 0;
        Press(InputType.Shoot, 1);
        RunUntil(() => shots > 0, within: 3);
        Press(InputType.Shoot, 0);
        // Compared with the shots fired, not with 1, because a fast gun may fire again before the
        // trigger is let go.
        Assert.Equal(name.EndsWith("Thrower") ? 0 : shots, headshots);
    }

    [Fact]
    public void Special_bullets_jump_on_bounce_and_explode()
    {
        var gun = records.GetInfo<RangeWeaponInfo>("Weapon/Pistol/Blaster");
        (gun.startScatter, gun.scatterRecoveryTime, gun.chainShotCount, gun.chainShotRange, gun.explosiveBulletChance) = (0, 0, 2, 4, 100);
        // The first three stand 3 m apart, so the bullet gets from one to the next. The last is 6
        // m behind the first, out of reach of a jump.
        int[] row = [targets.Place(new(0, 0, 20)), targets.Place(new(3, 0, 20)), targets.Place(new(6, 0, 20)), targets.Place(new(0, 0, 26))];
        Take(gun.GetName(), 50);
        AimAt(new(0, 1.1f, 20));
        Pull(0.06f);
        Assert.Equal([1, 1, 1, 0], row.Select(id => targets[id].Hits));
        // One blast for each of the three hit.
        Assert.Equal(3, blasts);

        // Off a wall that stands askew, to somebody round the corner.
        foreach (var id in row) targets.Remove(id);
        (gun.chainShotCount, gun.ricochetCount, gun.explosiveBulletChance) = (0, 1, 0);
        // Turned by 45 degrees, the wall sends a bullet flying along +Z off along -X, towards the
        // target at x = -10. That one is turned by 90 degrees to face it.
        Scene.Add("Wall", o => o.At(0, 1, 20).Turned(0, 45, 0).Add(new BoxCollider { Size = new(6, 6, 0.1f) }));
        var hidden = targets.Place(new(-10, 0, 20), large: true);
        targets[hidden].Transform.Rotation = Maths.Euler(0, 90, 0);
        inventory.SwitchWeapon(true);
        inventory.SwitchWeapon(false);
        Run(0.5f);
        AimAt(new(0, 1.1f, 20));
        Pull(0.06f);
        // Still 3 blasts: with the chance at 0 the bounced bullet adds none.
        Assert.Equal((1, 3), (targets[hidden].Hits, blasts));
    }

    [Theory, MemberData(nameof(Guns))]
    public void Emptied_in_a_hurry_nothing_goes_on_and_no_round_is_lost(string name)
    {
        Take(name, 90);
        var ammo = ((RangeWeaponInfo)inventory.GetCurrentWeaponInfo()!).AmmoType;
        var all = Rounds();
        shots = 0;
        AimAt(new(0, 2, 50));
        Press(InputType.Shoot, 1);
        Press(InputType.VerticalMove, 1);
        Press(InputType.Sprint, 1);
        Run(1.2f);
        Press(InputType.Jump, 1);
        Run(0.5f);
        Press(InputType.Jump, 0);
        // Dropped from 6 m with the trigger still held, so that firing is also tried in a fall.
        player.TeleportPlayer(new(0, 6, 0), Quaternion.Identity);
        Run(1.5f);
        // The weapon is changed without letting go of the trigger; the old one must fall silent
        // all the same.
        inventory.SwitchWeapon(true);
        Silent();
        inventory.SwitchWeapon(false);
        Run(0.4f);
        // A new pull of the trigger, so that the gun is firing again when the player dies.
        Press(InputType.Shoot, 0);
        Press(InputType.Shoot, 1);
        Run(1);
        player.CallDie();
        Run(0.1f);
        Silent();
        Assert.True(shots > 0);
        // Each shot must cost exactly one round: with 90 at the start and 7 shots, 83 are left.
        Assert.Equal(all, Rounds() + shots);

        // Rounds in reserve and in the clip together, so that reloading does not change the sum.
        int Rounds() => storage.GetItemCount(ammo) + storage.GetItemCount(storage.GetAmmoTypeCartridge(name));

        void Silent()
        {
            // A shot under way may still end in the first 0.1 s; in the next 0.3 s there must be
            // no more.
            Run(0.1f);
            var before = shots;
            Run(0.3f);
            Assert.Equal(before, shots);
            Assert.Empty(lasting);
            // Barrels take a moment to come to rest.
            if (!player.IsAlive()) Run(1);
            Assert.DoesNotContain(World.Scenes.FindAll<SoundSource>(), source => source.IsPlaying);
        }
    }

    protected override void Play()
    {
        // The first call finds no targets and sets everything out; later ones only write the
        // score.
        if (targets.Count > 0)
        {
            score.Value = string.Join("    ", Enumerable.Range(0, targets.Count).Select(i => targets.At(i)).Select(target => $"{target.Transform.Position.Z:0} m: {target.Hits} hits, {target.Damages.Sum():0}"));
            return;
        }
        hud.Open();
        onFoot.Open();
        foreach (var (x, z) in ((float, float)[])[(-3, 10), (0.5f, 30), (4, 60)]) targets.Place(new(x, 0, z));
        foreach (var gun in guns) Own(gun, 999);
    }

    private object? Stand(object?[] call)
    {
        var all = (Dictionary<int, IBaseNPCPresenter>)call[0]!;
        foreach (var id in attackers) all[id] = StandIn.Of<IBaseNPCPresenter>(("GetTransform", _ => targets[id].Transform));
        return null;
    }

    private object IsAttacker(object?[] call) => attackers.Contains((int)call[0]!);

    private void Own(string name, int rounds)
    {
        storage.SetItemCount(name, 1, false);
        // The number is set, not added, so guns that share a kind of ammunition end up with the
        // same 999 rounds and not with more.
        storage.SetItemCount(((RangeWeaponInfo)WeaponRecords.Weapons.GetEntities().First(gun => gun.GetName() == name)).AmmoType, rounds, false);
        if (!slots.IsItemEquipped(name)) slots.EquipItem(name);
    }

    /// <summary>
    /// Leaves the gun in hand, loaded and at rest. Shots are counted from here on, because Count is
    /// subscribed here; the last second lets the scatter and the hands settle.
    /// </summary>
    private void Take(string name, int rounds)
    {
        Own(name, rounds);
        weapons.AddListener<PlayerShotEvent>(Count, EventContextType.Scene);
        Run(0.1f);
        inventory.StartReloading();
        RunUntil(() => !inventory.WeaponIsReloading(), within: 6);
        Run(1);
    }

    private void Count(PlayerShotEventParametrs shot) => shots++;

    /// <summary>Beams follow their muzzle and sound until they are stopped.</summary>
    private object Hear(object?[] call)
    {
        // Raised first, so numbers begin at 1. Only a call with exactly three arguments, the
        // second a Transform, and a name containing "Automatic" counts as lasting.
        sounds++;
        if (call is [string, Transform, _] && ((string)call[0]!).Contains("Automatic")) lasting.Add(sounds);
        return sounds;
    }

    private void Press(InputType key, float value) => inputs.RaiseInputEvent(key, value);

    /// <summary>
    /// The short run afterwards lets the release take effect before the test reads its results.
    /// </summary>
    private void Pull(float seconds)
    {
        Press(InputType.Shoot, 1);
        Run(seconds);
        Press(InputType.Shoot, 0);
        Run(0.04f);
    }

    /// <summary>Moves the mouse until the crosshair is on a point.</summary>
    private void AimAt(Vector3 point)
    {
        // Aims anew in every step, because turning also moves the point the ray starts from.
        for (var i = 0; i < 60; i++)
        {
            var (from, direction) = camera.GetShootRay();
            var (now, wanted) = (Maths.ToEuler(Maths.LookRotation(direction)), Maths.ToEuler(Maths.LookRotation(point - from)));
            // The angle left, divided by the most one step can turn: at 200 degrees a second and
            // steps of 0.02 s, 2 degrees give 0.5. DeltaAngle takes the short way round, so from
            // 350 to 10 is 20.
            Press(InputType.Horizontal, -Maths.DeltaAngle(now.Y, wanted.Y) / (Controls.FastestTurn * Clock.Step));
            Press(InputType.Vertical, Maths.DeltaAngle(now.X, wanted.X) / (Controls.FastestTurn * Clock.Step));
            Run(Clock.Step);
        }
        // Without this the last turn would go on after the aim is found.
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
    }
}
