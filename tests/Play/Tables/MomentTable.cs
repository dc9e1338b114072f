/*
 * Plays a table of rows (what the player is doing) against columns (what then happens to him) and
 * reports what differs afterwards. The test class builds one Moment for the names and hands it on
 * to the first cell that asks for a player. Moment.Play records once how Try answers on an
 * untouched player; in a cell, Run restores him, begins the row, lets the column act and waits.
 * ComeBack then brings him to his feet, and Try is compared with the record line by line. Doings
 * and Happenings are addressed by index, so their order must be the same in every Moment built
 * with the same isLiving.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// Anything can happen at any moment: what he is doing × what happens. Afterwards he stands, sees, walks, shoots, flies and drives as before, and he has
/// lost nothing. What does not touch him leaves him at what he does.
/// </summary>
[Trait("Length", "Long")]
public sealed class MomentTable
{
    [Theory, InlineData(0), InlineData(1)]
    public void Whatever_happens_he_goes_on_as_before(int part) => Play(days: 10, (part, 2), isLiving: false);

    /// <summary>With traffic, three stars and people all round him.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void Among_people_and_police_as_well(int part) => Play(days: 20, (part, 2), isLiving: true);

    /// <summary>
    /// The names come from a real Moment, because rows and columns are partly made from the game's
    /// own records and cannot be listed without a running game.
    /// </summary>
    private static void Play(int days, (int, int) part, bool isLiving)
    {
        // Building a Moment is not wasted on the names: the factory below gives this one away by
        // an atomic exchange, so that just one caller receives it, and later callers get a new
        // one.
        Moment? first = new(isLiving);
        Table.Play([.. first.Doings.Select(static one => one.Name)], [.. first.Happenings.Select(static one => one.Name)], days, part,
            () => Interlocked.Exchange(ref first, null) ?? new(isLiving), static (moment, doing, happening) => moment.Play(doing, happening));
        // Still set only if the factory was not called; otherwise whoever took the Moment owns it.
        first?.Dispose();
    }
}

/// <summary>
/// One game with one player, in which cells are played one after another. State carried between
/// cells is the record in normal and whatever the last cell left behind, which is why Run begins
/// with Restore.
/// </summary>
internal sealed class Moment : DoingPlay
{
    private const string Jetpack = "Item/Parachute/Jetpack", Pistol = "Weapon/Pistol/P20", Smg = "Weapon/SMG/Chick", Hero = "Archetype/Superhero",
        Ordered = "Vehicle/Car/Kelvo";

    /// <summary>
    /// Decides the length and order of both lists and whether harmless happenings are measured
    /// against a quiet run. It must not differ between the Moment that gave the names and the one
    /// that plays.
    /// </summary>
    private readonly bool isLiving;
    private readonly IInventoryManager inventory;
    private readonly IPoliceManager police;
    private readonly IDatabaseManager records;
    private readonly IShopUIController shop;
    private readonly Local local;
    /// <summary>
    /// What Try said before the first cell, and empty until then. Later cells compare with it, so
    /// it has to be taken while nothing has happened yet.
    /// </summary>
    private string normal = "";

    /// <summary>The numbers of the cell: the row chooses the clothes that he puts on, the column one vehicle or weapon of each kind.</summary>
    private int row, turn;

    /// <summary>
    /// The rows. A Begin may return with keys still held, so that the happening meets him in the
    /// middle of it; Run lets go of them afterwards.
    /// </summary>
    public (string Name, Action Begin)[] Doings { get; }

    /// <summary>What does not touch him is marked: it leaves him at what he does.</summary>
    public (string Name, bool IsHarmless, Action Act)[] Happenings { get; }

    public Moment(bool isLiving)
    {
        this.isLiving = isLiving;
        (inventory, police, records) = (game.Ask<IInventoryManager>(), game.Ask<IPoliceManager>(), game.Ask<IDatabaseManager>());
        (shop, local) = (GlobalContext.Instance.GetBean<IShopUIController>(), new(game));
        // A quiet city makes two runs of the same row comparable, which the check of harmless
        // happenings depends on.
        if (!isLiving)
        {
            // Compared below with the exact type, so a class derived from one of these would stay
            // enabled.
            Type[] others = [typeof(PedestrianManager), typeof(NpcGeneratorManager), typeof(StandingCarManager), typeof(FlockManager)];
            foreach (var one in game.World.Scenes.Find(SceneNames.Mission)!.FindAll<Behaviour>())
                if (others.Contains(one.GetType())) one.IsEnabled = false;
            game.Ask<ITrafficManager>().AreStreetsClosed = true;
        }
        // What has no shop category is left out here, and so are the weapons that belong to
        // vehicles, since Fire puts the gun into his own hands.
        var guns = records.GetAllInfoByType<WeaponInfo>()
            .Where(static gun => gun.ShopCategory is not (ShopCategory.VehicleWeapon or ShopCategory.None));
        var vehicles = records.GetAllInfoByType<VehicleInfo>().Where(static one => one.ShopCategory != ShopCategory.None);
        // The board is left out because Arm puts it on as part of his usual things; the happening
        // for clothes takes one of the others, by row % clothes.Length. With 10 clothes, row 23
        // puts on number 3.
        string[] clothes = [.. records.GetAllInfoByType<ClothesInfo>().Where(static one => one.ShopCategory != ShopCategory.None)
            .Select(static one => one.GetName()).Where(static one => one != Board)];
        // The lambdas read row and turn when they are called, not here, so Play must set both
        // first. Where a row is wrapped in As, a doing that does not come about fails at once
        // instead of testing a man who merely stands.
        Doings =
        [
            ("stands", () => { }),
            ("sprints", () => { game.Hold(Keys.W); game.Hold(Keys.LeftShift); game.Run(1.2f); }),
            ("jumps", () => { game.Hold(Keys.W); game.Tap(Keys.Space, 0.15f); }),
            ("has no breath left", () => { game.Hold(Keys.W); game.Hold(Keys.LeftShift); game.Run(0.7f); player.AddStamina(-500); }),
            ("strikes", () => { Draw("Weapon/Melee/Fist"); people.SetNPCBehaviour(Person(0, 1.2f), NPCBehaviourType.Frozen); game.Tap(Keys.MouseLeft); }),
            ("kicks somebody", () => { Equip(AbilityNames.KickAbility, 2); Person(0, 1.3f); game.Tap(Keys.Digit3, 0.2f); }),
            ("reloads", () => { Draw(Pistol); inventory.DecreaseAmmo(2); game.Tap(Keys.R, 0.3f); }),
            ("aims", () => { Draw(Pistol); game.Hold(Keys.MouseRight); game.Run(0.6f); }),
            ("lies", Lie),
            ("gets up", () => { Lie(); game.Until(() => player.GetCurrentPlayerPresenter().GetAnimator().IsEnabled, 8, "Getting up"); game.Run(0.2f); }),
            ("is dying", () => { player.CallDie(); game.Run(0.4f); }),
            ("has just woken up", () => { player.CallDie(); game.Until(player.IsAlive, 30, "Waking up"); }),
            ("takes a selfie", As<ISelfieStickPlayerActor>(TakeSelfie)),
            ("rides on the board", As<ISkateBoardPlayerActor>(Skate)),
            ("falls", As<IFreeFallPlayerActor>(() => GoTo(Here + new Vector3(0, 160, 0), 1.3f))),
            ("hangs from a parachute", As<IParachutePlayerActor>(Glide)),
            ("swims", As<ISwimmingPlayerActor>(() => GoTo(openSea, 2))),
            ("dives", As<ISwimmingPlayerActor>(() => { GoTo(openSea, 2); game.Hold(Keys.C); game.Run(2); })),
            ("hangs on the rope", As<IRopeFlyActor>(() => Shoot(0.8f))),
            ("climbs", As<IWallClimbPlayerActor>(Climb)),
            ("flies as a hero", As<IFlyPlayerActor>(() => { Wear(Hero); game.Run(0.5f); game.Tap(Keys.Digit1); game.Hold(Keys.Space); game.Run(1.5f); })),
            ("goes down to the metro", GoDown),
            ("reads the metro's map", () => { GoDown(); game.Until(() => Time.Scale == 0, 8, "The map"); }),
            ("robs a cash machine", As<IAtmHackingActor>(() => Use(CashMachines.Near(-200, -100)))),
            ("runs on a treadmill", As<ITreadmillActor>(() => Use(Treadmills.Near(-950, 0)))),
            ("walks to a car", As<IGoToCarPlayerActor>(() => { PutCar(Here); game.Tap(Keys.F, 0.4f); })),
            ("sits down", () => { PutCar(Here); game.Tap(Keys.F, 1.7f); }),
            ("gets out", () => { Sit(Usual); game.Tap(Keys.F, 0.4f); }),
            ("jumps out", () => { Sit(Usual); game.Hold(Keys.W); game.Run(3); game.Tap(Keys.F, 0.3f); }),
            ("sits in a burning car", () => { Sit(Usual); Hurt(((IPlayerActorWithVehicle)actors.GetCurrentActor()!).GetVehicleHP() * 0.95f); }),
            .. Enumerable.Repeat(("is dragged out", (Action)WaitForOfficers), isLiving ? 1 : 0),
            .. records.GetAllInfoByType<AbilityInfo>().Select(power => ($"uses {power.GetName()}", (Action)(() => Use(power)))),
            .. KindsOf(guns, static gun => $"fires {gun.WeaponType} {gun.WeaponSlot}", Fire),
            .. KindsOf(vehicles, static one => $"steers {one.Prototype}", Steer),
        ];
        // The flag in the middle is true for what should leave him at what he does. Such a column
        // is run a second time without the act, and any difference is a fault; with false, lost
        // things are a fault instead.
        Happenings =
        [
            .. new[] { ("map", Keys.M), ("shop", Keys.I), ("skills", Keys.K), ("menu", Keys.Escape), ("strip of weapons", Keys.Tab) }
                .Select(page => ($"opens the {page.Item1}", true, (Action)(() => Open(page.Item2, static () => { })))),
            ("lets go of all keys in the map", true, () => Open(Keys.M, Keyboard.ReleaseAll)),
            ("puts on clothes", true, () => Change(clothes[row % clothes.Length], true)),
            ("puts on a gun", false, () => Change(Smg, true)),
            ("takes off his gun", false, () => Change(player.GetCurrentWeaponName(), false)),
            ("takes off his board", false, () => Change(Board, false)),
            ("takes off what is on his back", false, () => Change(slots.GetSupportItemInSlot(SupportItemSlot.BackPack)?.GetName() ?? Parachute, false)),
            ("puts on a jetpack", false, () => Change(Jetpack, true)),
            ("takes off his powers", false, () => { for (var slot = 0; slot < 4; slot++) Change(slots.GetAbilityInSlot(slot)?.GetName() ?? "Rope", false); }),
            ("becomes a hero", false, () => Change(Hero, true)),
            ("becomes himself", false, () => Change(Hero, false)),
            ("gets a gift", false, () => storage.GiveReward(new() { RewardName = "Weapon/Pistol/G71", Count = 1 })),
            ("finds a gun", false, () => game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Weapon/SMG", 1, At, Quaternion.Identity, 300, false)),
            ("reaches a level", true, () => game.Ask<IExpManager>().AddExperience(300_000)),
            ("is called away", false, () => quests.PlayNow("Main/2")),
            ("loses a quest", false, quests.FailCurrentQuest),
            ("gives up a quest", true, () => { if (quests.HasQuest()) quests.AbortCurrentQuest(needRestart: false); }),
            ("begins a quest again", false, () => { if (quests.HasQuest()) quests.AbortCurrentQuest(needRestart: true); }),
            ("is talked to", false, () => game.Ask<IDialogView>().OpenWithDialog(new() { Replics = [new() { Replica = "Hello?" }] }, null)),
            ("orders a car", true, () => OpenShop(() => shop.OnOrderItem(shop.GetEquipedItems(Ordered).Find(static one => one.Name == Ordered)!))),
            ("looks at another window", true, () => { game.World.Part<App>().SetFocus(false); game.Run(1); game.World.Part<App>().SetFocus(true); }),
            ("is struck", false, () => player.HitMelee(Blow(DamageType.Blunt))),
            ("is shot", false, () => player.Hit(Blow(DamageType.Bullet))),
            ("is burnt", false, () => game.Ask<IStatusEffectManager>().AddStatus(StatusEffectType.Flame, player.GetPlayerID(), -1, At)),
            ("is blown up", false, () => game.Ask<IExplosionManager>().InitExplosion(-1, ExplosionType.Grenade, At + new Vector3(3.5f, 0.5f, 0))),
            ("is run over", false, RunOver),
            ("loses his vehicle", false, () => { if (actors.GetCurrentActor() is IPlayerActorWithVehicle) { Hurt(99999); game.Run(3.1f); Hurt(99999); } }),
            ("falls into the sea", false, () => GoTo(openSea + Vector3.UnitY * 6, 0)),
            ("is taken elsewhere", false, () => GoTo(street, 0)),
            ("dies", false, player.CallDie),
            .. Enum.GetValues<InputType>().Select(Controls.KeyOf).Append(Keys.S).Where(static key => key != Keys.None).Distinct()
                .Select(key => ($"presses {key}", false, (Action)(() => game.Tap(key, 0.2f)))),
        ];
        // In the living city others interfere, so nobody can say how he would go on. Single keys matter less there than time for the others.
        if (isLiving)
            Happenings = [("is left to them", false, () => game.Run(12)), .. Happenings.Where(static one => !one.IsHarmless && one.Name is var name
                && (name == "presses F" || !name.StartsWith("presses", StringComparison.Ordinal)))];
    }

    private Input Keyboard => game.World.Part<Input>();

    /// <summary>What has changed for the worse, or null.</summary>
    public string? Play(int doing, int happening)
    {
        // The list of faults is shared with the local function Run, which adds lost things and
        // stuck keys while it still returns the state as text.
        var (name, isHarmless, act) = Happenings[happening];
        (row, turn, var faults) = (doing, happening, new List<string>());
        // Done once for each Moment, before its first cell, because Try takes long and its answer
        // is the measure for later cells.
        if (normal.Length == 0)
        {
            Restore();
            // The last four lines are the deeds: walking, shooting, flying and driving. A False
            // among them would make the comparison worthless, as a player who could not do it
            // before would count as unharmed.
            normal = Try();
            // Nothing is missed that he could not do before either.
            Assert.All(normal.Split('\n')[^4..], static deed => Assert.DoesNotContain(bool.FalseString, deed));
        }
        // Stays null if there is nothing to compare with: the happening may change what he does,
        // or the living city makes two runs differ.
        string? expected = null;
        // The same row with nothing happening tells where he would be after those seconds anyway.
        // A man who falls, for instance, may have landed by then.
        if (isHarmless && !isLiving) expected = Run(static () => { });
        // Problems of the quiet run are forgotten, so that what is reported below belongs to the
        // run with the happening and to what follows it.
        game.Problems.Clear();
        // A later state that lacks only the "hurt, " of the expected one passes. The other way
        // round, hurt where the quiet run was not, is a fault.
        var later = Run(act);
        // A blow that he was spared is no fault.
        if (expected is not null && later != expected && later != expected.Replace("hurt, ", "", StringComparison.Ordinal))
            faults.Add($"{later} instead of {expected}");
        // Try expects a man on his feet, but the happening may have left him dead, in a car, in
        // the sea or in an open page.
        ComeBack();
        // Both texts have the same number of lines in the same order, so Zip pairs each fact with
        // its own earlier value. A new fact must therefore be added unconditionally and without a
        // line break in it.
        var (before, after) = (normal.Split('\n'), Try().Split('\n'));
        faults.AddRange(before.Zip(after).Where(static fact => fact.First != fact.Second).Select(static fact => $"{fact.Second} instead of {fact.First}"));
        // One error often repeats in every frame, so equal ones count once and three are enough
        // for the message.
        faults.AddRange(game.Problems.Distinct().Take(3));
        return faults.Count == 0 ? null : string.Join("; ", faults);

        // How he finds himself some seconds later.
        string Run(Action act)
        {
            // Both runs of a cell have to start from the same things, health and place, or their
            // results could not be compared.
            Restore();
            // The three columns that end or restart a quest need one to be running before the row
            // begins.
            var isInQuest = name.Contains("a quest", StringComparison.Ordinal) && quests.PlayNow("Main/2");
            while (local.Read()) { }
            // Comes before the row, because it moves Here to the street, and many doings begin at
            // Here.
            if (isLiving) MeetPeople();
            Doings[doing].Begin();
            // He wakes up elsewhere, and Esc ends what has a key for that instead of opening the menu.
            var isOver = !player.IsAlive()
                || name == "opens the menu" && actors.GetCurrentActor() is ISelfieStickPlayerActor or IAdditionalActivityActor;
            // Measured after the row has begun and before the happening, so that what the doing
            // itself costs is not blamed on the happening.
            var (health, things) = (Health(), Things());
            act();
            // Only a harmless happening has its page closed here, as he must go on with what he
            // did. After the others ComeBack finds the way out.
            for (var tries = 0; isHarmless && Time.Scale == 0 && tries < 5; tries++) game.Tap(Keys.Escape);
            // The row may still hold keys. Without this he would go on sprinting or firing, and
            // the check for stuck keys below would prove nothing.
            Keyboard.ReleaseAll();
            Press(InputType.Ability1, 0);
            game.Run(3);
            // Evaluated anew at each use below. For a harmless happening the loss is part of the
            // returned text and is weighed against the quiet run; otherwise it is a fault by
            // itself.
            var lost = things.Where(one => storage.GetItemCount(one.Key) < one.Value).Select(static one => one.Key);
            if (!isHarmless && lost.ToArray() is { Length: > 0 } gone) faults.Add($"lost {string.Join(' ', gone)}");
            if (game.World.Scenes.FindAll<InputButton>().Any(static one => one.IsKeyDown)) faults.Add("a key is stuck");
            // Where the case was over before the act, both runs return an empty text and so agree.
            // A loss of up to a twentieth of his full health is not called hurt: from 1.0 down to
            // 0.96 passes, 0.94 does not.
            return isOver ? "" : $"{(player.IsAlive() ? "" : "dead, ")}{(Health() < health - 0.05f ? "hurt, " : "")}{Name(actors.GetCurrentActor())}"
                + $" with {(isInQuest ? "a lent gun" : player.GetCurrentWeaponName())}, {panels.GetCurrentOpenedContentView()}, lost {string.Join(' ', lost)}";
        }
    }

    /// <summary>A share, which other clothes do not change.</summary>
    private float Health() => player.GetPlayerHP() / player.GetPlayerMaxHP();

    /// <summary>What can be used up is not lost.</summary>
    private Dictionary<string, int> Things()
    {
        // Names are made distinct before they become keys, since ToDictionary throws on a
        // duplicate. Ammunition, kits and grenades are left out because using them up is no fault.
        List<IInfo> all = [];
        storage.GetAllItems(all);
        return all.Where(static one => one is ClothesInfo or AbilityInfo or VehicleInfo or ArchetypeInfo or WeaponInfo { WeaponType: not WeaponType.Grenade })
            .Select(static one => one.GetName()).Distinct().ToDictionary(static one => one, storage.GetItemCount);
    }

    /// <summary>Whoever lies or walks to a car will soon stand.</summary>
    private static string Name(object? actor) => actor is RagdollPlayerActor ? nameof(DefaultPlayerActor) : actor?.GetType().Name ?? "nobody";

    /// <summary>His usual things, health and place.</summary>
    private void Restore()
    {
        // Must come first: whatever the last run left him in, he has to stand before his things
        // are changed and he is moved.
        ComeBack();
        (storage.Money, storage.Gems) = (100_000, 1000);
        // Fixed amounts undo what earlier runs spent or gave, so that a row finds the same stock
        // each time.
        storage.SetItemCount("Ammo/9mm", 120, false);
        foreach (var item in (string[])["Item/Armor", "Item/StaminaKit", "Item/RepairKit", Hero, Jetpack, Ordered]) storage.SetItemCount(item, 1, false);
        storage.SetItemCount("Item/SmallMedkit", 0, false); // or he saves himself
        // Copied to an array first, because taking off guns changes what is being listed. Arm then
        // gives him back the pistol alone, so no gun from an earlier cell stays in his slots.
        foreach (var gun in inventory.GetEquippedWeapons().Select(static gun => gun.GetName()).Where(slots.IsItemEquipped).ToArray()) slots.UnequipItem(gun);
        Arm();
        GoTo(Field, 0.7f);
        Draw(Pistol);
        player.HealPlayer(5000);
        player.AddStamina(500);
        // A fixed direction as well as a fixed place, so that walking and aiming start alike in
        // each run.
        Face(Field + Vector3.UnitZ * 100);
    }

    /// <summary>
    /// Used by Restore and again by Try, so things that a happening took off are put back before
    /// the comparison. What Try tests is whether they still work.
    /// </summary>
    private void Arm()
    {
        // The hero's outfit goes first, so that the usual things are put on the man himself.
        if (player.IsArchetype) slots.UnequipItem(Hero);
        foreach (var item in (string[])[Board, Parachute, Pistol, Stick]) Wear(item);
        // The slot decides the key: slot 0 answers to Digit1, slot 1 to Digit2 and so on. Try
        // relies on Fly in slot 1 when it taps Digit2, and a power that is already in its place is
        // not touched.
        foreach (var (item, slot) in ((string, int)[])[("Rope", 0), ("Fly", 1), ("Telekinesis", 2), ("WallClimbing", 3)])
            if (slots.GetAbilityInSlot(slot)?.GetName() != item) Equip(item, slot);
        Clear();
    }

    /// <summary>
    /// Takes away police interest, talk, people and vehicles of earlier runs from the two places
    /// where he is put most often.
    /// </summary>
    private void Clear()
    {
        police.ResetCriminalPoints(false);
        game.Ask<IDialogView>().BreakOff();
        people.RemoveAllNotQuestActorNPC();
        // The sea is cleared too, since swimming and diving begin there and sunken or floating
        // vehicles may be left.
        foreach (var place in (Vector3[])[Field, openSea]) game.ClearGround(place, 150, all: true);
    }

    /// <summary>With the keys that a player would try, until he stands on his feet.</summary>
    private void ComeBack()
    {
        // The actors he went through, in order, kept only for the message if he does not come
        // back.
        var ways = "";
        // One good look is not enough, as he may be about to fall or change his actor. He must
        // stand twice running, 0.4 seconds apart, and any other state starts the count again.
        for (int tries = 0, stands = 0; stands < 2; tries++)
        {
            var actor = actors.GetCurrentActor();
            if (player.IsAlive() && Time.Scale == 1 && !metro.IsInMetro && actor is DefaultPlayerActor && actor.IsOnGround())
            {
                stands++;
                game.Run(0.4f);
                continue;
            }
            stands = 0;
            // Each failed try waits at least half a second of game time, so he has about thirty
            // seconds before this gives up.
            Assert.True(tries < 60, $"He does not come back: {actor} at {At}, alive {player.IsAlive()}, time {Time.Scale}, {panels.GetOpenedPopUp()}, {ways}");
            if (quests.HasQuest()) quests.FailCurrentQuest();
            // While time stands still some page is open. In the metro B leaves it; elsewhere
            // Escape is tried three times and Enter on the fourth, for a page that does not yield
            // to Escape. With time running, the branches below go by what he is in: out of the sea
            // or the air by moving him, in a fast car by braking, otherwise by the key that ends
            // his state. While he is dead or getting in or out, the loop only waits.
            if (Time.Scale == 0) game.Tap(metro.IsInMetro ? Keys.B : tries % 4 == 3 ? Keys.Enter : Keys.Escape);
            // With S, a helicopter only flies backwards.
            else if (actor is ISwimmingPlayerActor || player.IsPlayerCarDrive()
                && (actors.IsInTheAir() || actor is FlyingPlayerActor && player.GetPlayerVelocity().Length() > 4))
            {
                GoTo(Field, 0);
                // A plane would be in the air again at once.
                if (player.GetPlayerTransform().Object.Root.Get<Body>() is { } body) body.Velocity = default;
                game.Run(0.5f);
            }
            else if (player.IsPlayerCarDrive() && player.GetPlayerVelocity().Length() > 4) game.Tap(Keys.S, 0.4f);
            else if (player.IsAlive() && actor is not (IGoToCarPlayerActor or GetOutFromCarPlayerActor))
                game.Tap(actor switch
                {
                    ISelfieStickPlayerActor => Keys.P,
                    IAdditionalActivityActor => Keys.Backspace,
                    IWallClimbPlayerActor => Keys.Space,
                    IFlyPlayerActor => Keys.Digit1 + Enumerable.Range(0, 3)
                        .FirstOrDefault(slot => slots.GetAbilityInSlot(slot)?.GetName() is "Fly" or "Jetpack"),
                    _ => tries > 30 && tries % 2 == 0 ? Keys.Space : Keys.F,
                });
            ways += $" {actor?.GetType().Name}";
            game.Run(0.5f);
        }
        // If he stood from the beginning, the branch that ends quests was never entered, so a
        // running one is ended here.
        if (quests.HasQuest()) quests.FailCurrentQuest();
    }

    /// <summary>Whether everything answers as usual, a fact a line. He walks, looks, shoots, flies and drives as if nothing had happened.</summary>
    private string Try()
    {
        // Also clears the ground, so that people and police do not disturb the deeds below.
        Arm();
        if (!player.IsAlive()) ComeBack(); // they shot him at the last moment
        player.HealPlayer(5000);
        player.AddStamina(500);
        GoTo(Field, 1.5f);
        var (presenter, his) = (player.GetCurrentPlayerPresenter(), player.GetPlayerTransform());
        var (body, shell, animator) = (presenter.GetRigidbody()!, presenter.GetMainCollider(), presenter.GetAnimator());
        // From hips to head with length 1, so Y above 0.9 means that he leans less than about 26
        // degrees.
        var spine = Vector3.Normalize(animator.PositionOf(HumanBone.Head) - animator.PositionOf(HumanBone.Hips));
        // An effect that has stopped emitting but whose last particles still fade is not counted.
        var effects = his.Object.FindAll<ParticleView>()
            .Where(static one => one.IsPlaying && one.Object.IsActiveInHierarchy && one.Rate + one.RateByDistance > 0);
        // Sounds that play once end by themselves. A loop near him that was not there before has
        // been forgotten by somebody.
        var sounds = game.World.Scenes.FindAll<SoundSource>()
            .Where(static one => one.IsPlaying && one.Style.Loops && Vector3.Distance(one.Transform.Position, Field) < 9);
        // What can be read without moving him comes first, since the deeds below change his place,
        // camera and gun.
        List<string> facts =
        [
            $"{camera.GetCurrentMode().GetType().Name}, follows him {camera.GetFollowTarget() == his}",
            $"time {Time.Scale}, {panels.GetCurrentOpenedContentView()}, {panels.GetCurrentToolbarView()}",
            $"question {panels.IsHaveOpenedPopup()}, hidden {panels.IsUIHidden()}, mouse {Keyboard.IsMouseCaptured}, typing {Keyboard.IsTyping}",
            $"still {player.GetPlayerVelocity().Length() < 0.1f}, {(Vector3.Distance(At, Field) < 3 ? "in his place" : $"at {At}")}, upright {spine.Y > 0.9f}",
            $"immortal {player.Immortal()}, quest {quests.HasQuest()}, may change guns {inventory.CanChangeWeapon()}",
            $"body {body.IsKinematic} {body.HasGravity} {body.Frozen} {body.Drag:0.00} {shell.IsEnabled} {shell.Object.Layer} {his.LocalScale}",
            $"opacity {string.Join(' ', his.Object.FindAll<SkinView>().Select(static skin => $"{skin.Opacity:0.0}").Distinct().Order())}",
            $"effects {string.Join(' ', effects.Select(static one => one.Object.Name).Order())}",
            $"sounds {string.Join(' ', sounds.Select(static one => $"{one.Clip}").Distinct().Order())}",
        ];
        // Taken before the step, as the distance and the turn of the view are measured from here.
        // The height is dropped from both directions, so that only turning sideways counts.
        var (at, ahead) = (At, camera.GetGameCameraForward());
        game.Tap(Keys.W, 0.8f);
        Keyboard.Look(new(300, 0));
        game.Run(0.3f);
        facts.Add($"walks {Vector3.Distance(at, At) > 1.5f}, looks {Maths.Angle(ahead with { Y = 0 }, camera.GetGameCameraForward() with { Y = 0 }) > 15}");
        Draw(Pistol);
        // A shot shows in fewer loaded rounds, or in reloading if the magazine ran empty with it.
        var loaded = inventory.GetLoadedAmmo();
        game.Tap(Keys.MouseLeft, 0.3f);
        game.Run(0.8f);
        facts.Add($"shoots {player.GetCurrentWeaponName() == Pistol && (inventory.GetLoadedAmmo() < loaded || inventory.IsReloading())}");
        game.Tap(Keys.Digit2, 0.5f);
        // Read between the two taps: the first has to lift him off, the second to bring him down
        // again.
        var flies = actors.GetCurrentActor() is FlyPlayerActor;
        game.Tap(Keys.Digit2, 1.5f);
        facts.Add($"flies {flies}, lands {actors.GetCurrentActor() is DefaultPlayerActor}");
        // Another parked vehicle within 15 of the field could block the new car or be the one he
        // gets into.
        game.Until(() => !game.World.Scenes.FindAll<StandingVehicle>().Exists(static one => one.Object.IsActiveInHierarchy
            && Vector3.Distance(one.Transform.Position, Field) < 15), within: 25, "Room for a car");
        PutCar(Field);
        game.Tap(Keys.F);
        // Waits at most seven seconds and does not fail here; if he never sits, that becomes
        // "drives False" in the facts and is reported with the rest.
        for (var left = 7f; left > 0 && !player.IsPlayerCarDrive(); left -= 0.1f) game.Run(0.1f);
        // Taken anew because getting in has moved him, and that must not count as driving.
        at = At;
        game.Tap(Keys.W, 1);
        var drives = player.IsPlayerCarDrive() && Vector3.Distance(at, At) > 1;
        // Brakes first, so that he gets out of a slow car instead of jumping from a fast one.
        game.Tap(Keys.S, 1);
        game.Tap(Keys.F);
        for (var left = 7f; left > 0 && actors.GetCurrentActor() is not DefaultPlayerActor; left -= 0.1f) game.Run(0.1f);
        facts.Add($"drives {drives}, gets out {actors.GetCurrentActor() is DefaultPlayerActor}");
        return string.Join('\n', facts);
    }

    // ---- his hands

    /// <summary>Something that is only done if this moves him then. Others, or a quest, may keep him from it.</summary>
    private Action As<T>(Action begin) where T : IPlayerActor => () =>
    {
        // Asked before the doing begins. Then a missing state is accepted only where others or a
        // running quest could have prevented it.
        var mayFail = isLiving || quests.HasQuest();
        begin();
        Assert.True(mayFail || actors.GetCurrentActor() is T, $"He does not come so far: {actors.GetCurrentActor()}");
    };

    /// <summary>
    /// Makes one row of each kind and lets the column choose the example, so that a long table
    /// meets many of them. In a kind with 3 guns, column 7 takes number 7 % 3 = 1.
    /// </summary>
    private IEnumerable<(string, Action)> KindsOf<T>(IEnumerable<T> all, Func<T, string> kind, Action<T> begin) =>
        all.GroupBy(kind).Select(same => (same.Key, (Action)(() => begin(same.ElementAt(turn % same.Count())))));

    /// <summary>Opens a page, does something there, and closes it.</summary>
    private void Open(Keys page, Action act)
    {
        game.Tap(page, 0.06f);
        game.Run(0.4f);
        act();
        game.Run(0.1f);
        // The page's own key is tried first and then Escape, until time runs again. If the page
        // never opened, time was not stopped and no key is pressed.
        for (var tries = 0; Time.Scale == 0 && tries < 5; tries++) game.Tap(tries == 0 ? page : Keys.Escape);
    }

    /// <summary>Does something in the shop, if it opens.</summary>
    private void OpenShop(Action act) => Open(Keys.I, () =>
    {
        // In some states the shop does not open. Then nothing is done, and the cell tests just the
        // key.
        if (GlobalContext.Instance.GetBean<IShopView>().IsActive()) act();
    });

    /// <summary>Puts something on in the shop, or takes it off.</summary>
    private void Change(string item, bool on) => OpenShop(() =>
    {
        // He must own a thing to put it on. The count is never lowered, so this cannot look like a
        // loss.
        storage.SetItemCount(item, Math.Max(1, storage.GetItemCount(item)), false);
        // Nothing to do if it is already as wanted, for instance when a board that he does not
        // wear should come off.
        if (slots.IsItemEquipped(item) == on) return;
        if (shop.GetEquipedItems(item).Find(one => one.Name == item) is not { } view) return;
        if (on) shop.OnEquipItem(view);
        else shop.OnUnequipItem(view);
    });

    private void Hurt(float damage)
    {
        // The id of the vehicle he drives, or -1 if none is his. If his actor has no vehicle, the
        // hit below is left out altogether.
        var vehicle = game.World.Scenes.FindAll<IVehiclePresenter>().OfType<IWithID>().Select(static one => one.ID).FirstOrDefault(player.IsCarIDPlayer, -1);
        (actors.GetCurrentActor() as IPlayerActorWithVehicle as IHitReceiverManager)?.Hit(new() { OwnerId = vehicle, OtherId = -1, Damage = damage });
    }

    /// <summary>
    /// Comes from nobody (-1) and lands one unit above his feet, pushing along X.
    /// </summary>
    private HitParams Blow(DamageType type) =>
        new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = 15, DamageType = type, HitPos = At + Vector3.UnitY, HitDir = Vector3.UnitX };

    private void Fire(WeaponInfo weapon)
    {
        // Fills up every kind of ammunition, so the row need not know which one the gun takes.
        foreach (var ammo in records.GetAllInfoByType<AmmoInfo>()) storage.SetItemCount(ammo.GetName(), 200, false);
        Wear(weapon.GetName());
        Person(0, 6);
        Draw(weapon.GetName());
        // Stays pressed when this returns, so that the happening finds him firing.
        game.Hold(Keys.MouseLeft);
        game.Run(1.2f);
    }

    /// <summary>On somebody right before him and a car. What has no key works in a fall.</summary>
    private void Use(AbilityInfo power)
    {
        if (power.GetName() == "Jetpack") Wear(Jetpack);
        // An active power goes into slot 2 because that is the slot of Digit3, which is held
        // below. One without a key goes into slot 3.
        Equip(power.GetName(), power.IsActiveAbility ? 2 : 3);
        if (!power.IsActiveAbility) GoTo(Here + new Vector3(0, 30, 0), 1.2f);
        else (_, _) = (Person(0, 1.3f), Car(0, 8));
        game.Run(0.3f);
        game.Hold(Keys.Digit3);
        game.Run(0.7f);
    }

    private void Steer(VehicleInfo vehicle)
    {
        // What flies needs Space and six seconds to be well off the ground; the rest drives
        // forward for two.
        var flies = vehicle.Prototype is VehiclePrototype.Heli or VehiclePrototype.Aircraft;
        Sit(vehicle);
        game.Hold(flies ? Keys.Space : Keys.W);
        game.Run(flies ? 6 : 2);
    }

    private void RunOver()
    {
        var cars = (SmartCarManager)game.Ask<ISmartCarManager>();
        // Starts 9 behind him along Z and gets a speed of 12 towards him, so it arrives after
        // about 9 / 12 = 0.75 seconds, well within the three that Run waits.
        var id = cars.SpawnSmartCar(Usual.GetName(), [], At + new Vector3(0, 0.2f, -9), Quaternion.Identity, -1);
        cars.GetCarById(id)!.Body!.Velocity = Vector3.UnitZ * 12;
    }

    private void WaitForOfficers()
    {
        Sit(Usual);
        // Ends as soon as he no longer drives, or after 40 seconds. If no officer comes he simply
        // still sits there, and the cell goes on with that.
        for (var left = 40f; left > 0 && player.IsPlayerCarDrive(); left -= 0.5f) game.Run(0.5f);
    }

    private void MeetPeople()
    {
        // Here is changed as well, so that the rows which start from it take place among these
        // people.
        GoTo(Here = street + Vector3.UnitZ * 3, 3); // clear of a jump pad
        police.ChangeCriminalPoints(600);
        string[] crowd = ["NPC/Police1Weak", "NPC/DefaultNPC", "NPC/SimpleWoman1", "NPC/Police2Weak", "NPC/OldMan1", "NPC/SimpleMan3WithGun"];
        // Six people at steps of 60 degrees make a full circle with radius 2.5, and the added 180
        // turns them towards him: number 0 stands in front along Z and looks back.
        for (var i = 0; i < crowd.Length; i++)
            people.SpawnSmartNPC(crowd[i], Here + Vector3.Transform(new(0, 0.1f, 2.5f), Maths.Euler(0, 60 * i, 0)), Maths.Euler(0, 60 * i + 180, 0));
        game.Run(1);
    }
}
