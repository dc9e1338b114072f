/*
 * Builds the panels of the game screen for goals, errands, timers, races, calls, bosses and
 * brawls. The methods lay out elements and, through out arguments, store their texts, bars and
 * plates in the view or in a behaviour on the same element. Whoever holds these references fills
 * and shows the panels later, so a field that is left out here stays unset there. Two behaviours
 * decide by themselves: Meanwhile writes a line when a call is enabled, and TimeToExplain hides
 * the rule of a brawl by a flag that HandsFull refreshes.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The parts for quests, fights and races. Each is hidden until it has something to show.</summary>
internal static partial class HudScreen
{
    /// <summary>The mark over the place to which the player has to go.</summary>
    private static Element Goal(CommonGameView view) => Layers(Column(4, Fit.Middle,
        Pointing(Layers(Icon("diamond", 50, Colours.Ink), Icon("quest", 44, Colours.Sun)), Colours.Sun, out view.markArrows),
        Text("", Letters.Key, Colours.Cream).Out(out view.markDistanceText).Pad(10, 2).On(Colours.Plate, Space.SmallCorner)).With(new BesidePanels()))
        .Free().Named("Goal").Out(out view.markObject).Show(false);

    /// <summary>
    /// The behaviour sits on the outer layer, while panel.panel is the plate inside it. The plate
    /// can therefore be hidden without switching off the ErrandPanel itself.
    /// </summary>
    private static Element Errand()
    {
        // Has to exist before the layout, because the out arguments below write straight into its
        // fields. The counter is hidden separately, so showing the plate alone does not bring it
        // up.
        var panel = new ErrandPanel();
        return Layers(Plate(Row(14, Icon("quest", 34, Colours.Sun),
            Column(0, Note("").Out(out panel.questText), Text("", Letters.Label, Colours.Cream).Out(out panel.errandText).Widest(400)),
            Text("", Letters.Number, Colours.Sun).Out(out panel.countText).Show(false)), Ends.Right)
            .Enter(0).Out(out panel.panel)).Named("Errand").With(panel);
    }

    /// <summary>
    /// The zeros stand there until a time is written through questTimerLabel. The parent is the
    /// whole plate, so one switch shows the clock and the time together.
    /// </summary>
    private static Element QuestTimer(CommonGameView view) =>
        Plate(Row(12, Icon("clock", 32, Colours.Sun), Text("00:00", Letters.Number, Colours.Sun).Out(out view.questTimerLabel)), Ends.Right)
            .Named("Quest timer").Enter(0).Out(out view.questTimerParent).Show(false);

    /// <summary>
    /// The sentence is fixed and only the number is handed out: questZoneTimer takes the count, and
    /// questZoneWarning shows or hides the whole plate.
    /// </summary>
    private static Element ZoneWarning(CommonGameView view) =>
        Plate(Row(12, Icon("warning", 32, Colours.Coral), Text("Return to the quest", Letters.Label, Colours.Cream),
            Text("00", Letters.Number, Colours.Coral).Out(out view.questZoneTimer)), Ends.Right)
            .Named("Zone warning").Enter(0).Out(out view.questZoneWarning).Show(false);

    /// <summary>
    /// Both texts start empty, so they have to be filled by the time racePanel is shown. Otherwise
    /// the plate holds nothing but the flag icon.
    /// </summary>
    private static Element Race(CommonGameView view) =>
        Plate(Row(16, Icon("race", 34, Colours.Sun), Text("", Letters.Number, Colours.Sun).Out(out view.playerPlaceText),
            Text("", Letters.Number, Colours.Cream).Out(out view.timerText)), Ends.Right)
            .Named("Race").Enter(0).Out(out view.racePanel).Show(false);

    /// <summary>Large words across the screen.</summary>
    private static Element Announcement(CommonGameView view)
    {
        // Show(false) hides the words and not the layer around them. The layer carries the
        // announcement behaviour, which would otherwise be hidden along with its own text.
        var words = Text("", Letters.Large(320), Colours.Cream, Fit.Middle).Out(out Text text).Show(false);
        view.announcement = new() { text = text };
        return Layers(words.At(0.5f, 0.18f)).Named("Announcement").With(view.announcement);
    }

    private static Element Distance(CommonGameView view)
    {
        // One instance has two roles: it is the component of the Distance element and the slider
        // that the controller moves. A second Handle in either place would cut the link between
        // them.
        var slider = new Handle();
        // Being too close and being too far are both bad, so the colour for the edges is the coral
        // of warnings and the centre is cream.
        view.uiCarQuestDistanceView = new UICarQuestDistanceView { DistanceSlider = slider, sliderColorEdge = Colours.Coral, sliderColorCentr = Colours.Cream };
        return Plate(Row(16, Icon("car", 32, Colours.Cream), Note("Too Close!"), Element.New("Distance", slider).Width(220).Height(18), Note("Too Far!")),
            Ends.Right)
            .Named("Distance").Enter(0).With(view.uiCarQuestDistanceView).Show(false);
    }

    private static Element Teammate(CommonGameView view)
    {
        // A typed out such as "out Bar health" yields the component, while "out var low" yields
        // the element. The controller below needs both kinds.
        var panel = Plate(Row(16, Icon("person", 32, Colours.Cream), Bar(1, Colours.Coral).Out(out Bar health).Width(200),
            Icon("warning", 28, Colours.Coral).Out(out var low),
            Prompt(Controls.CapOf(InputType.HealTeamMate), "Heal").Plays(InputType.HealTeamMate).Out(out var heal)), Ends.Right);
        // Comes after the layout, which assigns the three locals, and before With, which attaches
        // this same object to the panel.
        view.teammateHpUI = new TeamMateHPBarController { hpSlider = health, lowHPPanel = low, medKitButton = heal };
        return panel.Named("Teammate").Enter(0).With(view.teammateHpUI).Show(false);
    }

    /// <summary>
    /// Nested like Errand: ChallengeInfoPanel is on the outer layer and switches the plate inside.
    /// Here, too, the object has to exist before the out arguments fill its fields.
    /// </summary>
    private static Element Dare()
    {
        var panel = new ChallengeInfoPanel();
        return Layers(Plate(Row(12, Icon("trophy", 32, Colours.Sun), Text("", Letters.Label, Colours.Cream).Out(out panel.infoText).Widest(440)), Ends.Right)
            .Enter(0).Out(out panel.panel)).Named("Challenge").With(panel);
    }

    /// <summary>
    /// The keys for taking and refusing belong to elements inside the plate, so they work only
    /// while phonePanel is shown. Meanwhile sits on the column of texts and is enabled together
    /// with the call.
    /// </summary>
    private static Element Call(CommonGameView view) =>
        Plate(Row(16, Icon("talk", 36, Colours.Sun).Out(out view.iconPhonePanel), Column(0, Text("", Letters.Label, Colours.Cream).Out(out view.callerNameText),
            Note("").Out(out Text meanwhile)).With(new Meanwhile { Said = meanwhile }),
            Prompt(Controls.TakeCall, "Pick up").With(Press(Controls.TakeCall, view.PickupPhone)),
            Hint(Controls.RefuseCall, "Decline").With(Press(Controls.RefuseCall, view.CancelPhone))), Ends.Right)
            .Named("Call").Enter(0).Out(out view.phonePanel).Show(false);

    /// <summary>Says below a call that the player's next quest can wait.</summary>
    private sealed class Meanwhile : Behaviour, IBean
    {
        internal required Text Said;

        [Inject] private IQuestManager questManager = null!;
        [Inject] private ILocalizationManager localizationManager = null!;

        /// <summary>
        /// Works the line out on enabling and not in each frame. Nothing here refreshes it if the
        /// next quest changes while the call stays open.
        /// </summary>
        protected override void OnEnable()
        {
            var next = questManager.GetNextQuest(out _);
            // The sentence is translated first and the name is put in afterwards, so a translation
            // has to keep {0}. With the English text and a quest called Delivery, the line reads
            // "Delivery can wait."
            Said.Value = next is null ? "" : string.Format(null, localizationManager.Translate("{0} can wait."), next.Name);
            Said.Element.Show(next is not null);
        }
    }

    private static Element Boss(CommonGameView view)
    {
        // The bar is handed out apart from the plate: bossHealthSlider takes the health, and
        // bossHealthPanel shows or hides everything.
        var panel = Plate(Row(16, Icon("foe", 36, Colours.Coral), Bar(1, Colours.Coral, 16).Out(out Bar health).Width(460)), Ends.Both);
        view.bossHealthSlider = health;
        return panel.Named("Boss").Enter(0).Out(out view.bossHealthPanel).Show(false);
    }

    private static Element Brawl(CommonGameView view)
    {
        var rule = Note("Whatever you flatten counts, until the bar is empty.");
        // The note gets a column of its own, so that two owners do not switch the same element.
        // TimeToExplain shows and hides the column, while BrawlUIPanel receives the note inside
        // it.
        var explained = Column(0, rule);
        var panel = Plate(Column(0, Fit.Middle,
            Row(16, Icon("damage", 28, Colours.Coral), Text("Havoc", Letters.Label, Colours.Sun).Out(out Text title),
                Text("0", Letters.Number, Colours.Cream).Out(out Text score),
                Bar(1, Colours.Sun).Out(out Bar time).Width(150), Note("").Out(out Text record)),
            Watched(explained, new TimeToExplain { Part = explained, View = view })), Ends.Both);
        view.brawlUiPanel = new BrawlUIPanel { ScoreSlider = time, ScoreText = score, TitleText = title, RecordText = record, Rule = rule };
        return panel.Named("Brawl").Enter(0).With(view.brawlUiPanel).Show(false);
    }

    /// <summary>Hides an explanation while the player reads why the police are after him, and while he drives fast.</summary>
    private sealed class TimeToExplain : Behaviour, IBean
    {
        internal required Element Part;
        internal required CommonGameView View;

        [Inject] private IPoliceManager policeManager = null!;

        /// <summary>
        /// HandsFull keeps the flag up for 3 seconds after the car was last faster than 4 metres a
        /// second. If a driver brakes below that at second 20, the explanation returns at about
        /// second 23, provided that there is no charge to read.
        /// </summary>
        protected override void OnFrame() => Part.Show(policeManager.NewestCharge is null && !View.MustPlayerWatchRoad);
    }
}
