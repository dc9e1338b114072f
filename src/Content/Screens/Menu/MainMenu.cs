using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Where the game rests: the player stands in the city, and beside him is what to do next.</summary>
internal static class MainMenu
{
    public static Element Make()
    {
        var view = new MainUIView();
        var way = new WayBack();
        return Layers(
            Shade(),
            Column(0,
                Row(0, Fit.Start,
                    Title().Enter(0),
                    Room(),
                    Column(12, Fit.End, Plate(Owned.Purse(outlivesScenes: true), Ends.Left).Enter(1), Plate(Owned.Level(outlivesScenes: true), Ends.Left).Enter(2))),
                Gap(32),
                Choices(4,
                    Line("play", "Continue", view.ContinueGameButtonClick),
                    Line("close", "Abandon the quest", view.AbortQuest).Out(out view.abortQuestButton),
                    Line("turn", "Restart the quest", view.RestartQuest).Out(out view.restartQuestButton),
                    Line("options", "Options", view.OptionsClick),
                    Line("trophy", "Statistics", view.StatisticsClick),
                    Line("bolt", "Cheats", view.CheatsClick).Out(out view.cheatsButton),
                    Line("exit", "Save and quit", view.Exit)).Width(520).Fit(Fit.Start).Enter(1),
                Room(),
                Row(32, Hint("Up+Down", "Choose"), Hint("Enter", "Open"), InMissionOr(Hint("Esc", "Continue"), Hint("Esc", "Quit")), Room(), Version())).Pad(72, 40, Space.Edge, 44))
            .Named("Main menu").With(view).With(way);

        Element Line(string icon, string text, Action chosen)
        {
            var line = Choice(icon, text, chosen, letters: Letters.Heading);
            way.Add(line.Object.Need<Button>());
            return line;
        }
    }

    /// <summary>Dark where the words are, clear where the player stands.</summary>
    private static Element Shade() => Element.New("Shade").On(static (pen, place) =>
    {
        pen.Gradient(place with { Right = place.Left + MathF.Min(1150, place.Width * 0.62f) }, Colours.Ink.Share(0.96f), Colours.Ink.Share(0), down: false);
        pen.Gradient(place with { Top = place.Bottom - 260 }, Colours.Ink.Share(0), Colours.Ink.Share(0.6f));
    });

    private static Element Title() => InMissionOr(
        Column(0, Note("Port Marisol"), Text("Paused", Letters.Poster, Colours.Cream)),
        Column(0, Note("Port Marisol"), Text("Zelkor", Letters.Poster, Colours.Cream)));

    private static Element InMissionOr(Element inMission, Element outside) =>
        Layers(inMission, outside).With(new MissionSwitch { inMission = inMission, outside = outside });

    private static Element Version()
    {
        var note = Text("", Letters.Small, Colours.Faint).Out(out Text label);
        return note.With(new VersionDisplay { versionLabel = label });
    }

    /// <summary>Who comes back from a page finds the menu as he left it; who comes from the game begins at the top.</summary>
    private sealed class WayBack : Behaviour, IBean
    {
        private readonly List<Button> lines = [];

        [Inject] private ICanvasManager canvasManager = null!;

        public void Add(Button line)
        {
            line.IsFirst = lines.Count == 0;
            lines.Add(line);
            line.Clicked += () => BeginAt(line);
        }

        protected override void OnStart() => canvasManager.AddListener<PauseDeactivateEvent>(_ => BeginAt(lines[0]), EventContextType.Global);

        private void BeginAt(Button first)
        {
            foreach (var line in lines) line.IsFirst = line == first;
        }
    }
}
