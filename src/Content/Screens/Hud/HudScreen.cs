/*
 * Builds the picture over the running game as one tree of elements and connects it to a
 * CommonGameView. The view is created first. The methods that build the panels fill its fields
 * through out arguments, and the view joins the root when the tree is complete. C# evaluates
 * arguments from left to right, so an element handed out by one panel, such as danger or wanted,
 * can only be used by a later one. Small components nested here run each frame and decide which
 * offers, police texts and buttons are visible.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Everything that is shown over the running game. The four corners show the quest, money and police,
/// the map and the player's health, and his weapon. Messages appear at the top.
/// </summary>
internal static partial class HudScreen
{
    /// <param name="reload">Reloads the weapon.</param>
    public static Element Make(Action reload)
    {
        // The view must exist before the layers, because they write their elements into its fields
        // and take its methods as handlers for their keys.
        var view = new CommonGameView
        {
            messagePresets = News.Presets,
            inGameMessagePrefab = News.Message,
            startedShowTime = News.Pause,
            messageLifeTime = News.Life,
            defaultCallerIcon = Icons.Find("person"),
            rewardVisualizationImagePrefab = new("Flying reward", static o =>
            {
                o.Add(new Element()).Free();
                o.Add(new Pictogram(Icons.Find("cash"), 64, Colours.Cream));
            }),
        };
        // The panels below fill this object piece by piece: Keys, Wealth, Supplies, and in Vitals
        // also Breath and Stamina. It is attached at the end of the chain, when these are set.
        var calm = new HandsFull { View = view };
        return Layers(
            Shade(),
            Wind(view),
            Danger().Out(out var danger),
            Harm(view),
            Blood(view),
            OpponentHealth.Make(),
            Element.New("Marks").Out(out view.targetMarkPlace),
            Goal(view),
            Layers(
                Column(12, Fit.Start, Errand(), Dare(), QuestTimer(view), ZoneWarning(view), Race(view), Distance(view),
                    Teammate(view), Call(view), Pause(view)).At(0, 0).Out(out var tasks),
                SpareKeys(view).At(1, 0).Out(out calm.Keys),
                Column(12, Fit.End, Wealth(view).Out(out calm.Wealth), Wanted(out var wanted), Offers(view, wanted)).At(1, 0).Out(out var owned),
                Column(12, Fit.Middle, Boss(view), Brawl(view),
                    Layers(Element.New("News begin here").Out(out view.inGameMessageStartPosition)).Width(2).Height(56).Out(out var between))
                    .At(0.5f, 0).Out(out var fights),
                Column(0, Map(view), Vitals(danger, calm)).Width(340).On(Colours.Plate).At(0, 1).Out(out var place),
                Column(12, Fit.End, Abilities(view), Supplies(calm).Out(out calm.Supplies), Weapon(view, reload, calm))
                    .At(1, 1).Out(out var held)).Pad(Space.Edge, 40).Widest(2240),
            Tips.Make(view).At(1, 0.38f).Pad(Space.Edge, 0), // higher than the opponents' heads, and below the offers
            Announcement(view),
            Element.New("News").Out(out view.inGameMessageParent)
                .With(new News.BelowCorners { Place = between, Start = view.inGameMessageStartPosition, Corners = [tasks, owned] }))
            .Named("Hud").With(view).With(new RoomForMarks(tasks, owned, place, held)).With(calm)
            // In narrow windows, the middle moves below the upper corners.
            .Sized(size => fights.At(0.5f, size.X < 1650 ? 0.16f : 0));
    }

    /// <summary>Darkens the upper and lower edge a little, because there is text on them.</summary>
    private static Element Shade() => Element.New("Shade").On(static (pen, place) =>
    {
        // Each band is 22% of the height, so a place 1000 high is shaded from 0 to 220 and from
        // 780 to 1000. Bottom is a coordinate and not a height, so the upper band has this size
        // only if the place starts at 0.
        var edge = place.Height * 0.22f;
        pen.Gradient(place with { Bottom = edge }, Colours.Ink.Share(0.12f), Colours.Ink.Share(0));
        pen.Gradient(place with { Top = place.Bottom - edge }, Colours.Ink.Share(0), Colours.Ink.Share(0.12f));
    });

    /// <summary>
    /// The bar is handed out before With evaluates its argument, so the display already receives it
    /// as its slider. The whole plate reacts to the same key as the offer to learn a skill.
    /// </summary>
    private static Element Wealth(CommonGameView view) => Plate(Column(8,
        Row(24, Owned.Purse(outlivesScenes: false), Shop(view)),
        Bar(0, Colours.Quiet, 4).Out(out Bar level).With(new PlayerExperienceSliderDisplay { slider = level }))
        .With(Press(Controls.LevelUp, view.OnLevelUp)), Ends.Left).Named("Wealth");

    /// <summary>The icon of the shop, with its key and the number of today's discounts.</summary>
    private static Element Shop(CommonGameView view)
    {
        // One object with two holders: the view gets it as the animator of the shop button, and
        // the icon carries it. What the view starts on it is therefore seen on the icon.
        var asking = new Blinking();
        var discounts = Text("", Letters.Key, Colours.Quiet).Out(out Text count);
        (view.shopButtonAnimator, view.shopDiscount) = (asking, new CounterDisplay { amountText = count, backgroundIcon = discounts });
        // This reads view.shopDiscount, so the assignment above has to come first. The view
        // receives the finished sign, including the agent that the lesson adds.
        return Lessons.IntoShop(Row(8, Icon("shop", 28, Colours.Cream).With(asking), discounts, Key(Controls.Shop)).Named("Shop").With(view.shopDiscount)
            .With(Press(Controls.Shop, view.GoToShop))).Out(out view.shopButtonGO);
    }

    /// <summary>
    /// The order of the three calls matters: it gives each offer its index in the queue, and Urgent
    /// refers to the second one, the bribe.
    /// </summary>
    private static Element Offers(CommonGameView view, Element wanted)
    {
        // Created before the column, because each call of Offer adds an entry to its list.
        var queue = new OfferQueue { Wanted = wanted, View = view };
        return Column(12, Fit.End,
            Offer("rank", "Learn a skill", Controls.LevelUp, view.OnLevelUp, out view.levelUpButton),
            Offer("screen", "Distract them", Controls.Bribe, view.BribeClick, out view.bribeButton),
            Offer("pearl", "Gems for viewers", Controls.FreeGems, view.FreeGemsClick, out view.freeGemsButton)).With(queue);

        // Every offer is wrapped in a place of its own. The view gets the offer and the queue
        // shows or hides the place, so a plate is seen only when both agree, and neither
        // overwrites the other's decision.
        Element Offer(string icon, string text, string key, Action taken, out Element offer)
        {
            offer = Row(12, Icon(icon, 22, Colours.Quiet), Note(text), Key(key)).Pad(22, 8).On(static (pen, place) => pen.Sign(place, Colours.Plate, Ends.Left))
                .Named(text).With(Press(key, taken)).Enter(0).Show(false);
            var place = Column(0, offer);
            queue.Offers.Add((offer, place));
            return place;
        }
    }

    /// <summary>
    /// Below the player's money and stars there is room for three plates. The newest offers are shown first, and older ones wait. In a chase or a fight
    /// only the urgent one is shown.
    /// </summary>
    private sealed class OfferQueue : Behaviour
    {
        /// <summary>
        /// Urgent is an index into Offers, not an amount.
        /// </summary>
        private const int Most = 3, Urgent = 1;

        internal readonly List<(Element Offer, Element Place)> Offers = [];
        internal required Element Wanted;
        internal required CommonGameView View;

        /// <summary>The time at which each offer appeared; 0 while it is hidden.</summary>
        private readonly float[] since = new float[3];

        protected override void OnFrame()
        {
            // The money plate takes one of the three places and the stars, when shown, another.
            // That leaves room for two offers, or for one while the player is wanted.
            var room = Most - (Wanted.Object.IsActive ? 2 : 1);
            // An offer keeps its first time for as long as it is active, and starts again at 0
            // once hidden. The urgent one gets the largest float, so it counts as the newest
            // however late the others appear.
            for (var i = 0; i < since.Length; i++)
                since[i] = !Offers[i].Offer.Object.IsActive ? 0 : i == Urgent ? float.MaxValue : since[i] > 0 ? since[i] : Time.UnscaledNow;
            // A second loop, because the ranking compares all times and needs them up to date.
            for (var i = 0; i < since.Length; i++)
            {
                // Counts the offers that go before this one; of two equal times, the lower index
                // wins. With times 40, MaxValue and 55 the counts are 2, 0 and 1: room for two
                // shows the last two, room for one only the urgent one.
                var newer = 0;
                for (var j = 0; j < since.Length; j++)
                    if (since[j] > since[i] || since[j] == since[i] && j < i) newer++;
                Offers[i].Place.Show(newer < room && (i == Urgent || !View.HasHandsFull));
            }
        }
    }

    /// <summary>The pause button, for players without a keyboard. The others use Esc.</summary>
    private static Element Pause(CommonGameView view)
    {
        // The tile starts hidden, and FingersOnly sits on the row around it, where it keeps
        // running and can show the tile.
        var tile = Icon("pause", 40, Colours.Cream).Pad(18).On(Colours.Plate).With(Press(null, view.OnPause)).Show(false);
        return Row(0, tile).Named("Pause").With(new FingersOnly { Tile = tile });
    }

    /// <summary>
    /// Hands out the plate itself and not the parent that Watched returns. Only the plate is
    /// switched on and off, and OfferQueue reads that state to count the free places.
    /// </summary>
    private static Element Wanted(out Element wanted)
    {
        var stars = new PoliceAggroContainer[5];
        for (var i = 0; i < stars.Length; i++)
        {
            var blinking = new Blinking();
            stars[i] = new(Icon("star", 34, Colours.Coral).With(blinking), blinking);
        }
        // The faint star stays when the coral one above it is hidden, so the row keeps its five
        // places. The query runs only when the row below spreads it, after the array is filled.
        var places = stars.Select(static star => Layers(Icon("star", 34, Colours.Cream.Share(0.22f)), star.policeAggroIcon));
        Element why = Text("", Letters.Small, Colours.Cream).Out(out Text charge),
            way = Row(10, Text("Stay out of the blue circle.", Letters.Small, Colours.Cream), Text("", Letters.Small, Colours.Sun).Out(out Text left));
        // WayOut is inside the plate, so it runs only while the plate is shown.
        var plate = Plate(Column(4, Fit.End, Row(34 * 0.16f, [.. places]), why, way).With(new WayOut { Charge = charge, Left = left }), Ends.Left).Show(false);
        wanted = plate;
        return Watched(plate, new PlayerPoliceAggroDisplay { policeAggroObjects = stars, plate = plate }).Named("Wanted");
    }

    /// <summary>Shows why the police are after the player, and how long he must stay away from them.</summary>
    private sealed class WayOut : Behaviour, IBean
    {
        internal required Text Charge, Left;

        [Inject] private IPoliceManager policeManager = null!;
        [Inject] private ILocalizationManager localizationManager = null!;

        /// <summary>
        /// The last charge and number written, kept so that texts change only when their values do.
        /// </summary>
        private string? shown;
        private int secondsLeft;

        protected override void OnFrame()
        {
            // Rounds up, so 7.3 seconds are shown as 0:08, and 7.1 in a later frame writes nothing
            // new.
            if ((int)MathF.Ceiling(policeManager.TimeToHide) is var seconds && seconds != secondsLeft) Left.Value = $"0:{secondsLeft = seconds:00}";
            // Without a charge the line is hidden and its old text stays. Because shown then
            // becomes null, the same charge is translated again when it returns.
            var charge = policeManager.NewestCharge;
            if (charge != shown && charge is not null) Charge.Value = localizationManager.Translate(charge);
            shown = charge;
            Charge.Element.Show(charge is not null);
        }
    }

    /// <summary>
    /// MapFollower looks up the MapCanvas when it starts, so the two belong on the same element.
    /// </summary>
    private static Element Map(CommonGameView view) =>
        Layers(Element.New("Streets", new MapSheet { Corner = Space.SmallCorner },
            new MapCanvas { preferedCameraState = MapCameraState.Perspective, drawArrowsWhenOffscreen = true, rotateMap = true }, new MapFollower()),
            Key(Controls.Map, Cap.OnPicture).With(Press(Controls.Map, view.MapClick)).At(0.03f, 0.05f).Out(out view.mapButton))
            .Pad(8).Height(214).Named("Map").Out(out view.mapPanelTransform);

    /// <summary>
    /// Armour, breath and vehicle are wrapped in Watched because their displays also receive the
    /// line itself. Health and stamina carry their displays directly, so these lines must not be
    /// hidden by them: a hidden line would stop its own display.
    /// </summary>
    private static Element Vitals(Element danger, HandsFull calm)
    {
        Element armour = Line("armour", Colours.Sky, out var armourBar, out _), breath = Line("breath", Colours.Sky, out var breathBar, out var choking),
            vehicle = Line("car", Colours.Cream, out var vehicleBar, out _);
        return Column(0,
            Line("heart", Colours.Coral, out var health, out var heart, 16).With(new PlayerHPSliderDisplay { slider = health })
                .With(new Heartbeat { Health = health, Heart = heart.Element, Danger = danger }).With(new Insurance { Bar = health }),
            Watched(armour, new PlayerArmorSliderDisplay { slider = armourBar, line = armour }),
            Line("runner", Colours.Cream, out calm.Breath, out var tired).With(new PlayerStaminaSliderDisplay
            {
                slider = calm.Breath, blinker = tired, blinkerFirstColor = Colours.Cream, blinkerSecondColor = Colours.Coral,
            }).Out(out calm.Stamina),
            Watched(breath, new PlayerBreathSliderDisplay
            {
                slider = breathBar, line = breath, blinker = choking, blinkerFirstColor = Colours.Sky, blinkerSecondColor = Colours.Coral,
            }),
            Watched(vehicle, new PlayerCarHPSliderDisplay { slider = vehicleBar, line = vehicle })).Pad(16, 4, 16, 12).Named("Vitals");

        // There are two equal signs, one on top of the other. The upper one blinks when little is left.
        static Element Line(string icon, Colour colour, out Bar bar, out Pictogram blinker, float height = 10) => Row(12,
            Layers(Icon(icon, 24, colour), Icon(icon, 24, colour).Out(out blinker).Show(false)),
            Bar(1, colour, height).Out(out bar).Grow()).Pad(0, 4);
    }

    /// <summary>
    /// An element that is shown and hidden by a component. The component is on the element's parent, because components of hidden elements do not run.
    /// </summary>
    private static Element Watched(Element part, Component watcher) => Column(0, part).With(watcher);

    private sealed class FingersOnly : Behaviour, IBean
    {
        internal required Element Tile;

        [Inject] private IInputManager inputManager = null!;

        /// <summary>
        /// Asked again in each frame, so the button follows when the status of the inputs changes
        /// during play.
        /// </summary>
        protected override void OnFrame() => Tile.Show(!inputManager.GetStandaloneInputsStatus());
    }
}
