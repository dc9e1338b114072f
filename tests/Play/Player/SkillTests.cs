/*
 * Checks that each skill changes the game by as much as its page promises. Body, Bags, Guns and
 * Played describe effects, each a stat, a way to measure it and a way to count the change. The
 * test measures all of them once, then learns one step of each skill per level through the real
 * page and compares the new values with the numbers read there. Deviations are gathered in faults
 * and reported together at the end. Finally, stats that clothes raise must either have such an
 * effect or be proved by Gear. Measuring plays the game, so the effects run one after another and
 * have to leave the player fit for the next.
 */
using System.Globalization;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Whoever learns or wears something gets what its page says.</summary>
public sealed class SkillTests(ITestOutputHelper output) : PowerPlay
{
    /// <summary>
    /// Steps learnt of each skill. Played effects are measured again only at the last one.
    /// </summary>
    private const int Levels = 5;

    private static readonly Vector3 sea = new(290, -2, 1000), runway = new(-560, 0.2f, -1214);

    /// <summary>Weak engines gain more from a heavy foot than strong ones.</summary>
    private static readonly string[] cars = ["Car/Taxi", "Car/SportCar2", "Moto/Sport"];

    private readonly List<string> faults = [];

    /// <summary>How a page counts what changes: from the value before the first step and the present one.</summary>
    private delegate float Count(float before, float now);

    /// <summary>
    /// From 100 to 115 gives 0.15, which is how a page's 15% is read.
    /// </summary>
    private static float Share(float before, float now) => now / before - 1;
    private static float More(float before, float now) => now - before;
    /// <summary>
    /// For shares of harm: from 1 down to 0.9 gives 0.1 of defence.
    /// </summary>
    private static float Less(float before, float now) => before - now;

    /// <summary>At least one more, even if that is a larger share.</summary>
    private static float Cartridges(float before, float now) => now > before ? Share(before, now) : float.NegativeInfinity;

    /// <summary>
    /// For pages that state the value itself, such as a rate per second; the value before is
    /// ignored.
    /// </summary>
    private static float Itself(float before, float now) => now;

    /// <summary>One effect of a skill. Some effects take a while to play, so they are measured only before the first step and after the last.</summary>
    /// <param name="Off">How far the count may be from what the page says, because both are rounded.</param>
    private sealed record Effect(string Skill, Count Count, Func<float> Measure, float Off = 0.006f, bool IsPlayed = false);

    [Fact]
    public void Every_skill_and_all_that_clothes_raise_keeps_its_word()
    {
        game.Desert();
        var traffic = game.Ask<ITrafficManager>();
        // Keeps traffic away while he drives and fights.
        traffic.AreStreetsClosed = true;
        ((Behaviour)traffic).IsEnabled = true; // What he leaves becomes its own.
        var wallet = game.Ask<IStorageManager>();
        Effect[] effects = [.. Body(), .. Bags(), .. Guns(), .. Played()];
        // Taken before any skill is learnt, since each later count refers to this first value and
        // not to the step before. last starts as a copy and moves on with each level.
        float[] before = [.. effects.Select(static effect => effect.Measure())], last = [.. before];
        HashSet<string> skills = [];
        for (var level = 1; level <= Levels; level++)
        {
            // Filled up again at each level, so that a lack of points cannot hold back a step.
            wallet.SkillPoints = 10_000;
            var said = LearnOneStepOfEach();
            skills.UnionWith(said.Keys);
            // Starts with all skills of the page; whatever changes a measured value is taken out.
            // What remains has been paid for without effect.
            var idle = said.Keys.ToHashSet();
            for (var i = 0; i < effects.Length; i++)
            {
                var effect = effects[i];
                // NaN marks a played effect that is not measured at this level.
                var now = effect.IsPlayed && level < Levels ? float.NaN : effect.Measure();
                // NaN is unequal to everything, itself included, so a skill with a played effect
                // is taken out at every level. Such skills are judged only by the comparison at
                // the last level.
                if (now != last[i]) idle.Remove(effect.Skill);
                last[i] = now;
                if (float.IsNaN(now)) continue;
                var count = effect.Count(before[i], now);
                if (effect.IsPlayed) output.WriteLine($"{effect.Skill}: {before[i]:0.###} > {now:0.###}, said {said[effect.Skill]:0.###}");
                // Looking up a stat that the page did not show throws, so each effect needs a
                // skill on the page. A page that says 0.15 accepts a count of 0.155, but not 0.16.
                if (MathF.Abs(count - said[effect.Skill]) > effect.Off)
                    faults.Add($"{effect.Skill}, step {level}: the page says {said[effect.Skill]:0.###}, and it is {count:0.###} ({before[i]:0.###} > {now:0.###})");
            }
            faults.AddRange(idle.Select(skill => $"{skill}, step {level}, changes nothing"));
        }
        // Guards against a page that shows few or no skills, where the loops above would find
        // little to complain of.
        Assert.True(skills.Count > 50);
        var known = effects.Select(static effect => effect.Skill).ToHashSet();
        var worn = game.Ask<IDatabaseManager>().GetAllInfoByType<ClothesInfo>().SelectMany(static info => info.StatsUpgrade).Select(static raise => raise.StatName).ToHashSet();
        // Except asks Gear for its stats only here, after all levels are done. What neither an
        // effect nor Gear accounts for is reported.
        faults.AddRange(worn.Except(known).Except(Gear()).Select(static stat => $"Clothes raise {stat}, which has no measure"));
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Empty(game.Problems);
    }

    /// <summary>What the page says of each skill after the step.</summary>
    private Dictionary<string, float> LearnOneStepOfEach()
    {
        Dictionary<string, float> said = [];
        game.Tap(Keys.K);
        var page = game.World.Scenes.FindAll<SkillView>().First(static view => view.IsActive());
        foreach (var kind in page.skillTypeButtons)
        {
            kind.button.Click();
            // The tiles are copied into an array first, because clicking and learning may change
            // the page while the loop runs.
            foreach (var tile in page.Object.FindAll<SkillViewButton>().ToArray())
            {
                ((IPointerClick)tile).OnPointerClick(null!);
                game.Frame();
                var panel = page.skillInfoPanel;
                // Read before the upgrade below: it is the text for the step about to be learnt,
                // which is what the measures will then show.
                var next = panel.nextText.Value;
                // Cuts after the last digit and so drops a unit or percent sign: "15%" is cut to
                // "15" and read as 15, and the next line makes it 0.15.
                var number = float.Parse(next.AsSpan(0, next.AsSpan().LastIndexOfAnyInRange('0', '9') + 1), CultureInfo.InvariantCulture);
                // A skill that turns up twice fails here, since its name can be added only once.
                Assert.True(said.TryAdd(panel.CurInfo!.Name, next.EndsWith('%') ? number / 100 : number));
                page.OnSkillUpgrade();
            }
        }
        game.Tap(Keys.K);
        return said;
    }

    private IEnumerable<Effect> Body()
    {
        // The page rounds to whole points, so the count may be half a point off.
        yield return new(StatTypes.MaxHP, More, player.GetPlayerMaxHP, 0.51f);
        yield return new(StatTypes.MaxStamina, More, player.GetPlayerMaxStamina, 0.51f);
        yield return new(StatTypes.ArmorPower, Less, () =>
        {
            // Armour is put on afresh before each blow, because Feel strips it off afterwards. The
            // other measures here are therefore taken without armour.
            player.AddArmor(50);
            return Hurt(DamageType.Simple);
        });
        yield return new(StatTypes.MeleeDefence, Less, () => Hurt(DamageType.Blunt));
        yield return new(StatTypes.BulletsDefence, Less, () => Hurt(DamageType.Bullet));
        yield return new(StatTypes.ImpactDefence, Less, () => Hurt(DamageType.Collision));
        yield return new(StatTypes.FallDefence, Less, () => Hurt(DamageType.Fall));
        yield return new(StatTypes.SwimmingStaminaCost, Share, () => Cost(StaminaActionType.FastSwimming));
        yield return new(StatTypes.EyeLaserStamina, Share, () => Cost(StaminaActionType.EyeLaser));

        float Cost(StaminaActionType action)
        {
            player.AddStamina(500);
            var stamina = player.GetPlayerStamina();
            // Twenty actions in a row add up to a cost large enough to compare. No frame is played
            // in between, so nothing grows back.
            for (var i = 0; i < 20; i++) player.ConfirmStaminaAction(action);
            return stamina - player.GetPlayerStamina();
        }
    }

    /// <summary>The share of the harm that he feels. Afterwards he is well again, and his armour is gone.</summary>
    private float Hurt(DamageType type) => Feel(harm => ((PlayerManager)player).HitByVoidZone(player.GetPlayerID(), -1, harm, type, At));

    /// <summary>
    /// Deals 10 points and returns the share that was felt: 9 points lost give 0.9. Healing first
    /// keeps the blow from meeting a weakened player, and healing and stripping armour afterwards
    /// leave the next measure the same start.
    /// </summary>
    private float Feel(Action<float> hurt)
    {
        const float Harm = 10;
        player.HealPlayer(500);
        var health = player.GetPlayerHP();
        hurt(Harm);
        var felt = (health - player.GetPlayerHP()) / Harm;
        player.HealPlayer(500);
        player.AddArmor(-100);
        return felt;
    }

    private IEnumerable<Effect> Bags()
    {
        // The allowance is 0: the count of kits has to match exactly.
        yield return new(StatTypes.MaxMedKits, More, () => InShop(UsableType.SmallMedkit).MaxCount, 0);
        yield return new(StatTypes.MaxArmorKits, More, () => InShop(UsableType.Armor).MaxCount, 0);
    }

    private ShopItemInfoView InShop(string item)
    {
        // Closed before each question, or the shop would answer with what it worked out before the
        // last step.
        var shop = game.Ask<IShopUIController>();
        ((IUIController)shop).OnClose(); // forgets how it was before
        return shop.GetEquipedItems(item).First(ware => ware.Name == item);
    }

    /// <summary>What a gun gets counts only if the shop sells the gun.</summary>
    private IEnumerable<Effect> Guns()
    {
        var calculator = new WeaponCalculator(game.Ask<IStatsManager>(), game.Ask<IWeaponModsManager>());
        // Several guns may share a stat. Each gives an effect of its own, and a change in one of
        // them is enough for the skill not to count as idle.
        foreach (var weapon in game.Ask<IDatabaseManager>().GetAllInfoByType<WeaponInfo>())
        {
            if (weapon.ShopCategory == ShopCategory.VehicleWeapon) continue;
            yield return new(weapon.DamageStat, Share, () => calculator.CalculateWeapon(weapon)!.Damage);
            // Weapons that are not sold or do not shoot are measured by their damage alone.
            if (weapon is not RangeWeaponInfo gun || weapon.ShopCategory == ShopCategory.None) continue;
            // Half a round of rounding weighs more the fewer rounds there are: with 100 the
            // allowance is 0.006 + 0.005 = 0.011.
            yield return new(gun.MaxAmmoStat, Share, () => InShop(gun.GetName()).MaxAmmo, 0.006f + 0.5f / gun.MaxAmmo);
            // A clip of 30 may be off by 0.006 + 0.5 / 30, about 0.023. A clip of 2 may be off by
            // 0.456, because one more round is already half as much again.
            yield return new(gun.CartridgeClipSizeStat, Cartridges, () => Made().CartridgeClipSize, 0.006f + (gun.CartridgeClipSize < 3 ? 0.9f : 0.5f) / gun.CartridgeClipSize);
            // The page says that the glove keeps its pace.
            if (gun is KineticWeaponInfo) continue;
            yield return new(gun.FireRateStat, Share, () => Made().FireRate);
            yield return new(gun.ReloadSpeedStat, Share, () => Made().ReloadSpeed);

            RangedResultingWeapon Made() => (RangedResultingWeapon)calculator.CalculateWeapon(gun)!;
        }
    }

    private IEnumerable<Effect> Played()
    {
        // Hurt here is the local function below with its 60 points of harm, which hides the method
        // of the class that takes a type.
        yield return new(StatTypes.HPRegen, Itself, () => Regain(() => Hurt(60), player.GetPlayerHP), 0.1f, IsPlayed: true);
        yield return new(StatTypes.StaminaRegen, Itself, () => Regain(() => player.AddStamina(-500), player.GetPlayerStamina), 0.5f, IsPlayed: true);
        // The blast throws him down, so the measure waits until he is on his feet again; the next
        // one needs him standing.
        yield return new(StatTypes.ExplosionDefence, Less, () =>
        {
            var felt = Feel(harm => ((PlayerManager)player).Explode(player.GetPlayerID(), -1, At, Vector3.UnitY, harm, DamageType.Simple, 0, ForceMode.Force));
            Until<IDefaultPlayerActor>(8, "Getting up");
            return felt;
        }, IsPlayed: true);
        yield return new(StatTypes.MeleeAttackSpeed, More, Strike, IsPlayed: true);
        yield return new(StatTypes.EyeLaserDamage, Share, Stare, 0.02f, IsPlayed: true);
        yield return new(StatTypes.SwimmingSpeed, Share, Swim, 0.02f, IsPlayed: true);
        yield return new(StatTypes.CarHealth, More, () => Drive(_ => actors.IsCurrentActorHasVehicle(out var seat) ? seat.GetVehicleMaxHP() : 0), 0.51f, IsPlayed: true);
        yield return new(StatTypes.CarSpeed, Share, () => Drive(TopSpeed, "Moto/Bicycle"), 0.03f, IsPlayed: true);
        // The time for all three vehicles together, turned into a rate so that quicker counts as
        // more. From 30 s down to 24 s gives 30 / 24 - 1 = 0.25.
        yield return new(StatTypes.CarAcceleration, Share, () => 1 / cars.Sum(car => Drive(SecondsTo100, car)), 0.05f, IsPlayed: true);

        // Goes to the manager directly and heals nothing afterwards, unlike Feel, so that there is
        // something left to regain.
        void Hurt(float harm) => ((PlayerManager)player).HitByVoidZone(player.GetPlayerID(), -1, harm, DamageType.Simple, At);

        // Waits 2.2 s after the loss before it starts to measure, then divides the gain by the
        // time that really passed, which may differ a little from 1 s.
        float Regain(Action lose, Func<float> have)
        {
            lose();
            game.Run(2.2f);
            var (had, since) = (have(), Time.Now);
            game.Run(1);
            return (have() - had) / (Time.Now - since);
        }

        // The speed is read from the animator after the blow, not timed.
        float Strike()
        {
            Press(InputType.Shoot);
            game.Run(0.3f);
            Press(InputType.Shoot, 0);
            game.Run(1.5f);
            return player.GetCurrentPlayerPresenter().GetAnimator().Get(HumanoidAnimationsContainer.FightSpeedHash);
        }

        float Stare()
        {
            Equip("EyeLaser", 0);
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            // The tank is made anew for each measure and removed at the end, so damage from one
            // does not reach the next.
            var tank = Special(0, 14, "Vehicle/Special/Tank");
            game.Run(0.5f);
            AimAt(tank, () => Field + new Vector3(0, 1.3f, 14));
            player.AddStamina(500);
            var status = game.Ask<ISpecialVehicleManager>().GetSpecialVehicleStatus(tank)!;
            var health = status.CurrentHealth;
            Press(InputType.Ability1);
            game.Run(1);
            Press(InputType.Ability1, 0);
            // Turns the health before into the health lost in one second of the beam.
            health -= status.CurrentHealth;
            ((IForcedRemove)game.Ask<ISpecialVehicleManager>()).ForcedRemoveObjectByID(tank);
            return health;
        }

        float Swim()
        {
            player.TeleportPlayer(sea, Quaternion.Identity, isForceTeleport: true);
            Until<ISwimmingPlayerActor>(8, "Swimming");
            Press(InputType.VerticalMove);
            game.Run(3);
            // Rising and sinking with the water are left out.
            var speed = (player.GetPlayerVelocity() with { Y = 0 }).Length();
            Press(InputType.VerticalMove, 0);
            return speed;
        }

        float Drive(Func<Body, float> measure, string name = "Car/Taxi")
        {
            game.Run(3); // What he has just left is nobody's for a moment.
            // Clears 400 m of runway, as the fast measures cover a long stretch and a crash would
            // spoil them.
            game.ClearGround(runway, 400);
            var car = TakeWheel($"Vehicle/{name}", runway, Maths.Euler(0, 90, 0));
            game.Run(2); // He starts the engine first.
            var measured = measure(car);
            // The car is stopped before he gets out, since the measure may have left it at full
            // speed.
            car.Velocity = default;
            game.Run(0.5f);
            game.Tap(Keys.F);
            // The next measure must find him on foot, so this waits until he has really left the
            // seat.
            game.Until(() => !player.IsPlayerCarDrive(), within: 8, "Getting out");
            return measured;
        }

        float TopSpeed(Body car)
        {
            game.Hold(Keys.W);
            // The speed after nine seconds at full throttle is taken as the top speed.
            game.Run(9);
            game.LetGo(Keys.W);
            return car.Velocity.Length();
        }

        float SecondsTo100(Body car)
        {
            var start = Time.Now;
            game.Hold(Keys.W);
            // 100 km/h is about 27.8 m/s. A vehicle that does not reach it within 15 s fails the
            // test.
            game.Until(() => car.Velocity.Length() > 100 / 3.6f, within: 15, "100 km/h");
            game.LetGo(Keys.W);
            return Time.Now - start;
        }
    }

    /// <summary>The stats that only make something possible, as far as they do: he can do it with the thing, and not without.</summary>
    private IEnumerable<string> Gear()
    {
        // The body runs when the stats are asked for, not when Gear is called. Faults found here
        // go into the same list as the others.
        Equip("Jetpack", 0);
        foreach (var (stat, thing, key, actor) in ((string, string, InputType, Type)[])
            [(StatTypes.AbilitySkateBoarding, "Clothes/SkateBoard/Default", InputType.Interact, typeof(ISkateBoardPlayerActor)),
             (StatTypes.AbilityJetpack, "Item/Parachute/Jetpack", InputType.Ability1, typeof(IFlyPlayerActor))])
        {
            // Asked first without the thing: if it works even so, the stat proves nothing and a
            // fault is noted.
            if (Can()) faults.Add($"He needs no {thing}");
            game.Ask<IStorageManager>().ChangeItemCount(thing, 1, false);
            game.Ask<ISlotsManager>().EquipItem(thing);
            // A stat that does not work with the thing on is not returned, and so it is reported
            // as having no measure.
            if (Can()) yield return stat;

            bool Can()
            {
                player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
                game.Run(1);
                Tap(key);
                game.Run(0.5f);
                // Half a second after the key, the current actor must be of the type that belongs
                // to the stat.
                var can = actor.IsInstanceOfType(actors.GetCurrentActor());
                game.Run(4); // Until then a press that came too early is remembered.
                return can;
            }
        }
    }
}
