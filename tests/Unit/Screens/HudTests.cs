using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Tests;

public sealed class HudTests
{
    [Theory]
    [InlineData(3, new[] { 10, 20, 30 })]
    [InlineData(5, new[] { 40, 10, 30, 20, 50 })]
    [InlineData(0, new int[0])]
    public void Only_the_nearest_marks_are_shown(int most, int[] shown)
    {
        _ = new TestWorld();
        var kind = new TargetMarkInfo { TargetMarkName = "Quest" };
        var marks = new NearestMarks(StandIn.Of<IPoolManager>(), StandIn.Of<IDatabaseManager>(("GetInfo", _ => kind)), StandIn.Of<ICommonGameView>());
        // Added out of order on purpose. With room for three, the nearest come sorted as 10, 20,
        // 30; with room for all five they keep the order in which they were added.
        foreach (var distance in (int[])[40, 10, 30, 20, 50])
            marks.Add(new TargetMarkContainer(distance, "Quest", distance, default, kind) { DistanceToPlayer = distance });
        marks.Show(most, "m");
        Assert.Equal(shown, marks.Shown.Select(mark => mark.DistanceToPlayer));
    }

    /// <summary>Seen from the origin, along +Z, with a quarter of a turn in the picture.</summary>
    [Theory]
    [InlineData(2, 0, 5, TurnSide.None)]
    [InlineData(0, 20, 5, TurnSide.None)]
    [InlineData(-9, 0, 5, TurnSide.Left)]
    [InlineData(9, 0, 5, TurnSide.Right)]
    [InlineData(-2, 0, -5, TurnSide.Left)]
    [InlineData(2, 0, -5, TurnSide.Right)]
    [InlineData(0.2f, 0, -5, TurnSide.Either)]
    public void A_mark_at_the_edge_says_where_to_turn(float x, float y, float z, TurnSide side)
    {
        _ = new TestWorld();
        // A picture of 1600 by 900 whose scale of 800 gives 45 degrees to each side. The mark at
        // (9, 0, 5) lands at 800 + 800 * 9 / 5 = 2240, beyond the right edge. One at (-2, 0, -5)
        // lands at 1120, inside the picture although it is behind and to the left, so the depth
        // has to be looked at too.
        var camera = StandIn.Of<ICameraManager>(("GetGameCameraForward", _ => Vector3.UnitZ), ("ViewportToScreenPoint", at => (Vector3)at[0]! * new Vector3(1600, 900, 1)),
            ("WorldToScreenPoint", at => (Vector3)at[0]! is var place ? new Vector3(800 + 800 * place.X / place.Z, 450 + 800 * place.Y / place.Z, place.Z) : default));
        new ScreenEdge(camera).Place(new(x, y, z), out var turn);
        // A mark too high, such as (0, 20, 5), asks for no turn, and one almost straight behind
        // may be reached by either side.
        Assert.Equal(side, turn);
    }

    [Theory]
    [InlineData(950, 9, -900)]
    [InlineData(10_000, 30, -3000)]
    [InlineData(50, 0, 0)]
    public void Ammunition_is_bought_for_what_the_purse_holds(int money, int rounds, int paid)
    {
        _ = new TestWorld();
        var changes = new Dictionary<string, int>();
        // The purse always answers with the same sum and changes are only noted down, so the test
        // sees exactly what the offer asked for.
        var storage = StandIn.Of<IStorageManager>(("get_Money", _ => money), ("ChangeItemCount", change =>
        {
            changes[(string)change[0]!] = (int)change[1]!;
            return null;
        }));
        var counted = 0;
        var statistics = StandIn.Of<IGameStatisticsManager>(("SendSimpleEvent", _ => counted++));
        // A round costs 100 and the weapon takes 30. So 950 buys 9 for 900, 10,000 is held to 30
        // for 3000, and 50 buys nothing.
        var records = new Records(new RangeWeaponInfo { weaponName = "Pistol", ammoType = "Rounds", maxAmmo = 30 }, new AmmoInfo { ammoName = "Rounds", currencyName = "Currency/Money", currencyPrice = 100 });
        var offer = new AmmoOfferPopUp(storage, records, StandIn.Of<IPlayerManager>(("GetCurrentWeaponName", _ => "Pistol")), statistics);
        // The price is positive, while the change to the purse below is negative.
        Assert.Equal((rounds > 0, -paid), (offer.TryGetPrice(out var price, out _), price));
        offer.BuyMaxNeededAmmo();
        // A missing entry reads as 0, so when nothing can be bought the offer may leave the
        // storage alone.
        Assert.Equal((rounds, paid), (changes.GetValueOrDefault("Rounds"), changes.GetValueOrDefault("Currency/Money")));
        Assert.Equal(rounds > 0 ? 1 : 0, counted);
    }

    [Fact]
    public void Money_counts_up_to_its_new_amount_also_while_the_game_is_paused()
    {
        Action<StorageEventParametrs>? changed = null;
        var text = new Text("", Letters.Number, Colours.Cream);
        var test = new CommonWorld(scene =>
        {
            StandIn.Of<IStorageManager>(("GetItemCount", _ => 100), ("AddListener", arguments => changed = (Action<StorageEventParametrs>)arguments[0]!));
            scene.AddBeans("Purse", o => o.Add(new Canvas()).Add(Layers(Element.New("Money", text)).With(new AmountDisplay { amountText = text, type = "Money" })));
        });
        test.World.Frame();
        Assert.Equal("100", text.Value);
        test.World.Clock.Scale = 0;
        // News of another item comes first and must not touch the text.
        changed!(new("Gems", 0, 5));
        changed(new("Money", 100, 1100));
        var seen = new List<string>();
        for (var i = 0; i < 120; i++)
        {
            test.World.Frame();
            // Notes a text only when it differs from the last one, so 120 frames shrink to the
            // steps a player would see.
            if (seen.LastOrDefault() != text.Value) seen.Add(text.Value);
        }
        Assert.Equal(["100", "300", "400", "500", "600", "700", "800", "900", "1000", "1100"], seen);
    }

    /// <summary>After a cash machine the view of the street comes back in the same frame as the page with the result.</summary>
    [Fact]
    public void A_page_has_the_scene_of_its_first_moment_behind_it()
    {
        var test = new TestWorld();
        test.World.Equip();
        var lens = test.Add("Lens", static o => Evening.AddCamera(o, 55, LayerMask.All));
        var page = test.Add("Canvas", static o => o.Add(new Canvas())).Add(Evening.Ground().Show(false)).Object;
        // Both start switched off, and a frame passes in that state before the probe turns them
        // on.
        lens.IsActive = false;
        test.World.Frame();
        // The chained assignment switches on the page first and the lens after it, within one
        // frame. The camera must be enabled after that frame although a page now covers it.
        test.Add("Game", o => o.Add(new Probe(test, "") { Inside = new() { ["frame"] = _ => lens.IsActive = page.IsActive = true } }));
        test.World.Frame();
        Assert.True(lens.Need<CameraView>().IsEnabled);
    }

    /// <summary>Before a fight one may buy something, or say no.</summary>
    [Fact]
    public void No_key_of_the_shop_leads_out_of_it_as_well()
    {
        _ = new TestWorld();
        var (shop, foot) = (ShopPage.Make(), ToolbarStrip.Make().Object.Find<MenuToolbarView>(inactive: true)!);
        Element[] ways = [foot.continueButton, foot.goToMenuButton, foot.readyButton, foot.cancelButton, foot.watchButton!];
        // Buttons that are hidden at first count too, since they may be shown later beside the
        // shop.
        Assert.Empty(ways.SelectMany(KeysOf).Intersect(KeysOf(shop)));

        // OfType drops buttons without a key; otherwise null on both sides would pass for a shared
        // key.
        static IEnumerable<string> KeysOf(Element part) => part.Object.FindAll<Button>(inactive: true).Select(static button => button.Key).OfType<string>();
    }

    /// <summary>Two records and nothing else.</summary>
    private sealed class Records(params IInfo[] records) : IDatabaseManager
    {
        public T GetInfo<T>(string infoName) where T : class, IInfo => TryGetInfo<T>(infoName, out var info) ? info : throw new KeyNotFoundException(infoName);

        /// <summary>
        /// Searches by name first and casts afterwards, so a record of that name but of another
        /// type counts as not found, and GetInfo throws for it.
        /// </summary>
        public bool TryGetInfo<T>(string infoName, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? info) where T : class, IInfo =>
            (info = Array.Find(records, record => record.GetName() == infoName) as T) is not null;

        public List<T> GetAllInfoByType<T>() where T : class, IInfo => [.. records.OfType<T>()];
        public List<T> GetAllInfoByShopCategory<T>(ShopCategory category) where T : ShopItemInfo => [];
    }
}
