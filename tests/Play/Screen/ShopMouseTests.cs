namespace Ostrel.Zelkor.Play;

/// <summary>Shopping in the middle of the street, with the mouse alone.</summary>
public sealed class ShopMouseTests : CityPlay
{
    private const string Wanted = "Clothes/Body/Skin1";

    private readonly IStorageManager wallet;
    private readonly ISlotsManager slots;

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
        Click(button);
        Click(button);
        game.Run(0.4f);
        game.Tap(Keys.Enter);
        game.Show("bought");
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
        foreach (var shelf in new[] { ShopCategory.Pistols, ShopCategory.Melee, ShopCategory.Pistols })
        {
            shop.OnItemTypeButtonClick(shelf);
            game.Run(0.5f);
            var held = game.World.Scenes.Find<ShopMannequin>()!.WeaponPlaceholder.Object.Children[0];
            Assert.InRange(held.Transform.LocalScale.Length(), 1.6f, 1.9f);
        }
        // He aims with it, although the street stands still.
        game.Run(1.5f);
        game.Show("aiming");
        var body = game.World.Scenes.Find<ShopMannequin>()!.Need<Animator>();
        Assert.False(body.State().Is(ShopMannequin.IdleStateName));
        // Hats are not aimed.
        shop.OnItemTypeButtonClick(ShopCategory.Head);
        game.Run(1.5f);
        Assert.True(body.State().Is(ShopMannequin.IdleStateName));
    }

    /// <summary>Skills and shop show the same one, and either may be closed by the other.</summary>
    [Fact]
    public void A_figure_that_two_screens_let_go_stands_there_again()
    {
        game.Tap(Keys.I);
        var shop = (ShopView)game.Ask<IShopView>();
        game.Until(shop.IsActive, within: 3, "The shop");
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
        for (var i = 0; i < 4 && Time.Scale == 0; i++)
        {
            game.Tap(Keys.Escape);
            game.Run(0.4f);
        }
        var before = player.GetPlayerPosition();
        game.Hold(Keys.W);
        game.Run(1.5f);
        game.LetGo(Keys.W);
        Assert.True(Vector3.Distance(before, player.GetPlayerPosition()) > 1, $"He does not walk {when}.");
    }

    private static Vector2 MiddleOf(Element element) => element.ToPixel(element.Size / 2);

    private void Click(Vector2 place)
    {
        game.World.Part<Input>().MoveMouse(place);
        game.Run(0.1f);
        game.Tap(Keys.MouseLeft);
        game.Run(0.2f);
    }
}
