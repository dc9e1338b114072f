/*
 * Plays the shop and the pages around it, mostly with real mouse movements and clicks at pixel
 * positions, and some keys. The tests check what a purchase costs and leaves equipped, how the
 * figure and its weapon behave, and where the selection stands after upgrades. Wallet and slots
 * come from the running game, so amounts are compared with the game's own state and not only with
 * what the page says. Click, MiddleOf and GoOn are shared: they turn an element into a place,
 * press there, and make sure that he can walk again.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Shopping in the middle of the street, with the mouse alone.</summary>
public sealed class ShopMouseTests : CityPlay
{
    private const string Wanted = "Clothes/Body/Skin1";

    private readonly IStorageManager wallet;
    private readonly ISlotsManager slots;

    /// <summary>
    /// The base constructor has run by now, so the game is there to be asked.
    /// </summary>
    public ShopMouseTests() => (wallet, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());

    [Fact]
    public void What_is_clicked_is_bought_once_worn_at_once_and_kept_on_the_way_to_the_menu_and_back()
    {
        wallet.Money = 5000;
        game.Tap(Keys.I);
        var shop = (ShopView)game.Ask<IShopView>();
        game.Until(shop.IsActive, within: 3, "The shop");
        game.Run(0.5f);
        Click(MiddleOf(game.World.Scenes.FindAll<Text>().Find(static text => text.Value == "Clothes")!.Element));
        game.Show("shelf");
        Click(MiddleOf(game.World.Scenes.FindAll<ItemViewButton>().Find(static one => one.GetItemInfo() == Wanted)!.button.Need<Element>()));
        game.Show("chosen");
        var price = shop.itemInfoPanel.Info.UnitCost;
        Assert.Equal((Wanted, true), (shop.itemInfoPanel.Info.Name, price > 0));

        // Twice, as an impatient hand does.
        var button = MiddleOf(shop.itemInfoPanel.buyButton);
        // Both clicks go to the place worked out beforehand, so the second one hits whatever has
        // appeared there after the first.
        Click(button);
        Click(button);
        game.Run(0.4f);
        game.Tap(Keys.Enter);
        game.Show("bought");
        // One piece and one price: a second purchase would show in the count or in the money.
        Assert.Equal((1, 5000 - price), (wallet.GetItemCount(Wanted), wallet.Money));
        Assert.True(slots.IsItemEquipped(Wanted));

        GoOn("after the shop");
        game.Tap(Keys.Escape);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, within: 3, "The menu");
        game.Run(0.5f);
        game.Show("menu");
        GoOn("after the menu");
        Assert.Equal((1, 5000 - price, true), (wallet.GetItemCount(Wanted), wallet.Money, slots.IsItemEquipped(Wanted)));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_gun_that_stood_on_the_shelf_is_no_larger_in_the_hand()
    {
        game.Tap(Keys.I);
        var shop = (ShopView)game.Ask<IShopView>();
        game.Until(shop.IsActive, within: 3, "The shop");
        // Pistols come twice, with another weapon between, because a size that grew with each
        // change would only show on the way back.
        foreach (var shelf in new[] { ShopCategory.Pistols, ShopCategory.Melee, ShopCategory.Pistols })
        {
            shop.OnItemTypeButtonClick(shelf);
            game.Run(0.5f);
            var held = game.World.Scenes.Find<ShopMannequin>()!.WeaponPlaceholder.Object.Children[0];
            // A vector of three ones has a length of about 1.73, so the range allows an even scale
            // of roughly 0.92 to 1.10.
            Assert.InRange(held.Transform.LocalScale.Length(), 1.6f, 1.9f);
        }
        // He aims with it, although the street stands still.
        game.Run(1.5f);
        game.Show("aiming");
        var body = game.World.Scenes.Find<ShopMannequin>()!.Need<Animator>();
        // Not being at ease is how aiming shows here, and the same state is expected again at the
        // end, once the weapon shelf is left.
        Assert.False(body.State().Is(ShopMannequin.IdleStateName));
        // He waves in a new hat, and then stands at ease.
        shop.OnItemTypeButtonClick(ShopCategory.Head);
        game.Run(5);
        Assert.True(body.State().Is(ShopMannequin.IdleStateName));
    }

    [Fact]
    public void A_drag_turns_the_figure_and_the_wheel_chooses_nothing()
    {
        foreach (var (key, type) in ((Keys, Type)[])[(Keys.K, typeof(SkillView)), (Keys.I, typeof(ShopView))])
        {
            game.Tap(key);
            game.Run(1);
            // More than one page may have a touch pad, so the right one is found by the page above
            // it.
            var stage = game.World.Scenes.FindAll<InputTouchPad>().Single(pad => pad.Object.FindUp<BaseView>()?.GetType() == type).Need<Element>();
            var (from, before) = (MiddleOf(stage), Figure());
            game.World.Part<Input>().MoveMouse(from);
            // The mouse gets a frame to arrive before the button goes down, so the jump to the
            // stage is not part of the drag.
            game.Frame();
            game.Hold(Keys.MouseLeft);
            for (var i = 0; i < 20; i++)
            {
                // Twenty steps of 10 pixels, 200 in all, with a frame for each so that the figure
                // can follow. That has to turn it by 30 to 80 degrees.
                game.World.Part<Input>().MoveMouse(from += new Vector2(10, 0));
                game.Frame();
            }
            game.LetGo(Keys.MouseLeft);
            game.Frame();
            Assert.InRange(Maths.Angle(before, Figure()), 30, 80);
        }
        var shop = (ShopView)game.Ask<IShopView>();
        shop.OnItemTypeButtonClick(ShopCategory.Body);
        game.Run(0.3f);
        var chosen = shop.itemInfoPanel.Info.Name;
        // The mouse rests on a tile that is not the chosen one, so a wheel that chose what lies
        // under it would be found out.
        var other = game.World.Scenes.FindAll<ItemViewButton>().First(tile => tile.GetItemInfo() != chosen && tile.Object.IsActiveInHierarchy);
        game.World.Part<Input>().MoveMouse(MiddleOf(other.button.Need<Element>()));
        game.Run(0.3f);
        for (var notch = 0; notch < 4; notch++)
        {
            // Two notches one way and two back, checked after each, since a choice that moved and
            // returned would look right at the end.
            game.World.Part<Input>().TurnWheel(notch < 2 ? -1 : 1);
            game.Run(0.2f);
            Assert.Equal(chosen, shop.itemInfoPanel.Info.Name);
        }
        // Shows that the choice can move at all; without it the wheel check would also pass on a
        // frozen list.
        game.Tap(Keys.Right);
        Assert.NotEqual(chosen, shop.itemInfoPanel.Info.Name);

        Quaternion Figure() => game.World.Scenes.Find<ShopMannequin>()!.Transform.Rotation;
    }

    /// <summary>Other buttons appear where he has just pressed: none of them may take his money or lead elsewhere.</summary>
    [Fact]
    public void A_double_click_on_anything_for_sale_buys_it_and_does_nothing_else()
    {
        // Raises the level to 40 so that fewer goods are locked. The limit of 100 ends the loop if
        // experience stops counting.
        for (var i = 0; i < 100 && game.Ask<IExpManager>().GetCurrentLevel() < 40; i++) game.Ask<IExpManager>().AddExperience(50_000f);
        game.Tap(Keys.I);
        var shop = (ShopView)game.Ask<IShopView>();
        game.Until(shop.IsActive, within: 3, "The shop");
        var panels = GlobalContext.Instance.GetBean<IPanelManager>();
        List<string> faults = [];
        foreach (var shelf in shop.itemTypeButtons.Select(static button => button.Category).Except([ShopCategory.Recommend, ShopCategory.Discount]).ToArray())
        {
            shop.OnItemTypeButtonClick(shelf);
            game.Run(0.1f);
            foreach (var item in game.World.Scenes.FindAll<ItemViewButton>().Where(static tile => tile.Object.IsActiveInHierarchy).Select(static tile => tile.GetItemInfo()).ToArray())
            {
                (wallet.Money, wallet.Gems) = (10_000_000, 10_000);
                shop.Look(item);
                game.Run(0.04f);
                // Of some things a second click buys one more.
                if (shop.itemInfoPanel is not { buyButton: { Object.IsActiveInHierarchy: true } buy, Info.HasCount: false }) continue;
                // Place and price are read before the first click, because the panel may show
                // something else afterwards.
                var (place, price, inGems) = (MiddleOf(buy), shop.itemInfoPanel.Info.UnitCost, shop.itemInfoPanel.Info.CurrencyName == SelectiveStringTagsContainer.Gems);
                game.World.Part<Input>().MoveMouse(place);
                for (var click = 0; click < 2; click++)
                {
                    game.Tap(Keys.MouseLeft, 0.04f);
                    game.Run(0.04f);
                }
                // What is missing from the purse that was filled for this item. At a price of 300,
                // a second purchase gives 600 and a fault. The other half names what he ended up
                // in: a popup, the street, or nothing if the shop is still in front.
                var (paid, left) = (inGems ? 10_000 - wallet.Gems : 10_000_000 - wallet.Money, panels.IsHaveOpenedPopup() ? panels.GetOpenedPopUp()!.GetType().Name : shop.IsActive() ? "" : "the street");
                if (paid != price || left != "") faults.Add($"{item}: {paid} instead of {price} {left}");
                // Clears away what this item opened, so that one fault does not spoil the items
                // after it.
                if (panels.IsHaveOpenedPopup()) panels.CloseOpenedPopup();
                shop.CloseAbilityEquipPanelClick();
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    [Fact]
    public void After_the_last_point_arrow_keys_go_on_from_the_upgrade_in_hand()
    {
        wallet.Gems = 1000;
        game.Tap(Keys.I);
        game.Run(0.5f);
        game.Ask<IShopUIController>().OnItemUpgradeButtonClick(new() { Name = "Weapon/Pistol/P20" });
        game.Run(0.3f);
        var upgrades = game.World.Scenes.Find<WeaponModsView>()!;
        game.Tap(Keys.Right);
        game.Show("locked upgrade");
        // The first number changes with Down and the second with Right, so the steps below go from
        // (0, 1) to (0, 2) and then to (1, 2).
        Assert.Equal((0, 1), upgrades.Chosen);
        game.Tap(Keys.L);
        game.Show("upgrade");
        // Clicks until the button refuses, nine times at most. The check after the loop tells a
        // refusal from a loop that merely ran out.
        for (var click = 0; click < 9 && upgrades.upgradeButton.IsInteractable; click++) Click(MiddleOf(upgrades.upgradeButton.Need<Element>()));
        game.Show("no point left");
        Assert.Equal((false, (0, 1)), (upgrades.upgradeButton.IsInteractable, upgrades.Chosen));
        game.Tap(Keys.Right);
        Assert.Equal((0, 2), upgrades.Chosen);
        game.Tap(Keys.Down);
        game.Show("locked line");
        Assert.Equal((1, 2), upgrades.Chosen);
    }

    /// <summary>Skills and shop show the same one, and either may be closed by the other.</summary>
    [Fact]
    public void A_figure_that_two_screens_let_go_stands_there_again()
    {
        game.Tap(Keys.I);
        var shop = (ShopView)game.Ask<IShopView>();
        game.Until(shop.IsActive, within: 3, "The shop");
        // The figure is let go once by hand and the shop is closed after that, so Close meets a
        // figure that is already gone. Opening again must bring it back without a problem being
        // noted.
        game.World.Scenes.Find<ShopMannequin>()!.DeInit();
        shop.Close();
        game.Run(0.5f);
        shop.Open();
        game.Run(0.5f);
        Assert.Empty(game.Problems);
    }

    /// <summary>Back in the street, where he can walk.</summary>
    private void GoOn(string when)
    {
        // How many pages lie over the street differs, so Escape is pressed only while time stands
        // still, four times at most.
        for (var i = 0; i < 4 && Time.Scale == 0; i++)
        {
            game.Tap(Keys.Escape);
            game.Run(0.4f);
        }
        var before = player.GetPlayerPosition();
        game.Hold(Keys.W);
        game.Run(1.5f);
        game.LetGo(Keys.W);
        // Having moved by more than 1 is the proof that he has control again; time running would
        // not show that.
        Assert.True(Vector3.Distance(before, player.GetPlayerPosition()) > 1, $"He does not walk {when}.");
    }

    /// <summary>
    /// Half the size is the middle in the element's own coordinates, and ToPixel turns it into the
    /// place where the mouse must go.
    /// </summary>
    private static Vector2 MiddleOf(Element element) => element.ToPixel(element.Size / 2);

    private void Click(Vector2 place)
    {
        game.World.Part<Input>().MoveMouse(place);
        // The mouse is there for a moment before the button goes down, as with a real hand, and
        // the page has time to answer afterwards.
        game.Run(0.1f);
        game.Tap(Keys.MouseLeft);
        game.Run(0.2f);
    }
}
