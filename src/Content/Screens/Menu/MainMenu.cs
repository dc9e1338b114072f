using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The main menu. The player stands in the city, and the choices are beside him.</summary>
[Screen(SceneNames.Global)]
internal static class MainMenu
{
    public static Element Make()
    {
        var view = new MainUIView();
        var way = new WayBack();
        Element proceed = Line("play", "Continue", view.ContinueGameButtonClick, isTop: true),
            begin = Line("play", "Play", view.ContinueGameButtonClick, isTop: true);
        return Layers(
            Shade(),
            // Money and the next quest have their own column, because the choices need the whole height.
            Column(12, Fit.End,
                Plate(Owned.Purse(outlivesScenes: true), Ends.Left).Enter(1),
                Plate(Owned.Level(outlivesScenes: true), Ends.Left).Enter(2),
                NextQuest(view)).Pad(72, 40, Space.Edge, 44),
            Column(0,
                Title().Enter(0),
                Gap(24),
                Scroll(Choices(2,
                    proceed, begin,
                    Line("close", "Abandon the quest", view.AbortQuest).Out(out view.abortQuestButton),
                    Line("turn", "Restart the quest", view.RestartQuest).Out(out view.restartQuestButton),
                    Line("map", "Map", view.MapClick, Icon("cash", 28, Colours.Sun).Out(out view.propertyIncomeIcon).Show(false)).Out(out view.mapButton),
                    Line("shop", "Shop", view.ShopClick, Counter(out view.shopCounter)).Out(out view.shopButton),
                    Line("rank", "Skills", view.SkillsClick, Counter(out view.skillsCounter)).Out(out view.skillsButton),
                    Line("list", "Daily tasks", view.DailyTasksClick, Counter(out view.dailyTasksCounter)).Out(out view.dailyTasksButton),
                    Line("trophy", "Achievements", view.AchievementsClick, Counter(out view.achievementsCounter)).Out(out view.achievementsButton),
                    Line("casino", "Casino", view.CasinoClick).Out(out view.casinoButton),
                    Line("options", "Options", view.OptionsClick),
                    Line("bolt", "Cheats", view.CheatsClick).Out(out view.cheatsButton),
                    Line("exit", "Save and quit", view.Exit)).With(new MissionSwitch { inMission = proceed, outside = begin }))
                        .Width(520).Fit(Fit.Start).Grow().Enter(1),
                Gap(16),
                Row(32,
                    Hint("Up+Down", "Choose"), Hint("Enter", "Open"), InMissionOr(Hint("Esc", "Continue"), Hint("Esc", "Quit")),
                    Hint("C", "Who are you?").With(Press("C", view.CustomizationClick)),
                    Hint("T", "Statistics").With(Press("T", view.StatisticsClick)),
                    Hint("B", "About the game").With(Press("B", view.InfoClick)).Out(out view.infoButton),
                    Version(), Room(), Unsaved.Note()))
                .Pad(72, 40, Space.Edge, 44))
            .Named("Main menu").With(view).With(way);

        Element Line(string icon, string text, Action chosen, Element? sign = null, bool isTop = false)
        {
            // The lines are so low that all of them fit, even during a quest, when there are more.
            var line = Choice(icon, text, chosen, letters: Letters.Heading).Height(58);
            if (sign is not null)
            {
                line.Add(sign);
                sign.Object.SiblingIndex = 2; // right behind the word
            }
            way.Add(line.Object.Need<Button>(), isTop);
            return line;
        }
    }

    /// <summary>Reminds the player of the next quest of the story.</summary>
    private static Element NextQuest(MainUIView view) => Plate(Column(2, Row(10, Icon("quest", 26, Colours.Sun), Note("The story goes on")),
        Text("", Letters.Label, Colours.Cream).Out(out view.nextQuestName),
        Text("", Letters.Small, Colours.Cream).Out(out view.nextQuestReason).Widest(440)), Ends.Left)
        .Enter(3).Out(out view.nextQuest).Show(false);

    /// <summary>Darkens the side with the words. The player's side stays clear.</summary>
    private static Element Shade() => Element.New("Shade").On(static (pen, place) =>
    {
        pen.Gradient(place with { Right = place.Left + MathF.Min(1150, place.Width * 0.62f) }, Colours.Ink.Share(0.96f), Colours.Ink.Share(0), down: false);
        pen.Gradient(place with { Top = place.Bottom - 260 }, Colours.Ink.Share(0), Colours.Ink.Share(0.6f));
    });

    private static Element Title() => InMissionOr(
        Column(0, Note("Port Marisol"), Text("Paused", Letters.Poster, Colours.Cream)),
        Column(0, Note("Port Marisol"), Text("Zelkor", Letters.Poster, Colours.Cream)));

    public static Element InMissionOr(Element inMission, Element outside) =>
        Layers(inMission, outside).With(new MissionSwitch { inMission = inMission, outside = outside });

    private static Element Version()
    {
        var note = Text("", Letters.Small, Colours.Faint).Out(out Text label);
        return note.With(new VersionDisplay { versionLabel = label });
    }

    /// <summary>Remembers the line that was chosen last, for when the player comes back from a page. After a game it is the first line.</summary>
    private sealed class WayBack : Behaviour, IBean
    {
        private readonly List<(Button Line, bool IsTop)> lines = [];

        [Inject] private ICanvasManager canvasManager = null!;

        /// <param name="isTop">Whether the line can be the first one. Which one is first depends on the state of the game.</param>
        public void Add(Button line, bool isTop)
        {
            line.IsFirst = isTop;
            lines.Add((line, isTop));
            if (!isTop) line.Clicked += () => BeginAt(line);
        }

        protected override void OnStart() => canvasManager.AddListener<PauseDeactivateEvent>(_ => BeginAt(null), EventContextType.Global);

        private void BeginAt(Button? chosen)
        {
            foreach (var (line, isTop) in lines) line.IsFirst = chosen is null ? isTop : line == chosen;
        }
    }
}
