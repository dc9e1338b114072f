/*
 * Brings the player into situations that change the display and checks which words, keys and parts
 * he then sees. The tests act through keys and game managers, run the game for a moment so that
 * the views can follow, and read the result from the HUD, the shop or the messages on screen.
 * Wallet and Slots give him belongings directly, where earning them would take too long. Many
 * tests first make sure that the opposite was true before, and end by asking for no problems in
 * the log.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What the display says, and what it keeps to itself.</summary>
public sealed class HudTests : CityPlay
{
    /// <summary>
    /// Asked for at each use, so a test works with the store that is registered at that moment.
    /// </summary>
    private static IStorageManager Wallet => GlobalContext.Instance.GetBean<IStorageManager>();
    private static ISlotsManager Slots => GlobalContext.Instance.GetBean<ISlotsManager>();

    /// <summary>
    /// Cast to the class itself, because the tests look at its tips, buttons and panels.
    /// </summary>
    private CommonGameView Hud => (CommonGameView)game.Ask<ICommonGameView>();

    /// <summary>Otherwise he looks for his old one for the rest of the evening.</summary>
    [Fact]
    public void Whoever_is_given_a_weapon_reads_which_one_makes_room_for_it()
    {
        // Both are shotguns, so the second one claims the place of the first.
        foreach (var weapon in (string[])["Weapon/Shotgun/T4", "Weapon/Shotgun/Strikemace"])
            game.Ask<IRewardManager>().GiveReward([new() { RewardName = weapon, Count = 1 }]);
        game.Run(1.5f);
        game.Show("makes room");
        // Compares the whole list of messages: a second one, such as for the first gun, would fail
        // the test, too.
        Assert.Equal(["Strikemace. Takes the place of: T4 pump-action"], game.World.Scenes.FindAll<InGameMessage>().Select(static news => news.messageText.Value));
        Assert.Empty(game.Problems);
    }

    /// <summary>Not minutes later, when he has nothing else to do.</summary>
    [Fact]
    public void The_first_red_dot_is_explained_at_once()
    {
        game.Desert();
        // The crime makes him wanted before a red dot appears.
        game.Ask<IPoliceManager>().PlayerCreateCriminal(Criminal.KillNPC, -1, player.GetPlayerPosition());
        game.Run(1.2f);
        // Single throws when there is no such tip or more than one, so the test cannot look at the
        // wrong one.
        var tip = Hud.tips.Single(static tip => tip.GetTipName() == TipType.RedDots).animationElement;
        Assert.False(tip.Object.IsActiveInHierarchy);
        game.Until(() =>
        {
            // The dot is set again at each check. Once the tip is seen nobody renews it, and that
            // is how the dot disappears for the next step.
            game.Ask<IMapManager>().SetMapIcon(int.MaxValue, MapIconType.RedDot, player.GetPlayerPosition() + new Vector3(140, 0, 0), Quaternion.Identity);
            return tip.Object.IsActiveInHierarchy;
        }, within: 2, "The word");
        // He has not read it when the dot is gone, so the next one is explained as well.
        game.Until(() => !tip.Object.IsActiveInHierarchy, within: 2, "Silence");
        // True means that the tip is still to be explained. The default is the opposite, so a
        // value that was not stored fails as well.
        Assert.True(GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(TipType.RedDots, false));
        Assert.Empty(game.Problems);
    }

    /// <summary>However often something was won before, and in a small window, too.</summary>
    [Fact]
    public void What_was_won_flies_to_its_place_without_growing()
    {
        // The small window gives the HUD another scale than 1 to 1, which a flying reward could
        // wrongly apply again.
        game.World.Part<Canvases>().Resize(960, 540);
        game.Run(0.1f);
        // Six prizes with two seconds between them, because a scale that is multiplied each time
        // shows after several rounds.
        for (var prize = 0; prize < 6; prize++)
        {
            Hud.RewardVisualize(null, Hud.mapPanelTransform, isWeaponReward: true);
            // The reward must have the scale of the HUD itself, within 0.01, however many came
            // before it.
            Assert.All(Hud.Object.Children.ToArray().Where(static one => one.Name.StartsWith("Flying reward", StringComparison.Ordinal)),
                flying => Assert.Equal(Hud.Transform.Scale.X, flying.Transform.Scale.X, 0.01f));
            game.Run(2);
        }
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Nobody_healthy_reads_that_he_is_hurt()
    {
        game.Desert();
        var tip = Hud.tips.Single(static tip => tip.GetTipName() == TipType.Heal).animationElement;
        // Takes 70 percent of his full health, so that the tip has a reason, and leaves him alive.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = player.GetPlayerMaxHP() * 0.7f, DamageType = DamageType.Fire });
        game.Until(() => tip.Object.IsActiveInHierarchy, within: 4, "The word");
        // The tip stays in view for a while before he is healed, unlike the red dot above, whose
        // tip vanishes almost at once.
        game.Run(2.5f);
        player.HealPlayer(player.GetPlayerMaxHP());
        game.Until(() => !tip.Object.IsActiveInHierarchy, within: 1.5f, "Silence");
        // False means that the tip counts as read. The default is true, so a value that was not
        // stored fails.
        Assert.False(GlobalContext.Instance.GetBean<IPreferenceManager>().LoadValue(TipType.Heal, true));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_is_hunted_sees_no_shop_but_finds_it_by_its_key()
    {
        game.Desert();
        game.Run(1);
        // The part must be visible before the hunt, or its absence afterwards would say nothing.
        Assert.True(IsSeen("Wealth"));
        var police = game.Ask<IPoliceManager>();
        while (police.CurrentCriminalStars() < 1) police.PlayerCreateCriminal(Criminal.KillCar, -1, player.GetPlayerPosition());
        game.Run(1);
        Assert.False(IsSeen("Wealth"));
        // Money that comes in shows the part again even while he is hunted; five seconds later it
        // must be hidden once more.
        Wallet.Money += 10;
        game.Run(0.2f);
        Assert.True(IsSeen("Wealth"), "He has earned something.");
        game.Run(5);
        Assert.False(IsSeen("Wealth"));
        // From the shop to skills and map, and back into the street.
        foreach (var (key, page) in ((Keys, Type)[])[(Keys.I, typeof(IShopView)), (Keys.K, typeof(ISkillView)), (Keys.M, typeof(IMapView)), (Keys.I, typeof(IShopView))])
        {
            // Each key is pressed while the page before it is still open, so this also tests the
            // change from one page to the next.
            game.Tap(key);
            game.Run(0.3f);
            Assert.IsAssignableFrom(page, GlobalContext.Instance.GetBean<IPanelManager>().GetCurrentOpenedContentView());
        }
        game.Tap(Keys.I);
        game.Run(0.3f);
        // With the last page closed, time has to run again.
        Assert.Equal(1, Time.Scale);
        police.ResetCriminalPoints(false);
        // The display returns by itself after the hunt, within these five seconds.
        game.Run(5);
        Assert.True(IsSeen("Wealth"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void At_the_wheel_bare_hands_are_not_seen_but_the_next_weapon_is_drawn_all_the_same()
    {
        var inventory = game.Ask<IInventoryManager>();
        Wallet.SetItemCount("Weapon/Pistol/G71", 1, false);
        // Equips the pistol if it is not in a slot yet, so that there is something besides bare
        // hands to change to.
        if (!Slots.IsItemEquipped("Weapon/Pistol/G71")) Slots.EquipItem("Weapon/Pistol/G71");
        while (inventory.GetCurrentWeapon()?.WeaponType is not WeaponType.Melee) Next();
        // Remembered before the car is made, which is then placed beside him.
        var street = player.GetPlayerPosition();
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], street + new Vector3(1.9f, 0.2f, 0), Quaternion.Identity, -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => player.IsPlayerCarDrive(), 10, "Getting in");
        game.Run(1);
        game.Show("at the wheel");
        // At most five changes, ending as soon as he holds something other than a melee weapon.
        // The check below then says whether that worked.
        for (var i = 0; i < 5 && inventory.GetCurrentWeapon()?.WeaponType is WeaponType.Melee; i++) Next();
        Assert.NotEqual(WeaponType.Melee, inventory.GetCurrentWeapon()!.WeaponType);
        Assert.Empty(game.Problems);

        void Next()
        {
            game.Tap(Keys.X);
            // The change of weapon takes its time; asking earlier would still give the old one.
            game.Run(1.5f);
        }
    }

    /// <summary>Whoever has laid the licence aside in the shop would otherwise carry a jetpack that does nothing.</summary>
    [Fact]
    public void A_jetpack_that_is_picked_up_shows_its_key_and_flies()
    {
        // Laid aside first, so that picking one up has to equip it again.
        Slots.UnequipItem("Jetpack");
        game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Item/Jetpack", 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(1);
        Assert.True(Slots.IsItemEquipped(UsableType.Jetpack), "He has not picked it up.");
        game.Show("jetpack");
        Assert.True(Hud.abilityButtons[0].Button.Object.IsActiveInHierarchy, "No key is shown.");
        // The key is looked up from the button that is shown, so the test presses what the player
        // would read there.
        game.Tap(Controls.KeyOf(Hud.abilityButtons[0].InputButton.Type));
        game.Run(0.5f);
        // A visible button is not enough; the key has to lift him off.
        Assert.IsAssignableFrom<IFlyPlayerActor>(game.Ask<ICurrentActorProcessor>().GetCurrentActor());
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_jetpack_that_is_picked_up_takes_no_key_from_other_powers()
    {
        Slots.UnequipItem("Jetpack");
        // Three powers fill the three slots that are checked at the end.
        string[] powers = ["Kick", "Rope", "Telekinesis"];
        foreach (var power in powers)
        {
            Wallet.SetItemCount(power, 1, false);
            Slots.EquipItem(power);
        }
        game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Item/Jetpack", 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(1);
        Assert.True(Slots.IsItemEquipped(UsableType.Jetpack), "He has not picked it up.");
        // Compares names and order. A slot that was emptied gives null, and one taken by the
        // jetpack gives its name; both fail.
        Assert.Equal(powers, Enumerable.Range(0, 3).Select(key => Slots.GetAbilityInSlot(key)?.GetName()));
    }

    [Fact]
    public void What_he_achieves_on_the_run_is_told_afterwards_in_one_line()
    {
        game.Desert();
        // Collects each text once, however long it stays on screen.
        var (police, deeds, seen) = (game.Ask<IPoliceManager>(), GlobalContext.Instance.GetBean<IGameStatisticsManager>(), new HashSet<string>());
        while (police.CurrentCriminalStars() < 1) police.PlayerCreateCriminal(Criminal.KillCar, -1, player.GetPlayerPosition());
        game.Run(1);
        // Twenty of each deed, which is expected to bring one achievement per kind and so three in
        // all.
        foreach (var type in (GameStatisticsType[])[GameStatisticsType.Headshot, GameStatisticsType.KillCops, GameStatisticsType.DestroyVehicles]) deeds.SendSimpleEvent(type, 20);
        Look(5);
        // The first letter is left out so that both spellings, with a capital and without, are
        // found.
        Assert.DoesNotContain(seen, static text => text.Contains("chievement", StringComparison.Ordinal));
        police.ResetCriminalPoints(false);
        // Longer than before, because the news has to wait for the end of the hunt.
        Look(12);
        // Single fails when the achievements are told one by one, and returns the one text for the
        // comparison.
        Assert.Equal("3 achievements", Assert.Single(seen, static text => text.Contains("chievement", StringComparison.Ordinal)));

        void Look(float seconds)
        {
            // Looks five times a second, so that a message which comes and goes between two checks
            // of the test is not lost.
            for (; seconds > 0; seconds -= 0.2f)
            {
                game.Run(0.2f);
                seen.UnionWith(game.World.Scenes.FindAll<InGameMessage>().Select(static news => news.messageText.Value));
            }
        }
    }

    [Fact]
    public void Whoever_has_everything_is_sent_to_no_empty_shelf_and_to_no_skill()
    {
        Wallet.SkillPoints = 60;
        // Opens the shop and closes it again before the hint is looked for.
        game.Tap(Keys.I, 0.5f);
        game.Tap(Keys.I, 0.5f);
        // The hint has to be there at first, so that its absence later is the effect of owning
        // everything.
        Assert.True(IsSeen("Learn a skill"));
        // Gives him as many of each thing as he can own: the maximum where the item has one,
        // otherwise a single piece.
        foreach (var item in GlobalContext.Instance.GetBean<IDatabaseManager>().GetAllInfoByType<ShopItemInfo>())
            Wallet.SetItemCount(item.GetName(), item is ItemInfo { MaxCount: var most } ? most : 1, false);
        game.Tap(Keys.I);
        game.Run(0.5f);
        game.Show("the shop of a rich man");
        // Even then the shop must open on a page that has something on it.
        Assert.Contains(game.World.Scenes.FindAll<ItemViewButton>(), static item => item.Object.IsActiveInHierarchy);
        game.Tap(Keys.I);
        game.Run(0.5f);
        Assert.False(IsSeen("Learn a skill"));
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        // The counter of skill points has to go too, since nothing is left to spend them on.
        Assert.False(game.World.Scenes.Find<MainUIView>()!.skillsCounter!.backgroundIcon.Object.IsActive);
    }

    /// <summary>Time stands still there, so he can buy one in the middle of a fight.</summary>
    [Fact]
    public void Whoever_misses_something_comes_to_the_shop_by_its_key()
    {
        var shop = (ShopView)game.Ask<IShopView>();
        // In the order of the keys 4 to 7, because LeadsToShop uses the distance from 4 as the
        // index: key 6 gives 2, the armour.
        string[] supplies = ["Item/RepairKit", "Item/SmallMedkit", "Item/Armor", "Item/StaminaKit"];
        foreach (var item in supplies) Wallet.SetItemCount(item, 0, false);
        // At his first level there is no armour for sale.
        Assert.Equal([false, true, false, true], ((Keys[])[Keys.Digit4, Keys.Digit5, Keys.Digit6, Keys.Digit7]).Select(LeadsToShop));
        // One level up changes the answer for key 6 alone.
        Wallet.Lvl = 2;
        Assert.Equal([false, true, true, true], ((Keys[])[Keys.Digit4, Keys.Digit5, Keys.Digit6, Keys.Digit7]).Select(LeadsToShop));
        // The last one, and again because he is in a hurry.
        Wallet.SetItemCount("Item/SmallMedkit", 1, false);
        // He has to be hurt, so that the medkit has something to heal.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = player.GetPlayerHP() * 0.3f });
        // With one left, the key uses it up and the shop stays closed.
        Assert.Equal((false, 0), (LeadsToShop(Keys.Digit5), Wallet.GetItemCount("Item/SmallMedkit")));
        // Now he has none, yet a second press right after the first must not throw him out of the
        // fight into the shop.
        Assert.False(LeadsToShop(Keys.Digit5));
        // Lets that moment pass, so that the next refusal comes from the open choice of weapons
        // and not from haste.
        game.Run(3);
        // Among the weapons the same keys mean weapons.
        game.Tap(Keys.Tab);
        Assert.False(LeadsToShop(Keys.Digit5));
        game.Run(1);
        player.CallDie();
        game.Run(1);
        Assert.False(LeadsToShop(Keys.Digit5), "He is dead.");
        Assert.Empty(game.Problems);

        // Presses the key and tells whether the shop opened. If so, it checks that the right item
        // is on display and closes the shop again, so that each call begins and ends in the
        // street.
        bool LeadsToShop(Keys key)
        {
            game.Tap(key);
            game.Run(0.3f);
            if (!shop.IsActive()) return false;
            Assert.Equal(supplies[key - Keys.Digit4], shop.itemInfoPanel.Info.Name);
            game.Tap(Keys.I);
            game.Run(0.3f);
            // Time must run again, or the next key would be pressed in a world that stands still.
            Assert.Equal((false, 1), (shop.IsActive(), Time.Scale));
            return true;
        }
    }

    /// <summary>A jetpack leaves him one hand.</summary>
    [Theory]
    [InlineData("Weapon/Pistol/G71", true)]
    [InlineData("Weapon/Heavy/G4", false)]
    public void In_flight_he_sees_only_a_weapon_that_fires_there(string weapon, bool isSeen)
    {
        var (inventory, actors) = (game.Ask<IInventoryManager>(), game.Ask<ICurrentActorProcessor>());
        Wallet.SetItemCount(weapon, 1, false);
        Slots.EquipItem(weapon);
        // Changes weapons up to nine times and stops at the wanted one. The check below names the
        // weapon he ended up with if it was not reached.
        for (var i = 0; i < 9 && inventory.GetCurrentWeaponInfo()?.GetName() != weapon; i++) game.Tap(Keys.X, 1);
        Assert.Equal(weapon, inventory.GetCurrentWeaponInfo()?.GetName());
        game.Run(1);
        // On the ground both weapons are shown, so a difference in the air comes from the flight.
        Assert.True(IsArmed());
        game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Item/Jetpack", 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(1);
        game.Tap(Keys.Digit1);
        game.Until(() => actors.GetCurrentActor() is IFlyPlayerActor, within: 3, "The flight");
        game.Run(1);
        game.Show($"flies armed {isSeen}");
        // What is shown must agree with whether he can shoot: both true for the pistol, both false
        // for the heavy gun.
        Assert.Equal((isSeen, isSeen), (actors.CurrentActorCanShoot(), IsArmed()));
        game.Tap(Keys.Digit1);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 9, "The ground");
        game.Run(0.1f);
        // Back on the street the weapon has to reappear, also when it was hidden in the air.
        Assert.True(IsArmed());

        // The crosshair then is no more than a point.
        bool IsArmed() => Hud.Need<HudScreen.HandsFull>() is var hands && hands.Lowest == hands.Weapon
            && ((DefaultView)game.Ask<IDefaultView>()).crosshairParts.Count(static part => part.Object.IsActive) > 1;
    }

    /// <summary>A tank fires its own guns, and whoever flies or steers a boat needs both hands.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Kelvo"), InlineData("Vehicle/Moto/Sport"), InlineData("Vehicle/Special/Tank"), InlineData("Vehicle/Special/PoliceHelicopter")]
    [InlineData("Vehicle/Special/HelicopterShark"), InlineData("Vehicle/Special/MechBD100"), InlineData("Vehicle/Special/Aircraft"), InlineData("Vehicle/Special/LaunchShip")]
    public void At_the_wheel_he_sees_his_own_weapon_only_where_it_fires(string vehicle)
    {
        var (hands, inventory) = (Hud.Need<HudScreen.HandsFull>(), game.Ask<IInventoryManager>());
        Wallet.SetItemCount("Weapon/SMG/Chick", 1, false);
        Slots.EquipItem("Weapon/SMG/Chick");
        for (var i = 0; i < 9 && inventory.GetCurrentWeaponInfo()?.GetName() != "Weapon/SMG/Chick"; i++) game.Tap(Keys.X, 1);
        game.Desert();
        // The ship needs water; the other vehicles stand on land. The seat is checked at once,
        // because everything below would be about a man on foot otherwise.
        Assert.True(TakeSeat(vehicle, vehicle.EndsWith("Ship") ? new(290, -2, 1000) : new(-560, 0.2f, -1214), Quaternion.Identity));
        game.Run(1);
        // Both are read before the trigger is pulled, so that the ammunition can be compared
        // afterwards.
        var (loaded, isSeen) = (inventory.GetLoadedAmmo(), hands.Lowest == hands.Weapon);
        game.Hold(Keys.MouseLeft);
        game.Run(1.5f);
        game.LetGo(Keys.MouseLeft);
        // The test keeps no list of which vehicle allows what. If his own ammunition went down,
        // the weapon has to be visible; if it stayed the same, it has to be hidden.
        Assert.Equal(inventory.GetLoadedAmmo() < loaded, isSeen);
    }

    [Fact]
    public void On_the_board_he_reads_what_the_key_does()
    {
        game.Desert();
        Wallet.SetItemCount("Clothes/SkateBoard/Default", 1, false);
        Slots.EquipItem("Clothes/SkateBoard/Default");
        // Room around him, so that nothing else nearby offers the same key another meaning.
        game.ClearGround(player.GetPlayerPosition(), 40, all: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ISkateBoardPlayerActor, within: 5, "The board");
        game.Run(1);
        Assert.Equal("Put the board away", Words());
        // Beside him on his right, wherever he looks, and close enough for the key to mean the
        // motorcycle now.
        game.AddVehicle("Vehicle/Moto/Sport", player.GetPlayerPosition() + player.GetPlayerTransform().Right * 1.5f + Vector3.UnitY * 0.1f, player.GetPlayerTransform().Rotation);
        game.Run(0.3f);
        game.Show("beside a motorcycle");
        Assert.Equal("Get on", Words());
        // The words and the key have to agree: he must end up on the motorcycle and not merely put
        // the board away.
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 9, "The motorcycle");

        // The button holds more than one text at times; the last is the one that says what the key
        // does.
        string Words() => game.World.Scenes.Find<SkateboardView>()!.interactButton.Object.FindAll<Text>().Last().Value;
    }

    [Fact]
    public void Whoever_swims_sees_no_weapon()
    {
        var (hands, actors) = (Hud.Need<HudScreen.HandsFull>(), game.Ask<ICurrentActorProcessor>());
        // Kept for the way back, since he is moved far away to the sea.
        var place = player.GetPlayerPosition();
        // The weapon is in view on land, so its absence in the water means something.
        Assert.Same(hands.Weapon, hands.Lowest);
        player.TeleportPlayer(Mischief.Sea, Quaternion.Identity, isForceTeleport: true);
        game.Until(() => actors.GetCurrentActor() is ISwimmingPlayerActor, within: 3, "The water");
        // A moment for the display to follow the change of actor.
        game.Run(0.1f);
        Assert.NotSame(hands.Weapon, hands.Lowest);
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        // Waits for the display itself, as it returns some time after he has reached land.
        game.Until(() => hands.Lowest == hands.Weapon, within: 3, "The shore");
    }

    /// <summary>
    /// Each case names what he picks up, the words he should read, the key to press and the kind of
    /// actor he should then be.
    /// </summary>
    [Theory]
    [InlineData("Pickup/Item/Parachute", "Parachute", Keys.Space, typeof(IParachutePlayerActor))]
    [InlineData("Pickup/Item/Jetpack", "Start the jetpack", Keys.Digit1, typeof(IFlyPlayerActor))]
    public void Whoever_falls_reads_which_key_saves_him(string gear, string words, Keys key, Type way)
    {
        game.Ask<IPickupManager>().CreatePickupConsumable(gear, 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(1);
        // High enough that he is still falling when the words are read and the key is pressed.
        player.TeleportPlayer(player.GetPlayerPosition() + Vector3.UnitY * 150, Quaternion.Identity, isForceTeleport: true);
        // The hint belongs to the fall, so the test waits for it to begin before it looks.
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IFreeFallPlayerActor, within: 4, "The fall");
        game.Run(0.3f);
        // The text also has to be visible: one with the same words in a hidden part of the display
        // does not count.
        Assert.Contains(game.World.Scenes.FindAll<Text>(), text => text.Value == words && text.Object.IsActiveInHierarchy);
        game.Tap(key);
        game.Run(0.3f);
        Assert.IsAssignableFrom(way, game.Ask<ICurrentActorProcessor>().GetCurrentActor());
    }

    /// <summary>
    /// Asks whether the part and all above it are active. A name that is not found throws instead
    /// of passing for hidden.
    /// </summary>
    private bool IsSeen(string part) => Hud.Object.Find(part)!.IsActiveInHierarchy;
}
