namespace Ostrel.Zelkor.Tests;

/// <summary>Money and goods always agree, whatever is pressed. The shop sells the game's own records.</summary>
public sealed class ShopTests
{
    private const string Jeans = "Clothes/Body/Skin1", Medkit = "Item/SmallMedkit", Grenade = "Weapon/Grenade/Usual", Pistol = "Weapon/Pistol/G71";

    /// <summary>
    /// Outlives each Start within a test, so whatever one run has saved is what the next one loads.
    /// </summary>
    private readonly KeyValueStore store = new();
    private DateTime day = new(2026, 3, 2, 8, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// The last view given to UpdateItem. It is null until an item was selected, hence the order of
    /// calls in the tests.
    /// </summary>
    private ShopItemInfoView? shown;
    private List<ShopItemInfoView> shelf = [];
    /// <summary>
    /// The exchange offer that is open, or null. It belongs to the test and not to a run, so it has
    /// to be cleared by hand before a restart is compared.
    /// </summary>
    private (int Gems, bool Buys)? exchange;
    private readonly Dictionary<GameStatisticsType, int> counted = [];

    // Prices are 400 for the jeans, 200 for a medkit (5 fit), 80 for a grenade and 80 for each further one (20 fit), 1200 for the pistol.
    [Theory]
    [InlineData("one", Jeans, 1000, 0, 1, "600 0 1")]
    [InlineData("one twice", Jeans, 1000, 0, 1, "600 0 1")]
    [InlineData("one", Jeans, 399, 0, 1, "399 0 0")]
    [InlineData("one", Jeans, 100, 5, 1, "100 5 0 gems:3")]
    [InlineData("one exchange", Jeans, 100, 5, 1, "0 2 1")]
    [InlineData("one exchange exchange", Jeans, 100, 7, 1, "0 4 1")]
    [InlineData("one", Jeans, 100, 2, 1, "100 2 0")]
    [InlineData("one", Medkit, 500, 0, 1, "300 0 1")]
    [InlineData("one one one", Medkit, 500, 0, 1, "100 0 2")]
    [InlineData("all", Medkit, 5000, 0, 1, "4400 0 3")]
    [InlineData("all all", Medkit, 5000, 0, 1, "4400 0 3")]
    [InlineData("one all", Medkit, 5000, 0, 1, "4400 0 3")]
    [InlineData("one", Pistol, 5000, 0, 1, "5000 0 0")]
    [InlineData("one", Pistol, 5000, 0, 2, "3800 0 1")]
    [InlineData("one", Grenade, 5000, 0, 3, "4920 0 1 of 1")]
    [InlineData("all", Grenade, 5000, 0, 3, "3400 0 1 of 20")]
    [InlineData("more more", Grenade, 5000, 0, 3, "4840 0 1 of 2")]
    [InlineData("one all", Grenade, 5000, 0, 3, "3400 0 1 of 20")]
    [InlineData("all", Grenade, 100, 0, 3, "20 0 1 of 1")]
    [InlineData("one", "Clothes/Head/Hat/Arena_Solder_Helmet", 0, 90, 20, "0 90 0")]
    [InlineData("unlock one", "Clothes/Head/Hat/Arena_Solder_Helmet", 0, 90, 20, "0 90 0")]
    [InlineData("waves unlock one", "Clothes/Head/Hat/Arena_Solder_Helmet", 0, 90, 20, "0 60 1")]
    public void A_purchase_changes_money_and_goods_together(string presses, string item, int money, int gems, int level, string left)
    {
        // The expected text is money, gems and count of the item. For grenades the ammunition
        // follows, as the weapon itself counts once: 20 grenades read "1 of 20". An open offer
        // ends the text, as in "gems:3".
        var run = Start(money, gems, level);
        var (shop, wallet) = (run.Bean<IShopUIController>(), run.Bean<IStorageManager>());
        // Stores the starting wallet. Without this a restart that finds nothing of the purchase
        // would not find the starting money either.
        run.Preferences.EmergencySave();
        var worth = Worth(wallet);
        // The record has to be there before the shop opens. The helmet can then be unlocked and
        // bought for 30 gems; without it the same presses leave all 90.
        if (presses.StartsWith("waves ")) run.Preferences.SaveValue(QuestsKeysContainer.ArenaRecord, 3);
        shop.OnOpen();
        shop.OnItemSelect(item);
        // The view is kept for all presses, so the second press of "one twice" uses the one from
        // before the purchase. It must refuse by then, though 600 would pay for another 400.
        var view = shown!;
        // A word that matches no case does nothing. "twice" is therefore replaced by "stale",
        // which presses again, while "waves" has done its work above and is passed over.
        foreach (var press in presses.Replace("one twice", "one stale").Split(' '))
        {
            switch (press)
            {
                case "one" or "stale":
                    // The button can be pressed exactly where that leads to something.
                    var (canPress, before) = (view.CanBeBought && view.CanPay(view.UnitCost, view.CurrencyName), Left(wallet));
                    shop.OnBuyItem(view, false, true);
                    // An offer counts as a change too. With 100 money and 5 gems the jeans lack
                    // 300, so an offer of 3 gems appears; with 2 gems even both together make 300
                    // of 400, and nothing may happen.
                    Assert.Equal(canPress, Left(wallet) != before);
                    break;
                case "all": shop.OnBuyMaxCount(view); break;
                case "more": shop.OnBuyOneItemCount(view); break;
                case "unlock": shop.OnUnlockItem(view); break;
                // Without an open offer the guard fails and the press does nothing. So "exchange
                // exchange" with 7 gems pays 3 once and leaves 4.
                case "exchange" when exchange is { } offer:
                    run.Bean<IExchangeUIController>().OnOpen();
                    run.Bean<IExchangeUIController>().UpdateGemOutValue(offer.Gems);
                    run.Bean<IExchangeUIController>().Exchange(offer.Buys);
                    // Cleared after the exchange, so that an offer already taken is not taken
                    // again by the next press.
                    exchange = null;
                    break;
            }
        }
        Assert.Equal(left, Left(wallet));

        // Dropped without a word, the next start finds all of it or nothing.
        Assert.Equal(worth, Worth(Start().Bean<IStorageManager>()));
        // The first run still holds its purchases in memory, and now writes them to the store for
        // one more restart.
        run.Preferences.EmergencySave();
        exchange = null;
        // An offer does not outlive a restart, so its part is cut off: "100 5 0 gems:3" becomes
        // "100 5 0".
        Assert.Equal(left.Split(" gems")[0], Left(Start().Bean<IStorageManager>()));

        // A gem is worth a hundred.
        int Worth(IStorageManager wallet) => wallet.Money + 100 * wallet.Gems + (item == Grenade ? 80 * wallet.GetItemCount("Ammo/Grenade")
            : wallet.GetItemCount(item) * item switch { Jeans => 400, Medkit => 200, Pistol => 1200, _ => 3000 });

        string Left(IStorageManager wallet) => $"{wallet.Money} {wallet.Gems} {wallet.GetItemCount(item)}"
            + (item == Grenade ? $" of {wallet.GetItemCount("Ammo/Grenade")}" : "") + (exchange is { } offer ? $" gems:{offer.Gems}" : "");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Each_of_the_supplies_that_he_gets_counts(bool all)
    {
        // Money and level are high enough that neither stands in the way of a supply.
        var run = Start(1_000_000, 10_000, 99);
        var (shop, wallet) = (run.Bean<IShopUIController>(), run.Bean<IStorageManager>());
        foreach (var item in run.Bean<IDatabaseManager>().GetAllInfoByShopCategory<ShopItemInfo>(ShopCategory.Items))
        {
            // Both numbers are read anew for each item, since the statistics add up over the loop.
            var (had, before) = (wallet.GetItemCount(item.GetName()), counted.GetValueOrDefault(GameStatisticsType.BuyConsumables));
            shop.OnItemSelect(item.GetName());
            shop.OnBuyItem(shown!, all, true);
            var got = wallet.GetItemCount(item.GetName()) - had;
            // The statistic must grow by the pieces received and not by one for each purchase,
            // which differs when all are bought at once. A purchase that gives nothing fails as
            // well.
            Assert.Equal((true, got), (got > 0, counted[GameStatisticsType.BuyConsumables] - before));
        }
    }

    [Fact]
    public void Discounts_hold_all_day_and_never_make_a_price_odd()
    {
        // Each call of Discounts starts a new run, so the choice must come out the same without
        // anything kept in memory.
        var first = Discounts();
        Assert.InRange(first.Count, 3, 5);
        Assert.All(first.Values, share => Assert.InRange(share, 0.1f, 0.6f));
        // From 8:00 this leads to 23:00 of the same day; the hour added below reaches midnight,
        // and with it another choice.
        day = day.AddHours(15);
        Assert.Equal(first.Keys, Discounts().Keys);
        day = day.AddHours(1);
        Assert.NotEqual(first.Keys, Discounts().Keys);

        var run = Start(0, 0, 30);
        var shop = run.Bean<IShopUIController>();
        shop.SetFreePrice(Jeans);
        shop.OnItemSelect(Jeans);
        // A free price counts as a discount, and an empty wallet is enough for the purchase that
        // follows.
        Assert.Equal((0, true), (shown!.UnitCost, shown.HasDiscount()));
        shop.OnBuyItem(shown, false, false);
        Assert.True(run.Bean<IStorageManager>().IsItemBought(Jeans));

        IReadOnlyDictionary<ShopItemInfo, float> Discounts() => Start().Bean<IShopUIController>().GetDiscountedItems(false);
    }

    [Fact]
    public void Ammunition_is_filled_up_and_nothing_of_it_is_ever_taken()
    {
        var run = Start(10_000, 0, 2);
        var (shop, wallet) = (run.Bean<IShopUIController>(), run.Bean<IStorageManager>());
        shop.OnItemSelect(Pistol);
        shop.OnBuyItem(shown!, false, true);
        // Fills up to 170 rounds, for 170 money.
        shop.OnBuyAmmoForItem(shown!, true);
        Assert.Equal((10_000 - 1200 - 170, 170), (wallet.Money, wallet.GetItemCount("Ammo/9mm")));
        // 250 is more than filling up would reach. A fill that simply set the count to 170 would
        // take 80 rounds away, so the second press must change neither rounds nor money.
        wallet.SetItemCount("Ammo/9mm", 250, false);
        shop.OnItemSelect(Pistol);
        shop.OnBuyAmmoForItem(shown!, true);
        Assert.Equal((10_000 - 1200 - 170, 250), (wallet.Money, wallet.GetItemCount("Ammo/9mm")));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 5)]
    public void Whoever_buys_a_parachute_has_it_on_his_back(bool all, int count)
    {
        const string Parachute = "Item/Parachute/Controllable";
        var run = Start(10_000, 0, 4);
        var shop = run.Bean<IShopUIController>();
        shop.OnItemSelect(Parachute);
        shop.OnBuyItem(shown!, all, true);
        // Nobody presses for equipping here: the purchase alone puts the parachute into its slot,
        // for one piece as for five.
        Assert.Equal((count, true), (run.Bean<IStorageManager>().GetItemCount(Parachute), run.Bean<ISlotsManager>().IsItemEquipped(Parachute)));
    }

    /// <summary>The bag is not one short: the shop says where the medkit has gone.</summary>
    [Fact]
    public void Whoever_needs_a_medkit_at_once_is_told_that_it_was_used()
    {
        var run = Start(1000, 0, 1);
        var (shop, wallet) = (run.Bean<IShopUIController>(), run.Bean<IStorageManager>());
        shop.OnOpen();
        shop.OnItemSelect(Medkit);
        shop.OnBuyMaxCount(shown!);
        // 1000 would pay for five medkits at 200, yet three are bought, so the bag sets the limit
        // and not the money.
        Assert.Equal((3, false), (shown!.Count, shown.IsUsedAtOnce));
        // Goes to the wallet and past the shop. The view on display has to follow without being
        // selected again.
        wallet.ChangeItemCount(Medkit, -1, false);
        Assert.Equal((2, true), (shown.Count, shown.IsUsedAtOnce));
        shop.OnBuyItem(shown, false, true);
        Assert.Equal((3, false), (shown.Count, shown.IsUsedAtOnce));
    }

    /// <summary>A double barrel shoots faster, but is empty after two shots.</summary>
    [Theory]
    [InlineData("Be4", "T4", "T4")]
    [InlineData("T4", "Be4", "T4")]
    [InlineData("Strikemace", "T4", "Strikemace")]
    public void Of_two_rewards_he_carries_the_better_gun(string first, string second, string carried)
    {
        var run = Start(0, 0, 1);
        // The first two cases give the same guns in both orders and expect the same one, and the
        // third keeps the earlier gun. So neither the first nor the last to arrive wins by its
        // turn.
        foreach (var gun in (string[])[first, second]) run.Bean<IStorageManager>().GiveReward(new() { RewardName = $"Weapon/Shotgun/{gun}", Count = 1 });
        Assert.True(run.Bean<ISlotsManager>().IsItemEquipped($"Weapon/Shotgun/{carried}"));
    }

    [Theory]
    [InlineData(UsableType.Jetpack)]
    [InlineData(UsableType.ControllableParachute)]
    [InlineData(UsableType.RepairKit)]
    [InlineData(Pistol)]
    public void A_thing_that_was_found_needs_no_level(string item)
    {
        var run = Start(0, 0, 1);
        var shop = run.Bean<IShopUIController>();
        shop.OnItemSelect(item);
        // Shows that level 1 is too low for the item, or the check after it is owned would prove
        // nothing.
        Assert.False(shown!.IsLevelReached);
        run.Bean<IStorageManager>().SetItemCount(item, 1, false);
        shop.OnItemSelect(item);
        Assert.Equal((true, true), (shown.IsOwned, shown.IsLevelReached));
        // Some items may already be equipped once they are owned. For the others the button has to
        // work, again without the level.
        if (shown.IsEquiped) return;
        shop.OnEquipItem(shown);
        Assert.Equal((true, true, true), (shown.IsEquiped, shown.IsOwned, shown.IsLevelReached));
    }

    /// <summary>Whether or not he answers which key it shall have.</summary>
    [Fact]
    public void A_power_that_is_bought_lies_on_a_free_key_and_takes_none_from_another()
    {
        var run = Start(1_000_000, 10_000, 99);
        var (shop, slots) = (run.Bean<IShopUIController>(), run.Bean<ISlotsManager>());
        // Four powers are one more than there are free keys.
        var powers = run.Bean<IDatabaseManager>().GetAllInfoByShopCategory<ShopItemInfo>(ShopCategory.Abilities).OfType<AbilityInfo>().Where(static one => one.IsActiveAbility).Take(4).ToArray();
        foreach (var power in powers)
        {
            shop.OnItemSelect(power.GetName());
            shop.OnBuyItem(shown!, false, true);
        }
        // No key is ever chosen here. The first three powers take the free keys in turn; the
        // fourth is bought but stays without one, as taking a key would turn one of the first
        // three to false.
        Assert.Equal([true, true, true, false], powers.Select(power => slots.IsItemEquipped(power.GetName())));
    }

    /// <summary>He has other powers on all keys, and chooses which one makes room.</summary>
    [Fact]
    public void A_jetpack_takes_only_the_key_that_he_chooses()
    {
        var run = Start(0, 0, 1);
        var (shop, slots) = (run.Bean<IShopUIController>(), run.Bean<ISlotsManager>());
        // Fills each key that the test looks at, so that no free one is left for the jetpack.
        string[] powers = [AbilityNames.RopeAbility, AbilityNames.KickAbility, AbilityNames.FlyAbility];
        for (var key = 0; key < powers.Length; key++) slots.EquipAbilityInSlot(powers[key], key);
        foreach (var item in (string[])[AbilityNames.JetpackAbility, UsableType.Jetpack]) run.Bean<IStorageManager>().SetItemCount(item, 1, false);
        shop.OnItemSelect(UsableType.Jetpack);
        shop.OnEquipItem(shown!);
        // The jetpack itself is equipped at once, while its power waits: the keys stay as they
        // were until one is chosen.
        Assert.True(slots.IsItemEquipped(UsableType.Jetpack));
        Assert.Equal(powers, Keys());
        shop.EquipAbilityInSlot(1);
        Assert.Equal([powers[0], AbilityNames.JetpackAbility, powers[2]], Keys());

        // A key without a power gives null instead of failing, so the comparison shows which one
        // is empty.
        IEnumerable<string?> Keys() => Enumerable.Range(0, powers.Length).Select(key => slots.GetAbilityInSlot(key)?.GetName());
    }

    [Fact]
    public void Whoever_has_bought_a_vehicle_has_it_brought_for_a_tenth_of_its_price()
    {
        const string Car = "Vehicle/Car/Brisko";
        var run = Start(100_000, 0, 30);
        var (shop, wallet) = (run.Bean<IShopUIController>(), run.Bean<IStorageManager>());
        List<string> brought = [];
        var obstacle = DeliveryObstacle.StandsNear;
        shop.SetVehicleDeliveryManager(StandIn.Of<IVehicleDeliveryManager>(("GetObstacle", _ => obstacle), ("OrderVehicle", given => { brought.Add((string)given[0]!); return null; })));
        shop.OnItemSelect(Car);
        shop.OnBuyItem(shown!, false, true);
        var left = wallet.Money;
        // While something stands in the way the order is refused before anything is paid or
        // brought.
        Assert.False(shop.OnOrderItem(shown!));
        Assert.Equal((0, 100_000 - shown!.UnitCost), (brought.Count, left));
        obstacle = DeliveryObstacle.None;
        // Selected again, so that the view is made with the new answer about the obstacle.
        shop.OnItemSelect(Car);
        Assert.True(shop.OnOrderItem(shown!));
        Assert.Equal((Car, left - shown!.UnitCost / 10), (Assert.Single(brought), wallet.Money));
        wallet.Money = 20;
        shop.OnItemSelect(Car);
        // The parts are evaluated from left to right, so the shortage and the money are read after
        // the refused order. The fee is a tenth of the price, and 20 of it are there.
        Assert.Equal((false, shown!.UnitCost / 10 - 20, 20), (shop.OnOrderItem(shown!), shown!.ShortOf, wallet.Money));
    }

    [Fact]
    public void Having_a_vehicle_brought_never_costs_more_than_a_tenth_of_it_or_fifty()
    {
        var run = Start(int.MaxValue, int.MaxValue, 99);
        var shop = run.Bean<IShopUIController>();
        foreach (var vehicle in run.Bean<IDatabaseManager>().GetAllInfoByShopCategory<ShopItemInfo>(ShopCategory.SaleableVehicle))
        {
            shop.OnItemSelect(vehicle.GetName());
            // Prices in gems are turned into money at a hundred each, so that one limit fits all
            // vehicles.
            var worth = vehicle.CurrencyPrice * (vehicle.CurrencyName == SelectiveStringTagsContainer.Gems ? 100 : 1);
            // The limit is a tenth but at least 50, and never above the vehicle's own worth. At
            // 10000 it is 1000, at 300 it is 50, and at 30 it is 30.
            Assert.InRange(shown!.OrderPrice, 1, Math.Min(worth, Math.Max(50, worth / 10)));
        }
    }

    [Theory]
    [InlineData(0, 1, "")]
    [InlineData(0, 1, Pistol)]
    [InlineData(12_000, 6, Pistol)]
    [InlineData(60_000, 15, "Weapon/Melee/K25")]
    public void The_first_shelf_has_his_gun_armour_a_medkit_and_better_guns_that_he_can_nearly_pay(int money, int level, string inHand)
    {
        var run = Start(money, 0, level);
        var shop = run.Bean<IShopUIController>();
        // He owns the pistol in each case, but it leads the shelf only where it is also in his
        // hand.
        run.Bean<IStorageManager>().GiveReward(new() { RewardName = Pistol, Count = 1 });
        shop.SetWeaponInPlayerHand(inHand);
        shop.OnOpen();
        shop.OnCategorySelect(ShopCategory.Recommend, true);
        // These come first and in this order. With empty hands or a melee weapon the list starts
        // with the armour.
        string[] always = [.. inHand == Pistol ? [Pistol] : Array.Empty<string>(), UsableType.Armor, Medkit];
        Assert.Equal(always, shelf.Take(always.Length).Select(static item => item.Name));
        Assert.Equal(money > 0, shelf.Count > always.Length);
        // Nearly means up to a tenth more than he has: with 12000 a gun may cost about 13200. Free
        // items do not belong here.
        Assert.All(shelf.Skip(always.Length), item => Assert.Equal((ShopItemType.Weapon, true), (item.ItemType, item.Price >= 1 && item.Price <= money * 1.1f)));
    }

    /// <summary>
    /// A negative amount means a restart: the wallet stays as it was loaded, and gems and level are
    /// ignored. Zero is a real amount and empties the wallet.
    /// </summary>
    private SavedRun Start(int money = -1, int gems = 0, int level = 1)
    {
        var test = new TestWorld();
        StandIn.Of<IShopView>(
            ("GetActiveCategories", _ => new[] { ShopCategory.Body, ShopCategory.Head, ShopCategory.Melee, ShopCategory.Pistols, ShopCategory.Items, ShopCategory.Recommend }),
            ("UpdateItem", item => shown = (ShopItemInfoView)item[0]!),
            ("UpdateItemList", items => shelf = (List<ShopItemInfoView>)items[0]!));
        StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", deed =>
        {
            // Adds up amounts by kind of event. Events whose second argument is no whole number
            // are passed over.
            if (deed[1] is int count) counted[(GameStatisticsType)deed[0]!] = counted.GetValueOrDefault((GameStatisticsType)deed[0]!) + count;
            return null;
        }));
        StandIn.Of<IExchangeView>(("Open", offer =>
        {
            // Only the opening with two arguments carries an offer, the gems and whether a
            // purchase follows.
            if (offer.Length == 2) exchange = ((int)offer[0]!, (bool)offer[1]!);
            return null;
        }));
        StandIn.Of<ITimeManager>(("GetServerTime", time =>
        {
            // The argument is handed back to the caller through the array, so the assignment sets
            // the caller's time.
            if (time.Length == 1) time[0] = day;
            return true;
        }));
        // The value of 100 for a gem is what Worth and the expected offers reckon with, so they
        // have to change together.
        var run = new SavedRun(store, test, Databases.Filled, new SlotsManager(), new StorageManager(), new StatsManager(), new OffersManager(),
            new ShopUIController(), new ExchangeUIController { exchangeValue = 100 });
        Assert.Empty(run.Problems);
        if (money < 0) return run;
        var wallet = run.Bean<IStorageManager>();
        (wallet.Money, wallet.Gems, wallet.Lvl) = (money, gems, level);
        return run;
    }

}
