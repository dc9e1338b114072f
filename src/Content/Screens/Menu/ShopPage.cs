/*
 * Builds the shop page as a tree of elements around one ShopView, which receives the clicks and
 * holds the parts to be filled. Make first runs Shelf for each entry of groups, which fills the
 * shared lists shelves and titles; only then can Tab pick out the shelves of its group. ItemPanel
 * and SlotQuestion write their parts into the same view. Tabs and shelves are painted from current
 * state, so their callbacks for changed and Look also ask for a redraw where the painted part
 * depends on it.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The shop: shelves on the left, the chosen thing in the middle, its values and its price on the right.</summary>
[Screen(SceneNames.Global)]
internal static class ShopPage
{
    /// <summary>
    /// The order here is the order on the page, for tabs and for shelves. Keep a category in one
    /// group only: Tab finds its shelves by category, so one that is listed twice would give both
    /// tabs both buttons.
    /// </summary>
    private static readonly (string Name, (ShopCategory Shelf, string Icon, string Name)[] Shelves)[] groups =
    [
        ("For you", [(ShopCategory.Recommend, "heart", "Recommended"), (ShopCategory.Discount, "gift", "On offer")]),
        ("Clothes", [(ShopCategory.Body, "shirt", "Outfits"), (ShopCategory.Head, "cap", "Hats"), (ShopCategory.Accessory, "style", "Accessories")]),
        ("Weapons",
        [
            (ShopCategory.Melee, "bat", "To strike with"), (ShopCategory.Pistols, "pistol", "Pistols"),
            (ShopCategory.SubMachineGun, "machine", "Machine pistols"),
            (ShopCategory.ShotGun, "shotgun", "Shotguns"), (ShopCategory.Rifle, "rifle", "Rifles"), (ShopCategory.MachineGun, "machine", "Machine guns"),
            (ShopCategory.Launcher, "launcher", "Launchers"), (ShopCategory.Grenade, "grenade", "To throw"), (ShopCategory.UniqueStuff, "bolt", "Curiosities"),
        ]),
        ("Gear", [(ShopCategory.Items, "healing", "Supplies"), (ShopCategory.Parachute, "parachute", "For the back"),
            (ShopCategory.Abilities, "leap", "Abilities"), (ShopCategory.Archetypes, "style", "Somebody else")]),
        ("Vehicles", [(ShopCategory.SaleableVehicle, "car", "Vehicles")]),
    ];

    /// <summary>The tile of one thing on a shelf.</summary>
    private static readonly Template tile = new("Item", o =>
    {
        var button = new Button();
        var item = new ItemViewButton
        {
            button = button, money = Icons.Find("cash"), gems = Icons.Find("pearl"), locked = Icons.Find("lock"), owned = Icons.Find("check"),
            moneyColour = Colours.Sun, gemsColour = Colours.Sky, plain = Colours.Cream, faint = Colours.Quiet, lacking = Colours.Coral,
        };
        o.Add(new Stack());
        o.Add(Layers(
            Column(0,
                Layers(
                    Element.New("Picture", item.image = new Image { KeepsAspect = false }).At(0.5f, 0.5f).Width(150).Height(150),
                    Icon("shirt", 84, Colours.Cream).Out(out item.icon).At(0.5f, 0.5f)).Height(150),
                Text("", Letters.Small, Colours.Cream).Out(out item.captionText),
                Layers(
                    Row(8, Icon("cash", 24, Colours.Sun).Out(out item.currencyIcon), Text("", Letters.Label, Colours.Cream).Out(out item.priceText))
                        .Out(out item.price),
                    Row(8, Icon("lock", 18, Colours.Quiet).Out(out item.noteIcon), Text("", Letters.Small, Colours.Quiet).Out(out item.noteText))
                        .Out(out item.note)).Height(32))
                .Pad(14, 6, 12, 8),
            Row(4, Icon("bullets", 16, Colours.Quiet), Text("", Letters.Key, Colours.Quiet).Out(out item.ammoCount)).Pad(8, 4).Out(out item.ammoPanel).At(0, 0),
            Text("", Letters.Key, Colours.Quiet, Fit.Middle).Out(out item.discountText).Out(out item.discount).At(0.94f, 0.05f))
            .With(button).With(item).On((pen, place) =>
            {
                pen.Plate(place, Colours.Ink.Share(0.55f));
                pen.Plate(place, Colours.Cream.Share(item.IsSelected ? 0.16f : button.IsHovered ? 0.12f : 0.06f));
                pen.Facet(place, Colours.Cream.Share(0.035f));
                if (item.IsSelected) pen.Outline(place, Colours.Sun, 4);
            }));
    });

    public static Element Make()
    {
        var view = new ShopView { itemViewButtonPrefab = tile, playerMannequin = Mannequin.Double };
        var shelves = new List<ItemTypeButton>();
        var panel = ItemPanel(view);
        var titles = new List<Element>();
        // The spread runs Shelf for all groups at once, so shelves and titles are full before the
        // next line copies shelves and before Tab searches it. As a lazy query it would run after
        // the tabs, which would then find no shelves.
        Element names = Column(4, [.. groups.SelectMany((group, i) => group.Shelves.Select(shelf => Shelf(shelf.Shelf, shelf.Icon, shelf.Name, i)))]);
        view.itemTypeButtons = [.. shelves];
        return Layers(
            Shade(),
            Page("Shop",
                Row(0, Turn("Q", -1), Gap(8), Row(4, [.. groups.Select(Tab)]), Gap(8), Turn("E", 1), Room(), Owned.Purse(outlivesScenes: true)),
                Row(24, Fit.Fill,
                    names,
                    Scroll(Grid(3, 12).Out(out view.itemContentPanel)).Out(out view.itemScroll).Width(588),
                    Element.New("Stage", new InputTouchPad { Sensitivity = 1, downAndUpInputType = InputType.TouchPadPress, activeInStandalone = true })
                        .Grow().Out(out view.playerviewRect),
                    panel),
                Hint("Up+Down", "Choose"), Hint("Q+E", "Shelves"), Hint("Click", "Pull to turn"),
                MainMenu.InMissionOr(Hint(Controls.Shop, "Close").With(Press(Controls.Shop, view.Play)), Gap(0))),
            SlotQuestion(view)).Named("Shop").With(view).Sized(size =>
            {
                // In narrow windows the shelves have signs, but no names.
                foreach (var title in titles) title.Show(size.X >= 1800);
                // Width and height are judged apart. A window of 1700 by 900 hides the shelf
                // names, keeps the panel at 450 and lowers its buttons to 40. Inactive buttons are
                // included, as they may be shown after the size was set.
                panel.Width(size.X < 1600 ? 360 : 450);
                // In low windows all that can be done with a gun finds room below its values.
                foreach (var button in panel.Object.FindAll<Button>(inactive: true)) button.Need<Element>().Height(size.Y < 1000 ? 40 : 64);
            });

        // The button sits on the picture of its key, so clicks and the key end in the same
        // view.Turn. The way is -1 for Q and 1 for E.
        Element Turn(string key, int way)
        {
            var button = new Button { Key = key, TakesFocus = false };
            button.Clicked += () => view.Turn(way);
            return Key(key).With(button);
        }

        Element Tab((string Name, (ShopCategory Shelf, string Icon, string Name)[] Shelves) group, int index)
        {
            var button = new Button { TakesFocus = false };
            var own = shelves.FindAll(shelf => group.Shelves.Any(one => one.Shelf == shelf.category));
            // Opens the first shelf of the group that is offered at the moment of the click, and
            // relies on there being one. If Outfits is not offered but Hats is, a click on Clothes
            // opens Hats.
            button.Clicked += () => view.OnItemTypeButtonClick(own.Find(static shelf => shelf.IsOffered)!.category);
            var tab = Text(group.Name, Letters.Label, Colours.Quiet, Fit.Middle).Out(out Text text).Pad(14, 8).With(button).On((pen, place) =>
            {
                if (own.Exists(static shelf => shelf.IsSelected))
                    pen.Plate(new(place.Left + 14, place.Bottom - 3, place.Right - 14, place.Bottom + 1), Colours.Cream, 2);
            });
            button.Look(Show);
            // Any shelf can open or close the group, so a report from one of them updates the tab
            // and the visibility of all shelves in the group.
            foreach (var shelf in own) shelf.changed += () =>
            {
                Show();
                tab.Redraw();
                // Only the shelves of the open group are shown, and a shelf to which a lesson points.
                var isOpen = own.Exists(static one => one.IsSelected);
                // The && binds before the ||, so an active lesson shows its shelf even if the
                // group is closed or the shelf is not offered. Where no agent is found the pattern
                // fails, and only the first half counts.
                foreach (var one in own) one.Need<Element>().Show(isOpen && one.IsOffered || one.Object.Find<BaseTutorialAgent>() is { IsActive: true });
            };
            return tab;

            void Show() => text.Colour = button.IsHovered || own.Exists(static shelf => shelf.IsSelected) ? Colours.Cream : Colours.Quiet;
        }

        // Makes one line of the shelf column and records its parts: shelf for the view and the
        // tabs, title for Sized, which hides names in narrow windows. The text is taken out twice,
        // as Text for its colour and as Element for its visibility.
        Element Shelf(ShopCategory category, string icon, string name, int group)
        {
            var button = new Button { TakesFocus = false };
            var shelf = new ItemTypeButton { category = category, button = button };
            shelves.Add(shelf);
            var line = Layers(Row(14, Icon(icon, 26, Colours.Quiet).Out(out Pictogram sign),
                Text(name, Letters.Label, Colours.Quiet).Out(out Text text).Out(out Element title).Width(210),
                    Element.New("Cheaper").Width(10).Height(10).On(Colours.Sky, 5).Show(false).Out(out shelf.discount!))
                .Pad(16, 0, 20, 0)).Height(56).Named(name).With(button).With(shelf)
                .On((pen, place) => pen.Sign(place, Colours.Cream.Share(shelf.IsSelected ? 0.18f : button.IsHovered ? 0.08f : 0), Ends.Right));
            titles.Add(title);
            if (category == ShopCategory.Abilities) Lessons.OnShelf(line, shelf);
            shelf.changed += Show;
            button.Look(Show);
            return line;

            void Show()
            {
                sign.Colour = text.Colour = shelf.IsSelected || button.IsHovered ? Colours.Cream : Colours.Quiet;
                line.Redraw();
            }
        }
    }

    /// <summary>Darkens the parts of the screen where text is. The model of the player or of the chosen thing can still be seen clearly.</summary>
    public static Element Shade() => Element.New("Shade").Block().On(static (pen, place) =>
    {
        // This shade runs from left to right and ends at 52 hundredths of the width, about 998 of
        // 1920; the other two have fixed heights. SkillPage uses the same shades, so a change here
        // reaches both pages.
        pen.Gradient(place with { Right = place.Left + place.Width * 0.52f }, Colours.Ink.Share(0.90f), Colours.Ink.Share(0.0f), down: false);
        pen.Gradient(place with { Bottom = place.Top + 190 }, Colours.Ink.Share(0.75f), Colours.Ink.Share(0));
        pen.Gradient(place with { Top = place.Bottom - 160 }, Colours.Ink.Share(0), Colours.Ink.Share(0.75f));
    });

    /// <summary>
    /// Works in two stages: first the ShopItemInfoPanel gets its bars, change lines, requirements
    /// and price tags, then the tree is laid out from those parts. The second stage reads what the
    /// first has set, so their order must stay.
    /// </summary>
    private static Element ItemPanel(ShopView view)
    {
        var panel = new ShopItemInfoPanel
        {
            money = Icons.Find("cash"), gems = Icons.Find("pearl"), moneyColour = Colours.Sun, gemsColour = Colours.Sky,
            gainColour = Colours.Sky, lossColour = Colours.Coral, plain = Colours.Cream, lacking = Colours.Coral,
        };
        view.itemInfoPanel = panel;
        // Quality returns the component and not its element, so that the panel can hold it; the
        // tree below gets the element back through Object.
        panel.statsPanel =
        [
            Quality(ShopItemStatType.Damage, "damage", "Damage"), Quality(ShopItemStatType.FireRate, "rate", "Fire rate"),
            Quality(ShopItemStatType.ClipSize, "bullets", "Magazine"),
        ];
        panel.changes = [.. Enumerable.Range(0, 5).Select(static _ => Change())];
        panel.requirementsPanel = [.. Enumerable.Range(0, 3).Select(static _ => Requirement())];
        (panel.price, panel.shortPrice, panel.gemsPrice) = (Price(Letters.Heading), Price(Letters.Small), Price(Letters.Small));
        // Some keys are shared: Enter belongs to Buy, Unlock, Use it and the first More, and F to
        // both Fill up buttons. Before a button gets another key, check which buttons with that
        // key can be visible beside it.
        return Panel(Column(0,
            Heading("").Out(out panel.captionText), Gap(8),
            Text("", Letters.Plain, Colours.Quiet).Out(out panel.mainDescriptionText),
            Gap(20),
            Column(18, [.. panel.statsPanel.Select(static bar => bar.Object.Need<Element>())]),
            Column(0, Gap(16), Row(12, Element.New("Mark").Width(4).Height(20).On(Colours.Cream, 2), Note("what you carry now"))).Out(out panel.carriedNote),
            Column(10, [.. panel.changes.Select(static line => line.Root)]),
            Column(14, [.. panel.requirementsPanel.Select(static row => row.Object.Need<Element>())]),
            Room(),
            Row(12, Icon("bullets", 24, Colours.Quiet), Text("", Letters.Label, Colours.Cream).Out(out panel.ammoTotalCountText), Note("cartridges"))
                .Out(out panel.ammoCountPanel),
            Text("Already in use: you needed it.", Letters.Small, Colours.Sky).Out(out panel.usedText),
            Row(12, Icon("chest", 24, Colours.Quiet), Text("", Letters.Label, Colours.Cream).Out(out panel.countText), Note("in your bag"))
                .Out(out panel.countPanel),
            Gap(12),
            Row(12, Icon("lock", 24, Colours.Sun), Text("", Letters.Label, Colours.Cream).Out(out panel.requiredLevelText)).Out(out panel.requirementPanel),
            Row(16,
                panel.price.Root,
                Row(12,
                    Text("", Letters.Small, Colours.Quiet).Out(out panel.priceBefore)
                        .On(static (pen, place) => pen.Line(new(place.Left - 2, place.Middle.Y + 1),
                            new(place.Right + 2, place.Middle.Y + 1), Colours.Quiet, 2)),
                    Badge("", Colours.Sky).Out(out panel.discountText)).Out(out panel.discountPanel))
                .Out(out panel.pricePanel),
            Row(8, Note("Still missing"), panel.shortPrice.Root).Out(out panel.shortPanel),
            Row(8, Note("Your gems pay the rest:"), panel.gemsPrice.Root).Out(out panel.gemsPanel),
            Text("", Letters.Small, Colours.Quiet).Out(out panel.replacedText),
            Gap(14),
            Lessons.WithKick(Column(8,
                Button("Buy", "Enter", view.OnBuyItem).Out(out panel.buyButton),
                Button("Unlock", "Enter", view.OnUnlockItem).Out(out panel.unlockButton),
                Button("Use it", "Enter", view.OnEquipItem).Out(out panel.equipButton),
                // This has the same key as buying, so that the next press buys one more.
                Offer("More", "Enter", view.OnBuyOneItemCount, true, out panel.buyOneItemButton),
                Button("Put it away", "X", view.OnUnequipItem).Out(out panel.unequipButton),
                Row(12, Icon("parachute", 28, Colours.Sun), Text("", Letters.Label, Colours.Cream).Out(out panel.whereText)).Out(out panel.whereNote),
                Offer("Bring it to me", "B", view.OnOrder, false, out panel.orderButton),
                Offer("More", "R", view.OnBuyAmmo, true, out panel.buyAmmoButton),
                Offer("Fill up", "F", view.OnBuyMaxAmmo, true, out panel.buyMaxAmmoButton),
                Offer("Fill up", "F", view.OnBuyMaxCount, true, out panel.buyMaxCountButton),
                Button("Upgrade", "U", view.OnItemUpgradeButtonClick).Out(out panel.upgradeButton)), view))).With(panel);

        // Makes a button that holds its price and, if hasGain is true, a text for the gain before
        // it. With false, as for "Bring it to me", both the row and the OfferButton get null, so
        // users of the offer must expect a missing gain.
        static Element Offer(string text, string key, Action clicked, bool hasGain, out OfferButton offer)
        {
            var (price, gain) = (Price(Letters.Label), Text("", Letters.Label, Colours.Quiet));
            var cost = Row(16, hasGain ? gain : null, price.Root);
            var line = Button(text, key, clicked, cost);
            // The price row must exist before the button that holds it, yet its background depends
            // on that button. So the painter is added afterwards, with the button taken from the
            // finished line.
            var button = line.Object.Need<Button>();
            // On the yellow button the price gets a dark background, because its letters are light.
            cost.Pad(12, 4).On((pen, place) => { if (button.IsNext) pen.Plate(place, Colours.Ink); });
            button.Look(cost.Redraw);
            offer = new(line, price, hasGain ? gain.Object.Need<Text>() : null);
            return line;
        }
    }

    /// <summary>
    /// Hands over coin and amount beside the row, so a price can change its sign as well as its
    /// number. The coin takes its size from the letters, which keeps both in proportion.
    /// </summary>
    private static PriceTag Price(Lettering letters)
    {
        var root = Row(10, Icon("cash", letters.Size, Colours.Sun).Out(out Pictogram coin), Text("", letters, Colours.Cream).Out(out Text amount));
        return new(root, coin, amount);
    }

    private static ShopItemStatView Quality(ShopItemStatType type, string icon, string name)
    {
        // The painter below captures bar and draws the values it holds at that moment. The
        // finished column is not returned: With ties it to bar, and callers reach it from there.
        var bar = new ShopItemStatView { type = type };
        Column(8,
            Row(12, Icon(icon, 24, Colours.Quiet), Text(name).Out(out bar.statName), Room(),
                Text("", Letters.Number, Colours.Cream, Fit.End).Out(out bar.number)),
            Element.New("Bar").Height(10).On((pen, place) =>
            {
                pen.Plate(place, Colours.Track, 5);
                // The pale part is painted before the cream one, so only the gain stays visible.
                // On a track 400 wide with Share 0.5 and Upgraded 0.7, pale reaches 280, cream
                // covers 200, and 80 remain.
                if (bar.Upgraded > bar.Share) pen.Plate(place with { Right = At(bar.Upgraded) }, Colours.Sky.Share(0.35f), 5);
                if (bar.Share > 0) pen.Plate(place with { Right = At(bar.Share) }, Colours.Cream, 5);
                // Null means that there is nothing to compare with, and no mark is drawn.
                // Otherwise the mark is 4 wide, centred on the value, and stands out 5 above and
                // below the bar. An equal value counts as good and is Sky.
                if (bar.Carried is { } carried)
                    pen.Plate(Area.Of(At(carried) - 2, place.Top - 5, 4, 20), bar.Share >= carried ? Colours.Sky : Colours.Coral, 2);

                // The least length is 10 because the corners have a radius of 5, and a shorter bar
                // has no room for both round ends. On 400, a share of 0.01 would give 4 and gets
                // 10, while 0.5 gives 200.
                float At(float share) => place.Left + MathF.Max(10, place.Width * share);
            }).Out(out var track)).With(bar);
        bar.shown = track;
        return bar;
    }

    private static ChangeLine Change()
    {
        var root = Row(12, Icon("heart", 24, Colours.Quiet).Out(out Pictogram icon), Text("").Out(out Text name).Grow(),
            Text("", Letters.Number, Colours.Sky, Fit.End).Out(out Text difference));
        return new(root, icon, name, difference);
    }

    private static RequirementInfo Requirement()
    {
        var row = new RequirementInfo { checkedColor = Colours.Sky, uncheckedColor = Colours.Faint };
        Column(6,
            Row(12, Icon("check", 24, Colours.Faint).Out(out row.checkBoxImage), Text("", Letters.Plain, Colours.Cream).Out(out row.shortDescription).Grow()),
            Text("", Letters.Small, Colours.Quiet).Out(out row.fullDescription),
            Element.New("Progress", row.progressionSlider = new Bar { Colour = Colours.Sky }).Height(8)).With(row);
        return row;
    }

    /// <summary>Asks into which slot an ability goes. Three slots are for abilities with a key, and three for those that always work.</summary>
    private static Element SlotQuestion(ShopView view)
    {
        // The array is filled at once, so Slot runs for 0 to 5 in order and adds each slot to the
        // view as it goes. The first three go into the upper row and the rest into the lower. The
        // whole question, veil included, starts hidden.
        Element[] slots = [.. Enumerable.Range(0, 6).Select(Slot)];
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(20,
                Heading("Which place?"),
                Note("Work with keys 1 to 3"), Lessons.Slots(Row(12, slots[..3]), view),
                Note("Always at work"), Row(12, slots[3..]),
                Button("Done", "Esc", view.CloseAbilityEquipPanelClick))).Width(620).At(0.5f, 0.46f))
            .Out(out view.equipAbilitiesPanel).Show(false);

        Element Slot(int index)
        {
            var button = new Button();
            var tile = Layers(Icon("leap", 64, Colours.Cream).Out(out Pictogram sign).At(0.5f, 0.5f)).Height(120).Grow().With(button);
            tile.On((pen, place) =>
            {
                pen.Plate(place, Colours.Cream.Share(button.IsFocused ? 0.2f : 0.07f));
                if (button.IsFocused) pen.Outline(place, Colours.Sun, 4);
            });
            button.Look(() => tile.Opacity(button.IsInteractable ? 1 : 0.4f));
            // Adds to the slots that the view already holds, so the order of the calls becomes the
            // order of the buttons. The last value is true for 0 to 2 and must agree with the
            // split into slots[..3] and slots[3..].
            view.equipAbilitiesButtons = [.. view.equipAbilitiesButtons, new(button, sign, index, index < 3)];
            return tile;
        }
    }
}
