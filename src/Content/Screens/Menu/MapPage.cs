using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The map of the whole city with its marks, and a card for the chosen one.</summary>
[Screen(SceneNames.Global)]
internal static class MapPage
{
    public static Element Make()
    {
        var view = new MapView();
        var screen = Layers(
            Sheet(view).Out(out MapSheet sheet),
            Element.New("Edges").On(static (pen, place) =>
            {
                pen.Gradient(place with { Bottom = place.Top + 150 }, Colours.Ink.Share(0.92f), Colours.Ink.Share(0));
                // Behind the keys nothing of the map can be seen.
                pen.Gradient(place with { Top = place.Bottom - 130, Bottom = place.Bottom - 80 }, Colours.Ink.Share(0), Colours.Ink.Share(0.94f));
                pen.Gradient(place with { Top = place.Bottom - 80 }, Colours.Ink.Share(0.94f), Colours.Ink);
            }),
            Element.New("Middle").On(PaintMiddle),
            Page("Map", Row(24, Room(), Income(view), Plate(Owned.Purse(outlivesScenes: true), Ends.Left)),
                Row(0, Fit.Start,
                    Column(0, Filters(view), Room()),
                    Room(),
                    Column(16, Room(),
                        Layers(QuestCard(view), PropertyCard(view)).Out(out view.cards),
                        Metro(view)).Width(480)),
                Hint(Caps(Controls.ToMove), "Move"), Hint(Caps([Keys.Q, Keys.E]), "Zoom"), Hint("X", "Choose").With(Press("X", view.PressMiddle)),
                Hint(Controls.Map, "Close").With(Press(Controls.Map, view.Play)).Out(out view.playButton)).Out(out var page),
            Panel(Column(8, Heading("No signal"), Note("Outside, the map shows the quests again."))).Width(440).At(0.5f, 0.5f).Out(out view.noSignalMark),
            Element.New("Luck", new Sparks(Icons.Find("home"), Colours.Sun, Colours.Sky, Colours.Cream) { Size = 44, Speed = 1100, Seconds = 2 })
                .At(0.5f, 0.55f).Out(out view.luck)).Named("Map").With(view);
        sheet.Heading = page.Object.Find<Text>(inactive: true)!.Element;
        return screen;
    }

    /// <summary>A cross in the middle of the map. A key chooses what is there.</summary>
    private static void PaintMiddle(Pen pen, Area place)
    {
        const float Near = 26, Far = 40, Thick = 3;
        var (x, y) = ((place.Left + place.Right) / 2, (place.Top + place.Bottom) / 2);
        var colour = Colours.Cream.Share(0.6f);
        pen.Plate(Area.Of(x - Far, y - Thick / 2, Far - Near, Thick), colour, 1);
        pen.Plate(Area.Of(x + Near, y - Thick / 2, Far - Near, Thick), colour, 1);
        pen.Plate(Area.Of(x - Thick / 2, y - Far, Thick, Far - Near), colour, 1);
        pen.Plate(Area.Of(x - Thick / 2, y + Near, Thick, Far - Near), colour, 1);
    }

    private static Element Sheet(MapView view)
    {
        var sheet = new MapSheet { MarkSize = 44 };
        return MapPad().With(sheet).With(new MapCanvas { mapRange = 450, canScroll = true, canZoom = true })
            .With(new Tapped { View = view }).With(new Paper { Sheet = sheet }).With(new Panels { View = view })
            .Out(out view.mapArea);
    }

    private static Element Filters(MapView view)
    {
        List<SortButton> buttons = [];
        Element? boarding = null;
        var list = Column(4,
            Filter("quest", "Quests", "1", IconSortButtonType.AllQuests), Filter("home", "Houses", "2", IconSortButtonType.BoughtProperty),
            Filter("pin", "Places", "3", IconSortButtonType.AllMap),
            Filter("train", "Metro", "4", IconSortButtonType.MetroStations)).Pad(12).Block().On(Colours.Sheet, Space.PanelCorner).Width(290);
        view.sortButtons = [.. buttons];
        var legend = Aside(Column(4, Sign(MapIconType.Casino, "Casino"), Sign(MapIconType.WaitingVehicle, "Vehicles"),
            Sign(MapIconType.JumpPad, "Jump pads"), Sign(MapIconType.Treadmill, "Treadmills")));
        boarding = Aside(Text("Trains leave from the stations, not from the map.", Letters.Small, Colours.Cream)).Width(290).Show(false);
        return Column(12, Fit.Start, list, legend, boarding).Out(out view.rightToolbar);

        static Element Aside(Element note) => note.Pad(12, 8).On(Colours.Sheet, Space.SmallCorner);

        // This is no button. It only explains a sign of the map.
        static Element Sign(MapIconType type, string name)
        {
            var look = Array.Find(MapLooks.All, look => look.Type == type)!;
            return Row(10, Layers(Icon("sign-round", 28, look.Color.Share(0.85f)), Icon("sign-round", 24, Colours.Ink).At(0.5f, 0.5f),
                Icon(look.Sprite, 15, look.Color).At(0.5f, 0.5f)), Note(name));
        }

        Element Filter(string icon, string name, string key, IconSortButtonType type)
        {
            var steps = type is IconSortButtonType.AllQuests or IconSortButtonType.BoughtProperty;
            var button = new Button { Key = steps ? null : key, TakesFocus = false };
            var sort = new SortButton { Type = type, Button = button };
            buttons.Add(sort);
            var line = Row(16, Icon(icon, 28, Colours.Quiet).Out(out Pictogram sign), Text(name, Letters.Plain, Colours.Quiet).Out(out Text text),
                Room(), steps ? Key(key).With(Press(key, () => view.StepTo(type))) : Key(key))
                .Pad(14, 0).Height(50).Named(name).With(button)
                .On((pen, place) => pen.Plate(place, Colours.Cream.Share(sort.IsActive ? 0.18f : button.IsHovered ? 0.08f : 0)));
            sort.Changed = Show;
            button.Look(Show);
            return line;

            void Show()
            {
                sign.Colour = type == IconSortButtonType.BoughtProperty && view.PropertyTabIsHighlighted ? Colours.Sun
                    : sort.IsActive ? Colours.Cream : Colours.Quiet;
                text.Colour = sort.IsActive ? Colours.Cream : Colours.Quiet;
                if (type == IconSortButtonType.MetroStations) boarding?.Show(sort.IsActive);
                line.Redraw();
            }
        }
    }

    private static Element QuestCard(MapView view)
    {
        var card = view.questRewadInfoPanel = new() { rewardTile = Tile };
        return Panel(Column(16,
            Row(16, Icon("quest", 44, Colours.Sun).Out(out card.iconImage), Column(0, Note("Quest").Out(out card.newNote),
                Note("Done before").Out(out card.oldNote), Text("", Letters.Heading, Colours.Cream).Out(out card.nameText)).Grow(), Away(view)),
            Text("", Letters.Plain, Colours.Quiet).Out(out card.descriptionText),
            Column(4, Note("For all stars").Out(out card.starsNote), Row(20).Out(out card.contentHolder)),
            Button("Begin", "Enter", view.StartQuest).Out(out view.startQuestButton),
            Button("Restart the quest", "R", view.RestartQuest).Out(out view.restartQuestButton),
            Button("Abandon the quest", "G", view.AbortQuest).Out(out view.abortQuestButton))).Out(out card.root);

        static Element Tile(RewardItem reward) => Row(8,
            reward.Icon is { } icon ? Element.New("Reward", new Pictogram(icon, 30, Colours.Sun)) : Icon("gift", 30, Colours.Sun),
            reward.IsPlural ? Text(OstrelUtils.FormatNumber(reward.Amount), Letters.Label, Colours.Cream) : null);
    }

    private static Element PropertyCard(MapView view)
    {
        var card = view.propertyMapInfoPanel = new() { plain = Colours.Cream, lacking = Colours.Coral };
        return Panel(Column(16,
            Row(16, Icon("home", 44, Colours.Sky).Out(out card.iconImage), Text("", Letters.Heading, Colours.Cream).Out(out card.nameText).Grow(), Away(view)),
            Text("", Letters.Plain, Colours.Quiet).Out(out card.descriptionText),
            Row(10, Icon("cash", 28, Colours.Sun), Text("", Letters.Label, Colours.Cream).Out(out card.incomeText), Note("every"),
                Text("", Letters.Label, Colours.Cream).Out(out card.periodText), Note("hours")),
            Column(12, Row(10, Note("Price"), Icon("cash", 28, Colours.Sun), Text("", Letters.Label, Colours.Cream).Out(out card.priceText)),
                Row(8, Note("Still missing"), Icon("cash", 22, Colours.Sun), Text("", Letters.Small, Colours.Cream).Out(out card.missingText))
                    .Out(out card.missingPanel),
                Button("Buy", "Enter", view.BuyProperty).Out(out card.buyButton)).Out(out card.buySubPanel),
            Column(12, Row(10, Icon("clock", 26, Colours.Quiet), Text("", Letters.Label, Colours.Cream).Out(out card.timerText)),
                Button("Collect", "Enter", view.CollectProperty).Out(out card.collectButton),
                Column(12,
                    Button("Collect during a spot", "V", view.WatchAds),
                    Row(10, Key("N"), Icon("info", 26, Colours.Quiet), Note("What is that?")).Named("Help").With(Press("N", view.ToggleAdsHelp)),
                    Text("While Marisol TV shows a spot, all your tenants are at home. All your houses pay at once.", Letters.Small, Colours.Quiet)
                        .Out(out card.adsHelpPanel)).Out(out view.adsPanel),
                Button("Go there", "T", view.Travel)).Out(out card.collectSubPanel))).Out(out card.root);
    }

    /// <summary>The key that closes a card.</summary>
    private static Element Away(MapView view) => Row(8, Key("C"), Icon("close", 22, Colours.Quiet)).Named("Close").With(Press("C", view.CloseCard));

    private static Element Income(MapView view)
    {
        var transfer = view.moneyTransfer = new();
        return Row(10, Text("", Letters.Heading, Colours.Sun).Out(out transfer.textWithMoneyAmount), Icon("cash", 30, Colours.Sun)).With(transfer).Show(false);
    }

    private static Element Metro(MapView view) => Panel(Column(16,
        Row(16, Icon("train", 44, Colours.Cream), Heading("Metro")),
        Text("Choose a station on the map.", Letters.Plain, Colours.Quiet).Out(out view.metroSelectStationHint),
        Button("Go there", "Enter", () => view.GoToStation(true)).Out(out view.metroGotoStationButton),
        Button("Stay here", "B", () => view.GoToStation(false)))).Out(out view.metroPanel);

    /// <summary>Puts the names of the city onto the map as soon as it is ready.</summary>
    private sealed class Paper : Behaviour
    {
        public required MapSheet Sheet { get; init; }

        protected override void OnEnable()
        {
            if (TownGrowth.Done.IsCompletedSuccessfully) Sheet.City = TownGrowth.Map;
        }
    }

    /// <summary>Tells the map which parts of it are covered by panels.</summary>
    private sealed class Panels : Behaviour
    {
        public required MapView View { get; init; }

        protected override void OnLateFrame()
        {
            var covered = Need<MapCanvas>().Covered;
            covered.Clear();
            foreach (var panel in (ReadOnlySpan<Element>)[View.rightToolbar, View.questRewadInfoPanel.root, View.propertyMapInfoPanel.root])
            {
                if (!panel.Object.IsActiveInHierarchy) continue;
                var ((from, to), (min, max)) = (Need<Element>().Pixels, panel.Pixels);
                covered.Add(((min - from) / (to - from), (max - from) / (to - from)));
            }
        }
    }

    private sealed class Tapped : Behaviour, IPointerClick
    {
        public required MapView View { get; init; }

        void IPointerClick.OnPointerClick(Pointer pointer) => View.OnMapPointerClick(pointer);
    }
}
