/*
 * Puts the storage, slots, stats and loan managers together on a tiny database and checks what
 * they save, tell and restore. Start builds a new run on the one store that all runs of a test
 * share, so calling it again acts as a restart: whatever did not reach the store is lost. Save
 * forces the current run to write. The list seen gathers, in order, what Ledger is told and what
 * the listeners hear, so a test can compare the whole sequence at once.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Wallet, slots and stats as they work together, over restarts.</summary>
public sealed class BelongingsTests
{
    private const string Money = "Currency/Money";

    /// <summary>
    /// Outlives the single runs of a test and is the only thing that carries state from one to the
    /// next.
    /// </summary>
    private readonly KeyValueStore store = new();
    private readonly List<string> seen = [];

    [Fact]
    public void Counts_are_saved_told_and_never_fall_below_zero()
    {
        var run = Start(new DefaultEquip("Ammo/9mm", 50), new DefaultEquip("pistol", 1, NeedEquip: true));
        var wallet = run.Bean<IStorageManager>();
        Assert.True(run.Bean<ISlotsManager>().IsItemEquipped("pistol"));
        wallet.AddListener<StorageChangeCountEvent>(change => seen.Add($"{change.ItemId} {change.OldValue}>{change.NewValue}"), EventContextType.Global);

        // Taking 200 from 50 stops at 0, and the event tells the real change, 50>0. The next call
        // changes nothing and so tells nothing.
        wallet.ChangeItemCount("Ammo/9mm", -200, false);
        wallet.ChangeItemCount("Ammo/9mm", 0, false);
        wallet.Money = 100;
        // Setting the same amount again is no change: no event and nothing earned.
        wallet.Money = 100;
        // The last argument forces a save, so 71 is the amount that the restart below finds.
        wallet.ChangeItemCount(Money, -29, true);
        // 71 plus int.MaxValue would overflow, so the count stops at int.MaxValue. MoneyEarned
        // still tells the amount that was asked for, not the smaller growth.
        wallet.ChangeItemCount(Money, int.MaxValue, false);
        Assert.Equal(["Ammo/9mm 50>0", $"{Money} 0>100", "MoneyEarned 100", $"{Money} 100>71", "MoneySpent 29", "SpendMoney 29",
            $"{Money} 71>{int.MaxValue}", $"MoneyEarned {int.MaxValue}"], seen);

        // Only the forced save has reached the store. Things that were spent are not given again.
        wallet = Start(new DefaultEquip("Ammo/9mm", 50), new DefaultEquip("hat", 1)).Bean<IStorageManager>();
        // Money is 71 because the later gain was not saved. The ammunition stays at 0 although it
        // is among the gifts again, the pistol remains without being a gift this time, and the hat
        // is new and therefore given.
        Assert.Equal((71, 0, 1, 1), (wallet.Money, wallet.GetItemCount("Ammo/9mm"), wallet.GetItemCount("pistol"), wallet.GetItemCount("hat")));
    }

    [Fact]
    public void What_was_earned_a_few_seconds_ago_outlives_a_sudden_end()
    {
        var run = Start();
        run.World.Run(40);
        run.Bean<IStorageManager>().Money = 100;
        // Save is not called here: within these five seconds the run has to write the money by
        // itself.
        run.World.Run(5);
        Assert.Equal(100, Start().Bean<IStorageManager>().Money);
    }

    [Fact]
    public void Weapons_and_clothes_are_rewarded_once()
    {
        var run = Start();
        var wallet = run.Bean<IStorageManager>();
        // Each reward offers three, twice. The pistol gives 3 and then no more, the hat gives a
        // single one, and ammunition adds up to 3+3=6. Of the two things that can be worn, only
        // the pistol is put on by the reward.
        foreach (var name in new[] { "pistol", "pistol", "hat", "hat", "Ammo/9mm", "Ammo/9mm" }) wallet.GiveReward(new() { RewardName = name, Count = 3 });
        Assert.Equal((3, 1, 6, true, false), (wallet.GetItemCount("pistol"), wallet.GetItemCount("hat"), wallet.GetItemCount("Ammo/9mm"),
            run.Bean<ISlotsManager>().IsItemEquipped("pistol"), run.Bean<ISlotsManager>().IsItemEquipped("hat")));

        var tiles = new List<RewardItem>();
        Reward[] rewards = [new() { RewardName = "pistol", Count = 1 }, new() { RewardName = Money, Count = 5 }, new() { RewardName = StatTypes.MaxHP }];
        wallet.GetUIRewardItems(rewards, tiles);
        // Three rewards make two tiles: the one for MaxHP gets none.
        Assert.Equal([(1, true, false), (5, false, true)], tiles.Select(tile => (tile.Amount, tile.IsWeaponReward, tile.IsPlural)));
    }

    [Fact]
    public void What_is_put_on_takes_off_what_is_in_its_way_and_everything_is_still_worn_after_a_restart()
    {
        var slots = Listen(Start().Bean<ISlotsManager>());
        // The suit needs the body slot of the shirt and the blaster the slot of the pistol, so
        // each pushes the earlier one out.
        foreach (var item in new[] { "shirt", "hat", "suit", "pistol", "blaster", "skill" }) slots.EquipItem(item);
        // Neither of these two calls does anything: a skill stays on, and the shirt has already
        // given way to the suit. That is why no events for them follow below.
        slots.UnequipItem("skill");
        slots.UnequipItem("shirt");
        // One event per item put on, even when it replaces another. A weapon is told twice, first
        // by its name and then as "Weapon".
        Assert.Equal(["Cloth", "Cloth", "Cloth", "pistol", "Weapon", "blaster", "Weapon", "Skill"], seen);
        Assert.Equal("blaster hat skill suit", Equipped(slots));
        // Putting on what is already worn is refused, as is money, which cannot be worn. A name
        // that no database knows gives a different exception.
        Assert.Throws<ArgumentException>(() => slots.EquipItem("suit"));
        Assert.Throws<ArgumentException>(() => slots.EquipItem(Money));
        Assert.Throws<KeyNotFoundException>(() => slots.EquipItem("nothing"));

        Save();
        slots = Start().Bean<ISlotsManager>();
        Assert.Equal("blaster hat skill suit", Equipped(slots));
        ClothesSlot[] places = [ClothesSlot.Arms, ClothesSlot.Hat, ClothesSlot.Mask];
        // The suit fills two slots, so asking for the arms finds it too; an empty slot gives null.
        Assert.Equal(["suit", "hat", null], places.Select(place => slots.GetClothInSlot(place)?.GetName()));

        var preview = new List<IInfo>();
        // With a name as second argument the list shows how things would be with that item on: the
        // shirt takes the place of the suit and comes last.
        slots.GetAllEquippedItems(preview, "shirt");
        Assert.Equal(["hat", "skill", "blaster", "shirt"], preview.Select(item => item.GetName()));
    }

    [Fact]
    public void A_gadget_and_its_weapon_come_and_go_together()
    {
        var slots = Listen(Start().Bean<ISlotsManager>());
        // The weapon "eyes" brings the clothing "visor" with it, and the clothes are told before
        // the weapon slot.
        slots.EquipItem("eyes");
        Assert.Equal("eyes visor", Equipped(slots));
        Assert.Equal(["eyes", "Cloth", "Weapon"], seen);
        // Mask and visor share the glass slot. The visor goes, and its weapon cannot stay without
        // it.
        slots.EquipItem("mask");
        Assert.Equal("mask", Equipped(slots));

        // The parachute works the same way with its pack: one call puts both on, one call takes
        // both off.
        slots.EquipItem("parachute");
        Assert.Equal("mask pack parachute", Equipped(slots));
        Assert.Equal("parachute", slots.GetSupportItemInSlot(SupportItemSlot.BackPack)?.GetName());
        slots.UnequipItem("parachute");
        Assert.Equal("mask", Equipped(slots));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_lent_is_gone_after_a_restart_and_what_made_room_for_it_is_worn_again(bool isUsedUp)
    {
        var run = Start();
        // The pack is his own and already worn when the lent parachute, which needs it, arrives.
        // After the restart the pack must be worn again although the parachute is gone.
        run.Bean<ISlotsManager>().EquipItem("pack");
        run.Bean<ISlotsManager>().EquipItem("hat");
        run.Bean<ILoanManager>().Lend("parachute");
        Assert.Equal("hat pack parachute", Equipped(run.Bean<ISlotsManager>()));
        if (isUsedUp)
        {
            // The one that he has now is his own.
            run.Bean<IStorageManager>().ChangeItemCount("parachute", -1, false);
            run.Bean<IStorageManager>().ChangeItemCount("parachute", 1, false);
        }
        Save();
        // The second restart shows that clearing up the loan was saved too: it must not happen
        // again and take the parachute that he owns.
        for (var starts = 0; starts < 2; starts++)
        {
            run = Start();
            Assert.Equal("hat pack", Equipped(run.Bean<ISlotsManager>()));
            Assert.Equal(isUsedUp ? 1 : 0, run.Bean<IStorageManager>().GetItemCount("parachute"));
            Save();
        }
    }

    [Fact]
    public void Abilities_fill_their_half_and_push_the_first_one_out()
    {
        var slots = Start().Bean<ISlotsManager>();
        // Active abilities fill places 0 to 2. The fourth one, a4, finds them full, so a1 drops
        // out and the rest move up: a2:0, a3:1, a4:2. The passive p1 starts its own half at 3.
        foreach (var ability in new[] { "a1", "a2", "p1", "a3", "a4" }) slots.EquipItem(ability);
        Assert.Equal("a2:0 a3:1 a4:2 p1:3", Abilities());
        // Moves a4 from 2 to 0, where it replaces a2; place 2 stays empty.
        slots.EquipAbilityInSlot("a4", 0);
        Assert.Equal("a3:1 a4:0 p1:3", Abilities());
        Assert.Throws<ArgumentOutOfRangeException>(() => slots.EquipAbilityInSlot("a3", 6));
        // The hat is no ability, so the call is ignored and a3 keeps place 1.
        slots.EquipAbilityInSlot("hat", 1);
        Assert.Equal("a3:1 a4:0 p1:3", Abilities());

        slots.EquipItem("pistol");
        // An archetype covers the player's own things with its own: p1 at place 0 and the blaster.
        // Taking it off brings back the abilities and the pistol from before.
        slots.EquipItem("hero");
        Assert.Equal("p1:0", Abilities());
        Assert.Equal("blaster", Equipped(slots));
        slots.UnequipItem("hero");
        Assert.Equal("a3 a4 p1 pistol", Equipped(slots));

        string Abilities()
        {
            var found = new Dictionary<AbilityInfo, int>();
            slots.GetAllEqippedAbilities(found);
            // Sorted by name, because the order in a dictionary means nothing.
            return string.Join(' ', found.Select(pair => $"{pair.Key.GetName()}:{pair.Value}").Order());
        }
    }

    [Fact]
    public void Something_equipped_that_no_longer_exists_takes_nothing_else_with_it()
    {
        var run = Start();
        // Writes straight to the saved values, past the slots manager, which would refuse a name
        // that does not exist.
        run.Preferences.SaveValue(StorageKeysContainer.EquippedClothes, new HashSet<string> { "gone", "hat" });
        // Only one place long, shorter than the places used elsewhere; loading has to cope with
        // that.
        run.Preferences.SaveValue(StorageKeysContainer.EquippedAbilities, new string?[] { "a1" });
        Save();
        run = Start();
        Assert.Equal("a1 hat", Equipped(run.Bean<ISlotsManager>()));
        // The lost item is reported exactly once and by name, and the hat and a1 are still put on.
        Assert.Contains("gone", Assert.Single(run.Problems).Message);
    }

    [Fact]
    public void Clothes_and_skills_raise_stats()
    {
        var run = Start();
        var (stats, slots) = (run.Bean<IStatsManager>(), run.Bean<ISlotsManager>());
        stats.AddListener<StatsRecalculateEvent>(_ => seen.Add("stats"), EventContextType.Global);
        // The curve runs from 10 at modifier 1 to 40 at modifier 4, so the value is ten times the
        // modifier. Bare stats have modifier 1.
        Assert.Equal((1, 10, 40), (stats.GetStatModifiers(StatTypes.MaxHP), stats.GetStatValue(StatTypes.MaxHP), stats.GetStatMaxValue(StatTypes.MaxHP)));
        slots.EquipItem("hat");
        slots.EquipItem("skill");
        // The hat adds 2 and the skill 1: 1+2+1=4, hence 40. The hat's second upgrade names an
        // unknown stat and must do no harm.
        Assert.Equal((4, 40), (stats.GetStatModifiers(StatTypes.MaxHP), stats.GetStatValue(StatTypes.MaxHP)));
        slots.UnequipItem("hat");
        // Without the hat 1+1=2 is left, hence 20. Three changes of equipment made three
        // recalculations.
        Assert.Equal((2, 20, 3), (stats.GetStatModifiers(StatTypes.MaxHP), stats.GetStatValue(StatTypes.MaxHP), seen.Count));
        Assert.Equal("No such StatType: Stat/Luck", Assert.Throws<ArgumentException>(() => stats.GetStatValue("Stat/Luck")).Message);
        // Asking an unknown stat for its maximum gives 0, while asking for its value throws.
        Assert.Equal(0, stats.GetStatMaxValue("Stat/Luck"));
    }

    /// <summary>
    /// Builds new managers on the shared store; only the gifts differ between runs. The clashes in
    /// this database are what the tests live on: shirt and suit share the body, mask and visor the
    /// glass, pistol and blaster one weapon slot. Gadget and weapon name each other, as "visor" and
    /// "eyes" do, so changing one entry means changing its partner.
    /// </summary>
    private SavedRun Start(params DefaultEquip[] gifts) => new(store, new DatabaseManager
    {
        ammoDatabase = { entities = [new() { ammoName = "Ammo/9mm" }] },
        currencyDatabase = { entities = [new() { currencyName = Money }] },
        clothesDatabase =
        {
            entities =
            [
                Worn("shirt", ClothesSlot.Body), Worn("suit", ClothesSlot.Body, ClothesSlot.Arms),
                Worn("mask", ClothesSlot.Glass), Worn("pack", ClothesSlot.BackPack),
                new() { clothesName = "hat", occupiedSlots = [ClothesSlot.Hat], statsUpgrade = [new(StatTypes.MaxHP, 2), new("unknown", 1)] },
                new GadgetClothesInfo { clothesName = "visor", occupiedSlots = [ClothesSlot.Glass], weaponName = "eyes" },
            ],
        },
        itemDatabase = { entities = [new SupportItemInfo { itemName = "parachute", itemsSlots = [SupportItemSlot.BackPack], clothesName = "pack" }] },
        weaponDatabase =
        {
            entities =
            [
                new RangeWeaponInfo { weaponName = "pistol", weaponSlot = WeaponSlot.Pistol },
                new RangeWeaponInfo { weaponName = "blaster", weaponSlot = WeaponSlot.Pistol },
                new LaserVisionWeaponInfo { weaponName = "eyes", weaponSlot = WeaponSlot.LaserVision, clothesName = "visor" },
            ],
        },
        statTypeDatabase = { entities = [new() { statName = StatTypes.MaxHP, valueCurve = Curve.Linear((1, 10), (4, 40)) }] },
        statSkillDatabase = { entities = [new() { statSkillName = "skill", statTypeName = StatTypes.MaxHP, increaseArg = 1 }] },
        abilityDatabase = { entities = [Ability("a1"), Ability("a2"), Ability("a3"), Ability("a4"), Ability("p1")] },
        archetypeDatabase = { entities = [new() { archetypeName = "hero", weapons = ["blaster"], abilities = ["p1"] }] },
    }, new SlotsManager(), new StorageManager { defaultEquips = gifts }, new StatsManager(), new LoanManager(), new Ledger(seen));

    /// <summary>
    /// Works on the run that is current, so call it before the next Start.
    /// </summary>
    private void Save() => World.Current.Scenes.Find<IPreferenceManager>()!.EmergencySave();

    /// <summary>
    /// Listens only from here on, so what a run puts on while starting does not get into seen.
    /// Returns the slots to allow chaining.
    /// </summary>
    private ISlotsManager Listen(ISlotsManager slots)
    {
        slots.AddListener<SlotsEquipmentEvent>(change => seen.Add($"{change.EquipmentType}"), EventContextType.Global);
        slots.AddListener<WeaponEquipmentEvent>(change => seen.Add(change.WeaponName), EventContextType.Global);
        return slots;
    }

    /// <summary>
    /// Sorts the names, so that a test compares what is worn and not the order in which it was put
    /// on.
    /// </summary>
    private static string Equipped(ISlotsManager slots)
    {
        var items = new List<IInfo>();
        slots.GetAllEquippedItems(items);
        return string.Join(' ', items.Select(item => item.GetName()).Order());
    }

    /// <summary>
    /// The first letter decides the half: "a1" is active, "p1" is not.
    /// </summary>
    private static AbilityInfo Ability(string name) => new() { abilityName = name, isActiveAbility = name[0] == 'a' };

    private static ClothesInfo Worn(string name, params ClothesSlot[] slots) => new() { clothesName = name, occupiedSlots = [.. slots] };

    /// <summary>Notes what is told about money.</summary>
    private sealed class Ledger(List<string> seen) : Behaviour, IGameplayTrackingManager, IGameStatisticsManager
    {
        public void PostResolved() { }
        public void ActiveActor(IPlayerActor? actor) { }
        public void PlayerPosition(Vector3 position) { }
        /// <summary>
        /// Writes into the same list as the listeners of the test, which makes the order between
        /// events and bookkeeping checkable.
        /// </summary>
        public void TrackEvent(TrackingId id, int eventCount) => seen.Add($"{id} {eventCount}");
        public void SendSimpleEvent(GameStatisticsType type, int count) => seen.Add($"{type} {count}");
        /// <summary>
        /// Only whole counts are noted; the calls with fractions are dropped to keep them out of
        /// the compared sequence.
        /// </summary>
        public void SendSimpleEvent(GameStatisticsType type, float count) { }
        public void SendRecordEvent(GameStatisticsType type, float value) { }
        public void SendEventWithID(GameStatisticsType type, string id, float count) { }
        public bool IsCollectionStatisticsType(GameStatisticsType type) => false;
        public float GetRate(GameStatisticsType type) => 0;
        public IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type) => new Dictionary<string, float>();
        public GameStatisticsInfo GetInfos() => null!;
    }
}
